/*
 * Tests the HTTP client against a local server: which token a request carries, how a renewed one
 * is taken over, when a 401 ends the session, and how odd answers, silence and slow uploads are
 * treated. Before each test the modules are loaded afresh and a token and a profile are stored, so
 * no session state passes from one test to the next. Where the order of events matters, `hold`
 * keeps responses open until the test has changed the session in between.
 */
import type { ServerResponse } from 'node:http';
import type { AxiosProgressEvent, InternalAxiosRequestConfig } from 'axios';
import { startTestServer, type Reply } from '../../tests/testServer';
import { STORAGE_KEYS } from '@/config';

type Server = Awaited<ReturnType<typeof startTestServer>>;

let server: Server;
let client: typeof import('./client');
let store: typeof import('@/platform/secureStore').secureStore;
let profile: typeof import('@/platform/storage').storage;
/**
 * One mock serves all tests, so it has to be cleared and handed to the newly loaded client each
 * time.
 */
const signedOut = jest.fn();

const ok: Reply = (_, response) => void response.end('{"fine":true}');
const refuse: Reply = (_, response) => void response.writeHead(401).end('{"message":"No"}');
/**
 * Differs from `refuse` in being a web page: with status 401 it plays a gateway that answers in
 * the server's place.
 */
const page =
  (status: number): Reply =>
  (_, response) =>
    void response.writeHead(status, { 'content-type': 'text/html' }).end('<html>Hotel</html>');
const renew =
  (token: string): Reply =>
  (_, response) =>
    void response.setHeader('x-refreshed-token', token).end('{}');
const lastToken = () => server.calls.at(-1)!.headers.authorization;

beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

beforeEach(async () => {
  jest.resetModules(); // each test is a fresh start of the app
  // Loaded with `require` after the reset, so that the client, the store and the profile come from
  // the same set of modules. A store imported at the top would be another instance than the one
  // the client uses.
  client = require('./client');
  store = require('@/platform/secureStore').secureStore;
  profile = require('@/platform/storage').storage;
  client.setOnUnauthorized(signedOut);
  signedOut.mockClear();
  server.answer(ok);
  // The token is put into the store and not into memory, the state of an app that has just
  // started. Tests that need a token in memory set it themselves.
  await store.set(STORAGE_KEYS.AUTH_TOKEN, 'stored');
  await profile.set(STORAGE_KEYS.USER_DATA, '{}');
});

/** Holds back all responses. Gives a function that waits for so many calls and returns their responses to end. */
function hold() {
  const waiting: ServerResponse[] = [];
  // Does nothing at first, since a call may arrive before anybody waits for it.
  let arrived = () => {};
  server.answer((_, response) => {
    waiting.push(response);
    arrived();
  });
  return async (calls: number) => {
    // Counts before waiting, so calls that have already arrived are not missed, and counts again
    // after each arrival. `arrived` is replaced as soon as the promise is made, leaving no gap in
    // which a call could slip by.
    while (waiting.length < calls) await new Promise<void>((resolve) => (arrived = resolve));
    return waiting;
  };
}

test('the stored token serves until one was set, and never again after a sign-out', async () => {
  await client.get('/a');
  expect(lastToken()).toBe('Bearer stored');
  client.setInMemoryToken('mine');
  await client.get('/a');
  expect(lastToken()).toBe('Bearer mine');
  // Null means signed out, which is not the same as never set: "stored" still lies in the store,
  // yet must not be sent.
  client.setInMemoryToken(null);
  await client.get('/a');
  expect(lastToken()).toBeUndefined();
  expect(server.calls.at(-1)!.headers).toMatchObject({ 'x-platform': 'android', 'x-app-version': expect.any(String) });
});

test('a renewed token replaces the one it was sent for, in both places', async () => {
  client.setInMemoryToken('stored');
  server.answer(renew('new'));
  await client.get('/a');
  // Read directly after the call, so the new token has to be stored by the time the call resolves.
  expect(await store.get(STORAGE_KEYS.AUTH_TOKEN)).toBe('new');
  server.answer(ok);
  await client.get('/a');
  expect(lastToken()).toBe('Bearer new');
});

