import type { Poll, Quorum } from './assembly';
import type { AssemblyStatus } from './enums';
import type { Message } from './intercom';
import type { Notification } from './notifications';
import type { Ref, UserRef } from './records';
import type { Reaction, TopicMessage, TopicUpdate, TopicVote } from './topics';

/** Names the record that an event is about. It may come as a number: compare it as a text. */
type Id = string | number;

/**
 * What the server tells over the real-time channel: each event with its payload. A new event gets its line here, and
 * both who sends it and who listens to it are held to that.
 */
export interface ServerEvents {
  notification: Pick<Notification, 'type' | 'title' | 'message'> &
    Partial<Notification> & { propertyId?: string; propertyName?: string };
  /** What waits for somebody has changed. */
  'alerts:changed': Record<string, never>;
  'visit:new': { visitId?: string };
  /** An announcement. */
  globalMessage: { broadcastId?: string };
  /** In a chat. Some carry the text without the message around it. */
  newMessage: { chatId: Id; message?: Pick<Message, 'content'>; content?: string };
  reportNewMessage: { reportId: Id };

  topicNewMessage: { topicId: Id; message: TopicMessage };
  topicMessageDeleted: { topicId: Id; messageId: string };
  topicMessageReaction: { topicId: Id; messageId: string; reactions: Reaction[] };
  topicMessagesRead: { topicId: Id; messageIds: string[]; reader: Ref<UserRef>; at: string };
  topicUpdated: { topicId: Id; update: TopicUpdate };
  topicVoteCreated: { topicId: Id; vote: TopicVote };
  topicVoteUpdate: { topicId: Id; vote: TopicVote };

  // Told only to those who have entered the assembly's room.
  'assembly:attendeeJoined': Record<string, never>;
  'assembly:attendeeLeft': Record<string, never>;
  /** Some bring the count itself, without the member around it. */
  'assembly:quorumUpdate': { quorum: Quorum } & Partial<Quorum>;
  'assembly:pollCreated': { poll: Poll };
  'assembly:pollOpened': { poll: Pick<Poll, '_id' | 'openedAt'> };
  /** Some name the poll by `_id`. */
  'assembly:pollClosed': { pollId: Id; _id?: Id; closedAt: string };
  'assembly:statusChanged': { status: AssemblyStatus };
  'assembly:voteReceived': { pollId: Id };
}
export type ServerEvent = keyof ServerEvents;

/** An event's payload as listeners get it: whatever the server sends, any member may be missing. */
export type Heard<E extends ServerEvent> = Partial<ServerEvents[E]>;

/** What the app says over the real-time channel: each time an id, of whose events it would like to hear. */
export interface ClientEvents {
  /** The user's own. */
  join: string;
  joinProperty: string;
  joinAssembly: string;
  leaveAssembly: string;
}
