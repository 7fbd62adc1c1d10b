/*
 * Reads and writes conversations between people of a building. Opening a chat, starting one and
 * sending a message each answer with a conversation in `chat`, so a screen can replace what it
 * holds instead of merging in a single message. Closing, reporting and blocking are typed as
 * returning nothing.
 */
import { get, patch, path, post } from './client';
import { messageBody, type FilePart } from './multipart';
import type { Attachment, Ref, Unit, UserRef } from './records';

/** A message in a chat, report or topic. */
export interface Message {
  _id: string;
  senderId?: Ref<UserRef> | null;
  content?: string;
  media?: Attachment[];
  sentAt: string;
  readAt?: string;
  kind?: string;
}

export interface Conversation {
  _id: string;
  participants?: UserRef[];
  relatedUnitId?: Ref<Unit> | null;
  subject?: string;
  /** "ADMIN": with the whole administration. */
  sharedWithRole?: string;
  lastMessageAt?: string;
  unreadCount?: number;
  /** The oldest first. */
  messages?: Message[];
}

/** Somebody the user may write to. */
export interface Contact extends UserRef {
  unitId?: Ref<Unit> | null;
}

type Chat = { chat: Conversation };

export const intercomAPI = {
  getContacts: () => get<{ contacts?: Contact[] }>('/intercom/contacts'),
  getUnreadCount: () => get<{ count: number }>('/intercom/unread-count'),
  getActiveChats: () => get<{ chats?: Conversation[] }>('/intercom/chats'),
  // False is sent as well, since only absent and null members are dropped: a plain read tells the
  // server explicitly not to mark the messages.
  getChatById: (chatId: string, markAsRead = false) => get<Chat>(path`/intercom/chats/${chatId}`, { markAsRead }),
  startChat: (fields: { recipientId: string; subject?: string; initialMessage?: string }) =>
    post<Chat>('/intercom/chats', fields),
  // `messageBody` builds the body from the text and the attachments; the recipient is implied by
  // the chat's id.
  sendMessage: (chatId: string, content: string, attachments?: FilePart[]) =>
    post<Chat>(path`/intercom/chats/${chatId}/messages`, messageBody('content', content, attachments)),
  closeChat: (chatId: string) => patch(path`/intercom/chats/${chatId}/close`),
  /** Reports a conversation to the administration. */
  reportContent: (fields: { chatId: string }) => post('/intercom/report', fields),
  blockUser: (userId: string) => post(path`/intercom/block/${userId}`),
};
