/** @jest-environment node */
import { startServer, type LocalServer } from '../app';

/**
 * Each test gets its own server, because answering a question takes it off the pending list that
 * the tests start from.
 */
let server: LocalServer;
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

const waiting = async () => (await server.as('admin').get('/ai/questions?status=PENDING')).questions;
const answer = (id: string, text: string, person: 'admin' | 'operator' | 'board' = 'admin', file?: File) => {
  const form = new FormData();
  if (text) form.append('answer', text);
  if (file) form.append('media', file);
  // Without a file the answer goes as a plain object, so the tests cover both kinds of body.
  return server.as(person).post(`/ai/questions/${id}/answer`, file ? form : { answer: text });
};

test('an answer reaches its asker once, in the conversation and as a notice, however often it is sent', async () => {
  // Pending questions come oldest first, so the last is the one asked 5 hours ago, not the
  // neighbor's from 21 hours ago.
  const question = (await waiting()).at(-1);
  expect(question).toMatchObject({ askedById: { firstName: 'Andrés' }, askedByUnit: 'Torre A · Piso 5 · 5B' });
  const file = new File(['%PDF-1.4'], 'Permiso.pdf');
  await answer(question._id, ' Sí, de color crema. ', 'admin', file);
  // The same person and the same words, apart from the outer spaces, count as a repeat and not as
  // a conflict.
  await answer(question._id, 'Sí, de color crema.', 'admin', file);
  // Another administrator with another answer is refused, and told who was first.
  await expect(answer(question._id, 'No.', 'operator')).rejects.toMatchObject({
    status: 409,
    data: { error: 'Marisol Quintero ya respondió esta consulta.' },
  });

  const owner = server.as('owner');
  const { session } = await owner.get('/ai/session');
  // Exactly one message: the repeated call must not have added a second.
  expect(session.messages).toEqual([
    expect.objectContaining({
      role: 'assistant',
      content: expect.stringMatching(/toldo en el balcón\?»\n\nSí, de color crema\.$/),
      media: [expect.objectContaining({ originalName: 'Permiso.pdf' })],
    }),
  ]);
  const { notifications } = await owner.get('/notifications');
  expect(notifications.filter(({ type }: { type: string }) => type === 'AI_ANSWER')).toHaveLength(1);
  expect((await waiting()).map(({ _id }: { _id: string }) => _id)).not.toContain(question._id);
});

test('an empty answer, and one from the board, are refused', async () => {
  const [{ _id }] = await waiting();
  // Blank text is refused here because no file comes with it.
  await expect(answer(_id, ' ')).rejects.toMatchObject({ status: 400 });
  await expect(answer(_id, 'Sí', 'board')).rejects.toMatchObject({ status: 403 });
  await expect(server.as('board').get('/ai/questions')).rejects.toMatchObject({ status: 403 });
});
