/*
 * Checks the second call's default, its range of days and its exact limits in Panama time. The
 * first call's UTC date is a day ahead of its local one, so mixing up the two would fail here.
 */
import type { Assembly } from '@/api/assembly';
import { secondCallAt, secondCallDays, usualSecondCall } from './secondCall';

const first = { scheduledDate: '2026-03-11T00:30:00.000Z' } as Assembly; // 10 March, 19:30 in Panama

test('a second call is offered an hour after the first, and can be held within ten days of it', () => {
  expect(usualSecondCall(first)).toEqual({ day: '2026-03-10', time: '20:30' });
  expect(secondCallDays(first)).toEqual({ minDate: '2026-03-10', maxDate: '2026-03-20' });
});

// Both limits are included: exactly 0 and exactly 240 hours after the first call pass, one minute
// outside either gives null, and so does an empty day or time.
test.each([
  ['2026-03-10', '19:30', '2026-03-11T00:30:00.000Z'],
  ['2026-03-20', '19:30', '2026-03-21T00:30:00.000Z'],
  ['2026-03-10', '19:29', null],
  ['2026-03-20', '19:31', null],
  ['', '19:30', null],
  ['2026-03-12', '', null],
])('%s at %s is sent as %s', (day, time, sent) => {
  expect(secondCallAt(first, day, time)).toBe(sent);
});

// The default then counts from the given `now`, 12:00 plus an hour, but with no first call to
// measure from no moment is accepted.
test('without a date of the first call there is none for the second', () => {
  const undated = {} as Assembly;
  const { day, time } = usualSecondCall(undated, Date.parse('2026-03-10T12:00:00-05:00'));
  expect([day, time]).toEqual(['2026-03-10', '13:00']);
  expect(secondCallAt(undated, day, time)).toBeNull();
});
