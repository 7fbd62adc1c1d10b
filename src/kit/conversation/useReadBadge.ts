import { useEffect } from 'react';
import { useNotifications } from '../../session/counters';
import { useLatest } from '../useLatest';

type Counter = {
  [K in keyof ReturnType<typeof useNotifications>]: K extends `unread${string}` ? K : never;
}[keyof ReturnType<typeof useNotifications>];

/** What a load has just shown no longer counts as unread: `useReadBadge('unreadMessagesCount', load.lastUpdated)`. */
export function useReadBadge(counter: Counter, lastLoad: Date | null) {
  const { [counter]: count, refreshCounts } = useNotifications();
  const unread = useLatest(count);
  useEffect(() => {
    if (lastLoad && unread.current) void refreshCounts();
  }, [lastLoad, unread, refreshCounts]);
}
