import type { UserRole } from '../../../src/api/enums';
import type { Space } from '../../../src/api/records';
import { table, type Me, type Stored } from '../../domain';
import { demoSpaces } from './demo';

export type StoredSpace = Stored<Space> & { propertyId: string };

export const spaceTable = table<StoredSpace>(demoSpaces);

/** Who may set up the areas. A seat on the board isn't enough. */
export const EDITORS: readonly UserRole[] = ['ADMIN', 'BOARD', 'SUPER_ADMIN'];

/** An area as somebody may see it: what its guards are told is for them, and for those who write it. */
export function spaceFor({ role }: Pick<Me, 'role'>, space: StoredSpace): StoredSpace {
  if (role === 'SECURITY' || EDITORS.includes(role)) return space;
  const { securityInstructions, ...shown } = space;
  return shown;
}
