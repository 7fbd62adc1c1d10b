import type { VisitType } from '../../../api/enums';
import type { VisitorFields, WalkIn } from '../../../api/visits';
import type { Recipients } from '../../../kit/RecipientSelector';
import { isBlank } from '../visit';

export interface WalkInForm {
  visitType: VisitType;
  forAdministration: boolean;
  unitId: string | null;
  recipients: Recipients;
  visitors: VisitorFields[];
  plate: string;
  note: string;
}

/** The unit, or the name of the visitor at that position. */
export type Missing = Partial<Record<'unit' | `name${number}`, true>>;

/** What keeps the form from being sent, in the order of the form. A further visitor left wholly empty does not. */
export function missingIn({ forAdministration, unitId, visitors }: WalkInForm): Missing {
  const missing: Missing = {};
  if (!forAdministration && !unitId) missing.unit = true;
  visitors.forEach((visitor, position) => {
    if (!visitor.name.trim() && (position === 0 || !isBlank(visitor))) missing[`name${position}`] = true;
  });
  return missing;
}

export const isChanged = ({ forAdministration, unitId, visitors, plate, note }: WalkInForm) =>
  forAdministration || !!unitId || !!plate.trim() || !!note.trim() || !visitors.every(isBlank);

/** What the server is sent. */
export function walkInFields({ visitType, visitors, plate, note, ...form }: WalkInForm): WalkIn {
  const fields: WalkIn = { visitType, visitors: visitors.filter(({ name }) => name.trim()).map(trimmed) };
  if (form.forAdministration) fields.forAdministration = true;
  else {
    fields.unitId = form.unitId ?? undefined;
    if (form.recipients !== 'ALL') fields.recipientIds = form.recipients;
  }
  if (plate.trim()) fields.plate = plate.trim();
  if (note.trim()) fields.note = note.trim();
  return fields;
}

const trimmed = ({ name, document, phone, plate }: VisitorFields): VisitorFields => ({
  name: name.trim(),
  document: document?.trim(),
  phone: phone?.trim(),
  plate: plate?.trim(),
});
