import { brokerAPI } from '../../../api/broker';
import { useTranslation } from '../../../i18n/text';
import { afterLostAnswer } from '../../../kit/lostAnswer';
import { useAction } from '../../../kit/useAction';
import { brokerStatusKey } from './standing';

/** What an owner does with a listing, how it stands afterwards, and what is said. */
const DEEDS = {
  pause: { call: brokerAPI.pause, leadsTo: 'paused', said: 'detail.paused' },
  resume: { call: brokerAPI.resume, leadsTo: 'active', said: 'detail.resumed' },
  withdraw: { call: brokerAPI.withdraw, leadsTo: 'withdrawn', said: 'detail.withdrawn' },
  activation: { call: brokerAPI.activationLink, leadsTo: undefined, said: 'detail.newLinkDone' },
} as const;
type Deed = keyof typeof DEEDS;

/** One at a time. `reload` shows what became of it. */
export function useListingDeeds(unitId: string, reload: () => Promise<void>) {
  const { t } = useTranslation('broker');
  const { run, busy, isBusy } = useAction(
    async (deed: Deed) => {
      const { call, leadsTo } = DEEDS[deed];
      const isDone = async () => brokerStatusKey(await brokerAPI.getListing(unitId)) === leadsTo || undefined;
      try {
        await call(unitId);
      } catch (failure) {
        await afterLostAnswer(failure, isDone);
      }
    },
    {
      busyKey: (deed) => deed,
      ask: (deed) =>
        deed === 'withdraw'
          ? {
              title: t('detail.withdrawTitle'),
              message: t('detail.withdrawConfirm'),
              confirmText: t('detail.withdraw'),
              destructive: true,
            }
          : null,
      failure: t('detail.actionError'),
      done: reload,
      success: (_, deed) => t(DEEDS[deed].said),
    },
  );
  return {
    busy,
    button: (deed: Deed) => ({ loading: isBusy(deed), disabled: busy, onPress: () => void run(deed) }),
  };
}

export type ListingDeeds = ReturnType<typeof useListingDeeds>;
