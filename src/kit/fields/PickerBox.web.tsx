import { useEffect, useImperativeHandle, useRef, useState, type CSSProperties } from 'react';
import { Text, View, type ViewInstance } from 'react-native';
import { COLORS, FONTS } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Icon } from '../Icon';
import { useOwnScreen } from '../layout/focus';
import { lineLimit } from '../layout/letters';
import { fieldStyles } from './FieldFrame';
import type { PickerBoxProps } from './PickerBox';
import { timeOf, toHHMM } from './pickerValues';
import { holdForms } from './unusable';

/** The value as browsers' own fields need it: "07:05", not "7:05". */
function inputValue(mode: PickerBoxProps['mode'], value = '') {
  if (mode === 'date') return value;
  const time = timeOf(value);
  return time ? toHHMM(time) : '';
}

/** Keys that change a part of the day. The others lead to another part or open the calendar. */
const TYPES = /^(\d|Backspace|Delete|Arrow(Up|Down))$/;

/**
 * The browser's own date or time field covers the box. It is invisible until it has the focus, and then shows the parts
 * that are being typed. Meanwhile it passes through other days, such as 1 February on the way to the 10th: what is
 * typed counts once the field is left or Enter pressed, what is picked in the calendar at once.
 */
export function PickerBox({
  mode,
  value,
  min,
  max,
  onChange,
  onUnusable,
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
  const { t } = useTranslation();
  const { isInFront } = useOwnScreen();
  const isTyping = useRef(false);
  const letGo = useRef<() => void>(undefined);
  const [isUnusable, setUnusable] = useState(false);

  const refuse = (said: string) => {
    letGo.current?.();
    letGo.current = said ? holdForms({ field: field.current as unknown as ViewInstance, said, isInFront }) : undefined;
    setUnusable(!!said);
    onUnusable(said);
  };
  // The field isn't controlled by React, which would wipe half a date while it is typed.
  const showOwn = () => {
    if (field.current!.value !== own) field.current!.value = own;
  };
  useEffect(() => {
    showOwn();
    if (letGo.current) refuse('');
    // eslint-disable-next-line react-hooks/exhaustive-deps -- only another value takes the place of what was typed
  }, [own]);
  useEffect(() => () => letGo.current?.(), []);

  const problemOf = (typed: string) => {
    if (!typed) return t(mode === 'date' ? 'field.wholeDate' : 'field.wholeTime');
    if (mode === 'time') return '';
    if (typed < '1000') return t('field.wholeYear');
    if (min && typed < min) return t('field.earliest', { day: formatDate(min) });
    return max && typed > max ? t('field.latest', { day: formatDate(max) }) : '';
  };
  const settle = () => {
    const { value: typed, validity } = field.current!;
    const isHalf = validity.badInput;
    const problem = isHalf || (typed && typed !== own) ? problemOf(typed) : '';
    if (problem || letGo.current) refuse(problem);
    if (!problem && typed !== own && (typed || clearable)) onChange(typed);
  };
  useEffect(() => {
    if (letGo.current) settle();
    // eslint-disable-next-line react-hooks/exhaustive-deps -- another limit may make the typed day valid
  }, [min, max]);

  const showsOwn = focused || isUnusable;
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
        style={[fieldStyles.value, fieldStyles.day, !value && fieldStyles.placeholder, showsOwn && { opacity: 0 }]}
      >
        {shown}
      </Text>
      {/* The whole field opens the picker: the browser's own icon for it would only cover the year. */}
      <style href="picker-sign" precedence="default">
        {'input::-webkit-calendar-picker-indicator { display: none }'}
      </style>
      <input
        ref={field}
        type={mode}
        defaultValue={own}
        min={inputValue(mode, min) || (mode === 'date' ? '1000-01-01' : undefined)}
        max={inputValue(mode, max) || (mode === 'date' ? '9999-12-31' : undefined)}
        disabled={disabled}
        aria-label={spoken}
        aria-invalid={!!error}
        aria-description={error || undefined}
        data-testid={testID}
        onClick={(event) => {
          isTyping.current = false;
          try {
            event.currentTarget.showPicker();
          } catch {
            // Older browsers open it themselves, or leave it to the keyboard.
          }
        }}
        onKeyDown={({ key, altKey }) => {
          isTyping.current = TYPES.test(key) && !altKey;
          if (key === 'Enter') settle();
        }}
        onChange={() => !isTyping.current && settle()}
        onFocus={() => setFocused(true)}
        onBlur={() => {
          setFocused(false);
          settle();
          if (!letGo.current) showOwn();
        }}
        style={{ ...overlay, opacity: showsOwn ? 1 : 0, cursor: disabled ? 'default' : 'pointer' }}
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
