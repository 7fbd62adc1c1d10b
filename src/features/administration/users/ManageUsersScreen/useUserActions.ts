/*
 * Runs the confirmed actions on a listed person and reports how they went. A press goes from
 * `onDo` to `useAction`, which is given the question, `perform` as the work, the messages and the
 * reload. `perform` settles a lost answer by comparing the person's present status with the one
 * the action should have led to.
 */
import { useCallback } from 'react';
import { authAPI } from '@/api/auth';
import type { User } from '@/api/records';
import { fullNameOf } from '@/api/refs';
import { usersAPI } from '@/api/users';
import { useTranslation } from '@/i18n/text';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { useLatest } from '@/kit/useLatest';

/** What can be done with a person of the list. */
export type UserAction = 'APPROVED' | 'REJECTED' | 'DELETED';

/**
 * The parts of the text keys that depend on the action. DELETED gives
 * `users.deleteConfirm.message` for the question, and its button takes the shared `common.delete`.
 */
const TEXTS = { APPROVED: 'approveConfirm', REJECTED: 'rejectConfirm', DELETED: 'deleteConfirm' } as const;
const BUTTONS = { APPROVED: 'users.approve', REJECTED: 'users.reject', DELETED: 'common.delete' } as const;

function perform({ _id, membershipId }: User, action: UserAction): Promise<unknown> {
  // Deletion passes the membership's id along with the user's. The other two actions double as the
  // status that `approveUser` is to set, so their names must stay equal to the server's statuses.
  const work = action === 'DELETED' ? usersAPI.delete(_id, membershipId) : authAPI.approveUser(_id, action);
  return work.catch(
    afterLostAnswer(async () => {
      // Asks for people of every status: a person just approved would be missing from a list of
      // pending ones. Without `users` in the answer, nobody is found.
      const person = (await usersAPI.getAll()).users?.find((user) => user._id === _id);
      // No person found reads as DELETED, so this is true for a deletion that went through and
      // false for an approval of somebody who has vanished.
      return (person?.status ?? 'DELETED') === action;
    }),
  );
}

/** One action at a time, since each reloads the list. Until then, a press on another person does nothing. */
export function useUserActions(reload: () => Promise<void>) {
  const { t } = useTranslation('adminUsers');
  const answers = useAction(perform, {
    busyKey: ({ _id }) => _id,
    ask: (user, action) => ({
      title: t(`users.${TEXTS[action]}.title`),
      message: t(`users.${TEXTS[action]}.message`, { name: fullNameOf(user) }),
      confirmText: t(BUTTONS[action]),
      destructive: action !== 'APPROVED',
    }),
    about: fullNameOf,
    success: (_, __, action) => t(`users.${TEXTS[action]}.success`),
    // A message carried by the failure, `said`, goes before the general text for the action.
    failure: ({ said }, _, action) => said ?? t(`users.${TEXTS[action]}.error`),
    done: reload,
  });
  const latest = useLatest(answers);
  // The rows get the same function on each render, and `latest` supplies the current state at the
  // press. A press while `busy` is set ends here, before any question is asked.
  const onDo = useCallback(
    (user: User, action: UserAction) => void (latest.current.busy || latest.current.run(user, action)),
    [latest],
  );
  return { isBusy: answers.isBusy, onDo };
}
