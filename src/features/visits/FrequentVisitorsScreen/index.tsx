/*
 * Shows the user's frequent visitors as cards, with counts, a filter and a button to add somebody.
 * Everything on the screen is derived from the loaded list at each render, and only the chosen
 * filter is kept as state. The actions come from useVisitorActions and end in a quiet reload,
 * which brings the new state back through the same list. A card's menu and buttons either start
 * such an action or navigate.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { frequentVisitorsAPI, type FrequentVisitor } from '@/api/frequentVisitors';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { choose } from '@/kit/feedback';
import { FAB } from '@/kit/layout/FAB';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { useVisitorActions } from '../useVisitorActions';
import { FrequentVisitorCard } from './FrequentVisitorCard';

/**
 * Also the keys of the lookup for the rows and the values of the chips, so all three have to
 * change together.
 */
type Filter = 'ALL' | 'ACTIVE' | 'INACTIVE';

/** The people to whom somebody gave a pass of their own. */
export default function FrequentVisitorsScreen({ navigation }: ScreenProps<'FrequentVisitors'>) {
  const { t } = useTranslation('owner');
  // The initial [] lets the counts and filters below run before the first reply has come.
  const visitors = useAsyncData(async () => (await frequentVisitorsAPI.getMyFrequentVisitors()).frequentVisitors, [], {
    initial: [],
  });
  // Holds the user's pick and is not reset when that chip disappears.
  const [chosen, setChosen] = useState<Filter>('ALL');
  const all = visitors.data;
  // Four visitors with one inactive give counts of 4, 3 and 1. Once that one is reactivated and
  // the list reloaded, they are 4, 4 and 0, and the third chip goes.
  const active = all.filter(({ isActive }) => isActive);
  const inactive = all.filter(({ isActive }) => !isActive);
  // The inactive ones' chip is hidden while there are none; the choice is kept for when there are some again.
  const filter = chosen === 'INACTIVE' && !inactive.length ? 'ALL' : chosen;
  // May be empty although all is not, for instance with ACTIVE when everybody is inactive. The
  // list then says that nothing matches, and the invitation to add a first visitor is kept for
  // when all itself is empty.
  const shown = { ALL: all, ACTIVE: active, INACTIVE: inactive }[filter];

  // A change and a removal both reload, since either can alter the counts and the groups. While
  // one reactivation is busy, a press on another card is dropped by the check in onReactivate;
  // isBusy with the visitor's id puts the spinner on the card concerned.
  const { deactivate, reactivate, remove } = useVisitorActions('freqVisitors', {
    onChange: visitors.reloadQuietly,
    onRemove: visitors.reloadQuietly,
  });
  // Goes without a visitor, unlike the menu's edit option, which opens the same screen.
  const add = () => navigation.navigate('CreateFrequentVisitor');
  // Passes only the id and no qrCode, so the detail screen fetches the picture itself.
  const open = ({ _id }: FrequentVisitor) => navigation.navigate('FrequentVisitorDetail', { visitorId: _id });
  // Waits for a choice and then calls the function that came with it. Deactivate is left out for
  // somebody inactive, whose card has a reactivate button instead.
  const showMenu = async (visitor: FrequentVisitor) => {
    const action = await choose({
      title: visitor.name,
      options: [
        {
          text: t('freqVisitors.edit'),
          // The full visitor is passed on from the list, without another request here.
          value: () => navigation.navigate('CreateFrequentVisitor', { visitor }),
        },
        ...(visitor.isActive ? [{ text: t('freqVisitors.deactivate'), value: () => deactivate.run(visitor) }] : []),
        { text: t('freqVisitors.delete'), value: () => remove.run(visitor), style: 'destructive' as const },
      ],
    });
    // The result is empty when the menu is closed without a choice, hence the optional call.
    action?.();
  };

  return (
    <AsyncList
      load={visitors}
      items={shown}
      skeleton="cards"
      header={
        <>
          {all.length > 0 && (
            <Text style={styles.summary}>
              {t('common.activeCount', { count: active.length })}
              {inactive.length > 0 && t('common.inactiveSuffix', { count: inactive.length })}
            </Text>
          )}
          <Notice icon="user-plus" text={t('freqVisitors.info')} />
          {all.length > 0 && (
            <FilterChips<Filter>
              accessibilityLabel={t('freqVisitors.filterLabel')}
              options={[
                { value: 'ALL', label: t('common.filterAll', { count: all.length }) },
                { value: 'ACTIVE', label: t('common.filterActive', { count: active.length }) },
                ...(inactive.length
                  ? [{ value: 'INACTIVE' as const, label: t('common.filterInactive', { count: inactive.length }) }]
                  : []),
              ]}
              value={filter}
              onChange={setChosen}
            />
          )}
        </>
      }
      empty={
        all.length
          ? { icon: 'users', title: t('freqVisitors.emptyFiltered') }
          : {
              icon: 'user-plus',
              title: t('freqVisitors.emptyTitle'),
              message: t('freqVisitors.emptyText'),
              actionLabel: t('freqVisitors.emptyButton'),
              onAction: add,
            }
      }
      fab={
        all.length > 0 && <FAB label={t('common.add')} accessibilityLabel={t('freqVisitors.addA11y')} onPress={add} />
      }
      renderItem={(visitor) => (
        <FrequentVisitorCard
          visitor={visitor}
          onOpen={() => open(visitor)}
          onMenu={() => showMenu(visitor)}
          onReactivate={() => void (reactivate.busy || reactivate.run(visitor))}
          reactivating={reactivate.isBusy(visitor._id)}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({
  summary: TEXTS.small,
});
