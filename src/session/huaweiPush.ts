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
  try {
    return (await HmsPushInstanceId.getToken(''))?.result ?? null;
  } catch (error) {
    logFailure('Error getting HMS push token:', error);
    return null;
  }
}

/** The routing keys come under two names, and sometimes as JSON text. */
function toTap(payload: unknown): TappedNotification {
  const { dataOfMap, data } = (payload ?? {}) as { dataOfMap?: unknown; data?: unknown };
  let keys: unknown = dataOfMap ?? data ?? {};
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
        identifier: String(record.notificationId ?? Date.now()),
        content: { data: record, title: record.title, body: record.body },
      },
    },
  };
}

/** Taps on Huawei's notifications, the one that started the app among them; nothing on the other distribution. */
export function addHmsNotificationOpenedListener(listener: (tap: TappedNotification) => void) {
  const { HmsPushEvent, HmsPushMessaging } = (IS_HUAWEI && kit()) || {};
  if (!HmsPushEvent?.onNotificationOpenedApp) return undefined;
  const subscription = HmsPushEvent.onNotificationOpenedApp((payload) => listener(toTap(payload)));
  Promise.resolve(HmsPushMessaging?.getInitialNotification?.()).then(
    (answer) => answer?.result && listener(toTap(answer.result)),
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
