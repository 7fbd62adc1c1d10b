import { reservationsAPI } from '@/api/reservations';
import { asItStands } from './asItStands';

/** Tells whether the server counts it as late. */
export const cancelReservation = ({ _id }: { _id: string }, reason?: string) =>
  reservationsAPI
    .cancel(_id, reason)
    .catch(asItStands(_id, ({ reservation }) => reservation.status === 'CANCELLED' && reservation));

/** How many people somebody brings to a shared slot. */
export const changeParticipants = ({ _id }: { _id: string }, count: number) =>
  reservationsAPI.updateParticipants(_id, count).catch(asItStands(_id, (now) => now.reservation.spots === count));
