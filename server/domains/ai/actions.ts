import type { Reservation, Visit } from '../../../src/api/records';
import { HOUR, isAdministration, type Call, type Tools } from '../../domain';
import { reservationTable } from '../reservations/records';
import { spaceTable } from '../spaces';
import { visitTable } from '../visits';
import { ended, joined, timeWords } from './words';

/** What the assistant can do for somebody once they say yes. The types are those that the app draws. */
export type Action =
  | { type: 'reservation'; spaceId: string; startTime: string; endTime: string }
  | { type: 'visitor'; names: string[]; expectedDate: string }
  | { type: 'cancel_reservation'; reservationId: string }
  | { type: 'cancel_visit'; visitId: string };

export function actionBook(tools: Tools) {
  const { store, clock, callFor } = tools;
  const words = timeWords(clock);
  const spaceOf = (id: string | undefined) => store.table(spaceTable).get(id);

  const bookingWords = ({ spaceId, startTime, endTime }: { spaceId: string; startTime: string; endTime: string }) =>
    `${spaceOf(spaceId)?.name}, ${words.day(clock.dayOf(startTime))}, ${words.span(startTime, endTime)}`;
  const visitWords = (names: string[], expectedDate: string) => `${joined(names)}, ${words.moment(expectedDate)}`;

  /** What an action is about, read off nothing but its own arguments. */
  const about = (action: Action): string => {
    if (action.type === 'reservation') return bookingWords(action);
    if (action.type === 'visitor') return visitWords(action.names, action.expectedDate);
    if (action.type === 'cancel_reservation') {
      const booking = store.table(reservationTable).get(action.reservationId);
      return booking ? bookingWords(booking) : 'una reserva que ya no existe';
    }
    const visit = store.table(visitTable).get(action.visitId);
    return visit
      ? visitWords(
          visit.visitors.map(({ name }) => name),
          visit.expectedDate,
        )
      : 'una visita que ya no existe';
  };

  const isLate = (id: string) => {
    const booking = store.table(reservationTable).get(id);
    const cutoff = (spaceOf(booking?.spaceId)?.cancellationCutoffHours ?? 0) * HOUR;
    return booking?.status === 'ACTIVE' && clock.now() > Date.parse(booking.startTime) - cutoff;
  };

  return {
    bookingWords,
    visitWords,
    /** What somebody is asked before it is done. */
    question(action: Action): string {
      const what = about(action);
      if (action.type === 'visitor') return ended(`Anunciar la visita de ${what}`);
      if (action.type === 'cancel_visit')
        return `${ended(`Cancelar la visita de ${what}`)} Su código QR dejará de servir.`;
      if (action.type === 'cancel_reservation') {
        const late = isLate(action.reservationId)
          ? ' Ya pasó el plazo para cancelar, y la administración lo sabrá.'
          : '';
        return ended(`Cancelar la reserva de ${what}`) + late;
      }
      const waits = spaceOf(action.spaceId)?.requiresApproval
        ? ' Queda pendiente hasta que la administración la apruebe.'
        : '';
      return ended(`Reservar ${what}`) + waits;
    },
    /** Does it the way the person would, with all checks of that moment. Gives what is to be told of it. */
    async run(call: Call, action: Action): Promise<string> {
      const what = about(action);
      if (action.type === 'reservation') {
        const { spaceId, startTime, endTime } = action;
        const { user } = call;
        const holder = !user.unitId && isAdministration(user) ? { forAdministration: true } : { unitId: user.unitId };
        const booking = { spaceId, startTime, endTime, ...holder };
        const { reservation } = await callFor<{ reservation: Reservation }>(call, 'POST /reservations', booking);
        return reservation.status === 'PENDING'
          ? `${ended(`Listo, pedí la reserva: ${what}`)} Te avisaremos cuando la administración responda.`
          : ended(`Listo, quedó reservado: ${what}`);
      }
      if (action.type === 'visitor') {
        const { names, expectedDate } = action;
        const visit = { visitType: 'VISIT', expectedDate, visitors: names.map((name) => ({ name })) };
        await callFor<{ visit: Visit }>(call, 'POST /visits', visit);
        return `${ended(`Listo, anuncié la visita de ${what}`)} Su código QR está en Mis visitas.`;
      }
      if (action.type === 'cancel_visit') {
        await callFor(call, `DELETE /visits/${action.visitId}`);
        return ended(`Listo, cancelé la visita de ${what}`);
      }
      const cancelled = await callFor<{ lateCancellation: boolean }>(
        call,
        `PATCH /reservations/${action.reservationId}/cancel`,
      );
      const late = cancelled.lateCancellation ? ' Fue fuera de plazo, y la administración lo sabe.' : '';
      return ended(`Listo, cancelé la reserva de ${what}`) + late;
    },
  };
}
