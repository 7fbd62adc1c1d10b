/*
 * Operates the smart home screens as an administrator and as a guard, and compares what the page
 * shows with what the server has stored. The tests share one app whose clock is set to a fixed
 * evening, and `device` looks directly into its store. The first test disconnects the device cloud
 * and connects it again, so the second works with the devices found by that connection.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { deviceTable } from '../../server/domains/smartHome/devices';
import { startApp } from './app';
import { answer, button } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
// In the evening, when no programme switches anything.
before(async () => void (app = await startApp({ clock: '2027-03-08T22:00:00-05:00' })));
after(() => app.close());

/**
 * Reads the record from the server's table, past the page. The `!` promises that the id exists;
 * with an unknown one, the property access that follows would throw.
 */
const device = (id: string) => app.server.store.table(deviceTable).get(id)!;

test('the administration links the device cloud anew and sets an air conditioner', async () => {
  const admin = await app.open({ as: 'admin', path: '/hogar' });
  await button(admin, 'Ajustes de hogar inteligente').click();
  // Disconnecting takes two answers with the same label, one after the other.
  await answer(admin, 'Desconectar');
  await answer(admin, 'Desconectar');
  await admin.getByText('Cuenta desconectada').waitFor();
  await button(admin, 'Configurar').click();
  await admin.getByLabel(/^Client ID/).fill('p4k9wdx72m');
  await admin.goBack(); // to look something up: what was typed stays
  await button(admin, 'Configurar').click();
  assert.equal(await admin.getByLabel(/^Client ID/).inputValue(), 'p4k9wdx72m');
  await admin.getByLabel('Client Secret, obligatorio', { exact: true }).fill('7c2f8a11e0');
  await admin.getByRole('tab', { name: 'Europa' }).click();
  // Pressed twice on purpose: a second press must not disturb the connection that is being made.
  await button(admin, 'Conectar').dblclick();
  await admin.getByText(/^\d+ dispositivos encontrados$/).waitFor();

  await button(admin, /^Aire: Sala de yoga/).click();
  await button(admin, 'Encender').first().click();
  await admin.getByRole('radio', { name: 'Seco' }).click();
  await admin.getByRole('radio', { name: 'Alto' }).click();
  await button(admin, 'Bajar temperatura').click();
  await admin.getByLabel('Temperatura: 23 °C').waitFor();
  // Each control above accounts for one value: Encender for power 1, Seco for mode 4, Alto for
  // wind 3, and one step down for temp 23. deepEqual also rejects any further field.
  assert.deepEqual(device('ac-yoga').ac, { power: 1, mode: 4, temp: 23, wind: 3 });
});

test('a guard switches lights from the grid, dims one, reads a sensor and sees what is offline', async () => {
  const { server } = app;
  const guard = await app.open({ as: 'guard' });
  await button(guard, /Hogar inteligente/).click();
  await guard.getByRole('switch', { name: 'Encender o apagar Luces de la piscina' }).click();
  await button(guard, 'Luces de la piscina, Interruptor, Encendido').waitFor();
  // The space bar goes to whatever has the focus. The switch must therefore be enabled again and
  // still focused after its first command, or the key press would miss it.
  await guard.locator('input[aria-label$=piscina]:focus:enabled').waitFor();
  await guard.keyboard.press('Space');
  await button(guard, 'Luces de la piscina, Interruptor, Apagado').waitFor();
  await button(guard, 'Luces de la rampa, Interruptor, Sin conexión').waitFor();

  await button(guard, /^Luz del lobby/).click();
  const brightness = guard.getByRole('slider', { name: 'Brillo' });
  // Refuses one command only. End moves the slider to its maximum, and after the refusal it has to
  // return to 600, the value before. The Home key below is then accepted: the page shows 1% and
  // the store holds 10.
  server.faults.set({ mode: 'error', path: '/smart-home/devices/luz-lobby/command', times: 1 });
  await brightness.press('End');
  await guard.getByText('No se pudo enviar el comando').waitFor();
  assert.equal(await brightness.inputValue(), '600');
  await brightness.press('Home');
  await guard.getByText('1%', { exact: true }).waitFor();
  assert.equal(device('luz-lobby').status.bright_value_v2, 10);
  // The slider keeps the focus.
  await guard.keyboard.press('ArrowRight');
  await guard.getByText('2%', { exact: true }).waitFor();

  await guard.goBack();
  await button(guard, 'Sala de yoga, Sensor').click();
  // Accepts readings from 20.0 to 29.9, since the sensor's exact value is not what matters here.
  await guard.getByLabel(/^Temperatura: 2\d\.\d°C$/).waitFor();
});
