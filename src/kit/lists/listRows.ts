import { useDeferredValue, useMemo } from 'react';
import type { IconName } from '../Icon';

/** How lists tell records apart unless told otherwise. */
export const keyById = (item: unknown) => (item as { _id: string })._id;

interface Title {
  title: string;
  /** Before the title, which then stands in the icon's colour. */
  icon?: IconName;
  color?: string;
}

export interface Section<T> extends Title {
  key: string;
  data: readonly T[];
}

/** Those with the same key together, in the items' order: `groupBy(rounds, ({ startedAt }) => panamaDateKey(startedAt))` */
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

/** What a list draws: a record, or the title of a section. */
export type Row<T> = ({ key: string } & Title) | { key: string; item: T; index: number };

export const toRows = <T>(items: readonly T[], keyOf: (item: T) => string): Row<T>[] =>
  items.map((item, index) => ({ key: keyOf(item), item, index }));

export const sectionsToRows = <T>(sections: readonly Section<T>[], keyOf: (item: T) => string): Row<T>[] =>
  sections
    .filter(({ data }) => data.length > 0)
    .flatMap(({ key, data, ...title }) => [
      { key: `section ${key}`, ...title },
      // One record may stand in two sections.
      ...toRows(data, (item) => `${key} ${keyOf(item)}`),
    ]);

const IN_SIGHT = 12;

/** Of a wholly new result first the rows in sight, at once the rest: a search keeps up with the typing. */
export function useRowsInSight<T>(rows: readonly Row<T>[]): readonly Row<T>[] {
  const before = useDeferredValue(rows);
  const isNewResult = Math.abs(rows.length - before.length) > IN_SIGHT && rows[0]?.key !== before[0]?.key;
  return useMemo(() => (isNewResult ? rows.slice(0, IN_SIGHT) : rows), [rows, isNewResult]);
}
