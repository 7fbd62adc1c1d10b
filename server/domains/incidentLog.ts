import { ReportCategory } from '../../src/api/enums';
import type { IncidentLogEntry } from '../../src/api/incidentLog';
import { domain, HOUR, instant, newest, oneOf, only, optional, table, type Stored } from '../domain';

/** An entry of the guards' log. */
export type StoredIncident = Stored<IncidentLogEntry> & { propertyId: string };

export const incidentTable = table<StoredIncident>(({ building, people, clock }) => [
  {
    propertyId: building._id,
    category: 'SEGURIDAD',
    description: 'Un auto sin identificación esperó media hora frente al portón.',
    guardId: people.guard2._id,
    occurredAt: clock.iso(-10 * HOUR),
  },
  {
    propertyId: building._id,
    category: 'INCIDENTE',
    description: 'Alarma falsa en el piso 4 de la torre B.',
    guardId: people.guard._id,
    occurredAt: clock.iso(-50 * HOUR),
  },
]);

export const incidentLog = domain(({ store, embed }) => {
  const incidents = store.table(incidentTable);
  return {
    'GET /incident-logs': only(['SECURITY', 'ADMIN', 'BOARD', 'SUPER_ADMIN'], ({ user, query }) => {
      const from = optional(query.startDate, instant) ?? '';
      const to = optional(query.endDate, instant) ?? '9999';
      const category = optional(query.category, oneOf, ReportCategory, 'categoría');
      return {
        incidentLogs: newest(incidents.of(user.propertyId), 'occurredAt')
          .filter((each) => each.occurredAt >= from && each.occurredAt <= to)
          .filter((each) => !category || each.category === category)
          .map((each) => embed(each, 'guardId')),
      };
    }),
  };
});
