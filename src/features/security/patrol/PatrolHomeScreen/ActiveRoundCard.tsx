/*
 * Sums up the round under way on the home screen, with its start, a progress bar and a count of
 * points, and leaves opening it to onContinue.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { PatrolRound } from '@/api/patrol';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatMoment } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { IconTile } from '@/kit/IconTile';
import { ProgressBar } from '@/kit/ProgressBar';
import { countsOf } from '../round';

export function ActiveRoundCard({ round, onContinue }: { round: PatrolRound; onContinue: () => void }) {
  const { t } = useTranslation('patrol');
  // The text takes its numbers from countsOf, the bar from the round's own completionPercentage.
  // That field may be absent: the bar then gets 0, while the text still gives the counts, say 3 of
  // 8.
  const { scanned, total } = countsOf(round);
  return (
    <Card variant="elevated" gap={SPACING.md}>
      <View style={styles.head}>
        <IconTile icon="play" color={COLORS.success} size={44} />
        <CardHead
          title={t('home.activeRound')}
          subtitle={t('home.startedAt', { date: formatMoment(round.startedAt) })}
        />
      </View>
      <ProgressBar value={round.completionPercentage ?? 0} label={t('home.activeRound')} />
      <Text style={styles.progress}>{t('home.pointsProgress', { scanned, total })}</Text>
      <Button title={t('home.continueRound')} icon="play" size="large" fullWidth onPress={onContinue} />
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  progress: TEXTS.small,
});
