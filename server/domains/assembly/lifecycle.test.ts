/** @jest-environment node */
import type { Poll } from '@/api/assembly';
import { startServer, type LocalServer } from '../../app';
import { document, type DemoPerson } from '../../demo';
import { DAY, HOUR } from '../../domain';
import { noticeTable } from '../../notices';

let server: LocalServer;
// A fresh server for each test, so that statuses, areas and clock changes don't carry over.
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

/**
 * The limit of one proxy per person is low on purpose of these tests: a second proxy for the same
 * delegate already exceeds it.
 */
const rules = {
  quorumType: 'ALIQUOT',
  quorumFirstCall: 50,
  quorumSecondCall: 20,
  quorumWaitMinutes: 60,
  onlyUpToDateCanVote: true,
  onlyUpToDateCountForQuorum: true,
  allowProxies: true,
  allowExternalProxies: true,
  maxProxiesPerPerson: 1,
};
/**
 * A function, not a constant, because the date depends on the clock of the server that the current
 * test has started.
 */
const fields = (changed = {}) => ({
  title: 'Techo nuevo',
  type: 'EXTRAORDINARY',
  scheduledDate: server.clock.iso(6 * DAY),
  agenda: [{ order: 1, title: 'Oferta' }],
  rules,
  ...changed,
});
const create = async (changed = {}): Promise<string> =>
  (await server.as('board').post('/assemblies', fields(changed))).assembly._id;
/**
 * Builds a multipart body with one PDF, under the part name that the route reads: "file" for
 * documents, "document" for proxies. Here `document` is the function imported from the demo, not
 * the DOM global.
 */
const form = (values: Record<string, string>, part: string, name = 'carta.pdf') => {
  const body = new FormData();
  Object.entries(values).forEach(([key, value]) => body.append(key, value));
  body.append(part, new Blob([new Uint8Array(document('Poder'))], { type: 'application/pdf' }), name);
  return body;
};
const unit = (name: string) => server.units[name]._id;
const idOf = (name: DemoPerson) => server.people[name]._id;
/**
 * Gives back a promise: without `await` the test could end before the refusal is checked.
 */
const refused = (call: Promise<unknown>, status: number) => expect(call).rejects.toMatchObject({ status });

test('only managers take an assembly from one status to the next, and each change is notified once', async () => {
  const id = await create();
  const admin = server.as('admin');
  const stand = async () => (await server.as('owner').get(`/assemblies/${id}`)).assembly.status;
  const notices = () => server.store.table(noticeTable).where(({ title }) => title === 'Convocatoria a asamblea');

  // An owner's seat on the board isn't enough.
  await refused(server.as('director').post(`/assemblies/${id}/convene`), 403);
  // Still a draft, and `start` accepts only a convened assembly.
  await refused(admin.post(`/assemblies/${id}/start`), 409);
  // The second call finds the status already reached and returns before it would notify, so the
  // owner below has one notice and not two.
  for (let twice = 0; twice < 2; twice++) await admin.post(`/assemblies/${id}/convene`);
  expect(notices().filter(({ userId }) => userId === idOf('owner'))).toHaveLength(1);
  const { items } = await server.as('owner').get('/calendar');
  expect(items.some((each: { assemblyId?: string }) => each.assemblyId === id)).toBe(true);
  for (const [step, status] of [
    ['start', 'IN_PROGRESS'],
    ['end', 'COMPLETED'],
  ]) {
    // Repeating a step has to succeed, as a client may send it again after losing the response.
    for (let twice = 0; twice < 2; twice++) await admin.post(`/assemblies/${id}/${step}`);
    expect(await stand()).toBe(status);
  }
  // The assembly is neither convened nor in progress any more, so this is no harmless repeat but a
  // refused step back.
  await refused(admin.post(`/assemblies/${id}/start`), 409);
});

test('a draft can be convened until its day has passed and, if aliquots count, only once each unit has an area', async () => {
  const admin = server.as('admin');
  const convene = (id: string) => admin.post(`/assemblies/${id}/convene`);
  const refusal = (message: string) => ({ status: 409, data: { message: expect.stringContaining(message) } });
  // Both drafts differ only in how the quorum is counted. Neither has polls, so the quorum type
  // alone decides whether areas are needed.
  const [byAliquots, byOwners] = [await create(), await create({ rules: { ...rules, quorumType: 'OWNERS' } })];
  // Takes the area from every unit of the building, which leaves no unit that could be weighed.
  server.store.units.of(server.building._id).forEach((each) => server.store.units.change(each, { area: 0 }));
  // The message names five units and counts the rest. With 40 units lacking an area, 40 - 5 gives
  // "35 más"; the text expected here starts at the fourth name.
  await expect(convene(byAliquots)).rejects.toMatchObject(refusal('A\u00a01D, A\u00a02A y 35 más'));
  await convene(byOwners);

  server.store.units.of(server.building._id).forEach((each) => server.store.units.change(each, { area: 80 }));
  // The draft is for six days after the start of the test. Two minutes past 23:59 it is 00:01 of
  // the next day, and only then has its day passed.
  server.clock.set(server.clock.at(6, '23:59'));
  server.clock.move(2 * 60_000);
  await expect(convene(byAliquots)).rejects.toMatchObject(refusal('ese día ya pasó'));
  server.clock.set(server.clock.at(-1, '23:59')); // late on the same day
  await convene(byAliquots);
});

