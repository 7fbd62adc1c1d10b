import { useRef, useState } from 'react';
import type { ViewInstance, ScrollViewInstance } from 'react-native';
import { SPACING } from '../config/theme';

/** React Native's types leave out its way to what scrolls. */
type Page = ScrollViewInstance & { getInnerViewRef(): ViewInstance | null };

/** What is wrong with a form's fields, and where they stand. `Errors` holds one entry for each wrong field. */
export function useFieldErrors<Errors extends object>() {
  type Field = keyof Errors;
  const page = useRef<Page>(null);
  const parts = useRef<Partial<Record<Field, ViewInstance | null>>>({});
  const [errors, setErrors] = useState<Partial<Errors>>({});

  return {
    /** For the `FormScreen`. */
    page,
    errors,
    /** For the `ref` of the part of the page that holds these fields. */
    anchor:
      (...fields: Field[]) =>
      (part: ViewInstance | null) =>
        fields.forEach((field) => (parts.current[field] = part)),
    /** Shows what is wrong, in the order of the page, and goes to the first such field. True when nothing is wrong. */
    accept(found: Partial<Errors>): boolean {
      setErrors(found);
      const first = (Object.keys(found) as Field[]).find((field) => found[field]);
      if (!first) return true;
      const goTo = (y: number) => page.current?.scrollTo({ y: Math.max(0, y - SPACING.lg), animated: true });
      const part = parts.current[first];
      const content = page.current?.getInnerViewRef();
      // Asked only now: a browser doesn't tell when something above has moved it.
      if (part && content) part.measureLayout(content, (_, y) => goTo(y));
      else goTo(0);
      return false;
    },
    /** Takes one error back, or all of them. */
    forgive: (field?: Field) => setErrors((was) => (field ? { ...was, [field]: undefined } : {})),
  };
}
