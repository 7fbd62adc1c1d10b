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

/** Activation links for people whose account was prepared by somebody else. Each works once. */
export const activationTable = table<{ _id: string; token: string; placeId: string; until: number }>();

export const GOOD_FOR = 30 * DAY;

function voidLinks(store: Store, { _id }: Person) {
  const activations = store.table(activationTable);
  activations.where(({ placeId }) => store.places.get(placeId)?.userId === _id).forEach(activations.remove);
}

/**
 * Invites somebody to a place: returns a link, and mails it if there is an address. Without a password yet, the person
 * opens their account with the link; whoever has an account signs in and answers in their list of invitations.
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
  // If the person is invited elsewhere, too, only they get the activation link, by mail: with it, whoever invites them
  // could enter the other unit in their name.
  const isElsewhere = ({ userId, unitId, status }: Place) =>
    userId === person._id && unitId !== place.unitId && status !== 'REJECTED';
  const isShared = !!person.email && !!store.places.find(isElsewhere);
  return { ...answer, inviteLink: isShared ? link('/cuenta/invitaciones') : inviteLink };
}

/** The place and person behind an activation link; 404 if it has expired, was used or is no longer good. */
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
 * Changes the e-mail address of a person of the building. Whoever receives mail at an address can take over its account
 * with "forgot password", so the administration can't change it for somebody who also belongs elsewhere, unless mail to
 * the old address bounced.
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
  // The activation link went to the old address, which may be somebody else's.
  if (hadAddress) voidLinks(store, person);
  // Somebody without an address was let in without being asked. Now they can answer, so their places are pending again.
  const answerable = person.passwordHash
    ? []
    : here.filter(({ status, invitedBy }) => status === 'APPROVED' && invitedBy);
  for (const place of answerable) Object.assign(place, { status: 'PENDING', since: heldSince(place) });
}
