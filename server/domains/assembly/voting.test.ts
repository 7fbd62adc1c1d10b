/** @jest-environment node */
import { io } from 'socket.io-client';
import type { Attendee, Poll } from '@/api/assembly';
import { startServer, type LocalServer } from '../../app';
import type { DemoPerson } from '../../demo';
import { spreadsheet } from '../../demo/spreadsheet';
import { noticeTable } from '../../notices';
import { statementTable } from '../accountStatement';
import { assemblyTable, attendanceTable, pollTable, voteTable } from '.';

let server: LocalServer;
/** The demo's assembly in progress: the owner has two units, one of them in debt, and speaks for A-3C. */
let path: string;
// Starts a new server for each test, so a test can change debts, areas and votes without a trace
// in the next one.
beforeEach(async () => {
  server = await startServer();
  path = `/assemblies/${server.store.table(assemblyTable).find(({ status }) => status === 'IN_PROGRESS')!._id}`;
});
afterEach(() => server.close());

/**
 * The result has to be awaited, or the test could end before the expectation is checked.
 */
const refused = (call: Promise<unknown>, status: number) => expect(call).rejects.toMatchObject({ status });
const unit = (name: string) => server.units[name]._id;
/**
 * Gives the poll as it is at that moment. Its ids stay usable afterwards, but a later status has
 * to be fetched anew.
 */
const pollNamed = async (title: string): Promise<Poll> =>
  (await server.as('admin').get(`${path}/polls`)).polls.find((poll: Poll) => poll.title === title);
/**
 * The door is a name such as A-5B, and the option is a position in the poll's list, the first one
 * by default.
 */
const vote = (as: DemoPerson, poll: Poll, door: string, option = 0) =>
  server.as(as).post(`${path}/polls/${poll._id}/vote`, { unitId: unit(door), optionId: poll.options[option]._id });
const votableOf = async (as: DemoPerson) =>
  (await server.as(as).get(`${path}/my-votable-units`)).units.map(
    (each: { unit: { number: string } }) => each.unit.number,
  );

/** Listens for the assembly's live events; without `enters`, it never asks to join the room. */
async function follow(as: DemoPerson, enters: boolean) {
  const socket = io(server.url, { auth: { token: server.token(as) }, transports: ['websocket'] });
  const heard: [string, ...unknown[]][] = [];
  // Listens before the connection is up, so that no early event is lost, and leaves out events
  // that aren't about assemblies.
  socket.onAny((...event: [string]) => void (event[0].startsWith('assembly:') && heard.push(event)));
  await new Promise((resolve) => socket.once('connect', () => resolve(undefined)));
  // The path is /assemblies/ and the id, so splitting it at the slashes gives an empty string,
  // "assemblies" and the id, at position 2.
  const said = enters ? await socket.emitWithAck('joinAssembly', path.split('/')[2]) : undefined;
  // `settled` makes a round trip to the server. Messages on a socket keep their order, so once the
  // answer is here, whatever was sent to this socket before it has been heard. That lets a test
  // prove silence without a pause of guessed length.
  return { socket, heard, said, settled: () => socket.emitWithAck('join', '') };
}

