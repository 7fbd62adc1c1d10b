import type { VisitType } from '../../../api/enums';
import type { VisitorFields, WalkIn } from '../../../api/visits';

export const WALK_IN_TYPES: VisitType[] = ['VISIT', 'PROVIDER', 'DELIVERY'];
export const NOTE_LENGTH = 500;

export interface WalkInForm {
  visitType: VisitType;
  forAdministration: boolean;
  unitId: string | null;
  recipients: 'ALL' | string[];
  visitors: VisitorFields[];
  plate: string;
  note: string;
}

const isFilled = (value?: string) => Boolean(value?.trim());
const isStarted = (visitor: VisitorFields) => Object.values(visitor).some(isFilled);

/** What keeps the form from being sent. A further visitor who was left wholly empty doesn't. */
export function missingIn({ forAdministration, unitId, visitors }: WalkInForm) {
  const unnamed = visitors.flatMap((visitor, index) =>
    !isFilled(visitor.name) && (index === 0 || isStarted(visitor)) ? [index] : [],
  );
  const unit = !forAdministration && !unitId;
  return { unit, unnamed, any: unit || unnamed.length > 0 };
}

export const isChanged = ({ forAdministration, unitId, visitors, plate, note }: WalkInForm) =>
  forAdministration || Boolean(unitId) || isFilled(plate) || isFilled(note) || visitors.some(isStarted);

export function walkInFields({ visitType, visitors, plate, note, ...form }: WalkInForm): WalkIn {
  const fields: WalkIn = { visitType, visitors: visitors.filter(({ name }) => isFilled(name)).map(trimmed) };
  if (form.forAdministration) fields.forAdministration = true;
  else {
    fields.unitId = form.unitId ?? undefined;
    if (form.recipients !== 'ALL' && form.recipients.length) fields.recipientIds = form.recipients;
  }
  if (isFilled(plate)) fields.plate = plate.trim();
  if (isFilled(note)) fields.note = note.trim();
  return fields;
}

const trimmed = (visitor: VisitorFields) =>
  Object.fromEntries(Object.entries(visitor).map(([key, value]) => [key, value?.trim()])) as unknown as VisitorFields;
