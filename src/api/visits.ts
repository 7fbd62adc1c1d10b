import { del, get, patch, path, post } from './client';
import type { VisitStatus, VisitType } from './enums';
import type { Ref, Unit, UserRef } from './records';

export interface Visitor {
  name: string;
  document?: string;
  phone?: string;
  plate?: string;
  arrived?: boolean;
  arrivedAt?: string;
}

export interface Visit {
  _id: string;
  visitType: VisitType;
  status: VisitStatus | 'REJECTED';
  expectedDate: string;
  /** The first one names the visit. */
  visitors: Visitor[];
  unitId?: Ref<Unit> | null;
  forAdministration?: boolean;
  plate?: string;
  note?: string;
  qrToken?: string;
  createdBy?: Ref<UserRef>;
  /** The resident who is visited. */
  userId?: Ref<UserRef>;
  /** When the first visitor came in, and the guard who let them in. */
  checkedInAt?: string;
  checkedInBy?: Ref<UserRef>;
  /** The visit is an entry with a frequent visitor's pass. */
  frequentVisitorId?: string;
  /** The unit has nobody who could be notified. */
  noResidents?: boolean;
  createdAt: string;
  /** Of a visit that stayed too long: its unit in words, and by how many hours. */
  unit?: string;
  hoursElapsed?: number;
}

export type VisitorFields = Omit<Visitor, 'arrived' | 'arrivedAt'>;

export interface VisitFields {
  visitType: VisitType;
  expectedDate: string;
  visitors: VisitorFields[];
  note?: string;
}

/** A visit that the guard registers at the door, for a unit or for the administration. */
export interface WalkIn {
  visitType: VisitType;
  visitors: VisitorFields[];
  unitId?: string;
  /** Some members of the unit; all of them when absent. */
  recipientIds?: string[];
  forAdministration?: true;
  plate?: string;
  note?: string;
}

export const visitsAPI = {
  create: (fields: VisitFields) => post<{ visit: Visit }>('/visits', fields),
  getMyVisits: (status?: VisitStatus) => get<{ visits?: Visit[] }>('/visits/my-visits', { status }),
  getDayLog: (date: string) => get<{ visits?: Visit[] }>('/visits/day-log', { date }),
  getAll: (query?: { status?: VisitStatus }) => get<{ visits?: Visit[] }>('/visits/all', query),
  remove: (id: string) => del(path`/visits/${id}`),

  validateQR: (qrToken: string) => get<{ visit: Visit }>(path`/visits/validate/${qrToken}`),
  /** The whole visit, or the visitors at those places of its list; plates by place. */
  checkIn: (
    qrToken: string,
    visitorIndexes?: number[],
    plate?: string,
    visitorPlates?: Record<number, string>,
    note?: string,
  ) => post<{ visit: Visit }>(path`/visits/checkin/${qrToken}`, { visitorIndexes, plate, visitorPlates, note }),
  registerBySecurity: (fields: WalkIn) => post<{ visit: Visit }>('/visits/register-visit', fields),

  /** Those still inside past the building's time limit. */
  getOvertime: () => get<{ visits?: Visit[] }>('/visits/overtime'),
  markDeparted: (id: string) => patch(path`/visits/${id}/depart`),

  getPendingValidation: () => get<{ visits?: Visit[] }>('/visits/pending-validation'),
  validateByOwner: (id: string, action: 'approve' | 'reject', rejectedReason?: string) =>
    patch(path`/visits/${id}/validate`, { action, rejectedReason }),
  /** For a guard who has asked the unit by other means, by phone, say. */
  validateByAlternate: (id: string, note?: string) =>
    patch<{ visit: Visit }>(path`/visits/${id}/validate-alternate`, { note }),
};
