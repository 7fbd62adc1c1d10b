/*
 * Draws a step's points as checkboxes without any state of its own. The ticked points come in
 * through `value`, and a press hands a complete new list to onChange, so a tick shows only once
 * the parent passes that list back in.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { Icon } from '@/kit/Icon';

interface Props {
  items: readonly string[];
  /**
   * The ticked points by their text, in the order of ticking, as a new one goes to the end.
   */
  value: readonly string[];
  onChange: (value: string[]) => void;
  disabled: boolean;
}

/** The points of a step to tick off, in rows that are large enough to hit in a hurry. */
export const Checklist = ({ items, value, onChange, disabled }: Props) => (
  <View style={styles.rows}>
    {items.map((item, at) => {
      // Points are told apart by text alone, so those with the same text are ticked and cleared
      // together. With ['Valve', 'Hose'] ticked, a press on Valve hands over ['Hose'].
      const checked = value.includes(item);
      return (
        <Pressable
          key={at}
          role="checkbox"
          aria-checked={checked}
          aria-label={item}
          aria-disabled={disabled}
          disabled={disabled}
          onPress={() => onChange(checked ? value.filter((each) => each !== item) : [...value, item])}
          style={({ pressed }) => [styles.row, checked && styles.checked, (pressed || disabled) && styles.faint]}
        >
          <Icon
            name={checked ? 'square-check' : 'square'}
            size={28}
            color={checked ? COLORS.success : COLORS.textSecondary}
          />
          <Text style={styles.text}>{item}</Text>
        </Pressable>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  rows: { gap: SPACING.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 56,
    paddingHorizontal: SPACING.md,
    paddingVertical: SPACING.sm,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
  },
  checked: { borderColor: COLORS.success, backgroundColor: withAlpha(COLORS.success, 0.14) },
  faint: { opacity: 0.6 },
  text: { ...TYPOGRAPHY.h3, fontFamily: FONTS.medium, flex: 1, color: COLORS.text },
});
