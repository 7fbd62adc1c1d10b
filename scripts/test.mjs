// All checks: types, lint, format, unit and component tests, then the roads through the app in a real browser.
import { spawn } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));
const node = process.execPath;

/** Runs a command and prints what it said when it is over, so that those side by side don't mix. */
function run(name, args) {
  const started = Date.now();
  return new Promise((resolve) => {
    const child = spawn(node, args, { cwd: root, env: { ...process.env, FORCE_COLOR: '0' } });
    let output = '';
    child.stdout.on('data', (text) => (output += text));
    child.stderr.on('data', (text) => (output += text));
    child.on('close', (code) => {
      const seconds = Math.round((Date.now() - started) / 1000);
      console.log(`\n── ${name}: ${code === 0 ? 'passed' : 'FAILED'} after ${seconds} s\n${output.trim()}`);
      resolve(code === 0);
    });
  });
}

const jest = run('unit and component tests', ['node_modules/jest/bin/jest.js', '--silent', '--maxWorkers=5']);
const results = [
  run('types', ['node_modules/@typescript/native/bin/tsc', '--noEmit', '-p', '.']),
  run('lint', ['node_modules/eslint/bin/eslint.js', '.', '--max-warnings', '0']),
  run('format', ['node_modules/prettier/bin/prettier.cjs', '--check', '.']),
  jest,
];

const built = await run('web build', ['scripts/build-web.mjs']);
const browser = built && (await run('browser', ['--import', 'tsx', 'scripts/browser.mts']));
await jest; // the browser tests watch the clock: they get the machine for themselves
const roads = readdirSync(`${root}/tests/browser`).filter((name) => name.endsWith('.test.ts'));
const walked =
  browser &&
  (await run('browser tests', [
    ...['--import', 'tsx', '--test', '--test-concurrency=5', '--test-reporter=spec'],
    ...roads.map((name) => `tests/browser/${name}`),
  ]));

const passed = (await Promise.all(results)).every(Boolean) && walked;
console.log(passed ? '\nAll checks passed.' : '\nSome checks failed.');
process.exit(passed ? 0 : 1);
