import { propertiesAPI } from '@/api/properties';
import type { User } from '@/api/records';
import { fullNameOf } from '@/api/refs';
import { onceMore } from '@/kit/forms/lostAnswer';

/** Who runs a building. Some answers name a person by `id`, others by `_id`. */
export async function administratorsOf(propertyId: string): Promise<User[]> {
  const { users = [] } = await propertiesAPI.getUsersByProperty(propertyId, 'ADMIN');
  return users.map((user) => ({ ...user, _id: user.id ?? user._id }));
}

export const setSupervisor = (propertyId: string, id: string, isSupervisor: boolean) => {
  const send = () => propertiesAPI.setSupervisor(propertyId, id, isSupervisor);
  return send().catch(onceMore(send));
};

/** Resolves to true if the server says that it deleted the whole account, too. */
export const removeAdministrator = async (propertyId: string, id: string): Promise<boolean> =>
  !!(await propertiesAPI.deleteUserFromProperty(propertyId, id))?.accountDeleted;

export const nameOf = (administrator: User) => fullNameOf(administrator) || administrator.email;
