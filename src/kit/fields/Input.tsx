import { isValidElement, memo, useState, type Ref } from 'react';
import {
  Platform,
  Pressable,
  StyleSheet,
  Text,
  TextInput,
  View,
  type TextInputInstance,
  type TextInputProps,
} from 'react-native';
import { COLORS, FONTS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { renderIcon, type IconSource } from '../Icon';
import { letterRoom } from '../layout/letters';
import { FieldFrame, fieldStyles, useHint, useLimitNote, type FieldProps } from './FieldFrame';

type Own = 'value' | 'onChange' | 'onChangeText' | 'editable' | 'style' | 'accessibilityLabel' | 'testID';
export interface InputProps
  extends Omit<FieldProps<string>, 'value' | 'onChange' | 'style'>, Omit<TextInputProps, Own> {
  value?: string;
  onChange?: (text: string) => void;
  /** Changes the text as it is typed, to capitals for example. */
  clean?: (text: string) => string;
  /** Shows how much of `maxLength` is used. */
  counted?: boolean;
  /** The height of a `multiline` field, in lines of text, before it grows. */
  numberOfLines?: number;
  /** Marks the field as invalid, if the error is shown elsewhere for several fields at once. */
  wrong?: boolean;
  /** An element keeps its own colour. */
  icon?: IconSource;
  /** The style of the text, not of the box around it. */
  style?: TextInputProps['style'];
}

const LINE = 20;

/** Also changes the text in the browser's own field: if React did, the cursor would jump to the end. */
function cleanInPlace(typed: string, clean: (text: string) => string): string {
  const text = clean(typed);
  const field = Platform.OS === 'web' ? (document.activeElement as HTMLInputElement) : null;
  if (text !== typed && field?.value === typed) {
    const cursor = clean(typed.slice(0, field.selectionStart ?? typed.length)).length;
    field.value = text;
    // In fields of some types, such as "email", browsers don't allow access to the cursor.
    if (field.selectionStart !== null) field.setSelectionRange(cursor, cursor);
  }
  return text;
}

export const Input = memo(function Input({
  label,
  required,
  error,
  wrong = !!error,
  help,
  counted,
  icon,
  clean,
  onChange,
  disabled,
  readOnly = false,
  onNext,
  onSubmitEditing,
  secureTextEntry,
  multiline,
  numberOfLines,
  style,
  ref,
  onFocus,
  onBlur,
  accessibilityLabel,
  accessibilityHint,
  maxLength,
  ...field
}: InputProps) {
  const { t } = useTranslation('components');
  const [focused, setFocused] = useState(false);
  const [shown, setShown] = useState(false);
  const { id, hint } = useHint(error, accessibilityHint ?? help);
  const note = useLimitNote(field.value, maxLength);
  const toggle = shown ? t('input.hide') : t('input.show');
  const spoken = accessibilityLabel ?? (label && required ? `${label}, ${t('input.required')}` : label);
  // The keyboard's Enter goes to the next field, unless it has another purpose. In several lines it starts a new one.
  const leadsOn = !!onNext && !onSubmitEditing && !multiline;
  const onKey = leadsOn ? onNext : onSubmitEditing;

  return (
    <FieldFrame
      label={label}
      required={required}
      error={error}
      help={help}
      note={note}
      id={id}
      count={counted ? `${field.value?.length ?? 0}/${maxLength}` : undefined}
    >
      <View
        style={[
          styles.box,
          multiline && styles.boxTall,
          focused && !readOnly && styles.boxFocused,
          wrong && styles.boxWrong,
          disabled && fieldStyles.disabled,
        ]}
      >
        {icon && (
          <View style={[styles.icon, multiline && styles.iconTop]}>
            {isValidElement(icon) ? icon : renderIcon(icon, COLORS.textSecondary, 20)}
          </View>
        )}
        <TextInput
          placeholderTextColor={COLORS.textTertiary}
          selectionColor={COLORS.accent}
          aria-label={spoken}
          {...hint}
          {...(Platform.OS === 'web' && { 'aria-invalid': wrong })}
          // Browsers would remove the focus after Enter, even from the next field, which has just got it.
          {...(Platform.OS === 'web' && !!onKey && { blurOnSubmit: false })}
          {...(leadsOn && { returnKeyType: 'next', submitBehavior: 'submit' })}
          {...field}
          // If it were cut before `clean`, a pasted "B/. 1,250.00" would become another amount.
          maxLength={clean ? undefined : maxLength}
          ref={ref as Ref<TextInputInstance>}
          onChangeText={(typed) =>
            onChange?.(clean ? cleanInPlace(typed, (text) => clean(text).slice(0, maxLength)) : typed)
          }
          onSubmitEditing={onKey}
          editable={!disabled && !readOnly}
          multiline={multiline}
          secureTextEntry={secureTextEntry && !shown}
          onFocus={(event) => {
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          style={[
            styles.field,
            multiline && [styles.fieldTall, { minHeight: letterRoom(numberOfLines ? numberOfLines * LINE + 28 : 96) }],
            !!icon && styles.besideIcon,
            secureTextEntry && styles.besideToggle,
            style,
          ]}
        />
        {secureTextEntry && (
          <Pressable
            onPress={() => setShown(!shown)}
            hitSlop={10}
            role="switch"
            aria-label={[toggle, label ?? accessibilityLabel].filter(Boolean).join(' ')}
            aria-checked={shown}
            style={styles.toggle}
          >
            <Text style={styles.toggleText}>{toggle}</Text>
          </Pressable>
        )}
      </View>
    </FieldFrame>
  );
});

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: COLORS.inputBackground,
    borderRadius: 16,
    borderWidth: 1.5,
    borderColor: COLORS.border,
    overflow: 'hidden',
  },
  boxTall: { alignItems: 'flex-start' },
  boxFocused: {
    borderColor: COLORS.accent,
    shadowColor: COLORS.accent,
    shadowOffset: { width: 0, height: 0 },
    shadowOpacity: 0.25,
    shadowRadius: 8,
  },
  boxWrong: { borderColor: COLORS.danger },
  icon: { marginLeft: SPACING.lg },
  iconTop: { marginTop: SPACING.lg },
  field: {
    flex: 1,
    minWidth: 0,
    // Grows with the system's text size.
    minHeight: 56,
    paddingHorizontal: SPACING.lg,
    fontFamily: FONTS.medium,
    fontSize: 16,
    color: COLORS.text,
    // The box shows the focus. A long placeholder ends in dots, as phones do by themselves.
    ...(Platform.OS === 'web' ? { outlineStyle: 'none' as 'solid', textOverflow: 'ellipsis' } : null),
  },
  fieldTall: { paddingVertical: 14, textAlignVertical: 'top' },
  besideIcon: { paddingLeft: SPACING.md },
  besideToggle: { paddingRight: 0 },
  toggle: { minHeight: 44, justifyContent: 'center', paddingHorizontal: SPACING.lg, paddingVertical: SPACING.sm },
  toggleText: { fontFamily: FONTS.semiBold, fontSize: 13, color: COLORS.accent },
});
