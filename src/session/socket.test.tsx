/*
 * Runs the real session and socket providers against a local server, and checks when the
 * connection is kept, replaced or restored and what listeners then hear. The tests share one
 * server, so its clock and people keep what an earlier test changed. That is why each test that
 * edits the phone uses a new number: a repeated one would leave the profile equal, and the session
 * would keep its former object.
 */
import type { ReactNode } from 'react';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { startServer, type LocalServer } from '../../server/app';
import { DAY } from '../../server/clock';
import { API_URL, STORAGE_KEYS } from '@/config';
import { initI18n } from '@/i18n/i18n';
import { secureStore } from '@/platform/secureStore';
import { onReconnect } from './reconnects';
import { AuthProvider, useAuth } from './session';
import { SocketProvider, useSocket } from './socket';

let server: LocalServer;
beforeAll(async () => {
  initI18n('es');
  // The port comes from the app's own configuration, so the client code reaches this server
  // without being changed.
  server = await startServer({ port: Number(new URL(API_URL).port) });
});
afterAll(() => server.close());

async function signIn() {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <AuthProvider>
      <SocketProvider>{children}</SocketProvider>
    </AuthProvider>
  );
  // Both hooks are merged into one result, so a test can compare session and connection as of the
  // same render.
  const { result } = await renderHook(() => ({ ...useAuth(), ...useSocket() }), { wrapper });
  await act(() => result.current.signIn('owner@demo.pa', 'demo1234'));
  await waitFor(() => expect(result.current.isConnected).toBe(true));
  return result;
}

test('the connection stays while the profile is read again, and is replaced once something in it has changed', async () => {
  const result = await signIn();
  const { socket, onVisitNew } = result.current;
  const listener = jest.fn();
  const stop = onVisitNew(listener);
  await act(async () => void (await result.current.refreshUser()));
  expect([result.current.socket === socket, result.current.isConnected]).toEqual([true, true]);

  server.people.owner.phone = '6000-0000';
  await act(async () => void (await result.current.refreshUser()));
  expect(result.current.user?.phone).toBe('6000-0000');
  // Passes through a null socket that is not connected, so only the pair of a different socket and
  // a live connection counts.
  await waitFor(() => expect([result.current.socket === socket, result.current.isConnected]).toEqual([false, true]));

  expect(result.current.onVisitNew).toBe(onVisitNew);
  await waitFor(() => {
    // Emitted again on every retry, so the listener may hear it more than once.
    server.emit({ user: server.people.owner._id }, 'visit:new', { visitId: 'v' }); // the room may still be opening
    expect(listener).toHaveBeenCalledWith({ visitId: 'v' });
  });
  stop();
  await act(() => result.current.signOut());
});

test('a connection that comes back after days brings the renewed token, and what has changed about the person', async () => {
  const result = await signIn();
  server.clock.move(2 * DAY);
  await act(async () => void (await result.current.refreshUser()));
  const renewed = await secureStore.get(STORAGE_KEYS.AUTH_TOKEN);
  // Reading the profile leaves the token in the session's state as it was; the renewed one is
  // found only in the store, where the socket looks when it connects.
  expect(renewed).not.toBe(result.current.token);

  const shown = jest.spyOn(server.sessions, 'find');
  server.faults.set({ mode: 'down' });
  await waitFor(() => expect(result.current.isConnected).toBe(false));
  server.people.owner.phone = '6111-1111';
  server.faults.set({ mode: 'none' });
  // Nothing here asks for the profile: the reconnect itself makes the session read it.
  await waitFor(() => expect(result.current.user?.phone).toBe('6111-1111'));
  expect(shown.mock.calls[0]).toEqual([renewed]);
  await act(() => result.current.signOut());
});

test.each([
  [
    { type: 'X', title: null, data: { topicId: null } },
    { type: 'X', data: {} },
  ],
  [null, {}],
])('of the live event %j listeners hear %j', async (told, heard) => {
  const result = await signIn();
  const listener = jest.fn();
  const stop = result.current.listen('notification', listener);
  await waitFor(() => {
    server.emit({ user: server.people.owner._id }, 'notification', told as any); // the room may still be opening
    expect(listener).toHaveBeenCalledWith(heard);
  });
  stop();
  await act(() => result.current.signOut());
});

test('listeners hear of a reconnect also when the profile changes before it', async () => {
  const result = await signIn();
  server.faults.set({ mode: 'down' });
  await waitFor(() => expect(result.current.isConnected).toBe(false));
  server.people.owner.phone = '6222-2222';
  server.faults.set({ mode: 'none' });
  const told = jest.fn();
  // Subscribes before anything is awaited, so no reconnect can slip by unheard.
  const stop = onReconnect(told);
  await act(async () => void (await result.current.refreshUser())); // sooner than the socket tries to reconnect
  await waitFor(() => expect(told).toHaveBeenCalled());
  stop();
  await act(() => result.current.signOut());
});
