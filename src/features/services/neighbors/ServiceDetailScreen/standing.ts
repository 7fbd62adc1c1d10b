import type { User } from '@/api/records';
import { idOf, roleOf } from '@/api/refs';
import type { ServiceListing } from '@/api/serviceCatalog';

type Somebody = Pick<User, '_id' | 'role' | 'activeRole'> | null;

/** What somebody may do with a listing of the directory. The server has the last word. */
export function standingOf({ createdBy, isPromotional = false }: ServiceListing, user: Somebody) {
  const role = roleOf(user);
  const isPoster = !!user?._id && idOf(createdBy) === user._id;
  const isOperator = role === 'SUPER_ADMIN';
  const isManager = role === 'ADMIN' || role === 'BOARD';
  const isNeighbor = role === 'OWNER' || role === 'RESIDENT';
  return {
    mayEdit: isPoster || (isOperator && isPromotional),
    /** Delete it, and reactivate it after a report. */
    mayManage: isPoster || isOperator || (isManager && !isPromotional),
    mayReport: isNeighbor && !isPoster && !isPromotional,
  };
}
