/*
 * Lists options as full-width radio rows with a title and perhaps a hint. The parent holds the
 * choice: a press passes the option's value to `onChange`, and the row whose value equals `value`
 * is drawn as chosen. Label, error and the other field props go on to FieldGroup, while
 * `radioStop` supplies each row's tabIndex.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { Icon, type IconName } from '../Icon';
import { IconTile } from '../IconTile';
import type { FieldProps } from './FieldFrame';
import { FieldGroup } from './FieldGroup';
import { radioStop } from './radios';
import { Tick } from './Tick';

interface Props<V> extends Omit<FieldProps<V>, 'onNext'> {
  /**
   * Values must differ even as text, because they are also the React keys: 1 and '1' would clash.
   */
  options: readonly Option<V>[];
}

interface Option<V> {
  value: V;
  title: string;
  hint?: string;
  /** The name for screen readers, instead of title and hint. */
  spoken?: string;
  /** Replaces the radio button's circle. `color` is that of the icon, and of the row while it is chosen. */
  icon?: IconName;
  color?: string;
}

/** A field for choosing one of several options that need an explanation. */
export function RadioRows<V extends string | number | null>(props: Props<V>) {
  const { options, value, onChange, disabled, ...field } = props;
  // Gets the values in the order in which the rows are drawn, along with the chosen one.
  const tabIndexOf = radioStop(
    options.map((option) => option.value),
    value,
  );
  return (
    <FieldGroup {...field} role="radiogroup" layout={styles.rows}>
      {options.map((option) => {
        // Compared strictly, so null can be an option of its own: it is chosen while `value` is
        // null, but not while it is undefined.
        const checked = option.value === value;
        // With an icon, the tile takes the circle's place and a check at the row's end shows the
        // choice. That check is transparent while not chosen rather than left out, so the texts
        // keep their width.
        const { icon, color } = option;
        return (
          <Pressable
            key={option.value}
            role="radio"
            aria-checked={checked}
            aria-label={option.spoken ?? [option.title, option.hint].filter(Boolean).join('. ')}
            aria-disabled={disabled}
            disabled={disabled}
            tabIndex={tabIndexOf(option.value)}
            onPress={() => onChange(option.value)}
            style={[
              styles.row,
              checked && styles.checked,
              checked && !!color && { borderColor: color, backgroundColor: withAlpha(color, 0.12) },
              disabled && styles.off,
            ]}
          >
            {icon ? (
              <IconTile givesWay round icon={icon} color={color} size={40} tint={0.16} />
            ) : (
              <Tick round checked={checked} />
            )}
            <View style={styles.texts}>
              <Text style={styles.title}>{option.title}</Text>
              {!!option.hint && <Text style={styles.hint}>{option.hint}</Text>}
            </View>
            {!!icon && <Icon name="check" color={checked ? color : 'transparent'} />}
          </Pressable>
        );
      })}
    </FieldGroup>
  );
}

/**
 * The order in the row's list matters: an option's own color comes after `checked` and so replaces
 * the accent border.
 */
const styles = StyleSheet.create({
  rows: { gap: SPACING.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 52,
    paddingVertical: SPACING.md,
    paddingHorizontal: SPACING.lg,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  checked: { borderColor: COLORS.accent },
  off: { opacity: 0.5 },
  texts: { flex: 1, gap: 2 },
  title: { ...TYPOGRAPHY.button, color: COLORS.text },
  hint: TEXTS.small,
});
