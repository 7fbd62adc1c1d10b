import { useCallback, useState } from 'react';
import type { TextInput } from 'react-native';
import { clearError, hasErrors, type FieldErrors } from './accountForm';

interface Options<Name extends string> {
  /** What becomes of a field's text as it is typed. */
  clean?: Partial<Record<Name, (value: string) => string>>;
  onEdit?: () => void;
}

/** A form's texts and what is wrong with them. Editing a field takes its error back. */
export function useFields<Name extends string, More extends string = never>(
  initial: Record<Name, string>,
  { clean, onEdit }: Options<Name> = {},
) {
  const [values, setValues] = useState(initial);
  const [errors, setErrors] = useState<FieldErrors<Name | More>>({});
  const [inputs] = useState(() => new Map<Name, TextInput | null>()); // in the order they stand
  const focus = useCallback((name: Name) => inputs.get(name)?.focus(), [inputs]);
  const change = (name: Name, value: string) => {
    setValues((all) => ({ ...all, [name]: clean?.[name]?.(value) ?? value }));
    setErrors((all) => clearError<Name | More>(all, name));
    onEdit?.();
  };
  return {
    values,
    setValues,
    errors,
    setErrors,
    forgive: (name: Name | More) => setErrors((all) => clearError(all, name)),
    focus,
    /** Shows what is wrong and goes to the first such field: it may be out of sight. True when nothing is wrong. */
    accept(found: FieldErrors<Name | More>): boolean {
      setErrors(found);
      const wrong = [...inputs.keys()].find((name) => found[name]);
      if (wrong) focus(wrong);
      return !hasErrors(found);
    },
    /** For an Input. The keyboard's key leads to the field `next`, or does what it says. */
    field: (name: Name, next?: Name | (() => void)) => ({
      ref: (input: TextInput | null) => void inputs.set(name, input),
      value: values[name],
      error: errors[name],
      onChangeText: (value: string) => change(name, value),
      ...(typeof next === 'string'
        ? ({ returnKeyType: 'next', submitBehavior: 'submit', onSubmitEditing: () => focus(next) } as const)
        : ({ returnKeyType: 'done', onSubmitEditing: next } as const)),
    }),
  };
}
