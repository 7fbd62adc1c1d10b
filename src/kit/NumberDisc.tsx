import { StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS } from '@/config/theme';
import { letterRoom } from './layout/letters';

/** A number in a circle: the position of a step or point in its list. `filled` highlights it. */
export const NumberDisc = ({ number, filled = false }: { number: number; filled?: boolean }) => (
  <View style={[styles.disc, { minWidth: letterRoom(28), height: letterRoom(28) }, filled && styles.filled]}>
    <Text style={[styles.number, filled && styles.onAccent]}>{number}</Text>
  </View>
);

const styles = StyleSheet.create({
  disc: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.full,
    backgroundColor: withAlpha(COLORS.accent, 0.14),
  },
  filled: { backgroundColor: COLORS.accent },
  number: { fontFamily: FONTS.semiBold, fontSize: 14, color: COLORS.accent },
  onAccent: { color: COLORS.onAccent },
});
