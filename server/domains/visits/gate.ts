/*
 * Builds the routes with which guards run the gate, all limited to the SECURITY role. A person who
 * comes unannounced is registered and waits for the unit's approval, or for none if the visit is
 * for the administration; a check-in by pass then marks who arrived, and the visit counts as
 * CHECKED_IN when nobody is missing. The routes work on the visit book that the caller passes in,
 * so residents and guards change the same records. Calls that a guard may send twice are answered
 * again without a second effect.
 */
import { VisitType } from '@/api/enums';
import {
  dayKey,
  fail,
  flag,
  HOUR,
  list,
  oneOf,
  only,
  optional,
  record,
  text,
  unitLabel,
  whole,
  type Routes,
  type Tools,
} from '../../domain';
import { newPass } from '../../passes';
import {
  byTime,
  isOver,
  joined,
  namesOf,
  noteOf,
  overdueCars,
  plateOf,
  visitorsOf,
  type StoredVisit,
  type visitBook,
} from './records';

/** Why a visit that isn't "PENDING" can't come in. */
const REFUSALS: Record<string, string> = {
  CHECKED_IN: 'Esta visita ya ingresó.',
  AWAITING_VALIDATION: 'La unidad todavía no ha aprobado esta visita.',
  EXPIRED: 'Esta visita venció.',
  CANCELLED: 'La unidad rechazó esta visita.',
};

