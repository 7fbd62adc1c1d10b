import { plain } from './names';

/** An answer other than 200: `{ message, code, ...more }` with the given status. */
export class Failure extends Error {
  constructor(
    readonly status: number,
    message: string,
    readonly code: string,
    readonly more?: Record<string, unknown>,
  ) {
    super(message);
  }
}

/** Never 401: the app signs out on it. */
type Status = 400 | 402 | 403 | 404 | 409 | 410 | 413 | 422 | 423 | 429 | 500 | 501 | 502 | 503;

export function fail(status: Status, message: string, code: string, more?: Record<string, unknown>): never {
  throw new Failure(status, message, code, more);
}

/** 403 unless the condition holds. */
export function need(condition: unknown, message = 'No tienes permiso para hacer esto.'): asserts condition {
  if (!condition) fail(403, message, 'FORBIDDEN');
}

// What a client sends is checked by these. They accept values as JSON and as the text parts of a form;
// `what` names the field in the message. All answer 400 when the value won't do.

const bad = (what?: string) => fail(400, what ? `Revisa este dato: ${what}.` : 'Revisa los datos enviados.', 'INVALID');

/** A text with something in it, trimmed. Browsers send line breaks as two characters, which count as one. */
export function text(value: unknown, what?: string, max = 5000): string {
  const result = typeof value === 'string' ? value.trim() : typeof value === 'number' ? String(value) : '';
  return result && result.replaceAll('\r\n', '\n').length <= max ? result : bad(what);
}

export function email(value: unknown, what = 'correo'): string {
  const result = text(value, what, 200).toLowerCase();
  return /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(result) ? result : bad(what);
}

export function number(value: unknown, what?: string, { min = -Infinity, max = Infinity } = {}): number {
  const result = typeof value === 'string' && value.trim() ? Number(value) : value;
  return typeof result === 'number' && Number.isFinite(result) && result >= min && result <= max ? result : bad(what);
}

export function whole(value: unknown, what?: string, limits: { min?: number; max?: number } = {}): number {
  const result = number(value, what, limits);
  return Number.isInteger(result) ? result : bad(what);
}

/** True for true and "true"; anything else is false. */
export const flag = (value: unknown) => value === true || value === 'true';

/** One of an enumeration's values: `oneOf(body.status, VisitStatus)`, or of a list. */
export function oneOf<T extends string>(value: unknown, values: readonly T[] | Record<string, T>, what?: string): T {
  const found = Object.values<T>(values as Record<string, T>).find((each) => each === value);
  return found ?? bad(what);
}

/** An instant, as ISO text. */
export function instant(value: unknown, what = 'fecha'): string {
  const time = typeof value === 'string' ? Date.parse(value) : NaN;
  return Number.isNaN(time) ? bad(what) : new Date(time).toISOString();
}

/** Year, month and day joined by hyphens, and a day that exists. */
export function dayKey(value: unknown, what = 'fecha'): string {
  const key = typeof value === 'string' && /^\d{4}-\d\d-\d\d$/.test(value) ? value : '';
  const time = Date.parse(`${key}T00:00:00Z`);
  return key && !Number.isNaN(time) && new Date(time).toISOString().startsWith(key) ? key : bad(what);
}

/** A time of day: "08:05". */
export function timeOfDay(value: unknown, what = 'hora'): string {
  const result = text(value, what);
  return /^([01]\d|2[0-3]):[0-5]\d$/.test(result) ? result : bad(what);
}

function parsed(json: string, what?: string): unknown {
  try {
    return JSON.parse(json);
  } catch {
    return bad(what);
  }
}

/** A list, each item checked: `list(body.unitIds, text)`. Forms send one part for each item, or all as JSON text. */
export function list<T>(value: unknown, each: (item: unknown, what?: string) => T, what?: string, max = 500): T[] {
  const sent = typeof value === 'string' && value.startsWith('[') ? parsed(value, what) : value;
  const items = Array.isArray(sent) ? sent : sent === undefined || sent === null ? [] : [sent];
  return items.length <= max ? items.map((item) => each(item, what)) : bad(what);
}

/** Refuses options of a vote that people can't tell apart: the votes for them would be split. */
export function needDistinct(options: readonly string[]) {
  const keys = options.map((option) => plain(option).replace(/\s+/g, ' '));
  if (new Set(keys).size < keys.length) fail(400, 'Cada opción debe ser distinta.', 'INVALID');
}

/** A record, also from the JSON text of a form's part. */
export function record(value: unknown, what?: string): Record<string, unknown> {
  const result = typeof value === 'string' ? parsed(value, what) : value;
  return result && typeof result === 'object' && !Array.isArray(result)
    ? (result as Record<string, unknown>)
    : bad(what);
}

/** A text that may be empty. */
export const anyText = (value: unknown, what?: string, max?: number) => optional(value, text, what, max) ?? '';

/** Accepts null as well, which clears the value: `changes(body, { unitId: orNull(text) })`. */
export const orNull =
  <T>(check: Check<T>): Check<T | null> =>
  (value) =>
    value === null ? null : check(value);

type Check<T> = (value: unknown) => T;
export type Checks<T> = { [K in keyof T]-?: Check<T[K]> | Part };
class Part {
  constructor(readonly checks: Checks<any>) {}
}
/** Checks a record within a record, for `changes`: the keys that are sent change, the others stay. */
export const part = <T extends object>(checks: Checks<T>) => new Part(checks);

/**
 * What a form changes: the fields that it sends and that have a check, once all have passed. The others stay.
 * `recipes.change(recipe, changes(body, { name: text, note: anyText }, recipe))`
 */
export function changes<T extends object>(sent: unknown, checks: Partial<Checks<T>>, former?: T): Partial<T> {
  const given = record(sent);
  const result: Partial<T> = {};
  for (const key of (Object.keys(checks) as (keyof T & string)[]).filter((each) => Object.hasOwn(given, each))) {
    const check = checks[key]!;
    const before = former?.[key] as object | undefined;
    result[key] =
      check instanceof Part
        ? ({ ...before, ...changes(given[key], check.checks, before) } as T[typeof key])
        : check(given[key]);
  }
  return result;
}

/** Nothing for an absent, null or blank value, else the check's result: `optional(body.note, text, 'nota', 500)`. */
export function optional<T, Rest extends unknown[]>(
  value: unknown,
  check: (value: unknown, ...rest: Rest) => T,
  ...rest: Rest
): T | undefined {
  const isEmpty = value === undefined || value === null || (typeof value === 'string' && !value.trim());
  return isEmpty ? undefined : check(value, ...rest);
}
