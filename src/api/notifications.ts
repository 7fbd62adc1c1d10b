import { get, patch, path } from './client';
import type { Notification } from './records';

export const notificationsAPI = {
  /** The newest first; `before` is the `createdAt` of the last one shown. */
  getAll: (limit: number, before?: string) =>
    get<{ notifications: Notification[] }>('/notifications', { limit, before }),
  getUnreadCount: () => get<{ count: number }>('/notifications/unread-count'),
  markAsRead: (id: string) => patch(path`/notifications/${id}/read`),
  markAllAsRead: () => patch('/notifications/mark-all-read'),
};
