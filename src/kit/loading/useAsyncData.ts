import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { logSlip } from '@/config/log';
import { onReconnect } from '@/session/reconnects';
import { useInFront } from '../layout/focus';
import { useLatest } from '../useLatest';
import { toAsyncDataError, type AsyncDataError } from './asyncDataError';

export { toAsyncDataError, type AsyncDataError } from './asyncDataError';

/** What `AsyncList`, `AsyncScreen` and `AsyncPart` need to show a load. */
export interface Loadable<D = unknown> {
  data: D;
  loading: boolean;
  refreshing: boolean;
  error: AsyncDataError | null;
  /** True from the first success on. */
  loaded: boolean;
  lastUpdated: Date | null;
  /** `data` belongs to other `deps`, say another filter: the new data is still loading, or loading it has failed. */
  outdated?: boolean;
  /**
   * Loads again and sets `loading`. This and the functions below always resolve, also after a failure. If a newer load
   * has replaced theirs, they resolve with that one, so that the new data is shown by then.
   */
  reload: () => Promise<void>;
  /** Loads again and sets `refreshing`, for pull to refresh. */
  refresh: () => Promise<void>;
}

export interface AsyncData<D> extends Loadable<D> {
  setData: (next: D | ((current: D) => D)) => void;
  /** Loads again without a loading state: for timers, events, and after the person has changed something. */
  reloadQuietly: () => Promise<void>;
  /** The same, but a failure isn't shown either: for polling, where the next attempt comes soon. */
  follow: () => Promise<void>;
}

interface Options {
  /** Nothing is loaded while this is false. */
  enabled?: boolean;
  /** Loads quietly whenever the person returns to the screen, or the connection does. True unless set. */
  reloadOnFocus?: boolean;
  /** Hides the data as soon as `deps` change: for another record's page, or where another day's list would mislead. */
  fresh?: boolean;
}

type Mode = 'load' | 'refresh' | 'quiet' | 'follow';

/** The loads of the visible screen. */
const inSight = new Set<() => void>();
/** Reloads whatever is visible, for when it may have changed on the server. */
export const reloadInSight = () => inSight.forEach((reload) => reload());
onReconnect(reloadInSight);

/** How many requests a load makes at most if the person changes the data meanwhile. */
const ASKS = 3;

/**
 * What a load may return. Null: there is none, which the page itself explains. Undefined: the response lacks its
 * record, which counts as a failure.
 */
type Answer = object | string | number | boolean | null;

interface Known<T> {
  /** The record as the previous screen had it: shown at once, until the current one is loaded. */
  known?: T;
}

/**
 * Loads a screen's data: when it opens, when `deps` change, and when the person returns to it. `AsyncList`,
 * `AsyncScreen` and `AsyncPart` show the result in all its states.
 *
 *     const load = useAsyncData(async () => (await roundsAPI.getAll(month)).rounds, [month], { initial: [] });
 *
 * `initial` is the data before the first response, and also replaces what a response lacks: here, a missing list.
 */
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
  /** Resolves with the newest run. */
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
          // The response to a request from before a local change would undo it.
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
  /** The mode of a run that was started in the same tick. */
  const begun = useRef<Mode>(undefined);
  const run = useCallback(
    (mode: Mode) => {
      // Several events may ask for the same at once, as after a reconnect: one request is enough.
      const isSame = mode === 'follow' || (mode === 'quiet' && begun.current !== 'follow');
      if (begun.current && shownBy.current && isSame) return shownBy.current;
      if (latest.current.enabled) begun.current = mode;
      queueMicrotask(() => void (begun.current = undefined));
      return (shownBy.current = start(mode));
    },
    [latest, start],
  );

  /** Ignores the response that is still to come. */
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
  // A browser's reload also restores the screens beneath: those may first come to the front much later.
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
