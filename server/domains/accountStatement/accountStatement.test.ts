/** @jest-environment node */
import type { AccountStatement } from '@/api/accountStatement';
import { startServer, type LocalServer } from '../../app';
import { DAY } from '../../clock';
import { spreadsheet } from '../../demo/spreadsheet';
import type { Cell } from '../../sheets';
import { debtsOf } from '.';

let server: LocalServer;
// The clock stands at 11 March 2026, so last month is February, and the two statements that the
// demo data brings are those of December and January. The dates in the tests below count on this.
beforeEach(async () => void (server = await startServer({ clock: '2026-03-11T15:00:00-05:00' })));
afterEach(() => server.close());

const HEAD = ['Customer ID', 'Customer', 'Invoice', 'Type', 'Date', 'Due Date', 'Amount'];
/**
 * The one date is both the issue and the due date, so an invoice's age can be read off the row.
 */
const invoice = (id: string, date: string, amount: number): Cell[] => [id, id, '1', 'Invoice', date, date, amount];

/**
 * Rows are turned into a workbook first, while a Buffer goes up as it is, which lets a test send
 * bytes that are no workbook.
 */
async function upload(content: Cell[][] | Buffer, periodLabel = 'Febrero 2026', name = 'saldos.xlsx') {
  const form = new FormData();
  const bytes = Buffer.isBuffer(content) ? content : spreadsheet(content);
  form.append('file', new File([new Uint8Array(bytes)], name));
  form.append('periodLabel', periodLabel);
  return (await server.as('admin').post('/account-statements/upload', form)).statement as AccountStatement;
}

test('a sheet is read: accounts of one unit add up, only what is left to pay is a debt, and days stay days', async () => {
  const statement = await upload([
    ['Cuentas por cobrar'],
    HEAD,
    invoice('A-5B', '2026-02-15', 100),
    invoice('Torre A 5B', '2025-12-20', 50.1),
    invoice('A-5B depósito', '2025-11-29', 10.2),
    invoice('A-1A', '2026-02-01', 80),
    invoice('A-1A', '2026-02-02', -80),
    invoice('B-1A', '2026-02-01', -20),
    invoice('Total Gym', '2026-02-01', 7),
    ['Total', null, null, null, null, null, 147.3],
  ]);
  // The three spellings of 5B give 100 + 50.1 + 10.2 = 160.3, and 167.3 with the 7 of Total Gym.
  // A-1A nets to 0 and B-1A to -20, so neither is a debt or lowers the total. The 5 counts
  // customer ids that name a unit, not units: three for 5B and one each for the others. The last
  // row begins with "Total" and has no date, so it is skipped, unlike Total Gym.
  expect(statement).toMatchObject({
    grandTotal: 167.3,
    totalUnitsWithDebt: 1,
    totalUnitsMatched: 5,
    totalUnitsUnmatched: 1,
    unmatchedCustomerIds: ['Total Gym'],
  });
  const { unitStatements, fileName } = await server.as('board').get(`/account-statements/${statement._id}`);
  expect(fileName).toBe('saldos.xlsx');
  // Ages are counted to 28 February, the last day of the statement's month, not to the upload: 13
  // days for 15 February, 70 for 20 December and 91 for 29 November, one day past the limit of 90.
  // Customers without a unit come after the units.
  expect(unitStatements).toMatchObject([
    {
      unitId: { number: '5B' },
      totalDue: 160.3,
      aging: { current: 100, days31to60: 0, days61to90: 50.1, over90: 10.2 },
      invoices: [{ dueDate: '2026-02-15' }, { dueDate: '2025-12-20' }, { dueDate: '2025-11-29' }],
    },
    { customerIdRaw: 'Total Gym', totalDue: 7 },
  ]);
});

test('an account goes to the one unit that it names, or to none', async () => {
  const { store, building } = server;
  const add = (tower: string, floor: string, number: string) =>
    store.units.add({ propertyId: building._id, tower, floor, number })._id;
  // "C-11A" reads as tower C, door 11A, but also as tower C, floor 1, door 1A. Tower with door is
  // tried first, so `high` gets it and not `low`.
  const [low, high, first] = [add('C', '1', '1A'), add('C', '11', '11A'), add('D', '1', 'A')];
  // A second door A in tower D makes "D-A" fit two units, so it goes to neither, while the floor
  // in "D1-A" still tells them apart.
  add('D', '2', 'A');
  const ids = ['C-11A', 'C-1A', 'D1-A', 'D-A'];
  await upload([HEAD, ...ids.map((id) => invoice(id, '2026-02-15', 10))]);
  // The keys follow the order of the sheet's rows, which is why `high` comes before `low`.
  expect([...debtsOf(store, building._id).keys()]).toEqual([high, low, first]);
});

