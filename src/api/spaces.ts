import { del, get, patch, path, post, SLOW } from './client';
import { appendUpload, Multipart, type PickedFile } from './multipart';
import type { Attachment } from './records';

export interface Space {
  _id: string;
  name: string;
  description?: string;
  usageRules?: string;
  securityInstructions?: string;
  securityReminderMinutes?: number;
  icon?: string | null;
  imageUrl?: string;
  isActive?: boolean;
  cost?: number | string;
  requiresApproval?: boolean;
  /** Of this and the limits below, null and 0 mean that there is none. */
  capacity?: number | null;
  /** 60 when absent. */
  slotDurationMinutes?: number;
  bufferMinutes?: number;
  cancellationCutoffHours?: number;
  maxAdvanceDays?: number;
  windowOpenTime?: string;
  maxReservationsPerDay?: number | null;
  maxReservationsPerWeek?: number | null;
  allowPartial?: boolean;
  allowMultiSlot?: boolean;
  maxSlotsPerReservation?: number | null;
  allowEvents?: boolean;
  /** A day that is missing is open from 08:00 to 22:00. */
  schedule?: Partial<Record<Weekday, DaySchedule>>;
  rentalOptions?: RentalOption[];
  suspension?: Suspension | null;
  manuals?: Attachment[];
}

export type Weekday = 'monday' | 'tuesday' | 'wednesday' | 'thursday' | 'friday' | 'saturday' | 'sunday';

/** A closing time at or before the opening time lies on the next day. */
export interface DaySchedule {
  isOpen: boolean;
  openTime: string;
  closeTime: string;
}

/** A package in which a space is rented out: so many hours or a full day, at a price. */
export interface RentalOption {
  _id?: string;
  name: string;
  description?: string;
  isActive?: boolean;
  maxPeople?: number;
  fullDay?: boolean;
  /** null for a full day. */
  durationMinutes?: number | null;
  price: number;
  deposit?: number;
  /** Both null where there are no extra hours. */
  extraHoursPrice?: number | null;
  maxExtraHours?: number | null;
}

/** Days without bookings. */
export interface Suspension {
  startDate: string;
  endDate: string;
  reason?: string;
}

/** What the form of a common space sends. */
export type SpaceFields = Partial<Omit<Space, '_id' | 'imageUrl' | 'manuals'>>;

export const spacesAPI = {
  getAll: (activeOnly?: boolean) => get<{ spaces?: Space[] }>('/spaces', { activeOnly }),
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
