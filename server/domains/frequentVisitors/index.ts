/*
 * Keeps the visitors who come to a unit again and again, and decides at the gate whether each may
 * enter now. Residents register and edit them; guards look them up by pass or by unit and check
 * them in. Every verdict is worked out from the record, the clock and the host's place in the
 * unit, and is never stored. A check-in asks for the verdict again, then updates the visitor and
 * adds an entry to the visit log shared with ordinary visits.
 */
import type { AccessCheck, FrequentVisitor, ScheduleSlot } from '@/api/frequentVisitors';
import {
  anyText,
  dayKey,
  domain,
  fail,
  flag,
  list,
  MINUTE,
  need,
  oneOf,
  only,
  optional,
  record,
  table,
  text,
  timeOfDay,
  weekdayOf,
  whole,
  type Clock,
  type Me,
  type Stored,
} from '../../domain';
import { newFrequentPass, newPass, qrImage } from '../../passes';
import { isHost } from '../places';
import { noteOf, plateOf, visitBook } from '../visits/records';
import { demoFrequentVisitors } from './demo';

/**
 * `accessCheck` is left out because it holds only for the moment of a request. `createdBy` is the
 * resident who vouches for the visitor, not merely a trace of who filled in the form.
 */
export type StoredFrequentVisitor = Stored<Omit<FrequentVisitor, 'accessCheck'>> & {
  propertyId: string;
  createdBy: string;
  /** The code that guards scan; it never changes. */
  pass: string;
};
export const frequentVisitorTable = table<StoredFrequentVisitor>(demoFrequentVisitors);

/**
 * Indexed by `dayOfWeek`, where 0 is Sunday.
 */
const DAYS = ['Dom', 'Lun', 'Mar', 'Mié', 'Jue', 'Vie', 'Sáb'];

/** A schedule in words: "Lun a Vie 07:00 - 16:00 · Sáb 08:00 - 12:00". */
function hoursOf(schedule: ScheduleSlot[]): string {
  const runs: (ScheduleSlot & { lastDay: number })[] = [];
  // Sorts a copy, so the stored schedule keeps its order. Runs then grow day by day: with equal
  // hours, Monday and Tuesday merge, but Thursday starts a new run because 4 - 1 is not 2.
  for (const slot of [...schedule].sort((a, b) => a.dayOfWeek - b.dayOfWeek)) {
    const run = runs.at(-1);
    // False when there is no run yet, so the reads of `run` in the next condition can't fail.
    const isNext = run?.lastDay === slot.dayOfWeek - 1;
    if (isNext && run.startTime === slot.startTime && run.endTime === slot.endTime) run.lastDay = slot.dayOfWeek;
    else runs.push({ ...slot, lastDay: slot.dayOfWeek });
  }
  return runs
    .map(({ dayOfWeek, lastDay, startTime, endTime }) => {
      const days = dayOfWeek === lastDay ? DAYS[dayOfWeek] : `${DAYS[dayOfWeek]} a ${DAYS[lastDay]}`;
      return `${days} ${startTime} - ${endTime}`;
    })
    .join(' · ');
}

/**
 * `hasExpired` recognises an expired access by this very text, so no other refusal may use it.
 */
const EXPIRED = 'Este acceso venció.';

/** Whether a visitor may enter at this moment, by the day and time in Panama. */
function accessOf(visitor: Omit<StoredFrequentVisitor, '_id'>, clock: Clock): Required<AccessCheck> {
  const refuse = (reason: string) => ({ allowed: false, reason });
  // Comes before the dates, so an access that is switched off never counts as expired.
  if (!visitor.isActive) return refuse('Este acceso está desactivado.');

  const [today, yesterday] = [clock.day(), clock.day(-1)];
  // Days are compared as text, which works because year, month and day stand in that order. The
  // last day itself is included, and no date means no limit.
  const isValidOn = (day: string) => !visitor.validUntil || day <= visitor.validUntil;
  const time = clock.timeOf(clock.iso());
  const weekday = weekdayOf(today);
  // For a slot on Saturday from 22:00 to 06:00, checked on Sunday at 05:00, `beganToday` is false,
  // but (6 + 1) % 7 is 0, Sunday, and 05:00 is before the end. It is open if Saturday was still a
  // valid day. The final minute counts: 06:00 is open and 06:01 is not.
  const isOpen = ({ dayOfWeek, startTime, endTime }: ScheduleSlot) => {
    const overnight = startTime > endTime;
    const beganToday = dayOfWeek === weekday && startTime <= time && (overnight || time <= endTime);
    // A visit overnight counts for the day on which it began, also on the last valid day.
    const beganYesterday = overnight && (dayOfWeek + 1) % 7 === weekday && time <= endTime;
    return (beganToday && isValidOn(today)) || (beganYesterday && isValidOn(yesterday));
  };
  const isOpenNow = visitor.accessType === 'PERMANENT' ? isValidOn(today) : visitor.schedule.some(isOpen);
  if (isOpenNow) return { allowed: true, reason: '' };
  // Asked only after the slots, because a night that began on the last valid day is still open the
  // next morning. A permanent access that isn't open always ends here, so the hours are told only
  // for scheduled ones.
  if (!isValidOn(today)) return refuse(EXPIRED);
  return refuse(`Fuera de su horario: ${hoursOf(visitor.schedule)}`);
}

