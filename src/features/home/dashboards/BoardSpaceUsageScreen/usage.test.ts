/*
 * Checks the table's helpers: tints, maximum, hours and month labels.
 */
import { maximumOf, monthLabel, tintOf, totalHours } from './usage';

test('cells are tinted against the busiest month of all areas', () => {
  const area = (months: Record<string, number>, hours: number) => ({ spaceId: '', name: '', total: 0, hours, months });
  const areas = [area({ '2026-01': 10, '2026-02': 1 }, 1.5), area({}, 2.25)];
  const maximum = maximumOf(areas);
  // With a maximum of 10, the opacities are 0.67 and 0.175; zero has no tint.
  expect([tintOf(10, maximum), tintOf(1, maximum), tintOf(0, maximum)]).toEqual(['#c9a96eab', '#c9a96e2d', undefined]);
  expect(maximumOf([area({}, 0)])).toBe(1);
  // 1.5 + 2.25 = 3.75, rounded once.
  expect(totalHours(areas)).toBe(4);
  expect(monthLabel('2025-12')).toBe('Dic 25');
});
