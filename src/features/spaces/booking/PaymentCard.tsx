/*
 * Sums up what a booking costs and takes the files that prove payment. It computes no amounts
 * itself: they arrive in the reading, and only the hour count in a label and the proof come from
 * the form. A rental is listed in parts, while another booking with a cost gets a single line.
 */
import { StyleSheet, Text } from 'react-native';
import { COLORS, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatCurrency } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Facts } from '@/kit/Facts';
import { FilesField } from '@/kit/files/FilesField';
import type { FormPart } from '@/kit/forms/useForm';
import type { Choices, Reading } from './draft';

/** What is to be paid, and the proof that it was. */
export function PaymentCard({ form, reading }: { form: FormPart<Choices>; reading: Reading }) {
  const { t } = useTranslation('reservations');
  const { amounts, isRental, baseCost, cost, needsApproval } = reading;
  const { extraHours } = form.values;
  // Gives the amount to pay a larger style than the plain strings of the other rows.
  const large = (amount: number) => <Text style={styles.total}>{formatCurrency(amount)}</Text>;

  // Rent and total are listed whenever there are amounts, extra hours and deposit only above 0:
  // price 100, extra 0 and deposit 50 give three rows. The proof is tied to cost and not to
  // baseCost, so with a cost of 0 no file is asked for.
  return (
    <Card gap={16}>
      {amounts && (
        <Facts
          facts={[
            { label: t('rental.payRent'), value: formatCurrency(amounts.price) },
            amounts.extra > 0 && {
              label: t('rental.payExtra', { count: extraHours }),
              value: formatCurrency(amounts.extra),
            },
            amounts.deposit > 0 && { label: t('rental.payDeposit'), value: formatCurrency(amounts.deposit) },
            { label: t('rental.payTotal'), value: large(amounts.total) },
          ]}
        />
      )}
      {!isRental && baseCost > 0 && <Facts facts={[{ label: t('create.pay.cost'), value: large(baseCost) }]} />}
      {needsApproval && <Text style={styles.text}>{t('create.pay.approvalPending')}</Text>}
      {cost > 0 && (
        <FilesField
          {...form.field('proof')}
          label={t('create.pay.proofLabel')}
          required
          asList
          removeLabel={({ name }) => t('create.pay.proofRemoveA11y', { name })}
          ways={[
            {
              from: 'gallery',
              title: t('create.pay.proofImage'),
              quality: 0.85,
              unnamed: 'comprobante.png',
              refused: { title: t('create.alerts.permTitle'), message: t('create.alerts.permMsg') },
            },
            { from: 'documents', title: t('create.pay.proofPdf'), kinds: ['pdf'], unnamed: 'comprobante.pdf' },
          ]}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  text: TEXTS.small,
  total: { ...TYPOGRAPHY.h2, color: COLORS.accentLight },
});
