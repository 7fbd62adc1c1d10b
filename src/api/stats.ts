/*
 * Fetches the figures behind the board, administration, user, server and assistant statistics.
 * Each method makes one read request and returns the answer untouched, with no defaults for
 * figures that are absent. The types therefore mark what may be missing, and whoever shows the
 * figures has to handle it.
 */
import { get } from './client';

/** The board's figures. Those without any data are missing. */
export interface BoardSummary {
  reservas: { thisMonth: number; topSpaces?: { name: string }[] };
  reportes: { open: number; closedThisMonth: number; avgOpenDays: number };
  /**
   * A `deltaUnits` of null means that there is no difference to show, unlike 0, which says that
   * nothing changed.
   */
  morosidad?: { total: number; unitsWithDebt: number; deltaUnits: number | null; periodLabel: string } | null;
  finanzas?: { year: number; closingMonth: number; statementId: string } | null;
  comunicados?: { title: string; readPct: number } | null;
  certificaciones: { expired: number; dueSoon: number; items?: { name: string }[] };
  expedientes: { enVotacion: number };
}

/** Bookings by month, the months as "2026-03". */
export interface SpaceUsageReport {
  months?: string[];
  areas: {
    spaceId: string;
    name: string;
    isActive?: boolean;
    total: number;
    hours: number;
    /**
     * Keyed by month, unlike the list of the same name above: `months["2026-03"]` is that month's
     * number. A key that isn't there reads as undefined although the type says number.
     */
    months: Record<string, number>;
  }[];
  totals?: Record<string, number>;
  grandTotal: number;
}

/** A missing figure counts as 0. */
export interface AdminStats {
  totalUsers?: number;
  totalUnits?: number;
  visitsToday?: number;
  activeReservations?: number;
  pendingUsers?: number;
  openReports?: number;
  pendingAIQuestions?: number;
  activeAssemblies?: number;
  newIncidents?: number;
}

/** Matters of one type that wait for somebody. */
export interface AttentionAlert {
  type: string;
  count: number;
  latestId?: string;
}

export interface ServerHealth {
  status: string;
  timestamp: string;
  uptimeSec: number;
  host: string;
  checks: { key: string; status: string }[];
  /** Sizes in bytes. */
  memory: { usedPct: number; available: number; total: number; swapUsed: number; swapTotal: number };
  disk?: { usedPct: number; available: number; total: number };
  cpu: { loadPct: number; load1: number; load5: number; load15: number; cores: number };
  mongo: { connected: boolean };
  ssl?: { daysLeft: number; validTo: string; autoRenew: boolean };
  node: string;
  process: { pid: number; rss: number };
}

/**
 * These names are the keys of both the totals and each building's figures, so one added here
 * becomes possible in both.
 */
export type AiFigure =
  | 'interactions'
  | 'chat'
  | 'comunicado'
  | 'calendar'
  | 'expediente'
  | 'gym'
  | 'broker'
  | 'activeUsers'
  | 'escalations'
  | 'inputTokens'
  | 'outputTokens';

export interface AiUsage {
  totals?: Partial<Record<AiFigure, number>>;
  /**
   * The figures lie flat beside the building's id and name, as in `{ propertyId, name, chat: 12
   * }`, not in an object of their own.
   */
  buildings?: ({ propertyId: string; name: string; provider?: string } & Partial<Record<AiFigure, number>>)[];
}

export const statsAPI = {
  getBoardSummary: () => get<BoardSummary>('/stats/board'),
  // The default applies only when the argument is left out or undefined: no argument asks for 6
  // months, while 0 is passed on as 0.
  getSpaceUsage: (months = 6) => get<SpaceUsageReport>('/stats/board/space-usage', { months }),
  getAdminStats: () => get<AdminStats>('/stats/admin'),
  getUserStats: () => get<{ activeReservations?: number; pendingVisits?: number }>('/stats/user'),
  getAlerts: () => get<{ alerts?: AttentionAlert[] }>('/stats/alerts'),
  getServerHealth: () => get<ServerHealth>('/stats/server-health'),
  getAiUsage: (days = 30) => get<AiUsage>('/stats/ai-usage', { days }),
};
