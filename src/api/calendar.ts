import { del, get, patch, path, post, SLOW } from './client';

export type CalendarKind = 'EVENTO' | 'MANTENIMIENTO' | 'RESERVA' | 'CLASE' | 'ASAMBLEA';

export interface CalendarItem {
  /** A booking's own id for "RESERVA". */
  id: string;
  kind: CalendarKind;
  title: string;
  description?: string;
  /** An instant, or a day. */
  date: string;
  endDate?: string;
  /** "18:30"; may be empty. */
  time?: string;
  /** Null follows the building. */
  reminderOffsetsHours?: number[] | null;
  /** Written by the administration, which may change it. */
  editable?: boolean;
  /** A booking of one's own. */
  mine?: boolean;
  eventId?: string;
  assemblyId?: string;
}

type EntryType = 'EVENTO' | 'MANTENIMIENTO';

export interface CalendarFields {
  type: EntryType;
  title: string;
  date: string;
  time?: string;
  description?: string;
  /** From the largest; null for the building's own. */
  reminderOffsetsHours?: number[] | null;
}

/** A date that a notice's text mentions. */
export interface CalendarCandidate {
  type: EntryType;
  title: string;
  date: string;
  time?: string;
}

export const calendarAPI = {
  list: (query?: { from?: string; to?: string }) => get<{ items?: CalendarItem[] }>('/calendar', query),
  create: (fields: CalendarFields) => post('/calendar', fields),
  bulkCreate: (entries: CalendarCandidate[], sourceRef: string) =>
    post('/calendar/bulk', { entries, source: 'COMUNICADO', sourceRef }),
  detect: (text: string) => post<{ candidates?: CalendarCandidate[] }>('/calendar/detect', { text }, SLOW),
  update: (id: string, fields: CalendarFields) => patch(path`/calendar/${id}`, fields),
  remove: (id: string) => del(path`/calendar/${id}`),
};
