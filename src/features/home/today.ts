import type { CalendarItem, Reservation } from '../../api/records';
import { toDateKey } from '../../kit/dateKey';

const BARE_DAY = /^\d{4}-\d{2}-\d{2}$/;

/** The day of a calendar date, as "2026-03-09". A bare day is that day: read as an instant it would be midnight in
 * London, which is still the evening before in Panama. */
export function dayOf(date: string): string {
  if (BARE_DAY.test(date)) return date;
  return Number.isNaN(Date.parse(date)) ? '' : toDateKey(date);
}

/** "9:05" as minutes since midnight; −1 for no time, so that it comes before every time of its day. */
export function minutesOf(time: string | undefined): number {
  const [, hours, minutes] = time?.trim().match(/^(\d{1,2}):(\d{2})/) ?? [];
  return hours === undefined ? -1 : Number(hours) * 60 + Number(minutes);
}

/** The calendar from today on, in the order in which it happens. What is over today stays until the day ends. */
export function upcoming(items: CalendarItem[], now = new Date()): CalendarItem[] {
  const today = toDateKey(now);
  return items
    .map((item) => ({ item, day: dayOf(item.date) }))
    .filter(({ day }) => day >= today)
    .sort((a, b) => a.day.localeCompare(b.day) || minutesOf(a.item.time) - minutesOf(b.item.time))
    .map(({ item }) => item);
}

export type BookingState = 'inProgress' | 'upcoming' | 'finished';

export function stateOf(
  { startTime, endTime }: Pick<Reservation, 'startTime' | 'endTime'>,
  now = Date.now(),
): BookingState {
  if (now < Date.parse(startTime)) return 'upcoming';
  return now <= Date.parse(endTime) ? 'inProgress' : 'finished';
}

const RANK = { inProgress: 0, upcoming: 1, finished: 2 };

/** What a guard wants to see first: the areas in use, then those about to be. */
export function byUrgency(bookings: Reservation[], now = Date.now()): Reservation[] {
  return [...bookings].sort(
    (a, b) => RANK[stateOf(a, now)] - RANK[stateOf(b, now)] || Date.parse(a.startTime) - Date.parse(b.startTime),
  );
}

/** The device's day, as the two instants that bookings are asked for. */
export function wholeDay(now = new Date()) {
  const [year, month, day] = [now.getFullYear(), now.getMonth(), now.getDate()];
  return {
    startDate: new Date(year, month, day).toISOString(),
    endDate: new Date(year, month, day, 23, 59, 59, 999).toISOString(),
  };
}
