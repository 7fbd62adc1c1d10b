/*
 * Assigns visits to calendar days and orders them, for the calendar's single day and for the list
 * of all days.
 */
import type { Visit } from '@/api/visits';
import { groupBy } from '@/kit/lists/listRows';
import { toDateKey } from '@/kit/values/dateKey';

/**
 * The descending sort puts this key first because the long dash ranks above the digits; a plain
 * hyphen would rank below them and come last.
 */
export const NO_DATE = '—';

export const dayOf = ({ expectedDate }: Visit) => (expectedDate ? toDateKey(expectedDate) : '');

const timeOf = ({ expectedDate }: Visit) => Date.parse(expectedDate) || 0;
/**
 * Sorts in place, so callers must pass an array of their own: one passes the result of filter, the
 * other a copy.
 */
const earliestFirst = (visits: Visit[]) => visits.sort((a, b) => timeOf(a) - timeOf(b));

export const visitsOf = (visits: Visit[], day: string) => earliestFirst(visits.filter((visit) => dayOf(visit) === day));

/** Visits without a date come first, then the latest day. */
export const groupByDay = (visits: Visit[]) =>
  groupBy(earliestFirst([...visits]), (visit) => dayOf(visit) || NO_DATE).sort((a, b) => (a.key < b.key ? 1 : -1));
