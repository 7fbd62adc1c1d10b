/*
 * Draws a filled circle with up to two initials, hidden from screen readers because it only
 * repeats the name.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS } from '../../config/theme';

/** The first letters of somebody's first two names, for people without a photo. */
export function Initials({ name, dimmed = false }: { name: string; dimmed?: boolean }) {
  // Dropping empty parts makes double spaces harmless: "Ana  María López" gives "AM". An empty
  // name leaves the circle blank. Spreading each part keeps a first character made of a surrogate
  // pair whole.
  const names = name.split(' ').filter(Boolean).slice(0, 2);
  return (
    <View aria-hidden style={[styles.circle, dimmed && styles.dimmed]}>
      <Text allowFontScaling={false} style={styles.text}>
        {names.map((part) => [...part][0]).join('')}
      </Text>
    </View>
  );
}

/**
 * Exported so that layouts can line up with the circle.
 */
export const INITIALS_SIZE = 44;

const styles = StyleSheet.create({
  circle: {
    width: INITIALS_SIZE,
    height: INITIALS_SIZE,
    borderRadius: RADIUS.full,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: COLORS.accent,
  },
  dimmed: { backgroundColor: COLORS.gray600 },
  text: { fontFamily: FONTS.bold, fontSize: 16, color: COLORS.onAccent },
});
