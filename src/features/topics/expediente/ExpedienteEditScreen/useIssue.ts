import { expedienteAPI, type ExpedienteFields } from '@/api/expediente';
import { idOf, recordOf } from '@/api/refs';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { formatUnit } from '@/kit/values/units';
import { useAuth } from '@/session/session';

/** Issues a measure once, however often it is tried: nobody is fined twice unasked, whatever was corrected meanwhile. */
export function useIssue() {
  const { user } = useAuth();
  return useSendOnce({
    kind: 'measure',
    send: (fields: ExpedienteFields) => expedienteAPI.create(fields),
    recordIn: ({ expediente }) => expediente,
    // A colleague may have something to say to the same unit.
    list: async () =>
      ((await expedienteAPI.list()).expedientes ?? []).filter(({ issuedBy }) => idOf(issuedBy) === user?._id),
    isSame: (measure, sent) =>
      measure.type === sent.type && idOf(measure.unitId) === sent.unitId && measure.title === sent.title,
    madeAt: ({ createdAt }) => createdAt,
    nameOf: ({ title, unitId }) => [title, formatUnit(recordOf(unitId))].filter(Boolean).join(', '),
  });
}
