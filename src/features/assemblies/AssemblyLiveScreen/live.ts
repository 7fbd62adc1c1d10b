import type { Assembly, Attendee, Poll, Proxy, Quorum } from '@/api/assembly';
import type { RoomEvent } from '../useAssemblyRoom';

/** All that the live screen knows of an assembly. */
export interface Live {
  assembly: Assembly;
  attendance: Attendee[];
  quorum?: Quorum;
  polls: Poll[];
  proxies: Proxy[];
}
export type Change = (live: Live) => Live;

const changePoll =
  (id: unknown, fields: Partial<Poll>): Change =>
  (live) => ({
    ...live,
    polls: live.polls.map((poll) => (poll._id === String(id) ? { ...poll, ...fields } : poll)),
  });

export const pollChanged = (poll?: Poll): Change => changePoll(poll?._id, { ...poll });

/** A count that lacks one of its measures can't be drawn. */
const readQuorum = (sent?: { quorum?: Quorum } & Partial<Quorum>): Quorum | undefined => {
  const quorum = sent?.quorum ?? sent;
  return quorum?.byOwners && quorum.byUnits && quorum.byAliquot ? (quorum as Quorum) : undefined;
};

/** What an event changes in what is shown. */
export const CHANGES = {
  'assembly:quorumUpdate': (sent) => (live) => ({ ...live, quorum: readQuorum(sent) }),
  'assembly:pollCreated': (sent) => (live) => {
    const isNew = sent?.poll && !live.polls.some(({ _id }) => _id === sent.poll._id);
    return isNew ? { ...live, polls: [...live.polls, sent.poll] } : live;
  },
  'assembly:pollOpened': (sent) => changePoll(sent?.poll?._id, { status: 'OPEN', openedAt: sent?.poll?.openedAt }),
  'assembly:pollClosed': (sent) => changePoll(sent?.pollId ?? sent?._id, { status: 'CLOSED' }),
  'assembly:statusChanged': (sent) => (live) =>
    sent?.status ? { ...live, assembly: { ...live.assembly, status: sent.status } } : live,
} satisfies { [event in RoomEvent]?: (payload: any) => Change };
