import { unitsAPI } from '../api/units';
import { useAsyncData } from './useAsyncData';

/** Who owns a unit or lives there now. Nobody while they are on their way, least of all another unit's. */
export const useUnitMembers = (unitId: string | null | undefined) =>
  useAsyncData(
    async () => ((await unitsAPI.getMembers(unitId!)).members ?? []).filter(({ isActive }) => isActive !== false),
    [unitId],
    { initial: [], enabled: !!unitId, fresh: true, reloadOnFocus: false },
  );
