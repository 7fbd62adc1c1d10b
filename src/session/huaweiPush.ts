import { IS_HUAWEI } from '@/config';
import { logFailure } from '@/config/log';
import { loadHuaweiPushKit, type HuaweiPushKit } from '@/platform/huaweiPush';
import type { TappedNotification } from '@/platform/notifications';

let loaded: HuaweiPushKit | undefined;

function kit(): HuaweiPushKit | undefined {
  try {
    return (loaded ??= loadHuaweiPushKit());
  } catch (error) {
    logFailure('HMS Push no disponible en este build:', error);
    return undefined; // the next call tries again
  }
}

export async function getHuaweiToken(): Promise<string | null> {
  const { HmsPushInstanceId, HmsPushMessaging } = kit() ?? {};
  if (!HmsPushInstanceId) return null;
  try {
    await HmsPushMessaging?.setAutoInitEnabled?.(true);
  } catch {
    // The token can be had without it.
  }
  return (await HmsPushInstanceId.getToken(''))?.result ?? null;
}

type Payload = { remoteMessage?: Payload; data?: unknown; dataOfMap?: unknown; messageId?: string } | null | undefined;

/**
 * The routing keys come as an object or as JSON text. The kit wraps them in the whole message, whose `dataOfMap` is
 * nothing to parse: Java's "{visitId=v7}".
 */
function toTap(payload: Payload): TappedNotification {
  const message = payload?.remoteMessage;
  let keys = message ? message.data : (payload?.dataOfMap ?? payload?.data);
  if (typeof keys === 'string') {
    try {
      keys = JSON.parse(keys);
    } catch {
      keys = {};
    }
  }
  const record = (keys && typeof keys === 'object' ? keys : {}) as Record<string, string | undefined>;
  return {
    notification: {
      request: {
        // The same at each report of a tap: the kit may repeat one, even after a restart.
        identifier: String(record.notificationId ?? (message?.messageId || Date.now())),
        content: { data: record, title: record.title, body: record.body },
      },
    },
  };
}

/** Taps on Huawei's notifications, the one that started the app among them; nothing on the other distribution. */
export function addHmsNotificationOpenedListener(listener: (tap: TappedNotification) => void) {
  const { HmsPushEvent, HmsPushMessaging } = (IS_HUAWEI && kit()) || {};
  if (!HmsPushEvent?.onNotificationOpenedApp) return undefined;
  const subscription = HmsPushEvent.onNotificationOpenedApp((payload) => listener(toTap(payload as Payload)));
  Promise.resolve(HmsPushMessaging?.getInitialNotification?.()).then(
    (answer) => {
      const payload = answer?.result as Payload;
      if (payload && Object.keys(payload).length > 0) listener(toTap(payload)); // empty when no tap started the app
    },
    () => undefined,
  );
  return {
    remove() {
      try {
        subscription?.remove?.();
      } catch {
        // It ends with the app.
      }
    },
  };
}
