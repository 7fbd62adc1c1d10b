import { del, get, patch, path, post } from './client';
import { appendUpload, Multipart, type PickedFile } from './multipart';
import type { Event } from './records';
import type { EventFields } from './reservations';

type Answer = { event: Event };

export const eventsAPI = {
  list: () => get<{ events: Event[] }>('/events'),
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
  /** The event shows its space again. */
  removeCover: (id: string) => del(path`/events/${id}/cover`),
};
