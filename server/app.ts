import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import express, { type Request, type Response } from 'express';
import { createClock, runAll } from './clock';
import { createClient } from './client';
import { sendText } from './compress';
import type { DemoPerson } from './demo';
import { createFaults, devRoutes } from './dev';
import { embedder, Raw, Redirect, type Call, type Tools } from './domain';
import * as domains from './domains';
import { refusalOf } from './domains/places';
import { fail, Failure } from './input';
import { createNotices } from './notices';
import { openRealtime } from './realtime';
import { createRoutes } from './routes';
import { createSessions } from './sessions';
import { createStore } from './store';
import { createTries } from './tries';
import { createUploads, filesOf, readForm, type Uploads } from './uploads';
import { allowLoopbackPages, reachable, serveWeb } from './web';

interface Options {
  /** 0 takes a free port. */
  port?: number;
  host?: string;
  /** What the server's clock shows at the start. */
  clock?: string | Date;
  /** The web build, served for every path outside `/api`. */
  webRoot?: string;
}

/** One server with a demo building of its own; tests start one per file. */
export async function startServer({ port = 0, host = '127.0.0.1', clock: start, webRoot = 'dist' }: Options = {}) {
  const clock = createClock(start);
  const uploads: Uploads = createUploads(() => store.records());
  const { store, demo } = createStore(clock, uploads);
  const sessions = createSessions(store, clock);
  const app = express().disable('x-powered-by');
  // By itself, it would close idle connections after five seconds, just when many clients do, and miss what they just send.
  const http = createServer({ keepAliveTimeout: 60_000 }, app);

  let url = '';
  const routes = createRoutes();
  const realtime = openRealtime(http, store, sessions, routes.listeners);
  const faults = createFaults(realtime.hangUp);
  const notices = createNotices(store, clock, realtime.emit);
  const link = (to: string) => new URL(to, url).href;
  const afterChanges = new Set<() => void>();
  let hasChanged = false;
  const tools: Tools = {
    store,
    clock,
    emit: realtime.emit,
    sessions,
    tries: createTries(clock),
    uploads,
    link,
    embed: embedder(store),
    afterChanges: (job) => void afterChanges.add(job),
    tellChange: () => void (hasChanged = true),
    async callFor<R>(call: Call, request: string, body = {}) {
      const [verb, address] = request.split(' ');
      const { pathname, searchParams } = new URL(address, url);
      const { run, params } = routes.find(verb, pathname);
      const query = Object.fromEntries(searchParams);
      return (await run({ ...call, ...filesOf(uploads, []), params, query, body })) as R;
    },
    ...notices,
  };

  for (const build of Object.values(domains)) {
    for (const [name, answer] of Object.entries(build(tools))) routes.add(name, answer);
  }

  const tokenIn = (req: Request) => /^Bearer (.+)$/.exec(req.headers.authorization ?? '')?.[1];
  // Parsing 5 MB of nested JSON takes a second: only whoever has signed in once may send so much.
  const [readShort, readLong] = [express.json({ limit: '100kb' }), express.json({ limit: '5mb' })];
  app.use('/api', allowLoopbackPages, faults.misbehave, (req, res, next) =>
    (sessions.ownerOf(tokenIn(req)) ? readLong : readShort)(req, res, next),
  );
  app.get('/api/uploads/:name', uploads.serve);
  app.use('/api/dev', devRoutes(clock, faults, notices.outbox));
  app.use('/api', async (req, res) => {
    const { run, isOpen, params } = routes.find(req.method, req.path);
    const sent = tokenIn(req);
    const token = sessions.find(sent);
    const user = sessions.who(token);
    if (!isOpen) {
      const owner = sessions.ownerOf(sent);
      const [why, code] = (owner && refusalOf(store, store.people.get(owner))) || [];
      if (!user) throw new Failure(401, why ?? 'Tu sesión terminó. Inicia sesión de nuevo.', 'SESSION_ENDED');
      const isLocked = code === 'PROPERTY_INACTIVE' && req.path !== '/auth/logout';
      if (isLocked) throw new Failure(403, why!, code);
    }

    if (req.is('multipart/form-data')) {
      if (!user) fail(403, 'Inicia sesión para enviar archivos.', 'FORBIDDEN');
      await readForm(req, res);
    }
    const query = Object.fromEntries(new URL(req.url, 'http://server').searchParams);
    const body = { ...(Array.isArray(req.body) ? {} : req.body) };
    const kept: string[] = [];
    const files = filesOf(uploads, (req.files as Express.Multer.File[]) ?? [], kept);
    const call = { params, query, body, ...files, user: user!, token: token! };
    let answer: unknown;
    try {
      answer = await run(call);
    } catch (error) {
      uploads.remove(...kept); // a refused request leaves nothing behind
      throw error;
    }

    const isSignedIn = user && token && sessions.find(token.text);
    const renewed = isSignedIn && (call.token === token ? sessions.renew(token) : call.token);
    if (renewed) res.set('x-refreshed-token', renewed.text);
    res.set({ 'Cache-Control': 'no-store', Date: new Date(clock.now()).toUTCString() });
    if (answer instanceof Redirect) res.redirect(answer.to);
    else {
      const { type, content } =
        answer instanceof Raw ? answer : new Raw('json', JSON.stringify(answer === undefined ? {} : answer));
      await sendText(req, res.type(type), Buffer.from(content));
    }
    if (!hasChanged && req.method === 'GET') return;
    hasChanged = false;
    runAll(afterChanges);
  });
  app.use('/api', answerFailure);
  app.use(serveWeb(path.resolve(webRoot)));

  await new Promise<void>((resolve, reject) => http.once('error', reject).listen(port, host, resolve));
  url = `http://${reachable(host)}:${(http.address() as AddressInfo).port}`;

  return {
    url,
    clock,
    faults,
    sessions,
    uploads,
    /** The tables themselves, for tests to arrange what no route can. */
    store,
    people: demo.people,
    building: demo.building,
    second: demo.second,
    units: demo.units,
    outbox: notices.outbox,
    notify: notices.notify,
    emit: realtime.emit,
    /** The names of all routes: "GET /visits/:id". */
    routes: [...routes.names],
    /** A demo person's bearer token. */
    token: (person: DemoPerson) => sessions.start(demo.people[person]).text,
    /** Calls as a demo person, or signed out: `await server.as('admin').post('/visits', {…})`. */
    as: (person?: DemoPerson) => createClient(`${url}/api`, person && sessions.start(demo.people[person]).text),
    async close() {
      clock.stop();
      const closed = realtime.close();
      http.closeAllConnections(); // the server would wait for idle ones to time out
      await closed;
    },
  };
}

export type LocalServer = Awaited<ReturnType<typeof startServer>>;

/** Express knows a handler of errors by its four parameters. */
const answerFailure = (error: unknown, req: Request, res: Response, _next: unknown) => {
  const answer = (status: number, message: string, code: string, more: object = {}) =>
    // The app's voice input reads the message from `error`.
    void res.status(status).json({ ...more, message, code, ...(req.path.startsWith('/ai/') && { error: message }) });
  if (error instanceof Failure) return answer(error.status, error.message, error.code, error.more);
  const { status } = error as { status?: number };
  if (status && status < 500) return answer(status, 'No se entiende lo enviado.', 'INVALID');
  console.error(`${req.method} ${req.path}:`, error);
  answer(500, 'Algo salió mal en el servidor.', 'INTERNAL');
};
