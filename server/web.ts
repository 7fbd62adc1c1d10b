import { existsSync, statSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { networkInterfaces } from 'node:os';
import path from 'node:path';
import express, { type RequestHandler } from 'express';
import { sendText } from './compress';

/** Pages on this machine may call the server from another port, as a development server's do. */
export const LOOPBACK_PAGE = /^https?:\/\/(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/;

export const allowLoopbackPages: RequestHandler = (req, res, next) => {
  const { origin } = req.headers;
  if (!origin || !LOOPBACK_PAGE.test(origin)) return next();
  res.set({
    'Access-Control-Allow-Origin': origin,
    'Access-Control-Allow-Headers': 'authorization, content-type, x-app-version, x-platform',
    'Access-Control-Allow-Methods': 'GET, POST, PUT, PATCH, DELETE',
    'Access-Control-Expose-Headers': 'x-refreshed-token, date',
    Vary: 'Origin',
  });
  if (req.method === 'OPTIONS') res.status(204).end();
  else next();
};

/** Names in which the build put a hash of the content: such a file never changes. */
const HASHED = /[.-][0-9a-f]{32}(@\dx)?\.\w+$/;
const cachingOf = (file: string) => ({
  'Cache-Control': HASHED.test(file) ? 'public, max-age=31536000, immutable' : 'no-cache',
});

/** A shared link names a screen: `/abrir.html?to=eventos/AB12`. It leads to this app and nowhere else. */
function screenAt(to: string): string {
  if (!/^\w[\w\-./?=&%]*$/.test(to)) return '/';
  // As browsers read it: "x/../api" is "api". So is "%61pi" to some servers, and no screen's first word needs a "%".
  const { pathname, search } = new URL(to, 'http://app');
  return /^\/(api\b|\/|[^/]*%)/i.test(pathname) ? '/' : pathname + search;
}

const COMPRESSIBLE = /\.(js|css|html|json|svg|ttf|wasm)$/;

/** Serves the web build. Any address without a file ending is a link to a screen: the app itself finds which one. */
export function serveWeb(root: string): RequestHandler {
  const others = express.static(root, { index: false, setHeaders: (res, file) => res.set(cachingOf(file)) });
  return async (req, res) => {
    if (req.path === '/abrir.html') return res.redirect(screenAt(String(req.query.to ?? '')));
    const missing = () => void res.status(404).type('text').send('No existe.');
    if (!/^(GET|HEAD)$/.test(req.method)) return missing();
    const isPage = !path.extname(req.path);
    const file = path.join(root, isPage ? 'index.html' : path.normalize(req.path));
    if (isPage && !existsSync(file))
      return void res.status(503).type('text').send('The web app is not built yet: npm start builds it.');
    if (!COMPRESSIBLE.test(file) || !existsSync(file)) return others(req, res, missing);
    res.type(path.extname(file)).set(cachingOf(file));
    // The file's time is part of the key, so that a new build isn't answered with the old one's compressed file.
    await sendText(req, res, await readFile(file), file + statSync(file).mtimeMs);
  };
}

/** The address under which other devices reach a server that listens on `host`. */
export function reachable(host: string): string {
  if (host !== '0.0.0.0' && host !== '::') return host === '127.0.0.1' || host === '::1' ? 'localhost' : host;
  const all = Object.values(networkInterfaces()).flatMap((each) => each ?? []);
  return all.find((each) => each.family === 'IPv4' && !each.internal)?.address ?? 'localhost';
}
