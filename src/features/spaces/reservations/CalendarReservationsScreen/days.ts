import type { Reservation } from '../../../../api/records';
import { idOf, recordOf } from '../../../../api/refs';
import { formatDayLabel } from '../../../../i18n/format';
import { buildMarkedDates } from '../../../../kit/calendarMarks';
import { toDateKey } from '../../../../kit/dateKey';
import { groupBy } from '../../../../kit/listRows';
import { formatUnit } from '../../../../kit/units';
import { startMs } from '../rules';

/** By the device's own calendar, like the month above them. */
const dayOf = ({ startTime }: Reservation) => toDateKey(startTime);

/** The bookings by day, each day's in the order of their start. */
export const byDay = (reservations: readonly Reservation[]) =>
  groupBy(
    [...reservations].sort((a, b) => startMs(a) - startMs(b)),
    dayOf,
  )
    .sort((a, b) => a.key.localeCompare(b.key))
    .map((day) => ({ ...day, title: formatDayLabel(day.key) }));

export function marksOf(reservations: readonly Reservation[], chosen: string) {
  const isOff = ({ status }: Reservation) => status === 'CANCELLED';
  return buildMarkedDates(
    reservations.filter((each) => !isOff(each)).map(dayOf),
    chosen,
    reservations.filter(isOff).map(dayOf),
  );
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
