/*
 * Pins down the rules on phases, on the status shown, on what a person may do with a booking and
 * on the number of people. Cases that depend on time are built in hours from the fixed `NOW`,
 * which is also handed to the rules in place of the real clock. The tables give the entry first
 * and the expected results after it.
 */
import type { ReservationStatus } from '@/api/enums';
import {
  canCancel,
  canEditParticipants,
  getDisplayStatus,
  getPhase,
  isLateCancel,
  validateSpots,
  type ReservationEntry,
} from './rules';

const NOW = Date.parse('2027-03-01T15:00:00Z');
/**
 * `at(1)` is 16:00 UTC and `at(-1)` is 14:00 on the same day.
 */
const at = (hours: number) => new Date(NOW + hours * 3_600_000).toISOString();
/**
 * An hour left out becomes an empty string, which the rules read as a missing time. By default the
 * booking is active and shared, in an area with a deadline of 24 hours.
 */
const booking = (from?: number, to?: number, more: Partial<ReservationEntry> = {}): ReservationEntry => ({
  _id: 'a',
  spaceId: { _id: 's', name: 'Terraza', cancellationCutoffHours: 24 },
  startTime: from === undefined ? '' : at(from),
  endTime: to === undefined ? '' : at(to),
  status: 'ACTIVE',
  exclusive: false,
  ...more,
});

// After the entry come its phase, the status shown and the actions offered. A booking is over at
// its very end, unlike for the guards, and one without an end takes its start as the end, so it is
// over as soon as it begins. A pending one whose time has gone is finished but still shown as
// "PENDING".
test.each<[string, ReservationEntry, string, string, string]>([
  ['without any time', booking(), 'upcoming', 'ACTIVE', 'cancel, participants'],
  ['before its start', booking(1, 2), 'upcoming', 'ACTIVE', 'cancel, participants'],
  ['at its very start', booking(0, 1), 'inProgress', 'IN_PROGRESS', ''],
  ['at its very end', booking(-1, 0), 'finished', 'FINISHED', ''],
  ['begun, without an end', booking(0), 'finished', 'FINISHED', ''],
  ['exclusive', booking(1, 2, { exclusive: true }), 'upcoming', 'ACTIVE', 'cancel'],
  ['the own open event', booking(1, 2, { isOpenEvent: true }), 'upcoming', 'ACTIVE', 'cancel'],
  ['a neighbour’s class', booking(0, 1, { isOpenEvent: true, __enrolledClass: true }), 'inProgress', 'IN_PROGRESS', ''],
  ['a neighbour’s class to come', booking(1, 2, { __enrolledClass: true }), 'upcoming', 'ACTIVE', ''],
  ['awaiting approval', booking(1, 2, { status: 'PENDING' }), 'upcoming', 'PENDING', 'cancel'],
  ['awaiting approval for too long', booking(-2, -1, { status: 'PENDING' }), 'finished', 'PENDING', ''],
  ...(['CANCELLED', 'REJECTED', 'COMPLETED'] as ReservationStatus[]).map(
    (status): [string, ReservationEntry, string, string, string] => [
      status,
      booking(1, 2, { status }),
      'finished',
      status,
      '',
    ],
  ),
])('a booking %s', (_, entry, phase, status, actions) => {
  expect([getPhase(entry, NOW), getDisplayStatus(entry, NOW)]).toEqual([phase, status]);
  // A rule that says no leaves `false` in the array, and the filter drops it; an empty text
  // therefore means that nothing is offered.
  const offered = [canCancel(entry, NOW) && 'cancel', canEditParticipants(entry, NOW) && 'participants'];
  expect(offered.filter(Boolean).join(', ')).toBe(actions);
});

// With 24 hours to go the deadline is `NOW` itself, which is still in time. With 23.99 hours it
// passed 36 seconds ago. An area known by its id alone has no deadline to read, so the start
// itself counts as one.
test.each<[string, ReservationEntry, boolean]>([
  ['at the cut-off itself', booking(24, 25), false],
  ['just after it', booking(23.99, 25), true],
  ['awaiting approval', booking(1, 2, { status: 'PENDING' }), false],
  ['in an area known by its id alone', booking(1, 2, { spaceId: 's' }), false],
  ['without a readable start', booking(undefined, 2), false],
])('a cancellation %s', (_, entry, late) => expect(isLateCancel(entry, NOW)).toBe(late));

// A `max` of undefined or 0 sets no limit. Spaces around the number and leading zeros are
// accepted, but "1.5" is refused as a whole rather than cut to 1.
test.each([
  ['007', 8, 7],
  [' 8 ', 8, 8],
  ['999', undefined, 999],
  ['999', 0, 999],
  ['12', 8, 'list.editParticipants.overCapacity'],
  ['0', 8, 'list.editParticipants.invalidNumber'],
  ['', 8, 'list.editParticipants.invalidNumber'],
  ['1.5', 8, 'list.editParticipants.invalidNumber'],
])('%j people where %s fit', (typed, max, result) => {
  // A result has either a value or an error key, so `??` yields whichever is there.
  const { value, errorKey } = validateSpots(typed, max);
  expect(value ?? errorKey).toBe(result);
});
