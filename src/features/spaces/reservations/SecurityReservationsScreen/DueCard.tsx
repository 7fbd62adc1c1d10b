/*
 * Draws one booking as a card for the guards, with the area, the hours, the person and the area's
 * instructions. The phase is worked out from the clock by `getReservationPhase`, and it picks both
 * the badge and the fading of a card that is over. Parts without data, such as the person, the
 * unit or the instructions, are left out.
 */
import { StyleSheet, View } from 'react-native';
import { fullNameOf, recordOf } from '@/api/refs';
import type { Reservation } from '@/api/reservations';
import { SPACING } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge, type BadgeProps } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { IconLine } from '@/kit/IconLine';
import { Notice } from '@/kit/Notice';
import { getStatusMeta } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';
import { spaceOf } from '../rules';
import { getReservationPhase } from './days';

/**
 * `h23` counts the hours from 00 to 23, so half past midnight reads 00:30 rather than 24:30 or
 * 12:30.
 */
const fmtTime = (time: string) => formatTime(time, { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' });

/** Who has booked an area and when, with the area's instructions for the guards. */
export function DueCard({ reservation }: { reservation: Reservation }) {
  const { t } = useTranslation('security');
  const { startTime, endTime, userId, unitId } = reservation;
  const space = spaceOf(reservation);
  // Called without a `now`, so the phase is that of the moment of rendering and moves on when the
  // card is rendered again.
  const phase = getReservationPhase(reservation);
  // Keyed by the phase type, so a phase added in `days.ts` fails to compile until it has a badge
  // here.
  const badge: Record<typeof phase, BadgeProps> = {
    UPCOMING: { text: t('reservations.status.upcoming'), variant: 'info' },
    IN_PROGRESS: { text: t('reservations.status.inProgress'), variant: toneOf('IN_PROGRESS') },
    FINISHED: { text: t('reservations.status.finished'), variant: toneOf('FINISHED') },
    CANCELLED: { text: t('reservations.status.cancelled'), variant: toneOf('CANCELLED') },
  };
  // An empty text drops the unit's badge. The unit sits in the person's row, so it isn't shown
  // without a `userId`.
  const unit = formatUnit(recordOf(unitId), 'short');
  return (
    <Card gap={SPACING.sm} style={phase === 'FINISHED' && styles.over}>
      <CardHead title={space?.name || t('reservations.spaceFallback')}>
        <Badge size="small" {...badge[phase]} />
      </CardHead>
      <IconLine icon="clock">{`${fmtTime(startTime)} - ${fmtTime(endTime)}`}</IconLine>
      {!!userId && (
        <View style={styles.who}>
          <View style={styles.name}>
            <IconLine icon="user">{fullNameOf(userId)}</IconLine>
          </View>
          {!!unit && <Badge size="small" variant="accent" text={unit} />}
        </View>
      )}
      {!!space?.securityInstructions && <Notice tone="warning" text={space.securityInstructions} />}
    </Card>
  );
}

/**
 * Only the colour is shared with other reservation badges; the words are the guards' own. Being a
 * `const` below the component is fine, because it is first called while rendering, when the module
 * has already run.
 */
const toneOf = (status: string) => getStatusMeta('reservation', status).variant;

const styles = StyleSheet.create({
  over: { opacity: 0.55 },
  who: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  name: { flexShrink: 1 },
});
