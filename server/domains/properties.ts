import type { BankAccount, Property, PropertySettings } from '../../src/api/records';
import { SEASONS } from './appVersion';
import {
  domain,
  email,
  flag,
  list,
  need,
  number,
  oneOf,
  only,
  optional,
  record,
  text,
  whole,
  type Me,
  type Store,
} from '../domain';

type Check = (value: unknown, what: string, former: unknown) => unknown;
/** One for each key: what has none is not taken over. */
type Checks<T> = { [K in keyof T]-?: Check };

/** The known keys of what is sent, once all of them have passed. */
function known<T extends object>(sent: unknown, checks: Partial<Checks<T>>, former?: T): Partial<T> {
  const given = record(sent) as Partial<T>;
  const keys = (Object.keys(checks) as (keyof T & string)[]).filter((key) => Object.hasOwn(given, key));
  return Object.fromEntries(keys.map((key) => [key, checks[key]!(given[key], key, former?.[key])])) as Partial<T>;
}

/** A record within the record: each screen sends its own keys of it, and the others stay. */
const part =
  <T extends object>(checks: Checks<T>): Check =>
  (value, _what, former) => ({ ...(former as T), ...known(value, checks, former as T) });

const orNull =
  (check: Check): Check =>
  (value, what, former) =>
    value === null ? null : check(value, what, former);
const line: Check = (value, what) => optional(value, text, what) ?? '';

const SETTINGS: Checks<PropertySettings> = {
  season: (value, what) => oneOf(value, ['inherit', ...SEASONS], what),
  brokerLocation: orNull((value, what) => {
    const { latitude, longitude } = record(value, what);
    return {
      latitude: number(latitude, what, { min: -90, max: 90 }),
      longitude: number(longitude, what, { min: -180, max: 180 }),
    };
  }),
  allowBrokerListings: flag,
  brokerAmenities: (value, what) => list(value, text, what),
  maxAdvanceReservationDays: (value, what) => whole(value, what, { min: 1, max: 365 }),
  visitTimeLimitHours: orNull((value, what) => whole(value, what, { min: 1 })),
  calendar: (value, what) => ({
    reminderOffsetsHours: list(record(value, what).reminderOffsetsHours, (hours) => whole(hours, what, { min: 0 })),
  }),
  descargoDays: (value, what) => whole(value, what, { min: 1, max: 90 }),
};

/** What a building's own administration may change. */
const OWN: Partial<Checks<Property>> = {
  name: (value, what) => text(value, what, 120),
  address: line,
  city: line,
  phone: line,
  email: (value, what) => optional(value, email, what) ?? '',
  settings: part(SETTINGS),
  maintenance: part<NonNullable<Property['maintenance']>>({
    mode: (value, what) => oneOf(value, ['NONE', 'PER_UNIT', 'PER_M2'], what),
    pricePerM2: orNull((value, what) => number(value, what, { min: 0 })),
    currency: line,
    dueDay: orNull((value, what) => whole(value, what, { min: 1, max: 31 })),
    note: line,
  }),
  accountStatement: part<NonNullable<Property['accountStatement']>>({
    reminderDays: (value, what) => list(value, (day) => whole(day, what, { min: 1, max: 31 }), what),
  }),
  bankAccount: part<BankAccount>({
    bankName: line,
    accountType: line,
    accountNumber: line,
    holder: line,
    idNumber: line,
    notes: line,
  }),
};
const OPERATORS: Partial<Checks<Property>> = { ...OWN, country: line, emailAlias: line, isActive: flag };

/** The building that a call names: 403 when it is not the user's. */
export function ownBuilding(store: Store, id: string, user: Me): Property {
  const property = store.properties.need(id, user);
  need(property._id === user.propertyId || user.role === 'SUPER_ADMIN', 'Este no es tu edificio.');
  return property;
}

export const properties = domain(({ store }) => ({
  'GET /properties/my-property': ({ user }) => ({ property: store.properties.get(user.propertyId) ?? null }),
  'GET /properties': only(['SUPER_ADMIN'], () => ({ properties: store.properties.all() })),
  'GET /properties/:id': ({ user, params }) => ({ property: ownBuilding(store, params.id, user) }),
  'POST /properties': only(['SUPER_ADMIN'], ({ body }) => {
    const fields = { isActive: true, ...known(body, OPERATORS), name: text(body.name, 'nombre', 120) };
    return { property: store.properties.add(fields) };
  }),
  'PATCH /properties/:id': only(['ADMIN', 'SUPER_ADMIN'], ({ user, params, body }) => {
    const property = ownBuilding(store, params.id, user);
    const fields = known(body, user.role === 'SUPER_ADMIN' ? OPERATORS : OWN, property);
    return { property: store.properties.change(property, fields) };
  }),
}));
