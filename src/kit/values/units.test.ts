/*
 * Checks how a unit's tower, floor and number become display text, search keys, match ranks and a
 * sort order. The expected texts are Spanish, so the language is set before the tests, and the one
 * test that switches it switches back at its end.
 */
import i18n, { initI18n } from '@/i18n/i18n';
import { filterUnits, formatUnit, sortUnits, unitMatchRank, unitSearchKeys } from './units';

beforeAll(() => void initI18n('es'));

// A floor is dropped from the short form only when a longer, all-digit number starts with it: 501
// covers floor 5, but 3 on floor 3 stays "3-3".
test.each([
  [{ tower: 'Torre 1', floor: 'Piso 12', number: 'Apto 123' }, 'Torre 1 · Piso 12 · 123', 'T1 123'],
  [{ tower: 'B', floor: '3', number: '3A' }, 'Torre B · Piso 3 · 3A', 'B 3-3A'],
  [{ floor: 5, number: 501 }, 'Piso 5 · 501', '501'],
  [{ floor: 3, number: 3 }, 'Piso 3 · 3', '3-3'],
  [{ tower: 't2' }, 'Torre t2', 't2'],
  [{ tower: 'T. 2', number: '#7' }, 'Torre 2 · #7', 'T2 #7'],
  [{ fullName: ' Local 2 ', label: 'x' }, 'Local 2', 'Local 2'],
  [{ tower: null as never, floor: ' ' }, '', ''],
  ['6650f0a1', '', ''],
  [null, '', ''],
])('%p reads %p, in short %p', (unit, long, short) => {
  expect([formatUnit(unit), formatUnit(unit, 'short')]).toEqual([long, short]);
});

test('the words follow the language, the short letter stays', async () => {
  await i18n.changeLanguage('en');
  const unit = { tower: '1', floor: 12, number: '12B' };
  expect([formatUnit(unit), formatUnit(unit, 'short')]).toEqual(['Tower 1 · Floor 12 · 12B', 'T1 12-12B']);
  expect(formatUnit(unit, 'long', 'es')).toBe('Torre 1 · Piso 12 · 12B');
  await i18n.changeLanguage('es');
});

// The order counts too. For the one-letter tower "B", the initial and the whole tower both give
// "b1212c", which is kept once.
test('search keys, none twice', () => {
  const keys = '1212c b1212c b12c tbp1212c torrebpiso1212c towerbfloor1212c torreb piso12 b 12 12c'.split(' ');
  expect(unitSearchKeys({ tower: 'B', floor: '12', number: '12C' })).toEqual(keys);
});

const b12 = { tower: 'B', floor: '12', number: '12C' };
// "212" sits inside "1212c", hence 2; "torreb12" is in no key, but its three words are, hence 3.
test.each([
  ['12c', b12, 0],
  ['B-12', b12, 1],
  ['212', b12, 2],
  ['torre b 12', b12, 3],
  ['torre x', b12, -1],
  ['  ', b12, 0],
  ['torre', b12, 1],
  ['torre', { number: '7' }, 0],
  ['penon', { fullName: 'Ático Peñón 🏝' }, 2],
])('%p finds %p with rank %i', (query, unit, rank) => expect(unitMatchRank(unit, query)).toBe(rank));

test('numbers sort as numbers, and the best matches come first', () => {
  const units = [{ tower: '10' }, { tower: 'b' }, { tower: '2' }, { fullName: 'Local 10' }, { fullName: 'Local 9' }];
  const names = (list: object[]) => list.map((unit) => formatUnit(unit, 'short'));
  expect(names(sortUnits(units))).toEqual(['Local 9', 'Local 10', 'T2', 'T10', 'b']);
  // "10" equals a key of tower 10 but only ends "local10", so the tower overtakes the sorted
  // order.
  expect(names(filterUnits(units, '10'))).toEqual(['T10', 'Local 10']);
  expect(names(filterUnits(units, ' '))).toEqual(names(sortUnits(units)));
});
