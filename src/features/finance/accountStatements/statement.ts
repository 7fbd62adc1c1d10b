import type { AccountStatement, AgingBreakdown, UnitStatement } from '@/api/accountStatement';
import { idOf } from '@/api/refs';
import { COLORS } from '@/config/theme';
import { normalizeUnitQuery, unitSearch } from '@/kit/values/units';

/** The month before: its list is uploaded at the beginning of the next one. */
export function defaultStatementPeriod(now = new Date()): { month: number; year: number } {
  const month = now.getMonth();
  return month ? { month, year: now.getFullYear() } : { month: 12, year: now.getFullYear() - 1 };
}

/** A debt's ages, in the order and colours in which they are shown. */
export const AGING_BUCKETS = [
  { key: 'current', color: COLORS.accent },
  { key: 'days31to60', color: COLORS.warning },
  { key: 'days61to90', color: COLORS.warningDark },
  { key: 'over90', color: COLORS.danger },
] as const satisfies readonly { key: keyof AgingBreakdown; color: string }[];

/** Names the account, too: a unit may have several. */
export const unitKey = ({ unitId, customerIdRaw = '' }: UnitStatement) => `${idOf(unitId)} ${customerIdRaw}`;

/** The units with debt, the highest first, and the accounts that are no unit of the building. */
export function splitAccounts(statement?: Pick<AccountStatement, 'unitStatements'>) {
  const accounts = statement?.unitStatements ?? [];
  return {
    units: accounts.filter(({ unitId }) => unitId).sort((a, b) => b.totalDue - a.totalDue),
    unmatched: accounts.filter(({ unitId }) => !unitId),
  };
}

/** An account's texts, prepared once and not at each keystroke. */
const known = new WeakMap<UnitStatement, string>();

function textsOf(line: UnitStatement): string {
  const { customerName, customerIdRaw, contact } = line;
  const texts = known.get(line) ?? [customerName, customerIdRaw, contact].map(normalizeUnitQuery).join('\n');
  known.set(line, texts);
  return texts;
}

/** Finds accounts by their unit, however that is written, or by words of their name, id or contact in any order. */
export function statementSearch(query: string): (line: UnitStatement) => boolean {
  const words = query.split(/\s+/).map(normalizeUnitQuery);
  const isUnit = unitSearch(query);
  return (line) => isUnit(line.unitId) || words.every((word) => textsOf(line).includes(word));
}

/** For one account. A list asks `statementSearch`, which prepares the query once for all of them. */
export const matchesStatementQuery = (line: UnitStatement, query: string) => statementSearch(query)(line);
