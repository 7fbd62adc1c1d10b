/*
 * Loads the visits of one day and narrows them in two steps: the search gives the matches, and the
 * status filter picks the rows from these. The numbers on the filter chips are counted from the
 * matches too, so they follow the search but not the chosen filter. A new day asks the server
 * again, while typing and filtering work on what is loaded. A notification from the server reloads
 * the log quietly.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { visitsAPI, type Visit } from '@/api/visits';
import { SPACING } from '@/config/theme';
import { panamaDateKey } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { hideToast } from '@/kit/feedback';
import { DateField } from '@/kit/fields/DateField';
import { SearchField } from '@/kit/fields/SearchField';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import type { ScreenProps } from '@/kit/routing/screens';
import { visitSearch } from '../visitSearch';
import { VisitLogCard } from './VisitLogCard';

/**
 * Apart from all, a value is compared with a visit's status as it stands, so it has to be spelt
 * the same. A visit whose status isn't listed here is found under all.
 */
const FILTERS = [
  { value: 'all', label: 'visitLog.filterAll' },
  { value: 'AWAITING_VALIDATION', label: 'visitLog.filterAwaiting' },
  { value: 'PENDING', label: 'visitLog.filterPending' },
  { value: 'CHECKED_IN', label: 'visitLog.filterCheckedIn' },
] as const;
/**
 * Taken from the list above, whose as const keeps the exact values; a filter added there is
 * accepted here without another change.
 */
type Filter = (typeof FILTERS)[number]['value'];

const withStatus = (visits: Visit[], filter: Filter) =>
  filter === 'all' ? visits : visits.filter(({ status }) => status === filter);

/** One day's visits to the whole building, for the guard. */
export default function VisitLogScreen({ navigation }: ScreenProps<'VisitLog'>) {
  const { t } = useTranslation('security');
  // Worked out at each render, so the first render after midnight already has the new day.
  const today = panamaDateKey();
  /** Undefined means today, also after midnight in a night shift. */
  const [chosen, choose] = useState<string>();
  // When the guard picks today in the date field, undefined is stored instead of the date. A
  // stored date would keep the log on yesterday once midnight has passed.
  const day = chosen ?? today;
  const [filter, setFilter] = useState<Filter>('all');
  const [query, setQuery] = useState('');

  const log = useAsyncData(async () => (await visitsAPI.getDayLog(day)).visits, [day], {
    initial: [],
    fresh: true,
  });
  useServerEvent('notification', log.reloadQuietly); // it may mean that a unit has accepted or rejected a visit
  // Kept before the status filter is applied, since every chip needs its own count from the same
  // matches.
  const matches = useMemo(() => log.data.filter(visitSearch(query)), [log.data, query]);
  const open = (visit: Visit) => {
    hideToast(); // about the visit that was opened before
    navigation.navigate('VisitDetail', { visit });
  };

  // The chips wait for the first answer because their labels carry counts, which would all be zero
  // until then. The empty text looks at the whole day: four visits of which none is PENDING say
  // that nothing matches, not that the day had no visits.
  return (
    <AsyncList
      load={log}
      items={withStatus(matches, filter)}
      query={query}
      skeleton="cards"
      header={
        <>
          <View style={styles.fields}>
            <DateField
              label={t('visitLog.dateLabel')}
              value={day}
              onChange={(next) => choose(next === today ? undefined : next)}
              style={styles.day}
            />
            <View style={styles.search}>
              <SearchField value={query} onChange={setQuery} placeholder={t('visitLog.searchPlaceholder')} />
            </View>
          </View>
          {log.loaded && (
            <FilterChips
              accessibilityLabel={t('visitLog.filterA11y')}
              options={FILTERS.map(({ value, label }) => ({
                value,
                label: t(label, { count: withStatus(matches, value).length }),
              }))}
              value={filter}
              onChange={setFilter}
            />
          )}
        </>
      }
      empty={
        log.data.length
          ? { icon: 'search', title: t('visitLog.noMatch') }
          : { icon: 'clipboard-list', title: t(day === today ? 'visitLog.empty' : 'visitLog.emptyDay') }
      }
      renderItem={(visit) => <VisitLogCard visit={visit} day={day} onPress={() => open(visit)} />}
    />
  );
}

/**
 * Both fields share a row if it has room for 160 and 240 plus the gap; otherwise the search wraps.
 * Spare width is split one to three: of 100 left over, the date gets 25 and the search 75.
 */
const styles = StyleSheet.create({
  fields: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: SPACING.md },
  day: { flexGrow: 1, flexBasis: 160 },
  search: { flexGrow: 3, flexBasis: 240 },
});
