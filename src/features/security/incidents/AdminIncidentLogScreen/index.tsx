/*
 * Shows the incident log by day, filtered by category and period. Both filters are state of the
 * screen and go into the request, so the rows are not filtered again here. The entries that come
 * back are grouped into days, and each is drawn as an `IncidentCard`.
 */
import { useMemo, useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { timeNow } from '@/api/client';
import { ReportCategory } from '@/api/enums';
import { incidentLogAPI } from '@/api/incidentLog';
import { COLORS, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { FAB } from '@/kit/layout/FAB';
import { TabTitle } from '@/kit/layout/TabTitle';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { getStatusLabel } from '@/kit/values/status';
import { useAuth } from '@/session/session';
import { IncidentCard } from './IncidentCard';
import { groupIncidentsByDay } from './incidentDays';

/**
 * Each value is used twice: as the end of a text key (`incidents.rangeOptions.30`) and, except for
 * `all`, as a number of days. A new one needs its text and must read as a number, since `Number`
 * would otherwise give NaN and `toISOString` would throw.
 */
const RANGES = ['30', '90', 'all'] as const;
type Range = (typeof RANGES)[number];

/** So many days back, at the same time of day. */
function daysAgo(days: number) {
  const date = new Date();
  // A day below 1 rolls back into earlier months: 30 days before March 10, 2027 is `setDate(-20)`,
  // which is February 8. Counting calendar days keeps the local hour when the clocks change in
  // between.
  date.setDate(date.getDate() - days);
  return date.toISOString();
}

/** The guards' log: they write it, the administration and the board read it. */
export default function AdminIncidentLogScreen({ navigation }: ScreenProps<'AdminIncidentLog'>) {
  const { t } = useTranslation('adminUsers');
  const isGuard = useAuth().hasRole(['SECURITY']);
  // The empty string stands for all categories; it is the value of the first chip and goes into
  // the request as undefined.
  const [category, setCategory] = useState<ReportCategory | ''>('');
  const [range, setRange] = useState<Range>('30');

  const load = useAsyncData(
    async () => {
      // The end of the period is worked out on each load, so a reload also covers what has
      // happened since. A response without a list counts as an empty one.
      const { incidentLogs = [] } = await incidentLogAPI.getAll({
        endDate: new Date(timeNow()).toISOString(),
        startDate: range === 'all' ? undefined : daysAgo(Number(range)),
        category: category || undefined,
      });
      return incidentLogs;
    },
    [category, range],
    { initial: [] },
  );
  // Grouped again only when other data arrives, not when a filter is pressed. The copy replaces
  // just the title, so the key of the day stays as it was.
  const sections = useMemo(
    () => groupIncidentsByDay(load.data).map((day) => ({ ...day, title: day.title.toUpperCase() })),
    [load.data],
  );
  /** While another filter loads, the rows are still those of the one before. */
  const isChanging = load.loading && load.data.length > 0;

  // The subtitle and the chips follow a new filter at once, while the rows wait for the response;
  // the spinner and the paler rows mark that gap. On the first load there are no rows yet, so
  // neither appears.
  return (
    <AsyncList
      load={load}
      sections={sections}
      skeleton="cards"
      empty={{ icon: 'clipboard-list', title: t('incidents.empty'), message: t('incidents.emptyMessage') }}
      header={
        <>
          <TabTitle title={t('incidents.title')} />
          <Text style={styles.text}>
            {range === 'all' ? t('incidents.subtitleAll') : t('incidents.subtitleRange', { range })}
          </Text>
          <FilterChips
            accessibilityLabel={t('incidents.filterCategoryA11y')}
            options={[
              { value: '' as const, label: t('incidents.categoryOptions.all') },
              ...Object.values(ReportCategory).map((value) => ({
                value,
                label: getStatusLabel('reportCategory', value),
              })),
            ]}
            value={category}
            onChange={setCategory}
          />
          <FilterChips
            accessibilityLabel={t('incidents.filterRangeA11y')}
            options={RANGES.map((value) => ({ value, label: t(`incidents.rangeOptions.${value}`) }))}
            value={range}
            onChange={setRange}
          />
          {isChanging && <ActivityIndicator size="small" color={COLORS.accent} />}
        </>
      }
      fab={
        isGuard && (
          <FAB
            accessibilityLabel={t('incidents.createA11y')}
            onPress={() => navigation.navigate('CreateIncidentLog')}
          />
        )
      }
      renderItem={(entry) => (
        <View style={isChanging && styles.former}>
          <IncidentCard entry={entry} />
        </View>
      )}
    />
  );
}

const styles = StyleSheet.create({
  text: TEXTS.small,
  former: { opacity: 0.85 },
});
