/*
 * Serves the routes for listing, reading, editing, removing and creating the people of one
 * building. The handlers pass through the same role check and take the building from the signed-in
 * user, so a building named in the request has no effect. Routes about one person first collect
 * that person's places here, then leave changes to `editUser` or `takeAway` and the shape of the
 * answer to `userOf`. Creating somebody finishes its checks before it adds the first record.
 */
import { UserStatus } from '@/api/enums';
import {
  ADMINISTRATION,
  domain,
  fail,
  need,
  oneOf,
  only,
  optional,
  type Handler,
  type Me,
  type Place,
} from '../../domain';
import { contactOf, freeEmail, newPassword, signedUpBefore } from '../auth';
import { takeAway } from '../leaving';
import { isHeld } from '../places';
import { editUser, unitsNamed } from './edit';
import { seenTable, userOf, usersOf } from './view';

export { unitsNamed } from './edit';
export { newlyBounced, usersOf } from './view';

/** The roles that a building's administration can give. Operators can't be created in the app. */
const ROLES = ['OWNER', 'RESIDENT', 'SECURITY', 'BOARD', 'ADMIN'] as const;

const administration = (handler: Handler) => only(ADMINISTRATION, handler);

/** Routes with which the administration manages the people of its building. */
export const users = domain((tools) => {
  const { store, clock } = tools;

  const placesHere = (userId: string, { propertyId }: Me) =>
    store.places.of(propertyId).filter((place) => place.userId === userId);
  // Somebody without a place here gets the same 404 as an unknown id, so the answer doesn't tell
  // the two apart.
  const personHere = (id: string, by: Me) => {
    const [person, own] = [store.people.get(id), placesHere(id, by)];
    return person && own.length ? { person, own } : fail(404, 'Esa persona no está en tu edificio.', 'NOT_FOUND');
  };

  return {
    'GET /users': administration(({ user, query }) => {
      const status = optional(query.status, oneOf, UserStatus, 'estado');
      return { users: usersOf(store, user.propertyId).filter((each) => !status || each.status === status) };
    }),
    'GET /users/:id': administration(({ user, params }) => {
      const { person, own } = personHere(params.id, user);
      return { user: userOf(store, person, own) };
    }),
    'PATCH /users/:id': administration(({ user, params, body }) => {
      const { person, own } = personHere(params.id, user);
      return { resent: editUser(tools, person, own, body, user) };
    }),
    /** Removes somebody from one unit, or from the whole building. Succeeds also when they are gone already. */
    'DELETE /users/:id': administration(({ user, params, query: { membershipId, unitId } }) => {
      // `membershipId` wins over `unitId`. With neither, `!unitId` holds for each place and the
      // person leaves the whole building.
      const isMeant = (place: Place) =>
        membershipId ? place._id === membershipId : !unitId || place.unitId === unitId;
      takeAway(tools, placesHere(params.id, user).filter(isMeant), user);
    }),
    'POST /users/bounced/ack': administration(({ user }) => {
      const seen = store.table(seenTable);
      // One row per building, made at the first call. `newlyBounced` then counts only bounces
      // later than `until`.
      const held = seen.of(user.propertyId)[0] ?? seen.add({ propertyId: user.propertyId, until: '' });
      held.until = clock.iso();
    }),

    'POST /auth/create-user': administration(({ user, body }) => {
      const { propertyId } = user;
      need(propertyId, 'Primero elige un edificio.');
      const role = oneOf(body.role, ROLES, 'rol');
      const fields = { ...contactOf(body), passwordHash: newPassword(body.password) };
      // Other roles get one place without a unit: `[undefined]` lets the loop below run once,
      // where an empty list would add a person without a place.
      const unitIds =
        role === 'OWNER' || role === 'RESIDENT' ? unitsNamed(store, propertyId, body.unitIds) : [undefined];
      if (!unitIds.length) fail(400, 'Elige al menos una unidad.', 'INVALID');
      // The same call again, after a lost response.
      const before = signedUpBefore(tools, body);
      // A repeat ends quietly only if the person already holds this role in all the requested
      // units. Otherwise the call goes on to `freeEmail`, which refuses an address in use.
      const had = before ? placesHere(before._id, user).filter((place) => isHeld(place) && place.role === role) : [];
      if (had.length && unitIds.every((id) => had.some(({ unitId }) => unitId === id))) return;
      const whatElse = role === 'OWNER' ? ' Compártele el enlace de registro: con él se suma a tu edificio.' : '';
      const email = freeEmail(store, body.email, whatElse);
      const person = store.people.add({ ...fields, email, role, status: 'APPROVED', isActive: true });
      for (const unitId of unitIds) {
        store.places.add({ userId: person._id, propertyId, unitId, role, status: 'APPROVED' });
      }
    }),
  };
});
