import { eventsAPI, type Event } from '@/api/events';
import { idOf, recordOf } from '@/api/refs';
import { reservationsAPI } from '@/api/reservations';
import type { Space } from '@/api/spaces';
import { fallBackTo } from '@/config/log';
import { text } from '@/i18n/text';
import { getPhase, startMs, type ReservationEntry } from '../rules';

/** A neighbour's class that the person has signed up for, as one of their bookings. */
const enrolled = (event: Event): ReservationEntry => ({
  _id: event._id,
  __enrolledClass: true,
  spaceId: {
    name: event.spaceName || recordOf(event.spaceId)?.name || text('reservations:list.classFallback'),
    icon: event.spaceIcon,
  } as Space,
  eventTitle: event.description || event.title || '',
  status: 'ACTIVE',
  startTime: event.startTime,
  endTime: event.endTime ?? '',
  isOpenEvent: true,
  exclusive: false,
  spots: event.myPeopleCount ?? 1,
});

/** The person's own bookings and the classes of others that they joined; without the classes if those fail to load. */
export async function fetchReservations(userId: string | undefined): Promise<ReservationEntry[]> {
  const [own, { events = [] }] = await Promise.all([
    reservationsAPI.getMyReservations(),
    eventsAPI.list().catch(fallBackTo({ events: [] })),
  ]);
  const joined = events.filter(({ isRegistered, creator }) => isRegistered && idOf(creator) !== userId);
  return [...own, ...joined.map(enrolled)];
}

/** The bookings to come or under way, the next first, and the finished ones, the latest first. */
export function byPhase(entries: ReservationEntry[], now = Date.now()) {
  const isOver = (entry: ReservationEntry) => getPhase(entry, now) === 'finished';
  return {
    open: entries.filter((entry) => !isOver(entry)).sort((a, b) => startMs(a) - startMs(b)),
    finished: entries.filter(isOver).sort((a, b) => startMs(b) - startMs(a)),
  };
}
