import { useCallback, useEffect, useRef, useState } from 'react';
import { keyById } from './listRows';
import type { More } from './MoreRow';
import { useAsyncData, type AsyncData } from './useAsyncData';
import { useLatest } from './useLatest';

export interface Page<T> {
  items: readonly T[];
  hasMore: boolean;
}

/** Where the next page begins: servers ask for its number (from 1), or for what came last. */
export interface PageStart<T> {
  page: number;
  last: T | undefined;
}

interface Options<T> {
  keyOf?: (item: T) => string;
  enabled?: boolean;
  reloadOnFocus?: boolean;
}

/** A list that comes in pages, for AsyncList: `load` holds what was loaded so far, `more` asks for the next page. */
export function usePages<T>(
  fetchPage: (start: PageStart<T>) => Promise<Page<T>>,
  deps: readonly unknown[],
  { keyOf = keyById, ...options }: Options<T> = {},
): { load: AsyncData<readonly T[]>; more: More } {
  const latest = useLatest({ fetchPage, keyOf });
  const shown = useRef({ pages: 1, hasMore: false, items: [] as readonly T[] });
  const asked = useRef<number | null>(null);
  const [more, setMore] = useState({ loading: false, failed: false, hasMore: false });

  /** Records that came in between push others onto the next page: those are not shown twice. */
  const join = useCallback(
    (before: readonly T[], page: readonly T[]) => {
      const known = new Set(before.map(latest.current.keyOf));
      return [...before, ...page.filter((item) => !known.has(latest.current.keyOf(item)))];
    },
    [latest],
  );

  const load = useAsyncData<readonly T[]>(
    async () => {
      // All pages on screen come anew, so that a row far down shows its new state too.
      const { pages } = shown.current;
      let items: readonly T[] = [];
      let hasMore = true;
      let page = 0;
      while (page < pages && hasMore) {
        const next = await latest.current.fetchPage({ page: ++page, last: items[items.length - 1] });
        items = join(items, next.items);
        hasMore = next.hasMore;
      }
      shown.current = { pages: Math.max(1, page), hasMore, items };
      setMore((was) => ({ ...was, failed: false, hasMore }));
      return items;
    },
    deps,
    { ...options, initial: [] },
  );

  const generation = useRef(0);
  useEffect(
    () => () => {
      generation.current++; // another filter: its list begins with the first page
      shown.current = { pages: 1, hasMore: false, items: [] };
      asked.current = null;
      setMore({ loading: false, failed: false, hasMore: false });
    },
    // eslint-disable-next-line react-hooks/exhaustive-deps -- the caller says what the list depends on
    deps,
  );

  const { setData } = load;
  const loadMore = useCallback(async () => {
    const { pages, hasMore } = shown.current;
    if (!hasMore || asked.current !== null) return;
    const mine = generation.current;
    asked.current = pages + 1;
    setMore((was) => ({ ...was, loading: true, failed: false }));
    try {
      const { items } = shown.current;
      const next = await latest.current.fetchPage({ page: pages + 1, last: items[items.length - 1] });
      if (mine !== generation.current) return;
      setData((was) => join(was, next.items));
      shown.current = { pages: pages + 1, hasMore: next.hasMore, items: join(shown.current.items, next.items) };
      setMore({ loading: false, failed: false, hasMore: next.hasMore });
    } catch {
      if (mine === generation.current) setMore((was) => ({ ...was, loading: false, failed: true }));
    } finally {
      if (mine === generation.current) asked.current = null;
    }
  }, [join, latest, setData]);

  const refresh = () => {
    shown.current.pages = 1; // pulled from the top: there the list begins anew
    return load.refresh();
  };
  return { load: { ...load, refresh }, more: { ...more, load: loadMore } };
}
