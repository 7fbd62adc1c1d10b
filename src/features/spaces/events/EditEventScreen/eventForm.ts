/*
 * Defines the values of the form that edits an event, and the way between them and the API.
 * `formOf` turns a stored event into editable values, `problemsOf` checks them and `fieldsOf`
 * makes the fields to send. The last two read counts through the same helper, so they agree on
 * what an empty or wrong text means. The chosen cover is carried in the form but isn't among those
 * fields.
 */
import type { Event } from '@/api/events';
import type { CostType, EventFields } from '@/api/reservations';
import type { Translate } from '@/i18n/text';
import type { FormErrors } from '@/kit/forms/useForm';
import { parseCount } from '../../booking/numbers';
import type { EventCoverChoice } from '../EventPresentationFields';
import { normalizeEventStyle, type EventStyle } from '../styles';

/** Counts are texts as they are typed. */
export interface EventForm {
  description: string;
  instructor: string;
  costType: CostType;
  cost: number | null;
  minCapacity: string;
  maxCapacity: string;
  /** The stored event has no limit of people: the form doesn't demand one. */
  isUnlimited: boolean;
  cutoff: string;
  notes: string;
  roster: 'private' | 'public';
  style: EventStyle;
  scriptTitle: string;
  cover: EventCoverChoice;
  /** Set by every choice of a cover: even the same one again counts as a change of the form. */
  hasChosenCover: boolean;
}

/**
 * A limit of 0 and a missing one both open as an empty text with `isUnlimited` set, which lets the
 * field stay empty.
 */
export const formOf = (event: Event): EventForm => ({
  description: event.description ?? '',
  instructor: event.instructor ?? '',
  costType: event.costType ?? 'NONE',
  cost: event.cost ?? 0,
  minCapacity: String(event.minCapacity ?? 0),
  maxCapacity: event.maxCapacity ? String(event.maxCapacity) : '',
  isUnlimited: !event.maxCapacity,
  cutoff: String(event.registrationCutoffHours ?? 0),
  notes: event.notes ?? '',
  roster: event.registrantsPublic ? 'public' : 'private',
  style: normalizeEventStyle(event.style),
  scriptTitle: event.scriptTitle ?? '',
  cover: event.coverUrl ? { kind: 'existing', url: event.coverUrl } : { kind: 'area' },
  hasChosenCover: false,
});

/** NaN for all but digits; nothing typed is 0. */
const countIn = (text: string) => parseCount(text) ?? 0;

export function problemsOf(form: EventForm, t: Translate<'events'>): FormErrors<EventForm> {
  const min = countIn(form.minCapacity);
  // An empty maximum gives 0 and a wrong one NaN, and neither passes `max >= 1`, so the minimum is
  // compared only with a usable maximum: 5 against 3 is an error at the minimum.
  const max = countIn(form.maxCapacity);
  const wholeNumber = t('editEvent.wholeNumber');
  return {
    description: !form.description.trim() && t('editEvent.descRequired'),
    cost: form.costType !== 'NONE' && !form.cost && t('editEvent.costRequired'),
    minCapacity: Number.isNaN(min) ? wholeNumber : max >= 1 && min > max && t('editEvent.minOverMax'),
    maxCapacity: !(max >= 1) && !(form.isUnlimited && !form.maxCapacity.trim()) && t('editEvent.maxInvalid'),
    cutoff: Number.isNaN(countIn(form.cutoff)) && wholeNumber,
  };
}

/**
 * Expects values that `problemsOf` has passed: a maximum of NaN would become undefined here, just
 * like an empty one. A cost left over from another type goes out as 0 under NONE.
 */
export const fieldsOf = (form: EventForm): EventFields => ({
  description: form.description.trim(),
  instructor: form.instructor.trim(),
  notes: form.notes.trim(),
  costType: form.costType,
  cost: form.costType === 'NONE' ? 0 : (form.cost ?? 0),
  minCapacity: countIn(form.minCapacity),
  maxCapacity: countIn(form.maxCapacity) || undefined,
  registrationCutoffHours: countIn(form.cutoff),
  registrantsPublic: form.roster === 'public',
  style: form.style,
  scriptTitle: form.scriptTitle.trim(),
});
