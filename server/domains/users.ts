/*
 * Lists a building's people for its administration, optionally by status, or finds one by id. Both
 * routes go through `usersOf`, which merges all places that a person holds in the building into
 * one record, so somebody from another building is answered with 404.
 */
import { UserStatus } from '../../src/api/enums';
import type { User } from '../../src/api/records';
import { domain, fail, oneOf, only, optional, type Store } from '../domain';

/** A building's people as its administration sees them. */
export function usersOf(store: Store, propertyId: string): User[] {
  const places = store.places.of(propertyId);
  const placesOf = Map.groupBy(places, (place) => place.userId);
  return store.holdersOf(places).map((person) => {
    const own = placesOf.get(person._id)!;
    // Taken out here so that the spread below can't send the password hash or private settings.
    const { passwordHash, lastProperty, lastUnit, privacyAcceptedAt, notificationPreferences, ...shown } = person;
    // One approved place outweighs the others: REJECTED and APPROVED give APPROVED. Without one,
    // the first place decides.
    const status = own.some((place) => place.status === 'APPROVED') ? 'APPROVED' : own[0].status;
    return {
      ...shown,
      role: own[0].role,
      status: person.status === 'PENDING' || status === 'INACTIVE' ? person.status : status,
      isBoardMember: own.some((place) => place.isBoardMember),
      isTenant: own.some((place) => place.isTenant),
      unitIds: own.flatMap((place) => store.units.get(place.unitId) ?? []),
    };
  });
}

export const users = domain(({ store }) => ({
  'GET /users': only(['ADMIN', 'SUPER_ADMIN'], ({ user, query }) => {
    const status = optional(query.status, oneOf, UserStatus, 'estado');
    return { users: usersOf(store, user.propertyId).filter((each) => !status || each.status === status) };
  }),
  'GET /users/:id': only(['ADMIN', 'SUPER_ADMIN'], ({ user, params }) => ({
    user:
      usersOf(store, user.propertyId).find((each) => each._id === params.id) ??
      fail(404, 'Esa persona no está en tu edificio.', 'NOT_FOUND'),
  })),
}));
