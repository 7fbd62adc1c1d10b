/*
 * Moves a frequent visitor between the stored record and the fields of the form. formOf fills the
 * fields from a record or from defaults, check returns a message or false for each field that has
 * a rule, and fieldsOf builds what is sent. The form keeps the values of a part that is switched
 * off, so check passes over them and fieldsOf leaves them out.
 */
import type { FrequentVisitor } from '@/api/frequentVisitors';
import { panamaDateKey } from '@/i18n/format';
import { text } from '@/i18n/text';
import { trimmed, type FormErrors } from '@/kit/forms/useForm';
import { slotStatus } from '../schedule';
import { buildSchedule, slotsOf, type DayRow } from './week';

export interface Form {
  name: string;
  document: string;
  phone: string;
  /** In Spanish, as it is stored. */
  relationship: string;
  note: string;
  accessType: FrequentVisitor['accessType'];
  week: DayRow[];
  expires: boolean;
  /** Stays filled in while `expires` is off. */
  lastDay: string;
}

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

export function check({ name, accessType, week, expires, lastDay }: Form): FormErrors<Form> {
  const active = week.filter(({ isEnabled }) => isEnabled);
  // Looks at enabled days alone, so a day that is off can't block the form with its times.
  const isSame = active.some((day) => slotStatus(day) === 'same');
  return {
    name: !name.trim() && text('owner:createFrequentVisitor.nameRequired'),
    week:
      accessType === 'SCHEDULED' &&
      (active.length
        ? isSame && text('owner:createFrequentVisitor.sameTimeError')
        : text('owner:createFrequentVisitor.scheduleDayRequired')),
    lastDay: expires && !lastDay && text('owner:createFrequentVisitor.validUntilRequired'),
  };
}

/**
 * Expects values that passed `check`. A permanent visitor goes out with an empty schedule even if
 * days are on in `week`, and with `expires` off a filled-in `lastDay` goes out as null.
 */
export function fieldsOf({ name, document, phone, relationship, note, accessType, week, expires, lastDay }: Form) {
  return {
    ...trimmed({ name, document, phone, relationship, note }),
    accessType,
    schedule: accessType === 'SCHEDULED' ? slotsOf(week) : [],
    validUntil: expires ? lastDay : null,
  };
}
