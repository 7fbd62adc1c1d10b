/*
 * Drives one started app through a browser and checks what survives a reload and where the history
 * buttons lead. The server starts once and is shared, so records changed by one test stay changed
 * for the next, and a fault set on it is set back to none before the page moves on. Each test
 * opens a page under a role, then mixes reloads and history steps with checks on title, address or
 * text. A history step follows such a wait, because it has to start from a page that has settled.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { providerTable } from '../../server/domains/providers';
import { startApp } from './app';
import { answer, button, field, sees } from './page';

/**
 * Filled by the hook, so it may be read inside the tests but not while the module loads, when it
 * is still undefined.
 */
let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * The callback runs in the browser and can't see variables of this process, so the title travels
 * as an argument. It compares the beginning, so a prefix must tell pages apart: "Temas de" alone
 * would also accept "Temas del edificio".
 */
const isAt = (page: Page, title: string) => page.waitForFunction((title) => document.title.startsWith(title), title);

test('a page comes back with what it was opened with, and the browser’s buttons lead on from there', async () => {
  const page = await app.open({ as: 'director' });
  // Two lists at one address: everybody's topics, and the board's.
  await page.getByText('Temas del edificio', { exact: true }).click();
  await isAt(page, 'Temas del edificio');
  await page.goBack();
  await page.getByText('Temas de administración', { exact: true }).click();
  await isAt(page, 'Temas de administración');
  await page.reload();
  await isAt(page, 'Temas de administración');

  await page.getByText('Reparación del muro del estacionamiento').last().click();
  // The dot asks for at least one character after the slash, so the address of the list itself
  // doesn't end the wait.
  await page.waitForURL(/\/temas\/./);
  await page.reload();
  await sees(page, 'Reparación del muro del estacionamiento');
  await page.goBack();
  await isAt(page, 'Temas de administración');
  await page.goForward();
  await isAt(page, 'Tema ·');
  // This reload happens on an entry reached by going forward. The page has to rebuild the topic
  // and still know which of the two lists "Volver" belongs to.
  await page.reload();
  await sees(page, 'Reparación del muro del estacionamiento');
  await button(page, 'Volver').last().click();
  await isAt(page, 'Temas de administración');
  await page.goBack(); // home, not the same list once more
  await page.waitForURL(/\/inicio/);

  await page.getByText('Panel de la Junta', { exact: true }).click();
  await page.getByText('Temas de la junta', { exact: true }).click();
  await page.getByText('Reparación del muro del estacionamiento').last().click();
  await page.waitForURL(/\/temas\/./);
  await page.reload();
  await sees(page, 'Reparación del muro del estacionamiento');
  await button(page, 'Volver').last().click();
  // The end anchor tells the list from a topic: "/temas/" with an id behind it would not match.
  // From here a second "Volver" climbs one level more, to the board's panel.
  await page.waitForURL(/\/temas$/);
  await button(page, 'Volver').last().click();
  await page.waitForURL(/\/junta$/);
  await page.goBack(); // nor to a list that was left
  await page.waitForURL(/\/inicio/);
});

