/*
 * Keeps a visit form's state and computes each edit from the latest state, so edits made before
 * the next render add up instead of overwriting one another.
 */
import { useState } from 'react';
import type { VisitorFields } from '../../api/visits';
import { emptyVisitor } from './visit';

type Visitors = VisitorFields[];

/** What is filled in for a visit, and for each of its visitors. */
export function useVisitForm<Form extends { visitors: Visitors }>(start: () => Form) {
  const [form, setForm] = useState(start);
  const edit = (visitorsOf: (was: Visitors) => Visitors) =>
    setForm((was) => ({ ...was, visitors: visitorsOf(was.visitors) }));
  return {
    form,
    change: (fields: Partial<Form>) => setForm((was) => ({ ...was, ...fields })),
    // Several rows may share this one object; changeVisitor copies a row before changing it, so
    // they stay apart.
    addVisitor: () => edit((was) => [...was, emptyVisitor]),
    removeVisitor: (position: number) => edit((was) => was.filter((_, at) => at !== position)),
    changeVisitor: (position: number, fields: Partial<VisitorFields>) =>
      edit((was) => was.map((visitor, at) => (at === position ? { ...visitor, ...fields } : visitor))),
  };
}
