import { memo } from 'react';
import { useTranslation } from '@/i18n/text';
import type { FieldProps } from './FieldFrame';
import { PickerField, type Clearable } from './PickerField';

export { nowHHMM } from './pickerValues';

interface Props extends FieldProps<string>, Clearable {
  /** The limits of the picker, "07:05". Android's doesn't keep to them: the form has to check the time itself. */
  minTime?: string;
  maxTime?: string;
}

/** A time of day on the 24-hour clock, "07:05"; the empty text means none. */
export const TimeField = memo(function TimeField({
  minTime,
  maxTime,
  placeholder,
  testID = 'time-field',
  ...field
}: Props) {
  const { t } = useTranslation();
  const shown = field.value || placeholder;
  return (
    <PickerField
      {...field}
      testID={testID}
      mode="time"
      min={minTime}
      max={maxTime}
      shown={shown || '--:--'}
      spokenValue={shown || t('field.selectTime')}
    />
  );
});
