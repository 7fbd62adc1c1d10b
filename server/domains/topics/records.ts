import type { UserRole } from '@/api/enums';
import type { Attachment } from '@/api/records';
import type { Reaction, Topic, TopicAudience } from '@/api/topics';
import { MANAGERS, newest, table, type Me, type Store, type Stored } from '../../domain';
import { demoTopics } from './demo';

export interface StoredTopicMessage {
  _id: string;
  senderId: string;
  content: string;
  media: Attachment[];
  sentAt: string;
  /** A message of this kind shows the poll `voteId` in the thread. */
  kind?: 'VOTE';
  voteId?: string;
  reactions: (Stored<Reaction> & { at: string })[];
  /** Without its author. */
  readBy: { userId: string; at: string }[];
}

export interface StoredVote {
  _id: string;
  question: string;
  status: 'OPEN' | 'CLOSED';
  createdBy: string;
  options: { _id: string; label: string }[];
  /** One per person, with the unit that they voted from. */
  ballots: { userId: string; unitId?: string; optionId: string }[];
}

export type StoredTopic = Pick<Topic, '_id' | 'title' | 'status' | 'sourceMail'> &
  Required<Pick<Topic, 'description' | 'category' | 'createdAt' | 'media' | 'updates'>> & {
    propertyId: string;
    audience: TopicAudience;
    createdBy: string;
    messages: StoredTopicMessage[];
    votes: StoredVote[];
  };

export const topicTable = table<StoredTopic>(demoTopics);

/** Who can read topics: the board's are for board and administration, public ones also for all who live there. */
const READERS: Record<TopicAudience, readonly UserRole[]> = {
  BOARD: MANAGERS,
  PUBLIC: [...MANAGERS, 'OWNER', 'RESIDENT'],
};
export const mayReadTopic = ({ audience }: Pick<StoredTopic, 'audience'>, user: Me) => user.is(...READERS[audience]);

/** The audience of a topic, for `emit` and `notify`. */
export const readersOf = ({ propertyId, audience }: Pick<StoredTopic, 'propertyId' | 'audience'>) => ({
  property: propertyId,
  roles: READERS[audience],
});

export const lastMovementOf = ({ createdAt, messages, updates }: StoredTopic) =>
  [createdAt, messages.at(-1)?.sentAt ?? '', updates.at(-1)?.createdAt ?? ''].sort().at(-1)!;

/** The topics that somebody can read, the latest active first. */
export const topicsFor = (store: Store, user: Me): StoredTopic[] =>
  newest(
    store
      .table(topicTable)
      .of(user.propertyId)
      .filter((topic) => mayReadTopic(topic, user))
      .map((topic) => ({ topic, at: lastMovementOf(topic) })),
    'at',
  ).map(({ topic }) => topic);

export const unreadIn = ({ messages }: StoredTopic, { _id }: Pick<Me, '_id'>): StoredTopicMessage[] =>
  messages.filter(({ senderId, readBy }) => senderId !== _id && !readBy.some(({ userId }) => userId === _id));

/** Open topics with something that this person has yet to read. */
export const topicsWithNews = (store: Store, user: Me) =>
  topicsFor(store, user).filter((topic) => topic.status !== 'CERRADO' && unreadIn(topic, user).length);
