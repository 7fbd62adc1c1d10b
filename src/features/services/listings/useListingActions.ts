/*
 * Gives an owner's listing page its buttons and carries out what they start. A table ties each
 * action to its API call, to a test of whether it took effect and to the message for success. The
 * hook looks the action up there, and after a lost response it fetches the listing again and lets
 * that test decide.
 */
import { brokerAPI, type BrokerListing } from '@/api/broker';
import { useTranslation } from '@/i18n/text';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import type { AsyncData } from '@/kit/loading/useAsyncData';
import { brokerStatusKey, type ListingStatus } from './standing';

type Listing = BrokerListing | null | undefined;
/**
 * Compares the shown status, not the raw one: a listing still under review reads as `active`, so
 * it counts as resumed, while a missing listing is `none` and matches none of the three.
 */
const standsAs = (status: ListingStatus) => (now: Listing) => brokerStatusKey(now) === status;
const linkOf = (listing: Listing) => listing?.broker?.ownerActivation?.url;

/** What an owner can do with a listing. `isDone` is asked after a lost response, `said` is told after a success. */
const ACTIONS = {
  pause: { call: brokerAPI.pause, isDone: standsAs('paused'), said: 'detail.paused' },
  resume: { call: brokerAPI.resume, isDone: standsAs('active'), said: 'detail.resumed' },
  withdraw: { call: brokerAPI.withdraw, isDone: standsAs('withdrawn'), said: 'detail.withdrawn' },
  activation: {
    call: brokerAPI.activationLink,
    // A new link leaves the status as it was, so a changed address is the only sign. With no
    // address before or after, the action counts as not done.
    isDone: (now: Listing, before: Listing) => linkOf(now) !== linkOf(before),
    said: 'detail.newLinkDone',
  },
} as const;
type Action = keyof typeof ACTIONS;

/** Runs one of the actions at a time, and reloads the listing afterwards. */
export function useListingActions(unitId: string, load: AsyncData<Listing>) {
  const { t } = useTranslation('broker');
  const { run, busy, isBusy } = useAction(
    (action: Action): Promise<unknown> => {
      const { call, isDone } = ACTIONS[action];
      // `load.data` still holds the listing from before the action, because the fresh one goes
      // straight to `isDone` and the reload comes later.
      return call(unitId).catch(afterLostAnswer(async () => isDone(await brokerAPI.getListing(unitId), load.data)));
    },
    {
      busyKey: (action) => action,
      ask: (action) =>
        action === 'withdraw'
          ? {
              title: t('detail.withdrawTitle'),
              message: t('detail.withdrawConfirm'),
              confirmText: t('detail.withdraw'),
              destructive: true,
            }
          : null,
      about: () => load.data?.content?.title,
      failure: t('detail.actionError'),
      done: load.reloadQuietly,
      success: (_, action) => t(ACTIONS[action].said),
    },
  );
  return {
    busy,
    // A running action disables all the buttons, but only its own shows as loading.
    button: (action: Action) => ({ loading: isBusy(action), disabled: busy, onPress: () => void run(action) }),
  };
}

export type ListingActions = ReturnType<typeof useListingActions>;
