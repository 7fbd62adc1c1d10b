/*
 * Manages buildings from creation to deletion. Input passes through a table of checks chosen by
 * the caller's role, then through the check for a free sending address, and reaches the store
 * last. Switching a building off also moves its people on through `showOut`, which reads the
 * stored state and so has to follow the change. Deleting is refused while people still belong to
 * the building. The routes for administrators join the same domain and share its tools.
 */
import type { BankAccount, Property, PropertySettings } from '@/api/records';
import {
  anyText,
  changes,
  domain,
  email,
  fail,
  flag,
  isAdministration,
  list,
  need,
  number,
  oneOf,
  MANAGERS,
  only,
  onlyRole,
  optional,
  orNull,
  part,
  record,
  text,
  whole,
  type Checks,
  type Me,
} from '../../domain';
import { SEASONS } from '../appVersion';
import { isHeld, showOut } from '../places';
import { administratorRoutes } from './administrators';
import { ownBuilding, withoutAccount } from './own';

/** The settings that a building's own administration can change. */
const SETTINGS: Checks<Pick<PropertySettings, 'visitTimeLimitHours' | 'calendar' | 'descargoDays'>> = {
  visitTimeLimitHours: orNull((value) => whole(value, 'límite de horas', { min: 0, max: 8760 })),
  // `record` makes sure that there is an object to read the offsets from; an offset of 0 hours is
  // allowed.
  calendar: (value) => ({
    reminderOffsetsHours: list(record(value).reminderOffsetsHours, (hours) =>
      whole(hours, 'recordatorios', { min: 0 }),
    ),
  }),
  descargoDays: (value) => whole(value, 'días para el descargo', { min: 1, max: 90 }),
};

/** The fields that a building's own administration can change. */
const OWN: Partial<Checks<Property>> = {
  name: (value) => text(value, 'nombre', 120),
  address: anyText,
  city: anyText,
  phone: anyText,
  // Clearing the address stores an empty string instead of removing the field.
  email: (value) => optional(value, email) ?? '',
  settings: part(SETTINGS),
  maintenance: part<NonNullable<Property['maintenance']>>({
    mode: (value) => oneOf(value, ['NONE', 'PER_UNIT', 'PER_M2'], 'tipo de cuota'),
    pricePerM2: orNull((value) => number(value, 'precio por m²', { min: 0 })),
    currency: anyText,
    dueDay: orNull((value) => whole(value, 'día de pago', { min: 1, max: 31 })),
    note: anyText,
  }),
  accountStatement: part<NonNullable<Property['accountStatement']>>({
    // Days of the month, each checked on its own, so one bad entry such as 32 fails the whole
    // list.
    reminderDays: (value) => list(value, (day) => whole(day, 'días de aviso', { min: 1, max: 31 })),
  }),
  bankAccount: part<BankAccount>({
    bankName: anyText,
    accountType: anyText,
    accountNumber: anyText,
    holder: anyText,
    idNumber: anyText,
    notes: anyText,
  }),
};
/** The fields that the operator of the service can change. */
const OPERATORS: Partial<Checks<Property>> = {
  ...OWN,
  country: anyText,
  emailAlias: (value) => {
    const alias = anyText(value, 'dirección de envío', 40);
    // Lowercase letters, digits, `_` and `-`, in parts joined by single dots: `torre.mar` passes,
    // `Torre`, `.torre` and `torre..mar` fail. An empty text passes too, which is how the alias is
    // cleared.
    return /^(?:[a-z0-9_-]+(?:\.[a-z0-9_-]+)*)?$/.test(alias)
      ? alias
      : fail(400, 'Revisa la dirección de envío.', 'INVALID');
  },
  isActive: flag,
  settings: part<PropertySettings>({
    ...SETTINGS,
    // This `settings` entry replaces the one spread from `OWN`. Fields from here on are thus the
    // operator's alone, while those in `SETTINGS` stay open to both.
    season: (value) => oneOf(value, ['inherit', ...SEASONS], 'temporada'),
    brokerLocation: orNull((value) => {
      const { latitude, longitude } = record(value, 'ubicación');
      return {
        latitude: number(latitude, 'latitud', { min: -90, max: 90 }),
        longitude: number(longitude, 'longitud', { min: -180, max: 180 }),
      };
    }),
    allowBrokerListings: flag,
    brokerAmenities: (value) => list(value, text, 'amenidades'),
    maxAdvanceReservationDays: (value) => whole(value, 'días para reservar', { min: 1, max: 365 }),
  }),
};

