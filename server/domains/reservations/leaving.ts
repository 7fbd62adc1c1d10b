import type { Place, Tools } from '../../domain';
import { otherHomes } from '../places';
import { bookingName, cancelBooking } from './ending';
import { isHeld, reservationTable } from './records';

/**
 * What becomes of the bookings ahead of somebody who has left a unit, and of the classes they signed up for. They take
 * them along to another unit of theirs in the building; else they pass to those left behind. With nobody there they are
 * cancelled, as is a class without its organiser. To be called once the place is gone.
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
