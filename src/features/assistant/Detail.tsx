/*
 * Draws an icon with a short text beside it, in the colours of a badge tone or in the secondary
 * text colour, and provides the row style in which several of them wrap.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { BADGE_TONES } from '../../kit/Badge';
import { Icon, type IconName } from '../../kit/Icon';
import type { Tone } from '../../kit/status';

/** One of several details side by side: who, when, where from. */
export function Detail({ icon, tone, children }: { icon: IconName; tone?: Tone; children: string }) {
  const { base, text } = tone ? BADGE_TONES[tone] : { base: COLORS.textSecondary, text: COLORS.textSecondary };
  return (
    <View style={styles.detail}>
      <Icon name={icon} size={16} color={base} />
      <Text style={[styles.text, { color: text }]}>{children}</Text>
    </View>
  );
}

/** Around them. */
export const detailRow = { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.md } as const;

/**
 * Shrinking text within a full-width limit makes a long detail wrap instead of running past the
 * edge.
 */
const styles = StyleSheet.create({
  detail: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs, maxWidth: '100%' },
  text: { ...TYPOGRAPHY.bodySm, flexShrink: 1, minWidth: 0 },
});