function slotOf(value: unknown): ScheduleSlot {
  const fields = record(value, 'horario');
  const dayOfWeek = whole(fields.dayOfWeek, 'horario', { min: 0, max: 6 });
  const [startTime, endTime] = [timeOfDay(fields.startTime, 'horario'), timeOfDay(fields.endTime, 'horario')];
  // A start later than the end is accepted and means a night. Equal times would leave open only a
  // single minute.
  if (startTime === endTime) fail(400, 'La hora de salida debe ser distinta a la de entrada.', 'INVALID');
  return { dayOfWeek, startTime, endTime };
}

/** The form's fields. An optional one that is missing or empty is cleared. */
function fieldsOf(body: Record<string, unknown>) {
  const accessType = oneOf(body.accessType, ['PERMANENT', 'SCHEDULED'] as const, 'tipo de acceso');
  // A permanent access drops any schedule that was sent with it.
  const schedule = accessType === 'SCHEDULED' ? list(body.schedule, slotOf, 'horario', 50) : [];
  if (accessType === 'SCHEDULED' && !schedule.length) fail(400, 'Elige al menos un día para el horario.', 'INVALID');
  return {
    name: text(body.name, 'nombre', 300),
    document: anyText(body.document, 'documento', 120),
    phone: anyText(body.phone, 'teléfono', 120),
    relationship: anyText(body.relationship, 'relación', 120),
    note: noteOf(body.note) ?? '',
    accessType,
    schedule,
    validUntil: optional(body.validUntil, dayKey) ?? null,
  };
}

