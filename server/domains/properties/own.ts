import type { Property } from '@/api/records';
import { need, type Me, type Store } from '../../domain';

/**
 * The building that a call is about: the operator names it, everybody else's comes from the token. 403 when somebody
 * names one that isn't theirs.
 */
export function ownBuilding(store: Store, named: unknown, user: Me): Property {
  const property = store.properties.need(named || user.propertyId, user);
  need(property._id === user.propertyId || user.role === 'SUPER_ADMIN', 'Este no es tu edificio.');
  return property;
}

/** The account where owners pay may be a person's, with their identity number: they find it on their invoice. */
export const withoutAccount = ({ bankAccount, ...shown }: Property): Property => shown;