/**
 * The list of all buildings leaves the account out even for the operator; opening a single one
 * goes through here and includes it for the administration.
 */
const shownTo = (user: Me, property: Property) => (isAdministration(user) ? property : withoutAccount(property));

export const properties = domain((tools) => {
  const { store } = tools;

  /** 409 if another building already sends its mail from this address. */
  const needFreeAlias = ({ emailAlias }: Partial<Property>, own?: Property) => {
    // Buildings without an alias don't clash with each other, since an empty one skips the search.
    // `own` is left out so that a building can send its present alias again.
    const isTaken = emailAlias && store.properties.find((each) => each !== own && each.emailAlias === emailAlias);
    if (isTaken) fail(409, `Esa dirección de envío ya es de ${isTaken.name}.`, 'ALIAS_TAKEN');
  };
  /** After a building was switched off: its people's apps move on to another of their buildings, if they have one. */
  const close = (building: Property) => {
    // The places stay APPROVED, so people are back in once the building is switched on again.
    const held = store.places.of(building._id).filter(({ status }) => status === 'APPROVED');
    showOut(tools, held, 'Tu edificio está desactivado');
  };

  return {
    'GET /properties/my-property': ({ user }) => {
      const property = store.properties.get(user.propertyId);
      return { property: property ? shownTo(user, property) : null };
    },
    'GET /properties': only(['SUPER_ADMIN'], () => ({ properties: store.properties.all().map(withoutAccount) })),
    'GET /properties/:id': ({ user, params }) => ({ property: shownTo(user, ownBuilding(store, params.id, user)) }),
    'POST /properties': only(['SUPER_ADMIN'], ({ body }) => {
      // `isActive` comes first so that the body can override it; the name comes last and is
      // required.
      const fields = { isActive: true, ...changes(body, OPERATORS), name: text(body.name, 'nombre', 120) };
      needFreeAlias(fields);
      return { property: store.properties.add(fields) };
    }),
    'PATCH /properties/:id': onlyRole(MANAGERS, ({ user, params, body }) => {
      const property = ownBuilding(store, params.id, user);
      // The board may send the deadline and nothing beside it: `{ settings: { descargoDays: 10,
      // calendar: {} } }` joins to `settings,descargoDays,calendar` and is refused.
      const isDeadline = Object.keys({ ...body, ...(body.settings as object) }).join() === 'settings,descargoDays';
      need(user.role !== 'BOARD' || isDeadline, 'La junta solo cambia el plazo de descargo.');
      const fields = changes(body, user.role === 'SUPER_ADMIN' ? OPERATORS : OWN, property);
      // Comes before the change, so a taken alias leaves the building as it was. `OWN` has no
      // alias, so for the administration this passes.
      needFreeAlias(fields, property);
      // Compared before the change, while the old value is still there. A building without the
      // field counts as active, and one that is already off doesn't notify its people twice.
      const isClosing = fields.isActive === false && property.isActive !== false;
      store.properties.change(property, fields);
      // Has to follow the change, because `showOut` asks `refusalOf`, which looks at the stored
      // `isActive`. Somebody with another open building is notified; somebody with just this one
      // isn't, and stays signed in.
      if (isClosing) close(property);
      return { property: shownTo(user, property) };
    }),
    /** Deletes a building with all its records. Succeeds also when it is deleted already. */
    'DELETE /properties/:id': only(['SUPER_ADMIN'], ({ params }) => {
      // Switched-off people and open requests or invitations hold the deletion up too; rejected
      // ones don't. A building that is already gone has no places, so the call goes through.
      const users = store.places.of(params.id).filter((place) => isHeld(place) || place.status === 'PENDING');
      if (users.length) fail(409, 'El edificio todavía tiene usuarios.', 'HAS_USERS');
      store.removeBuilding(params.id);
    }),
    ...administratorRoutes(tools),
  };
});
