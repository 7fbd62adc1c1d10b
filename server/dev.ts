/**
 * For tests and demos, from this machine only:
 *
 *   GET  /api/dev/outbox                          the mails and pushes the server would have sent
 *   POST /api/dev/clock  {"move": 86400000}       moves the clock; {"set": "2026-12-24T12:00:00-05:00"} sets it
 *   POST /api/dev/faults {"mode": "slow"}         misbehaves: "down" (no answer, no real-time channel), "slow" (waits `ms`, 5000 by default),
 *                                                 "held" (waits until something else is set here),
 *                                                 "lost" (does what is asked, but the answer never arrives),
 *                                                 "error" (500), "nonsense" (200 with a page); "none" ends it
 *     with {"path": "/visits"} only under that path, with {"times": 1} only that often, with {"after": 1} once so many
 *     calls have been answered as usual
 *
 * Tests that hold the server itself use `server.outbox`, `server.clock` and `server.faults.set({…})`.
 */
import { Router, type RequestHandler } from 'express';
import type { Clock } from './clock';
import { fail, instant, number, oneOf, optional, text } from './input';
import type { Notices } from './notices';

const MODES = ['none', 'down', 'lost', 'slow', 'held', 'error', 'nonsense'] as const;

interface Fault {
  mode: (typeof MODES)[number];
  path?: string;
  times?: number;
  after?: number;
  ms?: number;
}

/** `hangUp(true)` closes all real-time connections and refuses new ones until `hangUp(false)`. */
export function createFaults(hangUp: (down: boolean) => void) {
  let fault: Fault = { mode: 'none' };
  let held: (() => void)[] = [];
  const misbehave: RequestHandler = (req, res, next) => {
    const { mode, path = '', times = Infinity, after = 0, ms = 5000 } = fault;
    if (mode === 'none' || times < 1 || !req.path.startsWith(path) || req.path.startsWith('/dev/')) return next();
    fault = after ? { ...fault, after: after - 1 } : { ...fault, times: times - 1 };
    if (after) return next();
    if (mode === 'down') return void req.socket.destroy();
    if (mode === 'lost') {
      // The headers still arrive: a browser that gets nothing at all repeats the request by itself.
      res.end = () => {
        res.flushHeaders();
        req.socket.destroySoon();
        return res;
      };
      return next();
    }
    if (mode === 'error') fail(500, 'Algo salió mal en el servidor.', 'INTERNAL');
    if (mode === 'nonsense') return void res.type('html').send('<html><body>Mantenimiento</body></html>');
    if (mode === 'held') return void held.push(next);
    setTimeout(next, ms).unref();
  };
  const set = (next: Fault) => {
    fault = next;
    held.forEach((goOn) => goOn());
    held = [];
    hangUp(next.mode === 'down' && !next.path);
  };
  return { misbehave, set };
}

export function devRoutes(clock: Clock, faults: ReturnType<typeof createFaults>, outbox: Notices['outbox']) {
  const router = Router();
  router.use((req, _res, next) => {
    const from = req.socket.remoteAddress ?? '';
    if (!/^(::ffff:)?127\.|^::1$/.test(from)) fail(403, 'Solo desde esta máquina.', 'FORBIDDEN');
    next();
  });
  router.get('/outbox', (_req, res) => void res.json(outbox));
  router.post('/clock', ({ body = {} }, res) => {
    if (body.set) clock.set(instant(body.set));
    else clock.move(number(body.move, 'move'));
    res.json({ now: clock.iso() });
  });
  router.post('/faults', ({ body = {} }, res) => {
    faults.set({
      mode: oneOf(body.mode, MODES, 'mode'),
      path: optional(body.path, text),
      times: optional(body.times, number),
      after: optional(body.after, number),
      ms: optional(body.ms, number),
    });
    res.json({});
  });
  return router;
}
