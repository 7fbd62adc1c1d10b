/*
 * Takes one assembly from draft to second call on three phones: a board member prepares and
 * convenes it, an owner gives votes away, and the administration decides on these and calls the
 * assembly again. Double presses and lost answers are mixed in where something is created, and the
 * store is then counted to show that nothing was made twice. The phones stay open throughout, so
 * that each also has to show what the others do.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { assemblyTable, proxyTable } from '../../server/domains/assembly';
import { document } from '../../server/demo';
import { startApp } from './app';
import { answer, button, chooseFiles, press } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * Waits until the page shows the file's name, so that a form isn't sent before it has taken the
 * file in.
 */
const attach = async (page: Page, name: string, file: string) => {
  await chooseFiles(button(page, name), { name: file, mimeType: 'application/pdf', buffer: document('Firmado') });
  await page.getByText(file).waitFor();
};

test('a board member prepares and convenes an assembly, owners give their votes away, and it is called again', async () => {
  const { store, faults } = app.server;
  // Asks the store anew on each call: it finds one assembly after the creation and two after the
  // second call, which keeps the title.
  const assemblies = () => store.table(assemblyTable).where(({ title }) => title === 'Techo nuevo');

  const board = await app.open({ as: 'board', path: '/asambleas' });
  await button(board, /bomba de agua/).waitFor();
  await press(board, 'Nueva asamblea');
  await press(board, 'Crear asamblea');
  await board.getByText('El título es obligatorio').waitFor();
  await board.getByRole('textbox', { name: /^Título,/ }).fill('Techo nuevo');
  await board.getByRole('textbox', { name: /^URL de transmisión/ }).press('Enter'); // on to the agenda
  // Goes to whatever has the focus, so Enter in the field before must have led to the first point
  // of the agenda.
  await board.keyboard.type('Elegir la oferta');
  await attach(board, 'Adjuntar convocatoria', 'convocatoria.pdf');
  await attach(board, 'Adjuntar documento: Punto 1', 'oferta.pdf');
  // The response gets lost after the server has created it.
  faults.set({ mode: 'lost', path: '/assemblies', after: 1, times: 1 });
  await button(board, 'Crear asamblea').dblclick();
  await board.getByText('Asamblea creada como borrador. Convócala cuando esté lista.').waitFor();
  assert.equal(assemblies().length, 1);
  // Shows that the file stayed with its point when the draft was saved.
  await board.getByText('Material de un punto/votación · Punto 1 - Elegir la oferta').waitFor();
  await press(board, 'Convocar asamblea');
  await answer(board, 'Convocar asamblea');
  await board.getByText('La asamblea fue convocada').waitFor();

  const [{ _id: id }] = assemblies();
  const owner = await app.open({ as: 'owner', path: '/calendario' });
  await owner.getByText('Techo nuevo').first().click();
  await press(owner, 'Delegar voto');
  // One vote goes to a stranger with the signed letter, the other to a neighbour.
  await button(owner, /^Unidad que delegas/).click();
  await owner.getByRole('radio', { name: /Torre B/ }).click();
  await owner.getByRole('tab', { name: 'Persona externa' }).click();
  // The blanks around the name must not be stored: the search below compares it exactly.
  await owner.getByRole('textbox', { name: /^Nombre completo/ }).fill(' Marta Castillero ');
  await owner.getByRole('textbox', { name: /^Cédula o documento/ }).fill('8-745-1203');
  await attach(owner, 'Adjuntar carta poder', 'carta.pdf');
  faults.set({ mode: 'lost', path: `/assemblies/${id}/proxies`, after: 1, times: 1 });
  await button(owner, 'Delegar voto').last().dblclick();
  await owner.getByText('Poder enviado. La administración debe aprobarlo.').waitFor();
  // With one unit left, there is nothing to choose.
  await owner.getByRole('tab', { name: 'Otro propietario' }).click();
  // Finds the neighbour by unit instead of by name.
  await owner.getByRole('textbox', { name: /^Propietario que te representa/ }).fill('a 5-5a');
  await button(owner, /^Zuleika Córdoba/).click();
  await press(owner, 'Delegar voto');
  await owner.getByText('Todas tus unidades ya tienen un poder en esta asamblea.', { exact: false }).waitFor();
  const sent = store.table(proxyTable).where(({ assemblyId }) => assemblyId === id);
  // One for each unit, in spite of the double press and the lost answer.
  assert.equal(sent.length, 2);
  assert.ok(sent.find(({ delegateName }) => delegateName === 'Marta Castillero')?.documentUrl);

  const admin = await app.open({ as: 'admin', path: `/asambleas/${id}` });
  await admin.getByText('2 pendientes de revisión').waitFor();
  await press(admin, 'Revisar poderes');
  // What the two confirmations say. Waiting for them shows which proxy is being decided on, as
  // both buttons carry the name of the same owner.
  const [marta, zuleika] = [/Marta Castillero votará por Torre B/, /Andrés Peñalba tendrá que delegar/];
  // Two buttons fit at this point. After the approval only one request is left to decide on, so
  // the rejection needs no `first()`.
  await button(admin, 'Aprobar · Andrés Peñalba').first().click();
  await admin.getByText(marta).waitFor();
  await answer(admin, 'Aprobar');
  await admin.getByText('Pendientes (1)').waitFor();
  await button(admin, 'Rechazar · Andrés Peñalba').click();
  await admin.getByText(zuleika).waitFor();
  await answer(admin, 'Rechazar');
  await admin.getByText('No hay poderes en "Pendientes".').waitFor();
  // The open form learns of it live, and the unit's vote can be given away again.
  await owner.getByText('Rechazado', { exact: true }).waitFor();
  await owner.getByText('Aprobado', { exact: true }).waitFor();
  // The rejected proxy has freed its unit, so the form offers to give a vote away once more.
  await button(owner, 'Delegar voto').last().waitFor();

  // Nobody comes: the assembly is called again, for an hour later.
  await owner.goBack();
  await admin.goBack();
  await press(admin, 'Iniciar asamblea');
  await answer(admin, 'Iniciar asamblea');
  // Appears on the owner's phone without a reload, as soon as the assembly has started.
  await button(owner, 'Unirse a la asamblea').waitFor();
  await press(admin, 'Crear 2.ª convocatoria');
  // This time the answer to the second call gets lost, so the repeated request has to find the
  // assembly that the first one made.
  faults.set({ mode: 'lost', path: `/assemblies/${id}/second-call`, times: 1 });
  await button(admin, 'Crear 2.ª convocatoria').last().dblclick();
  await admin.getByText('Se creó la 2.ª convocatoria').waitFor();
  await button(admin, /^Ver 2.ª convocatoria/).click();
  await admin.getByText('2.ª convocatoria', { exact: true }).last().waitFor();
  await admin.getByText('No hay poderes pendientes de revisión.').last().waitFor();
  // Relies on the store giving the assemblies in the order in which they were created.
  const [, second] = assemblies();
  assert.equal(assemblies().length, 2);
  const kept = store.table(proxyTable).where(({ assemblyId }) => assemblyId === second._id);
  // Of the two proxies only the approved one moves on to the second call, still approved; the
  // rejected one stays behind.
  assert.deepEqual(
    kept.map(({ delegateName, status }) => [delegateName, status]),
    [['Marta Castillero', 'APPROVED']],
  );
});
