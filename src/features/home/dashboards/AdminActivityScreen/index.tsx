/*
 * Holds the state of the activity journal and passes it down: the chosen day and period decide
 * what is loaded, while filter, preview and open entries only change how the loaded journal is
 * shown. DateBar and the period switch stand outside AsyncPart, so they remain usable whatever the
 * load is doing. Counters sets the filter that Timeline applies, and both receive the same
 * journal.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { adminActivityAPI, type JournalPeriod } from '@/api/adminActivity';
import { SPACING, TEXTS } from '@/config/theme';
import { panamaDateKey } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { AsyncPart } from '@/kit/loading/AsyncPart';
import { pullToRefresh } from '@/kit/loading/refresh';
import { EmptyState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Counters } from './Counters';
import { DateBar } from './DateBar';
import { shiftKey, type Metric } from './journal';
import { Timeline } from './Timeline';

/** What the administration did in a day or a week. */
export default function AdminActivityScreen() {
  const { t } = useTranslation('adminActivity');
  // Worked out again on each render, while the `day` state takes only its first value. If midnight
  // passes, the chosen day stays and the bar begins to show its date.
  const today = panamaDateKey();
  const [period, setPeriod] = useState<JournalPeriod>('day');
  const [day, setDay] = useState(today);
  const [filter, setFilter] = useState<Metric | null>(null);
  const [showsAll, setShowsAll] = useState(false);
  // Kept by entry id and not reset on a move, so an entry left open is still open on return.
  const [expanded, setExpanded] = useState<Record<string, boolean>>({});
  // Both values used in the request are listed as dependencies; leaving one out would show the
  // journal of the previous choice.
  const load = useAsyncData(() => adminActivityAPI.getJournal(day, period), [day, period]);

  const move = (steps: 1 | -1) => {
    // A week moves by seven days: from 2026-03-11 a step of -1 gives 2026-03-04, and the server
    // finds the week around it.
    const next = shiftKey(day, steps * (period === 'week' ? 7 : 1));
    // Keeps the future out of reach even where the arrow isn't disabled. Going back has no limit.
    if (steps > 0 && next > today) return;
    setDay(next);
    setShowsAll(false);
  };
  // Starts again from today, so switching from a past day to weeks shows the current one. React
  // batches the three changes into one render. The filter survives, as it does in `move`.
  const changePeriod = (next: JournalPeriod) => {
    setPeriod(next);
    setDay(today);
    setShowsAll(false);
  };

  // A `total` of 0 and a missing one both lead to the empty state, so tiles and timeline are drawn
  // only for a journal with activities.
  return (
    <ScreenContainer padded refreshControl={pullToRefresh(load)} contentContainerStyle={styles.page}>
      <SegmentedControl
        options={[
          { value: 'day', label: t('period.day') },
          { value: 'week', label: t('period.week') },
        ]}
        value={period}
        onChange={changePeriod}
      />
      <DateBar period={period} day={day} today={today} load={load} onMove={move} />
      <AsyncPart load={load} skeleton="cards" dims style={styles.loaded}>
        {(journal) =>
          !journal.total ? (
            <EmptyState icon="clipboard-list" title={t('empty')} />
          ) : (
            <>
              <Text style={styles.hint}>{t('filterHint')}</Text>
              <Counters journal={journal} filter={filter} onFilter={setFilter} />
              <Timeline
                items={journal.timeline ?? []}
                period={period}
                filter={filter}
                onClearFilter={() => setFilter(null)}
                showsAll={showsAll}
                onShowAll={setShowsAll}
                expanded={expanded}
                onExpand={(id) => setExpanded((now) => ({ ...now, [id]: !now[id] }))}
              />
            </>
          )
        }
      </AsyncPart>
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({
  page: { gap: SPACING.lg, paddingBottom: SPACING.xxl },
  loaded: { gap: SPACING.xl },
  hint: TEXTS.small,
});
