/*
 * Keeps income statements by property and serves the published ones of the user's own property.
 */
import type { FinancialStatement } from '../../src/api/financialStatement';
import { DAY, domain, table, type Store, type Stored } from '../domain';

export type StoredIncomeStatement = Stored<FinancialStatement> & { propertyId: string };

export const incomeStatementTable = table<StoredIncomeStatement>(({ building, clock }) => {
  // No month is longer than 31 days, so this day lies in an earlier month, already over: 31 May
  // gives 30 April, 1 May gives 31 March.
  const [year, month] = clock.day(-31).split('-').map(Number);
  return [{ propertyId: building._id, year, closingMonth: month, status: 'PUBLISHED', publishedAt: clock.iso(-DAY) }];
});

/** What everybody may read, the latest period first. */
export const publishedStatements = (store: Store, propertyId: string) =>
  store
    .table(incomeStatementTable)
    .of(propertyId)
    .filter(({ status }) => status === 'PUBLISHED')
    .sort((a, b) => b.year - a.year || b.closingMonth - a.closingMonth);

export const financialStatement = domain(({ store }) => ({
  'GET /financial-statements/published': ({ user }) => publishedStatements(store, user.propertyId),
}));
