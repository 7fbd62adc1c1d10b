import i18n from './i18n';

/**
 * Every building lies in Panama, five hours behind UTC all year: days and times are shown in its time, wherever the
 * phone is.
 */
export const TIME_ZONE = 'America/Panama';
const PANAMA_OFFSET = 5 * 3_600_000;
const DAY = 86_400_000;

export type DateInput = string | number | Date | null | undefined;
type Options = Intl.DateTimeFormatOptions;

const pick = <T>(spanish: T, english: T): T => (i18n.language === 'en' ? english : spanish);
export const currentLocale = () => pick('es-PA', 'en-US');

/** A bare day stands for its noon in Panama, so that no time zone turns it into another day. */
export function parseDate(value: DateInput): Date | null {
  if (value === null || value === undefined || value === '') return null;
  const day = typeof value === 'string' && /^\s*(\d{4})-(\d{2})-(\d{2})\s*$/.exec(value);
  const date = day ? new Date(Date.UTC(+day[1], +day[2] - 1, +day[3], 17)) : new Date(value);
  return Number.isNaN(date.getTime()) ? null : date;
}

/** The calendar day in Panama, as "2027-01-31". */
export function panamaDateKey(value: DateInput = new Date()): string {
  const date = parseDate(value);
  return date ? new Date(date.getTime() - PANAMA_OFFSET).toISOString().slice(0, 10) : '';
}

const formatters = new Map<string, unknown>();

/**
 * Cached: making a formatter takes far longer than using it, above all on phones, and a calendar formats some fifty
 * days.
 */
function formatterFor<O, F>(Formatter: new (locale: string, options: O) => F, options: O): F {
  const key = currentLocale() + JSON.stringify(options);
  if (!formatters.has(key)) formatters.set(key, new Formatter(currentLocale(), options));
  return formatters.get(key) as F;
}

/** Some devices write "04-dic" without a year but "04 dic 2026" with one: the hyphen becomes a space. */
const HYPHEN = /(\d)-(?=[a-z])/g;
/** Parts that are kept on one line: "8:00 a. m.", "8:00 AM", "04 dic 2026", "Dec 04, 2026". */
const UNBROKEN = /\s([ap]\.\sm\.|[AP]M)|\d [a-z]{3,4}\b( \d{4})?|[A-Z][a-z]{2} \d+(, \d{4})?/g;

function format(date: Date, options: Options): string {
  try {
    const text = formatterFor(Intl.DateTimeFormat, { ...options, timeZone: TIME_ZONE }).format(date);
    return text.replace(HYPHEN, '$1 ').replace(UNBROKEN, (part) => part.replace(/\s/g, '\u00a0'));
  } catch {
    try {
      return formatterFor(Intl.DateTimeFormat, options).format(date);
    } catch {
      return date.toString();
    }
  }
}

const formatted = (value: DateInput, options: Options) => {
  const date = parseDate(value);
  return date ? format(date, options) : '';
};

export const formatDate = (value: DateInput, options: Options = { day: '2-digit', month: 'short', year: 'numeric' }) =>
  formatted(value, options);

export const formatDateTime = (
  value: DateInput,
  options: Options = { day: '2-digit', month: 'short', year: 'numeric', hour: '2-digit', minute: '2-digit' },
) => formatted(value, options);

/** "05 ene, 03:04 p. m.": for what happened lately. */
export const formatMoment = (value: DateInput, day: '2-digit' | 'numeric' = '2-digit') =>
  formatted(value, { day, month: 'short', hour: '2-digit', minute: '2-digit' });

/** "martes, 05 de enero de 2027, 03:04 p. m." */
export const formatFullMoment = (value: DateInput) =>
  formatted(value, {
    weekday: 'long',
    day: '2-digit',
    month: 'long',
    year: 'numeric',
    hour: '2-digit',
    minute: '2-digit',
  });

/** An instant's time, or a time of day as it travels ("7:05"). */
export function formatTime(value: DateInput, options: Options = { hour: '2-digit', minute: '2-digit' }): string {
  const time = typeof value === 'string' && /^\s*(\d{1,2}):(\d{2})\s*$/.exec(value);
  if (time && +time[1] < 24 && +time[2] < 60) {
    return format(new Date(Date.UTC(2000, 0, 1, +time[1], +time[2]) + PANAMA_OFFSET), options);
  }
  return formatted(value, options);
}

/** With a capital letter, for the beginning of a sentence or a title: "Marzo de 2027". */
export const capital = (words: string) => words.charAt(0).toUpperCase() + words.slice(1);

/** The month of a statement, "2027-03", in words. */
export const formatPeriod = (period?: string | null) =>
  period ? formatted(`${period}-15`, { month: 'long', year: 'numeric' }) : '';

const daysBetween = (from: string, to: string) => Math.round((Date.parse(to) - Date.parse(from)) / DAY);

interface DayLabelSettings {
  now?: DateInput;
  relative?: boolean;
  year?: 'auto' | boolean;
}

