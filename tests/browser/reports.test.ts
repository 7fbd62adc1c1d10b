/*
 * Follows reports and a fine through pages of several roles at once and checks that one person's
 * step reaches the others. Pages that should be told are opened before the step, so what appears
 * there later has arrived without a reload. Most steps go through the interface, some are sent to
 * the server directly as a role, and the store is read to confirm what was saved. The tests share
 * one server, and each closes its browser contexts at the end so that its pages don't go on asking
 * that server.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { picture } from '../../server/demo';
import { expedienteTable } from '../../server/domains/expediente';
import { reportTable } from '../../server/domains/report';
import { startApp } from './app';
import { button, chooseFiles, say, shown } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * Looks inside the dialog, whichever of the two roles it has, because the page beneath can carry a
 * button of the same name: "Emitir medida" both opens the question and answers it.
 */
const confirm = (page: Page, name: string) =>
  page.getByRole('alertdialog').or(page.getByRole('dialog')).getByRole('button', { name }).click();

test('a leak is reported with a photo, taken, answered and handed to a topic; its reporter sees each step and the end', async () => {
  const { server } = app;
  const admin = await app.open({ as: 'admin', path: '/reportes' });
  const guard = await app.open({ as: 'guard', path: '/reportes/lista' });
  // Waits for a row that is already there, so the guard's list is known to be loaded before the
  // new report exists.
  await button(guard, /ascensor/).waitFor();
  const resident = await app.open({ as: 'resident', path: '/reportes/lista' });
  await button(resident, 'Nuevo reporte').click();
  await resident.getByRole('radio', { name: /^Mantenimiento/ }).click();
  await resident.getByRole('textbox', { name: /^Descripción/ }).fill('Gotea el techo del baño');
  await resident.getByRole('switch', { name: 'Marcar como urgente' }).click();
  const photo = picture(40, 30, () => [90, 120, 160]);
  await chooseFiles(button(resident, 'Galería'), { name: 'techo.png', mimeType: 'image/png', buffer: photo });
  // The button to remove the file shows that the photo has been attached. Sending earlier could
  // leave it out, and the row expected below counts one attachment.
  await button(resident, 'Quitar archivo 1').waitFor();
  await button(resident, 'Enviar reporte').dblclick();
  await button(resident, /^Mantenimiento, Abierto, Gotea el techo del baño, Urgente, 1 adjuntos$/).click();
  // The newest record is the one just sent, as nobody else adds reports meanwhile. The object is
  // kept because its link to a topic is read from it much later, once the administration has made
  // that link.
  const report = server.store.table(reportTable).all().at(-1)!;
  // The send button was pressed twice in a row, and exactly one report may come of it.
  assert.equal(
    server.store.table(reportTable).where(({ description }) => /Gotea el techo/.test(description)).length,
    1,
  );

  // It appears in the others' open lists.
  const row =
    /^Mantenimiento, Abierto, Gotea el techo del baño, Camila Ríos · Torre A · Piso 5 · 5B, Urgente, 1 adjuntos$/;
  // Both staff pages must show the same label, which, unlike the one the reporter sees, also names
  // the reporter and the unit.
  await button(admin, row).waitFor();
  await button(guard, row).click();
  await button(guard, 'Tomar caso').click();
  // Nothing is pressed on the reporter's page between these steps; the guard's action alone has to
  // change it.
  await shown(resident, 'Efraín Batista tomó el caso.').waitFor();
  await shown(resident, 'En proceso').waitFor();
  await say(guard, 'Voy con el plomero');
  await shown(resident, 'Voy con el plomero').waitFor();
  await say(resident, 'Los espero');
  await shown(guard, 'Los espero').waitFor();

  await button(admin, /Gotea el techo del baño/).click();
  await button(admin, 'Ver adjunto 1').click();
  // Several buttons may begin with this word, and a click on more than one match would fail, so
  // the first is taken.
  await button(admin, /^Cerrar/)
    .first()
    .click();
  await button(admin, 'Vincular a tema existente').click();
  await button(admin, /Seguro del edificio/).click();
  await confirm(admin, 'Vincular');
  await shown(admin, 'Tema: Seguro del edificio · Abierto').waitFor();
  // The topic is the board's: its title is not the reporter's to know.
  await shown(resident, 'Caso tomado por la administración').waitFor();
  // Checked after the notice about the handover has arrived; before that, the title would be
  // missing in any case.
  assert.equal(await resident.getByText('Seguro del edificio').count(), 0);
  // The guard's page is still open on the report and has to lose the button by itself once the
  // case belongs to the administration.
  await button(guard, 'Marcar como resuelto').waitFor({ state: 'detached' });

  // Typed but deliberately not sent: the report closes while this text is still in the box.
  await resident.getByPlaceholder('Escribe un mensaje...').fill('Todavía gotea');
  const topicId = report.linkedTopicId!;
  // The board closes the topic, not the report. The report linked to it has to close along with
  // it, and the reporter's open page has to show that.
  await server.as('board').patch(`/topics/${topicId}/status`, { status: 'CERRADO' });
  await shown(resident, 'El reporte se cerró.').waitFor();
  await shown(resident, 'Este reporte está cerrado').waitFor();
  await shown(resident, 'Todavía gotea').waitFor(); // the unsent text stays, to be copied
  await button(resident, 'Descartar').click();
  await shown(resident, 'Lo que escribiste no se envió').waitFor({ state: 'detached' });
  await Promise.all([admin, guard, resident].map((page) => page.context().close()));
});

