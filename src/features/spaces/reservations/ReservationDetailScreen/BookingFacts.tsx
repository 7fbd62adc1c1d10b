/*
 * Gathers the facts of a booking into one list, from the booking itself and from the figures of
 * its slot. Each row decides for itself whether it applies, and the rows of a rental are spread in
 * between the others. The proof of payment is a button inside its row, which opens the file in a
 * viewer drawn beside the list.
 */
import { StyleSheet } from 'react-native';
import type { ReservationDetail } from '@/api/reservations';
import { SPACING } from '@/config/theme';
import { formatCurrency, formatDayLabel, formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Facts } from '@/kit/Facts';
import { useFileViewer } from '@/kit/files/useFileViewer';
import { climateLabel } from '../../climate';
import { proofOf } from '../paymentProof';
import { rentalFacts } from '../RentalBreakdown';
import { isShared, spaceOf } from '../rules';
import { airOf, mayChooseAir } from './air';

/** The facts of a booking: when, with how many others, at what cost. */
export function BookingFacts({ detail }: { detail: ReservationDetail }) {
  const { t } = useTranslation('reservations');
  const { open, viewer } = useFileViewer();
  const { reservation, slotSpotsUsed, slotCapacity } = detail;
  // A booking that doesn't say how many places it takes counts as one.
  const { startTime, endTime, spots = 1, exclusive, cost = 0, rentalOption } = reservation;
  const shared = isShared(reservation);
  // The capacity of the slot goes before that of the area. If the one that counts is 0 or missing,
  // the occupancy row is left out.
  const capacity = slotCapacity ?? spaceOf(reservation)?.capacity;
  const proof = proofOf(reservation);

  // With no count for the slot, the person's own places stand in: 3 places in an area for 20 read
  // as 3 of 20. A rental already brings its total, so the plain cost row is only for bookings
  // without a rental option. The type row is left out for a booking that is neither shared nor
  // marked exclusive with `true`. The air is told here only while it can't be changed, since the
  // control for choosing it shows the value otherwise.
  return (
    <>
      <Facts
        facts={[
          { label: t('detail.date'), value: formatDayLabel(startTime) || t('list.dateUnavailable') },
          { label: t('detail.time'), value: [startTime, endTime].map((time) => formatTime(time)).join(' – ') },
          shared && { label: t('detail.yourSpots'), value: t('detail.people', { count: spots }) },
          shared &&
            !!capacity && {
              label: t('detail.occupancy'),
              value: t('detail.occupancyValue', { used: slotSpotsUsed ?? spots, capacity }),
            },
          ...rentalFacts(reservation),
          !rentalOption && cost > 0 && { label: t('detail.cost'), value: formatCurrency(cost) },
          (shared || exclusive === true) && {
            label: t('detail.type'),
            value: t(shared ? 'detail.typeShared' : 'detail.typeExclusive'),
          },
          { label: t('climate.label'), value: !mayChooseAir(detail) && climateLabel(airOf(detail)) },
          !!proof && {
            label: t('detail.proof'),
            value: (
              <Button
                title={t(proof.isPdf ? 'detail.viewProofPdf' : 'detail.viewProof')}
                accessibilityLabel={t('detail.viewProofA11y')}
                variant="text"
                size="small"
                onPress={() => void open(proof.file, { caption: t('detail.proof'), isPicture: !proof.isPdf })}
                style={styles.button}
              />
            ),
          },
        ]}
      />
      {viewer}
    </>
  );
}

// Negative margins: the button keeps its full size for the finger, and its row isn't higher than the others.
const styles = StyleSheet.create({ button: { marginVertical: -SPACING.md, marginHorizontal: -SPACING.md } });
