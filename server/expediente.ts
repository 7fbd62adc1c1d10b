/*
 * Keeps a building's warnings and fines, seeds three demo entries, and answers the request that
 * lists them. Access is decided in expedientesOf, which starts from the user's own property; the
 * route can only narrow that result before each entry goes through embed with its unit and issuer.
 */
import { DAY, domain, table, type Me } from './domain';
import type { Store } from './store';

/** A warning or a fine, from its issue to its resolution. */
export interface StoredExpediente {
  _id: string;
  propertyId: string;
  unitId: string;
  type: 'LLAMADO' | 'MULTA';
  status: 'EMITIDO' | 'DESCARGO' | 'EN_VOTACION' | 'RESUELTO' | 'CERRADO';
  title: string;
  amount: number;
  issuedBy: string;
  createdAt?: string;
  descargoAt?: string;
}

export const expedienteTable = table<StoredExpediente>('expedientes', ({ building, people, units, clock }) => {
  // Days count back from the clock's present: 16 puts the issue 16 days ago, ahead of that entry's
  // descargoAt of 9 days ago.
  const issued = (unit: string, days: number) => ({
    propertyId: building._id,
    unitId: units[unit]._id,
    issuedBy: people.admin._id,
    createdAt: clock.iso(-days * DAY),
  });
  return [
    { ...issued('B-2C', 4), type: 'LLAMADO', status: 'EMITIDO', title: 'Ruido después de las 23:00', amount: 0 },
    {
      ...issued('A-2D', 8),
      type: 'MULTA',
      status: 'DESCARGO',
      title: 'Mudanza sin aviso',
      amount: 75,
      descargoAt: clock.iso(-3 * 3_600_000),
    },
    {
      ...issued('A-5A', 16),
      type: 'MULTA',
      status: 'EN_VOTACION',
      title: 'Daño en la pared del ascensor',
      amount: 120,
      descargoAt: clock.iso(-9 * DAY),
    },
  ];
});

const managers = ['ADMIN', 'BOARD', 'SUPER_ADMIN'] as const;

/**
 * Managers get the whole building, owners the entries of their own units, and anyone else an empty
 * list. The manager test comes first, so an owner who passes it isn't cut down to their units
 * here.
 */
export const expedientesOf = (store: Store, user: Me) =>
  store
    .table(expedienteTable)
    .of(user.propertyId)
    .filter((each) => user.is(...managers) || (user.role === 'OWNER' && user.unitIds.includes(each.unitId)));

export const expediente = domain(({ store, embed }) => ({
  'GET /expediente': ({ user, query }) => ({
    expedientes: expedientesOf(store, user)
      // An owner on the board has two views: the building's files, and their own.
      .filter((each) => query.scope === 'junta' || user.role !== 'OWNER' || user.unitIds.includes(each.unitId))
      .map((each) => embed(each, 'unitId', 'issuedBy')),
  }),
}));
