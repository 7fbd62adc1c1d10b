import {
  createContext,
  useCallback,
  useContext,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  type ReactNode,
} from 'react';
import { broadcastsAPI } from '@/api/broadcasts';
import type { UserRole } from '@/api/enums';
import { intercomAPI } from '@/api/intercom';
import type { Heard } from '@/api/liveEvents';
import { notificationsAPI } from '@/api/notifications';
import { idOf } from '@/api/refs';
import { reportAPI } from '@/api/report';
import { statsAPI } from '@/api/stats';
import { visitsAPI } from '@/api/visits';
import { fallBackTo, logFailure } from '@/config/log';
import { isBeingRead } from './reading';
import { onReconnect } from './reconnects';
import { useAuth } from './session';
import { useSocket } from './socket';
import { whenOpen } from './whenOpen';

const REFRESH_EVERY = 30_000;

const NONE = {
  unreadCount: 0,
  pendingVisitsCount: 0,
  unreadMessagesCount: 0,
  unreadBroadcastsCount: 0,
  unreadReportsCount: 0,
  pendingUsersCount: 0,
};
type Counts = typeof NONE;

interface Counting {
  refreshCounts: () => Promise<void>;
  /** One of the counts as it is now, for code that runs between two renders. */
  countNow: (name: keyof Counts) => number;
}

const CountersContext = createContext<(Counts & Pick<Counting, 'refreshCounts'>) | null>(null);
const CountingContext = createContext<Counting | null>(null);

const countOf = (answer: Promise<{ count?: number }>) => answer.then(({ count }) => count ?? 0, fallBackTo(0));

/** Both roles count, the account's own and the one held in this building: either may bring the tab with the badge. */
async function fetchCounts(roles: (UserRole | undefined)[]): Promise<Counts> {
  const livesHere = roles.includes('OWNER') || roles.includes('RESIDENT');
  const administers = roles.includes('ADMIN') || roles.includes('SUPER_ADMIN');
  const [notices, visits, messages, broadcasts, reports, stats] = await Promise.all([
    notificationsAPI.getUnreadCount(),
    livesHere ? visitsAPI.getPendingValidation().catch(fallBackTo(undefined)) : undefined,
    countOf(intercomAPI.getUnreadCount()),
    countOf(broadcastsAPI.getUnreadCount()),
    countOf(reportAPI.getUnreadCount()),
    administers ? statsAPI.getAdminStats().catch(fallBackTo(undefined)) : undefined,
  ]);
  return {
    unreadCount: notices.count ?? 0,
    pendingVisitsCount: visits?.visits?.length ?? 0,
    unreadMessagesCount: messages,
    unreadBroadcastsCount: broadcasts,
    unreadReportsCount: reports,
    pendingUsersCount: stats?.pendingUsers ?? 0,
  };
}

interface Props {
  children: ReactNode;
  /** Shows a notice at the top of the screen. */
  showBanner: (title: string, message: string) => void;
}

