/** @jest-environment node */
import { startServer, type LocalServer } from '../app';
import type { DemoPerson } from '../demo';
import { assemblyTable, attendanceTable, proxyTable } from './assembly';
import { listingTable } from './broker/records';
import { incidentTable } from './incidentLog';
import { reportTable } from './report';
import { reservationTable, type StoredReservation } from './reservations';

/**
 * Reassigned before every test and closed after it, so the helpers below read it when they are
 * called and keep no client from an earlier test.
 */
let server: LocalServer;
// The clock starts at the same moment for each test, so which bookings lie ahead doesn't depend on
// the day the tests run.
beforeEach(async () => void (server = await startServer({ clock: '2027-01-13T10:00:00-05:00' })));
afterEach(() => server.close());

const as = (person: DemoPerson) => server.as(person);
const idOf = (person: DemoPerson) => server.people[person]._id;
const remove = (person: DemoPerson) => as('admin').delete(`/users/${idOf(person)}`);
/** Somebody without a building becomes the owner of a unit. */
const moveIn = (unitId: string) =>
  server.store.places.add({
    userId: idOf('newcomer'),
    propertyId: server.building._id,
    unitId,
    role: 'OWNER',
    status: 'APPROVED',
  });
const toldTo = async (person: DemoPerson) =>
  (await as(person).get('/notifications')).notifications.map(({ title }: { title: string }) => title);

describe('older records still name somebody who has left', () => {
  /** The names in some records: a guard, a visit's host, who paid and who got a package. */
  async function names() {
    const admin = as('admin');
    // Finds the first row whose field refers to the account, by id, since the name is what may
    // change. Without such a row it gives undefined. The trim drops the space that an empty last
    // name leaves behind "Cuenta eliminada".
    const pick = async (path: string, rows: string, field: string, id: string) => {
      const found = (await admin.get(path))[rows].find((row: any) => row[field]?._id === id);
      return found && `${found[field].firstName} ${found[field].lastName}`.trim();
    };
    return [
      await pick('/incident-logs', 'incidentLogs', 'guardId', idOf('guard2')),
      await pick('/visits/all', 'visits', 'userId', idOf('neighbor')),
      await pick('/comprobantes', 'proofs', 'ownerId', idOf('neighbor')),
      await pick('/packages/all', 'packages', 'recipientId', idOf('neighbor')),
    ];
  }

  test('by their name, when others removed them; nothing else of the account is left', async () => {
    const before = await names();
    const { report } = await as('neighbor').post('/reports', { category: 'INCIDENTE', description: 'Un vidrio roto' });
    await remove('guard2');
    await remove('neighbor');
    // Checks the names themselves first: if no record were found, undefined before and after would
    // be equal, too.
    expect(before).toEqual(['Osvaldo Pérez', ...Array(3).fill('Zuleika Córdoba')]);
    expect(await names()).toEqual(before);

    const { users } = await as('admin').get('/users');
    expect(users.filter(({ _id }: any) => [idOf('guard2'), idOf('neighbor')].includes(_id))).toEqual([]);
    const { packages } = await as('guard').get('/packages/all');
    const parcel = packages.find(({ recipientId }: any) => recipientId?._id === idOf('neighbor'));
    // The parcel still names its recipient, but the phone must not outlive the account.
    expect(parcel.recipientId.phone).toBeUndefined();
    expect((await as('admin').get(`/reports/${report._id}`)).report.reporterId).toBeNull();
  });

  test('as a deleted account, when they deleted it themselves', async () => {
    const [pharmacy] = (await as('neighbor').get('/packages/my-packages')).packages;
    // Deleting one's own account takes the addressee off parcels that aren't delivered yet.
    // Handing this one over first keeps it among the records in which names() finds the neighbour.
    await as('guard').patch(`/packages/${pharmacy._id}/deliver`, { deliveredToId: idOf('neighbor') });
    const isAsked = ({ userId, status }: StoredReservation) => userId === idOf('neighbor') && status === 'PENDING';
    // The approval leaves an entry with the reserver's name in the journal, which is searched for
    // that name after the deletion.
    await as('admin').patch(`/reservations/${server.store.table(reservationTable).find(isAsked)!._id}/approve`);
    const photo = server.uploads.keep(Buffer.from('GIF89a'), 'yo.gif').url;
    server.people.neighbor.profileImage = photo;
    await as('neighbor').delete('/auth/me');
    await as('guard2').delete('/auth/me');
    expect(() => server.uploads.own(photo)).toThrow();
    // deleteOwnAccount overwrites the name before the account is retired, so the same four records
    // that kept a name in the test above now show the replacement.
    expect(await names()).toEqual(Array(4).fill('Cuenta eliminada'));
    const journal = JSON.stringify(await as('admin').get('/admin-activity/journal'));
    expect(journal).toContain('"reserver":"Cuenta eliminada"');
    expect(journal).not.toContain('Zuleika');
    const taken = server.store.table(reportTable).find(({ takenBy }) => takenBy === idOf('guard2'))!;
    const { report } = await as('admin').get(`/reports/${taken._id}`);
    expect(JSON.stringify(report.messages)).toContain('Cuenta eliminada tomó el caso.');
  });

  test('a deleted unit as well', async () => {
    const [incident] = server.store.table(incidentTable).all();
    // Set directly on the stored incident, so that an older record is sure to mention the unit
    // that is deleted next.
    incident.affectedUnits = [server.units['A-1B']._id];
    await as('admin').delete(`/units/${server.units['A-1B']._id}`);
    const { incidentLogs } = await as('guard').get('/incident-logs');
    expect(incidentLogs.find(({ _id }: any) => _id === incident._id).affectedUnits).toMatchObject([{ number: '1B' }]);
    const { units } = await as('guard').get('/units');
    expect(units.map(({ number, tower }: any) => tower + number)).not.toContain('A1B');
  });
});

