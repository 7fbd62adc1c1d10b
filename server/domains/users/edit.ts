import {
  anyText,
  fail,
  list,
  need,
  optional,
  text,
  type Me,
  type Person,
  type Place,
  type Store,
  type Tools,
} from '../../domain';
import { invite, storeAddress } from '../invitations';
import { takeAway } from '../leaving';
import { decide } from '../memberships';
import { awaitsPerson, isGuest, isHeld, switchOff, switchOn } from '../places';
import { standing, userOf } from './view';

/** Checks a list of unit ids, each once: 400 unless all of them belong to the building. */
export const unitsNamed = (store: Store, propertyId: string, ids: unknown) =>
  [...new Set(list(ids, text, 'unidades', 50))].map((id) =>
    store.units.get(id)?.propertyId === propertyId ? id : fail(400, 'Esa unidad no es de este edificio.', 'INVALID'),
  );

type Body = Record<string, unknown>;

/** Applies the administration's changes to a person of its building. All checks come first, so nothing is half done. */
export function editUser(tools: Tools, person: Person, own: Place[], body: Body, by: Me) {
  const { store } = tools;
  const shown = userOf(store, person, own);
  const places = standing(own);
  const isTurned = (key: keyof typeof shown) => typeof body[key] === 'boolean' && body[key] !== shown[key];

  // The app's page about a person sends all switches, the sheet of a unit only the one that was changed.
  const isPage = body.unitIds !== undefined || body.canMakeReservations !== undefined;
  const takesUnits = (shown.role === 'OWNER' || shown.role === 'RESIDENT') && body.unitIds !== undefined;
  const wanted = takesUnits ? unitsNamed(store, by.propertyId, body.unitIds) : undefined;
  const added = wanted?.filter((id) => !places.some(({ unitId }) => unitId === id)) ?? [];
  const left = wanted ? places.filter(({ unitId }) => !unitId || !wanted.includes(unitId)) : [];
  const isOff = isTurned('isActive') && body.isActive === false;
  if (wanted && left.length === places.length && !added.length) fail(400, 'Elige al menos una unidad.', 'INVALID');
  // Somebody whose request was rejected is let in after all.
  const isAdmitted = shown.status === 'REJECTED' && body.isActive === true;
  // Editing a person doesn't approve their pending requests or invitations.
  if ((added.length || left.length || isOff) && !places.some(isHeld) && !isAdmitted) {
    fail(409, 'Esta persona aún no pertenece al edificio. Si no debe entrar, elimínala.', 'NOT_A_MEMBER');
  }
  need(person._id !== by._id || (!isOff && !left.length), 'No puedes desactivarte ni quitarte a ti mismo.');

  const names = {
    firstName: optional(body.firstName, text, 'nombre', 100) ?? shown.firstName,
    lastName: optional(body.lastName, text, 'apellido', 100) ?? shown.lastName,
    phone: body.phone === undefined ? shown.phone : anyText(body.phone, 'teléfono', 40),
  };
  const typed = awaitsPerson(places[0]) ? places[0].invitedAs : undefined;
  const isRenamed = Object.entries(names).some(([key, value]) => value !== shown[key as keyof typeof names]);
  const isTheirs = !typed && (isGuest(person, own) || person.role === 'SUPER_ADMIN');
  need(!isRenamed || !isTheirs, 'Esta persona no pertenece a tu edificio: solo ella cambia sus datos.');

  const hadBounced = person.emailStatus === 'BOUNCED';
  const before = person.email;
  if (body.email !== undefined) storeAddress(store, person, body.email, by);

  Object.assign(typed ?? person, names);
  const flags = ['canMakeReservations', 'isBoardMember', 'isTenant', 'acceptsResidentMessages'] as const;
  const rented = places.filter(({ role }) => role === 'RESIDENT');
  for (const key of flags) {
    // Units may differ in a switch. The page shows one state for all, and sends it back even if nobody touched it.
    if (isPage ? !isTurned(key) : typeof body[key] !== 'boolean') continue;
    // Owners can't be tenants of their own unit: if the person also rents one, only that one is meant.
    for (const place of key === 'isTenant' && rented.length ? rented : places) place[key] = body[key] as boolean;
  }

  const { _id, createdAt, since, unitId, ...like } = places[0];
  for (const id of added) {
    own.filter((place) => place.unitId === id).forEach(store.places.remove);
    store.places.add({ ...like, unitId: id });
  }
  const placesHere = () => store.places.of(by.propertyId).filter(({ userId }) => userId === person._id);
  if (isAdmitted) {
    const chosen = placesHere().filter((place) => !left.includes(place));
    decide(tools, chosen, 'APPROVED', by);
  }
  takeAway(tools, left, by);

  const now = placesHere();
  if (isOff) switchOff(tools, now, by);
  // The page only shows the places in `standing`: others that an owner has switched off stay switched off.
  else if (body.isActive === true) switchOn(store, isPage ? standing(now) : now, by);
  return person.email === before ? undefined : sendAgain(tools, person, now, hadBounced, by);
}

/** After a change of address, sends again what may not have arrived at the old one. Returns what was sent. */
function sendAgain(tools: Tools, person: Person, own: Place[], hadBounced: boolean, by: Me) {
  const invited = own.find(awaitsPerson);
  if (invited && !person.passwordHash) {
    invite(tools, invited, by);
    return 'activation';
  }
  if (!hadBounced || !own.some(isHeld)) return undefined;
  const building = tools.store.properties.get(by.propertyId)?.name ?? '';
  tools.mail(person.email, 'Tu cuenta fue aprobada', building, tools.link('/ingresar'));
  return 'welcome';
}
