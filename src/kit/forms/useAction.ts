import { useCallback, useRef, useState } from 'react';
import { logSlip } from '@/config/log';
import { text } from '@/i18n/text';
import { confirm, showMessage, takeBackToast, toast } from '../feedback';
import { useInFront, useOwnScreen } from '../layout/focus';
import { isRefusal, toAsyncDataError, type AsyncDataError } from '../loading/asyncDataError';
import { reloadInSight } from '../loading/useAsyncData';
import { useLatest } from '../useLatest';
import { leaveUnasked } from './leaving';

type Question = Parameters<typeof confirm>[0];

/** Thrown by an action that asked on its way, after a no: all stays as it was, and nothing is told. */
export class ThoughtBetter extends Error {}

export interface ActionFailure extends AsyncDataError {
  /** This try or an earlier one got no answer: the server may have done it all the same. */
  maybeDone: boolean;
}

export interface ActionOptions<Args extends unknown[], R> {
  /** Asked first; the action runs only after a yes. Null: nothing to ask this time. */
  ask?: (...args: Args) => Question | null;
  /** After a no, where the person is to do something else first. */
  declined?: () => void;
  /** Told when the server gives no reason of its own. A function decides alone; null tells nothing. */
  failure?: string | ((error: ActionFailure, ...args: Args) => string | null);
  /** Where a failure is told. 'inline': the caller draws `error` itself. */
  show?: 'toast' | 'dialog' | 'inline';
  /** Of the dialog. Stands alone when there is no reason to tell. */
  failureTitle?: string | ((...args: Args) => string);
  /** Whom or what it is about, named where the person hears on another page how it ended. */
  about?: (...args: Args) => string;
  /** Told once `done` has ended. */
  success?: string | ((result: R, ...args: Args) => string | null);
  /** In its place where the person has left the screen, and so won't see what would open next. */
  successElsewhere?: string | ((result: R, ...args: Args) => string | null);
  /** After every success, wherever the person is by then. The action stays busy until it ends. */
  done?: (result: R, ...args: Args) => unknown;
  /** Navigation. Waits until the screen that started the action is in front, and is never questioned by its guard. */
  whenInFront?: (result: R, ...args: Args) => void;
  /** Makes it busy per record. */
  busyKey?: (...args: Args) => unknown;
}

/** Texts that say so themselves. "No se pudo iniciar la conexión" is about another one. */
const BLAMES_CONNECTION = /(revisa|check).*(conexión|connection)|(conexión|connection) (tardó|took)/i;

/** What failed, with the reason where that is the connection. */
const withReason = (said: string, { kind }: AsyncDataError) =>
  kind !== 'network' || BLAMES_CONNECTION.test(said)
    ? said
    : `${said.replace(/\.$/, '')}. ${text('common:checkConnection')}`;

/** Everything a button does to the server. */
export function useAction<Args extends unknown[], R>(
  work: (...args: Args) => Promise<R> | R,
  options: ActionOptions<Args, R> = {},
) {
  const latest = useLatest({ work, ...options });
  const { routeKey, isInFront } = useOwnScreen();
  const inFront = useLatest(isInFront);
  const running = useRef(new Set<unknown>());
  const unanswered = useRef(new Set<unknown>());
  const told = useRef(new Map<unknown, ReturnType<typeof toast.error>>());
  const onReturn = useRef<(() => void) | null>(null);
  const [busyKeys, setBusyKeys] = useState<readonly unknown[]>([]);
  const [error, setError] = useState<string | null>(null);

  useInFront(
    useCallback(() => {
      onReturn.current?.();
      onReturn.current = null;
    }, []),
  );

  const named = useCallback(
    (words: string, args: Args) => {
      const name = !inFront.current() && latest.current.about?.(...args);
      return name && !words.includes(name) ? `${name}: ${words}` : words;
    },
    [latest, inFront],
  );

  const tell = useCallback(
    async (failure: unknown, args: Args) => {
      logSlip(failure);
      const { failure: own, show = 'toast', failureTitle, busyKey } = latest.current;
      const problem = toAsyncDataError(failure);
      const key = busyKey?.(...args);
      // After a refusal the page may be out of date: somebody else was faster.
      if (isRefusal(problem)) reloadInSight();
      else unanswered.current.add(key);
      const said =
        typeof own === 'function'
          ? own({ ...problem, maybeDone: unanswered.current.has(key) }, ...args)
          : (problem.said ?? own);
      if (said === null) return;
      const isCutOff = problem.kind === 'network';
      const reason = said === undefined ? isCutOff && text('common:states.errorMessage') : withReason(said, problem);
      if (show === 'dialog') {
        const title = typeof failureTitle === 'function' ? failureTitle(...args) : failureTitle;
        return showMessage(named(title ?? text('common:toast.error'), args), reason || undefined);
      }
      const message = reason || text('common:tryAgain');
      if (show === 'inline' && inFront.current()) setError(message);
      else told.current.set(key, toast.error(named(message, args)));
    },
    [latest, inFront, named],
  );

  /** Settles when all is done; a failed action has been told by then. */
  const run = useCallback(
    async (...args: Args): Promise<void> => {
      const { ask, busyKey } = latest.current;
      const key = busyKey?.(...args);
      if (running.current.has(key)) return;
      running.current.add(key);
      onReturn.current = null;
      try {
        const question = ask?.(...args);
        if (question && !(await confirm(question))) return latest.current.declined?.();
        setError(null);
        takeBackToast(told.current.get(key)); // or a failure would still be told once this try has worked
        setBusyKeys([...running.current]);
        let result: R;
        try {
          result = await latest.current.work(...args);
        } catch (failure) {
          if (failure instanceof ThoughtBetter) return;
          setBusyKeys((was) => was.filter((each) => each !== key)); // no spinner behind the dialog
          return await tell(failure, args);
        }
        unanswered.current.delete(key);
        const { success, successElsewhere = success, done, whenInFront } = latest.current;
        // It is done. What breaks from here on, on an answer without its record, say, is no reason to do it again.
        let message: string | null | undefined;
        try {
          await done?.(result, ...args);
          const words = inFront.current() ? success : successElsewhere;
          message = typeof words === 'function' ? words(result, ...args) : words;
        } catch (failure) {
          logSlip(failure);
          message = typeof success === 'string' ? success : text('common:toast.success');
          reloadInSight();
        }
        if (message) toast.success(named(message, args));
        const moveOn = () => {
          try {
            leaveUnasked(routeKey, () => whenInFront?.(result, ...args));
          } catch (failure) {
            logSlip(failure);
          }
        };
        if (inFront.current()) return moveOn();
        onReturn.current = moveOn;
        reloadInSight(); // the person went back to a list, say, before it could show this
      } finally {
        running.current.delete(key);
        setBusyKeys([...running.current]);
      }
    },
    [latest, inFront, routeKey, tell, named],
  );

  return {
    run,
    busy: busyKeys.length > 0,
    isBusy: (key: unknown) => busyKeys.includes(key),
    /** The failure's text, with `show: 'inline'`. */
    error,
    clear: useCallback(() => setError(null), []),
  };
}
