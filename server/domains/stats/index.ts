/*
 * Answers the requests for statistics: a person's own counts, alerts, the summaries for managers,
 * and the figures on assistants and server for the super administrator. They are worked out from
 * the stored records at each request, so nothing here has to be kept up to date. The handlers
 * share a few tests on reservations, and `usage` serves both the board's summary and the report by
 * months. Alerts are set up once with the domain, and their finders also supply some of the
 * administration's counts.
 */
import type { BoardSummary, SpaceUsageReport } from '@/api/stats';
import { DAY, domain, HOUR, MANAGERS, newest, oneOf, only, optional, sum, whole, type TableOf } from '../../domain';
import { monthlyStatements } from '../accountStatement';
import { broadcastTable, statsOf } from '../broadcasts';
import { certificationTable, standingOf } from '../certifications';
import { hasJoined } from '../events';
import { casesInVote } from '../expediente';
import { publishedStatements } from '../financialStatement';
import { isOpen, reportsFor, reportTable } from '../report';
import { isFor, reservationTable, type StoredReservation } from '../reservations';
import { spaceTable } from '../spaces';
import { usersOf } from '../users';
import { isTheirs, visitTable } from '../visits';
import { createAlerts } from './alerts';
import { usageOf } from './aiFigures';
import { healthNow } from './serverHealth';

/**
 * Parts of an hour count: from 10:00 to 11:30 is 1.5.
 */
const hoursOf = ({ startTime, endTime }: StoredReservation) => (Date.parse(endTime) - Date.parse(startTime)) / HOUR;

