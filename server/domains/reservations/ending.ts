import { heldSince, type Person, type Place, type Store, type Tools } from '../../domain';
import { spaceTable } from '../spaces/records';
import { reservationTable, sharedSince, type StoredReservation } from './records';

/** Whether a place makes a reservation of its unit its holder's, too. It does for whoever made it and has come back. */
export const hasPart = (place: Place, booking: StoredReservation) =>
  place.unitId === booking.unitId && (place.userId === booking.bookedBy || heldSince(place) <= sharedSince(booking));

/** The people of a reservation's unit whose it is, too. */
export const householdOf = (store: Store, booking: StoredReservation): Person[] =>
  store
    .membersOf(booking.unitId ?? '')
    .filter(({ _id }) => store.placesOf(_id).some((place) => hasPart(place, booking)));

/** Whom to notify about a reservation: its person, or its household while it has none. */
export const holderOf = (store: Store, booking: StoredReservation) => ({
  user: booking.userId ?? householdOf(store, booking).map(({ _id }) => _id),
  property: booking.propertyId,
});

/** "Terraza BBQ, 14/3 a las 12:00" */
export function bookingName({ store, clock }: Pick<Tools, 'store' | 'clock'>, each: StoredReservation): string {
  const [, month, day] = clock.dayOf(each.startTime).split('-').map(Number);
  const time = `${day}/${month} a las ${clock.timeOf(each.startTime)}`;
  return [store.table(spaceTable).get(each.spaceId)?.name, time].filter(Boolean).join(', ');
}

interface Ending {
  /** The id of whoever cancels, who gets no notice. */
  by: string;
  reason?: string;
  isLate?: boolean;
}

/** Cancels a reservation, and notifies whoever it was for and whoever had registered for its event. */
export function cancelBooking(
  tools: Pick<Tools, 'store' | 'clock' | 'notify'>,
  reservation: StoredReservation,
  { by, reason, isLate }: Ending,
) {
  const { store, clock, notify } = tools;
  const { _id, propertyId, event } = reservation;
  const message = [bookingName(tools, reservation), reason].filter(Boolean).join('. ');
  store.table(reservationTable).change(reservation, {
    status: 'CANCELLED',
    cancelledBy: by,
    cancelledAt: clock.iso(),
    cancellationReason: reason,
    lateCancellation: isLate,
  });
  notify(
    holderOf(store, reservation),
    {
      type: 'RESERVATION_REJECTED',
      title: 'Reserva cancelada',
      message,
      data: { reservationId: _id },
      preference: 'reservations',
    },
    { except: by },
  );
  if (!event) return;
  notify(
    { user: event.registrants.map(({ userId }) => userId), property: propertyId },
    {
      type: 'EVENT_CANCELLED',
      title: `Se canceló: ${event.description}`,
      message,
      preference: 'reservations',
    },
    { except: by },
  );
}
