/*
 * Pins the first and last days of the seasons, and how building setting, global mode and date
 * decide between them.
 */
import { effectiveSeasonMode, resolveSeason, seasonForDate } from './season';

test.each([
  ['2026-10-23', null],
  ['2026-10-24', 'halloween'],
  ['2026-10-31', 'halloween'],
  ['2026-11-01', 'patrias'],
  ['2026-11-29', 'patrias'],
  ['2026-11-30', null],
  ['2026-12-01', 'navidad'],
  ['2027-01-06', 'navidad'],
  ['2027-01-07', null],
  ['2027', null],
])('the season of %s is %s', (day, season) => expect(seasonForDate(day)).toBe(season));

// An unknown mode such as `carnival` is skipped at both levels, which leaves the date: 31 October
// gives halloween.
test.each([
  ['navidad', 'off', null],
  ['off', 'halloween', 'halloween'],
  ['navidad', 'inherit', 'navidad'],
  ['auto', undefined, 'halloween'],
  ['carnival', 'carnival', 'halloween'],
])('global mode %s and building setting %s give %s', (global, building, season) =>
  expect(resolveSeason(effectiveSeasonMode(global, building), '2026-10-31')).toBe(season),
);