/** Counts what is unread or waits for this person: loaded every 30 seconds, and raised at once by live events. */
export function NotificationProvider({ children, showBanner }: Props) {
  const { isAuthenticated, user, refreshUser, confirmUser } = useAuth();
  const { listen, onNotification, onNewMessage, onGlobalMessage } = useSocket();
  const [counts, setCounts] = useState(NONE);
  const building = idOf(user?.propertyId);
  // The counts of one building say nothing about another.
  const whose = isAuthenticated ? `${user?._id} ${building}` : null;
  const now = { whose, roles: [user?.role, user?.activeRole], counts };
  const latest = useRef(now);
  useLayoutEffect(() => {
    latest.current = now;
  });

  const eventsHeard = useRef(0);
  const lastRequest = useRef(0);
  const shownRequest = useRef(0);
  const refreshCounts = useCallback(async () => {
    const { whose, roles } = latest.current;
    if (!whose) return setCounts(NONE);
    void confirmUser();
    try {
      let heardBefore: number;
      let request: number;
      do {
        heardBefore = eventsHeard.current;
        request = ++lastRequest.current;
        const fresh = await fetchCounts(roles);
        // Responses may arrive out of order: an older one never replaces a newer one.
        if (latest.current.whose !== whose || request < shownRequest.current) return;
        shownRequest.current = request;
        setCounts((former) => (JSON.stringify(former) === JSON.stringify(fresh) ? former : fresh));
        // An event that arrived meanwhile may be in these counts or not: load them again.
      } while (heardBefore !== eventsHeard.current && request === lastRequest.current);
    } catch (error) {
      logFailure('Error refreshing notification counts:', error);
    }
  }, [confirmUser]);

  useEffect(() => {
    if (!whose) return;
    refreshCounts();
    const { follow, stop } = whenOpen(refreshCounts);
    const timer = setInterval(follow, REFRESH_EVERY);
    // The lists on screen load again on these events: the badges must agree with them.
    const subscriptions = [listen('visit:new', follow), listen('alerts:changed', follow), onReconnect(follow)];
    return () => {
      clearInterval(timer);
      stop();
      subscriptions.forEach((unsubscribe) => unsubscribe());
      setCounts(NONE);
    };
  }, [whose, refreshCounts, listen]);

  useEffect(() => {
    if (!isAuthenticated) return;
    const raise = (...names: (keyof Counts)[]) => {
      eventsHeard.current++;
      setCounts((current) => names.reduce((next, name) => ({ ...next, [name]: next[name] + 1 }), current));
    };

    const hear = (notice: Heard<'notification'>) => {
      const title = notice.title || 'Notificación';
      const elsewhere = Boolean(notice.propertyId && building && notice.propertyId !== building);
      const heading = elsewhere && notice.propertyName ? `${notice.propertyName} · ${title}` : title;
      const { topicId, reportId } = notice.data ?? {};
      if (!isBeingRead(topicId ?? reportId)) showBanner(heading, notice.message ?? '');
      const type = String(notice.type);
      // The person was approved or refused, in this building or another: their profile has changed.
      if (/^(USER|MEMBERSHIP)_/.test(type)) void refreshUser();
      if (elsewhere) return;
      raise('unreadCount');
      if (type === 'visit_pending') raise('pendingVisitsCount');
      if (!type.startsWith('REPORT')) return;
      raise('unreadReportsCount');
      void refreshCounts(); // a report counts once, however much is written in it
    };

    const subscriptions = [
      onNotification(hear),
      onNewMessage((payload) => {
        raise('unreadMessagesCount');
        if (isBeingRead(payload.chatId)) return;
        showBanner('Nuevo mensaje', payload.message?.content || payload.content || 'Tienes un mensaje nuevo');
      }),
      onGlobalMessage(() => raise('unreadBroadcastsCount')),
    ];
    return () => subscriptions.forEach((unsubscribe) => unsubscribe());
  }, [
    isAuthenticated,
    building,
    showBanner,
    refreshUser,
    refreshCounts,
    onNotification,
    onNewMessage,
    onGlobalMessage,
  ]);

  const value = useMemo(() => ({ ...counts, refreshCounts }), [counts, refreshCounts]);
  const counting = useMemo(
    () => ({ refreshCounts, countNow: (name: keyof Counts) => latest.current.counts[name] }),
    [refreshCounts],
  );
  return (
    <CountingContext.Provider value={counting}>
      <CountersContext.Provider value={value}>{children}</CountersContext.Provider>
    </CountingContext.Provider>
  );
}

export function useNotifications() {
  const value = useContext(CountersContext);
  if (!value) throw new Error('useNotifications must be used within a NotificationProvider');
  return value;
}

/** For screens that show none of the counts: `useNotifications` would re-render them whenever one changes. */
export function useCounting() {
  const value = useContext(CountingContext);
  if (!value) throw new Error('useCounting must be used within a NotificationProvider');
  return value;
}
