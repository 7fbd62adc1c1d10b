import { fail, need, type Me, type Person, type Place, type Store, type Tools } from '../domain';
import { deviceTable, noticeTable } from '../notices';

type Hands = Pick<Tools, 'store' | 'sessions'>;

/** A place that is held: what was only asked for, offered or refused is not. One that is switched off still counts. */
export const isHeld = ({ status }: Place) => status === 'APPROVED' || status === 'INACTIVE';

/** Nobody but the invited person can answer for them. */
export const awaitsPerson = ({ status, invitedBy }: Place) => status === 'PENDING' && !!invitedBy;

/** What a building's or an owner's list says of a person: until they accept, no more than whoever invited them typed. */
export const shownAs = ({ firstName, lastName, phone }: Person, place: Place) =>
  awaitsPerson(place) && place.invitedAs ? place.invitedAs : { firstName, lastName, phone };

/** Signs out whom nothing is left, and everywhere: their devices hold no building's data any longer. */
function signOutHomeless({ store, sessions }: Hands, userIds: Iterable<string>) {
  for (const id of new Set(userIds)) if (!store.placesOf(id).length) sessions.endAll(id);
}

/** Switches places off: a person's in one building for its administration, the one in their unit for an owner. */
export function switchOff(hands: Hands, places: Place[], by: Me) {
  need(!places.some(({ userId }) => userId === by._id), 'No puedes desactivarte a ti mismo.');
  for (const place of places.filter(({ status }) => status === 'APPROVED')) {
    Object.assign(place, { status: 'INACTIVE', isBlocked: by.is('ADMIN', 'SUPER_ADMIN') });
  }
  signOutHomeless(
    hands,
    places.map(({ userId }) => userId),
  );
}

/** What the administration switched off, no owner switches on again. */
export function switchOn(places: Place[], by: Me) {
  const off = places.filter(({ status }) => status === 'INACTIVE');
  const isFree = by.is('ADMIN', 'SUPER_ADMIN') || !off.some(({ isBlocked }) => isBlocked);
  need(isFree, 'La administración desactivó a esta persona: solo ella puede reactivarla.');
  for (const place of off) Object.assign(place, { status: 'APPROVED', isBlocked: undefined });
}

/** Takes places away for good. The account goes with the last building it belonged to. */
export function takeAway(hands: Hands, places: Place[], by: Me) {
  const { store } = hands;
  need(!places.some(({ userId }) => userId === by._id), 'No puedes quitarte a ti mismo.');
  places.forEach(store.places.remove);
  for (const person of store.holdersOf(places)) {
    const own = places.filter(({ userId }) => userId === person._id);
    const isLeft = store.places.find((place) => place.userId === person._id && place.status !== 'REJECTED');
    // Whoever has an account and was only invited, or asked in vain, never belonged here: it stays.
    if (!isLeft && (own.some(isHeld) || person.status !== 'APPROVED')) removeAccount(hands, person);
  }
  signOutHomeless(
    hands,
    places.map(({ userId }) => userId),
  );
}

export function removeAccount({ store, sessions }: Hands, { _id }: Pick<Person, '_id'>) {
  const [devices, notices] = [store.table(deviceTable), store.table(noticeTable)];
  store.places.where((place) => place.userId === _id).forEach(store.places.remove);
  devices.where((device) => device.userId === _id).forEach(devices.remove);
  notices.where((notice) => notice.userId === _id).forEach(notices.remove);
  store.people.remove({ _id });
  sessions.endAll(_id);
}

/** Whoever was switched off wherever they belonged doesn't get in; without any building, people do. */
export function needPlace(store: Store, person: Person) {
  const own = store.places.where((place) => place.userId === person._id && place.status !== 'REJECTED');
  const isOff = !person.isActive || (own.length > 0 && own.every(({ status }) => status === 'INACTIVE'));
  if (isOff) fail(403, 'Tu cuenta está desactivada. Habla con la administración.', 'FORBIDDEN');
}
