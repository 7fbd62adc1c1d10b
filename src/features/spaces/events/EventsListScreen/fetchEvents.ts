import { eventsAPI, type Event } from '@/api/events';
import { reservationsAPI } from '@/api/reservations';
import { fallBackTo } from '@/config/log';

export interface ListedEvent extends Event {
  /** The administration has yet to approve it. */
  isWaiting: boolean;
}

/** The ids of bookings that wait for approval, which their events share: all for the administration, else one's own. */
async function idsOfWaiting(isAdmin: boolean) {
  const waiting = isAdmin
    ? (await reservationsAPI.getAll({ status: 'PENDING' })).reservations
    : await reservationsAPI.getMyReservations('PENDING');
  return (waiting ?? []).map(({ _id }) => _id);
}

export async function fetchEvents(isAdmin: boolean): Promise<ListedEvent[] | undefined> {
  const [{ events }, waiting] = await Promise.all([
    eventsAPI.list(),
    idsOfWaiting(isAdmin).catch(fallBackTo<string[]>([])),
  ]);
  return events?.map((event) => ({ ...event, isWaiting: waiting.includes(event._id) }));
}
