import { useEffect, useRef, useState } from 'react';
import { assemblyAPI, type PollResults } from '@/api/assembly';
import { fallBackTo } from '@/config/log';

/** In a full hall votes arrive all the time: the results are requested no more often than this. */
const PAUSE = 1000;
/** When a poll closes, the whole hall requests its result at once, and some of these requests fail. */
const TRIES = 5;

interface Answer {
  results?: PollResults;
  /** Requested after the poll was closed: only such results have a verdict. */
  isFinal: boolean;
  /** Counts the requests: an older response never replaces a newer one. */
  number: number;
}

/** A poll's latest results. Each response is shown, also while the next request is running: votes may never pause. */
export function useResults(assemblyId: string, pollId: string) {
  const [answer, setAnswer] = useState<Answer>();
  const asked = useRef(0);
  const askedAt = useRef(0);
  const isClosed = useRef(false);
  const triesLeft = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(
    () => () => {
      clearTimeout(timer.current);
      triesLeft.current = 0;
    },
    [],
  );

  async function ask(keepsFormer: boolean) {
    const number = ++asked.current;
    const isFinal = isClosed.current;
    askedAt.current = Date.now();
    const results = await assemblyAPI.getPollResults(assemblyId, pollId).catch(fallBackTo(undefined));
    if (results || !keepsFormer) {
      setAnswer((was) => (was && was.number > number ? was : { results, isFinal, number }));
    }
    if (!results && triesLeft.current-- > 0) askSoon();
  }
  /** Requests the results, at the latest after `PAUSE`. */
  function askSoon() {
    timer.current ??= setTimeout(
      () => {
        timer.current = undefined;
        void ask(true);
      },
      Math.max(0, askedAt.current + PAUSE - Date.now()),
    );
  }
  const setClosed = (closed: boolean) => {
    isClosed.current = closed;
    triesLeft.current = closed ? TRIES : 0;
  };

  return {
    answer,
    askSoon,
    /** Called when the poll itself is loaded. Results are no longer shown if this request for them fails. */
    load(closed: boolean) {
      setClosed(closed);
      return ask(false);
    },
    /** Called when the poll closes: the results so far lack the last votes and the verdict. */
    close() {
      setClosed(true);
      void ask(true);
    },
  };
}
