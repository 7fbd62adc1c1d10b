/*
 * Lays out an owner's debt as up to three cards: the balance with the button to pay, the debt
 * split by age, and the invoices behind it. Everything comes from `status`; nothing is loaded or
 * kept here, and paying is left to the caller through `onPay`. The cards for ages and invoices are
 * left out when the status has nothing for them.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { MyAccountStatus } from '@/api/accountStatement';
import { blend } from '@/config/color';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatCurrency } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { IconTile } from '@/kit/IconTile';
import { breakable, letterRoom } from '@/kit/layout/letters';
import { InvoiceRow } from './InvoiceRow';

/**
 * The order here is the order on the screen, from the youngest debt to the oldest, and each `key`
 * reads its amount from `aging`. The colours grow more alarming with age; the third is an even
 * blend of its two neighbours.
 */
const AGES = [
  { key: 'current', label: 'accountStatement.aging0to30', color: COLORS.accent },
  { key: 'days31to60', label: 'accountStatement.aging31to60', color: COLORS.warning },
  { key: 'days61to90', label: 'accountStatement.aging61to90', color: blend(COLORS.danger, COLORS.warning, 0.5) },
  { key: 'over90', label: 'accountStatement.agingOver90', color: COLORS.danger },
] as const;

interface Props {
  status: MyAccountStatus;
  onPay: () => void;
}

/** What an owner owes, since when, and for what. */
export function Debt({ status, onPay }: Props) {
  const { t } = useTranslation('owner');
  const { totalDue, periodLabel: period, aging } = status;
  // A missing list is treated like an empty one: both hide the invoices' card.
  const invoices = status.invoices ?? [];
  return (
    <>
      <Card style={styles.balance}>
        <IconTile icon="triangle-alert" color={COLORS.danger} size={64} round />
        <Text style={styles.caption}>{t('accountStatement.pendingBalance')}</Text>
        <Text style={styles.total}>{breakable(formatCurrency(totalDue))}</Text>
        {!!period && <Text style={styles.soft}>{t('accountStatement.period', { period })}</Text>}
        <Button title={t('accountStatement.payButton')} icon="wallet" fullWidth onPress={onPay} style={styles.pay} />
      </Card>
      {aging && (
        <Card title={t('accountStatement.agingTitle')}>
          <View style={styles.ages}>
            {AGES.map(({ key, label, color }) => {
              // An age that is missing counts as 0 and keeps its tile, in grey. With only `over90:
              // 80`, three grey zeros stand before a red 80.
              const amount = aging[key] ?? 0;
              return (
                <View key={key} accessible style={[styles.age, { flexBasis: letterRoom(130) }]}>
                  <Text style={styles.soft}>{t(label)}</Text>
                  <Text style={[styles.amount, { color: amount > 0 ? color : COLORS.textSecondary }]}>
                    {formatCurrency(amount)}
                  </Text>
                </View>
              );
            })}
          </View>
        </Card>
      )}
      {invoices.length > 0 && (
        <Card title={t('accountStatement.invoicesTitle')}>
          {invoices.map((invoice, at) => (
            <InvoiceRow key={at} invoice={invoice} />
          ))}
        </Card>
      )}
    </>
  );
}

/**
 * The tiles in `ages` wrap and grow: each starts at the width that `letterRoom` gives and shares
 * what is left of its line, so fewer fit side by side when that width is larger.
 */
const styles = StyleSheet.create({
  balance: { alignItems: 'center', gap: SPACING.sm },
  caption: { ...TYPOGRAPHY.label, color: COLORS.textSecondary, textTransform: 'uppercase' },
  total: { fontFamily: FONTS.bold, fontSize: 34, color: COLORS.danger, textAlign: 'center' },
  soft: TEXTS.small,
  pay: { marginTop: SPACING.sm },
  ages: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.md },
  age: { flexGrow: 1, padding: SPACING.md, borderRadius: 12, backgroundColor: COLORS.surfaceLight },
  amount: { ...TYPOGRAPHY.bodyLg, fontFamily: FONTS.semiBold },
});
