/*
 * Puts the canceller and the moment on one line, followed by the reason or a note that none was
 * given.
 */
import { StyleSheet, Text, View } from 'react-native';
import { fullNameOf } from '@/api/refs';
import type { Reservation } from '@/api/reservations';
import { SPACING, TEXTS } from '@/config/theme';
import { formatDayTimeLabel } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { isSamePerson } from './days';

/** Who cancelled a booking, when and why. */
export function CancellationBlock({ reservation }: { reservation: Reservation }) {
  const { t } = useTranslation('adminUsers');
  const { cancelledBy, cancelledAt, cancellationReason, userId } = reservation;
  const name = fullNameOf(cancelledBy);
  // Without a name there is nothing to say, even if the ids match. When the holder cancelled, the
  // self wording replaces the plain name and is then placed inside the "cancelled by" text below.
  const who = name && isSamePerson(cancelledBy, userId) ? t('calendar.cancelledBySelf', { name }) : name;
  // Empty parts drop out before the join, so a missing name leaves just the time with no stray
  // separator, and with both missing the line is not drawn.
  const meta = [who && t('calendar.cancelledBy', { name: who }), formatDayTimeLabel(cancelledAt)].filter(Boolean);
  return (
    <View style={styles.block}>
      {meta.length > 0 && <Text style={styles.small}>{meta.join(' · ')}</Text>}
      <Text style={styles.small}>{t('calendar.cancelReason')}</Text>
      {cancellationReason ? (
        <Text selectable style={styles.reason}>
          {cancellationReason}
        </Text>
      ) : (
        <Text style={[styles.small, styles.none]}>{t('calendar.noCancelReason')}</Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: SPACING.xs },
  small: TEXTS.small,
  reason: TEXTS.plain,
  none: { fontStyle: 'italic' },
});
