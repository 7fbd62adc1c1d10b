/** @jest-environment node */
import { startServer, type LocalServer } from '../app';
import { createClient } from '../client';

let server: LocalServer;
// All tests here share one server, so notices and read marks left by one are still there for the
// next.
beforeAll(async () => void (server = await startServer()));
afterAll(() => server.close());

interface Notice {
  _id: string;
  createdAt: string;
}

test('pages by time of creation lose no notice and repeat none, even of one moment', async () => {
  const { owner } = server.people;
  const to = { user: owner._id, property: server.building._id };
  // Five notices in a row without moving the clock. `before` leaves out its own time too, so if
  // two of them shared a time across the edge of a page, the second would be lost.
  for (const title of 'abcde') server.notify(to, { type: 'AI_ANSWER', title, message: '' });

  const seen: Notice[] = [];
  // Goes on while pages are full. With 31 notices the eleventh page holds one and ends the loop;
  // with 33 a twelfth, empty page does.
  for (let page: Notice[] = []; seen.length === 0 || page.length === 3; seen.push(...page)) {
    const before = seen.length ? `&before=${seen.at(-1)!.createdAt}` : '';
    page = (await server.as('owner').get(`/notifications?limit=3${before}`)).notifications;
  }
  const all = (await server.as('owner').get('/notifications?limit=100')).notifications;
  // Comparing the ids in order catches a lost notice, a repeated one and a wrong sequence alike.
  expect(seen.map(({ _id }) => _id)).toEqual(all.map(({ _id }: Notice) => _id));
  expect(all.length).toBeGreaterThan(30);
});

test('one is read, then all of this building, and none elsewhere; nobody reads another person’s', async () => {
  const resident = server.as('resident');
  const { notifications } = await resident.get('/notifications');
  const { count } = await resident.get('/notifications/unread-count');
  await expect(server.as('owner').patch(`/notifications/${notifications[0]._id}/read`)).rejects.toMatchObject({
    status: 404,
  });
  await resident.patch(`/notifications/${notifications[0]._id}/read`);
  expect(await resident.get('/notifications/unread-count')).toEqual({ count: count - 1 });
  await resident.patch('/notifications/mark-all-read');
  expect(await resident.get('/notifications/unread-count')).toEqual({ count: 0 });
  // The owner's notices stay unread, so marking all as read reaches only the caller's own.
  expect((await server.as('owner').get('/notifications/unread-count')).count).toBeGreaterThan(0);

  const { people, second } = server;
  // The notice belongs to the second building while the person is signed in to the first, so
  // marking all there must not touch it.
  server.notify({ user: people.twohomes._id, property: second._id }, { type: 'TEST', title: '', message: '' });
  const here = server.as('twohomes');
  await here.patch('/notifications/mark-all-read');
  const { token } = await here.post('/auth/switch-property', { propertyId: second._id });
  // The building comes with the token, so the other one needs a client of its own.
  const there = createClient(`${server.url}/api`, token);
  expect((await there.get('/notifications/unread-count')).count).toBeGreaterThan(0);
});
