/*
 * Loads all protocols in one request and narrows them down in memory. The typed words and the
 * chosen category go through filterProtocols; the result is shown as it is or grouped into
 * sections first. Pressing a card asks a guard whether to start a run, and takes everybody else to
 * the protocol's page. Managers can also create one, and an empty list tells why it is empty.
 */
import { useCallback, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { protocolsAPI, type Protocol } from '@/api/protocols';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { confirm } from '@/kit/feedback';
import { SearchField } from '@/kit/fields/SearchField';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { CATEGORY_ORDER, categoryMeta } from '../categories';
import { filterProtocols, groupProtocols, type Filter } from './filter';
import { ProtocolCard } from './ProtocolCard';

/** The building's protocols: a guard starts one here, everybody else reads them. */
export default function ProtocolsListScreen({ navigation }: ScreenProps<'ProtocolsList'>) {
  const { t } = useTranslation('protocols');
  const { hasRole } = useAuth();
  const isManager = hasRole(['ADMIN', 'BOARD']);
  const isGuard = hasRole(['SECURITY']);
  const [filter, setFilter] = useState<Filter>('ALL');
  const [search, setSearch] = useState('');
  // Starts as an empty array, so filtering and the check for an empty list work before the first
  // answer is there.
  const load = useAsyncData(async () => (await protocolsAPI.getAll()).protocols, [], { initial: [] });

  // Worked out again only when the data, the category or the words change; the sections below
  // depend on getting the same array otherwise.
  const found = useMemo(() => filterProtocols(load.data, filter, search), [load.data, filter, search]);
  const sections = useMemo(
    () =>
      groupProtocols(found).map(({ category, data }) => {
        const { icon, color, label } = categoryMeta(category);
        // data[0] exists because groupProtocols drops empty groups. A category without a
        // translation falls back on its label, so PRIMEROS_AUXILIOS with one protocol becomes
        // "Primeros auxilios (1)".
        const name = t(`category.${data[0].category}`, { defaultValue: label });
        return { key: category, title: `${name} (${data.length})`, icon, color, data };
      }),
    [found, t],
  );

  const create = () => navigation.navigate('CreateProtocol');
  // Kept with useCallback for the memoized cards: typing in the search field renders this page
  // anew, but not the cards that stay.
  const open = useCallback(
    async ({ _id: protocolId, name, steps = [] }: Protocol) => {
      // Opening ExecuteProtocol starts a run, so only a guard gets there, and only after saying
      // yes; any other answer leaves the list as it is.
      if (!isGuard) return navigation.navigate('ProtocolDetail', { protocolId });
      const message = t('list.startMessage', { count: steps.length });
      if (await confirm({ title: name, message, confirmText: t('list.startConfirm') })) {
        navigation.navigate('ExecuteProtocol', { protocolId });
      }
    },
    [navigation, isGuard, t],
  );

  // Checks the causes from the widest to the narrowest: no protocols at all, then none in the
  // chosen category, then none for the words. With both a category and words set, the words are
  // named as the cause.
  const emptyState = () => {
    if (!load.data.length) {
      const invitation = {
        message: t('list.emptyTextAdmin'),
        actionLabel: t('list.emptyCreateButton'),
        onAction: create,
      };
      const title = t('list.emptyTitle');
      return { icon: 'file-text' as const, title, ...(isManager ? invitation : { message: t('list.emptyText') }) };
    }
    // Blanks alone don't count as a search, and the message shows " AGUA " as "AGUA".
    const query = search.trim();
    if (!query) return { icon: 'file-text' as const, title: t('list.emptyCategory') };
    return {
      icon: 'search-x' as const,
      title: t('list.noMatchTitle'),
      message: t('list.noMatch', { query }),
      actionLabel: t('list.clearSearch'),
      // Clears the words but keeps the category, so the list can still be empty afterwards, then
      // with the message for the category.
      onAction: () => setSearch(''),
    };
  };

  // Under a chosen category all protocols would fall into one section whose heading repeats the
  // chip, so they come as a flat list; only "ALL" has sections.
  return (
    <AsyncList
      load={load}
      {...(filter === 'ALL' ? { sections } : { items: found })}
      query={search}
      skeleton="cards"
      header={
        <>
          <View style={styles.buttons}>
            {isManager && (
              <Button
                title={t('list.actionNew')}
                accessibilityLabel={t('list.actionNewA11y')}
                icon="plus"
                size="small"
                onPress={create}
              />
            )}
            <Button
              title={t('list.actionHistory')}
              icon="history"
              variant="outline"
              size="small"
              onPress={() => navigation.navigate('ExecutionHistory')}
            />
          </View>
          <SearchField value={search} onChange={setSearch} placeholder={t('list.searchPlaceholder')} />
          <FilterChips
            accessibilityLabel={t('list.filterA11y')}
            value={filter}
            onChange={setFilter}
            options={[
              { value: 'ALL' as const, label: t('list.filterAll') },
              ...CATEGORY_ORDER.map((value) => ({ value, label: t(`category.${value}`) })),
            ]}
          />
        </>
      }
      renderItem={(protocol) => <ProtocolCard protocol={protocol} onPress={open} />}
      empty={emptyState()}
    />
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: SPACING.sm },
});
