/** @jest-environment node */
import { request } from 'node:http';
import { strFromU8, strToU8, unzipSync, zipSync } from 'fflate';
import { startServer, type LocalServer } from './app';
import { spreadsheet } from './demo/spreadsheet';

// What anybody could send to stop the server, or to keep everybody else waiting.

let server: LocalServer;
beforeAll(async () => void (server = await startServer()));
afterAll(() => server.close());

const formWith = (content: Uint8Array | string, name: string) => {
  const form = new FormData();
  form.append('file', new File([content as Uint8Array<ArrayBuffer>], name));
  return form;
};

/** A row with a cell in the last possible column, so that reading it creates 16,384 cells. */
const farAway = (row: number) => `<row r="${row}"><c r="XFD${row}"><v>1</v></c></row>`;

// The cases differ in where the size lies: one row numbered 20,000; 150 rows of 16,384 cells,
// about 2.5 million; and a column name that stands for column 321,272,406. Rows start at 2 because
// the header takes row 1.
test.each([
  ['unpacks to gigabytes', farAway(20_000)],
  ['says more than can be looked through at once', Array.from({ length: 150 }, (_, at) => farAway(at + 2)).join('')],
  ['asks for more memory at once than a thread can be denied', '<row r="2"><c r="ZZZZZZ2"><v>1</v></c></row>'],
])('a sheet of 2 kB that %s is refused, and nobody waits for it', async (_, rows) => {
  // A valid workbook is unpacked, its sheet extended and packed again, so that only the added rows
  // can be the reason for the refusal.
  const parts = unzipSync(spreadsheet([['Account']]));
  parts['xl/sheet.xml'] = strToU8(strFromU8(parts['xl/sheet.xml']).replace('</sheetData>', `${rows}</sheetData>`));
  const admin = server.as('admin');
  const form = formWith(zipSync(parts), 'año.xlsx');
  form.append('year', '2026');
  // Catching here turns the refusal into a plain value: the race can't reject, and the error can
  // be examined afterwards.
  const refusal = admin.post('/financial-statements/upload', form).catch((error) => error);
  // The units must arrive first. A refusal that won the race would have no `units`, so this fails
  // if reading the sheet holds up other calls.
  expect(await Promise.race([refusal, admin.get('/units')])).toHaveProperty('units');
  expect(await refusal).toMatchObject({ status: 413, data: { message: expect.stringContaining('«año.xlsx»') } });
});

/** The processor's time since then, in microseconds: a busy machine's clock says nothing about the work. */
const worked = (since: NodeJS.CpuUsage) => process.cpuUsage(since).user;

test('a password of thousands of accents is wrong at once', async () => {
  const began = process.cpuUsage();
  // One accent belongs above the letter and the other below, so normalizing has to reorder the
  // whole row of 200,000.
  const currentPassword = `a${'\u0301'.repeat(100_000)}${'\u0316'.repeat(100_000)}`;
  const change = server.as('owner').post('/auth/change-password', { currentPassword, newPassword: 'renovada' });
  await expect(change).rejects.toMatchObject({ code: 'WRONG_CURRENT_PASSWORD' });
  // The server runs in this process, so its work is counted. The limit is 5 seconds of processor
  // time.
  expect(worked(began)).toBeLessThan(5_000_000);
});

test('notes with thousands of blank lines are worded at once', async () => {
  const began = process.cpuUsage();
  const rawText = `Mañana no habrá agua${'\n'.repeat(4000)}en la torre A`;
  const { comunicado } = await server.as('admin').post('/comunicados/generate', { rawText });
  expect(comunicado.intro).toBe('Mañana no habrá agua en la torre A.');
  expect(worked(began)).toBeLessThan(5_000_000);
});

test('nobody sends files or long texts without a sign-in, and the files of one call have a limit together', async () => {
  await expect(server.as().post('/auth/login', formWith('x', 'a.txt'))).rejects.toMatchObject({ status: 403 });
  await expect(server.as().post('/auth/login', { email: 'x'.repeat(200_000) })).rejects.toMatchObject({ status: 413 });

  // The declared length is 1,572,864,000 bytes, twenty files of 75 MiB, but no body is ever sent:
  // the refusal has to come from the headers alone.
  const headers = {
    authorization: `Bearer ${server.token('owner')}`,
    'content-type': 'multipart/form-data; boundary=x',
    'content-length': 20 * 75 * 1024 * 1024,
  };
  const status = await new Promise((resolve) => {
    const call = request(`${server.url}/api/comprobantes`, { method: 'POST', headers }, (answer) => {
      resolve(answer.statusCode);
      call.destroy();
    });
    // Node holds headers back until a body is written or the request ends, and neither happens
    // here. Without this the server would hear nothing.
    call.flushHeaders();
  });
  expect(status).toBe(413);
});
