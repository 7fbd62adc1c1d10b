import { del, get, patch, path, post } from './client';
import { appendUpload, Multipart, type PickedFile } from './multipart';
import type { Ref, UserRef } from './records';
import type { CostType, EventFields } from './reservations';
import type { Space } from './spaces';

/** A class or community event, under the `_id` of its booking. Its title is its description. */
export interface Event {
  _id: string;
  description: string;
  /** Older records have this instead of the description. */
  title?: string;
  startTime: string;
  endTime?: string;
  creator?: UserRef;
  instructor?: string;
  notes?: string;
  style?: string;
  scriptTitle?: string;
  coverUrl?: string;
  spaceId?: Ref<Pick<Space, '_id' | 'name'>>;
  spaceName?: string;
  spaceIcon?: string;
  spaceImageUrl?: string;
  spaceDescription?: string;
  spaceSecurityInstructions?: string;
  costType?: CostType;
  cost?: number;
  minCapacity?: number;
  maxCapacity?: number;
  registeredPeople?: number;
  /** Absent: no limit. */
  spotsLeft?: number | null;
  isRegistered?: boolean;
  myPeopleCount?: number;
  /** People of the organiser's own unit. */
  ownUnitParticipants?: number;
  registrationCutoffHours?: number;
  registrants?: EventRegistrant[];
  registrantsPublic?: boolean;
  canManage?: boolean;
  shareCode?: string;
}

export interface EventRegistrant {
  userId: string;
  name?: string;
  peopleCount?: number;
  isOrganizer?: boolean;
}

type Answer = { event: Event };

export const eventsAPI = {
  list: () => get<{ events?: Event[] }>('/events'),
  getById: (id: string) => get<Answer>(path`/events/${id}`),
  getByCode: (code: string) => get<Answer>(path`/events/code/${code}`),
  /** Also changes the number of people of a registration. */
  register: (id: string, peopleCount: number) => post<Answer>(path`/events/${id}/register`, { peopleCount }),
  unregister: (id: string) => patch<Answer>(path`/events/${id}/unregister`),
  updateOwnParticipants: (id: string, ownUnitParticipants: number) =>
    patch<Answer>(path`/events/${id}/own-participants`, { ownUnitParticipants }),
  update: (id: string, fields: EventFields) => patch(path`/events/${id}`, fields),
  uploadCover: (id: string, image: PickedFile) =>
    post(path`/events/${id}/cover`, appendUpload(new Multipart(), 'image', image, 'portada.jpg')),
  /** Without a cover, an event shows the picture of its space. */
  removeCover: (id: string) => del(path`/events/${id}/cover`),
};