/**
 * Gives the stored rows themselves, so a test that fetches them before somebody leaves can read
 * their new status and unit afterwards. Fetched later, cancelled ones would be missing, as the
 * filter takes active ones only. The times are ISO strings and compare as text.
 */
const ahead = (person: DemoPerson) =>
  server.store
    .table(reservationTable)
    .where((each) => each.userId === idOf(person) && each.status === 'ACTIVE' && each.startTime > server.clock.iso());

describe('the bookings ahead of somebody who leaves', () => {
  // The distinct statuses: ['CANCELLED'] means that there is at least one booking and that each is
  // cancelled, since no bookings would give an empty list.
  const standing = (bookings: StoredReservation[]) => [...new Set(bookings.map(({ status }) => status))];

  test('pass to those left in the unit, who are told; with nobody left they are cancelled', async () => {
    const bookings = ahead('resident');
    // With an empty list, arrayContaining below would match whatever the owner sees.
    expect(bookings.length).toBeGreaterThan(0);
    await remove('resident');
    const { reservations } = await as('owner').get('/reservations/my-reservations');
    expect(reservations.map(({ _id }: any) => _id)).toEqual(expect.arrayContaining(bookings.map(({ _id }) => _id)));
    expect(await toldTo('owner')).toContain('Una reserva pasó a tu unidad');

    // The owner was the last one in the unit, so the same rows now have nobody to pass to.
    await remove('owner');
    expect(standing(bookings)).toEqual(['CANCELLED']);
  });

  test('stay with whoever made them and is back when the others leave', async () => {
    const [booking] = ahead('owner');
    const home = { userId: idOf('owner'), role: 'OWNER', status: 'APPROVED' } as const;
    // takeAway deletes an account only if its holder has no place left. This one in the second
    // building lets the owner be removed here and come back with the same account.
    server.store.places.add({ ...home, propertyId: server.second._id });
    await remove('owner');
    server.clock.move(60_000);
    // The new place starts after the booking was made, so its date alone gives no claim to it.
    // What counts when the resident leaves is that the owner made it.
    server.store.places.add({ ...home, propertyId: server.building._id, unitId: booking.unitId! });
    await remove('resident');
    expect(booking.status).toBe('ACTIVE');
  });

  test('with a class, which ends: whoever had signed up is told', async () => {
    const [yoga] = ahead('director').filter(({ event }) => event);
    await remove('director');
    expect(yoga).toMatchObject({ status: 'CANCELLED', event: { description: 'Yoga para todos' } });
    for (const person of ['owner', 'neighbor'] as const) {
      expect(await toldTo(person)).toContain('Se canceló: Yoga para todos');
    }
  });

  test('go along to another unit of theirs; a place in a class stays with the household', async () => {
    const bookings = ahead('neighbor');
    const [yoga] = ahead('director').filter(({ event }) => event);
    const move = { unitIds: [server.units['A-1B']._id] };
    await as('admin').patch(`/users/${idOf('neighbor')}`, move);
    expect(standing(bookings)).toEqual(['ACTIVE']);
    // An empty list would pass this check, but not the one before it.
    expect(bookings.every(({ unitId }) => unitId === server.units['A-1B']._id)).toBe(true);
    await remove('owner');
    await remove('neighbor');
    // The owner's place in the class went to the resident, who is still in that unit. The
    // neighbour's ended, as nobody was left in theirs. toMatchObject wants arrays of equal length,
    // so a second registrant would fail here.
    expect(yoga.event!.registrants).toMatchObject([{ userId: idOf('resident'), peopleCount: 1 }]);
  });
});

