import { useEffect, useImperativeHandle, useRef, useState, type CSSProperties } from 'react';
import { Text, View, type ViewInstance } from 'react-native';
import { COLORS, FONTS } from '@/config/theme';
import { Icon } from '../Icon';
import { lineLimit } from '../layout/letters';
import { fieldStyles } from './FieldFrame';
import type { PickerBoxProps } from './PickerBox';
import { timeOf, toHHMM } from './pickerValues';

/** What a browser's own field understands: it wants "07:05", not "7:05". */
function inputValue(mode: PickerBoxProps['mode'], value: string) {
  if (mode === 'date') return value;
  const time = timeOf(value);
  return time ? toHHMM(time) : '';
}

/**
 * The browser's own date or time field lies over the box, unseen until it has the focus: by then it shows the parts
 * that are being typed. While a year is typed it passes through days like 0002-05-03, which the limits keep out.
 */
export function PickerBox({
  mode,
  value,
  min,
  max,
  onChange,
  shown,
  spoken,
  error,
  disabled,
  clearable,
  ref,
  testID,
}: PickerBoxProps) {
  const field = useRef<HTMLInputElement>(null);
  useImperativeHandle(ref, () => field.current as unknown as ViewInstance, []);
  const [focused, setFocused] = useState(false);
  const own = inputValue(mode, value);
  const [earliest, latest] = mode === 'date' ? [min || '1000-01-01', max || '9999-12-31'] : [min, max];

  // The field keeps its own text, or half a date would be wiped while it is typed.
  const showOwn = () => {
    if (field.current && field.current.value !== own) field.current.value = own;
  };
  useEffect(showOwn, [own]);

  const read = ({ value: typed, validity }: HTMLInputElement) => {
    const beyond = mode === 'date' && (typed < earliest! || typed > latest!);
    const cleared = !typed && !validity.badInput && clearable; // half a date is bad input
    if (typed ? !beyond && typed !== own : cleared && value) onChange(typed);
  };

  return (
    <View
      style={[
        fieldStyles.box,
        fieldStyles.twoLines,
        focused && fieldStyles.focused,
        !!error && fieldStyles.error,
        disabled && fieldStyles.disabled,
      ]}
    >
      <Icon name={mode === 'date' ? 'calendar' : 'clock'} size={18} color={COLORS.accent} />
      <Text
        aria-hidden
        numberOfLines={lineLimit(2)}
        style={[fieldStyles.value, fieldStyles.day, !value && fieldStyles.placeholder, focused && { opacity: 0 }]}
      >
        {shown}
      </Text>
      {/* The whole field opens the picker: the browser's own sign for it would only take the room of the year. */}
      <style href="picker-sign" precedence="default">
        {'input::-webkit-calendar-picker-indicator { display: none }'}
      </style>
      <input
        ref={field}
        type={mode}
        defaultValue={own}
        min={earliest}
        max={latest}
        disabled={disabled}
        aria-label={spoken}
        aria-invalid={!!error}
        aria-description={error || undefined}
        data-testid={testID}
        onClick={(event) => {
          try {
            event.currentTarget.showPicker();
          } catch {
            // Older browsers open it themselves, or leave it to the keyboard.
          }
        }}
        onChange={(event) => read(event.currentTarget)}
        onFocus={() => setFocused(true)}
        onBlur={(event) => {
          setFocused(false);
          read(event.currentTarget); // emptied part by part, it told nothing
          showOwn();
        }}
        style={{ ...overlay, opacity: focused ? 1 : 0, cursor: disabled ? 'default' : 'pointer' }}
      />
    </View>
  );
}

const overlay: CSSProperties = {
  position: 'absolute',
  inset: 0,
  width: '100%',
  height: '100%',
  boxSizing: 'border-box',
  padding: '0 12px 0 38px',
  border: 0,
  outline: 'none',
  background: 'transparent',
  color: COLORS.text,
  colorScheme: 'dark',
  fontFamily: FONTS.medium,
  fontSize: 15,
};
