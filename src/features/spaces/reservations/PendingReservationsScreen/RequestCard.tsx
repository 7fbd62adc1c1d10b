/*
 * Draws one booking as a card: area, price, time, person and unit, then the cost lines of a rental
 * and the payment proof where there are any, and at the bottom the two decisions. It keeps no
 * state and sends nothing itself; the booking and the busy flag come in as props, and the
 * callbacks carry a press out to the parent. One line of text that names the booking is built
 * here, and serves both as part of the buttons' spoken labels and as the argument of `onReject`.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { fullNameOf, recordOf } from '@/api/refs';
import type { Reservation } from '@/api/reservations';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { formatCurrency, formatDayTimeLabel, formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { FileIcon, Thumbnail } from '@/kit/files/Thumbnail';
import { IconLine } from '@/kit/IconLine';
import { formatUnit } from '@/kit/values/units';
import { proofOf } from '../paymentProof';
import { RentalBreakdown } from '../RentalBreakdown';
import { spaceOf } from '../rules';

interface Props {
  reservation: Reservation;
  /**
   * While this is true, reject is disabled and approve shows as loading.
   */
  busy: boolean;
  onApprove: () => void;
  /** Gets the area, person and time, which tell the booking from others. */
  onReject: (about: string) => void;
  onOpenProof: () => void;
}

/** A booking that waits for approval, with what the administration needs to decide on it. */
export function RequestCard({ reservation, busy, onApprove, onReject, onOpenProof }: Props) {
  const { t } = useTranslation('adminUsers');
  const { startTime, endTime, userId, unitId, rentalOption, totalAmount, cost = 0 } = reservation;
  // `||` and not `??`, here and for the person's name, so that an empty string gives the fallback
  // text as well as a missing one.
  const space = spaceOf(reservation)?.name || t('pending.spaceFallback');
  const name = fullNameOf(userId) || t('pending.nameFallback');
  // `??` keeps a total of 0: total 0 with cost 50 gives 0, and the price is left out of the head.
  // A missing total with cost 50 gives 50.
  const amount = totalAmount ?? cost;
  // Without a proof the whole row that opens it is left out, so `onOpenProof` is called only for a
  // booking that has one.
  const proof = proofOf(reservation);
  const time = `${formatDayTimeLabel(startTime)}–${formatTime(endTime)}`;
  // The labels of the two buttons end with this text, because someone who hears a button on its
  // own, in a list of such cards, couldn't tell which booking it decides on.
  const about = `${space}, ${name}, ${time}`;

  return (
    <Card gap={SPACING.md}>
      <CardHead title={space}>
        {amount > 0 && <Text style={styles.amount}>{formatCurrency(amount, 'USD')}</Text>}
      </CardHead>
      <IconLine icon="clock">{time}</IconLine>
      <IconLine icon="user">{name}</IconLine>
      <IconLine icon="house">{formatUnit(recordOf(unitId))}</IconLine>
      {!!rentalOption && <RentalBreakdown reservation={reservation} />}
      {!!proof && (
        <Pressable
          role="button"
          aria-label={t('pending.viewProof')}
          onPress={onOpenProof}
          style={({ pressed }) => [styles.proof, pressed && styles.pressed]}
        >
          <View style={styles.thumbnail}>
            <Thumbnail file={proof.file} isPicture={!proof.isPdf}>
              <FileIcon file={proof.file} size={22} />
            </Thumbnail>
          </View>
          <Text style={styles.proofText}>{t('pending.viewProof')}</Text>
        </Pressable>
      )}
      <ButtonRow
        buttons={[
          {
            title: t('pending.reject'),
            accessibilityLabel: `${t('pending.reject')}: ${about}`,
            icon: 'circle-x',
            variant: 'outline',
            color: COLORS.danger,
            disabled: busy,
            // The wrapper passes the text on; given directly, `onReject` would get whatever the
            // button passes to its press handler.
            onPress: () => onReject(about),
          },
          {
            title: t('pending.approve'),
            accessibilityLabel: `${t('pending.approve')}: ${about}`,
            icon: 'circle-check',
            loading: busy,
            onPress: onApprove,
          },
        ]}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  amount: { ...TYPOGRAPHY.bodyLg, fontFamily: FONTS.semiBold, color: COLORS.accent },
  proof: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    padding: SPACING.sm,
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceLight,
  },
  pressed: { opacity: 0.7 },
  thumbnail: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.sm,
    overflow: 'hidden',
  },
  proofText: { ...TYPOGRAPHY.label, flex: 1, color: COLORS.textAccent },
});
