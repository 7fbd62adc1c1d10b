/*
 * Serves the discussions of a building: topics with their messages, reactions, updates and polls.
 * A request for one topic first goes through `find`, which checks that the user may read it, then
 * changes the stored topic in place, emits an event to its readers and answers with a view made
 * for that user. Reading has effects too, since opening a topic records read receipts and tells
 * the authors. Some steps also notify people, and topics made from a report keep it linked through
 * `handling`.
 */
import { TOPIC_CATEGORIES } from '@/api/enums';
import {
  domain,
  fail,
  isAdministration,
  list,
  MANAGERS,
  mediaIn,
  need,
  needDistinct,
  newId,
  newMessage,
  oneOf,
  only,
  optional,
  text,
  type Me,
} from '../../domain';
import { noticeTable } from '../../notices';
import { createHandling, reportTable } from '../report';
import {
  mayReadTopic,
  readersOf,
  topicsFor,
  topicTable,
  unreadIn,
  type StoredTopic,
  type StoredTopicMessage,
  type StoredVote,
} from './records';
import { topicView } from './view';

export { topicsWithNews, topicTable } from './records';

const AUDIENCES = ['PUBLIC', 'BOARD'] as const;
const STATUSES = ['ABIERTO', 'EN_PROCESO', 'CERRADO'] as const;

