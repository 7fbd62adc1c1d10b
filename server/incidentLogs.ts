/*
 * Serves a building's guard log to security and management, filtered by period and category and
 * sorted latest first, and seeds two demo entries. Times are compared as text, which matches their
 * order in time as long as all are ISO in UTC.
 */
import type { ReportCategory } from '../src/api/enums';
import { domain, instant, only, optional, table } from './domain';

/** An entry of the guards' log. */
export interface StoredIncident {
  _id: string;
  propertyId: string;
  category: ReportCategory;
  description: string;
  guardId: string;
  occurredAt: string;
  createdAt?: string;
}

export const incidentTable = table<StoredIncident>('incidentLogs', ({ building, people, clock }) => [
  {
    propertyId: building._id,
    category: 'SEGURIDAD',
    description: 'Un auto sin identificación esperó media hora frente al portón.',
    guardId: people.guard2._id,
    occurredAt: clock.iso(-10 * 3_600_000),
    createdAt: clock.iso(-10 * 3_600_000),
  },
  {
    propertyId: building._id,
    category: 'INCIDENTE',
    description: 'Alarma falsa en el piso 4 de la torre B.',
    guardId: people.guard._id,
    occurredAt: clock.iso(-50 * 3_600_000),
    createdAt: clock.iso(-50 * 3_600_000),
  },
]);

export const incidentLogs = domain(({ store, embed }) => ({
  'GET /incident-logs': only(['SECURITY', 'ADMIN', 'BOARD', 'SUPER_ADMIN'], ({ user, query }) => {
    // The check returns the toISOString form, so the bound compares directly with occurredAt. An
    // absent start becomes the empty text, which sorts before every time.
    const from = optional(query.startDate, instant) ?? '';
    // '9999' sorts after any time in an earlier year, so an absent end sets no limit. Both bounds
    // are inclusive.
    const to = optional(query.endDate, instant) ?? '9999';
    return {
      incidentLogs: store
        .table(incidentTable)
        .of(user.propertyId)
        .filter((each) => each.occurredAt >= from && each.occurredAt <= to)
        .filter((each) => !query.category || each.category === query.category)
        .sort((a, b) => b.occurredAt.localeCompare(a.occurredAt))
        .map((each) => embed(each, 'guardId')),
    };
  }),
}));
