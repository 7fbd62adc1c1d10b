/*
 * Takes the directory of services and the gym through whole stories, from publishing an entry to
 * finding, reporting or following it as somebody else. Pages of several roles stay open side by
 * side on one shared server, and the store is filled or changed directly where the interface would
 * be too slow or its result not fixed. The gym has two clocks, the server's for making routines
 * and each browser's for polling and countdowns, and they are moved separately. Lost responses and
 * double presses are mixed in, so saving must come out once.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Locator } from 'playwright-core';
import { drawing } from '../../server/demo';
import { routineTable } from '../../server/domains/gym';
import { serviceTable } from '../../server/domains/serviceCatalog';
import { startApp } from './app';
import { button, chooseFiles } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * Returns all records of that exact name, so a duplicate shows up as a second element instead of
 * going unnoticed.
 */
const servicesCalled = (wanted: string) => app.server.store.table(serviceTable).where(({ name }) => name === wanted);

/** Presses what opens the file chooser, and picks photos of these names. */
async function choose(opener: Locator, ...names: string[]) {
  // One picture is drawn in memory and used for all the files; they differ in name alone.
  const buffer = drawing([60, 90, 150], [{ at: [1, 1.5, 3, 1.5], reach: 0.4, colour: [240, 200, 90] }]);
  await chooseFiles(opener, ...names.map((name) => ({ name, mimeType: 'image/png', buffer })));
}

test('a neighbour is found among hundreds, posts, is reported and put right; a promotion is seen everywhere', async () => {
  const { server } = app;
  const { building, people } = server;
  // Every thirtieth is a plumber, 30, 60 and so on up to 300, which makes 10 of them among 290
  // cleaners. The phone numbers run from 6000-1001 to 6000-1300.
  for (let number = 1; number <= 300; number++) {
    server.store.table(serviceTable).add({
      name: `Servicio ${number}`,
      category: number % 30 ? 'LIMPIEZA' : 'PLOMERIA',
      phone: `6000-${1000 + number}`,
      propertyId: building._id,
      createdBy: people.admin._id,
      status: 'ACTIVE',
      reports: [],
    });
  }
  const neighbor = await app.open({ as: 'neighbor', path: '/' });
  await button(neighbor, 'Servicios').click();
  await neighbor
    .getByText(/^Servicio \d+$/)
    .first()
    .waitFor();
  await neighbor.getByRole('tab', { name: 'Plomería', exact: true }).click();
  await neighbor.getByText('Plomería Vega').click();
  // Opening a window is replaced by noting its address, so no page leaves for WhatsApp and the
  // address can be compared. The text is evaluated in the browser, where the list has to be global
  // to be read by a later call.
  await neighbor.evaluate(`globalThis.led = []; window.open = (address) => void led.push(address)`);
  await button(neighbor, 'WhatsApp').click();
  assert.deepEqual(await neighbor.evaluate('led'), ['https://wa.me/50767182205']);
  await neighbor.goBack();
  // Asks for the tab as selected: coming back from a service must keep the chosen category and not
  // start again with all of them.
  await neighbor.getByRole('tab', { name: 'Plomería', exact: true, selected: true }).waitFor();

  const resident = await app.open({ as: 'resident', path: '/servicios' });
  await resident
    .getByText(/^Servicio \d+$/)
    .first()
    .waitFor();
  await button(resident, 'Publicar servicio').click();
  // Typed with blanks around it. The lookup further down asks for the exact name without them, so
  // it succeeds only if they were removed before saving.
  await resident.getByLabel(/^Nombre/).fill('  Costura Ríos ');
  await button(resident, /^Tipo de servicio/).click();
  await resident.getByRole('radio', { name: 'Otro' }).click();
  await resident.getByLabel('Especificar').fill('Costurera');
  await resident.getByLabel(/^Teléfono/).fill('6123-4567');
  await choose(button(resident, 'Agregar imagen'), 'costura.png');
  await button(resident, 'Quitar imagen').waitFor();
  // The server has saved it, but its response gets lost; she presses twice as well.
  server.faults.set({ mode: 'lost', path: '/service-catalog', after: 1, times: 1 });
  await button(resident, 'Publicar').dblclick();
  await resident.getByText('Tu servicio se publicó').waitFor();
  await resident.getByText('Costurera').waitFor();
  const [service, ...more] = servicesCalled('Costura Ríos');
  // No second record in spite of the lost response and the double press, and the image was stored
  // with the first.
  assert.deepEqual([more, !!service.image], [[], true]);

  await neighbor.getByRole('tab', { name: 'Todas' }).click();
  await neighbor.getByText('Costura Ríos').click();
  await button(neighbor, 'Reportar servicio').click();
  await neighbor.getByLabel('Motivo (opcional)').fill('Nadie contesta');
  server.faults.set({ mode: 'lost', path: `/service-catalog/${service._id}/report`, times: 1 });
  // The report takes effect although its response is lost, and the neighbour must still be told of
  // success.
  await button(neighbor, 'Reportar').last().click();
  await neighbor.getByText('Servicio reportado. Quedó suspendido para revisión.').waitFor();
  // Another service is awaited first, so the list is known to be there when the reported one is
  // missing from it.
  await neighbor.getByText('Fibra Istmo').waitFor();
  await neighbor.getByText('Costura Ríos').waitFor({ state: 'detached' });

  const admin = await app.open({ as: 'admin', path: '/servicios' });
  await admin.getByRole('tab', { name: 'Suspendidos' }).click();
  await admin.getByText('Costura Ríos').click();
  await admin.getByText('• Nadie contesta').waitFor();
  await button(admin, 'Reactivar').click();
  await admin.getByText('Servicio reactivado').waitFor();
  // The neighbour's list was loaded while the service was suspended; loading it again must bring
  // the service back.
  await button(neighbor, 'Recargar').click();
  await neighbor.getByText('Costura Ríos').waitFor();

  const operator = await app.open({ as: 'operator', path: '/servicios' });
  await button(operator, 'Publicar servicio').click();
  await operator.getByLabel(/^Nombre/).fill('Cine de barrio');
  await button(operator, /^Tipo de servicio/).click();
  await operator.getByRole('radio', { name: 'Comida' }).click();
  await operator.getByRole('textbox', { name: /^Teléfono/ }).fill('800-1234');
  await operator.getByRole('switch', { name: /^Servicio promocional/ }).click();
  await button(operator, /^Se muestra hasta/).click();
  await operator.getByRole('radio', { name: '3 meses' }).click();
  await button(operator, 'Publicar').click();
  await operator.getByText('Cine de barrio').waitFor();
  // Switches this person to the second building before the page opens. The promotion has to appear
  // there, and the ordinary service of the first building must not.
  await server.as('twohomes').post('/auth/switch-property', { propertyId: server.second._id });
  const elsewhere = await app.open({ as: 'twohomes', path: '/servicios' });
  await elsewhere.getByText('Cine de barrio').waitFor();
  assert.equal(await elsewhere.getByText('Costura Ríos').count(), 0);
});

