/** @jest-environment node */
import axios from 'axios';
import type { MailCase } from '@/api/mail';
import { startServer, type LocalServer } from '../../app';
import type { DemoPerson } from '../../demo';

let server: LocalServer;
// Each test gets its own server, because they move the clock, spend requests and change links.
// `void` drops the assigned value, so the hook returns nothing.
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

const DAY = 86_400_000;
/**
 * A function rather than a constant, since `server` is replaced before each test.
 */
const admin = () => server.as('admin');
const status = (person: DemoPerson = 'admin') => server.as(person).get('/mail/status');

/** Opens an address like a browser, but doesn't follow redirects. */
const give = (address: string) =>
  axios.get<string>(address, { maxRedirects: 0, proxy: false, validateStatus: () => true });

/** The address to which the provider's page leads back after "Permitir". */
async function askForConsent() {
  const { authUrl } = await admin().post('/mail/connect');
  const { data: page } = await give(authUrl);
  const state = new URL(authUrl).searchParams.get('state');
  // The code appears only in the page's form, not in the answer to `/mail/connect`, so the page
  // has to be fetched and read.
  const code = /name="code" value="([^"]+)"/.exec(page)?.[1];
  return `${server.url}/api/mail/callback?state=${state}&code=${code}`;
}
const connect = async () => void (await give(await askForConsent()));
/**
 * Finds a case by words in its title. The cast hides that the result is undefined if no title
 * matches.
 */
const caseAbout = async (words: string) =>
  (await admin().get('/mail/cases')).cases.find(({ titulo }: MailCase) => titulo.includes(words)) as MailCase;

test('a permission links the mailbox of the building it was asked for, once', async () => {
  await expect(admin().get('/mail/cases')).rejects.toMatchObject({ status: 409 });
  const back = await askForConsent();
  // The code is the last parameter, so the pattern cuts off everything from `code=` to the end and
  // keeps the state. The server then sees a valid request without its code.
  await give(back.replace(/code=.*/, 'error=access_denied'));
  await give(back); // that request is used up
  expect(await status()).toMatchObject({ connected: false });

  // A fresh request with a wrong code: the state alone must not be enough to link the mailbox.
  await give((await askForConsent()).replace(/code=.*/, 'code=guessed'));
  expect(await status()).toMatchObject({ connected: false });

  // Redirects aren't followed, so the answer still shows the status and the target.
  const answer = await give(await askForConsent());
  expect([answer.status, answer.headers.location]).toEqual([302, '/correo']);
  expect(await status()).toMatchObject({ connected: true, emailAddress: server.building.email });
});

test('whoever no longer runs the building gives no permission for it', async () => {
  const back = await askForConsent();
  const place = server.store.placeIn(server.building._id, server.people.admin._id)!;
  // Takes the role away after the request was made, so it is the callback that has to notice.
  place.status = 'INACTIVE';
  await give(back);
  // Restored before asking for the status, which only the administration may read.
  place.status = 'APPROVED';
  expect(await status()).toMatchObject({ connected: false });
});

test('each client’s secret is asked for once, comes back nowhere, and another client needs a new permission', async () => {
  // Without this place, the person's requests go to the other building, whose mailbox has no
  // client yet.
  server.store.placeIn(server.building._id, server.people.twohomes._id)!.status = 'INACTIVE';
  const twohomes = server.as('twohomes'); // now in the building they run
  await expect(twohomes.post('/mail/config', { clientId: 'a', clientSecret: '' })).rejects.toMatchObject({
    status: 400,
  });
  await twohomes.post('/mail/config', { clientId: 'a', clientSecret: 'XSECRET' });
  // The stored client is `a`, so an empty secret isn't enough for `b`.
  await expect(twohomes.post('/mail/config', { clientId: 'b', clientSecret: '' })).rejects.toMatchObject({
    code: 'SECRET_MISSING',
  });
  const told = await twohomes.get('/mail/status');
  expect(told).toMatchObject({ configured: true, clientId: 'a' });
  expect(JSON.stringify(told)).not.toContain('XSECRET');

  await connect();
  const { clientId } = await status();
  // The same client with an empty secret changes nothing, so the permission survives; the new
  // client two lines below ends it.
  await admin().post('/mail/config', { clientId, clientSecret: '' });
  expect(await status()).toMatchObject({ connected: true });
  await admin().post('/mail/config', { clientId: 'another', clientSecret: 'b' });
  expect(await status()).toMatchObject({ connected: false });
});

