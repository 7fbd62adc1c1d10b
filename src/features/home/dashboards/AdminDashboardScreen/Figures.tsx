/*
 * Draws four building statistics in a card, as number and label side by side or in two rows of two
 * when space is tight. Until `stats` arrives, the same cells hold skeletons, so the layout is
 * already in place when the numbers come.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { AdminStats } from '../../../../api/stats';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Card } from '../../../../kit/Card';
import { Skeleton } from '../../../../kit/Skeleton';
import { SectionTitle } from '../../SectionHead';
import { useIsTight } from '../useIsTight';

/**
 * The order here is the order on screen, and `label` is also the React key.
 */
const FIGURES = [
  { label: 'users', field: 'totalUsers' },
  { label: 'units', field: 'totalUnits' },
  { label: 'visitsToday', field: 'visitsToday' },
  { label: 'reservations', field: 'activeReservations' },
] as const;

/** The building in four figures; placeholders until they are there. */
export function Figures({ stats }: { stats?: AdminStats }) {
  const { t } = useTranslation('adminUsers');
  // A basis of 50% fits two cells to a row; a basis of 0 lets all four share one row equally. `as
  // const` stops '50%' from widening to `string`, which the style type wouldn't accept.
  const item = [styles.item, { flexBasis: useIsTight() ? '50%' : 0 } as const];
  return (
    <View style={styles.section}>
      <SectionTitle title={t('dashboard.sections.stats')} />
      <Card style={styles.row}>
        {FIGURES.map(({ label, field }) => {
          // Checked for each cell inside the map, so there are as many placeholders as figures.
          if (!stats) {
            return (
              <View key={label} style={[item, styles.placeholder]}>
                <Skeleton width={36} height={22} />
                <Skeleton width={56} height={12} />
              </View>
            );
          }
          // A missing field shows as 0 once the statistics are loaded.
          const value = stats[field] ?? 0;
          const text = t(`dashboard.stats.${label}`);
          // `accessible` joins both texts into one stop for a screen reader, which hears the label
          // before the number, such as "Users: 12", although the number is drawn on top.
          return (
            <View key={label} accessible aria-label={`${text}: ${value}`} style={item}>
              <Text style={styles.value}>{value}</Text>
              <Text style={styles.label}>{text}</Text>
            </View>
          );
        })}
      </Card>
    </View>
  );
}

/**
 * `rowGap` takes effect only when the cells wrap into a second row.
 */
const styles = StyleSheet.create({
  section: { gap: SPACING.sm },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: SPACING.md,
    paddingVertical: SPACING.lg,
    paddingHorizontal: SPACING.sm,
  },
  item: { flexGrow: 1, flexShrink: 1, alignItems: 'center' },
  placeholder: { gap: SPACING.sm },
  value: { ...TYPOGRAPHY.h3, fontFamily: FONTS.bold, color: COLORS.text },
  label: { ...TYPOGRAPHY.caption, letterSpacing: 0, color: COLORS.textSecondary, textAlign: 'center' },
});
