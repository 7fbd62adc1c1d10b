/*
 * Runs one live assembly from the first person who joins to the closed poll, with several people's
 * browsers open side by side. The managers open and close the poll, the owners join and vote, and
 * the counts must agree on the pages that watch. One owner, the director, loses responses and the
 * real-time connection on purpose, and has to catch up. The steps build on one another: the unit
 * areas set at the start decide the percentages, and the presence figures at the end depend on who
 * joined before.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page, WebSocketRoute } from 'playwright-core';
import { assemblyTable, pollTable, voteTable } from '../../server/domains/assembly';
import { startApp } from './app';
import { answer, sees } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

const FEE = 'Cuota extraordinaria de B/. 45.00 al mes durante seis meses';
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).click();

/**
 * The options have the same labels for each unit, so the radio is looked up inside the group of
 * its unit.
 */
const choose = (page: Page, unit: string, option: string) =>
  page
    .getByRole('radiogroup', { name: `Opciones de voto para ${unit}` })
    .getByRole('radio', { name: option })
    .click();

test('owners join until there is a quorum, and vote by aliquots; who was cut off sees the result all the same', async () => {
  const { store, units } = app.server;
  const [assembly] = store.table(assemblyTable).where(({ status }) => status === 'IN_PROGRESS');
  const poll = store.table(pollTable).find(({ title }) => title === FEE)!;
  const path = `/asambleas/${assembly._id}`;
  // Small areas, to be counted by hand: 1,000 m² in all.
  for (const unit of store.units.of(assembly.propertyId)) store.units.change(unit, { area: 5 });
  // These three make 815 m². The remaining 185 m² of the 1,000 are 37 units of 5 m², so changing
  // any of these numbers changes the percentages expected below.
  for (const [name, area] of Object.entries({ 'A-5B': 400.5, 'A-3C': 200, 'A-3A': 214.5 })) {
    store.units.change(units[name], { area });
  }

  const admin = await app.open({ as: 'admin', path });
  const board = await app.open({ as: 'board', path });
  for (const manager of [admin, board]) {
    await button(manager, 'Gestionar asamblea en vivo').click();
    await sees(manager, 'Sin quórum');
  }
  const owner = await app.open({ as: 'owner', path });
  await button(owner, 'Unirse a la asamblea').dblclick();
  for (const page of [owner, admin, board]) await sees(page, 'Quórum alcanzado');
  await sees(admin, '8 presentes de 9 registrados');

  // For this owner, the real-time connection can be cut separately.
  const director = await app.open({ as: 'director', path: '/perfil' });
  // Gains an entry with each new connection, so that closing them all also hits the current one
  // after a reconnection.
  const connections: WebSocketRoute[] = [];
  await director.routeWebSocket(/socket\.io/, (connection) => {
    connection.connectToServer();
    connections.push(connection);
  });
  // A route applies only to sockets opened after it was set. That is why this page starts on
  // another screen and loads the assembly only now.
  await director.goto(app.server.url + path);
  // The first answer to joining gets lost; the page must still arrive at "En vivo".
  app.server.faults.set({ mode: 'lost', path: `/assemblies/${assembly._id}/join`, times: 1 });
  await button(director, 'Unirse a la asamblea').click();
  await sees(director, 'En vivo');

  await openTab(admin, 'Votaciones');
  await button(admin, `Abrir: ${FEE}`).click();
  await answer(admin, 'Abrir votación');
  for (const page of [owner, director, board]) {
    await openTab(page, 'Votaciones');
    await button(page, FEE).click();
  }
  const choices = {
    'Torre A · Piso 5 · 5B': 'A favor',
    'Torre A · Piso 3 · 3C': 'A favor',
    'Torre B · Piso 2 · 2C': 'En contra',
  };
  // Everything is chosen before anything is sent, so a vote for one unit must not disturb the
  // choices waiting in the others.
  for (const [unit, option] of Object.entries(choices)) await choose(owner, unit, option);
  for (const unit of Object.keys(choices)) {
    await button(owner, `Votar por esta unidad: ${unit}`).click();
    // Waiting here puts the votes into the store in the order of the keys, which the comparison
    // below relies on.
    await button(owner, `Cambiar voto: ${unit}`).waitFor();
  }
  const votes = store.table(voteTable).where(({ pollId }) => pollId === poll._id);
  assert.deepEqual(
    votes.map(({ optionId }) => poll.options.find(({ _id }) => _id === optionId)?.label),
    Object.values(choices),
  );
  const own = 'Torre A · Piso 3 · 3A';
  await choose(director, own, 'En contra');
  await button(director, `Votar por esta unidad: ${own}`).click();
  // 600.5 m² are less than two thirds, and the unit in debt doesn't count.
  for (const page of [owner, director, board]) {
    await sees(page, 'Parcial · en vivo');
    // 400.5 + 200 = 600.5 of 1,000 m², which is 60.05%. The share is taken of the whole building,
    // not of the votes cast.
    await sees(page, '2 (60.1%)');
    // Two units voted against, but only 3A with its 214.5 m² is counted; 2C is the one in debt.
    await sees(page, '1 (21.5%)');
  }

  // The response gets lost, and the same vote is sent again.
  await choose(director, own, 'A favor');
  const ballot = `/assemblies/${assembly._id}/polls/${poll._id}/vote`;
  app.server.faults.set({ mode: 'lost', path: ballot, times: 1 });
  await button(director, `Cambiar voto: ${own}`).click();
  await sees(director, 'No se pudo registrar el voto');
  // The phone can't know which of the two votes counts now.
  assert.equal(await director.getByText(/^Votaste/).count(), 0);
  await button(director, `Cambiar voto: ${own}`).click();
  await sees(director, 'Votaste: A favor');
  // 600.5 + 214.5 = 815 m², now above two thirds. The repeated vote is counted once.
  await sees(owner, '3 (81.5%)');

  // Offline comes first, or the page could reconnect as soon as its sockets are closed. Closing
  // them is a separate step, as going offline need not end an open socket.
  await director.context().setOffline(true);
  connections.forEach((connection) => connection.close());
  await button(admin, `Cerrar: ${FEE}`).click();
  await answer(admin, 'Cerrar votación');
  for (const page of [owner, board]) await sees(page, 'Aprobada');
  // Counted without waiting, after the other pages have shown the result, so the news had its
  // chance to arrive.
  assert.equal(await director.getByText('Aprobada').count(), 0);
  await director.context().setOffline(false);
  await sees(director, 'Aprobada');

  // Somebody who joins late sees the same counts.
  const late = await app.open({ as: 'neighbor', path });
  await button(late, 'Unirse a la asamblea').click();
  await openTab(late, 'Votaciones');
  await button(late, FEE).click();
  await sees(late, '3 votos de 36 elegibles');
  await button(late, 'Ver detalle por unidad').click();
  await late.getByText('Poder · en representación de Eduardo Him').waitFor();
  // Three by the owner and one by the director: changing and resending a vote replaces it. The
  // counts show three because the vote for 2C is stored but left out.
  assert.equal(store.table(voteTable).where(({ pollId }) => pollId === poll._id).length, 4);

  // The live screen also catches up once the connection is back.
  await director.goBack();
  await sees(director, '7/36');
  await director.context().setOffline(true);
  connections.forEach((connection) => connection.close());
  await sees(director, 'Reconectando…');
  await owner.goBack();
  await button(owner, 'Salir de la asamblea').click();
  await answer(owner, 'Salir');
  // The departure must be complete before the director reconnects, or the old figure could still
  // be the right one.
  await button(owner, 'Unirse a la asamblea').waitFor();
  await director.context().setOffline(false);
  await sees(director, 'En vivo');
  // The owner votes for three units, yet the figure drops by two, since the one in debt isn't part
  // of it.
  await sees(director, '5/36');
  await button(owner, 'Unirse a la asamblea').click();
  await sees(director, '7/36');
});
