import { get, patch, path } from './client';

/** A notice in the inbox. */
export interface Notification {
  _id: string;
  type: string;
  title: string;
  message: string;
  createdAt: string;
  isRead: boolean;
  data?: NotificationData;
}

/** Where a notice leads. */
export interface NotificationData {
  screen?: string;
  reportId?: string;
  chatId?: string;
  topicId?: string;
  eventId?: string;
  eventCode?: string;
  expedienteId?: string;
  financialStatementId?: string;
  focusVoteId?: string;
  broadcastId?: string;
}

export const notificationsAPI = {
  /** The newest first; `before` is the `createdAt` of the last one shown. */
  getAll: (limit: number, before?: string) =>
    get<{ notifications?: Notification[] }>('/notifications', { limit, before }),
  getUnreadCount: () => get<{ count: number }>('/notifications/unread-count'),
  markAsRead: (id: string) => patch(path`/notifications/${id}/read`),
  markAllAsRead: () => patch('/notifications/mark-all-read'),
};
