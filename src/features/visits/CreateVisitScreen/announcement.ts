import type { VisitType } from '../../../api/enums';
import type { VisitFields, VisitorFields } from '../../../api/visits';
import type { TextKey } from '../../../i18n/text';
import { isBlank } from '../visit';

export interface Announcement {
  visitType: VisitType;
  /** As the fields hold them: "2027-03-09" and "14:30", in Panama. */
  day: string;
  time: string;
  note: string;
  visitors: VisitorFields[];
}

/** Where an error stands: the day, the time, or the name of the visitor at that position. */
export type Field = 'date' | 'time' | `name${number}`;
export type Errors = Partial<Record<Field, TextKey<'visits'>>>;

/** Errors in the order in which the form shows their fields. */
export function validate({ day, time, visitors }: Announcement): Errors {
  const errors: Errors = {};
  if (!day) errors.date = 'create.dateRequired';
  if (!/^([01]\d|2[0-3]):[0-5]\d$/.test(time.trim())) errors.time = 'create.invalidTime';
  if (!visitors.some(({ name }) => name.trim())) errors.name0 = 'create.minVisitor';
  visitors.forEach((visitor, position) => {
    if (!visitor.name.trim() && !isBlank(visitor)) errors[`name${position}`] ??= 'create.nameRequired';
  });
  return errors;
}

/** What the server is sent. Visitors left blank stay out of it. */
export function fieldsOf({ visitType, day, time, note, visitors }: Announcement): VisitFields {
  return {
    visitType,
    expectedDate: new Date(`${day}T${time.trim()}:00-05:00`).toISOString(),
    visitors: visitors.filter(({ name }) => name.trim()),
    ...(note.trim() && { note: note.trim() }),
  };
}
