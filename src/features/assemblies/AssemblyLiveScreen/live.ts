/*
 * Defines the live screen's data and how the room's events alter it, as plain functions without
 * React. An event's payload goes into its entry in CHANGES, which returns a Change, and whoever
 * holds the data applies that.
 */
import type { Assembly, Attendee, Poll, Proxy, Quorum } from '@/api/assembly';
import type { Heard } from '@/api/liveEvents';

/** The data behind the live screen. */
export interface Live {
  assembly: Assembly;
  attendance: Attendee[];
  quorum?: Quorum;
  polls: Poll[];
  proxies: Proxy[];
}
/**
 * Must return a new object and leave its argument alone. useLiveAssembly may apply the same change
 * twice, to the data on screen and to a response that perhaps contains it already, so repeating it
 * must do no harm.
 */
export type Change = (live: Live) => Live;

const changePoll =
  (id: unknown, fields: Partial<Poll>): Change =>
  (live) => ({
    ...live,
    polls: live.polls.map((poll) => (poll._id === String(id) ? { ...poll, ...fields } : poll)),
  });

/**
 * Without a poll, the id becomes the text 'undefined' and the fields are empty, so no poll is
 * altered.
 */
export const pollChanged = (poll?: Poll): Change => changePoll(poll?._id, { ...poll });

/** Undefined where one of the three counts is missing: the gauge shows all of them. */
const readQuorum = (sent: Heard<'assembly:quorumUpdate'>): Quorum | undefined => {
  // The event may carry the quorum in a field or be the quorum itself.
  const quorum = sent.quorum ?? sent;
  return quorum.byOwners && quorum.byUnits && quorum.byAliquot ? (quorum as Quorum) : undefined;
};

type LiveEvent =
  | 'assembly:quorumUpdate'
  | 'assembly:pollCreated'
  | 'assembly:pollOpened'
  | 'assembly:pollClosed'
  | 'assembly:statusChanged';

/** How each event of the assembly's room changes the data. */
export const CHANGES: { [E in LiveEvent]: (sent: Heard<E>) => Change } = {
  'assembly:quorumUpdate': (sent) => (live) => ({ ...live, quorum: readQuorum(sent) }),
  'assembly:pollCreated':
    ({ poll }) =>
    (live) => {
      // A poll that is listed already is not added twice, for instance when the response held it
      // before the event was applied.
      const isNew = poll && !live.polls.some(({ _id }) => _id === poll._id);
      return isNew ? { ...live, polls: [...live.polls, poll] } : live;
    },
  'assembly:pollOpened': ({ poll }) => changePoll(poll?._id, { status: 'OPEN', openedAt: poll?.openedAt }),
  'assembly:pollClosed': ({ pollId, _id }) => changePoll(pollId ?? _id, { status: 'CLOSED' }),
  'assembly:statusChanged':
    ({ status }) =>
    (live) =>
      status ? { ...live, assembly: { ...live.assembly, status } } : live,
};
