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

/** Tells of a building's units whether nothing is owed for them. */
export function upToDateIn(store: Store, propertyId: string): (unitId: string) => boolean {
  const debts = debtsOf(store, propertyId);
  return (unitId) => !debts.has(unitId);
}

/** Tells each unit's share in its building, in percent: it follows from the areas. */
export function aliquotsIn(store: Store, propertyId: string): (unitId: string) => number {
  const sizes = new Map(store.units.of(propertyId).map((unit) => [unit._id, sizeOf(unit)]));
  const all = [...sizes.values()].reduce((total, size) => total + size, 0);
  return (unitId) => percent(sizes.get(unitId) ?? 0, all);
}
