import { existsSync } from 'node:fs';
import { networkInterfaces } from 'node:os';
import path from 'node:path';
import express, { type RequestHandler } from 'express';

/** Pages on this machine may call the server from another port, as a development server's do. */
export const LOOPBACK_PAGE = /^https?:\/\/(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/;

export const allowLoopbackPages: RequestHandler = (req, res, next) => {
  const { origin } = req.headers;
  if (!origin || !LOOPBACK_PAGE.test(origin)) return next();
  res.set({
    'Access-Control-Allow-Origin': origin,
    'Access-Control-Allow-Headers': 'authorization, content-type, x-app-version, x-platform',
    'Access-Control-Allow-Methods': 'GET, POST, PUT, PATCH, DELETE',
    'Access-Control-Expose-Headers': 'x-refreshed-token',
    Vary: 'Origin',
  });
  if (req.method === 'OPTIONS') res.status(204).end();
  else next();
};

/** The web build; any other address is a link into the app, which finds the screen itself. */
export function serveWeb(root: string): RequestHandler {
  const files = express.static(root, { index: false, maxAge: '1h' });
  return (req, res, next) => {
    files(req, res, () => {
      const page = path.join(root, 'index.html');
      if (!/^(GET|HEAD)$/.test(req.method) || path.extname(req.path))
        return void res.status(404).type('text').send('No existe.');
      if (!existsSync(page))
        return void res.status(503).type('text').send('The web app is not built yet: npm start builds it.');
      res.set('Cache-Control', 'no-cache').sendFile(page, next);
    });
  };
}

/** The address under which others find a server that listens on `host`. */
export function reachable(host: string): string {
  if (host !== '0.0.0.0' && host !== '::') return host === '127.0.0.1' || host === '::1' ? 'localhost' : host;
  const all = Object.values(networkInterfaces()).flatMap((each) => each ?? []);
  return all.find((each) => each.family === 'IPv4' && !each.internal)?.address ?? 'localhost';
}
