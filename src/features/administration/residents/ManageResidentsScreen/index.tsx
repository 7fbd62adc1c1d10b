/*
 * Lists the residents of the owner's unit, with filters by standing, the unit's other owners and a
 * way to share a registration link. One load supplies both residents and owners. Counts, filter
 * chips and visible rows are derived from it on each render, so a reload updates them together.
 * Row actions come from a hook that gets the quiet reload, while adding and editing navigate to
 * other screens.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { residentsAPI } from '@/api/residents';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { ListRow } from '@/kit/lists/ListRow';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';
import { OwnUnit } from '@/kit/OwnUnit';
import type { ScreenProps } from '@/kit/routing/screens';
import { SectionTitle } from '@/kit/SectionHead';
import { getRoleLabel } from '@/kit/values/status';
import { RegisterLinkDialog } from './RegisterLinkDialog';
import { PersonCard } from './PersonCard';
import { ResidentCard, standingOf, type Standing } from './ResidentCard';
import { useResidentActions } from './useResidentActions';

type Filter = 'ALL' | Standing;

/** The people of the owner's unit. */
export default function ManageResidentsScreen({ navigation }: ScreenProps<'ManageResidents'>) {
  const { t } = useTranslation('owner');
  // The initial value has the same shape as an answer, so the code below can read both lists
  // before the first load ends.
  const load = useAsyncData(
    async () => {
      // Either list may be missing from the answer. An empty one takes its place, because the code
      // below calls filter, map and length on them without checks.
      const { residents, owners } = await residentsAPI.getMyResidents();
      return { residents: residents ?? [], owners: owners ?? [] };
    },
    [],
    { initial: { residents: [], owners: [] } },
  );
  const { residents, owners } = load.data;
  // Holds what the user picked, which can differ from the filter in effect. Keep the two apart:
  // overwriting this when a filter runs empty would lose the choice that is meant to come back.
  const [chosen, setChosen] = useState<Filter>('ALL');
  const [sharesLink, setSharesLink] = useState(false);
  // The quiet reload is handed over so that the list is read again once a resident was deactivated
  // or reactivated, and the card moves to its new standing.
  const actions = useResidentActions(load.reloadQuietly);

  // Uses the same standingOf as the cards, so chips and badges agree. Since the standings exclude
  // each other, the three counts add up to the number of residents: 5 residents with 1 pending and
  // 1 inactive leave 3 active.
  const count = (standing: Standing) => residents.filter((each) => standingOf(each) === standing).length;
  const [active, inactive, pending] = [count('ACTIVE'), count('INACTIVE'), count('PENDING')];
  // A filter that matches nobody any more shows everybody. It applies again as soon as it matches somebody.
  const isEmptied = (chosen === 'INACTIVE' && !inactive) || (chosen === 'PENDING' && !pending);
  // With PENDING chosen and the last pending resident accepted, pending is 0 and this becomes ALL,
  // while chosen stays PENDING. ACTIVE has no such fallback, because its chip is shown even at 0;
  // choosing it then leads to the empty text for filtered lists.
  const filter = isEmptied ? 'ALL' : chosen;
  const shown = filter === 'ALL' ? residents : residents.filter((each) => standingOf(each) === filter);
  const add = () => navigation.navigate('CreateResident');

  // The inactive and pending chips appear only while somebody matches them, which is why the
  // filter has to fall back when its own chip goes away. The chips get the effective filter as
  // their value, so the selected one is among those shown. The heading above the residents is
  // needed only when owners are listed before them.
  const header = (
    <>
      <OwnUnit />
      <View style={styles.top}>
        <Text style={styles.counts}>
          {t('common.activeCount', { count: active })}
          {inactive > 0 && t('common.inactiveSuffix', { count: inactive })}
          {pending > 0 && t('manageResidents.pendingSuffix', { count: pending })}
        </Text>
        <Button
          title={t('common.add')}
          accessibilityLabel={t('manageResidents.emptyButton')}
          icon="plus"
          size="small"
          onPress={add}
        />
      </View>
      <Notice icon="users" text={t('manageResidents.info')} />
      <Card noPadding>
        <ListRow icon="link" title={t('manageResidents.shareRegisterLink')} onPress={() => setSharesLink(true)} />
      </Card>
      {residents.length > 0 && (
        <FilterChips<Filter>
          accessibilityLabel={t('manageResidents.filterA11y')}
          options={[
            { value: 'ALL', label: t('common.filterAll', { count: residents.length }) },
            { value: 'ACTIVE', label: t('common.filterActive', { count: active }) },
            ...(inactive
              ? [{ value: 'INACTIVE' as const, label: t('common.filterInactive', { count: inactive }) }]
              : []),
            ...(pending
              ? [{ value: 'PENDING' as const, label: t('manageResidents.filterPending', { count: pending }) }]
              : []),
          ]}
          value={filter}
          onChange={setChosen}
        />
      )}
      {owners.length > 0 && (
        <>
          <SectionTitle title={t('manageResidents.otherOwners')} />
          {owners.map((owner) => (
            <PersonCard
              key={owner._id}
              person={owner}
              badge={<Badge size="small" variant="info" text={getRoleLabel('OWNER')} />}
            />
          ))}
          {residents.length > 0 && <SectionTitle title={t('manageResidents.residentsSection')} />}
        </>
      )}
    </>
  );

  return (
    <>
      <AsyncList
        load={load}
        items={shown}
        header={load.loaded && header}
        empty={
          residents.length
            ? { icon: 'users', title: t('manageResidents.emptyFiltered') }
            : {
                icon: 'users',
                title: t('manageResidents.emptyTitle'),
                message: t('manageResidents.emptyText'),
                actionLabel: t('manageResidents.emptyButton'),
                onAction: add,
              }
        }
        renderItem={(resident) => (
          <ResidentCard
            resident={resident}
            busy={actions.isBusy(resident)}
            onOpen={() => navigation.navigate('EditResident', { resident })}
            onInvite={() => actions.invite(resident)}
            onDeactivate={() => actions.deactivate(resident)}
            onReactivate={() => actions.reactivate(resident)}
          />
        )}
      />
      <RegisterLinkDialog visible={sharesLink} onClose={() => setSharesLink(false)} />
    </>
  );
}

/**
 * The counts may shrink, so that a long text with inactive and pending suffixes leaves room for
 * the add button beside it.
 */
const styles = StyleSheet.create({
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: SPACING.md },
  counts: { ...TEXTS.small, flexShrink: 1 },
});
