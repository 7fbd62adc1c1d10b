/*
 * Writes and edits protocols as the administration would, then compares the stored steps and the
 * links between them with what was arranged on screen. The first test builds a protocol with
 * decisions, reorders and deletes steps, and lets a guard find the result. The second replaces a
 * stored protocol's steps with a hundred and checks that an error far down can be reached and
 * corrected. Steps are addressed by their current number on screen, so each move changes which
 * step the later lines mean.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { protocolTable } from '../../server/domains/protocols/records';
import { startApp } from './app';
import { answer, button } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * The same radio names recur in the choice of type for each step, so `at` picks the step, counted
 * from 0. Where a name occurs once the default will do.
 */
const choose = (page: Page, name: string, at = 0) => page.getByRole('radio', { name, exact: true }).nth(at).click();

test('the administration writes a protocol with decisions, orders its steps, and a guard finds it', async () => {
  const { server } = app;
  const admin = await app.open({ as: 'admin', path: '/protocolos' });
  await button(admin, 'Crear protocolo').click();
  await admin.getByLabel('Nombre del protocolo').fill('Fuga de gas');
  await choose(admin, 'Emergencia');
  const titles = admin.getByLabel('Título');
  const steps = [
    ['¿Dónde huele?', 'Entrada de texto'],
    ['¿Huele fuerte?', 'Decisión'],
    ['Evacúa el piso', 'Lista de verificación'],
    ['Llama al 103', 'Instrucción'],
    ['Cierra la llave', 'Instrucción'],
    ['Foto de la llave', 'Foto requerida'],
    ['¿Sigue oliendo?', 'Decisión'],
    ['Avisa a la administración', 'Instrucción'],
  ];
  for (const [at, [title]] of steps.entries()) {
    // A new protocol already has its first step, so the button is pressed for the second step
    // onwards: seven presses for eight steps.
    if (at) await button(admin, 'Agregar paso').click();
    await titles.nth(at).fill(title);
  }
  for (const [at, [, type]] of steps.entries()) await choose(admin, type, at);
  await admin.getByPlaceholder('Punto 1').fill('Escaleras libres');
  await button(admin, 'Agregar punto').click();
  await admin.getByPlaceholder('Punto 2').fill('Nadie enciende luces');

  // A weak smell skips what only a strong one needs; while it goes on, the guard begins anew.
  await admin.getByPlaceholder('Opción 1').first().fill('Sí');
  await admin.getByPlaceholder('Opción 2').first().fill('No');
  // Both options of the decision in step 2 lead to step 3 at first. Index 1 is the second option,
  // "No", which is sent on to step 5.
  await button(admin, 'Lleva a: Paso 3: Evacúa el piso').nth(1).click();
  await choose(admin, 'Paso 5: Cierra la llave');
  const lost = admin.getByText('Ningún paso lleva a este: el guardia nunca lo verá.');
  // Both options of step 7 lead to step 8 at first, and both are turned back to step 2. After the
  // first change no button at index 1 is left, after the second none at index 0. Step 8 can then
  // no longer be reached, so the warning must appear.
  for (const left of [1, 0]) {
    await button(admin, 'Lleva a: Paso 8: Avisa a la administración').first().click();
    await choose(admin, 'Paso 2: ¿Huele fuerte?');
    await button(admin, 'Lleva a: Paso 8: Avisa a la administración').nth(left).waitFor({ state: 'detached' });
  }
  await lost.waitFor();
  // Step 1 leads to step 2 as well, so the last match is the second option of step 7. Sending it
  // to step 8 again makes that step reachable and the warning goes.
  await button(admin, 'Lleva a: Paso 2: ¿Huele fuerte?').last().click();
  await choose(admin, 'Paso 8: Avisa a la administración');
  await lost.waitFor({ state: 'detached' });

  // The keyboard's focus stays on the step that is moved.
  for (const [press, now] of [
    ['Subir paso 4', 'Subir paso 3'],
    ['Bajar paso 3', 'Bajar paso 4'],
  ]) {
    // Moving up and then down restores the order. The button's number changes with the step, so
    // the focus is looked for under the new label, on the same step.
    await button(admin, press).press('Enter');
    await button(admin, now).and(admin.locator(':focus')).waitFor();
  }
  // The new order renders a moment after the press: a field that has the focus by then keeps it.
  const description = admin.getByLabel('Descripción');
  // Press and focus happen in one call inside the page, leaving no time to render between them.
  // Two separate Playwright calls could let the new order appear first, and the case would not be
  // tested.
  await button(admin, 'Subir paso 4').evaluate(
    (up, field) => {
      (up as HTMLElement).click();
      (field as HTMLElement).focus();
    },
    await description.elementHandle(),
  );
  await titles.nth(2).and(admin.locator('[value="Llama al 103"]')).waitFor();
  // Gives a late change of focus time to happen. Without the pause the check could pass just
  // before the focus is taken away.
  await admin.waitForTimeout(100);
  await description.and(admin.locator(':focus')).waitFor();
  // Step 6 is the photo of the valve, as the move above swapped only steps 3 and 4. Seven steps
  // remain, so a step 8 can no longer be deleted.
  await button(admin, 'Eliminar paso 6').click();
  await answer(admin, 'Eliminar paso');
  await button(admin, 'Eliminar paso 8').waitFor({ state: 'detached' });

  await button(admin, 'Guardar protocolo').dblclick();
  await admin.getByText('Protocolo creado').waitFor();
  const made = server.store.table(protocolTable).where(({ name }) => name === 'Fuga de gas');
  assert.equal(made.length, 1);
  // Turns the id of a following step into its title so that the expected links can be read. An id
  // of `null`, the end of the protocol, becomes "Fin".
  const titleOf = (id: string | null) => made[0].steps.find(({ stepId }) => stepId === id)?.title ?? 'Fin';
  // Plain steps follow the new order: "Llama al 103" now comes before "Evacúa el piso" and leads
  // to it, and "Cierra la llave" skips the deleted photo. Decisions keep the step they were given,
  // not its number: "Sí" still leads to "Evacúa el piso", which moved from place 3 to 4.
  assert.deepEqual(
    made[0].steps.map(({ title, transitions }) => [title, ...transitions.map(({ nextStepId }) => titleOf(nextStepId))]),
    [
      ['¿Dónde huele?', '¿Huele fuerte?'],
      ['¿Huele fuerte?', 'Evacúa el piso', 'Cierra la llave'],
      ['Llama al 103', 'Evacúa el piso'],
      ['Evacúa el piso', 'Cierra la llave'],
      ['Cierra la llave', '¿Sigue oliendo?'],
      ['¿Sigue oliendo?', '¿Huele fuerte?', 'Avisa a la administración'],
      ['Avisa a la administración', 'Fin'],
    ],
  );

  // Changes are only lost on purpose; a second person's are there on return.
  await button(admin, /^Fuga de gas/).click();
  await button(admin, 'Editar').click();
  await admin.getByLabel('Descripción').fill('Nadie enciende nada.');
  await admin.goBack();
  await answer(admin, 'Seguir editando');
  await button(admin, 'Guardar cambios').click();
  await admin.getByText('Protocolo actualizado').waitFor();
  await admin.getByText('Nadie enciende nada.').filter({ visible: true }).waitFor();

  const guard = await app.open({ as: 'guard', path: '/protocolos' });
  // Capitals must find the name written in small letters. The seven steps in the question below
  // are the eight written minus the deleted one.
  await guard.getByPlaceholder('Buscar protocolo…').fill('GAS');
  await button(guard, /^Fuga de gas/).click();
  await guard.getByText('Tiene 7 pasos. ¿Quieres iniciarlo ahora?').waitFor();
});

