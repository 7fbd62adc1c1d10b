/** @jest-environment node */
import type { LinkedReport, Topic, TopicMessage, TopicVote } from '@/api/topics';
import { listen } from '../../../tests/listen';
import { startServer, type LocalServer } from '../../app';
import { noticeTable } from '../../notices';
import { reportTable } from '../report';
import { topicTable } from './records';

let server: LocalServer;
// Each test gets its own server, so it can change the store directly without disturbing the next
// one. `void` drops the assigned server, so that the hook returns nothing to Jest.
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

type Person = NonNullable<Parameters<LocalServer['as']>[0]>;
type Whole = { topic: Topic; linkedReports: LinkedReport[]; votes: TopicVote[] };
const listed = async (person: Person): Promise<Topic[]> => (await server.as(person).get('/topics')).topics;
const open = (person: Person, { _id }: { _id: string }): Promise<Whole> => server.as(person).get(`/topics/${_id}`);
/**
 * `more` is spread last, so a test can add fields such as `sourceReportId`. What comes back is the
 * topic from the reply, which doesn't follow later changes in the store.
 */
const create = async (audience: 'PUBLIC' | 'BOARD', more = {}, by: Person = 'admin'): Promise<Topic> =>
  (await server.as(by).post('/topics', { title: 'Portón', description: 'No cierra.', audience, ...more })).topic;
const refused = (status: number) => ({ status });
/** Read from the table, since `GET /notifications` leaves out notices about topics that somebody can't read. */
const noticesOf = (person: Person, { _id }: { _id: string }) =>
  server.store
    .table(noticeTable)
    .where(({ userId, data }) => userId === server.people[person]._id && data?.topicId === _id);

test('a topic of the board exists for the board and the administration only', async () => {
  // The listeners must be connected before the topic is created, or its first event would pass
  // unheard. Those who should hear nothing listen too, since only then does their silence prove
  // something.
  const connection = await listen(
    server,
    'topic',
    'admin',
    'board',
    'director',
    'treasurer',
    'owner',
    'resident',
    'guard',
  );
  const topic = await create('BOARD');
  await server.as('director').post(`/topics/${topic._id}/messages`, { content: 'Lo reviso' });
  await server.as('admin').post(`/topics/${topic._id}/updates`, { text: 'Viene el técnico' });
  await server.as('board').post(`/topics/${topic._id}/votes`, { question: '¿Se cambia?', options: ['Sí', 'No'] });
  // Events arrive on their own time, apart from the replies to the calls, so `heard` is read only
  // after they have settled.
  await connection.settle();
  // Comparing sets ignores how many events each person got, but fails both when a reader is left
  // out and when somebody else hears one.
  expect(new Set(connection.heard.map(([person]) => person))).toEqual(
    new Set(['admin', 'board', 'director', 'treasurer']),
  );
  connection.close();

  for (const person of ['owner', 'resident', 'guard'] as const) {
    await expect(open(person, topic)).rejects.toMatchObject(refused(403));
    await expect(server.as(person).get(`/topics/${topic._id}/messages`)).rejects.toMatchObject(refused(403));
    const write = server.as(person).post(`/topics/${topic._id}/messages`, { content: 'Hola' });
    await expect(write).rejects.toMatchObject(refused(403));
    expect(noticesOf(person, topic)).toEqual([]);
  }
  // An owner may list topics and simply doesn't get the board's. A guard is in neither list of
  // readers, so the whole call is refused instead of returning an empty list.
  expect((await listed('owner')).every(({ audience }) => audience === 'PUBLIC')).toBe(true);
  await expect(listed('guard')).rejects.toMatchObject(refused(403));
});

test('who leaves the board hears no more of its topics, also of those in which they wrote', async () => {
  const topic = await create('BOARD');
  await server.as('director').post(`/topics/${topic._id}/messages`, { content: 'Lo reviso' });
  const inbox = async () => JSON.stringify(await server.as('director').get('/notifications'));
  expect(await inbox()).toContain(topic._id);
  await server.as('director').patch('/notifications/mark-all-read'); // while one is unread, a topic sends no other
  const connection = await listen(server, 'topic', 'director');
  // The seat is taken away in the store while the connection stays open. Silence afterwards shows
  // that the audience is decided for each event, not once on connecting.
  server.store.placesOf(server.people.director._id)[0].isBoardMember = false;
  await open('board', topic);
  await server.as('board').post(`/topics/${topic._id}/messages`, { content: 'Gracias' });
  await connection.settle();
  connection.close();
  expect(connection.heard).toEqual([]);
  expect(noticesOf('director', topic)).toHaveLength(1); // the one about the new topic
  // The notice about the new topic is still stored, as the line above shows, but the inbox checks
  // the right to read again and leaves it out.
  expect(await inbox()).not.toContain(topic._id);
});

