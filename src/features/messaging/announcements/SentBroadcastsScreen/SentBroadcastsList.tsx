import { useEffect, type ReactNode } from 'react';
import { broadcastsAPI } from '@/api/broadcasts';
import { useTranslation } from '@/i18n/text';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { Navigation } from '@/kit/routing/openRoute';
import { useLatest } from '@/kit/useLatest';
import { SentCard } from './SentCard';

interface Props {
  navigation: Navigation;
  /** Shown above the rows, also while they load or there are none. */
  header?: ReactNode;
  /** Called after each load with the number of announcements. */
  onCount?: (count: number) => void;
}

/** The announcements that were sent, with how many have read each. */
export function SentBroadcastsList({ navigation, header, onCount }: Props) {
  const { t } = useTranslation('broadcasts');
  const load = useAsyncData(async () => (await broadcastsAPI.getSent()).messages, [], { initial: [] });
  const { loaded, data } = load;
  const tellCount = useLatest(onCount);
  useEffect(() => {
    if (loaded) tellCount.current?.(data.length);
  }, [loaded, data, tellCount]);
  return (
    <AsyncList
      load={load}
      header={header}
      skeleton="cards"
      empty={{ icon: 'megaphone', title: t('sent.emptyTitle'), message: t('sent.emptyText') }}
      renderItem={(message) => (
        <SentCard
          message={message}
          onPress={() => navigation.navigate('BroadcastDetail', { messageId: message._id })}
        />
      )}
    />
  );
}
