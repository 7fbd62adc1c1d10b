/*
 * Offers the twelve months as chips and reports the pressed one as a number from 1 to 12. The
 * component keeps no state: the selected chip follows the statement, so a press shows only once
 * the parent passes a changed statement. Months with partial figures are dashed, and the legend
 * appears only if there is such a chip.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { FinancialStatement } from '@/api/financialStatement';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { Heading } from '@/kit/Heading';
import { MONTHS_LONG_ES, MONTHS_SHORT_ES } from '@/kit/values/periods';
import { isPublished } from '../status';

interface Props {
  statement: FinancialStatement;
  disabled: boolean;
  onChange: (month: number) => void;
}

/** Chooses the last month that counts in a report's totals. */
export function MonthPicker({ statement, disabled, onChange }: Props) {
  const { t } = useTranslation('adminOps');
  const { closingMonth, summary } = statement;
  // Months count from 1 but the status list from 0, so May, month 5, is read at index 4. The
  // closing month itself is never dashed, even if its status is partial.
  const isPartial = (month: number) => month !== closingMonth && summary?.monthStatus?.[month - 1] === 'partial';
  // The chips work with texts, so January has the value '1', which is turned back into a number on
  // a press. A dashed month gets a longer spoken name, because a dashed border cannot be heard.
  const months = MONTHS_SHORT_ES.map((label, at) => {
    const dashed = isPartial(at + 1);
    const month = MONTHS_LONG_ES[at];
    const spoken = dashed ? t('financialStatements.detail.monthPartialA11y', { month }) : month;
    return { value: String(at + 1), label, spoken, dashed };
  });
  // Once the report is published the month is fixed for good here, and the help text says so. The
  // disabled prop blocks the chips only for as long as the parent is busy.
  const locked = isPublished(statement);
  return (
    <View style={styles.section}>
      <Heading>{t('financialStatements.detail.closingMonth')}</Heading>
      <Text style={styles.help}>
        {t(locked ? 'financialStatements.detail.closingMonthLocked' : 'financialStatements.detail.closingMonthHelp')}
      </Text>
      <ChoiceChips
        accessibilityLabel={t('financialStatements.detail.closingMonth')}
        options={months}
        value={String(closingMonth)}
        disabled={locked || disabled}
        onChange={(month) => onChange(Number(month))}
      />
      {months.some(({ dashed }) => dashed) && (
        <View style={styles.legend}>
          <View style={styles.swatch} />
          <Text style={styles.help}>{t('financialStatements.detail.partialLegend')}</Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: SPACING.md },
  help: { ...TEXTS.small, flexShrink: 1 },
  legend: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  swatch: {
    width: 24,
    height: 16,
    borderRadius: 8,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: COLORS.warning,
  },
});
