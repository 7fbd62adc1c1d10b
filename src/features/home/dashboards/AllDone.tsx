/*
 * Draws a card with a check mark beside a title and subtitle, both of which arrive already
 * translated.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { Card } from '../../../kit/Card';
import { Icon } from '../../../kit/Icon';

/** Nothing waits. */
export const AllDone = ({ title, subtitle }: { title: string; subtitle: string }) => (
  <Card variant="elevated" style={styles.card}>
    <Icon name="circle-check" size={28} color={COLORS.success} />
    <View style={styles.texts}>
      <Text style={styles.title}>{title}</Text>
      <Text style={styles.subtitle}>{subtitle}</Text>
    </View>
  </Card>
);

/**
 * `flex: 1` gives the texts the width that the icon leaves, so long ones wrap inside the card
 * instead of running past its edge.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, padding: SPACING.lg },
  texts: { flex: 1 },
  title: { ...TYPOGRAPHY.body, fontFamily: FONTS.semiBold, color: COLORS.text },
  subtitle: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
});
