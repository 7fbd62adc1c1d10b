/*
 * Shows three figures about an announcement: sent to, read by, and the share of readers.
 * `readRateOf` works them out from the message, so nothing is fetched or kept here. The whole card
 * is the button; "view detail" with its arrow is only a hint and has no press of its own.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Broadcast } from '@/api/broadcasts';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { FigureRow } from '@/kit/Figures';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { readRateOf } from '../rules';

/** How many have read an announcement. A press opens the list of who has. */
export function Statistics({ message, onPress }: { message: Broadcast; onPress: () => void }) {
  const { t } = useTranslation('broadcasts');
  // `color` goes with the percentage alone; the two counts keep the usual colour of figures.
  const { total, read, percentage, color } = readRateOf(message);
  return (
    <Card variant="elevated" gap={SPACING.md} accessibilityLabel={t('detail.statsA11y')} onPress={onPress}>
      <View style={styles.head}>
        <Heading style={styles.title}>{t('detail.statsTitle')}</Heading>
        <View style={styles.link}>
          <Text style={styles.linkText}>{t('detail.viewDetail')}</Text>
          <Icon name="chevron-right" size={16} color={COLORS.accent} />
        </View>
      </View>
      <FigureRow
        parted
        figures={[
          { label: t('detail.statSentTo'), value: total },
          { label: t('detail.statReadBy'), value: read },
          { label: t('detail.statPercentage'), value: `${percentage}%`, color },
        ]}
      />
      <Text style={styles.hint}>{t('detail.statsHint')}</Text>
    </Card>
  );
}

/**
 * `head` may wrap, so with large letters the link drops below the title and neither is cut off.
 * `flexShrink` lets a long title break into lines within the row.
 */
const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: SPACING.sm,
  },
  title: { flexShrink: 1 },
  link: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  linkText: { ...TYPOGRAPHY.label, color: COLORS.accent },
  hint: { ...TYPOGRAPHY.caption, color: COLORS.textSecondary, textAlign: 'center' },
});
