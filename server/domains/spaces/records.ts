import type { Space } from '@/api/spaces';
import { isManager, table, type Me, type Stored } from '../../domain';
import { demoSpaces } from './demo';

export type StoredSpace = Stored<Space> & { propertyId: string };

export const spaceTable = table<StoredSpace>(demoSpaces);

/** An area as somebody may see it: only guards and managers see the instructions for guards. */
export function spaceFor(user: Pick<Me, 'role'>, space: StoredSpace): StoredSpace {
  if (user.role === 'SECURITY' || isManager(user)) return space;
  const { securityInstructions, ...shown } = space;
  return shown;
}
