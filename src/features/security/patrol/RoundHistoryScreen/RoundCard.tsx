/*
 * Draws one patrol round as a pressable card with its times, duration, scanned points, incidents,
 * status and progress. The figures come from the helpers in `../round`, and one colour taken from
 * the status goes to both the tile and the bar, so the two agree. It holds no state: a press goes
 * straight to the caller.
 */
import { StyleSheet, View } from 'react-native';
import type { PatrolRound } from '@/api/patrol';
import { SPACING } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import type { IconName } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import { IconTile } from '@/kit/IconTile';
import { letterRoom } from '@/kit/layout/letters';
import { ProgressBar } from '@/kit/ProgressBar';
import { getStatusBadge } from '@/kit/values/status';
import { colorOf, countsOf, durationOf } from '../round';

/**
 * A status without an entry gets the clock in the card. The string key lets any status be looked
 * up, so the compiler won't point out one that lacks an icon.
 */
const ICONS: Record<string, IconName> = { COMPLETED: 'circle-check', INCOMPLETE: 'circle-x' };

export function RoundCard({ round, onPress }: { round: PatrolRound; onPress: () => void }) {
  const { t } = useTranslation('patrol');
  const { scanned, total, incidents } = countsOf(round);
  // A missing time is left out of the title, dash included: a round with only a start reads as
  // that single time, one with both as start, dash, end.
  const { status, startedAt, completedAt } = round;
  const color = colorOf(status);
  return (
    <Card variant="interactive" gap={SPACING.md} onPress={onPress}>
      <View style={styles.row}>
        <IconTile givesWay icon={ICONS[status] ?? 'clock'} color={color} size={40} round />
        <CardHead
          title={[startedAt, completedAt].flatMap((time) => (time ? formatTime(time) : [])).join(' - ')}
          subtitle={t('history.duration', { value: durationOf(round) })}
        />
      </View>
      <View style={[styles.row, styles.wraps]}>
        <View style={[styles.figures, { flexBasis: letterRoom(100) }]}>
          <IconLine icon="map-pin">{t('history.points', { scanned, total })}</IconLine>
          {incidents > 0 && (
            <IconLine icon="triangle-alert" tone="warning">
              {t('history.incidents', { count: incidents })}
            </IconLine>
          )}
        </View>
        <Badge size="small" {...getStatusBadge('patrolRound', status)} />
      </View>
      <ProgressBar value={round.completionPercentage ?? 0} color={color} height={4} label={t('detail.progress')} />
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: SPACING.md },
  wraps: { flexWrap: 'wrap' },
  figures: { flexGrow: 1, gap: SPACING.xs },
});
