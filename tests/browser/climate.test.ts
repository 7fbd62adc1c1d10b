/*
 * Drives the yoga room's air conditioning through a browser: the programme the administration
 * sets, a short run that a resident starts, and the level chosen with a booking. The three tests
 * share one app, whose clock starts on a Monday evening, and one device, `ac-yoga`, whose state
 * carries over from test to test. They act in the page, then check what the page says or what the
 * server's store holds. The store also serves to put a booking in place that no page made.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { reservationTable } from '../../server/domains/reservations';
import { deviceTable } from '../../server/domains/smartHome/devices';
import { programmeTable } from '../../server/domains/smartHome/programmes';
import { DOUBLE_TAP } from '@/kit/useDoubleTapGuard';
import { startApp } from './app';
import { button } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
// In the evening no demo booking is under way.
before(async () => void (app = await startApp({ clock: '2027-03-08T21:30:00-05:00' })));
after(() => app.close());

const yoga = () => app.server.store.table(programmeTable).get('ac-yoga')!;

/** Replaces the temperature. A press on the field selects it; some people delete it before they type. */
async function typeTemp(page: Page, temp: string, { deleteFirst = false } = {}) {
  // Turned into text, the selection is empty, and so falsy, while nothing is selected; the wait
  // ends once there is text that the next key would replace.
  const isSelected = () => page.waitForFunction(() => `${getSelection()}`);
  await page.getByLabel('Temperatura (°C)').click();
  await isSelected();
  if (deleteFirst) {
    await page.keyboard.press('Backspace');
    // With the field emptied, typing waits until text is selected there again, so that the new
    // number replaces it and isn't added to it.
    await isSelected();
  }
  await page.keyboard.type(temp);
}

test('the administration sets the yoga room’s air, and the area’s page shows it', async () => {
  const page = await app.open({ as: 'admin', path: '/areas' });
  await button(page, 'Editar Sala de yoga').click();
  await button(page, /^Aire acondicionado/).click();
  await button(page, /^Programación: .*yoga/).click();
  await typeTemp(page, '22');
  await page.getByLabel('Minutos antes', { exact: true }).fill('20');
  await page.getByRole('switch', { name: 'Mantener por horario' }).click();
  // Saturday is the only day clicked, so days 1 to 5 must be ticked beforehand for the saved slot
  // to hold 1 to 6.
  await page.getByRole('checkbox', { name: 'Sábado' }).click();
  app.server.faults.set({ mode: 'lost', path: '/smart-home/climate', times: 1, after: 1 }); // the form reads it first
  await button(page, 'Guardar programación').dblclick();
  await page.getByText(/enciende 20 min antes de cada reserva a 22 °C\s· horario con 1 franja/).waitFor();
  assert.deepEqual(yoga().config.schedules?.[0].days, [1, 2, 3, 4, 5, 6]);
});

test('a resident switches the air on for a while; whoever has booked the area takes over', async () => {
  const page = await app.open({ as: 'resident', path: '/' });
  await button(page, /Hogar inteligente/).click();
  await button(page, /^Sala de yoga.*Apagado/).click();
  await page.getByRole('radio', { name: '30 min' }).click();
  await typeTemp(page, '18', { deleteFirst: true });
  await button(page, 'Encender').dblclick();
  await page.getByText(/^Encendido por un rato a 18 °C/).waitFor();
  assert.equal(yoga().run?.minutes, 30);

  await typeTemp(page, '21,5');
  await button(page, 'Cambiar temperatura').click();
  await page.getByText(/^Encendido por un rato a 21,5 °C/).waitFor();

  const [spaceId] = yoga().config.spaceIds;
  const { clock, store, people, units, building } = app.server;
  // Written straight into the store: another person's booking that starts now and lasts 3,600,000
  // ms, one hour, so the resident's press on stop has to be refused.
  store.table(reservationTable).add({
    spaceId,
    propertyId: building._id,
    userId: people.neighbor._id,
    unitId: units['A-5A']._id,
    startTime: clock.iso(),
    endTime: clock.iso(3_600_000),
    status: 'ACTIVE',
  });
  await page.waitForTimeout(DOUBLE_TAP); // sooner, it counts as meant for the button that started it
  await button(page, 'Detener y apagar').click();
  await page.getByText('El área está reservada ahora: el aire lo maneja la reserva.').waitFor();
  await button(page, /^Sala de yoga.*Reservada ahora/).waitFor();
});

test('whoever books the area chooses how cold it is, also while they are there', async () => {
  const { clock, store } = app.server;
  const air = () => store.table(deviceTable).get('ac-yoga')?.ac;
  const page = await app.open({ as: 'resident', path: '/reservas/nueva' });
  await page.getByRole('radio', { name: 'Sala de yoga' }).click();
  await page.getByLabel(/^Fecha de la reserva/).fill(clock.day(1));
  await button(page, /^08:00 p.*Libre$/).click();
  await page.getByText('Muy frío').click();
  await button(page, 'Confirmar reserva').click();
  await button(page, 'Ver mis reservas').click();

  // Ten minutes into the booking made above for tomorrow at eight.
  await app.itIs(clock.at(1, '20:10'));
  // The level is relative to the programme: with a target of 22, `Muy frío` has to run the device
  // at 20.
  assert.deepEqual([air()?.power, air()?.temp], [1, yoga().config.targetTemp - 2]);
  await button(page, /^Sala de yoga.*08:00 p/).click();
  await page.getByRole('tab', { name: 'Apagado' }).click();
  await page.getByText('Aire actualizado').waitFor();
  assert.equal(air()?.power, 0);
});
