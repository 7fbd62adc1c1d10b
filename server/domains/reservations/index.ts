/*
 * Joins the routes for free slots, bookings and decisions into one domain. The tables come first
 * because everything else takes them, and the first two groups share one slot book.
 */
import { domain } from '../../domain';
import { bookings } from './booking';
import { reservationDecisions } from './decisions';
import { reservationBook } from './records';
import { freeSlots, slotBook } from './slots';

export { reservationTable, type StoredReservation } from './records';
export { isFor } from './view';

export const reservations = domain((tools) => {
  const book = reservationBook(tools);
  const slots = slotBook(tools, book);
  return {
    ...freeSlots(tools, book, slots),
    ...bookings(tools, book, slots),
    ...reservationDecisions(tools, book),
  };
});
