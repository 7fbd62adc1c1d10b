/*
 * Shows one invoice as a row: number and type, the dates below them, and the amount at the end.
 * Whether it is overdue is decided once, by `isOverdue`, and that answer sets the colour of the
 * clock and the dates as well as the wording of the due date. Number, type and dates may each be
 * missing; the row then shows a substitute text for the number and leaves the others out.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { StatementInvoice } from '@/api/accountStatement';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatCurrency, formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Icon } from '@/kit/Icon';
import { letterRoom, unbroken } from '@/kit/layout/letters';
import { invoiceTypeLabel, isOverdue } from './invoice';

/**
 * Leaves the year out, to keep both dates short enough for one line where possible.
 */
const shortDate = (date: string) => formatDate(date, { day: 'numeric', month: 'short' });

export function InvoiceRow({ invoice }: { invoice: StatementInvoice }) {
  const { t } = useTranslation('owner');
  const { invoiceNumber, type, date, dueDate, amount } = invoice;
  // Needs an amount above 0 and a due date before today in Panama, so an invoice due today is
  // still shown as due, not as overdue.
  const overdue = isOverdue(invoice);
  return (
    <View style={styles.row}>
      <Icon name="file-text" color={COLORS.textSecondary} />
      <View style={[styles.texts, { flexBasis: letterRoom(150) }]}>
        <View style={styles.line}>
          <Text style={styles.number}>{invoiceNumber || t('accountStatement.noInvoiceNumber')}</Text>
          {!!type && <Text style={styles.type}>{invoiceTypeLabel(type)}</Text>}
        </View>
        {(!!date || !!dueDate) && (
          <View style={styles.days}>
            <Icon name="clock" size={14} color={overdue ? COLORS.danger : COLORS.textSecondary} style={styles.clock} />
            <Text style={[styles.dates, overdue && { color: COLORS.danger }]}>
              {!!date && t('accountStatement.issued', { date: shortDate(date) })}
              {!!date && !!dueDate && ' · '}
              {!!dueDate && (
                <Text style={overdue && styles.overdue}>
                  {unbroken(
                    t(overdue ? 'accountStatement.overdueSince' : 'accountStatement.due', { date: shortDate(dueDate) }),
                  )}
                </Text>
              )}
            </Text>
          </View>
        )}
      </View>
      <Text style={[styles.amount, amount > 0 && { color: COLORS.danger }]}>{formatCurrency(amount)}</Text>
    </View>
  );
}

/**
 * The clock is 14 high, so its top margin is half of what the text's line leaves: a
 * `letterRoom(20)` of 30 gives (30 - 14) / 2 = 8. That is worked out once, when the module loads,
 * unlike the width of `texts`, which is asked for at each render.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: SPACING.md,
    paddingTop: SPACING.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: COLORS.border,
  },
  // Without `flexShrink`, for the reason that `CardHead` gives.
  texts: { flexGrow: 1, maxWidth: '100%', gap: SPACING.xs },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.sm, rowGap: SPACING.xs },
  days: { flexDirection: 'row', gap: SPACING.xs },
  clock: { marginTop: (letterRoom(20) - 14) / 2 }, // level with the first line
  number: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text },
  type: {
    ...TYPOGRAPHY.caption,
    paddingHorizontal: SPACING.sm,
    paddingVertical: 2,
    borderRadius: RADIUS.sm,
    backgroundColor: COLORS.surfaceLight,
    color: COLORS.textSecondary,
    overflow: 'hidden',
  },
  dates: { ...TEXTS.small, flexShrink: 1 },
  overdue: { fontFamily: FONTS.semiBold, color: COLORS.danger },
  amount: { ...TYPOGRAPHY.body, fontFamily: FONTS.semiBold, color: COLORS.textSecondary, marginLeft: 'auto' },
});
