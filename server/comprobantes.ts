/*
 * Holds the payments that owners report and lists those of the caller's property for the
 * administering roles, optionally between two days. Each proof leaves with its user and unit
 * embedded.
 */
import { dayKey, domain, only, optional, table } from './domain';

/** A payment that an owner says to have made. */
export interface StoredProof {
  _id: string;
  propertyId: string;
  userId: string;
  unitId: string;
  status: 'ENVIADO' | 'REFLEJADO' | 'REVISAR';
  createdAt?: string;
}

export const proofTable = table<StoredProof>('comprobantes', ({ building, people, units, clock }) => [
  {
    propertyId: building._id,
    userId: people.owner._id,
    unitId: units['A-5B']._id,
    status: 'ENVIADO',
    createdAt: clock.iso(-7 * 3_600_000),
  },
]);

export const comprobantes = domain(({ store, clock, embed }) => ({
  'GET /comprobantes': only(['ADMIN', 'BOARD', 'SUPER_ADMIN'], ({ user, query }) => {
    // Both bounds are compared as text with day keys; '9999' sorts after any key of this century.
    const from = optional(query.from, dayKey, 'desde') ?? '';
    const to = optional(query.to, dayKey, 'hasta') ?? '9999';
    // Both end days count, by Panama's calendar: 03:00 UTC on 12 March still belongs to the 11th.
    const within = (instant = '') => clock.dayOf(instant) >= from && clock.dayOf(instant) <= to;
    return {
      proofs: store
        .table(proofTable)
        .of(user.propertyId)
        .filter((each) => within(each.createdAt))
        .map((each) => embed(each, 'userId', 'unitId')),
    };
  }),
}));