// With the headings in row 1, the first account is reported as row 2. The cut workbook still
// begins like a real one, hence a different message from the picture's.
test.each<[string, Cell[][] | Buffer, string]>([
  ['an empty sheet', [], 'Al archivo le faltan estas columnas: Customer ID, Customer, Date, Due Date, Amount.'],
  [
    'another layout',
    [['Customer ID', 'Customer', 'Date', 'Balance']],
    'Al archivo le faltan estas columnas: Due Date, Amount.',
  ],
  ['headings alone', [HEAD], 'El archivo no tiene ninguna cuenta.'],
  [
    'a word for an amount',
    [HEAD, ['A-5B', 'Ana', '1', null, null, null, 'cien']],
    'Revisa la fila 2 del archivo: «cien» no es un monto.',
  ],
  [
    'an amount of nobody',
    [HEAD, [null, 'Ana', '1', null, null, null, 5]],
    'Revisa la fila 2 del archivo: falta el «Customer ID».',
  ],
  [
    'a picture',
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    '«saldos.xlsx» no es un archivo de Excel (.xlsx), o tiene contraseña.',
  ],
  ['half a file', spreadsheet([HEAD]).subarray(0, 900), '«saldos.xlsx» está dañado: no se puede leer.'],
])('%s is refused with what is wrong', async (_, content, message) => {
  await expect(upload(content)).rejects.toMatchObject({ status: 400, data: { message } });
  // Just the two demo statements: a sheet is read in full before anything is stored.
  expect(await server.as('admin').get('/account-statements')).toHaveLength(2);
});

test('the latest month counts, not the latest upload, and everybody is told the same debt', async () => {
  const [unit, neighbor] = [server.units['A-5B']._id, server.units['A-5A']._id];
  const debts = () => debtsOf(server.store, server.building._id);
  expect(debts().get(neighbor)?.totalDue).toBe(236);

  await upload([HEAD, invoice('A-5B', '2026-02-15', 300)]);
  // Uploads of one month are ranked by upload time, so the clock has to move on for the second to
  // count as newer.
  server.clock.move(1000);
  await upload([HEAD, invoice('A-5B', '2026-02-15', 250)]); // the same month, corrected
  server.clock.move(1000);
  await upload([HEAD, invoice('A-5A', '2025-12-15', 9)], 'Diciembre 2025');

  // December was uploaded last but is the older month, so its 9 for A-5A doesn't count. February's
  // list doesn't name A-5A, so the 236 from January is gone too.
  expect([...debts()].map(([id, { totalDue }]) => [id, totalDue])).toEqual([[unit, 250]]);
  const [{ morosidad }, { debts: listed }, mine, next] = await Promise.all([
    server.as('board').get('/stats/board'),
    server.as('admin').get('/account-statements/debts'),
    server.as('owner').get('/account-statements/my-status'),
    server.as('neighbor').get('/account-statements/my-status'),
  ]);
  // January's demo list has four units in debt, so one unit is a change of -3; against December's
  // upload it would be 0.
  expect(morosidad).toEqual({ total: 250, unitsWithDebt: 1, deltaUnits: -3, periodLabel: 'Febrero 2026' });
  expect(listed).toEqual([{ unitId: unit, totalDue: 250, customerName: 'A-5B' }]);
  expect(mine).toMatchObject({ status: 'MOROSO', totalDue: 250, periodLabel: 'Febrero 2026' });
  expect(next).toMatchObject({ status: 'AL_DIA', periodLabel: 'Febrero 2026' });
  const [current, former] = await server.as('admin').get('/account-statements');
  const tell = ({ _id }: { _id: string }) =>
    server.as('admin').post(`/account-statements/${_id}/notify`, { audience: 'DEBTORS' });
  // The refusal quotes the total of the upload that replaced this one: 250, not 300.
  await expect(tell(former)).rejects.toMatchObject({
    status: 409,
    data: { message: expect.stringContaining('de USD\u00a0250.00') },
  });
  await tell(current);
  expect(server.outbox.mails.map(({ text }) => text)).toEqual([
    'Torre A · Piso 5 · 5B: saldo pendiente de USD\u00a0250.00',
  ]);
  await expect(upload([HEAD, invoice('A-5B', '2026-04-15', 1)], 'Abril 2026')).rejects.toMatchObject({ status: 400 });
});

