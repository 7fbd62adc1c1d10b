import { fork } from 'node:child_process';
import path from 'node:path';
import { fail } from './input';
import type { Readers } from './readingThread';
import type { FileToRead } from './uploads';

const PATIENCE = 15_000;

/** Files are read one after another: each may need as much memory as `readingProcess.js` allows. */
let last: Promise<unknown> = Promise.resolve();

/**
 * Reads a file in a process of its own, so that nobody waits for it, and refuses one that needs too much memory or time.
 * Its size doesn't tell: a few bytes can unpack to gigabytes. Rejects with the reader's own error when the file is
 * damaged.
 */
export function readApart<R extends keyof Readers>(reader: R, file: FileToRead): ReturnType<Readers[R]> {
  const reading = last.then(() => read(reader, file));
  last = reading.catch(() => {});
  return reading as ReturnType<Readers[R]>;
}

async function read(reader: keyof Readers, { bytes, name, ending }: FileToRead): Promise<unknown> {
  const answer = await answerFor({ reader, bytes, ending });
  if (!answer) {
    fail(
      413,
      `No pudimos leer «${name}»: tarda o pesa demasiado al abrirlo. Intenta de nuevo, o copia lo que necesitas a un archivo nuevo.`,
      'TOO_LARGE',
    );
  }
  const { found, error } = answer;
  if (found === undefined) throw new Error(error);
  return JSON.parse(found);
}

/** What the process answers; nothing if it ends without an answer, or takes too long. */
function answerFor(file: object) {
  const child = fork(path.join(__dirname, 'readingProcess.js'), {
    execArgv: [], // not the server's own: tests and debuggers have some that don't fit
    serialization: 'advanced', // JSON would write the file as a list of numbers
    stdio: ['ignore', 'ignore', 'ignore', 'ipc'], // out of memory, it prints pages
  });
  return new Promise<{ found?: string; error?: string } | undefined>((resolve) => {
    const end = (answer?: object) => {
      clearTimeout(timer);
      child.kill('SIGKILL');
      resolve(answer);
    };
    const timer = setTimeout(end, PATIENCE);
    child.once('message', end).once('exit', () => end());
    child.on('error', () => end()); // it couldn't be started, or ended while the file was on its way
    child.send(file);
  });
}