test('a protocol of a hundred steps opens at once, leads to what is missing far down, and keeps what was typed', async () => {
  const { store } = app.server;
  const protocol = store.table(protocolTable).find(({ name }) => name === 'Incendio')!;
  const [step] = protocol.steps;
  // Builds a chain in which step 0 leads to step 1 and so on, and step 99 to the end. The title at
  // index 80 is left empty to be caught on saving. The test relies on `find` handing out the
  // stored record itself: the changes made here reach the page, and the saved titles are read from
  // the same object.
  protocol.steps = Array.from({ length: 100 }, (_, at) => ({
    ...step,
    stepId: `step-${at}`,
    title: at === 80 ? '' : `Piso ${at}`,
    transitions: [{ ...step.transitions[0], nextStepId: at < 99 ? `step-${at + 1}` : null }],
  }));
  protocol.startStepId = 'step-0';
  const admin = await app.open({ as: 'admin', path: `/protocolos/${protocol._id}` });
  await button(admin, 'Editar').click();
  await admin.getByLabel('Título').nth(1).fill('Sótano');
  await button(admin, 'Guardar cambios').click();
  await admin.getByText('Escribe el título del paso').waitFor();
  // The refused save must put the focus into the empty title, and that is how the field is found.
  // The locator follows the focus, so it serves only until another element is pressed.
  const missing = admin.getByLabel('Título').and(admin.locator(':focus'));
  await missing.fill('Azotea');
  await admin.getByLabel('Título').nth(60).waitFor({ state: 'detached' }); // only those near the screen are rendered
  // Until the steps around it are there, the page moves under a press.
  await missing.scrollIntoViewIfNeeded();
  await button(admin, 'Subir paso 80').waitFor();
  // Index 80 is shown as step 81. Moving it up puts "Azotea" at index 79 and pushes "Piso 79" down
  // to index 80, as the final comparison expects.
  await button(admin, 'Subir paso 81').click();
  await button(admin, 'Subir paso 80').and(admin.locator(':focus')).waitFor();
  await button(admin, 'Guardar cambios').click();
  await admin.getByText('Protocolo actualizado').waitFor();
  const titles = protocol.steps.map(({ title }) => title);
  // "Sótano" was typed near the top and its field may have left the page while the work went on
  // far below. Finding it saved shows that typed text does not depend on its field being rendered,
  // and the length shows that steps not on screen are saved too.
  assert.deepEqual([titles[1], titles[79], titles[80], titles.length], ['Sótano', 'Azotea', 'Piso 79', 100]);
});
