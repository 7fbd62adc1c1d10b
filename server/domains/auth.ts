/*
 * Serves sign-in and sign-out, the signed-in person's own profile, password, current building and
 * push devices, and exports the account checks these routes share with sign-up. Sign-in goes
 * through password, approval and refusalOf in that order before a session starts. Profile answers
 * mix two sources: the stored person, and the session's view of them (Me), which holds the current
 * role, building and unit. Routes that move a session therefore answer with the token that
 * results, and the client has to go on with that one. Ending a session also removes the devices
 * registered under it.
 */
import { NOTIFICATION_PREFERENCES } from '@/api/enums';
import type { User } from '@/api/records';
import {
  domain,
  email,
  fail,
  Failure,
  html,
  need,
  open,
  optional,
  page,
  text,
  type Me,
  type Person,
  type Store,
  type Tools,
} from '../domain';
import { deviceTable } from '../notices';
import { hashPassword } from '../passwords';
import { deleteOwnAccount } from './leaving';
import { refusalOf } from './places';
import { withoutAccount } from './properties/own';

/** A person's own profile, with their role and unit in the current building. */
function profileOf(store: Store, me: Me): User {
  // Relies on `me` coming from a session whose person is still stored; otherwise the destructuring
  // below throws.
  const person = store.people.get(me._id)!;
  // These four fields are taken out so that the spread can't send them. A new private field on
  // Person has to be listed here too, or it goes out with `shown`.
  const { passwordHash, lastProperty, lastUnit, privacyAcceptedAt, ...shown } = person;
  const building = store.properties.get(me.propertyId);
  return {
    ...shown,
    activeRole: me.propertyId ? me.role : undefined,
    propertyId: building && withoutAccount(building),
    unitId: store.units.get(me.unitId),
    unitIds: [...me.unitIds],
    isBoardMember: me.isBoardMember,
    isTenant: me.isTenant,
    needsPrivacyAcceptance: !privacyAcceptedAt,
    properties: store.placesOf(me._id).flatMap(({ _id, propertyId, unitId, role, isTenant }) => {
      // A place whose building is not in the store yields an empty array, which flatMap drops, so
      // the list has no entries without a property.
      const property = store.properties.get(propertyId);
      return property
        ? [{ _id, property: withoutAccount(property), unit: store.units.get(unitId), role, isTenant: !!isTenant }]
        : [];
    }),
  };
}

/**
 * Only the given address is trimmed and lowercased; the stored one is compared as it is, so it
 * must be saved in that form to be found. The first test skips people without an address, so blank
 * input matches nobody.
 */
export const findByEmail = (store: Store, address: string) =>
  store.people.find((person) => person.email && person.email === address.trim().toLowerCase());

/**
 * The person who already has an account with this e-mail and password. A sign-up whose response got lost is sent again:
 * it must then succeed, not fail because the address is taken.
 */
export function signedUpBefore({ store, tries }: Pick<Tools, 'store' | 'tries'>, body: Record<string, unknown>) {
  const holder = findByEmail(store, email(body.email));
  // Somebody without a password was only invited, so this can't be a repeated sign-up. Undefined
  // tells the caller to treat the request as a new one.
  if (!holder?.passwordHash) return undefined;
  return tries.isPassword(holder.email, body.password, holder.passwordHash) ? holder : undefined;
}

/** Checks the address for a new account: 409 when it is taken. `whatElse` is added to the message, as advice. */
export function freeEmail(store: Store, value: unknown, whatElse = ''): string {
  // The result of `email` is what gets returned, so callers should store that and not the raw
  // value.
  const address = email(value);
  const holder = findByEmail(store, address);
  // A holder with a password has a finished account; one without is still invited and is pointed
  // to the activation link. This test must come first, because the next one is true for both.
  if (holder?.passwordHash) fail(409, `Ya existe una cuenta con ese correo.${whatElse}`, 'EMAIL_EXISTS');
  if (holder) fail(409, 'A ese correo ya le enviaron una invitación: abre su enlace de activación.', 'EMAIL_INVITED');
  return address;
}

/** Also forgets that mail to the old address bounced. */
export function changeEmail(person: Person, address: string) {
  // An unchanged address keeps its bounce marks. Whether somebody else has the address is not
  // checked here: the caller does that first.
  if (address === person.email) return;
  person.email = address;
  delete person.emailStatus;
  delete person.emailBounce;
}

