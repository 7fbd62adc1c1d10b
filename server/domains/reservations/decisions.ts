/*
 * Serves the lists of reservations and the steps after a booking: cancelling, deciding, assigning,
 * and changing the spots or the air. Routes open to the household load a reservation through
 * theirs, those limited by role through find. They check status and, where it matters, time, then
 * write, and notify last. Repeating a cancellation, approval, rejection or assignment returns
 * early, so a lost response causes no second notice. Who opened a shared slot is not stored but
 * worked out from the creation order on each call, and both the air and the list of sharers rest
 * on it.
 */
import { ReservationStatus } from '@/api/enums';
import type { ReservationDetail } from '@/api/reservations';
import {
  ADMINISTRATION,
  fail,
  fullName,
  HOUR,
  instant,
  isAdministration,
  isManager,
  MANAGERS,
  need,
  oneOf,
  only,
  onlyRole,
  optional,
  text,
  unitLabel,
  whole,
  type Me,
  type Routes,
  type Tools,
} from '../../domain';
import { activityTable } from '../adminActivity/activities';
import { hasAir } from '../smartHome';
import { CLIMATES } from './booking';
import { bookingName, cancelBooking, holderOf } from './ending';
import { isHeld, isShared, overlaps, peopleIn, type reservationBook, type StoredReservation } from './records';
import { isFor, isTheirs, viewer } from './view';

/** Why a reservation can no longer be approved or rejected, by its status. */
const WHY_NOT: Record<string, string> = {
  ACTIVE: 'Esta reserva ya fue aprobada.',
  COMPLETED: 'Esta reserva ya fue aprobada.',
  REJECTED: 'Esta reserva ya fue rechazada.',
  CANCELLED: 'Quien reservó ya retiró esta solicitud.',
};

/** Pending reservations are listed only for the administration, which decides on them. Guards see only active ones. */
const isListed = (status: ReservationStatus, user: Me) =>
  isAdministration(user) || status === 'ACTIVE' || (status !== 'PENDING' && user.role !== 'SECURITY');

