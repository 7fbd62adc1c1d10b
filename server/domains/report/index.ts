/*
 * Serves the requests about reports: listing, counting unread ones, making, reading, answering,
 * moving and linking them. A request for a single report first goes through `find`, which refuses
 * people who may not read it, and then through the checks of its route. Changes to existing
 * reports are left to `handling`, which also tells those concerned. Answers are built anew for the
 * person who asks, since a linked topic may be shown to one reader and not to another.
 */
import { ReportCategory, ReportStatus } from '@/api/enums';
import {
  ADMINISTRATION,
  domain,
  fail,
  flag,
  fullName,
  mediaIn,
  need,
  newMessage,
  oneOf,
  only,
  onlyRole,
  optional,
  personIn,
  STAFF,
  text,
  type Me,
} from '../../domain';
import { mayReadTopic, topicTable } from '../topics/records';
import { createHandling } from './handling';
import { isOpen, mayRead, reportsFor, reportsWithNews, reportTable, type StoredReport } from './records';

export { createHandling } from './handling';
export { isOpen, mayRead, reportsFor, reportsOfTopic, reportsWithNews, reportTable } from './records';

/** By hand, a report can only be moved to the next status. */
const ORDER = Object.values(ReportStatus);

export const report = domain((tools) => {
  const { store, clock, embed, notify, tellChange } = tools;
  const reports = store.table(reportTable);
  const topics = store.table(topicTable);
  const handling = createHandling(tools);

  /** The person, or null once their account is deleted. */
  const personOf = ({ propertyId }: Pick<StoredReport, 'propertyId'>, id?: string | null) =>
    store.people.get(id) ? personIn(store, propertyId, id) : null;

  // Takes `seenBy`, `messages` and `takenBy` out of the answer; callers add the messages in their
  // own form. A topic that the user may not read, or that isn't found, stays a bare id, so its
  // title and status don't get out.
  const frame = ({ seenBy, messages, takenBy, linkedTopicId, ...each }: StoredReport, user: Me) => {
    const topic = topics.get(linkedTopicId);
    const { _id, title, status } = topic ?? {};
    return {
      ...embed(each, 'unitId'),
      reporterId: personOf(each, each.reporterId),
      linkedTopicId: topic && mayReadTopic(topic, user) ? { _id, title, status } : linkedTopicId,
    };
  };
  const thread = (report: StoredReport) =>
    report.messages.map(({ taker, content, ...each }) => {
      // The name is put in front when the thread is read, not when the message is stored: 'tomó el
      // caso.' becomes 'Efraín Batista tomó el caso.' If nobody is found, the text stands without
      // a name.
      const person = store.people.named(taker);
      return {
        ...each,
        content: person ? `${fullName(person)} ${content}` : content,
        senderId: personOf(report, each.senderId),
      };
    });
  const show = (each: StoredReport, user: Me) => ({ report: { ...frame(each, user), messages: thread(each) } });
  /** Lists tell how many messages there are, not what they say. */
  const row = (user: Me) => (each: StoredReport) => ({
    ...frame(each, user),
    messages: each.messages.map(({ _id, sentAt }) => ({ _id, sentAt })),
  });

  const hasStatus = (wanted?: string) => {
    // ACTIVE isn't a status of its own: it stands for ABIERTO and EN_PROCESO together. Without a
    // wanted status every report passes.
    const status = optional(wanted, oneOf, ['ACTIVE', ...ORDER], 'estado');
    return (each: StoredReport) => !status || (status === 'ACTIVE' ? isOpen(each) : each.status === status);
  };
  const find = (id: string, user: Me) => {
    const found = reports.need(id, user, 'Este reporte ya no está disponible.');
    // Staff may read any report found here, others only those they made.
    need(mayRead(found, user), 'Este reporte es de otra persona.');
    return found;
  };
  /** Finds a report and marks it as seen. */
  const open = (id: string, user: Me) => {
    const found = find(id, user);
    // Only the first look after a change alters anything, so reading the same report again doesn't
    // call `tellChange`.
    if (!found.seenBy.includes(user._id)) {
      found.seenBy.push(user._id);
      tellChange();
    }
    return found;
  };

  return {
    'GET /reports/all': only(STAFF, ({ user, query }) => {
      const category = optional(query.category, oneOf, ReportCategory, 'categoría');
      return {
        reports: reportsFor(store, user)
          .filter(hasStatus(query.status))
          .filter((each) => (!category || each.category === category) && (!flag(query.isUrgent) || each.isUrgent))
          .map(row(user)),
      };
    }),
    'GET /reports/my-reports': ({ user, query }) => ({
      reports: reportsFor(store, user)
        .filter((each) => each.reporterId === user._id)
        .filter(hasStatus(query.status))
        .map(row(user)),
    }),
    'GET /reports/unread-count': ({ user }) => {
      const news = reportsWithNews(store, user);
      // The list is sorted by when reports were made, so the first is the newest report with news,
      // not the one with the newest message. With no news the id is undefined.
      return { count: news.length, latestReportId: news[0]?._id };
    },

    'POST /reports': onlyRole(['OWNER', 'RESIDENT', 'BOARD'], (call) => {
      const { user, body } = call;
      const fields = {
        category: oneOf(body.category, ReportCategory, 'categoría'),
        description: text(body.description, 'descripción', 2000),
        isUrgent: flag(body.isUrgent),
      };
      // The reporter starts out in `seenBy`, so that their own report isn't news to them, while it
      // is to staff.
      const made = reports.add({
        ...fields,
        media: mediaIn(call),
        status: 'ABIERTO',
        reporterId: user._id,
        unitId: user.unitId,
        propertyId: user.propertyId,
        messages: [],
        seenBy: [user._id],
      });
      notify(
        // Guards are only notified of urgent ones, and find the others in their list.
        { property: user.propertyId, roles: fields.isUrgent ? ['ADMIN', 'SECURITY'] : ['ADMIN'] },
        {
          type: fields.isUrgent ? 'REPORT_URGENT' : 'REPORT_CREATED',
          title: fields.isUrgent ? 'Reporte urgente' : 'Nuevo reporte',
          message: fields.description,
          data: { reportId: made._id },
          preference: 'reports',
        },
        { except: user._id },
      );
      return show(made, user);
    }),

    'GET /reports/:id': ({ user, params }) => show(open(params.id, user), user),
    'GET /reports/:id/messages': ({ user, params }) => ({ messages: thread(open(params.id, user)) }),

    'POST /reports/:id/messages': (call) => {
      const { user, params } = call;
      // `find` is enough here: `handling.write` makes the writer the only one who has seen the
      // report.
      const found = find(params.id, user);
      // A report that is RESUELTO still takes messages; only CERRADO ends the thread.
      if (found.status === 'CERRADO') fail(409, 'Este reporte está cerrado.', 'CLOSED');
      handling.write(found, newMessage(call, clock), user);
      return show(found, user);
    },

    'PATCH /reports/:id/status': only(STAFF, ({ user, params, body }) => {
      const found = find(params.id, user);
      const status = oneOf(body.status, ReportStatus, 'estado');
      const note = optional(body.note, text, 'nota', 1000);
      const isTheirs = found.takenBy === user._id;
      // A repeated request is answered as if it had worked, without a second message. Asking for
      // EN_PROCESO when somebody else has the case isn't a repeat and goes on to the checks below.
      if (status === found.status && (status !== 'EN_PROCESO' || isTheirs)) return show(found, user);
      // Comes before the check of who took the case, so a linked report is refused as LINKED
      // whoever had taken it.
      if (found.linkedTopicId) fail(409, 'El estado de este reporte sigue al de su tema.', 'LINKED');
      // The refusal with a name needs a taker who still has an account and a place in this
      // building.
      const isHere = !isTheirs && store.placeIn(found.propertyId, found.takenBy);
      const other = isHere && store.people.get(found.takenBy);
      if (status === 'EN_PROCESO' && other) fail(409, `${fullName(other)} ya tomó este caso.`, 'TAKEN');
      // ABIERTO is at 0, so only EN_PROCESO at 1 may follow; RESUELTO at 2 is refused. Going back
      // is refused too, and nothing comes after CERRADO.
      if (ORDER.indexOf(status) !== ORDER.indexOf(found.status) + 1) {
        fail(409, 'El reporte ya cambió de estado.', 'MOVED_ON');
      }
      handling.take(found, status, user, note);
      return show(found, user);
    }),

    'PATCH /reports/:id/topic': only(ADMINISTRATION, ({ user, params, body }) => {
      const found = find(params.id, user);
      // Only an explicit null unlinks. A body without `topicId` is handled as a topic's id and not
      // as a wish to unlink.
      const topic = body.topicId === null ? null : topics.need(text(body.topicId, 'tema'), user);
      handling.link(found, topic, user);
      return show(found, user);
    }),
  };
});
