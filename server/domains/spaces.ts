/*
 * Declares the table of areas, with its first rows for two buildings, and the route that lists
 * them. A user gets the areas of their own building, so 'Azotea' shows only in the second one.
 * Inactive areas are included unless the query sets `activeOnly`; 'Sala de cine' is then left out.
 */
import type { Space } from '../../src/api/records';
import { domain, flag, table, type Stored } from '../domain';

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

export const spaces = domain(({ store }) => {
  const spaces = store.table(spaceTable);
  return {
    'GET /spaces': ({ user, query }) => ({
      spaces: spaces.of(user.propertyId).filter((space) => space.isActive || !flag(query.activeOnly)),
    }),
  };
});
