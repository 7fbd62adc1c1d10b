import path from 'node:path';
import { Worker } from 'node:worker_threads';
import { fail } from './input';
import type { Readers } from './readingThread';
import type { FileToRead } from './uploads';

const MEGABYTE = 1024 * 1024;
/** What a sheet of 100,000 rows needs. */
const MEMORY = 512 * MEGABYTE;
const PATIENCE = 15_000;
/** The longest result, as JSON: the whole server waits while it is parsed and searched. */
const LONGEST = 10_000_000;

/** Files are read one after another: each may need all of `MEMORY`. */
let last: Promise<unknown> = Promise.resolve();

/**
 * Reads a file in a thread of its own, so that nobody waits for it, and refuses one that needs too much memory or time.
 * Its size doesn't tell: a few bytes can unpack to gigabytes. Rejects with the reader's own error when the file is
 * damaged.
 */
export function readApart<R extends keyof Readers>(reader: R, file: FileToRead): ReturnType<Readers[R]> {
  const reading = last.then(() => read(reader, file));
  last = reading.catch(() => {});
  return reading as ReturnType<Readers[R]>;
}

async function read(reader: keyof Readers, { bytes, name, ending }: FileToRead): Promise<unknown> {
  const thread = new Worker(path.join(__dirname, 'readingThread.ts'), {
    execArgv: ['--import', 'tsx'], // tests run without tsx, and a thread inherits their settings
    resourceLimits: { maxOldGenerationSizeMb: MEMORY / MEGABYTE },
    workerData: { reader, bytes, ending },
  });
  let isTooMuch = false;
  const stop = () => {
    isTooMuch = true;
    void thread.terminate();
  };
  const timer = setTimeout(stop, PATIENCE);
  // `resourceLimits` covers only the heap, and unpacked files lie outside of it.
  let isAsked = false;
  const watch = setInterval(async () => {
    if (isAsked) return; // a busy thread takes a while to answer
    isAsked = true;
    const memory = await thread.getHeapStatistics().catch(() => undefined); // the thread has just ended
    isAsked = false;
    if (memory && memory.external_memory > MEMORY) stop();
  }, 100);
  const refuse = () =>
    fail(
      413,
      `No pudimos leer «${name}»: al abrirlo ocupa demasiado. Copia lo que necesitas a un archivo nuevo y súbelo.`,
      'TOO_LARGE',
    );
  try {
    const found = await new Promise<string>((resolve, reject) => {
      thread.once('message', resolve).once('error', reject).once('exit', reject);
    });
    return found.length > LONGEST ? refuse() : JSON.parse(found);
  } catch (error) {
    const isOutOfMemory = (error as NodeJS.ErrnoException).code === 'ERR_WORKER_OUT_OF_MEMORY';
    if (isTooMuch || isOutOfMemory) refuse();
    throw error;
  } finally {
    clearTimeout(timer);
    clearInterval(watch);
    void thread.terminate();
  }
}