test('joining marks every unit that one votes for, once, and the room hears the quorum rise', async () => {
  // One listener enters the room, one is connected but stays outside, and one asks to enter from
  // another building and is turned away.
  const [inside, outside, elsewhere] = [
    await follow('director', true),
    await follow('neighbor', false),
    await follow('newcomer', true),
  ];
  expect(elsewhere.said).toEqual({ message: 'Esto es de otro edificio.' });
  const seen = async (as: DemoPerson): Promise<{ attendance: Attendee[]; quorum: any }> =>
    server.as(as).get(`${path}/attendance`);
  const before = (await seen('guard')).quorum;
  // By units, 4 of 36 are 11.1 percent, below the required 15. The 6 of 36 further down are 16.7
  // percent and reach it.
  expect(before).toMatchObject({ byUnits: { present: 4, total: 36 }, required: 15, hasQuorum: false });

  await refused(server.as('admin').post(`${path}/join`, { accessCode: '', unitId: '' }), 403);
  // The second round must change nothing: the owner still has three rows, and the room has heard a
  // single pair of events.
  for (let twice = 0; twice < 2; twice++) await server.as('owner').post(`${path}/join`, { accessCode: '', unitId: '' });
  const { attendance, quorum } = await seen('admin');
  const own = attendance.filter(({ userId }) => (userId as { _id: string })._id === server.people.owner._id);
  // Three units are joined, but the count rises from 4 to 6 only, because the unit in debt is
  // present without a vote.
  expect(own.map(({ isPresent, canVote, unitIsUpToDate }) => [isPresent, canVote, unitIsUpToDate])).toEqual([
    [true, true, true],
    [true, false, false],
    [true, true, true],
  ]);
  // The unit in debt isn't counted.
  expect(quorum).toMatchObject({ byUnits: { present: 6, total: 36 }, hasQuorum: true });
  // The two who should hear nothing are waited for as well; otherwise their empty lists would
  // prove little.
  await Promise.all([inside, outside, elsewhere].map(({ settled }) => settled()));
  expect(inside.heard).toEqual([
    ['assembly:attendeeJoined', {}],
    ['assembly:quorumUpdate', { quorum }],
  ]);
  expect(outside.heard).toEqual([]);
  expect(elsewhere.heard).toEqual([]);
  // Only managers see who owes something.
  for (const mark of ['unitIsUpToDate', 'canVote'])
    expect((await seen('director')).attendance[0]).not.toHaveProperty(mark);

  // A delegate who is present already also counts for a unit as soon as its proxy is approved.
  const given = { unitId: unit('A-3A'), type: 'INTERNAL', delegateUserId: server.people.owner._id };
  // The owner joined before this proxy existed, so the rise from 6 to 7 comes from the approval
  // alone, without another join.
  await server.as('director').post(`${path}/proxies`, given);
  const { proxies } = await server.as('admin').get(`${path}/proxies`);
  await server.as('admin').patch(`${path}/proxies/${proxies.at(-1)._id}/review`, { status: 'APPROVED' });
  expect((await seen('owner')).quorum.byUnits.present).toBe(7);
  const told = server.store.table(noticeTable).where(({ type, message }) => type === 'PROXY' && message.includes('3A'));
  const { owner, director } = server.people;
  // The request for review mentions the unit too and is left out, which leaves one notice for the
  // giver and one for the delegate. The patterns are open at the end because the assembly's title
  // follows.
  expect(told.filter(({ title }) => title !== 'Poder por revisar')).toMatchObject([
    { userId: director._id, message: expect.stringMatching(/^Andrés Peñalba votará por Torre A · Piso 3 · 3A/) },
    { userId: owner._id, message: expect.stringMatching(/^Votarás por Torre A · Piso 3 · 3A/) },
  ]);

  // Leaving ends the presence for A-5B, A-3C and A-3A together, which takes the count from 7 back
  // to 4.
  await server.as('owner').post(`${path}/leave`);
  await refused(server.as('owner').post(`${path}/leave`), 400);
  expect((await seen('owner')).quorum).toEqual(before);
  // Socket clients try to reconnect by themselves, so they are closed before the server goes down.
  for (const { socket } of [inside, outside, elsewhere]) socket.close();
});

test('the room hears of whatever else changes the quorum, and of nothing else', async () => {
  const admin = server.as('admin');
  const { socket, heard, settled } = await follow('guard', true);
  /** What the room hears of a change: of the quorum, how many units are there, and the share of those that count. */
  const heardAfter = async (change: Promise<unknown>) => {
    await change;
    await settled();
    // Empties the list while reading it, so the next call starts afresh. An event with a quorum
    // becomes two entries, such as "3/38" and 95; others become the name after the colon.
    return heard.splice(0).flatMap(([event, sent]: any[]) => {
      const { byUnits, byAliquot } = sent.quorum ?? {};
      return byUnits ? [`${byUnits.present}/${byUnits.total}`, byAliquot.total] : event.split(':')[1];
    });
  };
  const [{ periodLabel }] = await admin.get('/account-statements');
  // These two are the only debtors in the new sheet. A-1C is among the units present, so its debt
  // lowers the count of those present.
  const invoices = ['A-5A', 'A-1C'].map((door) => [door, door, '2026-01-01', '2026-01-01', 90]);
  const sheet = spreadsheet([['Customer ID', 'Customer', 'Date', 'Due Date', 'Amount'], ...invoices]);
  const receivables = new FormData();
  receivables.append('file', new File([new Uint8Array(sheet)], 'saldos.xlsx'));
  receivables.append('periodLabel', periodLabel);
  // The changes are wrapped in functions because their order matters: each one should start only
  // when its own expectation is reached.
  const upload = () => admin.post('/account-statements/upload', receivables);
  const deleteLatest = async () => {
    const { _id } = server.store.table(statementTable).all().at(-1)!;
    await admin.delete(`/account-statements/${_id}`);
  };
  const enlarge = () => admin.patch(`/units/${unit('A-5B')}`, { area: 500 });
  // Looked up before any change, since the last step deletes this person.
  const present = server.store.table(attendanceTable).find(({ unitId }) => unitId === unit('A-1C'))!;

  // Present falls from 4 to 3 with the debt of A-1C, while the total rises from 36 to 38, as
  // earlier debtors count again. The room is told `attendeeJoined` although nobody came, so the
  // event's name doesn't prove an arrival.
  expect(await heardAfter(upload())).toEqual(['attendeeJoined', '3/38', 95]);
  // Without the latest statement the earlier debts apply again, and with them the first numbers.
  expect(await heardAfter(deleteLatest())).toEqual(['attendeeJoined', '4/36', 90]);
  // A larger area leaves the number of units alone and moves only the share by aliquots, from 90
  // to 90.86.
  expect(await heardAfter(enlarge())).toEqual(['attendeeJoined', '4/36', 90.86]);
  // Saving the same area again changes no number, so the room has to stay silent.
  expect(await heardAfter(enlarge())).toEqual([]);
  // The unit stays in the total of 36 after its owner is gone; just its presence ends.
  expect(await heardAfter(admin.delete(`/users/${present.userId}`))).toEqual(['attendeeLeft', '3/36', 90.86]);
  socket.close();
});

