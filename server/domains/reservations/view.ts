import { isManager, type Me, type Tools } from '../../domain';
import { spaceFor, spaceTable } from '../spaces/records';
import type { StoredReservation } from './records';

/** The last moment at which it is its unit's. One that was refused or cancelled is over before its time. */
const overAt = ({ status, endTime, cancelledAt, createdAt = '' }: StoredReservation) =>
  cancelledAt ?? (status === 'REJECTED' ? createdAt : endTime);

/** A household shares its bookings; those of the one before it are over. */
export const isTheirs = (booking: StoredReservation, user: Me) =>
  booking.userId === user._id || user.hadUnit(booking.unitId, overAt(booking));

/** One of their own. As long as it has nobody, it is everybody's in its unit. */
export const isFor = (booking: StoredReservation, user: Me) =>
  booking.unassigned ? isTheirs(booking, user) : booking.userId === user._id;

/** A booking as somebody may see it: amounts are no business of the guards, and proofs are only for who has to do with them. */
export const viewer =
  ({ store, embed }: Tools) =>
  (user: Me, reservation: StoredReservation) => {
    const space = store.table(spaceTable).get(reservation.spaceId);
    const { event, paymentProofUrl, paymentProofType, ...booking } = reservation;
    // Who registered for a class, and the code that lets people in, are for its own routes to tell.
    const { registrants, shareCode, ...openEvent } = event ?? { registrants: [], shareCode: '' };
    const shown = {
      ...embed(booking, 'userId', 'unitId', 'cancelledBy'),
      spaceId: space ? spaceFor(user, space) : reservation.spaceId,
      ...(event && { event: openEvent }),
    };
    if (isManager(user) || isTheirs(reservation, user)) return { ...shown, paymentProofUrl, paymentProofType };
    if (user.role !== 'SECURITY') return shown;
    const { cost, deposit, totalAmount, extraHoursAmount, ...booked } = shown;
    return booked;
  };
