import { eventsAPI, type Event } from '@/api/events';
import { reservationsAPI } from '@/api/reservations';
import type { Routes } from '@/kit/routing/screens';

export interface EventPage {
  event: Event;
  /** The administration has yet to approve it: until then only its organiser and the administration see it. */
  isWaiting: boolean;
}

/** Only the booking, which has the event's id, says whether it waits. A failure is thrown: else it would look open. */
const isPending = async (id: string) => (await reservationsAPI.getById(id)).reservation?.status === 'PENDING';

export async function fetchEvent({ eventId = '', code }: Routes['EventDetail']): Promise<EventPage> {
  const { event } = await (code ? eventsAPI.getByCode(code) : eventsAPI.getById(eventId));
  return { event, isWaiting: !!event.canManage && (await isPending(event._id)) };
}
