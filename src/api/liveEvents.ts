import type { Poll, Quorum } from './assembly';
import type { AssemblyStatus } from './enums';
import type { Message } from './intercom';
import type { Notification } from './notifications';
import type { Ref, UserRef } from './records';
import type { Reaction, TopicMessage, TopicUpdate, TopicVote } from './topics';

/** The id of the record that an event is about. The server may send a number: compare it as a text. */
type Id = string | number;

/**
 * What the server sends over the real-time channel: each event with its payload. Add a new event here: the local server
 * that sends it and the screens that listen are both checked against this type.
 */
export interface ServerEvents {
  notification: Pick<Notification, 'type' | 'title' | 'message'> &
    Partial<Notification> & { propertyId?: string; propertyName?: string };
  /** What needs this person's attention has changed: alerts and badges load their counts again. */
  'alerts:changed': Record<string, never>;
  'visit:new': { visitId?: string };
  /** An announcement. */
  globalMessage: { broadcastId?: string };
  /** In a chat. Some payloads hold the message's text only, as `content`. */
  newMessage: { chatId: Id; message?: Pick<Message, 'content'>; content?: string };
  reportNewMessage: { reportId: Id };

  topicNewMessage: { topicId: Id; message: TopicMessage };
  topicMessageDeleted: { topicId: Id; messageId: string };
  topicMessageReaction: { topicId: Id; messageId: string; reactions: Reaction[] };
  topicMessagesRead: { topicId: Id; messageIds: string[]; reader: Ref<UserRef>; at: string };
  topicUpdated: { topicId: Id; update: TopicUpdate };
  topicVoteCreated: { topicId: Id; vote: TopicVote };
  topicVoteUpdate: { topicId: Id; vote: TopicVote };

  // Sent only to those who have sent `joinAssembly`.
  'assembly:attendeeJoined': Record<string, never>;
  'assembly:attendeeLeft': Record<string, never>;
  /** Some payloads are the quorum itself, without the member `quorum`. */
  'assembly:quorumUpdate': { quorum: Quorum } & Partial<Quorum>;
  'assembly:pollCreated': { poll: Poll };
  'assembly:pollOpened': { poll: Pick<Poll, '_id' | 'openedAt'> };
  /** Some name the poll by `_id`. */
  'assembly:pollClosed': { pollId: Id; _id?: Id; closedAt: string };
  'assembly:statusChanged': { status: AssemblyStatus };
  'assembly:voteReceived': { pollId: Id };
}
export type ServerEvent = keyof ServerEvents;

/** An event's payload as listeners get it: any member may be missing, whatever the server promises. */
export type Heard<E extends ServerEvent> = Partial<ServerEvents[E]>;

/** What the app sends over the real-time channel, each with the id of the person or place whose events it wants. */
export interface ClientEvents {
  /** The user's own id. */
  join: string;
  joinProperty: string;
  joinAssembly: string;
  leaveAssembly: string;
}
