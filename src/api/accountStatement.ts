import { del, get, path, post, SLOW } from './client';
import { Multipart, spreadsheetPart } from './multipart';
import type { Ref, Unit, UserRef } from './records';

/** A month's receivables. */
export interface AccountStatement {
  _id: string;
  periodLabel: string;
  uploadDate: string;
  uploadedBy?: Ref<UserRef>;
  fileName?: string;
  grandTotal: number;
  totalUnitsWithDebt: number;
  totalUnitsMatched?: number;
  totalUnitsUnmatched?: number;
  unmatchedCustomerIds?: string[];
  notifiedAllAt?: string | null;
  notifiedDebtorsAt?: string | null;
  unitStatements?: UnitStatement[];
}

/** One account of the accountant's list. */
export interface UnitStatement {
  /** Absent where no unit of the building has this account. */
  unitId?: Ref<Unit> | null;
  customerIdRaw?: string;
  customerName?: string;
  contact?: string;
  telephone?: string;
  totalDue: number;
  aging?: AgingBreakdown;
  invoices?: StatementInvoice[];
}

/** What a unit owes, for lists that show no more of it. */
type UnitDebt = Pick<UnitStatement, 'unitId' | 'totalDue' | 'customerName'>;

/** A debt by its age in days. */
export interface AgingBreakdown {
  current?: number;
  days31to60?: number;
  days61to90?: number;
  over90?: number;
}

export interface StatementInvoice {
  invoiceNumber?: string;
  type?: string;
  date?: string;
  dueDate?: string;
  /** Owed when above 0. */
  amount: number;
}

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
  getDebts: () => get<{ debts?: UnitDebt[] }>('/account-statements/debts'),
  notify: (id: string, audience: 'ALL' | 'DEBTORS') =>
    post<StatementNotice>(path`/account-statements/${id}/notify`, { audience }, SLOW),
  delete: (id: string) => del(path`/account-statements/${id}`),
};
