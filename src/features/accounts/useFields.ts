import { useState } from 'react';
import { clearError, type FieldErrors } from './accountForm';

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
    /** For an Input: `<Input {...field('email')} />`. */
    field: (name: Name) => ({
      value: values[name],
      error: errors[name],
      onChangeText: (value: string) => change(name, value),
    }),
  };
}
