import type { Store } from '../../domain';
import { debtsOf } from '../accountStatement';
import { percent, sizeOf } from './counting';

interface Ownership {
  userId: string;
  unitId: string;
}

/**
 * Who owns which unit of a building; co-owners have an entry each. A person of the board counts where they are an owner
 * too: whoever holds only that role has no vote to cast or to give away.
 */
export const ownersIn = (store: Store, propertyId: string): Ownership[] =>
  store.places
    .of(propertyId)
    .flatMap(({ userId, unitId, role, status, isTenant }) =>
      role === 'OWNER' && status === 'APPROVED' && !isTenant && unitId && store.people.get(userId)?.isActive
        ? { userId, unitId }
        : [],
    );

/** Tells of each unit its share in the building, in percent, which follows from the areas, and whether nothing is owed. */
export function standingsIn(store: Store, propertyId: string) {
  const debts = debtsOf(store, propertyId);
  const sizes = new Map(store.units.of(propertyId).map((unit) => [unit._id, sizeOf(unit)]));
  const all = [...sizes.values()].reduce((total, size) => total + size, 0);
  return (unitId: string) => ({
    aliquotValue: percent(sizes.get(unitId) ?? 0, all),
    unitIsUpToDate: !debts.has(unitId),
  });
}
