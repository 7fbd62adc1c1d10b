import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, FONTS, RADIUS } from '@/config/theme';
import { letterRoom } from './layout/letters';

interface Props {
  /** Mostly from `formatBadgeCount`; nothing is drawn without one. */
  text: string | undefined;
  /** For numbers of which none waits for the person. */
  calm?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The text of a count badge; nothing for a count that needs none. */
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