test('letters become cases, the most urgent first, and later ones join them', async () => {
  await connect();
  const first = await admin().post('/mail/sync');
  expect(first).toMatchObject({ aiEnabled: true });
  // A new link starts at the epoch, so the first synchronisation brings in all letters dated up to
  // now.
  expect(first.added).toBeGreaterThan(10);
  const { cases, actors } = await admin().get('/mail/cases');
  expect(cases[0]).toMatchObject({ tipo: 'action', urgencia: 'alta' });
  expect(actors).toContain('Bomberos');
  expect((await caseAbout('fachada')).n).toBe(2);

  // One day on, a single further letter has come due. It joins the case about the façade, whose
  // count goes from 2 to 3, and its news becomes the case's news.
  server.clock.move(DAY);
  expect(await admin().post('/mail/sync')).toMatchObject({ added: 1 });
  expect(await caseAbout('fachada')).toMatchObject({ n: 3, novedad: 'El lado norte está terminado.' });

  // Together with the day before, eight days have passed since connecting, one more than the
  // permission lasts. The mailbox then stays connected but asks to be reconnected.
  server.clock.move(7 * DAY);
  await expect(admin().post('/mail/sync')).rejects.toMatchObject({ status: 409, data: { needsReconnect: true } });
  expect(await status()).toMatchObject({ connected: true, needsReconnect: true });
});

test('without an assistant, mail arrives unsorted, and nothing is drafted', async () => {
  await server.as('operator').put('/ai-config', { propertyId: server.building._id, provider: 'off' });
  await connect();
  expect(await admin().post('/mail/sync')).toMatchObject({ aiEnabled: false });
  const unread = await caseAbout('Humedad en mi techo');
  expect(unread).toMatchObject({ urgencia: 'media', estadoLabel: 'Sin leer' });
  const refused = { status: 503, data: { aiDisabled: true } };
  await expect(admin().post(`/mail/cases/${unread.threadId}/reply`)).rejects.toMatchObject(refused);
  // The refused refresh must leave no agenda time behind, so the plain request after it still
  // answers with an empty agenda and no `generatedAt`.
  await expect(admin().get('/mail/agenda?refresh=1')).rejects.toMatchObject(refused);
  expect(await admin().get('/mail/agenda')).toEqual({ agenda: [] });
});

test('a draft says what the administration wants said, for whom the case waits', async () => {
  await connect();
  await admin().post('/mail/sync');
  const { threadId } = await caseAbout('cables');
  // The guideline starts with an infinitive, so the draft puts it after "Le escribimos para" and
  // adds the full stop.
  const draft = await admin().post(`/mail/cases/${threadId}/reply`, { lineamiento: 'aprobar la cotización' });
  expect(draft).toMatchObject({ to: 'servicio@ascensoresdelistmo.example', subject: expect.stringMatching(/^Re: /) });
  expect(draft.body).toMatch(/Le escribimos para aprobar la cotización\.\n\nSaludos,\nJunta directiva/);

  // The signature follows whom the case waits for: first the board, as the draft above shows, and
  // after this change the administration.
  await admin().patch(`/mail/cases/${threadId}/esperando`, { esperandoA: 'Administración' });
  expect((await admin().post(`/mail/cases/${threadId}/reply`)).body).toMatch(/Saludos,\nAdministración/);
  await admin().patch(`/mail/cases/${threadId}/archive`, { archived: true });
  expect(await caseAbout('cables')).toMatchObject({ archived: true, esperandoManual: true });
  const { agenda } = await admin().get('/mail/agenda?refresh=1');
  expect(agenda.map(({ vencido }: { vencido: boolean }) => vencido)).toEqual([true, false, false]);
});

test('nobody but the administration reads the mailbox', async () => {
  for (const person of ['owner', 'board', 'director', 'guard'] as const) {
    await expect(status(person)).rejects.toMatchObject({ status: 403 });
  }
});
