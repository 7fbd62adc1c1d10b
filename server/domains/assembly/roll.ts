import type { Quorum } from '@/api/assembly';
import type { Me, Tools } from '../../domain';
import { debtsOf } from '../accountStatement';
import { quorumOf, sizeOf, type Seat } from './counting';
import { ownersIn } from './owners';
import { attendanceTable, proxyTable, type StoredAssembly, type StoredProxy } from './records';

/** Somebody's account votes for a unit: that of its owner, or of a delegate. */
interface Mandate {
  userId: string;
  unitId: string;
  proxy?: StoredProxy;
}

/** Who is at an assembly, and who speaks for which unit. */
export function assemblyRoll({ store }: Tools) {
  const attendance = store.table(attendanceTable);
  const proxies = store.table(proxyTable);

  const approvedProxies = ({ _id }: StoredAssembly) =>
    proxies.where(({ assemblyId, status }) => assemblyId === _id && status === 'APPROVED');
  /** Delegates without an account can't join: their units are there all the same. */
  const outsiders = (assembly: StoredAssembly) => approvedProxies(assembly).filter(({ type }) => type === 'EXTERNAL');

  const seats = (assembly: StoredAssembly): Seat[] => {
    const { _id, propertyId } = assembly;
    const debts = debtsOf(store, propertyId);
    const owners = Map.groupBy(ownersIn(store, propertyId), ({ unitId }) => unitId);
    const attended = attendance.where(({ assemblyId, isPresent }) => assemblyId === _id && isPresent);
    const present = new Set([
      ...attended.map(({ unitId }) => unitId),
      ...outsiders(assembly).map(({ grantorUnitId }) => grantorUnitId),
    ]);
    return store.units.of(propertyId).map((unit) => ({
      unitId: unit._id,
      size: sizeOf(unit),
      owners: (owners.get(unit._id) ?? []).map(({ userId }) => userId),
      isUpToDate: !debts.has(unit._id),
      isPresent: present.has(unit._id),
    }));
  };

  const roll = {
    seats,
    outsiders,
    quorum(assembly: StoredAssembly): Quorum {
      const { rules, convocation } = assembly;
      const required = convocation === 'SECOND' ? rules.quorumSecondCall : rules.quorumFirstCall;
      return quorumOf(seats(assembly), rules, required);
    },
    /**
     * Who votes for which unit. One whose vote was given away is its delegate's alone; the owner who gave it casts it for
     * a delegate without an account.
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
