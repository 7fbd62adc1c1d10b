/*
 * Draws a row of icons with figures from a listing's statistics. One constant table fixes the
 * order, and each name in it serves three ends: it picks the figure, completes the translation key
 * and identifies the row's child for React. The `named` switch changes sizes, colours and layout,
 * while the figures and the spoken label stay the same.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { BrokerListing } from '@/api/broker';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon } from '@/kit/Icon';

const COUNTERS = [
  ['views', 'eye'],
  ['favorites', 'heart'],
  ['inquiries', 'message-circle'],
] as const;

interface Props {
  stats: NonNullable<BrokerListing['broker']>['stats'];
  /** In columns with their names, in place of one line. */
  named?: boolean;
}

/** A listing's views, favourites and inquiries. */
export function Counters({ stats, named = false }: Props) {
  const { t } = useTranslation('broker');
  return (
    <View style={styles.row}>
      {COUNTERS.map(([name, icon]) => {
        // Missing statistics or a missing figure count as 0, so the three places are filled for a
        // listing without a broker record too.
        const count = stats?.[name] ?? 0;
        // Needed without `named` as well, since a screen reader gets it together with the figure.
        const label = t(`detail.${name}`);
        return (
          <View key={name} accessible aria-label={`${count} ${label}`} style={named ? styles.column : styles.pair}>
            <Icon name={icon} size={named ? 20 : 16} color={named ? COLORS.accent : COLORS.textSecondary} />
            <Text style={named ? styles.figure : styles.count}>{count}</Text>
            {named && <Text style={styles.label}>{label}</Text>}
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.lg },
  pair: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  column: { flexGrow: 1, flexBasis: 0, alignItems: 'center' },
  count: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.medium, color: COLORS.textSecondary },
  figure: { ...TYPOGRAPHY.h3, fontFamily: FONTS.bold, color: COLORS.text },
  label: TEXTS.tiny,
});
