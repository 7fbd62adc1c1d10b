import type { CalendarItem } from '@/api/calendar';
import type { Reservation } from '@/api/reservations';
import { panamaDateKey } from '@/i18n/format';

/** "9:05" as minutes since midnight; −1 for no time, so that it comes before every time of its day. */
export function minutesOf(time: string | undefined): number {
  const [, hours, minutes] = time?.trim().match(/^(\d{1,2}):(\d{2})/) ?? [];
  return hours === undefined ? -1 : Number(hours) * 60 + Number(minutes);
}

/** The days that an entry of the calendar covers; works can go on for a week. */
export const daysOf = ({ date, endDate }: Pick<CalendarItem, 'date' | 'endDate'>) => ({
  first: panamaDateKey(date),
  last: panamaDateKey(endDate || date),
});

/**
 * The calendar from today on, in the order in which it happens. Entries stay until their day ends, and those that began
 * earlier and go on are dated today.
 */
export function upcoming(items: CalendarItem[], now = new Date()): CalendarItem[] {
  const today = panamaDateKey(now);
  return items
    .map((item) => ({ item, ...daysOf(item) }))
    .filter(({ first, last }) => first && last >= today)
    .map(({ item, first }) => ({ item, first, day: first < today ? today : first }))
    .sort((a, b) => a.day.localeCompare(b.day) || minutesOf(a.item.time) - minutesOf(b.item.time))
    .map(({ item, first, day }) => (day === first ? item : { ...item, date: day }));
}

type BookingState = 'inProgress' | 'upcoming' | 'finished';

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
