/*
 * Draws a checkbox beside a sentence that ends in a link to the privacy policy. It keeps no state:
 * pressing the box or the sentence hands the opposite of `value` to `onChange`, and the form
 * passes the new value back. The form's error is tied to the box through the id and hint from
 * `useHint`.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon } from '../Icon';
import { TouchMargin } from '../layout/TouchMargin';
import { FieldError, fieldStyles, useHint, type FieldProps } from './FieldFrame';
import { openPrivacyPolicy } from './privacyPolicy';

/**
 * There is no label among these, as the wording comes from the translations.
 */
type Props = Pick<FieldProps<boolean>, 'value' | 'onChange' | 'disabled' | 'error' | 'ref'>;

/** "I have read and accept the Privacy Policy", for every form that makes an account. */
export const PrivacyConsent = memo(function PrivacyConsent({ value, onChange, disabled = false, error, ref }: Props) {
  const { t } = useTranslation('auth');
  // Accepting hides the error at once, even if the form still passes it. Border, hint and message
  // all read `shownError`, so they go together.
  const shownError = value ? undefined : error;
  const { id, hint } = useHint(shownError);
  // Shared by box and sentence. The sentence loses this handler while disabled, as the box's
  // `disabled` doesn't reach it.
  const toggle = () => onChange(!value);
  return (
    <View>
      <View style={[styles.row, disabled && fieldStyles.disabled]}>
        <Pressable
          ref={ref}
          onPress={toggle}
          disabled={disabled}
          hitSlop={10}
          role="checkbox"
          aria-checked={value}
          aria-disabled={disabled}
          aria-label={`${t('privacy.consentPrefix')} ${t('privacy.policyLink')}`}
          {...hint}
          style={[styles.box, value && styles.checked, !!shownError && styles.wrong]}
        >
          <TouchMargin size={12} />
          {value && <Icon name="check" size={16} color={COLORS.onAccent} strokeWidth={3} />}
        </Pressable>
        <Text style={styles.label} onPress={disabled ? undefined : toggle} suppressHighlighting>
          {t('privacy.consentPrefix')}{' '}
          <Text style={styles.link} role="link" onPress={() => openPrivacyPolicy()}>
            {t('privacy.policyLink')}
          </Text>
        </Text>
      </View>
      <View id={id} style={!!shownError && styles.error}>
        <FieldError error={shownError} />
      </View>
    </View>
  );
});

/**
 * The box is 24 wide and high. With a `hitSlop` of 10 on each side, 24 + 2 × 10 = 44 can be
 * pressed, which is also the row's least height. `wrong` comes last in the box's list, so its
 * border wins.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, minHeight: 44 },
  box: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.xs + 2,
    borderWidth: 1.5,
    borderColor: COLORS.gray500,
  },
  checked: { backgroundColor: COLORS.primary, borderColor: COLORS.primary },
  wrong: { borderColor: COLORS.danger, borderWidth: 2 },
  label: { flex: 1, color: COLORS.textSecondary, fontFamily: FONTS.regular, fontSize: 14, lineHeight: 20 },
  link: { color: COLORS.accent, fontFamily: FONTS.semiBold, textDecorationLine: 'underline' },
  // Right below the label.
  error: { marginTop: -SPACING.sm, marginLeft: 32 },
});
