import { useCallback, useLayoutEffect, useRef, useState } from 'react';
import { keyById } from './listRows';
import type { More } from './MoreRow';
import { useAsyncData, type AsyncData } from './useAsyncData';

export interface Page<T> {
  items: readonly T[];
  hasMore: boolean;
  /** How many there are on all pages, where the server says it. */
  total?: number;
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
  /** Shows nothing that was loaded for other `deps`: another filter's list. */
  fresh?: boolean;
}

/** What was loaded so far, and what the list depended on then. */
interface Pages<T> extends Page<T> {
  count: number;
  deps: readonly unknown[];
}

const isSameList = (a: Pages<unknown>, deps: readonly unknown[]) => a.deps.every((value, at) => value === deps[at]);
/** Whether the same page comes next. */
const isSameEnd = (a: Pages<unknown>, b: Pages<unknown>) => a.count === b.count && isSameList(a, b.deps);

/** A list that comes in pages, for AsyncList: `load` holds what was loaded so far, `more` asks for the next page. */
export function usePages<T>(
  fetchPage: (start: PageStart<T>) => Promise<Page<T>>,
  deps: readonly unknown[],
  { keyOf = keyById, ...options }: Options<T> = {},
): { load: AsyncData<readonly T[]>; more: More; total: number } {
  const none: Pages<T> = { items: [], hasMore: false, count: 0, deps };
  const latest = useRef(none);
  const fromTop = useRef(false);

  const fetchAfter = ({ count, items }: Pages<T>) => fetchPage({ page: count + 1, last: items[items.length - 1] });
  /** Records that came in between push others onto the next page: those are not shown twice. */
  const join = (before: Pages<T>, { items, hasMore, total }: Page<T>): Pages<T> => {
    const known = new Set(before.items.map(keyOf));
    const added = items.filter((item) => !known.has(keyOf(item)));
    return { ...before, items: [...before.items, ...added], hasMore, total, count: before.count + 1 };
  };

  const load = useAsyncData<Pages<T>>(
    async () => {
      // All pages on screen come anew, so that a row far down shows its new state too.
      const count = fromTop.current || !isSameList(latest.current, deps) ? 1 : latest.current.count;
      fromTop.current = false;
      let pages = none;
      do pages = join(pages, await fetchAfter(pages));
      while (pages.hasMore && pages.count < count);
      return pages;
    },
    deps,
    { ...options, initial: none },
  );
  const { data: shown, setData: setShown, refresh: refreshShown } = load;
  useLayoutEffect(() => {
    latest.current = shown;
  }, [shown]);

  const askedAfter = useRef<Pages<T>>(null);
  const [failedAfter, setFailedAfter] = useState<Pages<T> | null>(null);
  const hasMore = shown.hasMore && isSameList(shown, deps);
  const loadMore = async () => {
    if (!hasMore || (askedAfter.current && isSameEnd(askedAfter.current, shown))) return;
    askedAfter.current = shown;
    setFailedAfter(null);
    try {
      const page = await fetchAfter(shown);
      // The list may have begun anew meanwhile: then this page doesn't follow.
      setShown((now) => (isSameEnd(now, shown) ? join(now, page) : now));
    } catch {
      setFailedAfter(shown);
    } finally {
      if (askedAfter.current === shown) askedAfter.current = null;
    }
  };

  const setData: AsyncData<readonly T[]>['setData'] = useCallback(
    (next) => setShown((now) => ({ ...now, items: typeof next === 'function' ? next(now.items) : next })),
    [setShown],
  );
  /** Pulled from the top: there the list begins anew. */
  const refresh = useCallback(() => {
    fromTop.current = true;
    return refreshShown();
  }, [refreshShown]);

  return {
    load: { ...load, data: shown.items, setData, refresh },
    total: shown.total ?? 0,
    more: { load: loadMore, hasMore, failed: !!failedAfter && isSameEnd(failedAfter, shown) },
  };
}
