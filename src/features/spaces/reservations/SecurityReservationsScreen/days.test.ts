/*
 * Checks the range of days that the guards see, the phase of a booking at its edges and the order
 * of the list. The tests hand in their own `now` and write times with Panama's offset, so the
 * machine's clock and time zone play no part.
 */
import type { Reservation } from '@/api/reservations';
import { getReservationPhase, getReservationsRange, groupReservations } from './days';

/**
 * `from` and `to` hold a day and a time of December 2026: "17T10:00" becomes
 * 2026-12-17T10:00:00-05:00.
 */
const booking = (id: string, from: string, to: string, more: Partial<Reservation> = {}): Reservation => ({
  _id: id,
  spaceId: 's',
  status: 'ACTIVE',
  startTime: `2026-12-${from}:00-05:00`,
  endTime: `2026-12-${to}:00-05:00`,
  ...more,
});

// 23:30 on the 17th in Panama is already 04:30 on the 18th in UTC, yet the range must begin with
// the 17th. It ends a millisecond before Panama's midnight of the 25th.
test('a guard sees eight days of Panama, also late in the evening', () => {
  expect(getReservationsRange(new Date('2026-12-17T23:30:00-05:00'))).toEqual({
    startDate: '2026-12-17T05:00:00.000Z',
    endDate: '2026-12-25T04:59:59.999Z',
  });
});

test.each([
  ['10:00:00.000', 'IN_PROGRESS'],
  ['11:00:00.000', 'IN_PROGRESS'],
  ['11:00:00.001', 'FINISHED'],
  ['09:59:59.999', 'UPCOMING'],
])('from ten to eleven, at %s', (time, phase) => {
  const now = new Date(`2026-12-17T${time}-05:00`);
  expect(getReservationPhase(booking('a', '17T10:00', '17T11:00'), now)).toBe(phase);
  expect(getReservationPhase(booking('a', '17T10:00', '17T11:00', { status: 'CANCELLED' }), now)).toBe('CANCELLED');
  // An empty end parses to NaN, and comparisons with NaN are false, so neither "in progress" nor
  // "finished" can apply.
  expect(getReservationPhase(booking('a', '17T10:00', '', { endTime: '' }), now)).toBe('UPCOMING');
});

// At 14:30 the morning's booking starts first but is over, so it goes last. The late one runs into
// the 22nd and is filed under the day it starts, which in UTC would be the 22nd as well.
test('areas in use come first, then those to come, then those that are free again', () => {
  const days = groupReservations(
    [
      booking('late', '21T23:30', '22T01:00'),
      booking('morning', '17T08:00', '17T09:00'),
      booking('afternoon', '17T16:00', '17T17:00'),
      booking('now', '17T14:00', '17T15:00'),
    ],
    new Date('2026-12-17T14:30:00-05:00'),
  );
  expect(days.map(({ date, label, reservations }) => [date, label, reservations.map(({ _id }) => _id)])).toEqual([
    ['2026-12-17', 'Hoy, jue 17 dic', ['now', 'afternoon', 'morning']],
    ['2026-12-21', 'lun 21 dic', ['late']],
  ]);
});
