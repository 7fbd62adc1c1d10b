import type { FinancialStatement } from '../../src/api/financialStatement';
import { DAY, domain, table, type Stored } from '../domain';

export type StoredIncomeStatement = Stored<FinancialStatement> & { propertyId: string };

export const incomeStatementTable = table<StoredIncomeStatement>(({ building, clock }) => {
  const [year, month] = clock.day(-31).split('-').map(Number);
  return [{ propertyId: building._id, year, closingMonth: month, status: 'PUBLISHED', publishedAt: clock.iso(-DAY) }];
});

export const financialStatement = domain(({ store }) => {
  const statements = store.table(incomeStatementTable);
  return {
    'GET /financial-statements/published': ({ user }) =>
      statements
        .of(user.propertyId)
        .filter(({ status }) => status === 'PUBLISHED')
        .sort((a, b) => b.year - a.year || b.closingMonth - a.closingMonth),
  };
});
