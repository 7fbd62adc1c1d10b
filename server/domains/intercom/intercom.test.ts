/** @jest-environment node */
import { listen } from '../../../tests/listen';
import { startServer, type LocalServer } from '../../app';
import { chatTable } from './records';

let server: LocalServer;
// A server for each test keeps appointments, blocks and deletions from reaching the next one. The
// helpers below read `server` when called, so they use the current one.
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

type Person = Parameters<LocalServer['token']>[0];
/**
 * Starts a chat or continues the open one. Without `initialMessage` it opens the chat but writes
 * nothing.
 */
const write = (from: Person, to: Person, initialMessage?: string) =>
  server.as(from).post('/intercom/chats', { recipientId: server.people[to]._id, initialMessage });
/**
 * Marks messages as read unless told otherwise, so even a read made for an assertion can change
 * the state.
 */
const read = async (person: Person, chatId: string, markAsRead = true) =>
  (await server.as(person).get(`/intercom/chats/${chatId}?markAsRead=${markAsRead}`)).chat;
const unread = async (person: Person) => (await server.as(person).get('/intercom/unread-count')).count as number;
const contacts = async (person: Person) =>
  (await server.as(person).get('/intercom/contacts')).contacts.map((each: { _id: string }) => each._id);

/** A second administrator, who may take no messages from residents. */
function appointNeighbor(acceptsResidentMessages?: boolean) {
  // Changes the stored place directly. Left undefined, `acceptsResidentMessages` counts as yes,
  // since only `false` refuses.
  const [place] = server.store.placesOf(server.people.neighbor._id);
  Object.assign(place, { role: 'ADMIN', acceptsResidentMessages });
}

test('whoever writes to an administrator talks with the whole administration, in one conversation', async () => {
  appointNeighbor();
  const { chat } = await write('resident', 'admin', 'Hola');
  const again = await write('resident', 'neighbor', '¿Hay alguien?');
  const back = await write('neighbor', 'resident', 'Aquí estamos');
  // Both administrators lead to one chat because its only stored participant is the resident,
  // whichever side writes.
  expect([again.chat._id, back.chat._id]).toEqual([chat._id, chat._id]);
  // The two unread messages are the resident's: the neighbor's own answer counts as read by its
  // writer.
  expect(back.chat).toMatchObject({ sharedWithRole: 'ADMIN', relatedUnitId: { number: '5B' }, unreadCount: 2 });
  expect(back.chat.messages.map((each: { content: string }) => each.content)).toEqual([
    'Hola',
    '¿Hay alguien?',
    'Aquí estamos',
  ]);
  // Guards are staff but not administration, so a chat shared with the administration stays closed
  // to them.
  await expect(read('guard', chat._id)).rejects.toMatchObject({ status: 403 });
});

test('read marks come from the other side only, and only when the thread was seen', async () => {
  appointNeighbor();
  const { chat } = await write('resident', 'admin', 'Hola');
  const { chat: answered } = await write('admin', 'resident', 'Buenas');
  // Reading as the administrator has an effect of its own: the first call marks "Hola" as read. It
  // can't mark "Buenas", which the administrator wrote.
  const marks = async () => (await read('admin', chat._id)).messages.map((each: { readAt?: string }) => !!each.readAt);
  expect(await marks()).toEqual([true, false]);
  await read('neighbor', answered._id); // a colleague
  await read('resident', chat._id, false); // loaded without being shown
  expect(await marks()).toEqual([true, false]);
  // Compared with an earlier count, because the demo data already holds a message the resident
  // hasn't read.
  const before = await unread('resident');
  await read('resident', chat._id);
  expect(await marks()).toEqual([true, true]);
  // One less, for "Buenas": the resident's own "Hola" was never unread to them.
  expect(await unread('resident')).toBe(before - 1);
});

test('an administrator who takes no messages of residents can read them, but gets no notices', async () => {
  appointNeighbor(false);
  const { neighbor, admin } = server.people;
  // Taken after the appointment, which by itself changes the chats the neighbor sees.
  const before = await unread('neighbor');
  const people = await listen(server, 'newMessage', 'resident', 'neighbor', 'admin');
  const { chat } = await write('resident', 'admin', 'Hola');
  // Done while listening, to show that marking as read sends no `newMessage` event to anybody.
  await read('admin', chat._id);
  await people.settle();
  // Not who wrote it, and reading is silent.
  expect(people.heard).toMatchObject([['admin', 'newMessage', { message: { content: 'Hola' } }]]);
  people.close();

  // The chat is visible to the neighbor, but `unreadIn` returns nothing for somebody who isn't
  // among its listeners.
  expect(await unread('neighbor')).toBe(before);
  expect((await read('neighbor', chat._id)).messages).toHaveLength(1);
  expect(await contacts('resident')).not.toContain(neighbor._id);
  expect(await contacts('resident')).toContain(admin._id);
  // The refusal concerns residents alone: guards are staff, so the neighbor remains their contact.
  expect(await contacts('guard')).toContain(neighbor._id);
});

