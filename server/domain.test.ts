/** @jest-environment node */
import { startServer, type LocalServer } from './app';
import {
  addDays,
  addMonths,
  html,
  instantAt,
  list,
  newMessage,
  only,
  onlyRole,
  paged,
  page,
  sum,
  text,
} from './domain';
import type { Call } from './domain';

/**
 * One server serves all tests here, so what one of them sends or changes is still there for the
 * next.
 */
let server: LocalServer;
beforeAll(async () => void (server = await startServer()));
afterAll(() => server.close());

/**
 * The cast hides what is missing: a handler called with this can rely on `user` and on whatever
 * `more` adds, nothing else.
 */
const callOf = (person: Parameters<LocalServer['token']>[0], more: Partial<Call> = {}) =>
  ({ user: server.sessions.who(server.sessions.find(server.token(person))), ...more }) as Call;

test('an owner’s seat on the board counts as "BOARD" for `only`, but not for `onlyRole`', () => {
  // Returns a function instead of calling the handler, so that `toThrow` can catch the refusal.
  const enters = (guarded: typeof only, person: 'board' | 'director') => () =>
    guarded(['BOARD'], () => 'in')(callOf(person));
  expect([enters(only, 'director')(), enters(only, 'board')(), enters(onlyRole, 'board')()]).toEqual([
    'in',
    'in',
    'in',
  ]);
  expect(enters(onlyRole, 'director')).toThrow('No tienes permiso');
});

test('a long list is read page by page, each record once', () => {
  const all = Array.from({ length: 45 }, (_, at) => at);
  // Page 4 lies past the end and has to come back empty, or the joined rows would no longer equal
  // the list.
  const pages = ['1', '2', '3', '4'].map((number) => paged(all, { page: number }));
  expect(pages.flatMap(({ rows }) => rows)).toEqual(all);
  // Without a limit a page holds 20 records: 45 = 20 + 20 + 5.
  expect(pages[2]).toMatchObject({ rows: { length: 5 }, pagination: { page: 3, pages: 3, total: 45 } });
  // An empty list still counts as one page.
  expect(paged([], { limit: '5' }).pagination).toEqual({ page: 1, pages: 1, total: 0 });
  expect(() => paged(all, { page: '0' })).toThrow();
});

// Plain addition would leave about 5.6e-17 here. `toBe` would refuse even -0.
test('amounts add up to the cent', () => expect(sum([0.1, 0.2, -0.3], (each) => each)).toBe(0));

test('days and months are counted as on a calendar, and times are those of Panama', () => {
  expect([addDays('2028-02-28', 1), addDays('2027-01-01', -1)]).toEqual(['2028-02-29', '2026-12-31']);
  // A day that the target month lacks becomes its last one, and December runs on into the next
  // year.
  expect([addMonths('2027-01-31', 1), addMonths('2027-03-31', -1), addMonths('2026-12-15', 1)]).toEqual([
    '2027-02-28',
    '2027-02-28',
    '2027-01-15',
  ]);
  // Panama is five hours behind UTC all year, so a late evening there is already the next day in
  // UTC.
  expect(instantAt('2026-03-11', '23:30')).toBe('2026-03-12T04:30:00.000Z');
  expect(instantAt('2026-03-11', '9:30')).toBe('2026-03-11T14:30:00.000Z');
});

test('texts that people wrote are escaped in pages', () => {
  // Each item is escaped once, here. The list below must take the finished pieces as they are and
  // join them without commas.
  const items = ['<script>', "d'or"].map((each) => html`<li>${each}</li>`);
  const { content } = page(
    '<b>',
    html`<ul title="${'" onclick="'}">
      ${items}
    </ul>`,
  );
  expect(content).toContain('<h1>&#60;b&#62;</h1>');
  expect(content).toContain('title="&#34; onclick=&#34;"');
  expect(content).toContain('<li>&#60;script&#62;</li><li>d&#39;or</li>');
});

test('a list arrives as JSON, as the parts of a form, or as the JSON text of one part', () => {
  // Wrapped in functions so that the broken JSON of '[a' throws inside its own `expect`, not while
  // the array is built.
  const forms = [['a', 'b'], '["a","b"]', 'a', '[a', undefined].map((value) => () => list(value, text));
  expect([forms[0](), forms[1](), forms[2](), forms[4]()]).toEqual([['a', 'b'], ['a', 'b'], ['a'], []]);
  expect(forms[3]).toThrow();
});

test('a message needs a text or a file', () => {
  const write = (content: string, media: object[]) =>
    newMessage(callOf('owner', { body: { content }, files: () => media as never }), server.clock);
  expect(write(' Hola ', [])).toMatchObject({ content: 'Hola', senderId: server.people.owner._id, media: [] });
  expect(write('', [{ url: '/api/uploads/a.png' }])).toMatchObject({ content: '', media: [{}] });
  // The text is trimmed before the check, so a blank alone counts as no text.
  expect(() => write(' ', [])).toThrow('Escribe un mensaje');
});

test('whoever did something gets no notice of it', async () => {
  const told = async (person: 'owner' | 'resident') =>
    (await server.as(person).get('/notifications')).notifications[0].title === 'Mensaje de Andrés';
  const notice = { type: 'TEST', title: 'Mensaje de Andrés', message: '' };
  server.notify({ unit: server.units['A-5B']._id }, notice, { except: server.people.owner._id });
  // The resident's true proves that the notice went out, so the owner's false can't just mean that
  // nothing was sent.
  expect([await told('owner'), await told('resident')]).toEqual([false, true]);
});
