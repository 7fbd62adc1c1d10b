import { isDeepStrictEqual } from 'node:util';
import type { Suspension } from '@/api/spaces';
import type { Me, Tools } from '../../domain';
import { activityTable } from '../adminActivity/activities';
import { cancelBooking } from '../reservations/ending';
import { reservationBook } from '../reservations/records';
import { slotBook } from '../reservations/slots';
import { covers, shownClosing, type StoredSpace } from './records';

/** Suspends areas, and changes or lifts their suspensions. */
export function closingBook(tools: Tools) {
  const { store, clock } = tools;
  const book = slotBook(tools, reservationBook(tools));
  /**
   * What somebody's form has just made of the suspension that it showed, until they look at the list of areas again.
   * Sent once more after a lost response, the form still means that one, though the area may show the next by then.
   */
  const justSent = new Map<string, { space: StoredSpace; days?: Suspension }>();

  /**
   * Suspends an area, besides its other suspensions or in place of `former`. Cancels its reservations on those days,
   * also current ones, and returns how many there were.
   */
  function suspend(space: StoredSpace, days: Suspension, user: Me, former?: Suspension): number {
    const { propertyId, name, closings = [] } = space;
    const others = closings.filter((each) => ![former, days].some((one) => isDeepStrictEqual(each, one)));
    space.closings = [...others, days];
    // The area's form sends its suspension each time it is saved.
    const hadThem = closings.some((each) => each.startDate === days.startDate && each.endDate === days.endDate);
    const done = { type: 'SPACE_SUSPENDED', actorId: user._id, meta: { space: name } };
    if (!hadThem) store.table(activityTable).add({ propertyId, ...done });
    const reason = days.reason || 'El área no se puede reservar esos días.';
    const hit = book
      .heldIn(space)
      .filter(({ startTime, endTime }) => endTime > clock.iso() && covers(days, book.dayOf(space, startTime)));
    hit.forEach((each) => cancelBooking(tools, each, { by: user._id, reason }));
    return hit.length;
  }

  return {
    suspend,
    /** Changes or lifts the suspension that an area's form shows. Returns how many reservations were cancelled. */
    changeShown(space: StoredSpace, days: Suspension | null, user: Me): number {
      const sent = justSent.get(user._id);
      const shown = sent?.space === space ? sent.days : shownClosing(space, clock.day());
      justSent.set(user._id, { space, days: days ?? undefined });
      if (days) return suspend(space, days, user, shown);
      space.closings = space.closings?.filter((each) => !isDeepStrictEqual(each, shown));
      return 0;
    },
    /** To be called when somebody looks at the list: the form that they open next is a new one. */
    openAnew: ({ _id }: Me) => void justSent.delete(_id),
  };
}
