import type { User } from '@/api/records';
import { table, type Person, type Place, type Store } from '../../domain';
import { awaitsPerson, shownAs } from '../places';

/** Until when the administration of a building has seen whose mail came back. */
export const seenTable = table<{ _id: string; propertyId: string; until: string }>();

const ROLES = ['ADMIN', 'SECURITY', 'BOARD', 'OWNER', 'RESIDENT'];
const KINDS = [
  ({ status }: Place) => status === 'APPROVED',
  // Switched off by the administration: what an owner had switched off before isn't meant when they come back.
  ({ isBlocked }: Place) => isBlocked,
  ({ status }: Place) => status === 'INACTIVE',
  (place: Place) => place.status === 'PENDING' && !place.invitedBy,
  awaitsPerson,
  () => true,
];

/** What stands for a person in a building: what they hold, else what they asked for or are offered, else a refusal. */
export function standing(own: Place[]): Place[] {
  const kind = KINDS.find((isOne) => own.some(isOne))!;
  return own.filter(kind).sort((a, b) => ROLES.indexOf(a.role) - ROLES.indexOf(b.role));
}

/** A person as the building sees them in which they have these places. */
export function userOf(store: Store, person: Person, own: Place[]) {
  const { _id, email, emailStatus, emailBounce, createdAt } = person;
  const places = standing(own);
  const [{ role, status }] = places;
  return {
    ...{ _id, email, emailStatus, emailBounce, createdAt, role },
    ...shownAs(person, places[0]),
    status: status === 'INACTIVE' ? 'APPROVED' : status,
    needsAcceptance: awaitsPerson(places[0]),
    isActive: person.isActive && status !== 'INACTIVE' && status !== 'REJECTED',
    isBoardMember: places.some((place) => place.isBoardMember),
    isTenant: places.some((place) => place.isTenant),
    canMakeReservations: places.every((place) => place.canMakeReservations !== false),
    acceptsResidentMessages: places.every((place) => place.acceptsResidentMessages !== false),
    // With several places it would remove only one of them.
    membershipId: own.length === 1 ? own[0]._id : undefined,
    unitIds: places.flatMap((place) => store.units.get(place.unitId) ?? []),
  } satisfies User;
}

/** A building's people as its administration sees them. */
export function usersOf(store: Store, propertyId: string) {
  const places = store.places.of(propertyId);
  const placesOf = Map.groupBy(places, (place) => place.userId);
  return store.holdersOf(places).map((person) => userOf(store, person, placesOf.get(person._id)!));
}

/** Whose mail came back since the administration last looked. */
export function newlyBounced(store: Store, propertyId: string) {
  const until = store.table(seenTable).of(propertyId)[0]?.until ?? '';
  return usersOf(store, propertyId).filter(({ emailBounce }) => emailBounce && emailBounce.at > until);
}
