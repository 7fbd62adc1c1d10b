import { need, unitLabel, type Clock, type Me, type Person, type Place, type Store, type Tools } from '../domain';

type Hands = Pick<Tools, 'store' | 'sessions' | 'notify'>;

/** "PH Vista del Mar, Torre A · Piso 5 · 5B" */
export const nameOf = ({ properties, units }: Store, { propertyId, unitId }: Pick<Place, 'propertyId' | 'unitId'>) =>
  [properties.get(propertyId)?.name, unitLabel(units.get(unitId))].filter(Boolean).join(', ');

type HandedOut = Pick<Place, 'invitedBy' | 'propertyId'> & { unitId?: string | null };

/** The places that entitle somebody to hand out passes or invitations for a unit. Staff can do so for all units. */
const placesWithSay = (store: Store, { invitedBy, propertyId, unitId }: HandedOut) =>
  store
    .placesOf(invitedBy)
    .filter((place) => place.propertyId === propertyId && (!place.unitId || place.unitId === unitId));

/** Whether a pass is still good: not once whoever handed it out has left the unit. */
export const isHost = (store: Store, handedOut: HandedOut) => placesWithSay(store, handedOut).length > 0;

/** Whether an invitation is still good: residents can't invite anybody to live there, nor can owners who became one. */
export const isInviter = (store: Store, invitation: HandedOut) =>
  placesWithSay(store, invitation).some(({ role }) => role !== 'RESIDENT') ||
  store.people.get(invitation.invitedBy)?.role === 'SUPER_ADMIN';

/**
 * The unit of a place, or of somebody signed in there, if they own it. A seat on the board makes nobody an owner; an
 * owner whose role in the building is the board is one.
 */
export const ownedUnit = ({ role, unitId }: Pick<Me | Place, 'role' | 'unitId'>) =>
  role === 'OWNER' || role === 'BOARD' ? unitId : undefined;

/** Whether somebody was let in; also true while they are switched off. */
export const isHeld = ({ status }: Place) => status === 'APPROVED' || status === 'INACTIVE';

/** The other units that a place's holder has in the same building. */
export const otherHomes = (store: Store, { _id, userId, propertyId }: Place) =>
  store
    .placesOf(userId)
    .flatMap((place) => (place.propertyId === propertyId && place._id !== _id && place.unitId ? place.unitId : []));

/** An invitation: only the invited person can accept it. */
export const awaitsPerson = ({ status, invitedBy }: Place) => status === 'PENDING' && !!invitedBy;

/** Somebody with an account who was never let into this building: its administration can't change their data. */
export const isGuest = ({ passwordHash, status }: Person, here: Place[]) =>
  !!passwordHash && status === 'APPROVED' && !here.some(isHeld);

/** Whether the administration has switched a person off: then no owner can let them into the building again. */
export const isShutOut = (store: Store, { userId, propertyId }: Pick<Place, 'userId' | 'propertyId'>) =>
  store.places.of(propertyId).some((place) => place.userId === userId && place.isBlocked);

/** Name and phone for lists of people. Until an invited person accepts, only what the inviter typed is shown. */
export const shownAs = ({ firstName, lastName, phone }: Person, place: Place) =>
  awaitsPerson(place) && place.invitedAs ? place.invitedAs : { firstName, lastName, phone };

/** Everybody needs a place to get in, but for the operator of the service. */
export const needsPlace = ({ role }: Person) => role !== 'SUPER_ADMIN';

/**
 * After places have ended: signs out whoever has none left, and notifies the others, whose app then opens in another of
 * their places. Whoever now belongs only to switched-off buildings stays signed in, and can go on once one is on again.
 */
export function showOut({ store, sessions, notify }: Hands, lost: Place[], title = 'Tu acceso terminó') {
  const held = lost.filter(isHeld);
  for (const person of store.holdersOf(held)) {
    const isLeft = store.places.find((place) => place.userId === person._id && place.status === 'APPROVED');
    if (!isLeft) {
      if (needsPlace(person)) sessions.endAll(person._id);
    } else if (!refusalOf(store, person)) {
      const names = held.filter(({ userId }) => userId === person._id).map((place) => nameOf(store, place));
      notify({ user: person._id }, { type: 'MEMBERSHIP_ENDED', title, message: names.join('\n') });
    }
  }
}

/** Switches places off: the administration all of a person's in its building, an owner only the one in their unit. */
export function switchOff(hands: Hands, places: Place[], by: Me) {
  need(!places.some(({ userId }) => userId === by._id), 'No puedes desactivarte a ti mismo.');
  const off = places.filter(({ status }) => status === 'APPROVED');
  for (const place of off) {
    Object.assign(place, { status: 'INACTIVE', isBlocked: by.is('ADMIN', 'SUPER_ADMIN') });
  }
  showOut(hands, off);
}

/** Approves a pending place. `since` keeps what came to the unit before from them, unless they lived there already. */
export const letIn = (place: Place, clock: Clock) =>
  Object.assign(place, { status: 'APPROVED', since: place.since ?? clock.iso() });

/** 403 when an owner lets in somebody whom the administration has switched off. */
export function needWelcome(store: Store, whom: Pick<Place, 'userId' | 'propertyId'>, by: Me) {
  const isFree = by.is('ADMIN', 'SUPER_ADMIN') || !isShutOut(store, whom);
  need(isFree, 'La administración desactivó a esta persona: solo ella puede reactivarla.');
}

export function switchOn(store: Store, places: Place[], by: Me) {
  const off = places.filter(({ status }) => status === 'INACTIVE');
  for (const place of off) needWelcome(store, place, by);
  for (const place of off) {
    const { email, passwordHash } = store.people.get(place.userId)!;
    // Whoever was invited by mail and never chose a password goes back to being invited.
    Object.assign(place, { status: email && !passwordHash ? 'PENDING' : 'APPROVED', isBlocked: undefined });
  }
}

/**
 * Why somebody can't sign in: their account is deleted or switched off, or all their places or buildings are. Whoever
 * has no building at all can sign in, to ask for one.
 */
export function refusalOf(store: Store, person?: Person): [message: string, code: string] | undefined {
  if (!person) return ['Tu cuenta fue eliminada.', 'NOT_FOUND'];
  const own = store.places.where((place) => place.userId === person._id && place.status !== 'REJECTED');
  // A pending place in a switched-off building locks nobody out: they can still ask for another building.
  const isClosed = ({ status, propertyId }: Place) =>
    status === 'APPROVED' && store.properties.get(propertyId)?.isActive === false;
  const isNowhere =
    needsPlace(person) && own.length > 0 && own.every((place) => place.status === 'INACTIVE' || isClosed(place));
  if (isNowhere && own.some(isClosed)) return ['Tu edificio está desactivado en Telqa Home.', 'PROPERTY_INACTIVE'];
  const isOff = !person.isActive || isNowhere;
  return isOff ? ['Tu cuenta está desactivada. Habla con la administración.', 'FORBIDDEN'] : undefined;
}
