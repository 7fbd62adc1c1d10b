/*
 * Holds a building's warnings and fines, with three for the demo, and lists them to those who may
 * read them. The demo entries are dated back from the server's clock, so their ages stay the same
 * whenever it starts. The one route picks by role, unit and the requested view, and adds the unit
 * and the issuer to each entry.
 */
import type { Expediente } from '../../src/api/expediente';
import { DAY, domain, HOUR, table, type Stored } from '../domain';

/** A warning or a fine, from its issue to its resolution. */
export type StoredExpediente = Stored<Expediente> & { propertyId: string };

export const expedienteTable = table<StoredExpediente>(({ building, people, units, clock }) => {
  const issued = (unit: string, days: number) => ({
    propertyId: building._id,
    unitId: units[unit]._id,
    issuedBy: people.admin._id,
    createdAt: clock.iso(-days * DAY),
  });
  return [
    {
      ...issued('B-2C', 4),
      type: 'LLAMADO',
      status: 'EMITIDO',
      title: 'Ruido después de las 23:00',
      body: 'Los vecinos oyeron música hasta la madrugada.',
    },
    {
      ...issued('A-2D', 8),
      type: 'MULTA',
      status: 'DESCARGO',
      title: 'Mudanza sin aviso',
      body: 'La mudanza ocupó el ascensor un sábado por la tarde.',
      amount: 75,
      descargo: { submittedAt: clock.iso(-3 * HOUR) },
    },
    {
      ...issued('A-5A', 16),
      type: 'MULTA',
      status: 'EN_VOTACION',
      title: 'Daño en la pared del ascensor',
      body: 'Un mueble rayó la pared del ascensor de la torre A.',
      amount: 120,
      descargo: { submittedAt: clock.iso(-9 * DAY) },
    },
  ];
});

export const expediente = domain(({ store, embed }) => {
  const expedientes = store.table(expedienteTable);
  return {
    'GET /expediente': ({ user, query }) => {
      // An owner on the board has two views: the building's files, and their own.
      const isOwner = user.role === 'OWNER';
      // A board member who isn't an owner sees everything. One who is gets the building's files
      // only with `scope=junta`, and otherwise those of their own units. Anyone who fits neither
      // case gets an empty list, not an error.
      const seesAll = user.is('ADMIN', 'BOARD', 'SUPER_ADMIN') && (!isOwner || query.scope === 'junta');
      return {
        expedientes: expedientes
          .of(user.propertyId)
          .filter((each) => seesAll || (isOwner && user.unitIds.includes(each.unitId)))
          .map((each) => embed(each, 'unitId', 'issuedBy')),
      };
    },
  };
});