test('routines are made from the machines, published, and followed through holds and rests', async () => {
  const { server } = app;
  const admin = await app.open({ as: 'admin', path: '/' });
  // Timers are controlled only when the page creates them after the clock is installed, hence the
  // reload.
  await admin.clock.install();
  await admin.reload();
  await button(admin, 'Gimnasio').click();
  await choose(button(admin, 'Agregar fotos'), 'remo nuevo.png', 'IMG_20.png');
  await button(admin, 'Detectar con IA').first().click();
  // The first machine is named by the detection and the second by hand, and both must be saved
  // together.
  await admin.locator('[value="Remo"]').waitFor();
  await admin.getByLabel('Nombre de la máquina de la foto 2').fill('Pesa rusa');
  await button(admin, 'Guardar equipos').dblclick();
  await admin.getByText('2 equipos guardados').waitFor();
  await admin.getByText('Remo', { exact: true }).waitFor();

  await admin.getByRole('tab', { name: 'Rutinas' }).click();
  await button(admin, 'Generar rutinas con IA').dblclick();
  await admin.getByText(/^Generando rutinas… 0 de 15 listas/).waitFor();
  // Both clocks have to move: a minute on the server lets the routines get finished, and ten
  // seconds in the browser make the page ask for them.
  server.clock.move(60_000);
  await admin.clock.fastForward(10_000);
  await admin.getByText('Las rutinas nuevas están listas para revisar.').waitFor();
  await button(admin, 'Ver rutina Buen aire').click();
  await admin.getByText(/^\d\. Remo$/).waitFor(); // the new routine uses the new machine
  await admin.goBack();
  const resident = await app.open({ as: 'resident', path: '/gimnasio' });
  await resident.getByText('Primeros pasos').first().waitFor();
  // A new routine is a draft until it is published. This is checked after one of the published
  // routines has appeared on the resident's page.
  assert.equal(await resident.getByText('Buen aire').count(), 0);
  const draft = server.store.table(routineTable).find(({ title }) => title === 'Buen aire')!;
  // Replaces the generated steps with known ones, so the times below can be worked out: two holds
  // of 20 seconds with 30 seconds of rest, then 12 repetitions.
  draft.steps = [
    { name: 'Remo', segundosHold: 20, restSec: 30, sets: 2 },
    { name: 'Sentadilla', reps: 12 },
  ];
  // Climbs from the title to its nearest ancestor that contains a button, which is the routine's
  // own card. A plain search for the button could hit another routine's.
  await admin
    .getByText('Buen aire')
    .locator('xpath=ancestor::*[.//*[@role="button"]][1]')
    .getByRole('button', { name: 'Publicar' })
    .click();
  await admin.getByText('Rutina publicada').waitFor();
  // The next time, the server takes longer than the page waits.
  server.faults.set({ mode: 'error', path: '/gym/routines', after: 1 });
  await button(admin, 'Generar rutinas con IA').click();
  await admin.getByText(/^Generando rutinas/).waitFor();
  // Jumps 16 minutes ahead while the server reports errors. The page has to stop waiting, say so,
  // and free the button again.
  await admin.clock.fastForward(16 * 60_000);
  await admin.getByText(/^La generación sigue en curso/).waitFor();
  assert.ok(await button(admin, 'Generar rutinas con IA').isEnabled());
  server.faults.set({ mode: 'none' });

  await resident.clock.install();
  await resident.reload();
  await button(resident, /^Buen aire/).click();
  await button(resident, 'Empezar').click();
  await resident.getByRole('alertdialog', { name: 'Antes de empezar' }).getByText('Entiendo y acepto').click();
  await button(resident, 'Iniciar (20s)').click();
  // Accepts 10 to 19, so at least one of the 20 seconds has passed and the countdown is really
  // running.
  await resident.getByLabel(/^Quedan 1\d segundos/).waitFor();
  await button(resident, 'Pausar').click();
  await resident.getByText('En pausa').waitFor();
  // A minute passes during the pause. If it counted, the hold would be over and there would be
  // nothing to resume.
  await resident.clock.fastForward(60_000);
  await button(resident, 'Reanudar').click();
  // The screen goes dark until the hold is over, and part of the rest as well.
  await resident.clock.fastForward(25_000);
  await resident.getByRole('heading', { name: 'Descanso' }).waitFor();
  const shown = await resident.getByRole('timer').textContent();
  // Less than 20 seconds of the hold were left, so of the 25 that passed more than 5 belong to the
  // rest, and of its 30 seconds fewer than 25 remain. A rest that began only when the page woke up
  // would still show about 30. The jump fires a due timer at most once, so counting ticks wouldn't
  // get there.
  assert.ok(parseInt(shown!, 10) < 26, `${shown} left`);
  await resident.goBack();
  await resident.getByRole('alertdialog').getByText('Seguir entrenando').click();
  const press = async (name: string) => {
    await resident.clock.fastForward(500); // two presses in a row would be one double tap
    await button(resident, name).click();
  };
  await press('Saltar descanso');
  await resident.getByText('Serie 2 de 2').waitFor();
  // Leaves the second hold for the repetitions. Going back from there starts the hold again at its
  // first set, not at the second one that was left.
  await press('Saltar ejercicio');
  await press('Anterior');
  await resident.getByText('Serie 1 de 2').waitFor();
  await press('Saltar ejercicio');
  await press('Terminar rutina');
  await resident.getByText('¡Rutina completada!').waitFor();
  await press('Terminar');
  await button(resident, 'Empezar').click();
  await resident.getByText('Ejercicio 1 de 2').waitFor(); // the disclaimer isn't shown again
});

test('with much larger letters on a small phone, the countdown of a workout stays in sight', async () => {
  const page = await app.open({ as: 'owner', path: '/gimnasio', letters: 1.6, viewport: { width: 360, height: 640 } });
  await button(page, /^Primeros pasos/).click();
  await button(page, 'Empezar').click();
  await page.getByRole('alertdialog').getByText('Entiendo y acepto').click();
  await button(page, /^Iniciar/).click();
  const countdown = await page.getByRole('timer').elementHandle();
  // Looks up what is drawn just inside the lower left corner of the countdown. Something covering
  // it would be found instead, and a point outside the window gives null, so the wait ends only
  // when the countdown is visible down to its lower edge. It compares with the element taken
  // before, so the countdown must stay the same element while it runs.
  await page.waitForFunction((element) => {
    const { x, bottom } = element!.getBoundingClientRect();
    return document.elementFromPoint(x + 2, bottom - 2) === element;
  }, countdown);
  await page.context().close();
});
