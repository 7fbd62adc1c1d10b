/*
 * Draws a text field in a bordered box, with an optional label, an icon and, for secret text, a
 * switch that reveals it. It keeps two states of its own: whether the field has the focus, which
 * changes the box's look, and whether secret text is shown. The text isn't kept here: `value`,
 * `onChangeText` and other props not handled here go straight to the `TextInput`. Below the box
 * stands the error or, without one, the help.
 */
import { useState, type ReactNode, type Ref } from 'react';
import { Platform, Pressable, StyleSheet, Text, TextInput, View, type TextInputProps } from 'react-native';
import { COLORS, FONTS, SPACING } from '../config/theme';
import { useTranslation } from '../i18n/text';
import { FieldError, FieldHelp, useErrorHint } from './FieldFrame';

export interface InputProps extends TextInputProps {
  label?: string;
  /**
   * Adds the star and the spoken word; nothing here checks that the field is filled in.
   */
  required?: boolean;
  /**
   * Null, undefined and an empty string all mean that there is no error.
   */
  error?: string | null;
  /** Under the field, in the place that an error takes. */
  help?: string;
  icon?: ReactNode;
  /**
   * It isn't taken out of the props below, so it reaches the `TextInput` within `field`.
   */
  ref?: Ref<TextInput>;
}

/**
 * What is left in `field` is spread after the defaults, so a caller can replace
 * `placeholderTextColor`, for example. The props named here are combined with the component's own
 * behaviour instead.
 */
export function Input({
  label,
  required,
  error,
  help,
  icon,
  secureTextEntry,
  multiline,
  style,
  onFocus,
  onBlur,
  accessibilityLabel,
  accessibilityHint,
  ...field
}: InputProps) {
  const { t } = useTranslation('components');
  // Moves the focus ring to the box. With an error, `boxWrong` comes later in the style list, so
  // the border stays red while the shadow still shows the focus.
  const [focused, setFocused] = useState(false);
  const [shown, setShown] = useState(false);
  // `id` goes to the error's text and `hint` to the field. The help serves as the hint unless the
  // caller gives one.
  const { id, hint } = useErrorHint(error, accessibilityHint ?? help);
  // The visible label is hidden from screen readers, so the field itself has to carry the name.
  // "Email" on a required field becomes "Email, " and the translated word; an `accessibilityLabel`
  // is used as it is.
  const spoken = accessibilityLabel ?? (label && required ? `${label}, ${t('input.required')}` : label);

  return (
    <View style={styles.piece}>
      {!!label && (
        <Text style={styles.label} aria-hidden>
          {label}
          {required && <Text style={styles.mark}> *</Text>}
        </Text>
      )}
      <View style={[styles.box, multiline && styles.boxTall, focused && styles.boxFocused, !!error && styles.boxWrong]}>
        {icon && <View style={[styles.icon, multiline && styles.iconTop]}>{icon}</View>}
        <TextInput
          placeholderTextColor={COLORS.textTertiary}
          selectionColor={COLORS.accent}
          aria-label={spoken}
          {...hint}
          {...(Platform.OS === 'web' && error && { 'aria-invalid': true })}
          {...field}
          multiline={multiline}
          secureTextEntry={secureTextEntry && !shown}
          onFocus={(event) => {
            setFocused(true);
            // The caller's handler was taken out of `field`, so it has to be called here or it
            // would be lost.
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          style={[
            styles.field,
            multiline && styles.fieldTall,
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
            aria-checked={shown}
            style={styles.toggle}
          >
            <Text style={styles.toggleText}>{shown ? t('input.hide') : t('input.show')}</Text>
          </Pressable>
        )}
      </View>
      <FieldError error={error} id={id} />
      {!!help && !error && <FieldHelp text={help} />}
    </View>
  );
}

const styles = StyleSheet.create({
  piece: { marginBottom: 20 },
  label: {
    fontFamily: FONTS.semiBold,
    fontSize: 14,
    color: COLORS.textSecondary,
    letterSpacing: 0.5,
    marginBottom: SPACING.sm,
  },
  mark: { fontFamily: FONTS.semiBold, color: COLORS.danger },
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
    // The box shows the focus.
    ...(Platform.OS === 'web' ? { outlineStyle: 'none' as 'solid' } : null),
  },
  fieldTall: { minHeight: 96, paddingVertical: 14, textAlignVertical: 'top' },
  besideIcon: { paddingLeft: SPACING.md },
  besideToggle: { paddingRight: 0 },
  toggle: { minHeight: 44, justifyContent: 'center', paddingHorizontal: SPACING.lg, paddingVertical: SPACING.sm },
  toggleText: { fontFamily: FONTS.semiBold, fontSize: 13, color: COLORS.accent },
});
