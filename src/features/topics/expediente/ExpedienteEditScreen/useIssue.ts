import { expedienteAPI, type Expediente, type ExpedienteFields } from '../../../../api/expediente';
import { idOf } from '../../../../api/refs';
import { useSendOnce } from '../../../../kit/useSendOnce';

const aboutOf = ({ unitId, type }: ExpedienteFields | Expediente) => `${type} ${idOf(unitId)}`;

/** Issues a measure once, however often it is tried: nobody is fined twice because a text was corrected meanwhile. */
export const useIssue = () =>
  useSendOnce({
    kind: 'measure',
    send: async (fields: ExpedienteFields) => (await expedienteAPI.create(fields)).expediente,
    list: async () => (await expedienteAPI.list()).expedientes ?? [],
    isSame: (one, other) => aboutOf(one) === aboutOf(other),
    madeAt: ({ createdAt }) => createdAt,
  });
