import type { Message } from '@/api/intercom';
import { formatDayLabel, panamaDateKey } from '@/i18n/format';

export type ChatRow<M = Message> =
  { type: 'day'; key: string; label: string } | { type: 'message'; key: string; message: M };

/** What a message needs for a `ThreadList`. Without `sentAt`, no days are shown. */
export type Dated = Partial<Pick<Message, '_id' | 'sentAt'>>;

/** The messages in their order, and each day before its first message. */
export function buildChatRows<M extends Dated>(messages: readonly M[]): ChatRow<M>[] {
  let day = '';
  return messages.flatMap((message, at) => {
    const row: ChatRow<M> = { type: 'message', key: message._id ?? `msg-${at}`, message };
    const ownDay = panamaDateKey(message.sentAt || null);
    if (ownDay === day) return [row];
    day = ownDay;
    return [{ type: 'day', key: `day-${day}`, label: formatDayLabel(message.sentAt) }, row];
  });
}
