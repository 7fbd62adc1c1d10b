import type { Attachment } from '@/api/records';
import { isAdministration, table, type Me, type Person, type Place, type Store } from '../../domain';
import { demoChats } from './demo';

export interface StoredMessage {
  _id: string;
  senderId: string;
  content: string;
  media: Attachment[];
  sentAt: string;
  readBy: string[];
  /** When the other side first read it. Other administrators don't count as the other side of an administrator. */
  readAt?: string;
}

export interface StoredChat {
  _id: string;
  propertyId: string;
  /** Two people, or only one: then the other side is the whole administration (`sharedWithRole`). */
  participants: string[];
  sharedWithRole?: 'ADMIN';
  /** Missing between neighbors: each of them sees the other's unit. */
  relatedUnitId?: string;
  subject?: string;
  closedAt?: string;
  reportedBy: string[];
  createdAt?: string;
  messages: StoredMessage[];
}

export const chatTable = table<StoredChat>(demoChats);

/** Who has blocked whom. */
export const blockTable = table<{ _id: string; userId: string; blockedId: string }>();

type Holder = Pick<Me, 'role'>;
export const isStaff = (one: Holder) => isAdministration(one) || one.role === 'SECURITY';

export const takesPart = ({ participants, sharedWithRole }: StoredChat, user: Me) =>
  participants.includes(user._id) || (!!sharedWithRole && isAdministration(user));

/** The administration can also read chats that were reported. */
export const mayRead = (chat: StoredChat, user: Me) =>
  takesPart(chat, user) || (chat.reportedBy.length > 0 && isAdministration(user));

/** Administrators can refuse residents' messages, but not those of guards and colleagues. */
export const takesMessagesOf = (writer: Holder | undefined, administrator?: Place) =>
  (writer && isStaff(writer)) || administrator?.acceptsResidentMessages !== false;

/** Who is notified of a chat's new messages. */
export function listenersOf(store: Store, { participants, sharedWithRole, propertyId }: StoredChat): string[] {
  if (!sharedWithRole) return participants;
  const writer = store.placeIn(propertyId, participants[0]);
  const administration = store
    .peopleOf(propertyId, ['ADMIN'])
    .filter(({ _id }: Person) => takesMessagesOf(writer, store.placeIn(propertyId, _id)));
  return [...new Set([...participants, ...administration.map(({ _id }) => _id)])];
}

/** The open conversations that a person sees. */
export const chatsOf = (store: Store, user: Me): StoredChat[] =>
  store
    .table(chatTable)
    .of(user.propertyId)
    .filter((chat) => !chat.closedAt && mayRead(chat, user));

export const unreadIn = (store: Store, chat: StoredChat, { _id }: Me): StoredMessage[] => {
  const unread = chat.messages.filter((each) => !each.readBy.includes(_id));
  return unread.length && listenersOf(store, chat).includes(_id) ? unread : [];
};

/** The messages that a person has yet to read. */
export const unreadMessages = (store: Store, user: Me) =>
  chatsOf(store, user).flatMap((chat) => unreadIn(store, chat, user));
