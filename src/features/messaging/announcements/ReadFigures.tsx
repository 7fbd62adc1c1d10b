/*
 * Draws a row of equally wide figures, each a value above its label, with a line at the left of
 * each one but the first.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '../../../config/theme';

interface Props {
  /**
   * The label is also the React key, so no two figures in a row may share one. It is read aloud
   * with its value as one phrase, such as "Total: 12". Without a colour the value takes that of
   * normal text.
   */
  figures: { label: string; value: string | number; color?: string }[];
}

/** Numbers parted by thin lines, within a card. */
export const ReadFigures = ({ figures }: Props) => (
  <View style={styles.row}>
    {figures.map(({ label, value, color = COLORS.text }, at) => (
      <View key={label} accessible aria-label={`${label}: ${value}`} style={[styles.item, at > 0 && styles.parted]}>
        <Text style={[styles.value, { color }]}>{value}</Text>
        <Text style={styles.label}>{label}</Text>
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  item: { flex: 1, alignItems: 'center', paddingHorizontal: SPACING.xs },
  parted: { borderLeftWidth: StyleSheet.hairlineWidth, borderLeftColor: COLORS.border },
  value: { ...TYPOGRAPHY.h3, fontFamily: FONTS.bold },
  label: { ...TYPOGRAPHY.caption, letterSpacing: 0, color: COLORS.textSecondary, textAlign: 'center' },
});
