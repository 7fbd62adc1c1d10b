/*
 * Turns a day stored as text into a readable label and hands it to `PickerField`, with both limits
 * converted to keys and the remaining props passed on as they came.
 */
import { memo } from 'react';
import { formatDayLabel } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import type { FieldProps } from './FieldFrame';
import { PickerField, type Clearable } from './PickerField';
import { limitKey } from './pickerValues';

interface Props extends FieldProps<string>, Clearable {
  minDate?: string | Date | null;
  maxDate?: string | Date | null;
}

/** A calendar day, "2026-05-03"; the empty text means none. */
export const DateField = memo(function DateField({ minDate, maxDate, placeholder, ...field }: Props) {
  const { t } = useTranslation();
  // Stays without the no-break space for `spokenValue`; in `shown`, "5 ene 2026" is joined only
  // between "5" and "ene".
  const day = formatDayLabel(field.value);
  const invitation = placeholder || t('field.selectDate');
  return (
    <PickerField
      {...field}
      mode="date"
      min={limitKey(minDate)}
      max={limitKey(maxDate)}
      // In two lines, the day and its month stay together.
      shown={day.replace(/ (?=\S+( \d{4})?$)/, '\u00a0') || invitation}
      spokenValue={day || invitation}
    />
  );
});