/** Lists of reservations, and all that changes one after it was made. */
export function reservationDecisions(tools: Tools, book: ReturnType<typeof reservationBook>): Routes {
  const { store, clock, notify } = tools;
  const { reservations, spaces } = book;
  const showTo = viewer(tools);

  // Does not ask whose reservation it is, so it suits only routes that already limit the role; the
  // others go through theirs.
  const find = (id: string, user: Me) => reservations.need(id, user, 'No encontramos esta reserva.');
  /** The reservation, if it is the person's own or their household's, or they are a manager. */
  const theirs = (id: string, user: Me) => {
    const reservation = find(id, user);
    need(isTheirs(reservation, user) || isManager(user));
    return reservation;
  };

  /** The reservations that share a slot, the oldest first, without cancelled ones. */
  const sharersOf = (one: StoredReservation) =>
    reservations
      .where((each) => each.spaceId === one.spaceId && isShared(each) && isHeld(each) && overlaps(each, one))
      .sort((a, b) => (a.createdAt ?? '').localeCompare(b.createdAt ?? ''));

  /** The air conditioning's setting. In a shared slot, whoever booked it first chooses it. */
  const airOf = (one: StoredReservation) => {
    // A shared reservation that is still held finds at least itself in the list, so the first
    // entry exists. A cancelled one is left out of that list and therefore counts as its own
    // opener.
    const opener = isShared(one) && isHeld(one) ? sharersOf(one)[0] : one;
    // Compares the objects themselves, not their ids. When locked, the opener's setting is shown,
    // whatever the joiner's own record says.
    return { climateLocked: opener !== one, climateChoice: opener.climate ?? 'COLD' };
  };

  const slotOf = (one: StoredReservation, user: Me): Partial<ReservationDetail> => {
    const sharers = sharersOf(one);
    // The list can be empty when the reservation is cancelled and nobody else shares the slot,
    // hence the length test before the first entry is read.
    const isOpener = sharers.length > 0 && isTheirs(sharers[0], user);
    // Names and units of the others go only to managers and the opener's side; for anyone else the
    // key is absent, not empty. A capacity of 0 is treated as not set.
    return {
      slotSpotsUsed: peopleIn(sharers, one),
      slotCapacity: spaces.get(one.spaceId)?.capacity || undefined,
      ...((isManager(user) || isOpener) && {
        coParticipants: sharers
          .filter((each) => each !== one)
          .map(({ userId, unitId, spots = 1 }) => {
            // A booking made for a unit has no person yet, so it is listed with an empty name and
            // its unit.
            const person = store.people.named(userId);
            return { name: person ? fullName(person) : '', unit: unitLabel(store.units.named(unitId)), spots };
          }),
      }),
    };
  };

  // Call it after the change: the holder is read from the reservation at that moment, which is how
  // a newly assigned person gets the notice. A missing reason leaves no trailing separator.
  const tell = (reservation: StoredReservation, by: Me, type: string, title: string, reason?: string) =>
    notify(
      holderOf(store, reservation),
      {
        type,
        title,
        message: [bookingName(tools, reservation), reason].filter(Boolean).join('. '),
        data: { reservationId: reservation._id },
        preference: 'reservations',
      },
      { except: by._id },
    );

  return {
    'GET /reservations/all': only(['ADMIN', 'BOARD', 'SECURITY', 'SUPER_ADMIN'], ({ user, query }) => {
      // The range start is compared with the reservation's end, and the range end with its start,
      // so overlapping is enough: one from 10:00 to 12:00 is listed for a range that starts at
      // 11:00.
      const from = optional(query.startDate, instant);
      const to = optional(query.endDate, instant);
      const statuses = query.status?.split(',').map((each) => oneOf(each, ReservationStatus, 'estado'));
      // One status the person may not see refuses the whole request. Without a status filter, such
      // reservations are simply left out below.
      need(!statuses || statuses.every((status) => isListed(status, user)));
      return {
        reservations: reservations
          .of(user.propertyId)
          .filter(
            (each) =>
              (!from || each.endTime >= from) &&
              (!to || each.startTime <= to) &&
              (statuses ? statuses.includes(each.status) : isListed(each.status, user)) &&
              (!query.spaceId || each.spaceId === query.spaceId) &&
              (!query.unitId || each.unitId === query.unitId),
          )
          .map((each) => showTo(user, each)),
      };
    }),

    'GET /reservations/my-reservations': ({ user, query }) => {
      const status = optional(query.status, oneOf, ReservationStatus, 'estado');
      return {
        reservations: reservations
          .of(user.propertyId)
          .filter((each) => isFor(each, user) && (!status || each.status === status))
          .map((each) => ({
            ...showTo(user, each),
            slotSpotsUsed: isShared(each) ? peopleIn(sharersOf(each), each) : undefined,
          })),
      };
    },

    'GET /reservations/:id': ({ user, params }) => {
      const reservation = theirs(params.id, user);
      return {
        reservation: showTo(user, reservation),
        ...(isShared(reservation) && slotOf(reservation, user)),
        ...(hasAir(tools, reservation.spaceId) && { climateAvailable: true, ...airOf(reservation) }),
      };
    },

    'PATCH /reservations/:id/cancel': ({ user, params, body }) => {
      const reservation = theirs(params.id, user);
      const reason = optional(body.reason, text, 'motivo', 500);
      // Read before cancelBooking alters the record, since lateness depends on the status it had
      // until now.
      const { status, startTime, endTime } = reservation;
      // The same call again, after a lost response.
      if (status === 'CANCELLED') return { lateCancellation: !!reservation.lateCancellation };
      if (!isHeld(reservation)) fail(409, 'Esta reserva ya no está activa.', 'NOT_ACTIVE');
      // Managers may cancel until the end, others until the start; the exact moment itself is
      // already too late.
      if (clock.iso() >= (isManager(user) ? endTime : startTime)) {
        fail(409, isManager(user) ? 'Esta reserva ya terminó.' : 'Esta reserva ya comenzó.', 'BEGUN');
      }
      // An area without a cut-off gives 0, so a resident is never late there: whatever has begun
      // was refused above.
      const cutoff = (spaces.get(reservation.spaceId)?.cancellationCutoffHours ?? 0) * HOUR;
      // Lateness concerns the household's own act, so a manager who cancels for someone else never
      // causes it, nor does a booking of the administration.
      const isBooker = isTheirs(reservation, user) && !reservation.forAdministration;
      // A pending request can be withdrawn at any time before its start without being late. For an
      // 18:00 start and a 24-hour cut-off, lateness begins just after 18:00 the day before.
      const isLate = isBooker && status === 'ACTIVE' && clock.now() > Date.parse(startTime) - cutoff;
      // Lateness is handed over to be kept with the reservation, where a repeated call reads its
      // answer.
      cancelBooking(tools, reservation, { by: user._id, reason, isLate });
      if (isLate) {
        notify(
          { property: reservation.propertyId, roles: ['ADMIN'] },
          {
            type: 'RESERVATION_REJECTED',
            title: 'Cancelación fuera de plazo',
            message: [`${user.name}: ${bookingName(tools, reservation)}`, reason].filter(Boolean).join('. '),
            data: { screen: 'CalendarReservations' },
            preference: 'reservations',
          },
        );
      }
      return { lateCancellation: isLate };
    },

    'PATCH /reservations/:id/approve': only(ADMINISTRATION, ({ user, params }) => {
      const reservation = find(params.id, user);
      const { status, propertyId, userId, bookedBy, unitId } = reservation;
      if (status === 'ACTIVE') return; // a colleague approved it, or the first response got lost
      // The status is the key to the message, so a new status needs its own entry in WHY_NOT.
      if (status !== 'PENDING') fail(409, WHY_NOT[status], 'NOT_PENDING');
      reservations.change(reservation, { status: 'ACTIVE' });
      // Comes after the early returns, so a repeated approval adds no second entry. A booking
      // without a person names whoever made it.
      store.table(activityTable).add({
        propertyId,
        actorId: user._id,
        type: 'RESERVATION_APPROVED',
        meta: {
          space: spaces.get(reservation.spaceId)?.name,
          reserver: userId ?? bookedBy,
          unit: unitLabel(store.units.named(unitId)),
        },
      });
      tell(reservation, user, 'RESERVATION_APPROVED', 'Reserva aprobada');
    }),

    'PATCH /reservations/:id/reject': only(ADMINISTRATION, ({ user, params, body }) => {
      const reservation = find(params.id, user);
      const { status } = reservation;
      // Checked before the status, so an invalid reason is refused even when the reservation was
      // already rejected.
      const rejectionReason = optional(body.reason, text, 'motivo', 300);
      if (status === 'REJECTED') return;
      if (status !== 'PENDING') fail(409, WHY_NOT[status], 'NOT_PENDING');
      reservations.change(reservation, { status: 'REJECTED', rejectionReason });
      // The booker gets the reason within the notice as well as on the reservation.
      tell(reservation, user, 'RESERVATION_REJECTED', 'Reserva rechazada', rejectionReason);
    }),

    /** Assigns a reservation of the administration's to a unit and person, or one for a unit to a person of it. */
    'PATCH /reservations/:id/assign': onlyRole(MANAGERS, ({ user, params, body }) => {
      const reservation = find(params.id, user);
      const { status, forAdministration, unassigned, bookedBy } = reservation;
      const userId = text(body.assignToUserId, 'usuario');
      if (status !== 'ACTIVE') fail(409, 'Esta reserva ya no está activa.', 'NOT_ACTIVE');
      // After a first assignment both marks are false, so this branch handles every later call:
      // the same person returns quietly, another one gets a 409.
      if (!forAdministration && !unassigned) {
        if (reservation.userId === userId) return;
        fail(409, 'Esta reserva ya tiene usuario.', 'ASSIGNED');
      }
      // Only a booking of the administration can move to another unit. For one that belongs to a
      // unit, a sent targetUnitId is ignored.
      const wanted = forAdministration ? (body.targetUnitId ?? reservation.unitId) : reservation.unitId;
      const unit = store.units.need(wanted, user);
      if (!store.membersOf(unit._id).some(({ _id }) => _id === userId)) {
        fail(400, 'Esa persona no pertenece a la unidad.', 'NOT_A_MEMBER');
      }
      // Clearing both marks closes the assignment, since they are what lets a call past the check
      // above.
      reservations.change(reservation, {
        userId,
        unitId: unit._id,
        forAdministration: false,
        unassigned: false,
        since: bookedBy ? undefined : clock.iso(), // what a former household has paid stays with those who were there
      });
      tell(reservation, user, 'RESERVATION_CREATED', 'Tienes una reserva nueva');
    }),

    'PATCH /reservations/:id/participants': ({ user, params, body }) => {
      const reservation = theirs(params.id, user);
      const spots = whole(body.spots, 'personas', { min: 1, max: 999 });
      if (!isHeld(reservation)) fail(409, 'Esta reserva ya no está activa.', 'NOT_ACTIVE');
      if (!isShared(reservation)) fail(409, 'Esta reserva no es compartida.', 'NOT_SHARED');
      if (clock.iso() >= reservation.startTime) fail(409, 'Esta reserva ya comenzó.', 'BEGUN');
      // Its own spots are left out, so the new number replaces the old one instead of adding to
      // it. With a capacity of 8 and 5 taken by others, up to 3 fit.
      const others = sharersOf(reservation).filter((each) => each !== reservation);
      const free = (spaces.get(reservation.spaceId)?.capacity || Infinity) - peopleIn(others, reservation);
      if (spots > free) {
        // The others may hold more than the capacity, for instance if it was lowered, so a
        // negative rest is shown as 0.
        const left = free === 1 ? 'queda 1 lugar' : `quedan ${Math.max(0, free)} lugares`;
        fail(409, `En ese turno ${left} para tu reserva.`, 'FULL');
      }
      reservations.change(reservation, { spots });
    },

    'PATCH /reservations/:id/climate': ({ user, params, body }) => {
      const reservation = theirs(params.id, user);
      const climate = oneOf(body.climate, CLIMATES, 'aire');
      // The air can be changed until the end, while the reservation is running; the number of
      // people is fixed from the start.
      if (!isHeld(reservation) || clock.iso() >= reservation.endTime) {
        fail(409, 'Esta reserva ya no está activa.', 'NOT_ACTIVE');
      }
      if (!hasAir(tools, reservation.spaceId)) fail(409, 'Esta área no tiene aire.', 'NO_AIR');
      // Asks again who comes first now, so a joiner may choose as soon as the opener has
      // cancelled.
      if (airOf(reservation).climateLocked) {
        fail(409, 'En una reserva compartida, el aire lo elige quien la abrió.', 'LOCKED');
      }
      reservations.change(reservation, { climate });
    },
  };
}
