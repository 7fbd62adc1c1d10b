import type { Unit } from '@/api/records';
import type { UnitMember } from '@/api/units';
import {
  ADMINISTRATION,
  anyText,
  changes,
  domain,
  doorOf,
  fail,
  isAdministration,
  list,
  need,
  number,
  only,
  record,
  STAFF,
  text,
  whole,
  type Place,
  type Store,
} from '../domain';
import { isHeld, shownAs } from './places';

/** Somebody's role in their unit. Any role but resident makes them its owner: owners may have the board's role. */
const roleIn = ({ role }: Place) => (role === 'RESIDENT' ? 'RESIDENT' : 'OWNER');

/** A unit's people with their role there. `withAll` includes those who are switched off. */
export function unitMembers(store: Store, unitId: string, withAll = false): UnitMember[] {
  const places = store.places.where(
    (place) => place.unitId === unitId && (withAll ? isHeld(place) : place.status === 'APPROVED'),
  );
  return places.flatMap((place) => {
    const person = store.people.get(place.userId);
    if (!person) return [];
    const others = store
      .placesOf(person._id)
      .filter((each) => each.propertyId === place.propertyId && each.unitId && each.unitId !== unitId);
    return [
      {
        _id: person._id,
        email: person.email,
        ...shownAs(person, place),
        isActive: person.isActive && place.status === 'APPROVED',
        role: roleIn(place),
        isTenant: !!place.isTenant,
        membershipId: place._id,
        otherUnitsCount: others.length,
      },
    ];
  });
}

/** Without contact data, for those who only choose one of a unit's people. */
const forOthers = ({ email, phone, membershipId, otherUnitsCount, ...member }: UnitMember): UnitMember => member;

/** A building's units with their people, for its administration. `memberCount` is how many `unitMembers` returns. */
function withPeople(store: Store, propertyId: string): Unit[] {
  const held = Map.groupBy(store.places.of(propertyId).filter(isHeld), (place) => place.unitId);
  return store.units.of(propertyId).map((unit) => {
    const places = (held.get(unit._id) ?? []).filter(({ userId }) => store.people.get(userId));
    const idsOf = (role: string) => places.filter((place) => roleIn(place) === role).map(({ userId }) => userId);
    return { ...unit, owners: idsOf('OWNER'), residents: idsOf('RESIDENT'), memberCount: places.length };
  });
}

const MOST_AT_ONCE = 2000;
const floor = (value: unknown) => whole(value, 'pisos', { min: 0, max: 300 });
const names = (value: unknown, what: string) => [...new Set(list(value, (each) => text(each, what, 20), what, 100))];

/** The units that a rule describes, one for each tower, floor and model: floor 7 with model B is unit 7B. */
function* unitsBy(rule: unknown) {
  const { floorFrom, floorTo, towers, models } = record(rule, 'reglas');
  const [first, last] = [floor(floorFrom), floor(floorTo)];
  const [allTowers, allModels] = [names(towers, 'torres'), names(models, 'modelos')];
  if (first > last || !allTowers.length || !allModels.length) fail(400, 'Revisa las reglas enviadas.', 'INVALID');
  for (const tower of allTowers) {
    for (let at = first; at <= last; at += 1) {
      for (const model of allModels) yield { tower, floor: String(at), number: `${at}${model}` };
    }
  }
}
const keyOf = ({ tower, floor, number }: Unit | Omit<Unit, '_id'>) =>
  [tower, floor, number].map((part) => String(part ?? '').toLowerCase()).join('|');

export const units = domain(({ store }) => ({
  'GET /units': ({ user }) => ({
    units: isAdministration(user) ? withPeople(store, user.propertyId) : store.units.of(user.propertyId).map(doorOf),
  }),
  'GET /units/:id': ({ user, params }) => {
    const unit = store.units.need(params.id, user);
    return { unit: isAdministration(user) || user.unitIds.includes(unit._id) ? unit : doorOf(unit) };
  },
  'GET /units/:id/members': ({ user, params }) => {
    // A deleted unit has no people, but its packages and visits can still be opened.
    if (!store.units.get(params.id) && store.units.named(params.id)) return { members: [] };
    const unit = store.units.need(params.id, user);
    need(user.unitIds.includes(unit._id) || user.is('ADMIN', 'SECURITY', 'BOARD', 'SUPER_ADMIN'));
    // Guards also see people who are switched off, since they can pick up packages.
    const members = unitMembers(store, unit._id, user.is(...STAFF));
    members.sort((a, b) => Number(b.isActive) - Number(a.isActive));
    return { members: isAdministration(user) ? members : members.map(forOthers) };
  },

  /** Creates the units that don't exist yet: all of them, or none if a rule is wrong. */
  'POST /units/bulk': only(ADMINISTRATION, ({ user, body }) => {
    const building = anyText(body.building, 'edificio', 120) || store.properties.get(user.propertyId)?.name;
    const known = new Set(store.units.of(user.propertyId).map(keyOf));
    const described = new Set<string>();
    const missing: Omit<Unit, '_id'>[] = [];
    for (const rule of list(body.rules, record, 'reglas', 50)) {
      for (const unit of unitsBy(rule)) {
        const key = keyOf(unit);
        if (!described.has(key) && !known.has(key)) missing.push({ ...unit, building });
        described.add(key);
        if (missing.length > MOST_AT_ONCE)
          fail(400, 'Son más de 2.000 unidades nuevas: genéralas por partes.', 'TOO_MANY');
      }
    }
    for (const unit of missing) store.units.add({ ...unit, propertyId: user.propertyId });
    return { created: missing.length, skipped: described.size - missing.length, total: described.size };
  }),
  'PATCH /units/:id': only(ADMINISTRATION, ({ user, params, body }) => {
    const unit = store.units.need(params.id, user);
    const fields = changes<Unit>(body, {
      area: (value) => number(value, 'área', { min: 0, max: 100_000 }),
      maintenanceFee: (value) => number(value, 'cuota', { min: 0, max: 1_000_000 }),
    });
    return { unit: store.units.change(unit, fields) };
  }),
  'DELETE /units/:id': only(ADMINISTRATION, ({ user, params }) => {
    if (!store.units.get(params.id)) return; // the same call came before
    const unit = store.units.need(params.id, user);
    const claims = store.places.where((place) => place.unitId === unit._id && place.status !== 'REJECTED');
    if (claims.some(isHeld)) fail(409, 'Esta unidad tiene usuarios. Quítalos antes de eliminarla.', 'UNIT_IN_USE');
    if (claims.length) fail(409, 'Alguien pidió esta unidad o está invitado a ella. Decídelo primero.', 'UNIT_IN_USE');
    store.units.retire(unit);
  }),
}));
