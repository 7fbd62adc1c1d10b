import type { Heard, ServerEvent } from '@/api/liveEvents';
import type { Ref, UserRef } from '@/api/records';
import { idOf } from '@/api/refs';
import type { LinkedReport, Reaction, Topic, TopicMessage, TopicUpdate, TopicVote } from '@/api/topics';

/** The data of a topic's page. */
export interface OpenTopic {
  topic: Omit<Topic, 'messages'>;
  messages: TopicMessage[];
  votes: TopicVote[];
  linkedReports: LinkedReport[];
}

/** The server's events about a topic, except new messages: `useThread` handles those. */
export type TopicEvent = Exclude<Extract<ServerEvent, `topic${string}`>, 'topicNewMessage'>;

const changeMessages = (shown: OpenTopic, ids: readonly string[], edit: (message: TopicMessage) => TopicMessage) => ({
  ...shown,
  messages: shown.messages.map((each) => (ids.includes(String(each._id)) ? edit(each) : each)),
});

export const putVote = (shown: OpenTopic, vote: TopicVote): OpenTopic => {
  const isKnown = shown.votes.some(({ _id }) => _id === vote._id);
  if (!isKnown) return { ...shown, votes: [...shown.votes, vote] };
  return { ...shown, votes: shown.votes.map((each) => (each._id === vote._id ? vote : each)) };
};

/** The event is the same for everybody and can't say what one has voted oneself: that is kept. */
const hearVote = (shown: OpenTopic, { vote }: Heard<'topicVoteCreated' | 'topicVoteUpdate'>): OpenTopic => {
  if (!vote) return shown;
  const own = shown.votes.find(({ _id }) => _id === vote._id)?.myVote;
  return putVote(shown, { ...vote, myVote: own ?? vote.myVote });
};

/** One's own update arrives twice, in the answer and as an event. */
const addUpdate = (shown: OpenTopic, update: TopicUpdate): OpenTopic => {
  const { updates = [] } = shown.topic;
  if (updates.some(({ _id }) => _id === update._id)) return shown;
  return { ...shown, topic: { ...shown.topic, updates: [...updates, update] } };
};

export const removeMessage = (shown: OpenTopic, messageId: string): OpenTopic => ({
  ...shown,
  messages: shown.messages.filter(({ _id }) => String(_id) !== String(messageId)),
});

export const setReactions = (shown: OpenTopic, messageId: string, reactions: Reaction[] = []): OpenTopic =>
  changeMessages(shown, [String(messageId)], (each) => ({ ...each, reactions }));

const addReader = (shown: OpenTopic, ids: readonly string[], reader: Ref<UserRef>, at?: string): OpenTopic =>
  changeMessages(shown, ids.map(String), (each) => {
    const { readBy = [] } = each;
    const isKnown = readBy.some(({ userId }) => idOf(userId) === idOf(reader));
    return isKnown ? each : { ...each, readBy: [...readBy, { userId: reader, at }] };
  });

/** How each event changes the data. An event without its content changes nothing. */
export const CHANGES: { [E in TopicEvent]: (shown: OpenTopic, payload: Heard<E>) => OpenTopic } = {
  topicVoteCreated: hearVote,
  topicVoteUpdate: hearVote,
  topicUpdated: (shown, { update }) => (update ? addUpdate(shown, update) : shown),
  topicMessageDeleted: (shown, { messageId }) => (messageId ? removeMessage(shown, messageId) : shown),
  topicMessageReaction: (shown, { messageId, reactions }) =>
    messageId ? setReactions(shown, messageId, reactions) : shown,
  topicMessagesRead: (shown, { messageIds, reader, at }) =>
    messageIds && reader ? addReader(shown, messageIds, reader, at) : shown,
};

/** A message's reactions after a press on one of the two thumbs. Pressing one's own reaction again takes it back. */
export function reactionAfter({ reactions = [] }: TopicMessage, userId: string, pressed: Reaction['value']) {
  const own = reactions.find((each) => idOf(each.userId) === userId)?.value;
  const value = own === pressed ? null : pressed;
  const others = reactions.filter((each) => idOf(each.userId) !== userId);
  const at = new Date().toISOString();
  return { value, reactions: value ? [...others, { userId, value, at }] : others };
}

/** An option's share of the votes in whole per cent. */
export const shareOf = ({ count }: { count: number }, total: number) =>
  total > 0 ? Math.round((count * 100) / total) : 0;
