/** @jest-environment node */
import type { ClimateConfig, ClimateSlot } from '@/api/smartHome';
import { NO_PROGRAMME } from './programmes';
import { windowAt, type Booking } from './windows';

// A Monday. Hours are Panama's.
const at = (time: string, day = '2027-03-08') => new Date(`${day}T${time}:00-05:00`).toISOString();
/**
 * Without a `climate` the choice counts as COLD, which adds 0 to the programme's temperature.
 * `more` comes last, so it can also replace the area.
 */
const booking = (start: string, end: string, more: Partial<Booking> = {}): Booking => ({
  spaceId: 'yoga',
  startTime: at(start),
  endTime: at(end),
  ...more,
});
/**
 * Day 1 is Monday, the day of all these tests, and 0 is Sunday. The 25 °C differ from the 23 of
 * the bookings, so a result shows its source.
 */
const slot = (start: string, end: string, days = [1]) => ({ days, start, end, targetTemp: 25 });
/**
 * For a booking from 09:00 to 10:00, these minutes make a window from 08:45 to 10:10.
 */
const followsBookings = { enabled: true, preMinutes: 15, postMinutes: 10, targetTemp: 23 };
const weekly = (...schedules: ClimateSlot[]) => ({ scheduleEnabled: true, schedules });

/**
 * Reduces the window to its kind, temperature and end, or undefined if there is none.
 * `NO_PROGRAMME` fills the gaps, so bookings and schedule each count only if `config` enables
 * them.
 */
const hold = (
  time: string,
  config: Partial<ClimateConfig>,
  bookings: Booking[] = [],
  run?: { targetTemp: number; until: string },
) => {
  const window = windowAt({
    now: at(time),
    today: '2027-03-08',
    config: { ...NO_PROGRAMME, ...config },
    bookings,
    run,
  });
  return window && [window.kind, window.targetTemp, window.until];
};

const morning = booking('09:00', '10:00');
/** Two reservations of the same slot: only the choice (`climate`) of the earlier one counts. */
const sharedBy = (climate: string, later?: string): Booking[] => [
  { ...morning, climate: later, createdAt: '2027-03-02' },
  { ...morning, climate, createdAt: '2027-03-01' },
];
// Each row has a name, the time, the bookings and the expected window. VERY_COLD gives 23 - 2 =
// 21. OFF gives no temperature and no lag, so it ends at 10:00. In the shared slots at 08:50 and
// 10:05, the later booking has no choice and would switch to 23 °C if it counted by itself; both
// are mapped to the earlier one's OFF instead.
test.each([
  ['before the lead', '08:44', [morning], undefined],
  ['within the lead', '08:45', [morning], ['reservation', 23, at('10:10')]],
  ['until the lag is over', '10:09', [morning], ['reservation', 23, at('10:10')]],
  ['afterwards', '10:10', [morning], undefined],
  ['very cold', '09:30', [{ ...morning, climate: 'VERY_COLD' }], ['reservation', 21, at('10:10')]],
  ['less cold', '09:30', [{ ...morning, climate: 'LESS_COLD' }], ['reservation', 25, at('10:10')]],
  ['off, as the booker chose', '09:30', [{ ...morning, climate: 'OFF' }], ['reservation', null, at('10:00')]],
  ['not switched on ahead for nothing', '08:50', [{ ...morning, climate: 'OFF' }], undefined],
  ['as whoever opened the slot chose', '09:30', sharedBy('VERY_COLD', 'OFF'), ['reservation', 21, at('10:10')]],
  ['as they chose before it, too', '08:50', sharedBy('OFF'), undefined],
  ['as they chose after it, too', '10:05', sharedBy('OFF'), undefined],
  [
    'for the nearest of those that come',
    '08:50',
    [{ ...booking('09:05', '10:00'), climate: 'VERY_COLD' }, morning],
    ['reservation', 23, at('10:10')],
  ],
  [
    'one of two areas wants none',
    '09:30',
    [{ ...morning, climate: 'OFF' }, booking('09:00', '11:00', { spaceId: 'gym' })],
    ['reservation', 23, at('11:10')],
  ],
])('follows the bookings: %s', (_, time, bookings, expected) => {
  expect(hold(time, followsBookings, bookings)).toEqual(expected);
});

test('follows the weekly schedule, also past midnight', () => {
  // The first slot begins on Sunday and ends on Monday, since its end isn't after its start. At
  // 01:59 it is found by trying yesterday; on Monday at 22:30 it doesn't apply, as Monday isn't
  // among its days.
  const night = weekly(slot('22:00', '02:00', [0]), slot('08:00', '18:00'));
  expect(hold('01:59', night)).toEqual(['schedule', 25, at('02:00')]);
  expect(hold('02:00', night)).toBeUndefined();
  expect(hold('08:00', night)).toEqual(['schedule', 25, at('18:00')]);
  expect(hold('22:30', night)).toBeUndefined();
  expect(hold('08:00', { ...night, scheduleEnabled: false })).toBeUndefined();
});

test('a reservation has priority over a run, and a run over the schedule', () => {
  const config = { ...followsBookings, ...weekly(slot('08:00', '18:00')) };
  // At 08:50 the booking is only in its lead, which ranks below a run; from 09:00 it is current
  // and wins. The run's end is exclusive, so at 09:30 the schedule takes over. With `enabled`
  // false the bookings are ignored altogether.
  const run = { targetTemp: 20, until: at('09:30') };
  expect(hold('08:50', config, [morning], run)).toEqual(['manual', 20, at('09:30')]);
  expect(hold('09:00', config, [morning], run)).toEqual(['reservation', 23, at('10:10')]);
  expect(hold('09:30', config, [], run)).toEqual(['schedule', 25, at('18:00')]);
  expect(hold('09:15', { ...config, enabled: false }, [morning], run)).toEqual(['manual', 20, at('09:30')]);
});
