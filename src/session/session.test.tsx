/*
 * Runs the session provider against a local server and checks three places that must agree: the
 * hook's state, the token in secure storage and the profile in plain storage. `start` prepares the
 * stored session and mounts the provider. The races are staged by holding a response, with the
 * server's `held` fault or with `holdBack`, while the test does something else, and then releasing
 * it. The server and its people are shared by the tests, so whatever a test changes there has to
 * be put back.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { startServer, type LocalServer } from '../../server/app';
import { createClient } from '../../server/client';
import type { DemoPerson } from '../../server/demo';
import { authAPI, type Registration } from '@/api/auth';
import type { User } from '@/api/records';
import { visitsAPI } from '@/api/visits';
import { idOf } from '@/api/refs';
import { API_URL, STORAGE_KEYS } from '@/config';
import { initI18n } from '@/i18n/i18n';
import { notifications } from '@/platform/notifications';
import { secureStore } from '@/platform/secureStore';
import { storage } from '@/platform/storage';
import { tellReconnected } from './reconnects';
import { AuthProvider, useAuth } from './session';

let server: LocalServer;
beforeAll(async () => {
  initI18n('es');
  jest.spyOn(console, 'warn').mockImplementation(() => undefined);
  jest.spyOn(console, 'log').mockImplementation(() => undefined);
  // The client calls the address in the config, so the server has to listen on that very port.
  server = await startServer({ port: Number(new URL(API_URL).port) });
});
// A fault left in place would also hit the requests of the next test.
afterEach(() => server.faults.set({ mode: 'none' }));
afterAll(() => server.close());

const storedToken = () => secureStore.get(STORAGE_KEYS.AUTH_TOKEN);
const storedUser = async () => JSON.parse((await storage.get(STORAGE_KEYS.USER_DATA)) ?? 'null');

/** Starts the app, with a stored session or none. */
async function start(person?: DemoPerson) {
  // Storage outlives a test: without this, a start without a person could find the session of the
  // previous one.
  await secureStore.remove(STORAGE_KEYS.AUTH_TOKEN);
  await storage.remove(STORAGE_KEYS.USER_DATA);
  if (person) {
    delete server.people[person].lastProperty; // everybody begins in their first building
    await secureStore.set(STORAGE_KEYS.AUTH_TOKEN, server.token(person));
    await storage.set(STORAGE_KEYS.USER_DATA, JSON.stringify(server.people[person]));
  }
  const { result } = await renderHook(useAuth, { wrapper: AuthProvider });
  // Before loading ends, the provider may not have taken up the stored session yet, and its state
  // would say nothing.
  await waitFor(() => expect(result.current.loading).toBe(false));
  return result;
}

/** Delays the next response to this call: the server has `answered`, but nothing comes until the test calls `arrive`. */
function holdBack(name: 'switchProperty' | 'getProfile') {
  // Taken before the spy is set up, so that the delayed call still goes to the server.
  const call = authAPI[name] as (...asked: unknown[]) => Promise<never>;
  const { promise: answered, resolve: hasAnswered } = Promise.withResolvers<void>();
  const { promise: arrival, resolve: arrive } = Promise.withResolvers<void>();
  const asking = jest.spyOn(authAPI, name).mockClear();
  asking.mockImplementationOnce(async (...asked: unknown[]) => {
    const answer = await call(...asked);
    // From here until `arrive`, the server has done its part and the app does not know it: the gap
    // in which the tests act.
    hasAnswered();
    await arrival;
    return answer;
  });
  return { answered, arrive };
}

test('signs in, keeps the session over a restart, and signs out', async () => {
  const first = await start();
  expect(first.current.isAuthenticated).toBe(false);

  await act(() => first.current.signIn('resident@demo.pa', 'demo1234'));
  expect(first.current.user?.firstName).toBe('Camila');
  expect(first.current.hasRole(['RESIDENT'])).toBe(true);

  // A second provider stands for the restarted app: it is given no sign-in and has to find the
  // session in storage.
  const again = (await renderHook(useAuth, { wrapper: AuthProvider })).result;
  await waitFor(() => expect(again.current.isAuthenticated).toBe(true));

  await act(() => again.current.signOut());
  expect(again.current.isAuthenticated).toBe(false);
  expect([await storedToken(), await storedUser()]).toEqual([null, null]);
});

