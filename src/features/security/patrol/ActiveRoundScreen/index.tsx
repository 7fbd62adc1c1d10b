/*
 * Shows the round under way and lets the guard scan a point, report an incident or finish the
 * round. The loaded round's id drives usePendingScans, and once kept scans have been sent that
 * hook calls reloadQuietly, so that the points and the progress catch up. Two paths lead back to
 * PatrolHome: a finish that succeeds, and a load that ends without a round.
 */
import { useEffect } from 'react';
import { patrolAPI, type PatrolRound } from '@/api/patrol';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { useIsInFront } from '@/kit/layout/focus';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { Section } from '@/kit/SectionHead';
import { IncidentCard } from '../IncidentCard';
import { activeRound, countsOf, stopsOf } from '../round';
import { ProgressCard } from './ProgressCard';
import { StopCard } from './StopCard';
import { usePendingScans } from './usePendingScans';

/**
 * With 8 points of which 6 are scanned this gives 2. Above zero, it changes both the question
 * before finishing and the message after it.
 */
const missingOf = (round: PatrolRound) => countsOf(round).total - countsOf(round).scanned;

/**
 * The check given to afterLostAnswer reads the round again: any status but IN_PROGRESS shows that
 * the round is closed, even if the answer to completeRound never came.
 */
const finishRound = ({ _id }: PatrolRound): Promise<unknown> =>
  patrolAPI
    .completeRound(_id)
    .catch(afterLostAnswer(async () => (await patrolAPI.getRoundById(_id)).round.status !== 'IN_PROGRESS'));

/** Browsers load a screen's code only when it opens, which fails in a dead spot: these are loaded ahead. */
const loadNextScreens = () =>
  Promise.allSettled([
    import('../ScanPatrolPointScreen'),
    import('../ReportIncidentScreen'),
    import('@/platform/codeReading').then(({ prepareCodeReading }) => prepareCodeReading()),
  ]);

/** The round under way: its progress, its points, and what the guard can do on the way. */
export default function ActiveRoundScreen({ navigation, route }: ScreenProps<'ActiveRound'>) {
  const { t } = useTranslation('patrol');
  // The given round is shown until the response is there: without a connection, the guard can still go on.
  const load = useAsyncData(activeRound, [], { known: route.params?.round });
  // The id is undefined as long as no round is known, and the hook then sends nothing.
  const scans = usePendingScans(load.data?._id, load.reloadQuietly);

  // Runs once, on mount. allSettled never rejects, so a failed import leaves no unhandled
  // rejection, and void keeps the promise from being returned to React, which expects a cleanup
  // function or nothing.
  useEffect(() => void loadNextScreens(), []);

  // The round may have been finished on another phone.
  const isOver = load.loaded && !load.data;
  const inFront = useIsInFront();
  // Leaving waits until this screen is in front, so that it doesn't interrupt one opened on top,
  // such as the scan. The effect runs again when inFront changes.
  useEffect(() => {
    if (isOver && inFront) navigation.popTo('PatrolHome');
  }, [isOver, inFront, navigation]);

  const finish = useAction(finishRound, {
    // With 10 points and 7 scanned, missing is 3: the message names that count and the dialog is
    // marked destructive. At 0 the plain question is asked.
    ask: (round) => {
      const missing = missingOf(round);
      return {
        title: t('active.completeConfirmTitle'),
        message: missing > 0 ? t('active.incompleteConfirm', { count: missing }) : t('active.completeConfirm'),
        confirmText: t('active.completeRound'),
        destructive: missing > 0,
      };
    },
    // The answer is typed unknown, so the counts come from the round that was given to finish.run,
    // the same one the question was based on.
    success: (_, round) => t(missingOf(round) > 0 ? 'active.finished' : 'active.completedSuccess'),
    show: 'dialog',
    failureTitle: t('active.completeError'),
    whenInFront: () => navigation.popTo('PatrolHome'),
  });

  // The load can end without a round; the body then stays blank until the effect above leaves the
  // screen.
  return (
    <AsyncScreen load={load} width="form">
      {(round) =>
        round && (
          <>
            {scans.pending.length > 0 && (
              <Notice tone="warning" icon="cloud-off" text={t('active.pendingScans', { count: scans.pending.length })}>
                <Button
                  title={t('active.pendingRetry')}
                  variant="outline"
                  size="small"
                  loading={scans.sending}
                  onPress={scans.retry}
                />
              </Notice>
            )}
            <ProgressCard round={round} />
            <Button
              title={t('active.scanPoint')}
              icon="qr-code"
              size="large"
              fullWidth
              onPress={() => navigation.navigate('ScanPatrolPoint', { roundId: round._id })}
            />
            <Button
              title={t('active.reportIncident')}
              icon="triangle-alert"
              variant="outline"
              fullWidth
              onPress={() => navigation.navigate('ReportIncident', { roundId: round._id })}
            />
            <Section title={t('active.controlPoints')}>
              {stopsOf(round).map((stop) => {
                // Kept scans are matched to stops by QR code. The optional chaining covers a stop
                // that has no point.
                const isPending = scans.pending.some(({ qrCode }) => qrCode === stop.point?.qrCode);
                return <StopCard key={stop.id} stop={stop} isPending={isPending} />;
              })}
            </Section>
            {!!round.incidents?.length && (
              <Section title={t('active.incidentsReported')}>
                {round.incidents.map((incident) => (
                  <IncidentCard key={incident._id} incident={incident} />
                ))}
              </Section>
            )}
            <Button
              title={t('active.completeRound')}
              icon="flag"
              variant="outline"
              size="large"
              fullWidth
              loading={finish.busy}
              onPress={() => finish.run(round)}
            />
          </>
        )
      }
    </AsyncScreen>
  );
}
