import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { logSlip } from '@/config/log';
import { onReconnect } from '@/session/reconnects';
import { useInFront } from '../layout/focus';
import { useLatest } from '../useLatest';
import { toAsyncDataError, type AsyncDataError } from './asyncDataError';

export { toAsyncDataError, type AsyncDataError } from './asyncDataError';

/** What the views of a load read. */
export interface Loadable<D = unknown> {
  data: D;
  loading: boolean;
  refreshing: boolean;
  error: AsyncDataError | null;
  /** True from the first success on. */
  loaded: boolean;
  lastUpdated: Date | null;
  /** It was loaded for other `deps`: another filter's list, while this one's is on its way or could not be had. */
  outdated?: boolean;
  /**
   * Shows the loading state. This and the next two always settle, also after a failure; when another load has overtaken
   * them, with that one: what was asked for is shown by then.
   */
  reload: () => Promise<void>;
  /** Shows the pull-to-refresh indicator. */
  refresh: () => Promise<void>;
}

export interface AsyncData<D> extends Loadable<D> {
  setData: (next: D | ((current: D) => D)) => void;
  /** Shows nothing, for timers, events and what the person just did. */
  reloadQuietly: () => Promise<void>;
  /** The same where another try comes soon by itself: a failure isn't told either. */
  follow: () => Promise<void>;
}

interface Options {
  /** Nothing is loaded while this is false. */
  enabled?: boolean;
  /** Loads quietly each time the person returns to the screen, or the line to the server. */
  reloadOnFocus?: boolean;
  /** Shows nothing that was loaded for other `deps`: another day's list, another record's page. */
  fresh?: boolean;
}

type Mode = 'load' | 'refresh' | 'quiet' | 'follow';

/** The loads of the screen in front. */
const inSight = new Set<() => void>();
/** For when what they show may have changed meanwhile. */
export const reloadInSight = () => inSight.forEach((reload) => reload());
onReconnect(reloadInSight);

/** How often a run asks again because the person changed the data while it was asking. */
const ASKS = 3;

/**
 * Null says that there is none, and the page tells so in its own words. Undefined is what an answer gives that lacks its
 * record: the load has failed.
 */
type Answer = object | string | number | boolean | null;

interface Known<T> {
  /** The record as the list had it that the screen was opened from: shown at once, and brought up to date. */
  known?: T;
}

/** `initial` also stands for what an answer lacks: with `initial: []`, a missing list is an empty one. */
export function useAsyncData<T extends Answer>(
  load: () => Promise<T | undefined>,
  deps: readonly unknown[],
  options: Options & Known<NoInfer<T>> & { initial: NoInfer<T> },
): AsyncData<T>;
export function useAsyncData<T extends Answer>(
  load: () => Promise<T>,
  deps: readonly unknown[],
  options?: Options & Known<NoInfer<T>>,
): AsyncData<T | undefined>;
export function useAsyncData<T extends Answer>(
  load: () => Promise<T | undefined>,
  deps: readonly unknown[],
  { initial, known, enabled = true, reloadOnFocus = true, fresh = false }: Options & Known<T> & { initial?: T } = {},
): AsyncData<T | undefined> {
  const latest = useLatest({ load, enabled, reloadOnFocus, deps, initial });
  const newestRun = useRef(0);
  /** Settles with the newest run. */
  const shownBy = useRef<Promise<void>>(undefined);
  const changes = useRef(0);
  const [state, setState] = useState({
    data: known ?? initial,
    /** What `data` was loaded for. */
    deps,
    loading: enabled,
    refreshing: false,
    error: null as AsyncDataError | null,
    loaded: known !== undefined,
    lastUpdated: null as Date | null,
  });

  const start = useCallback(
    async (mode: Mode): Promise<void> => {
      if (!latest.current.enabled) return;
      const number = ++newestRun.current;
      const { deps } = latest.current;
      const overtaken = () => number !== newestRun.current;
      setState((was) => {
        const loading = was.loading || mode === 'load' || (mode !== 'refresh' && !was.loaded);
        const refreshing = was.refreshing || mode === 'refresh';
        return loading === was.loading && refreshing === was.refreshing ? was : { ...was, loading, refreshing };
      });
      const over = { loading: false, refreshing: false };
      try {
        let data: T | undefined;
        let seen: number;
        let asks = 0;
        do {
          seen = changes.current;
          const answer = await latest.current.load();
          data = answer ?? latest.current.initial ?? answer;
          // An answer asked for before a local change would undo it.
        } while (seen !== changes.current && !overtaken() && ++asks < ASKS);
        if (overtaken()) return shownBy.current;
        if (data === undefined) throw new Error('The answer came without what the page shows');
        setState({ ...over, data, deps, error: null, loaded: true, lastUpdated: new Date() });
      } catch (failure) {
        logSlip(failure);
        if (overtaken()) return shownBy.current;
        const isUntold = (was: typeof state) => mode === 'follow' && !was.loading && !was.refreshing;
        setState((was) => (isUntold(was) ? was : { ...was, ...over, error: toAsyncDataError(failure) }));
      }
    },
    [latest],
  );
  /** The run that was begun in this very moment. */
  const begun = useRef<Mode>(undefined);
  const run = useCallback(
    (mode: Mode) => {
      // Several events may tell of one thing at once, as when the line is back: one request answers them all.
      const isSame = mode === 'follow' || (mode === 'quiet' && begun.current !== 'follow');
      if (begun.current && shownBy.current && isSame) return shownBy.current;
      if (latest.current.enabled) begun.current = mode;
      queueMicrotask(() => void (begun.current = undefined));
      return (shownBy.current = start(mode));
    },
    [latest, start],
  );

  /** Whatever is under way is no longer wanted. */
  const dropRun = useCallback(() => {
    newestRun.current++;
    shownBy.current = undefined;
  }, []);
  useEffect(() => {
    if (enabled) void run('load');
    else setState((was) => ({ ...was, loading: false, refreshing: false }));
    return dropRun;
    // eslint-disable-next-line react-hooks/exhaustive-deps -- the caller says what it depends on
  }, [enabled, ...deps]);

  const opening = useRef(true);
  useInFront(
    useCallback(() => {
      const reload = () => void (latest.current.reloadOnFocus && run('quiet'));
      if (!opening.current) reload();
      inSight.add(reload);
      return () => void inSight.delete(reload);
    }, [latest, run]),
  );
  // A browser's reload also brings back the screens beneath: those come to the front for the first time long after.
  useEffect(() => void (opening.current = false), []);

  const actions = useMemo(
    () => ({
      reload: () => run('load'),
      refresh: () => run('refresh'),
      reloadQuietly: () => run('quiet'),
      follow: () => run('follow'),
      setData: (next: T | undefined | ((current: T | undefined) => T | undefined)) => {
        changes.current++;
        setState((was) => ({
          ...was,
          data: typeof next === 'function' ? (next as (current: T | undefined) => T)(was.data) : next,
        }));
      },
    }),
    [run],
  );
  const [nothing] = useState({ data: initial, loaded: false, lastUpdated: null });
  const { deps: loadedFor, ...shown } = state;
  const outdated = !loadedFor.every((value, at) => Object.is(value, deps[at]));
  if (!fresh || !outdated) return { ...shown, outdated, ...actions };
  return { ...shown, ...nothing, loading: enabled && (state.loading || !state.error), ...actions };
}
