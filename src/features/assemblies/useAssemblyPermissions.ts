import { MANAGERS } from '@/api/enums';
import { useAuth } from '@/session/session';

/** By the role held now: a seat on the board alone manages nothing, and a board member votes only as an owner. */
export function useAssemblyPermissions() {
  const { hasRole } = useAuth();
  const isOwner = hasRole(['OWNER']);
  return {
    canManage: hasRole(MANAGERS),
    canVote: isOwner,
    canDelegate: isOwner,
  };
}
