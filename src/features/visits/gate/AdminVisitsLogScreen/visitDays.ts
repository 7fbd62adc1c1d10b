import type { Visit } from '../../../../api/records';
import { toDateKey } from '../../../../kit/dateKey';

export const NO_DATE = '—';

export const dayOf = ({ expectedDate }: Visit) => (expectedDate ? toDateKey(expectedDate) : '');

const timeOf = ({ expectedDate }: Visit) => Date.parse(expectedDate) || 0;
const earliestFirst = (visits: Visit[]) => visits.sort((a, b) => timeOf(a) - timeOf(b));

export const visitsOf = (visits: Visit[], day: string) => earliestFirst(visits.filter((visit) => dayOf(visit) === day));

/** The latest day first; before it, what has no date. */
export function groupByDay(visits: Visit[]): { key: string; data: Visit[] }[] {
  const days = new Map<string, Visit[]>();
  for (const visit of visits) {
    const key = dayOf(visit) || NO_DATE;
    const day = days.get(key);
    if (day) day.push(visit);
    else days.set(key, [visit]);
  }
  return [...days].sort(([a], [b]) => (a < b ? 1 : -1)).map(([key, data]) => ({ key, data: earliestFirst(data) }));
}
