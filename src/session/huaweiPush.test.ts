/*
 * Drives the Huawei push wrapper against a fake kit, with the distribution flag forced on. The
 * fake hands the wrapper's tap listener back through `mockOpened`, while `mockStarting` answers
 * for the tap that started the app.
 */
import type { TappedNotification } from '@/platform/notifications';

let mockOpened: (payload: unknown) => void;
const mockStarting = jest.fn();
jest.mock('@/config', () => ({ ...jest.requireActual('@/config'), IS_HUAWEI: true }));
jest.mock('@/platform/huaweiPush', () => ({
  loadHuaweiPushKit: () => ({
    HmsPushInstanceId: { getToken: async (scope: string) => ({ result: `token${scope}` }) },
    HmsPushMessaging: { getInitialNotification: () => mockStarting() },
    HmsPushEvent: { onNotificationOpenedApp: (listener: typeof mockOpened) => void (mockOpened = listener) },
  }),
}));

test("Huawei's taps arrive like all others, however their data come", async () => {
  const { addHmsNotificationOpenedListener, getHuaweiToken } = require('./huaweiPush') as typeof import('./huaweiPush');
  expect(await getHuaweiToken()).toBe('token');

  const taps: TappedNotification[] = [];
  mockStarting.mockResolvedValue({ result: { dataOfMap: { notificationId: 'first', chatId: '7' } } });
  addHmsNotificationOpenedListener((tap) => taps.push(tap));
  mockOpened({ data: '{"notificationId":"second","title":"Visita"}' });
  mockOpened({ data: 'not JSON' });
  // This `dataOfMap` is not JSON, so `visitId` can only be found by reading the wrapped message's
  // `data`.
  const remoteMessage = { messageId: 'm1', data: '{"visitId":"v7"}', dataOfMap: '{visitId=v7}' };
  mockOpened({ remoteMessage, extras: {} });
  // The starting tap reaches the listener from a promise callback, so one microtask turn has to
  // pass first.
  await Promise.resolve();

  const seen = taps.map(({ notification: { request } }) => [request.identifier, request.content.data]);
  expect(seen).toContainEqual(['first', { notificationId: 'first', chatId: '7' }]);
  expect(seen).toContainEqual(['second', { notificationId: 'second', title: 'Visita' }]);
  expect(seen).toContainEqual(['m1', { visitId: 'v7' }]);
  // Text that does not parse leaves neither keys nor a message id: the identifier falls back to
  // `Date.now()`, which has thirteen digits.
  expect(seen).toContainEqual([expect.stringMatching(/^\d{13}$/), {}]);
});

test("a build without the kit's native part leaves its package alone: loading it would end the app", () => {
  const { loadHuaweiPushKit } = jest.requireActual<typeof import('@/platform/huaweiPush')>('@/platform/huaweiPush');
  expect(loadHuaweiPushKit).toThrow('no native part');
});
