/** @jest-environment node */
import type { Expediente } from '@/api/expediente';
import { startServer, type LocalServer } from '../../app';
import type { DemoPerson } from '../../demo';

let server: LocalServer;
// The deadlines expected below are counted from this date, 10 March, in UTC−5.
beforeEach(async () => void (server = await startServer({ clock: '2026-03-10T10:00:00-05:00' })));
afterEach(() => server.close());

/**
 * Compares the status alone, so these tests don't depend on the wording of an error.
 */
const refused = (status: number) => ({ status });
const idOf = (person: DemoPerson) => server.people[person]._id;
/**
 * Issues a fine of 50 with fixed texts unless `more` overrides them. Searches and notices below
 * rely on the title "Ruido" and the body "Música alta.".
 */
const issue = async (unit: string, more = {}, by: DemoPerson = 'admin'): Promise<Expediente> => {
  const fields = { unitId: server.units[unit]._id, type: 'MULTA', title: 'Ruido', body: 'Música alta.', amount: 50 };
  return (await server.as(by).post('/expediente', { ...fields, ...more })).expediente;
};
/**
 * Rejects when the person may not read the measure, so merely awaiting it is a check.
 */
const see = async (person: DemoPerson, { _id }: Expediente): Promise<Expediente> =>
  (await server.as(person).get(`/expediente/${_id}`)).expediente;
const listed = async (person: DemoPerson, query = ''): Promise<string[]> =>
  (await server.as(person).get(`/expediente${query}`)).expedientes.map(({ _id }: Expediente) => _id);
/**
 * The default text matters: calling this twice repeats the same defence, which is accepted, while
 * another text is a conflict.
 */
const defend = (person: DemoPerson, { _id }: Expediente, text = 'No fuimos nosotros.') =>
  server.as(person).post(`/expediente/${_id}/descargo`, { text });
const vote = (person: DemoPerson, { _id }: Expediente, choice = 'ACCEPT') =>
  server.as(person).post(`/expediente/${_id}/vote`, { choice });
const resolve = (person: DemoPerson, { _id }: Expediente, resolution = 'ACCEPTED') =>
  server.as(person).patch(`/expediente/${_id}/resolve`, { resolution });

test('a measure is for the unit’s owners, the residents chosen, the administration and the board', async () => {
  await expect(issue('A-5B', {}, 'owner')).rejects.toMatchObject(refused(403));
  await expect(issue('A-5B', {}, 'director')).rejects.toMatchObject(refused(403)); // a seat on the board isn't the role
  // Only residents of the measure's own unit can be chosen as recipients, and the neighbor isn't
  // one.
  await expect(issue('A-5B', { recipientResidentIds: [idOf('neighbor')] })).rejects.toMatchObject(refused(400));
  const measure = await issue('A-5B');
  for (const person of ['owner', 'admin', 'board', 'director'] as const) await see(person, measure);
  // The resident lives in the unit but wasn't chosen, so living there isn't enough. Asking for the
  // board's view gives them an empty list and not an error.
  for (const person of ['resident', 'neighbor', 'guard'] as const) {
    await expect(see(person, measure)).rejects.toMatchObject(refused(403));
    expect(await listed(person)).not.toContain(measure._id);
    expect(await listed(person, '?scope=junta')).toEqual([]);
  }
  // The unit's owner can add a reader later. This opens the measure to the resident and sends them
  // a notice.
  await server.as('owner').patch(`/expediente/${measure._id}/share`, { residentIds: [idOf('resident')] });
  await see('resident', measure);
  const [notice] = (await server.as('resident').get('/notifications')).notifications;
  expect(notice).toMatchObject({ type: 'EXPEDIENTE_SHARED', data: { expedienteId: measure._id } });
});

test('the board’s list leaves out the own unit; an owner on the board sees that in their own', async () => {
  // A-3A is the director's own unit and A-5A is not, so each measure must appear in exactly one of
  // the director's two views.
  const [own, other] = [await issue('A-3A'), await issue('A-5A')];
  expect(await listed('director')).toContain(own._id);
  expect(await listed('director')).not.toContain(other._id);
  const ofBoard = await listed('director', '?scope=junta');
  expect(ofBoard).toContain(other._id);
  expect(ofBoard).not.toContain(own._id);
  // The search reads "piso 5 · 5a" and finds the unit's label whatever the case. The next one
  // finds "Música" without its accent.
  expect(await listed('admin', '?q=piso%205%20·%205a')).toContain(other._id);
  expect(await listed('admin', '?q=musica')).toContain(own._id);
  expect(await listed('admin', '?q=nada')).toEqual([]);
});

