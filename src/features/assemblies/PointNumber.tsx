/*
 * Draws an agenda point's number in a tinted circle that is sized by `letterRoom`, for the text
 * inside to fit.
 */
import { StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '../../config/color';
import { COLORS, FONTS, RADIUS } from '../../config/theme';
import { letterRoom } from '../../kit/letters';

/** The number of a point of the agenda. */
export const PointNumber = ({ children }: { children: number }) => (
  <View style={[styles.circle, { minWidth: letterRoom(28), height: letterRoom(28) }]}>
    <Text style={styles.number}>{children}</Text>
  </View>
);

/**
 * The size is set where it is used: a minimum width, not a fixed one, lets a long number stretch
 * the circle into a pill.
 */
const styles = StyleSheet.create({
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.full,
    backgroundColor: withAlpha(COLORS.accent, 0.14),
  },
  number: { fontFamily: FONTS.semiBold, fontSize: 14, color: COLORS.accent },
});
