import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { SPACING } from '@/config/theme';
import { letterRoom } from '@/kit/layout/letters';

interface Props {
  unit: ReactNode;
  area: ReactNode;
  fee: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** A line of the table of fees: room for "1,250.00" in both number columns, and the rest for the unit's name. */
export function FeeColumns({ unit, area, fee, style }: Props) {
  const room = { flexBasis: letterRoom(96) };
  return (
    <View style={[styles.row, style]}>
      <View style={[styles.cell, styles.unit, room]}>{unit}</View>
      <View style={[styles.cell, room]}>{area}</View>
      <View style={[styles.cell, room]}>{fee}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  cell: { flexShrink: 1, minWidth: 0 },
  unit: { flexGrow: 1 },
});