export const frequentVisitors = domain((tools) => {
  const { store, clock, embed } = tools;
  const visitors = store.table(frequentVisitorTable);
  const { visits, tellArrival } = visitBook(tools);

  // The host comes first: once they have left the unit, the visitor's own dates and hours no
  // longer matter.
  const verdictOn = (visitor: StoredFrequentVisitor): Required<AccessCheck> =>
    isHost(store, { ...visitor, invitedBy: visitor.createdBy })
      ? accessOf(visitor, clock)
      : { allowed: false, reason: 'Quien dio este acceso ya no está en la unidad.' };
  // Takes the pass out of the record, so answers built with this don't reveal it.
  const show = ({ pass, ...visitor }: StoredFrequentVisitor) => embed(visitor, 'unitId');
  // Goes through `accessOf` instead of comparing dates, so that a last night still open isn't
  // taken for expired.
  const hasExpired = (visitor: StoredFrequentVisitor) => accessOf(visitor, clock).reason === EXPIRED;
  /** For whoever registered them: their form promises that an access which has expired becomes inactive. */
  const showOwn = (visitor: StoredFrequentVisitor) => ({
    ...show(visitor),
    isActive: visitor.isActive && !hasExpired(visitor),
  });
  // Finding the record isn't enough: a neighbour's visitor is refused here, so every route for
  // owners must go through this.
  const mine = (id: string, user: Me) => {
    const visitor = visitors.need(id, user, 'No se encontró el visitante.');
    need(visitor.createdBy === user._id);
    return visitor;
  };
  const withPass = (pass: string, user: Me) => {
    const visitor = visitors.find((each) => each.pass === pass);
    return visitors.need(visitor?._id, user, 'No se encontró un visitante frecuente con este código.');
  };

  // Both check-in routes end here. Looking for a recent entry comes before the verdict, so a
  // repeat is not refused when the hours have ended in between. After an entry at 10:00, a
  // check-in at 10:01 is a repeat and one at 10:02 is a new entry.
  const enter = (visitor: StoredFrequentVisitor, user: Me, plate?: string) => {
    const former = visits.find(
      (visit) => visit.frequentVisitorId === visitor._id && visit.expectedDate > clock.iso(-2 * MINUTE),
    );
    if (former) {
      // The same entry again: its response got lost, or the guard adds the plate.
      visits.change(former, { plate });
      // A repeat without a plate keeps the one already noted.
      visitors.change(visitor, { lastAccessPlate: plate });
      return;
    }
    const { allowed, reason } = verdictOn(visitor);
    if (!allowed) fail(403, reason, 'ACCESS_DENIED');
    const now = clock.iso();

    // Unlike a repeat, a new entry without a plate clears the plate of the last one.
    visitors.change(visitor, {
      accessCount: (visitor.accessCount ?? 0) + 1,
      lastAccessAt: now,
      lastAccessPlate: plate ?? '',
    });
    const { name, document, phone, unitId, createdBy, propertyId } = visitor;
    // The visit is added as already checked in, with one `now` for all its times. `userId` is the
    // resident who vouches and `createdBy` the guard. The search for a repeat relies on
    // `frequentVisitorId` and `expectedDate`.
    const visit = visits.add({
      visitType: 'VISIT',
      status: 'CHECKED_IN',
      expectedDate: now,
      visitors: [{ name, document, phone, arrived: true, arrivedAt: now }],
      plate,
      qrToken: newPass(),
      frequentVisitorId: visitor._id,
      unitId,
      userId: createdBy,
      createdBy: user._id,
      checkedInAt: now,
      checkedInBy: user._id,
      propertyId,
    });
    tellArrival(visit, visit.visitors);
  };

  // In the owner's list the filter follows `showOwn`, so `activeOnly` also leaves out accesses
  // that have expired.
  return {
    'GET /frequent-visitors/my': ({ user, query }) => ({
      frequentVisitors: visitors
        .of(user.propertyId)
        .filter((each) => each.createdBy === user._id)
        .map(showOwn)
        .filter((each) => each.isActive || !flag(query.activeOnly)),
    }),
    'GET /frequent-visitors/my/:id': ({ user, params }) => ({ frequentVisitor: showOwn(mine(params.id, user)) }),
    'GET /frequent-visitors/my/:id/qr': async ({ user, params }) => ({
      qrCode: await qrImage(mine(params.id, user).pass),
    }),

    'POST /frequent-visitors': async ({ user, body }) => {
      need(user.unitId, 'Solo quien tiene una unidad puede registrar visitantes frecuentes.');
      const visitor = visitors.add({
        ...fieldsOf(body),
        isActive: true,
        accessCount: 0,
        pass: newFrequentPass(),
        unitId: user.unitId,
        createdBy: user._id,
        propertyId: user.propertyId,
      });
      return { frequentVisitor: show(visitor), qrCode: await qrImage(visitor.pass) };
    },
    /** The whole form, or only `isActive` to activate the pass again. */
    'PATCH /frequent-visitors/:id': ({ user, params, body }) => {
      const visitor = mine(params.id, user);
      const { isActive, ...fields } = body;
      // Any field besides `isActive` makes this a whole form, which must then be complete. With
      // `isActive` alone, the spread adds nothing and the other fields stay.
      const sent = { ...(Object.keys(fields).length > 0 && fieldsOf(fields)), isActive: optional(isActive, flag) };
      // The new values are merged in first, so one request can both move the date and activate.
      // Without `isActive: true` last, an access now switched off would be refused for that and
      // not for its date.
      if (sent.isActive && hasExpired({ ...visitor, ...sent, isActive: true })) {
        fail(409, `${EXPIRED} Cambia su fecha en “Editar”.`, 'EXPIRED');
      }
      visitors.change(visitor, sent);
      return { frequentVisitor: showOwn(visitor) };
    },
    'DELETE /frequent-visitors/:id': ({ user, params }) => {
      // Changes only the flag on the stored record, so the pass can be activated again later.
      mine(params.id, user).isActive = false;
    },
    'DELETE /frequent-visitors/:id/permanent': ({ user, params }) => {
      visitors.remove(mine(params.id, user));
    },

    'GET /frequent-visitors/all': only(['SECURITY'], ({ user, query }) => {
      // A guard must name a unit. Here `activeOnly` looks at the stored flag, so an expired access
      // stays listed, with the reason in its verdict.
      const unit = store.units.need(text(query.unitId, 'unidad'), user);
      return {
        frequentVisitors: visitors
          .of(user.propertyId)
          .filter((each) => each.unitId === unit._id && (each.isActive || !flag(query.activeOnly)))
          .map((each) => ({ ...show(each), accessCheck: verdictOn(each) })),
      };
    }),
    'GET /frequent-visitors/validate/:pass': only(['SECURITY'], ({ user, params }) => {
      // Only reads: a refused visitor gets a normal answer with the reason, and nothing is counted
      // until the check-in.
      const visitor = withPass(params.pass, user);
      return { frequentVisitor: show(visitor), accessCheck: verdictOn(visitor) };
    }),
    'POST /frequent-visitors/checkin/:pass': only(['SECURITY'], ({ user, params, body }) =>
      enter(withPass(params.pass, user), user, plateOf(body.plate)),
    ),
    'POST /frequent-visitors/:id/checkin': only(['SECURITY'], ({ user, params, body }) =>
      enter(visitors.need(params.id, user), user, plateOf(body.plate)),
    ),
  };
});
