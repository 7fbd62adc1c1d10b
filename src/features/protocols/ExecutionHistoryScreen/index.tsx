/*
 * Lists past and open runs page by page, filtered by status and by protocol. The two filters are
 * this screen's state: a change makes `usePages` load anew, and `AsyncList` shows the result with
 * the filters in its header. The protocols for the second filter are loaded separately, so the
 * runs don't wait for them. Pressing a card opens that run's detail screen.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { ExecutionStatus } from '@/api/enums';
import { protocolsAPI, type ProtocolExecution } from '@/api/protocols';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Combo } from '@/kit/fields/Combo';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { usePages } from '@/kit/lists/usePages';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { ExecutionCard } from './ExecutionCard';

/**
 * Sent as `limit` with each page. Changing it between pages of one list would shift where they
 * begin.
 */
const HISTORY_PAGE_SIZE = 20;

/**
 * The labels are translation keys, translated at rendering. `as const` keeps the exact values, so
 * that they fit the status type and the typed keys.
 */
const FILTERS = [
  { value: 'ALL', label: 'history.filterAll' },
  { value: 'COMPLETED', label: 'history.filterCompleted' },
  { value: 'IN_PROGRESS', label: 'history.filterInProgress' },
  { value: 'ABORTED', label: 'history.filterAborted' },
] as const;

/** The runs that a person may read: guards their own and all open ones, the administration everybody's. */
export default function ExecutionHistoryScreen({ navigation }: ScreenProps<'ExecutionHistory'>) {
  const { t } = useTranslation('protocols');
  const [status, setStatus] = useState<ExecutionStatus | 'ALL'>('ALL');
  const [protocolId, setProtocolId] = useState('');

  // Starts as an empty list, so the header can read its length before the answer is there. The
  // choice of protocol appears only from two protocols on, as with one there is nothing to choose.
  const protocols = useAsyncData(async () => (await protocolsAPI.getAll()).protocols, [], {
    initial: [],
    reloadOnFocus: false,
  });
  // Both filters are dependencies because the function reads them: without them, a new choice
  // would leave the old runs on the screen.
  const { load, more, total } = usePages<ProtocolExecution>(
    async (page) => {
      // 'ALL' exists only on this screen and is sent as undefined. With 'ABORTED' chosen and no
      // protocol, the second page asks for limit 20, page 2, status 'ABORTED' and no `protocolId`.
      const { executions: items, pagination } = await protocolsAPI.getHistory({
        limit: HISTORY_PAGE_SIZE,
        page,
        status: status === 'ALL' ? undefined : status,
        protocolId: protocolId || undefined,
      });
      // The runs are renamed to `items`, the name under which `usePages` takes the rows of a page.
      return { items, pagination };
    },
    [status, protocolId],
    {
      reloadOnFocus: false,
      fresh: true,
      loadingMore: t('history.loadingMore'),
      loadMoreError: t('history.loadMoreError'),
    },
  );

  const everyProtocol = t('history.allProtocols');
  // Tells two kinds of empty list apart: with a filter set, the guard is offered to clear it;
  // without one, there are no runs to show.
  const isFiltered = status !== 'ALL' || !!protocolId;
  // Resets both filters, since either one alone could keep the list empty. React batches the two
  // updates of a press, so the list changes its query once.
  const clear = () => {
    setStatus('ALL');
    setProtocolId('');
  };

  return (
    <AsyncList
      load={load}
      more={more}
      skeleton="cards"
      header={
        <>
          <FilterChips
            accessibilityLabel={t('history.filterA11y')}
            options={FILTERS.map(({ value, label }) => ({ value, label: t(label) }))}
            value={status}
            onChange={setStatus}
          />
          {protocols.data.length > 1 && (
            <Combo
              accessibilityLabel={everyProtocol}
              placeholder={everyProtocol}
              options={[
                { value: '', label: everyProtocol },
                ...protocols.data.map(({ _id, name }) => ({ value: _id, label: name })),
              ]}
              value={protocolId}
              onChange={setProtocolId}
            />
          )}
          {total > 0 && <Text style={styles.total}>{t('history.total', { count: total })}</Text>}
        </>
      }
      empty={
        isFiltered
          ? {
              icon: 'clock',
              title: t('history.emptyFilteredTitle'),
              message: t('history.emptyFilteredText'),
              actionLabel: t('history.clearFilters'),
              onAction: clear,
            }
          : { icon: 'clock', title: t('history.emptyTitle'), message: t('history.emptyText') }
      }
      renderItem={(execution) => (
        <ExecutionCard
          execution={execution}
          onPress={() => navigation.navigate('ExecutionDetail', { executionId: execution._id })}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({
  total: TEXTS.small,
});
