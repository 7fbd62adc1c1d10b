import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { startApp } from './app';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

const openKit = async (part: string) => {
  const page = await app.open({ as: 'resident', path: '/kit', permissions: ['clipboard-read', 'clipboard-write'] });
  await page.getByRole('tab', { name: part, exact: true }).click();
  return page;
};
const focused = (page: Page, name: RegExp) =>
  page.waitForFunction((name) => new RegExp(name).test(document.activeElement?.ariaLabel ?? ''), name.source);

test('the keyboard alone picks a unit in a sheet above a sheet, and comes back to where it was', async () => {
  const page = await openKit('Layers');
  await page.getByRole('button', { name: 'Abrir' }).focus();
  await page.keyboard.press('Enter');
  await focused(page, /^Cerrar/);
  await page.getByRole('button', { name: /^Unidad/ }).focus();
  await page.keyboard.press('Enter');
  await focused(page, /^Buscar unidad/);
  await page.getByRole('searchbox').click({ trial: true }); // it stands: the sheet beneath must not take the focus back
  await page.keyboard.type('torre b');
  for (const key of ['Tab', 'Tab', 'Space']) await page.keyboard.press(key);
  await focused(page, /^Unidad, Torre B · 12/);
  await page.getByRole('searchbox').waitFor({ state: 'detached' });
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  assert.equal(await page.evaluate(() => document.activeElement?.textContent), 'Abrir');
});

test('the browser’s back button closes what stands over a screen, one after the other, and only then the screen', async () => {
  const page = await app.open({ as: 'resident' });
  await page.getByRole('tab', { name: 'Inicio' }).waitFor();
  await page.evaluate("navigateTo('Kit')");
  await page.getByRole('tab', { name: 'Layers' }).click();
  await page.getByRole('button', { name: 'Abrir' }).click();
  await page.getByText('Una tarjeta encima').click();
  for (const layer of ['Encima de la hoja', 'Rechazar visita']) {
    await page.getByRole('dialog', { name: layer }).waitFor();
    await page.goBack();
    await page.getByRole('dialog', { name: layer }).waitFor({ state: 'detached' });
  }
  assert.equal(new URL(page.url()).pathname, '/kit');
  await page.goBack();
  await page.waitForURL((url) => url.pathname === '/inicio');
});

test('without a share sheet the picture is saved, and its text copied', async () => {
  const page = await openKit('Pictures');
  const [file] = await Promise.all([
    page.waitForEvent('download'),
    page.getByRole('button', { name: 'Compartir' }).click(),
  ]);
  assert.equal(file.suggestedFilename(), 'telqa-qr.png');
  await page.getByText('Copiado: Tu pase').waitFor();
  assert.equal(await page.evaluate(() => navigator.clipboard.readText()), 'Tu pase\nMuéstralo en la garita');
});
