import { UserRole } from '@/api/enums';
import type { User } from '@/api/records';
import { roleOf } from '@/api/refs';

/** What decides which blocks of the home screen a person sees. Several may be true at once. */
export interface Viewer {
  resident: boolean;
  owner: boolean;
  guard: boolean;
  board: boolean;
}

export function viewerOf(user: User | null | undefined): Viewer {
  const role = roleOf(user);
  return {
    resident: role === UserRole.OWNER || role === UserRole.RESIDENT,
    owner: role === UserRole.OWNER,
    guard: role === UserRole.SECURITY,
    board: Boolean(user?.isBoardMember),
  };
}