export function visitsAtGate(tools: Tools, book: ReturnType<typeof visitBook>): Routes {
  const { store, clock, notify } = tools;
  const { visits, show, tellUnit, withPass } = book;

  /** Whether a visit is still expected or waits for approval: after midnight it stays in the log until it expires. */
  const isAwaited = (visit: StoredVisit) =>
    (visit.status === 'PENDING' || visit.status === 'AWAITING_VALIDATION') &&
    visit.expectedDate <= clock.iso() &&
    !isOver(visit, clock);
  /** The days in whose log a visit appears: when people arrived and, while some are missing, when they are expected. */
  const daysOf = (visit: StoredVisit) => [
    ...visit.visitors.flatMap(({ arrivedAt }) => (arrivedAt ? clock.dayOf(arrivedAt) : [])),
    ...(visit.status === 'CHECKED_IN' ? [] : [clock.dayOf(visit.expectedDate)]),
    ...(isAwaited(visit) ? [clock.day()] : []),
  ];

  return {
    'GET /visits/day-log': only(['SECURITY'], ({ user, query }) => {
      // Without a date in the query, the log is today's.
      const day = optional(query.date, dayKey) ?? clock.day();
      // A visit expected at 23:30 and still awaited at 00:10 has two days here, yesterday and
      // today, so it is found in both logs.
      const shown = visits.of(user.propertyId).filter((visit) => daysOf(visit).includes(day));
      return { visits: shown.sort(byTime).map(show) };
    }),

    'GET /visits/validate/:pass': only(['SECURITY'], ({ user, params }) => ({
      visit: show(withPass(params.pass, user)),
    })),

    'POST /visits/checkin/:pass': only(['SECURITY'], ({ user, params, body }) => {
      const visit = withPass(params.pass, user);
      const { status, visitors } = visit;
      // `withPass` has just expired old visits, so a late guest is refused as EXPIRED here.
      // CHECKED_IN must get through, or a repeated call could not be told from another guard's
      // attempt further down.
      if (status !== 'PENDING' && status !== 'CHECKED_IN') fail(409, REFUSALS[status], 'NOT_PENDING');

      // Positions count from 0: with three visitors, 2 is the last one accepted and 3 is refused.
      const position = (each: unknown) => whole(each, 'visitantes', { min: 0, max: visitors.length - 1 });
      // Only a missing list means everybody. An empty one is refused below instead of letting the
      // whole group in.
      const chosen = body.visitorIndexes === undefined ? undefined : list(body.visitorIndexes, position);
      if (chosen?.length === 0) fail(400, 'Elige quién llegó.', 'INVALID');
      const plates = record(body.visitorPlates ?? {}, 'placas');
      // Plates are read for the whole group, by position, so a malformed one stops the call even
      // if it belongs to somebody who wasn't chosen.
      const platesOf = visitors.map((_, at) => plateOf(plates[at]));
      const plate = plateOf(body.plate);
      const note = joined(visit.note, noteOf(body.note));

      // Filtering the visitors, not mapping the positions, makes a repeated position such as [2,
      // 2] count once and keeps the order of the group.
      const meant = visitors.filter((_, at) => !chosen || chosen.includes(at));
      // Whoever is in already is left out, so the first arrival time and the guard who registered
      // it stay as they were.
      const arriving = meant.filter((each) => !each.arrived);
      // If all are in already, the same guard repeats the call after a lost response. Another guard must be told.
      if (!arriving.length && !meant.some(({ letInBy }) => letInBy === user._id)) {
        fail(409, REFUSALS.CHECKED_IN, 'NOT_PENDING');
      }

      // From here on the stored visitors are changed in place. Everything that can refuse the
      // request has to come before this, or a failed call would leave people marked as arrived.
      const now = clock.iso();
      arriving.forEach((each) => Object.assign(each, { arrived: true, arrivedAt: now, letInBy: user._id }));
      // This covers everybody meant, not just those arriving now, so a repeated call can add a
      // forgotten plate. A call without a plate keeps the earlier one.
      visitors.forEach((each, at) => {
        if (meant.includes(each)) each.plate = platesOf[at] ?? each.plate;
      });
      // Must follow the marking above, since the status is computed from it: with one of three in,
      // the visit stays PENDING and the same pass serves the others. The time and guard of the
      // first check-in are kept.
      visits.change(visit, {
        plate,
        note,
        status: visitors.every(({ arrived }) => arrived) ? 'CHECKED_IN' : 'PENDING',
        checkedInAt: visit.checkedInAt ?? now,
        checkedInBy: visit.checkedInBy ?? user._id,
      });
      // A repeated call has nobody arriving and therefore sends no second notification.
      if (arriving.length) book.tellArrival(visit, arriving);
      return { visit: show(visit) };
    }),

    'POST /visits/register-visit': only(['SECURITY'], ({ user, body }) => {
      const forAdministration = flag(body.forAdministration);
      const unitId = forAdministration ? undefined : store.units.need(text(body.unitId, 'unidad'), user)._id;
      // A visit for the administration has no members, so no recipient can be chosen for it.
      const members = unitId ? store.membersOf(unitId).map(({ _id }) => _id) : [];
      const chosen = list(body.recipientIds, (each) => oneOf(each, members, 'a quién avisar'));
      // There is no `userId` yet: it is set when somebody of the unit answers. `noResidents` tells
      // that the unit has nobody who could.
      const visit = visits.add({
        visitType: oneOf(body.visitType, VisitType, 'tipo de visita'),
        status: forAdministration ? 'PENDING' : 'AWAITING_VALIDATION',
        expectedDate: clock.iso(),
        visitors: visitorsOf(body.visitors),
        plate: plateOf(body.plate),
        note: noteOf(body.note),
        qrToken: newPass(),
        isWalkIn: true,
        unitId,
        forAdministration: forAdministration || undefined,
        noResidents: (unitId && !members.length) || undefined,
        createdBy: user._id,
        propertyId: user.propertyId,
      });
      tellUnit(visit);
      // If the guard chose nobody, all members of the unit are notified.
      notify(
        forAdministration
          ? { property: user.propertyId, roles: ['ADMIN'] }
          : { user: chosen.length ? chosen : members, property: user.propertyId },
        {
          type: forAdministration ? 'ADMIN_VISIT_RECEIVED' : 'VISIT_VALIDATION',
          liveType: forAdministration ? undefined : 'visit_pending',
          title: forAdministration ? 'Visita para la administración' : 'Una visita espera tu aprobación',
          message: `En garita: ${namesOf(visit.visitors)}`,
          data: { visitId: visit._id },
          preference: 'visits',
        },
      );
      return { visit: show(visit) };
    }),

    'PATCH /visits/:id/validate-alternate': only(['SECURITY'], ({ user, params, body }) => {
      const visit = visits.need(params.id, user);
      // The unit has just approved it, or this is the same call after a lost response.
      if (book.isApproved(visit)) return { visit: show(visit) };
      book.needAwaiting(visit);
      // No `userId` is passed, as the guard is not the host. The arrival is therefore announced to
      // the whole unit.
      book.approve(visit, { note: joined(visit.note, noteOf(body.note)) });
      tellUnit(visit);
      return { visit: show(visit) };
    }),

    'GET /visits/overtime': only(['SECURITY'], ({ user }) => ({
      visits: overdueCars(tools, user.propertyId).map(({ visit, plate, over }) => ({
        ...book.showWithoutPass(visit),
        plate,
        unit: unitLabel(store.units.named(visit.unitId)),
        hoursElapsed: Math.ceil(over / HOUR),
      })),
    })),

    'PATCH /visits/:id/depart': only(['SECURITY'], ({ user, params }) => {
      // The first departure counts; a repeated call doesn't move it.
      visits.need(params.id, user).departedAt ??= clock.iso();
    }),
  };
}
