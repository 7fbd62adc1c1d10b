import { MANAGERS } from '@/api/enums';
import { useAuth } from '@/session/session';

/** By the current role alone: an owner who also sits on the board votes, but manages nothing. */
export function useAssemblyPermissions() {
  const { hasRole } = useAuth();
  const isOwner = hasRole(['OWNER']);
  return {
    canManage: hasRole(MANAGERS),
    canVote: isOwner,
    canDelegate: isOwner,
  };
}
