import { packagesAPI, type Package } from '@/api/packages';
import type { UserRef } from '@/api/records';
import { fullNameOf, idOf, recordOf } from '@/api/refs';
import { fallBackTo } from '@/config/log';
import { useTranslation } from '@/i18n/text';
import { useUnitMembers } from '@/kit/fields/useUnitMembers';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useForm } from '@/kit/forms/useForm';
import { isRefusal, toAsyncDataError } from '@/kit/loading/asyncDataError';

/** Chosen in place of a member of the unit: a person who is typed in by name. */
export const OTHER = '__other__';

/** Who takes the parcel: members of the unit by their id, others by name. */
type Taker = Pick<Package, 'deliveredToName'> & { deliveredToId?: string };

const isWith = (parcel: Package, { deliveredToId, deliveredToName }: Taker) =>
  parcel.status === 'DELIVERED' &&
  (deliveredToId ? idOf(parcel.deliveredTo) === deliveredToId : parcel.deliveredToName === deliveredToName);

/** The addressee comes first, also once they have left the unit. */
function optionsOf(members: UserRef[], recipient?: UserRef): UserRef[] {
  const isMissing = recipient && !members.some(({ _id }) => _id === recipient._id);
  return isMissing ? [recipient, ...members] : members;
}

/** What the front desk fills in and sends to hand a parcel over. */
export function useHandOver(parcel: Package, onChange: (parcel: Package) => void) {
  const { t } = useTranslation('packages');
  const members = useUnitMembers(idOf(parcel.unitId), { withInactive: true });
  const options = optionsOf(members.data, recordOf(parcel.recipientId));
  const preselected = idOf(parcel.recipientId) || (members.loaded ? (options[0]?._id ?? OTHER) : '');
  const choiceOf = (chosen: string) => chosen || preselected;
  const nameOf = ({ chosen, name }: { chosen: string; name: string }) =>
    choiceOf(chosen) === OTHER
      ? name.trim()
      : fullNameOf(options.find(({ _id }) => _id === choiceOf(chosen))) || t('detail.intendedRecipient');

  /** Loads the parcel again and updates the page with it. */
  const reread = async () => {
    const { package: now } = await packagesAPI.getById(parcel._id);
    onChange(now);
    return now;
  };
  const deliver = async (taker: Taker) => {
    try {
      const { deliveredToId, deliveredToName } = taker;
      return (await packagesAPI.markAsDelivered(parcel._id, deliveredToId, undefined, deliveredToName)).package;
    } catch (failure) {
      const rereading = reread().catch(fallBackTo(undefined)); // somebody else may have been quicker
      const look = async () => {
        const now = await rereading;
        return now && isWith(now, taker) ? now : undefined;
      };
      // After a lost answer, a second try may be refused for what the first one did.
      const done = isRefusal(toAsyncDataError(failure)) ? await look() : await afterLostAnswer(look)(failure);
      if (done) return done;
      throw failure;
    }
  };

  const form = useForm(
    { chosen: '', name: '' },
    {
      check: ({ chosen, name }) => ({
        name: [OTHER, ''].includes(choiceOf(chosen)) && !name.trim() && t('detail.deliverOtherRequired'),
      }),
      ask: (values) => ({
        title: t('detail.deliverConfirmTitle'),
        message: t('detail.deliverConfirmMessage', { name: nameOf(values) }),
        confirmText: t('detail.deliverConfirm'),
      }),
      send: (values) => {
        const choice = choiceOf(values.chosen);
        return deliver(choice === OTHER ? { deliveredToName: values.name.trim() } : { deliveredToId: choice });
      },
      leave: false,
      show: 'dialog',
      failureTitle: t('detail.errorMark'),
      about: () => parcel.senderName,
      done: onChange,
      success: t('detail.successMessage'),
    },
  );
  return { form, members, options, choice: choiceOf(form.values.chosen) };
}
