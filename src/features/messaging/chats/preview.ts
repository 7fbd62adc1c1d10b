import type { Conversation } from '@/api/intercom';
import { idOf } from '@/api/refs';
import { formatDate, formatRelative, parseDate } from '@/i18n/format';
import { text } from '@/i18n/text';

const WEEK = 7 * 24 * 3_600_000;

/** The last message in one line: its text or, without one, what is attached. */
export function getLastMessage({ messages }: Pick<Conversation, 'messages'>, userId?: string) {
  const last = messages?.at(-1);
  if (!last) return { text: text('intercom:list.noMessages'), hasMedia: false };
  const { content = '', media = [], senderId } = last;
  const file = () => {
    if (media.length > 1) return text('intercom:list.files', { count: media.length });
    return media[0]?.mimetype?.startsWith('image/') ? text('intercom:list.photo') : text('intercom:list.file');
  };
  const prefix = userId && idOf(senderId) === userId ? text('intercom:list.youPrefix') : '';
  return { text: prefix + (content.trim() || (media.length ? file() : '')), hasMedia: media.length > 0 };
}

/** "hace 2 h"; the date of what is older than a week. */
export function formatChatTime(at?: string, now = Date.now()): string {
  const time = parseDate(at)?.getTime();
  if (time === undefined) return '';
  return now - time < WEEK ? formatRelative(time, now) : formatDate(time, { day: '2-digit', month: 'short' });
}