test('a unit has one vote: its owner’s, or with a proxy the delegate’s alone', async () => {
  const poll = await pollNamed('Cambiar la bomba de agua');
  // The owner's own units come first and the one held by proxy last, in the order in which the
  // roll lists mandates.
  expect(await votableOf('owner')).toEqual(['5B', '2C', '3C']);
  for (const as of ['admin', 'board', 'treasurer', 'resident', 'guard'] as const)
    expect(await votableOf(as)).toEqual([]);
  await refused(vote('owner', poll, 'A-3A'), 403);
  await refused(vote('resident', poll, 'A-5B'), 403);

  // A second owner of the unit: the newer of their votes stands.
  server.store.places.add({
    userId: server.people.neighbor._id,
    propertyId: server.building._id,
    unitId: unit('A-5B'),
    role: 'OWNER',
    status: 'APPROVED',
  });
  await vote('owner', poll, 'A-5B', 0);
  await vote('neighbor', poll, 'A-5B', 1);
  // Picks the votes by unit and poll, not by person: a row left over from the first owner would
  // show up in `others`.
  const [cast, ...others] = server.store
    .table(voteTable)
    .where(({ unitId, pollId }) => unitId === unit('A-5B') && pollId === poll._id);
  expect(others).toEqual([]);
  expect(cast).toMatchObject({ optionId: poll.options[1]._id, userId: server.people.neighbor._id });
});

