import { useCallback, useLayoutEffect, useRef, useState } from 'react';
import type { Pagination } from '@/api/records';
import { logSlip } from '@/config/log';
import { toast } from '../feedback';
import { useAsyncData, type AsyncData } from '../loading/useAsyncData';
import { keyById } from './listRows';
import type { More } from './MoreRow';

/** One page as the server sends it; without `pagination` it is the only one. */
export interface Page<T> {
  items?: readonly T[];
  pagination?: Pagination;
}

interface Options {
  reloadOnFocus?: boolean;
  /** See `useAsyncData`. */
  fresh?: boolean;
  /** Shown while the next page is loading. */
  loadingMore?: string;
  /** The toast if that fails. */
  loadMoreError?: string;
}

/** What was loaded so far, and the `deps` it was loaded for. */
interface Pages<T> {
  items: readonly T[];
  hasMore: boolean;
  /** How many there are on all pages. */
  total: number;
  count: number;
  deps: readonly unknown[];
}

const isSameList = (a: Pages<unknown>, deps: readonly unknown[]) => a.deps.every((value, at) => value === deps[at]);
/** Whether the same page is next in both. */
const isSameEnd = (a: Pages<unknown>, b: Pages<unknown>) => a.count === b.count && isSameList(a, b.deps);

/** Adds a page. New records may have pushed some that are shown already onto it: those are left out. */
function join<T>(before: Pages<T>, { items: next = [], pagination }: Page<T>): Pages<T> {
  const known = new Set(before.items.map(keyById));
  const items = [...before.items, ...next.filter((item) => !known.has(keyById(item)))];
  const count = before.count + 1;
  const { pages = 1, total = items.length } = pagination ?? {};
  return { ...before, items, hasMore: count < pages, total, count };
}

/**
 * Loads a list for `AsyncList` in pages, counted from 1: `load` has what was loaded so far, `more` loads the next one.
 */
export function usePages<T>(
  fetchPage: (page: number) => Promise<Page<T>>,
  deps: readonly unknown[],
  { loadingMore, loadMoreError = '', ...options }: Options = {},
): { load: AsyncData<readonly T[]>; more: More; total: number } {
  const none: Pages<T> = { items: [], hasMore: false, total: 0, count: 0, deps };
  const latest = useRef(none);
  const fromTop = useRef(false);

  const load = useAsyncData<Pages<T>>(
    async () => {
      // Reloads all pages that are shown, so that a row far down is up to date, too.
      const count = fromTop.current || !isSameList(latest.current, deps) ? 1 : latest.current.count;
      fromTop.current = false;
      let pages = none;
      do pages = join(pages, await fetchPage(pages.count + 1));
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
      const page = await fetchPage(shown.count + 1);
      // The list may have been reloaded meanwhile: then this page isn't the next one.
      setShown((now) => (isSameEnd(now, shown) ? join(now, page) : now));
    } catch (failure) {
      logSlip(failure);
      setFailedAfter(shown);
      if (isSameEnd(latest.current, shown)) toast.error(loadMoreError);
    } finally {
      if (askedAfter.current === shown) askedAfter.current = null;
    }
  };

  const setData: AsyncData<readonly T[]>['setData'] = useCallback(
    (next) => setShown((now) => ({ ...now, items: typeof next === 'function' ? next(now.items) : next })),
    [setShown],
  );
  /** Pull to refresh is done at the top of the list: only the first page is loaded again. */
  const refresh = useCallback(() => {
    fromTop.current = true;
    return refreshShown();
  }, [refreshShown]);

  return {
    load: { ...load, data: shown.items, setData, refresh },
    total: shown.total,
    more: { load: loadMore, hasMore, failed: !!failedAfter && isSameEnd(failedAfter, shown), text: loadingMore },
  };
}
