import type { ReservationStatus } from '../../../../api/enums';
import { reservationsAPI } from '../../../../api/reservations';
import { afterLostAnswer } from '../../../../kit/lostAnswer';

/** After a lost answer: whether the booking stands as it was decided. */
export const afterDecision = (id: string, status: ReservationStatus) => (failure: unknown) =>
  afterLostAnswer(failure, async () => {
    const { reservation } = await reservationsAPI.getById(id);
    return reservation?.status === status || undefined;
  });
