import { expedienteAPI, type ExpedienteFields } from '@/api/expediente';
import { idOf, recordOf } from '@/api/refs';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { formatUnit } from '@/kit/values/units';
import { useAuth } from '@/session/session';

/** Issues a measure. After a lost answer, trying again doesn't fine anybody a second time without asking. */
export function useIssue() {
  const { user } = useAuth();
  return useSendOnce({
    kind: 'measure',
    send: (fields: ExpedienteFields) => expedienteAPI.create(fields),
    recordIn: ({ expediente }) => expediente,
    // Only one's own: a colleague may have issued a measure to the same unit.
    list: async () =>
      ((await expedienteAPI.list()).expedientes ?? []).filter(({ issuedBy }) => idOf(issuedBy) === user?._id),
    isSame: (measure, sent) =>
      measure.type === sent.type && idOf(measure.unitId) === sent.unitId && measure.title === sent.title,
    madeAt: ({ createdAt }) => createdAt,
    nameOf: ({ title, unitId }) => [title, formatUnit(recordOf(unitId))].filter(Boolean).join(', '),
  });
}
