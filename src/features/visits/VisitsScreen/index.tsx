/*
 * Shows residents their own visits, split into what is coming and the history, and sends guards
 * and unitless administrators to a building log instead. The visits are loaded once into shared
 * state, and groupVisits derives the sections from that state and the chosen view. Answering or
 * deleting a visit changes the same state, so the card moves or disappears through the grouping
 * without code of its own. A server event about a new visit reloads the list.
 */
import { useMemo, useState } from 'react';
import { hasHome } from '@/api/refs';
import { visitsAPI, type Visit } from '@/api/visits';
import { useTranslation } from '@/i18n/text';
import { answerVisit } from '@/kit/answerVisit';
import { Button } from '@/kit/Button';
import { useAction } from '@/kit/forms/useAction';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { Redirect } from '@/kit/routing/Redirect';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { mayDelete, namesOf } from '../visit';
import { groupVisits, type VisitsView } from './groupVisits';
import { VisitCard } from './VisitCard';

/**
 * The administration and the board may have no unit, and so no visits of their own: notifications, alerts and the address
 * lead them to the log of the whole building.
 */
export default function VisitsScreen(props: ScreenProps<'Visits'>) {
  const { user, hasRole } = useAuth();
  // This check comes first, so a guard goes to the gate's log even with a unit or a second role.
  // OwnVisits is a component of its own so that its loading and its subscription don't start for
  // those who are redirected.
  if (hasRole(['SECURITY'])) return <Redirect to="VisitLog" />;
  return hasRole(['ADMIN', 'BOARD']) && !hasHome(user) ? <Redirect to="AdminVisitsLog" /> : <OwnVisits {...props} />;
}

/** The visits that somebody announced, and those that ask at the gate for their unit. */
function OwnVisits({ navigation }: ScreenProps<'Visits'>) {
  const { t } = useTranslation('visits');
  const { user } = useAuth();
  const [view, setView] = useState<VisitsView>('upcoming');
  // The initial empty array lets the grouping and the empty state run before the first answer
  // arrives.
  const visits = useAsyncData(async () => (await visitsAPI.getMyVisits()).visits, [], { initial: [] });
  useServerEvent('visit:new', visits.reloadQuietly);

  const sections = useMemo(() => groupVisits(visits.data, view), [visits.data, view]);
  // The count in the title is never 0, since groupVisits leaves out empty sections.
  const titled = sections.map(({ key, data }) => ({
    key,
    data,
    title: `${t(`list.sections.${key}`)} · ${data.length}`,
  }));

  const answer = useAction(answerVisit, {
    busyKey: ({ _id }) => _id,
    // Only a rejection brings a question with it; for an approval this returns null.
    ask: (_, action) =>
      action === 'reject'
        ? {
            title: t('alerts.rejectTitle'),
            message: t('alerts.rejectMessage'),
            confirmText: t('list.reject'),
            destructive: true,
          }
        : null,
    about: ({ visitors }) => namesOf(visitors),
    success: (_, __, action) => t(action === 'approve' ? 'alerts.approvedSuccess' : 'alerts.rejectedSuccess'),
    failure: t('alerts.processError'),
    // The new status is written into the list at once, which takes the visit out of awaiting:
    // approved and expected later today, it moves to today. The reload then replaces this local
    // guess with the server's record. Nothing waits for it, hence the void.
    done: (_, { _id }, action) => {
      const status = action === 'approve' ? 'PENDING' : 'CANCELLED';
      visits.setData((all) => all.map((visit) => (visit._id === _id ? { ...visit, status } : visit)));
      void visits.reloadQuietly();
    },
  });
  const remove = useAction(({ _id }: Visit) => visitsAPI.remove(_id), {
    busyKey: ({ _id }) => _id,
    ask: () => ({
      title: t('list.deleteTitle'),
      message: t('list.deleteConfirm'),
      confirmText: t('list.delete'),
      destructive: true,
    }),
    repeatable: true,
    about: ({ visitors }) => namesOf(visitors),
    success: t('list.deleted'),
    failure: t('list.deleteError'),
    // The visit is filtered out of the current list by its id, with no reload. If it was the last
    // in its section, the section goes too.
    done: (_, { _id }) => visits.setData((all) => all.filter((visit) => visit._id !== _id)),
  });

  const announce = () => navigation.navigate('CreateVisit');
  // Picks the text and the button for a view without sections. An empty history offers no button.
  const empty = () => {
    if (view === 'history') {
      return { icon: 'history' as const, title: t('list.emptyHistory.title'), message: t('list.emptyHistory.text') };
    }
    // With visits loaded but none in this view, all of them must be in the history, because the
    // two views together cover every section. The button therefore leads there: a single visit
    // from last month is enough for this case. With no visits at all, it offers to announce one.
    const [group, onAction] = visits.data.length
      ? (['emptyUpcoming', () => setView('history')] as const)
      : (['empty', announce] as const);
    return {
      icon: 'users' as const,
      title: t(`list.${group}.title`),
      message: t(`list.${group}.text`),
      actionLabel: t(`list.${group}.button`),
      onAction,
    };
  };

  // A card gets onRemove only if mayDelete agrees for this user; otherwise it is undefined. The
  // busy state is looked up by the visit's id, the same value that busyKey returns, so one answer
  // in progress doesn't mark the other cards.
  return (
    <AsyncList
      load={visits}
      sections={titled}
      skeleton="cards"
      empty={empty()}
      header={
        <>
          <Button title={t('list.newVisit')} icon="plus" fullWidth onPress={announce} />
          <Button
            title={t('list.frequentVisitors')}
            variant="outline"
            fullWidth
            onPress={() => navigation.navigate('FrequentVisitors')}
          />
          <FilterChips
            accessibilityLabel={t('list.filter.a11y')}
            options={[
              { value: 'upcoming', label: t('list.filter.upcoming') },
              { value: 'history', label: t('list.filter.history') },
            ]}
            value={view}
            onChange={setView}
          />
        </>
      }
      renderItem={(visit) => (
        <VisitCard
          visit={visit}
          onOpen={() => navigation.navigate('VisitDetail', { visit })}
          onAnswer={(action) => answer.run(visit, action)}
          answering={answer.isBusy(visit._id)}
          onRemove={mayDelete(visit, user?._id) ? () => remove.run(visit) : undefined}
        />
      )}
    />
  );
}
