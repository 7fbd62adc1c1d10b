/*
 * Assembles the routes for visits: those of residents, who announce visits, list them and answer
 * for people waiting at the gate, a list for managers, and the guards' routes. All of them share
 * one visit book, created once with the tools, which holds the table and the rules for changing a
 * visit. An announced visit starts out PENDING, while one registered at the gate becomes PENDING
 * or CANCELLED by the answer given here.
 */
import { VisitStatus, VisitType } from '@/api/enums';
import { DAY, domain, fail, instant, MANAGERS, need, oneOf, only, optional } from '../../domain';
import { newPass } from '../../passes';
import { visitsAtGate } from './gate';
import { awaitsAnswer, byTime, isOver, isTheirs, namesOf, noteOf, visitBook, visitorsOf } from './records';

export { awaitsAnswer, isTheirs, overdueCars, visitTable } from './records';

export const visits = domain((tools) => {
  const { clock, notify } = tools;
  const book = visitBook(tools);
  const { visits, show, tellUnit } = book;
  // Keeps the status in lists current. Looking up a pass expires visits by itself, so the gate
  // doesn't depend on this timer.
  clock.eachMinute(book.expire);

  return {
    'POST /visits': ({ user, body }) => {
      need(user.unitId, 'Solo quien tiene una unidad puede anunciar visitas.');
      // At 02:00, a visit for 23:30 the evening before is still accepted, because six hours
      // haven't passed; at 10:00 it is refused.
      const expectedDate = instant(body.expectedDate);
      // A time shortly before now is accepted: the form suggests the current minute, which has passed when it is sent.
      if (isOver({ expectedDate }, clock)) fail(400, 'Esa fecha ya pasó.', 'PAST_DATE');
      // The announcer is both creator and host, so the arrival is notified to them alone and not
      // to the whole unit.
      const visit = visits.add({
        visitType: oneOf(body.visitType, VisitType, 'tipo de visita'),
        status: 'PENDING',
        expectedDate,
        visitors: visitorsOf(body.visitors),
        note: noteOf(body.note),
        qrToken: newPass(),
        unitId: user.unitId,
        userId: user._id,
        createdBy: user._id,
        propertyId: user.propertyId,
      });
      tellUnit(visit);
      return { visit: show(visit) };
    },

    'GET /visits/my-visits': ({ user, query }) => {
      const status = optional(query.status, oneOf, VisitStatus, 'estado');
      const shown = visits
        .of(user.propertyId)
        .filter((visit) => isTheirs(visit, user) && (!status || visit.status === status));
      return { visits: shown.sort(byTime).map(show) };
    },

    'GET /visits/pending-validation': ({ user }) => ({
      visits: visits
        .of(user.propertyId)
        .filter((visit) => awaitsAnswer(visit, user))
        .map(book.showWithoutPass),
    }),

    'PATCH /visits/:id/validate': ({ user, params, body }) => {
      const visit = visits.need(params.id, user);
      // Comes before the shortcut for repeated answers, so that people of other units are refused
      // whatever the state. Membership is judged by the date of the visit.
      need(user.hadUnit(visit.unitId, visit.expectedDate));
      const approved = oneOf(body.action, ['approve', 'reject'] as const, 'respuesta') === 'approve';
      // Somebody else of the unit gave the same answer, or this is the same call after a lost response.
      if (approved ? book.isApproved(visit) : visit.status === 'CANCELLED') return { visit: show(visit) };
      book.needAwaiting(visit);
      // Whoever approves becomes the host and is the one notified when the visitors arrive.
      if (approved) book.approve(visit, { userId: user._id });
      else visits.change(visit, { status: 'CANCELLED', userId: user._id, rejectedReason: noteOf(body.rejectedReason) });
      tellUnit(visit);
      // Tells the guard who registered the visit. Repeated answers have returned above, so each
      // decision is notified once.
      notify(
        { user: visit.createdBy!, property: visit.propertyId },
        {
          type: approved ? 'VISIT_APPROVED' : 'VISIT_REJECTED',
          title: approved ? 'Visita aprobada' : 'Visita rechazada',
          message: `${user.name} respondió por ${namesOf(visit.visitors)}.`,
          data: { visitId: visit._id },
          preference: 'visits',
        },
      );
      return { visit: show(visit) };
    },

    'DELETE /visits/:id': ({ user, params }) => {
      const visit = visits.need(params.id, user);
      // Walk-ins are excluded because their creator is the guard, who could otherwise delete them.
      need(visit.createdBy === user._id && !visit.isWalkIn);
      // Looks at the people and not at the status, since a group that is partly in is still
      // PENDING.
      if (visit.visitors.some(({ arrived }) => arrived)) fail(409, 'Ya ingresó alguien de esta visita.', 'ARRIVED');
      visits.remove(visit);
    },

    'GET /visits/all': only(MANAGERS, ({ user, query }) => {
      const status = optional(query.status, oneOf, VisitStatus, 'estado');
      // Sets only a lower bound: visits still to come are included, however far ahead. ISO times
      // in the same format can be compared as text.
      const since = clock.iso(-60 * DAY);
      const shown = visits
        .of(user.propertyId)
        .filter((visit) => visit.expectedDate >= since && (!status || visit.status === status));
      return { visits: shown.sort(byTime).map(book.showWithoutPass) };
    }),

    ...visitsAtGate(tools, book),
  };
});
