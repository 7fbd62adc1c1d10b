/*
 * Tests the protocol editor, the list and the protocol's page against a local server. Each test
 * opens a screen in some role, works it through the labels and texts that a user meets, and then
 * compares the screen with the records in the server's table. Faults set on the server stand for
 * refused requests and lost answers. Whatever a screen needs to find from the start is arranged in
 * `before`.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../server/app';
import { protocolTable } from '../../../server/domains/protocols/records';
import { afterDoubleTap, dialogs, gone, openScreen, press, sayYes } from '../../../tests/openScreen';

// Dialogs are agreed to in every test, so a question never blocks one; a test that cares for the
// question reads it from dialogs().
beforeEach(() => void sayYes());

/**
 * These are the store's own records: changing one changes what the server works with. Deleted
 * protocols are found too, because deleting only sets isDeleted.
 */
const protocolsOf = ({ store }: LocalServer, name: string) =>
  store.table(protocolTable).where((each) => each.name === name);
const idOf = (server: LocalServer, name: string) => protocolsOf(server, name)[0]._id;
/**
 * `at` counts the fields of the same label from 0, so 1 is the title of the second step.
 */
const type = (label: string, text: string, at = 0) => fireEvent.changeText(screen.getAllByLabelText(label)[at], text);
const choose = (name: string, at = 0) => fireEvent.press(screen.getAllByRole('radio', { name })[at]);
/** Opens the protocol "Cambio de turno" to be changed. */
async function openEditor(arrange?: (protocol: ReturnType<typeof protocolsOf>[number]) => void) {
  // The id is known only once the server has its records, so the screen gets this object now and
  // `before` fills it in. It has to stay the same object.
  const params = { protocolId: '' };
  const server = await openScreen('EditProtocol', {
    as: 'admin',
    params,
    before: (server) => {
      const [protocol] = protocolsOf(server, 'Cambio de turno');
      arrange?.(protocol);
      params.protocolId = protocol._id;
    },
  });
  // The form is there only after the protocol has loaded; callers can type at once.
  await screen.findByDisplayValue('Cambio de turno');
  return server;
}
/** "A>B B>end": where the steps of a stored protocol lead, by their titles. */
const flowOf = (server: LocalServer, name: string) => {
  const [{ steps }] = protocolsOf(server, name);
  // Both null and an id that no step has read as "end".
  const titleOf = (id: string | null) => steps.find(({ stepId }) => stepId === id)?.title ?? 'end';
  return steps
    .map(({ title, transitions }) => `${title}>${transitions.map((way) => titleOf(way.nextStepId)).join()}`)
    .join(' ');
};

