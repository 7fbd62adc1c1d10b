/*
 * Works out what awaits a person's attention, and tells clients when that changes. A table pairs
 * each kind of alert with its roles and a finder; `alertsOf` runs the finders that fit the user's
 * role and reduces their records to a count and the latest id. After changes and every minute, the
 * same result is computed for the staff of each building and compared with the text remembered
 * from the last time, and a difference sends the event.
 */
import type { UserRole } from '@/api/enums';
import type { AttentionAlert } from '@/api/stats';
import { DAY, type Me, type TableOf, type Tools } from '../../domain';
import { isStatementDue } from '../accountStatement';
import { questionTable } from '../aiQuestions';
import { assemblyTable } from '../assembly';
import { unreadBroadcasts } from '../broadcasts';
import { certificationTable, standingOf } from '../certifications';
import { proofTable } from '../comprobantes';
import { casesInVote } from '../expediente';
import { incidentTable } from '../incidentLog';
import { unreadMessages } from '../intercom';
import { applicantsIn, requestsIn } from '../memberships';
import { reportsWithNews } from '../report';
import { isFor, reservationTable } from '../reservations';
import { topicsWithNews } from '../topics';
import { newlyBounced } from '../users';
import { awaitsAnswer, overdueCars, visitTable } from '../visits';

const EVERYONE: UserRole[] = ['ADMIN', 'BOARD', 'SECURITY', 'OWNER', 'RESIDENT'];
const RESIDENTS: UserRole[] = ['OWNER', 'RESIDENT'];

/**
 * The id is optional because some alerts have no record to open, such as a statement that is due.
 * An empty object still counts as one.
 */
type Matter = { _id?: string };
/**
 * A finder must return the latest record first, as `alertsOf` takes the id of the first one.
 */
type Finder = (user: Me) => Matter[];
type Kind = [told: UserRole[], find: Finder];

/**
 * The kinds of alerts: for which roles they are, and which records they count, the latest first. "BOARD" includes
 * owners with a seat on the board. It has no alerts for users, reports and statements, since its app has no such
 * screens.
 */
function matters({ store, clock }: Tools) {
  // Makes a finder from a test on the rows of the user's building. `filter` yields a new array, so
  // `reverse` doesn't turn the table itself around.
  const each =
    <T extends { _id: string }>(table: TableOf<T>, test: (row: T, user: Me) => unknown): Finder =>
    (user) =>
      store
        .table(table)
        .of(user.propertyId)
        .filter((row) => test(row, user))
        .reverse();

  return {
    // First, as it can't wait: dashboards show three alerts.
    activeAssemblies: [['ADMIN', 'BOARD', 'OWNER'], each(assemblyTable, (row) => row.status === 'IN_PROGRESS')],
    pendingUsers: [['ADMIN'], (user) => applicantsIn(store, user.propertyId)],
    bouncedEmails: [['ADMIN'], (user) => newlyBounced(store, user.propertyId)],
    pendingReservations: [['ADMIN'], each(reservationTable, (row) => row.status === 'PENDING')],
    pendingVisits: [
      ['ADMIN', 'BOARD', ...RESIDENTS],
      each(visitTable, (row, user) => {
        // The administration's list opens with today's visits. Those of yesterday that nobody answered are over.
        const isToday = clock.dayOf(row.expectedDate) === clock.day();
        // For the administration, a visit of another day doesn't count even if it still awaits
        // validation. For the other roles `awaitsAnswer` decides alone.
        return user.role === 'ADMIN' ? row.status === 'AWAITING_VALIDATION' && isToday : awaitsAnswer(row, user);
      }),
    ],
    pendingProofs: [['ADMIN'], each(proofTable, (row) => row.status === 'ENVIADO')],
    uploadStatement: [['ADMIN'], (user) => (isStatementDue(store, clock, user.propertyId) ? [{}] : [])],
    openReports: [['ADMIN', 'SECURITY'], (user) => reportsWithNews(store, user)],
    unreadMessages: [EVERYONE, (user) => unreadMessages(store, user).map(() => ({}))],
    unreadBroadcasts: [['SECURITY'], (user) => unreadBroadcasts(store, user)],
    topicMessages: [['ADMIN', 'BOARD', ...RESIDENTS], (user) => topicsWithNews(store, user)],
    expedienteVotos: [['ADMIN', 'BOARD'], (user) => casesInVote(store, user)],
    pendingAIQuestions: [['ADMIN'], each(questionTable, (row) => row.status === 'PENDING')],
    certsToRenew: [
      ['ADMIN', 'BOARD'],
      each(certificationTable, (row) => ['VENCIDO', 'POR_VENCER'].includes(standingOf(row, clock).status)),
    ],
    newIncidents: [['ADMIN', 'BOARD'], each(incidentTable, (row) => row.occurredAt > clock.iso(-DAY))],
    myPendingReservations: [
      RESIDENTS,
      each(reservationTable, (row, user) => row.status === 'PENDING' && isFor(row, user)),
    ],
  } satisfies Record<string, Kind>;
}