// The changes are functions because Jest reads this table while loading the file, before
// `beforeEach` has started a server whose clock could be asked. The quorum of 101 is just above
// the highest percentage allowed, 100.
test.each([
  ['a day that has passed', () => ({ scheduledDate: server.clock.iso(-HOUR) })],
  ['an empty agenda', () => ({ agenda: [] })],
  ['a quorum above all', () => ({ rules: { ...rules, quorumFirstCall: 101 } })],
  ['a stream that runs a script', () => ({ streamUrl: 'javascript:alert(1)' })],
  ['a stream that is no address', () => ({ streamUrl: 'por Zoom' })],
])('no assembly begins with %s', async (_, changed) => {
  await refused(create(changed()), 400);
});

// The first address has a colon in its query, which is allowed after the scheme; the second has no
// scheme at all.
test.each(['https://zoom.us/j/123?pwd=a:b', 'zoom.us/j/123'])('an assembly may be followed at %s', (streamUrl) =>
  expect(create({ streamUrl })).resolves.toBeTruthy(),
);

test('managers attach and remove documents until the assembly has ended', async () => {
  const id = await create();
  const admin = server.as('admin');
  const paper = () => form({ name: 'Oferta.pdf', kind: 'POINT', linkedLabel: 'Punto 1' }, 'file');
  await refused(server.as('owner').post(`/assemblies/${id}/documents`, paper()), 403);
  await admin.post(`/assemblies/${id}/documents`, paper());
  const papers = async () => (await server.as('owner').get(`/assemblies/${id}`)).assembly.documents;
  // Sets the generated id aside for the delete further down and compares only the fields that were
  // sent.
  const [{ _id, ...stored }] = await papers();
  expect(stored).toMatchObject({ name: 'Oferta.pdf', kind: 'POINT', linkedLabel: 'Punto 1' });
  for (const step of ['convene', 'start', 'end']) await admin.post(`/assemblies/${id}/${step}`);
  await refused(admin.post(`/assemblies/${id}/documents`, paper()), 409);
  // The second delete finds no such document and still succeeds.
  for (let twice = 0; twice < 2; twice++) await admin.delete(`/assemblies/${id}/documents/${_id}`);
  expect(await papers()).toEqual([]);
});

test('a second call is held within ten days of the first, once, with the papers and proxies of the first', async () => {
  const id = await create();
  const admin = server.as('admin');
  // `later` is counted in milliseconds from the date of the first call. `first` is declared below,
  // which works because `call` runs only after it has its value.
  const call = (later: number) =>
    admin.post(`/assemblies/${id}/second-call`, { scheduledDate: new Date(first + later).toISOString() });
  const get = async (which: string) => (await admin.get(`/assemblies/${which}`)).assembly;
  const first = Date.parse((await get(id)).scheduledDate);
  await admin.post(`/assemblies/${id}/documents`, form({ name: 'a', kind: 'GENERAL' }, 'file'));
  // Nobody reviews this proxy, so it also shows that one still waiting for approval is copied to
  // the second call.
  const proxy = { unitId: unit('A-5A'), type: 'INTERNAL', delegateUserId: idOf('owner') };
  await server.as('neighbor').post(`/assemblies/${id}/proxies`, proxy);
  // Refused for the status, not the date: the assembly is still a draft.
  await refused(call(HOUR), 409);
  for (const step of ['convene', 'start']) await admin.post(`/assemblies/${id}/${step}`);
  // One millisecond before the first call, and below one millisecond beyond ten days: both ends of
  // the range are checked from outside.
  await refused(call(-1), 400);
  await refused(call(10 * DAY + 1), 400);
  // Two days after the first call, a date one hour after it is within the ten days but already
  // gone.
  server.clock.set(new Date(first + 2 * DAY).toISOString());
  await refused(call(HOUR), 400); // its day has passed
  // Exactly ten days is still allowed. The second round sends the same date and is taken as a
  // repeat, so no other copy is made.
  for (let twice = 0; twice < 2; twice++) await call(10 * DAY);
  // A different date is no repeat: the assembly already has its second call.
  await refused(call(HOUR), 409);

  const { secondCallAssemblyId, agenda } = await get(id);
  const second = await get(secondCallAssemblyId._id);
  expect(second).toMatchObject({ convocation: 'SECOND', status: 'CONVENED', agenda, documents: [{ name: 'a' }] });
  expect((await admin.get(`/assemblies/${second._id}/proxies`)).proxies).toHaveLength(1);
  await admin.post(`/assemblies/${second._id}/start`);
  // The second call is in progress here, so only its being a second call can be the reason for the
  // refusal.
  await refused(admin.post(`/assemblies/${second._id}/second-call`, { scheduledDate: second.scheduledDate }), 409);
});

