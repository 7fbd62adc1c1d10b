import { heldSince, need, type Me, type Person, type Place, type Store, type TableOf, type Tools } from '../domain';
import { noticeTable } from '../notices';
import { conversationTable } from './ai/conversations';
import { listingAccountTable, listingTable } from './broker/records';
import { frequentVisitorTable } from './frequentVisitors';
import { blockTable } from './intercom/records';
import { packageTable } from './packages';
import { leaveRound } from './patrol/rounds';
import { isHeld, needsPlace, otherHomes, showOut } from './places';
import { leaveRuns } from './protocols/runs';
import { leaveBookings } from './reservations/leaving';
import { serviceTable } from './serviceCatalog/records';
import { visitTable } from './visits';

type Hands = Pick<Tools, 'store' | 'sessions' | 'notify' | 'clock' | 'uploads'>;

/** Removes people from a building or unit for good. Whoever has no place left loses their account, too. */
export function takeAway(hands: Hands, places: Place[], by: Me) {
  const { store } = hands;
  // The operator needs no place to get back in.
  need(by.role === 'SUPER_ADMIN' || !places.some(({ userId }) => userId === by._id), 'No puedes quitarte a ti mismo.');
  vacate(hands, places, by._id);
  for (const person of store.holdersOf(places)) {
    const own = places.filter(({ userId }) => userId === person._id);
    const isLeft = store.places.find((place) => place.userId === person._id && place.status !== 'REJECTED');
    // Whoever had an account before and was only invited here, or asked in vain, keeps it.
    const wasTheirs = own.some(isHeld) || person.status !== 'APPROVED';
    if (!isLeft && wasTheirs && needsPlace(person)) removeAccount(hands, person, by._id);
  }
  showOut(hands, places);
}

/** Removes places, and ends what their holders still had there: bookings, rounds, listings and the like. */
function vacate(hands: Hands, places: Place[], by: string) {
  const { store } = hands;
  places.forEach(store.places.remove);
  for (const place of places.filter(isHeld)) {
    leaveBookings(hands, place, by);
    leaveRound(hands, place);
    leaveRuns(hands, place);
    takeVisitorsAlong(store, place);
    const owners = store.places.where(
      (each) => each.unitId === place.unitId && each.role !== 'RESIDENT' && isHeld(each),
    );
    // The next owner, who may be there already, must not get the former one's listing.
    forget(
      hands,
      listingTable,
      ({ unitId, createdAt = '' }) => unitId === place.unitId && !owners.some((owner) => heldSince(owner) <= createdAt),
      ({ fields }) => fields.media.photos.map(({ url }) => url),
    );
    const isStillHere = (each: Place) => each.userId === place.userId && isHeld(each);
    if (!store.places.of(place.propertyId).some(isStillHere)) endOffers(hands, place.userId, place.propertyId);
  }
}

/** Deletes records of a table, together with their files. */
function forget<T extends { _id: string }>(
  { store, uploads }: Hands,
  declared: TableOf<T>,
  isMeant: (row: T) => unknown,
  filesOf: (row: T) => (string | undefined)[] = () => [],
) {
  const rows = store.table(declared);
  for (const row of rows.where(isMeant)) {
    rows.remove(row);
    uploads.remove(...filesOf(row));
  }
}

/** Removes the services that somebody offers and their visitors' passes, in one building or everywhere. */
function endOffers(hands: Hands, userId: string, propertyId?: string) {
  const isTheirs = (each: { createdBy: string; propertyId?: string }) =>
    each.createdBy === userId && (!propertyId || each.propertyId === propertyId);
  forget(hands, frequentVisitorTable, isTheirs);
  forget(
    hands,
    serviceTable,
    (service) => isTheirs(service) && !service.isPromotional,
    ({ image }) => [image?.url],
  );
}

/** Moves somebody's expected visitors to their new unit: guards would refuse them at the former one. */
function takeVisitorsAlong(store: Store, place: Place) {
  const homes = otherHomes(store, place);
  if (!place.unitId || !homes.length || homes.includes(place.unitId)) return;
  const isTheirs = (each: { createdBy?: string; unitId?: string | null }) =>
    each.createdBy === place.userId && each.unitId === place.unitId;
  const announced = store.table(visitTable).where((visit) => isTheirs(visit) && visit.status === 'PENDING');
  for (const each of [...announced, ...store.table(frequentVisitorTable).where(isTheirs)]) [each.unitId] = homes;
}

/** Deletes an account with all that is only the person's own. Older records still show their name. */
function removeAccount(hands: Hands, person: Person, by: string) {
  const { store, sessions, uploads } = hands;
  const { _id, profileImage } = person;
  vacate(
    hands,
    store.places.where((place) => place.userId === _id),
    by,
  );
  for (const table of [noticeTable, conversationTable, listingAccountTable, blockTable]) {
    forget<{ _id: string; userId: string }>(hands, table, ({ userId }) => userId === _id);
  }
  endOffers(hands, _id);
  store.people.retire(person);
  uploads.remove(profileImage);
  sessions.endAll(_id);
}

/** For people who delete their own account: the app promises that their data are deleted, so the name goes, too. */
export function deleteOwnAccount(hands: Hands, { _id }: Me) {
  const { store } = hands;
  const person = store.people.get(_id)!;
  Object.assign(person, { firstName: 'Cuenta eliminada', lastName: '' });
  // Guards are offered a parcel's addressee first, and "Cuenta eliminada" can't pick up any.
  const waiting = store
    .table(packageTable)
    .where((parcel) => parcel.recipientId === _id && parcel.status !== 'DELIVERED');
  waiting.forEach((parcel) => delete parcel.recipientId);
  removeAccount(hands, person, _id);
}
