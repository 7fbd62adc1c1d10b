import { idOf, recordOf } from '@/api/refs';
import { visitsAPI, type WalkIn } from '@/api/visits';
import { panamaDateKey } from '@/i18n/format';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { formatUnit } from '@/kit/values/units';
import { useAuth } from '@/session/session';
import { areSamePeople, namesOf } from '../visit';
import { walkInFields, type WalkInForm } from './walkIn';

const DAY = 86_400_000;

/** The days whose logs may hold a visit that was sent at that moment: around midnight it may count for the next one. */
function daysSince(moment: number): string[] {
  const now = Date.now();
  const count = Math.ceil((now - moment) / DAY) + 1;
  const days = Array.from({ length: count }, (_, day) => panamaDateKey(moment + day * DAY));
  return days.filter((day) => day <= panamaDateKey(now));
}

/** Sends what a guard filled in for a visitor without a pass. */
export function useWalkIn() {
  const { user } = useAuth();
  const register = useSendOnce({
    kind: 'walk-in',
    send: (fields: WalkIn) => visitsAPI.registerBySecurity(fields),
    recordIn: (answer) => answer.visit,
    list: async (since) => {
      const logs = await Promise.all(daysSince(since).map(visitsAPI.getDayLog));
      return logs.flatMap(({ visits = [] }) => visits).filter(({ createdBy }) => idOf(createdBy) === user?._id);
    },
    isSame: (visit, sent) => idOf(visit.unitId) === (sent.unitId ?? '') && areSamePeople(visit.visitors, sent.visitors),
    madeAt: ({ createdAt }) => createdAt,
    nameOf: ({ visitors, unitId }) => [namesOf(visitors), formatUnit(recordOf(unitId))].filter(Boolean).join(', '),
  });
  return (form: WalkInForm) => register(walkInFields(form));
}
