import type { Message } from '@/api/intercom';
import { formatDayLabel, panamaDateKey } from '@/i18n/format';

export type ChatRow<M = Message> =
  { type: 'day'; key: string; label: string } | { type: 'message'; key: string; message: M };

/** A thread whose messages tell no time stands without days. */
export type Dated = Partial<Pick<Message, '_id' | 'sentAt'>>;

/** The messages in their order, with the day before the first one of each. */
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
