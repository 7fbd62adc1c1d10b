/*
 * Lays out what is known about one statement in a card, without state or requests. Each optional
 * line is left out if its value is missing, so a fresh draft may show no more than its period,
 * file name and badge.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { FinancialStatement } from '@/api/financialStatement';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { Notice } from '@/kit/Notice';
import { MONTHS_LONG_ES } from '@/kit/values/periods';
import { badgeOf, isPublished, periodOf } from '../status';

/** An income statement's period, status and file, with the server's warnings about it. */
export function StatementFacts({ statement }: { statement: FinancialStatement }) {
  const { t } = useTranslation('adminOps');
  // The detected month counts from 1: a 3 is looked up at index 2, which is March. A 0 or a
  // missing month hides the line.
  const { fileName, autoDetectedMonth, publishedAt, warnings } = statement;
  // The double negations matter: a bare 0 from a number or a length would be rendered outside a
  // Text, which React Native does not allow. The publishing date also needs the published status,
  // so a draft that carries a date does not show it. Warnings are keyed by position, since two may
  // have the same text.
  return (
    <Card gap={SPACING.md}>
      <CardHead title={periodOf(statement)} subtitle={fileName} lines={1}>
        <Badge {...badgeOf(statement)} />
      </CardHead>
      {!!autoDetectedMonth && (
        <Text style={styles.fact}>
          {t('financialStatements.detail.detected', { month: MONTHS_LONG_ES[autoDetectedMonth - 1] })}
        </Text>
      )}
      {isPublished(statement) && !!publishedAt && (
        <Text style={styles.fact}>
          {t('financialStatements.detail.publishedAt', { date: formatDate(publishedAt) })}
        </Text>
      )}
      {!!warnings?.length && (
        <Notice tone="warning">
          <View style={styles.warnings}>
            {warnings.map((warning, at) => (
              <Text key={at} style={styles.warning}>
                {warning}
              </Text>
            ))}
          </View>
        </Notice>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  fact: TEXTS.small,
  warnings: { gap: SPACING.xs },
  warning: { ...TYPOGRAPHY.bodySm, color: COLORS.text },
});
