/*
 * Holds the state of the walk-in form and the pure functions around it. A form starts from
 * emptyWalkIn, check gives a message or false for each field it looks at, and walkInFields turns
 * the form into what is sent. That last step validates nothing, so check has to pass first.
 */
import type { VisitType } from '@/api/enums';
import type { VisitorFields, WalkIn } from '@/api/visits';
import type { Recipients } from '@/kit/fields/RecipientSelector';
import { trimmed, type FormErrors } from '@/kit/forms/useForm';
import { isBlank } from '../visit';

export interface WalkInForm {
  visitType: VisitType;
  forAdministration: boolean;
  /**
   * Null until a unit is chosen, which check accepts only for a visit to the administration.
   */
  unitId: string | null;
  recipients: Recipients;
  visitors: VisitorFields[];
  plate: string;
  note: string;
}

export const emptyWalkIn = (visitor: VisitorFields): WalkInForm => ({
  visitType: 'VISIT',
  forAdministration: false,
  unitId: null,
  recipients: 'ALL',
  visitors: [visitor],
  plate: '',
  note: '',
});

/** A further visitor left wholly empty doesn't keep the form from being sent. */
export const check = (
  { forAdministration, unitId, visitors }: WalkInForm,
  texts: { unit: string; name: string },
): FormErrors<WalkInForm> => ({
  unitId: !forAdministration && !unitId && texts.unit,
  visitors: visitors.map((visitor, at) => ({
    name: !visitor.name.trim() && (at === 0 || !isBlank(visitor)) && texts.name,
  })),
});

/**
 * Texts are trimmed first, so a note of " " is no change, while a single filled field of any
 * visitor is.
 */
export const isChanged = ({ forAdministration, unitId, visitors, plate, note }: WalkInForm) =>
  forAdministration || !!unitId || !!plate.trim() || !!note.trim() || !visitors.every(isBlank);

/** What the server is sent. */
export function walkInFields({ visitType, visitors, plate, note, ...form }: WalkInForm): WalkIn {
  // Nameless visitors are dropped without a word, even one with a plate; check is what stops such
  // a form beforehand.
  const fields: WalkIn = { visitType, visitors: visitors.filter(({ name }) => name.trim()).map(trimmed) };
  // A unit or recipients chosen before switching to the administration stay in the form but are
  // not sent.
  if (form.forAdministration) fields.forAdministration = true;
  else {
    fields.unitId = form.unitId ?? undefined;
    // "ALL" is never sent as such: leaving recipientIds out stands for it.
    if (form.recipients !== 'ALL') fields.recipientIds = form.recipients;
  }
  if (plate.trim()) fields.plate = plate.trim();
  if (note.trim()) fields.note = note.trim();
  return fields;
}
