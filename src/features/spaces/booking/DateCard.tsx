/*
 * Draws the card where the day of a booking is picked, followed by what applies to the area: price
 * or approval, a suspension, and small badges for its limits. It keeps no state: the date comes in
 * as a prop and a change goes out through onDate. Being memoised, it gains from a stable onDate.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Space } from '@/api/spaces';
import { SPACING } from '@/config/theme';
import { formatCurrency } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { DateField } from '@/kit/fields/DateField';
import { Notice } from '@/kit/Notice';
import { toDateKey } from '@/kit/values/dateKey';
import { dayInText } from './sentences';

interface Props {
  space: Space;
  date: string;
  isRental: boolean;
  busy: boolean;
  onDate: (date: string) => void;
}

/** The field for the day, and the area's price, limits and suspension. */
export const DateCard = memo(function DateCard({ space, date, isRental, busy, onDate }: Props) {
  const { t } = useTranslation('reservations');
  const { requiresApproval, suspension, slotDurationMinutes, capacity, maxReservationsPerDay, maxReservationsPerWeek } =
    space;
  // A cost that is missing or not a number becomes 0: '250' gives 250 and null gives 0, which by
  // itself does not count as paid.
  const baseCost = Number(space.cost) || 0;
  const isPaid = isRental || baseCost > 0;
  // The rental title wins over the amount. The approval title is left for an area without cost,
  // where the notice shows only if requiresApproval is set.
  const title = isRental
    ? t('rental.noticeTitle')
    : baseCost > 0
      ? t('create.info.costTitle', { amount: formatCurrency(baseCost) })
      : t('create.badge.approval');
  // A limit of 0 or none leaves a falsy entry, which the !!chip test below turns into false; a
  // bare 0 inside a View would fail, as React Native wants text inside Text.
  const chips = [
    slotDurationMinutes && t('create.info.chipDuration', { n: slotDurationMinutes }),
    capacity && t('create.info.chipCapacity', { n: capacity }),
    !!maxReservationsPerDay && t('create.info.chipPerDay', { n: maxReservationsPerDay }),
    !!maxReservationsPerWeek && t('create.info.chipPerWeek', { n: maxReservationsPerWeek }),
  ];

  // The suspension notice depends on today and not on the chosen date: it shows through the end
  // date itself, and also ahead of a start still to come.
  return (
    <Card title={t('create.selectDate')}>
      <DateField
        label={t('create.dateLabel')}
        required
        value={date}
        onChange={onDate}
        minDate={toDateKey()}
        disabled={busy}
      />
      {(isPaid || requiresApproval) && (
        <Notice
          tone="info"
          title={title}
          text={[isPaid && t('create.info.costNotice'), requiresApproval && t('create.pay.approvalPending')]
            .filter(Boolean)
            .join('\n')}
        />
      )}
      {suspension && suspension.endDate >= toDateKey() && (
        <Notice
          tone="warning"
          title={t('create.slots.suspendedTitle')}
          text={t('create.slots.suspendedRange', {
            start: dayInText(suspension.startDate),
            end: dayInText(suspension.endDate),
          })}
        />
      )}
      <View style={styles.chips}>{chips.map((chip) => !!chip && <Badge key={chip} size="small" text={chip} />)}</View>
    </Card>
  );
});

const styles = StyleSheet.create({ chips: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm } });
