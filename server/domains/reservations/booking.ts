/*
 * Takes a booking request from its raw body to a stored reservation. The route settles whom it is
 * for, then the package and the slots, and looks for an identical booking before it applies the
 * rules that could refuse one. Then come the rules on person, day, limits and occupancy, followed
 * by the event, the air and the payment proof. A failed check ends the request, so the reservation
 * is added only once they have all passed. The held reservations are read once and serve both the
 * duplicate search and the occupancy check.
 */
import type { EventFields } from '@/api/reservations';
import type { RentalOption } from '@/api/spaces';
import {
  anyText,
  changes,
  fail,
  flag,
  instant,
  isAdministration,
  need,
  newToken,
  number,
  oneOf,
  optional,
  record,
  scanTypeOf,
  text,
  whole,
  type Call,
  type Checks,
  type Me,
  type Routes,
  type Tools,
} from '../../domain';
import { closingOn, type StoredSpace } from '../spaces/records';
import { rentalSlots, rentalTerms } from './rentals';
import { bookingName, holderOf } from './ending';
import { mayNotBook, type reservationBook, type Span, type StoredEvent, type StoredReservation } from './records';
import { slotsOf, type SlotBook } from './slots';
import { viewer } from './view';

/**
 * Booking and the later change of the air both check against this list, so COLD, the fallback when
 * nothing is chosen, has to stay in it.
 */
export const CLIMATES = ['VERY_COLD', 'COLD', 'LESS_COLD', 'OFF'];
const COUNT = { min: 0, max: 9999 };

export const eventChecks: Checks<EventFields> = {
  description: (value) => text(value, 'descripción', 200),
  instructor: (value) => anyText(value, 'instructor', 100),
  costType: (value) => oneOf(value, ['NONE', 'PER_PERSON', 'GLOBAL'] as const, 'costo'),
  cost: (value) => number(value, 'costo', { min: 0, max: 100_000 }),
  // The lower bound rises to 1 because checkCapacity reads a 0 as no maximum at all.
  maxCapacity: (value) => whole(value, 'cupo máximo', { ...COUNT, min: 1 }),
  minCapacity: (value) => whole(value, 'cupo mínimo', COUNT),
  registrationCutoffHours: (value) => whole(value, 'horas antes del inicio', COUNT),
  ownUnitParticipants: (value) => whole(value, 'personas de tu unidad', COUNT),
  registrantsPublic: flag,
  notes: (value) => anyText(value, 'notas', 2000),
  style: (value) => text(value, 'estilo', 20),
  scriptTitle: (value) => anyText(value, 'título', 60),
};

/** How many people a class may have: the limit of its rental package, or else the area's capacity. */
export const placesIn = ({ capacity, rentalOptions = [] }: StoredSpace, rented?: { _id?: string }) =>
  (rented && rentalOptions.find(({ _id }) => _id === rented._id)?.maxPeople) || capacity || undefined;

/** 400 if an event has more places than allowed, or a minimum above its maximum. */
export function checkCapacity(event: Partial<EventFields>, places: number | undefined, user: Me) {
  const { maxCapacity, minCapacity = 0 } = event;
  // Without a maximum there is nothing to compare. eventOf fills in the places first, so there
  // this happens only if neither package nor area sets a limit.
  if (!maxCapacity) return;
  // With 20 places, a maximum of 25 stops a resident, while the administration goes on to the next
  // check.
  if (places && maxCapacity > places && !isAdministration(user)) {
    fail(400, `El cupo máximo es de ${places} personas.`, 'CAPACITY');
  }
  if (minCapacity > maxCapacity) fail(400, 'El cupo mínimo no puede superar el máximo.', 'CAPACITY');
}

/**
 * The helpers depend on each other's results: claimOf decides whether packages apply at all, and
 * spanOf and eventOf need the package that rentalOf found.
 */