test('after a block neither writes to the other; the building’s own people can’t be blocked, nor block', async () => {
  const { owner, resident, admin } = server.people;
  const { chat } = await write('owner', 'resident', 'Hola');
  await server.as('resident').post(`/intercom/block/${owner._id}`);
  // The second block must pass without an error and change nothing.
  await server.as('resident').post(`/intercom/block/${owner._id}`);
  // Only the resident blocked, yet both are stopped, since `isBlocked` looks in both directions.
  for (const person of ['owner', 'resident'] as const) {
    await expect(
      server.as(person).post(`/intercom/chats/${chat._id}/messages`, { content: '¿Y?' }),
    ).rejects.toMatchObject({ code: 'BLOCKED' });
  }
  // A 403 and not a 409: the resident still lives in the building, so `needReader` lets the call
  // go on to the contact check.
  await expect(write('owner', 'resident')).rejects.toMatchObject({ status: 403 });
  expect(await contacts('resident')).not.toContain(owner._id);
  await expect(server.as('resident').post(`/intercom/block/${admin._id}`)).rejects.toMatchObject({ status: 403 });
  // The resident could be blocked by a neighbor; it is the administrator's own role that forbids
  // it.
  await expect(server.as('admin').post(`/intercom/block/${resident._id}`)).rejects.toMatchObject({ status: 403 });
});

test('a reported conversation can be reviewed by the administration, and a closed one takes no more messages', async () => {
  const { chat } = await write('owner', 'resident', 'Hola');
  // Refused at first, because the administrator takes no part in a chat between two residents. The
  // same read succeeds after the report.
  await expect(read('admin', chat._id)).rejects.toMatchObject({ status: 403 });
  await expect(server.as('guard').post('/intercom/report', { chatId: chat._id })).rejects.toMatchObject({
    status: 403,
  });
  await server.as('resident').post('/intercom/report', { chatId: chat._id });
  // Reported twice by the same person, but the administration finds a single notification below.
  await server.as('resident').post('/intercom/report', { chatId: chat._id });
  const { notifications } = await server.as('admin').get('/notifications');
  const told = notifications.filter((each: { type: string }) => each.type === 'INTERCOM_REPORT');
  expect(told).toMatchObject([{ data: { chatId: chat._id } }]);
  expect((await read('admin', chat._id)).messages).toMatchObject([{ content: 'Hola' }]);
  // The administrator's read above asked for marks, but a reviewer is no participant, so the owner
  // isn't told that the resident has read it.
  expect(server.store.table(chatTable).get(chat._id)!.messages[0].readAt).toBeUndefined();

  const reviewed = async () =>
    (await server.as('admin').get('/intercom/chats')).chats.some((each: { _id: string }) => each._id === chat._id);
  expect(await reviewed()).toBe(true);
  // A report opens the chat for reading, not for writing.
  await expect(
    server.as('admin').post(`/intercom/chats/${chat._id}/messages`, { content: 'Hola' }),
  ).rejects.toMatchObject({ status: 403 });

  await server.as('admin').patch(`/intercom/chats/${chat._id}/close`);
  // `chatsOf` lists open chats only, so closing ends the review for the administrator and hides
  // the chat from its participants as well.
  expect(await reviewed()).toBe(false);
  // Closing again is accepted and keeps the first closing time.
  await server.as('owner').patch(`/intercom/chats/${chat._id}/close`);
  const say = server.as('resident').post(`/intercom/chats/${chat._id}/messages`, { content: '¿Hola?' });
  await expect(say).rejects.toMatchObject({ code: 'CLOSED' });
  const { chats } = await server.as('resident').get('/intercom/chats');
  expect(chats.map((each: { _id: string }) => each._id)).not.toContain(chat._id);
  // The closed chat is passed over when looking for one to continue, so the same two people get a
  // new one.
  expect((await write('owner', 'resident', 'Otra vez')).chat._id).not.toBe(chat._id);
});

test('a conversation shows where its person lives now; who is gone or switched off is written to no more', async () => {
  const { chat } = await write('resident', 'guard', 'Hola');
  const { resident, guard } = server.people;
  const change = (fields: object) => server.as('admin').patch(`/users/${resident._id}`, fields);
  await change({ unitIds: [server.units['A-1B']._id] });
  // The chat still records 5B, where nobody in it lives now, so the resident's present unit is
  // shown instead.
  expect((await read('guard', chat._id)).relatedUnitId).toMatchObject({ number: '1B' });

  const answer = () => server.as('guard').post(`/intercom/chats/${chat._id}/messages`, { content: '¿Sigue ahí?' });
  await change({ isActive: false });
  await expect(answer()).rejects.toMatchObject({ status: 409, code: 'RECIPIENT_OFF' });
  // Starting a chat gives the same reason as answering in one: somebody switched off is no
  // contact, and `needReader` then tells why.
  await expect(write('guard', 'resident', 'Hola')).rejects.toMatchObject({ code: 'RECIPIENT_OFF' });
  await change({ isActive: true });
  // Once the account is on again, the same chat takes messages without having to be reopened.
  await answer();
  await server.as('admin').delete(`/users/${resident._id}`);
  await expect(answer()).rejects.toMatchObject({ status: 409, code: 'RECIPIENT_GONE' });
  const left = await read('guard', chat._id);
  // The chat outlives the deleted account, and its history still shows the name.
  expect(left.participants).toMatchObject([{ firstName: 'Camila' }, { _id: guard._id }]);
  // With the resident gone, only the guard's places remain, and none of them has a unit.
  expect(left.relatedUnitId).toBeUndefined();
});
