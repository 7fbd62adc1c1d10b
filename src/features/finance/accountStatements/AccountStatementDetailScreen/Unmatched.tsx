/*
 * Lists the accounts it is given in one card with a warning-coloured border, under a heading that
 * counts them and a text that explains them. It does no filtering and no check for an empty list,
 * which would give a heading with the count 0, so the caller decides whether to show it.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { UnitStatement } from '@/api/accountStatement';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatCurrency } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';

/** Accounts of the accountant's list that belong to no unit of the building: no owner sees what they owe. */
export function Unmatched({ accounts }: { accounts: readonly UnitStatement[] }) {
  const { t } = useTranslation('adminOps');
  // The rows are keyed by position because nothing here ensures that `customerIdRaw` is unique,
  // and they keep no state that could end up with the wrong account.
  return (
    <View style={styles.section}>
      <Heading icon="triangle-alert" iconColor={COLORS.warning} style={styles.title}>
        {t('statements.detail.unmatchedTitle', { count: accounts.length })}
      </Heading>
      <Card gap={SPACING.md} style={styles.card}>
        <Text style={styles.soft}>{t('statements.detail.unmatchedExplanation')}</Text>
        {accounts.map(({ customerIdRaw, customerName, totalDue }, at) => (
          <View key={at} style={styles.account}>
            <View style={styles.texts}>
              <Text style={styles.id}>{customerIdRaw}</Text>
              <Text style={styles.soft}>{customerName}</Text>
            </View>
            <Text style={styles.due}>{formatCurrency(totalDue)}</Text>
          </View>
        ))}
      </Card>
    </View>
  );
}

/**
 * `flex: 1` on `texts` gives id and name the width that the amount leaves over, so a long name
 * wraps instead of pushing the amount out.
 */
const styles = StyleSheet.create({
  section: { gap: SPACING.md },
  title: { color: COLORS.warning },
  card: { borderColor: withAlpha(COLORS.warning, 0.3) },
  account: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    paddingTop: SPACING.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: COLORS.border,
  },
  texts: { flex: 1 },
  id: { ...TYPOGRAPHY.body, fontFamily: FONTS.bold, color: COLORS.warning },
  soft: TEXTS.small,
  due: TEXTS.strong,
});
