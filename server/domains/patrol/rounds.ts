/*
 * Runs the walks in which a guard scans the control points of a building. Starting a round copies
 * the points to visit into it; scans and incidents then pile up on that same record until it ends
 * as COMPLETED or INCOMPLETE, after which it takes no new ones. Each guard has at most one running
 * round per building, and the routes look it up from the signed-in user. Calls may arrive twice or
 * late from a phone without connection, so starting, scanning and completing accept a repeat.
 */
import { IncidentSeverity, ScanPointStatus, UserRole } from '@/api/enums';
import type { ControlPoint, PatrolRound, PointScan, RoundIncident } from '@/api/patrol';
import {
  anyText,
  fail,
  instant,
  MANAGERS,
  MINUTE,
  need,
  newest,
  newId,
  oneOf,
  only,
  optional,
  paged,
  table,
  text,
  type Me,
  type Place,
  type Tools,
} from '../../domain';
import { demoRounds } from './demo';
import { asExpected, pointTable, routeTable } from './points';

interface StoredScan extends PointScan {
  /**
   * The `_id` of one of the round's `expectedPoints`; a second scan of the same point is
   * recognised by it.
   */
  pointId: string;
  /** When the photo was taken by the phone's clock. A repeated call has the same time, a second scan another one. */
  clientTimestamp: string;
  severity?: IncidentSeverity;
}
export interface StoredRound extends PatrolRound {
  propertyId: string;
  guardId: string;
  routeId?: string;
  /**
   * SECURITY unless a manager who starts the round picks ADMIN.
   */
  assignedRole: UserRole;
  /** Copied when the round begins, so that later changes to the points don't alter it. */
  expectedPoints: ControlPoint[];
  /**
   * The scan route keeps one entry per point, so the length can be compared with that of
   * `expectedPoints`.
   */
  scannedPoints: StoredScan[];
  incidents: RoundIncident[];
}

export const roundTable = table<StoredRound>(demoRounds);

const WALKS: UserRole[] = ['SECURITY', ...MANAGERS];
/** Also true for owners with a seat on the board. */
const manages = (user: Me) => user.is(...MANAGERS);
/** A scan that arrives later than this after the photo was waiting for a connection. */
const LATE = 5 * MINUTE;

/**
 * Rounds to a whole percentage but keeps 100 for rounds with nothing left to scan: 199 of 200
 * points is 99.5, which rounds to 100 and is lowered to 99. Without expected points it gives 0
 * instead of dividing by zero.
 */
function percentageOf({ expectedPoints, scannedPoints }: StoredRound): number {
  if (!expectedPoints.length) return 0;
  const share = Math.round((100 * scannedPoints.length) / expectedPoints.length);
  return scannedPoints.length < expectedPoints.length ? Math.min(share, 99) : 100;
}

/** Ends somebody's current round if they have lost the role for it. */
export function leaveRound({ store, clock }: Pick<Tools, 'store' | 'clock'>, { userId, propertyId }: Place) {
  const rounds = store.table(roundTable);
  const round = rounds.of(propertyId).find((each) => each.guardId === userId && each.status === 'IN_PROGRESS');
  // A seat on the board is enough here, whatever the role of the place. Places in other buildings
  // don't count.
  const walks = ({ role, isBoardMember, ...place }: Place) =>
    place.propertyId === propertyId && (WALKS.includes(role) || isBoardMember);
  // Judges by the places as they are stored at this moment, so call it after the change that takes
  // the role away.
  if (round && !store.placesOf(userId).some(walks)) {
    // INCOMPLETE even if every point was scanned, because the guard didn't end the round
    // themselves.
    rounds.change(round, { status: 'INCOMPLETE', completedAt: clock.iso() });
  }
}