export function bookings(
  tools: Tools,
  { reservations, spaces }: ReturnType<typeof reservationBook>,
  book: SlotBook,
): Routes {
  const { store, clock, notify } = tools;
  const showTo = viewer(tools);

  /** Whom the booking is for: the administration, a person of a unit, or a unit whose person is chosen later. */
  const claimOf = (user: Me, body: Call['body']) => {
    if (flag(body.forAdministration)) {
      need(isAdministration(user), 'Solo la administración reserva a su nombre.');
      return { userId: user._id, forAdministration: true };
    }
    // The unit named as target wins over the plain one, and the person's own unit serves when
    // neither is sent.
    const unitId = optional(body.targetUnitId ?? body.unitId, text, 'unidad') ?? user.unitId;
    const isOwn = user.unitIds.includes(unitId ?? '');
    need(unitId && (isOwn || isAdministration(user)), 'Solo quien tiene una unidad puede reservar.');
    // The result is dropped, so this is purely a check: an administrator passes the line above
    // with whatever id was sent.
    store.units.need(unitId, user);
    const assignee = optional(body.assignToUserId, text, 'usuario');
    if (assignee && !store.membersOf(unitId).some(({ _id }) => _id === assignee)) {
      fail(400, 'Esa persona no es de la unidad.', 'NOT_A_MEMBER');
    }
    // An administrator who sends targetUnitId without a person leaves the booking to the whole
    // unit. With just unitId, the administrator becomes its holder.
    const isForOthers = isAdministration(user) && body.targetUnitId;
    const userId = assignee ?? (isForOthers ? undefined : user._id);
    return userId ? { userId, unitId } : { unitId, unassigned: true };
  };

  /** The chosen rental package, and the terms that the booking stores. */
  const rentalOf = (options: RentalOption[], body: Call['body']) => {
    const option = options.find(({ _id }) => _id === body.rentalOptionId);
    if (!option) fail(400, 'Elige una opción de renta.', 'NO_OPTION');
    const people = whole(body.people, 'personas', { min: 1, max: option.maxPeople });
    // Extra hours need a price and a package shorter than a full day. A priced package without a
    // maximum allows 1; where most is 0, the check below accepts nothing above 0.
    const most = option.extraHoursPrice && !option.fullDay ? option.maxExtraHours || 1 : 0;
    const extraHours = optional(body.extraHours, whole, 'horas adicionales', { min: 0, max: most }) ?? 0;
    return { option, terms: rentalTerms(option, people, extraHours) };
  };

  /** The slots of a booking: for a rental package as many as it lasts, else up to the requested end. */
  const spanOf = (space: StoredSpace, day: string, body: Call['body'], option?: RentalOption, extraHours = 0) => {
    const gone = () => fail(409, 'Ese horario ya no se ofrece. Elige otro.', 'NO_SLOT');
    const all = slotsOf(space, day);
    const start = all.findIndex(({ startTime }) => startTime === instant(body.startTime));
    // The test for -1 must come first, since all[-1] has no startTime. A slot that starts at this
    // very moment is already gone.
    if (start < 0 || all[start].startTime <= clock.iso()) gone();
    if (option) {
      // A full day counts every slot, so it fits only from the first one: with 8 slots, start 0
      // gives 8 and passes, start 1 gives 9 and is refused below.
      const count = option.fullDay ? all.length : rentalSlots(option, extraHours, space.slotDurationMinutes || 60);
      if (count < 1 || start + count > all.length) gone();
      return all.slice(start, start + count);
    }
    // An unknown end gives -1, which is below any valid start and so is refused too. From slot 2
    // to slot 4 the slice holds three slots.
    const end = all.findIndex(({ endTime }) => endTime === instant(body.endTime));
    if (end < start || (end > start && !space.allowMultiSlot && !flag(body.forAdministration))) gone();
    return all.slice(start, end + 1);
  };

  const eventOf = (space: StoredSpace, user: Me, body: Call['body'], option?: RentalOption): StoredEvent => {
    // Only an explicit false forbids events; an area without the setting allows them.
    if (space.allowEvents === false) fail(409, 'En esta área no se hacen clases ni eventos.', 'NO_EVENTS');
    const sent = changes<EventFields>(record(body.event, 'evento'), eventChecks);
    const event = { ...sent, description: sent.description ?? text(undefined, 'descripción') };
    const places = placesIn(space, option);
    // Must precede checkCapacity, so that a minimum sent alone is measured too: a minimum of 15
    // with 10 places fails.
    event.maxCapacity ??= places;
    checkCapacity(event, places, user);
    const { maxCapacity = Infinity, ownUnitParticipants = 0 } = event;
    if (ownUnitParticipants > maxCapacity) fail(400, `El cupo máximo es de ${maxCapacity} personas.`, 'CAPACITY');
    return { ...event, shareCode: newToken(), registrants: [] };
  };

  // Fields missing on both sides count as equal, which lets bookings without a unit or without a
  // person match as well. Spots, air and package are not compared.
  const isSame = (a: Partial<StoredReservation>, b: Partial<StoredReservation>) =>
    (['spaceId', 'startTime', 'endTime', 'userId', 'unitId', 'isOpenEvent'] as const).every((key) => a[key] === b[key]);

  /** Notifies the person whom somebody else booked for; everybody of the unit while no person is chosen. */
  const tell = (booking: StoredReservation, user: Me) => {
    const waits = booking.status === 'PENDING';
    const told = {
      type: 'RESERVATION_CREATED',
      title: waits ? 'Reserva enviada' : 'Reserva confirmada',
      message: `${bookingName(tools, booking)}${waits ? '. Espera la aprobación de la administración.' : ''}`,
      data: { reservationId: booking._id },
      preference: 'reservations' as const,
    };
    notify(holderOf(store, booking), told, { except: user._id });
  };

  return {
    'POST /reservations': ({ user, body, file }) => {
      const space = spaces.need(body.spaceId, user);
      if (space.isActive === false) fail(409, 'Esta área no se puede reservar por ahora.', 'INACTIVE');
      const holder = claimOf(user, body);
      const startTime = instant(body.startTime);
      // Slots, booking horizon, closings and limits all use this one day, so they judge the same
      // date.
      const day = book.dayOf(space, startTime);

      // Bookings for the administration skip packages and run to the requested end. For others,
      // one active package is enough to make choosing a package compulsory.
      const packages = holder.forAdministration
        ? []
        : (space.rentalOptions ?? []).filter((each) => each.isActive !== false);
      const rental = packages.length ? rentalOf(packages, body) : undefined;
      const slots = spanOf(space, day, body, rental?.option, rental?.terms.extraHours);
      const span: Span = { startTime, endTime: slots[slots.length - 1].endTime };
      // False becomes undefined, the form in which it is stored, or isSame would miss a repeated
      // ordinary booking.
      const isOpenEvent = flag(body.isOpenEvent) || undefined;

      // The same booking again: its response got lost.
      const held = book.heldIn(space);
      // Has to run before the rules below, where a repeated request could be refused because of
      // its own first booking. Nobody is notified again.
      const before = held.find((each) => isSame(each, { ...holder, ...span, spaceId: space._id, isOpenEvent }));
      if (before) return { reservation: showTo(user, before) };

      // The administration is exempt from these two rules only; closings, limits and occupancy
      // still apply to it.
      if (!isAdministration(user)) {
        const refusal = mayNotBook(store, user);
        if (refusal) fail(403, refusal, 'MAY_NOT_BOOK');
        if (day > book.lastDay(space)) fail(409, 'Todavía no se puede reservar ese día.', 'TOO_EARLY');
      }
      if (closingOn(space, day)) fail(409, 'El área está suspendida ese día.', 'SUSPENDED');
      const limit = book.limitOf(space, day, holder.unitId);
      if (limit) fail(409, limit, 'LIMIT');
      // Packages have their own length, and a missing or zero maximum means no limit. With a
      // maximum of 2, three slots are refused.
      const most = !rental && !holder.forAdministration && space.maxSlotsPerReservation;
      if (most && slots.length > most) fail(409, `Se permiten ${most} turnos por reserva.`, 'TOO_LONG');

      const found = slots.map((slot) => book.look(space, held, slot));
      const joins = found.some(({ state }) => state === 'PARTIAL');
      // Sharing must be asked for by sending exclusive as false; leaving it out books the slot
      // alone. Events and packages are not shared.
      const isShared = !isOpenEvent && !rental && body.exclusive !== undefined && !flag(body.exclusive);
      // An area with allowPartial off refuses to open a shared slot, yet one that is already
      // shared can still be joined.
      const shared = isShared && (joins || space.allowPartial !== false);
      if (found.some(({ state }) => state === 'FULL')) {
        fail(409, 'Alguien reservó ese horario antes. Elige otro.', 'TAKEN');
      }
      if (joins && !shared) {
        fail(409, 'Ese horario ya se comparte con otros vecinos. Elige otro, o compártelo tú también.', 'SHARED');
      }
      const spots = shared ? (optional(body.spots, whole, 'lugares', { ...COUNT, min: 1 }) ?? 1) : undefined;
      // The fullest slot decides: with a capacity of 10 and slots using 3 and 6, 4 places are left
      // for the whole span.
      const left = space.capacity
        ? space.capacity - Math.max(...found.map(({ spotsUsed = 0 }) => spotsUsed))
        : Infinity;
      if (spots && spots > left) fail(409, `En ese horario quedan ${left} lugares.`, 'TAKEN');

      const cost = Number(space.cost) || 0;
      const terms = rental?.terms ?? { cost, totalAmount: cost };
      const event = isOpenEvent && eventOf(space, user, body, rental?.option);
      // Whoever joins a shared slot gets no setting of their own, because the first booker's
      // choice applies there.
      const hasClimate = book.climateOf(space, user._id) && !joins;
      const climate = hasClimate ? (optional(body.climate, oneOf, CLIMATES, 'aire') ?? 'COLD') : undefined;
      const proof = file('file', 'image', 'pdf');
      // The total decides, so the administration needs a proof for a paid area as well. One
      // attached to a free booking is stored all the same.
      if (terms.totalAmount > 0 && !proof) fail(400, 'Adjunta el comprobante de pago.', 'NO_PROOF');

      const booking = reservations.add({
        ...holder,
        ...span,
        ...terms,
        spaceId: space._id,
        propertyId: space.propertyId,
        exclusive: !shared && !isOpenEvent,
        spots,
        climate,
        isOpenEvent,
        event,
        paymentProofUrl: proof?.url,
        paymentProofType: proof && scanTypeOf(proof),
        status: space.requiresApproval ? 'PENDING' : 'ACTIVE',
      });
      tell(booking, user);
      return { reservation: showTo(user, booking) };
    },
  };
}
