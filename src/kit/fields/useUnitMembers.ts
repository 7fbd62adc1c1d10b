import { unitsAPI } from '@/api/units';
import { useAsyncData } from '../loading/useAsyncData';

interface Options {
  /** Also those whose account is deactivated: they don't use the app, but may well live there. */
  withInactive?: boolean;
}

/** Loads who owns a unit or lives there. The list is empty until then, and never shows another unit's members. */
export const useUnitMembers = (unitId: string | null | undefined, { withInactive = false }: Options = {}) =>
  useAsyncData(
    async () => {
      const { members = [] } = await unitsAPI.getMembers(unitId!);
      return members.filter(({ isActive }) => withInactive || isActive !== false);
    },
    [unitId],
    { initial: [], enabled: !!unitId, fresh: true, reloadOnFocus: false },
  );
