import { useRef } from 'react';
import type { LayoutChangeEvent, ScrollView } from 'react-native';
import { SPACING } from '../../config/theme';

/** Where a form's fields stand, to bring one of them into sight. */
export function useAnchors<Field extends string>() {
  const form = useRef<ScrollView>(null);
  const heights = useRef<Partial<Record<Field, number>>>({});
  return {
    form,
    /** For the `onLayout` of the part that holds these fields. */
    anchor:
      (...fields: Field[]) =>
      ({ nativeEvent }: LayoutChangeEvent) =>
        fields.forEach((field) => (heights.current[field] = nativeEvent.layout.y)),
    show: (field: Field) =>
      form.current?.scrollTo({ y: Math.max(0, (heights.current[field] ?? 0) - SPACING.lg), animated: true }),
  };
}
