/** @jest-environment node */
import type { FinancialStatement } from '@/api/financialStatement';
import { startServer, type LocalServer } from '../../app';
import { spreadsheet } from '../../demo/spreadsheet';
import type { Cell } from '../../sheets';
import { incomeStatementTable } from '.';

let server: LocalServer;
// A new server for each test keeps uploads and notices of one test out of the next.
beforeEach(async () => void (server = await startServer({ clock: '2026-03-11T15:00:00-05:00' })));
afterEach(() => server.close());

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];
const year = (...lines: Cell[][]) => [['Account', ...MONTHS], ...lines];
/**
 * January adds up: 100.1 + 200 + 400 is the stated 700.1. February's accounts give 710.2 against a
 * stated 700, which must warn. March has only the water bill, so it is partial and the year closes
 * at month 2. «Constructor» has no amounts and so reads as a heading inside the expenses, not as
 * an account.
 */
const SHEET = year(
  ['Revenues'],
  ['Cuotas', 1000, 1000, 1000],
  ['Total Revenues', 1000, 1000, 1000],
  ['Expenses'],
  ['Agua <b>', 100.1, 100.2, 100],
  ['Constructor'],
  ['Luz', 200, 210],
  ['Guardia', 400, 400],
  ['Total Expenses', 700.1, 700, 100],
  ['Net Income', 299.9, 289.8, 900],
);

/**
 * Sends the rows as the administration would, for the year 2026 in each case. A refused file makes
 * the promise reject, which the tests below rely on.
 */
async function upload(rows: Cell[][]) {
  const form = new FormData();
  form.append('file', new File([new Uint8Array(spreadsheet(rows))], 'Estado 2026.xlsx'));
  form.append('year', '2026');
  return (await server.as('admin').post('/financial-statements/upload', form)).statement as FinancialStatement;
}

test('a year is read up to its last complete month, and the report shows texts as the texts they are', async () => {
  const statement = await upload(SHEET);
  expect(statement).toMatchObject({
    status: 'DRAFT',
    closingMonth: 2,
    autoDetectedMonth: 2,
    summary: { monthStatus: ['complete', 'complete', 'partial', ...Array(9).fill('open')] },
    warnings: [
      'Los gastos de febrero suman USD\u00a0710.20, y el archivo dice USD\u00a0700.00.',
      'En marzo faltan gastos: Luz, Guardia.',
    ],
  });
  const admin = server.as('admin');
  await admin.patch(`/financial-statements/${statement._id}`, { adminNotes: '<script>alert(1)</script>' });
  const page = await admin.get(`/financial-statements/${statement._id}/html`);
  // 1,410.30 is the expenses of January and February, 700.10 + 710.20, so March is left out. The
  // other two texts prove that markup in an account name or in the notes reaches the page as
  // character references.
  for (const shown of ['1,410.30', 'Agua &#60;b&#62;', '&#60;script&#62;alert(1)']) expect(page).toContain(shown);

  // Moving the closing month back to January must shrink the report to that month's expenses,
  // 700.10.
  await admin.patch(`/financial-statements/${statement._id}`, { closingMonth: 1 });
  expect(await admin.get(`/financial-statements/${statement._id}/html`)).toContain('700.10');
});

test('a month of which the first bills are there is not complete, also when it is the second one', async () => {
  // All three accounts have a bill in January, only the first one also in February. With two
  // months begun, January alone tells which expenses are regular, so February lacks two of three.
  const bills = ['Agua', 'Luz', 'Guardia'].map((name, at) => [name, 100, at ? null : 100]);
  const { closingMonth, warnings } = await upload(year(['Revenues'], ['Cuotas', 500], ['Expenses'], ...bills));
  expect([closingMonth, warnings]).toEqual([1, ['En febrero faltan gastos: Luz, Guardia.']]);
});

