import { reservationsAPI } from '../../../api/reservations';
import { afterLostAnswer } from '../../../kit/lostAnswer';

/** Tells whether the server counts it as late. */
export const cancelReservation = ({ _id }: { _id: string }, reason?: string) =>
  reservationsAPI.cancel(_id, reason).catch((failure) =>
    afterLostAnswer(failure, async () => {
      const { reservation } = await reservationsAPI.getById(_id);
      return reservation?.status === 'CANCELLED' ? { lateCancellation: reservation.lateCancellation } : undefined;
    }),
  );
