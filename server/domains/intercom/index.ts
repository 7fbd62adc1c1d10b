/*
 * Serves the chats of a building: between two people, or between one person and the whole
 * administration. A route first finds the chat and checks the user against the rules in
 * records.ts, which tell reading, taking part and being notified apart. New messages go through
 * one function that stores them, then sends a live event and a push notice to the other listeners.
 * Answers with a chat are shaped for the user who asks, so the unit and unread count can differ
 * between two readers of the same chat.
 */
import {
  anyText,
  domain,
  fail,
  flag,
  fullName,
  isAdministration,
  need,
  newest,
  newId,
  newMessage,
  optional,
  personIn,
  personRef,
  text,
  type Me,
  type Place,
} from '../../domain';
import {
  blockTable,
  chatsOf,
  chatTable,
  isStaff,
  listenersOf,
  mayRead,
  takesMessagesOf,
  takesPart,
  unreadIn,
  unreadMessages,
  type StoredChat,
  type StoredMessage,
} from './records';

export { chatTable, unreadMessages } from './records';

export const intercom = domain(({ store, clock, embed, emit, notify, push, tellChange }) => {
  const chats = store.table(chatTable);
  const blocks = store.table(blockTable);

  /** The unit that a chat is about; if its person has left it, the one where they live now. */
  const unitOf = ({ participants, propertyId, relatedUnitId }: StoredChat, user: Me) => {
    // Without a recorded unit, the user's own places are left out, so neighbors see each other's
    // unit. With one, everybody counts, and a person who moved from 5B to 1B is shown at 1B,
    // because no place matches 5B any more.
    const people = relatedUnitId ? participants : participants.filter((id) => id !== user._id);
    const places = people.flatMap(store.placesOf).filter((place) => place.propertyId === propertyId && place.unitId);
    return (places.find(({ unitId }) => unitId === relatedUnitId) ?? places[0])?.unitId;
  };
  const lastMessageAt = ({ messages }: StoredChat) => messages.at(-1)?.sentAt;

  // `messages` narrows just what is sent along: the unread count and the time of the last message
  // still come from the whole chat. `readBy` is held back, so clients learn of reading through
  // `readAt` alone.
  const show = (chat: StoredChat, user: Me, messages = chat.messages) => {
    const { _id, propertyId, subject, sharedWithRole, createdAt } = chat;
    const administration = sharedWithRole ? store.peopleOf(propertyId, ['ADMIN']).map((each) => each._id) : [];
    const told = listenersOf(store, chat);
    // Administrators who take messages come first: the app shows the first one's name.
    administration.sort((a, b) => Number(told.includes(b)) - Number(told.includes(a)));
    return {
      _id,
      subject,
      sharedWithRole,
      createdAt,
      lastMessageAt: lastMessageAt(chat),
      participants: [...new Set([...chat.participants, ...administration])].map((id) =>
        personIn(store, propertyId, id),
      ),
      ...embed({ relatedUnitId: unitOf(chat, user) }, 'relatedUnitId'),
      unreadCount: unreadIn(store, chat, user).length,
      messages: messages.map(({ readBy, ...each }) => ({
        ...each,
        senderId: personIn(store, propertyId, each.senderId),
      })),
    };
  };

  const isBlocked = (one: string, other: string) =>
    blocks.find(
      ({ userId, blockedId }) => (userId === one && blockedId === other) || (userId === other && blockedId === one),
    );

  /** 409 if the recipient has left the building or is switched off. The operator needs no place in it. */
  const needReader = (id: unknown, { propertyId }: Me) => {
    // Anyone with a place in the building passes, even if the user may not write to them; callers
    // check that themselves. An unknown id ends as RECIPIENT_GONE.
    const person = store.people.get(id);
    if (person?.role === 'SUPER_ADMIN' || store.placeIn(propertyId, person?._id)) return;
    const isOff = store.places.of(propertyId).some(({ userId, status }) => userId === id && status === 'INACTIVE');
    if (isOff) fail(409, 'La cuenta de esta persona está desactivada: no leería tu mensaje.', 'RECIPIENT_OFF');
    fail(409, 'Esta persona ya no está en el edificio: no leería tu mensaje.', 'RECIPIENT_GONE');
  };

  /** The people that somebody may write to. Blocking has no effect between residents and the administration. */
  const contactsOf = (user: Me) =>
    store.peopleOf(user.propertyId).flatMap((person) => {
      const place = store.placeIn(user.propertyId, person._id);
      if (!place || person._id === user._id) return [];
      const isAdmin = isAdministration(place);
      if (isAdmin && !takesMessagesOf(user, place)) return [];
      // A block counts only if neither of the two is an administrator, and it hides both from each
      // other, whoever made it.
      return isAdmin || isAdministration(user) || !isBlocked(user._id, person._id) ? [{ person, place }] : [];
    });

  // Stricter than `mayRead`: an administrator who may look into a reported chat between two
  // residents still can't write in it or report it.
  const own = (id: unknown, user: Me) => {
    const chat = chats.need(id, user, 'Esta conversación ya no está disponible.');
    need(takesPart(chat, user), 'No participas en esta conversación.');
    return chat;
  };

  const markAsRead = (chat: StoredChat, { _id: reader }: Me) => {
    const { participants, sharedWithRole } = chat;
    // A shared chat has two sides, its participant and the administration. If one administrator
    // reads a colleague's message, neither is a participant, so `readAt` stays empty; if the
    // resident reads it, the sides differ. In a chat of two, anybody but the reader is the other
    // side.
    const isOtherSide = (sender: string) =>
      sharedWithRole ? participants.includes(sender) !== participants.includes(reader) : sender !== reader;
    for (const message of chat.messages.filter((each) => !each.readBy.includes(reader))) {
      message.readBy.push(reader);
      tellChange();
      // Keeps the first time of reading when a second administrator opens the message later.
      if (isOtherSide(message.senderId)) message.readAt ??= clock.iso();
    }
  };

  const write = (chat: StoredChat, user: Me, message: Omit<StoredMessage, 'readBy'>) => {
    chat.messages.push({ ...message, readBy: [user._id] });
    // In a shared chat this includes the writer's colleagues, so administrators see each other's
    // answers arrive.
    const others = listenersOf(store, chat).filter((id) => id !== user._id);
    const { _id: chatId, propertyId } = chat;
    // Sends the message as it was passed in, without the `readBy` added to the stored copy.
    emit({ user: others, property: propertyId }, 'newMessage', { chatId, message });
    push(
      { user: others, property: propertyId },
      {
        type: 'INTERCOM_MESSAGE',
        title: user.name,
        message: message.content || 'Te envió un archivo.',
        data: { chatId },
        preference: 'messages',
      },
    );
  };

  return {
    'GET /intercom/unread-count': ({ user }) => ({ count: unreadMessages(store, user).length }),

    'GET /intercom/contacts': ({ user }) => {
      const rank = (place: Place) => (isAdministration(place) ? 0 : place.role === 'SECURITY' ? 1 : 2);
      return {
        contacts: contactsOf(user)
          .sort((a, b) => rank(a.place) - rank(b.place) || fullName(a.person).localeCompare(fullName(b.person), 'es'))
          .map(({ person, place }) => ({
            ...personRef(person),
            role: place.role,
            ...embed({ unitId: place.unitId }, 'unitId'),
          })),
      };
    },

    'GET /intercom/chats': ({ user }) => {
      // A chat may be opened without a first message; it is then sorted by its creation.
      const rows = chatsOf(store, user).map((chat) => ({ chat, at: lastMessageAt(chat) ?? chat.createdAt }));
      return { chats: newest(rows, 'at').map(({ chat }) => show(chat, user, chat.messages.slice(-1))) };
    },

    /** Sends no live event when it marks messages as read: open chats would load again and mark them, in a loop. */
    'GET /intercom/chats/:id': ({ user, params, query }) => {
      const chat = chats.need(params.id, user, 'Esta conversación ya no está disponible.');
      need(mayRead(chat, user), 'No participas en esta conversación.');
      // Has to run before `show`, so the answer already carries the new marks and count. An
      // administrator reviewing a reported chat leaves no marks.
      if (flag(query.markAsRead) && takesPart(chat, user)) markAsRead(chat, user);
      return { chat: show(chat, user) };
    },

    /** Two people share one open chat, and so do a person and the administration: starting another continues it. */
    'POST /intercom/chats': ({ user, body }) => {
      const contact = contactsOf(user).find(({ person }) => person._id === body.recipientId);
      // Explains with a 409 why somebody can't be reached. Whoever is in the building but no
      // contact, as after a block, falls through to the 403 below.
      if (!contact) needReader(body.recipientId, user);
      const { place } = contact ?? fail(403, 'No puedes escribirle a esta persona.', 'NO_CONTACT');
      const subject = optional(body.subject, text, 'asunto', 120);
      const content = anyText(body.initialMessage, 'mensaje');

      // Shared if exactly one of the two is an administrator; two administrators get a private
      // chat. Only the other person is then stored as a participant, so writing to any
      // administrator leads to the same chat.
      const isShared = isAdministration(user) !== isAdministration(place);
      const both = [user._id, place.userId];
      const participants = isShared ? [isAdministration(user) ? place.userId : user._id] : both;
      // Comparing the kind of chat matters: a shared chat's single participant would also be found
      // in that person's chats with guards or neighbors. `chatsOf` skips closed chats, so after
      // closing a new one begins.
      const isSame = (chat: StoredChat) =>
        !!chat.sharedWithRole === isShared && participants.every((id) => chat.participants.includes(id));
      // The unit is that of the person dealing with the staff, whoever writes first. Between
      // neighbors it stays empty, which makes `unitOf` show the other's.
      const unitId = isStaff(user) ? place.unitId : isStaff(place) ? user.unitId : undefined;
      const chat =
        chatsOf(store, user).find(isSame) ??
        chats.add({
          propertyId: user.propertyId,
          participants,
          sharedWithRole: isShared ? 'ADMIN' : undefined,
          reportedBy: [],
          messages: [],
        });
      chats.change(chat, { subject, relatedUnitId: unitId });
      if (content) write(chat, user, { _id: newId(), senderId: user._id, content, media: [], sentAt: clock.iso() });
      return { chat: show(chat, user) };
    },

    'POST /intercom/chats/:id/messages': (call) => {
      const { user, params } = call;
      const chat = own(params.id, user);
      if (chat.closedAt) fail(409, 'Esta conversación está cerrada. Inicia una nueva para escribir.', 'CLOSED');
      const { participants } = chat;
      // `other` is missing in a shared chat, so blocks don't apply there.
      const [one, other] = participants;
      if (other && isBlocked(one, other)) {
        fail(403, 'No se pueden enviar mensajes en esta conversación: uno de los dos bloqueó al otro.', 'BLOCKED');
      }
      // Empty when a person writes to the administration, which has no single recipient to check.
      const to = participants.find((id) => id !== user._id);
      if (to) needReader(to, user);
      write(chat, user, newMessage(call, clock));
      return { chat: show(chat, user) };
    },

    'PATCH /intercom/chats/:id/close': ({ user, params }) => {
      // `mayRead` is enough here, so the administration can close a chat that was reported to it.
      // Closing holds for everybody in it.
      const chat = chats.need(params.id, user, 'Esta conversación ya no está disponible.');
      need(mayRead(chat, user), 'No participas en esta conversación.');
      chat.closedAt ??= clock.iso();
    },

    'POST /intercom/report': ({ user, body }) => {
      const chat = own(body.chatId, user);
      if (chat.reportedBy.includes(user._id)) return;
      // From now on `mayRead` lets the administration in. The check above makes a repeated report
      // by the same person silent.
      chat.reportedBy.push(user._id);
      notify(
        { property: chat.propertyId, roles: ['ADMIN'] },
        {
          type: 'INTERCOM_REPORT',
          title: 'Conversación reportada',
          message: `${user.name} pide revisar una conversación por contenido inapropiado.`,
          data: { chatId: chat._id },
        },
        { except: user._id },
      );
    },

    'POST /intercom/block/:userId': ({ user, params }) => {
      const place = store.placeIn(user.propertyId, params.userId);
      if (!place || place.userId === user._id) fail(404, 'Esa persona no está en tu edificio.', 'NOT_FOUND');
      need(!isStaff(place), 'No se puede bloquear al personal del edificio.');
      need(!isAdministration(user), 'La administración atiende a todos: no puede bloquear a nadie.');
      const block = { userId: user._id, blockedId: place.userId };
      // Blocking twice adds no second row. A block in the opposite direction is a row of its own.
      if (!blocks.find((each) => each.userId === block.userId && each.blockedId === block.blockedId)) blocks.add(block);
    },
  };
});
