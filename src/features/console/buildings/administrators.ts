import { propertiesAPI } from '@/api/properties';
import type { User } from '@/api/records';
import { fullNameOf } from '@/api/refs';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';

/** Who runs a building. Some answers name a person by `id`, others by `_id`. */
export async function administratorsOf(propertyId: string): Promise<User[]> {
  const { users = [] } = await propertiesAPI.getUsersByProperty(propertyId, 'ADMIN');
  return users.map((user) => ({ ...user, _id: user.id ?? user._id }));
}

/** After a lost answer: rereads the administrator to see if the change was made. */
const afterLost = (propertyId: string, id: string, isSo: (administrator?: User) => boolean) =>
  afterLostAnswer(async () => isSo((await administratorsOf(propertyId)).find(({ _id }) => _id === id)));

export const setSupervisor = (propertyId: string, id: string, isSupervisor: boolean): Promise<unknown> =>
  propertiesAPI
    .setSupervisor(propertyId, id, isSupervisor)
    .catch(afterLost(propertyId, id, (person) => !!person && !!person.isSupervisor === isSupervisor));

/** Resolves to true if the server says that it deleted the whole account, too. */
export const removeAdministrator = async (propertyId: string, id: string): Promise<boolean> => {
  const isGone = afterLost(propertyId, id, (person) => !person);
  const answer = await propertiesAPI.deleteUserFromProperty(propertyId, id).catch(isGone);
  return answer !== true && !!answer?.accountDeleted;
};

export const nameOf = (administrator: User) => fullNameOf(administrator) || administrator.email;
