import { memo } from 'react';
import { useTranslation } from '@/i18n/text';
import type { FieldProps } from './FieldFrame';
import { PickerField, type Clearable } from './PickerField';

export { nowHHMM } from './pickerValues';

/** A time of day on the 24-hour clock, "07:05"; the empty text means none. */
export const TimeField = memo(function TimeField({
  placeholder,
  testID = 'time-field',
  ...field
}: FieldProps<string> & Clearable) {
  const { t } = useTranslation();
  const shown = field.value || placeholder;
  return (
    <PickerField
      {...field}
      testID={testID}
      mode="time"
      shown={shown || '--:--'}
      spokenValue={shown || t('field.selectTime')}
    />
  );
});
