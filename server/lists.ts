import type { Pagination } from '@/api/records';
import { optional, whole } from './input';

/** A sorted copy, the latest first: `newest(reports, 'createdAt')`. */
export const newest = <K extends string, T extends { [key in K]?: string | null }>(rows: readonly T[], time: K): T[] =>
  [...rows].sort((a, b) => (b[time] ?? '').localeCompare(a[time] ?? ''));

/** Adds up amounts, exact to the cent: 0.1 and 0.2 are 0.3. */
export const sum = <T>(rows: readonly T[], amount: (row: T) => number): number =>
  Math.round(rows.reduce((total, row) => total + amount(row), 0) * 100) / 100;

/** The page that a query asks for, by `page` and `limit`: `const { rows, pagination } = paged(newest(…), query)`. */
export function paged<T>(all: readonly T[], query: Record<string, string | undefined>) {
  const limit = optional(query.limit, whole, 'límite', { min: 1, max: 100 }) ?? 20;
  const page = optional(query.page, whole, 'página', { min: 1 }) ?? 1;
  const pages = Math.max(1, Math.ceil(all.length / limit));
  const pagination: Pagination = { page, pages, total: all.length };
  return { rows: all.slice((page - 1) * limit, page * limit), pagination };
}
