import type { AIMessage } from '../../../src/api/ai';
import { newId, table, type Me, type Tools } from '../../domain';

/** A person's conversation with the assistant of one building. The newest of them is the current one. */
export interface Conversation {
  _id: string;
  userId: string;
  propertyId: string;
  createdAt?: string;
  messages: AIMessage[];
}

export const conversationTable = table<Conversation>();

type Said = Pick<AIMessage, 'role' | 'content' | 'media' | 'sources'>;

export function conversationBook({ store, clock }: Pick<Tools, 'store' | 'clock'>) {
  const conversations = store.table(conversationTable);
  const begin = (userId: string, propertyId: string) => conversations.add({ userId, propertyId, messages: [] });
  return {
    conversations,
    begin: (user: Me) => begin(user._id, user.propertyId),
    current(userId: string, propertyId: string): Conversation {
      const own = conversations.of(propertyId).filter((each) => each.userId === userId);
      return own.at(-1) ?? begin(userId, propertyId);
    },
    say({ messages }: Conversation, said: Said): AIMessage {
      const message = { _id: newId(), timestamp: clock.iso(), ...said };
      messages.push(message);
      return message;
    },
  };
}

/** Puts what the administration answers to a question into its asker's current conversation. */
export function bringAnswer(
  tools: Pick<Tools, 'store' | 'clock'>,
  asker: { userId: string; propertyId: string },
  answer: Pick<AIMessage, 'content' | 'media'>,
) {
  const book = conversationBook(tools);
  book.say(book.current(asker.userId, asker.propertyId), { role: 'assistant', ...answer });
}
