import type { AIMessage, AISession } from '@/api/ai';
import { AIMessageRole } from '@/api/enums';

// Messages that the app adds itself. When the conversation is loaded again, the server's own replace them.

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

const isFailure = (message?: AIMessage) => !!message?._id.startsWith('error_');

/** The server's conversation, followed by messages from here that it doesn't have, each with its error. */
export function withUnsent(session: AISession, shown: AISession | undefined): AISession {
  const { messages = [] } = session;
  const before = shown?._id === session._id ? (shown.messages ?? []) : [];
  const known = new Set(before.map(({ _id }) => _id));
  const arrived = messages
    .filter(({ _id, role }) => role === AIMessageRole.USER && !known.has(_id))
    .map(({ content }) => content);
  const hasArrived = ({ content }: AIMessage) => {
    const twin = arrived.indexOf(content);
    if (twin >= 0) arrived.splice(twin, 1);
    return twin >= 0;
  };
  const own = before.flatMap((message, at) =>
    message._id.startsWith('temp_') ? [{ message, next: before[at + 1] }] : [],
  );
  const isAnswered = ({ next }: (typeof own)[number]) => !!next && !isFailure(next);
  // Of two equal messages, the one with a reply is the one that has arrived.
  own.filter(isAnswered).forEach(({ message }) => hasArrived(message));
  const unsent = own
    .filter((each) => !isAnswered(each) && !hasArrived(each.message))
    .flatMap(({ message, next }) => (next ? [message, next] : [message]));
  // The last question may have arrived though its reply never will: the error stays below it.
  const isWithoutReply = !unsent.length && messages.at(-1)?.role === AIMessageRole.USER && isFailure(before.at(-1));
  return { ...session, messages: [...messages, ...(isWithoutReply ? before.slice(-1) : unsent)] };
}

/**
 * Adds the reply to a message, the result of an action, or an error. If the conversation was loaded meanwhile, it may
 * hold that reply already, after the person's last message. An error is left out once there is any reply.
 */
export function withOutcome(messages: readonly AIMessage[], outcome: AIMessage): AIMessage[] {
  const isAsked = ({ role }: AIMessage, at: number) => role === AIMessageRole.USER && !isFailure(messages[at + 1]);
  const isThere = messages
    .slice(messages.map(isAsked).lastIndexOf(true) + 1)
    .some(
      ({ role, content }) => role === AIMessageRole.ASSISTANT && (isFailure(outcome) || content === outcome.content),
    );
  return isThere ? [...messages] : [...messages, outcome];
}
