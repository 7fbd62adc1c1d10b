/** @jest-environment node */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { get, type IncomingHttpHeaders } from 'node:http';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { brotliDecompressSync, gunzipSync } from 'node:zlib';
import { startServer, type LocalServer } from './app';

/**
 * Thirty-two hex digits, the length that HASHED in web.ts asks for; a shorter one would make the
 * hashed files "no-cache".
 */
const hash = '0123456789abcdef0123456789abcdef';
/**
 * 27 characters repeated 200 times make 5,400 bytes of very repetitive text, so that there is
 * something to compress.
 */
const code = 'console.log("Telqa Home");\n'.repeat(200);
let folder: string;
let server: LocalServer;
beforeAll(async () => {
  folder = mkdtempSync(path.join(tmpdir(), 'web-'));
  // The secret lies beside dist, not in it: a 404 for it then shows that the path was kept inside
  // the web root, not merely that no such file exists.
  const files = {
    'secret.json': '"of this machine"',
    'dist/index.html': '<!doctype html><title>Telqa Home</title>',
    [`dist/js/app-${hash}.js`]: code,
    [`dist/logo.${hash}@2x.png`]: 'picture',
    'dist/favicon.ico': 'icon',
  };
  for (const [name, content] of Object.entries(files)) {
    mkdirSync(path.dirname(path.join(folder, name)), { recursive: true });
    writeFileSync(path.join(folder, name), content);
  }
  server = await startServer({ webRoot: path.join(folder, 'dist') });
});
afterAll(async () => {
  await server.close();
  rmSync(folder, { recursive: true });
});

interface Answer {
  status?: number;
  headers: IncomingHttpHeaders;
  body: Buffer;
}
/** A plain request: axios would normalise the path and decompress the response. */
const ask = (where: string, headers: Record<string, string> = {}) =>
  new Promise<Answer>((resolve, reject) => {
    // Only the host and port go through URL. The path is handed to get as it stands, because URL
    // would collapse "/../" before the server saw it.
    const { hostname, port } = new URL(server.url);
    get({ hostname, port, path: where, headers }, (answer) => {
      const parts: Buffer[] = [];
      answer.on('data', (part: Buffer) => parts.push(part));
      // The parts are joined as bytes, since turning compressed data into a string would corrupt
      // it.
      answer.on('end', () =>
        resolve({ status: answer.statusCode, headers: answer.headers, body: Buffer.concat(parts) }),
      );
    }).on('error', reject);
  });

const FOREVER = 'public, max-age=31536000, immutable';

test('the build is sent compressed as the browser takes it', async () => {
  const file = `/js/app-${hash}.js`;
  const here = await ask(file, { 'accept-encoding': 'gzip, deflate, br, zstd' });
  const phone = await ask(file, { 'accept-encoding': 'gzip, deflate' });
  const plain = await ask(file);
  // Brotli wins although gzip is listed first, and a request that names no encoding gets the file
  // as it is.
  expect([here, phone, plain].map(({ headers }) => headers['content-encoding'])).toEqual(['br', 'gzip', undefined]);
  expect(brotliDecompressSync(here.body).toString()).toBe(code);
  expect(gunzipSync(phone.body).toString()).toBe(code);
  expect(plain.body.toString()).toBe(code);
  expect(here.headers).toMatchObject({ 'content-type': 'text/javascript; charset=utf-8', vary: 'Accept-Encoding' });
});

test('another build of the same file is not answered with the former one', async () => {
  const file = path.join(folder, 'dist', 'manifest.json');
  const fetched = async () => {
    const { body } = await ask('/manifest.json', { 'accept-encoding': 'gzip' });
    return JSON.parse(gunzipSync(body).toString())[0];
  };
  // gunzipSync throws on plain text, so the list has to be long enough to be sent compressed: 500
  // entries make about 4,000 bytes.
  writeFileSync(file, JSON.stringify(Array(500).fill('first')));
  expect(await fetched()).toBe('first');
  // The path stays the same, so only the changed mtimeMs in the key that serveWeb passes to
  // sendText tells the two contents apart.
  writeFileSync(file, JSON.stringify(Array(500).fill('second')));
  expect(await fetched()).toBe('second');
});

test('files with a hash in their name are cached for good, all others are revalidated', async () => {
  for (const file of [`/js/app-${hash}.js`, `/logo.${hash}@2x.png`]) {
    expect((await ask(file)).headers['cache-control']).toBe(FOREVER);
  }
  // The first two have no file ending and get index.html; the icon is served by express.static.
  for (const file of ['/', '/visitas/abc', '/favicon.ico']) {
    const { status, headers } = await ask(file);
    expect([status, headers['cache-control']]).toEqual([200, 'no-cache']);
    expect(await ask(file, { 'if-none-match': headers.etag! })).toMatchObject({ status: 304, body: Buffer.alloc(0) });
  }
});

// Normalising an absolute path cannot climb above its root: "/../secret.json" becomes
// "/secret.json" inside dist, where there is none. The last case has a file ending, so it must not
// fall back to index.html.
test.each(['/../secret.json', '/js/..%2f../../secret.json', '/..\\secret.json', '/js/missing.js'])(
  'nothing but the build is served: %s',
  async (where) => expect((await ask(where)).status).toBe(404),
);

// The query is decoded once before screenAt sees it: "x/%252e%252e/API/privacy" arrives as
// "x/%2e%2e/API/privacy", which URL resolves to "/API/privacy", refused whatever its case.
// "x/../%2561pi/units" leaves "%61pi" as the first word, refused for its "%".
test.each([
  ['?to=eventos/AB12', '/eventos/AB12'],
  ['?to=ir%2Ftema%2F1%3Fvote%3D2', '/ir/tema/1?vote=2'],
  ['?to=//example.com', '/'],
  ['?to=%09//example.com', '/'],
  ['?to=https://example.com', '/'],
  ['?to=api/privacy', '/'],
  ['?to=x/../api/privacy', '/'],
  ['?to=x/..//example.com', '/'],
  ['?to=x/%252e%252e/API/privacy', '/'],
  ['?to=x/../%2561pi/units', '/'],
  ['', '/'],
])('a shared link leads to a screen of this app and nowhere else: %s', async (query, where) =>
  expect((await ask(`/abrir.html${query}`)).headers.location).toBe(where),
);

test('long answers of the API travel compressed', async () => {
  const authorization = `Bearer ${server.token('admin')}`;
  const { headers, body } = await ask('/api/units', { authorization, 'accept-encoding': 'br' });
  expect(headers).toMatchObject({ 'content-type': 'application/json; charset=utf-8', 'cache-control': 'no-store' });
  expect(JSON.parse(brotliDecompressSync(body).toString()).units).toHaveLength(40);
});