export function patrolRounds({ store, clock, embed }: Tools) {
  const rounds = store.table(roundTable);
  const points = store.table(pointTable);
  const routes = store.table(routeTable);

  const isRunning = ({ status }: StoredRound) => status === 'IN_PROGRESS';
  // Finding the first match is enough, since starting a round refuses a second one while this
  // guard has one running in the building.
  const runningOf = (user: Me) =>
    rounds.of(user.propertyId).find((each) => isRunning(each) && each.guardId === user._id);
  // Every round that leaves these routes passes through here, so that codes and the phone's
  // timestamps are held back in one place. The percentage is worked out on each call and not
  // stored.
  const show = (round: StoredRound, user: Me) => {
    const { scannedPoints, expectedPoints, ...rest } = embed(round, 'guardId');
    return {
      ...rest,
      completionPercentage: percentageOf(round),
      // With a point's code, a guard could scan it without going there. Only the phone on the round gets the codes.
      expectedPoints:
        isRunning(round) && round.guardId === user._id
          ? expectedPoints
          : expectedPoints.map(({ qrCode, ...point }) => point),
      scannedPoints: scannedPoints.map(({ clientTimestamp, ...scan }) => scan),
    };
  };
  // Used by the routes that change a round. Managers may read other people's rounds but can't
  // continue them either.
  const own = (id: string, user: Me) => {
    const round = rounds.need(id, user, 'No encontramos esta ronda.');
    need(round.guardId === user._id, 'Solo quien inició la ronda puede continuarla.');
    return round;
  };
  const needRunning = (round: StoredRound) => {
    if (!isRunning(round)) fail(409, 'Esta ronda ya terminó.', 'ROUND_OVER');
  };
  // A route without assigned roles counts as one for SECURITY: with an empty list, a guard gets it
  // here and an ADMIN doesn't, though a manager can still start it by its id.
  const routesOf = (user: Me) =>
    routes
      .of(user.propertyId)
      .filter(
        ({ isActive, assignedRoles }) =>
          isActive && (assignedRoles.length ? assignedRoles : ['SECURITY']).includes(user.role),
      );

  return {
    'GET /patrol/routes/mine': only(WALKS, ({ user }) => ({ routes: routesOf(user) })),

    'GET /patrol/control-points/qr/:code': only(WALKS, ({ user, params }) => {
      const round = runningOf(user) ?? fail(409, 'No tienes una ronda activa.', 'NO_ROUND');
      // Searches the round's own copy, so a point edited since the start is still found by the
      // code it had then.
      const point = round.expectedPoints.find(({ qrCode }) => qrCode === params.code);
      if (!point) {
        // Tells a point of this building that isn't on the round (409) from a code nobody here
        // knows (404).
        const other = points.of(user.propertyId).find(({ qrCode }) => qrCode === params.code);
        if (other) fail(409, `${other.name} no es parte de esta ronda.`, 'OTHER_POINT');
        fail(404, 'No conocemos este punto de control.', 'NOT_FOUND');
      }
      if (round.scannedPoints.some(({ pointId }) => pointId === point._id)) {
        fail(409, `${point.name} ya quedó registrado en esta ronda.`, 'SCANNED');
      }
      return { controlPoint: point };
    }),

    'GET /patrol/rounds': only(WALKS, ({ user, query }) => {
      // Managers see other people's rounds even while they run; everybody else gets just their own
      // finished ones.
      const shown = rounds
        .of(user.propertyId)
        // The app shows one's own current round separately.
        .filter((round) => (round.guardId === user._id ? !isRunning(round) : manages(user)));
      const { rows, pagination } = paged(newest(shown, 'startedAt'), query);
      return { rounds: rows.map((round) => show(round, user)), pagination };
    }),
    'GET /patrol/rounds/active': only(WALKS, ({ user }) => {
      const round = runningOf(user);
      return { round: round ? show(round, user) : null };
    }),
    'GET /patrol/rounds/:id': only(WALKS, ({ user, params }) => {
      const round = rounds.need(params.id, user, 'No encontramos esta ronda.');
      need(round.guardId === user._id || manages(user));
      return { round: show(round, user) };
    }),

    'POST /patrol/rounds': only(WALKS, ({ user, body }) => {
      const routeId = optional(body.routeId, text);
      const running = runningOf(user);
      if (running) {
        // A start whose response was lost gets the same round back, as long as the route is the
        // same and nothing was scanned. With another route, or after the first scan, it is a
        // conflict.
        const isSameStart = running.routeId === routeId && !running.scannedPoints.length;
        return isSameStart
          ? { round: show(running, user) }
          : fail(409, 'Ya tienes una ronda en curso.', 'ROUND_RUNNING');
      }
      const route = routeId ? routes.need(routeId, user) : undefined;
      if (route && !route.isActive) fail(409, 'Esta ruta ya fue eliminada.', 'ROUTE_GONE');
      // Guards can start the routes in their own list, managers any active one. `includes`
      // compares objects, so both lookups have to return the same stored record.
      need(!route || manages(user) || routesOf(user).includes(route));
      // Keeps the order of the route and drops ids whose point no longer exists. Without a route,
      // the round covers all active points of the building.
      const stops = route
        ? route.controlPoints.flatMap((id) => points.get(id) ?? [])
        : points.of(user.propertyId).filter(({ isActive }) => isActive);
      const round = rounds.add({
        propertyId: user.propertyId,
        guardId: user._id,
        routeId,
        assignedRole:
          (manages(user) && optional(body.assignedRole, oneOf, [UserRole.ADMIN, UserRole.SECURITY], 'para quién es')) ||
          UserRole.SECURITY,
        status: 'IN_PROGRESS',
        startedAt: clock.iso(),
        expectedPoints: stops.map(asExpected),
        scannedPoints: [],
        incidents: [],
      });
      return { round: show(round, user) };
    }),

    'POST /patrol/rounds/:id/scan': only(WALKS, ({ user, params, body, file }) => {
      const round = own(params.id, user);
      const point =
        round.expectedPoints.find(({ qrCode }) => qrCode === body.qrCode) ??
        fail(409, 'Este punto no es parte de la ronda.', 'OTHER_POINT');
      // Identifies the scan and also gives its time. `scannedAt` is the middle one of round start,
      // phone time and now: with a start at 10:00, a phone saying 09:50 and a call at 10:20, it is
      // 10:00. Sorting them as text works because ISO times of one format sort by time.
      const clientTimestamp = instant(body.clientTimestamp, 'hora');
      const before = round.scannedPoints.find(({ pointId }) => pointId === point._id);
      const isSame = before?.clientTimestamp === clientTimestamp;
      // Has to come before `needRunning`: a phone may repeat its last scan after the round was
      // completed, and gets a success without any change instead of an error.
      if (isSame && !isRunning(round)) return;
      needRunning(round);
      // Another timestamp means that the guard scanned the point anew, which is refused; the same
      // one goes on and replaces the entry.
      if (before && !isSame) fail(409, `${point.name} ya quedó registrado en esta ronda.`, 'SCANNED');

      // A repeated scan replaces the first one: after a lost response, the guard may have added a finding.
      const scan: StoredScan = {
        pointId: point._id,
        status: oneOf(body.status, ScanPointStatus, 'estado'),
        notes: anyText(body.notes, 'descripción'),
        severity: optional(body.severity, oneOf, IncidentSeverity, 'severidad'),
        photoUrl: file('photo', 'image')?.url,
        audioUrl: file('audio', 'audio')?.url,
        clientTimestamp,
        // The phone's clock may be wrong: limits the time to between the round's start and now.
        scannedAt: [round.startedAt, clientTimestamp, clock.iso()].sort()[1],
        serverTimestamp: clock.iso(),
        syncedLate: before?.syncedLate ?? clock.now() - Date.parse(clientTimestamp) > LATE,
      };
      // Overwrites the entry in place, so the count stays right. Fields that the repeat leaves out
      // are overwritten with undefined too. `syncedLate` keeps its first answer, or a prompt scan
      // repeated ten minutes later would count as late.
      if (before) Object.assign(before, scan);
      else round.scannedPoints.push(scan);
    }),

    'POST /patrol/rounds/:id/incident': only(WALKS, ({ user, params, body }) => {
      const round = own(params.id, user);
      needRunning(round);
      const incident: RoundIncident = {
        _id: newId(),
        severity: oneOf(body.severity, IncidentSeverity, 'severidad'),
        description: text(body.description, 'descripción'),
        location: anyText(body.location, 'ubicación', 200),
        reportedAt: clock.iso(),
      };
      round.incidents.push(incident);
      return { incident };
    }),

    'PATCH /patrol/rounds/:id/complete': only(WALKS, ({ user, params, body }) => {
      const round = own(params.id, user);
      // Completing a finished round changes nothing and returns it, so the first end time and
      // notes stay.
      if (isRunning(round)) {
        // Comparing lengths is enough, because a scan needs an expected point and each point has
        // one entry. With 3 of 4 scanned, the round ends INCOMPLETE.
        const isComplete = round.scannedPoints.length >= round.expectedPoints.length;
        rounds.change(round, {
          status: isComplete ? 'COMPLETED' : 'INCOMPLETE',
          completedAt: clock.iso(),
          notes: anyText(body.notes, 'notas'),
        });
      }
      // The round no longer runs at this point, so `show` leaves the codes out even for its guard.
      return { round: show(round, user) };
    }),
  };
}
