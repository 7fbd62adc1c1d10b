import type { AccountStatement, AgingBreakdown, StatementInvoice, UnitStatement } from '@/api/accountStatement';
import type { Unit } from '@/api/records';
import { addDays, addMonths, cellText, DAY, fail, plain, rowsUnder, sum, type Cell, type Stored } from '../../domain';

/** What the accountant's list says of a unit, or of a customer who is no unit of the building. */
export type Account = Stored<UnitStatement> & { customerIdRaw: string };

type Totals = Pick<
  AccountStatement,
  'grandTotal' | 'totalUnitsWithDebt' | 'totalUnitsMatched' | 'totalUnitsUnmatched' | 'unmatchedCustomerIds'
>;

const NEEDED = ['Customer ID', 'Customer', 'Date', 'Due Date', 'Amount'] as const;
const OTHERS = ['Contact', 'Telephone', 'Invoice', 'Type'] as const;

const AGES: [upTo: number, bucket: keyof AgingBreakdown][] = [
  [30, 'current'],
  [60, 'days31to60'],
  [90, 'days61to90'],
  [Infinity, 'over90'],
];

const cents = (amount: number) => Math.round(amount * 100) / 100;

/** Splits invoices by how long they were due on that day. */
function agingOf(invoices: readonly StatementInvoice[], day: string): AgingBreakdown {
  const aging: AgingBreakdown = { current: 0, days31to60: 0, days61to90: 0, over90: 0 };
  for (const { amount, date, dueDate } of invoices) {
    const since = dueDate ?? date ?? day;
    const [, bucket] = AGES.find(([upTo]) => (Date.parse(day) - Date.parse(since)) / DAY <= upTo)!;
    aging[bucket] = cents(aging[bucket]! + amount);
  }
  return aging;
}

/** What several accounts owe together, by how long it has been due. */
export const totalAging = (accounts: readonly Account[]): AgingBreakdown =>
  Object.fromEntries(AGES.map(([, bucket]) => [bucket, sum(accounts, ({ aging }) => aging?.[bucket] ?? 0)]));

/** The customers with their open items, in the sheet's order. */
function accountsIn(rows: readonly Cell[][]) {
  const accounts = new Map<string, Account & { invoices: StatementInvoice[] }>();
  for (const { row, cells } of rowsUnder(rows, NEEDED, OTHERS)) {
    const wrong = (what: string) => fail(400, `Revisa la fila ${row} del archivo: ${what}.`, 'INVALID');
    const text = (name: keyof typeof cells) => cellText(cells[name]) || undefined;
    const day = (name: 'Date' | 'Due Date') => {
      const key = text(name);
      return !key || /^\d{4}-\d\d-\d\d$/.test(key) ? key : wrong(`«${key}» no es una fecha`);
    };
    const customerIdRaw = text('Customer ID');
    // Skips blank rows and totals. Totals have no date, unlike the invoices of a customer called "Total Gym".
    const first = Object.values(cells).map(cellText).find(Boolean);
    if (!first || (/^(grand )?total\b/i.test(first) && !text('Date'))) continue;
    if (!customerIdRaw) return wrong('falta el «Customer ID»');
    if (typeof cells.Amount !== 'number') return wrong(`«${text('Amount') ?? ''}» no es un monto`);

    const account = accounts.get(customerIdRaw) ?? {
      customerIdRaw,
      customerName: text('Customer') ?? '',
      totalDue: 0,
      invoices: [],
    };
    account.contact ??= text('Contact');
    account.telephone ??= text('Telephone');
    account.invoices.push({
      invoiceNumber: text('Invoice'),
      type: text('Type'),
      date: day('Date'),
      dueDate: day('Due Date'),
      amount: cents(cells.Amount),
    });
    accounts.set(customerIdRaw, account);
  }
  if (!accounts.size) fail(400, 'El archivo no tiene ninguna cuenta.', 'EMPTY_SHEET');
  return [...accounts.values()];
}

const bare = (name: string) => plain(name).replace(/[^a-z0-9]/g, '');

/** The ways in which accountants write a unit; the first that fits counts: "A-11A" is door 11A, not 1A on floor 1. */
const SPELLINGS: ((unit: Unit) => string)[] = [
  ({ tower = '', number }) => `${tower}${number}`,
  ({ tower = '', floor, number }) => `${tower}${floor}${number}`,
  ({ tower = '', number }) => `torre${tower}${number}`,
];

/**
 * Finds the unit that a customer's id names: "A-5B", "Torre A 5B", "A-5B depósito". An id that fits two units counts as
 * none, so that nobody gets another's debt.
 */
function unitFinder(units: readonly Unit[]): (customerId: string) => string | undefined {
  const known = SPELLINGS.map((nameOf) => {
    const byName = new Map<string, string | undefined>();
    for (const unit of units) {
      const name = bare(nameOf(unit));
      byName.set(name, byName.has(name) ? undefined : unit._id);
    }
    return byName;
  });
  const find = (name: string) => known.find((byName) => byName.has(name))?.get(name);
  return (customerId) => {
    const [, withoutNote = ''] = /^(\S*[^\s/])[\s/]+\p{L}{3}/u.exec(customerId) ?? [];
    return find(bare(customerId)) ?? find(bare(withoutNote));
  };
}

const eachOnce = (texts: (string | undefined)[]) => [...new Set(texts.filter(Boolean))].join(', ');

/** Merges the accounts of one unit into one debt. */
function joined(accounts: readonly Account[], day: string): Account {
  const [{ unitId, contact, telephone }] = accounts;
  const invoices = accounts.flatMap((each) => each.invoices ?? []);
  return {
    unitId,
    contact,
    telephone,
    customerIdRaw: eachOnce(accounts.map((each) => each.customerIdRaw)),
    customerName: eachOnce(accounts.map((each) => each.customerName)),
    totalDue: sum(invoices, ({ amount }) => amount),
    aging: agingOf(invoices, day),
    invoices,
  };
}

/**
 * Reads the accountant's list of what is owed at the end of a month ("2026-02"): the units that owe something, and the
 * customers that are no unit of the building. Units that have paid are left out.
 */
export function readReceivables(
  rows: readonly Cell[][],
  units: readonly Unit[],
  month: string,
): Totals & { accounts: Account[] } {
  const lastDay = addDays(addMonths(`${month}-01`, 1), -1);
  const unitOf = unitFinder(units);
  const all = accountsIn(rows).map((account) => ({ ...account, unitId: unitOf(account.customerIdRaw) }));
  const matched = all.filter(({ unitId }) => unitId);
  const unmatched = all.filter(({ unitId }) => !unitId).map((account) => joined([account], lastDay));
  const debts = [...Map.groupBy(matched, ({ unitId }) => unitId).values()]
    .map((accounts) => joined(accounts, lastDay))
    .filter(({ totalDue }) => totalDue > 0);
  const accounts = [...debts, ...unmatched];
  return {
    grandTotal: sum(accounts, ({ totalDue }) => Math.max(0, totalDue)),
    totalUnitsWithDebt: debts.length,
    totalUnitsMatched: matched.length,
    totalUnitsUnmatched: unmatched.length,
    unmatchedCustomerIds: unmatched.map(({ customerIdRaw }) => customerIdRaw),
    accounts,
  };
}
