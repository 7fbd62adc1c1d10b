import { need, unitLabel, type Clock, type Me, type Person, type Place, type Store, type Tools } from '../domain';

type Hands = Pick<Tools, 'store' | 'sessions' | 'notify'>;

/** "PH Vista del Mar, Torre A · Piso 5 · 5B" */
export const nameOf = ({ properties, units }: Store, { propertyId, unitId }: Pick<Place, 'propertyId' | 'unitId'>) =>
  [properties.get(propertyId)?.name, unitLabel(units.get(unitId))].filter(Boolean).join(', ');

type HandedOut = Pick<Place, 'invitedBy' | 'propertyId'> & { unitId?: string | null };

const placesWithSay = (store: Store, { invitedBy, propertyId, unitId }: HandedOut) =>
  store
    .placesOf(invitedBy)
    .filter((place) => place.propertyId === propertyId && (!place.unitId || place.unitId === unitId));

/** What somebody hands out for a unit is worth nothing once they have left it; the staff belongs to all units. */
export const isHost = (store: Store, handedOut: HandedOut) => placesWithSay(store, handedOut).length > 0;

/** Who may live in a unit isn't for its residents to say, nor for a former owner who stayed as one. */
export const isInviter = (store: Store, invitation: HandedOut) =>
  placesWithSay(store, invitation).some(({ role }) => role !== 'RESIDENT') ||
  store.people.get(invitation.invitedBy)?.role === 'SUPER_ADMIN';

/**
 * The unit of a place, or of somebody signed in there, if they own it. A seat on the board makes nobody an owner; an
 * owner whose role in the building is the board is one.
 */
export const ownedUnit = ({ role, unitId }: Pick<Me | Place, 'role' | 'unitId'>) =>
  role === 'OWNER' || role === 'BOARD' ? unitId : undefined;

/** A place that is held: what was only asked for, offered or refused is not. One that is switched off still counts. */
export const isHeld = ({ status }: Place) => status === 'APPROVED' || status === 'INACTIVE';

/** The units in this building that their holder has besides. */
export const otherHomes = (store: Store, { _id, userId, propertyId }: Place) =>
  store
    .placesOf(userId)
    .flatMap((place) => (place.propertyId === propertyId && place._id !== _id && place.unitId ? place.unitId : []));

/** Nobody but the invited person can answer for them. */
export const awaitsPerson = ({ status, invitedBy }: Place) => status === 'PENDING' && !!invitedBy;

/** Has an account of their own and holds nothing here: what is stored of them isn't the building's to change. */
export const isGuest = ({ passwordHash, status }: Person, here: Place[]) =>
  !!passwordHash && status === 'APPROVED' && !here.some(isHeld);

/** The administration switched them off: no owner of another unit lets them into the building again. */
export const isShutOut = (store: Store, { userId, propertyId }: Pick<Place, 'userId' | 'propertyId'>) =>
  store.places.of(propertyId).some((place) => place.userId === userId && place.isBlocked);

/** What a building's or an owner's list says of a person: until they accept, no more than whoever invited them typed. */
export const shownAs = ({ firstName, lastName, phone }: Person, place: Place) =>
  awaitsPerson(place) && place.invitedAs ? place.invitedAs : { firstName, lastName, phone };

/** The operator of the service belongs to no building, whatever places they also hold. */
export const needsPlace = ({ role }: Person) => role !== 'SUPER_ADMIN';

/**
 * Signs out whom nothing is left of what they held. The others are told: their app then opens where they are now. Who only
 * belongs to a building that is off stays signed in, and can go on once it is on again.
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

/** Switches places off: a person's in one building for its administration, the one in their unit for an owner. */
export function switchOff(hands: Hands, places: Place[], by: Me) {
  need(!places.some(({ userId }) => userId === by._id), 'No puedes desactivarte a ti mismo.');
  const off = places.filter(({ status }) => status === 'APPROVED');
  for (const place of off) {
    Object.assign(place, { status: 'INACTIVE', isBlocked: by.is('ADMIN', 'SUPER_ADMIN') });
  }
  showOut(hands, off);
}

/** Lets in whoever waited: what came to the unit until now isn't theirs, unless they lived there before. */
export const letIn = (place: Place, clock: Clock) =>
  Object.assign(place, { status: 'APPROVED', since: place.since ?? clock.iso() });

/** Whom the administration switched off, no owner lets in again. */
export function needWelcome(store: Store, whom: Pick<Place, 'userId' | 'propertyId'>, by: Me) {
  const isFree = by.is('ADMIN', 'SUPER_ADMIN') || !isShutOut(store, whom);
  need(isFree, 'La administración desactivó a esta persona: solo ella puede reactivarla.');
}

export function switchOn(store: Store, places: Place[], by: Me) {
  const off = places.filter(({ status }) => status === 'INACTIVE');
  for (const place of off) needWelcome(store, place, by);
  for (const place of off) {
    const { email, passwordHash } = store.people.get(place.userId)!;
    // Whoever was sent a key and never used it is waited for again.
    Object.assign(place, { status: email && !passwordHash ? 'PENDING' : 'APPROVED', isBlocked: undefined });
  }
}

/**
 * Why somebody can't get in: their account is gone, or wherever they belonged, they or the building were switched off.
 * Without any building, people get in, to ask for one.
 */
export function refusalOf(store: Store, person?: Person): [message: string, code: string] | undefined {
  if (!person) return ['Tu cuenta fue eliminada.', 'NOT_FOUND'];
  const own = store.places.where((place) => place.userId === person._id && place.status !== 'REJECTED');
  // Whoever only waits for a building that is closed can still ask for another one.
  const isClosed = ({ status, propertyId }: Place) =>
    status === 'APPROVED' && store.properties.get(propertyId)?.isActive === false;
  const isNowhere =
    needsPlace(person) && own.length > 0 && own.every((place) => place.status === 'INACTIVE' || isClosed(place));
  if (isNowhere && own.some(isClosed)) return ['Tu edificio está desactivado en Telqa Home.', 'PROPERTY_INACTIVE'];
  const isOff = !person.isActive || isNowhere;
  return isOff ? ['Tu cuenta está desactivada. Habla con la administración.', 'FORBIDDEN'] : undefined;
}
