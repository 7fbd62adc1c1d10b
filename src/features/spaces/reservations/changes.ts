import { reservationsAPI, type ReservationDetail } from '@/api/reservations';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';

/**
 * For the `catch` of a change to a booking. Where only the answer got lost, the booking is read again, and what `read`
 * finds in it is the result after all.
 */
export const afterLostChange = <R>(id: string, read: (now: ReservationDetail) => R) =>
  afterLostAnswer(async () => read(await reservationsAPI.getById(id)));

/** The answer says whether the server counts the cancellation as late. */
export const cancelReservation = ({ _id }: { _id: string }, reason?: string) =>
  reservationsAPI
    .cancel(_id, reason)
    .catch(afterLostChange(_id, ({ reservation }) => reservation.status === 'CANCELLED' && reservation));

/** How many people somebody brings to a shared slot. */
export const changeParticipants = ({ _id }: { _id: string }, count: number) =>
  reservationsAPI.updateParticipants(_id, count).catch(afterLostChange(_id, (now) => now.reservation.spots === count));
