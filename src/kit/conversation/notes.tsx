/*
 * Draws the two centred rows of a thread that aren't bubbles: a small pill with the day, and a
 * bordered box with a system text and, unless it is missing or empty, its time below. Both are
 * stateless and share the `row` style, so a change of its spacing moves both.
 */
import { StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';

/** The day above its first message. */
export const DateSeparator = ({ label }: { label: string }) => (
  <View style={styles.row}>
    <Text role="heading" style={styles.day}>
      {label}
    </Text>
  </View>
);

/** A message in a thread that comes from the system, not from a person. */
export const SystemNote = ({ content, time }: { content?: string; time?: string }) => (
  <View style={styles.row}>
    <View style={styles.note}>
      <Text style={styles.content}>{content}</Text>
      {!!time && <Text style={styles.time}>{time}</Text>}
    </View>
  </View>
);

/**
 * `overflow` is hidden on `day` because iOS otherwise paints a text's background past its rounded
 * corners.
 */
const styles = StyleSheet.create({
  row: { alignItems: 'center', marginVertical: SPACING.sm },
  day: {
    paddingVertical: SPACING.xs,
    paddingHorizontal: SPACING.md,
    borderRadius: RADIUS.lg,
    backgroundColor: COLORS.surfaceLight,
    fontFamily: FONTS.medium,
    fontSize: 12,
    color: COLORS.textSecondary,
    overflow: 'hidden',
  },
  note: {
    maxWidth: '90%',
    alignItems: 'center',
    padding: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: withAlpha(COLORS.accent, 0.25),
    backgroundColor: withAlpha(COLORS.accent, 0.1),
  },
  content: {
    fontFamily: FONTS.medium,
    fontSize: 13,
    lineHeight: 18,
    color: COLORS.textSecondary,
    textAlign: 'center',
  },
  time: { marginTop: 2, fontFamily: FONTS.regular, fontSize: 12, color: COLORS.textSecondary },
});
