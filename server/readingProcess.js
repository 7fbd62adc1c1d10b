// The process that `reading.ts` starts for each file. A thread with limits reads it, and where those don't hold, as for
// a single large allocation, only this process ends. It is plain JavaScript to start sooner: people wait for it.
const { Worker } = require('node:worker_threads');

const MEGABYTE = 1024 * 1024;
/** What a sheet of 100,000 rows needs. */
const MEMORY = 512 * MEGABYTE;
/** The longest result, as JSON: the whole server waits while it is parsed and searched. */
const LONGEST = 10_000_000;

/** Ends without an answer: the file needs too much. */
const giveUp = () => process.exit();

process.once('disconnect', giveUp); // the server has ended
process.once('message', (file) => {
  const thread = new Worker(require.resolve('./readingThread.ts'), {
    execArgv: ['--require', 'tsx/cjs'],
    resourceLimits: { maxOldGenerationSizeMb: MEMORY / MEGABYTE },
    workerData: file,
  });
  thread.once('message', (found) => (found.length > LONGEST ? giveUp() : process.send({ found })));
  thread.once('error', ({ code, message }) =>
    code === 'ERR_WORKER_OUT_OF_MEMORY' ? giveUp() : process.send({ error: message }),
  );
  // `resourceLimits` covers only the heap, and unpacked files lie outside of it.
  let isAsked = false;
  setInterval(async () => {
    if (isAsked) return; // a busy thread takes a while to answer
    isAsked = true;
    const memory = await thread.getHeapStatistics().catch(() => undefined); // the thread has just ended
    isAsked = false;
    if (memory?.external_memory > MEMORY) giveUp();
  }, 100);
});