test('the building’s debts are for its administration and board, an owner’s for the owner', async () => {
  const [{ _id }] = await server.as('director').get('/account-statements');
  const calls = (person: Parameters<LocalServer['as']>[0]) => {
    const client = server.as(person);
    return Promise.all(
      [
        client.get(`/account-statements/${_id}`),
        client.get('/account-statements/debts'),
        client.post(`/account-statements/${_id}/notify`, { audience: 'ALL' }),
        client.delete(`/account-statements/${_id}`),
      ].map((call) =>
        call.then(
          () => 200,
          ({ status }) => status,
        ),
      ),
    );
  };
  for (const person of ['owner', 'resident', 'guard'] as const)
    expect(await calls(person)).toEqual([403, 403, 403, 403]);
  // The same `_id` serves each person in turn, which works because none of them is allowed to
  // delete it.
  for (const person of ['board', 'director'] as const) expect(await calls(person)).toEqual([200, 403, 403, 403]);
  for (const person of ['resident', 'guard', 'admin'] as const) {
    expect(await server.as(person).get('/account-statements/my-status')).toMatchObject({ status: 'NO_DATA' });
  }
});

test('owners are told of their own units alone, and of debts only who has one', async () => {
  const [{ _id }] = await server.as('admin').get('/account-statements');
  const tell = (audience: string) => server.as('admin').post(`/account-statements/${_id}/notify`, { audience });
  const mailTo = (person: 'owner' | 'treasurer' | 'resident') =>
    server.outbox.mails.filter(({ to }) => to === `${person}@demo.pa`).map(({ text }) => text);

  const debtors = await tell('DEBTORS');
  expect(debtors).toMatchObject({ owners: 4, units: 4 });
  expect(mailTo('owner')).toEqual(['Torre B · Piso 2 · 2C: saldo pendiente de USD\u00a0172.00']);
  expect(mailTo('treasurer')).toEqual([]);

  server.clock.move(DAY);
  const all = await tell('ALL');
  // The demo statement already carries a notice to all from an hour before the start. That date
  // comes after the debtors' one only if the second call overwrites it. ISO dates compare
  // correctly as text.
  expect(all.notifiedDebtorsAt < all.notifiedAllAt).toBe(true);
  expect(mailTo('owner')[1].split('\n')).toEqual(['Torre A · Piso 5 · 5B: al día', mailTo('owner')[0]]);
  expect(mailTo('treasurer')).toEqual(['Torre B · Piso 4 · 4D: al día']);
  expect(mailTo('resident')).toEqual([]);
  const { notifications } = await server.as('owner').get('/notifications');
  expect(notifications[0]).toMatchObject({ type: 'ACCOUNT_STATEMENT', title: 'Estado de cuenta de Enero 2026' });
});

test('the administration is reminded from the chosen days on until last month’s statement is there', async () => {
  const isReminded = async () =>
    (await server.as('admin').get('/stats/alerts')).alerts.some(
      ({ type }: { type: string }) => type === 'uploadStatement',
    );
  const choose = (reminderDays: number[]) =>
    server.as('admin').patch(`/properties/${server.building._id}`, { accountStatement: { reminderDays } });
  expect(await isReminded()).toBe(true); // since the 1st
  await choose([]);
  expect(await isReminded()).toBe(false);
  await choose([15]);
  // The 15th is still ahead on the 11th, so January's statement is the one awaited, and that is
  // there.
  expect(await isReminded()).toBe(false);
  server.clock.move(4 * DAY);
  expect(await isReminded()).toBe(true);
  // This is 4 April. With the 15th not yet reached, February's statement is awaited; March's will
  // be from 15 April on.
  server.clock.move(20 * DAY); // April: February's is still missing
  expect(await isReminded()).toBe(true);
  await upload([HEAD, invoice('A-5B', '2026-02-15', 300)]);
  expect(await isReminded()).toBe(false);
});
