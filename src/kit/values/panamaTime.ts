import { panamaDateKey, parseDate, type DateInput } from '@/i18n/format';

/**
 * The instant of a day ("2027-03-10") and a time ("19:30") in Panama, wherever the phone is; null when there is no such
 * moment.
 */
export function panamaToISO(day: string, time: string): string | null {
  const moment = new Date(`${day}T${time}:00-05:00`);
  return Number.isNaN(moment.getTime()) ? null : moment.toISOString();
}

/** An instant's time of day in Panama, as fields hold it: "19:30". */
export const panamaHHMM = (moment: DateInput): string =>
  new Date((parseDate(moment) ?? new Date()).getTime() - 5 * 3_600_000).toISOString().slice(11, 16);

/** The first and last moment of this many days in Panama from today on, for requests. */
export function panamaDays(count: number, now: DateInput = new Date()) {
  const start = Date.parse(`${panamaDateKey(now)}T00:00:00-05:00`);
  return { startDate: new Date(start).toISOString(), endDate: new Date(start + count * 86_400_000 - 1).toISOString() };
}
