/*
 * Calls the announcement endpoints: writing, changing and removing one, listing the inbox and the
 * sent ones, and following who has read it. `BroadcastFields` is the body that `update` sends, and
 * `NewBroadcast` extends it for `send`; `Broadcast` is the shape that the reading calls return.
 * Ids go into the address through `path`, which keeps them to one segment.
 */
import { del, get, patch, path, post, SLOW } from './client';
import type { MessagePriority, TargetAudience, UserRole } from './enums';
import { appendUpload, Multipart, type PickedFile } from './multipart';
import type { Ref, Unit, UserRef } from './records';

/** An announcement. */
export interface Broadcast {
  _id: string;
  title: string;
  /**
   * Optional here although `BroadcastFields` demands it, so a reader has to cope with an
   * announcement without text.
   */
  content?: string;
  /** NORMAL unless set. */
  priority?: MessagePriority;
  targetAudience?: TargetAudience;
  isRead?: boolean;
  senderRole?: UserRole;
  senderId?: Ref<UserRef>;
  createdAt: string;
  style?: BroadcastStyle;
  coverUrl?: string;
  imageUrl?: string;
  keyFacts?: KeyFacts;
  /** The common areas that a maintenance concerns. */
  areas?: { spaceId: string; name: string }[];
  /** The class, event or assembly that it announces. */
  link?: (BroadcastLink & { label?: string }) | null;
  editedAt?: string;
  /** What the signed-in person may do with it. */
  canEdit?: boolean;
  isSender?: boolean;
  canSeeStats?: boolean;
  stats?: { totalRecipients: number; totalRead: number };
  readPercentage?: number;
}

/** What an announcement leads to; classes count as events. */
export interface BroadcastLink {
  kind: 'EVENT' | 'ASSEMBLY';
  refId: string;
}

export type BroadcastStyle = 'classic' | 'official' | 'alert' | 'maintenance' | 'celebration';

export interface KeyFacts {
  when?: string;
  where?: string;
  action?: string;
  contact?: string;
}

interface BroadcastFields {
  title: string;
  content: string;
  priority: MessagePriority;
  style: BroadcastStyle;
  /** The empty text removes the cover. */
  coverUrl?: string;
  keyFacts?: KeyFacts;
  areaIds?: string[];
  /** Null removes it. */
  link?: BroadcastLink | null;
}

export interface NewBroadcast extends BroadcastFields {
  targetAudience: TargetAudience;
  imageUrl?: string;
}

export interface BroadcastRecipient {
  _id: string;
  firstName: string;
  lastName: string;
  email?: string;
  role: UserRole;
  unitInfo?: Unit;
  unit?: string;
  read: boolean;
  readAt?: string;
}

export interface ReadStatus {
  recipients: BroadcastRecipient[];
  total: number;
  read: number;
  canRemind?: boolean;
  lastReminderAt?: string;
}

export const broadcastsAPI = {
  send: (fields: NewBroadcast) => post('/broadcasts', fields, SLOW),
  update: (id: string, fields: BroadcastFields) => patch(path`/broadcasts/${id}`, fields),
  remove: (id: string) => del(path`/broadcasts/${id}`),
  // The answer holds the address under `coverUrl`, the name that `BroadcastFields` uses too, so a
  // cover can be uploaded first and its result passed to `send` or `update`.
  uploadCover: (image: PickedFile) =>
    post<{ coverUrl: string }>('/broadcasts/cover', appendUpload(new Multipart(), 'image', image, 'portada.jpg')),
  // The list may be missing from the answer and is not replaced by an empty one here, so callers
  // need their own fallback; the same goes for `getSent`.
  getInbox: (query?: { limit?: number }) => get<{ messages?: Broadcast[] }>('/broadcasts/inbox', query),
  getSent: () => get<{ messages?: Broadcast[] }>('/broadcasts/sent'),
  getById: (id: string) => get<{ message: Broadcast }>(path`/broadcasts/${id}`),
  markAsRead: (id: string) => patch(path`/broadcasts/${id}/read`),
  getUnreadCount: () => get<{ count: number }>('/broadcasts/unread-count'),
  getRecipients: (id: string) => get<ReadStatus>(path`/broadcasts/${id}/recipients`),
  // The `undefined` holds the place of the body, so that SLOW arrives as the third argument and is
  // not sent as data.
  remindUnread: (id: string) =>
    post<{ reminded: number; lastReminderAt?: string }>(path`/broadcasts/${id}/remind`, undefined, SLOW),
};
