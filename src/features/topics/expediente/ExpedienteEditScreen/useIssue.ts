import { expedienteAPI, type Expediente, type ExpedienteFields } from '@/api/expediente';
import { idOf } from '@/api/refs';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { useAuth } from '@/session/session';

const aboutOf = ({ unitId, type }: ExpedienteFields | Expediente) => `${type} ${idOf(unitId)}`;

/** Issues a measure once, however often it is tried: nobody is fined twice because a text was corrected meanwhile. */
export function useIssue() {
  const { user } = useAuth();
  return useSendOnce({
    kind: 'measure',
    send: async (fields: ExpedienteFields) => (await expedienteAPI.create(fields)).expediente,
    // A colleague may have something to say to the same unit.
    list: async () =>
      ((await expedienteAPI.list()).expedientes ?? []).filter(({ issuedBy }) => idOf(issuedBy) === user?._id),
    isSame: (one, other) => aboutOf(one) === aboutOf(other),
    madeAt: ({ createdAt }) => createdAt,
  });
}
