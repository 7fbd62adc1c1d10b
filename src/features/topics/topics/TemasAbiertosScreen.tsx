/*
 * Lists topics and lets people narrow them by text, category and status. The screen first checks
 * the reading right and renders either the list or a component that sends the person away. The
 * server selects by audience; the other filters run here on the loaded topics, so changing them
 * needs no request. Managers also get the button for a new topic and the link to the AI digest.
 */
import { useEffect, useMemo, useState } from 'react';
import { TOPIC_CATEGORIES } from '@/api/enums';
import { topicsAPI } from '@/api/topics';
import { useTranslation } from '@/i18n/text';
import { SearchField } from '@/kit/fields/SearchField';
import { FAB } from '@/kit/layout/FAB';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { getStatusKeys, getStatusLabel } from '@/kit/values/status';
import { AiSummaryLink } from '../summary/AiSummaryLink';
import { Denied } from './Denied';
import { filterTopics, type CategoryFilter, type StatusFilter } from './filterTopics';
import { useTopicRights } from './rights';
import { TopicCard } from './TopicCard';

/** The list of a building's topics: what it discusses and votes on. */
export default function TemasAbiertosScreen(props: ScreenProps<'TemasAbiertos'>) {
  const { canRead } = useTopicRights();
  // Two components rather than a condition inside one: `Topics` with its request isn't mounted for
  // people who may not read.
  return canRead ? <Topics {...props} /> : <SentBack {...props} />;
}

function SentBack({ navigation }: ScreenProps<'TemasAbiertos'>) {
  // Navigates after rendering, as React allows no such side effect during it. When there is
  // nothing to go back to, as when this screen was the first one opened, the main tabs take its
  // place.
  useEffect(() => {
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.replace('MainTabs');
  }, [navigation]);
  // Stays visible until the navigation has happened.
  return <Denied />;
}

function Topics({ navigation, route }: ScreenProps<'TemasAbiertos'>) {
  const { t } = useTranslation('topics');
  const { canManage } = useTopicRights();
  const { audience, category: firstCategory = 'all' } = route.params ?? {};
  const [status, setStatus] = useState<StatusFilter>('active');
  // The route's category is just the starting value: later changes of the parameter don't move the
  // filter.
  const [category, setCategory] = useState<CategoryFilter>(firstCategory);
  const [search, setSearch] = useState('');
  // Depends on the audience alone. Adding a filter to this list would send a request for each
  // change of it.
  const load = useAsyncData(async () => (await topicsAPI.getAll(undefined, audience)).topics, [audience], {
    initial: [],
    fresh: true,
  });
  const topics = useMemo(
    () => filterTopics(load.data, status, search, category),
    [load.data, status, search, category],
  );

  // A new topic takes over the chosen category. 'all' is a filter and not a category, so it is
  // passed as undefined.
  const create = () =>
    navigation.navigate('CreateTopic', { audience, category: category === 'all' ? undefined : category });
  // Explains an empty list by its nearest cause, so the order counts: first the search, then the
  // filters, then a list with nothing in it. A search of blanks doesn't count as one.
  const empty = () => {
    if (search.trim()) return { icon: 'search', title: t('emptySearch'), message: t('emptySearchHint') } as const;
    // 'active' and 'all' count as unfiltered. With category 'all' and status 'CERRADO' the text is
    // about the filter; with 'all' for both it says that there are no topics.
    if (category !== 'all' || (status !== 'active' && status !== 'all')) {
      return { title: t('emptyFiltered'), message: t('emptyFilteredHint') };
    }
    // People who can't create topics get neither the hint nor the button.
    if (!canManage) return { icon: 'messages-square', title: t('empty') } as const;
    return {
      icon: 'messages-square',
      title: t('empty'),
      message: t('emptyHint'),
      actionLabel: t('new'),
      onAction: create,
    } as const;
  };

  return (
    <AsyncList
      load={load}
      items={topics}
      query={search}
      reorders
      skeleton="cards"
      header={
        <>
          <SearchField
            value={search}
            onChange={setSearch}
            placeholder={t('searchPlaceholder')}
            accessibilityLabel={t('searchA11y')}
          />
          <FilterChips
            accessibilityLabel={t('category.filtersA11y')}
            options={(['all', ...TOPIC_CATEGORIES] as const).map((value) => ({ value, label: t(`category.${value}`) }))}
            value={category}
            onChange={setCategory}
          />
          <FilterChips
            accessibilityLabel={t('filtersA11y')}
            options={[
              { value: 'active', label: t('status.active') },
              ...getStatusKeys('topic').map((value) => ({
                value: value as StatusFilter,
                label: getStatusLabel('topic', value),
              })),
              { value: 'all', label: t('status.all') },
            ]}
            value={status}
            onChange={setStatus}
          />
          {canManage && <AiSummaryLink onPress={() => navigation.navigate('AiSummary', { kind: 'topics' })} />}
        </>
      }
      empty={empty()}
      renderItem={(topic) => (
        <TopicCard topic={topic} onPress={() => navigation.navigate('TopicDetail', { topicId: topic._id })} />
      )}
      fab={canManage && <FAB accessibilityLabel={t('new')} onPress={create} />}
    />
  );
}
