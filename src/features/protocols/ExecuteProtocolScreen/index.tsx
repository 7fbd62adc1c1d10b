import { useEffect } from 'react';
import { protocolsAPI } from '@/api/protocols';
import { useTranslation } from '@/i18n/text';
import { HeaderTitle } from '@/kit/layout/HeaderTitle';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { ErrorState, LoadingState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/screens';
import { Run } from './Run';

/** A guard follows a protocol step by step. Where it was left, it goes on: the server keeps the run. */
export default function ExecuteProtocolScreen({ navigation, route }: ScreenProps<'ExecuteProtocol'>) {
  const { t } = useTranslation('protocols');
  const { protocolId } = route.params;
  const load = useAsyncData(() => protocolsAPI.startExecution(protocolId), [protocolId], { reloadOnFocus: false });
  const { protocol, execution, currentStep } = load.data ?? {};

  const name = protocol?.name;
  useEffect(() => {
    if (name) navigation.setOptions({ title: name, headerTitle: HeaderTitle });
  }, [name, navigation]);

  if (protocol && execution && currentStep) {
    return (
      <Run
        protocolId={protocolId}
        steps={protocol.steps?.length ?? 0}
        execution={execution}
        step={currentStep}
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