describe('the editor', () => {
  test('tells what is missing, mends the ways while steps come and go, and stores a protocol once', async () => {
    const server = await openScreen('ProtocolsList', { as: 'admin' });
    await press('Crear protocolo');
    await press('Guardar protocolo');
    await screen.findByText('Revisa los campos marcados');
    screen.getByText('Escribe el nombre del protocolo');
    screen.getByText('Escribe el título del paso');
    // The only step can't be removed: a message says so, no dialog asks, and the step stays, so
    // "A" is typed into it below.
    await press('Eliminar paso 1');
    await screen.findByText('El protocolo necesita al menos un paso');
    expect(dialogs()).toEqual([]);

    await type('Nombre del protocolo, obligatorio', ' Fuga de gas ');
    await type('Título, obligatorio', 'A');
    // The steps added here begin at field 1, since "A" already has field 0.
    for (const [at, title] of ['B', 'C', 'D'].entries()) {
      await press('Agregar paso');
      await type('Título, obligatorio', title, at + 1);
    }
    await choose('Decisión');
    await press('Agregar opción');
    await press('Quitar opción 1');
    // A decision keeps at least two options: with the two that are left, which show as "D,D" in
    // the flow below, the buttons for removing are gone.
    expect(screen.queryByRole('button', { name: /^Quitar opción/ })).toBeNull();
    await type('Opción 1', ' ');
    // The order goes from A B C D to A B D C, and without the second step to A D C. Both options
    // of A led to B and must now lead to D, and C, now the last, must end the protocol.
    await press('Subir paso 4');
    await press('Eliminar paso 2');
    await waitFor(() => expect(dialogs()[0][0]).toBe('¿Eliminar el paso 2?'));
    await gone(() => screen.queryByText('Paso 4'));

    await press('Guardar protocolo');
    // The blank typed into the option above counts as no text.
    await screen.findByText('Escribe el texto de la opción');
    await type('Opción 1', 'Sí');
    // The app reports a failure while an answer is lost, so saving again must not leave two
    // protocols behind.
    server.faults.set({ mode: 'lost', path: '/protocols', after: 1 });
    await press('Guardar protocolo');
    await screen.findByText('No se pudo guardar el protocolo. Intenta de nuevo. Revisa tu conexión.');
    server.faults.set({ mode: 'none' });
    await press('Guardar protocolo');
    await screen.findByText('Protocolo creado');
    await screen.findByRole('button', { name: 'Fuga de gas, Diario' });
    // The name was typed with blanks around it and is found without them.
    expect(protocolsOf(server, 'Fuga de gas')).toHaveLength(1);
    expect(flowOf(server, 'Fuga de gas')).toBe('A>D,D D>C C>end');
  });

  test('begins with the step at which runs begin, and marks what nothing leads to', async () => {
    // Makes the second of the two stored steps the start, so the editor has to show them the other
    // way round.
    const server = await openEditor((protocol) => (protocol.startStepId = protocol.steps[1].stepId));
    expect(screen.getAllByLabelText('Título, obligatorio').map(({ props }) => props.value)).toEqual([
      'Novedades del turno anterior',
      'Recibe la garita',
    ]);
    // "Novedades" ends the protocol, so no way leads to "Recibe la garita" any more until one is
    // chosen below.
    screen.getByText('Ningún paso lleva a este: el guardia nunca lo verá.');
    await press('Después de este paso: Terminar protocolo');
    await choose('Paso 2: Recibe la garita');
    await gone(() => screen.queryByText('Ningún paso lleva a este: el guardia nunca lo verá.'));

    await type('Descripción', ' ');
    await press('Guardar cambios');
    await screen.findByText('Protocolo actualizado');
    const [stored] = protocolsOf(server, 'Cambio de turno');
    // A blank description is stored as an empty one, and the start is whatever step stands first
    // in the editor.
    expect(stored).toMatchObject({ description: '', startStepId: stored.steps[0].stepId });
    // The checklist wasn't touched, and saving must not lose it although its step changed place.
    expect(stored.steps[1].checklistItems).toContain('Llaves completas');
  });

  test('takes out one point of a checklist, however often its bin is tapped', async () => {
    const server = await openEditor();
    // All points except the first, which is what has to be left after three taps.
    const [, ...others] = protocolsOf(server, 'Cambio de turno')[0].steps.flatMap((step) => step.checklistItems ?? []);
    // The next point's bin has come to lie under the finger by the second tap, and by the third.
    const tap = () =>
      fireEvent.press(screen.getByLabelText('Quitar punto 1'), { nativeEvent: { pageX: 350, pageY: 600 } });
    for (let taps = 0; taps < 3; taps++) await tap();
    expect(screen.getAllByLabelText(/^Punto \d+$/).map(({ props }) => props.value)).toEqual(others);
  });

  test('leads the step that was the last to one that is added after it', async () => {
    const server = await openEditor();
    await press('Agregar paso');
    // The new step is the third, so its title is field 2. The step before it used to end the
    // protocol and has to lead here now.
    await type('Título, obligatorio', 'Firma', 2);
    await press('Guardar cambios');
    await screen.findByText('Protocolo actualizado');
    expect(flowOf(server, 'Cambio de turno')).toBe(
      'Recibe la garita>Novedades del turno anterior Novedades del turno anterior>Firma Firma>end',
    );
  });
});

