/*
 * Lets the operator list a building's people and appoint, mark or remove its administrators. Being
 * an administrator is a place with the role ADMIN, so these routes work on places and leave a
 * person's other places alone. Appointing branches on the email: an account with a password gets
 * another place, a person without one gets the password typed here, and an unknown address becomes
 * a new person. Each route finds the building through `ownBuilding` first.
 */
import { UserRole } from '@/api/enums';
import type { Property } from '@/api/records';
import { fail, flag, oneOf, only, optional, type Handler, type Place, type Routes, type Tools } from '../../domain';
import { isPassword } from '../../passwords';
import { contactOf, findByEmail, freeEmail, newPassword } from '../auth';
import { takeAway } from '../leaving';
import { awaitsPerson } from '../places';
import { standing, userOf } from '../users/view';
import { ownBuilding } from './own';

const operator = (handler: Handler) => only(['SUPER_ADMIN'], handler);

/** Routes with which the operator of the service appoints and removes a building's administrators. */
export function administratorRoutes(tools: Tools): Routes {
  const { store, notify, mail, link } = tools;
  const { people, places } = store;

  // Gives a list, since one person may hold several such places, with any status.
  const administrationOf = (building: Property, userId: string) =>
    places.of(building._id).filter((place) => place.userId === userId && place.role === 'ADMIN');

  /** Makes somebody with an account an administrator of the building. They keep their password, and are notified. */
  const appoint = (building: Property, userId: string) => {
    // Places that aren't approved, such as rejected or switched-off ones, give way to a new
    // approved one, so the person ends up with a single ADMIN place. An approved one ends the call
    // early, without a second mail.
    const former = administrationOf(building, userId);
    if (former.some(({ status }) => status === 'APPROVED')) return; // the same call again
    former.forEach(places.remove);
    const person = people.get(userId)!;
    person.status = 'APPROVED';
    places.add({ userId, propertyId: building._id, role: 'ADMIN', status: 'APPROVED' });
    const title = 'Ahora administras un edificio más';
    mail(person.email, title, `${building.name}. Entra con tu cuenta y tu contraseña de siempre.`, link('/ingresar'));
    notify({ user: userId }, { type: 'USER_APPROVED', title, message: building.name });
  };

  return {
    'GET /users/property/:propertyId': operator(({ user, params, query }) => {
      const building = ownBuilding(store, params.propertyId, user);
      const role = optional(query.role, oneOf, UserRole, 'rol');
      // With a role in the query, the status and supervisor mark below come from the places with
      // that role alone, not from the person's other places in the building.
      const held = places.of(building._id).filter((place) => !role || place.role === role);
      const shown = (own: Place[]) => ({
        status: standing(own)[0].status,
        isSupervisor: own.some(({ isSupervisor }) => isSupervisor),
      });
      return {
        users: store.holdersOf(held).map((person) => {
          // Never empty, because the person was found through `held`; `shown` relies on that when
          // it takes the first place.
          const own = held.filter(({ userId }) => userId === person._id);
          return { ...userOf(store, person, own), ...shown(own) };
        }),
      };
    }),
    'PATCH /users/property/:propertyId/user/:userId/supervisor': operator(({ user, params, body }) => {
      const own = administrationOf(ownBuilding(store, params.propertyId, user), params.userId);
      if (!own.length) fail(404, 'Esta persona no administra el edificio.', 'NOT_FOUND');
      for (const place of own) place.isSupervisor = flag(body.isSupervisor);
    }),
    /** Removes somebody only as an administrator: their units here and elsewhere stay theirs. */
    'DELETE /users/property/:propertyId/user/:userId': operator(({ user, params }) => {
      takeAway(tools, administrationOf(ownBuilding(store, params.propertyId, user), params.userId), user);
      // Read after `takeAway`, which may have deleted the account along with the place.
      return { accountDeleted: !people.get(params.userId) };
    }),

    'POST /auth/property/:propertyId/admin': operator(({ user, params, body }) => {
      const building = ownBuilding(store, params.propertyId, user);
      // Worked out before the lookup, so the contact data and password are processed even when the
      // account turns out to exist.
      const account = { ...contactOf(body), passwordHash: newPassword(body.password) };
      const known = findByEmail(store, String(body.email ?? ''));
      // An existing password is never replaced. If the operator repeats the call that created the
      // account, `appoint` finds the approved place and does nothing, the typed password matches,
      // and `hadAccount` is false just as for a new account.
      if (known?.passwordHash) {
        appoint(building, known._id);
        // Compared without `tries`: the operator typed it for a new account, so it isn't an attempt to guess theirs.
        return { hadAccount: !isPassword(String(body.password), known.passwordHash) };
      }

      const fields = { ...account, status: 'APPROVED', isActive: true } as const;
      if (known) {
        // Whoever invited this person goes on seeing what they typed, until the person accepts.
        const { firstName, lastName, phone, email } = known;
        // Has to run before `people.change` overwrites the name and phone. An invitation that
        // already has its own `invitedAs` keeps it.
        const invitations = places.where((place) => place.userId === known._id && awaitsPerson(place));
        for (const place of invitations) place.invitedAs ??= { firstName, lastName, phone, email };
      }
      // A known person keeps the role on their record; a new one starts as ADMIN, with an address
      // that `freeEmail` has checked.
      const person = known
        ? people.change(known, fields)
        : people.add({ ...fields, email: freeEmail(store, body.email), role: 'ADMIN' });
      places.add({ userId: person._id, propertyId: building._id, role: 'ADMIN', status: 'APPROVED' });
    }),
  };
}
