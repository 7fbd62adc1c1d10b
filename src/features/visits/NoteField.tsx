/*
 * A multiline input limited to 500 characters, unless the caller's props say otherwise.
 */
import { Input, type InputProps } from '@/kit/fields/Input';

export const NoteField = (field: InputProps) => <Input multiline maxLength={500} {...field} />;
