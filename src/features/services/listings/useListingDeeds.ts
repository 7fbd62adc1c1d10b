/*
 * Lets an owner pause, resume or withdraw a listing or ask for a new activation link, with the
 * state that the buttons need. A press goes through `button` to `run`, which takes the call from
 * the table. If the response is lost, a second look at the listing settles whether the deed was
 * done, and the page's data is reloaded quietly in the end.
 */
import { brokerAPI, type BrokerListing } from '../../../api/broker';
import { useTranslation } from '../../../i18n/text';
import { afterLostAnswer } from '../../../kit/lostAnswer';
import { useAction } from '../../../kit/useAction';
import type { AsyncData } from '../../../kit/useAsyncData';
import { brokerStatusKey, type ListingStatus } from './standing';

type Listing = BrokerListing | null | undefined;
/**
 * Built once per status for the table, and called later with the listing as it stands by then. For
 * `withdrawn`, a null listing gives `none` and so false.
 */
const standsAs = (status: ListingStatus) => (now: Listing) => brokerStatusKey(now) === status;
const linkOf = (listing: Listing) => listing?.broker?.ownerActivation?.url;

/** What an owner does with a listing, how it shows that it is done, and what is said. */
const DEEDS = {
  pause: { call: brokerAPI.pause, isDone: standsAs('paused'), said: 'detail.paused' },
  resume: { call: brokerAPI.resume, isDone: standsAs('active'), said: 'detail.resumed' },
  withdraw: { call: brokerAPI.withdraw, isDone: standsAs('withdrawn'), said: 'detail.withdrawn' },
  activation: {
    call: brokerAPI.activationLink,
    // Needs both listings: going from one address to another, or from none to one, means the link
    // was made.
    isDone: (now: Listing, before: Listing) => linkOf(now) !== linkOf(before),
    said: 'detail.newLinkDone',
  },
} as const;
type Deed = keyof typeof DEEDS;

/** One at a time; the page shows what became of it. */
export function useListingDeeds(unitId: string, load: AsyncData<Listing>) {
  const { t } = useTranslation('broker');
  const { run, busy, isBusy } = useAction(
    (deed: Deed): Promise<unknown> => {
      const { call, isDone } = DEEDS[deed];
      // The second argument is the listing the page already had, which serves as the state before
      // the deed.
      return call(unitId).catch(afterLostAnswer(async () => isDone(await brokerAPI.getListing(unitId), load.data)));
    },
    {
      busyKey: (deed) => deed,
      // Withdrawing is the one deed that is confirmed first; for the others there is no question.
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
      done: load.reloadQuietly,
      success: (_, deed) => t(DEEDS[deed].said),
    },
  );
  return {
    busy,
    button: (deed: Deed) => ({ loading: isBusy(deed), disabled: busy, onPress: () => void run(deed) }),
  };
}

export type ListingDeeds = ReturnType<typeof useListingDeeds>;
