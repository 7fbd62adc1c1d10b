/*
 * Renders one booking with its time, status, place and holder, and offers the actions its state
 * allows. The fields are first reduced to a few values: whether it is cancelled, whether it is
 * still open, and the text that stands in for a missing holder. These decide the look, the
 * cancellation details and the buttons. The card changes nothing itself: both buttons hand the
 * booking back to the caller.
 */
import { StyleSheet, Text, View } from 'react-native';
import { fullNameOf } from '@/api/refs';
import type { Reservation } from '@/api/reservations';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Facts } from '@/kit/Facts';
import { getStatusBadge } from '@/kit/values/status';
import { getPhase, spaceOf } from '../rules';
import { CancellationBlock } from './CancellationBlock';
import { reservationUnitText } from './days';

interface Props {
  reservation: Reservation;
  /**
   * Turns on the spinner of this card's cancel button; the screen works it out by booking id, so
   * other cards are unaffected.
   */
  canceling: boolean;
  /**
   * Called just for open bookings that have no personal holder, as the button is missing from the
   * others.
   */
  onAssign: (reservation: Reservation) => void;
  onCancel: (reservation: Reservation) => void;
}

/** Any booking of the building, as its administration sees it. */
export function ReservationCard({ reservation, canceling, onAssign, onCancel }: Props) {
  const { t } = useTranslation('adminUsers');
  const { startTime, endTime, status, userId, forAdministration, unassigned, lateCancellation } = reservation;
  // Drives the dashed outline, the struck-out time, the late badge and the cancellation block, so
  // these appear together or not at all; the late badge also needs lateCancellation.
  const isCancelled = status === 'CANCELLED';
  const time = `${formatTime(startTime)} - ${formatTime(endTime)}`;
  // Uses || so that an empty name also turns into the dash, not just a missing space.
  const space = spaceOf(reservation)?.name || '—';
  const unit = reservationUnitText(reservation, t('calendar.administration'));
  // Does two jobs: its text replaces the holder's name, and its being truthy shows the assign
  // button. The administration comes first, so its booking reads as the administration's even if
  // unassigned is set too. With neither flag it is falsy, and the card falls back to the name from
  // userId, or a dash.
  const nobody = forAdministration ? t('calendar.administration') : unassigned && t('calendar.unassigned');
  // A finished booking stays "ACTIVE", but the server no longer changes it.
  const isOpen = status === 'ACTIVE' && getPhase(reservation) !== 'finished';
  // The buttons read the same on every card, so this text tells a screen reader which booking they
  // act on. It joins space, unit and time in that order.
  const about = [space, unit, time].join(', ');

  return (
    <Card gap={SPACING.md} variant={isCancelled ? 'outlined' : 'elevated'} style={isCancelled && styles.cancelled}>
      <View style={styles.head}>
        <Text style={[styles.time, isCancelled && styles.struck]}>{time}</Text>
        <View style={styles.badges}>
          {isCancelled && lateCancellation && (
            <Badge size="small" variant="warning" text={t('calendar.lateCancellation')} />
          )}
          <Badge size="small" {...getStatusBadge('reservation', status)} />
        </View>
      </View>
      <Facts
        facts={[
          { label: t('calendar.labelSpace'), value: space },
          { label: t('calendar.labelUnit'), value: unit },
          {
            label: t('calendar.labelUser'),
            value: nobody ? <Text style={styles.nobody}>{nobody}</Text> : fullNameOf(userId) || '—',
          },
        ]}
      />
      {isCancelled && <CancellationBlock reservation={reservation} />}
      {isOpen && (
        <View style={styles.actions}>
          {!!nobody && (
            <Button
              title={t(forAdministration ? 'calendar.reassignButton' : 'calendar.assignButton')}
              accessibilityHint={about}
              variant="secondary"
              size="small"
              onPress={() => onAssign(reservation)}
            />
          )}
          <Button
            title={t('calendar.cancelButton')}
            accessibilityLabel={`${t('calendar.cancelButton')}: ${about}`}
            icon="x"
            variant="danger"
            size="small"
            loading={canceling}
            onPress={() => onCancel(reservation)}
            style={styles.cancel}
          />
        </View>
      )}
    </Card>
  );
}

/**
 * The auto left margin keeps the cancel button at the right edge, whether or not the assign button
 * stands before it.
 */
const styles = StyleSheet.create({
  cancelled: { borderStyle: 'dashed', borderColor: withAlpha(COLORS.danger, 0.4) },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.xs },
  time: { ...TYPOGRAPHY.bodyLg, fontFamily: FONTS.semiBold, color: COLORS.text, flexGrow: 1 },
  struck: { color: COLORS.textSecondary, textDecorationLine: 'line-through' },
  nobody: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold, fontStyle: 'italic', color: COLORS.warning },
  actions: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  cancel: { marginLeft: 'auto', marginRight: -SPACING.lg }, // its text ends level with the card's
});
