/*
 * Drives the mail screen as a user would, through its Spanish texts and buttons, against a local
 * server whose tables, clock and faults the tests change directly. `link` prepares a linked
 * mailbox and is passed as `before`, so the first status the screen loads already says so. From
 * there the tests follow the rules of `useMailbox` and `useCredentials`: when a sync starts by
 * itself, what a lapsed permission does, and which typed values survive a reload. Spies on
 * `mailAPI` count the calls where the screen alone can't show whether one was made.
 */
import { AppState } from 'react-native';
import { openBrowserAsync } from 'expo-web-browser';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../../server/app';
import { mailboxTable } from '../../../../server/domains/mail/records';
import { openScreen, press, type } from '../../../../tests/openScreen';
import { mailAPI } from '@/api/mail';
import { navigationRef } from '@/navigation/ref';

jest.mock('expo-web-browser', () => ({ openBrowserAsync: jest.fn() }));

/**
 * One day in milliseconds: 24 × 60 × 60 × 1000.
 */
const DAY = 86_400_000;
const mailbox = ({ store, building }: LocalServer) => store.table(mailboxTable).of(building._id)[0];
/**
 * Links the mailbox with a permission that runs for seven more days by the server's own clock.
 * Tests that need it lapsed move `until` afterwards.
 */
const link = (server: LocalServer) =>
  void (mailbox(server).link = {
    emailAddress: 'edificio@correo.example',
    until: server.clock.iso(7 * DAY),
    syncedAt: new Date(0).toISOString(),
    readAt: new Date(0).toISOString(),
  });

test('whoever isn’t the administration is told so, and nothing is asked for', async () => {
  // The spy has to be in place before the screen opens, or a request made while it first renders
  // would go unnoticed.
  const status = jest.spyOn(mailAPI, 'status');
  await openScreen('Correo', { as: 'board' });
  await screen.findByText('Acceso solo para la administración');
  expect(status).not.toHaveBeenCalled();
});

test('a linked mailbox syncs by itself; once the permission has lapsed, it can be renewed', async () => {
  const server = await openScreen('Correo', { as: 'admin', before: link });
  await screen.findByText('Sincronizado: 14 correos nuevos.');
  await screen.findByText('Cambiar los cables del ascensor de la torre B');
  // The permission ends just before the server's present while the screen still holds the healthy
  // status it loaded earlier. So it is the refused sync, not the status, that brings up the button
  // to reconnect.
  mailbox(server).link!.until = server.clock.iso(-1);
  await press('Sincronizar');
  await screen.findByRole('button', { name: 'Reconectar Gmail' });
  expect(screen.queryByText('Cambiar los cables del ascensor de la torre B')).toBeNull();
});

test('the card that renews the permission stays until that is done, whatever the status says', async () => {
  // `useMailbox` finds `needsReconnect` in the body of the refused answer. The linked mailbox
  // itself is valid for seven days, so the status keeps saying that all is well and only the
  // remembered refusal keeps the card up.
  const lapsed = { response: { status: 409, data: { message: 'La sesión venció.', needsReconnect: true } } };
  const sync = jest.spyOn(mailAPI, 'sync').mockRejectedValue(lapsed);
  const status = jest.spyOn(mailAPI, 'status');
  // Plays the return to the app: each listener registered for `change` so far is told `active`.
  // Waiting for the status requests within `act` lets their results reach the screen before the
  // test looks at it.
  const comeBack = () =>
    act(async () => {
      const listening = jest.mocked(AppState.addEventListener).mock.calls;
      listening.forEach(([event, listener]) => event === 'change' && listener('active'));
      await Promise.all(status.mock.results.map(({ value }) => value));
    });
  await openScreen('Correo', { as: 'admin', before: link });
  const renew = () => screen.findByRole('button', { name: 'Reconectar Gmail' });
  await renew();
  await comeBack();
  await renew();
  // Nobody has pressed the button yet, so `hasSynced` is still true. The return therefore neither
  // forgets the refusal nor syncs again.
  expect(sync).toHaveBeenCalledTimes(1);

  // Pressing it resets `hasSynced`. On the next return the refusal is forgotten, the status looks
  // healthy and a second sync runs. The mock refuses that one too, so the card has to come back.
  await press('Reconectar Gmail');
  await waitFor(() => expect(openBrowserAsync).toHaveBeenCalledTimes(1));
  await comeBack(); // without the permission
  await waitFor(() => expect(sync).toHaveBeenCalledTimes(2));
  await renew();
  // From here the real sync answers, and the same path ends with synced mail. The spy no longer
  // counts, so the test waits for the message instead.
  sync.mockRestore();
  await press('Reconectar Gmail');
  await waitFor(() => expect(openBrowserAsync).toHaveBeenCalledTimes(2));
  await comeBack();
  await screen.findByText('Sincronizado: 14 correos nuevos.');
});

