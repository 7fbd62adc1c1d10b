/*
 * Tests how a guard carries out a protocol, and the history of such runs, against a local server.
 * `start` opens the list and goes on to a run, and `latest` reads the stored run, so that each
 * test can compare the screen with the server. Faults refuse, hold back or lose answers, and moved
 * clocks stand for long pauses. Several tests leave the run and come back to see that nothing
 * entered is lost. The last ones check two plain functions without a screen.
 */
import { AppState } from 'react-native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../server/app';
import { MINUTE } from '../../../server/clock';
import { protocolTable } from '../../../server/domains/protocols/records';
import { runTable } from '../../../server/domains/protocols/runs';
import { afterDoubleTap, dialogs, openScreen, press, sayYes } from '../../../tests/openScreen';
import { protocolsAPI, type ProtocolStep } from '@/api/protocols';
import { navigationRef } from '@/navigation/ref';
import { fieldsOf, NOTHING } from './ExecuteProtocolScreen/run';
import { isLocalPhoto } from './ExecutionDetailScreen/photos';

// Agrees to the questions that come on leaving and on cancelling a run.
beforeEach(() => void sayYes());

const idOf = (server: LocalServer, name: string) =>
  server.store.table(protocolTable).find((protocol) => protocol.name === name)!._id;

/** A guard starts a protocol from the list, as the app does. */
async function start(name: string, before?: (server: LocalServer, id: string) => unknown) {
  const server = await openScreen('ProtocolsList', {
    as: 'guard',
    // Arranges records before the list opens, with the id of the protocol that is about to start.
    before: (server) => before?.(server, idOf(server, name)),
  });
  // Skips the list's question. The list stays beneath the run, which is why going back in these
  // tests waits for its search field.
  await act(() => navigationRef.navigate('ExecuteProtocol', { protocolId: idOf(server, name) }));
  // A function, so that each call reads the table anew: the last row is another one as soon as a
  // second run begins.
  return { server, latest: () => server.store.table(runTable).all().at(-1)! };
}

/** Presses the step's button, and then the one of the same name in the camera that it opens. */
async function takePhoto() {
  await press('Tomar foto');
  // The step's button and the camera's share a name, and the camera's may not be ready yet. Once
  // both can be pressed, the second is the camera's.
  await waitFor(() => expect(screen.getAllByRole('button', { name: 'Tomar foto', disabled: false })).toHaveLength(2));
  await fireEvent.press(screen.getAllByRole('button', { name: 'Tomar foto' })[1]);
}