export const stats = domain((tools) => {
  const { store, clock } = tools;
  // The month is cut from the day that the clock gives for the instant, as in `2027-01`, so it
  // compares directly with `clock.month()`.
  const monthOf = (instant: string) => clock.dayOf(instant).slice(0, 7);
  // Reservations that count as use of an area; pending and cancelled ones don't.
  const stands = ({ status }: StoredReservation) => status === 'ACTIVE' || status === 'COMPLETED';
  // The end decides, not the start, so a reservation that is under way is still included.
  const isComing = (each: StoredReservation) => each.status === 'ACTIVE' && each.endTime > clock.iso();
  // Called once for the domain, not per request: each call registers its own listeners for changes
  // and for every minute.
  const { alertsOf, countOf } = createAlerts(tools);
  const rows = <T extends { _id: string }>(table: TableOf<T>, propertyId: string) => store.table(table).of(propertyId);

  /** How often each area was reserved in these months, the most used first. */
  const usage = (propertyId: string, months: string[]): SpaceUsageReport['areas'] => {
    const bookings = rows(reservationTable, propertyId).filter(stands);
    return rows(spaceTable, propertyId)
      .map((space) => {
        // An area without reservations in these months stays in the report with zeros, as the rows
        // start from the areas and not from the bookings.
        const own = bookings.filter((each) => each.spaceId === space._id && months.includes(monthOf(each.startTime)));
        return {
          spaceId: space._id,
          name: space.name,
          isActive: space.isActive !== false,
          total: own.length,
          hours: sum(own, hoursOf),
          months: Object.fromEntries(
            months.map((key) => [key, own.filter((each) => monthOf(each.startTime) === key).length]),
          ),
        };
      })
      .sort((a, b) => b.total - a.total);
  };

  return {
    'GET /stats/user': ({ user }) => ({
      activeReservations: rows(reservationTable, user.propertyId).filter(
        (each) => isComing(each) && (isFor(each, user) || hasJoined(each, user)),
      ).length,
      pendingVisits: rows(visitTable, user.propertyId).filter(
        (each) => ['PENDING', 'AWAITING_VALIDATION'].includes(each.status) && isTheirs(each, user),
      ).length,
    }),

    'GET /stats/alerts': ({ user }) => ({ alerts: alertsOf(user) }),

    'GET /stats/admin': only(MANAGERS, ({ user }) => {
      // `openReports` here counts all open reports that the user may see, whereas the alert of
      // that name counts those with news.
      const { propertyId } = user;
      return {
        totalUsers: usersOf(store, propertyId).length,
        totalUnits: store.units.of(propertyId).length,
        visitsToday: rows(visitTable, propertyId).filter((each) => clock.dayOf(each.expectedDate) === clock.day())
          .length,
        activeReservations: rows(reservationTable, propertyId).filter(isComing).length,
        pendingUsers: countOf('pendingUsers', user),
        openReports: reportsFor(store, user).filter(isOpen).length,
        pendingAIQuestions: countOf('pendingAIQuestions', user),
        activeAssemblies: countOf('activeAssemblies', user),
        newIncidents: countOf('newIncidents', user),
      };
    }),

    'GET /stats/board': only(MANAGERS, ({ user }): BoardSummary => {
      const { propertyId } = user;
      const reports = rows(reportTable, propertyId);
      const open = reports.filter(isOpen);
      // Adds up the ages of the open reports in days. Two that are 1 and 4 days old give 5, and an
      // average of 2.5 below; without open reports the average is set to 0, as dividing by none
      // would give NaN.
      const openDays = sum(open, (each) => (clock.now() - Date.parse(each.createdAt)) / DAY);
      // The latest statement and the one before it. If units with debt went from 15 to 12,
      // `deltaUnits` is -3; with a single statement it is null, which differs from 0 for "no
      // change".
      const [statement, former] = monthlyStatements(store, propertyId);
      const [income] = publishedStatements(store, propertyId);
      const [sent] = newest(rows(broadcastTable, propertyId), 'createdAt');
      // Includes overdue ones: the app says "all up to date" when nothing is due.
      const due = rows(certificationTable, propertyId)
        .map((each) => standingOf(each, clock))
        .filter((each) => each.nextDueAt && each.nextDueAt <= clock.day(60));

      // The parts built with `&&` are undefined while the building has no statement or broadcast,
      // so the app has to expect them to be absent. In `certificaciones`, the expired ones are
      // also included in `dueSoon`.
      return {
        morosidad: statement && {
          total: statement.grandTotal,
          unitsWithDebt: statement.totalUnitsWithDebt,
          deltaUnits: former ? statement.totalUnitsWithDebt - former.totalUnitsWithDebt : null,
          periodLabel: statement.periodLabel,
        },
        reportes: {
          open: open.length,
          avgOpenDays: open.length ? Number((openDays / open.length).toFixed(1)) : 0,
          closedThisMonth: reports.filter((each) => each.closedAt && monthOf(each.closedAt) === clock.month()).length,
        },
        comunicados: sent && { title: sent.title, readPct: statsOf(store, sent).readPercentage },
        certificaciones: {
          dueSoon: due.length,
          expired: due.filter((each) => each.status === 'VENCIDO').length,
          items: due.map(({ name }) => ({ name })),
        },
        finanzas: income && { year: income.year, closingMonth: income.closingMonth, statementId: income._id },
        reservas: {
          thisMonth: rows(reservationTable, propertyId).filter(
            (each) => stands(each) && monthOf(each.startTime) === clock.month(),
          ).length,
          topSpaces: usage(propertyId, [clock.month()])
            .filter((area) => area.total > 0)
            .map(({ name }) => ({ name })),
        },
        expedientes: {
          enVotacion: casesInVote(store, user).length,
        },
      };
    }),

    'GET /stats/board/space-usage': only(MANAGERS, ({ user, query }): SpaceUsageReport => {
      const count = Number(optional(query.months, oneOf, ['3', '6', '12'], 'meses') ?? 6);
      // Oldest first, ending with the current month: for 3 months the offsets are -2, -1 and 0.
      const months = Array.from({ length: count }, (_, at) => clock.month(at + 1 - count));
      const areas = usage(user.propertyId, months);
      // Each area has a number for each of these months, zero included, so the sums meet no gaps.
      // Added up, they equal `grandTotal`.
      const totals = months.map((key) => [key, sum(areas, (area) => area.months[key])]);
      return {
        months,
        areas,
        totals: Object.fromEntries(totals),
        grandTotal: sum(areas, (area) => area.total),
      };
    }),

    'GET /stats/ai-usage': only(['SUPER_ADMIN'], ({ query }) => {
      const days = whole(query.days ?? 30, 'días', { min: 1, max: 365 });
      // Counts back from this very moment in spans of 24 hours, so the first day is usually a
      // partial one.
      return usageOf(store, clock.iso(-days * DAY));
    }),
    'GET /stats/server-health': only(['SUPER_ADMIN'], () => healthNow(clock.iso())),
  };
});
