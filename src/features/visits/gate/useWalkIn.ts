import { useState } from 'react';
import type { Visit } from '../../../api/records';
import { idOf } from '../../../api/refs';
import { unitsAPI } from '../../../api/units';
import { visitsAPI, type WalkIn } from '../../../api/visits';
import { panamaDateKey } from '../../../i18n/format';
import { sortUnits } from '../../../kit/units';
import { useAsyncData } from '../../../kit/useAsyncData';
import { useAuth } from '../../../session/session';
import { useSendOnce } from './useSendOnce';
import type { WalkInForm } from './walkIn';

export const useBuildingUnits = (enabled = true) =>
  useAsyncData(async () => sortUnits((await unitsAPI.getAll()).units ?? []), [], {
    initial: [],
    enabled,
    reloadOnFocus: false,
  });

export function useWalkIn(start: Partial<WalkInForm>) {
  const { user } = useAuth();
  const [form, setForm] = useState<WalkInForm>({
    visitType: 'VISIT',
    forAdministration: false,
    unitId: null,
    recipients: 'ALL',
    visitors: [],
    plate: '',
    note: '',
    ...start,
  });

  const send = useSendOnce(
    async (fields: WalkIn) => (await visitsAPI.registerBySecurity(fields)).visit,
    async (fields) => {
      const { visits = [] } = await visitsAPI.getDayLog(panamaDateKey());
      return visits.find((visit) => idOf(visit.createdBy) === user?._id && isSame(visit, fields));
    },
  );
  return { form, change: (part: Partial<WalkInForm>) => setForm((now) => ({ ...now, ...part })), send };
}

const namesOf = (visitors: { name: string }[]) => visitors.map(({ name }) => name).join('\n');

const isSame = ({ status, forAdministration, unitId, visitors }: Visit, fields: WalkIn) =>
  (status === 'AWAITING_VALIDATION' || status === 'PENDING') &&
  (fields.forAdministration ? Boolean(forAdministration) : idOf(unitId) === fields.unitId) &&
  namesOf(visitors) === namesOf(fields.visitors);
