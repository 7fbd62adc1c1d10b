/*
 * Approves, rejects or deletes a person after a confirmation, then reloads the list. `useDeeds`
 * hands `perform` to `useAction` along with the texts for the question and the outcome, and
 * returns a stable `onDo` for the rows plus `isBusy` for each person. If the answer to a call gets
 * lost, `perform` looks the person up again to learn whether the deed took effect.
 */
import { useCallback } from 'react';
import { authAPI } from '../../../../api/auth';
import type { User } from '../../../../api/records';
import { fullNameOf } from '../../../../api/refs';
import { usersAPI } from '../../../../api/users';
import { useTranslation } from '../../../../i18n/text';
import { afterLostAnswer } from '../../../../kit/lostAnswer';
import { useAction } from '../../../../kit/useAction';
import { useLatest } from '../../../../kit/useLatest';

/** What is done to a person in the list. */
export type Deed = 'APPROVED' | 'REJECTED' | 'DELETED';

/**
 * Each value names a group of texts with a title, message, success and error: APPROVED leads to
 * `users.approveConfirm.title`. `as const` keeps the literal types, so the composed keys stay
 * exact.
 */
const TEXTS = { APPROVED: 'approveConfirm', REJECTED: 'rejectConfirm', DELETED: 'deleteConfirm' } as const;
const BUTTONS = { APPROVED: 'users.approve', REJECTED: 'users.reject', DELETED: 'common.delete' } as const;

function perform({ _id, membershipId }: User, deed: Deed): Promise<unknown> {
  const work = deed === 'DELETED' ? usersAPI.delete(_id, membershipId) : authAPI.approveUser(_id, deed);
  return work.catch(
    afterLostAnswer(async () => {
      // Fetches the list without a status filter, since the deed may have moved the person to
      // another status.
      const person = (await usersAPI.getAll()).users.find((user) => user._id === _id);
      // Somebody who is gone from the list counts as DELETED. After a lost answer to a deletion, a
      // missing person gives true; after one to a rejection, a missing person gives false.
      return (person?.status ?? 'DELETED') === deed;
    }),
  );
}

/** One at a time, since each is followed by a new list: meanwhile a press on another person does nothing. */
export function useDeeds(reload: () => Promise<void>) {
  const { t } = useTranslation('adminUsers');
  const action = useAction(perform, {
    busyKey: ({ _id }) => _id,
    ask: (user, deed) => ({
      title: t(`users.${TEXTS[deed]}.title`),
      message: t(`users.${TEXTS[deed]}.message`, { name: fullNameOf(user) }),
      confirmText: t(BUTTONS[deed]),
      destructive: deed !== 'APPROVED',
    }),
    about: fullNameOf,
    success: (_, __, deed) => t(`users.${TEXTS[deed]}.success`),
    failure: ({ said }, _, deed) => said ?? t(`users.${TEXTS[deed]}.error`),
    done: reload,
  });
  const latest = useLatest(action);
  // Reads the action through `latest`, so `onDo` keeps its identity and still sees the current
  // `busy`.
  const onDo = useCallback(
    (user: User, deed: Deed) => void (latest.current.busy || latest.current.run(user, deed)),
    [latest],
  );
  return { isBusy: action.isBusy, onDo };
}
