/*
 * Sums up a patrol round in one card: time, percentage, bar and three figures. All of it is
 * derived from the `round` passed in on each render, so the card keeps no state and changes when
 * its parent passes a new round.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { PatrolRound } from '@/api/patrol';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { FigureRow } from '@/kit/Figures';
import { Heading } from '@/kit/Heading';
import { IconLine } from '@/kit/IconLine';
import { ProgressBar } from '@/kit/ProgressBar';
import { countsOf, durationOf } from '../round';

export function ProgressCard({ round }: { round: PatrolRound }) {
  const { t } = useTranslation('patrol');
  const { scanned, total, incidents } = countsOf(round);
  // Taken from the round and not worked out from the counts beside it; a round without a
  // percentage shows 0.
  const percentage = round.completionPercentage ?? 0;
  // Pending never drops below zero: 5 points with 3 scanned leave 2, while 6 scans for 5 points
  // give 0 instead of -1. Incidents take the warning color from the first one on.
  const figures = [
    { label: t('active.scanned'), value: scanned, color: COLORS.success },
    { label: t('active.pending'), value: Math.max(0, total - scanned), color: COLORS.text },
    { label: t('active.incidents'), value: incidents, color: incidents ? COLORS.warning : COLORS.text },
  ];
  return (
    <Card variant="elevated" gap={SPACING.md}>
      <View style={styles.row}>
        <View style={styles.texts}>
          <Heading>{t('active.roundProgress')}</Heading>
          <IconLine icon="clock">{durationOf(round)}</IconLine>
        </View>
        <Text aria-label={t('active.percentA11y', { n: percentage })} style={styles.percentage}>
          {percentage}%
        </Text>
      </View>
      <ProgressBar value={percentage} label={t('active.roundProgress')} />
      <FigureRow figures={figures} />
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: SPACING.sm },
  texts: { flex: 1, gap: SPACING.xs },
  percentage: { ...TYPOGRAPHY.h2, fontFamily: FONTS.bold, color: COLORS.accent },
});
