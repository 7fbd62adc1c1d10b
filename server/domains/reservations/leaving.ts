import type { Person, Place, Tools } from '../../domain';
import { otherHomes } from '../places';
import { bookingName, cancelBooking, hasPart, householdOf } from './ending';
import { isHeld, reservationTable } from './records';

/**
 * Settles the upcoming reservations and event registrations of somebody who has left a unit. They move to another unit
 * of theirs in the building, else to the people who stay in the unit and had it by the time they were made. If there are
 * none they are cancelled, and so are events without their organiser. Call it after the place was removed.
 */
export function leaveBookings(tools: Pick<Tools, 'store' | 'clock' | 'notify'>, place: Place, by: string) {
  const { store, clock, notify } = tools;
  const { userId, propertyId, unitId } = place;
  const homes = otherHomes(store, place);
  if (!unitId || homes.includes(unitId)) return;
  const atHome = homes.length ? { unitId: homes[0], since: clock.iso() } : undefined;

  for (const booking of store.table(reservationTable).of(propertyId)) {
    const { event, startTime, bookedBy } = booking;
    if (!isHeld(booking) || startTime <= clock.iso()) continue;
    const tell = (heirs: Person[], title: string, data: { reservationId: string } | { eventId: string }) =>
      notify(
        { user: heirs.map(({ _id }) => _id), property: propertyId },
        { type: 'RESERVATION_CREATED', title, message: bookingName(tools, booking), data, preference: 'reservations' },
        { except: by },
      );

    const seat = event?.registrants.find((each) => each.userId === userId && each.unitId === unitId);
    if (event && seat) {
      const heirs = store.membersOf(unitId, seat.since);
      if (atHome) Object.assign(seat, atHome);
      else if (heirs.length) {
        seat.userId = (heirs.find(({ passwordHash }) => passwordHash) ?? heirs[0])._id;
        tell(heirs, `Tu unidad está inscrita: ${event.description}`, { eventId: booking._id });
      } else event.registrants = event.registrants.filter((each) => each !== seat);
    }

    if (booking.unitId !== unitId) continue;
    const heirs = householdOf(store, booking);
    const wasTheirs = booking.userId === userId || (bookedBy && hasPart(place, booking) && !heirs.length);
    if (!wasTheirs) continue;
    if (atHome) Object.assign(booking, atHome);
    else if (event || !heirs.length) {
      cancelBooking(tools, booking, { by, reason: 'Quien reservó ya no está en la unidad' });
    } else {
      Object.assign(booking, { userId: undefined, bookedBy: userId, unassigned: true });
      tell(heirs, 'Una reserva pasó a tu unidad', { reservationId: booking._id });
    }
  }
}