test('a sign-out silences the phone, and nothing more is asked in the person’s name, also when the server fails', async () => {
  const session = await start('resident');
  await storage.set(STORAGE_KEYS.PUSH_TOKEN, 'device');
  // The push token calls use `fetch` directly, so this stub catches the DELETE.
  const call = jest.spyOn(globalThis, 'fetch').mockResolvedValue({} as Response);
  server.faults.set({ mode: 'error', path: '/auth/logout' });
  await act(() => session.current.signOut());
  expect(call.mock.lastCall).toMatchObject([expect.stringContaining('push-token'), { method: 'DELETE' }]);
  // The logout got an error from the server, so the client must have dropped the token by itself
  // for this request to be refused.
  await expect(visitsAPI.getMyVisits()).rejects.toMatchObject({ response: { status: 401 } });
});

test('whoever a registration signs in is known by their id, under either of its names', async () => {
  const session = await start();
  // The answer carries the id as `id` alone, yet the session's user must have it as `_id`.
  const { _id, ...owner } = server.people.owner;
  const answer = { token: server.token('owner'), user: { ...owner, id: _id } as unknown as User };
  jest.spyOn(authAPI, 'register').mockResolvedValueOnce(answer);
  await act(async () => expect(await session.current.signUp({} as Registration)).toBe(true));
  expect(session.current.user).toMatchObject({ _id, firstName: 'Andrés' });
});

test('says why a sign-in failed, and stays signed out', async () => {
  const session = await start();
  const attempt = (password: string) => session.current.signIn('resident@demo.pa', password);

  await expect(attempt('wrong')).rejects.toMatchObject({ status: 401, message: expect.stringMatching(/\w/) });
  server.faults.set({ mode: 'down' });
  await expect(attempt('demo1234')).rejects.toMatchObject({ code: 'NETWORK', message: /conexión/ });
  // A response that makes no sense is reported like a lost connection, not as a refusal of the
  // password.
  server.faults.set({ mode: 'nonsense' });
  await expect(attempt('demo1234')).rejects.toMatchObject({ code: 'NETWORK' });
  expect(session.current.isAuthenticated).toBe(false);
});

describe('a start without an answer', () => {
  /** Starts with a stored profile, after which the person is renamed on the server. */
  async function renamed() {
    // The server reads this same object, while `start` stored a JSON copy of it. Renaming the
    // person afterwards therefore leaves the kept profile at "Camila", and the new name can only
    // come from a later response.
    const kept = server.people.resident;
    const session = await start('resident');
    expect(session.current.user).toMatchObject({ _id: kept._id, firstName: 'Camila' });
    kept.firstName = 'Elena';
    return session;
  }
  afterEach(() => void (server.people.resident.firstName = 'Camila'));

  test.each(['error', 'nonsense', 'down'] as const)(
    'opens with the kept profile after "%s"; it is read, kept and registered for push once the server answers',
    async (mode) => {
      // Registration begins by asking whether push is available, so calls to this count the
      // attempts.
      const register = jest.spyOn(notifications, 'isAvailable');
      server.faults.set({ mode, path: '/auth/profile' });
      const session = await renamed();
      expect(register).not.toHaveBeenCalled();

      server.faults.set({ mode: 'none' });
      // `waitFor` repeats its callback, so the profile may be asked for several times before the
      // new name shows. The single registration expected below must hold all the same.
      await waitFor(() => {
        void session.current.confirmUser(); // as the unread counters do now and then
        expect(session.current.user?.firstName).toBe('Elena');
      });
      await waitFor(async () => expect(await storedUser()).toMatchObject({ firstName: 'Elena' }));
      expect(register).toHaveBeenCalledTimes(1);

      // Once the server has confirmed the profile, confirming again must cost no request; the
      // counters call it at each refresh.
      const ask = jest.spyOn(authAPI, 'getProfile').mockClear();
      await act(session.current.confirmUser);
      expect(ask).not.toHaveBeenCalled();
    },
  );

  test('waits five seconds at most; a late refusal still ends the session, and says why', async () => {
    server.faults.set({ mode: 'held', path: '/auth/profile' });
    const session = await renamed();
    // The profile request is still held when its session ends, so its release brings a refusal,
    // long after the app has opened with the kept profile.
    server.sessions.endAll(server.people.resident._id);
    server.faults.set({ mode: 'none' });
    await waitFor(() => expect(session.current.isAuthenticated).toBe(false));
    expect(session.current.whyEnded).toBe('Tu sesión terminó. Inicia sesión de nuevo.');
  });
});

