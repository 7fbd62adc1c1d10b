import { reservationsAPI, type ReservationDetail } from '@/api/reservations';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';

/** After a change whose answer got lost: what `read` finds in the booking as it stands now is the result after all. */
export const asItStands = <R>(id: string, read: (now: ReservationDetail) => R) =>
  afterLostAnswer(async () => read(await reservationsAPI.getById(id)));
