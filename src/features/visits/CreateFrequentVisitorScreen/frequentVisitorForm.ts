import type { FrequentVisitor } from '../../../api/frequentVisitors';
import { panamaDateKey } from '../../../i18n/format';
import type { TextKey } from '../../../i18n/text';
import { slotStatus } from '../schedule';
import { buildSchedule, slotsOf, type DayRow } from './week';

export interface Form {
  name: string;
  document: string;
  phone: string;
  /** The stored label. */
  relationship: string;
  note: string;
  accessType: FrequentVisitor['accessType'];
  week: DayRow[];
  expires: boolean;
  /** Kept while the switch is off. */
  lastDay: string;
}
export type Errors = Partial<Record<'name' | 'schedule' | 'lastDay', TextKey<'owner'>>>;

export const formOf = (visitor?: FrequentVisitor): Form => ({
  name: visitor?.name ?? '',
  document: visitor?.document ?? '',
  phone: visitor?.phone ?? '',
  relationship: visitor?.relationship ?? '',
  note: visitor?.note ?? '',
  accessType: visitor?.accessType ?? 'PERMANENT',
  week: buildSchedule(visitor),
  expires: !!visitor?.validUntil,
  lastDay: visitor?.validUntil ? panamaDateKey(visitor.validUntil) : '',
});

/** Errors in the order in which the form shows their fields. */
export function validate({ name, accessType, week, expires, lastDay }: Form): Errors {
  const errors: Errors = {};
  const active = week.filter(({ isEnabled }) => isEnabled);
  if (!name.trim()) errors.name = 'createFrequentVisitor.nameRequired';
  if (accessType === 'SCHEDULED') {
    if (!active.length) errors.schedule = 'createFrequentVisitor.scheduleDayRequired';
    else if (active.some((day) => slotStatus(day) === 'same')) errors.schedule = 'createFrequentVisitor.sameTimeError';
  }
  if (expires && !lastDay) errors.lastDay = 'createFrequentVisitor.validUntilRequired';
  return errors;
}

export function fieldsOf({ name, document, phone, relationship, note, accessType, week, expires, lastDay }: Form) {
  return {
    name: name.trim(),
    document: document.trim(),
    phone: phone.trim(),
    relationship,
    note: note.trim(),
    accessType,
    schedule: accessType === 'SCHEDULED' ? slotsOf(week) : [],
    validUntil: expires ? lastDay : null,
  };
}
