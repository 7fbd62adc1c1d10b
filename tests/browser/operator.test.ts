/*
 * Follows the operator through usage figures, neighbours' services, app versions and seasonal
 * decoration, and checks what other people get to see of the changes. Calls through `server.as`
 * make changes or read values without a page, which gives the screens something independent to be
 * compared with. The tests share one app, so versions and seasons saved in one are still in force
 * in the next.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { startApp } from './app';
import { answer, button } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * For the operator's pages; the others open at the default size of `app.open`.
 */
const DESK = { width: 1440, height: 900 };
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });

test('the operator sees how the service is used, and finds whoever offers something in a building', async () => {
  const { server } = app;
  const operator = await app.open({ as: 'operator', path: '/uso-ia', viewport: DESK });
  // Asks the server directly, so the figure on the page is compared with one that didn't come from
  // the page.
  const used = async () => (await server.as('operator').get('/stats/ai-usage?days=30')).totals.interactions as number;
  // Inside this test the name means the earlier count, not the imported hook. One generated
  // announcement must raise it by exactly one.
  const before = await used();
  await operator.getByLabel(`Interacciones: ${before}`, { exact: true }).waitFor();
  await server.as('admin').post('/comunicados/generate', { rawText: 'Mañana no habrá agua de 9 a 12' });
  await button(operator, 'Recargar').click();
  await operator.getByLabel(`Interacciones: ${before + 1}`, { exact: true }).waitFor();

  await tab(operator, 'Servicios').click();
  await operator.getByText('Dulces de Camila').waitFor();
  await button(operator, /^Edificio: /).click();
  // Holding the response keeps the page in its updating state long enough to be observed; it is
  // released further down.
  server.faults.set({ mode: 'held', path: '/service-catalog' });
  await operator.getByRole('radio', { name: 'Edificio Los Almendros' }).click();
  await operator.getByText('Actualizando…').waitFor();
  await operator.getByText('Dulces de Camila').waitFor(); // the former list stays until the new one is loaded
  server.faults.set({ mode: 'none' });
  await operator.getByText('1 servicio publicado por vecinos').waitFor();
  // Runs in the page and replaces `window.open`, so addresses are collected in `led` and no tab
  // opens.
  await operator.evaluate(`globalThis.led = []; window.open = (address) => void led.push(address)`);
  await operator.getByRole('link', { name: 'Escribir por WhatsApp a Plomería El Cangrejo' }).click();
  // Comparing the whole list also rules out that one click opens the chat twice.
  assert.deepEqual(await operator.evaluate('led'), ['https://wa.me/50761558021']);
});

test('the operator raises the versions of one store and dresses one building; browsers are let in all the same', async () => {
  const { server } = app;
  const operator = await app.open({ as: 'operator', path: '/servidor', viewport: DESK });
  await operator.getByText('Memoria', { exact: true }).waitFor();
  // The app has asked for the season by now, and doesn't again for a minute: the fault below is for the operator's call.
  await operator.waitForFunction(`localStorage.getItem('@season_mode')`);

  const save = button(operator, /^Guardar$/);
  const latest = operator.getByLabel('Huawei (AppGallery): Última versión');
  // 99.0, with two parts, brings up a dialog about the versions of Huawei, which must be answered
  // first; 99.1.0, with three, goes through.
  await latest.fill('99.0');
  await save.click();
  await operator.getByText(/^Las versiones de Huawei/).waitFor();
  await answer(operator, 'Entendido');
  await latest.fill('99.1.0');
  await operator.getByLabel('Huawei (AppGallery): Versión mínima').fill('99.0.0');
  // The server has saved them, but its response gets lost: the app sends them once more.
  server.faults.set({ mode: 'lost', path: '/app-version', after: 1, times: 1 }); // it reads the newest ones first
  // A second click and a repeated request come together here, and must still end in one saved
  // state.
  await save.dblclick();
  await operator.getByText('Configuración de versión guardada').waitFor();
  const minimum = async (store: string) => (await server.as('owner').get(`/app-version?platform=${store}`)).minVersion;
  // Android keeps 1.0.0: saving the versions of one store leaves those of another alone.
  assert.deepEqual([await minimum('huawei'), await minimum('android')], ['99.0.0', '1.0.0']);

  // The operator's own logo follows at once.
  const season = (name: string) => operator.getByRole('radio', { name, exact: true });
  // The drawings are reached from the heading: up to its parent, then into the elements that come
  // before that one.
  const dress = operator
    .getByRole('heading', { name: 'Telqa Home' })
    .locator('xpath=../preceding-sibling::*')
    .locator('svg');
  // The order matters: that the decoration is gone means something only after it has been seen. It
  // also leaves the general season switched off for the steps below.
  for (const [name, state] of [
    ['Halloween', 'visible'],
    ['Apagada', 'detached'],
  ] as const) {
    await season(name).click();
    await button(operator, 'Guardar temporada').click();
    await operator.getByText('Temporada guardada').waitFor();
    await tab(operator, 'Edificios').click();
    await dress.first().waitFor({ state });
    await tab(operator, 'Servidor').click();
  }
  // Choosing the building first makes the season apply to it alone, as the newcomer's page shows
  // at the end.
  await season('PH Vista del Mar').click();
  await season('Fiestas patrias').click();
  await button(operator, 'Guardar temporada').click();
  await season('PH Vista del Mar · Fiestas patrias').waitFor();

  // Names no store, and asks for far more than 1.0.0; a browser must still get in without being
  // told to update.
  await server.as('operator').patch('/app-version', { minVersion: '99.0.0', latestVersion: '99.0.0' });
  const motif = (page: Page) => page.locator('svg[viewBox="0 0 170 72"]').first();
  const neighbor = await app.open({ as: 'neighbor' });
  await motif(neighbor).waitFor();
  // `count` doesn't wait, so the decoration is awaited first as a sign that the page has loaded.
  assert.equal(await neighbor.getByText(/Actualización obligatoria|Hay una versión nueva/).count(), 0);
  const newcomer = await app.open({ as: 'newcomer' });
  // An empty page has no decoration either, so the name must be there before its absence is
  // checked.
  await newcomer.getByText('Iván', { exact: false }).first().waitFor();
  await motif(newcomer).waitFor({ state: 'detached' });
});

test('a browser that was led to the supervisors’ panel, and got this app, isn’t led there again', async () => {
  const admin = await app.open({ as: 'admin', path: '/supervisor' });
  await admin.getByText('Panel no disponible').waitFor();
  // Offering the browser again would lead back to this same screen.
  assert.equal(await button(admin, 'Abrir en el navegador').count(), 0);
  await button(admin, 'Cerrar sesión').click();
  // Signing out must work from here, as the panel itself can't be used.
  await button(admin, 'Iniciar sesión').waitFor();
});
