import { intercomAPI, type Contact, type Conversation, type Message } from '@/api/intercom';
import { fullNameOf, idOf, roleOf } from '@/api/refs';
import { text } from '@/i18n/text';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { useAuth } from '@/session/session';
import { getOtherParticipant, isAdministrator, isOfOthers } from './people';

interface Start {
  /** A person's id; "ADMIN" for the whole administration. */
  to: string;
  recipientId: string;
  subject?: string;
  content?: string;
}

/** A first message, with the conversation that it belongs to. */
type Started = Pick<Message, '_id' | 'content' | 'sentAt'> & { to: string; whom: string; chatId: string };

/** A conversation keeps its first subject. A later one is written above the message that it came with. */
const withSubject = ({ subject, content }: Pick<Start, 'subject' | 'content'>) =>
  [subject && text('intercom:chat.subject', { subject }), content].filter(Boolean).join('\n');

/** Starts a conversation and gives back its id. After a lost answer, the first message doesn't arrive twice. */
export function useStartChat() {
  const { user } = useAuth();
  const isAdmin = isAdministrator(roleOf(user));

  const whomIn = (chat: Conversation) =>
    chat.sharedWithRole && !isAdmin ? 'ADMIN' : idOf(getOtherParticipant(chat, user?._id));
  const ownIn = (chat: Conversation): Started[] => {
    const about = { to: whomIn(chat), whom: fullNameOf(getOtherParticipant(chat, user?._id)), chatId: chat._id };
    return (chat.messages ?? [])
      .filter(({ senderId }) => idOf(senderId) === user?._id)
      .map(({ _id, content, sentAt }) => ({ _id, content, sentAt, ...about }));
  };

  const hasBegun = async (to: string) => {
    const { chats = [] } = await intercomAPI.getActiveChats();
    return chats.some((chat) => whomIn(chat) === to && !isOfOthers(chat, user?._id) && !!chat.messages?.length);
  };
  const start = async ({ to, recipientId, subject, content }: Start) => {
    const fields =
      subject && (await hasBegun(to))
        ? { initialMessage: withSubject({ subject, content }) }
        : { subject, initialMessage: content };
    return (await intercomAPI.startChat({ recipientId, ...fields })).chat;
  };

  const sendFirst = useSendOnce({
    kind: 'first message',
    send: start,
    recordIn: (chat) => ownIn(chat).at(-1) ?? { _id: chat._id, sentAt: '', to: '', whom: '', chatId: chat._id },
    list: async (since) => {
      const { chats = [] } = await intercomAPI.getActiveChats();
      const changed = chats.filter(({ lastMessageAt = '' }) => Date.parse(lastMessageAt) >= since);
      const whole = await Promise.all(changed.map(({ _id }) => intercomAPI.getChatById(_id)));
      return whole.flatMap(({ chat }) => ownIn(chat));
    },
    isSame: ({ to, content }, sent) =>
      to === sent.to && !!content && [sent.content, withSubject(sent)].includes(content),
    madeAt: ({ sentAt }) => sentAt,
    nameOf: ({ whom, content }) => [whom, content].filter(Boolean).join(': '),
  });

  return async (recipient: Contact, texts: Pick<Start, 'subject' | 'content'>): Promise<string | undefined> => {
    const to = isAdministrator(recipient.role) && !isAdmin ? 'ADMIN' : recipient._id;
    const fields = { to, recipientId: recipient._id, ...texts };
    // Without a text there is nothing that could arrive twice: two people have one conversation.
    return texts.content || texts.subject ? (await sendFirst(fields))?.chatId : (await start(fields))._id;
  };
}
