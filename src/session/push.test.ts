/*
 * Exercises the registration and removal of the push token, with the platform's notification calls
 * stubbed and `fetch` replaced by `sent`, whose recorded calls show what the server would receive.
 * Each test begins with a bearer token and no stored push token, so a test that needs a stored one
 * sets it itself.
 */
import { waitFor } from '@testing-library/react-native';
import * as Notifications from 'expo-notifications';
import { STORAGE_KEYS } from '@/config';
import { notifications } from '@/platform/notifications';
import { secureStore } from '@/platform/secureStore';
import { storage } from '@/platform/storage';
import { initializePushNotifications, removePushTokenFromServer, sendPushTokenToServer } from './push';

const sent = jest.fn();
let getToken: jest.SpiedFunction<typeof notifications.getToken>;
beforeEach(async () => {
  jest.spyOn(notifications, 'isAvailable').mockReturnValue(true);
  jest.spyOn(notifications, 'isAllowed').mockResolvedValue(true);
  jest.spyOn(notifications, 'prepareChannel').mockResolvedValue(undefined);
  getToken = jest.spyOn(notifications, 'getToken').mockResolvedValue('device');
  jest.spyOn(console, 'log').mockImplementation(() => undefined);
  jest.spyOn(console, 'warn').mockImplementation(() => undefined);
  sent.mockReset().mockResolvedValue({ ok: true });
  globalThis.fetch = sent;
  await secureStore.set(STORAGE_KEYS.AUTH_TOKEN, 'bearer');
  await storage.remove(STORAGE_KEYS.PUSH_TOKEN);
});

test('registers the device, and takes it off the list at sign-out', async () => {
  await initializePushNotifications();
  expect(await storage.get(STORAGE_KEYS.PUSH_TOKEN)).toBe('device');
  await removePushTokenFromServer();

  const calls = sent.mock.calls.map(([url, { method, headers, body }]) => [
    new URL(url).pathname,
    method,
    headers.Authorization,
    JSON.parse(body),
  ]);
  expect(calls).toEqual([
    ['/api/auth/push-token', 'POST', 'Bearer bearer', { pushToken: 'device', platform: 'android' }],
    ['/api/auth/push-token', 'DELETE', 'Bearer bearer', { pushToken: 'device' }],
  ]);
  expect(await storage.get(STORAGE_KEYS.PUSH_TOKEN)).toBeNull();
});

test.each([
  ['is refused', () => Promise.resolve({ ok: false })],
  ['finds no connection', () => Promise.reject(new TypeError('Network request failed'))],
])('a registration that %s keeps the former token, and can be tried again', async (_, answer) => {
  await storage.set(STORAGE_KEYS.PUSH_TOKEN, 'former');
  sent.mockImplementation(answer);
  // The two functions report the same failure differently: this one answers false, while the
  // initialisation throws, which tells its caller to try again.
  expect(await sendPushTokenToServer('device')).toBe(false);
  await expect(initializePushNotifications()).rejects.toThrow();
  expect(await storage.get(STORAGE_KEYS.PUSH_TOKEN)).toBe('former');
});

test('a token that arrives after the sign-out has begun registers nobody', async () => {
  let arrive!: (token: string) => void;
  // Registration and removal both wait on this one promise. When it resolves, the sign-out has
  // already aborted the registration, which stops before its POST; the removal found no stored
  // token and uses this one for its DELETE.
  getToken.mockReturnValue(new Promise((resolve) => (arrive = resolve)));
  const registration = initializePushNotifications();
  const removal = removePushTokenFromServer();
  await waitFor(() => expect(getToken).toHaveBeenCalledTimes(2)); // by both
  arrive('device');
  await Promise.all([registration, removal]);
  expect(sent.mock.calls.map(([, { method }]) => method)).toEqual(['DELETE']);
});

test('whoever refused notifications is asked again at the next sign-in, not while signing out', async () => {
  // The real check has to run here, because the `ask` option takes effect inside it.
  jest.mocked(notifications.isAllowed).mockRestore();
  const ask = jest.spyOn(Notifications, 'requestPermissionsAsync');
  await removePushTokenFromServer();
  expect(ask).not.toHaveBeenCalled();
  await initializePushNotifications();
  expect(ask).toHaveBeenCalledTimes(1);
  expect(sent).not.toHaveBeenCalled();
});

test('nobody waits more than five seconds to sign out without a connection', async () => {
  await storage.set(STORAGE_KEYS.PUSH_TOKEN, 'device');
  // This response never settles, not even on abort, so the time limit alone can end the wait.
  sent.mockReturnValue(new Promise(() => undefined));
  // The fake clock must be in place before the removal sets its timer.
  jest.useFakeTimers();
  const removal = removePushTokenFromServer();
  await jest.advanceTimersByTimeAsync(5000);
  await removal;
  jest.useRealTimers();
  // The token is forgotten only after the DELETE has been answered, so a later removal can still
  // name the device.
  expect(await storage.get(STORAGE_KEYS.PUSH_TOKEN)).toBe('device');
});

test('without a session there is nothing to remove', async () => {
  await secureStore.remove(STORAGE_KEYS.AUTH_TOKEN);
  await removePushTokenFromServer();
  expect(sent).not.toHaveBeenCalled();
});
