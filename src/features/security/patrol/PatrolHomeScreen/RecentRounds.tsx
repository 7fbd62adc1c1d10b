/*
 * Lists rounds as cards with start, status and points, and hands the id of a pressed one to
 * onOpen.
 */
import type { PatrolRound } from '@/api/patrol';
import { SPACING } from '@/config/theme';
import { formatMoment } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { IconLine } from '@/kit/IconLine';
import { Section } from '@/kit/SectionHead';
import { getStatusBadge } from '@/kit/values/status';
import { countsOf } from '../round';

interface Props {
  /**
   * Shown in the order given and without a limit here; the home screen asks for 5 at most, and
   * leaves this section out when there are none.
   */
  rounds: readonly PatrolRound[];
  onOpen: (roundId: string) => void;
}

export function RecentRounds({ rounds, onOpen }: Props) {
  const { t } = useTranslation('patrol');
  return (
    <Section title={t('home.recentRounds')}>
      {rounds.map((round) => {
        // incidents is a number here, not the list. At 0 its line is left out, so the warning tone
        // appears just where something was reported.
        const { scanned, total, incidents } = countsOf(round);
        return (
          <Card variant="interactive" key={round._id} gap={SPACING.xs} onPress={() => onOpen(round._id)}>
            <CardHead title={formatMoment(round.startedAt)}>
              <Badge size="small" {...getStatusBadge('patrolRound', round.status)} />
            </CardHead>
            <IconLine icon="map-pin">{t('home.pointsProgress', { scanned, total })}</IconLine>
            {incidents > 0 && (
              <IconLine icon="triangle-alert" tone="warning">
                {t('history.incidents', { count: incidents })}
              </IconLine>
            )}
          </Card>
        );
      })}
    </Section>
  );
}
