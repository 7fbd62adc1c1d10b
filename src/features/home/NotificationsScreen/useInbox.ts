import { useEffect, useRef, useState } from 'react';
import { notificationsAPI, type Notification } from '@/api/notifications';
import { visitsAPI, type Visit } from '@/api/visits';
import { logSlip } from '@/config/log';
import type { More } from '@/kit/lists/MoreRow';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';

const PAGE = 30;
const MOST = 100;

interface Inbox {
  notifications: Notification[];
  /** Registered at the gate, waiting for this person's answer. */
  pendingVisits: Visit[];
  hasMore: boolean;
}
const EMPTY: Inbox = { notifications: [], pendingVisits: [], hasMore: false };

const waiting = async (): Promise<Visit[]> => (await visitsAPI.getPendingValidation()).visits ?? [];

/** A person's notices, newest first, page by page, and the visits that wait for their answer. */
export function useInbox() {
  const shown = useRef(EMPTY);
  const load = useAsyncData(
    async (): Promise<Inbox> => {
      // As many as are shown: a reload must not remove rows that somebody has scrolled to.
      const limit = Math.min(Math.max(shown.current.notifications.length, PAGE), MOST);
      const [answer, pendingVisits] = await Promise.all([
        notificationsAPI.getAll(limit),
        waiting().catch((failure) => {
          logSlip(failure);
          return shown.current.pendingVisits; // somebody is waiting at the gate: keep their card
        }),
      ]);
      const notifications = answer.notifications ?? [];
      return { notifications, pendingVisits, hasMore: notifications.length >= limit };
    },
    [],
    { initial: EMPTY },
  );
  const { data, setData } = load;
  useServerEvent('visit:new', load.reloadQuietly); // somebody is waiting at the gate
  useEffect(() => {
    shown.current = data;
  }, [data]);

  const asking = useRef(false);
  const [failed, setFailed] = useState(false);
  const loadMore = async () => {
    const last = data.notifications.at(-1);
    if (!last || !data.hasMore || asking.current) return;
    asking.current = true;
    setFailed(false);
    try {
      const page = (await notificationsAPI.getAll(PAGE, last.createdAt)).notifications ?? [];
      setData((inbox) => {
        const known = new Set(inbox.notifications.map(({ _id }) => _id));
        return {
          ...inbox,
          notifications: [...inbox.notifications, ...page.filter(({ _id }) => !known.has(_id))],
          hasMore: page.length >= PAGE,
        };
      });
    } catch (failure) {
      logSlip(failure);
      setFailed(true);
    } finally {
      asking.current = false;
    }
  };

  return {
    load,
    more: { load: loadMore, hasMore: data.hasMore, failed } satisfies More,
    markRead: (id?: string) =>
      setData((inbox) => ({
        ...inbox,
        notifications: inbox.notifications.map((notice) =>
          !id || notice._id === id ? { ...notice, isRead: true } : notice,
        ),
      })),
    removeVisit: (id: string) =>
      setData((inbox) => ({ ...inbox, pendingVisits: inbox.pendingVisits.filter(({ _id }) => _id !== id) })),
  };
}
