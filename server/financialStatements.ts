/*
 * Lists the published income statements of the user's building, latest closing period first, and
 * seeds one demo statement.
 */
import { domain, table } from './domain';

export interface StoredIncomeStatement {
  _id: string;
  propertyId: string;
  year: number;
  closingMonth: number;
  status: 'DRAFT' | 'PUBLISHED';
  publishedAt?: string;
  createdAt?: string;
}

export const incomeStatementTable = table<StoredIncomeStatement>('financialStatements', ({ building, clock }) => {
  // Number drops the leading zero: a day such as '2026-05-31' gives year 2026 and closingMonth 5,
  // and its last part is left out.
  const [year, month] = clock.day(-31).split('-').map(Number);
  return [
    { propertyId: building._id, year, closingMonth: month, status: 'PUBLISHED', publishedAt: clock.iso(-86_400_000) },
  ];
});

export const financialStatements = domain(({ store }) => ({
  'GET /financial-statements/published': ({ user }) =>
    store
      .table(incomeStatementTable)
      .of(user.propertyId)
      .filter(({ status }) => status === 'PUBLISHED')
      .sort((a, b) => b.year - a.year || b.closingMonth - a.closingMonth),
}));
