import { isManager, type Me, type Tools } from '../../domain';
import { spaceFor, spaceTable } from '../spaces/records';
import { sharedSince, type StoredReservation } from './records';

/** Whether a reservation is somebody's own or their household's, but not one of those who lived in the unit before. */
export const isTheirs = (booking: StoredReservation, user: Me) =>
  [booking.userId, booking.bookedBy].includes(user._id) || user.hadUnit(booking.unitId, sharedSince(booking));

/** Whether a reservation is for this very person. While it has none, it is for its whole household. */
export const isFor = (booking: StoredReservation, user: Me) =>
  booking.userId ? booking.userId === user._id : isTheirs(booking, user);

/** Whom a reservation names. Only managers still read who made it once that person has left the unit. */
export const namedIn = ({ userId, bookedBy }: StoredReservation, user: Me) =>
  userId ?? (isManager(user) ? bookedBy : undefined);

/** A reservation as somebody may see it: guards see no amounts, and only household and managers the payment proof. */
export const viewer =
  ({ store, clock, embed }: Tools) =>
  (user: Me, reservation: StoredReservation) => {
    const space = store.table(spaceTable).get(reservation.spaceId);
    const { event, paymentProofUrl, paymentProofType, bookedBy, since, ...booking } = reservation;
    // The routes of events decide who sees an event's participants and its share code.
    const { registrants, shareCode, ...openEvent } = event ?? { registrants: [], shareCode: '' };
    const shown = {
      ...embed({ ...booking, userId: namedIn(reservation, user) }, 'userId', 'unitId', 'cancelledBy'),
      spaceId: space ? spaceFor(user, space, clock.day()) : reservation.spaceId,
      event: event && openEvent,
      // The administration can give it to somebody while it is ahead. Otherwise it reads who made it.
      unassigned: booking.unassigned && (!bookedBy || booking.status === 'ACTIVE'),
    };
    if (isManager(user) || isTheirs(reservation, user)) return { ...shown, paymentProofUrl, paymentProofType };
    if (user.role !== 'SECURITY') return shown;
    const { cost, deposit, totalAmount, extraHoursAmount, ...booked } = shown;
    return booked;
  };
