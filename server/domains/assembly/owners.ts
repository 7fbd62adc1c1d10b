import { fail, type Store } from '../../domain';
import { debtsOf } from '../accountStatement';
import { percent, sizeOf } from './counting';
import type { StoredProxy } from './records';

interface Ownership {
  userId: string;
  unitId: string;
}

/**
 * Who owns which unit of a building; co-owners have an entry each. Whoever has the role "BOARD" instead of "OWNER" has
 * no vote to cast or to give away.
 */
export const ownersIn = (store: Store, propertyId: string): Ownership[] =>
  store.places
    .of(propertyId)
    .flatMap(({ userId, unitId, role, status, isTenant }) =>
      role === 'OWNER' && status === 'APPROVED' && !isTenant && unitId && store.people.get(userId)?.isActive
        ? { userId, unitId }
        : [],
    );

type Mandate = Pick<StoredProxy, 'type' | 'grantorUserId' | 'grantorUnitId' | 'delegateUserId'>;

/** Whether a proxy still holds: not once its giver has left the unit, or its delegate the building. */
export const stands = (owners: Ownership[], { type, grantorUserId, grantorUnitId, delegateUserId }: Mandate) =>
  owners.some(({ userId, unitId }) => userId === grantorUserId && unitId === grantorUnitId) &&
  (type === 'EXTERNAL' || owners.some(({ userId }) => userId === delegateUserId));

/** Returns a function that gives a unit's share of the building's area, in percent, and whether it owes nothing. */
export function standingsIn(store: Store, propertyId: string) {
  const debts = debtsOf(store, propertyId);
  const sizes = new Map(store.units.of(propertyId).map((unit) => [unit._id, sizeOf(unit)]));
  const all = [...sizes.values()].reduce((total, size) => total + size, 0);
  return (unitId: string) => ({
    aliquotValue: percent(sizes.get(unitId) ?? 0, all),
    unitIsUpToDate: !debts.has(unitId),
  });
}

const NAMED = 5;

/** Before counting by area, refuses if a unit has none: its vote would silently weigh nothing. */
export function needAreas(store: Store, propertyId: string) {
  const lacking = store.units.of(propertyId).filter((unit) => !sizeOf(unit));
  if (!lacking.length) return;
  const names = lacking.slice(0, NAMED).map(({ tower, number }) => [tower, number].filter(Boolean).join('\u00a0'));
  const more = lacking.length - names.length;
  const units = new Intl.ListFormat('es').format(more ? [...names, `${more} más`] : names);
  fail(409, `Para contar por alícuotas falta el área de ${units} (en «Cuotas por unidad»).`, 'NO_AREA');
}