/** Counts the alerts of a person, and sends `alerts:changed` to administration, board and guards when theirs change. */
export function createAlerts(tools: Tools) {
  const { store, clock, sessions, emit, afterChanges } = tools;
  const all = matters(tools);

  // Roles are checked before the finders run, and kinds without records drop out, so `latest`
  // exists in the last step. Three records give one `latest` and two `others`, hence a count of 3.
  const alertsOf = (user: Me): AttentionAlert[] =>
    Object.entries<Kind>(all)
      .filter(([, [roles]]) => user.is(...roles))
      .map(([type, [, find]]) => ({ type, found: find(user) }))
      .filter(({ found }) => found.length > 0)
      .map(({ type, found: [latest, ...others] }) => ({ type, count: others.length + 1, latestId: latest._id }));

  // What each person was last known to see, as JSON. The key joins person and building, since the
  // same person can have a place in several.
  const known = new Map<string, string>();
  const tellWhoseChanged = (propertyId: string) => {
    const proofs = store.table(proofTable).of(propertyId);
    /** What their pages show beside that: overdue cars, each request of the same person, confirmed payments. */
    const beside: { [R in UserRole]?: unknown } = {
      SECURITY: overdueCars(tools, propertyId).length,
      ADMIN: [requestsIn(store, propertyId).length, proofs.filter(({ status }) => status === 'REFLEJADO').length],
    };
    for (const { _id } of store.peopleOf(propertyId, ['ADMIN', 'BOARD', 'SECURITY'])) {
      const place = store.placeIn(propertyId, _id);
      const user = sessions.who({ userId: _id, propertyId, unitId: place?.unitId });
      // The latest id is part of this text, so one visit answered while another arrives is a
      // change although the count stays at 1. Without a user, the result is undefined rather than
      // text.
      const now = JSON.stringify(user && [alertsOf(user), beside[user.role]]);
      const before = known.get(_id + propertyId);
      known.set(_id + propertyId, now);
      // The first look at a person just remembers: with nothing to compare, no event goes out.
      if (before !== undefined && before !== now) emit({ user: _id, property: propertyId }, 'alerts:changed', {});
    }
  };
  const tellAll = () => store.properties.all().forEach((property) => tellWhoseChanged(property._id));
  afterChanges(tellAll);
  // Some alerts change by time alone, with no record touched: a visit's day passes, or an incident
  // becomes older than a day.
  clock.eachMinute(tellAll);
  // Fills `known` at the start, so that the first real change already has something to be compared
  // with.
  tellAll();

  // `countOf` doesn't look at the roles of the kind, so the caller must have checked who is
  // asking.
  return { alertsOf, countOf: (type: keyof typeof all, user: Me) => all[type][1](user).length };
}
