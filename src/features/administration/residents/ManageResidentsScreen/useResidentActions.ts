/*
 * Bundles inviting, deactivating and reactivating a resident behind plain callbacks for the list.
 * The three share the resident's id as their busy key, so a card can ask with one call whether
 * something runs for it. Both status changes ask for confirmation and reload the list when done;
 * an invitation goes on to WhatsApp instead and leaves the list as it is.
 */
import { fullNameOf } from '@/api/refs';
import { residentsAPI, type UnitResident } from '@/api/residents';
import { useTranslation } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import { resultOf, sendByWhatsApp } from '../invitation';

/** What an owner can do with the residents of their unit, one at a time. */
export function useResidentActions(reload: () => Promise<void>) {
  const { t } = useTranslation('owner');
  const busyKey = ({ _id }: UnitResident) => _id;

  // An answer without a link makes resultOf throw inside the action, so it ends as a failure with
  // the title below and WhatsApp is not opened.
  const invite = useAction(
    async (resident: UnitResident) => resultOf(await residentsAPI.sendInvite(resident._id), resident),
    {
      busyKey,
      // With the name that the card shows: the server's answer may hold another.
      about: fullNameOf,
      // The spread comes first so that the card's name replaces the one in the result. Link and
      // phone stay as resultOf chose them.
      done: (result, resident) => sendByWhatsApp({ ...result, name: fullNameOf(resident) }),
      show: 'dialog',
      failureTitle: t('manageResidents.inviteError'),
    },
  );
  const deactivate = useAction(({ _id }: UnitResident) => residentsAPI.deactivate(_id), {
    busyKey,
    ask: (resident) => ({
      title: t('manageResidents.deactivateTitle'),
      message: t('manageResidents.deactivateConfirm', { name: fullNameOf(resident) }),
      confirmText: t('manageResidents.deactivate'),
      destructive: true,
    }),
    repeatable: true,
    about: fullNameOf,
    done: reload,
    success: t('manageResidents.deactivatedSuccess'),
    failure: t('manageResidents.deactivateError'),
  });
  const reactivate = useAction(({ _id }: UnitResident) => residentsAPI.reactivate(_id), {
    busyKey,
    ask: (resident) => ({
      title: t('manageResidents.reactivateTitle'),
      message: t('manageResidents.reactivateConfirm', { name: fullNameOf(resident) }),
      confirmText: t('manageResidents.reactivate'),
    }),
    repeatable: true,
    about: fullNameOf,
    done: reload,
    success: t('manageResidents.reactivatedSuccess'),
    failure: t('manageResidents.reactivateError'),
  });

  const all = [invite, deactivate, reactivate];
  // Looks at the busy state of the three actions regardless of resident: while one runs for
  // somebody, a press on another person's invite button is dropped without a message.
  const unlessBusy = (action: typeof invite) => (resident: UnitResident) => {
    if (!all.some(({ busy }) => busy)) void action.run(resident);
  };
  return {
    // Looks at one resident, unlike the check above, so the spinner appears just on the card
    // concerned.
    isBusy: ({ _id }: UnitResident) => all.some((action) => action.isBusy(_id)),
    invite: unlessBusy(invite),
    deactivate: (resident: UnitResident) => void deactivate.run(resident),
    reactivate: (resident: UnitResident) => void reactivate.run(resident),
  };
}
