/*
 * Fetches a summary of the administration's work over one day or week: counts by kind, and
 * optionally a timeline of single entries. One request brings it all, and the period defaults to a
 * day.
 */
import { get } from './client';

export type JournalPeriod = 'day' | 'week';

export interface JournalItem {
  id: string;
  type: string;
  createdAt: string;
  actorName?: string;
  /** What it is about; depends on the type. */
  meta?: Record<string, string | undefined>;
}

/**
 * Record<Single, number> below demands a count for each of these names, so adding one here makes
 * it required in every journal.
 */
type Single =
  | 'reservationApprovals'
  | 'userApprovals'
  | 'adminVisits'
  | 'broadcasts'
  | 'calendarEvents'
  | 'accountStatements'
  | 'aiDocuments'
  | 'patrolRoutes'
  | 'protocols'
  | 'providers';

/** What the administration did in a day or a week. */
export interface ActivityJournal {
  period: JournalPeriod;
  fromKey: string;
  toKey: string;
  total: number;
  timeline?: JournalItem[];
  singles: Record<Single, number>;
  reports: { received: number; taken: number; closed: number; open: number };
  messages: { received: number; answered: number };
  ai: { received: number; answered: number };
  expedientes: { llamados: number; multas: number; answered: number };
}

export const adminActivityAPI = {
  getJournal: (date?: string, period: JournalPeriod = 'day') =>
    get<ActivityJournal>('/admin-activity/journal', { period, date }),
};
