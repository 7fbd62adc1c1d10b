import { timeNow } from '@/api/client';

/** A phone's clock may be that far ahead of the server's. */
const CLOCKS_DIFFER_BY = 5 * 60_000;

/** The moment of a day ("2026-05-03") and a time ("7:05") by the device's clock; nothing when there is no such moment. */
export function buildOccurredAt(day: string, time: string): Date | null {
  const date = /^(\d{4})-(\d{2})-(\d{2})$/.exec(day);
  const clock = /^(\d{1,2}):(\d{2})$/.exec(time);
  if (!date || !clock || +clock[1] > 23 || +clock[2] > 59) return null;
  const [year, month, dayOfMonth] = date.slice(1).map(Number);
  const moment = new Date(year, month - 1, dayOfMonth, +clock[1], +clock[2]);
  const exists = moment.getMonth() === month - 1 && moment.getDate() === dayOfMonth; // February 30 rolls into March
  return exists ? moment : null;
}

export function validateOccurredAt(day: string, time: string, now = timeNow()): 'invalid' | 'future' | null {
  const moment = buildOccurredAt(day, time);
  if (!moment) return 'invalid';
  return moment.getTime() - now > CLOCKS_DIFFER_BY ? 'future' : null;
}