/** Starts on a phone whose first registration for push notifications fails. */
async function unregistered() {
  jest.spyOn(notifications, 'isAvailable').mockReturnValue(true);
  jest.spyOn(notifications, 'isAllowed').mockResolvedValue(true);
  jest.spyOn(notifications, 'prepareChannel').mockResolvedValue(undefined);
  const ask = jest.spyOn(notifications, 'getToken').mockClear().mockResolvedValue('device');
  const warn = jest.spyOn(console, 'warn').mockClear();
  const call = jest.spyOn(globalThis, 'fetch').mockClear();
  // Only the first request fails; each test then decides what the later ones get.
  call.mockRejectedValueOnce(new TypeError('Network request failed'));
  const session = await start('resident');
  // This warning shows that the first registration has been given up, so a request seen after it
  // belongs to a new try.
  await waitFor(() => expect(warn).toHaveBeenCalledWith(expect.stringMatching(/^Push/), expect.anything()));
  return { session, ask, call };
}

test('a phone that could not be registered for push notifications is, once the connection is back', async () => {
  const { session, ask, call } = await unregistered();

  call.mockResolvedValue({ ok: true } as Response);
  await act(async () => tellReconnected());
  await waitFor(async () => expect(await storage.get(STORAGE_KEYS.PUSH_TOKEN)).toBe('device'));
  // Reading the profile again must not register a phone that is registered by now: the two token
  // requests are the failed try and the one after the reconnect.
  await act(async () => void (await session.current.refreshUser()));
  expect(ask).toHaveBeenCalledTimes(2);
});

test('a phone is not registered again while its user signs out', async () => {
  const { session, call } = await unregistered();
  call.mockResolvedValue({ ok: true } as Response);
  server.faults.set({ mode: 'held', path: '/auth/logout' });
  const leaving = session.current.signOut();
  // The second request is the removal. The sign-out is then still waiting for the held logout,
  // which is when a refreshed profile could start another registration.
  await waitFor(() => expect(call).toHaveBeenCalledTimes(2));
  await act(async () => void (await session.current.refreshUser())); // after a reconnect, say
  server.faults.set({ mode: 'none' });
  await act(() => leaving);
  expect(call.mock.calls.map(([, options]) => options?.method)).toEqual(['POST', 'DELETE']);
});

test('the profile that the start reads is kept: its token may be for another building by now', async () => {
  await start('twohomes');
  expect(idOf((await storedUser()).propertyId)).toBe(server.building._id);
});

