import { createContext, useContext, useId, type ReactNode, type Ref } from 'react';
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
import { COLORS, FONTS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { TouchMargin } from '../layout/TouchMargin';
import { LiveRegion } from '../LiveRegion';

export { limitKey } from './pickerValues';

/** What every field takes. A form fills in most of it: `<DateField label={…} {...form.field('day')} />`. */
export interface FieldProps<V> {
  value: V;
  onChange: (value: V) => void;
  label?: string;
  /** Only marks the field: it is the form's `check` that refuses an empty one. */
  required?: boolean;
  error?: string | null;
  /** Shown below the field while there is no error. */
  help?: string;
  disabled?: boolean;
  /** The element that is pressed or typed in. */
  ref?: Ref<ViewInstance>;
  /** For text fields: called by the keyboard's "next". */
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

export const RequiredMark = () => <Text style={styles.mark}>{'\u00a0*'}</Text>;

interface LabelProps {
  label?: string;
  required?: boolean;
  onClear?: () => void;
}

/** Within a `FieldRow`: the height of its highest label, and the function with which each field reports its own. */
export const RowLabels = createContext<{ height: number; tell: (height: number) => void } | null>(null);

/** Above a field: its label with the required mark, and a link that empties it. */
export function FieldLabel({ label, required, onClear }: LabelProps) {
  const { t } = useTranslation();
  const row = useContext(RowLabels);
  if (!label && !onClear) return null;
  return (
    <View style={[styles.labelRoom, row && { minHeight: row.height }]}>
      <View
        style={styles.labelRow}
        onLayout={row ? ({ nativeEvent }) => row.tell(nativeEvent.layout.height) : undefined}
      >
        {/* Screen readers get the label from the field itself. */}
        <Text aria-hidden style={styles.label}>
          {label}
          {!!label && required && <RequiredMark />}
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
    </View>
  );
}

/** Keep it mounted while there is no error: screen readers speak one when it appears. */
export const FieldError = ({ error, note }: { error?: string | null; note?: string }) => (
  <LiveRegion>
    {error ? <Text style={styles.error}>{error}</Text> : !!note && <Text style={styles.help}>{note}</Text>}
  </LiveRegion>
);

/** An error moves everything below it. It waits for this many ms, until the press that left the field has ended. */
export const PRESS_LANDS = 200;

/** Lower limits belong to numbers and codes, of which anybody sees that they are full. */
const SHORTEST_TEXT = 8;

/** A note for a text that has reached its limit: phones and browsers cut off whatever is typed or pasted beyond it. */
export function useLimitNote(text = '', max = Infinity): string | undefined {
  const { t } = useTranslation('components');
  return max >= SHORTEST_TEXT && text.length >= max ? t('input.full', { max }) : undefined;
}

/** Makes screen readers read a field's error or help after its name: on phones as a hint, in browsers by its id. */
export function useHint(error?: string | null, help?: string) {
  const id = useId();
  const hint = Platform.OS === 'web' ? { 'aria-describedby': id } : { accessibilityHint: error || help };
  return { id, hint };
}

interface FrameProps extends LabelProps, Pick<FieldProps<never>, 'error' | 'help' | 'ref' | 'style'> {
  /** From `useHint`. */
  id?: string;
  /** Replaces the help, and is spoken when it appears, as errors are. */
  note?: string;
  /** At the end of the line below the field. */
  count?: string;
  children: ReactNode;
}

/**
 * A field with its label above it, and its error or help below. It also goes around what isn't one field but has an
 * error of its own, such as the entries of a list: `<FieldFrame {...form.field('stops')} label={…}>`.
 */
export const FieldFrame = ({
  label,
  required,
  onClear,
  error,
  help,
  note,
  id,
  count,
  ref,
  style,
  children,
}: FrameProps) => (
  <View style={style}>
    <FieldLabel label={label} required={required} onClear={onClear} />
    {children}
    <View ref={ref} style={styles.below}>
      <View id={id} style={styles.said}>
        <FieldError error={error} note={note} />
        {!!help && !error && !note && <Text style={styles.help}>{help}</Text>}
      </View>
      {!!count && (
        <Text accessibilityLiveRegion="polite" style={styles.help}>
          {count}
        </Text>
      )}
    </View>
  </View>
);

const styles = StyleSheet.create({
  labelRoom: { justifyContent: 'flex-end', marginBottom: SPACING.sm },
  labelRow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: SPACING.sm,
  },
  label: { flexShrink: 1, fontFamily: FONTS.semiBold, fontSize: 14, color: COLORS.textSecondary, letterSpacing: 0.5 },
  mark: { fontFamily: FONTS.semiBold, color: COLORS.danger },
  clear: { fontFamily: FONTS.semiBold, fontSize: 13, color: COLORS.accent },
  error: { fontFamily: FONTS.medium, fontSize: 13, color: COLORS.danger, marginTop: 6 },
  below: { flexDirection: 'row', gap: SPACING.md },
  said: { flex: 1 },
  help: { ...TEXTS.small, marginTop: 6 },
});

export const fieldStyles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    minHeight: 59, // with its border, as high as a field that is typed in
    paddingHorizontal: SPACING.lg,
    paddingVertical: SPACING.sm,
    backgroundColor: COLORS.inputBackground,
    borderRadius: RADIUS.lg,
    borderWidth: 1.5,
    borderColor: COLORS.border,
  },
  // Leaves room for a second line: "Mañana, mié 31 dic" would be cut off in a narrow row.
  twoLines: { paddingHorizontal: SPACING.md, paddingVertical: SPACING.xs },
  day: { fontSize: 15 },
  focused: { borderColor: COLORS.accent },
  error: { borderColor: COLORS.danger },
  disabled: { opacity: 0.5 },
  value: { flex: 1, minWidth: 0, fontFamily: FONTS.medium, fontSize: 16, color: COLORS.text },
  placeholder: { color: COLORS.textTertiary },
});
