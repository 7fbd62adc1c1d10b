/*
 * Checks the pure helpers that group bookings by day, mark the month, shorten the list and name
 * the unit. Bookings are built from short strings, so each case shows just what matters to it.
 */
import type { Reservation } from '@/api/reservations';
import { COLORS } from '@/config/theme';
import { byDay, marksOf, recent, reservationUnitText } from './days';

/**
 * '02T09:00' becomes 2026-12-02T09:00:00-05:00. The offset is fixed but the day keys follow the
 * device's calendar, so the cases use daytime hours: 16:00 here is 21:00 in UTC, still the same
 * date.
 */
const booking = (_id: string, startTime: string, status: Reservation['status'] = 'ACTIVE'): Reservation => ({
  _id,
  spaceId: 's',
  status,
  startTime: `2026-12-${startTime}:00-05:00`,
  endTime: '',
});

// The input is out of order both by day and by hour, and the ids spell "abc" once sorted. Day 2
// has one cancelled booking among three and so keeps the normal colour.
test('days and their bookings are sorted; a day has a red dot only where all its bookings were cancelled', () => {
  const days = byDay([
    booking('d', '10T09:00', 'CANCELLED'),
    booking('b', '02T15:00'),
    booking('c', '02T16:00', 'CANCELLED'),
    booking('a', '02T09:00'),
  ]);
  expect(days.map(({ key, data }) => [key, data.map(({ _id }) => _id).join('')])).toEqual([
    ['2026-12-02', 'abc'],
    ['2026-12-10', 'd'],
  ]);
  const marks = marksOf(days, '2026-12-11');
  expect(marks).toMatchObject({
    '2026-12-02': { dotColor: COLORS.accent },
    '2026-12-10': { dotColor: COLORS.danger },
    '2026-12-11': { selected: true },
  });
  // A chosen day without bookings is selected but gets no dot.
  expect(marks['2026-12-11'].marked).toBeUndefined();
});

// The last number is the day of December, counted from 1, on which the list must begin. With today
// the 10th at index 9, one press gives 9 - 7 = 2, the 3rd; two give -5, which is held at 0, the
// 1st. With nothing to come, 20 - 7 = 13 gives the 14th.
test.each([
  ['begins with today', 20, '2026-12-10', 0, 10],
  ['goes back seven days at each press', 20, '2026-12-10', 1, 3],
  ['ends with its first day', 20, '2026-12-10', 2, 1],
  ['shows the last days when nothing is to come', 20, '2027-01-01', 0, 14],
  ['is whole when it is short', 14, '2026-12-10', 0, 1],
])('the list %s', (_, count, today, presses, first) => {
  const days = byDay(
    Array.from({ length: count }, (_, at) => booking('a', `${String(at + 1).padStart(2, '0')}T09:00`)),
  );
  expect(recent(days, presses, today)).toEqual(days.slice(first - 1));
});

// A bare id such as 'u' carries no unit details and so gives the dash, while forAdministration
// wins even when a unit is set.
test.each([
  [{ forAdministration: true, unitId: 'u' }, 'Administración'],
  [{ unitId: { _id: 'u', number: '5B', floor: '5', tower: 'A' } }, 'Torre A · Piso 5 · 5B'],
  [{ unitId: { _id: 'u', fullName: ' Local 3 ' } }, 'Local 3'],
  [{ unitId: 'u' }, '—'],
  [{}, '—'],
])('the unit of %j', (reservation, text) =>
  expect(reservationUnitText(reservation as Reservation, 'Administración')).toBe(text),
);
