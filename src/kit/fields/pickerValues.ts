import { timeNow } from '@/api/client';
import { toDateKey } from '../values/dateKey';

/** A day limit as a day key: an instant counts by the date written in it. */
export function limitKey(limit?: string | Date | null): string | undefined {
  if (limit === undefined || limit === null) return undefined;
  return typeof limit === 'string' ? limit.slice(0, 10) : toDateKey(limit);
}

/** The day's midnight on this device; nothing for a text that holds no day. */
export function dayOf(key?: string): Date | undefined {
  const [year, month, day] = (key ?? '').split('-').map(Number);
  return year && month && day ? new Date(year, month - 1, day) : undefined;
}

/** Today at that time; nothing for a text that holds no time. */
export function timeOf(time?: string): Date | undefined {
  if (!time?.includes(':')) return undefined;
  const [hours, minutes] = time.split(':').map(Number);
  return Number.isFinite(hours) && Number.isFinite(minutes)
    ? new Date(new Date().setHours(hours, minutes, 0, 0))
    : undefined;
}

/** "07:05", by the device's clock. */
export const toHHMM = (moment: Date) =>
  [moment.getHours(), moment.getMinutes()].map((part) => String(part).padStart(2, '0')).join(':');

export const nowHHMM = () => toHHMM(new Date(timeNow()));

/** Where a date picker starts: on its value or today, moved into the limits. */
export function startDay(value: string, min?: Date, max?: Date): Date {
  const day = dayOf(value) ?? new Date();
  if (min && day < min) return min;
  if (max && day > max) return max;
  return day;
}
