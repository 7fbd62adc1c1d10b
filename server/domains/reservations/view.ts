import { isManager, type Me, type Tools } from '../../domain';
import { spaceFor, spaceTable } from '../spaces/records';
import type { StoredReservation } from './records';

/** When a reservation is over: at its end, or earlier if it was cancelled or rejected. */
const overAt = ({ status, endTime, cancelledAt, createdAt = '' }: StoredReservation) =>
  cancelledAt ?? (status === 'REJECTED' ? createdAt : endTime);

/** Whether a reservation is somebody's own or their household's, but not one of those who lived in the unit before. */
export const isTheirs = (booking: StoredReservation, user: Me) =>
  booking.userId === user._id || user.hadUnit(booking.unitId, overAt(booking));

/** Whether a reservation is for this very person. While nobody is assigned to it, it is for everybody of its unit. */
export const isFor = (booking: StoredReservation, user: Me) =>
  booking.unassigned ? isTheirs(booking, user) : booking.userId === user._id;

/** A reservation as somebody may see it: guards see no amounts, and only household and managers the payment proof. */
export const viewer =
  ({ store, clock, embed }: Tools) =>
  (user: Me, reservation: StoredReservation) => {
    const space = store.table(spaceTable).get(reservation.spaceId);
    const { event, paymentProofUrl, paymentProofType, ...booking } = reservation;
    // The routes of events decide who sees an event's participants and its share code.
    const { registrants, shareCode, ...openEvent } = event ?? { registrants: [], shareCode: '' };
    const shown = {
      ...embed(booking, 'userId', 'unitId', 'cancelledBy'),
      spaceId: space ? spaceFor(user, space, clock.day()) : reservation.spaceId,
      event: event && openEvent,
    };
    if (isManager(user) || isTheirs(reservation, user)) return { ...shown, paymentProofUrl, paymentProofType };
    if (user.role !== 'SECURITY') return shown;
    const { cost, deposit, totalAmount, extraHoursAmount, ...booked } = shown;
    return booked;
  };
