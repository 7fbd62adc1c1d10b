import type { Visit } from '../../api/records';
import { idOf } from '../../api/refs';
import type { VisitorFields } from '../../api/visits';

const hasArrivals = ({ status, visitors }: Visit) =>
  status === 'CHECKED_IN' || (visitors ?? []).some(({ arrived }) => arrived);

/** Whoever announced a visit may delete it as long as nobody has come. */
export const mayDelete = (visit: Visit, userId: string | undefined) =>
  !!userId && idOf(visit.createdBy) === userId && !hasArrivals(visit);

/** A visitor in a form, before anything is filled in. */
export const emptyVisitor: VisitorFields = { name: '', document: '', phone: '', plate: '' };

export const isBlank = (visitor: VisitorFields) => Object.values(visitor).every((value) => !value?.trim());
