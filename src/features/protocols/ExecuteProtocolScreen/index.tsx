import { useEffect } from 'react';
import { protocolsAPI, type ProtocolExecution, type StartAnswer } from '@/api/protocols';
import { useTranslation } from '@/i18n/text';
import { HeaderTitle } from '@/kit/layout/HeaderTitle';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { ErrorState, LoadingState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Redirect } from '@/kit/Redirect';
import type { ScreenProps } from '@/kit/screens';
import { keptStep, standingOf } from './keptStep';
import { Run } from './Run';
import type { Entered } from './run';

const isOpen = ({ status }: ProtocolExecution) => status === 'IN_PROGRESS';

/** In a browser, a reload or "forward" brings the page back after its run has ended: that starts no new one. */
async function startOrGoOn(protocolId: string, run?: string): Promise<Partial<StartAnswer> & { entered?: Entered }> {
  const { execution } = run ? await protocolsAPI.getExecutionById(run) : {};
  if (execution && !isOpen(execution)) return { execution };
  const started = await protocolsAPI.startExecution(protocolId);
  const { execution: now, currentStep } = started;
  return { ...started, entered: now && currentStep && (await keptStep(now._id, standingOf(now, currentStep))) };
}

/** A guard follows a protocol step by step. Where it was left, it goes on: the server keeps the run. */
export default function ExecuteProtocolScreen({ navigation, route }: ScreenProps<'ExecuteProtocol'>) {
  const { t } = useTranslation('protocols');
  const { protocolId, run } = route.params;
  const load = useAsyncData(() => startOrGoOn(protocolId, run), [protocolId], { reloadOnFocus: false });
  const { protocol, execution, currentStep, entered } = load.data ?? {};
  const runId = execution?._id;
  useEffect(() => {
    if (runId && runId !== run) navigation.setParams({ run: runId });
  }, [runId, run, navigation]);

  const name = protocol?.name;
  useEffect(() => {
    if (name) navigation.setOptions({ title: name, headerTitle: HeaderTitle });
  }, [name, navigation]);

  if (execution && !isOpen(execution)) return <Redirect to="ExecutionDetail" params={{ executionId: execution._id }} />;
  if (protocol && execution && currentStep) {
    return (
      <Run
        protocolId={protocolId}
        steps={protocol.steps?.length ?? 0}
        execution={execution}
        step={currentStep}
        entered={entered}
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
