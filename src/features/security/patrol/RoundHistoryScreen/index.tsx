/*
 * Lists past rounds page by page, grouped under the day they began. `usePages` fetches and keeps
 * the rounds, `byDay` cuts them into sections, and `AsyncList` draws a `RoundCard` for each round,
 * whose press opens the detail screen by the round's id.
 */
import { useMemo } from 'react';
import { StyleSheet, Text } from 'react-native';
import { patrolAPI, type PatrolRound } from '@/api/patrol';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { AsyncList } from '@/kit/lists/AsyncList';
import { usePages } from '@/kit/lists/usePages';
import type { ScreenProps } from '@/kit/routing/screens';
import { byDay } from './days';
import { RoundCard } from './RoundCard';

const PAGE = 20;

export default function RoundHistoryScreen({ navigation }: ScreenProps<'RoundHistory'>) {
  const { t } = useTranslation('patrol');
  const { load, more, total } = usePages<PatrolRound>(
    async (page) => {
      // The API calls the list `rounds`; it is renamed because the paging hook takes `items`
      // beside `pagination`.
      const { rounds: items, pagination } = await patrolAPI.getRoundHistory({ limit: PAGE, page });
      return { items, pagination };
    },
    [],
    { reloadOnFocus: false, loadingMore: t('history.loadingMore'), loadMoreError: t('history.loadMoreError') },
  );
  // Grouping starts over from the whole of `load.data`, so a day split between two pages still
  // becomes one section.
  const sections = useMemo(() => byDay(load.data), [load.data]);
  return (
    <AsyncList
      load={load}
      sections={sections}
      more={more}
      skeleton="cards"
      header={total > 0 && <Text style={styles.total}>{t('history.subtitle', { n: total })}</Text>}
      empty={{ icon: 'clock', title: t('history.noHistoryTitle'), message: t('history.noHistoryText') }}
      renderItem={(round) => (
        <RoundCard round={round} onPress={() => navigation.navigate('RoundDetail', { roundId: round._id })} />
      )}
    />
  );
}

const styles = StyleSheet.create({ total: TEXTS.small });
