import type { ClimateConfig } from '@/api/smartHome';
import { addDays, instantAt, later, weekdayOf } from '../../domain';

/** What an air conditioner should currently do, and why. Without a temperature it stays off. */
export interface Window {
  kind: 'reservation' | 'schedule' | 'manual';
  targetTemp: number | null;
  until: string;
}

/** A confirmed reservation of an area, with the chosen temperature (`climate`). */
export interface Booking {
  spaceId: string;
  startTime: string;
  endTime: string;
  createdAt?: string;
  climate?: string;
}

/** The difference of each choice to the programme's temperature, in °C. */
const CHOICES: Record<string, number> = { VERY_COLD: -2, COLD: 0, LESS_COLD: 2 };
const isNow = (now: string, { startTime, endTime }: Pick<Booking, 'startTime' | 'endTime'>) =>
  startTime <= now && now < endTime;

/** The current reservations; of several in the same area, only the one that was made first. */
export const bookedNow = <B extends Booking>(now: string, bookings: readonly B[]) =>
  bookings
    .filter((each) => isNow(now, each))
    .sort((a, b) => (a.createdAt ?? '').localeCompare(b.createdAt ?? ''))
    .filter(({ spaceId }, at, all) => all.findIndex((each) => each.spaceId === spaceId) === at);

function slotNow(now: string, today: string, { scheduleEnabled, schedules = [] }: ClimateConfig): Window | undefined {
  if (!scheduleEnabled) return undefined;
  // One that began yesterday may go on past midnight.
  for (const day of [today, addDays(today, -1)]) {
    for (const { days, start, end, targetTemp } of schedules) {
      const startTime = instantAt(day, start);
      const endTime = instantAt(end > start ? day : addDays(day, 1), end);
      if (days.includes(weekdayOf(day)) && isNow(now, { startTime, endTime })) {
        return { kind: 'schedule', targetTemp, until: endTime };
      }
    }
  }
  return undefined;
}

interface Known {
  now: string;
  /** The day in Panama. */
  today: string;
  config: ClimateConfig;
  /** The reservations of the areas that it serves. */
  bookings: readonly Booking[];
  run?: { targetTemp: number; until: string };
}

/**
 * What an air conditioner should do at a moment. In order of priority: a current reservation, a run that somebody
 * started, the minutes before or after a reservation, the weekly schedule.
 */
export function windowAt({ now, today, config, bookings, run }: Known): Window | undefined {
  const { enabled, preMinutes, postMinutes, targetTemp } = config;
  const asChosen = ({ climate = 'COLD', endTime }: Booking): Window => ({
    kind: 'reservation',
    targetTemp: climate in CHOICES ? Math.min(30, Math.max(16, targetTemp + CHOICES[climate])) : null,
    until: later(endTime, climate in CHOICES ? postMinutes : 0),
  });

  const booked = enabled ? bookedNow(now, bookings).map(asChosen) : [];
  if (booked.length) return booked.find((each) => each.targetTemp !== null) ?? booked[0];
  if (run && now < run.until) return { kind: 'manual', ...run };
  if (!enabled) return slotNow(now, today, config);

  // Before and after a shared slot, the choice of whoever booked it first counts, as it does during the slot.
  const chosenAt = (instant: string, { spaceId }: Booking) =>
    bookedNow(instant, bookings).find((each) => each.spaceId === spaceId)!;
  const next = bookings
    .filter(({ startTime }) => isNow(now, { startTime: later(startTime, -preMinutes), endTime: startTime }))
    .sort((a, b) => a.startTime.localeCompare(b.startTime))
    .map((each) => chosenAt(each.startTime, each));
  const last = bookings
    .filter(({ endTime }) => isNow(now, { startTime: endTime, endTime: later(endTime, postMinutes) }))
    .sort((a, b) => b.endTime.localeCompare(a.endTime))
    .map((each) => chosenAt(later(each.endTime, -1), each));
  const near = [...next, ...last].find(({ climate }) => climate !== 'OFF');
  return near ? asChosen(near) : slotNow(now, today, config);
}
