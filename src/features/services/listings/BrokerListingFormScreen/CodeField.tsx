import { memo } from 'react';
import { capital } from '@/i18n/format';
import { Combo } from '@/kit/fields/Combo';
import type { FieldProps } from '@/kit/fields/FieldFrame';

/** "country_house" → "Country house" */
const humanize = (code: string) => capital(code.replaceAll('_', ' '));

interface Props extends FieldProps<string> {
  codes: readonly string[];
  /** By code. A code without a label is shown as words. */
  labels?: Record<string, string>;
}

/** A choice from the listing service's codes. A stored code that this version doesn't know stays among the options. */
export const CodeField = memo(function CodeField({ codes, labels = {}, ...field }: Props) {
  const all = codes.includes(field.value) ? codes : [...codes, field.value];
  return <Combo {...field} options={all.map((value) => ({ value, label: labels[value] ?? humanize(value) }))} />;
});
