/*
 * Loads the recipients of one announcement once per id and narrows them on the device by filter
 * and search. The same data feeds the summary, the counts on the chips and the rows. A reminder
 * sent from the summary changes only `lastReminderAt` in it, so the list isn't fetched again.
 */
import { useMemo, useState } from 'react';
import { broadcastsAPI } from '@/api/broadcasts';
import { useTranslation } from '@/i18n/text';
import { SearchField } from '@/kit/fields/SearchField';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { matchRecipient } from './matchRecipient';
import { RecipientRow } from './RecipientRow';
import { Summary } from './Summary';

type Filter = 'all' | 'read' | 'unread';

/** Who has read an announcement and who hasn't. */
export default function BroadcastReadStatusScreen({ route }: ScreenProps<'BroadcastReadStatus'>) {
  const { t } = useTranslation('broadcasts');
  const { messageId } = route.params;
  const [filter, setFilter] = useState<Filter>('all');
  const [search, setSearch] = useState('');
  const load = useAsyncData(() => broadcastsAPI.getRecipients(messageId), [messageId]);
  const { data, setData } = load;
  // These cover all recipients, so the counts on the chips don't shrink while someone searches.
  const { total = 0, read = 0 } = data ?? {};

  // A recipient must pass both the filter and the search. For `unread` the comparison is
  // `each.read === false`, so `read` has to be a real boolean.
  const recipients = useMemo(
    () =>
      (data?.recipients ?? []).filter(
        (each) => (filter === 'all' || each.read === (filter === 'read')) && matchRecipient(each, search),
      ),
    [data, filter, search],
  );
  // A search that finds nothing is named first, whatever the filter. "All read" also needs a total
  // above 0, since otherwise an announcement without recipients would claim it.
  const empty = () => {
    if (search.trim()) return t('readStatus.emptySearch', { query: search.trim() });
    return filter === 'unread' && total > 0 ? t('readStatus.allRead') : t('readStatus.empty');
  };

  // The header waits for the data, because the summary can't be drawn without a status.
  return (
    <AsyncList
      load={load}
      items={recipients}
      query={search}
      gap={4}
      empty={{ icon: 'users', title: empty() }}
      header={
        data && (
          <>
            <Summary
              messageId={messageId}
              status={data}
              onReminded={(lastReminderAt) => setData((held) => held && { ...held, lastReminderAt })}
            />
            <SearchField
              value={search}
              onChange={setSearch}
              placeholder={t('readStatus.searchPlaceholder')}
              accessibilityLabel={t('readStatus.searchA11y')}
            />
            <FilterChips<Filter>
              accessibilityLabel={t('readStatus.filterA11y')}
              options={[
                { value: 'all', label: t('readStatus.filterAll', { count: total }) },
                { value: 'read', label: t('readStatus.filterRead', { count: read }) },
                { value: 'unread', label: t('readStatus.filterUnread', { count: total - read }) },
              ]}
              value={filter}
              onChange={setFilter}
            />
          </>
        )
      }
      renderItem={(recipient) => <RecipientRow recipient={recipient} />}
    />
  );
}
