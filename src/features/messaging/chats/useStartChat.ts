import { intercomAPI, type Contact, type Conversation, type Message } from '@/api/intercom';
import { idOf, roleOf } from '@/api/refs';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { useAuth } from '@/session/session';
import { getOtherParticipant, isAdministrator } from './people';

interface Start {
  /** A person's id; "ADMIN" for the whole administration. */
  to: string;
  recipientId: string;
  subject?: string;
  content?: string;
}

/** A first message, and the conversation that it stands in. */
type Started = Pick<Message, '_id' | 'content' | 'sentAt'> & { to: string; chatId: string };

/** Starts a conversation and gives back its id. After a lost answer, the first message doesn't arrive twice. */
export function useStartChat() {
  const { user } = useAuth();
  const isAdmin = isAdministrator(roleOf(user));

  const ownIn = (chat: Conversation): Started[] => {
    const to = chat.sharedWithRole && !isAdmin ? 'ADMIN' : idOf(getOtherParticipant(chat, user?._id));
    return (chat.messages ?? [])
      .filter(({ senderId }) => idOf(senderId) === user?._id)
      .map(({ _id, content, sentAt }) => ({ _id, content, sentAt, to, chatId: chat._id }));
  };
  const start = async ({ recipientId, subject, content }: Start) =>
    (await intercomAPI.startChat({ recipientId, subject, initialMessage: content })).chat;

  const sendFirst = useSendOnce({
    kind: 'first message',
    send: start,
    recordIn: (chat) => ownIn(chat).at(-1) ?? { _id: chat._id, sentAt: '', to: '', chatId: chat._id },
    list: async (since) => {
      const { chats = [] } = await intercomAPI.getActiveChats();
      const changed = chats.filter(({ lastMessageAt = '' }) => Date.parse(lastMessageAt) >= since);
      const whole = await Promise.all(changed.map(({ _id }) => intercomAPI.getChatById(_id)));
      return whole.flatMap(({ chat }) => ownIn(chat));
    },
    isSame: (message, sent) => message.to === sent.to && message.content === sent.content,
    madeAt: ({ sentAt }) => sentAt,
    nameOf: ({ content = '' }) => content,
  });

  return async (recipient: Contact, texts: Pick<Start, 'subject' | 'content'>): Promise<string | undefined> => {
    const to = isAdministrator(recipient.role) && !isAdmin ? 'ADMIN' : recipient._id;
    const fields = { to, recipientId: recipient._id, ...texts };
    // Without a message there is nothing that could arrive twice: two people have one conversation.
    return texts.content ? (await sendFirst(fields))?.chatId : (await start(fields))._id;
  };
}