/**
 * Picks just these fields, so whatever else the body holds does not reach the account through
 * here.
 */
export const contactOf = (body: Record<string, unknown>) => ({
  firstName: text(body.firstName, 'nombre', 100),
  lastName: text(body.lastName, 'apellido', 100),
  phone: text(body.phone, 'teléfono', 40),
});

/** The fields that every sign-up has. */
export const newAccount = (body: Record<string, unknown>) => {
  // Only a literal true counts; the string "true" or 1 is refused. It is tested first, so a
  // refused sign-up costs no hashing.
  if (body.acceptPrivacy !== true) fail(400, 'Debes aceptar la Política de Privacidad.', 'PRIVACY');
  // The contact fields are evaluated before the password, so a bad name is reported first and
  // hashing comes last.
  return { ...contactOf(body), passwordHash: newPassword(body.password) };
};

export const newPassword = (value: unknown) => {
  // Anything but a string becomes an empty password and gets the 400 below instead of reaching
  // hashPassword.
  const password = typeof value === 'string' ? value : '';
  if (password.length < 6) fail(400, 'La contraseña debe tener al menos 6 caracteres.', 'WEAK_PASSWORD');
  return hashPassword(password);
};

/**
 * needApproved looks its text up by status, so a new status other than APPROVED needs an entry
 * here, or its refusal has no message.
 */
const REFUSALS = {
  PENDING:
    'La administración aún no aprueba tu cuenta. Vas a poder ingresar cuando apruebe al menos una unidad. ' +
    'Si elegiste la unidad equivocada, ella puede corregirla.',
  REJECTED: 'La administración no aprobó tu registro. Habla con ella.',
};
export function needApproved({ status }: Person) {
  // The code is derived from the status: PENDING gives 403 with ACCOUNT_PENDING.
  if (status !== 'APPROVED') fail(403, REFUSALS[status], `ACCOUNT_${status}`);
}

const PRIVACY_PAGE = page(
  'Política de Privacidad',
  html`<p>
    Este es el servidor de demostración de Telqa Home. Sus datos son inventados, viven en la memoria de esta máquina y
    desaparecen cuando el servidor se detiene.
  </p>`,
);

