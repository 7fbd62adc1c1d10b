/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';
import { MINUTE } from '../../clock';
import { protocolTable } from './records';

let server: LocalServer;
let guard: ReturnType<LocalServer['as']>;
let admin: ReturnType<LocalServer['as']>;
beforeEach(async () => {
  // The demo's runs are dated back from the clock, so a fixed time gives the same ones on any day.
  // It is noon, when the day's first shift change is over and the evening's isn't there yet.
  server = await startServer({ clock: '2027-03-10T12:00:00-05:00' });
  [guard, admin] = [server.as('guard'), server.as('admin')];
});
afterEach(() => server.close());

/**
 * Reads the store itself, so it also finds protocols that are switched off or deleted, which the
 * routes would hide or refuse.
 */
const idOf = (name: string) => server.store.table(protocolTable).find((protocol) => protocol.name === name)!._id;
const start = (id: string) => guard.post(`/protocols/${id}/execute`, {});
/**
 * Sends as the guard who started the run; another guard is refused, as the test on roles shows.
 */
const send = (runId: string, stepId: string, more: object = {}) =>
  guard.post(`/protocols/executions/${runId}/step`, { stepId, ...more });
/**
 * The choice as the app sends it, with label and next step together.
 */
const taken = (label: string, nextStepId: string | null) => ({ selectedTransition: { label, nextStepId } });
const read = async (runId: string) => (await admin.get(`/protocols/executions/${runId}`)).execution;

const step = (stepId: string, nextStepId: string | null, more: object = {}) => ({
  stepId,
  title: `Paso ${stepId}`,
  instructions: '',
  type: 'INSTRUCTION',
  transitions: [{ label: 'Continuar', nextStepId, style: 'default' }],
  ...more,
});
/**
 * The smallest protocol with a way through it: a leads to b, and b ends the run. Tests spread it
 * and replace just the part that they are about.
 */
const fields = {
  name: 'Fuga de gas',
  category: 'EMERGENCY',
  startStepId: 'a',
  steps: [step('a', 'b'), step('b', null)],
};

test('a step sent again replaces the first, and the run goes on from what was decided last', async () => {
  const { execution, currentStep, protocol } = await start(idOf('Corte de luz'));
  expect([currentStep.stepId, protocol.steps.length]).toEqual(['cuarto', 5]);
  // A step of type PHOTO can't be finished without one, so the run still stands at cuarto
  // afterwards.
  await expect(send(execution._id, 'cuarto')).rejects.toMatchObject({ status: 400, code: 'NO_PHOTO' });
  const photo = new FormData();
  // With latin1 each character becomes one byte, which gives the three that a JPEG file starts
  // with. The default encoding would turn each into two.
  photo.append('photo', new Blob([Buffer.from('\xff\xd8\xff', 'latin1')], { type: 'image/jpeg' }), 'tablero.jpg');
  const { url } = await guard.post(`/protocols/executions/${execution._id}/photos`, photo);
  await send(execution._id, 'cuarto', { photoUrls: [url] });
  // The label has to be one that the step offers, even if the next step that comes with it exists.
  await expect(send(execution._id, 'planta', taken('Quizás', 'revisar'))).rejects.toMatchObject({ status: 400 });

  expect((await send(execution._id, 'planta', taken('Sí', 'revisar'))).nextStep.stepId).toBe('revisar');
  // The step just sent may be sent again with another answer. The run then stands at manual, as if
  // Sí had never been chosen.
  expect((await send(execution._id, 'planta', taken('No', 'manual'))).nextStep.stepId).toBe('manual');
  // Only the latest step can be replaced. This one lies further back, and the run has already been
  // decided beyond it.
  await expect(send(execution._id, 'cuarto', { photoUrls: [url] })).rejects.toMatchObject({ code: 'STEP_DONE' });
  // Starting a protocol that the guard is still following returns the open run at its current step
  // and doesn't begin another.
  expect((await start(idOf('Corte de luz'))).currentStep.stepId).toBe('manual'); // the app was closed meanwhile

  // Makes the duration below exact: 64 minutes are shown as 1 h 4 min.
  server.clock.move(64 * MINUTE);
  await send(execution._id, 'manual');
  await send(execution._id, 'revisar', { checkedItems: ['Escaleras', 'Portón'] });
  expect(await send(execution._id, 'diesel', { textInput: '40' })).toMatchObject({ isComplete: true });
  // Even the last step can be corrected once the run is complete, in case its answer was lost.
  // That ends when a new run begins, which is why the next line starts one before trying again.
  expect(await send(execution._id, 'diesel', { textInput: '45%' })).toMatchObject({ isComplete: true });
  await start(idOf('Corte de luz'));
  await expect(send(execution._id, 'diesel', { textInput: '50%' })).rejects.toMatchObject({ code: 'RUN_OVER' });
  const run = await read(execution._id);
  expect(run).toMatchObject({ status: 'COMPLETED', durationFormatted: '1 h 4 min' });
  // Five entries although seven were accepted: planta and diesel were each sent twice, and only
  // their last answers, No and 45%, remain.
  expect(run.executedSteps).toMatchObject([
    { stepTitle: 'Foto del tablero principal', photoUrls: [url] },
    { selectedTransition: { label: 'No' } },
    {},
    { checkedItems: ['Escaleras', 'Portón'] },
    { textInput: '45%' },
  ]);
});

