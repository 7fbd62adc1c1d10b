import { isManager, type Me, type Tools } from '../../domain';
import { spaceFor, spaceTable } from '../spaces/records';
import type { StoredReservation } from './records';

/** A household shares its bookings; those of the one before it are over. */
export const isTheirs = ({ userId, unitId, endTime }: StoredReservation, user: Me) =>
  userId === user._id || user.hadUnit(unitId, endTime);

/** One of their own. As long as it has nobody, it is everybody's in its unit. */
export const isFor = ({ userId, unitId, unassigned, endTime }: StoredReservation, user: Me) =>
  unassigned ? user.hadUnit(unitId, endTime) : userId === user._id;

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
