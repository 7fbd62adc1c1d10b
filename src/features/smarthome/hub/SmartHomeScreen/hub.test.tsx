/*
 * Tests the device list with its cards and the form that links the cloud, then the small helpers
 * behind them. The screen tests open the page under a role and compare what it shows with the test
 * server's store. Faults on the command path hold, fail or lose an answer, which separates what
 * the switch shows from what the server has done. The helper tests at the end need no screen.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { deviceTable } from '../../../../../server/domains/smartHome/devices';
import { gone, openScreen, press, type } from '../../../../../tests/openScreen';
import { textsOf } from '../../../../../tests/texts';
import type { ClimateAc } from '@/api/smartHome';
import { reloadInSight } from '@/kit/loading/useAsyncData';
import { getMainSwitch, getSwitchCode } from '../../devices';
import { acNote } from './acNote';
import { getDeviceColumns } from './columns';

const COMMAND = '/smart-home/devices/luz-piscina/command';
/**
 * Looked up anew at each use, since an element found earlier may show props from before a render.
 */
const poolLights = () => screen.findByLabelText('Encender o apagar Luces de la piscina');

test('a guard switches lights; a list that comes meanwhile leaves the switch alone, a failure puts it back', async () => {
  const server = await openScreen('SmartHome', { as: 'guard' });
  const isOn = () => server.store.table(deviceTable).get('luz-piscina')!.status.switch_1;
  expect((await poolLights()).props.on).toBe(false);
  expect(screen.queryByRole('button', { name: 'Ajustes de hogar inteligente' })).toBeNull();

  // Holds the command alone; the list can still be fetched while it waits.
  server.faults.set({ mode: 'held', path: COMMAND });
  await fireEvent(await poolLights(), 'valueChange', true);
  // Set up after the press, so that the first load of the list isn't counted.
  const list = jest.spyOn(server.store.table(deviceTable), 'of');
  await act(() => reloadInSight());
  await waitFor(() => expect(list).toHaveBeenCalled());
  // A further request for the list, awaited inside `act`, gives the reloaded list time to reach
  // the screen before the switch is checked.
  await act(async () => void (await server.as('guard').get('/smart-home/devices')));
  // The screen shows the new position while the store still has the old one: the list that arrived
  // says "off" and must not override the pending press.
  expect((await poolLights()).props.on).toBe(true);
  expect(isOn()).toBe(false);
  server.faults.set({ mode: 'none' });
  await waitFor(() => expect(isOn()).toBe(true));
  // Enabled again means that the command is settled; pressing sooner would meet a locked switch.
  await waitFor(async () => expect(await poolLights()).toBeEnabled());

  server.faults.set({ mode: 'error', path: COMMAND, times: 1 });
  await fireEvent(await poolLights(), 'valueChange', false);
  await screen.findByText('No se pudo controlar el dispositivo');
  // Back to on, the position before the failed command.
  expect((await poolLights()).props.on).toBe(true);

  // The answer gets lost, but the lights are off.
  server.faults.set({ mode: 'lost', path: COMMAND, times: 1 });
  await fireEvent(await poolLights(), 'valueChange', false);
  await waitFor(async () => expect(await poolLights()).toBeEnabled());
  // Losing an answer is not a failure of the command: the switch keeps the position that the
  // server took on.
  expect((await poolLights()).props.on).toBe(false);
});

test('a device that is offline says so and has no switch; a card offers its switch to screen readers', async () => {
  const server = await openScreen('SmartHome', { as: 'guard' });
  await screen.findByRole('button', { name: 'Luces de la rampa, Interruptor, Sin conexión' });
  expect(screen.queryByLabelText('Encender o apagar Luces de la rampa')).toBeNull();
  // A lock has no main switch, so its label ends after the category, with no state.
  screen.getByRole('button', { name: 'Cuarto de máquinas, Cerradura' });
  const card = screen.getByRole('button', { name: 'Luz del lobby, Luz, Encendido' });
  // Calls the action directly, as a screen reader would. The lamp was on, so `switch_led` must
  // turn false.
  await fireEvent(card, 'accessibilityAction', { nativeEvent: { actionName: 'toggle' } });
  await waitFor(() =>
    expect(server.store.table(deviceTable).get('luz-lobby')!.status).toMatchObject({ switch_led: false }),
  );
});

test('a neighbour who knows the address sees no device', async () => {
  await openScreen('SmartHome', { as: 'owner' });
  // Waiting for the refusal first matters: before the answer is in, the missing device would prove
  // nothing.
  await screen.findByText('No tienes permiso para ver esta información.');
  expect(screen.queryByText('Cuarto de máquinas')).toBeNull();
});

