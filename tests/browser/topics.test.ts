/*
 * Follows discussion topics through several people's browsers at once: what one writes, votes or
 * publishes has to reach the others while their pages stay open. The first test creates a topic of
 * the board and shows that a resident finds it neither in the list nor by its address; the second
 * uses a public topic that already exists in the data. Both share one app, and its topic table is
 * read directly where an id or a count is needed.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { topicTable } from '../../server/domains/topics';
import { startApp } from './app';
import { button, say, shown, signIn } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * Finds topics by the beginning of their title and returns a list, so that a topic created twice
 * shows up as a length of 2.
 */
const topicCalled = (title: string) => app.server.store.table(topicTable).where((each) => each.title.startsWith(title));

test('the board discusses, votes and notes in a topic of its own, and residents see nothing of it', async () => {
  const board = await app.open({ as: 'board', path: '/temas' });
  const director = await app.open({ as: 'director', path: '/temas' });
  const resident = await app.open({ as: 'resident', path: '/temas' });
  await button(board, 'Nuevo tema').click();
  await board.getByRole('textbox', { name: /^Título/ }).fill('Guardias de noche');
  await board.getByRole('textbox', { name: /^Descripción/ }).fill('¿Contratamos a uno más?');
  // The double click must create a single topic. The count is taken once the new topic is on the
  // screen, because reading the table does not wait.
  await button(board, 'Crear tema').dblclick();
  await button(board, 'Crear votación').waitFor();
  await shown(board, '¿Contratamos a uno más?').waitFor();
  assert.equal(topicCalled('Guardias').length, 1);

  await director.getByText('Nuevo tema de la junta').click(); // the notice
  await button(director, 'Recargar').click();
  await button(director, 'Guardias de noche').click();
  await say(director, 'Yo sí');
  // The board's page is not reloaded, so the message has to arrive by itself.
  await shown(board, 'Yo sí').waitFor();

  await button(board, 'Crear votación').click();
  const form = board.getByRole('dialog');
  await form.getByRole('textbox', { name: /^Pregunta/ }).fill('¿Uno más?');
  await form.getByRole('textbox', { name: 'Opción 1' }).fill('Sí');
  await form.getByRole('textbox', { name: 'Opción 2' }).fill('No');
  await form.getByRole('button', { name: 'Crear votación' }).click();
  // The name of an option contains its votes and share. It reads "Sí, 0 · 0%" before the director
  // votes and "Sí, 1 · 100%" on the board's page afterwards, one vote out of one.
  await director.getByRole('radio', { name: 'Sí, 0 · 0%' }).click();
  await button(director, 'Votar').click();
  await board.getByRole('radio', { name: 'Sí, 1 · 100%' }).waitFor();
  await button(board, 'Cerrar votación').click();
  // The confirmation has the same label as the button that asked for it. It is the last of the two
  // in the page.
  await button(board, 'Cerrar votación').last().click();
  await shown(director, 'Quién votó').waitFor();
  await shown(director, 'Tu voto: Sí').waitFor();

  await button(board, 'Agregar novedad').click();
  await board.getByRole('textbox', { name: 'Agregar novedad' }).fill('Empieza el lunes');
  await button(board, 'Publicar').click();
  await shown(director, 'Empieza el lunes').waitFor();
  await shown(board, 'Empieza el lunes').waitFor(); // exactly once

  await button(resident, 'Recargar').click();
  // Another topic is awaited first, so that the count of 0 below is taken from a list that has
  // loaded and not from an empty one.
  await button(resident, /^Cambio de las luces/).waitFor();
  assert.equal(await resident.getByText(/Guardias de noche|tema de la junta/).count(), 0);
  // A topic missing from the list could still open by its address, so that is tried as well with
  // the real id.
  await resident.goto(`${app.server.url}/temas/${topicCalled('Guardias')[0]._id}`);
  await resident.getByText('No tienes permiso para ver esta información.').waitFor();
  await Promise.all([board, director, resident].map((page) => page.context().close()));
});

test('in a public topic residents react and vote, and its link leads there after signing in', async () => {
  const [{ _id }] = topicCalled('Cambio de las luces');
  const resident = await app.open({ as: 'resident', path: `/temas/${_id}`, permissions: ['clipboard-read'] });
  const admin = await app.open({ as: 'admin', path: `/temas/${_id}` });
  await button(resident, 'Ir a los mensajes nuevos').click();
  // The label carries the number of likes, so the change from 0 to 1 can be awaited on both pages.
  // last() picks the final message that has none yet.
  await button(resident, 'Me gusta (0)').last().click();
  await button(resident, 'Me gusta (1)').waitFor();
  await button(admin, 'Me gusta (1)').waitFor();
  await button(admin, /^Ver quién lo leyó/)
    .last()
    .click();
  await admin.getByRole('dialog').getByText('Camila Ríos').first().waitFor();
  await button(admin, 'Cerrar').last().click();

  await resident.getByRole('radio', { name: /^Seguir como estamos/ }).click();
  await button(resident, 'Votar').click();
  await shown(resident, 'Tu voto: Seguir como estamos').waitFor();
  await admin.getByRole('radio', { name: /^Seguir como estamos, 1 ·/ }).waitFor();

  await button(resident, 'Compartir enlace').click();
  await resident
    .getByText(/copiado/i)
    .first()
    .waitFor();
  // Reading the clipboard needs the permission that was given when the page was opened.
  const link = await resident.evaluate(() => navigator.clipboard.readText());
  assert.match(link, /\/abrir\.html\?to=ir\/tema/);

  // Path and query are taken over from the link, but not its host. The guest has no session yet,
  // so the destination must outlast the signing in: the question of the topic has to appear
  // without another navigation.
  const guest = await app.open({ path: new URL(link).pathname + new URL(link).search });
  await signIn(guest, 'neighbor@demo.pa');
  await shown(guest, '¿Qué propuesta aprobamos?').waitFor();
  await Promise.all([resident, admin, guest].map((page) => page.context().close()));
});
