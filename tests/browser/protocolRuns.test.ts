/*
 * Has a guard carry out a protocol while responses get lost, the connection drops, the app is
 * closed and the protocol itself is deleted, and then reads the record as the administration. The
 * steps are answered in order, and the helper `after` paces them so that a press is not swallowed
 * as a double tap. The run's progress has to live on the server, since the second half continues
 * in a newly opened page. The history at the end must show what the guard last decided.
 */
import assert from 'node:assert/strict';
import test, { after as afterAll, before } from 'node:test';
import type { Page } from 'playwright-core';
import { sample } from '../../server/demo';
import { protocolTable } from '../../server/domains/protocols/records';
import { DOUBLE_TAP } from '@/kit/useDoubleTapGuard';
import { startApp } from './app';
import { answer, button, chooseFiles } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
afterAll(() => app.close());

/** A text on the screen in front: those below it stay in the page. */
const seen = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true });

/** Waits until the text is shown, and until the next press no longer counts as a double tap. */
async function after(page: Page, text: string) {
  await seen(page, text).waitFor();
  await page.waitForTimeout(DOUBLE_TAP);
}

/**
 * Picks the protocol from the list and confirms the question that follows. The same two presses
 * serve for a new run and for returning to an unfinished one.
 */
async function start(page: Page, name: string) {
  await seen(page, name).click();
  await answer(page, 'Iniciar protocolo');
}

test('a guard follows a protocol through a dead spot and a closed app, and the administration reads it all', async () => {
  const { server } = app;
  const photo = { name: 'tablero.png', mimeType: 'image/png', buffer: sample('cuota.png') };

  const first = await app.open({ as: 'guard', path: '/protocolos' });
  await start(first, 'Corte de luz');
  await after(first, 'Paso 1 de 5');
  await chooseFiles(button(first, 'Tomar foto'), photo);
  await button(first, 'Ver foto 1').waitFor();
  // The second press must not carry over to the next step: the page has to stand at step 2
  // afterwards, not at step 3.
  await button(first, 'Continuar').dblclick();
  await after(first, 'Paso 2 de 5');

  // The answer "Sí" arrives, but its response gets lost: the guard thinks again and answers "No".
  server.faults.set({ mode: 'lost', path: '/protocols/executions', times: 1 });
  await button(first, 'Sí').click();
  await after(first, 'No se pudo enviar el paso. Intenta de nuevo. Revisa tu conexión.');
  await button(first, 'Sí').click({ trial: true }); // nothing covers it
  // The server already holds the lost "Sí", and this answer has to replace it. The page moves on
  // to the step for "No", and the history at the end must show "No" exactly once.
  await button(first, 'No').click();
  await after(first, 'Arráncala a mano');
  await first.context().setOffline(true);
  await button(first, 'Continuar').click();
  await seen(first, 'No se pudo enviar el paso. Intenta de nuevo. Revisa tu conexión.').waitFor();
  // Closes the whole browser context while step 3 is still unsent, so nothing kept in the open
  // page can help the guard to go on.
  await first.context().close();

  const guard = await app.open({ as: 'guard', path: '/protocolos' });
  await start(guard, 'Corte de luz');
  // The earlier answers were stored, so the run resumes at step 3 instead of beginning again at
  // step 1.
  await seen(guard, 'Paso 3 de 5').waitFor();
  await after(guard, 'Arráncala a mano');
  const { _id } = server.store.table(protocolTable).find(({ name }) => name === 'Corte de luz')!;
  // Deletes the protocol in the middle of the run, through the server and not the screen. The
  // remaining steps must still appear and be accepted, so a run may not depend on its protocol
  // still being there.
  await server.as('admin').delete(`/protocols/${_id}`);
  await button(guard, 'Continuar').click();
  await after(guard, 'Revisa lo que debe tener luz');
  await guard.getByRole('checkbox', { name: 'Escaleras' }).click();
  await guard.getByRole('checkbox', { name: 'Portón' }).click();
  await button(guard, 'Continuar').click();
  await after(guard, 'Nivel de diésel');
  await guard.getByLabel('Información requerida').fill('45%');
  await button(guard, 'Finalizar').click();
  await seen(guard, 'Protocolo completado').waitFor();

  await start(guard, 'Cambio de turno');
  // The same words label the button on the screen and the one that confirms in the dialog, hence
  // two presses.
  await button(guard, 'Cancelar protocolo').click();
  await answer(guard, 'Cancelar protocolo');
  await seen(guard, 'Protocolo cancelado').waitFor();
  await seen(guard, 'Cambio de turno').waitFor();
  // With the run finished nothing holds the deleted protocol in the guard's list any more, while
  // the cancelled one is there to be started again.
  await seen(guard, 'Corte de luz').waitFor({ state: 'detached' });

  const admin = await app.open({ as: 'admin', path: '/protocolos' });
  await button(admin, 'Historial').click();
  await seen(admin, 'Corte de luz').first().click();
  await seen(admin, 'Efraín Batista').waitFor();
  await seen(admin, '45%').waitFor();
  // Exact matches among visible texts, counted after the waits above have shown that the record is
  // loaded. A leftover from the replaced answer or a repeated step would change the counts.
  const [ticked, decided] = [seen(admin, 'Escaleras'), seen(admin, 'No')];
  assert.deepEqual([await ticked.count(), await decided.count()], [1, 1]);
  await button(admin, 'Ver foto 1 del paso Foto del tablero principal').click();
  await button(admin, 'Cerrar').last().click();
  // Returns from the record to the history list, where the cancelled runs have a tab of their own
  // and name the guard as the one who cancelled.
  await admin.goBack();
  await admin.getByRole('tab', { name: 'Cancelados' }).click();
  await seen(admin, 'Cambio de turno').click();
  await seen(admin, 'Cancelado por el guardia').waitFor();
});
