/*
 * Checks the pure functions for cases: counting, filtering and sorting, the fallbacks for unknown
 * values, and the address of a prefilled message. The first test works on four small cases whose
 * keys are joined into a string, so that an expected order reads as a word.
 */
import type { MailCase } from '@/api/mail';
import { COLORS } from '@/config/theme';
import { casesToShow, composeAddress, countCases, fmtDay, tipoColor, urgOf } from './cases';

/**
 * Fills in just what a test needs; the cast hides that the other fields are missing.
 */
const mail = (caseKey: string, fields: Partial<MailCase>) =>
  ({ caseKey, fechaMax: '2027-01-02', ...fields }) as MailCase;
/**
 * The order a, b, c, d stands for the server's. b and d share a day, which shows that a tie keeps
 * this order.
 */
const CASES = [
  mail('a', { tipo: 'action', urgencia: 'alta', fechaMax: '2027-01-03' }),
  mail('b', { tipo: 'done', urgencia: 'baja', fechaMax: '2027-01-05' }),
  mail('c', { tipo: 'action', urgencia: 'alta', archived: true }),
  mail('d', { tipo: 'action', urgencia: 'media', fechaMax: '2027-01-05' }),
];
/**
 * The type drops the first parameter of casesToShow, so the calls below give just filter and
 * order.
 */
const keys = (...how: Parameters<typeof casesToShow> extends [unknown, ...infer Rest] ? Rest : never) =>
  casesToShow(CASES, ...how)
    .map(({ caseKey }) => caseKey)
    .join('');

// The sort by date runs before the others on purpose: if it changed CASES itself, the next call
// would give "bda" instead of "abd". The case c is urgent but archived, so alta is 1.
test('archived cases count and show only among themselves; sorting leaves the server’s order alone', () => {
  expect(countCases(CASES)).toEqual({ todos: 3, action: 2, progress: 0, done: 1, noise: 0, archivados: 1, alta: 1 });
  expect([keys('todos', 'fecha'), keys('todos', 'prioridad'), keys('action', 'prioridad')]).toEqual([
    'bda',
    'abd',
    'ad',
  ]);
  expect([keys('archivados', 'fecha'), keys('noise', 'fecha')]).toEqual(['c', '']);
});

// "toString" exists on every object by inheritance, so a plain lookup would find it; it has to end
// as "media".
test('what a newer server calls otherwise is shown as the usual', () => {
  expect([urgOf({ urgencia: 'toString' }), urgOf({}), urgOf({ urgencia: 'baja' })]).toEqual(['media', 'media', 'baja']);
  expect([tipoColor({ tipo: 'new' }), tipoColor({ tipo: 'done' })]).toEqual([COLORS.accent, COLORS.success]);
  expect([fmtDay('2027-01-04'), fmtDay('pronto')]).toEqual(['4\u00a0ene', 'pronto']);
});

test('a draft opens in the mailbox it is for, with every sign as it was written', () => {
  const draft = { to: 'a+b@c.pa', subject: 'Re: ¿50% & más?', body: 'Hola\nAna #1' };
  expect(composeAddress(undefined, draft)).toBe(
    'https://mail.google.com/mail/?authuser=&view=cm&fs=1&tf=1&to=a%2Bb%40c.pa' +
      '&su=Re%3A%20%C2%BF50%25%20%26%20m%C3%A1s%3F&body=Hola%0AAna%20%231',
  );
});
