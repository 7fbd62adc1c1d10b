/*
 * Checks month labels, also for numbers outside 1 to 12.
 */
import { periodLabel, periodLabelShort } from './periods';

test('a month is called by its name, also one counted past the end of the year', () => {
  // 1.5 gives the index 12.5 % 12 = 0.5, which has no name, so only the year is left.
  expect([3, 0, 13, 1.5].map((month) => periodLabel(month, 2026))).toEqual([
    'Marzo 2026',
    'Diciembre 2026',
    'Enero 2026',
    ' 2026',
  ]);
  expect(periodLabelShort(9, 2026)).toBe('Sep 2026');
});
