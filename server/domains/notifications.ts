/*
 * Serves each person their notices, newest first, and marks them as read. Listing, counting and
 * marking all go through one selection: the person's own notices, for the current building or for
 * none, about records they may still read. The count therefore agrees with what the list can show.
 */
import { domain, instant, newest, optional, whole, type Me } from '../domain';
import { noticeTable, type StoredNotice } from '../notices';
import { expedienteTable, mayRead as mayReadExpediente } from './expediente/records';
import { mayRead as mayReadReport, reportTable } from './report';
import { mayReadTopic, topicTable } from './topics/records';

export const notifications = domain(({ store }) => {
  const notices = store.table(noticeTable);
  /** Hides notices about records that the person can no longer read, such as the board's topics after leaving it. */
  const mayKnow = ({ data }: StoredNotice, user: Me) => {
    // Access is judged on each request, not when the notice was made. A notice that refers to no
    // such record, or whose record isn't found, passes.
    const topic = store.table(topicTable).get(data?.topicId);
    const report = store.table(reportTable).get(data?.reportId);
    const expediente = store.table(expedienteTable).get(data?.expedienteId);
    return (
      (!topic || mayReadTopic(topic, user)) &&
      (!report || mayReadReport(report, user)) &&
      (!expediente || mayReadExpediente(store, expediente, user))
    );
  };
  /** A notice without a building is seen in each. */
  const mine = (user: Me) =>
    notices.where(
      (each) =>
        each.userId === user._id && (!each.propertyId || each.propertyId === user.propertyId) && mayKnow(each, user),
    );
  // Leaves out `userId`, which is the caller's own anyway.
  const show = ({ userId, ...notice }: StoredNotice) => notice;

  return {
    'GET /notifications': ({ user, query }) => {
      const limit = optional(query.limit, whole, 'límite', { min: 1, max: 100 }) ?? 30;
      // The `createdAt` of the last notice shown. The comparison is strict, so that notice doesn't
      // come again on the next page.
      const before = optional(query.before, instant);
      return {
        notifications: newest(mine(user), 'createdAt')
          .filter((each) => !before || each.createdAt < before)
          .slice(0, limit)
          .map(show),
      };
    },
    'GET /notifications/unread-count': ({ user }) => ({ count: mine(user).filter((each) => !each.isRead).length }),
    'PATCH /notifications/mark-all-read': ({ user }) => mine(user).forEach((each) => (each.isRead = true)),
    'PATCH /notifications/:id/read': ({ user, params }) => {
      // Someone else's notice is answered like one that doesn't exist.
      const own = notices.find((each) => each._id === params.id && each.userId === user._id);
      // `own` is undefined for a notice of somebody else, and `need` then answers 404.
      notices.need(own?._id, user).isRead = true;
    },
  };
});
