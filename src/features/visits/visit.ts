import { idOf } from '@/api/refs';
import type { Visit, VisitorFields } from '@/api/visits';

const hasArrivals = ({ status, visitors }: Visit) =>
  status === 'CHECKED_IN' || (visitors ?? []).some(({ arrived }) => arrived);

/** Whoever announced a visit may delete it as long as nobody has come. */
export const mayDelete = (visit: Visit, userId: string | undefined) =>
  !!userId && idOf(visit.createdBy) === userId && !hasArrivals(visit);

export const namesOf = (visitors: VisitorFields[]) =>
  visitors
    .map(({ name }) => name)
    .filter((name) => name?.trim())
    .join(', ');

/** A visitor in a form, before anything is filled in. */
export const emptyVisitor: VisitorFields = { name: '', document: '', phone: '', plate: '' };

export const isBlank = (visitor: VisitorFields) => Object.values(visitor).every((value) => !value?.trim());

/** Many visitors are registered as "Visitante": where both have a document, that is compared in place of the name. */
const isSamePerson = (one: VisitorFields, other: VisitorFields | undefined) =>
  one.document?.trim() && other?.document?.trim()
    ? one.document.trim() === other.document.trim()
    : one.name.trim() === other?.name.trim();

export const areSamePeople = (some: VisitorFields[] = [], others: VisitorFields[] = []) =>
  some.length === others.length && some.every((each, at) => isSamePerson(each, others[at]));
