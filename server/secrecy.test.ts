/** @jest-environment node */
import { listen } from '../tests/listen';
import { startServer, type LocalServer } from './app';
import type { DemoPerson } from './demo';
import { broadcastTable } from './domains/broadcasts';

let server: LocalServer;
beforeAll(async () => void (server = await startServer()));
afterAll(() => server.close());

/** The secret words that each person may find in responses and live events. */
const READERS: Partial<Record<DemoPerson, string[]>> = {
  admin: ['XFINE', 'XREPORT', 'XTOPIC'],
  board: ['XFINE', 'XTOPIC'],
  director: ['XFINE', 'XTOPIC'], // an owner who sits on the board
  guard: ['XREPORT'],
  neighbor: ['XREPORT'], // who reported it
  owner: ['XFINE'], // of the unit
  resident: [],
  twohomes: [],
};

/** The responses of all GET routes, called with each of these ids. */
function allAnswers(person: DemoPerson, ids: string[]) {
  const reader = server.as(person);
  // Taken from the server's own list, so a new GET route is covered without a change here. A path
  // with parameters is called once for each id, which fills all of its parameters: five ids make
  // five calls of `/visits/:id`.
  const paths = server.routes
    .filter((route) => route.startsWith('GET '))
    .map((route) => route.slice('GET '.length))
    .flatMap((path) => (path.includes(':') ? ids.map((id) => path.replace(/:\w+/g, id)) : path));
  // A refused call counts as null, so that it neither stops the others nor adds words.
  return Promise.all(paths.map((path) => reader.get(path).catch(() => null)));
}
/**
 * Without a match, `match` gives null and the set is empty. The result is sorted, so the lists in
 * `READERS` must be alphabetical too. `words` needs its `g` flag, or the captured group would
 * count as a word.
 */
const found = (words: RegExp, answers: unknown) => [...new Set(JSON.stringify(answers).match(words))].sort();

test('a topic of the board, a report and a fine come out nowhere but to those who may read them', async () => {
  const people = Object.keys(READERS) as DemoPerson[];
  // Everybody listens before the first word is written, so that live events are searched as well.
  const connection = await listen(server, '', ...people);
  const [admin, board, neighbor] = (['admin', 'board', 'neighbor'] as const).map((person) => server.as(person));
  const { topic } = await board.post('/topics', { title: 'XTOPIC', description: 'XTOPIC', audience: 'BOARD' });
  await board.post(`/topics/${topic._id}/messages`, { content: 'XTOPIC' });
  await board.post(`/topics/${topic._id}/updates`, { text: 'XTOPIC' });
  await board.post(`/topics/${topic._id}/votes`, { question: 'XTOPIC', options: ['XTOPIC', 'No'] });
  const { report } = await neighbor.post('/reports', {
    category: 'INCIDENTE',
    description: 'XREPORT',
    isUrgent: true,
  });
  await neighbor.post(`/reports/${report._id}/messages`, { content: 'XREPORT' });
  // Ties the two together, so that either could also come out through the other.
  await admin.patch(`/reports/${report._id}/topic`, { topicId: topic._id });
  const unitId = server.units['A-5B']._id;
  const fine = { unitId, type: 'MULTA', title: 'XFINE', body: 'XFINE', amount: 10 };
  const { expediente } = await admin.post('/expediente', fine);
  await server.as('owner').post(`/expediente/${expediente._id}/descargo`, { text: 'XFINE' });
  // Events still on their way must arrive before closing, or a leak among them would go unnoticed.
  await connection.settle();
  connection.close();

  const ids = [topic._id, report._id, expediente._id, unitId, server.building._id];
  const readers = await Promise.all(
    people.map(async (person) => {
      const heard = connection.heard.filter(([listener]) => listener === person);
      return [person, found(/X(FINE|REPORT|TOPIC)/g, [await allAnswers(person, ids), heard])];
    }),
  );
  // Fails both when a word reaches someone it isn't meant for and when someone in `READERS` can no
  // longer find theirs.
  expect(Object.fromEntries(readers)).toEqual(READERS);
});

test("what a neighbor's unit pays and how to reach them come out to nobody but the staff that needs them", async () => {
  const unit = server.units['A-5A'];
  // A word in place of the amount can be searched for; a number could be mistaken for another one.
  server.store.units.change(server.store.units.get(unit._id)!, { maintenanceFee: 'XFEE' as never });
  Object.assign(server.people.neighbor, { phone: 'XPHONE', email: 'XMAIL' });
  const announcements = server.store.table(broadcastTable).of(server.building._id);
  const ids = [unit._id, server.people.neighbor._id, ...announcements.map(({ _id }) => _id)];
  for (const [person, words] of [
    ['admin', ['XFEE', 'XMAIL', 'XPHONE']],
    ['guard', ['XPHONE']], // a parcel has that of whom it is for
    ['board', []],
    ['director', []],
    ['owner', []],
  ] as const) {
    // The person stands on both sides so that a failed comparison names whom it is about.
    expect([person, found(/X(FEE|MAIL|PHONE)/g, await allAnswers(person, ids))]).toEqual([person, words]);
  }
});
