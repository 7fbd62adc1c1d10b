// Builds the web app into dist/, unless the build there has the same settings and is newer than every source.
import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync, rmSync, statSync, utimesSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { join } from 'node:path';

const root = fileURLToPath(new URL('..', import.meta.url));
const stamp = join(root, 'dist', '.built');
const SOURCES = [
  'src',
  'assets',
  'public',
  'index.ts',
  'app.json',
  'app.config.js',
  'package-lock.json',
  'babel.config.js',
  'metro.config.js',
  'tsconfig.json',
];

function newest(path) {
  const entry = statSync(path);
  if (!entry.isDirectory()) return entry.mtimeMs;
  return Math.max(entry.mtimeMs, ...readdirSync(path).map((name) => newest(join(path, name))));
}

const env = {
  // The app talks to the server that hands it out, which has a privacy page too. It is a build to work with: it holds
  // the developers' helps.
  EXPO_PUBLIC_PRIVACY_URL: '/api/privacy',
  EXPO_PUBLIC_DEVELOPMENT: '1',
  ...process.env,
  CI: '1',
  EXPO_NO_TELEMETRY: '1',
  EXPO_OFFLINE: '1',
};
const names = Object.keys(env).filter((name) => name.startsWith('EXPO_PUBLIC_'));
const settings = names
  .sort()
  .map((name) => `${name}=${env[name]}\n`)
  .join('');

const upToDate =
  existsSync(stamp) &&
  readFileSync(stamp, 'utf8') === settings &&
  statSync(stamp).mtimeMs > Math.max(...SOURCES.map((source) => newest(join(root, source))));

if (!upToDate) {
  console.log('Building the web app …');
  const started = new Date();
  const expo = join(root, 'node_modules', 'expo', 'bin', 'cli');
  const { status, stdout, stderr } = spawnSync(process.execPath, [expo, 'export', '--platform', 'web'], {
    cwd: root,
    encoding: 'utf8',
    maxBuffer: 1 << 26,
    env,
  });
  if (status !== 0) {
    rmSync(stamp, { force: true });
    console.error(`${stdout}\n${stderr}`);
    process.exit(status ?? 1);
  }
  writeFileSync(stamp, settings);
  // What was edited while it was being built counts as newer.
  utimesSync(stamp, started, started);
}
