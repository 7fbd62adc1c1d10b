import type { Store } from '../../domain';
import { debtsOf } from '../accountStatement';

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

/** The share of each unit in the building, by its area: in percent with two decimals. */
export function aliquotsIn(store: Store, propertyId: string): (unitId: string) => number {
  const areas = new Map(store.units.of(propertyId).map(({ _id, area = 0 }) => [_id, Math.round(area * 1000)]));
  const whole = [...areas.values()].reduce((total, area) => total + area, 0);
  return (unitId) => (whole ? Math.round(((areas.get(unitId) ?? 0) * 10_000) / whole) / 100 : 0);
}
