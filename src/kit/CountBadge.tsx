import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, FONTS, RADIUS } from '@/config/theme';
import { letterRoom } from './layout/letters';

interface Props {
  /** Usually from `formatBadgeCount`. Without a text, nothing is rendered. */
  text: string | undefined;
  /** Gold instead of red: for a count that asks nothing of the person. */
  calm?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The text of a count badge: "99+" at most, and undefined where there is nothing to count. */
export function formatBadgeCount(count?: number | null): string | undefined {
  if (!count || !(count > 0)) return undefined;
  return count > 99 ? '99+' : String(Math.floor(count));
}

/** A number in a circle. */
export const CountBadge = ({ text, calm = false, style }: Props) =>
  text && (
    <View style={[styles.circle, { minWidth: letterRoom(16) + 6 }, calm && styles.calm, style]}>
      <Text style={[styles.text, calm && styles.calmText]}>{text}</Text>
    </View>
  );

const styles = StyleSheet.create({
  circle: {
    paddingHorizontal: 6,
    paddingVertical: 3,
    borderRadius: RADIUS.full,
    alignItems: 'center',
    backgroundColor: COLORS.danger,
  },
  text: { fontFamily: FONTS.bold, fontSize: 12, lineHeight: 16, color: COLORS.textInverse },
  calm: { backgroundColor: COLORS.accent },
  calmText: { color: COLORS.onAccent },
});
