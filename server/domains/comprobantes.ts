import type { PaymentProof } from '../../src/api/comprobantes';
import { dayKey, domain, HOUR, only, optional, table, type Stored } from '../domain';

/** A payment that an owner says to have made. */
export type StoredProof = Stored<PaymentProof> & { propertyId: string };

export const proofTable = table<StoredProof>(({ building, people, units, clock }) => [
  {
    propertyId: building._id,
    ownerId: people.owner._id,
    unitId: units['A-5B']._id,
    status: 'ENVIADO',
    fileUrl: '',
    submittedAt: clock.iso(-7 * HOUR),
  },
]);

export const comprobantes = domain(({ store, clock, embed }) => {
  const proofs = store.table(proofTable);
  return {
    'GET /comprobantes': only(['ADMIN', 'BOARD', 'SUPER_ADMIN'], ({ user, query }) => {
      const from = optional(query.from, dayKey, 'desde') ?? '';
      const to = optional(query.to, dayKey, 'hasta') ?? '9999';
      const day = ({ submittedAt }: StoredProof) => clock.dayOf(submittedAt);
      return {
        proofs: proofs
          .of(user.propertyId)
          .filter((each) => day(each) >= from && day(each) <= to)
          .map((each) => embed(each, 'ownerId', 'unitId')),
      };
    }),
  };
});
