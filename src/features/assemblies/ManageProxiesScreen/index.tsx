/*
 * Loads the proxies of one assembly, filters them on the device and sends the manager's decisions.
 * The loaded list is the one source for the cards and for the counts on the chips. A decision goes
 * from the card through `review`, which asks, sends and reports; a quiet reload then brings the
 * new status, as nothing is changed locally. Server notifications trigger the same reload.
 */
import { useMemo, useState } from 'react';
import { assemblyAPI, type Proxy } from '@/api/assembly';
import { useTranslation } from '@/i18n/text';
import { useFileViewer } from '@/kit/files/useFileViewer';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import type { ScreenProps } from '@/kit/routing/screens';
import { ProxyCard, useProxyWords, type Decision } from './ProxyCard';

/**
 * The keys are the filter values and, but for ALL, the statuses they stand for. Their order is
 * that of the chips; the values are text keys below `manageProxies`.
 */
const FILTERS = {
  ALL: 'filterAll',
  PENDING: 'filterPending',
  APPROVED: 'filterApproved',
  REJECTED: 'filterRejected',
} as const;
type Filter = keyof typeof FILTERS;

/**
 * Serves both the list and the chip counts, so a chip's number matches what choosing it shows. ALL
 * lets each status through.
 */
const under = (filter: Filter, proxies: readonly Proxy[]) =>
  proxies.filter(({ status }) => filter === 'ALL' || status === filter);

/** Managers approve or reject the proxies that owners have given. */
export default function ManageProxiesScreen({ route }: ScreenProps<'ManageProxies'>) {
  const { t } = useTranslation('assemblies');
  const { assemblyId } = route.params;
  const load = useAsyncData(async () => (await assemblyAPI.getProxies(assemblyId)).proxies, [assemblyId], {
    initial: [],
  });
  useServerEvent('notification', load.reloadQuietly); // somebody has given their vote away, say
  /** Begins with the pending ones, if there are any. Later loads don't change the filter. */
  const [first, setFirst] = useState<Filter>();
  // Stays undefined until a chip is pressed. From then on it outranks `first`.
  const [chosen, setChosen] = useState<Filter>();
  // Set while rendering, so React renders again at once, without first showing the wrong filter.
  // `!first` ends the loop. Two pending proxies give PENDING; an empty list gives ALL, and a proxy
  // that comes in later doesn't change that.
  if (load.loaded && !first) setFirst(load.data.some(({ status }) => status === 'PENDING') ? 'PENDING' : 'ALL');
  const filter = chosen ?? first ?? 'ALL';
  const shown = useMemo(() => under(filter, load.data), [filter, load.data]);

  const wordsOf = useProxyWords();
  // An empty unit drops out together with its separator: "Ana · 5A" becomes "Ana".
  const nameOf = (proxy: Proxy) => {
    const { grantor, unit } = wordsOf(proxy);
    return [grantor, unit].filter(Boolean).join(' · ');
  };
  // When the answer gets lost, the decision may have been stored all the same. The list is
  // therefore read again before this is called a failure.
  const review = useAction(
    ({ _id }: Proxy, decision: Decision) =>
      assemblyAPI.reviewProxy(assemblyId, _id, decision).catch(
        afterLostAnswer(async () => {
          const { proxies = [] } = await assemblyAPI.getProxies(assemblyId);
          // The id alone isn't enough: the proxy must also have the status asked for. An approval
          // whose proxy is still PENDING, or has gone from the list, counts as not done.
          return proxies.some((each) => each._id === _id && each.status === decision);
        }),
      ),
    {
      // Keyed by proxy, so that only the card being decided on shows as busy. The others ignore
      // presses meanwhile, through `review.busy` in `onReview`.
      busyKey: ({ _id }) => _id,
      ask: (proxy, decision) => {
        const { grantor, delegate, unit } = wordsOf(proxy);
        // Approving names the delegate and the unit whose vote moves, or the grantor if the unit
        // is empty. Rejecting is marked as destructive.
        return decision === 'APPROVED'
          ? {
              title: t('manageProxies.approveConfirmTitle'),
              message: t('manageProxies.approveConfirmMsg', { delegate, unit: unit || grantor }),
              confirmText: t('manageProxies.approve'),
            }
          : {
              title: t('manageProxies.rejectConfirmTitle'),
              message: t('manageProxies.rejectConfirmMsg', { grantor }),
              confirmText: t('manageProxies.reject'),
              destructive: true,
            };
      },
      about: nameOf,
      success: (_, proxy, decision) =>
        t(decision === 'APPROVED' ? 'manageProxies.approvedToast' : 'manageProxies.rejectedToast', {
          name: nameOf(proxy),
        }),
      // The server's own words come first, such as that the owner has already revoked the proxy.
      // The general text is for failures without any.
      failure: ({ said }, _, decision) => {
        const action = t(decision === 'APPROVED' ? 'manageProxies.actionApprove' : 'manageProxies.actionReject');
        return said ?? t('manageProxies.reviewError', { action });
      },
      done: load.reloadQuietly,
    },
  );

  // `openLetter` may assert that `documentUrl` is set because the card offers its button only
  // then. The viewer is rendered beside the list, so one serves all the cards.
  const letter = useFileViewer();
  const openLetter = (proxy: Proxy) =>
    letter.open(proxy.documentUrl!, {
      caption: t('manageProxies.letterCaption', { name: wordsOf(proxy).grantor }),
      failed: t('manageProxies.letterError'),
    });

  return (
    <>
      <AsyncList
        load={load}
        items={shown}
        skeleton="cards"
        header={
          load.loaded && (
            <FilterChips
              accessibilityLabel={t('manageProxies.filterLabel')}
              options={(Object.keys(FILTERS) as Filter[]).map((value) => ({
                value,
                label: t('manageProxies.filterCount', {
                  label: t(`manageProxies.${FILTERS[value]}`),
                  count: under(value, load.data).length,
                }),
              }))}
              value={filter}
              onChange={setChosen}
            />
          )
        }
        renderItem={(proxy) => (
          <ProxyCard
            proxy={proxy}
            busy={review.isBusy(proxy._id)}
            onLetter={() => openLetter(proxy)}
            onReview={(decision) => review.busy || void review.run(proxy, decision)}
          />
        )}
        empty={{
          icon: 'shield',
          title: t('manageProxies.emptyTitle'),
          message:
            filter === 'ALL'
              ? t('manageProxies.emptyAll')
              : t('manageProxies.emptyFiltered', { status: t(`manageProxies.${FILTERS[filter]}`) }),
        }}
      />
      {letter.viewer}
    </>
  );
}
