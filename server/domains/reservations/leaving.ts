import type { Place, Tools } from '../../domain';
import { otherHomes } from '../places';
import { bookingName, cancelBooking } from './ending';
import { isHeld, reservationTable } from './records';

/**
 * Settles the upcoming reservations and event registrations of somebody who has left a unit. They move to another unit
 * of theirs in the building, else to the people who stay in the unit. If nobody stays they are cancelled, and so are
 * events without their organiser. Call it after the place was removed.
 */
export function leaveBookings(tools: Pick<Tools, 'store' | 'clock' | 'notify'>, place: Place, by: string) {
  const { store, clock, notify } = tools;
  const { userId, propertyId, unitId } = place;
  const homes = otherHomes(store, place);
  if (!unitId || homes.includes(unitId)) return;
  const [home] = homes;
  const left = store.membersOf(unitId);
  const heir = left.find(({ passwordHash }) => passwordHash) ?? left[0];

  for (const booking of store.table(reservationTable).of(propertyId)) {
    const { event, startTime, unassigned } = booking;
    if (!isHeld(booking) || startTime <= clock.iso()) continue;
    const passOn = (title: string, data: { reservationId: string } | { eventId: string }) =>
      notify(
        { unit: unitId },
        { type: 'RESERVATION_CREATED', title, message: bookingName(tools, booking), data, preference: 'reservations' },
        { except: by },
      );

    const seat = event?.registrants.find((each) => each.userId === userId && each.unitId === unitId);
    if (event && seat) {
      if (home) seat.unitId = home;
      else if (heir) {
        seat.userId = heir._id;
        passOn(`Tu unidad está inscrita: ${event.description}`, { eventId: booking._id });
      } else event.registrants = event.registrants.filter((each) => each !== seat);
    }

    const isTheirs = booking.userId === userId || (unassigned && !heir);
    if (booking.unitId !== unitId || !isTheirs) continue;
    if (home) booking.unitId = home;
    else if (event || !heir) cancelBooking(tools, booking, { by, reason: 'Quien reservó ya no está en la unidad' });
    else {
      Object.assign(booking, { userId: undefined, unassigned: true });
      passOn('Una reserva pasó a tu unidad', { reservationId: booking._id });
    }
  }
}
