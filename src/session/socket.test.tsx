import type { ReactNode } from 'react';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { startServer, type LocalServer } from '../../server/app';
import { API_URL } from '../config';
import { initI18n } from '../i18n/i18n';
import { AuthProvider, useAuth } from './session';
import { SocketProvider, useSocket } from './socket';

let server: LocalServer;
beforeAll(async () => {
  initI18n('es');
  server = await startServer({ port: Number(new URL(API_URL).port) });
});
afterAll(() => server.close());

test('the line stays while the profile is read again, and is opened anew once something in it has changed', async () => {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <AuthProvider>
      <SocketProvider>{children}</SocketProvider>
    </AuthProvider>
  );
  const { result } = await renderHook(() => ({ ...useAuth(), ...useSocket() }), { wrapper });
  await act(() => result.current.signIn('owner@demo.pa', 'demo1234'));
  await waitFor(() => expect(result.current.isConnected).toBe(true));

  const { socket } = result.current;
  await act(async () => void (await result.current.refreshUser()));
  expect([result.current.socket === socket, result.current.isConnected]).toEqual([true, true]);

  server.people.owner.phone = '6000-0000';
  await act(async () => void (await result.current.refreshUser()));
  expect(result.current.user?.phone).toBe('6000-0000');
  await waitFor(() => expect([result.current.socket === socket, result.current.isConnected]).toEqual([false, true]));
  await act(() => result.current.signOut());
});
