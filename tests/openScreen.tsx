import { globalAgent } from 'node:http';
import { Alert } from 'react-native';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { startServer, type LocalServer } from '../server/app';
import type { DemoPerson } from '../server/demo';
import { Shell } from '@/app/App';
import { API_URL, STORAGE_KEYS } from '@/config';
import i18n, { initI18n, type Language } from '@/i18n/i18n';
import type { Routes } from '@/kit/routing/screens';
import { DOUBLE_TAP } from '@/kit/useDoubleTapGuard';
import { navigationRef } from '@/navigation/ref';
import { secureStore } from '@/platform/secureStore';

interface Options<N extends keyof Routes> {
  /** Left out, nobody is signed in. */
  as?: DemoPerson;
  params?: Routes[N];
  language?: Language;
  clock?: string | Date;
  /** Arranges the server's records before the app starts. */
  before?: (server: LocalServer) => unknown;
}

let server: LocalServer | undefined;

afterEach(async () => {
  await cleanup();
  await server?.close();
  server = undefined;
  globalAgent.destroy(); // the next server has the same port: kept connections would lead to the closed one
  await AsyncStorage.clear();
  await secureStore.remove(STORAGE_KEYS.AUTH_TOKEN);
});

/** Starts a server with a fresh demo building and the whole app on it, and opens a screen there. */
export async function openScreen<N extends keyof Routes>(
  name: N,
  { as, params, language = 'es', clock, before }: Options<N> = {},
): Promise<LocalServer> {
  const started = await startServer({ port: Number(new URL(API_URL).port), clock });
  server = started;
  await before?.(started);
  initI18n(language);
  await i18n.changeLanguage(language);
  await AsyncStorage.setItem('@app_language', language);
  if (as) {
    const { user } = await started.as(as).get('/auth/profile');
    await secureStore.set(STORAGE_KEYS.AUTH_TOKEN, started.token(as));
    await AsyncStorage.setItem(STORAGE_KEYS.USER_DATA, JSON.stringify(user));
  }

  await render(<Shell />);
  await waitFor(() => expect(navigationRef.isReady()).toBe(true));
  // A tab is there already or opens by its name; the compiler can't follow a route name that is still open.
  await act(() => (navigationRef.navigate as (name: string, params?: object) => void)(name, params));
  return started;
}

/** Presses the button of that name, as soon as it can be pressed. */
export const press = async (name: string | RegExp) =>
  fireEvent.press(await screen.findByRole('button', { name, disabled: false }));

/** Presses a button whose answer the test holds back, and waits only until it is busy: `press` ends with the answer. */
export async function begin(name: string | RegExp) {
  void press(name);
  await screen.findByRole('button', { name, busy: true });
}

/** Types into the field of that label. */
export const type = async (label: string | RegExp, text: string) =>
  fireEvent.changeText(await screen.findByLabelText(label), text);

/** Waits until the next press no longer counts as a double tap: for a button that has replaced the one just pressed. */
export const afterDoubleTap = () => act(() => new Promise<void>((resolve) => setTimeout(resolve, DOUBLE_TAP)));

/**
 * The next such call reaches the server, but its answer gets lost, and the app can't look for what became of it:
 * `loseAnswer(server, reportAPI, 'create', '/reports')`. That lasts until `server.faults` are set anew.
 */
export function loseAnswer<A extends object>(server: LocalServer, api: A, call: keyof A & string, path: string) {
  const calls = api as Record<string, (...sent: unknown[]) => Promise<unknown>>;
  const send = calls[call];
  jest.spyOn(calls, call).mockImplementationOnce(async (...sent) => {
    await send(...sent);
    server.faults.set({ mode: 'down', path });
    throw new Error('Network Error');
  });
}

/** From now on, every dialog is answered with its last button, which confirms. */
export const sayYes = () =>
  jest
    .spyOn(Alert, 'alert')
    .mockClear()
    .mockImplementation((_title, _message, buttons) => buttons?.at(-1)?.onPress?.());
/** The titles and texts of the dialogs that `sayYes` has answered. */
export const dialogs = () => jest.mocked(Alert.alert).mock.calls.map(([title, message]) => [title, message]);

/** Waits until nothing is found. `expect(element).toBeNull()` would write out half the app at each try, for seconds. */
export const gone = (find: () => unknown) =>
  waitFor(() => {
    if (find()) throw new Error('It is still there');
  });
