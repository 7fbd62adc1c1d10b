/*
 * Lists the visits to the building for one day of a calendar or as a list of all days. The status
 * filter is part of the request, while the search narrows the loaded visits on the device, so
 * typing asks the server for nothing. The matches feed both the marks in the calendar and the
 * sections below it. In the calendar view the chosen day selects the rows; in the list view it
 * plays no part.
 */
import { useDeferredValue, useMemo, useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import type { VisitStatus } from '@/api/enums';
import { visitsAPI } from '@/api/visits';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatDayLabel } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { SearchField } from '@/kit/fields/SearchField';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { AsyncList, ListTitle } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { MonthCalendar } from '@/kit/MonthCalendar';
import { buildMarkedDates } from '@/kit/values/calendarMarks';
import { toDateKey } from '@/kit/values/dateKey';
import { adminVisitSearch } from '../visitSearch';
import { AdminVisitCard } from './AdminVisitCard';
import { dayOf, groupByDay, NO_DATE, visitsOf } from './visitDays';

/**
 * 'ALL' exists only on this screen: the request replaces it with undefined and so sends no status.
 * Each value also needs a text under visitsLog.statusOptions.
 */
const STATUSES = ['ALL', 'PENDING', 'CHECKED_IN', 'AWAITING_VALIDATION', 'EXPIRED', 'CANCELLED'] as const;
const VIEWS = ['calendar', 'list'] as const;

/** Every visit to the building, for the administration and the board. */
export default function AdminVisitsLogScreen() {
  const { t } = useTranslation('adminUsers');
  const [status, setStatus] = useState<VisitStatus | 'ALL'>('ALL');
  const [query, setQuery] = useState('');
  const [view, setView] = useState<(typeof VIEWS)[number]>('calendar');
  const [day, setDay] = useState(() => toDateKey());

  const log = useAsyncData(
    async () => (await visitsAPI.getAll(status === 'ALL' ? undefined : { status })).visits,
    [status],
    { initial: [] },
  );
  // The search is applied before anything else, so a day without a match loses its mark as well as
  // its rows.
  const matches = useMemo(() => log.data.filter(adminVisitSearch(query)), [log.data, query]);
  // The calendar is the slowest part of the screen: it re-renders only for other days, and after the rows.
  const days = useDeferredValue([...new Set(matches.map(dayOf))].join());
  // The days are joined into a string because strings compare by value: a new set of matches on
  // the same days, in the same order, leaves this memo as it is, where a new array would rebuild
  // the calendar. The hint can search that string directly, since each date is a whole key between
  // commas.
  const calendar = useMemo(
    () => (
      <MonthCalendar
        value={day}
        onChange={setDay}
        marks={buildMarkedDates(days.split(','), day)}
        hintOf={(each) => days.includes(each) && t('visitsLog.dayVisited')}
      />
    ),
    [days, day, t],
  );
  const dayTitle = t('visitsLog.visitsFor', { date: formatDayLabel(day) });
  // The list has a section per day, and the group without a date falls back to the dash as its
  // title. The calendar always has exactly one section, even if its data is empty.
  const sections = useMemo(() => {
    if (view === 'list') {
      return groupByDay(matches).map(({ key, data }) => ({ key, data, title: formatDayLabel(key) || NO_DATE }));
    }
    return [{ key: day, data: visitsOf(matches, day), title: dayTitle }];
  }, [matches, view, day, dayTitle]);

  // Spaces alone don't count as a search, so they don't change the empty texts.
  const searching = query.trim() !== '';
  // The title of the day stays while loading, but the card waits: before the answer is there,
  // nobody can say that the day has no visits.
  const emptyDay = (
    <View style={styles.emptyDay}>
      <ListTitle>{dayTitle}</ListTitle>
      {!log.loading && (
        <Card>
          <Text style={styles.text}>{t(searching ? 'visitsLog.noMatch' : 'visitsLog.noVisitsForDate')}</Text>
        </Card>
      )}
    </View>
  );
  const emptyList = searching
    ? { icon: 'search' as const, title: t('visitsLog.noMatch') }
    : { icon: 'users' as const, title: t('visitsLog.empty'), message: t('visitsLog.windowHint') };

  // The list view shows an empty fragment while loading, for the same reason as the day's card.
  // The calendar appears after the first load and stays during later ones, when the small spinner
  // shows that a new status is being fetched.
  return (
    <AsyncList
      load={log}
      sections={sections}
      query={query}
      skeleton="cards"
      renderItem={(visit) => <AdminVisitCard visit={visit} />}
      empty={view === 'calendar' ? emptyDay : log.loading ? <></> : emptyList}
      header={
        <>
          <Text style={styles.text}>{t('visitsLog.subtitle')}</Text>
          <SearchField value={query} onChange={setQuery} placeholder={t('visitsLog.searchPlaceholder')} />
          <FilterChips
            accessibilityLabel={t('visitsLog.filterA11y')}
            options={STATUSES.map((value) => ({ value, label: t(`visitsLog.statusOptions.${value}`) }))}
            value={status}
            onChange={setStatus}
          />
          <SegmentedControl
            accessibilityLabel={t('visitsLog.viewA11y')}
            options={VIEWS.map((value) => ({ value, label: t(`calendar.${value}View`) }))}
            value={view}
            onChange={setView}
          />
          {view === 'calendar' && log.loaded && calendar}
          {log.loading && log.loaded && <ActivityIndicator size="small" color={COLORS.accent} />}
        </>
      }
    />
  );
}

const styles = StyleSheet.create({
  emptyDay: { gap: SPACING.md },
  text: TEXTS.small,
});
