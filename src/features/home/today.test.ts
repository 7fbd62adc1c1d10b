/*
 * Checks the calendar's selection and order and the ranking of bookings against one fixed `now`,
 * 20:00 on 9 March 2026 in Panama. Passing that instant in keeps the results independent of the
 * real clock.
 */
import type { CalendarItem } from '@/api/calendar';
import type { Reservation } from '@/api/reservations';
import { byUrgency, minutesOf, stateOf, upcoming } from './today';

const item = (id: string, date: string, time?: string) =>
  ({ id, date, time, kind: 'EVENTO', title: id }) as CalendarItem;
/**
 * One joined string checks both which entries remain and their order.
 */
const ids = (items: { id: string }[]) => items.map(({ id }) => id).join(' ');
/**
 * Panama is five hours behind UTC all year. `Date.UTC` counts months from 0 and carries hours
 * over: `at(20)` asks for hour 25 and yields 01:00 UTC on 10 March.
 */
const at = (hour: number) => new Date(Date.UTC(2026, 2, 9, hour + 5)).toISOString(); // in Panama
const now = new Date(at(20)); // already the next day in Europe

test('a bare day is that day, wherever the device is', () => {
  expect(ids(upcoming([item('today', '2026-03-09'), item('yesterday', '2026-03-08')], now))).toBe('today');
});

test('what is over today stays until the day ends; a date that cannot be read is left out', () => {
  const dates = [item('over', at(8), '08:00'), item('broken', 'soon')];
  expect(ids(upcoming(dates, now))).toBe('over');
});

test('works of several days stay until their last one, as a matter of today', () => {
  const works = (from: string, to: string) => ({
    ...item(`${from} to ${to}`, `2026-03-${from}`),
    endDate: `2026-03-${to}`,
  });
  const items = [item('today', '2026-03-09', '08:00'), works('06', '09'), works('05', '08'), works('10', '12')];
  // The works from the 6th are moved to today and, having no time, rank as −1 before 08:00, which
  // is 480. Those that ended on the 8th are gone.
  expect(ids(upcoming(items, now))).toBe('06 to 09 today 10 to 12');
  expect(upcoming(items, now).map(({ date }) => date)).toEqual(['2026-03-09', '2026-03-09', '2026-03-10']);
});

test('the calendar runs by day, then by time, and entries without a time come first', () => {
  // The leading space in ` 9:00` is deliberate: times are trimmed before they are read.
  const items = [
    item('ten', '2026-03-10', '10:00'),
    item('nine', '2026-03-10', ' 9:00'),
    item('allDay', '2026-03-10', ''),
    item('tonight', '2026-03-09', '21:00'),
  ];
  expect(ids(upcoming(items, now))).toBe('tonight allDay nine ten');
  // 9 × 60 + 5 = 545; text that doesn't start with a time counts as none.
  expect([minutesOf('9:05'), minutesOf('por la tarde'), minutesOf(undefined)]).toEqual([545, -1, -1]);
});

test('bookings in progress come before coming ones, and those before finished ones', () => {
  const booking = (id: string, from: number, to: number) => ({ id, startTime: at(from), endTime: at(to) });
  const bookings = [booking('done', 8, 9), booking('late', 22, 23), booking('soon', 21, 22), booking('now', 19, 21)];
  // At 20:00 only 19–21 is in progress; of the two to come, 21:00 precedes 22:00.
  expect(ids(byUrgency(bookings as unknown as Reservation[], now.getTime()) as never)).toBe('now soon late done');
  // Follows the original order, which also shows that `byUrgency` sorted a copy.
  expect(bookings.map((each) => stateOf(each, now.getTime()))).toEqual([
    'finished',
    'upcoming',
    'upcoming',
    'inProgress',
  ]);
});
