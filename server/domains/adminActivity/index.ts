/*
 * Serves the journal of one day or one week to managers, together with the totals for the same
 * period. The entries are gathered for the user, sorted and cut to the period first, and nearly
 * all the figures are then counted from that one list, so they agree with the timeline shown
 * beside them. The exception is the number of open reports, which is read from the report table
 * and describes the present, whatever period was requested.
 */
import type { ActivityJournal, JournalItem } from '@/api/adminActivity';
import { addDays, dayKey, domain, MANAGERS, newest, oneOf, only, optional, weekdayOf } from '../../domain';
import { isOpen, reportTable } from '../report';
import { activitiesOf } from './activities';

export const adminActivity = domain((tools) => {
  const { store, clock } = tools;
  /** Weeks begin on Monday. */
  const weekOf = (key: string) => {
    // Weekdays count from Sunday as 0, so adding 6 modulo 7 gives the days since Monday: Monday
    // (1) goes back 0 days, Wednesday (3) goes back 2 and Sunday (0) goes back 6.
    const monday = addDays(key, -((weekdayOf(key) + 6) % 7));
    return [monday, addDays(monday, 6)];
  };

  return {
    'GET /admin-activity/journal': only(MANAGERS, ({ user, query }): ActivityJournal => {
      const period = optional(query.period, oneOf, ['day', 'week'] as const, 'período') ?? 'day';
      // Without a date the journal is about today; for a week, any day in it selects the same
      // Monday to Sunday.
      const key = optional(query.date, dayKey) ?? clock.day();
      const [fromKey, toKey] = period === 'week' ? weekOf(key) : [key, key];

      // Both ends are included. Entries are compared by the clock's day and not by their
      // timestamp, so one from late on the last day still counts.
      const timeline = newest(activitiesOf(tools, user), 'createdAt').filter(
        ({ createdAt }) => clock.dayOf(createdAt) >= fromKey && clock.dayOf(createdAt) <= toKey,
      );
      const count = (type: string, test: (item: JournalItem) => unknown = () => true) =>
        timeline.filter((item) => item.type === type && test(item)).length;
      // Any other expediente type, or a missing one, is counted among the `llamados`.
      const isFine = ({ meta }: JournalItem) => meta?.expedienteType === 'MULTA';

      return {
        period,
        fromKey,
        toKey,
        total: timeline.length,
        timeline,
        reports: {
          received: count('REPORT_RECEIVED'),
          taken: count('REPORT_TAKEN'),
          closed: count('REPORT_CLOSED'),
          open: store.table(reportTable).of(user.propertyId).filter(isOpen).length,
        },
        messages: { received: count('MESSAGE_RECEIVED'), answered: count('MESSAGE_ANSWERED') },
        ai: { received: count('AI_QUERY_RECEIVED'), answered: count('AI_QUERY_ANSWERED') },
        expedientes: {
          llamados: count('EXPEDIENTE_CREATED', (item) => !isFine(item)),
          multas: count('EXPEDIENTE_CREATED', isFine),
          answered: count('EXPEDIENTE_ANSWERED'),
        },
        singles: {
          reservationApprovals: count('RESERVATION_APPROVED'),
          userApprovals: count('USER_APPROVED'),
          adminVisits: count('ADMIN_VISIT_RECEIVED'),
          broadcasts: count('BROADCAST_CREATED'),
          calendarEvents: count('CALENDAR_EVENT_ADDED'),
          accountStatements: count('ACCOUNT_STATEMENT_UPLOADED'),
          aiDocuments: count('AI_DOCUMENT_ADDED'),
          patrolRoutes: count('PATROL_ROUTE_CREATED'),
          protocols: count('PROTOCOL_ADDED'),
          providers: count('PROVIDER_ADDED'),
        },
      };
    }),
  };
});