/** "Hoy, lun 5 ene" */
export function formatDayLabel(
  value: DateInput,
  { now = new Date(), relative = true, year = 'auto' }: DayLabelSettings = {},
): string {
  const date = parseDate(value);
  if (!date) return '';
  const key = panamaDateKey(date);
  const today = panamaDateKey(now);
  const name = (options: Options) => format(date, options).replace(/\./g, '').trim();
  const [weekday, month, day] = [name({ weekday: 'short' }), name({ month: 'short' }), String(+key.slice(8))];

  let label = pick(`${weekday} ${day} ${month}`, `${weekday} ${month} ${day}`);
  if (year === true || (year === 'auto' && key.slice(0, 4) !== today.slice(0, 4))) {
    label += `${pick('', ',')} ${key.slice(0, 4)}`;
  }
  const words = pick(['Ayer', 'Hoy', 'Mañana'], ['Yesterday', 'Today', 'Tomorrow']);
  const word = relative ? words[daysBetween(today, key) + 1] : undefined;
  return word ? `${word}, ${label}` : label;
}

export function formatDayTimeLabel(value: DateInput, settings?: DayLabelSettings): string {
  const day = formatDayLabel(value, settings);
  return day && `${day} · ${formatTime(value)}`;
}

/** "hace 3 h", "en 2 días" */
export function formatRelative(value: DateInput, now: DateInput = new Date()): string {
  const date = parseDate(value);
  const reference = parseDate(now);
  if (!date || !reference) return '';
  const difference = date.getTime() - reference.getTime();
  const future = difference > 0;
  const distance = Math.abs(difference);
  const say = (amount: string) => (future ? `${pick('en', 'in')} ${amount}` : pick(`hace ${amount}`, `${amount} ago`));

  if (distance < 60_000) return future ? pick('en un momento', 'in a moment') : pick('hace un momento', 'just now');
  if (distance < 3_600_000) return say(`${Math.floor(distance / 60_000)} min`);
  if (distance < DAY) return say(`${Math.floor(distance / 3_600_000)} h`);

  const days = Math.abs(daysBetween(panamaDateKey(reference), panamaDateKey(date)));
  if (days <= 1) return future ? pick('mañana', 'tomorrow') : pick('ayer', 'yesterday');
  const count = (length: number, [one, many]: string[]) => {
    const number = Math.floor(days / length);
    return say(`${number} ${number === 1 ? one : many}`);
  };
  if (days < 7) return count(1, pick(['día', 'días'], ['day', 'days']));
  if (days < 30) return count(7, pick(['semana', 'semanas'], ['week', 'weeks']));
  if (days < 365) return count(30, pick(['mes', 'meses'], ['month', 'months']));
  return count(365, pick(['año', 'años'], ['year', 'years']));
}

export const onlyDigits = (text: string) => text.replace(/\D/g, '');

/**
 * Keeps of a typed text what a number can hold: digits, and so many decimals after a point, which may be a comma. Areas,
 * hours and percentages have no thousands: for money there is `sanitizeAmount`.
 */
export function keepNumber(text: string, decimals: number): string {
  if (!decimals) return onlyDigits(text);
  const [, whole, point, rest] = /^(\d*)([.,]?)(.*)$/.exec(text.replace(/[^\d.,]/g, ''))!;
  return whole + point + onlyDigits(rest).slice(0, decimals);
}

/** A typed number, or nothing. */
export function readNumber(text: string): number | null {
  const number = parseFloat(text.replace(',', '.'));
  return Number.isNaN(number) ? null : number;
}

/**
 * Keeps of a typed text what an amount of money can hold: "385.000", "1,250.50", "1.500,50". After a comma or a point
 * there is room for three digits as long as they may be thousands. The point of a pasted "B/. 1,250" belongs to Panama's
 * currency.
 */
export function sanitizeAmount(text: string): string {
  const plain = text.replace('B/.', '').replace(/[^\d.,]/g, '');
  const [whole, separator] = /^\d*(?:([.,])\d{3}(?=[.,])(?:\1\d{3}(?=[.,]))*)?/.exec(plain)!;
  const [point = '', ...rest] = plain.slice(whole.length);
  const digits = onlyDigits(rest.join(''));
  const mayBeThousands = /[1-9]/.test(whole) && point === (separator ?? point) && digits.length === rest.length;
  return whole + point + digits.slice(0, mayBeThousands ? 3 : 2);
}

/**
 * A typed amount of money, or nothing. A comma or a point before exactly three last digits separates thousands, as in
 * "385.000"; any other last one is the decimal point, as in "1.500,50" and "0.125". Stored amounts are numbers and don't
 * come through here: 1.125 would become 1125.
 */
export function readAmount(text: string): number | null {
  const [, whole, last = ''] = /^(.*?)(?:[.,](\d*))?$/.exec(text)!;
  const isThousands = last.length === 3 && /[1-9]/.test(whole);
  const number = parseFloat(`${onlyDigits(whole)}${isThousands ? '' : '.'}${last}`);
  return Number.isNaN(number) ? null : number;
}

/** A stored amount as a field shows it: with a third decimal, whoever types there would make thousands of it. */
export const amountText = (stored: number) => String(Number(formatFixed(stored, 2)));

/** With so many decimals after a point, in both languages: 12.25 is "12.3", and 1.005 "1.01". */
export function formatFixed(value: number, decimals: number): string {
  const unit = 10 ** decimals;
  return (Math.round(value * unit + 1e-9) / unit).toFixed(decimals); // 1.005 is a little less than it says
}

export function formatCurrency(amount: unknown, currency = 'USD'): string {
  const number = Number(amount) || 0;
  try {
    return formatterFor(Intl.NumberFormat, { style: 'currency', currency }).format(number);
  } catch {
    return `$${number}`;
  }
}
