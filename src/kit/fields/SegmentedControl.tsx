import { memo } from 'react';
import { PixelRatio, Pressable, StyleSheet, Text } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { wordRoom } from '../layout/letters';
import type { FieldProps } from './FieldFrame';
import { FieldGroup } from './FieldGroup';

interface Props<V extends string> extends FieldProps<V> {
  options: readonly { value: V; label: string }[];
}

/** One of a few values or views, side by side. */
function SegmentedControlOf<V extends string>(props: Props<V>) {
  const { options, value, onChange, disabled = false, ...field } = props;
  return (
    <FieldGroup {...field} role="tablist" layout={[styles.frame, disabled && styles.disabled]}>
      {options.map((option) => {
        const selected = option.value === value;
        // Segments that don't fit wrap into another line. Browsers keep a dot with the word before it.
        const minWidth = wordRoom(option.label.replaceAll(' ·', '\u00a0·'), 14) + 2 * SPACING.xs;
        // They are equally wide where they can be. With larger letters, those with longer words get more of the row.
        const flexBasis = PixelRatio.getFontScale() > 1 ? minWidth : 0;
        return (
          <Pressable
            key={option.value}
            role="tab"
            aria-label={option.label}
            aria-selected={selected}
            aria-disabled={disabled}
            disabled={disabled}
            onPress={() => selected || onChange(option.value)}
            style={({ pressed }) => [
              styles.segment,
              { minWidth, flexBasis },
              pressed && styles.pressed,
              selected && styles.selected,
            ]}
          >
            <Text style={[styles.label, selected && styles.selectedLabel]}>{option.label}</Text>
          </Pressable>
        );
      })}
    </FieldGroup>
  );
}
export const SegmentedControl = memo(SegmentedControlOf) as typeof SegmentedControlOf; // `memo` isn't generic

const styles = StyleSheet.create({
  frame: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    padding: 3,
    gap: 3,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  disabled: { opacity: 0.5 },
  segment: {
    flexGrow: 1,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    // No horizontal padding: with large letters, phones would break "Proveedor" in two.
    paddingVertical: SPACING.xs,
    borderRadius: RADIUS.md - 3,
  },
  pressed: { backgroundColor: COLORS.overlayAccent },
  selected: { backgroundColor: COLORS.accent },
  label: { fontFamily: FONTS.semiBold, fontSize: 14, color: COLORS.textSecondary, textAlign: 'center' },
  selectedLabel: { color: COLORS.onAccent },
});