describe('an approved proxy', () => {
  let poll: Poll;
  beforeEach(async () => {
    // Runs after the outer setup, which has set `server` and `path`. The owner's vote is cast
    // before any proxy exists, so that each approval meets a vote already there.
    poll = await pollNamed('Cambiar la bomba de agua');
    await vote('owner', poll, 'A-5B');
  });
  // Reads as the admin, because an owner is refused the results until they have voted for all
  // their units.
  const count = async () => {
    const { results } = await server.as('admin').get(`${path}/polls/${poll._id}/results`);
    return results.options.map(({ voteCount }: { voteCount: number }) => voteCount);
  };
  const give = async (to: object) => {
    await server.as('owner').post(`${path}/proxies`, { unitId: unit('A-5B'), ...to });
    // A pending proxy must leave the earlier vote alone. Of the 2 in first place, one is the
    // owner's vote from the setup.
    expect(await count()).toEqual([2, 1, 0]);
    const { proxies } = await server.as('admin').get(`${path}/proxies`);
    await server.as('admin').patch(`${path}/proxies/${proxies.at(-1)._id}/review`, { status: 'APPROVED' });
  };
  const told = (as: DemoPerson, title: string) =>
    server.store
      .table(noticeTable)
      .where((notice) => notice.userId === server.people[as]._id && notice.title === title);

  test('hands an open vote over to a neighbor, who votes anew', async () => {
    await give({ type: 'INTERNAL', delegateUserId: server.people.director._id });
    // The approval withdraws the owner's vote, from 2 to 1, and the delegate has to cast a new
    // one.
    expect(await count()).toEqual([1, 1, 0]);
    await refused(vote('owner', poll, 'A-5B'), 403);
    expect(told('owner', 'Tu voto ya no cuenta')).toMatchObject([
      { message: expect.stringContaining('5B · Cambiar la bomba') },
    ]);
    await vote('director', poll, 'A-3A');
    await refused(server.as('director').get(`${path}/polls/${poll._id}/results`), 403); // not for all their units yet
    await vote('director', poll, 'A-5B', 1);
    // From 1 and 1, the vote for A-3A adds one to the first option and the vote for A-5B one to
    // the second.
    expect(await count()).toEqual([2, 2, 0]);
  });

  test('to somebody without an account: the owner votes for them, and the unit counts as present at once', async () => {
    const attendance = async () => (await server.as('admin').get(`${path}/attendance`)) as { attendance: Attendee[] };
    const rowsOf = async () =>
      (await attendance()).attendance.filter(({ unitId }) => (unitId as { _id: string })._id === unit('A-5B'));
    await give({ type: 'EXTERNAL', delegateName: 'Rita Paz', delegateDocumentId: '8-1' });
    // With an outside delegate the owner remains the one who casts, so the earlier vote stands and
    // no notice says otherwise.
    expect(await count()).toEqual([2, 1, 0]);
    expect(told('owner', 'Tu voto ya no cuenta')).toEqual([]);
    expect(told('owner', 'Poder aprobado')).toMatchObject([
      { message: expect.stringMatching(/^Rita Paz votará por Torre A · Piso 5 · 5B desde tu cuenta/) },
    ]);

    await server.as('owner').post(`${path}/join`, { accessCode: '', unitId: '' });
    // Matching a list also checks its length: the unit has exactly one row, under the delegate's
    // name and not the owner's, even after the owner has joined.
    expect(await rowsOf()).toMatchObject([{ userId: { firstName: 'Rita Paz' }, isPresent: true, canVote: true }]);
    await vote('owner', poll, 'A-5B', 1);
    // The owner's new vote replaces the former one: the first option falls to 1, the second rises
    // to 2, and the sum stays 3.
    expect(await count()).toEqual([1, 2, 0]);
    const { breakdown } = await server.as('admin').get(`${path}/polls/${poll._id}/vote-breakdown`);
    expect(breakdown).toContainEqual(
      expect.objectContaining({ voterName: 'Rita Paz', isProxy: true, onBehalfOf: 'Andrés Peñalba' }),
    );
  });
});

test('results are for those who have voted; at the end everybody sees who voted what, and neither changes later', async () => {
  const poll = await pollNamed('Cambiar la bomba de agua');
  const at = `${path}/polls/${poll._id}`;
  const [owner, admin, director] = [server.as('owner'), server.as('admin'), server.as('director')];
  const room = await follow('director', true);
  await vote('owner', poll, 'A-5B');
  await vote('owner', poll, 'A-3C');
  // Two of the owner's three units have voted, which isn't enough. The vote for the unit in debt
  // below opens the results although it isn't counted.
  await refused(owner.get(`${at}/results`), 403);
  await vote('owner', poll, 'B-2C', 1); // in debt: taken, and not counted
  await room.settled();
  // The room learns that a vote came in and for which poll, but not from whom or for what.
  expect(room.heard).toEqual(Array(3).fill(['assembly:voteReceived', { pollId: poll._id }]));
  room.socket.close();

  // Percentages are of the 6 units there, not of the 4 votes: 3 of 6 are 50, and 1 of 6 is 16.67.
  const counted = {
    options: [{ voteCount: 3, percentage: 50 }, { voteCount: 1, percentage: 16.67 }, { voteCount: 0 }],
    totalVotes: 4,
    totalEligible: 36,
    isApproved: false, // three of the six who are there are no majority
  };
  expect((await owner.get(`${at}/results`)).results).toMatchObject(counted);
  await refused(director.get(`${at}/results`), 403);
  await refused(owner.get(`${at}/vote-breakdown`), 403);
  // As many rows as counted votes, so the vote of the unit in debt isn't listed.
  expect((await admin.get(`${at}/vote-breakdown`)).breakdown).toHaveLength(4);

  await refused(director.post(`${at}/close`), 403);
  // Closing a closed poll is accepted without complaint, whereas opening it again is refused.
  for (let twice = 0; twice < 2; twice++) await admin.post(`${at}/close`);
  await refused(vote('director', poll, 'A-3A'), 409);
  await refused(admin.post(`${at}/open`), 409);
  // Later debts and areas change nothing.
  for (const { _id } of server.store.table(statementTable).all()) server.store.table(statementTable).remove({ _id });
  // Changed straight in the store, after the debts are gone too. A fresh count would now differ,
  // so equal results show that those kept at closing are used.
  server.store.units.change(server.units['A-5B'], { area: 900 });
  expect((await director.get(`${at}/results`)).results).toMatchObject(counted);
  const { breakdown } = await server.as('guard').get(`${at}/vote-breakdown`);
  expect(breakdown).toHaveLength(4);
  expect(breakdown).toContainEqual({
    unitId: unit('A-3C'),
    unitLabel: 'Torre A · Piso 3 · 3C',
    optionLabel: 'A favor',
    voterName: 'Andrés Peñalba',
    isProxy: true,
    onBehalfOf: 'Eduardo Him',
  });
});

