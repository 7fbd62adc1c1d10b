import { ADMINISTRATION, MANAGERS } from '@/api/enums';
import { useAuth } from '@/session/session';

/** What somebody may do with topics, by the role they hold here and their seat on the board. */
export function useTopicRights() {
  const { user, hasRole } = useAuth();
  const canManage = hasRole(MANAGERS) || user?.isBoardMember === true;
  return {
    canRead: canManage || hasRole(['OWNER', 'RESIDENT']),
    /** Opens topics, runs them and puts questions to the vote. */
    canManage,
    /** Sees what residents reported, and the building's mail. */
    isAdministration: hasRole(ADMINISTRATION),
  };
}
