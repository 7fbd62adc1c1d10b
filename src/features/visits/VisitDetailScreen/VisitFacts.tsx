import { Fragment } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Visit } from '../../../api/records';
import { fullNameOf } from '../../../api/refs';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { formatDateTime } from '../../../i18n/format';
import { useTranslation } from '../../../i18n/text';
import { Card } from '../../../kit/Card';

interface Row {
  label: string;
  value: string;
  good?: boolean;
}

/** The visit's own facts, as labels and values. */
export function VisitFacts({ visit, unit }: { visit: Visit; unit: string }) {
  const { t } = useTranslation('security');
  const { status, checkedInAt, plate, note } = visit;
  const rows: (Row | false)[] = [
    { label: t('visitDetail.unit'), value: unit || t('common.na') },
    { label: t('visitDetail.registeredBy'), value: fullNameOf(visit.createdBy) },
    { label: t('visitDetail.expectedDate'), value: formatDateTime(visit.expectedDate) },
    status === 'CHECKED_IN' &&
      !!checkedInAt && { label: t('visitDetail.arrivedLabel'), value: formatDateTime(checkedInAt), good: true },
    !!plate && { label: t('visitDetail.plateShort'), value: plate },
    !!note && { label: t('visitDetail.noteLabel'), value: note },
  ];
  return (
    <Card style={styles.card}>
      <Text role="heading" style={styles.title}>
        {t('visitDetail.generalInfo')}
      </Text>
      {rows
        .filter((row) => row !== false)
        .map(({ label, value, good }, at) => (
          <Fragment key={label}>
            {at > 0 && <View style={styles.divider} />}
            <View style={styles.row}>
              <Text style={styles.label}>{label}</Text>
              <Text style={[styles.value, good && styles.good]}>{value}</Text>
            </View>
          </Fragment>
        ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { padding: SPACING.lg, gap: SPACING.md },
  title: { ...TYPOGRAPHY.h4, color: COLORS.text },
  divider: { height: StyleSheet.hairlineWidth, backgroundColor: COLORS.border },
  // What doesn't fit beside its label stands below it.
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: SPACING.lg, rowGap: 2 },
  label: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  value: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold, color: COLORS.text, maxWidth: '100%' },
  good: { color: COLORS.success },
});
