import { propertiesAPI } from '../../../api/properties';
import type { User } from '../../../api/records';
import { fullNameOf } from '../../../api/refs';

/** Who runs a building. Some answers name a person by `id`, others by `_id`. */
export async function administratorsOf(propertyId: string): Promise<User[]> {
  const { users = [] } = await propertiesAPI.getUsersByProperty(propertyId, 'ADMIN');
  return users.map((user) => ({ ...user, _id: user.id ?? user._id }));
}

export const nameOf = (administrator: User) => fullNameOf(administrator) || administrator.email;