export const topics = domain((tools) => {
  const { store, clock, emit, embed, notify, tellChange, uploads } = tools;
  const topics = store.table(topicTable);
  const notices = store.table(noticeTable);
  const reports = store.table(reportTable);
  // Connects topics with reports: used when a topic is created from one and whenever a topic's
  // status changes.
  const handling = createHandling(tools);

  const { showMessage, showVote, frame, thread, show } = topicView(tools);

  // The door to every route with a topic id. It refuses users who may not read the topic, so the
  // routes check only what goes beyond reading.
  const find = (id: string, user: Me) => {
    const topic = topics.need(id, user, 'Este tema ya no está disponible.');
    need(mayReadTopic(topic, user), 'Este tema es solo para la Junta Directiva y la Administración.');
    return topic;
  };
  // Looks only among the polls of the given topic, so the id of a poll in another topic ends in a
  // 404 even if that poll exists.
  const findVote = (topic: StoredTopic, id: string) =>
    topic.votes.find(({ _id }) => _id === id) ?? fail(404, 'Esta votación ya no está disponible.', 'NOT_FOUND');

  /** Marks a topic's messages as read, and tells each author which of theirs were. */
  const markAsRead = (topic: StoredTopic, user: Me) => {
    // One time for the whole call, so the stored receipts and the events agree.
    const at = clock.iso();
    const byAuthor = new Map<string, string[]>();
    // With nothing unread, the loop doesn't run and nobody is told anything, so opening a topic
    // again is silent.
    for (const { _id, senderId, readBy } of unreadIn(topic, user)) {
      readBy.push({ userId: user._id, at });
      tellChange();
      byAuthor.set(senderId, [...(byAuthor.get(senderId) ?? []), _id]);
    }
    // Sends one event per author rather than one per message: three unread messages, two of them
    // by the same person, make two events. Setting `user` to the author narrows the topic's
    // readers to that person.
    for (const [author, messageIds] of byAuthor) {
      const payload = { topicId: topic._id, messageIds, reader: user._id, at };
      emit({ ...readersOf(topic), user: author }, 'topicMessagesRead', embed(payload, 'reader'));
    }
  };

  // The caller supplies everything but reactions and receipts, which start empty. The message is
  // stored before the event goes out, and it is shown there without any particular viewer.
  const write = (topic: StoredTopic, fields: Omit<StoredTopicMessage, 'reactions' | 'readBy'>) => {
    const message: StoredTopicMessage = { ...fields, reactions: [], readBy: [] };
    topic.messages.push(message);
    emit(readersOf(topic), 'topicNewMessage', { topicId: topic._id, message: showMessage(message) });
  };

  const addUpdate = (topic: StoredTopic, content: string) => {
    const update = { _id: newId(), text: content, createdAt: clock.iso() };
    topic.updates.push(update);
    emit(readersOf(topic), 'topicUpdated', { topicId: topic._id, update });
  };

  /** Notifies whoever has written in a topic, unless they still have an unread notice about it. */
  const tellParticipants = (topic: StoredTopic, message: string, user: Me) => {
    const topicId = topic._id;
    // Any unread notice about this topic holds back another, whatever its type. Ten messages in a
    // row therefore leave one notice, until the person reads it.
    const isTold = (userId: string) =>
      notices.find((each) => each.userId === userId && each.data?.topicId === topicId && !each.isRead);
    // The set starts with the topic's creator, who may not have written any message, and lists
    // each author once however often they wrote.
    const others = new Set([topic.createdBy, ...topic.messages.map(({ senderId }) => senderId)]);
    notify(
      { ...readersOf(topic), user: [...others].filter((id) => !isTold(id)) },
      { type: 'TOPIC_MESSAGE', title: topic.title, message, data: { topicId }, preference: 'messages' },
      { except: user._id },
    );
  };

  return {
    'GET /topics': ({ user, query }) => {
      // Checks against a made-up public topic, so someone who can't read even those is refused
      // instead of getting an empty list.
      need(mayReadTopic({ audience: 'PUBLIC' }, user));
      const audience = optional(query.audience, oneOf, AUDIENCES, 'audiencia');
      const status = optional(query.status, oneOf, STATUSES, 'estado');
      return {
        topics: topicsFor(store, user)
          .filter((each) => (!audience || each.audience === audience) && (!status || each.status === status))
          .map((each) => frame(each, user)),
      };
    },
    /** Counts the board's topics for its members and the public ones for all others, as the app shows them. */
    'GET /topics/unread-count': ({ user }) => ({
      count: topicsFor(store, user)
        .filter((each) => each.audience === (user.is('BOARD') ? 'BOARD' : 'PUBLIC'))
        .reduce((sum, each) => sum + unreadIn(each, user).length, 0),
    }),

    'POST /topics': only(MANAGERS, (call) => {
      const { user, body } = call;
      // Without an audience the topic goes to the board, so leaving the field out never publishes
      // it to the whole building.
      const fields = {
        title: text(body.title, 'título', Infinity),
        description: text(body.description, 'descripción', Infinity),
        audience: optional(body.audience, oneOf, AUDIENCES, 'audiencia') ?? 'BOARD',
        category: optional(body.category, oneOf, TOPIC_CATEGORIES, 'categoría') ?? 'GENERAL',
      };
      const source = optional(body.sourceReportId, text, 'reporte');
      const report = source && reports.need(source, user, 'Este reporte ya no está disponible.');
      // Managers may open topics, but making one from a report takes the administration. Without a
      // report this check passes.
      need(!report || isAdministration(user));
      // A report leads to one topic at most, so a second attempt is refused before anything is
      // stored.
      if (report && report.linkedTopicId) fail(409, 'Este reporte ya tiene un tema.', 'LINKED');
      const media = mediaIn(call, ['image', 'pdf', 'word', 'sheet']);

      // Added only after all the checks above, so a refused request leaves no half-made topic
      // behind.
      const topic = topics.add({
        ...fields,
        media,
        status: 'ABIERTO',
        propertyId: user.propertyId,
        createdBy: user._id,
        updates: [],
        messages: [],
        votes: [],
      });
      // Needs the stored topic, so it can't come any earlier.
      if (report) handling.link(report, topic, user);
      notify(
        readersOf(topic),
        {
          type: 'TOPIC_CREATED',
          title: topic.audience === 'BOARD' ? 'Nuevo tema de la junta' : 'Nuevo tema del edificio',
          message: topic.title,
          data: { topicId: topic._id },
          preference: 'messages',
        },
        { except: user._id },
      );
      return show(topic, user);
    }),

    'GET /topics/:id': ({ user, params }) => {
      const topic = find(params.id, user);
      const shown = show(topic, user); // before `markAsRead`, so that `unreadCount` still counts the new messages
      markAsRead(topic, user);
      return shown;
    },
    'GET /topics/:id/messages': ({ user, params }) => {
      const topic = find(params.id, user);
      // Here the messages are marked first, unlike in the route above, so the thread already
      // includes the user's own receipts.
      markAsRead(topic, user);
      return thread(topic, user);
    },

    'POST /topics/:id/messages': (call) => {
      const { user, params } = call;
      const topic = find(params.id, user);
      if (topic.status === 'CERRADO') fail(409, 'Este tema está cerrado.', 'CLOSED');
      // Built from the request before anything changes, so a message that is refused here marks
      // nothing as read.
      const message = newMessage(call, clock);
      markAsRead(topic, user); // the response contains the whole thread
      write(topic, message);
      // Comes after `write`, so the user is already among the participants; `except` keeps them
      // from being notified of their own message.
      tellParticipants(topic, `${user.name} escribió en el tema.`, user);
      return show(topic, user);
    },
    'POST /topics/:id/messages/:messageId/reaction': ({ user, params, body }) => {
      const topic = find(params.id, user);
      // `null` takes the reaction back. Other values have to be one of the two.
      const value = body.value === null ? null : oneOf(body.value, ['UP', 'DOWN'], 'reacción');
      const message =
        topic.messages.find(({ _id }) => _id === params.messageId) ??
        fail(404, 'Este mensaje ya no está disponible.', 'NOT_FOUND');
      // Removing the user's earlier reaction first leaves each person with one at most: UP
      // followed by DOWN ends as DOWN alone, and `null` ends with none.
      message.reactions = message.reactions.filter(({ userId }) => userId !== user._id);
      if (value) message.reactions.push({ userId: user._id, value, at: clock.iso() });
      const { _id: messageId, reactions } = showMessage(message);
      emit(readersOf(topic), 'topicMessageReaction', { topicId: topic._id, messageId, reactions });
      return { reactions };
    },
    'DELETE /topics/:id/messages/:messageId': ({ user, params }) => {
      const topic = find(params.id, user);
      const message = topic.messages.find(({ _id }) => _id === params.messageId);
      // Deleting a message that is already gone succeeds quietly, so a repeated request does no
      // harm.
      if (!message) return;
      // Messages with a `kind` stand for a poll and can't be deleted even by their author, or the
      // poll would lose its place in the thread.
      need(message.senderId === user._id && !message.kind, 'Solo puedes eliminar tus propios mensajes.');
      topic.messages = topic.messages.filter((each) => each !== message);
      // The message's files go with it, since nothing in the thread points to them any more.
      uploads.remove(...message.media.map(({ url }) => url));
      emit(readersOf(topic), 'topicMessageDeleted', { topicId: topic._id, messageId: message._id });
    },

    'PATCH /topics/:id/status': only(MANAGERS, ({ user, params, body }) => {
      const topic = find(params.id, user);
      const status = oneOf(body.status, STATUSES, 'estado');
      const note = optional(body.note, text, 'nota', Infinity);
      // Asking for the status that the topic already has changes nothing, and a note sent along
      // isn't stored either.
      if (status !== topic.status) {
        // Asked from a page that was loaded before somebody else changed the status.
        if (topic.status === 'CERRADO' && status === 'EN_PROCESO') fail(409, 'Este tema está cerrado.', 'CLOSED');
        if (topic.status === 'EN_PROCESO' && status === 'ABIERTO') {
          fail(409, 'Este tema ya está en proceso.', 'MOVED_ON');
        }
        // Set before `handling.follow`, which receives the topic with its new status.
        topic.status = status;
        if (note) addUpdate(topic, note);
        handling.follow(topic, user);
      }
      return show(topic, user);
    }),
    'PATCH /topics/:id/category': only(MANAGERS, ({ user, params, body }) => {
      const topic = find(params.id, user);
      topic.category = oneOf(body.category, TOPIC_CATEGORIES, 'categoría');
      return show(topic, user);
    }),
    'POST /topics/:id/updates': only(MANAGERS, ({ user, params, body }) => {
      const topic = find(params.id, user);
      addUpdate(topic, text(body.text, 'novedad', Infinity));
      return show(topic, user);
    }),

    'POST /topics/:id/votes': only(MANAGERS, ({ user, params, body }) => {
      const topic = find(params.id, user);
      if (topic.status === 'CERRADO') fail(409, 'Este tema está cerrado.', 'CLOSED');
      const question = text(body.question, 'pregunta', Infinity);
      const options = list(body.options, text, 'opciones', 50);
      if (options.length < 2) fail(400, 'Agrega al menos 2 opciones.', 'INVALID');
      // Voters tell options apart by their label, so two equal ones are refused.
      needDistinct(options);
      const vote: StoredVote = {
        _id: newId(),
        question,
        status: 'OPEN',
        createdBy: user._id,
        options: options.map((label) => ({ _id: newId(), label })),
        ballots: [],
      };
      // The poll is stored and announced before its message, because the message refers to it by
      // id and would otherwise point to a poll that readers don't have yet.
      topic.votes.push(vote);
      emit(readersOf(topic), 'topicVoteCreated', { topicId: topic._id, vote: showVote(vote) });
      const sentAt = clock.iso();
      write(topic, {
        _id: newId(),
        senderId: user._id,
        content: question,
        media: [],
        sentAt,
        kind: 'VOTE',
        voteId: vote._id,
      });
      notify(
        readersOf(topic),
        {
          type: 'TOPIC_VOTE',
          title: `Votación: ${question}`,
          message: topic.title,
          data: { topicId: topic._id, focusVoteId: vote._id },
          preference: 'messages',
        },
        { except: user._id },
      );
      // The answer is shown for this user, while the event above carries the poll without a
      // viewer, as it goes to many people.
      return { vote: showVote(vote, user) };
    }),
    /** Each person has one vote, which they can change until the poll is closed, also in a closed topic. */
    'POST /topics/:id/votes/:voteId/vote': ({ user, params, body }) => {
      const topic = find(params.id, user);
      const vote = findVote(topic, params.voteId);
      if (vote.status === 'CLOSED') fail(409, 'La votación ya está cerrada.', 'CLOSED');
      // The id has to belong to this poll, so a ballot can't refer to an option of another one.
      const { _id: optionId } =
        vote.options.find(({ _id }) => _id === body.optionId) ?? fail(400, 'Elige una de las opciones.', 'INVALID');
      // Ballots are found by person, not by home, so two people from the same unit each have their
      // own.
      const ballot = vote.ballots.find(({ userId }) => userId === user._id);
      // A changed vote replaces the option in the existing ballot, so the number of ballots stays
      // the same and the unit remains the one from the first vote.
      if (ballot) ballot.optionId = optionId;
      else vote.ballots.push({ userId: user._id, unitId: user.unitId, optionId });
      emit(readersOf(topic), 'topicVoteUpdate', { topicId: topic._id, vote: showVote(vote) });
      return { vote: showVote(vote, user) };
    },
    'POST /topics/:id/votes/:voteId/close': ({ user, params }) => {
      const topic = find(params.id, user);
      const vote = findVote(topic, params.voteId);
      // Stricter than opening a poll: other managers can't close it, only the person who opened
      // it.
      need(vote.createdBy === user._id, 'Solo quien abrió la votación puede cerrarla.');
      // Closing twice is harmless: the second request gets the same answer, but readers aren't
      // told again.
      if (vote.status === 'OPEN') {
        vote.status = 'CLOSED';
        emit(readersOf(topic), 'topicVoteUpdate', { topicId: topic._id, vote: showVote(vote) });
      }
      return { vote: showVote(vote, user) };
    },
  };
});
