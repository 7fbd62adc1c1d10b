import { useEffect, useRef, useState } from 'react';
import { assemblyAPI, type PollResults } from '@/api/assembly';
import { fallBackTo } from '@/config/log';

/** In a full hall a vote arrives every moment: the results are asked for once in this time at most. */
const PAUSE = 1000;
/** When a poll closes, the whole hall asks for its result at once: not everybody gets it at the first try. */
const TRIES = 5;

interface Answer {
  results?: PollResults;
  /** Asked for once the poll was closed: only these results have a verdict. */
  isFinal: boolean;
  /** How many answers were asked for before: an older one never replaces a newer one. */
  number: number;
}

/** The newest results of a poll. Each answer counts, also while the next one is under way: the votes may never pause. */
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
  /** Soon enough for somebody who looks on. */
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
    /** With the poll itself: results that can't be had by now are shown no longer. */
    load(closed: boolean) {
      setClosed(closed);
      return ask(false);
    },
    /** Nobody votes any more: what was seen so far isn't the result yet. */
    close() {
      setClosed(true);
      void ask(true);
    },
  };
}