test('without the real-time channel an answer still appears by itself, and each poll loads only the messages', async () => {
  const { server } = app;
  const { _id } = server.store.table(reportTable).find(({ description }) => /filtración/.test(description))!;
  const page = await app.open({ as: 'neighbor', path: '/reportes/lista' });
  // Sockets are intercepted only if they are created after this call, and the page has already
  // been opened once. The navigation further down loads it anew, with the channel cut and the
  // clock under control from the start.
  await page.routeWebSocket(/socket\.io/, (connection) => connection.close());
  await page.clock.install();
  const calls: string[] = [];
  // Keeps what follows the report's id in an address: a request for its messages gives
  // "/messages", while one that has nothing to do with this report gives undefined and is filtered
  // out below.
  page.on('request', (request) => calls.push(request.url().split(`/reports/${_id}`)[1]));
  await page.goto(`${server.url}/reportes/${_id}`);
  await shown(page, 'No hay mensajes aún. Inicia la conversación.').waitFor();
  // Starts waiting for the response before it moves the clock, as a quick answer could otherwise
  // slip by. It returns once the body has arrived too.
  const look = async () => {
    const answer = page.waitForResponse((response) => response.url().endsWith('/messages'));
    await page.clock.fastForward(5000); // without a connection, a thread polls that often
    await (await answer).finished();
  };
  // Forgets the requests made while the page was loading. The array is emptied rather than
  // replaced, because the listener goes on adding to this one.
  calls.length = 0;
  await look();
  await look();
  // Two polls have run by now; the set folds their equal addresses into one entry.
  assert.deepEqual([...new Set(calls)].filter(Boolean), ['/messages']);
  // Sent past the page, which with its channel cut can learn of the message only from its next
  // poll.
  await server.as('guard').post(`/reports/${_id}/messages`, { content: 'Mañana viene el plomero' });
  await look();
  await shown(page, 'Mañana viene el plomero').waitFor();
  await page.context().close();
});

test('a fine is issued, answered late, voted on and resolved, each step by whom it is for', async () => {
  const { server } = app;
  const admin = await app.open({ as: 'admin', path: '/expedientes' });
  // Opened before the fine exists, so the notice has to turn up on a page that is already there.
  const owner = await app.open({ as: 'neighbor' });
  await button(admin, 'Nueva medida').click();
  await admin.getByRole('tab', { name: 'Multa' }).click();
  await button(admin, /^Unidad/).click();
  await admin.getByRole('searchbox', { name: 'Buscar unidad' }).fill('A5A');
  await admin.getByRole('radio', { name: 'Torre A · Piso 5 · 5A' }).click();
  // Typed with a thousands separator. It has to be understood as 1500: the amount is shown back as
  // 1,500.00 before confirming, and the store holds the number 1500 at the end.
  await admin.getByRole('textbox', { name: /^Monto/ }).fill('1,500');
  await admin.getByRole('textbox', { name: /^Descripción/ }).fill('Lavó el auto en el estacionamiento');
  await button(admin, 'Redactar con IA').click();
  // The drafted title sits in an input, whose value a search for text doesn't find, so the values
  // of all inputs are read until one begins as expected.
  await admin.waitForFunction(() =>
    [...document.querySelectorAll('input')].some(({ value }) => /^Multa: Lavó/.test(value)),
  );
  await button(admin, 'Emitir medida').click();
  await admin.getByText(/Monto: .*1,500\.00/).waitFor();
  await confirm(admin, 'Emitir medida');
  await shown(admin, 'Puedes cargar el descargo en nombre del propietario.').waitFor();

  await owner.getByText('Recibiste una multa').first().waitFor();
  // Moves the server's clock by 7 × 86,400,000 ms, which is seven days. The browser's clock stays
  // where it is, so the mark for a late answer has to come from the server's time.
  server.clock.move(7 * 86_400_000);
  await owner.goto(`${server.url}/alertas`);
  await owner.getByText('Multa: Lavó el auto en el estacionamiento').first().click();
  await owner.getByRole('textbox', { name: 'Descargo' }).fill('Era agua de lluvia');
  await button(owner, 'Enviar descargo').click();
  await confirm(owner, 'Enviar descargo');
  await shown(owner, 'Presentado fuera de plazo').waitFor();
  // The owner may answer the fine but not vote on it. The reverse is checked for the board member
  // below, who votes but can't send the answer.
  assert.equal(await button(owner, 'Rechazar').count(), 0);

  // The path is taken from the owner's address, so the board member opens the very same record.
  const board = await app.open({ as: 'director', path: new URL(owner.url()).pathname });
  await board.getByRole('radio', { name: 'Rechazar' }).click();
  await board.getByText('0 a favor · 1 en contra').waitFor();
  assert.equal(await button(board, 'Enviar descargo').count(), 0);

  await admin.reload(); // a notice still covers the button that does it
  await shown(admin, 'Yadira Núñez · Rechazó').waitFor();
  await button(admin, 'Rechazamos el descargo').click();
  await confirm(admin, 'Rechazamos el descargo');
  await shown(admin, 'Se rechazó el descargo: la medida quedó firme.').waitFor();
  await owner.reload();
  await shown(owner, 'Se rechazó el descargo: la medida quedó firme.').waitFor();
  // The owner learns the outcome but not who voted, although the administration's page shows the
  // name next to the vote.
  assert.equal(await owner.getByText('Yadira Núñez').count(), 0);
  // Comparing the whole list also proves that only one fine with this title exists.
  assert.deepEqual(
    server.store
      .table(expedienteTable)
      .where(({ title }) => /^Multa: Lavó/.test(title))
      .map(({ amount, resolution }) => [amount, resolution]),
    [[1500, 'REJECTED']],
  );
  await Promise.all([admin, owner, board].map((page) => page.context().close()));
});