test('a step that needs a photo waits for it; what failed to arrive is taken out, and a lost answer sent again', async () => {
  const { server, latest } = await start('Corte de luz');
  await screen.findByText('Paso 1 de 5');
  // Refused, since this step can't go on without a photo.
  await press('Continuar');
  await screen.findByText('Toma una foto para continuar');

  // The upload fails, so the photo must go from the step again; the check for a second photo
  // further down relies on it.
  server.faults.set({ mode: 'error', path: '/protocols/executions' });
  await takePhoto();
  await screen.findByText('No se pudo subir la foto. Intenta de nuevo.');
  // Held requests stay unanswered until the mode changes, which keeps the photo uploading long
  // enough to try going on.
  server.faults.set({ mode: 'held', path: '/protocols/executions' });
  await afterDoubleTap();
  await takePhoto();
  await screen.findByLabelText('Subiendo…');
  await press('Continuar');
  await screen.findByText('Espera a que terminen de subir las fotos');
  server.faults.set({ mode: 'none' });
  await screen.findByLabelText('Ver foto 1');
  expect(screen.queryByLabelText('Ver foto 2')).toBeNull();
  await press('Quitar foto 1'); // by mistake: the button lies on the photo's corner
  expect(screen.queryByLabelText('Ver foto 1')).toBeNull();
  await press('Deshacer');
  await screen.findByLabelText('Ver foto 1');
  await fireEvent.changeText(screen.getByPlaceholderText(/^Algo que/), ' Huele a quemado ');
  await afterDoubleTap();
  // With the time standing still, "Sí" comes at the same moment as "Continuar", so it has to be
  // ignored as part of a double tap however slow the test is.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now()); // however long all this takes
  await press('Continuar');
  await screen.findByText('Paso 2 de 5');
  // The notes belong to the step before and must not carry over.
  expect(screen.getByPlaceholderText(/^Algo que/).props.value).toBe('');
  await press('Sí'); // the second touch of a double tap
  clock.mockRestore();
  await afterDoubleTap();
  // One step only: the ignored "Sí" sent nothing. The notes have lost the blanks around them.
  expect(latest().executedSteps).toMatchObject([{ notes: 'Huele a quemado', photoUrls: [expect.any(String)] }]);

  // The server stores the step with "Sí", but the app never hears of it and shows an error.
  server.faults.set({ mode: 'lost', path: '/protocols/executions', times: 1 });
  await press('Sí');
  await screen.findByText('No se pudo enviar el paso. Intenta de nuevo. Revisa tu conexión.');
  expect(latest().executedSteps.at(-1)).toMatchObject({ selectedTransition: { label: 'Sí' } });
  await afterDoubleTap();
  // The guard may choose differently after the error. The step is sent again and its entry
  // corrected, so there is still one for it, now with "No".
  await press('No');
  await screen.findByText('Arráncala a mano');
  expect(latest().executedSteps.slice(1)).toMatchObject([{ selectedTransition: { label: 'No' } }]);
});

test('a photo that arrives after its page was left is there for whoever is back at the step', async () => {
  const { server } = await start('Corte de luz');
  await screen.findByText('Paso 1 de 5');
  // Holds the upload, so that the page can be left while the photo is still on its way.
  server.faults.set({ mode: 'held', path: '/protocols/executions', times: 1 });
  await takePhoto();
  await screen.findByLabelText('Subiendo…');
  await act(() => navigationRef.goBack());
  await screen.findByPlaceholderText('Buscar protocolo…');
  await act(() => navigationRef.navigate('ExecuteProtocol', { protocolId: idOf(server, 'Corte de luz') }));
  // Typed before the photo arrives: its arrival must add to what was entered and not overwrite it.
  await fireEvent.changeText(await screen.findByPlaceholderText(/^Algo que/), 'Huele a quemado');
  server.faults.set({ mode: 'none' });
  await screen.findByLabelText('Ver foto 1');
  screen.getByDisplayValue('Huele a quemado');
});

test('what was done with another phone meanwhile is caught up with', async () => {
  const { server, latest } = await start('Cambio de turno');
  await screen.findByText('Recibe la garita');
  const path = `/protocols/executions/${latest()._id}`;
  const other = server.as('guard');
  // The other phone does both steps, so the run is complete while this screen still shows the
  // first.
  await other.post(`${path}/step`, { stepId: 'recibir' });
  await other.post(`${path}/step`, { stepId: 'novedades' });
  // Sends a step that is already done. The app has to notice that the run has ended, and the
  // server must not store a third entry.
  await press('Continuar');
  await screen.findByText('Protocolo completado');
  await screen.findByPlaceholderText('Buscar protocolo…');
  expect(latest().executedSteps).toHaveLength(2);
});

