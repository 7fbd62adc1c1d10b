import { del, get, path, post, SLOW } from './client';
import { Multipart, spreadsheetPart } from './multipart';
import type { AccountStatement, AgingBreakdown, StatementInvoice, UnitDebt } from './records';

/** How an owner stands: nothing due, in debt, or no statement to tell from. */
export interface MyAccountStatus {
  status: 'AL_DIA' | 'MOROSO' | 'NO_DATA';
  message?: string;
  periodLabel?: string;
  uploadDate?: string;
  totalDue?: number;
  aging?: AgingBreakdown;
  invoices?: StatementInvoice[];
}

export interface StatementNotice {
  notifiedAllAt?: string;
  notifiedDebtorsAt?: string;
  owners: number;
  units: number;
}

export const accountStatementAPI = {
  upload: (uri: string, name: string | undefined, periodLabel: string) => {
    const file = spreadsheetPart(uri, name || 'statement.xlsx');
    return post<{ statement: AccountStatement }>('/account-statements/upload', new Multipart({ file, periodLabel }));
  },
  getAll: () => get<AccountStatement[]>('/account-statements'),
  getMyStatus: () => get<MyAccountStatus>('/account-statements/my-status'),
  getDetail: (id: string) => get<AccountStatement>(path`/account-statements/${id}`),
  getDebts: () => get<{ debts: UnitDebt[] }>('/account-statements/debts'),
  notify: (id: string, audience: 'ALL' | 'DEBTORS') =>
    post<StatementNotice>(path`/account-statements/${id}/notify`, { audience }, SLOW),
  delete: (id: string) => del(path`/account-statements/${id}`),
};