test('only who runs the building opens topics, moves them and puts questions to the vote', async () => {
  const topic = await create('PUBLIC');
  const path = `/topics/${topic._id}`;
  const asOwner = server.as('owner');
  // The calls are wrapped in functions so that each request starts in its own turn of the loop.
  // Started together, a later one could be rejected before anything awaits it.
  for (const call of [
    () => create('PUBLIC', {}, 'owner'),
    () => asOwner.patch(`${path}/status`, { status: 'CERRADO' }),
    () => asOwner.patch(`${path}/category`, { category: 'LIMPIEZA' }),
    () => asOwner.post(`${path}/updates`, { text: 'Listo' }),
    () => asOwner.post(`${path}/votes`, { question: '¿Sí?', options: ['Sí', 'No'] }),
  ]) {
    await expect(call()).rejects.toMatchObject(refused(403));
  }
  expect((await create('BOARD', {}, 'director')).title).toBe('Portón'); // an owner who sits on the board
});

test('what residents reported and the building’s mail are for the administration', async () => {
  const [topic] = server.store.table(topicTable).where(({ sourceMail }) => sourceMail);
  const whole = await open('admin', topic);
  expect(whole.topic.sourceMail).toMatchObject({ subject: expect.any(String) });
  // `toMatchObject` also compares the length of arrays, so this expects exactly one linked report,
  // in the same status as its topic.
  expect(whole.linkedReports).toMatchObject([{ unitLabel: expect.stringContaining('Torre'), status: topic.status }]);
  // Both may read the topic but are not its administration, so `frame` leaves the two keys out
  // entirely and `show` gives an empty list.
  for (const person of ['board', 'director'] as const) {
    const seen = await open(person, topic);
    expect(seen.linkedReports).toEqual([]);
    expect(seen.topic).not.toHaveProperty('sourceMail');
    expect(seen.topic).not.toHaveProperty('linkedReportsCount');
  }
});

test('a report follows its topic from the moment the topic is made of it', async () => {
  const reports = server.store.table(reportTable);
  // This is the stored report itself, not a copy, so the checks below see its link and status
  // change without fetching it again.
  const source = reports.find(({ status, linkedTopicId }) => status === 'ABIERTO' && !linkedTopicId)!;
  const makeOf = (by: Person) => create('BOARD', { sourceReportId: source._id }, by);
  await expect(makeOf('board')).rejects.toMatchObject(refused(403));
  const topic = await makeOf('admin');
  expect(source.linkedTopicId).toBe(topic._id);
  await expect(makeOf('admin')).rejects.toMatchObject(refused(409)); // from a page that doesn't show the topic yet
  // The refused second attempt must leave the report linked to the first topic.
  expect(source.linkedTopicId).toBe(topic._id);
  const moveTo = (status: string) => server.as('board').patch(`/topics/${topic._id}/status`, { status });
  for (const status of ['EN_PROCESO', 'CERRADO']) {
    await moveTo(status);
    expect(source.status).toBe(status);
  }
  // An older page offers other steps than those that are left.
  await expect(moveTo('EN_PROCESO')).rejects.toMatchObject(refused(409));
  // `topic` is still the reply from its creation, hence ABIERTO. The report stays CERRADO, so the
  // refused step didn't reach it either.
  expect([topic.status, source.status]).toEqual(['ABIERTO', 'CERRADO']);
  // A closed topic goes back to EN_PROCESO only by way of ABIERTO, and from EN_PROCESO it can't
  // return to ABIERTO.
  await moveTo('ABIERTO');
  await moveTo('EN_PROCESO');
  await expect(moveTo('ABIERTO')).rejects.toMatchObject(refused(409));
  expect(source.status).toBe('EN_PROCESO');
});

test('reading marks as read and tells the author alone, who is no reader of their own words', async () => {
  const topic = await create('PUBLIC');
  await server.as('owner').post(`/topics/${topic._id}/messages`, { content: '¿Cuándo?' });
  const unread = async (person: Person) => (await listed(person)).find(({ _id }) => _id === topic._id)!.unreadCount;
  // `unreadIn` skips messages by the person asking, so the owner has 0 unread and the resident 1.
  expect([await unread('owner'), await unread('resident')]).toEqual([0, 1]);

  const connection = await listen(server, 'topic', 'owner', 'neighbor', 'resident');
  const first = await open('resident', topic);
  expect(first.topic.unreadCount).toBe(1); // as it was before opening it
  // The second visit finds nothing unread and must send no event: the list below holds a single
  // one, although the topic was opened twice. The neighbor may read the topic too, yet hears
  // nothing.
  await open('resident', topic);
  await connection.settle();
  const [{ _id: messageId }] = first.topic.messages!;
  const reader = expect.objectContaining({ _id: server.people.resident._id });
  expect(connection.heard).toEqual([
    ['owner', 'topicMessagesRead', { topicId: topic._id, messageIds: [messageId], reader, at: expect.any(String) }],
  ]);
  connection.close();
  expect(await unread('resident')).toBe(0);

  // Asks for the same message as two people: its author sees the one reader, while the reader gets
  // an empty list.
  const readers = async (person: Person) => (await open(person, topic)).topic.messages![0].readBy!.length;
  expect([await readers('owner'), await readers('resident')]).toEqual([1, 0]);
});

