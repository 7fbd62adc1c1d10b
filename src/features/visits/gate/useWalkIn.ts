import { idOf } from '@/api/refs';
import { visitsAPI, type WalkIn } from '@/api/visits';
import { panamaDateKey } from '@/i18n/format';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { useAuth } from '@/session/session';
import { areSamePeople } from '../visit';
import { walkInFields, type WalkInForm } from './walkIn';

/** Sends what a guard filled in for a visitor without a pass. */
export function useWalkIn() {
  const { user } = useAuth();
  const register = useSendOnce({
    kind: 'walk-in',
    send: async (fields: WalkIn) => (await visitsAPI.registerBySecurity(fields)).visit,
    list: async (since) => {
      const days = new Set([since, Date.now()].map((time) => panamaDateKey(time))); // two around midnight
      const logs = await Promise.all([...days].map(visitsAPI.getDayLog));
      return logs.flatMap(({ visits = [] }) => visits).filter(({ createdBy }) => idOf(createdBy) === user?._id);
    },
    isSame: (one, other) => idOf(one.unitId) === idOf(other.unitId) && areSamePeople(one.visitors, other.visitors),
    madeAt: ({ createdAt }) => createdAt,
  });
  return (form: WalkInForm) => register(walkInFields(form));
}
