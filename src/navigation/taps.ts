import { useEffect, useLayoutEffect, useRef } from 'react';
import { logFailure } from '@/config/log';
import { TAPS } from '@/kit/routing/entrances';
import { openRoute } from '@/kit/routing/openRoute';
import type { TappedNotification } from '@/platform/notifications';
import { storage } from '@/platform/storage';
import { addHmsNotificationOpenedListener } from '@/session/huaweiPush';
import { addNotificationResponseReceivedListener, getLastNotificationResponseAsync } from '@/session/push';
import { navigationRef, whenNavReady } from './ref';

const HANDLED_KEY = '@handled_notif_response_id';

type TapData = Record<string, unknown> | null | undefined;

/** Opens the screen that a tapped notification is about: the first key present decides. */
export function handleNotificationData(data: TapData) {
  if (!data || !navigationRef.isReady()) return;
  const [key, lead] = TAPS.find(([key]) => data[key]) ?? [];
  if (!key || !lead) return;
  const { screen, params } = lead(String(data[key]), data.voteId ? String(data.voteId) : undefined);
  try {
    openRoute(navigationRef, screen, params);
  } catch (error) {
    logFailure('Error navegando desde notificación:', error);
  }
}

const handled = new Set<string>();
/** How often another person has signed in: notifications tapped before that are not for them. */
let changes = 0;

/** Routes a tap once, however often the system reports it. */
export async function handleNotificationResponse({ notification }: TappedNotification): Promise<void> {
  const { identifier, content } = notification.request;
  const before = changes;
  if (identifier) {
    if (handled.has(identifier)) return;
    handled.add(identifier);
    await storage.set(HANDLED_KEY, identifier).catch(() => undefined);
  }
  if (content?.data) whenNavReady(() => before === changes && handleNotificationData(content.data));
}

/** The tap that started the app is reported again at later starts. */
export async function handleStartingTap(tap: TappedNotification | null): Promise<void> {
  if (!tap) return;
  const last = await storage.get(HANDLED_KEY).catch(() => null);
  if (!last || tap.notification.request.identifier !== last) await handleNotificationResponse(tap);
}

export function useNotificationTaps(person: string | undefined) {
  const last = useRef(person);
  // A layout effect: when an ordinary one runs, the new person's screens have already opened the tap that waited.
  useLayoutEffect(() => {
    if (!person) return;
    if (last.current && last.current !== person) changes += 1;
    last.current = person;
  }, [person]);

  useEffect(() => {
    const subscriptions = [
      addNotificationResponseReceivedListener(handleNotificationResponse),
      addHmsNotificationOpenedListener(handleStartingTap), // it also reports the tap that started the app
    ];
    getLastNotificationResponseAsync().then(handleStartingTap);
    return () => subscriptions.forEach((subscription) => subscription?.remove());
  }, []);
}
