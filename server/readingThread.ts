// Runs in a thread of its own, which `readingProcess.js` starts for each file. Import little: all of it is loaded each time.
import { parentPort, workerData } from 'node:worker_threads';
import { readDocument } from './domains/aiDocuments/reading';
import type { Cell } from './sheets';

/** The rows of a workbook's first sheet, without the empty cells at their ends. */
async function readRows(bytes: Uint8Array): Promise<Cell[][]> {
  const { readSheet } = await import('read-excel-file/node'); // documents do without it
  const rows = await readSheet(bytes);
  return rows.map((row) =>
    row
      .slice(0, row.findLastIndex((cell) => cell !== null) + 1)
      .map((cell) => (cell instanceof Date ? cell.toISOString().slice(0, 10) : cell)),
  );
}

const readers = { readRows, readDocument };
export type Readers = typeof readers;

const { reader, bytes, ending } = workerData as { reader: keyof Readers; bytes: Uint8Array; ending: string };
// Sent as text, so that the receiver can check its length before parsing it.
void readers[reader](bytes, ending).then((found) => parentPort!.postMessage(JSON.stringify(found)));
