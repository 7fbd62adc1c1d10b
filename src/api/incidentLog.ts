/*
 * Adds incidents to the log and reads them back for a period. `create` is typed as returning
 * nothing, so a caller that wants the stored entry has to load the list again.
 */
import { get, post } from './client';
import type { ReportCategory } from './enums';
import type { Ref, Unit, UserRef } from './records';

export interface IncidentLogEntry {
  _id: string;
  category: ReportCategory;
  description: string;
  occurredAt: string;
  guardId?: Ref<UserRef>;
  affectedUnits?: Ref<Unit>[];
  responsibleUnit?: Ref<Unit> | null;
  createdAt?: string;
}

export interface IncidentFields {
  category: ReportCategory;
  description: string;
  affectedUnits: string[];
  responsibleUnit?: string;
  occurredAt: string;
}

export const incidentLogAPI = {
  create: (fields: IncidentFields) => post('/incident-logs', fields),
  // Only the end date is required; an absent start or category is not sent.
  getAll: (query: { startDate?: string; endDate: string; category?: ReportCategory }) =>
    get<{ incidentLogs?: IncidentLogEntry[] }>('/incident-logs', query),
};
