import { useEffect, useRef, useState } from 'react';
import { assemblyAPI, type Poll, type PollResults } from '../../../api/assembly';
import { formatUnit } from '../../../kit/units';
import { useAsyncData } from '../../../kit/useAsyncData';
import type { VotingUnit } from './useVotes';

/** In a full hall a vote arrives every moment: the results are asked for once in this time at most. */
const PAUSE = 1000;

interface Answer {
  results?: PollResults;
  /** How many answers were asked for before: an older one never replaces a newer one. */
  number: number;
  /** Asked for once the poll was closed: only these results have a verdict. */
  isFinal: boolean;
}

interface Loaded {
  poll?: Poll;
  units: VotingUnit[];
  answer?: Answer;
}

/** A poll, the units that the person votes for, and its newest results. */
export function usePoll(assemblyId: string, pollId: string) {
  const asked = useRef(0);
  const isClosed = useRef(false);
  const readResults = async (): Promise<Answer> => {
    const number = ++asked.current;
    const isFinal = isClosed.current;
    const results = await assemblyAPI.getPollResults(assemblyId, pollId).catch(() => undefined);
    return { results, number, isFinal };
  };

  const load = useAsyncData(
    async (): Promise<Loaded> => {
      const [{ polls }, { units }] = await Promise.all([
        assemblyAPI.getPolls(assemblyId),
        assemblyAPI.getMyVotableUnits(assemblyId),
      ]);
      const poll = polls?.find(({ _id }) => _id === pollId);
      if (!poll) return { units: [] };
      isClosed.current = poll.status === 'CLOSED';
      const answer = poll.status === 'PENDING' ? undefined : await readResults();
      if (answer?.isFinal && !answer.results) askUntilTold();
      return {
        poll,
        units: (units ?? []).map(({ unit, unitIsUpToDate = true, source }) => ({
          unitId: unit._id,
          unitName: formatUnit(unit),
          isUpToDate: unitIsUpToDate,
          isDelegated: source === 'delegated',
        })),
        answer,
      };
    },
    [assemblyId, pollId],
    { fresh: true },
  );

  const [heard, setHeard] = useState<Answer>();
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const lastAsked = useRef(0);
  const triesLeft = useRef(0);
  useEffect(
    () => () => {
      clearTimeout(timer.current);
      timer.current = undefined;
      triesLeft.current = 0;
    },
    [],
  );
  async function ask() {
    lastAsked.current = Date.now();
    const answer = await readResults();
    if (answer.results) setHeard((was) => (was && was.number > answer.number ? was : answer));
    else if (triesLeft.current-- > 0) askSoon();
  }
  function askSoon() {
    timer.current ??= setTimeout(
      () => {
        timer.current = undefined;
        void ask();
      },
      Math.max(0, lastAsked.current + PAUSE - Date.now()),
    );
  }
  /** When a poll closes, the whole hall asks for its result at once: not everybody gets it at the first try. */
  function askUntilTold() {
    triesLeft.current = 5;
    void ask();
  }

  const loaded = load.data?.answer;
  return {
    load,
    answer: heard && heard.number > (loaded?.number ?? 0) ? heard : loaded,
    /** Asks for the results, soon enough for somebody who looks on. */
    askSoon,
    /** Nobody votes any more: what was seen so far isn't the result yet. */
    close(closedAt?: string) {
      load.setData((was) => was && { ...was, poll: was.poll && { ...was.poll, status: 'CLOSED', closedAt } });
      isClosed.current = true;
      askUntilTold();
    },
  };
}