// Three polls stand for the three statuses: one open with a vote, one closed and one never opened.
test('a second call begins with the polls that are not closed, unopened and without their votes', async () => {
  const id = await create({ rules: { ...rules, quorumType: 'OWNERS' } });
  const admin = server.as('admin');
  const add = async (title: string, more = {}): Promise<Poll> => {
    const options = [{ label: 'Sí' }, { label: 'No' }];
    return (await admin.post(`/assemblies/${id}/polls`, { title, options, ...more })).poll;
  };
  const pollsOf = async (assembly: string): Promise<Poll[]> => (await admin.get(`/assemblies/${assembly}/polls`)).polls;
  const votesFor = async (assembly: string, poll: Poll) =>
    (await admin.get(`/assemblies/${assembly}/polls/${poll._id}/results`)).results.totalVotes;

  // Has all the optional fields, so that the comparison below would notice one that the copy
  // loses.
  const open = await add('Oferta', {
    description: 'De tres',
    agendaItemIndex: 0,
    majorityRule: { preset: 'QUALIFIED_UNITS' },
  });
  // Counted by aliquots, but closed before the second call, so it must not make the missing area
  // below a reason to refuse.
  const closed = await add('Acta', { majorityRule: { preset: 'QUALIFIED_ALIQUOT' } });
  const waiting = await add('Color');
  for (const step of ['convene', 'start']) await admin.post(`/assemblies/${id}/${step}`);
  for (const { _id } of [open, closed]) await admin.post(`/assemblies/${id}/polls/${_id}/open`);
  await admin.post(`/assemblies/${id}/polls/${closed._id}/close`);
  const vote = { unitId: unit('A-5B'), optionId: open.options[0]._id };
  await server.as('owner').post(`/assemblies/${id}/polls/${open._id}/vote`, vote);
  // Only the closed one is counted by aliquots.
  await admin.patch(`/units/${unit('A-5B')}`, { area: 0 });

  // The second call takes the very date of the first, the lowest one allowed: a difference of 0.
  const { scheduledDate } = (await admin.get(`/assemblies/${id}`)).assembly;
  for (let twice = 0; twice < 2; twice++) await admin.post(`/assemblies/${id}/second-call`, { scheduledDate });
  const second = (await admin.get(`/assemblies/${id}`)).assembly.secondCallAssemblyId._id;
  const polls = await pollsOf(second);
  // `open` and `waiting` were captured when created, so equality means that the copies are pending
  // again, carry no opening time and keep the ids of their options. Only the id of the poll
  // differs.
  expect(polls).toEqual([open, waiting].map((poll) => ({ ...poll, _id: expect.any(String) })));
  // The vote stays with the first call: none in the copy, one in the original.
  expect([await votesFor(second, polls[0]), await votesFor(id, open)]).toEqual([0, 1]);
  // Making the copy leaves the polls of the first call as they were.
  expect((await pollsOf(id)).map(({ status }) => status)).toEqual(['OPEN', 'CLOSED', 'PENDING']);
});

