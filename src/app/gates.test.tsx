/*
 * Runs both gates against the local server: each test sets a version policy before opening a
 * screen, then moves the app to the foreground at a later hour to make it check again. The app's
 * own version is fixed at 1.2.0, so a policy of 99.0.0 is always newer.
 */
import { Alert, AppState, Linking, StyleSheet } from 'react-native';
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { LocalServer } from '../../server/app';
import { openScreen } from '../../tests/openScreen';
import { appVersionAPI } from '@/api/appVersion';
import * as config from '@/config';
import { showMessage, toast } from '@/kit/feedback';

let alert: jest.SpiedFunction<typeof Alert.alert>;
let ask: jest.SpiedFunction<typeof appVersionAPI.getPublic>;
beforeEach(() => {
  alert = jest.spyOn(Alert, 'alert').mockImplementation(() => undefined);
  ask = jest.spyOn(appVersionAPI, 'getPublic');
  jest.spyOn(config, 'getAppVersion').mockReturnValue('1.2.0');
});
const setPolicy = (policy: object) => (server: LocalServer) => server.as('operator').patch('/app-version', policy);

/** Brings the app back to the foreground that many hours from now, when it checks its version again. */
async function comeBack(hours: number) {
  // The shifted clock holds only while the listeners run; it is restored before anything is
  // awaited. Hours therefore count from the real time at each call and don't add up.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + hours * 3_600_000);
  const listening = jest.mocked(AppState.addEventListener).mock.calls;
  // Forgets earlier requests, so that the wait below covers just those of this return.
  ask.mockClear();
  await act(async () => {
    listening.forEach(([event, tell]) => event === 'change' && tell('active'));
    clock.mockRestore();
    await Promise.all(ask.mock.results.map(({ value }) => value));
  });
}

test('a version that is no longer served is blocked, and nothing opens above that', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  const server = await openScreen('Home', {
    as: 'privacy',
    before: setPolicy({ minVersion: '99.0.0', latestVersion: '99.0.0', message: 'Pasa por la tienda' }),
  });
  await screen.findByText('Pasa por la tienda');
  // This user still owes the acceptance, but the privacy gate is a layer, and the block disallows
  // layers.
  expect(screen.queryByText('Acepto y continúo')).toBeNull();
  await act(async () => void showMessage('Listo'));
  expect(alert).not.toHaveBeenCalled();
  await fireEvent.press(screen.getByRole('button', { name: 'Actualizar' }));
  expect(openURL).toHaveBeenCalledWith(expect.stringContaining('play.google.com'));

  // Without a minimum the version is served again; the next check lifts the block, and what it
  // held back appears.
  await setPolicy({ minVersion: '', latestVersion: '' })(server);
  await comeBack(1);
  expect(screen.queryByText('Pasa por la tienda')).toBeNull();
  expect(screen.getByText('Acepto y continúo')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Entendido' })).toBeTruthy(); // the message waited
});

test('a newer version is told of once a day, and toasts stand clear of that', async () => {
  await openScreen('Login', { before: setPolicy({ latestVersion: '99.0.0' }) });
  const notice = 'Hay una versión nueva';
  // Tests have no real layout, so the notice's height is reported by hand.
  await fireEvent(await screen.findByText(notice), 'layout', { nativeEvent: { layout: { height: 300 } } });
  await act(async () => toast.success('Guardado'));
  // Climbs from the text to the nearest ancestor whose style sets `bottom`.
  const bottomOf = (part: NonNullable<typeof screen.root>): number =>
    StyleSheet.flatten(part.props.style)?.bottom ?? bottomOf(part.parent!);
  expect(bottomOf(screen.getByText('Guardado'))).toBeGreaterThan(300);

  await fireEvent.press(screen.getByText('Más tarde'));
  await comeBack(23);
  expect(screen.queryByText(notice)).toBeNull();
  // 25 hours after putting off, not 48, as the clock was restored in between.
  await comeBack(25);
  await screen.findByText(notice);
});
