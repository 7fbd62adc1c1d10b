/*
 * Reads, creates and changes buildings, with the keys each role may change laid down in tables of
 * checks. A change first goes through the nested groups and then the building's own fields, both
 * by way of take, which drops unlisted keys and writes into the stored object. The routes choose
 * the table: OWN for a building's administration, OPERATORS for a SUPER_ADMIN.
 */
import type { Property, PropertySettings } from '../src/api/records';
import { domain, email, flag, list, need, number, oneOf, only, optional, record, text, whole } from './domain';

type Check = (value: unknown, what: string) => unknown;
type Checks<T> = { [K in keyof T]?: Check };

/**
 * Null passes unchecked and is stored, which clears the setting; any other value must satisfy the
 * check.
 */
const orNull =
  (check: Check): Check =>
  (value, what) =>
    value === null ? null : check(value, what);
/**
 * An absent, null or blank value becomes an empty text, so a field can be emptied by sending
 * nothing in it.
 */
const line: Check = (value, what) => optional(value, text, what) ?? '';

/** The settings a building has. Each screen sends its own keys; the others stay. */
const SETTINGS: Checks<PropertySettings> = {
  season: (value, what) => oneOf(value, ['inherit', 'auto', 'off', 'halloween', 'patrias', 'navidad'], what),
  brokerLocation: orNull((value, what) => {
    // Both coordinates are needed: number refuses an absent one, so half a location is never
    // stored.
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
  // The calendar is replaced as a whole, not merged. Offsets are whole hours from 0 up, and a
  // single value counts as a list of one.
  calendar: (value, what) => ({
    reminderOffsetsHours: list(record(value, what).reminderOffsetsHours, (hours) => whole(hours, what, { min: 0 })),
  }),
  descargoDays: (value, what) => whole(value, what, { min: 1, max: 90 }),
};

/** Takes over the keys that are known and sent. */
function take<T extends object>(target: T | undefined, sent: unknown, checks: Checks<T>): T {
  // hasOwn keeps out names that every object inherits, such as `constructor`, for which a plain
  // lookup would find something that is no check.
  const given = Object.entries(record(sent)).filter(([key]) => Object.hasOwn(checks, key));
  // The key doubles as the field name in the error message. All values are checked before the
  // assignment below, so a refused one leaves this target as it was.
  const checked = given.map(([key, value]) => [key, checks[key as keyof T]!(value, key)]);
  return Object.assign(target ?? {}, Object.fromEntries(checked)) as T;
}

const anything: Check = (value) => value;
/**
 * Each group is a record within the building, under a key of its own, with its own table of
 * checks.
 */
const group = (key: keyof Property, checks: Record<string, Check>) => ({ key, checks });
const GROUPS = [
  group('settings', SETTINGS as Record<string, Check>),
  group('maintenance', { mode: line, pricePerM2: anything, currency: line, dueDay: anything, note: line }),
  group('accountStatement', { reminderDays: (value, what) => list(value, (day) => whole(day, what, { min: 0 })) }),
  group('bankAccount', { bankName: line, accountType: line, accountNumber: line, holder: line, idNumber: line }),
];
const OWN: Checks<Property> = {
  name: (value, what) => text(value, what, 120),
  address: line,
  city: line,
  phone: line,
  email: (value, what) => optional(value, email, what) ?? '',
};
/**
 * The spread keeps every field of OWN and adds those that only a SUPER_ADMIN may set.
 */
const OPERATORS: Checks<Property> = { ...OWN, country: line, emailAlias: line, isActive: flag };

function change(property: Property, body: Record<string, unknown>, checks: Checks<Property>): Property {
  for (const { key, checks: inner } of GROUPS) {
    // A group the building doesn't have yet starts as a new object in take, so the result must be
    // assigned back. Other keys of an existing group stay.
    if (body[key] !== undefined) Object.assign(property, { [key]: take(property[key] as object, body[key], inner) });
  }
  // The group keys are still in the body, but the tables passed here don't list them, so take
  // skips them.
  return take(property, body, checks);
}

export const properties = domain(({ store }) => {
  const seenBy = (id: string, user: { propertyId: string; role: string }) => {
    const property = store.properties.need(id, user);
    // Others than a SUPER_ADMIN reach only their own building; a different id answers 403.
    need(property._id === user.propertyId || user.role === 'SUPER_ADMIN', 'Este no es tu edificio.');
    return property;
  };
  return {
    'GET /properties/my-property': ({ user }) => ({ property: store.properties.get(user.propertyId) ?? null }),
    'GET /properties': only(['SUPER_ADMIN'], () => ({ properties: store.properties.all() })),
    'GET /properties/:id': ({ user, params }) => ({ property: seenBy(params.id, user) }),
    'POST /properties': only(['SUPER_ADMIN'], ({ body }) => {
      // The name is required and checked before anything is added. Then change applies the rest of
      // the body, where isActive can replace the true given here.
      const property = store.properties.add({ name: text(body.name, 'nombre'), isActive: true });
      return { property: change(property, body, OPERATORS) };
    }),
    'PATCH /properties/:id': only(['ADMIN', 'SUPER_ADMIN'], ({ user, params, body }) => {
      const property = seenBy(params.id, user);
      return { property: change(property, body, user.role === 'SUPER_ADMIN' ? OPERATORS : OWN) };
    }),
  };
});
