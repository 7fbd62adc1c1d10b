/*
 * Draws the top of a round's look back: status and start above a card with guard, duration and
 * progress. Counts, duration and the bar's colour come from the shared round helpers, while the
 * percentage is the round's own field. Nothing is kept between renders.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { PatrolRound } from '@/api/patrol';
import { fullNameOf } from '@/api/refs';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { capital, formatFullMoment } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Facts } from '@/kit/Facts';
import { ProgressBar } from '@/kit/ProgressBar';
import { getStatusBadge } from '@/kit/values/status';
import { colorOf, countsOf, durationOf } from '../round';

/** Who walked the round and when, and how many of its points they scanned. */
export function SummaryCard({ round }: { round: PatrolRound }) {
  const { t } = useTranslation('patrol');
  const { scanned, total } = countsOf(round);
  // Read once for the figure and the bar, so that they agree: 75 gives "75%" and a bar at 75, and
  // a round without the field gives 0 for both.
  const percentage = round.completionPercentage ?? 0;
  // If fullNameOf yields no name, the word for guard stands in; || also catches an empty name,
  // which ?? would let through.
  return (
    <>
      <View style={styles.head}>
        <Badge {...getStatusBadge('patrolRound', round.status)} />
        <Text style={styles.date}>{capital(formatFullMoment(round.startedAt))}</Text>
      </View>
      <Card variant="elevated" gap={SPACING.md}>
        <Facts
          facts={[
            { icon: 'user', label: t('detail.guard'), value: fullNameOf(round.guardId) || t('detail.guard') },
            { icon: 'clock', label: t('detail.duration'), value: durationOf(round, true) },
          ]}
        />
        <View style={styles.row}>
          <Text style={styles.text}>{t('detail.progress')}</Text>
          <Text style={styles.percentage}>{percentage}%</Text>
        </View>
        <ProgressBar value={percentage} color={colorOf(round.status)} label={t('detail.progress')} />
        <Text style={styles.text}>{t('detail.pointsScanned', { scanned, total })}</Text>
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: SPACING.sm },
  date: { ...TEXTS.plain, textAlign: 'center' },
  row: { flexDirection: 'row', justifyContent: 'space-between' },
  text: TEXTS.small,
  percentage: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.bold, color: COLORS.text },
});
