import type { UserRole } from '@/api/enums';
import type { PatrolRoute } from '@/api/patrol';
import { idOf } from '@/api/refs';

/** Who walks a route. */
export const TARGETS = {
  SECURITY: ['SECURITY'],
  ADMIN: ['ADMIN'],
  BOTH: ['ADMIN', 'SECURITY'],
} as const satisfies Record<string, readonly UserRole[]>;
type Target = keyof typeof TARGETS;

export function targetOf({ assignedRoles = [] }: Partial<Pick<PatrolRoute, 'assignedRoles'>>): Target {
  if (!assignedRoles.includes('ADMIN')) return 'SECURITY';
  return assignedRoles.includes('SECURITY') ? 'BOTH' : 'ADMIN';
}

/** The points' ids in walking order, whichever way the server sent them. */
export const routePointIds = ({ controlPoints = [] }: Partial<Pick<PatrolRoute, 'controlPoints'>>): string[] =>
  controlPoints.map(idOf).filter(Boolean);

/** Adds a point at the end of the route, or takes it out. */
export const togglePointInRoute = (stops: readonly string[], id: string): string[] =>
  stops.includes(id) ? stops.filter((each) => each !== id) : [...stops, id];
