/*
 * Stores the chats between people of a building and counts what a person has yet to read.
 * unreadMessages goes from the building's chats to those that the person takes part in, then to
 * their messages; the route only gives the number.
 */
import { domain, HOUR, MINUTE, table, type Me, type Person, type Store } from '../domain';

export interface StoredChat {
  _id: string;
  propertyId: string;
  participants: string[];
  createdAt?: string;
  /**
   * Reading is noted by message and person, in readBy.
   */
  messages: { senderId: string; content: string; sentAt: string; readBy: string[] }[];
}

export const chatTable = table<StoredChat>(({ building, people, clock }) => {
  const { resident, owner, guard, admin, board } = people;
  // The texts follow a minute apart: with 6 hours and two texts, the second was sent 5 hours and
  // 59 minutes ago. The sender counts as a reader from the start, so own messages are never
  // unread.
  const chat = (from: Person, to: Person, hours: number, ...texts: string[]) => ({
    propertyId: building._id,
    participants: [from._id, to._id],
    createdAt: clock.iso(-hours * HOUR),
    messages: texts.map((content, at) => ({
      senderId: from._id,
      content,
      sentAt: clock.iso(-hours * HOUR + at * MINUTE),
      readBy: [from._id],
    })),
  });
  return [
    chat(guard, resident, 1, 'Buenas, llegó un repartidor con un pedido para usted.'),
    chat(resident, guard, 6, 'Hoy espero a dos personas en la cancha.', 'Vienen a pie.'),
    chat(owner, admin, 4, '¿Ya está el recibo de este mes?'),
    chat(admin, board, 20, 'Les dejé el informe de la bomba de agua.'),
  ];
});

/** What others wrote to this person and they have yet to read. */
export const unreadMessages = (store: Store, user: Me) =>
  store
    .table(chatTable)
    .of(user.propertyId)
    .filter((chat) => chat.participants.includes(user._id))
    .flatMap((chat) => chat.messages.filter((each) => !each.readBy.includes(user._id)));

/**
 * Counts messages, not chats.
 */
export const intercom = domain(({ store }) => ({
  'GET /intercom/unread-count': ({ user }) => ({ count: unreadMessages(store, user).length }),
}));