export const auth = domain((tools) => {
  const { store, clock, sessions, tries, uploads, link } = tools;
  const devices = store.table(deviceTable);
  const { people } = store;
  // A phone that is signed out from elsewhere can't unregister itself.
  sessions.onEnd((session) => devices.where((device) => device.session === session).forEach(devices.remove));

  return {
    'POST /auth/login': open(({ body }) => {
      const address = text(body.email, 'correo', 200);
      const person = findByEmail(store, address);
      // The password check runs first even when nobody has this address, with an undefined hash.
      // An unknown address thus passes through `tries` as well and gets the same 401 as a wrong
      // password; with the tests swapped it would skip that.
      if (!tries.isPassword(address, body.password, person?.passwordHash) || !person) {
        throw new Failure(401, 'Correo o contraseña incorrectos.', 'WRONG_CREDENTIALS');
      }
      // Comes after the password check, so only somebody who knows the password learns the state
      // of the account.
      needApproved(person);
      const refusal = refusalOf(store, person);
      if (refusal) fail(403, ...refusal);
      const token = sessions.start(person);
      // The profile is read through the new session, because role, building and unit come from
      // there.
      return { token: token.text, user: profileOf(store, sessions.who(token)!) };
    }),
    'POST /auth/logout': ({ token }) => sessions.end(token.session),

    'GET /auth/profile': (call) => {
      // The settled token replaces the one on the call, and the user is looked up again from it,
      // so the profile matches the session as it is now.
      call.token = sessions.settle(call.token);
      const user = sessions.who(call.token)!;
      return { user: { ...profileOf(store, user), privacyUrl: link('/api/privacy') } };
    },
    'PATCH /auth/profile': ({ user, body }) => {
      const person = people.get(user._id)!;
      const address = optional(body.email, email);
      const other = address && findByEmail(store, address);
      // Sending one's own address is no conflict. The test compares objects, so it needs the store
      // to return the same object by id and by search. It runs before any change, so a taken
      // address leaves the profile untouched.
      if (other && other !== person) fail(409, 'Ese correo ya pertenece a otra cuenta.', 'EMAIL_EXISTS');
      const formerPhoto = person.profileImage;
      // All fields are checked while this object is built, before `change` runs, so one bad value
      // changes nothing. An empty phone and a null photo clear those fields; any other photo value
      // is ignored, as a new one comes through the avatar route.
      people.change(person, {
        firstName: optional(body.firstName, text, 'nombre', 100),
        lastName: optional(body.lastName, text, 'apellido', 100),
        phone: body.phone === '' ? '' : optional(body.phone, text, 'teléfono', 40),
        profileImage: body.profileImage === null ? null : undefined,
      });
      if (!person.profileImage) uploads.remove(formerPhoto);
      if (address) changeEmail(person, address);
      return { user: profileOf(store, user) };
    },
    'POST /auth/profile/avatar': ({ user, file }) => {
      const photo = file('avatar', 'image') ?? fail(400, 'Falta la foto.', 'INVALID');
      const person = people.get(user._id)!;
      const former = person.profileImage;
      person.profileImage = photo.url;
      // The old file goes only after the person points to the new one.
      uploads.remove(former);
      return { profileImage: photo.url };
    },
    'POST /auth/change-password': ({ user, body, token }) => {
      const person = people.get(user._id)!;
      // Wrong tries are counted apart from the sign-in's (by id instead of e-mail): somebody who guesses there would
      // otherwise keep the person from changing the password here.
      if (!tries.isPassword(person._id, body.currentPassword, person.passwordHash)) {
        fail(400, 'La contraseña actual no es correcta.', 'WRONG_CURRENT_PASSWORD');
      }
      // A weak new password fails here, before the hash is replaced and before any session is
      // ended.
      person.passwordHash = newPassword(body.newPassword);
      sessions.endAll(person._id, token.session);
    },

    'PATCH /auth/notification-preferences': ({ user, body }) => {
      const person = people.get(user._id)!;
      // Unknown keys and values that are not booleans are dropped; an explicit false still counts
      // as chosen.
      const chosen = NOTIFICATION_PREFERENCES.filter((key) => typeof body[key] === 'boolean');
      if (!chosen.length) fail(400, 'Revisa los datos enviados.', 'INVALID');
      const sent = Object.fromEntries(chosen.map((key) => [key, body[key] as boolean]));
      // Merges over what is stored: with {a: true, b: true}, sending {b: false} gives {a: true, b:
      // false}.
      person.notificationPreferences = { ...person.notificationPreferences, ...sent };
    },
    'DELETE /auth/me': ({ user }) => deleteOwnAccount(tools, user),

    'POST /auth/switch-property': ({ user, body, token }) => {
      const person = people.get(user._id)!;
      const propertyId = text(body.propertyId, 'edificio');
      const unitId = optional(body.unitId, text);
      // Without a unit the first place in the building is taken; with one, both must match.
      const place = store
        .placesOf(user._id)
        .find((each) => each.propertyId === propertyId && (!unitId || each.unitId === unitId));
      // A token from the scoped-token route stays in its building and can't be switched.
      need(place && !token.scoped, 'No perteneces a ese edificio.');
      people.change(person, { lastProperty: propertyId, lastUnit: place.unitId });
      return { token: sessions.move(token, propertyId, place.unitId).text };
    },
    'POST /auth/scoped-token': ({ user, body, token }) => {
      need(user.role === 'SUPER_ADMIN');
      const property = store.properties.need(body.propertyId, user);
      return { token: sessions.move(token, property._id, undefined, true).text };
    },

    'GET /privacy': open(() => PRIVACY_PAGE),
    'POST /auth/accept-privacy': ({ user }) => {
      // Accepting again overwrites the time. profileOf reports only whether there is one.
      people.get(user._id)!.privacyAcceptedAt = clock.iso();
    },

    'POST /auth/push-token': ({ user, body, token: { session } }) => {
      const pushToken = text(body.pushToken, 'pushToken');
      const platform = body.platform === 'huawei' ? 'huawei' : 'android';
      // Searched by push token alone, whoever owns it: when another person signs in on the same
      // phone, the entry passes to them instead of being doubled.
      const device = devices.find((each) => each.pushToken === pushToken);
      if (device) devices.change(device, { userId: user._id, session, platform });
      else devices.add({ userId: user._id, session, pushToken, platform });
    },
    'DELETE /auth/push-token': ({ user, body }) => {
      // The owner must match, so nobody removes a device that has since passed to another person.
      // An unknown token is no error, which makes repeats harmless.
      const device = devices.find((each) => each.pushToken === body.pushToken && each.userId === user._id);
      if (device) devices.remove(device);
    },
  };
});
