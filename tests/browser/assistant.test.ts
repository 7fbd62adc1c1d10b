/*
 * Drives the assistant in a browser against one app, which is started before the tests and closed
 * after them. The tests share that app's server and store, but each opens a page of its own. The
 * first follows a conversation through its confirmations and compares what the page says with what
 * the store holds. The second speaks into a microphone, first with the server's own answer and
 * then with a transcription put in its place. The third measures where the greeting is drawn.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { reservationTable } from '../../server/domains/reservations/records';
import { visitTable } from '../../server/domains/visits';
import { startApp } from './app';
import { button, say } from './page';

/**
 * Set before the tests run, so only their bodies and the helpers may read it. The clock it gets,
 * 09:10 at UTC-5, is 14:10 UTC: "mañana" in the messages below is Tuesday, 2 March.
 */
let app: Awaited<ReturnType<typeof startApp>>;
// A Monday.
before(async () => void (app = await startApp({ clock: '2027-03-01T09:10:00-05:00' })));
after(() => app.close());

/** Waits for the action that the assistant proposes, and confirms or declines it. */
const decide = async (page: Page, what: RegExp, name: 'Confirmar' | 'Cancelar') => {
  const sheet = page.getByRole('alertdialog', { name: 'Confirmar acción' });
  await sheet.getByText(what).waitFor();
  // Pressed twice on purpose: the exact lists of bookings compared below would show a second one.
  await sheet.getByRole('button', { name, exact: true }).dblclick();
  // Without this wait, the next step could still meet the old sheet.
  await sheet.waitFor({ state: 'detached' });
};

test('a resident asks, books, cancels and registers a visit', async () => {
  const { server } = app;
  const page = await app.open({ as: 'resident' });
  await page.getByText('Asistente IA').click();

  await button(page, '¿Tengo paquetes pendientes?').click();
  await page.getByText('Librería Central').waitFor();
  // The order matters: the last suggestion leaves the assistant asking who comes and when, and the
  // message after the loop answers that.
  for (const [suggestion, reply] of [
    ['¿Qué dice el reglamento sobre mascotas?', 'Se permiten mascotas'],
    ['Quiero registrar una visita', '¿Quién viene, qué día y a qué hora?'],
  ]) {
    await button(page, 'Nueva conversación').click();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Empezar nueva' }).click();
    await button(page, suggestion).click();
    await page.getByText(reply).waitFor();
  }
  await say(page, 'Ana Pérez, mañana a las 4');
  await decide(page, /Registrar la visita de Ana Pérez, mañana, martes 2 de marzo, a las 4:00/, 'Confirmar');
  await page.getByText(/registré la visita de Ana Pérez/).waitFor();
  assert.ok(server.store.table(visitTable).find(({ visitors }) => visitors[0].name === 'Ana Pérez'));

  // Reads the store anew at each call. ISO times compare as text, so the bound keeps what was
  // created from the clock's start on, 14:10 UTC; a row without `createdAt` counts as '' and is
  // left out.
  const booked = () =>
    server.store
      .table(reservationTable)
      .where(({ createdAt = '' }) => createdAt >= '2027-03-01T14:10')
      .map(({ status, startTime }) => [status, startTime]);
  await say(page, 'reserva la cancha mañana a las 6 de la tarde');
  await decide(page, /Reservar Cancha de tenis, mañana, martes 2 de marzo, de 6:00/, 'Cancelar');
  await page.getByText('Está bien, no hice nada.').waitFor();
  assert.deepEqual(booked(), []);
  await say(page, 'reserva la cancha mañana a las 6 de la tarde');
  await decide(page, /Reservar Cancha de tenis/, 'Confirmar');
  await page.getByText(/quedó reservado: Cancha de tenis/).waitFor();
  // Six in the evening at UTC-5 is 23:00 UTC on the same day.
  assert.deepEqual(booked(), [['ACTIVE', '2027-03-02T23:00:00.000Z']]);

  await say(page, 'cancela la reserva de mañana');
  await decide(page, /Cancelar la reserva de Cancha de tenis/, 'Confirmar');
  await page.getByText(/cancelé la reserva/).waitFor();
  // Cancelling keeps the row and its start, and changes the status alone.
  assert.deepEqual(booked(), [['CANCELLED', '2027-03-02T23:00:00.000Z']]);

  // After a reload, the conversation shows its end, and leads back.
  await page.reload();
  const latest = page.getByText(/cancelé la reserva/);
  await latest.waitFor();
  // An element that isn't drawn has no box; `y` is then 0 and fails the check below.
  const { y = 0 } = (await latest.boundingBox()) ?? {};
  assert.ok(y > 60 && y < 740, String(y));
  await button(page, 'Volver').click();
  await page.getByText('Asistente IA').waitFor();
});

test('a resident speaks, reads what was understood and sends it', async () => {
  // Only a phone with a camera has a microphone here.
  const page = await app.open({ as: 'owner', path: '/asistente', sees: 'nada', permissions: ['microphone'] });
  // Given an interval of 50 ms, the recorder hands over sound while it still records; without one,
  // data would come only at the stop, and `dictate` waits for data before it stops. The listener
  // adds up the bytes in the global `heard`.
  await page.evaluate(`
    const { start } = MediaRecorder.prototype;
    MediaRecorder.prototype.start = function () {
      this.addEventListener('dataavailable', ({ data }) => (heard += data.size));
      start.call(this, 50);
    };
  `);
  const dictate = async () => {
    // Back to zero, so that the second dictation waits for its own sound and not for that of the
    // first.
    await page.evaluate('globalThis.heard = 0');
    await button(page, 'Dictar mensaje por voz').click();
    await page.waitForFunction('globalThis.heard');
    await button(page, 'Detener y transcribir').press('Enter'); // it moves too much for a click
  };
  await dictate();
  await page.getByText(/La transcripción de voz no está configurada/).waitFor();
  await button(page, 'Entendido').click();

  // Set only after the first dictation, which had to reach the server to be told that nothing is
  // configured.
  await page.route('**/ai/speech-to-text', (route) => route.fulfill({ json: { text: '¿Qué reservas tengo?' } }));
  await dictate();
  const field = page.getByLabel('Mensaje para el asistente');
  // The transcription lands in the field and waits there: it is sent by the button below, once it
  // was read.
  await page.waitForFunction((input) => (input as HTMLTextAreaElement).value, await field.elementHandle());
  assert.equal(await field.inputValue(), '¿Qué reservas tengo?');
  await button(page, 'Enviar mensaje').click();
  await page.getByText('Estas son tus reservas:').waitFor();
});

test('it opens at its greeting, also where that is longer than the screen', async () => {
  // Larger letters on a small screen make the greeting longer than what fits.
  const page = await app.open({
    as: 'director',
    path: '/asistente',
    letters: 1.3,
    viewport: { width: 360, height: 640 },
  });
  const greeting = page.getByText('Asistente del edificio');
  await greeting.waitFor();
  await page.waitForTimeout(500); // a list that opens at its end gets there a moment later
  // Had the list gone to its end, the greeting's first line would have moved up past this height.
  assert.ok((await greeting.boundingBox())!.y > 100);
});
