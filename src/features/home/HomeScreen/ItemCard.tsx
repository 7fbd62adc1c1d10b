import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { Card } from '@/kit/Card';
import { Chevron, type IconName } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { lineLimit } from '@/kit/layout/letters';

interface Props {
  icon: IconName;
  tone?: string;
  title: string;
  details: string;
  /** Beside the title, in the card's tone. */
  state?: string;
  /** At the right end, or below where there is no room. A chevron unless set; null for nothing. */
  end?: ReactNode;
  /** The colour of a line along the left edge. */
  edge?: string;
  /** Right after the title, like the dot of an unread announcement. */
  mark?: ReactNode;
  onPress?: () => void;
}

/** An entry of a widget. */
export function ItemCard({ icon, tone = COLORS.accent, title, details, state, end, edge, mark, onPress }: Props) {
  const chevron = onPress && <Chevron />;
  return (
    <Card
      variant={onPress ? 'interactive' : 'default'}
      noPadding
      onPress={onPress}
      style={[styles.card, end ? styles.wrapping : undefined]}
    >
      {edge && <View style={[styles.edge, { backgroundColor: edge }]} />}
      <IconTile icon={icon} color={tone} size={40} round />
      <View style={styles.texts}>
        <View style={[styles.titleRow, state ? styles.wrapping : undefined]}>
          <Text numberOfLines={lineLimit(end ? 2 : 1)} style={[styles.title, mark ? styles.marked : undefined]}>
            {title}
          </Text>
          {mark}
          {!!state && <Text style={[styles.state, { color: tone }]}>{state}</Text>}
        </View>
        <Text style={styles.details}>{details}</Text>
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
    padding: SPACING.md,
  },
  wrapping: { flexWrap: 'wrap' },
  edge: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 3 },
  // Without `flexShrink`: with it, phones take the basis of a row's only flexible part for 0, and the row never wraps.
  texts: { flexGrow: 1, flexBasis: 150 },
  end: { marginLeft: 'auto' },
  titleRow: { flexDirection: 'row', alignItems: 'center', columnGap: SPACING.sm },
  title: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text, flexShrink: 1 },
  marked: { fontFamily: FONTS.semiBold },
  state: { fontFamily: FONTS.semiBold, fontSize: 13, marginLeft: 'auto' },
  details: TEXTS.small,
});
