/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';
import { HOUR } from '../../clock';
import type { DemoPerson } from '../../demo';
import { picture } from '../../demo';
import { noticeTable } from '../../notices';
import { assemblyTable } from '../assembly';
import { reservationTable } from '../reservations/records';

let server: LocalServer;
// Each test gets its own server, so changed roles, a moved clock or deleted rows don't leak into
// the next one.
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

const words = { title: 'Corte de luz', content: 'Mañana a las 10.' };
/**
 * `more` is spread last and can replace the words and the audience; otherwise it goes to owners.
 */
const send = async (by: DemoPerson, more: object = {}) =>
  (await server.as(by).post('/broadcasts', { ...words, targetAudience: 'OWNERS', ...more })).message;
const inbox = async (person: DemoPerson): Promise<string[]> =>
  (await server.as(person).get('/broadcasts/inbox')).messages.map(({ _id }: { _id: string }) => _id);
/**
 * Reads the notices straight from the server's store, so a test can count them without signing in
 * as each recipient.
 */
const noticesOf = (broadcastId: string) =>
  server.store.table(noticeTable).where(({ data }) => data?.broadcastId === broadcastId);

test('an announcement reaches those it was sent to, and nobody who comes later', async () => {
  const { _id, stats } = await send('admin');
  expect(await inbox('owner')).toContain(_id);
  for (const person of ['resident', 'guard', 'admin', 'newcomer'] as const)
    expect(await inbox(person)).not.toContain(_id);
  // One notice for each recipient, no more and no fewer.
  expect(noticesOf(_id)).toHaveLength(stats.totalRecipients);

  // Turns the resident into an owner after the sending. Were the audience worked out at reading
  // time, the announcement would now show up for them.
  server.store.places.where(({ userId }) => userId === server.people.resident._id)[0].role = 'OWNER';
  expect(await inbox('resident')).not.toContain(_id);
  await expect(server.as('resident').get(`/broadcasts/${_id}`)).rejects.toMatchObject({ status: 403 });
});

test('only staff send, and only the administration links', async () => {
  const link = { kind: 'EVENT', refId: server.store.table(reservationTable).find((each) => each.isOpenEvent)!._id };
  // Sitting on the board does not make somebody staff, so these roles are refused even without a
  // link.
  for (const person of ['owner', 'board', 'director'] as const) {
    await expect(send(person)).rejects.toMatchObject({ status: 403 });
  }
  await expect(send('guard', { link })).rejects.toMatchObject({ status: 403 });
  // An explicit null is no link, so the guard may send it; only a real one is refused above.
  expect((await send('guard', { link: null })).senderRole).toBe('SECURITY');
  // The sender gives only kind and refId; the label is added by the server.
  expect((await send('admin', { link })).link).toEqual({ ...link, label: 'Yoga para todos' });
  await expect(send('admin', { link: { kind: 'EVENT', refId: 'gone' } })).rejects.toMatchObject({ status: 400 });
});

test('only pictures stored on this server are accepted, one can replace the text, and all can be sent again', async () => {
  await expect(send('admin', { coverUrl: 'https://elsewhere.example/a.png' })).rejects.toMatchObject({ status: 400 });
  await expect(send('admin', { content: ' ' })).rejects.toMatchObject({ status: 400 });
  const form = new FormData();
  // A tiny black picture drawn on the spot, so the upload gets real image data.
  form.append('image', new Blob([new Uint8Array(picture(2, 2, () => [0, 0, 0]))]), 'a.png');
  // Uploaded by the guard but used by the admin below: a stored picture is not tied to whoever
  // uploaded it.
  const { coverUrl } = await server.as('guard').post('/broadcasts/cover', form);
  const sheet = await send('admin', { content: '', imageUrl: coverUrl });
  expect(sheet).toMatchObject({ content: '', imageUrl: coverUrl });

  // Deleting the announcement must leave its picture in place, or sending it again on the next
  // line would be refused.
  await server.as('admin').delete(`/broadcasts/${sheet._id}`);
  expect((await send('admin', { imageUrl: coverUrl })).imageUrl).toBe(coverUrl);
});

test('readers are known to the sender, the administration and the board; reminders go to the others, every six hours', async () => {
  const { _id } = await send('guard');
  await server.as('owner').patch(`/broadcasts/${_id}/read`);
  // Marked twice on purpose: the count below must still be 1.
  await server.as('owner').patch(`/broadcasts/${_id}/read`);
  // guard2 has the sender's role but is not the sender, which is not enough to see the readers.
  for (const person of ['owner', 'guard2'] as const) {
    await expect(server.as(person).get(`/broadcasts/${_id}/recipients`)).rejects.toMatchObject({ status: 403 });
  }
  // Only the guard's answer is looked at; for the other two it is enough that the request isn't
  // refused.
  const [{ total, read, canRemind }] = await Promise.all(
    (['guard', 'admin', 'director'] as const).map((person) => server.as(person).get(`/broadcasts/${_id}/recipients`)),
  );
  expect([read, canRemind]).toEqual([1, true]);

  const remind = () => server.as('guard').post(`/broadcasts/${_id}/remind`);
  // Everybody but the owner, the one who has read it.
  expect((await remind()).reminded).toBe(total - 1);
  // The owner still has just the notice from the sending, so the reminder passed them by.
  expect(noticesOf(_id).filter(({ userId }) => userId === server.people.owner._id)).toHaveLength(1);
  await expect(remind()).rejects.toMatchObject({ status: 409 });
  // Exactly six hours is already enough, so this checks the boundary itself.
  server.clock.move(6 * HOUR);
  expect((await remind()).reminded).toBe(total - 1);
});

test('a correction replaces the key facts, keeps who has read it and tells nobody', async () => {
  const { _id } = await send('guard', { keyFacts: { when: 'A las 10', where: 'Torre A' } });
  await server.as('owner').patch(`/broadcasts/${_id}/read`);
  // Counted before the correction, to compare with afterwards.
  const told = noticesOf(_id).length;
  const correct = (by: DemoPerson, fields: object) => server.as(by).patch(`/broadcasts/${_id}`, fields);
  await expect(correct('guard2', { title: 'No' })).rejects.toMatchObject({ status: 403 });
  const refId = server.store.table(assemblyTable).all()[0]._id;
  // The new key facts leave out `where`, which must then disappear: they are replaced as a whole,
  // not merged.
  const { message } = await correct('admin', { keyFacts: { when: 'A las 11' }, link: { kind: 'ASSEMBLY', refId } });
  expect(message).toMatchObject({ ...words, keyFacts: { when: 'A las 11' }, stats: { totalRead: 1 } });
  expect(message.keyFacts.where).toBeUndefined();
  expect(noticesOf(_id)).toHaveLength(told);

  // The text can still be corrected after the linked assembly was deleted.
  server.store.table(assemblyTable).remove({ _id: refId });
  // Sends the link to the deleted assembly again, as a form that returns all fields would; an
  // unchanged link must not be refused.
  await correct('admin', { title: 'Luz', link: { kind: 'ASSEMBLY', refId } });
  expect((await correct('admin', { link: null })).message.link).toBeNull();

  await server.as('guard').delete(`/broadcasts/${_id}`);
  // Deleting what is already gone must succeed as well, and the notices must be gone with it.
  await server.as('guard').delete(`/broadcasts/${_id}`); // its answer got lost
  expect(noticesOf(_id)).toEqual([]);
});