test('the end of an assembly closes its polls and keeps who was there; none opens afterwards', async () => {
  const admin = server.as('admin');
  // Taken before the end, as the measure for the comparison in the last line.
  const there = await admin.get(`${path}/attendance`);
  await admin.post(`${path}/end`);
  expect((await pollNamed('Cambiar la bomba de agua')).status).toBe('CLOSED');
  // The poll is read from the store, and the path's ending limits the search to this assembly.
  const waiting = server.store
    .table(pollTable)
    .find(({ status, assemblyId }) => status === 'PENDING' && path.endsWith(assemblyId))!;
  await refused(admin.post(`${path}/polls/${waiting._id}/open`), 409);
  await refused(admin.post(`${path}/polls`, { title: 'Tarde' }), 409);
  server.store.units.change(server.units['A-5B'], { area: 900 });
  for (const { _id } of server.store.table(statementTable).all()) server.store.table(statementTable).remove({ _id });
  expect(await admin.get(`${path}/attendance`)).toEqual(there);
});

test('a poll uses the server’s values of a preset, not those that are sent', async () => {
  const send = (majorityRule: object, options = ['Sí', 'No']) =>
    server
      .as('admin')
      .post(`${path}/polls`, { title: 'Seguro', options: options.map((label) => ({ label })), majorityRule });
  const own = { preset: 'CUSTOM', legalReference: 'Personalizado', basis: 'TOTAL_ALL', description: '51% de total' };
  expect((await send({ preset: 'SIMPLE', percentage: 1 })).poll.majorityRule).toMatchObject({ percentage: 50 });
  // For a CUSTOM rule the sent values are kept, fractions included.
  expect((await send({ ...own, percentage: 66.5 })).poll.majorityRule).toEqual({ ...own, percentage: 66.5 });
  await refused(send({ ...own, percentage: 0.5 }), 400);
  // Plain objects inherit `toString`, so a bare lookup in the presets would find something and
  // take it for a rule.
  await refused(send({ preset: 'toString' }), 400);
  await refused(send({ preset: 'SIMPLE' }, ['Sí']), 400);
  // Labels that differ only in capitals and blanks count as the same option.
  await refused(send({ preset: 'SIMPLE' }, ['A favor', 'No', ' a  Favor']), 400);
  // The empty body would be invalid too, so the 403 shows that the role is checked first.
  await refused(server.as('owner').post(`${path}/polls`, {}), 403);
});

test('a poll by aliquots waits until each unit has an area, and names those that lack one', async () => {
  const admin = server.as('admin');
  const aliquots = {
    title: 'Techo',
    options: [{ label: 'Sí' }, { label: 'No' }],
    majorityRule: { preset: 'QUALIFIED_ALIQUOT' },
  };
  const waiting = await pollNamed('Cuota extraordinaria de B/. 45.00 al mes durante seis meses');
  const open = () => admin.post(`${path}/polls/${waiting._id}/open`);
  // An area of 0 counts as none.
  await admin.patch(`/units/${unit('A-5B')}`, { area: 0 });
  const lacks = { status: 409, data: { message: expect.stringContaining('falta el área de A\u00a05B (en') } };
  // Both creating and opening are tested, because an area can be cleared after a poll was created.
  await expect(admin.post(`${path}/polls`, aliquots)).rejects.toMatchObject(lacks);
  await expect(open()).rejects.toMatchObject(lacks);
  // A majority that doesn't rest on aliquots needs no areas, so this poll is accepted meanwhile.
  await admin.post(`${path}/polls`, { ...aliquots, majorityRule: { preset: 'SIMPLE' } });
  await admin.patch(`/units/${unit('A-5B')}`, { area: 118 });
  await admin.post(`${path}/polls`, aliquots);
  await open();
});
