/*
 * Starts the requests of the home screen and shapes their answers for the widgets. The viewer's
 * roles decide which loads are enabled. The home screen goes through the returned object to reload
 * everything, so each entry has to be a load.
 */
import { authAPI } from '@/api/auth';
import { broadcastsAPI } from '@/api/broadcasts';
import { brokerAPI } from '@/api/broker';
import { calendarAPI, type CalendarItem } from '@/api/calendar';
import { reservationsAPI, type Reservation } from '@/api/reservations';
import { statsAPI, type AttentionAlert } from '@/api/stats';
import { topicsAPI } from '@/api/topics';
import { visitsAPI, type Visit } from '@/api/visits';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { panamaDays } from '@/kit/values/panamaTime';
import { byUrgency, upcoming } from '../today';
import { useFreeRuns } from '../useFreeRuns';
import type { Viewer } from '../viewer';

/**
 * A list of eight gives five items and a total of 8.
 */
const SHOWN = 5;
/**
 * Sent to the server as the limit rather than cut here, so there is no total for announcements.
 */
const ANNOUNCEMENTS = 3;

/** The first few of a list, and how many there are. */
const firstOf = <T>(all: T[]) => ({ items: all.slice(0, SHOWN), total: all.length });

/** Everything the home screen shows, in separate loads: if one fails, the others are shown all the same. */
export function useHomeLoads({ resident, owner, guard, board }: Viewer) {
  const livesOrWorksHere = { enabled: resident || guard };
  return {
    invitations: useAsyncData(async () => (await authAPI.getInvitations()).invitations, [], {
      initial: [],
    }),
    counters: useAsyncData(() => statsAPI.getUserStats(), [], { enabled: resident }),
    calendar: useAsyncData(async () => firstOf(upcoming((await calendarAPI.list()).items ?? [])), [], {
      ...livesOrWorksHere,
      initial: firstOf<CalendarItem>([]),
    }),
    todaysBookings: useAsyncData(
      async () => {
        const { reservations } = await reservationsAPI.getAll({ ...panamaDays(1), status: 'ACTIVE' });
        // The whole list goes through `byUrgency` before it is cut. The other way round, only the
        // first five from the server would be considered.
        return firstOf(byUrgency(reservations ?? []));
      },
      [],
      { enabled: guard, initial: firstOf<Reservation>([]) },
    ),
    attention: useAsyncData(
      async () => {
        // The two requests run at the same time. If either fails, the whole load fails, so alerts
        // are not shown as if there were no cars.
        const [{ alerts }, { visits }] = await Promise.all([statsAPI.getAlerts(), visitsAPI.getOvertime()]);
        return { alerts: alerts ?? [], cars: visits ?? [] };
      },
      [],
      { enabled: guard, initial: { alerts: [] as AttentionAlert[], cars: [] as Visit[] } },
    ),
    announcements: useAsyncData(async () => (await broadcastsAPI.getInbox({ limit: ANNOUNCEMENTS })).messages, [], {
      ...livesOrWorksHere,
      initial: [],
    }),
    unreadTopics: useAsyncData(async () => (await topicsAPI.getUnreadCount()).count, [], {
      enabled: board || resident,
      initial: 0,
    }),
    listings: useAsyncData(() => brokerAPI.enabled(), [], { enabled: owner, initial: false }),
    freeRuns: useFreeRuns(resident),
  };
}

/**
 * Derived from the hook, so the props of the widgets follow when a load changes its shape.
 */
export type HomeLoads = ReturnType<typeof useHomeLoads>;