test('defended by the unit’s owner, voted on by the board, resolved by the administration', async () => {
  const measure = await issue('A-5A');
  for (const person of ['owner', 'board', 'director'] as const) {
    await expect(defend(person, measure)).rejects.toMatchObject(refused(403));
  }
  // There is nothing to vote on until a defence has been sent, which is what moves the measure to
  // EN_VOTACION.
  await expect(vote('board', measure)).rejects.toMatchObject(refused(409));
  expect(await defend('neighbor', measure)).toMatchObject({ late: false, expediente: { status: 'EN_VOTACION' } });
  await defend('neighbor', measure); // its answer may have got lost
  await expect(defend('neighbor', measure, 'Otra cosa')).rejects.toMatchObject(refused(409));

  await vote('board', measure, 'REJECT');
  // A second vote replaces the first. Were it added, the ballots below would be three, one of them
  // a REJECT.
  await vote('board', measure);
  await vote('director', measure);
  // The neighbor is the one concerned, and the administration resolves but doesn't vote.
  for (const person of ['neighbor', 'admin'] as const) {
    await expect(vote(person, measure)).rejects.toMatchObject(refused(403));
  }
  const ballots = async (person: DemoPerson) => (await see(person, measure)).descargoVote?.ballots;
  // The unit's owner learns how the votes fell but not who cast them; the administration sees the
  // names too.
  expect(await ballots('neighbor')).toEqual([{ choice: 'ACCEPT' }, { choice: 'ACCEPT' }]);
  expect(await ballots('admin')).toMatchObject([
    { voterId: { _id: idOf('board') } },
    { voterId: { lastName: 'Núñez' } },
  ]);

  await expect(resolve('board', measure)).rejects.toMatchObject(refused(403));
  expect((await resolve('admin', measure)).expediente).toMatchObject({ status: 'RESUELTO', resolution: 'ACCEPTED' });
  // Repeating the same resolution is accepted, in case the first answer was lost. A different one
  // is refused, and so are votes from then on.
  await resolve('admin', measure);
  await expect(resolve('admin', measure, 'REJECTED')).rejects.toMatchObject(refused(409));
  await expect(vote('board', measure)).rejects.toMatchObject(refused(409));
  const [notice] = (await server.as('neighbor').get('/notifications')).notifications;
  expect(notice).toMatchObject({ type: 'EXPEDIENTE_RESOLVED', message: 'Ruido' });
});

test('an owner whose role is the board’s defends their own unit and doesn’t vote on it', async () => {
  const measure = await issue('B-4D');
  // The treasurer has the board's role and owns B-4D. Ownership allows the defence, and it also
  // rules out the vote that the role would otherwise give.
  await defend('treasurer', measure);
  await expect(vote('treasurer', measure)).rejects.toMatchObject(refused(403));
});

test('a defence is late once the last day has ended', async () => {
  // Three measures, because each takes a single defence: one in time, one late and one never
  // defended.
  const [first, second, third] = [await issue('A-5A'), await issue('A-5A'), await issue('A-5A')];
  // Five days after 10 March, and the start of that day: 05:00 UTC is midnight in UTC−5. The whole
  // of 15 March still counts, so 23:59 is in time and midnight of the 16th is late.
  expect(first.descargoDeadline).toBe('2026-03-15T05:00:00.000Z');
  server.clock.set('2026-03-15T23:59:00-05:00');
  expect((await defend('neighbor', first)).late).toBe(false);
  server.clock.set('2026-03-16T00:00:00-05:00');
  expect((await defend('neighbor', second)).late).toBe(true);
  // The deadline passing changes nothing by itself; the measure stays as issued.
  expect((await see('neighbor', third)).status).toBe('EMITIDO');
});

test('the board sets the days for a defence and nothing else of the building', async () => {
  const change = (person: DemoPerson, fields: object) =>
    server.as(person).patch(`/properties/${server.building._id}`, fields);
  await change('board', { settings: { descargoDays: 9 } });
  // Nine days from 10 March is the 19th. The setting is applied when a measure is issued.
  expect((await issue('A-5A')).descargoDeadline).toBe('2026-03-19T05:00:00.000Z');
  // A request that mixes the allowed setting with anything else is refused. The director fails
  // even with the setting alone, since a seat on the board isn't the role.
  for (const [person, fields] of [
    ['board', { settings: { descargoDays: 9, visitTimeLimitHours: 1 } }],
    ['board', { settings: { descargoDays: 9 }, name: 'PH' }],
    ['board', { name: 'PH' }],
    ['director', { settings: { descargoDays: 9 } }],
  ] as const) {
    await expect(change(person, fields)).rejects.toMatchObject(refused(403));
  }
});

test('a drafted measure holds the facts that were given, and no others', async () => {
  const facts = { type: 'MULTA', unitId: server.units['A-5A']._id, descripcion: 'Rayó la pared del ascensor' };
  const draft = await server
    .as('admin')
    .post('/expediente/draft', { ...facts, fecha: '2 de marzo de 2026', medida: 'Multa $80' });
  expect(draft.title).toBe('Multa: Rayó la pared del ascensor');
  // "Propietario" stands in because no name was given, the description gains its missing full
  // stop, and the five days come from the building's setting.
  for (const fact of [
    'Propietario',
    'Piso 5 · 5A',
    '2 de marzo de 2026',
    'Rayó la pared del ascensor.',
    'Multa $80',
    '5 días',
  ]) {
    expect(draft.body).toContain(fact);
  }
  // A fine without a given measure gets no such paragraph, so that none is invented.
  expect((await server.as('admin').post('/expediente/draft', facts)).body).not.toContain('Medida correctiva');
});

// A dot ends the sentence only before a capital, an opening mark or the end of the text, so "p.m.
// del" and "B/. 50" run on. Longer texts are cut to 61 characters and then back to the last space:
// seven words take 56 with their spaces, so the unfinished eighth is dropped. The text of 99
// letters has no space to go back to and keeps all 61.
test.each([
  ['Música a las 11 p.m. del sábado. Garita llamó dos veces.', 'Música a las 11 p.m. del sábado'],
  ['Rompió un vidrio de B/. 50.', 'Rompió un vidrio de B/. 50'],
  [`${'palabra '.repeat(7)}interrumpida`, `${'palabra '.repeat(7).trim()}…`],
  ['a'.repeat(99), `${'a'.repeat(61)}…`],
])('the title of a draft is the beginning of what happened: %s', async (descripcion, beginning) => {
  const facts = { type: 'MULTA', unitId: server.units['A-5A']._id, descripcion };
  expect((await server.as('admin').post('/expediente/draft', facts)).title).toBe(`Multa: ${beginning}`);
});
