import {
  ADMINISTRATION,
  domain,
  fail,
  fullName,
  heldSince,
  need,
  oneOf,
  only,
  personRef,
  unitLabel,
  type Me,
  type Place,
  type Store,
  type Tools,
} from '../domain';
import { activityTable } from './adminActivity/activities';
import { isHeld, isInviter, isShutOut, letIn, nameOf } from './places';

const DECISIONS = ['APPROVED', 'REJECTED'] as const;

export const requestsIn = (store: Store, propertyId: string) =>
  store.places.of(propertyId).filter((place) => place.status === 'PENDING' && !place.invitedBy);

/** The people who wait for the administration's approval: new ones, and owners who ask for another unit. */
export const applicantsIn = (store: Store, propertyId: string) => store.holdersOf(requestsIn(store, propertyId));

type Hands = Pick<Tools, 'store' | 'clock' | 'mail' | 'link' | 'notify'>;

function decideOne({ store, clock, mail, link, notify }: Hands, place: Place, status: (typeof DECISIONS)[number]) {
  const { places } = store;
  place.status = status;
  const person = store.people.get(place.userId)!;
  const others = places.where((each) => each.userId === person._id && each !== place);
  if (status === 'APPROVED') {
    person.status = 'APPROVED';
    // Whoever lived in the unit as a resident is its owner from now on, and keeps the time since when they live there.
    const former = others.filter((each) => each.unitId === place.unitId);
    const [home] = former.filter(isHeld);
    if (home) place.since = heldSince(home);
    letIn(place, clock);
    former.forEach(places.remove);
  } else if (person.status === 'PENDING' && others.every((each) => each.status === 'REJECTED')) {
    person.status = 'REJECTED';
  }

  const where = nameOf(store, place);
  const title = status === 'APPROVED' ? 'Tu unidad fue aprobada' : 'Tu solicitud no fue aprobada';
  mail(person.email, title, where, link('/ingresar'));
  notify({ user: person._id }, { type: `USER_${status}`, title, message: where });
}

/** Decides on all requests of one person. The administration's journal gets a single entry. */
export function decide(tools: Hands, asked: Place[], status: (typeof DECISIONS)[number], by: Me) {
  asked.forEach((place) => decideOne(tools, place, status));
  if (status === 'REJECTED') return;
  const [{ propertyId, userId: name }] = asked;
  tools.store.table(activityTable).add({ propertyId, actorId: by._id, type: 'USER_APPROVED', meta: { name } });
}

/** Invitations that people answer, and requests for a unit that the administration decides on. */
export const memberships = domain((tools) => {
  const { store, clock, embed } = tools;
  const { people, places, units } = store;

  const invitationsOf = (userId: string) =>
    places.where((place) => place.userId === userId && place.status === 'PENDING' && isInviter(store, place));
  const invitation = (id: string, userId: string): Place =>
    invitationsOf(userId).find((place) => place._id === id) ??
    fail(404, 'Esta invitación ya no está disponible.', 'NOT_FOUND');

  return {
    'GET /auth/invitations': ({ user }) => ({
      invitations: invitationsOf(user._id).map((place) => {
        const host = people.get(place.invitedBy);
        const invitation = {
          membershipId: place._id,
          property: place.propertyId, // embedded as name and address only: the bank account is for those who live there
          unit: place.unitId,
          unitLabel: unitLabel(units.get(place.unitId)),
          isTenant: !!place.isTenant,
          invitedBy: host && fullName(host),
        };
        return embed(invitation, 'property', 'unit');
      }),
    }),
    // Both succeed when they are called again after a lost response.
    'POST /auth/invitations/:id/accept': ({ user, params }) => {
      if (store.placesOf(user._id).some((place) => place._id === params.id)) return;
      const place = invitation(params.id, user._id);
      need(!isShutOut(store, place), 'La administración te desactivó en este edificio. Habla con ella.');
      letIn(place, clock);
    },
    'POST /auth/invitations/:id/reject': ({ user, params }) => {
      if (places.get(params.id)) places.remove(invitation(params.id, user._id));
    },

    'GET /auth/pending-memberships': only(ADMINISTRATION, ({ user }) => ({
      memberships: requestsIn(store, user.propertyId).flatMap((place) => {
        const person = people.get(place.userId);
        if (!person) return [];
        const user = { ...personRef(person), email: person.email };
        return [{ _id: place._id, user, role: place.role, unitLabel: unitLabel(units.get(place.unitId)) }];
      }),
    })),
    'PATCH /auth/memberships/:id': only(ADMINISTRATION, ({ user, params, body }) => {
      const place = places.need(params.id, user);
      const status = oneOf(body.status, DECISIONS, 'estado');
      need(!place.invitedBy, 'Esta persona fue invitada: ella misma responde.');
      if (place.status === status) return; // the same answer came before
      if (place.status !== 'PENDING') fail(409, 'Esta solicitud ya se decidió.', 'ALREADY_DECIDED');
      decide(tools, [place], status, user);
    }),
    /** All that one person asked for in this building. */
    'PATCH /auth/approve/:userId': only(ADMINISTRATION, ({ user, params, body }) => {
      const status = oneOf(body.status, DECISIONS, 'estado');
      const isTheirs = (place: Place) => place.userId === params.userId;
      const asked = requestsIn(store, user.propertyId).filter(isTheirs);
      const isDecided = (place: Place) => isTheirs(place) && !place.invitedBy && place.status === status;
      if (!asked.length && places.of(user.propertyId).some(isDecided)) return; // the same answer came before
      if (!asked.length) fail(404, 'No hay ninguna solicitud de esta persona.', 'NOT_FOUND');
      decide(tools, asked, status, user);
    }),
  };
});
