import { authAPI, type NewUser } from '@/api/auth';
import type { User } from '@/api/records';
import { usersAPI } from '@/api/users';
import { useSendOnce } from '@/kit/forms/useSendOnce';

/** The last password sent for each e-mail. After a lost answer, the account has that one, whatever is typed next. */
const sentPasswords = new Map<string, string>();

const addressOf = ({ email }: Pick<User, 'email'>) => email.toLowerCase();

/** Creates an account, and only once, even if an answer gets lost. Resolves to the password that the account has. */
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
