/*
 * Gathers the page in one load and shows either the round under way or the card that starts one,
 * with the latest rounds below. A start sends the selected route and, for managers, the role. The
 * round that comes back is written into the loaded page and passed on to ActiveRound, which can
 * show it before its own load has finished.
 */
import { useEffect, useState } from 'react';
import { MANAGERS, UserRole } from '@/api/enums';
import { patrolAPI } from '@/api/patrol';
import { fallBackTo } from '@/config/log';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { EmptyState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { activeRound } from '../round';
import { ActiveRoundCard } from './ActiveRoundCard';
import { RecentRounds } from './RecentRounds';
import { StartCard } from './StartCard';

/**
 * The requests run side by side. A rejection of activeRound or of the history fails the whole
 * page, whereas the routes fall back to an empty list.
 */
async function loadPage() {
  const [active, history, routes] = await Promise.all([
    activeRound(),
    patrolAPI.getRoundHistory({ limit: 5 }),
    patrolAPI.getMyRoutes().then(
      (answer) => answer.routes ?? [],
      fallBackTo([]), // a round can be started without a route
    ),
  ]);
  return { active, recent: history.rounds ?? [], routes };
}

/** Where rounds begin: the one under way, or the choice of a route, and the latest ones. */
export default function PatrolHomeScreen({ navigation }: ScreenProps<'PatrolHome'>) {
  const { t } = useTranslation('patrol');
  const { user, hasRole } = useAuth();
  const isManager = hasRole(MANAGERS);
  const load = useAsyncData(loadPage, []);
  const [chosen, setRouteId] = useState<string | null>(null);
  // Just the initial value: useState ignores it in later renders, so a manager's pick isn't
  // overwritten.
  const [role, setRole] = useState<UserRole>(user?.role === 'ADMIN' ? UserRole.ADMIN : UserRole.SECURITY);

  const routes = load.data?.routes;
  // With routes A and B, a chosen B holds. If a reload drops B, the selection falls to A, and
  // without routes to null.
  const routeId = routes?.some(({ _id }) => _id === chosen) ? chosen : (routes?.[0]?._id ?? null);
  useEffect(() => setRouteId(routeId), [routeId]); // it stays selected when a reload brings another order

  // The role is sent for managers alone. After a lost answer, activeRound is asked whether the
  // round has begun after all.
  const start = useAction(
    () =>
      patrolAPI
        .startRound({ assignedRole: isManager ? role : undefined, routeId: routeId ?? undefined })
        .then(({ round }) => round)
        .catch(afterLostAnswer(activeRound)),
    {
      show: 'dialog',
      failureTitle: t('home.startError'),
      // Puts the new round into the page without a reload, so that coming back shows it as under
      // way instead of offering another start. A page that isn't loaded is left as it is.
      done: (round) => load.setData((page) => page && { ...page, active: round }),
      whenInFront: (round) => navigation.navigate('ActiveRound', { round }),
    },
  );

  return (
    <AsyncScreen load={load} skeleton="cards" width="form">
      {({ active, recent, routes }) => (
        <>
          {active ? (
            <ActiveRoundCard round={active} onContinue={() => navigation.navigate('ActiveRound', { round: active })} />
          ) : (
            <StartCard
              routes={routes}
              routeId={routeId}
              onRoute={setRouteId}
              role={isManager ? role : null}
              onRole={setRole}
              busy={start.busy}
              onStart={start.run}
            />
          )}
          <Button
            title={t('home.viewHistory')}
            icon="history"
            variant="outline"
            fullWidth
            onPress={() => navigation.navigate('RoundHistory')}
          />
          {recent.length > 0 ? (
            <RecentRounds rounds={recent} onOpen={(roundId) => navigation.navigate('RoundDetail', { roundId })} />
          ) : (
            !active && <EmptyState icon="clock" title={t('home.noHistoryTitle')} message={t('home.noHistoryText')} />
          )}
        </>
      )}
    </AsyncScreen>
  );
}
