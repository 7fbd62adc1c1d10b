/*
 * Runs after each new `lastLoad`, and asks for fresh counts only if `countNow` returns something
 * truthy.
 */
import { useEffect } from 'react';
import { useCounting } from '@/session/counters';

type Counter = Extract<Parameters<ReturnType<typeof useCounting>['countNow']>[0], `unread${string}`>;

/** Updates an unread counter after each load: `useReadBadge('unreadMessagesCount', load.lastUpdated)`. */
export function useReadBadge(counter: Counter, lastLoad: Date | null) {
  const { countNow, refreshCounts } = useCounting();
  useEffect(() => {
    // Null means nothing has loaded yet, so the counter is left alone.
    if (lastLoad && countNow(counter)) void refreshCounts();
  }, [lastLoad, counter, countNow, refreshCounts]);
}
