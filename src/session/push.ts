import { API_URL, IS_HUAWEI, PUSH_PROJECT_ID, STORAGE_KEYS } from '@/config';
import { logFailure } from '@/config/log';
import { notifications, type TappedNotification } from '@/platform/notifications';
import { secureStore } from '@/platform/secureStore';
import { storage } from '@/platform/storage';
import { getHuaweiToken } from './huaweiPush';

/** Signing out waits for the server no longer than this. */
const REMOVAL_LIMIT = 5000;

/** The device's push token; nothing where the device, its user or the push service refuses one. */
export async function registerForPushNotificationsAsync(): Promise<string | null> {
  if (IS_HUAWEI) return getHuaweiToken();
  if (!notifications.isAvailable()) {
    console.log('Push notifications require a physical device');
    return null;
  }
  if (!(await notifications.isAllowed())) {
    console.log('Failed to get push token - permission not granted');
    return null;
  }
  let token: string;
  try {
    token = await notifications.getToken(PUSH_PROJECT_ID);
  } catch (error) {
    logFailure('Error getting push token:', error);
    return null;
  }
  await notifications.prepareChannel();
  return token;
}

/** Outside the REST client: an answer to these calls must neither renew a token nor end the session. */
const call = (method: 'POST' | 'DELETE', bearer: string, body: object, signal?: AbortSignal) =>
  fetch(`${API_URL}/auth/push-token`, {
    method,
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${bearer}` },
    body: JSON.stringify(body),
    signal,
  });

export async function sendPushTokenToServer(pushToken: string, signal?: AbortSignal): Promise<boolean> {
  try {
    const bearer = await secureStore.get(STORAGE_KEYS.AUTH_TOKEN);
    if (!bearer) {
      console.log('No auth token, cannot register push token');
      return false;
    }
    const answer = await call('POST', bearer, { pushToken, platform: IS_HUAWEI ? 'huawei' : 'android' }, signal);
    if (!answer.ok) {
      console.log('Failed to register push token with server');
      return false;
    }
    await storage.set(STORAGE_KEYS.PUSH_TOKEN, pushToken).catch(() => undefined);
    console.log('Push token registered with server');
    return true;
  } catch (error) {
    logFailure('Error sending push token to server:', error);
    return false;
  }
}

let registration = new AbortController();

export async function initializePushNotifications(): Promise<void> {
  const { signal } = (registration = new AbortController());
  const token = await registerForPushNotificationsAsync();
  if (token && !signal.aborted) await sendPushTokenToServer(token, signal);
}

async function remove(signal: AbortSignal) {
  const bearer = await secureStore.get(STORAGE_KEYS.AUTH_TOKEN);
  if (!bearer) return;
  const stored = await storage.get(STORAGE_KEYS.PUSH_TOKEN).catch(() => null);
  const pushToken = stored ?? (await registerForPushNotificationsAsync().catch(() => null));
  if (!pushToken || signal.aborted) return;
  await call('DELETE', bearer, { pushToken }, signal);
  await storage.remove(STORAGE_KEYS.PUSH_TOKEN).catch(() => undefined);
}

/** Takes this device off the server's list, so that it hears nothing more of whoever signs out. */
export async function removePushTokenFromServer(): Promise<void> {
  registration.abort(); // or it would put the device back on the list
  const abort = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<never>((_, reject) => {
    timer = setTimeout(() => {
      abort.abort();
      reject(new Error(`no answer within ${REMOVAL_LIMIT} ms`));
    }, REMOVAL_LIMIT);
  });
  try {
    await Promise.race([remove(abort.signal), limit]);
  } catch (error) {
    logFailure('Error removing push token:', error);
  } finally {
    clearTimeout(timer);
  }
}

export const addNotificationResponseReceivedListener = (listener: (tap: TappedNotification) => void) =>
  notifications.onTap(listener);

/** The tap that started the app, if one did. */
export async function getLastNotificationResponseAsync(): Promise<TappedNotification | null> {
  try {
    return await notifications.getStartingTap();
  } catch {
    return null;
  }
}
