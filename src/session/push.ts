import { API_URL, IS_HUAWEI, PUSH_PROJECT_ID, STORAGE_KEYS } from '@/config';
import { logFailure } from '@/config/log';
import { notifications, type TappedNotification } from '@/platform/notifications';
import { secureStore } from '@/platform/secureStore';
import { storage } from '@/platform/storage';
import { getHuaweiToken } from './huaweiPush';

/** Signing out waits for the server no longer than this. */
const REMOVAL_LIMIT = 5000;

/** The device's push token; null where the device has none or its user refuses notifications. */
export async function registerForPushNotificationsAsync(options = { ask: true }): Promise<string | null> {
  if (IS_HUAWEI) return getHuaweiToken();
  if (!notifications.isAvailable()) {
    console.log('Push notifications require a physical device');
    return null;
  }
  if (!(await notifications.isAllowed(options))) {
    console.log('Failed to get push token - permission not granted');
    return null;
  }
  const token = await notifications.getToken(PUSH_PROJECT_ID);
  await notifications.prepareChannel();
  return token;
}

/** Not through the API client: a response to these calls must neither renew the token nor end the session. */
const call = (method: 'POST' | 'DELETE', bearer: string, body: object, signal?: AbortSignal) =>
  fetch(`${API_URL}/auth/push-token`, {
    method,
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${bearer}` },
    body: JSON.stringify(body),
    signal,
  });

/** Registers the device of that push token. True once the server has it; else false, and the log says why. */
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

/** Registers this device with the server. Fails where another try may help: no answer from it or the push service. */
export async function initializePushNotifications(): Promise<void> {
  const { signal } = (registration = new AbortController());
  const token = await registerForPushNotificationsAsync();
  if (!token || signal.aborted) return;
  if (!(await sendPushTokenToServer(token, signal))) throw new Error('The server has not registered this device');
}

async function remove(signal: AbortSignal) {
  const bearer = await secureStore.get(STORAGE_KEYS.AUTH_TOKEN);
  if (!bearer) return;
  const stored = await storage.get(STORAGE_KEYS.PUSH_TOKEN).catch(() => null);
  // The server may know this device all the same: the response to its registration can have got lost.
  const pushToken = stored ?? (await registerForPushNotificationsAsync({ ask: false }).catch(() => null));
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
