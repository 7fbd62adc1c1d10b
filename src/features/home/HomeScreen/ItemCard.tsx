import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '../../../config/color';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { Card } from '../../../kit/Card';
import { Icon, type IconName } from '../../../kit/Icon';

interface Props {
  icon: IconName;
  tone?: string;
  title: string;
  details: string;
  /** For what must be read in full: both texts may take a second line, and what stands at the end a row of its own. */
  wrap?: boolean;
  /** At the right end; a chevron unless told otherwise. */
  end?: ReactNode;
  /** Marks the card along its left edge. */
  edge?: string;
  /** After the title, for what is new. */
  mark?: ReactNode;
  onPress?: () => void;
}

/** An entry of a widget. */
export function ItemCard({ icon, tone = COLORS.accent, title, details, wrap, end, edge, mark, onPress }: Props) {
  const chevron = onPress && <Icon name="chevron-right" size={18} color={COLORS.textTertiary} />;
  return (
    <Card
      variant={onPress ? 'interactive' : 'default'}
      noPadding
      onPress={onPress}
      style={[styles.card, wrap && styles.wrapping]}
    >
      {edge && <View style={[styles.edge, { backgroundColor: edge }]} />}
      <View style={[styles.tile, { backgroundColor: withAlpha(tone, 0.14) }]}>
        <Icon name={icon} size={20} color={tone} />
      </View>
      <View style={styles.texts}>
        <View style={styles.titleRow}>
          <Text numberOfLines={wrap ? 2 : 1} style={[styles.title, mark ? styles.marked : undefined]}>
            {title}
          </Text>
          {mark}
        </View>
        <Text numberOfLines={wrap ? 2 : 1} style={styles.details}>
          {details}
        </Text>
      </View>
      {end === undefined ? chevron : end && <View style={styles.end}>{end}</View>}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 64,
    paddingVertical: SPACING.md,
    paddingHorizontal: SPACING.md,
    overflow: 'hidden',
  },
  wrapping: { flexWrap: 'wrap' },
  edge: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 3 },
  tile: { width: 40, height: 40, borderRadius: RADIUS.full, alignItems: 'center', justifyContent: 'center' },
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 150 },
  end: { marginLeft: 'auto' },
  titleRow: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  title: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text, flexShrink: 1 },
  marked: { fontFamily: FONTS.semiBold },
  details: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
});
