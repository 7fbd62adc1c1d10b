import { StyleSheet } from 'react-native';
import type { Visit } from '../../../api/records';
import { fullNameOf } from '../../../api/refs';
import { SPACING } from '../../../config/theme';
import { formatDateTime } from '../../../i18n/format';
import { useTranslation } from '../../../i18n/text';
import { Card } from '../../../kit/Card';
import { Heading } from '../../../kit/Heading';
import { Facts } from '../Facts';

export function VisitFacts({ visit, unit }: { visit: Visit; unit: string }) {
  const { t } = useTranslation('security');
  const { status, createdBy, expectedDate, checkedInAt, plate, note } = visit;
  return (
    <Card style={styles.card}>
      <Heading>{t('visitDetail.generalInfo')}</Heading>
      <Facts
        facts={[
          { label: t('visitDetail.unit'), value: unit || t('common.na') },
          { label: t('visitDetail.registeredBy'), value: fullNameOf(createdBy) },
          { label: t('visitDetail.expectedDate'), value: formatDateTime(expectedDate) },
          status === 'CHECKED_IN' &&
            !!checkedInAt && { label: t('visitDetail.arrivedLabel'), value: formatDateTime(checkedInAt), good: true },
          !!plate && { label: t('visitDetail.plateShort'), value: plate },
          !!note && { label: t('visitDetail.noteLabel'), value: note },
        ]}
      />
    </Card>
  );
}

const styles = StyleSheet.create({ card: { padding: SPACING.lg, gap: SPACING.md } });
