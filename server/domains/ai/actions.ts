/*
 * Puts the assistant's actions into words and carries them out. An action is first turned into a
 * question for the person to confirm, and the same action is then run through the app's own
 * routes, which answer with what really happened. Both steps share one description of the action,
 * so the question and the final message speak of the same thing. Nothing is stored between them:
 * records are looked up again each time, and may have changed or gone in the meantime.
 */
import type { Reservation } from '@/api/reservations';
import type { Visit } from '@/api/visits';
import { HOUR, isAdministration, type Call, type Tools } from '../../domain';
import { reservationTable } from '../reservations/records';
import { spaceTable } from '../spaces';
import { visitTable } from '../visits';
import { ended, type Words } from './words';

/** What the assistant can do for somebody once they confirm it. The app has an icon for each `type`. */
export type Action =
  | { type: 'reservation'; spaceId: string; startTime: string; endTime: string }
  | { type: 'visitor'; names: string[]; expectedDate: string }
  | { type: 'cancel_reservation'; reservationId: string }
  | { type: 'cancel_visit'; visitId: string };

export function actionBook({ store, clock, callFor }: Tools, words: Words) {
  const { say, joined } = words;
  const spaceOf = (id: string | undefined) => store.table(spaceTable).get(id);

  // Only the start gives the day, so a booking that runs past midnight is worded under the day on
  // which it begins.
  const bookingWords = ({ spaceId, startTime, endTime }: { spaceId: string; startTime: string; endTime: string }) =>
    `${spaceOf(spaceId)?.name}, ${words.day(clock.dayOf(startTime))}, ${words.between(startTime, endTime)}`;
  const visitWords = (names: string[], expectedDate: string) => `${joined(names)}, ${words.moment(expectedDate)}`;

  /** Describes an action. Only its own arguments count, so that people confirm exactly what will be done. */
  const about = (action: Action): string => {
    if (action.type === 'reservation') return bookingWords(action);
    if (action.type === 'visitor') return visitWords(action.names, action.expectedDate);
    if (action.type === 'cancel_reservation') {
      // A cancellation carries just an id, so its details come from the record. If that has
      // disappeared, a general phrase takes their place and the question can still be asked.
      const booking = store.table(reservationTable).get(action.reservationId);
      return booking
        ? bookingWords(booking)
        : say('una reserva que ya no existe', 'a reservation that no longer exists');
    }
    const visit = store.table(visitTable).get(action.visitId);
    return visit
      ? visitWords(
          visit.visitors.map(({ name }) => name),
          visit.expectedDate,
        )
      : say('una visita que ya no existe', 'a visit that no longer exists');
  };

  // Tells whether cancelling now would miss the space's deadline. With a cutoff of 24 hours, a
  // booking for Saturday 18:00 is late from just after Friday 18:00; without a cutoff, only once
  // it has started. A booking that is missing or not ACTIVE, such as a pending one, is never late.
  const isLate = (id: string) => {
    const booking = store.table(reservationTable).get(id);
    const cutoff = (spaceOf(booking?.spaceId)?.cancellationCutoffHours ?? 0) * HOUR;
    return booking?.status === 'ACTIVE' && clock.now() > Date.parse(booking.startTime) - cutoff;
  };

  return {
    bookingWords,
    visitWords,
    /** The question that the person confirms. */
    question(action: Action): string {
      const what = about(action);
      if (action.type === 'visitor')
        return ended(say(`Registrar la visita de ${what}`, `Register the visit of ${what}`));
      if (action.type === 'cancel_visit') {
        const code = say('Su código QR dejará de servir.', 'Their QR code will stop working.');
        return `${ended(say(`Cancelar la visita de ${what}`, `Cancel the visit of ${what}`))} ${code}`;
      }
      if (action.type === 'cancel_reservation') {
        const late = say(
          ' Ya pasó el plazo para cancelar, y la administración lo sabrá.',
          ' It is past the deadline to cancel, and the administration will know.',
        );
        const question = ended(say(`Cancelar la reserva de ${what}`, `Cancel the reservation of ${what}`));
        return question + (isLate(action.reservationId) ? late : '');
      }
      const waits = say(
        ' Queda pendiente hasta que la administración la apruebe.',
        ' It stays pending until the administration approves it.',
      );
      // The note about approval depends on the space's current setting, while the message after
      // booking goes by the status that the route returns.
      return ended(say(`Reservar ${what}`, `Book ${what}`)) + (spaceOf(action.spaceId)?.requiresApproval ? waits : '');
    },
    /** Calls the same route as the app would, with all of its checks, and returns the assistant's message about it. */
    async run(call: Call, action: Action): Promise<string> {
      // Worded before the route is called, because a cancellation may change or remove the very
      // record that the description is read from.
      const what = about(action);
      if (action.type === 'reservation') {
        const { spaceId, startTime, endTime } = action;
        const { user } = call;
        // A member of the administration without a unit books on behalf of the administration.
        // Everyone else books for their unit, including administrators who have one.
        const holder = !user.unitId && isAdministration(user) ? { forAdministration: true } : { unitId: user.unitId };
        const booking = { spaceId, startTime, endTime, ...holder };
        const { reservation } = await callFor<{ reservation: Reservation }>(call, 'POST /reservations', booking);
        // Only PENDING means that approval is still awaited; any other status is announced as
        // booked.
        if (reservation.status !== 'PENDING')
          return ended(say(`Listo, quedó reservado: ${what}`, `Done, it is booked: ${what}`));
        const later = say(
          'Te avisaremos cuando la administración responda.',
          'We will notify you when the administration answers.',
        );
        return `${ended(say(`Listo, pedí la reserva: ${what}`, `Done, I requested the reservation: ${what}`))} ${later}`;
      }
      if (action.type === 'visitor') {
        const { names, expectedDate } = action;
        const visit = { visitType: 'VISIT', expectedDate, visitors: names.map((name) => ({ name })) };
        // A call that fails throws out of `run`, so the message of success is built only after the
        // route has accepted the request.
        await callFor<{ visit: Visit }>(call, 'POST /visits', visit);
        const code = say('Su código QR está en Mis visitas.', 'Their QR code is in My visits.');
        return `${ended(say(`Listo, registré la visita de ${what}`, `Done, I registered the visit of ${what}`))} ${code}`;
      }
      if (action.type === 'cancel_visit') {
        await callFor(call, `DELETE /visits/${action.visitId}`);
        return ended(say(`Listo, cancelé la visita de ${what}`, `Done, I cancelled the visit of ${what}`));
      }
      // The remaining type is `cancel_reservation`; a new action type needs its own branch above,
      // or it would end up here. Lateness is taken from the route's answer and not from `isLate`,
      // since the deadline may pass between the question and the confirmation.
      const { lateCancellation } = await callFor<{ lateCancellation: boolean }>(
        call,
        `PATCH /reservations/${action.reservationId}/cancel`,
      );
      const late = say(
        ' Fue fuera de plazo, y la administración lo sabe.',
        ' It was past the deadline, and the administration knows.',
      );
      const done = ended(say(`Listo, cancelé la reserva de ${what}`, `Done, I cancelled the reservation of ${what}`));
      return done + (lateCancellation ? late : '');
    },
  };
}

/**
 * Derived from the function, so that the type follows whatever it returns.
 */
export type ActionBook = ReturnType<typeof actionBook>;