test('what is read before something is sent fails once another session has begun; a renewed token is the same', async () => {
  client.setInMemoryToken('Ana');
  server.answer(renew('Ana again'));
  await client.beforeSending(client.get('/visits'));
  const read = client.beforeSending(client.get('/visits'));
  // The session changes while `read` is still under way. Awaiting it first would let it succeed,
  // as the call before it does although its token was renewed.
  client.setInMemoryToken('Eva');
  await expect(read).rejects.toThrow();
});

test('a renewal that comes after the sign-out changes nothing', async () => {
  client.setInMemoryToken('stored');
  const waiting = hold();
  const call = client.get('/a');
  // Waits until the request has left with its token; a sign-out before that would test something
  // else.
  const [response] = await waiting(1);
  client.setInMemoryToken(null);
  await store.remove(STORAGE_KEYS.AUTH_TOKEN);
  response.setHeader('x-refreshed-token', 'new').end('{}');
  await call;
  expect(await store.get(STORAGE_KEYS.AUTH_TOKEN)).toBeNull();
  server.answer(ok);
  await client.get('/a');
  expect(lastToken()).toBeUndefined();
});

test('a sign-out while a renewed token is being stored keeps it out', async () => {
  client.setInMemoryToken('stored');
  const read = store.get;
  // Replaces a single read: the value is fetched, then the sign-out happens, and only then does
  // the reader get the old token. A client that trusted this value would write "new" into a store
  // that was just emptied.
  jest.spyOn(store, 'get').mockImplementationOnce(async (key) => {
    const held = await read(key);
    client.setInMemoryToken(null);
    await store.remove(key);
    return held;
  });
  server.answer(renew('new'));
  await client.get('/a');
  expect(await store.get(STORAGE_KEYS.AUTH_TOKEN)).toBeNull();
});

test.each([
  ['the token in memory', () => client.setInMemoryToken('stored')],
  ['the stored token, while the session is being restored', () => {}],
])('a 401 to %s ends the session before the call fails', async (_, start) => {
  start();
  server.answer(refuse);
  await expect(client.get('/auth/profile')).rejects.toMatchObject({
    response: { status: 401, data: { message: 'No' } },
  });
  // Exactly one call, with the server's message. The checks below follow without a wait, so the
  // clearing must be finished when the request fails.
  expect(signedOut.mock.calls).toEqual([['No']]);
  expect(await store.get(STORAGE_KEYS.AUTH_TOKEN)).toBeNull();
  expect(await profile.get(STORAGE_KEYS.USER_DATA)).toBeNull();
});

// The first reply is the same `refuse` that ends the session in the test above, so the address of
// the sign-in must make the difference.
test.each<[string, string, Reply]>([
  ['a wrong password', '/auth/login', refuse],
  ["a gateway's own sign-in", '/users', page(401)],
  ['a missing right', '/users', (_, response) => void response.writeHead(403).end('{}')],
  ['a fault of the server', '/users', (_, response) => void response.writeHead(500).end()],
  ['a broken connection', '/users', (_, response) => void response.destroy()],
])('%s ends no session', async (_, url, reply) => {
  server.answer(reply);
  await expect(client.post(url, {})).rejects.toThrow();
  expect(signedOut).not.toHaveBeenCalled();
  expect(await store.get(STORAGE_KEYS.AUTH_TOKEN)).toBe('stored');
});

test.each([
  ['somebody else signed in', async () => client.setInMemoryToken('next')],
  [
    'the token was renewed',
    async () => {
      // Replaces the reply for new calls, while the response to `/a` stays held. So `/b` brings
      // the token "next" before the 401 for "first" arrives.
      server.answer(renew('next'));
      await client.get('/b');
    },
  ],
])('a 401 that comes after %s throws nobody out', async (_, meanwhile) => {
  client.setInMemoryToken('first');
  const waiting = hold();
  const call = client.get('/a');
  const [response] = await waiting(1);
  await meanwhile();
  response.writeHead(401).end();
  await expect(call).rejects.toMatchObject({ response: { status: 401 } });
  expect(signedOut).not.toHaveBeenCalled();
  server.answer(ok);
  await client.get('/a');
  expect(lastToken()).toBe('Bearer next');
});

test('what is refused without a token ends no sign-in that is under way', async () => {
  client.setInMemoryToken('first');
  client.setInMemoryToken(null);
  server.answer(refuse);
  await expect(client.get('/a')).rejects.toMatchObject({ response: { status: 401 } });
  expect(signedOut).not.toHaveBeenCalled();
});

