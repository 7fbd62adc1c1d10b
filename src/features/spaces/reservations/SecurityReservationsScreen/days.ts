import type { Reservation } from '@/api/reservations';
import { formatDayLabel, panamaDateKey } from '@/i18n/format';
import { groupBy } from '@/kit/lists/listRows';
import { panamaDays } from '@/kit/values/panamaTime';

type Phase = 'IN_PROGRESS' | 'UPCOMING' | 'FINISHED' | 'CANCELLED';
const RANK: Record<Phase, number> = { IN_PROGRESS: 0, UPCOMING: 1, FINISHED: 2, CANCELLED: 3 };

interface DayGroup {
  date: string;
  label: string;
  reservations: Reservation[];
}

/** From today's midnight in Panama to the end of the seventh day after, whatever the device's time zone. */
export const getReservationsRange = (now = new Date()) => panamaDays(8, now);

/** For the guards, a booking is still under way at its very end. */
export function getReservationPhase(
  { status, startTime, endTime }: Pick<Reservation, 'status' | 'startTime' | 'endTime'>,
  now = new Date(),
): Phase {
  const moment = now.getTime();
  if (status === 'CANCELLED') return 'CANCELLED';
  if (Date.parse(startTime) <= moment && Date.parse(endTime) >= moment) return 'IN_PROGRESS';
  return Date.parse(endTime) < moment ? 'FINISHED' : 'UPCOMING';
}

/** By day; within one, the areas in use first and those that are free again last. */
export function groupReservations(reservations: readonly Reservation[], now = new Date()): DayGroup[] {
  const rank = (each: Reservation) => RANK[getReservationPhase(each, now)];
  return groupBy(reservations, ({ startTime }) => panamaDateKey(startTime))
    .sort((a, b) => a.key.localeCompare(b.key))
    .map(({ key: date, data }) => ({
      date,
      label: formatDayLabel(date, { now }),
      reservations: data.sort((a, b) => rank(a) - rank(b) || Date.parse(a.startTime) - Date.parse(b.startTime)),
    }));
}
