/*
 * Draws the age split of one unit's debt as a coloured bar with a legend under it. Both are mapped
 * from the same filtered list, so a stretch of the bar and the dot beside its amount can't differ
 * in colour, and both keep the order of `AGING_BUCKETS`.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { UnitStatement } from '@/api/accountStatement';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatCurrency } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { AGING_BUCKETS } from '../statement';

/** How old a debt is: a bar in parts, and below it what each part amounts to. */
export function AgingBar({ aging }: Pick<UnitStatement, 'aging'>) {
  const { t } = useTranslation('adminOps');
  // A missing `aging` or bucket counts as 0, and what isn't above 0 gets neither a stretch nor a
  // legend entry. The amount itself is the `flexGrow`: 300 and 100 fill three quarters and one
  // quarter of the bar. With no parts, the bare track remains.
  const parts = AGING_BUCKETS.map((bucket) => ({ ...bucket, amount: aging?.[bucket.key] ?? 0 })).filter(
    ({ amount }) => amount > 0,
  );
  return (
    <View style={styles.aging}>
      <View aria-hidden style={styles.bar}>
        {parts.map(({ key, color, amount }) => (
          <View key={key} style={{ flexGrow: amount, backgroundColor: color }} />
        ))}
      </View>
      {parts.length > 0 && (
        <View style={styles.parts}>
          {parts.map(({ key, color, amount }) => (
            <View key={key} style={styles.part}>
              <View style={[styles.dot, { backgroundColor: color }]} />
              <Text style={styles.text}>
                {t('statements.detail.agingDays', { range: t(`statements.detail.aging.${key}`) })}:{' '}
                {formatCurrency(amount)}
              </Text>
            </View>
          ))}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  aging: { gap: SPACING.sm },
  bar: {
    flexDirection: 'row',
    height: 8,
    borderRadius: 4,
    overflow: 'hidden',
    backgroundColor: COLORS.surfaceLight,
  },
  parts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: SPACING.lg, rowGap: SPACING.xs },
  part: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  dot: { width: 8, height: 8, borderRadius: 4 },
  text: TEXTS.small,
});
