import { del, get, patch, path, post, SLOW } from './client';
import { appendUpload, Multipart, type PickedFile } from './multipart';
import type { Space, Suspension } from './records';

/** The whole form of a common space; its screens know the values. */
export type SpaceFields = Partial<Omit<Space, '_id' | 'imageUrl' | 'manuals'>>;

export const spacesAPI = {
  getAll: (activeOnly?: boolean) => get<{ spaces: Space[] }>('/spaces', { activeOnly }),
  getById: (id: string) => get<{ space: Space }>(path`/spaces/${id}`),
  create: (form: SpaceFields) => post<{ space: Space }>('/spaces', form),
  /** A suspension cancels the bookings of its days. */
  update: (id: string, fields: SpaceFields) => patch<{ cancelledReservations?: number }>(path`/spaces/${id}`, fields),
  suspendAll: (body: Suspension | { clear: true }) =>
    post<{ updated: number; cancelledReservations?: number }>('/spaces/suspend-all', body, SLOW),

  uploadImage: (id: string, file: PickedFile) =>
    post<{ space: Space }>(path`/spaces/${id}/image`, appendUpload(new Multipart(), 'image', file, 'area.jpg')),
  uploadManuals: (id: string, files: PickedFile[]) => {
    const form = new Multipart();
    for (const file of files) appendUpload(form, 'files', file, 'manual.pdf', 'application/pdf');
    return post<{ space: Space }>(path`/spaces/${id}/manuals`, form);
  },
  deleteManual: (id: string, manualId: string) => del<{ space: Space }>(path`/spaces/${id}/manuals/${manualId}`),
};
