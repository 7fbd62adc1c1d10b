import { unitsAPI } from '@/api/units';
import { useAsyncData } from '../loading/useAsyncData';

interface Options {
  /** Also those who were switched off: they don't use the app, but may well live there. */
  withInactive?: boolean;
}

/** Who owns a unit or lives there now. Nobody while they are on their way, least of all another unit's. */
export const useUnitMembers = (unitId: string | null | undefined, { withInactive = false }: Options = {}) =>
  useAsyncData(
    async () => {
      const { members = [] } = await unitsAPI.getMembers(unitId!);
      return members.filter(({ isActive }) => withInactive || isActive !== false);
    },
    [unitId],
    { initial: [], enabled: !!unitId, fresh: true, reloadOnFocus: false },
  );