test('what is neither income nor expenses is refused by the file’s own result, and its sums count for nothing', async () => {
  // «Cost of Sales» has no amounts, so it doesn't end the revenues and the 50 below it is added to
  // them: 550 - 100 gives 450, while the file says 350. With a cost of 0 the result is 400 on both
  // sides, and «Total Cost of Sales» must not be compared with the revenues.
  const sheet = (cost: number, netIncome: number) =>
    year(
      ['Revenues'],
      ['Cuotas', 500],
      ['Total Revenues', 500],
      ['Cost of Sales'],
      ...(cost ? [['Tarjetas de acceso', cost]] : []),
      ['Total Cost of Sales', cost],
      ['Gross Profit', 500 - cost],
      ['Expenses'],
      ['Luz', 100],
      ['Net Income', netIncome],
    );
  await expect(upload(sheet(50, 350))).rejects.toMatchObject({
    status: 400,
    data: {
      message: expect.stringMatching(/^En enero, .*450\.00, .*350\.00\. Revisa lo que está bajo «Cost of Sales»:/),
    },
  });
  expect(await upload(sheet(0, 400))).toMatchObject({ closingMonth: 1, warnings: [] });
});

// The column names are row 1, so a line right below them is row 2, and one below a section heading
// is row 3.
test.each<[string, Cell[][], RegExp]>([
  ['a list of debts', [['Customer ID', 'Amount']], /^Al archivo le faltan estas columnas: Account, Jan, Feb/],
  ['no expenses', year(['Revenues'], ['Cuotas', 5]), /^El archivo no tiene gastos\.$/],
  ['a word for an amount', year(['Expenses'], ['Luz', 'cien']), /^Revisa la fila 3 del archivo: «cien» no es un monto/],
  ['lines of no section', year(['Luz', 5]), /^La fila 2 no está bajo «Revenues» ni «Expenses»/],
])('%s is refused with what is wrong', async (_, rows, message) => {
  await expect(upload(rows)).rejects.toMatchObject({ status: 400, data: { message: expect.stringMatching(message) } });
});

test('a draft is the administration’s alone; published, owners and the board read it and are told once', async () => {
  const { _id } = await upload(SHEET);
  const admin = server.as('admin');
  // Asks both the list and the page, and requires them to agree, so a statement can't be listed
  // yet closed, or open yet unlisted. A rejected page counts as not readable instead of failing
  // the test.
  const sees = async (person: Parameters<LocalServer['as']>[0]) => {
    const published = await server.as(person).get('/financial-statements/published');
    const html = server.as(person).get(`/financial-statements/${_id}/html`);
    const isRead = await html.then(
      () => true,
      () => false,
    );
    expect(published.some((each: FinancialStatement) => each._id === _id)).toBe(isRead);
    return isRead;
  };
  expect(await Promise.all([sees('owner'), sees('board')])).toEqual([false, false]);

  // Two requests at once and a third afterwards must still lead to a single notice.
  await Promise.all([1, 2].map(() => admin.post(`/financial-statements/${_id}/publish`)));
  await admin.post(`/financial-statements/${_id}/publish`);
  expect(await Promise.all([sees('owner'), sees('board')])).toEqual([true, true]);
  const { notifications } = await server.as('owner').get('/notifications');
  // Picks out notices that mention this statement's id, so others the owner may have don't count.
  const told = notifications.filter((each: { data?: object }) => JSON.stringify(each.data ?? '').includes(_id));
  expect(told).toMatchObject([{ type: 'FINANCIAL_STATEMENT', message: expect.stringContaining('febrero 2026') }]);

  for (const person of ['resident', 'guard'] as const) {
    await expect(server.as(person).get(`/financial-statements/${_id}/html`)).rejects.toMatchObject({ status: 403 });
  }
  await expect(server.as('board').delete(`/financial-statements/${_id}`)).rejects.toMatchObject({ status: 403 });
  const change = (fields: object) => admin.patch(`/financial-statements/${_id}`, fields);
  // The notice has already named February as the period, so the month is fixed; the notes below
  // can still change.
  await expect(change({ closingMonth: 1 })).rejects.toMatchObject({ status: 409 });
  await change({ adminNotes: 'Corregido' });
  await admin.delete(`/financial-statements/${_id}`);
  expect(server.store.table(incomeStatementTable).get(_id)).toBeUndefined();
});
