import { useRef, useState } from 'react';
import type { LayoutChangeEvent, ScrollView } from 'react-native';
import { SPACING } from '../../config/theme';

/** What is wrong with a form's fields, and where they stand. `Errors` holds one entry for each wrong field. */
export function useFieldErrors<Errors extends object>() {
  type Field = keyof Errors;
  const page = useRef<ScrollView>(null);
  const heights = useRef<Partial<Record<Field, number>>>({});
  const [errors, setErrors] = useState<Partial<Errors>>({});

  return {
    /** For the `FormScreen`. */
    page,
    errors,
    /** For the `onLayout` of the part of the page that holds these fields. */
    anchor:
      (...fields: Field[]) =>
      ({ nativeEvent }: LayoutChangeEvent) =>
        fields.forEach((field) => (heights.current[field] = nativeEvent.layout.y)),
    /** Shows what is wrong, in the order of the page, and goes to the first such field. True when nothing is wrong. */
    accept(found: Partial<Errors>): boolean {
      setErrors(found);
      const [first] = Object.keys(found) as Field[];
      if (!first) return true;
      page.current?.scrollTo({ y: Math.max(0, (heights.current[first] ?? 0) - SPACING.lg), animated: true });
      return false;
    },
    /** Takes one error back, or all of them. */
    forgive: (field?: Field) => setErrors((was) => (field ? { ...was, [field]: undefined } : {})),
  };
}
