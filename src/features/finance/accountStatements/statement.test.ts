/*
 * Checks the period proposed for a new list, the order and split of accounts, and the search among
 * them.
 */
import type { UnitStatement } from '@/api/accountStatement';
import { defaultStatementPeriod, matchesStatementQuery, splitAccounts } from './statement';

test('a list is for the month before', () => {
  // Months of a `Date` count from 0, so January has to become 12 of the year before. The 31st
  // catches a step back on the date itself, since 31 February would roll over into March.
  expect(defaultStatementPeriod(new Date(2027, 0, 31))).toEqual({ month: 12, year: 2026 });
  expect(defaultStatementPeriod(new Date(2026, 2, 31))).toEqual({ month: 2, year: 2026 });
});

test('the highest debts come first, equal ones as they came, and those of no unit apart', () => {
  const line = (unitId: string | undefined, totalDue: number) => ({ unitId, totalDue });
  // The account without a unit owes the most, so it would lead `units` if it were not kept out.
  const unitStatements = [line('a', 50), line('b', 200), line(undefined, 999), line('c', 200)];
  const { units, unmatched } = splitAccounts({ unitStatements });
  expect(units.map(({ unitId }) => unitId)).toEqual(['b', 'c', 'a']);
  expect(unmatched).toHaveLength(1);
});

// Tries the unit's own spelling, other case and accents, words in another order, and the contact
// and customer id.
test.each([
  ['torre a', true],
  ['a-5b', true],
  ['PENALBA', true],
  ['peñalba andres', true],
  ['tía rosa', true],
  ['ph 77', true],
  [' - ', true],
  ['b-1a', false],
  ['zzz', false],
])('a search for "%s"', (query, found) => {
  const line: UnitStatement = {
    unitId: { _id: 'u', tower: 'A', floor: '5', number: '5B' },
    customerIdRaw: 'PH-77',
    customerName: 'Andrés Peñalba',
    contact: 'Tía Rosa',
    totalDue: 1,
  };
  expect(matchesStatementQuery(line, query)).toBe(found);
});