test('a guard goes on with a round and an entry, and no run that has ended begins again', async () => {
  const page = await app.open({ as: 'guard', path: '/patrullaje' });
  await button(page, 'Iniciar ronda').click();
  await sees(page, 'Progreso de la ronda');
  // A reload drops what the page held in memory, so the progress seen afterwards has to come from
  // something that outlives it.
  await page.reload();
  await sees(page, 'Progreso de la ronda');

  await page.goto(`${app.server.url}/garita/visitas-frecuentes`);
  await button(page, /^1\. Unidad/).click();
  await page.getByRole('searchbox', { name: 'Buscar unidad' }).fill('a5b');
  await page.getByRole('radio', { name: 'Torre A · Piso 5 · 5B' }).click();
  await button(page, /Marcos Ríos/)
    .first()
    .click();
  await button(page, 'Registrar ingreso').click();
  await sees(page, 'Ingreso registrado');
  await page.reload();
  await sees(page, 'Ingreso registrado');
  // A count doesn't wait. It means something here because the line before has already seen the
  // page drawn; on a page still loading, zero would prove nothing.
  assert.equal(await button(page, 'Registrar ingreso').count(), 0);

  await page.goto(`${app.server.url}/bitacora-visitas`);
  await button(page, /Ascensores del Istmo/)
    .first()
    .click();
  await button(page, 'Marcar llegada').click();
  await isAt(page, 'Bitácora de visitas');
  app.server.faults.set({ mode: 'error', path: '/visits' }); // nobody knows yet whether they are in
  await page.goForward();
  await sees(page, 'No pudimos cargar la información');
  assert.equal(await button(page, 'Marcar llegada').count(), 0);
  // The fault lives in the shared server and would otherwise outlast this step.
  app.server.faults.set({ mode: 'none' });

  await page.goto(`${app.server.url}/paquetes`);
  await page.getByText('Librería Central').click();
  await sees(page, 'Entregar paquete');
  await page.goBack();
  await isAt(page, 'Paquetes');
  app.server.faults.set({ mode: 'error', path: '/packages' }); // somebody else may have handed it over
  await page.goForward();
  await sees(page, 'No pudimos cargar la información');
  assert.equal(await button(page, 'Entregar paquete').count(), 0);
  app.server.faults.set({ mode: 'none' });

  await page.goto(`${app.server.url}/protocolos`);
  // Expects the list of protocols on screen and ends inside a running one. Its counterpart below
  // ends on the list again, recognised by another protocol's name, so the two can be called in
  // turn without navigating between them.
  const start = async () => {
    await page.getByText('Corte de luz', { exact: true }).click();
    await answer(page, 'Iniciar protocolo');
    await sees(page, 'Foto del tablero principal');
  };
  const cancel = async () => {
    await button(page, 'Cancelar protocolo').click();
    await answer(page, 'Cancelar protocolo');
    await sees(page, 'Incendio');
  };
  await start();
  await page.reload();
  await sees(page, 'Foto del tablero principal');
  await cancel();
  await start();
  await cancel();
  // Two runs have been started and cancelled by now. Going forward returns to an entry of a run
  // that has ended, which must show how it ended and not start a third.
  await page.goForward();
  await sees(page, 'Cancelado por el guardia');
});

test('a form that comes back holds the record as it is by then, and the next person finds nothing of it', async () => {
  const { server } = app;
  const page = await app.open({ as: 'admin', path: '/proveedores' });
  await page.getByText('Aseo Total', { exact: true }).click();
  await isAt(page, 'Editar proveedor');
  const providers = server.store.table(providerTable);
  // Changes the record in the store behind the open form, which was filled with the old name.
  // After the reload the field must hold the new one, so a copy kept from before would be noticed.
  providers.change(
    providers.find(({ name }) => name === 'Aseo Total')!,
    { name: 'Aseo Total Panamá' },
  );
  await page.reload();
  // What an input holds is not part of the page's text, so its value is read directly. While the
  // field doesn't exist yet, the optional access gives undefined and the wait goes on.
  await page.waitForFunction(
    () => document.querySelector<HTMLInputElement>('[aria-label^="Nombre,"]')?.value === 'Aseo Total Panamá',
  );
  await field(page, 'Nombre').first().fill('Aseo Total del Istmo');
  await button(page, 'Guardar').last().click();
  await sees(page, 'Aseo Total del Istmo'); // the list beneath came back with the old one

  await page.goto(`${server.url}/cuenta`);
  await button(page, 'Cerrar sesión').click();
  await answer(page, 'Cerrar sesión');
  await field(page, 'Correo').waitFor();
  // Spreading the storage gives a plain object with its keys and values, so one search covers
  // both. It runs after the login form has appeared, when signing out is done, and the word it
  // looks for is common to all three names the provider had.
  assert.equal(await page.evaluate('JSON.stringify({ ...sessionStorage }).includes("Aseo")'), false);
});
