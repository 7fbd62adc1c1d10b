/*
 * Maps four fields of the building's statistics to labelled figures and leaves their drawing to
 * the shared Figures component. Missing `stats` makes each value `undefined`, while a field
 * missing from loaded `stats` counts as 0, so waiting and zero stay distinct.
 */
import { StyleSheet, View } from 'react-native';
import type { AdminStats } from '@/api/stats';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Figures } from '@/kit/Figures';
import { SectionTitle } from '@/kit/SectionHead';

/**
 * `as const` keeps the literal names, so the compiler can check each field against AdminStats and
 * each label against the translations.
 */
const FIGURES = [
  { label: 'users', field: 'totalUsers' },
  { label: 'units', field: 'totalUnits' },
  { label: 'visitsToday', field: 'visitsToday' },
  { label: 'reservations', field: 'activeReservations' },
] as const;

/** The building in four figures; placeholders until they are there. */
export function BuildingFigures({ stats }: { stats?: AdminStats }) {
  const { t } = useTranslation('adminUsers');
  return (
    <View style={styles.section}>
      <SectionTitle title={t('dashboard.sections.stats')} />
      <Figures
        figures={FIGURES.map(({ label, field }) => ({
          label: t(`dashboard.stats.${label}`),
          value: stats && (stats[field] ?? 0),
        }))}
      />
    </View>
  );
}

const styles = StyleSheet.create({ section: { gap: SPACING.sm } });
