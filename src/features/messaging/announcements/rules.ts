/*
 * Decides by role who may send, list and share announcements, and works out how their reading is
 * shown. The permission rules take the session's `hasRole` as a parameter, so they need no hook
 * and can be called anywhere. `readRateOf` joins the percentage and its colour into one result for
 * the screens.
 */
import type { Broadcast } from '@/api/broadcasts';
import type { UserRole } from '@/api/enums';
import { ADMINISTRATION, MANAGERS, STAFF } from '@/api/enums';
import type { User } from '@/api/records';
import { COLORS } from '@/config/theme';
import { cut } from '@/kit/values/cut';

type HasRole = (roles: readonly UserRole[]) => boolean;

export const canSendBroadcasts = (hasRole: HasRole) => hasRole(STAFF);
export const usesComunicadoGenerator = (hasRole: HasRole) => hasRole(ADMINISTRATION);
/** The screen on which the person writes a new announcement. */
export const createBroadcastRoute = (hasRole: HasRole) =>
  usesComunicadoGenerator(hasRole) ? 'ComunicadoGenerator' : 'CreateBroadcast';
/**
 * Board membership also counts when it is marked on the user rather than given as a role. Without
 * a user only the roles decide.
 */
export const canSeeSentBroadcasts = (hasRole: HasRole, user?: Pick<User, 'isBoardMember'> | null) =>
  hasRole(['ADMIN', 'SECURITY', 'BOARD', 'SUPER_ADMIN']) || user?.isBoardMember === true;
export const canShareBroadcastImage = (hasRole: HasRole) => hasRole(MANAGERS);

/** In whole percent. */
export const readPercentage = (read: number, recipients: number) =>
  recipients > 0 ? Math.round((read / recipients) * 100) : 0;

/**
 * Both limits belong to the higher step: 70 is a success, 69 and 30 get the accent, 29 the
 * secondary colour.
 */
export function readRateColor(percentage: number): string {
  if (percentage >= 70) return COLORS.success;
  return percentage >= 30 ? COLORS.accent : COLORS.textSecondary;
}

/** How many of its recipients have read an announcement. */
export function readRateOf({ stats, readPercentage: told }: Pick<Broadcast, 'stats' | 'readPercentage'>) {
  const { totalRecipients: total = 0, totalRead: read = 0 } = stats ?? {};
  // A percentage from the server comes first, even if it is 0; only a missing one is worked out
  // from the counts.
  const percentage = told ?? readPercentage(read, total);
  return { total, read, percentage, color: readRateColor(percentage) };
}

/** The name under which an announcement's picture is shared or saved. */
export function broadcastImageFileName(title?: string | null): string {
  // A run of characters that file names can't hold becomes one space. "Aviso: agua/luz" keeps two
  // spaces after "Aviso", one for the colon and its own.
  const name = (title || 'comunicado').replace(/[\\/:*?"<>|]+/g, ' ').trim();
  return `${cut(name, 80)}.png`;
}
