import type { IncidentLogEntry } from '@/api/incidentLog';
import { formatDayLabel } from '@/i18n/format';
import { groupBy, type Section } from '@/kit/lists/listRows';
import { toDateKey } from '@/kit/values/dateKey';

/** The latest day first; within a day, the order in which the server sent them. */
export const groupIncidentsByDay = (entries: readonly IncidentLogEntry[]): Section<IncidentLogEntry>[] =>
  groupBy(entries, ({ occurredAt }) => toDateKey(occurredAt))
    .sort((a, b) => (a.key < b.key ? 1 : -1))
    .map((day) => ({ ...day, title: formatDayLabel(day.key) }));
