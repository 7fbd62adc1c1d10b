/*
 * Reads, creates and changes buildings. A change goes through a table of checks, one per field,
 * and the caller's role decides which table: the operator's adds a few fields to the one for a
 * building's own administration. `ownBuilding` settles which building a call is about before
 * anything is read from or written to it, and `shownTo` takes the bank account out of the answer
 * for those who aren't its administration.
 */
import type { BankAccount, Property, PropertySettings } from '../../src/api/records';
import {
  anyText,
  changes,
  domain,
  email,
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
  type Store,
} from '../domain';
import { SEASONS } from './appVersion';

/**
 * Checks for the nested settings. Those wrapped in `orNull` can also be set to null, the others
 * can't.
 */
const settings = part<PropertySettings>({
  // `inherit` is accepted next to the seasons that the app version defines.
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
  visitTimeLimitHours: orNull((value) => whole(value, 'límite de horas', { min: 0, max: 8760 })),
  // Each offset is a whole number of hours from 0 up, with no upper limit.
  calendar: (value) => ({
    reminderOffsetsHours: list(record(value).reminderOffsetsHours, (hours) =>
      whole(hours, 'recordatorios', { min: 0 }),
    ),
  }),
  descargoDays: (value) => whole(value, 'días para el descargo', { min: 1, max: 90 }),
});

/** What a building's own administration may change. */
const OWN: Partial<Checks<Property>> = {
  name: (value) => text(value, 'nombre', 120),
  address: anyText,
  city: anyText,
  phone: anyText,
  // An address left empty is stored as an empty string, so the field stays a text.
  email: (value) => optional(value, email) ?? '',
  settings,
  maintenance: part<NonNullable<Property['maintenance']>>({
    mode: (value) => oneOf(value, ['NONE', 'PER_UNIT', 'PER_M2'], 'tipo de cuota'),
    pricePerM2: orNull((value) => number(value, 'precio por m²', { min: 0 })),
    currency: anyText,
    dueDay: orNull((value) => whole(value, 'día de pago', { min: 1, max: 31 })),
    note: anyText,
  }),
  accountStatement: part<NonNullable<Property['accountStatement']>>({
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
/**
 * Spreads `OWN`, so a field added there opens to the operator as well; one added here stays closed
 * to the building's administration.
 */
const OPERATORS: Partial<Checks<Property>> = { ...OWN, country: anyText, emailAlias: anyText, isActive: flag };

/**
 * The building that a call is about: the operator names it, everybody else's comes from the token. 403 when somebody
 * names one that isn't theirs.
 */
export function ownBuilding(store: Store, named: unknown, user: Me): Property {
  // An empty id falls back to the building in the caller's token.
  const property = store.properties.need(named || user.propertyId, user);
  need(property._id === user.propertyId || user.role === 'SUPER_ADMIN', 'Este no es tu edificio.');
  return property;
}

/** The account where owners pay may be a person's, with their identity number: owners find it on their invoice. */
const shownTo = (user: Me, { bankAccount, ...property }: Property): Property =>
  isAdministration(user) ? { ...property, bankAccount } : property;

export const properties = domain(({ store }) => ({
  'GET /properties/my-property': ({ user }) => {
    // Answers null instead of failing when the user's building isn't found.
    const property = store.properties.get(user.propertyId);
    return { property: property ? shownTo(user, property) : null };
  },
  'GET /properties': only(['SUPER_ADMIN'], () => ({ properties: store.properties.all() })),
  'GET /properties/:id': ({ user, params }) => ({ property: shownTo(user, ownBuilding(store, params.id, user)) }),
  'POST /properties': only(['SUPER_ADMIN'], ({ body }) => {
    // The order of the spread matters: a new building is active unless the body says otherwise,
    // and the name is checked on its own because a building can't be created without one.
    const fields = { isActive: true, ...changes(body, OPERATORS), name: text(body.name, 'nombre', 120) };
    return { property: store.properties.add(fields) };
  }),
  'PATCH /properties/:id': onlyRole(MANAGERS, ({ user, params, body }) => {
    const property = ownBuilding(store, params.id, user);
    // Joins the keys of the body and of its settings. `{ settings: { descargoDays: 15 } }` gives
    // exactly `settings,descargoDays`; a further key on either level, such as `name`, makes the
    // text longer and the comparison false.
    const isDeadline = Object.keys({ ...body, ...(body.settings as object) }).join() === 'settings,descargoDays';
    // Has to come before the change: `OWN` would let the board change every field in it.
    need(user.role !== 'BOARD' || isDeadline, 'La junta solo cambia el plazo de descargo.');
    const fields = changes(body, user.role === 'SUPER_ADMIN' ? OPERATORS : OWN, property);
    return { property: shownTo(user, store.properties.change(property, fields)) };
  }),
}));
