/*
 * Pins down how dates, times, amounts and areas are written and read, in Spanish and partly in
 * English. Dates are measured against a fixed moment at Panama's offset, so results don't depend
 * on the day of the run. The language is state shared through i18n: tests that switch to English
 * rely on the reset after each test.
 */
import i18n, { initI18n } from './i18n';
import {
  formatCurrency,
  formatDate,
  formatDayLabel,
  formatDayTimeLabel,
  formatFixed,
  formatFullMoment,
  formatMoment,
  formatPeriod,
  formatRelative,
  formatTime,
  keepNumber,
  panamaDateKey,
  parseDate,
  readAmount,
  readNumber,
  sanitizeAmount,
} from './format';

const NOW = '2027-01-05T12:00:00-05:00';
/**
 * A positive distance lies in the past, a negative one in the future.
 */
const ago = (ms: number) => new Date(Date.parse(NOW) - ms);
const [MINUTE, HOUR, DAY] = [60_000, 3_600_000, 86_400_000];

beforeAll(() => void initI18n('es'));
afterEach(() => i18n.changeLanguage('es'));

test('a bare day is that day in Panama, and an instant belongs to the day it has there', () => {
  // A bare day is read as noon in Panama, five hours behind UTC, hence 17:00Z.
  expect(parseDate('2027-01-05')?.toISOString()).toBe('2027-01-05T17:00:00.000Z');
  expect(panamaDateKey('2027-01-05')).toBe('2027-01-05');
  // 04:59Z is 23:59 of the day before in Panama; one minute later the new day begins there.
  expect(panamaDateKey('2027-01-05T04:59:00Z')).toBe('2027-01-04');
  expect(panamaDateKey('2027-01-05T05:00:00Z')).toBe('2027-01-05');
  expect([panamaDateKey('nonsense'), formatDayTimeLabel(''), formatPeriod('2027')]).toEqual(['', '', '']);
});

test('day labels name the days around today, and the year only where it differs', async () => {
  expect(formatDayLabel('2027-01-05', { now: NOW })).toBe('Hoy, mar 5 ene');
  expect(formatDayLabel('2027-01-04', { now: NOW })).toMatch(/^Ayer, lun 4 ene$/);
  expect(formatDayLabel('2026-12-31', { now: NOW })).toBe('jue 31 dic 2026');
  expect(formatDayLabel('2027-01-06', { now: NOW, relative: false })).toBe('mié 6 ene');
  await i18n.changeLanguage('en');
  expect(formatDayLabel('2027-01-06', { now: NOW, year: true })).toBe('Tomorrow, Wed Jan 6, 2027');
});

test('a moment is written short or in full', () => {
  const moment = '2027-01-05T17:30:00Z';
  const written = [formatMoment(moment), formatMoment(moment, 'numeric'), formatFullMoment(moment)];
  // The formatter may use special spaces, so all are made plain before comparing.
  expect(written.map((words) => words.replace(/\s/g, ' '))).toEqual([
    '05 ene, 12:30 p. m.',
    '5 ene, 12:30 p. m.',
    'martes, 05 de enero de 2027, 12:30 p. m.',
  ]);
});

test('no line ends within a day', async () => {
  // The parts must be joined by something other than a plain space, where a line could break.
  expect(formatDate('2026-12-31')).not.toContain(' ');
  await i18n.changeLanguage('en');
  expect(formatDate('2026-12-31')).not.toContain(' ');
});

test('a time of day is not shifted by any time zone', () => {
  expect(formatTime('7:05')).toBe(formatTime('07:05'));
  expect(formatTime('7:05')).toMatch(/0?7:05/);
  expect(formatTime('2027-01-05T17:30:00Z')).toMatch(/12:30/);
});

// Distances are cut, not rounded: 23 hours 59 minutes read as 23 h, and 29 days as 4 weeks.
test.each([
  [MINUTE - 1, 'hace un momento', 'just now'],
  [MINUTE, 'hace 1 min', '1 min ago'],
  [-HOUR, 'en 1 h', 'in 1 h'],
  [DAY - MINUTE, 'hace 23 h', '23 h ago'],
  [25 * HOUR, 'ayer', 'yesterday'],
  [-DAY, 'mañana', 'tomorrow'],
  [3 * DAY, 'hace 3 días', '3 days ago'],
  [7 * DAY, 'hace 1 semana', '1 week ago'],
  [29 * DAY, 'hace 4 semanas', '4 weeks ago'],
  [40 * DAY, 'hace 1 mes', '1 month ago'],
  [-365 * DAY, 'en 1 año', 'in 1 year'],
])('%d ms ago reads "%s" and "%s"', async (distance, spanish, english) => {
  expect(formatRelative(ago(distance), NOW)).toBe(spanish);
  await i18n.changeLanguage('en');
  expect(formatRelative(ago(distance), NOW)).toBe(english);
});

// In an amount, one separator before three digits marks thousands: "385.000" means 385000. After a
// lone zero it is a decimal sign, so "0,125" is cut to "0,12". With both kinds present, the last
// one starts the decimals.
test.each([
  ['1,250', '1,250', 1250],
  ['385.000', '385.000', 385_000],
  ['385.0000', '385.000', 385_000],
  ['12,5', '12,5', 12.5],
  ['1,250.50', '1,250.50', 1250.5],
  ['1.500,50', '1.500,50', 1500.5],
  ['1.500,505', '1.500,50', 1500.5],
  ['1,250,000', '1,250,000', 1_250_000],
  ['1.250.000,75', '1.250.000,75', 1_250_000.75],
  ['10.55', '10.55', 10.55],
  ['1.2.3', '1.23', 1.23],
  ['1,2,34', '1,23', 1.23],
  ['0,125', '0,12', 0.12],
  ['$ 385000', '385000', 385_000],
  ['B/. 1,250.50', '1,250.50', 1250.5],
  ['12.', '12.', 12],
  [',', ',', null],
  ['abc', '', null],
])('of %p typed as an amount, %p stays and means %p', (typed, kept, number) => {
  expect(sanitizeAmount(typed)).toBe(kept);
  expect(readAmount(kept)).toBe(number);
});

// In an area a single separator is a decimal sign, so "1.250" means 1.25 here. In "1,2.3456" the
// second separator goes and three decimals stay: "1,234".
test.each([
  ['1.250', '1.250', 1.25],
  ['128,5', '128,5', 128.5],
  ['1,2.3456', '1,234', 1.234],
  ['m²', '', null],
])('of %p typed as an area, %p stays and means %p', (typed, kept, number) => {
  expect(keepNumber(typed, 3)).toBe(kept);
  expect(readNumber(kept)).toBe(number);
});

test('money that is no number counts as none; an unknown currency still shows the amount', () => {
  expect(formatCurrency('x')).toMatch(/0[.,]00/);
  expect(formatCurrency(12.5, 'no such')).toBe('$12.5');
});

test('halves are rounded up, also where the machine takes them for a little less', () => {
  expect([12.25, 0.05, 12.3, 100].map((value) => formatFixed(value, 1))).toEqual(['12.3', '0.1', '12.3', '100.0']);
  // 1.005 is stored as slightly less than that, so plain `toFixed(2)` would give 1.00.
  expect(formatFixed(1.005, 2)).toBe('1.01');
});