test('trying again after a failure only shows what is there; the next visit syncs', async () => {
  const sync = jest.spyOn(mailAPI, 'sync');
  const server = await openScreen('Correo', {
    as: 'admin',
    // The mailbox is linked, but its status can't be loaded. Without the link, a missing sync
    // would prove nothing about the retry.
    before: (server) => {
      link(server);
      server.faults.set({ mode: 'error', path: '/mail/status' });
    },
  });
  const retry = await screen.findByRole('button', { name: 'Reintentar' });
  // The fault has to go before the button is pressed, or the retry would fail as well.
  server.faults.set({ mode: 'none' });
  await fireEvent.press(retry);
  await screen.findByText('Todavía no hay correos ordenados');
  // The text above shows that the cases were loaded, so the mailbox counted as healthy and only
  // `isRetry` held the sync back.
  expect(sync).not.toHaveBeenCalled();
  // Coming back loads the status again, which clears `isRetry`. The mailbox was healthy before
  // too, so it is the new `lastUpdated` that makes the effect run again.
  await act(() => navigationRef.navigate('AIQuestions'));
  await act(() => navigationRef.goBack());
  await screen.findByText('Sincronizado: 14 correos nuevos.');
});

test('a refused change of whom a case waits for is taken back', async () => {
  const server = await openScreen('Correo', { as: 'admin', before: link });
  await screen.findByText('Cambiar los cables del ascensor de la torre B');
  const waiting = 'Esperando a: Junta directiva. Toca para cambiarlo';
  await press(waiting);
  server.faults.set({ mode: 'error', path: '/mail/cases/' });
  await fireEvent.press(screen.getByRole('radio', { name: 'Bomberos' }));
  await screen.findByText('No se pudo reasignar');
  // `getByRole` doesn't wait: by the time the failure is announced, the old choice must already be
  // shown again.
  screen.getByRole('button', { name: waiting });
  server.faults.set({ mode: 'none' });
  await press(waiting);
  await fireEvent.press(screen.getByRole('radio', { name: 'Bomberos' }));
  await screen.findByText('Reasignado a: Bomberos');
});

test('credentials that are being typed are not overwritten by what the server knows', async () => {
  const server = await openScreen('Correo', { as: 'admin' });
  await waitFor(() => screen.getByRole('button', { name: 'Cambiar credenciales de Google' }));
  await press('Cambiar credenciales de Google');
  const field = () => screen.getByLabelText(/^Client ID/);
  expect(field().props.value).toBe(mailbox(server).clientId);
  await fireEvent.changeText(field(), 'half-typ');
  mailbox(server).clientId = 'another';
  // Spied on only now, so that `results[0]` is the reload after coming back and not the first
  // load.
  const status = jest.spyOn(mailAPI, 'status');
  await act(() => navigationRef.navigate('AIQuestions'));
  await act(() => navigationRef.goBack());
  await waitFor(() => expect(status).toHaveBeenCalled());
  // Without waiting for this answer, the field could pass the check simply because the new client
  // ID hadn't arrived yet.
  await act(() => status.mock.results[0].value);
  expect(field().props.value).toBe('half-typ');
  // Blanks alone count as missing, since the check trims the value first.
  await fireEvent.changeText(field(), '  ');
  await press('Guardar credenciales');
  await waitFor(() => expect(screen.getAllByText('Falta el Client ID').length).toBeGreaterThan(0));
});

test('another client asks for its secret', async () => {
  const server = await openScreen('Correo', { as: 'admin' });
  await waitFor(() => screen.getByRole('button', { name: 'Cambiar credenciales de Google' }));
  await press('Cambiar credenciales de Google');
  // The stored secret belongs to the client the status names, so for `another` an empty secret is
  // refused. With the known ID typed again below, the same empty field passes.
  await type(/^Client ID/, 'another');
  await press('Guardar credenciales');
  await waitFor(() => expect(screen.getAllByText('Falta el Client Secret').length).toBeGreaterThan(0));
  expect(mailbox(server).clientId).not.toBe('another');
  await type(/^Client ID/, mailbox(server).clientId);
  await press('Guardar credenciales');
  await screen.findByText('Credenciales guardadas. Ya puedes conectar.');
});
