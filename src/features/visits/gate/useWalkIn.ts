import { useState } from 'react';
import type { Visit } from '../../../api/records';
import { idOf } from '../../../api/refs';
import { unitsAPI } from '../../../api/units';
import { visitsAPI, type WalkIn } from '../../../api/visits';
import { panamaDateKey } from '../../../i18n/format';
import { sortUnits } from '../../../kit/units';
import { useAsyncData } from '../../../kit/useAsyncData';
import { useAuth } from '../../../session/session';
import { sendOnce } from './sendOnce';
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

  const send = (fields: WalkIn) =>
    sendOnce(
      [fields.unitId, ...fields.visitors.map(({ name }) => name)].join('\n'),
      async () => (await visitsAPI.registerBySecurity(fields)).visit,
      async (time) => {
        const { visits = [] } = await visitsAPI.getDayLog(panamaDateKey());
        const isSince = ({ createdAt }: Visit) => Date.parse(createdAt) >= time;
        return visits.find((visit) => isSince(visit) && idOf(visit.createdBy) === user?._id && isSame(visit, fields));
      },
    );
  return { form, change: (part: Partial<WalkInForm>) => setForm((now) => ({ ...now, ...part })), send };
}

const namesOf = (visitors: { name: string }[]) => visitors.map(({ name }) => name).join('\n');

const isSame = ({ forAdministration, unitId, visitors }: Visit, fields: WalkIn) =>
  (fields.forAdministration ? Boolean(forAdministration) : idOf(unitId) === fields.unitId) &&
  namesOf(visitors) === namesOf(fields.visitors);