describe('a flat’s next owner', () => {
  type Seen = { _id: string; userId?: { firstName: string }; paymentProofUrl?: string };
  const requestOf = (person: DemoPerson) =>
    server.store.table(reservationTable).find((each) => each.userId === idOf(person) && each.status === 'PENDING')!;
  /** What the buyer and the administration see of a booking, and what happens if the buyer wants to cancel it. */
  const partIn = async ({ _id }: StoredReservation) => {
    const { items } = await as('newcomer').get('/calendar');
    const { reservations } = await as('newcomer').get('/reservations/my-reservations');
    // Comes after the two reads, since a cancellation that succeeds changes the booking. A refusal
    // is turned into its HTTP status; a success gives the body of the answer.
    const cancel = await as('newcomer')
      .patch(`/reservations/${_id}/cancel`)
      .catch(({ status }) => status);
    const isMine = items.some(({ id, mine }: { id: string; mine?: boolean }) => id === _id && mine);
    return [isMine, reservations.some((each: Seen) => each._id === _id), cancel];
  };
  // Not marked as theirs in the calendar, not in their own list, and refused when they try to
  // cancel.
  const none = [false, false, 403];
  // Takes the status from the stored booking at the time of the call, so it asks for the right
  // list after a cancellation, too. The name is returned only if the proof of payment is still
  // there, so one value checks both.
  const bookerOf = async ({ _id, status }: StoredReservation) => {
    const { reservations } = await as('admin').get(`/reservations/all?status=${status}`);
    const { userId, paymentProofUrl } = reservations.find((each: Seen) => each._id === _id);
    return paymentProofUrl && userId?.firstName;
  };

  test('has no part in what the former one booked: it passes to those who were there by then', async () => {
    const hall = requestOf('owner');
    // The buyer's place must start later than the request, because who was in the unit by then
    // decides who has a part in it.
    server.clock.move(60_000);
    moveIn(hall.unitId!);
    expect(await partIn(hall)).toEqual(none);
    await remove('owner');
    expect(await partIn(hall)).toEqual(none);
    expect(await toldTo('resident')).toContain('Una reserva pasó a tu unidad');
    expect(await bookerOf(hall)).toBe('Andrés');
    await as('admin').patch(`/reservations/${hall._id}/approve`);
    expect(await toldTo('resident')).toContain('Reserva aprobada');
    expect(await toldTo('newcomer')).toEqual([]);
    const assignToUserId = idOf('resident');
    // Even when the administration assigns the booking by hand to somebody in the unit, it stays
    // closed to the buyer.
    await as('admin').patch(`/reservations/${hall._id}/assign`, { assignToUserId });
    expect(await partIn(hall)).toEqual(none);
  });

  test('doesn’t get it either when nobody else was there: it is cancelled', async () => {
    const hall = requestOf('neighbor');
    const [yoga] = ahead('director').filter(({ event }) => event);
    server.clock.move(60_000);
    // The buyer is in the unit before the neighbour goes, so it isn't empty at that moment; the
    // request must be cancelled all the same.
    moveIn(hall.unitId!);
    await remove('neighbor');
    expect(hall.status).toBe('CANCELLED');
    expect(await partIn(hall)).toEqual(none);
    expect(await bookerOf(hall)).toBe('Zuleika');
    expect(yoga.event!.registrants.map(({ userId }) => userId)).toEqual([idOf('owner')]);
    expect(await toldTo('newcomer')).toEqual([]);
  });

  test('takes nothing of it along to another unit, even while those whose it is are switched off', async () => {
    const hall = requestOf('owner');
    // Copied now, because hall is the stored row: read later, a changed unit would stand on both
    // sides of the comparison.
    const { unitId } = hall;
    server.clock.move(60_000);
    moveIn(unitId!);
    // A second unit for the buyer, to which bookings could go along once the first is given up.
    moveIn(server.units['A-1B']._id);
    await remove('owner');
    // Switched off but not removed: the resident still has the place, so the request must neither
    // be cancelled nor move with the buyer.
    server.store.places.find((place) => place.userId === idOf('resident'))!.status = 'INACTIVE';
    await as('admin').patch(`/users/${idOf('newcomer')}`, { unitIds: [server.units['A-1B']._id] });
    expect(hall).toMatchObject({ unitId, status: 'PENDING' });
  });

  test('gets what the administration booked for the unit', async () => {
    const unitId = server.units['A-5A']._id;
    const [{ spaceId, startTime, endTime }] = ahead('neighbor');
    // Borrows the space and time of an existing booking, but has no user: it belongs to the unit
    // and not to a person.
    const booking = server.store.table(reservationTable).add({
      ...{ spaceId, startTime, endTime, unitId, propertyId: server.building._id },
      status: 'ACTIVE',
      unassigned: true,
    });
    await remove('neighbor');
    server.clock.move(60_000);
    moveIn(unitId);
    // The opposite of none: without a booker, the booking is open to whoever moves in later. This
    // call really cancels it, so it comes last.
    expect(await partIn(booking)).toEqual([true, true, { lateCancellation: false }]);
  });
});