describe('switching the building', () => {
  test('takes the role held there', async () => {
    const session = await start('twohomes');
    // Checked before the switch as well, or somebody who is an administrator in both buildings
    // would pass the test.
    expect(session.current.hasRole(['ADMIN'])).toBe(false);
    await act(() => session.current.switchProperty(server.second._id));
    expect(idOf(session.current.user?.propertyId)).toBe(server.second._id);
    expect(session.current.hasRole(['ADMIN'])).toBe(true);
  });

  test('a profile asked for in the former building does not come back over the new one', async () => {
    const session = await start('twohomes');
    const { switchProperty } = authAPI;
    const { arrive } = holdBack('getProfile');
    let late: Promise<unknown> | undefined;
    // The refresh starts before the switch is sent, so it takes the held response, which describes
    // the former building. The profile that the switch itself reads comes second and is not
    // delayed.
    jest.spyOn(authAPI, 'switchProperty').mockImplementationOnce((...asked) => {
      late = session.current.refreshUser();
      return switchProperty(...asked);
    });
    await act(() => session.current.switchProperty(server.second._id));
    // Released only after the switch is complete, when applying this older profile would undo it.
    arrive();
    await act(async () => void (await late));
    expect(idOf(session.current.user?.propertyId)).toBe(server.second._id);
  });

  test('without the new profile, everything goes on in the former building', async () => {
    const session = await start('twohomes');
    const former = await storedToken();
    // Only the profile fails. The switch itself gets its answer from the server, and the app has
    // to take back what came with it.
    server.faults.set({ mode: 'error', path: '/auth/profile' });
    await act(() => expect(session.current.switchProperty(server.second._id)).rejects.toMatchObject({ status: 500 }));
    server.faults.set({ mode: 'none' });

    expect(await storedToken()).toBe(former);
    expect(idOf(session.current.user?.propertyId)).toBe(server.building._id);
    await act(async () => void (await session.current.refreshUser())); // the client asks in the former building too
    expect(idOf(session.current.user?.propertyId)).toBe(server.building._id);
  });

  test('what is read before the new profile has come still belongs to the former building', async () => {
    const session = await start('twohomes');
    const read = jest.spyOn(authAPI, 'getProfile').mockClear();
    let giveUp = () => {};
    // The switch gets this pending promise; the refresh further down is a second call and reaches
    // the server.
    read.mockReturnValueOnce(new Promise((_, reject) => (giveUp = reject)));
    // The expectation is attached at once, so the rejection finds a handler when it comes.
    // `giveUp` rejects with undefined, which `toMatchObject({})` would not accept: the failure
    // must have been wrapped in an error on its way.
    const switching = expect(session.current.switchProperty(server.second._id)).rejects.toMatchObject({});
    await waitFor(() => expect(read).toHaveBeenCalled());
    await act(async () => void (await session.current.refreshUser())); // after a reconnect, say
    giveUp();
    await act(() => switching);
    expect(idOf(session.current.user?.propertyId)).toBe(server.building._id);
  });

  test('a session that has ended is no change of building', async () => {
    const session = await start('twohomes');
    server.sessions.endAll(server.people.twohomes._id);
    // The refusal does two things: it rejects the switch with its status, and it ends the session
    // instead of leaving the person in the former building.
    await act(() => expect(session.current.switchProperty(server.second._id)).rejects.toMatchObject({ status: 401 }));
    expect(session.current.isAuthenticated).toBe(false);
  });

  test.each(['switchProperty', 'getProfile'] as const)(
    'its %s, answered after the sign-out, signs nobody in',
    async (name) => {
      const session = await start('twohomes');
      const { answered, arrive } = holdBack(name);
      // The order is the point: the server answers, the sign-out runs to its end, and only then
      // does the answer reach the switch. Awaiting `late` also shows that the overtaken switch
      // ends without an error.
      await act(async () => {
        const late = session.current.switchProperty(server.second._id);
        await answered;
        await session.current.signOut();
        arrive();
        await late;
      });
      expect(session.current.isAuthenticated).toBe(false);
      expect([await storedToken(), await storedUser()]).toEqual([null, null]);
    },
  );
});

test('a sign-out on a slow connection leaves whoever signs in meanwhile alone', async () => {
  const session = await start('resident');
  server.faults.set({ mode: 'held', path: '/auth/logout' });
  // Not awaited, because its logout is held. The 401 below ends the session in the meantime, so
  // somebody else can sign in before this call finishes.
  const leaving = session.current.signOut();
  server.sessions.endAll(server.people.resident._id);
  await act(() => expect(visitsAPI.getMyVisits()).rejects.toMatchObject({ response: { status: 401 } }));
  expect(session.current.isAuthenticated).toBe(false);
  const entering = act(() => session.current.signIn('owner@demo.pa', 'demo1234'));
  // The sign-in was begun before this release but is awaited after it, so the test works whether
  // or not signing in waits for the pending logout.
  server.faults.set({ mode: 'none' });
  await entering;
  // The rest of the old sign-out runs by now at the latest, and must clear neither the new user
  // nor the new token.
  await act(() => leaving);
  expect(session.current.user?.firstName).toBe('Andrés');
  expect(await storedToken()).toBeTruthy();
});

test('a 401 ends the session that asked, not the next one', async () => {
  const session = await start('resident');
  server.faults.set({ mode: 'held', path: '/visits' });
  // The held request was sent with the resident's token, so its release brings a 401 while the
  // owner is signed in.
  server.sessions.endAll(server.people.resident._id);
  const late = expect(visitsAPI.getMyVisits()).rejects.toMatchObject({ response: { status: 401 } });
  await act(() => session.current.signOut());
  await act(() => session.current.signIn('owner@demo.pa', 'demo1234'));
  server.faults.set({ mode: 'none' });
  await act(() => late);
  expect(session.current.user?.firstName).toBe('Andrés');

  // A separate client ends the owner's session with the same token, so the app is not told. The
  // next 401 does belong to the current session and must end it, which shows that late refusals
  // are told apart and not simply ignored.
  await createClient(API_URL, (await storedToken())!).post('/auth/logout');
  await act(() => expect(visitsAPI.getMyVisits()).rejects.toMatchObject({ response: { status: 401 } }));
  expect(session.current.isAuthenticated).toBe(false);
});
