/*
 * Checks the administration's panel and the board's usage figures in a browser: new matters that
 * arrive by themselves, figures kept while the server fails, and dates that follow Panama's day.
 * The tests share one app and its data; besides reading the page, they act on the server directly
 * or watch the requests that the page sends.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { startApp } from './app';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

test('the administration sees a new matter at once, opens it and comes back', async () => {
  const page = await app.open({ as: 'admin', path: '/panel' });
  await page.getByRole('button', { name: 'Bitácora de visitas: 1 pendiente' }).waitFor();
  // Comes in through the server and not through this page, which has to show the second visit
  // without a reload.
  await app.server.as('guard').post('/visits/register-visit', {
    visitType: 'VISIT',
    visitors: [{ name: 'Rosa Arias' }],
    unitId: app.server.units['A-5A']._id,
  });
  await page.getByRole('button', { name: 'Bitácora de visitas: 2 pendientes' }).waitFor();

  await page.getByRole('button', { name: 'Ver todo', exact: true }).dblclick(); // opens one list, not two
  await page.getByText('Calendario de hoy').waitFor();
  await page.getByRole('button', { name: '2 visitas por validar' }).last().click();
  await page.waitForURL(/visitas/);
  await page.goBack();
  await page.getByText('Calendario de hoy').waitFor();
  await page.goBack();
  await page.getByText('Operación', { exact: true }).waitFor();
});

test('a board that is cut off keeps its figures, and is told how old they are', async () => {
  const page = await app.open({ as: 'board', path: '/panel' });
  await page.getByRole('button', { name: /^Uso de áreas/ }).click();
  await page.getByRole('tab', { name: '12 meses' }).click();
  await page.getByRole('columnheader', { name: /^Ene/ }).first().waitFor();
  const table = page.getByRole('region', { name: /por mes/ });
  await table.focus();
  await page.keyboard.press('ArrowRight');
  await page.waitForFunction((region) => region!.scrollLeft > 0, await table.elementHandle());

  // Without `times` the fault stays on until it is set to `none`, so the retry below can succeed
  // only after that.
  app.server.faults.set({ mode: 'error', path: '/stats' });
  await page.getByRole('tab', { name: '3 meses' }).click();
  await page.getByText(/^Última actualización/).waitFor();
  // Twelve months and three further columns make 15; three months make 6 below.
  assert.equal(await page.getByRole('columnheader').count(), 15); // still the twelve months
  app.server.faults.set({ mode: 'none' });
  await page.getByText('Reintentar').click();
  await page.waitForFunction(() => document.querySelectorAll('[role=columnheader]').length === 6);
});

test('the day is the one in Panama, wherever the browser is', async () => {
  const day = app.server.clock.day();
  // Whatever the hour, it is another day than in Panama in one of these two zones.
  for (const timezoneId of ['Pacific/Kiritimati', 'Etc/GMT+12']) {
    // Kiritimati is 19 hours ahead of Panama, so its date differs from 05:00 Panama time on;
    // `Etc/GMT+12` is, despite its sign, 7 hours behind, so its date differs until 07:00.
    const page = await app.open({ as: 'admin', path: '/panel', timezoneId });
    const calendar = page.waitForRequest(`**/calendar?from=${day}&to=${day}`);
    await page.getByRole('button', { name: 'Ver todo', exact: true }).click();
    await calendar;
    const journal = page.waitForRequest(`**/journal?period=day&date=${day}`);
    await page.goto(`${app.server.url}/actividad`);
    await journal;
  }
});
