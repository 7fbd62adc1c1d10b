/*
 * Keeps a building's log of incidents: guards write it, and guards, administration and board read
 * it, filtered by time and category. A phone's clock may run a few minutes fast, so writing
 * accepts a time slightly ahead, and reading stretches the end of the period by the same margin.
 * If only one of the two allowed for it, a new entry could be refused, or saved and then missing
 * from a search up to now.
 */
import { ReportCategory } from '@/api/enums';
import type { IncidentLogEntry } from '@/api/incidentLog';
import {
  domain,
  fail,
  HOUR,
  instant,
  later,
  list,
  newest,
  oneOf,
  only,
  optional,
  table,
  text,
  type Stored,
} from '../domain';

type StoredIncident = Stored<IncidentLogEntry> & { propertyId: string };

/** How many minutes a phone's clock may be ahead of the server's. */
const CLOCKS_DIFFER_BY = 5;

export const incidentTable = table<StoredIncident>(({ building, people, units, clock }) => {
  // `more` is spread last, so it can replace the computed values: the entry about loud music gives
  // 74 hours but is set to 00:40 three days ago.
  const incident = (
    hoursAgo: number,
    guard: 'guard' | 'guard2',
    category: ReportCategory,
    description: string,
    more: Partial<StoredIncident> = {},
  ) => ({
    propertyId: building._id,
    category,
    description,
    guardId: people[guard]._id,
    occurredAt: clock.iso(-hoursAgo * HOUR),
    affectedUnits: [],
    ...more,
  });
  // The ages run from 10 hours to 100 days, so that different periods find different entries; 30 ×
  // 24 + 60 hours is 32 and a half days.
  return [
    incident(10, 'guard2', 'SEGURIDAD', 'Un auto sin identificación esperó media hora frente al portón.'),
    incident(50, 'guard', 'INCIDENTE', 'Alarma falsa en el piso 4 de la torre B.', {
      affectedUnits: [units['B-4C']._id, units['B-4D']._id],
    }),
    incident(
      74,
      'guard2',
      'INCIDENTE',
      'Música alta pasada la medianoche. Se llamó dos veces; a la segunda la bajaron. Los vecinos de al lado y de abajo pidieron que quede anotado.',
      {
        occurredAt: clock.at(-3, '00:40'),
        affectedUnits: [units['A-5B']._id, units['A-4A']._id],
        responsibleUnit: units['A-5A']._id,
      },
    ),
    incident(77, 'guard2', 'REPORTE_EQUIPO', 'La barrera de salida no baja sola. Se cierra a mano.'),
    incident(
      150,
      'guard',
      'REPORTE_MANTENIMIENTO',
      'Fuga de agua en el pasillo del sótano 1. Se avisó a mantenimiento.',
    ),
    incident(
      30 * 24 + 60,
      'guard',
      'OTRA_SITUACION',
      'Apareció un perro sin dueño en el parque. Lo recogió una vecina.',
    ),
    incident(100 * 24, 'guard2', 'SEGURIDAD', 'Corte de luz de cuarenta minutos. La planta arrancó sola.'),
  ];
});

export const incidentLog = domain(({ store, clock, embed }) => {
  const incidents = store.table(incidentTable);
  // Puts the guard and the units in place of their ids. Both routes answer through it, so a new
  // entry looks the same as a listed one.
  const show = (each: StoredIncident) => embed(each, 'guardId', 'affectedUnits', 'responsibleUnit');

  return {
    'GET /incident-logs': only(['SECURITY', 'ADMIN', 'BOARD', 'SUPER_ADMIN'], ({ user, query }) => {
      const from = optional(query.startDate, instant) ?? '';
      // Stays undefined when no end is asked for, and the upper limit then falls away. An end of
      // 12:00 still lets through an entry stamped 12:05.
      const end = optional(query.endDate, instant);
      const category = optional(query.category, oneOf, ReportCategory, 'categoría');
      return {
        incidentLogs: newest(incidents.of(user.propertyId), 'occurredAt')
          .filter((each) => each.occurredAt >= from && (!end || each.occurredAt <= later(end, CLOCKS_DIFFER_BY)))
          .filter((each) => !category || each.category === category)
          .map(show),
      };
    }),

    'POST /incident-logs': only(['SECURITY'], ({ user, body }) => {
      // The user goes along with the id, so that a unit of another building is refused. Only the
      // id is stored.
      const unit = (id: unknown) => store.units.need(text(id, 'unidad'), user)._id;
      const occurredAt = instant(body.occurredAt);
      // Five minutes ahead passes, six is refused.
      if (occurredAt > later(clock.iso(), CLOCKS_DIFFER_BY))
        fail(400, 'Esa fecha y hora todavía no han llegado.', 'FUTURE_DATE');
      // Guard and building come from the user who is signed in, not from the body, so nobody can
      // write in another's name.
      const entry = incidents.add({
        category: oneOf(body.category, ReportCategory, 'categoría'),
        description: text(body.description, 'descripción'),
        affectedUnits: list(body.affectedUnits, unit, 'unidades'),
        responsibleUnit: optional(body.responsibleUnit, unit),
        occurredAt,
        guardId: user._id,
        propertyId: user.propertyId,
      });
      return { incidentLog: show(entry) };
    }),
  };
});
