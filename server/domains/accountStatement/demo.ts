/*
 * Makes up the rows of an accountant's open-items list for a demo building, as it would stand at
 * the end of a given month. Each debtor has one invoice for every month from the start of their
 * debt up to that month, so a later list repeats the earlier fees and adds to them. A finance
 * charge, a credit memo and an invoice with its payment are appended to cover rows that aren't
 * plain fees. All dates come from the caller's clock.
 */
import type { Cell, Clock } from '../../domain';

interface Debtor {
  id: string;
  name: string;
  contact?: string;
  telephone?: string;
  fee: number;
  /** How many months ago their first open fee fell. */
  since: number;
}

const DEBTORS: Debtor[] = [
  {
    id: 'B-1A',
    name: 'Joaquín De León',
    contact: 'Sra. Elvia De León',
    telephone: '+507 6612-0437',
    fee: 236,
    since: 6,
  },
  { id: 'A-2D', name: 'Lourdes Ábrego', telephone: '6290-4118', fee: 172, since: 4 },
  { id: 'A-5A', name: 'Zuleika Córdoba', telephone: '+507 6571-4630', fee: 236, since: 2 },
  { id: 'B-2C', name: 'Andrés Peñalba', telephone: '+507 6237-4153', fee: 172, since: 2 },
  { id: 'LOCAL-1', name: 'Cafetería del lobby', contact: 'Rubén Vásquez', telephone: '264-7715', fee: 310, since: 2 },
  { id: 'A-4B', name: 'Beatriz Muñoz', fee: 236, since: 1 },
  { id: 'A-4B depósito', name: 'Beatriz Muñoz', fee: 25, since: 1 },
  { id: 'B-12F', name: 'Inversiones Tocumen, S. A.', fee: 236, since: 1 },
];

const HEAD = ['Customer ID', 'Customer', 'Contact', 'Telephone', 'Invoice', 'Type', 'Date', 'Due Date', 'Amount'];

/** The accountant's spreadsheet at the end of a month: a row for each open item. `monthsAgo` 1 is last month. */
export function demoReceivables(clock: Clock, monthsAgo: number): Cell[][] {
  const firstOf = (ago: number) => `${clock.month(-ago)}-01`;
  // `since` 6 and `monthsAgo` 2 give 6 - 2 + 1 = five invoices, from six months ago to two.
  // `since` 1 gives none, as that debt began after the list's month.
  const rows: Cell[][] = DEBTORS.flatMap(({ id, name, contact = null, telephone = null, fee, since }, at) =>
    Array.from({ length: Math.max(0, since - monthsAgo + 1) }, (_, index): Cell[] => {
      const day = firstOf(since - index);
      // January 2026 for the first debtor gives "2601-001". The suffix is the place in DEBTORS, so
      // reordering them renumbers the invoices.
      const number = `${day.slice(2, 4)}${day.slice(5, 7)}-${String(at + 1).padStart(3, '0')}`;
      return [id, name, contact, telephone, number, 'Invoice', day, `${day.slice(0, 8)}15`, fee];
    }),
  );
  const [last, before] = [firstOf(monthsAgo), firstOf(monthsAgo + 1)];
  return [
    ['PH Vista del Mar: cuentas por cobrar'],
    HEAD,
    ...rows,
    ['B-1A', 'Joaquín De León', null, null, null, 'Finance charge', last, last, 23.6],
    ['A-2D', 'Lourdes Ábrego', null, null, 'NC-118', 'Credit memo', before, null, -40],
    // An invoice that has been paid: accountants' lists still have both rows.
    [
      'B-1B',
      'Nicolás Atencio',
      null,
      null,
      `${last.slice(2, 4)}${last.slice(5, 7)}-090`,
      'Invoice',
      last,
      `${last.slice(0, 8)}15`,
      236,
    ],
    ['B-1B', 'Nicolás Atencio', null, null, null, 'Payment', last, null, -236],
  ];
}
