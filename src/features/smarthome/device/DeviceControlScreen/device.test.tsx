/*
 * Drives the device screen against a test server and checks its pure helpers without one. The
 * screen tests share a fixed clock and one air conditioner, and they read or change its record in
 * the server's store directly, which the screen learns of only through a request. That gap is what
 * lets them provoke refusals: the store goes offline while the buttons on screen are still
 * enabled.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { deviceTable } from '../../../../../server/domains/smartHome/devices';
import { gone, openScreen, press } from '../../../../../tests/openScreen';
import { textsOf } from '../../../../../tests/texts';
import { navigationRef } from '@/navigation/ref';
import { isAcDevice } from '../../devices';
import { brightnessOf, sensorReadings, technicalRows } from './readings';

// In the evening, when no programme switches it.
const clock = '2027-03-08T22:00:00-05:00';
const YOGA = { deviceId: 'ac-yoga', deviceName: 'Aire: Sala de yoga' };

test('the administration sets an air conditioner step by step, and hears why it refuses', async () => {
  const { store } = await openScreen('DeviceControl', {
    as: 'admin',
    clock,
    params: YOGA,
    // One degree above the lowest setting that the test reaches, so a single step down arrives at
    // 16 and the button locks.
    before: (server) => void (server.store.table(deviceTable).get('ac-yoga')!.ac!.temp = 17),
  });
  const device = store.table(deviceTable).get('ac-yoga')!;
  await screen.findByText('Apagado');
  await screen.findByText('Ningún programa en curso');
  // While the device is off, its mode is not offered.
  expect(screen.queryByText('Modo')).toBeNull();
  // The second "Encender" belongs to the card for a timed run.
  await fireEvent.press((await screen.findAllByRole('button', { name: 'Encender' }))[0]);
  await screen.findByText('Modo');
  await screen.findByText(/^Ahora: aire en 17 °C/);
  await press('Bajar temperatura');
  await screen.findByLabelText('Temperatura: 16 °C');
  expect(screen.getByRole('button', { name: 'Bajar temperatura' })).toBeDisabled();
  // Lowering the temperature leaves mode and fan as they were, as the command carries the changed
  // setting alone.
  expect(device.ac).toEqual({ power: 1, mode: 0, temp: 16, wind: 0 });

  // Changed behind the screen's back: the button can still be pressed, and the server refuses.
  device.online = false;
  await press('Subir temperatura');
  await screen.findByText('El dispositivo está sin conexión.');
  // The step to 17 was never confirmed, so 16 stays.
  screen.getByLabelText('Temperatura: 16 °C');
  await screen.findByText(/^El dispositivo está sin conexión. Revisa/);
  // The refusal caused a quiet reload, which brought the offline state and with it the locked
  // controls.
  expect(screen.getByRole('button', { name: 'Apagar' })).toBeDisabled();

  device.online = true;
  await press('Actualizar estado');
  await gone(() => screen.queryByText(/^El dispositivo está sin conexión. Revisa/));
  expect(screen.getByRole('button', { name: 'Apagar' })).toBeEnabled();
});

test('a refusal that comes after the page was left names the device', async () => {
  const server = await openScreen('DeviceControl', { as: 'admin', clock, params: YOGA });
  // Keeps the command unanswered until the fault is lifted, so that the page can be left in
  // between.
  server.faults.set({ mode: 'held', path: '/smart-home/ac/ac-yoga/command' });
  await screen.findByText('Encender por un rato');
  void fireEvent.press(screen.getAllByRole('button', { name: 'Encender' })[0]);
  await screen.findByLabelText('Enviando…');
  // The answer must come after this step, or the message would belong to a page still in view.
  await act(() => navigationRef.goBack());
  server.store.table(deviceTable).get('ac-yoga')!.online = false;
  server.faults.set({ mode: 'none' });
  await screen.findByText('Aire: Sala de yoga: El dispositivo está sin conexión.');
});

test('a run for a while shows in how the air conditioner is set', async () => {
  await openScreen('DeviceControl', { as: 'admin', clock, params: YOGA });
  await screen.findByText('Encender por un rato');
  // The second button starts the timed run. Its 23 °C can't be the fallback, which is 24, so the
  // settings were read again.
  await fireEvent.press(screen.getAllByRole('button', { name: 'Encender' })[1]);
  await screen.findByLabelText('Temperatura: 23 °C');
});

/**
 * Functions, because each look must query the screen as it is at that moment.
 */
const SEEN = {
  block: () => screen.queryByText('Ventilador'),
  programme: () => screen.queryByText('Programa y estado'),
  run: () => screen.queryByText('Encender por un rato'),
  details: () => screen.queryByText('Detalles técnicos'),
};
test.each([
  ['admin', ['block', 'programme', 'run']],
  ['guard', ['run']],
  ['operator', ['block', 'details']],
] as const)('of an air conditioner that is on, %s sees: %j', async (as, seen) => {
  await openScreen('DeviceControl', {
    as,
    clock,
    params: YOGA,
    before: ({ store }) => void (store.table(deviceTable).get('ac-yoga')!.ac!.power = 1),
  });
  const all = Object.keys(SEEN) as (keyof typeof SEEN)[];
  // Compares the whole list in the key order of `SEEN`, so a part too many fails as well as a
  // missing one.
  await waitFor(() => expect(all.filter((part) => SEEN[part]())).toEqual(seen));
});

test('readings are told as the device means them', () => {
  const t = textsOf('smarthome');
  const values = (status: Record<string, unknown>) => sensorReadings(status, t).map(({ value }) => value);
  expect(values({ va_temperature: 235, va_humidity: 61 })).toEqual(['23.5°C', '61%']);
  // The limit is exclusive: 100 is taken as whole degrees. Zero is a reading, null is none.
  expect([100, 23, 0, null].flatMap((va_temperature) => values({ va_temperature }))).toEqual([
    '100.0°C',
    '23.0°C',
    '0.0°C',
    '--°C',
  ]);
  // The newer code wins by being present, even with null, which counts as 0.
  expect(brightnessOf({ bright_value: 20, bright_value_v2: null })).toEqual({ code: 'bright_value_v2', value: 0 });

  const device = (category: string, categoryName: string) => ({
    id: '',
    name: '',
    online: true,
    category,
    categoryName,
  });
  expect(isAcDevice(device('x', 'Aire acondicionado'))).toBe(true);
  // The name is matched with its capital, and `kt` is not among the air conditioner categories.
  expect([device('kt', 'Clima'), device('x', 'aire')].some(isAcDevice)).toBe(false);

  const status = { switch: true, temp_set: 245, cur_power: 385, temp_unit: 'c' };
  // 245 becomes 24.5°C, while 385 stays because its code lacks "temp", and "c" because it is text.
  // The unknown mode 9 is shown as its number.
  expect(technicalRows(status, { power: 0, mode: 9, temp: 24, wind: 0 }, t).map(([, value]) => value)).toEqual(
    ['Encendido', '24.5°C', '385', 'c'].concat('Apagado', '24°C', '9'),
  );
});
