import type { AIMessage, AISession } from '@/api/ai';
import { AIMessageRole } from '@/api/enums';

// Messages made here. The server's own take their place once the conversation is loaded again.

type Extra = Pick<AIMessage, 'sources'>;
const newMessage = (prefix: string, role: AIMessageRole, content: string, extra?: Extra): AIMessage => ({
  _id: `${prefix}_${Date.now()}`,
  role,
  content,
  timestamp: new Date().toISOString(),
  ...extra,
});

export const ownMessage = (content: string) => newMessage('temp', AIMessageRole.USER, content);
export const assistantMessage = (prefix: 'msg' | 'result' | 'reject' | 'error', content: string, extra?: Extra) =>
  newMessage(prefix, AIMessageRole.ASSISTANT, content, extra);

/** The conversation as the server has it, with what was written here and hasn't arrived there, and why. */
export function withUnsent(session: AISession, shown: AISession | undefined): AISession {
  const { messages = [] } = session;
  const before = shown?._id === session._id ? (shown.messages ?? []) : [];
  const known = new Set(before.map(({ _id }) => _id));
  const arrived = messages
    .filter(({ _id, role }) => role === AIMessageRole.USER && !known.has(_id))
    .map(({ content }) => content);
  const unsent = before.flatMap((message, at) => {
    if (!message._id.startsWith('temp_')) return [];
    const twin = arrived.indexOf(message.content);
    if (twin >= 0) {
      arrived.splice(twin, 1);
      return [];
    }
    const next = before[at + 1];
    return next?._id.startsWith('error_') ? [message, next] : [message];
  });
  return { ...session, messages: [...messages, ...unsent] };
}
