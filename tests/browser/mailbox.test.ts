/*
 * Takes one page through linking a mailbox, sorting its cases, drafting a reply, archiving,
 * reopening and unlinking. The steps build on each other, so the counts in the tabs hold only in
 * this order. Server faults delay or lose responses at chosen moments, to show that typed text
 * survives and that repeated requests change nothing more.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { startApp } from './app';
import { answer, button } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

test('the mailbox is linked in the same tab, sorted, answered, cleared up and let go', async () => {
  const page = await app.open({ as: 'admin', path: '/correo' });
  // The first attempt is cancelled, which must leave the mailbox free to be linked afterwards.
  await button(page, 'Conectar Gmail').click();
  await button(page, 'Cancelar').click();
  await button(page, 'Conectar Gmail').click();
  await button(page, 'Permitir').dblclick();
  await page.getByText('Sincronizado: 14 correos nuevos.').waitFor();
  await page.goBack(); // not to the page where the permission was given
  await button(page, 'Sincronizar').waitFor();

  const urgent = page.getByRole('heading', { name: 'Cambiar los cables del ascensor de la torre B' });
  await urgent.waitFor();
  await button(page, 'Armar calendario').click();
  await page.getByRole('link', { name: /Vence la cotización de los cables\. Abrir en Gmail$/ }).waitFor();

  // Instructions typed for a case outlast a filter that hides it, and so does the reply that was drafted meanwhile.
  const guideline = page.getByRole('textbox', { name: 'Indicación para la respuesta (opcional)' });
  await button(page, 'Proponer respuesta').first().click();
  await guideline.fill('aprobar la cotización');
  // Set before the click, so that the reply is still outstanding while the tabs are changed.
  app.server.faults.set({ mode: 'held', path: '/mail/cases/' });
  await button(page, 'Generar respuesta').click();
  await page.getByRole('tab', { name: /^En curso/ }).click();
  // Without this wait the case might never have been hidden, and the check of its text would prove
  // nothing.
  await urgent.waitFor({ state: 'detached' });
  await page.getByRole('tab', { name: /^Todos/ }).click();
  assert.equal(await guideline.inputValue(), 'aprobar la cotización');
  app.server.faults.set({ mode: 'none' });
  await page.getByText(/Le escribimos para aprobar la cotización\./).waitFor();
  // Gmail would open in a new tab: only keep its address.
  await page.evaluate(() => {
    window.open = (address) => (document.title = String(address)) as never;
  });
  await button(page, 'Abrir borrador en Gmail').click();
  // The title now holds the address; parsing it compares the parameters decoded and whatever their
  // order.
  const draft = new URL(await page.title());
  assert.equal(draft.searchParams.get('to'), 'servicio@ascensoresdelistmo.example');
  assert.equal(draft.searchParams.get('authuser'), app.server.building.email);

  // The response is lost once and the button clicked twice, yet one case is archived: the tab says
  // 2, and 1 after reopening.
  app.server.faults.set({ mode: 'lost', path: '/mail/cases/', times: 1 });
  await button(page, 'Marcar resuelto').first().dblclick();
  await page.getByRole('tab', { name: 'Archivados (2)' }).click();
  await urgent.waitFor();
  await button(page, 'Reabrir').first().click();
  await page.getByRole('tab', { name: 'Archivados (1)' }).waitFor();

  await button(page, 'Desconectar Gmail').click();
  await answer(page, 'Desconectar');
  await button(page, 'Conectar Gmail').waitFor();
});
