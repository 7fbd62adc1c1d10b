import { reservationsAPI } from '../../../api/reservations';
import { asItStands } from './asItStands';

/** Tells whether the server counts it as late. */
export const cancelReservation = ({ _id }: { _id: string }, reason?: string) =>
  reservationsAPI
    .cancel(_id, reason)
    .catch(asItStands(_id, ({ reservation }) => reservation.status === 'CANCELLED' && reservation));
