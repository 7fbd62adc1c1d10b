import type { Assembly } from '@/api/assembly';
import { panamaDateKey } from '@/i18n/format';
import { panamaHHMM, panamaToISO } from '@/kit/values/panamaTime';

const HOUR = 3_600_000;
/** The second call has to be held within this time after the first. */
const WINDOW = 240 * HOUR;

/** What the form begins with: an hour after the first call. */
export function usualSecondCall({ scheduledDate }: Assembly, now = Date.now()) {
  const moment = (scheduledDate ? Date.parse(scheduledDate) : now) + HOUR;
  return { day: panamaDateKey(moment), time: panamaHHMM(moment) };
}

/** The first and the last day that a second call can have. */
export function secondCallDays({ scheduledDate }: Assembly) {
  if (!scheduledDate) return {};
  return { minDate: panamaDateKey(scheduledDate), maxDate: panamaDateKey(Date.parse(scheduledDate) + WINDOW) };
}

/** The chosen moment as it is sent, or null where a second call can't be held then. */
export function secondCallAt({ scheduledDate }: Assembly, day: string, time: string): string | null {
  const moment = panamaToISO(day, time);
  const later = Date.parse(moment ?? '') - Date.parse(scheduledDate ?? '');
  return later >= 0 && later <= WINDOW ? moment : null;
}
