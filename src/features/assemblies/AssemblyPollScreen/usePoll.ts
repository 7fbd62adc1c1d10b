/*
 * Loads the poll together with the person's units and, unless it is pending, its results. The
 * results live in `useResults`, so they can be refreshed without loading the poll again.
 */
import { assemblyAPI } from '@/api/assembly';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { formatUnit } from '@/kit/values/units';
import { useResults } from './useResults';
import type { VotingUnit } from './useVotes';

/** A poll, the units that the person votes for, and its latest results. */
export function usePoll(assemblyId: string, pollId: string) {
  const results = useResults(assemblyId, pollId);
  const load = useAsyncData(
    async () => {
      // Both requests run side by side, and if either fails the whole load fails.
      const [{ polls }, { units }] = await Promise.all([
        assemblyAPI.getPolls(assemblyId),
        assemblyAPI.getMyVotableUnits(assemblyId),
      ]);
      const poll = polls?.find(({ _id }) => _id === pollId);
      // Awaited, so that the poll and its results appear together.
      if (poll && poll.status !== 'PENDING') await results.load(poll.status === 'CLOSED');
      return {
        poll,
        units: (units ?? []).map(({ unit, unitIsUpToDate = true, source }): VotingUnit => ({
          unitId: unit._id,
          unitName: formatUnit(unit),
          isUpToDate: unitIsUpToDate,
          isDelegated: source === 'delegated',
        })),
      };
    },
    [assemblyId, pollId],
    { fresh: true },
  );
  return {
    load,
    answer: results.answer,
    askSoon: results.askSoon,
    close(closedAt?: string) {
      // Marks the loaded poll as closed without a request, which removes the ballots at once. If
      // nothing is loaded yet, nothing changes.
      load.setData((was) => was && { ...was, poll: was.poll && { ...was.poll, status: 'CLOSED', closedAt } });
      results.close();
    },
  };
}
