import type { Quorum } from '@/api/assembly';
import type { Me, Tools } from '../../domain';
import { debtsOf } from '../accountStatement';
import { quorumOf, sizeOf, type Seat } from './counting';
import { ownersIn, stands } from './owners';
import { attendanceTable, proxyTable, type StoredAssembly, type StoredAttendance, type StoredProxy } from './records';

/** Who votes for a unit in the app: its owner, or the delegate of a proxy. */
interface Mandate {
  userId: string;
  unitId: string;
  proxy?: StoredProxy;
}

/** Who attends an assembly, and who votes for which unit. */
export function assemblyRoll({ store }: Tools) {
  const attendance = store.table(attendanceTable);
  const proxies = store.table(proxyTable);

  const approvedProxies = ({ _id, propertyId }: StoredAssembly) => {
    const owners = ownersIn(store, propertyId);
    return proxies.where((each) => each.assemblyId === _id && each.status === 'APPROVED' && stands(owners, each));
  };
  /** Proxies to delegates without an account. They can't join in the app, so their units always count as present. */
  const outsiders = (assembly: StoredAssembly) => approvedProxies(assembly).filter(({ type }) => type === 'EXTERNAL');

  /** Who is present for which unit, without those who have since left it or lost the proxy for it. */
  const present = (assembly: StoredAssembly): StoredAttendance[] => {
    const speakers = [
      ...ownersIn(store, assembly.propertyId),
      ...approvedProxies(assembly).map((proxy) => ({ userId: proxy.delegateUserId, unitId: proxy.grantorUnitId })),
    ];
    const known = new Set(speakers.map(({ userId, unitId }) => `${userId} ${unitId}`));
    return attendance.where(
      (row) => row.assemblyId === assembly._id && row.isPresent && known.has(`${row.userId} ${row.unitId}`),
    );
  };

  const seats = (assembly: StoredAssembly): Seat[] => {
    const { propertyId } = assembly;
    const debts = debtsOf(store, propertyId);
    const owners = Map.groupBy(ownersIn(store, propertyId), ({ unitId }) => unitId);
    const there = new Set([
      ...present(assembly).map(({ unitId }) => unitId),
      ...outsiders(assembly).map(({ grantorUnitId }) => grantorUnitId),
    ]);
    return store.units.of(propertyId).map((unit) => ({
      unitId: unit._id,
      size: sizeOf(unit),
      owners: (owners.get(unit._id) ?? []).map(({ userId }) => userId),
      isUpToDate: !debts.has(unit._id),
      isPresent: there.has(unit._id),
    }));
  };

  const roll = {
    seats,
    present,
    outsiders,
    quorum(assembly: StoredAssembly): Quorum {
      const { rules, convocation } = assembly;
      const required = convocation === 'SECOND' ? rules.quorumSecondCall : rules.quorumFirstCall;
      return quorumOf(seats(assembly), rules, required);
    },
    /**
     * Who votes for which unit. If an owner gave a proxy, only the delegate does; for a delegate without an account,
     * the owner casts the vote.
     */
    mandates(assembly: StoredAssembly): Mandate[] {
      const approved = approvedProxies(assembly);
      const given = new Set(approved.map(({ grantorUnitId }) => grantorUnitId));
      return [
        ...ownersIn(store, assembly.propertyId).filter(({ unitId }) => !given.has(unitId)),
        ...approved.map((proxy) => ({
          userId: proxy.delegateUserId ?? proxy.grantorUserId,
          unitId: proxy.grantorUnitId,
          proxy,
        })),
      ];
    },
    mandatesOf: (assembly: StoredAssembly, { _id, role }: Me): Mandate[] =>
      role === 'OWNER' ? roll.mandates(assembly).filter(({ userId }) => userId === _id) : [],
  };
  return roll;
}
export type Roll = ReturnType<typeof assemblyRoll>;
