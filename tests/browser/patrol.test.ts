/*
 * Plays one guard's round from start to finish in a real browser against a started app, then opens
 * the same round as a board member. The test is one long sequence: the photo, the audio and the
 * incident sent by the guard are what the board looks for at the end, so a step cannot be moved or
 * dropped alone. Point codes come straight from the server's store and are fed to a simulated
 * camera. Connection losses are staged between the steps to show that what the guard entered
 * survives them.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { roundTable } from '../../server/domains/patrol';
import { pointTable } from '../../server/domains/patrol/points';
import { startApp } from './app';
import { button } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * Looks the point up at the time of the call, so it can run only once `before` has set `app`. Both
 * `!` rest on the demo data: a name without a point, or a point without a code, breaks the test
 * here.
 */
const codeOf = (name: string) => app.server.store.table(pointTable).find((point) => point.name === name)!.qrCode!;

/**
 * Holds a code before the camera until something comes of it. The page looks at each of its frames: the next code that
 * the camera reads soon takes the outcome away again.
 */
const hold = (page: Page, name: string, outcome: string) =>
  page.waitForFunction(
    ({ code, outcome }) => {
      // Checked before feeding, so no further code is fed once the outcome is on screen. When it
      // is not there yet the function returns nothing, which is falsy, and the wait runs it again
      // with the same code.
      if (document.body.innerText.includes(outcome)) return true;
      (globalThis as unknown as { feedCode(code: object): void }).feedCode(code);
    },
    { code: { type: 'qr', text: codeOf(name) }, outcome },
  );

test('a guard walks a round through a dead spot, and the board reviews it point by point', async () => {
  const { server } = app;
  const guard = await app.open({
    as: 'guard',
    path: '/patrullaje',
    sees: codeOf('Piscina'),
    permissions: ['camera', 'microphone'],
  });
  // Wraps `getUserMedia` so that the tracks it hands to the page are also kept in `opened`. This
  // has to run before the round starts, since tracks obtained earlier would not be recorded and
  // the check on released devices would miss them.
  await guard.evaluate(`
    globalThis.opened = [];
    const open = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices);
    navigator.mediaDevices.getUserMedia = async (wish) => {
      const stream = await open(wish);
      opened.push(...stream.getTracks());
      return stream;
    };
  `);
  await guard.getByRole('radio', { name: 'Apertura, 3 punto(s)' }).click();
  // The wait is set up before the press, or a quick response could pass unnoticed. Its body must
  // also be complete before the connection is cut below, because an unfinished download would
  // leave the page without its decoder.
  const decoder = guard.waitForResponse(/\.wasm$/);
  await button(guard, 'Iniciar ronda').dblclick();
  await (await decoder).finished();
  await guard.context().setOffline(true);
  await button(guard, 'Escanear punto').click();
  await guard.getByText('No se pudo leer el punto. Revisa tu conexión y vuelve a escanear.').waitFor();
  await guard.context().setOffline(false);

  // The camera reads the first point by itself; its photo is taken from the live picture.
  await button(guard, 'Tomar foto').click();
  await guard.getByText('Reja con llave después de las 10 p. m.').waitFor();
  // Cut after the photo is taken, so that sending the point fails while there is something to
  // lose. Going back must then ask first, and staying must leave the point ready to be sent again
  // once the connection returns.
  await guard.context().setOffline(true);
  await button(guard, 'Todo en orden').click();
  await guard.getByText(/^La foto y lo que escribiste siguen aquí/).waitFor();
  await guard.goBack();
  await guard.getByRole('alertdialog').getByText('Seguir aquí').click();
  await guard.context().setOffline(false);
  await button(guard, 'Todo en orden').dblclick();
  await guard.getByLabel(/^Piscina, escaneado a las/).waitFor();

  await button(guard, 'Escanear punto').click();
  await guard.getByText('Piscina ya quedó registrado en esta ronda.').waitFor(); // it is still before the camera
  // This point exists in the store but belongs to another round, so its code is read and turned
  // down. The next call feeds a code that does belong and waits for the photo step.
  await hold(guard, 'Sala de bombas', 'Sala de bombas no es parte de esta ronda.');
  await hold(guard, 'Portón principal', 'Tomar foto');
  await button(guard, 'Tomar foto').click();
  await button(guard, 'Reportar novedad').click();
  await button(guard, 'Grabar audio').dblclick();
  // Matches 0:01 to 0:09 but not 0:00, so at least a second of sound is recorded before the report
  // is sent. The board's playback further down needs that length to be noticed.
  await guard.getByText(/^Grabando... 0:0[1-9]/).waitFor();
  await guard.getByRole('radio', { name: 'Alta' }).click();
  await button(guard, 'Enviar reporte').click();
  await guard.getByLabel(/^Portón principal, escaneado a las/).waitFor();
  // Reads the tracks after both points are sent. The set folds repeats together: two camera tracks
  // and one microphone track, all stopped, give exactly `video ended` and `audio ended`. One track
  // still running would add `video live` or `audio live` and fail the comparison.
  const states = await guard.evaluate(`opened.map(({ kind, readyState }) => kind + ' ' + readyState)`);
  assert.deepEqual(new Set(states as string[]), new Set(['video ended', 'audio ended']));

  await button(guard, 'Reportar incidente').click();
  await button(guard, 'Agregar «Luz fundida» a la descripción').click();
  await guard.getByLabel(/^Ubicación/).fill('Rampa');
  await button(guard, 'Enviar reporte').dblclick();
  await guard.getByText('Incidentes reportados').waitFor();
  await button(guard, 'Finalizar ronda').click();
  await guard.getByText('Falta 1 punto por escanear. ¿Finalizar la ronda de todas formas?').waitFor();
  await guard.getByRole('alertdialog').getByText('Finalizar ronda').last().click();
  await button(guard, 'Iniciar ronda').waitFor();

  // The round just walked is the last row of the table. One incident in it also shows that the
  // double press on sending the report did not file it twice.
  const round = server.store.table(roundTable).all().at(-1)!;
  assert.equal(round.incidents.length, 1);
  const board = await app.open({ as: 'board', path: '/patrullaje' });
  await button(board, 'Ver historial').click();
  // Two lookaheads, so the label may name the points and the incident in either order. Two of
  // three points match the warning the guard got about one point left to scan.
  await button(board, /^(?=.*2 \/ 3 puntos)(?=.*1 incidente)/)
    .first()
    .click();
  await board.getByText('2 de 3 puntos escaneados').waitFor();
  await board.getByText('Efraín Batista').waitFor();
  await board.getByText('Novedad', { exact: true }).waitFor();
  await board.getByText('Rampa').waitFor();
  // Started before the press, because the stop button is there no longer than the short recording
  // plays and a wait begun afterwards could miss it.
  const playing = board.waitForFunction(() => document.querySelector('[aria-label="Detener audio"]')); // for a second
  await button(board, 'Reproducir audio').click();
  await playing;
  await button(board, 'Reproducir audio').waitFor(); // it is over, so it could be heard
  await button(board, 'Ver foto del punto Piscina').click();
  const photo = board.getByLabel('Piscina', { exact: true }).locator('img').last();
  await photo.waitFor({ state: 'attached' });
  // An image that has not loaded, or failed to, has a natural width of 0, so this proves that the
  // picture arrived and that it is wider than a thumbnail of up to 600 pixels.
  assert.ok(await photo.evaluate((picture: HTMLImageElement) => picture.naturalWidth > 600));
});
