import { heldSince, need, type Me, type Person, type Place, type Store, type TableOf, type Tools } from '../domain';
import { noticeTable } from '../notices';
import { conversationTable } from './ai/conversations';
import { listingAccountTable, listingTable, type StoredListing } from './broker/records';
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

/** Takes places away for good. The account goes with the last building it belonged to. */
export function takeAway(hands: Hands, places: Place[], by: Me) {
  const { store } = hands;
  // The operator needs no place to get back in.
  need(by.role === 'SUPER_ADMIN' || !places.some(({ userId }) => userId === by._id), 'No puedes quitarte a ti mismo.');
  vacate(hands, places, by._id);
  for (const person of store.holdersOf(places)) {
    const own = places.filter(({ userId }) => userId === person._id);
    const isLeft = store.places.find((place) => place.userId === person._id && place.status !== 'REJECTED');
    // Whoever has an account and was only invited, or asked in vain, never belonged here: it stays.
    const wasTheirs = own.some(isHeld) || person.status !== 'APPROVED';
    if (!isLeft && wasTheirs && needsPlace(person)) removeAccount(hands, person, by._id);
  }
  showOut(hands, places);
}

/** Removes places, and settles what their holders still had there. */
function vacate(hands: Hands, places: Place[], by: string) {
  const { store } = hands;
  const listings = store.table(listingTable);
  places.forEach(store.places.remove);
  for (const place of places.filter(isHeld)) {
    leaveBookings(hands, place, by);
    leaveRound(hands, place);
    leaveRuns(hands, place);
    takeVisitorsAlong(store, place);
    const owners = store.places.where(
      (each) => each.unitId === place.unitId && each.role !== 'RESIDENT' && isHeld(each),
    );
    // The next owner, who may be there already, begins without the photos, the price and the phone of the last one.
    const isOver = ({ unitId, createdAt = '' }: StoredListing) =>
      unitId === place.unitId && !owners.some((owner) => heldSince(owner) <= createdAt);
    listings.where(isOver).forEach(listings.remove);
    const isStillHere = (each: Place) => each.userId === place.userId && isHeld(each);
    if (!store.places.of(place.propertyId).some(isStillHere)) endOffers(store, place.userId, place.propertyId);
  }
}

function forget<T extends { _id: string }>(store: Store, declared: TableOf<T>, isMeant: (row: T) => unknown) {
  const rows = store.table(declared);
  rows.where(isMeant).forEach(rows.remove);
}

/** The services that somebody offers their neighbors, and their visitors' passes: in one building, or everywhere. */
function endOffers(store: Store, userId: string, propertyId?: string) {
  const isTheirs = (each: { createdBy: string; propertyId?: string }) =>
    each.createdBy === userId && (!propertyId || each.propertyId === propertyId);
  forget(store, frequentVisitorTable, isTheirs);
  forget(store, serviceTable, (service) => isTheirs(service) && !service.isPromotional);
}

/** Whoever is let in on their word comes to where they live now: the gate would refuse them at the former unit. */
function takeVisitorsAlong(store: Store, place: Place) {
  const homes = otherHomes(store, place);
  if (!place.unitId || !homes.length || homes.includes(place.unitId)) return;
  const isTheirs = (each: { createdBy?: string; unitId?: string | null }) =>
    each.createdBy === place.userId && each.unitId === place.unitId;
  const announced = store.table(visitTable).where((visit) => isTheirs(visit) && visit.status === 'PENDING');
  for (const each of [...announced, ...store.table(frequentVisitorTable).where(isTheirs)]) [each.unitId] = homes;
}

/** Only the name stays, where something was recorded with it. */
function removeAccount(hands: Hands, person: Person, by: string) {
  const { store, sessions, uploads } = hands;
  const { _id, profileImage } = person;
  vacate(
    hands,
    store.places.where((place) => place.userId === _id),
    by,
  );
  for (const table of [noticeTable, conversationTable, listingAccountTable, blockTable]) {
    forget<{ _id: string; userId: string }>(store, table, ({ userId }) => userId === _id);
  }
  endOffers(store, _id);
  if (profileImage) uploads.remove(profileImage);
  store.people.retire(person);
  sessions.endAll(_id);
}

/** Whoever deletes their own account was promised that their data go: the name does, too. */
export function deleteOwnAccount(hands: Hands, { _id }: Me) {
  const { store } = hands;
  const person = store.people.get(_id)!;
  Object.assign(person, { firstName: 'Cuenta eliminada', lastName: '' });
  // The app offers a parcel's addressee first when it is handed over: nobody takes one under that name.
  const waiting = store
    .table(packageTable)
    .where((parcel) => parcel.recipientId === _id && parcel.status !== 'DELIVERED');
  waiting.forEach((parcel) => delete parcel.recipientId);
  removeAccount(hands, person, _id);
}
