/*
 * Translates between a calendar entry and the values of its form. `formOf` fills the form from a
 * stored entry, or with defaults for a new one, and `fieldsOf` turns it back into what the API
 * takes. Null reminders mean the building's hours; an array, even an empty one, means the entry's
 * own.
 */
import type { CalendarFields, CalendarItem } from '@/api/calendar';
import { panamaDateKey } from '@/i18n/format';
import type { Translate } from '@/i18n/text';

export const reminderLabel = (hours: number, t: Translate<'calendar'>) =>
  hours ? t('edit.reminderHours', { count: hours }) : t('edit.reminderAtTime');

export interface EntryForm {
  type: CalendarFields['type'];
  title: string;
  date: string;
  time: string;
  description: string;
  followsBuilding: boolean;
  /** Null until somebody chooses: until then the building's hours count, which may load after the form has opened. */
  hours: number[] | null;
}

export const formOf = (entry?: CalendarItem): EntryForm => ({
  type: entry?.kind === 'MANTENIMIENTO' ? 'MANTENIMIENTO' : 'EVENTO',
  title: entry?.title ?? '',
  date: panamaDateKey(entry?.date),
  time: entry?.time ?? '',
  description: entry?.description ?? '',
  followsBuilding: !Array.isArray(entry?.reminderOffsetsHours),
  hours: entry?.reminderOffsetsHours ?? null,
});

/**
 * With the switch off and `hours` still null, the building's list becomes the entry's own: [2, 24]
 * goes out as [24, 2]. `sort` works in place, hence the copy.
 */
export const fieldsOf = ({ followsBuilding, hours, ...form }: EntryForm, ofBuilding: number[]): CalendarFields => ({
  type: form.type,
  title: form.title.trim(),
  date: form.date,
  time: form.time.trim(),
  description: form.description.trim(),
  reminderOffsetsHours: followsBuilding ? null : [...(hours ?? ofBuilding)].sort((a, b) => b - a),
});
