import type { User } from '@/api/records';
import { table, type Person, type Place, type Store } from '../../domain';
import { awaitsPerson, shownAs } from '../places';

/** Until when a building's administration has seen which addresses bounced. */
export const seenTable = table<{ _id: string; propertyId: string; until: string }>();

const ROLES = ['ADMIN', 'SECURITY', 'BOARD', 'OWNER', 'RESIDENT'];
const KINDS = [
  ({ status }: Place) => status === 'APPROVED',
  // Places that the administration has switched off go before those switched off by an owner.
  ({ isBlocked }: Place) => isBlocked,
  ({ status }: Place) => status === 'INACTIVE',
  (place: Place) => place.status === 'PENDING' && !place.invitedBy,
  awaitsPerson,
  () => true,
];

/**
 * The places that show a person's status in a building, the highest role first: approved ones; if there are none, those
 * switched off, then requests, invitations, and at last rejected ones.
 */
export function standing(own: Place[]): Place[] {
  const kind = KINDS.find((isOne) => own.some(isOne))!;
  return own.filter(kind).sort((a, b) => ROLES.indexOf(a.role) - ROLES.indexOf(b.role));
}

/** A person as the administration of a building sees them. `own` are all of their places there. */
export function userOf(store: Store, person: Person, own: Place[]) {
  const { _id, email, emailStatus, emailBounce, createdAt } = person;
  const places = standing(own);
  const [{ role, status }] = places;
  return {
    _id,
    email,
    emailStatus,
    emailBounce,
    createdAt,
    role,
    ...shownAs(person, places[0]),
    status: status === 'INACTIVE' ? 'APPROVED' : status,
    needsAcceptance: awaitsPerson(places[0]),
    isActive: person.isActive && status !== 'INACTIVE' && status !== 'REJECTED',
    isBoardMember: places.some((place) => place.isBoardMember),
    isTenant: places.some((place) => place.isTenant),
    canMakeReservations: places.every((place) => place.canMakeReservations !== false),
    acceptsResidentMessages: places.every((place) => place.acceptsResidentMessages !== false),
    // Missing for people with several places: the app removes a person by it, and would remove only one place.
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

/** The people whose mail has bounced since the administration last looked. */
export function newlyBounced(store: Store, propertyId: string) {
  const until = store.table(seenTable).of(propertyId)[0]?.until ?? '';
  return usersOf(store, propertyId).filter(({ emailBounce }) => emailBounce && emailBounce.at > until);
}