test('a vote: one of each person, changed until it is closed; then everybody sees who voted for what', async () => {
  const topic = await create('PUBLIC');
  const path = `/topics/${topic._id}/votes`;
  const ask = (...options: string[]) => server.as('admin').post(path, { question: '¿Pintamos?', options });
  await expect(ask('Sí', 'No', 'sí')).rejects.toMatchObject(refused(400)); // its votes would be split
  await ask('Sí', 'No');
  const { topic: shown, votes } = await open('owner', topic);
  const [{ _id, options }] = votes;
  // Exactly one message is expected, so the refused question before it left nothing in the thread.
  expect(shown.messages).toMatchObject([{ kind: 'VOTE', voteId: _id }]);
  const cast = async (person: Person, at: number) =>
    (await server.as(person).post(`${path}/${_id}/vote`, { optionId: options[at]._id })).vote as TopicVote;

  const connection = await listen(server, 'topic', 'resident');
  await cast('owner', 0);
  await cast('resident', 0);
  // The owner moves from the first option to the second while the resident stays on the first. The
  // new ballot replaces the old one: the total is 2, not 3, with one vote for each option.
  const vote = await cast('owner', 1);
  expect(vote).toMatchObject({ total: 2, options: [{ count: 1 }, { count: 1 }], myVote: options[1]._id });
  expect(vote).not.toHaveProperty('voters');
  await expect(cast('guard', 0)).rejects.toMatchObject(refused(403));

  const close = (person: Person) => server.as(person).post(`${path}/${_id}/close`);
  await expect(close('board')).rejects.toMatchObject(refused(403));
  const closed = await close('admin');
  expect(await close('admin')).toEqual(closed); // its answer may have got lost
  // The owner's changed ballot keeps its first place, so "No" comes before the resident's "Sí".
  // Voters are shown by unit, without their names.
  expect(closed.vote.voters).toEqual([
    { unit: 'Torre A · Piso 5 · 5B', optionLabel: 'No' },
    { unit: 'Torre A · Piso 5 · 5B', optionLabel: 'Sí' },
  ]);
  await expect(cast('resident', 1)).rejects.toMatchObject(refused(409));

  await connection.settle();
  const updates = connection.heard.map(([, , payload]) => payload.vote);
  // Three ballots and one closing make four events; the repeated closing sends none.
  expect(updates).toHaveLength(4);
  // One payload goes to all listeners, so `showVote` builds it without a user and can't include
  // anybody's own choice.
  expect(updates.some((each) => 'myVote' in each)).toBe(false);
  expect(updates.map((each) => 'voters' in each)).toEqual([false, false, false, true]);
  connection.close();
});

test('a closed topic takes no messages and no new votes, but votes still open take theirs', async () => {
  const topic = await create('PUBLIC');
  const path = `/topics/${topic._id}`;
  const { vote } = await server.as('admin').post(`${path}/votes`, { question: '¿Sí?', options: ['Sí', 'No'] });
  await server.as('admin').patch(`${path}/status`, { status: 'CERRADO' });
  const write = server.as('owner').post(`${path}/messages`, { content: 'Tarde' });
  await expect(write).rejects.toMatchObject({ status: 409, code: 'CLOSED' });
  const another = server.as('admin').post(`${path}/votes`, { question: '¿No?', options: ['Sí', 'No'] });
  await expect(another).rejects.toMatchObject(refused(409));
  // No `expect` is needed: a refused call rejects, which would fail the test.
  await server.as('owner').post(`${path}/votes/${vote._id}/vote`, { optionId: vote.options[0]._id });
});

test('one reaction of each person; nobody deletes the words of others', async () => {
  const topic = await create('PUBLIC');
  const path = `/topics/${topic._id}/messages`;
  const [message]: TopicMessage[] = (await server.as('owner').post(path, { content: 'Hola' })).topic.messages;
  const react = async (value: string | null) =>
    (await server.as('resident').post(`${path}/${message._id}/reaction`, { value })).reactions;
  await react('UP');
  // DOWN takes the place of UP, so one reaction remains, and `null` then withdraws it.
  expect(await react('DOWN')).toMatchObject([{ userId: { _id: server.people.resident._id }, value: 'DOWN' }]);
  expect(await react(null)).toEqual([]);
  await expect(react('LOVE')).rejects.toMatchObject(refused(400));

  const remove = (person: Person) => server.as(person).delete(`${path}/${message._id}`);
  // Not even the administration may delete somebody else's message.
  await expect(remove('admin')).rejects.toMatchObject(refused(403));
  await remove('owner');
  await remove('owner'); // its answer may have got lost
  expect((await open('owner', topic)).topic.messages).toEqual([]);
});