describe('the list', () => {
  test('finds protocols by words and category, and starts one for a guard', async () => {
    await openScreen('ProtocolsList', { as: 'guard' });
    await screen.findByText('Emergencias (2)');
    expect(screen.queryByRole('button', { name: 'Crear protocolo' })).toBeNull();
    // Capitals and blanks around the word make no difference.
    await type('Buscar protocolo…', ' AGUA ');
    await gone(() => screen.queryByText('Incendio'));
    screen.getByText('Fuga de agua');
    // The word stays while the category changes, and no daily protocol has it, so the message
    // names the word.
    await fireEvent.press(screen.getByRole('tab', { name: 'Diarios' }));
    await screen.findByText('No hay protocolos que coincidan con «AGUA».');
    await fireEvent.press(screen.getAllByRole('button', { name: 'Borrar búsqueda' }).at(-1)!); // the field has one too
    // The card's label is name, description and category; the full stop before the last comma
    // belongs to the description.
    await press('Cambio de turno, A las 6 de la mañana y a las 6 de la tarde., Diario');
    await waitFor(() => expect(dialogs()).toEqual([['Cambio de turno', 'Tiene 2 pasos. ¿Quieres iniciarlo ahora?']]));
    await screen.findByText('Paso 1 de 2');
  });

  test('keeps categories that the app doesn’t know in a last section', async () => {
    await openScreen('ProtocolsList', {
      as: 'board',
      before: (server) => {
        // The cast gets a category past the types that the app's enum lacks.
        const odd = { category: 'PRIMEROS_AUXILIOS' as never };
        Object.assign(protocolsOf(server, 'Incendio')[0], odd);
      },
    });
    await screen.findByText('Primeros auxilios (1)');
    // With its category changed, "Incendio" is no longer an emergency and must leave this chip.
    await fireEvent.press(screen.getByRole('tab', { name: 'Emergencias' }));
    await gone(() => screen.queryByText('Incendio'));
  });
});

test('a protocol is switched off, copied and deleted on its page, and nothing changes when that fails', async () => {
  const params = { protocolId: '' };
  const server = await openScreen('ProtocolDetail', {
    as: 'admin',
    params,
    // Runs before the page opens, so the id is in place when the page reads its params.
    before: (server) => void (params.protocolId = idOf(server, 'Incendio')),
  });
  await screen.findByText('Flujo del protocolo');
  // The way is shown with its target's place counted from 1 and its title.
  screen.getByText('Falsa alarma → Paso 6: Foto del panel de incendios');
  // Only the next request fails: the first press must leave the protocol as it was, and the second
  // one works.
  server.faults.set({ mode: 'error', path: '/protocols', times: 1 });
  await press('Desactivar');
  await screen.findByText('No se pudo actualizar el protocolo');
  await press('Desactivar');
  await screen.findByText('Protocolo desactivado');
  screen.getByText('Inactivo');

  // The copy is made but its answer is lost. The app has to find it and open its page, without
  // making another.
  server.faults.set({ mode: 'lost', path: `/protocols/${params.protocolId}/duplicate`, times: 1 });
  await press('Duplicar');
  await screen.findByText('Incendio (copia)');
  expect(protocolsOf(server, 'Incendio (copia)')).toHaveLength(1);
  // Without this wait, the next press could be taken for the second tap of a double one.
  await afterDoubleTap();
  await server.as('board').delete(`/protocols/${idOf(server, 'Incendio (copia)')}`);
  await press('Desactivar');
  await screen.findByText('Protocolo no encontrado'); // somebody else was faster
  // Brings the record back, since deleting it only set this flag, so that the page still open can
  // delete it itself.
  protocolsOf(server, 'Incendio (copia)')[0].isDeleted = false;
  await press('Eliminar');
  await screen.findByText('Protocolo eliminado');
  expect(protocolsOf(server, 'Incendio (copia)')[0].isDeleted).toBe(true);
});
