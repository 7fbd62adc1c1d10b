/*
 * Draws the current invoice: its month, the fee, a note, older debt and the bank details for
 * paying. Parts without data are left out, and an invoice without an amount shows a reminder in
 * place of the fee. InvoiceCard hands the bank account to BankBox, which builds a BankLine for
 * each detail, and BankLine deals with empty values and with copying by itself.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CurrentInvoice } from '@/api/comprobantes';
import type { BankAccount } from '@/api/records';
import { COLORS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { capital, formatCurrency, formatPeriod } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { toast } from '@/kit/feedback';
import { Heading } from '@/kit/Heading';
import { IconButton } from '@/kit/IconButton';
import { breakable } from '@/kit/layout/letters';
import { Notice } from '@/kit/Notice';
import { copyToClipboard } from '@/kit/values/share';

interface Props {
  invoice: CurrentInvoice;
  /** What is still owed from earlier months. */
  debt: number;
}

/** What this month costs, and where it is paid. */
export function InvoiceCard({ invoice, debt }: Props) {
  const { t } = useTranslation('owner');
  // The default applies only where the currency is undefined; null would be passed on as it is.
  // The fee and the older debt are both written in this currency.
  const { period, amount, currency = 'USD', note, bankAccount } = invoice;
  // A fee of 0 counts as an amount and is shown; a plain truth test would put the reminder in its
  // place.
  const hasAmount = amount !== null && amount !== undefined;
  return (
    <Card variant="elevated" gap={SPACING.lg}>
      <Heading>{capital(formatPeriod(period))}</Heading>
      {hasAmount ? (
        <View>
          <Text style={styles.label}>{t('paymentNotices.maintenanceFee')}</Text>
          <Text selectable style={styles.amount}>
            {breakable(formatCurrency(amount, currency))}
          </Text>
        </View>
      ) : (
        <Text style={styles.text}>{t('paymentNotices.reminder')}</Text>
      )}
      {!!note && <Text style={styles.text}>{note}</Text>}
      {debt > 0 && (
        <Notice tone="danger" title={t('paymentNotices.previousDebt')} text={formatCurrency(debt, currency)} />
      )}
      {!!bankAccount?.bankName && <BankBox account={bankAccount} />}
      <Text style={styles.label}>{t('paymentNotices.ignore')}</Text>
    </Card>
  );
}

/**
 * Rendered only for an account that has a bank name. The other details may be missing, as BankLine
 * leaves out empty ones. Only the account number and the id can be copied with a button.
 */
function BankBox({ account }: { account: BankAccount }) {
  const { t } = useTranslation('owner');
  // Serves twice: as the line's label and, in lower case, as the name of what the button copies.
  // The id's text below keeps its case in both places.
  const number = t('paymentNotices.bankAccount');
  const id = t('paymentNotices.bankId');
  return (
    <View style={styles.bank}>
      <Heading icon="wallet">{t('paymentNotices.bankTitle')}</Heading>
      <BankLine label={t('paymentNotices.bankBank')} value={account.bankName} />
      <BankLine label={t('paymentNotices.bankHolder')} value={account.holder} />
      <BankLine label={number} value={account.accountNumber} copied={number.toLowerCase()} />
      <BankLine label={t('paymentNotices.bankType')} value={account.accountType} />
      <BankLine label={id} value={account.idNumber} copied={id} />
    </View>
  );
}

interface LineProps {
  label: string;
  value?: string;
  /** What the copy button copies, for screen readers. Without it, there is no such button. */
  copied?: string;
}

function BankLine({ label, value, copied }: LineProps) {
  const { t } = useTranslation('owner');
  // An empty string counts as missing, too. The return comes after the hook, so that the hook runs
  // on each render, as React requires.
  if (!value) return null;
  // Success is announced only if the clipboard call reports it. Otherwise a hint appears, and the
  // value can still be selected by hand, as its text is selectable.
  const copy = async () => {
    if (await copyToClipboard(value)) toast.success(t('paymentNotices.copied', { field: label }));
    else toast.info(t('paymentNotices.copyHint'));
  };
  return (
    <View style={styles.line}>
      <Text style={styles.label}>{label}</Text>
      <Text selectable style={styles.value}>
        {value}
      </Text>
      {!!copied && (
        <IconButton
          icon="copy"
          variant="ghost"
          color={COLORS.accent}
          accessibilityLabel={t('paymentNotices.copyA11y', { field: copied })}
          onPress={() => void copy()}
          style={styles.copy}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  label: TEXTS.small,
  amount: { ...TYPOGRAPHY.h1, color: COLORS.accentLight },
  text: TEXTS.plain,
  bank: { padding: SPACING.md, borderRadius: RADIUS.md, backgroundColor: COLORS.surface },
  line: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm, minHeight: 44 },
  value: { ...TEXTS.strong, flex: 1, textAlign: 'right' },
  copy: { marginRight: -SPACING.sm },
});