test('a run keeps its steps when the protocol is changed, switched off or deleted, and no other begins then', async () => {
  await admin.post('/protocols', fields);
  const id = idOf('Fuga de gas');
  const { execution } = await start(id);
  // Replaces all the steps while the guard's run is open. None of the old ids is left, so the run
  // could only go on from its own snapshot.
  const { protocol } = await admin.patch(`/protocols/${id}`, {
    name: 'Gas',
    steps: [step('x', null)],
    startStepId: 'x',
    description: '',
  });
  expect(protocol).toMatchObject({ name: 'Gas', version: 2, isActive: true });
  await admin.delete(`/protocols/${id}`);
  await admin.delete(`/protocols/${id}`); // the first answer got lost
  const named = async (by: typeof guard) =>
    (await by.get('/protocols')).protocols.filter((each: { _id: string }) => each._id === id);
  // The guard still gets it, as inactive, because their run is open. The administrator has no run
  // of it and gets nothing.
  expect([await named(guard), await named(admin)]).toMatchObject([[{ isActive: false }], []]);

  // Neither the deletion nor the new steps keep the guard out: the open run comes back under its
  // old name and at its old first step.
  expect(await start(id)).toMatchObject({ protocol: { name: 'Fuga de gas' }, currentStep: { stepId: 'a' } });
  await send(execution._id, 'a');
  expect(await send(execution._id, 'b')).toMatchObject({ isComplete: true });
  expect(await read(execution._id)).toMatchObject({ protocolSnapshot: { name: 'Fuga de gas' } });

  // With that run complete there is nothing left to resume, so the protocol now counts as gone for
  // the guard too.
  await expect(start(id)).rejects.toMatchObject({ status: 404 });
  await expect(start(idOf('Mudanzas'))).rejects.toMatchObject({ status: 400, code: 'INACTIVE' });
  // Emptied in the store, because the routes don't accept a protocol without steps. Starting one
  // must still be refused.
  server.store.table(protocolTable).get(idOf('Incendio'))!.steps = [];
  await expect(start(idOf('Incendio'))).rejects.toMatchObject({ status: 400, code: 'NO_STEPS' });
});

test.each([
  ['a way to a step that is none', step('a', 'gone')],
  ['a decision without any way', step('a', null, { type: 'DECISION', transitions: [] })],
])('%s ends the run', async (_, last) => {
  // The step has the id a, like the startStepId in fields, so the protocol is accepted. Neither
  // case is refused on saving, and the guard isn't left stuck in the run.
  const { protocol } = await admin.post('/protocols', { ...fields, steps: [last] });
  const { execution } = await start(protocol._id);
  expect(await send(execution._id, 'a')).toMatchObject({ isComplete: true });
});

