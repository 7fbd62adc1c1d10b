import type { ClimateConfig } from '@/api/smartHome';
import { addDays, instantAt, later, weekdayOf } from '../../domain';

/** What an air conditioner has to do for now. Without a temperature it stays off. */
export interface Window {
  kind: 'reservation' | 'schedule' | 'manual';
  targetTemp: number | null;
  /** When it ends. */
  until: string;
}

/** A confirmed booking of an area, with what its booker chose. */
export interface Booking {
  spaceId: string;
  startTime: string;
  endTime: string;
  createdAt?: string;
  climate?: string;
}

/** So much warmer than the programme's temperature. */
const CHOICES: Record<string, number> = { VERY_COLD: -2, COLD: 0, LESS_COLD: 2 };
const isNow = (now: string, { startTime, endTime }: Pick<Booking, 'startTime' | 'endTime'>) =>
  startTime <= now && now < endTime;

/** The bookings under way; of several in one area, the one that was made first. */
export const bookedNow = <B extends Booking>(now: string, bookings: readonly B[]) =>
  bookings
    .filter((each) => isNow(now, each))
    .sort((a, b) => (a.createdAt ?? '').localeCompare(b.createdAt ?? ''))
    .filter(({ spaceId }, at, all) => all.findIndex((each) => each.spaceId === spaceId) === at);

function slotNow(now: string, today: string, { scheduleEnabled, schedules = [] }: ClimateConfig): Window | undefined {
  if (!scheduleEnabled) return undefined;
  // One that began yesterday may still run.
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
  /** Of the areas that it serves. */
  bookings: readonly Booking[];
  run?: { targetTemp: number; until: string };
}

/**
 * What holds at a moment: a booking under way; else what somebody has switched on for a while; else the time just before
 * or after a booking; else a slot of the week.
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

  // Just before a booking and after it: as it will be, or was, with whoever has opened a shared slot.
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