test('the operator, who belongs to no building, is offered nothing to link', async () => {
  await openScreen('SmartHome', { as: 'operator' });
  await screen.findByText('No tienes permiso para ver esta información.');
  expect(screen.queryByRole('button', { name: 'Configurar' })).toBeNull();
});

test('an operator who was also made administrator of a building reads its devices down to their data points', async () => {
  await openScreen('SmartHome', {
    as: 'operator',
    // Gives the operator's account a building before the screen opens.
    before: ({ as, building, people }) =>
      as('operator').post(`/auth/property/${building._id}/admin`, { ...people.operator, password: 'secreto' }),
  });
  await press(await nameOf('Luz del lobby, Luz, Encendido'));
  await press(await nameOf('Detalles técnicos'));
  // A raw code is on view only after the folded details have been opened.
  screen.getByText('bright_value_v2');
});

test('credentials are asked for together, and what was typed stays until it is taken', async () => {
  const server = await openScreen('SmartHome', {
    as: 'admin',
    // Cuts the link first, as the list would otherwise show devices and not the offer to connect.
    before: (started) => started.as('admin').delete('/smart-home/disconnect'),
  });
  await press(await nameOf('Configurar'));
  // Three blanks must count as nothing typed. The Client ID isn't touched at all, and both
  // messages are expected from one press.
  await type(/^Client Secret/, '   ');
  await press('Conectar');
  await screen.findByText('Ingresa el Client ID');
  screen.getByText('Ingresa el Client Secret');

  await type(/^Client ID/, ' abc123def ');
  await type(/^Client Secret/, 'no es un código');
  await press('Conectar');
  await screen.findByText(/^Tuya no reconoce estas credenciales/);
  await press('Cancelar');
  await press(await nameOf('Configurar'));
  // The spaces are still there: trimming touches what is sent, and the form's state outlives the
  // closed form.
  expect(screen.getByLabelText(/^Client ID/).props.value).toBe(' abc123def ');
  // Only the secret is typed again; the ID kept from before is sent along with it.
  await type(/^Client Secret/, 'f00dcafe');
  await press('Conectar');
  await screen.findByText(`${server.store.table(deviceTable).all().length} dispositivos encontrados`);
  await nameOf('Luz del lobby, Luz, Encendido');
  await gone(() => screen.queryByLabelText(/^Client ID/));
});

/**
 * Waits until the button exists and hands its name on to `press`. It may stand below its users
 * because the test bodies run after the whole module has loaded.
 */
const nameOf = async (name: string) => {
  await screen.findByRole('button', { name });
  return name;
};

test('the main switch is the first that a device has', () => {
  // `switch_led` is listed first here on purpose: the order of preference decides, not the order
  // in the status.
  const status = { switch_led: true, switch_1: false };
  expect([getSwitchCode(status), getMainSwitch(status)]).toEqual(['switch_1', false]);
  // A code that is present with null still makes the device switchable, and it counts as off.
  expect([getSwitchCode({ switch_led: null }), getMainSwitch({ switch_led: null })]).toEqual(['switch_led', false]);
  // With no status there is a code to fall back on, but the state is undefined, not off.
  expect([getSwitchCode(), getMainSwitch()]).toEqual(['switch_1', undefined]);
});

// The widths sit on both sides of each limit. The margins take 32, so 711 leaves 679 and two
// columns, 712 leaves 680 and three, and 1032 leaves 1000 and four.
test.each([
  [390, 2],
  [711, 2],
  [712, 3],
  [1031, 3],
  [1032, 4],
])('in a window %i wide stand %i cards side by side', (width, columns) =>
  expect(getDeviceColumns(width)).toBe(columns),
);

test('a card says why its air conditioner is on, else what it does by itself', () => {
  const t = textsOf('smarthome');
  // The cast allows a record with just the fields that the note needs.
  const ac = { id: 'ac', name: 'Aire', spaces: [], config: { schedules: [] } } as unknown as ClimateAc;
  const note = (state?: ClimateAc['state']) => acNote('ac', [{ ...ac, state }], t);
  // Half past eleven in UTC is 18:30 at five hours behind, hence the 6:30 expected in the text.
  const windowEnd = '2026-03-11T23:30:00Z';
  expect(note({ on: true, windowEnd })).toMatch(/^Encendido por una reserva hasta las .*6:30/);
  expect(note({ on: true, windowEnd, kind: 'manual' })).toMatch(/^Encendido por un rato hasta las/);
  // On, but without an end or a kind, there is no reason to name, so the summary of the empty
  // programme takes over.
  expect(note({ on: true })).toBe('sin programa: se maneja a mano');
  // No climate entry has this id, so the card gets no note.
  expect(acNote('lamp', [ac], t)).toBeUndefined();
});
