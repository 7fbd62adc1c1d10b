import { useDeferredValue, useMemo } from 'react';
import type { IconName } from '../Icon';

/** A record's key in a list, unless another `keyOf` is given. */
export const keyById = (item: unknown) => (item as { _id: string })._id;

interface Title {
  title: string;
  /** Shown before the title, which then has the icon's colour. */
  icon?: IconName;
  color?: string;
  /** In capital letters. */
  capitals?: boolean;
}

export interface Section<T> extends Title {
  key: string;
  data: readonly T[];
}

/** Groups items by a key, in their order: `groupBy(rounds, ({ startedAt }) => panamaDateKey(startedAt))` */
export function groupBy<T>(items: readonly T[], keyOf: (item: T) => string): { key: string; data: T[] }[] {
  const groups = new Map<string, T[]>();
  for (const item of items) {
    const key = keyOf(item);
    groups
      .set(key, groups.get(key) ?? [])
      .get(key)!
      .push(item);
  }
  return [...groups].map(([key, data]) => ({ key, data }));
}

/** What a list renders: a record, or the title of a section. */
export type Row<T> = ({ key: string } & Title) | { key: string; item: T; index: number };

export const toRows = <T>(items: readonly T[], keyOf: (item: T) => string): Row<T>[] =>
  items.map((item, index) => ({ key: keyOf(item), item, index }));

export const sectionsToRows = <T>(sections: readonly Section<T>[], keyOf: (item: T) => string): Row<T>[] =>
  sections
    .filter(({ data }) => data.length > 0)
    .flatMap(({ key, data, ...title }) => [
      { key: `section ${key}`, ...title },
      // One record may be in two sections.
      ...toRows(data, (item) => `${key} ${keyOf(item)}`),
    ]);

const IN_SIGHT = 12;

/** Returns only the visible rows of a new search result first, and then all: so the search keeps up with the typing. */
export function useRowsInSight<T>(rows: readonly Row<T>[]): readonly Row<T>[] {
  const before = useDeferredValue(rows);
  const isNewResult = Math.abs(rows.length - before.length) > IN_SIGHT && rows[0]?.key !== before[0]?.key;
  return useMemo(() => (isNewResult ? rows.slice(0, IN_SIGHT) : rows), [rows, isNewResult]);
}
