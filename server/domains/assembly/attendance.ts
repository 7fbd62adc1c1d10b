import { isDeepStrictEqual } from 'node:util';
import type { Attendee, Quorum } from '@/api/assembly';
import { doorOf, fail, isManager, need, text, type Routes, type Tools } from '../../domain';
import { isEntitled } from './counting';
import { standingsIn } from './owners';
import { assemblyTable, attendanceTable, roomOf, type StoredAssembly, type StoredProxy } from './records';
import type { Roll } from './roll';

/** Neighbors don't see the weight of a unit's vote, nor whether it owes anything. */
const forNeighbors = ({ aliquotValue, canVote, unitIsUpToDate, ...attendee }: Attendee): Attendee => attendee;

/** Who attends an assembly, and the quorum that follows from it. */
export function attendanceBook({ store, clock, emit, afterChanges }: Tools, roll: Roll) {
  const attendance = store.table(attendanceTable);
  const rowsOf = ({ _id }: StoredAssembly, userId?: string) =>
    attendance.where((row) => row.assemblyId === _id && (!userId || row.userId === userId));

  /** Who can attend for which unit, but for delegates without an account: their units always count as present. */
  const mandates = (assembly: StoredAssembly) =>
    roll.mandates(assembly).filter(({ proxy }) => proxy?.type !== 'EXTERNAL');

  const attendees = (assembly: StoredAssembly): Attendee[] => {
    const standingOf = standingsIn(store, assembly.propertyId);
    const voters = new Set(mandates(assembly).map(({ userId, unitId }) => `${userId} ${unitId}`));
    const present = new Set(roll.present(assembly));
    const about = (unitId: string, isVoter: boolean) => {
      const unit = store.units.get(unitId);
      const standing = standingOf(unitId);
      const canVote = isVoter && isEntitled(standing.unitIsUpToDate, assembly.rules);
      return { unitId: unit && doorOf(unit), ...standing, canVote };
    };
    return [
      ...rowsOf(assembly).map((row) => {
        const { _id, userId, unitId, joinedAt } = row;
        const person = store.people.named(userId);
        const isVoter = voters.has(`${userId} ${unitId}`);
        return { _id, userId: person ?? userId, isPresent: present.has(row), joinedAt, ...about(unitId, isVoter) };
      }),
      ...roll.outsiders(assembly).map(({ _id, delegateName = '', grantorUnitId }) => ({
        _id,
        userId: { _id, firstName: delegateName, lastName: '' },
        isPresent: true,
        ...about(grantorUnitId, true),
      })),
    ];
  };

  const told = new WeakMap<StoredAssembly, { quorum: Quorum; present: number }>();
  /**
   * Tells everybody who has a running assembly open what has changed since the last time. Joining and leaving are only
   * one reason: debts, areas, proxies and changes of owners decide on the quorum, too.
   */
  function tellRoom(assembly: StoredAssembly) {
    const present = roll.present(assembly).length + roll.outsiders(assembly).length;
    const now = { quorum: roll.quorum(assembly), present };
    const before = told.get(assembly);
    if (isDeepStrictEqual(now, before)) return;
    told.set(assembly, now);
    // After either, the app loads the attendance again, which also says who may vote.
    const event = before && present < before.present ? 'assembly:attendeeLeft' : 'assembly:attendeeJoined';
    emit(roomOf(assembly), event, {});
    if (isDeepStrictEqual(now.quorum, before?.quorum)) return;
    emit(roomOf(assembly), 'assembly:quorumUpdate', { quorum: now.quorum });
  }
  const tellRooms = () =>
    store
      .table(assemblyTable)
      .where(({ status }) => status === 'IN_PROGRESS')
      .forEach(tellRoom);
  afterChanges(tellRooms);
  tellRooms();

  const book = {
    count: (assembly: StoredAssembly) => ({ attendance: attendees(assembly), quorum: roll.quorum(assembly) }),
    isPresent: (assembly: StoredAssembly, userId: string) =>
      rowsOf(assembly, userId).some(({ isPresent }) => isPresent),
    /** Marks an owner as present for every unit that they vote for. */
    enter(assembly: StoredAssembly, userId: string) {
      const known = new Map(rowsOf(assembly, userId).map((row) => [row.unitId, row]));
      const here = { isPresent: true, joinedAt: clock.iso() };
      const missing = mandates(assembly).filter(
        (mandate) => mandate.userId === userId && !known.get(mandate.unitId)?.isPresent,
      );
      for (const { unitId } of missing) {
        const row = known.get(unitId);
        if (row) attendance.change(row, here);
        else attendance.add({ ...here, userId, unitId, assemblyId: assembly._id, propertyId: assembly.propertyId });
      }
    },
    leave(assembly: StoredAssembly, userId: string) {
      for (const row of rowsOf(assembly, userId)) attendance.change(row, { isPresent: false });
    },
    /** Updates the attendance after a proxy was approved: its delegate may be there already. */
    welcome(assembly: StoredAssembly, { delegateUserId }: StoredProxy): void {
      if (delegateUserId && book.isPresent(assembly, delegateUserId)) book.enter(assembly, delegateUserId);
    },
  };
  return book;
}
type AttendanceBook = ReturnType<typeof attendanceBook>;

export function attendanceRoutes({ store }: Tools, roll: Roll, book: AttendanceBook): Routes {
  const assemblies = store.table(assemblyTable);

  return {
    'POST /assemblies/:id/join': ({ user, params }) => {
      const assembly = assemblies.need(params.id, user);
      need(user.role === 'OWNER', 'Solo los propietarios se registran en la asamblea.');
      if (assembly.status !== 'IN_PROGRESS') fail(409, 'La asamblea no está en curso.', 'NOT_IN_PROGRESS');
      book.enter(assembly, user._id);
    },
    'POST /assemblies/:id/leave': ({ user, params }) => {
      const assembly = assemblies.need(params.id, user);
      if (assembly.status !== 'IN_PROGRESS' || !book.isPresent(assembly, user._id)) {
        fail(400, 'Ya saliste de esta asamblea.', 'ALREADY_LEFT');
      }
      book.leave(assembly, user._id);
    },
    'GET /assemblies/:id/attendance': ({ user, params }) => {
      const assembly = assemblies.need(params.id, user);
      const { attendance, quorum } = assembly.closing ?? book.count(assembly);
      return { attendance: isManager(user) ? attendance : attendance.map(forNeighbors), quorum };
    },

    // These only subscribe to live updates: watching an assembly on the screen isn't attending it.
    'ON joinAssembly': ({ user, data, join }) => join(roomOf(assemblies.need(data, user)).room),
    'ON leaveAssembly': ({ data, leave }) => leave(roomOf({ _id: text(data) }).room),
  };
}
