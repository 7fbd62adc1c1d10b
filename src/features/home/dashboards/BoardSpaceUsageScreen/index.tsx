/*
 * Shows how the common areas were used over a chosen number of months: chips for the range, three
 * summary boxes and the table. The chosen range is the one piece of state; changing it triggers a
 * new load, whose report goes to both `Summary` and `UsageTable`. The chips stand outside the
 * loaded part, so another range can be picked while one is on its way. A report without areas
 * shows an empty state instead.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { statsAPI, type SpaceUsageReport } from '@/api/stats';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { lineLimit } from '@/kit/layout/letters';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { useIsTight } from '@/kit/layout/useIsTight';
import { FilterChips } from '@/kit/lists/FilterChips';
import { AsyncPart } from '@/kit/loading/AsyncPart';
import { pullToRefresh } from '@/kit/loading/refresh';
import { EmptyState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { UsageTable } from './UsageTable';

/**
 * In months. The initial state below has to be one of these, or no chip would be marked at first.
 */
const RANGES = [3, 6, 12];

/** How the common areas were used in the last months. */
export default function BoardSpaceUsageScreen() {
  const { t } = useTranslation('board');
  const [months, setMonths] = useState(6);
  // `months` must be in the dependency list: it is what makes a tap on a chip fetch again.
  const load = useAsyncData(() => statsAPI.getSpaceUsage(months), [months]);
  // The small spinner appears just for later loads, when a report is already there; the first load
  // is left to `AsyncPart`. The check on `areas` also protects `Summary`, which reads the first
  // area without looking whether there is one.
  return (
    <ScreenContainer padded refreshControl={pullToRefresh(load)} contentContainerStyle={styles.page}>
      <Text style={styles.subtitle}>{t('usage.subtitle')}</Text>
      <View style={styles.ranges}>
        <FilterChips
          options={RANGES.map((value) => ({ value, label: t('usage.lastMonths', { n: value }) }))}
          value={months}
          onChange={setMonths}
          accessibilityLabel={t('usage.rangeLabel')}
          style={styles.chips}
        />
        {load.loaded && load.loading && (
          <ActivityIndicator size="small" color={COLORS.accent} accessibilityLabel={t('usage.updating')} />
        )}
      </View>
      <AsyncPart load={load} dims style={styles.loaded}>
        {(report) =>
          report.areas?.length ? (
            <>
              <Summary report={report} />
              <UsageTable report={report} />
              <Text style={styles.note}>{t('usage.note')}</Text>
            </>
          ) : (
            <EmptyState icon="layout-grid" title={t('usage.empty')} />
          )
        }
      </AsyncPart>
    </ScreenContainer>
  );
}

/**
 * Must be given at least one area.
 */
function Summary({ report: { areas, grandTotal } }: { report: SpaceUsageReport }) {
  const { t } = useTranslation('board');
  // On tight screens, two boxes of 40 percent fit in a row and the third, which would make 120,
  // wraps below and grows to fill its line. Otherwise a basis of 0 lets the three share one row
  // evenly, whatever their content.
  const flexBasis = useIsTight() ? '40%' : 0;
  // Areas without bookings still count in the total: with 5 areas of which 3 were booked, the box
  // reads "3/5".
  const used = areas.filter(({ total }) => total > 0).length;
  // Takes the first area as the most used, so it relies on the report listing the busiest first.
  // If even that one has no bookings, a dash stands in for the name. `small` is for the name,
  // which tends to be longer than a number.
  const boxes = [
    { value: grandTotal, label: t('usage.totalReservations') },
    { value: `${used}/${areas.length}`, label: t('usage.areasUsed') },
    { value: areas[0].total > 0 ? areas[0].name : '—', label: t('usage.mostUsed'), small: true },
  ];
  return (
    <View style={styles.summary}>
      {boxes.map(({ value, label, small }) => (
        <Card key={label} style={[styles.box, { flexBasis }]}>
          <Text numberOfLines={lineLimit(2)} style={[styles.value, small && styles.name]}>
            {value}
          </Text>
          <Text style={styles.label}>{label}</Text>
        </Card>
      ))}
    </View>
  );
}

/**
 * `name` is applied after `value` and resets size, line height and letter spacing together, so
 * that the heading's own spacing does not carry over to the smaller text.
 */
const styles = StyleSheet.create({
  page: { gap: SPACING.lg, paddingBottom: SPACING.xxl },
  loaded: { gap: SPACING.xl },
  subtitle: TEXTS.small,
  ranges: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  chips: { flexShrink: 1 },
  summary: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  box: {
    flexGrow: 1,
    flexShrink: 1,
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: SPACING.xs,
    padding: SPACING.md,
  },
  value: { ...TYPOGRAPHY.h3, fontFamily: FONTS.bold, color: COLORS.text, textAlign: 'center' },
  name: { fontSize: 15, lineHeight: 19, letterSpacing: 0 },
  label: {
    fontFamily: FONTS.semiBold,
    fontSize: 12,
    lineHeight: 15,
    color: COLORS.textSecondary,
    textAlign: 'center',
    textTransform: 'uppercase',
  },
  note: TEXTS.tiny,
});
