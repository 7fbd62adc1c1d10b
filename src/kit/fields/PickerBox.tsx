import { useEffect, useState, type Ref } from 'react';
import { Pressable, Text, type ViewInstance } from 'react-native';
import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { COLORS } from '@/config/theme';
import { Icon } from '../Icon';
import { lineLimit } from '../layout/letters';
import { useLatest } from '../useLatest';
import { toDateKey } from '../values/dateKey';
import { fieldStyles } from './FieldFrame';
import { dayOf, startDay, timeOf, toHHMM } from './pickerValues';

/** Days and times are texts, as in `DateField` and `TimeField`. */
export interface PickerBoxProps {
  mode: 'date' | 'time';
  value: string;
  /** The limits, in the form of the value. */
  min?: string;
  max?: string;
  onChange: (value: string) => void;
  /** Called in browsers with the error of an invalid value that was typed, and with '' once that is corrected. */
  onUnusable: (said: string) => void;
  /** The text in the box. */
  shown: string;
  /** The name and value for screen readers. */
  spoken: string;
  error?: string | null;
  disabled?: boolean;
  /** Whether the picker of a browser may also empty the field. */
  clearable?: boolean;
  ref?: Ref<ViewInstance>;
  testID?: string;
}

/** The box of a date or time field, which opens the system's picker when it is pressed. */
export function PickerBox(props: PickerBoxProps) {
  const { mode, value, min, max, onChange, shown, spoken, error, disabled, ref, testID } = props;
  const [open, setOpen] = useState(false);
  const change = useLatest(onChange);

  useEffect(() => {
    if (open) return () => void DateTimePickerAndroid.dismiss(mode);
  }, [open, mode]);

  const pick = () => {
    const [minimumDate, maximumDate] = [min, max].map(mode === 'date' ? dayOf : timeOf);
    const close = () => setOpen(false);
    setOpen(true);
    DateTimePickerAndroid.open({
      mode,
      value: mode === 'date' ? startDay(value, minimumDate, maximumDate) : (timeOf(value) ?? (timeOf('12:00') as Date)),
      minimumDate,
      maximumDate,
      is24Hour: true,
      positiveButton: { textColor: COLORS.accent },
      negativeButton: { textColor: COLORS.accent },
      onValueChange: (_, date) => {
        close();
        const picked = mode === 'date' ? toDateKey(date) : toHHMM(date);
        if (picked !== value) change.current(picked);
      },
      onDismiss: close,
      onError: close,
    });
  };

  return (
    <Pressable
      ref={ref}
      onPress={pick}
      disabled={disabled}
      role="button"
      aria-label={spoken}
      aria-disabled={!!disabled}
      accessibilityHint={error || undefined}
      testID={testID}
      style={[
        fieldStyles.box,
        fieldStyles.twoLines,
        open && fieldStyles.focused,
        !!error && fieldStyles.error,
        disabled && fieldStyles.disabled,
      ]}
    >
      <Icon name={mode === 'date' ? 'calendar' : 'clock'} size={18} color={COLORS.accent} />
      <Text
        numberOfLines={lineLimit(2)}
        style={[fieldStyles.value, fieldStyles.day, !value && fieldStyles.placeholder]}
      >
        {shown}
      </Text>
    </Pressable>
  );
}
