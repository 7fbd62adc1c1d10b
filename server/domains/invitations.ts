import {
  DAY,
  email,
  fail,
  fullName,
  heldSince,
  need,
  newToken,
  table,
  unitLabel,
  type Me,
  type Person,
  type Place,
  type Store,
  type Tools,
} from '../domain';
import { changeEmail, freeEmail } from './auth';
import { isGuest, isInviter, isShutOut, shownAs } from './places';

type Hands = Pick<Tools, 'store' | 'clock' | 'link' | 'mail'>;

/** One for each person an account was prepared for; it works once. */
export const activationTable = table<{ _id: string; token: string; placeId: string; until: number }>();

export const GOOD_FOR = 30 * DAY;

function voidLinks(store: Store, { _id }: Person) {
  const activations = store.table(activationTable);
  activations.where(({ placeId }) => store.places.get(placeId)?.userId === _id).forEach(activations.remove);
}

/**
 * A link for somebody who was invited, and a mail with it where there is an address. It is the key to an account that
 * nobody has used yet; whoever has one signs in and answers among their own invitations.
 */
export function invite({ store, clock, link, mail }: Hands, place: Place, by: Me) {
  const person = store.people.get(place.userId)!;
  if (!isInviter(store, place)) place.invitedBy = by._id;
  const shown = shownAs(person, place);
  const answer = { residentName: fullName(shown), residentPhone: shown.phone };
  if (person.passwordHash) return { ...answer, inviteLink: link('/cuenta/invitaciones') };

  voidLinks(store, person);
  const until = clock.now() + GOOD_FOR;
  const { token } = store.table(activationTable).add({ token: newToken(), placeId: place._id, until });
  const inviteLink = link(`/activar/${token}`);
  const unit = unitLabel(store.units.get(place.unitId));
  if (person.email) mail(person.email, 'Completa tu registro en Telqa Home', unit, inviteLink);
  // Invited by several, they alone get the key: with it, one host would get into the other's unit in their name.
  const isElsewhere = ({ userId, unitId, status }: Place) =>
    userId === person._id && unitId !== place.unitId && status !== 'REJECTED';
  const isShared = !!person.email && !!store.places.find(isElsewhere);
  return { ...answer, inviteLink: isShared ? link('/cuenta/invitaciones') : inviteLink };
}

/** What an activation link opens: 404 unless it waits for somebody who never had an account. */
export function prepared({ store, clock }: Pick<Hands, 'store' | 'clock'>, token: string) {
  const activation = store.table(activationTable).find((each) => each.token === token);
  const place = store.places.get(activation?.placeId);
  const person = store.people.get(place?.userId);
  const isOpen = person && !person.passwordHash && place && ['PENDING', 'APPROVED'].includes(place.status);
  const isWelcome = place && isInviter(store, place) && !isShutOut(store, place);
  if (!isOpen || !isWelcome || !activation || activation.until < clock.now()) {
    const message = 'El enlace no es válido, venció o ya se usó. Si ya activaste tu cuenta, inicia sesión;';
    fail(404, `${message} si no, pide uno nuevo al propietario.`, 'INVALID_LINK');
  }
  return { activation, place, person };
}

/**
 * Stores another address for a person of the building. Whoever can read an address gets into its account with "forgot
 * password": nobody hands over the account of a person who belongs elsewhere as well, unless nothing arrived there anyway.
 */
export function storeAddress(store: Store, person: Person, value: unknown, by: Me) {
  const address = email(value);
  if (address === person.email) return;
  const places = store.places.where((place) => place.userId === person._id && place.status !== 'REJECTED');
  const here = places.filter(({ propertyId }) => propertyId === by.propertyId);
  const isOthersToo = places.length > here.length && person.emailStatus !== 'BOUNCED';
  need(
    person.role !== 'SUPER_ADMIN' && !isGuest(person, here) && !isOthersToo,
    'El correo de esta persona solo lo puede cambiar ella misma, desde su perfil.',
  );
  const hadAddress = !!person.email;
  changeEmail(person, freeEmail(store, address));
  // Whoever reads the old address holds the key that went there.
  if (hadAddress) voidLinks(store, person);
  // With an address they can answer for themselves, and are waited for until they do.
  const answerable = person.passwordHash
    ? []
    : here.filter(({ status, invitedBy }) => status === 'APPROVED' && invitedBy);
  for (const place of answerable) Object.assign(place, { status: 'PENDING', since: heldSince(place) });
}