test("a round and a protocol end with their guard's place, a unit's listing with its last owner", async () => {
  const { round } = await as('guard').post('/patrol/rounds', {});
  const { protocols } = await as('guard').get('/protocols');
  const { execution } = await as('guard').post(`/protocols/${protocols[0]._id}/execute`);
  // The round and the run of the protocol are both still open here, so the removal has something
  // to end.
  await remove('guard');
  const run = (await as('admin').get(`/protocols/executions/${execution._id}`)).execution;
  expect(run).toMatchObject({ status: 'ABORTED', executedBy: { firstName: 'Efraín' } });
  expect((await as('admin').get(`/patrol/rounds/${round._id}`)).round).toMatchObject({
    status: 'INCOMPLETE',
    guardId: { firstName: 'Efraín' },
  });

  const listings = server.store.table(listingTable);
  const [{ unitId }] = listings.all();
  const owners = server.store.places.where((place) => place.unitId === unitId && place.role !== 'RESIDENT');
  // Copies an owner's place with its dates, so the newcomer counts as an owner from before the
  // listing was published and keeps it alive when the others go. Clearing _id avoids two places
  // with the same one.
  const other = { ...owners[0], _id: undefined, userId: idOf('newcomer') };
  server.store.places.add(other);
  for (const { userId } of owners) await as('admin').delete(`/users/${userId}`);
  expect(listings.where((each) => each.unitId === unitId)).toHaveLength(1);
  await remove('newcomer');
  expect(listings.where((each) => each.unitId === unitId)).toEqual([]);
});

test('a listing ends with the household that published it, also where the next owner is there already', async () => {
  const listings = server.store.table(listingTable);
  const [{ unitId }] = listings.all();
  const owners = server.store.places.where((place) => place.unitId === unitId && place.role !== 'RESIDENT');
  // Unlike the copied place in the test above, this one starts after the listing was published.
  // vacate keeps a listing only for an owner whose heldSince is not later than its createdAt, so
  // the new owner doesn't save it.
  server.clock.move(60_000);
  moveIn(unitId);
  for (const { userId } of owners) await as('admin').delete(`/users/${userId}`);
  expect(listings.where((each) => each.unitId === unitId)).toEqual([]);
});

test('whoever has left counts neither as a reader nor as present, binds no vote and offers nothing', async () => {
  const lourdes = idOf('twohomes'); // she keeps her account: another building has her, too
  const { propertyId, _id: assemblyId } = server.store
    .table(assemblyTable)
    .find((each) => each.status === 'IN_PROGRESS')!;
  const { messages } = await as('admin').get('/broadcasts/sent');
  const statsOf = async () => (await as('admin').get(`/broadcasts/${messages[0]._id}/recipients`)).total;
  const before = await statsOf();
  await as('twohomes').post(`/assemblies/${assemblyId}/join`);
  const [grantorUserId, grantorUnitId] = [idOf('director'), server.units['A-3A']._id];
  server.store.table(proxyTable).add({
    propertyId,
    assemblyId,
    grantorUserId,
    grantorUnitId,
    delegateUserId: lourdes,
    type: 'INTERNAL',
    status: 'APPROVED',
  });
  const votes = async () => (await as('director').get(`/assemblies/${assemblyId}/my-votable-units`)).units.length;
  // While the proxy is in force, the director can't vote for the unit. The 1 expected after the
  // removal shows that the vote came back.
  expect(await votes()).toBe(0);

  const offered = async () => JSON.stringify(await as('guard').get('/service-catalog'));
  expect(await offered()).toContain(lourdes);

  await remove('twohomes');
  expect(await offered()).not.toContain(lourdes);
  expect(await statsOf()).toBe(before - 1);
  expect(await votes()).toBe(1);
  const { attendance } = await as('admin').get(`/assemblies/${assemblyId}/attendance`);
  // The attendance row is kept and merely stops counting as present, so it is looked up by person
  // in the store and then by its own id in the answer.
  const row = server.store.table(attendanceTable).find(({ userId }) => userId === lourdes);
  expect(attendance.find(({ _id }: any) => _id === row!._id)).toMatchObject({ isPresent: false });
});

