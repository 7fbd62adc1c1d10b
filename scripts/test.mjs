// All checks: types, lint, format, unit and component tests, then the roads through the app in a real browser.
import { spawn } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { availableParallelism, totalmem } from 'node:os';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));
const node = process.execPath;
const GB = 2 ** 30;
/** What there is, or what a container may take of it. */
const memory = Math.min(totalmem(), process.constrainedMemory() || Infinity);
/** So many tests run side by side. Each takes up to 1.5 GB, and lint beside them 2.5: 8 GB have room for two. */
const room = Math.max(1, Math.min(availableParallelism(), Math.floor(memory / (3 * GB))));

/** The names of the checks and tests that failed. */
const failed = new Set();

/** Finds them in what Jest and Node's test runner print: each names the file first. */
function noteFailedTests(output) {
  let file;
  for (const line of output.split('\n')) {
    file = /^(?:FAIL|test at) .*?([\w/.-]+\.test\.tsx?)/.exec(line)?.[1] ?? file;
    const test = /^(?:  ●|✖) (.+?)(?: \([\d.]+ms\))?$/.exec(line)?.[1];
    if (file && test) failed.add(`  ${file}: ${test}`);
  }
}

/** Runs a command and prints what it said when it is over, so that those side by side don't mix. */
function run(name, args) {
  const started = Date.now();
  return new Promise((resolve) => {
    const child = spawn(node, args, { cwd: root, env: { ...process.env, FORCE_COLOR: '0' } });
    let output = '';
    for (const said of [child.stdout, child.stderr]) said.setEncoding('utf8').on('data', (text) => (output += text));
    child.on('close', (code, signal) => {
      const seconds = Math.round((Date.now() - started) / 1000);
      console.log(`\n── ${name}: ${code === 0 ? 'passed' : (signal ?? 'FAILED')} after ${seconds} s\n${output.trim()}`);
      if (code !== 0) {
        failed.add(name);
        noteFailedTests(output);
      }
      resolve(code === 0);
    });
  });
}

const jest = run('unit and component tests', [
  ...['node_modules/jest/bin/jest.js', '--silent'],
  // Its processes keep something of each file: they are replaced in time.
  ...[`--maxWorkers=${room}`, '--workerIdleMemoryLimit=1GB'],
]);
// Beside it, one after the other.
await run('types', ['node_modules/@typescript/native/bin/tsc', '--noEmit', '-p', '.']);
await run('lint', ['node_modules/eslint/bin/eslint.js', '.', '--max-warnings', '0']);
await run('format', ['node_modules/prettier/bin/prettier.cjs', '--check', '.']);
const ready =
  (await run('web build', ['scripts/build-web.mjs'])) &&
  (await run('browser', ['--import', 'tsx', 'scripts/browser.mts']));
await jest; // the browser tests need as much room
const roads = readdirSync(`${root}/tests/browser`).filter((name) => name.endsWith('.test.ts'));
if (ready) {
  await run('browser tests', [
    ...['--import', 'tsx', '--test', `--test-concurrency=${room}`, '--test-reporter=spec'],
    ...roads.map((name) => `tests/browser/${name}`),
  ]);
}

console.log(failed.size ? `\nFailed:\n${[...failed].join('\n')}` : '\nAll checks passed.');
process.exit(failed.size ? 1 : 0);
