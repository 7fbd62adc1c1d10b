import { useEffect, useState } from 'react';
import type { TextInputInstance } from 'react-native';
import { clearError, hasErrors, type FieldErrors } from './accountForm';

interface Options<Name extends string> {
  /** What becomes of a field's text as it is typed. */
  clean?: Partial<Record<Name, (value: string) => string>>;
  onEdit?: () => void;
  /** While the form is being sent, when nothing in it can be edited. */
  busy?: boolean;
}

/**
 * A form's texts and what is wrong with them. Editing a field takes its error back. Forms that hold more than texts have
 * the kit's `useFieldErrors`, which scrolls to what is wrong instead of moving the focus there.
 */
export function useFields<Name extends string, More extends string = never>(
  initial: Record<Name, string>,
  { clean, onEdit, busy = false }: Options<Name> = {},
) {
  const [values, setValues] = useState(initial);
  const [errors, setErrors] = useState<FieldErrors<Name | More>>({});
  const [inputs] = useState(() => new Map<Name, TextInputInstance | null>()); // in the order they stand
  const focus = (name: Name) => inputs.get(name)?.focus();
  const [refused, returnTo] = useState<Name | null>(null);
  useEffect(() => {
    if (!refused || busy) return;
    inputs.get(refused)?.focus();
    returnTo(null);
  }, [refused, busy, inputs]);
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
    /** Goes to the field that the server refused, once it can be edited again. */
    returnTo,
    /** Shows what is wrong and goes to the first such field: it may be out of sight. True when nothing is wrong. */
    accept(found: FieldErrors<Name | More>): boolean {
      setErrors(found);
      const wrong = [...inputs.keys()].find((name) => found[name]);
      if (wrong) focus(wrong);
      return !hasErrors(found);
    },
    /** For an Input. The keyboard's key leads to the field `next`, or does what it says. */
    field: (name: Name, next?: Name | (() => void)) => ({
      ref: (input: TextInputInstance | null) => void inputs.set(name, input),
      value: values[name],
      error: errors[name],
      onChange: (value: string) => change(name, value),
      ...(typeof next === 'string'
        ? ({ returnKeyType: 'next', submitBehavior: 'submit', onSubmitEditing: () => focus(next) } as const)
        : ({ returnKeyType: 'done', onSubmitEditing: next } as const)),
    }),
  };
}