test('a cancelled run is over, and a new one begins', async () => {
  const id = idOf('Cambio de turno');
  const { execution } = await start(id);
  const abort = () => guard.patch(`/protocols/executions/${execution._id}/abort`, { abortReason: 'Sin motivo' });
  await abort();
  // Cancelling again, after a lost answer, must succeed and leave the run as it was.
  await abort();
  expect(await read(execution._id)).toMatchObject({ status: 'ABORTED', abortReason: 'Sin motivo' });
  await expect(send(execution._id, 'recibir')).rejects.toMatchObject({ status: 409, code: 'RUN_OVER' });
  // Unlike an open run, a cancelled one isn't resumed, so the id has to be another.
  expect((await start(id)).execution._id).not.toBe(execution._id);
});

test('the administration and the board write and read all runs; guards run, and see those of others that are open', async () => {
  await server.as('board').post('/protocols', fields);
  const { timeline } = await admin.get('/admin-activity/journal');
  expect(timeline[0]).toMatchObject({ type: 'PROTOCOL_ADDED', meta: { title: 'Fuga de gas' } });
  const { protocol } = await admin.post(`/protocols/${idOf('Fuga de gas')}/duplicate`, {});
  // The copy gets both steps with their ids unchanged, so the transitions between them still fit.
  expect(protocol).toMatchObject({ name: 'Fuga de gas (copia)', isActive: true, steps: [{ stepId: 'a' }, {}] });

  // Gives the first name of each person whose runs the client may see, once each, in the order of
  // the history. The limit is above the number of demo runs, so nobody is missed for being on a
  // later page.
  const runnersSeenBy = async (by: typeof guard) => {
    const { executions } = await by.get('/protocols/executions/history?limit=100');
    return [
      ...new Set<string>(executions.map((run: { executedBy: { firstName: string } }) => run.executedBy.firstName)),
    ];
  };
  expect((await runnersSeenBy(server.as('board'))).sort()).toEqual(['Efraín', 'Osvaldo']);
  expect((await runnersSeenBy(guard)).sort()).toEqual(['Efraín', 'Osvaldo']);
  // The first guard sees the other's name because of the demo run that is still open. The second
  // sees only their own, since all of the first guard's are over.
  expect(await runnersSeenBy(server.as('guard2'))).toEqual(['Osvaldo']);
  expect(await runnersSeenBy(server.as('owner'))).toEqual([]);

  const { execution } = await start(idOf('Incendio'));
  const other = server.as('guard2');
  const path = `/protocols/executions/${execution._id}`;
  // Now the first guard has an open run too, so the second one sees it. They may read it but not
  // send a step, as the refusal below shows.
  expect(await runnersSeenBy(other)).toEqual(['Efraín', 'Osvaldo']);
  await expect(server.as('owner').get(path)).rejects.toMatchObject({ status: 403 });
  await expect(other.post(`${path}/step`, { stepId: 'alarma' })).rejects.toMatchObject({ status: 403 });
  // Administrators write protocols but don't follow them, so the rights don't simply add up:
  // starting a run is for guards.
  await expect(admin.post(`/protocols/${idOf('Incendio')}/execute`, {})).rejects.toMatchObject({ status: 403 });
  await expect(guard.post('/protocols', fields)).rejects.toMatchObject({ status: 403 });
  await expect(server.as('owner').delete(`/protocols/${idOf('Incendio')}`)).rejects.toMatchObject({ status: 403 });
});

// Each case spoils one thing in a protocol that is otherwise accepted, so the refusal can only
// come from that. The name is a blank and not missing, which shows that spaces don't count as one.
test.each([
  ['no steps', { steps: [] }],
  ['two steps of one id', { steps: [step('a', null), step('a', null)] }],
  ['a step that leads back to itself', { steps: [step('a', 'a')] }],
  ['a start that is none of them', { startStepId: 'z' }],
  ['no name', { name: ' ' }],
])('a protocol with %s is refused', async (_, wrong) => {
  await expect(admin.post('/protocols', { ...fields, ...wrong })).rejects.toMatchObject({ status: 400 });
});
