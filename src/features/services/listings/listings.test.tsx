import { AppState, Linking } from 'react-native';
import { act, screen } from '@testing-library/react-native';
import { gone, openScreen, press } from '../../../../tests/openScreen';

test('an owner always gets at the address that activates the account, until it is active', async () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  const server = await openScreen('BrokerMyListings', { as: 'owner' });
  await screen.findByText('Activa');
  await press(/^Torre A/);
  await screen.findByText('Generar un enlace nuevo');

  // The former address is dead, though the app never hears of the new one.
  server.faults.set({ mode: 'lost', path: '/broker', times: 1 });
  await press('Generar un enlace nuevo');
  await screen.findByText('Generamos un enlace nuevo.');
  await press('Activar mi cuenta');
  const page = open.mock.lastCall![0];
  expect(await server.as().post(page)).toContain('Tu cuenta está activa');

  const listening = jest.mocked(AppState.addEventListener).mock.calls;
  await act(() => listening.forEach(([event, tell]) => event === 'change' && tell('active')));
  await gone(() => screen.queryByText('Activa tu cuenta en Telqa Broker'));
});
