/*
 * Runs through the life of a community event in a browser: creating it with a booking,
 * registering, editing and cancelling, and how its title is placed and set. The tests share one
 * app and the demo events in it, and close their browser contexts at the end. Two of them lose an
 * answer on purpose, one through the server's faults and one by intercepting the request in the
 * page, then look in the store to see that a repeated press or a retry left a single result.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { picture } from '../../server/demo';
import { reservationTable } from '../../server/domains/reservations';
import { startApp } from './app';
import { button, chooseFiles } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

const poster = picture(64, 36, (x, y) => [255 * x, 120, 255 * y]);
async function uploadPoster(page: Page) {
  await chooseFiles(button(page, 'Subir mi foto'), { name: 'afiche.png', mimeType: 'image/png', buffer: poster });
  // The button takes a new label once the photo is in; a form sent before that could go without
  // its cover.
  await button(page, 'Mi foto · cambiar').waitFor();
}

test('a resident opens a class from a booking: once, though the answer gets lost, and with its cover', async () => {
  const page = await app.open({ as: 'resident', path: '/eventos' });
  await button(page, 'Crear clase o evento').click();
  await page.getByRole('radio', { name: /^Sala de yoga/ }).click();
  await page.getByLabel('Fecha de la reserva').waitFor();
  await button(page, /Libre$/)
    .last()
    .click();
  await page.getByLabel(/^Descripción del evento/).fill('Spinning con luces');
  await page.getByRole('radio', { name: 'Neón' }).click();
  await page.getByLabel(/^Título en letra manuscrita/).fill('Victory');
  await uploadPoster(page);
  app.server.faults.set({ mode: 'lost', path: '/reservations', times: 1 });
  await button(page, 'Confirmar reserva').dblclick();
  await page.getByRole('heading', { name: 'Spinning con luces' }).waitFor();
  await page.getByText(/^Tu evento fue creado/).waitFor();

  const made = app.server.store
    .table(reservationTable)
    .where(({ event }) => event?.description === 'Spinning con luces');
  // The whole list is compared, so a second booking would fail here. The 12 places were never
  // typed in but come with the new event.
  assert.deepEqual(
    made.map(({ event }) => [event!.style, event!.scriptTitle, event!.maxCapacity, !!event!.coverUrl]),
    [['neon', 'Victory', 12, true]],
  );
  await page.goBack(); // not into the form again
  await button(page, /^Spinning con luces/).waitFor();
  await page.context().close();
});

test('with larger letters, an event’s title begins below the mark that one is registered', async () => {
  const page = await app.open({ as: 'owner', path: '/eventos', letters: 1.6 });
  await button(page, /^Yoga para todos/).click();
  const title = await page.getByRole('heading', { name: 'Yoga para todos' }).boundingBox();
  const mark = await page.getByText('Inscrito', { exact: true }).last().boundingBox();
  // Coordinates grow downwards: a mark at 100 that is 24 high needs a title at 124 or more.
  assert.ok(title!.y >= mark!.y + mark!.height);
  await page.context().close();
});

test('a neighbour follows the shared link, registers two, changes that and leaves; the organiser edits and cancels', async () => {
  const { server } = app;
  // Fetched once and read again after later steps, which works only as long as the store changes
  // this very object.
  const yoga = server.store.table(reservationTable).find(({ event }) => event?.description === 'Yoga para todos')!;
  // One number per registration of the unit: `[2]` is one for two people, `[2, 2]` would be a
  // double one, `[]` is none.
  const goingFrom = (unit: string) =>
    yoga.event!.registrants.filter(({ unitId }) => unitId === server.units[unit]._id).map((each) => each.peopleCount);

  const organiser = await app.open({
    as: 'director',
    path: '/eventos',
    permissions: ['clipboard-read', 'clipboard-write'],
  });
  await organiser.getByRole('tab', { name: 'Mis eventos' }).click();
  await button(organiser, /^Yoga para todos/).click();
  await button(organiser, 'Compartir').click(); // this browser has no share sheet
  await organiser.getByText(/copiado/i).waitFor();
  const link = new URL(await organiser.evaluate(() => navigator.clipboard.readText()));
  assert.equal(link.pathname, '/abrir.html');

  const neighbour = await app.open({ as: 'treasurer', path: link.pathname + link.search });
  const people = neighbour.getByLabel('¿Cuántas personas de tu unidad?');
  await people.fill('40');
  await neighbour.getByText('Debe ser un número entre 1 y 8.').waitFor();
  assert.ok(await button(neighbour, 'Inscribirme').isDisabled());
  await people.fill('2');
  // The response gets lost after the server has done it.
  await neighbour.route('**/register', async (route) => {
    // `fetch` lets the server carry out the registration and waits for its response; `abort` then
    // shows the page a failed connection.
    await route.fetch();
    await route.abort();
  });
  await button(neighbour, 'Inscribirme').dblclick();
  await neighbour.getByText('Estás inscrito con 2 personas.').waitFor();
  // Otherwise later requests to this address would lose their answers too.
  await neighbour.unroute('**/register');
  assert.deepEqual(goingFrom('B-4D'), [2]);

  await neighbour.getByLabel('Cambiar cantidad de personas').fill('3');
  await button(neighbour, 'Actualizar').click();
  await neighbour.getByText('Estás inscrito con 3 personas.').waitFor();
  await button(neighbour, 'Darme de baja').click();
  // The confirmation has a button of the same name, so the last one is pressed.
  await button(neighbour, 'Darme de baja').last().click();
  await neighbour.getByText('Te diste de baja del evento.').waitFor();
  assert.deepEqual(goingFrom('B-4D'), []);

  await button(organiser, 'Editar evento').click();
  await organiser.getByLabel(/^Nombre/).fill('Yoga al amanecer');
  await organiser.getByRole('radio', { name: 'Póster' }).click();
  await uploadPoster(organiser);
  await button(organiser, 'Guardar cambios').dblclick();
  await organiser.getByRole('heading', { name: 'Yoga al amanecer' }).waitFor();
  assert.match(yoga.event!.coverUrl!, /\.png$/);
  assert.equal(yoga.event!.style, 'poster');

  await button(organiser, 'Cancelar evento').click();
  await button(organiser, 'Cancelar evento').last().click();
  await organiser.getByText('Aún no creaste eventos.').waitFor();
  assert.equal(yoga.status, 'CANCELLED');
  await neighbour.reload();
  await neighbour.getByText(/Puede que ya no exista/).waitFor();
  await Promise.all([organiser.context().close(), neighbour.context().close()]);
});

test('an event’s title is set in the app’s typeface until its own has arrived', async () => {
  const page = await app.open({ as: 'neighbor' });
  // Holds the place until the promise is made, whose callback runs at once and puts the real
  // `resolve` here.
  let arrive = () => {};
  const onItsWay = new Promise<void>((resolve) => (arrive = resolve));
  // Has to be in place before `/eventos` is loaded, which is why the page is first opened without
  // a path.
  await page.route('**/*.ttf', async (route) => {
    await onItsWay;
    await route.continue();
  });
  await page.goto(`${app.server.url}/eventos`); // asks for it first
  await button(page, /^Clínica de tenis/).click();
  const title = page.getByRole('heading', { name: /^Clínica de tenis/ });
  // The function runs in the browser, so the pattern goes along as its source text; `^` ties it to
  // the first font in the computed list.
  const isSetIn = (face: RegExp) =>
    title.evaluate((element, face) => new RegExp(face).test(getComputedStyle(element).fontFamily), face.source);
  assert.ok(await isSetIn(/^Inter/));
  arrive();
  while (!(await isSetIn(/^Bebas/))) await page.waitForTimeout(50);
  await page.context().close();
});
