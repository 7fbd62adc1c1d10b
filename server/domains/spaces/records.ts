import type { UserRole } from '../../../src/api/enums';
import type { Space } from '../../../src/api/records';
import { table, type Me, type Stored } from '../../domain';

export type StoredSpace = Stored<Space> & { propertyId: string };

export const spaceTable = table<StoredSpace>(({ building, second }) => [
  { name: 'Salón de fiestas', icon: 'party-popper', propertyId: building._id, isActive: true },
  { name: 'Terraza BBQ', icon: 'flame', propertyId: building._id, isActive: true },
  { name: 'Cancha de tenis', icon: 'volleyball', propertyId: building._id, isActive: true },
  { name: 'Sala de yoga', icon: 'flower-2', propertyId: building._id, isActive: true },
  { name: 'Sala de reuniones', icon: 'briefcase', propertyId: building._id, isActive: true },
  { name: 'Sala de cine', icon: 'clapperboard', propertyId: building._id, isActive: false },
  { name: 'Azotea', icon: 'sun', propertyId: second._id, isActive: true },
]);

/** Who may set up the areas. A seat on the board isn't enough. */
export const EDITORS: readonly UserRole[] = ['ADMIN', 'BOARD', 'SUPER_ADMIN'];

/** An area as somebody may see it: what its guards are told is for them, and for those who write it. */
export function spaceFor({ role }: Pick<Me, 'role'>, space: StoredSpace): StoredSpace {
  if (role === 'SECURITY' || EDITORS.includes(role)) return space;
  const { securityInstructions, ...shown } = space;
  return shown;
}
