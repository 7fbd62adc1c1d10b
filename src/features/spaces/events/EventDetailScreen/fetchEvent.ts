import { eventsAPI, type Event } from '@/api/events';
import { idOf } from '@/api/refs';
import { reservationsAPI } from '@/api/reservations';
import { spacesAPI } from '@/api/spaces';
import { fallBackTo } from '@/config/log';
import type { Routes } from '@/kit/screens';

/** An event with what only its area and its booking tell. */
export interface EventPage {
  event: Event;
  usageRules?: string;
  /** The administration has yet to approve it: until then only its organiser and the managers see it. */
  isWaiting: boolean;
}

const rulesOf = async (spaceId: string) => (await spacesAPI.getById(spaceId)).space.usageRules;
const isPending = async (id: string) => (await reservationsAPI.getById(id)).reservation.status === 'PENDING';

export async function fetchEvent({ eventId = '', code }: Routes['EventDetail']): Promise<EventPage> {
  const { event } = await (code ? eventsAPI.getByCode(code) : eventsAPI.getById(eventId));
  const { _id, spaceId, canManage = false } = event;
  const [usageRules, isWaiting] = await Promise.all([
    spaceId ? rulesOf(idOf(spaceId)).catch(fallBackTo(undefined)) : undefined,
    canManage && isPending(_id).catch(fallBackTo(false)),
  ]);
  return { event, usageRules, isWaiting };
}
