/*
 * Turns a parcel into a list of labelled facts for `Facts`. The last two rows, on the delivery,
 * are added only for a delivered parcel.
 */
import type { Package } from '@/api/packages';
import { fullNameOf } from '@/api/refs';
import { COLORS } from '@/config/theme';
import { formatDateTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Facts } from '@/kit/Facts';

/** What the front desk knows of a parcel, and who has taken it. */
export function PackageFacts({ parcel }: { parcel: Package }) {
  const { t } = useTranslation('packages');
  const { description, carrier, trackingNumber, receivedAt, receivedBy, deliveredAt, deliveredToName } = parcel;
  // The status decides, not `deliveredAt`: a delivered parcel without a date still gets its row,
  // with the text for "not available".
  const isDelivered = parcel.status === 'DELIVERED';
  // Covers both a missing date and one that formats to nothing.
  const moment = (value?: string) => formatDateTime(value) || t('common.na');
  // A reference to a person goes before a name that was typed in: with `deliveredTo` set,
  // `deliveredToName` is not looked at. With neither, there is no value.
  const takenBy = parcel.deliveredTo
    ? fullNameOf(parcel.deliveredTo)
    : deliveredToName && t('detail.deliveredToOther', { name: deliveredToName });
  return (
    <Card title={t('detail.sectionPackageInfo')}>
      <Facts
        facts={[
          { icon: 'file-text', label: t('detail.fieldDescription'), value: description },
          { icon: 'truck', label: t('detail.fieldCarrier'), value: carrier },
          { icon: 'hash', label: t('detail.fieldTrackingNumber'), value: trackingNumber },
          { icon: 'clock', label: t('detail.fieldReceived'), value: moment(receivedAt) },
          { icon: 'user', label: t('detail.fieldReceivedBy'), value: fullNameOf(receivedBy) },
          isDelivered && {
            icon: 'circle-check',
            label: t('detail.fieldDelivered'),
            value: moment(deliveredAt),
            color: COLORS.success,
          },
          isDelivered && { icon: 'user-check', label: t('detail.fieldDeliveredTo'), value: takenBy },
        ]}
      />
    </Card>
  );
}
