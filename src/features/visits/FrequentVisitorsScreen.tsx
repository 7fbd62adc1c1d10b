/*
 * Lists the user's frequent visitors with counts, a filter, a menu for each person and a button to
 * add one. The loaded list is the single source: the counts, the filter chips and the rows shown
 * are worked out from it at each render. Reactivating, deactivating and deleting go to the server
 * and then reload the list quietly, so no row is changed by hand. Editing, adding and opening lead
 * to other screens.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { frequentVisitorsAPI, type FrequentVisitor } from '../../api/frequentVisitors';
import { COLORS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { useTranslation } from '../../i18n/text';
import { AsyncList } from '../../kit/AsyncList';
import { Card } from '../../kit/Card';
import { FAB } from '../../kit/FAB';
import { choose } from '../../kit/feedback';
import { FilterChips } from '../../kit/FilterChips';
import { Icon } from '../../kit/Icon';
import type { ScreenProps } from '../../kit/screens';
import { useAction } from '../../kit/useAction';
import { useAsyncData } from '../../kit/useAsyncData';
import { FrequentVisitorCard } from './FrequentVisitorCard';

/**
 * These values are also the keys of the lookup that picks the rows, so a new filter needs an entry
 * there as well.
 */
type Filter = 'ALL' | 'ACTIVE' | 'INACTIVE';
/**
 * One array for both the initial data and a reply without a list, so the reference stays the same
 * between renders.
 */
const NOBODY: FrequentVisitor[] = [];

/** The people to whom somebody gave a pass of their own. */
export default function FrequentVisitorsScreen({ navigation }: ScreenProps<'FrequentVisitors'>) {
  const { t } = useTranslation('owner');
  // The rest of the screen reads length and filter straight from the data, so a missing list must
  // become an empty one here.
  const visitors = useAsyncData(
    async () => (await frequentVisitorsAPI.getMyFrequentVisitors()).frequentVisitors ?? NOBODY,
    [],
    { initial: NOBODY },
  );
  // What the user picked, which can differ from the filter in force below.
  const [chosen, setChosen] = useState<Filter>('ALL');
  const all = visitors.data;
  // Both groups come from the same list and split it without overlap: of five visitors with two
  // inactive, three are counted as active and the chips read 5, 3 and 2.
  const active = all.filter(({ isActive }) => isActive);
  const inactive = all.filter(({ isActive }) => !isActive);
  // The choice is kept for when somebody is inactive again.
  const filter = chosen === 'INACTIVE' && !inactive.length ? 'ALL' : chosen;
  // This can be empty while there are visitors, for example with ACTIVE chosen when everybody is
  // inactive. The empty state therefore looks at all, not at shown, to tell "nothing matches" from
  // "nobody yet".
  const shown = { ALL: all, ACTIVE: active, INACTIVE: inactive }[filter];

  // Runs without a question first, unlike the two actions below.
  const reactivate = useAction(({ _id }: FrequentVisitor) => frequentVisitorsAPI.update(_id, { isActive: true }), {
    success: t('freqVisitors.reactivatedSuccess'),
    failure: t('freqVisitors.reactivateError'),
    done: visitors.reloadQuietly,
  });
  // The id of the visitor last reactivated. It is not cleared afterwards, so it means something
  // only together with reactivate.busy; the card's spinner checks both.
  const [reactivating, setReactivating] = useState<string>();
  // Asks for confirmation with the visitor's name before the request is sent.
  const deactivate = useAction(({ _id }: FrequentVisitor) => frequentVisitorsAPI.deactivate(_id), {
    // Ties the busy state to one visitor's id rather than to the action as a whole.
    busyKey: ({ _id }) => _id,
    ask: ({ name }) => ({
      title: t('freqVisitors.deactivateTitle'),
      message: t('freqVisitors.deactivateConfirm', { name }),
      confirmText: t('freqVisitors.deactivate'),
      destructive: true,
    }),
    success: t('freqVisitors.deactivatedSuccess'),
    failure: t('freqVisitors.deactivateError'),
    // The void makes this callback return nothing, so the action has no promise of the reload to
    // wait for.
    done: () => void visitors.reloadQuietly(),
  });
  // Follows the same course as deactivate, but calls remove, so it has its own question and
  // messages.
  const remove = useAction(({ _id }: FrequentVisitor) => frequentVisitorsAPI.remove(_id), {
    busyKey: ({ _id }) => _id,
    ask: ({ name }) => ({
      title: t('freqVisitors.deleteTitle'),
      message: t('freqVisitors.deleteConfirm', { name }),
      confirmText: t('freqVisitors.delete'),
      destructive: true,
    }),
    success: t('freqVisitors.deletedSuccess'),
    failure: t('freqVisitors.deleteError'),
    done: () => void visitors.reloadQuietly(),
  });

  const add = () => navigation.navigate('CreateFrequentVisitor');
  // Hands over the id alone; the detail screen loads the visitor itself.
  const open = ({ _id }: FrequentVisitor) => navigation.navigate('FrequentVisitorDetail', { visitorId: _id });
  // Each option's value is a function, so choosing only returns what to do and nothing runs while
  // the menu is open. Deactivate is offered for active visitors only; the way back is the button
  // on the card.
  const showMenu = async (visitor: FrequentVisitor) => {
    const action = await choose({
      title: visitor.name,
      options: [
        {
          text: t('freqVisitors.edit'),
          // The whole visitor goes along here, where add passes nothing to the same screen.
          value: () => navigation.navigate('CreateFrequentVisitor', { visitor }),
        },
        ...(visitor.isActive ? [{ text: t('freqVisitors.deactivate'), value: () => deactivate.run(visitor) }] : []),
        { text: t('freqVisitors.delete'), value: () => remove.run(visitor), style: 'destructive' as const },
      ],
    });
    // Closing the menu without a choice leaves no function to call.
    action?.();
  };

  return (
    <AsyncList
      load={visitors}
      items={shown}
      skeleton="cards"
      header={
        <View style={styles.header}>
          {all.length > 0 && (
            <Text style={styles.summary}>
              {t('common.activeCount', { count: active.length })}
              {inactive.length > 0 && t('common.inactiveSuffix', { count: inactive.length })}
            </Text>
          )}
          <Card style={styles.info}>
            <Icon name="user-plus" size={20} color={COLORS.accent} />
            <Text style={styles.infoText}>{t('freqVisitors.info')}</Text>
          </Card>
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
        </View>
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
          reactivating={reactivate.busy && reactivating === visitor._id}
          onReactivate={() => {
            // One reactivation at a time. Without this check, a press on a second card would move
            // the stored id, and the spinner would jump there while the first request is still
            // running.
            if (reactivate.busy) return;
            // The id is set before the run starts, so the spinner appears on the right card from
            // the first busy render.
            setReactivating(visitor._id);
            void reactivate.run(visitor);
          }}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({
  header: { gap: SPACING.md },
  summary: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  info: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, padding: SPACING.lg },
  infoText: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary, flex: 1 },
});
