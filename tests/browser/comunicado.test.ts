/*
 * Takes a notice from rough notes to publication in a browser, and one that is too long as far as
 * its sharing. Both tests use one app started beforehand; the first follows a notice through
 * draft, sheet, audience, confirmation and calendar, then reads the store and opens the result as
 * an owner. Its later steps build on the earlier ones: the subject typed near the start is what
 * finds the broadcast at the end.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { broadcastTable } from '../../server/domains/broadcasts';
import { entryTable } from '../../server/domains/calendar';
import { startApp } from './app';
import { answer, button } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

const NOTES =
  'Buenas vecinos, el viernes 29 de enero no habrá agua de 8:00 a. m. a 2:00 p. m. porque arreglan la bomba. ¡Gracias!';

test('rough notes become a sheet, wait for their writer, and go out with their date in the calendar', async () => {
  const { store } = app.server;
  const page = await app.open({ as: 'admin', path: '/comunicados/enviados' });
  await button(page, /^Nuevo/)
    .first()
    .click();
  await page.getByLabel('Escribe el comunicado').fill(NOTES);
  await button(page, 'Generar con IA').dblclick();
  await page.getByLabel('Asunto').fill('Sin agua el viernes');

  // Left while writing, right after the last key: the draft is kept.
  await page.goBack();
  await button(page, 'Salir').click();
  await button(page, /^Nuevo/)
    .first()
    .click();
  await page.getByText('Tienes un borrador sin publicar').waitFor();
  await button(page, 'Recuperar borrador').click();
  assert.equal(await page.getByLabel('Asunto').inputValue(), 'Sin agua el viernes');

  // The wait is set up before the press, since a download that starts sooner would be missed; it
  // is awaited only afterwards.
  const download = page.waitForEvent('download');
  await button(page, 'Compartir').click();
  assert.equal((await download).suggestedFilename(), 'comunicado.png');

  // Moves the end from two to three o'clock, so `keyFacts.when` further down shows that the
  // corrected value was published and not the one in the notes.
  await page.getByLabel('Valor del dato 2').fill('8:00 a. m. a 3:00 p. m.');
  await button(page, /^Destinatarios/).click();
  await page.getByRole('radio', { name: 'Solo propietarios' }).click();
  await button(page, 'Publicar').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Publicar' }).dblclick();
  await page.getByText('Agregar al calendario').waitFor();
  await button(page, 'Agregar seleccionados').dblclick();
  await page.getByText('Se agregaron 1 al calendario.').waitFor();

  // All matches are collected, so a second broadcast from the double press would make the length
  // 2.
  const sent = store
    .table(broadcastTable)
    .all()
    .filter(({ title }) => title === 'Comunicado: Sin agua el viernes');
  assert.equal(sent.length, 1);
  assert.ok(sent[0].imageUrl);
  assert.equal(sent[0].targetAudience, 'OWNERS');
  assert.equal(sent[0].keyFacts?.when, 'Viernes 29 de enero · 8:00 a. m. a 3:00 p. m.');
  const entries = store
    .table(entryTable)
    .all()
    .filter(({ date }) => date.endsWith('-01-29'));
  assert.equal(entries.length, 1);

  const owner = await app.open({ as: 'owner', path: `/comunicados/${sent[0]._id}` });
  await button(owner, 'Ampliar la infografía').waitFor();
});

test('a notice too long for its sheet and for the app is shared all the same, and whoever publishes it is told', async () => {
  const page = await app.open({ as: 'admin', path: '/comunicados/generador' });
  await page.getByLabel('Escribe el comunicado').fill('Se informa lo siguiente. Gracias.');
  await button(page, 'Generar con IA').click();
  const rule = 'Los vecinos deben respetar las normas del reglamento de la piscina y del gimnasio.';
  // Each line has 82 characters of rule plus its number, which makes 3,992 in all with the line
  // breaks.
  await page.getByLabel('Texto principal').fill(Array.from({ length: 46 }, (_, at) => `${at + 1}. ${rule}`).join('\n'));
  await button(page, 'Publicar').click();
  // One pattern for both warnings: they must stand in the same text, the one about the image
  // first.
  await page.getByText(/la imagen saldrá sin el final\.\s+El texto es demasiado largo para la app/).waitFor();
  await answer(page, 'Cancelar');
  const download = page.waitForEvent('download');
  await button(page, 'Compartir').click();
  assert.equal((await download).suggestedFilename(), 'comunicado.png');
  await page.close();
});
