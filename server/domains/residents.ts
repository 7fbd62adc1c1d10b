import {
  domain,
  email,
  fail,
  flag,
  need,
  newToken,
  open,
  optional,
  table,
  unitLabel,
  whole,
  type Me,
  type Place,
} from '../domain';
import { contactOf, findByEmail, freeEmail, newAccount, signedUpBefore } from './auth';
import { activationTable, GOOD_FOR, invite, prepared } from './invitations';
import { isHost } from './memberships';

interface UnitLink {
  _id: string;
  token: string;
  unitId: string;
  propertyId: string;
  isTenant: boolean;
  invitedBy: string;
  usesLeft: number;
  until: number;
}
const unitLinkTable = table<UnitLink>();
/** One account for all units: the owner invites it, and nobody needs a second one. */
const ASK_OWNER = ' Pide al propietario que te agregue a su unidad con ese correo.';

/** Owners bring in who lives with them: by an account they prepare, or by a link for several people. */
export const residents = domain((tools) => {
  const { store, clock, link, notify } = tools;
  const { people, places } = store;
  const unitLinks = store.table(unitLinkTable);
  const activations = store.table(activationTable);

  const ownUnit = (user: Me): string => {
    need(user.unitId && user.is('OWNER', 'BOARD'), 'Solo el propietario de la unidad puede hacer esto.');
    return user.unitId;
  };
  const whereIs = (place: { propertyId: string; unitId?: string }) => ({
    unitLabel: unitLabel(store.units.get(place.unitId)),
    propertyName: store.properties.get(place.propertyId)?.name,
  });

  const unitLink = (token: string): UnitLink => {
    const found = unitLinks.find((each) => each.token === token);
    if (!found || found.until < clock.now() || !isHost(store, found)) {
      fail(404, 'El enlace no es válido o venció. Pide uno nuevo al propietario.', 'INVALID_LINK');
    }
    if (!found.usesLeft) fail(410, 'Este enlace ya alcanzó el máximo de registros.', 'LINK_USED_UP');
    return found;
  };

  return {
    'POST /residents': ({ user, body }) => {
      const unitId = ownUnit(user);
      const address = optional(body.email, email);
      const known = address ? findByEmail(store, address) : undefined;
      const place = { propertyId: user.propertyId, unitId, role: 'RESIDENT', status: 'PENDING' } as const;
      const invitation = { ...place, isTenant: flag(body.isTenant), invitedBy: user._id };
      if (known) {
        const isTaken = (each: Place) =>
          each.status === 'PENDING' && each.invitedBy ? isHost(store, each) : each.status !== 'REJECTED';
        if (places.where((each) => each.userId === known._id && each.unitId === unitId).some(isTaken)) {
          fail(409, 'Esa persona ya está en tu unidad, o ya la invitaste.', 'ALREADY_MEMBER');
        }
        // Whoever registered as an owner by mistake, and waits or was turned down, must get in to answer.
        if (known.passwordHash) known.status = 'APPROVED';
        places.add({ ...invitation, userId: known._id });
        const message = `${user.name} te invita a su unidad.`;
        notify(
          { user: known._id, property: user.propertyId },
          { type: 'MEMBERSHIP_INVITATION', title: 'Invitación', message },
        );
        return { invited: true };
      }
      const person = people.add({
        ...contactOf(body),
        email: address ?? '',
        passwordHash: '', // nobody signs in to it before it is activated
        role: 'RESIDENT',
        status: 'PENDING',
        isActive: true,
      });
      return invite(tools, places.add({ ...invitation, userId: person._id }), user);
    },
    'POST /residents/:id/invite': ({ user, params }) => {
      const unitId = ownUnit(user);
      const place = places.find((each) => each.userId === params.id && each.unitId === unitId);
      const person = place && people.get(place.userId);
      if (!person || person.passwordHash) fail(404, 'Esta persona no espera una invitación.', 'NOT_FOUND');
      return invite(tools, place, user);
    },

    'GET /residents/activation/:token': open(({ params }) => {
      const { place, person } = prepared(tools, params.token);
      const { firstName, lastName, phone, email: address } = person;
      const asked = { emailRequired: !address, isTenant: !!place.isTenant };
      return { firstName, lastName, phone, email: address, ...asked, ...whereIs(place) };
    }),
    'POST /residents/activation/:token': open(({ params, body }) => {
      const { activation, place, person } = prepared(tools, params.token);
      const account = newAccount(body);
      people.change(person, {
        ...account,
        email: person.email || freeEmail(store, body.email, ASK_OWNER),
        status: 'APPROVED',
        privacyAcceptedAt: clock.iso(),
      });
      place.status = 'APPROVED';
      activations.remove(activation);
      return { email: person.email };
    }),

    'POST /residents/invite-link': ({ user, body }) => {
      const { token } = unitLinks.add({
        token: newToken(),
        unitId: ownUnit(user),
        propertyId: user.propertyId,
        isTenant: flag(body.isTenant),
        invitedBy: user._id,
        usesLeft: whole(body.maxUses, 'máximo de personas', { min: 1, max: 5 }),
        until: clock.now() + GOOD_FOR,
      });
      return { link: link(`/registro-residente/${token}`) };
    },
    'GET /residents/invite-link/:token': open(({ params }) => {
      const found = unitLink(params.token);
      return { isTenant: found.isTenant, ...whereIs(found) };
    }),
    'POST /residents/invite-link/:token/register': open(({ params, body }) => {
      const before = signedUpBefore(store, body);
      const home = unitLinks.find((each) => each.token === params.token)?.unitId;
      if (home && store.placesOf(before?._id).some((place) => place.unitId === home)) return { email: before!.email };
      const found = unitLink(params.token);
      const account = newAccount(body);
      const person = people.add({
        ...account,
        email: freeEmail(store, body.email, ASK_OWNER),
        role: 'RESIDENT',
        status: 'APPROVED',
        isActive: true,
        privacyAcceptedAt: clock.iso(),
      });
      const { propertyId, unitId, isTenant } = found;
      places.add({ userId: person._id, propertyId, unitId, isTenant, role: 'RESIDENT', status: 'APPROVED' });
      found.usesLeft -= 1;
      return { email: person.email };
    }),
  };
});
