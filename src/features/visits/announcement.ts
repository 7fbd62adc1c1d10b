import type { VisitType } from '../../api/enums';
import type { TextKey } from '../../i18n/text';

export interface VisitorRow {
  name: string;
  document: string;
  phone: string;
  plate: string;
}
export const emptyVisitor = (): VisitorRow => ({ name: '', document: '', phone: '', plate: '' });
export const isBlank = (row: VisitorRow) => Object.values(row).every((value) => !value.trim());

export interface Announcement {
  visitType: VisitType;
  /** As the fields hold them: "2027-03-09" and "14:30", in Panama. */
  day: string;
  time: string;
  note: string;
  visitors: VisitorRow[];
}

/** Where an error stands: the day, the time, or the name of the visitor at that position. */
export type FieldKey = 'date' | 'time' | `name${number}`;
export type FieldErrors = Partial<Record<FieldKey, TextKey<'visits'>>>;

/** Errors in the order in which the form shows their fields. */
export function validate({ day, time, visitors }: Announcement): FieldErrors {
  const errors: FieldErrors = {};
  if (!day) errors.date = 'create.dateRequired';
  if (!/^([01]\d|2[0-3]):[0-5]\d$/.test(time.trim())) errors.time = 'create.invalidTime';
  if (!visitors.some((row) => row.name.trim())) errors.name0 = 'create.minVisitor';
  visitors.forEach((row, position) => {
    if (!row.name.trim() && !isBlank(row)) errors[`name${position}`] ??= 'create.nameRequired';
  });
  return errors;
}

/** What the server is sent. Rows left blank stay out of it. */
export function bodyOf({ visitType, day, time, note, visitors }: Announcement) {
  return {
    visitType,
    expectedDate: new Date(`${day}T${time.trim()}:00-05:00`).toISOString(),
    visitors: visitors.filter((row) => row.name.trim()),
    ...(note.trim() && { note: note.trim() }),
  };
}