test('a server that stays silent is given up, as a transport failure', async () => {
  hold();
  const failure = await client.post('/a', {}, { timeout: 50 }).catch((error) => error);
  expect(failure).toMatchObject({ code: 'ECONNABORTED', message: expect.stringContaining('timeout') });
  expect(failure.response).toBeUndefined();
});

test('an upload may take long, as long as it makes progress', async () => {
  jest.resetModules();
  // Node sends at once what a phone sends bit by bit.
  require('axios').defaults.adapter = async (config: InternalAxiosRequestConfig) => {
    // Six steps of 50 ms take about 300 ms, more than the timeout of 200, but no pause between two
    // reports of progress comes near it. A limit on the whole duration would fail here.
    for (let part = 0; part < 6; part++) {
      await new Promise((done) => setTimeout(done, 50));
      if (config.signal!.aborted) throw new Error('given up');
      config.onUploadProgress!({} as AxiosProgressEvent);
    }
    return { config, data: { fine: true }, status: 200, statusText: '', headers: {} };
  };
  const { post } = require('./client') as typeof client;
  const { Multipart } = require('./multipart') as typeof import('./multipart');
  await expect(post('/photos', new Multipart(), { timeout: 200 })).resolves.toEqual({ fine: true });
});

test('what is gone is deleted, if it is the server that says so', async () => {
  const gone = (type: string, text: string) =>
    server.answer((_, response) => void response.writeHead(404, { 'content-type': type }).end(text));
  gone('application/json', '{"message":"No lo encontramos."}');
  await expect(client.del('/visits/v1')).resolves.toBeUndefined();
  await expect(client.get('/visits/v1')).rejects.toMatchObject({ response: { status: 404 } });
  gone('text/html', '<html>Not found</html>');
  await expect(client.del('/visits/v1')).rejects.toMatchObject({ response: { status: 404 } });
});

test('whatever a code holds, it stays one segment of the path', () => {
  expect(client.path`/visits/validate/${'a/b?c#d'}/x`).toBe('/visits/validate/a%2Fb%3Fc%23d/x');
  // A URL parser resolves "%2E%2E" just as it does "..", so encoding the dots once would still
  // lead to `/api/depart`. With the percent sign encoded as well, the segment survives.
  expect(new URL(`http://a/api${client.path`/visits/${'..'}/depart`}`).pathname).toBe('/api/visits/%252E%252E/depart');
});

test('null members of a response are absent, also in an error', async () => {
  server.answer((_, response) => void response.end('{"user":{"phone":null,"units":[{"area":null}]}}'));
  // `toStrictEqual` tells an absent member from one that is `undefined`, which `toEqual` would let
  // pass.
  expect(await client.get('/a')).toStrictEqual({ user: { units: [{}] } });
  server.answer((_, response) => void response.writeHead(400).end('{"message":"No","code":null}'));
  const refusal = await client.post('/a', { phone: null }).catch((error) => error);
  expect(refusal.response.data).toStrictEqual({ message: 'No' });
  // Nulls are dropped from answers alone; in a request they stay, as a null may be the instruction
  // to clear a value.
  expect(server.calls.at(-1)!.body).toEqual({ phone: null });
});

test.each([
  ['text/plain', 'Saldo < 100', 'Saldo < 100'],
  ['text/html; charset=utf-8', 'OK', 'OK'],
  ['application/json', '"Listo"', 'Listo'],
  ['text/plain', '', ''],
])('a %s that says %p is a success', async (type, text, answer) => {
  server.answer((_, response) => void response.writeHead(200, { 'content-type': type }).end(text));
  await expect(client.post('/auth/change-password')).resolves.toBe(answer);
});

test('a web page in place of records is a lost connection', async () => {
  // Status 200 comes last because the request for plain text after the loop still gets that reply.
  for (const status of [401, 200]) {
    server.answer(page(status));
    const failure = await client.get<any>('/a').catch((error) => error);
    expect(failure).toMatchObject({ code: 'ERR_NETWORK' });
    expect(failure.response).toBeUndefined();
  }
  await expect(client.get('/a', undefined, { responseType: 'text' })).resolves.toBe('<html>Hotel</html>');
});
