import { useRef, useState } from 'react';
import { assemblyAPI } from '@/api/assembly';
import { useTranslation } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import { useOwnScreen } from '@/kit/layout/focus';
import { isRefusal, toAsyncDataError } from '@/kit/loading/asyncDataError';
import { choiceOf, confirmed, isOwnEcho, NO_VOTE, saysVoted, withoutAnswer, type Vote } from './votes';

/** A unit that the person votes for. */
export interface VotingUnit {
  unitId: string;
  unitName: string;
  isUpToDate: boolean;
  isDelegated: boolean;
}

interface Options {
  assemblyId: string;
  pollId: string;
  onCast: () => void;
}

/** The vote that is being sent for each ballot. Outlives the screen, which may be left and opened again meanwhile. */
const underWay = new Map<string, Promise<void>>();

/** Sends a unit's votes one after the other: a slow one must not arrive after a later choice and replace it. */
function castInTurn(assemblyId: string, pollId: string, optionId: string, unitId: string) {
  const ballot = `${pollId} ${unitId}`;
  const former = underWay.get(ballot)?.catch(() => undefined);
  const send = () => assemblyAPI.castVote(assemblyId, pollId, optionId, unitId);
  const vote = former ? former.then(send) : send();
  underWay.set(ballot, vote);
  return vote.finally(() => {
    if (underWay.get(ballot) === vote) underWay.delete(ballot);
  });
}

const isTimeout = (cause: unknown) => (cause as { code?: unknown } | null)?.code === 'ECONNABORTED';

/** The votes for all units on the screen. Each is sent by itself, and reloading the poll doesn't change them. */
export function useVotes({ assemblyId, pollId, onCast }: Options) {
  const { t } = useTranslation('assemblies');
  const { isInFront } = useOwnScreen();
  /** The same as `votes`, up to date also between a change and the next render. */
  const now = useRef<Readonly<Record<string, Vote>>>({});
  const [votes, setVotes] = useState<Readonly<Record<string, Vote>>>({});
  const voteNow = (unitId: string) => now.current[unitId] ?? NO_VOTE;
  const change = (unitId: string, edit: (vote: Vote) => Vote) => {
    now.current = { ...now.current, [unitId]: edit(voteNow(unitId)) };
    setVotes(now.current);
  };

  const { run, isBusy } = useAction(
    async ({ unitId }: VotingUnit, optionId: string) => {
      change(unitId, (vote) => ({ ...vote, error: undefined }));
      try {
        await castInTurn(assemblyId, pollId, optionId, unitId);
      } catch (failure) {
        if (!isOwnEcho(voteNow(unitId), optionId, toAsyncDataError(failure).said)) throw failure;
      }
    },
    {
      busyKey: ({ unitId }) => unitId,
      about: ({ unitName }) => unitName,
      success: t('poll.voteRegistered'),
      done: (_, { unitId }, optionId) => {
        change(unitId, () => confirmed(optionId));
        onCast();
      },
      failure: (problem, { unitId }, optionId) => {
        const { cause, said } = problem;
        const error = isTimeout(cause) ? t('poll.slowConnectionMsg') : (said ?? t('poll.voteError'));
        change(unitId, (vote) => {
          if (!isRefusal(problem)) return { ...withoutAnswer(vote, optionId), error };
          return { ...vote, error, isTaken: vote.isTaken || (saysVoted(said) && !vote.unanswered.length) };
        });
        return isInFront() ? null : error;
      },
    },
  );

  return {
    of: (unitId: string) => votes[unitId] ?? NO_VOTE,
    isSending: isBusy,
    choose: (unitId: string, optionId: string) =>
      change(unitId, (vote) => ({ ...vote, chosen: optionId, error: undefined })),
    send(unit: VotingUnit) {
      const optionId = choiceOf(voteNow(unit.unitId));
      if (optionId) void run(unit, optionId);
      else change(unit.unitId, (vote) => ({ ...vote, error: t('poll.selectOptionMsg') }));
    },
    haveAll: (units: readonly VotingUnit[]) => units.length > 0 && units.every(({ unitId }) => voteNow(unitId).cast),
  };
}
