import type { ViewInstance } from 'react-native';
import { toast } from '../feedback';
import { goTo } from '../layout/scrolling';

interface Entry {
  field: ViewInstance;
  /** What is wrong with it. */
  said: string;
  isInFront: () => boolean;
}

/**
 * What people can type but no form can take, like a day outside its limits. It stays in its field while the form still
 * holds the former value, which must not be sent in its place.
 */
const unusable = new Set<Entry>();

/** Gives back what lets the forms go again. */
export function holdForms(entry: Entry) {
  unusable.add(entry);
  return () => void unusable.delete(entry);
}

/** Leads to such an entry on the page in front, or in this part of it, if there is one. */
export function leadToUnusable(part?: ViewInstance | null): boolean {
  const entry = [...unusable].find(({ field, isInFront }) => isInFront() && (!part || part.contains(field)));
  if (!entry) return false;
  goTo(entry.field);
  toast.error(entry.said);
  return true;
}
