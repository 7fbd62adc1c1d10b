import { del, get, patch, path, post, SLOW } from './client';
import { Multipart, spreadsheetPart } from './multipart';

/** A year's income statement. */
export interface FinancialStatement {
  _id: string;
  year: number;
  /** The last month with complete expenses, from 1. */
  closingMonth: number;
  autoDetectedMonth?: number;
  /** Anything but "PUBLISHED" is a draft. */
  status?: string;
  publishedAt?: string;
  fileName?: string;
  createdAt?: string;
  warnings?: string[];
  adminNotes?: string;
  /** January first; "partial" marks a month with incomplete data. */
  summary?: { monthStatus?: string[] };
}

export const financialStatementAPI = {
  upload: (uri: string, name: string | undefined, year: number | string) => {
    const file = spreadsheetPart(uri, name || 'estado-resultado.xlsx');
    return post<{ statement: FinancialStatement }>('/financial-statements/upload', new Multipart({ file, year }));
  },
  getAll: () => get<FinancialStatement[]>('/financial-statements'),
  /** The latest first. */
  getPublished: async () => {
    const published = await get<FinancialStatement[] | null>('/financial-statements/published');
    return Array.isArray(published) ? published : [];
  },
  getDetail: (id: string) => get<FinancialStatement>(path`/financial-statements/${id}`),
  /** The report as a page. */
  getHtml: async (id: string) => {
    const html = await get<unknown>(path`/financial-statements/${id}/html`, undefined, { responseType: 'text' });
    return String(html ?? '');
  },
  update: (id: string, fields: { closingMonth: number } | { adminNotes: string }) =>
    patch(path`/financial-statements/${id}`, fields),
  publish: (id: string) => post(path`/financial-statements/${id}/publish`, undefined, SLOW),
  delete: (id: string) => del(path`/financial-statements/${id}`),
};
