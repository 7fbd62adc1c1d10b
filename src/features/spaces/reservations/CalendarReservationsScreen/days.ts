import { idOf, recordOf } from '@/api/refs';
import type { Reservation } from '@/api/reservations';
import { groupBy } from '@/kit/lists/listRows';
import { buildMarkedDates } from '@/kit/values/calendarMarks';
import { toDateKey } from '@/kit/values/dateKey';
import { formatUnit } from '@/kit/values/units';
import { startMs } from '../rules';

interface Day {
  key: string;
  data: Reservation[];
}

/** The bookings by day and start. Days are those of the device's calendar, as in the month above them. */
export const byDay = (reservations: readonly Reservation[]): Day[] =>
  groupBy(reservations, ({ startTime }) => toDateKey(startTime))
    .sort((a, b) => (a.key < b.key ? -1 : 1))
    .map(({ key, data }) => ({ key, data: data.sort((a, b) => startMs(a) - startMs(b)) }));

const WEEK = 7;

/** The days from today on, and seven more for each press of "earlier days". A short list is shown whole. */
export function recent(days: readonly Day[], presses: number, today = toDateKey()): readonly Day[] {
  if (days.length <= 2 * WEEK) return days;
  const next = days.findIndex(({ key }) => key >= today);
  const first = next < 0 ? days.length - WEEK : next;
  return days.slice(Math.max(0, first - presses * WEEK));
}

/** Whether all bookings of a day were cancelled. */
export const isOff = ({ data }: Day) => data.every(({ status }) => status === 'CANCELLED');

/** The dots of the month, red on such days. */
export function marksOf(days: readonly Day[], chosen: string) {
  const keysOf = (some: readonly Day[]) => some.map(({ key }) => key);
  return buildMarkedDates(keysOf(days.filter((day) => !isOff(day))), chosen, keysOf(days.filter(isOff)));
}

/** Whose booking it is: a unit's, or the administration's own. */
export function reservationUnitText(
  { forAdministration, unitId }: Pick<Reservation, 'forAdministration' | 'unitId'>,
  administration: string,
): string {
  if (forAdministration) return administration;
  return formatUnit(recordOf(unitId)) || '—';
}

export const isSamePerson = (one: Reservation['userId'], other: Reservation['userId']) =>
  !!idOf(one) && idOf(one) === idOf(other);
