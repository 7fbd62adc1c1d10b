import { memo } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import type { Unit } from '@/api/records';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { Icon } from '../../Icon';
import { letterRoom } from '../../layout/letters';
import { Tick } from '../Tick';

/** The list relies on this height instead of measuring its rows. It is enough for two lines: the number comes last. */
export const rowHeight = () => Math.max(52, letterRoom(40));

interface Props {
  unit: Unit;
  label: string;
  multiple: boolean;
  chosen: boolean;
  disabled: boolean;
  /** Has to stay the same function, so that only rows that change are re-rendered. */
  onPress: (unit: Unit) => void;
}

export const UnitRow = memo(function UnitRow({ unit, label, multiple, chosen, disabled, onPress }: Props) {
  return (
    <Pressable
      role={multiple ? 'checkbox' : 'radio'}
      aria-label={label}
      aria-checked={chosen}
      disabled={disabled}
      onPress={() => onPress(unit)}
      style={[styles.row, { height: rowHeight() }, chosen && styles.chosen, disabled && styles.disabled]}
    >
      {multiple && <Tick checked={chosen} />}
      <Text numberOfLines={2} style={[styles.label, chosen && styles.chosenLabel]}>
        {label}
      </Text>
      {!multiple && chosen && <Icon name="check" size={18} color={COLORS.accentLight} />}
    </Pressable>
  );
});

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    paddingHorizontal: SPACING.md,
    borderRadius: RADIUS.sm,
  },
  chosen: { backgroundColor: withAlpha(COLORS.accent, 0.1) },
  disabled: { opacity: 0.45 },
  label: { flex: 1, fontFamily: FONTS.medium, fontSize: 15, color: COLORS.text },
  chosenLabel: { fontFamily: FONTS.semiBold, color: COLORS.accentLight },
});
