import { useEffect } from 'react';
import { protocolsAPI, type ProtocolExecution, type ProtocolStep, type StartAnswer } from '@/api/protocols';
import { useTranslation } from '@/i18n/text';
import { useAppReturn } from '@/kit/layout/focus';
import { HeaderTitle } from '@/kit/layout/HeaderTitle';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { ErrorState, LoadingState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Redirect } from '@/kit/routing/Redirect';
import type { ScreenProps } from '@/kit/routing/screens';
import { justEntered, keptStep, standingOf, type Kept } from './keptStep';
import { RestingRun } from './RestingRun';
import { Run } from './Run';
import { restingSince } from './run';

const isOpen = ({ status }: ProtocolExecution) => status === 'IN_PROGRESS';

interface Standing extends Partial<StartAnswer> {
  kept?: Kept;
  /** When the run was left, if that is long ago: then the guard is asked whether to go on with it. */
  since?: number;
}

async function leftAt(execution: ProtocolExecution, step: ProtocolStep) {
  const kept = await keptStep(execution._id, standingOf(execution, step));
  return { kept, since: restingSince(execution, kept.at) };
}

/** In a browser, a reload or "forward" brings the page back after its run has ended: that starts no new one. */
async function startOrGoOn(protocolId: string, run?: string): Promise<Standing> {
  const { execution } = run ? await protocolsAPI.getExecutionById(run) : {};
  if (execution && !isOpen(execution)) return { execution };
  const started = await protocolsAPI.startExecution(protocolId);
  const { execution: now, currentStep } = started;
  return now && currentStep ? { ...started, ...(await leftAt(now, currentStep)) } : started;
}

/**
 * A guard follows a protocol step by step. The server keeps the run, which goes on where it was left. When that was long
 * ago, the guard is asked first.
 */
export default function ExecuteProtocolScreen({ navigation, route }: ScreenProps<'ExecuteProtocol'>) {
  const { t } = useTranslation('protocols');
  const { protocolId, run } = route.params;
  const load = useAsyncData(() => startOrGoOn(protocolId, run), [protocolId], { reloadOnFocus: false });
  const { protocol, execution, currentStep, kept, since } = load.data ?? {};
  const runId = execution?._id;
  useEffect(() => {
    if (runId && runId !== run) navigation.setParams({ run: runId });
  }, [runId, run, navigation]);

  useAppReturn(async () => {
    if (!execution || !currentStep || since) return;
    const left = await leftAt(execution, currentStep); // the page may have stayed open on a phone that nobody used
    if (left.since) load.setData((was) => (was?.execution === execution ? { ...was, ...left } : was));
  });

  const name = protocol?.name;
  useEffect(() => {
    if (name) navigation.setOptions({ title: name, headerTitle: HeaderTitle });
  }, [name, navigation]);

  if (execution && !isOpen(execution)) return <Redirect to="ExecutionDetail" params={{ executionId: execution._id }} />;
  if (execution && currentStep && kept && since) {
    return (
      <RestingRun
        protocolId={protocolId}
        execution={execution}
        step={currentStep}
        since={since}
        onGoOn={() => load.setData({ ...load.data, kept: justEntered(kept.step, kept.entered), since: undefined })}
        onCancelled={() => navigation.replace('ExecuteProtocol', { protocolId })}
      />
    );
  }
  if (protocol && execution && currentStep) {
    return (
      <Run
        protocolId={protocolId}
        steps={protocol.steps?.length ?? 0}
        execution={execution}
        step={currentStep}
        kept={kept}
        onNext={({ execution, nextStep }) => load.setData({ protocol, execution, currentStep: nextStep })}
        onEnd={navigation.goBack}
      />
    );
  }
  const { error } = load;
  const isRefused = error?.status === 400 || error?.status === 404;
  return (
    <ScreenContainer width="form">
      {load.loading ? (
        <LoadingState variant="detail" />
      ) : (
        <ErrorState
          title={execution && !error ? undefined : t('execute.startError')}
          message={isRefused ? error.message : undefined}
          error={error}
          onRetry={load.reload}
        />
      )}
    </ScreenContainer>
  );
}
