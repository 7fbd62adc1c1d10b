/*
 * Holds the two cards for an owner without a debt to show: one for when there is no statement, one
 * for when nothing is owed. Both only draw the status they are given and share one set of styles.
 */
import { StyleSheet, Text } from 'react-native';
import type { MyAccountStatus } from '@/api/accountStatement';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { IconTile } from '@/kit/IconTile';

/** No account statement has been uploaded yet. */
export function NoData({ status: { message } }: { status: MyAccountStatus }) {
  // A message that came with the status goes before the general text. An empty one counts as
  // missing, because of `||`.
  const { t } = useTranslation('owner');
  return (
    <Card style={styles.card}>
      <IconTile icon="info" color={COLORS.textSecondary} size={64} round />
      <Heading style={styles.title}>{t('accountStatement.noDataTitle')}</Heading>
      <Text style={styles.text}>{message || t('accountStatement.noDataMessage')}</Text>
    </Card>
  );
}

/** The owner owes nothing. */
export function UpToDate({ status: { periodLabel: period, uploadDate } }: { status: MyAccountStatus }) {
  // Period and upload date are each shown only if the status has them, so the card also works with
  // neither.
  const { t } = useTranslation('owner');
  return (
    <Card style={styles.card}>
      <IconTile icon="circle-check" color={COLORS.success} size={64} round />
      <Heading style={[styles.title, { color: COLORS.success }]}>{t('accountStatement.alDiaTitle')}</Heading>
      <Text style={styles.text}>{t('accountStatement.alDiaMessage')}</Text>
      {!!period && <Text style={styles.soft}>{t('accountStatement.period', { period })}</Text>}
      {!!uploadDate && (
        <Text style={styles.soft}>{t('accountStatement.updated', { date: formatDate(uploadDate) })}</Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: SPACING.sm },
  title: { textAlign: 'center' },
  text: { ...TEXTS.plain, textAlign: 'center' },
  soft: TEXTS.small,
});
