/*
 * Loads one statement by the id in the route, splits it into units and unmatched accounts, and
 * shows the units as a list that can be searched. The typed text reaches the filter through a
 * deferred copy, and the list gets that same copy, so its "no results" text speaks of the rows on
 * screen. Which cards are open is kept here by key, so a card that a search hides is open again
 * when it returns.
 */
import { useCallback, useDeferredValue, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { accountStatementAPI, type AccountStatement, type UnitStatement } from '@/api/accountStatement';
import { ADMINISTRATION } from '@/api/enums';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { DeleteButton } from '@/kit/DeleteButton';
import { SearchField } from '@/kit/fields/SearchField';
import { useAction } from '@/kit/forms/useAction';
import { AsyncList, ListTitle } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { splitAccounts, statementSearch, unitKey } from '../statement';
import { Summary } from './Summary';
import { UnitCard } from './UnitCard';
import { Unmatched } from './Unmatched';

/** What was owed at the end of a month, unit by unit. */
export default function AccountStatementDetailScreen({ navigation, route }: ScreenProps<'AccountStatementDetail'>) {
  const { t } = useTranslation('adminOps');
  const { statementId } = route.params;
  const uploads = useAuth().hasRole(ADMINISTRATION);
  // An answer without a statement is turned into a rejection, so that it counts as a failed load
  // and not as a month with nothing in it.
  const load = useAsyncData(
    async () => (await accountStatementAPI.getDetail(statementId)) ?? Promise.reject(new Error('No statement')),
    [statementId],
    { fresh: true },
  );
  const statement = load.data;
  // Runs before the statement is there too, so `splitAccounts` has to cope with none. The memo
  // keeps `units` the same array between renders, on which the memo of `shown` depends.
  const { units, unmatched } = useMemo(() => splitAccounts(statement), [statement]);

  const [query, setQuery] = useState('');
  const asked = useDeferredValue(query); // filtering a long list must not slow down the typing
  // Depends on `asked`, not on `query`: the urgent render after a keystroke still finds the old
  // value and reuses the last result.
  const shown = useMemo(() => units.filter(statementSearch(asked)), [units, asked]);
  const [opened, setOpened] = useState<readonly string[]>([]);
  // Takes the current keys from the updater's argument, so it needs no dependencies and stays the
  // same function, as the memo of `UnitCard` requires.
  const toggle = useCallback((line: UnitStatement) => {
    const key = unitKey(line);
    // With 'a' and 'b' open, pressing 'b' leaves 'a', and pressing 'c' leaves 'a', 'b' and 'c':
    // opening one card closes no other.
    setOpened((all) => (all.includes(key) ? all.filter((each) => each !== key) : [...all, key]));
  }, []);

  // The statement is passed in by `run`, so the question, the call and the step after it all
  // concern the month whose button was pressed.
  const remove = useAction(({ _id }: AccountStatement) => accountStatementAPI.delete(_id), {
    ask: ({ periodLabel: period }) => ({
      title: t('statements.list.deleteConfirmTitle'),
      message: t('statements.list.deleteConfirmMessage', { period }),
      confirmText: t('common.delete'),
      destructive: true,
    }),
    about: ({ periodLabel }) => periodLabel,
    repeatable: true,
    success: t('statements.list.deleted'),
    failure: t('statements.list.deleteError'),
    // A link may have opened another month on this screen meanwhile.
    whenInFront: (_, { _id }) => _id === statementId && navigation.goBack(),
  });

  // The search field depends on `units`, not on `shown`: otherwise a search without a hit would
  // remove the very field needed to change it.
  return (
    <AsyncList
      load={load}
      items={shown}
      query={asked}
      keyOf={unitKey}
      skeleton="detail"
      header={
        statement && (
          <>
            <Summary statement={statement} />
            <ListTitle>{t('statements.detail.unitsWithDebt', { count: units.length })}</ListTitle>
            {units.length > 0 && (
              <SearchField value={query} onChange={setQuery} placeholder={t('statements.detail.searchPlaceholder')} />
            )}
          </>
        )
      }
      empty={
        asked.trim() ? { icon: 'search', title: t('statements.detail.noResults', { query: asked.trim() }) } : <></>
      }
      renderItem={(line) => <UnitCard line={line} open={opened.includes(unitKey(line))} onToggle={toggle} />}
      end={
        statement && (
          <View style={styles.end}>
            {unmatched.length > 0 && <Unmatched accounts={unmatched} />}
            {uploads && (
              <DeleteButton
                title={t('statements.detail.delete')}
                loading={remove.busy}
                onPress={() => remove.run(statement)}
              />
            )}
          </View>
        )
      }
    />
  );
}

const styles = StyleSheet.create({ end: { gap: SPACING.lg, marginTop: SPACING.md } });
