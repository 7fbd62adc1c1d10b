/*
 * Drives the climate screens as a user would and compares what they show with what the test server
 * has stored. Each test opens a screen with `openScreen`, as a resident or an admin and at the
 * same fixed evening time, then presses and types by visible or spoken names. Server faults are
 * set just before the press they are meant for, and the tables are read afterwards to see whether
 * an order was carried out.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { deviceTable } from '../../../../server/domains/smartHome/devices';
import { programmeTable } from '../../../../server/domains/smartHome/programmes';
import { afterDoubleTap, begin, gone, openScreen, press } from '../../../../tests/openScreen';
import { navigationRef } from '@/navigation/ref';

// In the evening no demo booking is under way.
const clock = '2027-03-08T22:00:00-05:00';
/**
 * Waits for the field first, since it may appear only after an earlier press has been answered.
 */
const type = async (label: string, text: string) => fireEvent.changeText(await screen.findByLabelText(label), text);

test('a neighbour switches the air on for a while, makes it cooler and stops it', async () => {
  const server = await openScreen('FreeRun', { as: 'resident', clock });
  // A function, not a value: each call looks the run up again, so that it shows what the latest
  // order left behind.
  const run = () => server.store.table(programmeTable).get('ac-yoga')!.run;
  await fireEvent.press(await screen.findByText('Sala de yoga'));
  await fireEvent.press(await screen.findByRole('radio', { name: '30 min' }));
  await type('Temperatura (°C)', '31');
  await press('Encender');
  await screen.findByText('La temperatura va de 16 a 30 °C');
  // 31 is above the limit of 30, and the message alone wouldn't prove that no run was started.
  expect(run()).toBeUndefined();

  await type('Temperatura (°C)', '22,5');
  await afterDoubleTap();
  // One answer gets lost, yet the screen has to show the run and the server has to hold it.
  // `runCalls` handles this by reading the record again: a run counts as started if it is the
  // user's own and has the temperature that was asked for.
  server.faults.set({ mode: 'lost', path: '/free-run', times: 1 });
  await press('Encender');
  await screen.findByText(/^Encendido por un rato a 22,5 °C/);
  expect(run()).toMatchObject({ minutes: 30, targetTemp: 22.5 });

  expect(screen.getByRole('button', { name: 'Cambiar temperatura' })).toBeDisabled();
  // Temperatures are compared as numbers: '22.50' is the 22.5 that is already running, so there is
  // still nothing to change.
  await type('Temperatura (°C)', '22.50');
  expect(screen.getByRole('button', { name: 'Cambiar temperatura' })).toBeDisabled();
  await type('Temperatura (°C)', '20');
  await press('Cambiar temperatura');
  await screen.findByText(/^Encendido por un rato a 20 °C/);

  await afterDoubleTap();
  await press('Detener y apagar');
  await screen.findByRole('button', { name: 'Encender' });
  expect(run()).toBeUndefined();
});

test('what an air conditioner answers after its page was left names the area', async () => {
  const server = await openScreen('FreeRun', { as: 'resident', clock });
  // The order of steps matters. The fault is set before the press, so the call is still held when
  // the page is left. `answer` can then change what the server will find, and lifting the fault
  // lets the call finish with the page gone.
  const orderAndLeave = async (order: string, answer: () => void = () => {}) => {
    await act(() => navigationRef.navigate('FreeRun'));
    await fireEvent.press(await screen.findByText('Sala de yoga'));
    await screen.findByRole('button', { name: order });
    server.faults.set({ mode: 'held', path: '/smart-home/free-run/' });
    await begin(order);
    await act(() => navigationRef.goBack());
    answer();
    server.faults.set({ mode: 'none' });
  };
  await orderAndLeave('Encender');
  await screen.findByText(/^Sala de yoga: Aire encendido hasta las/);
  await orderAndLeave('Detener y apagar');
  await screen.findByText('Sala de yoga: Listo: se detuvo el encendido por un rato');
  // The device goes offline while the order is held, so the order fails after the page was left.
  // The error must name the area just as a success does.
  await orderAndLeave('Encender', () => void (server.store.table(deviceTable).get('ac-yoga')!.online = false));
  await screen.findByText('Sala de yoga: El dispositivo está sin conexión.');
});

test('another neighbour’s run can only be looked at', async () => {
  await openScreen('FreeRun', {
    as: 'resident',
    clock,
    // The run is started before the screen opens and by someone else, so the resident finds it
    // already under way.
    before: (server) => server.as('neighbor').post('/smart-home/free-run/ac-yoga', { minutes: 60, targetTemp: 21 }),
  });
  await fireEvent.press(await screen.findByText('Sala de yoga'));
  await screen.findByText('Lo encendió otro vecino: se apaga solo a esa hora.');
  expect(screen.queryByRole('button', { name: 'Detener y apagar' })).toBeNull();
});

test('air conditioners of one area are told apart by their own names', async () => {
  await openScreen('FreeRun', {
    as: 'resident',
    clock,
    before: ({ store }) => {
      const programmes = store.table(programmeTable);
      // With the same config both devices are linked to the same areas. Named by area they would
      // look alike, so the device's own name has to appear.
      programmes.get('ac-salon')!.config = programmes.get('ac-yoga')!.config;
    },
  });
  await screen.findByText('Aire: Salón');
});

test('the programme: without areas it follows no bookings, and a slot needs its days', async () => {
  const server = await openScreen('AcProgram', { as: 'admin', clock, params: { deviceId: 'ac-yoga' } });
  const config = () => server.store.table(programmeTable).get('ac-yoga')!.config;
  await fireEvent.press(await screen.findByRole('checkbox', { name: 'Sala de yoga' }));
  await screen.findByText('Asocia el aire a un área para encenderlo con sus reservas.');
  await fireEvent.press(screen.getByRole('checkbox', { name: 'Sala de reuniones' }));
  await gone(() => screen.queryByText('Asocia el aire a un área para encenderlo con sus reservas.'));
  // Linking another area doesn't switch the bookings on again: their fields stay hidden, and
  // `enabled` is still false in what is saved at the end.
  expect(screen.queryByLabelText('Minutos antes')).toBeNull();

  await fireEvent(screen.getByLabelText('Mantener por horario'), 'valueChange', true);
  // The slot starts with Monday to Friday, so each press takes one day away until none is left and
  // `isSlot` fails.
  for (const day of ['Lunes', 'Martes', 'Miércoles', 'Jueves', 'Viernes']) {
    await fireEvent.press(await screen.findByRole('checkbox', { name: day }));
  }
  await press('Guardar programación');
  await screen.findByText(/^Cada franja necesita al menos un día/);
  expect(config().scheduleEnabled).toBe(false);
  // Slots have to be valid even while the schedule is off, so switching it must not make the
  // message go away.
  for (const on of [false, true]) {
    await fireEvent(screen.getByLabelText('Mantener por horario'), 'valueChange', on);
    screen.getByText(/^Cada franja necesita al menos un día/); // also when the slots are opened to look for it
  }

  await fireEvent.press(screen.getByRole('checkbox', { name: 'Domingo' }));
  await gone(() => screen.queryByText(/^Cada franja necesita al menos un día/));
  await press('Guardar programación');
  await waitFor(() => expect(config().scheduleEnabled).toBe(true));
  // Sunday is stored as the number 0, and the slot's 24 stays apart from the programme's own 23.
  expect(config()).toMatchObject({
    enabled: false,
    targetTemp: 23,
    schedules: [{ days: [0], start: '08:00', end: '18:00', targetTemp: 24 }],
  });
});
