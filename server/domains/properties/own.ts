import type { Property } from '@/api/records';
import { need, type Me, type Store } from '../../domain';

/**
 * The building that a call is about: the one it names, else the current one. 403 when anybody but the operator names
 * another than their own.
 */
export function ownBuilding(store: Store, named: unknown, user: Me): Property {
  const property = store.properties.need(named || user.propertyId, user);
  need(property._id === user.propertyId || user.role === 'SUPER_ADMIN', 'Este no es tu edificio.');
  return property;
}

/** Without the bank account, which may be a person's, with their identity number. Owners see it on their invoice. */
export const withoutAccount = ({ bankAccount, ...shown }: Property): Property => shown;
