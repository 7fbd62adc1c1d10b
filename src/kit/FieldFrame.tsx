import { useId, type ReactNode, type Ref } from 'react';
import {
  Platform,
  Pressable,
  StyleSheet,
  Text,
  View,
  type StyleProp,
  type ViewInstance,
  type ViewStyle,
} from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../config/theme';
import { useTranslation } from '../i18n/text';
import { TouchMargin } from './TouchMargin';

export { limitKey } from './pickerValues';

/** What every field takes. A form fills in most of it: `<DateField label={…} {...form.field('day')} />`. */
export interface FieldProps<V> {
  value: V;
  onChange: (value: V) => void;
  label?: string;
  /** Marks the field; what it lacks is told by the form's check. */
  required?: boolean;
  error?: string | null;
  /** Under the field, in the place that an error takes. */
  help?: string;
  disabled?: boolean;
  /** What is pressed or typed in. */
  ref?: Ref<ViewInstance>;
  /** For the keyboard's key, where the field is typed in. */
  onNext?: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  accessibilityLabel?: string;
}

/** "Fecha, obligatorio: Hoy, lun 5 ene" */
export function fieldA11yLabel(label = '', required = false, value = '', requiredHint = ''): string {
  const name = [label, required ? requiredHint : ''].filter(Boolean).join(', ');
  return [name, value].filter(Boolean).join(': ');
}

interface LabelProps {
  label?: string;
  required?: boolean;
  onClear?: () => void;
}

/**
 * Above a field: its label with the required mark, and a link that empties it. On one line unless it `wraps`, so that
 * fields in a row stand level.
 */
export function FieldLabel({ label, required, onClear, wraps }: LabelProps & { wraps?: boolean }) {
  const { t } = useTranslation();
  if (!label && !onClear) return null;
  return (
    <View style={styles.labelRow}>
      {/* The field itself says it. */}
      <Text aria-hidden numberOfLines={wraps ? undefined : 1} style={styles.label}>
        {label}
        {!!label && required && <Text style={styles.mark}> *</Text>}
      </Text>
      {onClear && (
        <Pressable
          onPress={onClear}
          hitSlop={12}
          role="button"
          aria-label={[t('field.clear'), label].filter(Boolean).join(' ')}
        >
          <TouchMargin size={12} />
          <Text style={styles.clear}>{t('field.clear')}</Text>
        </Pressable>
      )}
    </View>
  );
}

/**
 * Spoken when it appears: the place for it must be there before. Android drops a view that draws nothing, and what it
 * says with it, unless it is not `collapsable`.
 */
export const FieldError = ({ error, id }: { error?: string | null; id?: string }) => (
  <View aria-live="polite" collapsable={false} id={id}>
    {!!error && <Text style={styles.error}>{error}</Text>}
  </View>
);

/** What to know while filling in the field. */
export const FieldHelp = ({ text, id }: { text: string; id?: string }) => (
  <Text id={id} style={styles.help}>
    {text}
  </Text>
);

/** Ties a field to its error, which is read after its name. Phones take it as a hint, browsers look it up by its id. */
export function useErrorHint(error?: string | null, otherHint?: string) {
  const id = useId();
  const hint =
    Platform.OS === 'web' ? { 'aria-describedby': error ? id : undefined } : { accessibilityHint: error || otherHint };
  return { id, hint };
}

interface FrameProps extends LabelProps, Pick<FieldProps<never>, 'error' | 'style'> {
  children: ReactNode;
}

/** A field with its label and its error. Fields in a row share its width. */
export const FieldFrame = ({ label, required, error, onClear, style, children }: FrameProps) => (
  <View style={[styles.frame, style]}>
    <FieldLabel label={label} required={required} onClear={onClear} />
    {children}
    <FieldError error={error} />
  </View>
);

const styles = StyleSheet.create({
  // In a column of a browser, fields of different heights would get the same one without the last of these.
  frame: { flex: 1, minWidth: 0, minHeight: 'auto' },
  labelRow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: SPACING.sm,
    marginBottom: SPACING.sm,
  },
  label: { flexShrink: 1, fontFamily: FONTS.semiBold, fontSize: 14, color: COLORS.textSecondary, letterSpacing: 0.5 },
  mark: { fontFamily: FONTS.semiBold, color: COLORS.danger },
  clear: { fontFamily: FONTS.semiBold, fontSize: 13, color: COLORS.accent },
  error: { fontFamily: FONTS.medium, fontSize: 13, color: COLORS.danger, marginTop: 6, marginLeft: 4 },
  help: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary, marginTop: 6, marginLeft: 4 },
});

export const fieldStyles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    minHeight: 48,
    paddingHorizontal: SPACING.md,
    paddingVertical: SPACING.sm,
    backgroundColor: COLORS.inputBackground,
    borderRadius: RADIUS.md,
    borderWidth: 1.5,
    borderColor: COLORS.border,
  },
  // In a narrow row "Mañana, mié 31 dic" takes a second line, before its day is cut off.
  twoLines: { paddingVertical: SPACING.xs },
  focused: { borderColor: COLORS.accent },
  error: { borderColor: COLORS.danger },
  disabled: { opacity: 0.5 },
  value: { flex: 1, minWidth: 0, fontFamily: FONTS.medium, fontSize: 15, color: COLORS.text },
  placeholder: { color: COLORS.textTertiary },
});
