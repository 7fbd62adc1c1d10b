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
 * Invalid values that were typed but can't be passed to the form, like a day outside its limits. The field shows them,
 * while the form still has the former value, which must not be sent instead.
 */
const unusable = new Set<Entry>();

/** Keeps forms from being sent while a field has such a value. Returns the function that ends this. */
export function holdForms(entry: Entry) {
  unusable.add(entry);
  return () => void unusable.delete(entry);
}

/** Goes to such a value on the visible page, or in this part of it, and shows its error. False if there is none. */
export function leadToUnusable(part?: ViewInstance | null): boolean {
  const entry = [...unusable].find(({ field, isInFront }) => isInFront() && (!part || part.contains(field)));
  if (!entry) return false;
  goTo(entry.field);
  toast.error(entry.said);
  return true;
}
