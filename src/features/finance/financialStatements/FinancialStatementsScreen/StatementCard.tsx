/*
 * Draws one statement of the list as a pressable card with its period, file, upload date and
 * status. It keeps no state and leaves the press to the parent.
 */
import { StyleSheet, View } from 'react-native';
import type { FinancialStatement } from '@/api/financialStatement';
import { SPACING } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { Chevron } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { badgeOf, periodOf } from '../status';

export function StatementCard({ statement, onPress }: { statement: FinancialStatement; onPress: () => void }) {
  const { t } = useTranslation('adminOps');
  const { fileName, createdAt, warnings } = statement;
  // The badge's text is used twice: in the badge itself, and after the period in the card's spoken
  // label, so that the status is heard as well.
  const badge = badgeOf(statement);
  const period = periodOf(statement);
  // A missing file name is filtered out of the subtitle, which then has no stray dot before the
  // date. The second badge counts the warnings, 2 for two of them, and is absent for none; their
  // texts are shown on the detail screen.
  return (
    <Card
      variant="interactive"
      gap={SPACING.md}
      accessibilityLabel={`${period}, ${badge.text}`}
      accessibilityHint={t('financialStatements.openHint')}
      onPress={onPress}
    >
      <View style={styles.row}>
        <IconTile icon="chart-column" size={40} />
        <CardHead title={period} subtitle={[fileName, formatDate(createdAt)].filter(Boolean).join(' · ')} />
        <Chevron />
      </View>
      <View style={styles.badges}>
        <Badge {...badge} size="small" />
        {!!warnings?.length && (
          <Badge size="small" variant="warning" text={t('financialStatements.warnings', { count: warnings.length })} />
        )}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  badges: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
});