test('leaving asks, sends nothing, and the next start goes on with all that was entered; cancelling ends it', async () => {
  const { server, latest } = await start('Cambio de turno');
  await screen.findByText('Recibe la garita');
  // Ticked but not sent: what was entered has to outlast the page without reaching the server.
  await fireEvent.press(screen.getByRole('checkbox', { name: 'Paquetes contados' }));
  await act(() => navigationRef.goBack());
  await screen.findByPlaceholderText('Buscar protocolo…');
  await act(() => navigationRef.navigate('ExecuteProtocol', { protocolId: idOf(server, 'Cambio de turno') }));
  await screen.findByRole('checkbox', { name: 'Paquetes contados', checked: true });
  await press('Continuar');
  await screen.findByText('Paso 2 de 2');
  // The tick reaches the server only now, with the step it belongs to.
  expect(latest().executedSteps).toMatchObject([{ checkedItems: ['Paquetes contados'] }]);
  await fireEvent.changeText(screen.getByLabelText('Información requerida'), 'Sin agua en la torre B');
  await act(() => navigationRef.goBack());
  await screen.findByPlaceholderText('Buscar protocolo…');
  expect(dialogs().at(-1)).toEqual([
    '¿Salir del protocolo?',
    'Queda en curso: al volver a entrar, retomas desde este paso.',
  ]);
  // Leaving doesn't end a run; only cancelling does, further down.
  expect(latest().status).toBe('IN_PROGRESS');

  await act(() => navigationRef.navigate('ExecuteProtocol', { protocolId: idOf(server, 'Cambio de turno') }));
  await screen.findByText('Paso 2 de 2');
  screen.getByDisplayValue('Sin agua en la torre B');
  await press('Cancelar protocolo');
  await screen.findByText('Protocolo cancelado');
  await screen.findByPlaceholderText('Buscar protocolo…');
  expect(latest()).toMatchObject({ status: 'ABORTED', abortReason: 'Cancelado por el guardia' });
  expect(dialogs().at(-1)![0]).toBe('¿Cancelar el protocolo?');
});

test('a run in which nothing was done for an hour asks whether to go on, and is cancelled where it begins anew', async () => {
  const { server, latest } = await start('Cambio de turno');
  // Leaves the run, lets the given minutes pass on the server's clock, and opens the run again.
  const after = async (minutes: number) => {
    await act(() => navigationRef.goBack());
    await screen.findByPlaceholderText('Buscar protocolo…');
    server.clock.move(minutes * MINUTE);
    await act(() => navigationRef.navigate('ExecuteProtocol', { protocolId: idOf(server, 'Cambio de turno') }));
  };
  await screen.findByText('Recibe la garita');
  await press('Continuar');
  await screen.findByText('Paso 2 de 2');
  // 59 minutes are still under the hour, so the run goes on without a question.
  await after(59);
  await screen.findByText('Paso 2 de 2');
  // Now it is 59 + 2 = 61 minutes since the last step was sent. Having only opened the run in
  // between didn't begin the hour anew.
  await after(2);
  await screen.findByText('Paso 2: Novedades del turno anterior');
  await press('Seguir en el paso 2');
  await fireEvent.changeText(await screen.findByLabelText('Información requerida'), 'Sin agua');
  // Going on did begin it anew: 120 minutes have passed since the last step was sent, but only 59
  // since then, so no question comes and the text is still there.
  await after(59);
  await screen.findByDisplayValue('Sin agua');

  // This time the page stays open and the phone's own time jumps ahead by 61 minutes.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 61 * MINUTE); // the phone lay there meanwhile
  const listening = jest.mocked(AppState.addEventListener).mock.calls;
  // Plays the return to the app by telling each listener for "change" that it is active, which
  // must make the page look at the time again.
  await act(async () => listening.forEach(([event, tell]) => event === 'change' && tell('active')));
  await screen.findByText('Este protocolo quedó a medias');
  clock.mockRestore();
  // Kept now, because latest() gives the new run as soon as there is one.
  const left = latest();
  const protocol = server.store.table(protocolTable).get(idOf(server, 'Cambio de turno'))!;
  protocol.isActive = false; // then no other run could begin
  await press('Empezar de nuevo');
  await screen.findByText(/^Este protocolo ya no está activo/);
  // The old run must not be cancelled before it is clear that another can begin, or the guard
  // would be left with none.
  expect(left.status).toBe('IN_PROGRESS');
  protocol.isActive = true;
  // The run is cancelled but the answer is lost; starting anew has to get past that and still end
  // with one run cancelled and a fresh one open.
  server.faults.set({ mode: 'lost', path: `/protocols/executions/${left._id}/abort`, times: 1 });
  await press('Empezar de nuevo');
  await screen.findByText('Paso 1 de 2');
  expect([left.status, latest().status, latest().executedSteps]).toEqual(['ABORTED', 'IN_PROGRESS', []]);
});

