/*
 * Draws pulsing shapes in place of content that is still loading. Each shape comes down to the one
 * block at the start, which fetches the pulse and sets the colour; the others only arrange such
 * blocks in the layout of a card, a row or a page. None of them sees any data: sizes and counts
 * come from the caller or are fixed here.
 */
import { Animated, StyleSheet, View, type DimensionValue, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, RADIUS, SPACING } from '@/config/theme';
import { usePulse } from './pulse';

interface BlockProps {
  width?: DimensionValue;
  height?: number;
  borderRadius?: number;
  style?: StyleProp<ViewStyle>;
}

/**
 * The caller's `style` comes last, so it wins over the size, the radius and even the opacity of
 * the pulse.
 */
export function Skeleton({ width = '100%', height = 20, borderRadius = RADIUS.sm, style }: BlockProps) {
  const pulse = usePulse();
  return <Animated.View style={[styles.block, { width, height, borderRadius }, pulse, style]} />;
}

interface TextProps {
  lines?: number;
  lineHeight?: number;
  lastLineWidth?: DimensionValue;
  style?: StyleProp<ViewStyle>;
}

/**
 * Only the last line is shorter: with 3 lines, 0 and 1 are full width and 2 is 60%. A single line
 * is also the last one, so it gets 60% too.
 */
export const SkeletonText = ({ lines = 3, lineHeight = 16, lastLineWidth = '60%', style }: TextProps) => (
  <View style={[styles.lines, style]}>
    {Array.from({ length: lines }, (_, line) => (
      <Skeleton key={line} height={lineHeight} width={line === lines - 1 ? lastLineWidth : '100%'} />
    ))}
  </View>
);

/**
 * Half the size as radius makes a circle: 48 gives 24. That is why `size` has to be a number, not
 * a percentage.
 */
export const SkeletonAvatar = ({ size = 48, style }: { size?: number; style?: StyleProp<ViewStyle> }) => (
  <Skeleton width={size} height={size} borderRadius={size / 2} style={style} />
);

export const SkeletonCard = () => (
  <View style={[styles.surface, styles.card]}>
    <Skeleton width="60%" height={22} />
    <SkeletonText lines={2} />
    <Skeleton width="40%" height={36} borderRadius={RADIUS.md} />
  </View>
);

/**
 * `rest` takes the width left beside the avatar, so the percentages count from that and not from
 * the whole row.
 */
export const SkeletonChatItem = () => (
  <View style={styles.row}>
    <SkeletonAvatar />
    <View style={styles.rest}>
      <View style={styles.ends}>
        <Skeleton width="45%" height={16} />
        <Skeleton width={40} height={12} />
      </View>
      <Skeleton height={12} />
      <Skeleton width="70%" height={12} />
    </View>
  </View>
);

export const SkeletonPackageItem = () => (
  <View style={styles.row}>
    <Skeleton width={56} height={56} borderRadius={RADIUS.md} />
    <View style={styles.rest}>
      <Skeleton width="70%" height={16} />
      <Skeleton width="50%" height={12} />
      <Skeleton width="40%" height={12} />
    </View>
    <Skeleton width={60} height={24} borderRadius={RADIUS.full} />
  </View>
);

export const SkeletonStatsCard = () => (
  <View style={[styles.surface, styles.card, styles.centred]}>
    <Skeleton width={40} height={40} borderRadius={RADIUS.md} />
    <Skeleton width={60} height={28} />
    <Skeleton width={80} height={12} />
  </View>
);

export const ListRowSkeleton = () => (
  <View style={[styles.surface, styles.row]}>
    <SkeletonAvatar size={44} />
    <View style={styles.rest}>
      <Skeleton width="65%" height={16} />
      <Skeleton width="40%" height={12} />
    </View>
  </View>
);

/**
 * With 0 sections only the two heading lines remain.
 */
export const DetailSkeleton = ({ sections }: { sections: number }) => (
  <View style={styles.sections}>
    <Skeleton width="55%" height={28} />
    <Skeleton width="35%" height={14} />
    {Array.from({ length: sections }, (_, section) => (
      <View key={section} style={[styles.surface, styles.card]}>
        <Skeleton width="30%" height={16} />
        <SkeletonText />
      </View>
    ))}
  </View>
);

/**
 * `surface` holds just the look, `card` and `row` the spacing, so that a row can be drawn with or
 * without a surface.
 */
const styles = StyleSheet.create({
  block: { backgroundColor: COLORS.surfaceLight },
  lines: { gap: 8 },
  surface: {
    backgroundColor: COLORS.surface,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.borderLight,
  },
  card: { padding: SPACING.lg, gap: SPACING.md },
  centred: { alignItems: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, padding: SPACING.md },
  rest: { flex: 1, gap: SPACING.sm },
  ends: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center' },
  sections: { gap: SPACING.md },
});
