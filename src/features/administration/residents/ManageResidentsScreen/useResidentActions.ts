import { fullNameOf } from '@/api/refs';
import { residentsAPI, type UnitResident } from '@/api/residents';
import { useTranslation } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import { resultOf, sendByWhatsApp } from '../invitation';
import { orFoundAs } from '../unanswered';

/** What an owner can do with the residents of their unit, one at a time. */
export function useResidentActions(reload: () => Promise<void>) {
  const { t } = useTranslation('owner');
  const busyKey = ({ _id }: UnitResident) => _id;
  const turn = ({ _id }: UnitResident, isActive: boolean) =>
    orFoundAs(
      isActive ? residentsAPI.reactivate(_id) : residentsAPI.deactivate(_id),
      (each) => each._id === _id && each.isActive === isActive,
    );

  const invite = useAction(
    async (resident: UnitResident) => resultOf(await residentsAPI.sendInvite(resident._id), resident),
    {
      busyKey,
      // With the name that the card shows: the server's answer may hold another.
      about: fullNameOf,
      done: (result, resident) => sendByWhatsApp({ ...result, name: fullNameOf(resident) }),
      show: 'dialog',
      failureTitle: t('manageResidents.inviteError'),
    },
  );
  const deactivate = useAction((resident: UnitResident) => turn(resident, false), {
    busyKey,
    ask: (resident) => ({
      title: t('manageResidents.deactivateTitle'),
      message: t('manageResidents.deactivateConfirm', { name: fullNameOf(resident) }),
      confirmText: t('manageResidents.deactivate'),
      destructive: true,
    }),
    about: fullNameOf,
    done: reload,
    success: t('manageResidents.deactivatedSuccess'),
    failure: t('manageResidents.deactivateError'),
  });
  const reactivate = useAction((resident: UnitResident) => turn(resident, true), {
    busyKey,
    ask: (resident) => ({
      title: t('manageResidents.reactivateTitle'),
      message: t('manageResidents.reactivateConfirm', { name: fullNameOf(resident) }),
      confirmText: t('manageResidents.reactivate'),
    }),
    about: fullNameOf,
    done: reload,
    success: t('manageResidents.reactivatedSuccess'),
    failure: t('manageResidents.reactivateError'),
  });

  const all = [invite, deactivate, reactivate];
  const unlessBusy = (action: typeof invite) => (resident: UnitResident) => {
    if (!all.some(({ busy }) => busy)) void action.run(resident);
  };
  return {
    isBusy: ({ _id }: UnitResident) => all.some((action) => action.isBusy(_id)),
    invite: unlessBusy(invite),
    deactivate: (resident: UnitResident) => void deactivate.run(resident),
    reactivate: (resident: UnitResident) => void reactivate.run(resident),
  };
}
