import type { Space, SpaceFields } from '@/api/spaces';
import type { Translate } from '@/i18n/text';
import type { FormErrors } from '@/kit/forms/useForm';
import { validateDrafts } from '../spaceForm/rentalOptions';
import { fieldsOf, formFromSpace, isTime, type SpaceFormValues } from '../spaceForm/values';

/** The form of a new area plus a suspension, whose days are kept while its switch is off. */
export interface EditorValues extends SpaceFormValues {
  isSuspended: boolean;
  startDate: string;
  endDate: string;
  reason: string;
}

/** Values that are saved together: half of each group could contradict what a colleague has saved meanwhile. */
export const TOGETHER: readonly (keyof EditorValues)[][] = [
  ['isSuspended', 'startDate', 'endDate', 'reason'],
  ['allowMultiSlot', 'maxSlotsPerReservation'],
];

export const editorFormOf = (space: Space): EditorValues => ({
  ...formFromSpace(space),
  isSuspended: !!space.suspension,
  startDate: space.suspension?.startDate ?? '',
  endDate: space.suspension?.endDate ?? '',
  reason: space.suspension?.reason ?? '',
});

export const check = (values: EditorValues, t: Translate<'adminUsers'>): FormErrors<EditorValues> => ({
  name: !values.name.trim() && t('spaceForm.errors.name'),
  slotDurationMinutes: !values.slotDurationMinutes && t('spaceForm.errors.slot'),
  schedule: values.schedule.map(({ isOpen, openTime, closeTime }) => ({
    openTime: isOpen && !(isTime(openTime) && isTime(closeTime)) && t('spaceForm.errors.dayHours'),
  })),
  windowOpenTime: !!values.windowOpenTime && !isTime(values.windowOpenTime) && t('spaceForm.errors.time'),
  endDate:
    values.isSuspended &&
    !(values.startDate && values.endDate >= values.startDate) &&
    t('spaceForm.suspension.invalidRange'),
  rentalOptions: validateDrafts(values.rentalOptions, values.slotDurationMinutes, t),
});

/** The schedule to send. Days that the stored one lacks are left out unless they were changed. */
function scheduleOf({ schedule }: SpaceFormValues, stored: Space['schedule']): SpaceFields['schedule'] {
  const before = formFromSpace().schedule;
  const isGap = (row: (typeof schedule)[number], at: number) =>
    stored && !stored[row.day] && JSON.stringify(row) === JSON.stringify(before[at]);
  const rows = schedule.filter((row, at) => !isGap(row, at));
  return Object.fromEntries(rows.map(({ day, ...hours }) => [day, hours]));
}

export function changesOf(values: EditorValues, space: Space): SpaceFields {
  const { isSuspended, startDate, endDate, reason, ...form } = values;
  return {
    ...fieldsOf(form),
    schedule: scheduleOf(form, space.schedule),
    suspension: isSuspended ? { startDate, endDate, reason: reason.trim() } : null,
  };
}