describe('a proxy', () => {
  const stranger = { type: 'EXTERNAL', delegateName: 'Marta Castillero', delegateDocumentId: '8-745-1203' };
  const give = (id: string, as: DemoPerson, door: string, to: object) =>
    server.as(as).post(`/assemblies/${id}/proxies`, { unitId: unit(door), ...to });
  const seenBy = async (as: DemoPerson, id: string) => (await server.as(as).get(`/assemblies/${id}/proxies`)).proxies;

  test('is given for a unit of one’s own, once, to whom the rules allow', async () => {
    const id = await create();
    const toOwner = { type: 'INTERNAL', delegateUserId: idOf('owner') };
    // A-5A isn't a unit of this owner, and in the next line A-5B gives the resident no right to
    // appoint anyone.
    await refused(give(id, 'owner', 'A-5A', stranger), 403);
    await refused(give(id, 'resident', 'A-5B', stranger), 403);
    // The board's members vote only where they are owners.
    await refused(give(id, 'neighbor', 'A-5A', { ...toOwner, delegateUserId: idOf('board') }), 409);
    // Giving the same proxy again is accepted as a repeat; naming another delegate for the same
    // unit, as below, is a conflict.
    for (let twice = 0; twice < 2; twice++) await give(id, 'neighbor', 'A-5A', toOwner);
    await refused(give(id, 'neighbor', 'A-5A', stranger), 409);
    await refused(give(id, 'director', 'A-3A', toOwner), 409); // he already has the neighbor's proxy
    // The stranger now has one proxy, which is the limit under these rules.
    await give(id, 'director', 'A-3A', stranger);
    // The same document number without its hyphens still means the same person, so the limit
    // applies to this second proxy.
    await refused(give(id, 'owner', 'B-2C', { ...stranger, delegateDocumentId: '87451203' }), 409);

    // The neighbor's proxy hasn't been approved, yet it already counts towards the limit of the
    // delegate: the owner is at it, the neighbor isn't.
    const { units, delegates } = await server.as('twohomes').get(`/assemblies/${id}/proxy-options`);
    expect(units).toMatchObject([{ _id: unit('A-2D'), hasActiveProxy: false, isUpToDate: false, aliquot: 2.11 }]);
    expect(delegates).toContainEqual(expect.objectContaining({ _id: idOf('owner'), atLimit: true }));
    expect(delegates).toContainEqual(expect.objectContaining({ _id: idOf('neighbor'), atLimit: false }));
    // This manager gets empty lists, not a refusal.
    expect(await server.as('admin').get(`/assemblies/${id}/proxy-options`)).toMatchObject({ units: [], delegates: [] });

    // Switching proxies off also rules out external ones, although `rules` still asks for them.
    const closed = await create({ rules: { ...rules, allowProxies: false } });
    await refused(give(closed, 'owner', 'B-2C', stranger), 409);
    // Here proxies as such are allowed, and only the delegate from outside is refused.
    const within = await create({ rules: { ...rules, allowExternalProxies: false } });
    await refused(give(within, 'owner', 'B-2C', stranger), 409);
  });

  test('counts once a manager has approved it, which is final; only its giver and managers see its papers', async () => {
    const id = await create();
    await give(id, 'owner', 'B-2C', { type: 'INTERNAL', delegateUserId: idOf('neighbor') });
    await server
      .as('director')
      .post(`/assemblies/${id}/proxies`, form({ unitId: unit('A-3A'), ...stranger }, 'document'));
    const waiting = server.store.table(noticeTable).where(({ title }) => title === 'Poder por revisar');
    // Compared as sets because two proxies are waiting, and each may have its own notice for the
    // same person.
    expect(new Set(waiting.map(({ userId }) => userId))).toEqual(
      new Set((['admin', 'board', 'treasurer'] as const).map(idOf)),
    );
    // Relies on the list keeping the order in which the two proxies were given.
    const [toNeighbor, toStranger] = await seenBy('admin', id);
    expect(toStranger).toMatchObject({ delegateDocumentId: '8-745-1203', documentUrl: expect.any(String) });
    // The neighbor is the delegate of one of these proxies but sees none before approval.
    expect(await seenBy('neighbor', id)).toEqual([]);

    const path = (proxy: { _id: string }) => `/assemblies/${id}/proxies/${proxy._id}`;
    const admin = server.as('admin');
    await refused(server.as('director').patch(`${path(toStranger)}/review`, { status: 'APPROVED' }), 403);
    // Approving twice is a repeat; rejecting afterwards contradicts a decision that is final, so
    // it's refused.
    for (let twice = 0; twice < 2; twice++) await admin.patch(`${path(toStranger)}/review`, { status: 'APPROVED' });
    await refused(admin.patch(`${path(toStranger)}/review`, { status: 'REJECTED' }), 409);
    // The giver can't withdraw a proxy once it's approved, while one still waiting can be
    // withdrawn, even twice, as below.
    await refused(server.as('director').delete(path(toStranger)), 409);
    // Being the delegate gives no right to remove the proxy: that is for its giver.
    await refused(server.as('neighbor').delete(path(toNeighbor)), 403);
    for (let twice = 0; twice < 2; twice++) await server.as('owner').delete(path(toNeighbor));

    const [seen, ...others] = await seenBy('neighbor', id);
    expect(others).toEqual([]);
    expect(seen).toMatchObject({ delegateName: 'Marta Castillero', aliquotValue: expect.any(Number) });
    // Other owners may know who represents a unit and its weight, but not the delegate's papers or
    // whether the unit is in debt.
    for (const secret of ['delegateDocumentId', 'documentUrl', 'unitIsUpToDate'])
      expect(seen).not.toHaveProperty(secret);
    expect(await seenBy('director', id)).toMatchObject([{ delegateDocumentId: '8-745-1203' }]);
    // The resident sees nothing, even of the approved proxy.
    expect(await seenBy('resident', id)).toEqual([]);
  });
});
