import { useCallback, useRef, useState } from 'react';
import { watchSession } from '@/api/client';
import { logSlip } from '@/config/log';
import { text } from '@/i18n/text';
import { confirm, showMessage, takeBackToast, toast } from '../feedback';
import { useInFront, useOwnScreen } from '../layout/focus';
import { isRefusal, toAsyncDataError, type AsyncDataError } from '../loading/asyncDataError';
import { reloadInSight } from '../loading/useAsyncData';
import { useLatest } from '../useLatest';
import { shorten } from '../values/cut';
import { leaveUnasked } from './leaving';
import { onceMore } from './lostAnswer';

type Question = Parameters<typeof confirm>[0];

/** To be thrown by an action whose own question was answered with no: it ends without any message. */
export class ThoughtBetter extends Error {}

export interface ActionFailure extends AsyncDataError {
  /** This attempt or an earlier one got no response: the server may have done it all the same. */
  maybeDone: boolean;
}

export interface ActionOptions<Args extends unknown[], R> {
  /** Asked first: the action runs only after a yes. Null asks nothing this time. */
  ask?: (...args: Args) => Question | null;
  /** Called after a no. */
  declined?: () => void;
  /** The message if the server sent none of its own. A function has the last word in any case; null shows nothing. */
  failure?: string | ((error: ActionFailure, ...args: Args) => string | null);
  /** Where a failure is shown. 'inline': the caller renders the returned `error`. */
  show?: 'toast' | 'dialog' | 'inline';
  /** The title of that dialog. It is all that the dialog says if the reason isn't known. */
  failureTitle?: string | ((...args: Args) => string);
  /** A name for the record, put before the message if the person is on another screen by then. */
  about?: (...args: Args) => string | undefined;
  /** The toast after a success, once `done` has finished. */
  success?: string | ((result: R, ...args: Args) => string | null);
  /** Replaces `success` if the person has left the screen, and so won't see what `whenInFront` opens. */
  successElsewhere?: string | ((result: R, ...args: Args) => string | null);
  /** Called after every success, whatever screen is open by then. The action stays busy until it has finished. */
  done?: (result: R, ...args: Args) => unknown;
  /** For navigation. Waits until the action's own screen is in front, and never asks about unsaved changes there. */
  whenInFront?: (result: R, ...args: Args) => void;
  /**
   * For what is the same done twice as once: a deletion, a switch, a saved change. If no answer comes at all, it is sent
   * once more before a failure is told. A function first brings up to date what is sent.
   */
  repeatable?: boolean | ((...args: Args) => Promise<Args>);
  /** Returns a record's id, say: the action can then run for several records at once, each with its `isBusy(id)`. */
  busyKey?: (...args: Args) => unknown;
}

/** Messages that mention the connection themselves. "No se pudo iniciar la conexión" is about another one. */
const BLAMES_CONNECTION = /(revisa|check).*(conexión|connection)|(conexión|connection) (tardó|took)/i;

/** Adds that the connection should be checked to the message of a network failure. */
const withReason = (said: string, { kind }: AsyncDataError) =>
  kind !== 'network' || BLAMES_CONNECTION.test(said)
    ? said
    : `${said.replace(/\.$/, '')}. ${text('common:checkConnection')}`;

/**
 * For everything that a button does on the server. However often it is pressed, the action runs once at a time, and a
 * failure is shown even if the person has left the screen.
 *
 *     const removal = useAction(() => roundsAPI.remove(round._id), {
 *       ask: () => ({ title: t('removeQuestion'), confirmText: t('remove'), destructive: true }),
 *       failure: t('notRemoved'),
 *       success: t('removed'),
 *       whenInFront: () => navigation.goBack(),
 *     });
 *     return <DeleteButton title={t('remove')} loading={removal.busy} onPress={removal.run} />;
 */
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
      const name = inFront.current() ? undefined : latest.current.about?.(...args)?.trim();
      return name && !words.includes(name) ? `${shorten(name, 60)}: ${words}` : words;
    },
    [latest, inFront],
  );

  const tell = useCallback(
    async (failure: unknown, args: Args) => {
      logSlip(failure);
      const { failure: own, show = 'toast', failureTitle, busyKey } = latest.current;
      const problem = toAsyncDataError(failure);
      const key = busyKey?.(...args);
      // After a refusal the screen may be out of date: somebody else was faster.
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

  /** Resolves when all is done, also after a failure, which is shown by then. */
  const run = useCallback(
    async (...args: Args): Promise<void> => {
      const { ask, busyKey, repeatable } = latest.current;
      const key = busyKey?.(...args);
      if (running.current.has(key)) return;
      running.current.add(key);
      onReturn.current = null;
      try {
        const question = ask?.(...args);
        if (question && !(await confirm(question))) return latest.current.declined?.();
        setError(null);
        takeBackToast(told.current.get(key)); // it might still be there when this attempt has succeeded
        setBusyKeys([...running.current]);
        const { work } = latest.current;
        const session = watchSession();
        // The same `work` as before: if the screen was rendered anew meanwhile, another one might turn a switch back.
        const again = async () => {
          unanswered.current.add(key);
          if (typeof repeatable === 'function') args = await repeatable(...args);
          return work(...args);
        };
        let result: R;
        try {
          const first = (async () => work(...args))();
          result = await (repeatable ? first.catch(onceMore(again)) : first);
        } catch (failure) {
          if (failure instanceof ThoughtBetter || session.isOthers()) return;
          setBusyKeys((was) => was.filter((each) => each !== key)); // no spinner behind the dialog
          return await tell(failure, args);
        }
        if (session.isOthers()) return; // it's none of their business, and `done` may send more
        unanswered.current.delete(key);
        const { success, successElsewhere = success, done, whenInFront } = latest.current;
        // The server has done it: an error from here on, as over an incomplete response, mustn't look like a failure.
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
        reloadInSight(); // the person may have gone back to a list that doesn't show the change yet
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
    /** The failure's message, with `show: 'inline'`. */
    error,
    clear: useCallback(() => setError(null), []),
  };
}
