import { del, get, patch, path, post } from './client';
import type { Ref, Unit } from './records';

/** 0 is Sunday; an end before the start lies on the next day. */
export interface ScheduleSlot {
  dayOfWeek: number;
  startTime: string;
  endTime: string;
}

export interface AccessCheck {
  allowed?: boolean;
  reason?: string;
}

/** Somebody with a pass that opens the gate again and again. */
export interface FrequentVisitor {
  _id: string;
  name: string;
  document?: string;
  phone?: string;
  relationship?: string;
  note?: string;
  accessType: 'PERMANENT' | 'SCHEDULED';
  schedule: ScheduleSlot[];
  /** The last day; no end when absent. */
  validUntil?: string | null;
  isActive: boolean;
  accessCount?: number;
  lastAccessAt?: string;
  lastAccessPlate?: string;
  unitId?: Ref<Unit>;
  /** Whether they may enter now. Only guards receive it. */
  accessCheck?: AccessCheck;
}

export type FrequentVisitorFields = Pick<
  FrequentVisitor,
  'name' | 'document' | 'phone' | 'relationship' | 'note' | 'accessType' | 'schedule' | 'validUntil'
>;

type Answer = { frequentVisitor: FrequentVisitor };
type List = { frequentVisitors?: FrequentVisitor[] };

export const frequentVisitorsAPI = {
  create: (fields: FrequentVisitorFields) => post<Answer & { qrCode: string }>('/frequent-visitors', fields),
  getMyFrequentVisitors: (activeOnly?: boolean) => get<List>('/frequent-visitors/my', { activeOnly }),
  getById: (id: string) => get<Answer>(path`/frequent-visitors/my/${id}`),
  /** The pass as a picture. */
  getQR: (id: string) => get<{ qrCode: string }>(path`/frequent-visitors/my/${id}/qr`),
  update: (id: string, fields: FrequentVisitorFields | { isActive: true }) =>
    patch<Answer>(path`/frequent-visitors/${id}`, fields),
  /** Deletes the pass for good. */
  remove: (id: string) => del(path`/frequent-visitors/${id}/permanent`),
  /** The pass is refused at the gate until it is activated again. */
  deactivate: (id: string) => del(path`/frequent-visitors/${id}`),

  validateQR: (code: string) => get<Answer & { accessCheck?: AccessCheck }>(path`/frequent-visitors/validate/${code}`),
  checkIn: (code: string, plate?: string) => post(path`/frequent-visitors/checkin/${code}`, { plate }),
  checkInById: (id: string, plate?: string) => post(path`/frequent-visitors/${id}/checkin`, { plate }),
  getAll: (query: { unitId: string; activeOnly: true }) => get<List>('/frequent-visitors/all', query),
};
