/*
 * Lists the general data of a visit as pairs of label and value on one card. The unit arrives as
 * finished text from the parent; the rest is read from the visit.
 */
import { fullNameOf } from '@/api/refs';
import type { Visit } from '@/api/visits';
import { COLORS } from '@/config/theme';
import { formatDateTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Facts } from '@/kit/Facts';

export function VisitFacts({ visit, unit }: { visit: Visit; unit: string }) {
  const { t } = useTranslation('security');
  // The arrival is a fact only for CHECKED_IN. With any other status, the fourth of the six
  // entries is false, so Facts must go on accepting that.
  const { status, createdBy, expectedDate, checkedInAt, plate, note } = visit;
  return (
    <Card title={t('visitDetail.generalInfo')}>
      <Facts
        facts={[
          { label: t('visitDetail.unit'), value: unit || t('common.na') },
          { label: t('visitDetail.registeredBy'), value: fullNameOf(createdBy) },
          { label: t('visitDetail.expectedDate'), value: formatDateTime(expectedDate) },
          status === 'CHECKED_IN' && {
            label: t('visitDetail.arrivedLabel'),
            value: formatDateTime(checkedInAt),
            color: COLORS.success,
          },
          { label: t('visitDetail.plateShort'), value: plate },
          { label: t('visitDetail.noteLabel'), value: note },
        ]}
      />
    </Card>
  );
}
