import { ADMINISTRATION, MANAGERS } from '@/api/enums';
import type { Expediente } from '@/api/expediente';
import { hasUnit } from '@/api/refs';
import { useAuth } from '@/session/session';

/** The roles in which the signed-in person sees a measure. */
export function useCapacities(expediente?: Pick<Expediente, 'unitId'>) {
  const { user, hasRole } = useAuth();
  const isOfUnit = hasUnit(user, expediente?.unitId);
  return {
    userId: user?._id,
    isManager: hasRole(MANAGERS),
    isAdministration: hasRole(ADMINISTRATION),
    isBoardMember: hasRole(['BOARD']) || !!user?.isBoardMember,
    /** Owners on the board may hold the role BOARD in place of OWNER. */
    isOwner: isOfUnit && hasRole(['OWNER', 'BOARD']),
    isOfUnit,
  };
}
export type Capacities = ReturnType<typeof useCapacities>;
