import { authAPI, type NewUser } from '@/api/auth';
import type { User } from '@/api/records';
import { usersAPI } from '@/api/users';
import { useSendOnce } from '@/kit/forms/useSendOnce';

/** By address, the password that was last sent for it: after lost answers, the account may have an earlier one. */
const sentPasswords = new Map<string, string>();

const addressOf = ({ email }: Pick<User, 'email'>) => email.toLowerCase();

/** Opens an account once, however often it is tried, and tells the password with which it is open. */
export function useCreateUser() {
  const create = useSendOnce<NewUser, User, void>({
    kind: 'user',
    send: async (fields) => {
      sentPasswords.set(addressOf(fields), fields.password);
      await authAPI.createUser(fields);
    },
    list: async () => (await usersAPI.getAll()).users ?? [],
    isSame: (account, sent) => addressOf(account) === addressOf(sent),
    madeAt: ({ createdAt }) => createdAt,
    about: addressOf,
  });
  return async (fields: NewUser): Promise<string> => {
    await create(fields);
    const password = sentPasswords.get(addressOf(fields)) ?? fields.password;
    sentPasswords.delete(addressOf(fields));
    return password;
  };
}
