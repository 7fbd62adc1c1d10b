/*
 * Lets the guard choose between going on with an old run and beginning anew. Going on only calls
 * the parent. Beginning anew first looks up whether the protocol can still be started, then aborts
 * the stored run and drops what was kept for it. The outcome travels as a boolean from the action
 * to its callbacks: true for a run that is over, false for one that was left alone.
 */
import { Text } from 'react-native';
import { protocolsAPI, type ProtocolExecution, type ProtocolStep } from '@/api/protocols';
import { SPACING, TEXTS } from '@/config/theme';
import { formatDayTimeLabel } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Facts } from '@/kit/Facts';
import { toast } from '@/kit/feedback';
import { useAction } from '@/kit/forms/useAction';
import { Heading } from '@/kit/Heading';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { toAsyncDataError } from '@/kit/loading/useAsyncData';
import { forgetStep } from './keptStep';
import { noting } from './run';

interface Props {
  protocolId: string;
  execution: ProtocolExecution;
  step: ProtocolStep;
  /** When something was last done in the run. */
  since: number;
  onGoOn: () => void;
  onCancelled: () => void;
}

/** Asks whether to go on with a run that was left long ago: today's fire may be another one, which begins at step 1. */
export function RestingRun({ protocolId, execution, step, since, onGoOn, onCancelled }: Props) {
  const { t } = useTranslation('protocols');
  const { _id, executedSteps = [] } = execution;
  // The executed steps don't include the current one: after three of them the guard stands at step
  // 4.
  const number = executedSteps.length + 1;
  const beginAnew = useAction(
    async () => {
      // This has to come before the abort, which can't be taken back here. An answer without a
      // list counts as one without this protocol, while a protocol that doesn't say whether it is
      // active counts as active.
      const { protocols = [] } = await protocolsAPI.getAll();
      // An inactive protocol can't be started again: cancelling its run would leave the guard with none.
      if (!protocols.some((each) => each._id === protocolId && each.isActive !== false)) return false;
      // A 409 ends in the first catch and counts as success, because the run is over either way.
      // Other failures are thrown on to the second catch.
      await protocolsAPI
        .abortExecution(_id, t('execute.abortReason'))
        .catch((failure) => {
          if (toAsyncDataError(failure).status !== 409) throw failure; // it was finished with another phone
        })
        .catch(noting('Error aborting:'));
      return true;
    },
    {
      repeatable: true,
      failure: () => t('execute.abortError'),
      // After false the run is still open, so its kept entries stay and the message tells why
      // nothing began.
      done: (isCancelled) => (isCancelled ? forgetStep(_id) : toast.error(t('execute.inactive'))),
      // The parent hears only of a run that is over; otherwise this page stays, and going on
      // remains possible.
      whenInFront: (isCancelled) => isCancelled && onCancelled(),
    },
  );
  return (
    <ScreenContainer width="form" padded contentContainerStyle={{ gap: SPACING.lg }}>
      <Card variant="elevated" gap={SPACING.md}>
        <Heading level={1}>{t('execute.restingTitle')}</Heading>
        <Facts
          facts={[
            { icon: 'clock', label: t('execute.restingSince'), value: formatDayTimeLabel(since) },
            {
              icon: 'list-checks',
              label: t('execute.restingAt'),
              value: t('create.stepOption', { number, title: step.title }),
            },
          ]}
        />
      </Card>
      <Button
        title={t('execute.beginAnew')}
        icon="play"
        size="large"
        fullWidth
        loading={beginAnew.busy}
        onPress={beginAnew.run}
      />
      <Text style={TEXTS.quiet}>{t('execute.beginAnewHint')}</Text>
      <Button
        title={t('execute.goOn', { number })}
        icon="arrow-right"
        variant="outline"
        size="large"
        fullWidth
        disabled={beginAnew.busy}
        onPress={onGoOn}
      />
    </ScreenContainer>
  );
}