test('a start that is refused says why, and an answer without the next step is an error to recover from', async () => {
  const { server } = await start('Mudanzas');
  await screen.findByText('No se pudo iniciar el protocolo');
  screen.getByText('Este protocolo está inactivo.');
  // Activates it on the server alone, so trying again from the error page is enough to start.
  server.store.table(protocolTable).get(idOf(server, 'Mudanzas'))!.isActive = true;
  await press('Reintentar');
  await screen.findByText('Número del permiso de mudanza');

  // The real function, taken before the spy replaces it: the step does reach the server, and only
  // the answer lacks the next one.
  const submit = protocolsAPI.submitStep;
  jest
    .spyOn(protocolsAPI, 'submitStep')
    .mockImplementationOnce(async (...sent) => ({ ...(await submit(...sent)), nextStep: undefined }));
  await press('Continuar');
  await screen.findByText('No pudimos cargar la información');
  await press('Reintentar');
  // The step was stored, so trying again leads to the one after it and doesn't repeat the first.
  await screen.findByText('Protege el ascensor de carga');
});

test('the history comes in pages, and a filter begins it anew', async () => {
  await openScreen('ExecutionHistory', { as: 'admin', clock: '2027-03-10T12:00:00-05:00' });
  await screen.findByText('27 ejecuciones');
  // Each filter brings its own total, so the count must not remain that of the whole list.
  await fireEvent.press(screen.getByRole('tab', { name: 'Cancelados' }));
  await screen.findByText('1 ejecución');
  await fireEvent.press(screen.getByRole('tab', { name: 'En curso' }));
  await fireEvent.press(await screen.findByText('Fuga de agua'));
  await screen.findByText('Pasillo del piso 2, torre B');
  // A run that is still going has no end, so no duration is shown.
  expect(screen.queryByText('Duración')).toBeNull();
});

test('photos that never left the phone are told once', async () => {
  await openScreen('ExecutionHistory', { as: 'admin' });
  await fireEvent.press(await screen.findByText('Corte de luz'));
  // The photos have to be there first, or the count of messages below would prove nothing.
  await screen.findByLabelText('Ver foto 2 del paso Foto del tablero principal');
  expect(screen.getAllByText(/^Esta foto quedó en el teléfono/)).toHaveLength(1);
});

test.each([
  ['file:///a.jpg', true],
  ['  PH://a', true],
  ['content:1', true],
  ['Assets-Library://a', true],
  ['/api/uploads/file:a', false],
  ['https://a', false],
  ['', false],
  [undefined, false],
])('%s is on the phone: %s', (path, expected) => expect(isLocalPhoto(path)).toBe(expected));

test('nothing is sent for what was left empty', () => {
  // The cast allows a step with just the fields that matter here.
  const step = { stepId: 'a', type: 'INPUT', transitions: [] } as unknown as ProtocolStep;
  // Text of nothing but blanks is left out altogether, not sent as an empty field.
  expect(fieldsOf(step, { ...NOTHING, textInput: '  ' })).toEqual({ stepId: 'a' });
  // `way` is a place among the transitions, counted from 0, so 1 picks the one to "b".
  const entered = { ...NOTHING, way: 1, checkedItems: ['c', 'a'], photos: [{ url: '/1' }] };
  const transitions = [null, 'b'].map((nextStepId) => ({ label: `${nextStepId}`, nextStepId, style: 'danger' }));
  // toEqual allows no further fields: the transition goes without its style, the photos become
  // bare paths, and the ticked points keep the order "c", "a".
  expect(fieldsOf({ ...step, transitions }, entered)).toEqual({
    stepId: 'a',
    selectedTransition: { label: 'b', nextStepId: 'b' },
    checkedItems: ['c', 'a'],
    photoUrls: ['/1'],
  });
});