test('the next household reads neither the cases of the former one nor its bookings', async () => {
  const unitId = server.units['A-5B']._id;
  // Names no recipients, so the case concerns the unit as a whole and only time separates the two
  // households.
  const issue = (title: string) =>
    as('admin').post('/expediente', { unitId, type: 'LLAMADO', title, body: 'Música', recipientResidentIds: [] });
  await issue('De antes');
  await remove('resident');
  await remove('owner');
  server.clock.move(60_000);
  moveIn(unitId);
  await issue('De ahora');
  expect((await as('newcomer').get('/reservations/my-reservations')).reservations).toEqual([]);
  expect((await as('newcomer').get('/expediente')).expedientes).toMatchObject([{ title: 'De ahora' }]);
});

test('whoever moves within the building is visited there', async () => {
  const visitors = [{ name: 'Eva' }];
  const expectedDate = server.clock.iso(3_600_000);
  const { visit } = await as('neighbor').post('/visits', { visitType: 'VISIT', expectedDate, visitors });
  await as('neighbor').post('/frequent-visitors', { name: 'Delia', accessType: 'PERMANENT' });
  // Both visitors were announced for the old unit. The move rewrites the unit on the pending visit
  // and on the pass, and the guard's checks below go by it.
  await as('admin').patch(`/users/${idOf('neighbor')}`, { unitIds: [server.units['A-1B']._id] });
  expect((await as('guard').get(`/visits/validate/${visit.qrToken}`)).visit.unitId).toMatchObject({ number: '1B' });
  const { frequentVisitors } = await as('guard').get(`/frequent-visitors/all?unitId=${server.units['A-1B']._id}`);
  expect(frequentVisitors.at(-1)).toMatchObject({ name: 'Delia', accessCheck: { allowed: true } });
});

test('whoever moves in sees what came since; what is addressed to somebody goes with them', async () => {
  const seenBy = async (person: DemoPerson) => {
    const { packages } = await as(person).get('/packages/my-packages');
    const { visits } = await as(person).get('/visits/my-visits');
    // The alert can be absent when nothing is pending, which counts as 0 here.
    const { count } = (await as(person).get('/stats/alerts')).alerts.find(
      ({ type }: any) => type === 'pendingVisits',
    ) ?? { count: 0 };
    return [packages.map(({ senderName }: any) => senderName), visits.length, count];
  };
  const unitId = server.units['A-5A']._id;
  const receive = (senderName: string) => as('guard').post('/packages', { unitId, senderName });
  const ring = () =>
    as('guard').post('/visits/register-visit', { unitId, visitType: 'VISIT', visitors: [{ name: 'Eva' }] });
  await receive('Para la casa');
  const { visit } = await ring();

  await as('admin').patch(`/users/${idOf('neighbor')}`, { unitIds: [server.units['A-1B']._id] });
  const asked = { userId: idOf('newcomer'), propertyId: server.building._id, unitId, role: 'OWNER' } as const;
  // The request is dated 24 hours back (86,400,000 ms), before the parcel and the visit, but
  // approved only now. What the newcomer sees has to go by the approval: by the date of the
  // request, they would see both.
  server.store.places.add({ ...asked, status: 'PENDING', createdAt: server.clock.iso(-86_400_000) });
  await as('admin').patch(`/auth/approve/${idOf('newcomer')}`, { status: 'APPROVED' });

  expect(await seenBy('newcomer')).toEqual([[], 0, 0]);
  const answer = as('newcomer').patch(`/visits/${visit._id}/validate`, { action: 'approve' });
  await expect(answer).rejects.toMatchObject({ status: 403 });
  // The parcel addressed to the neighbour came along, while "Para la casa", which names just the
  // unit, did not.
  expect((await seenBy('neighbor'))[0]).toEqual(['Farmacia del Parque']);
  await receive('Para el nuevo');
  await ring();
  expect(await seenBy('newcomer')).toEqual([['Para el nuevo'], 1, 1]);
});
