/*
 * Loads one run by the id in the route and shows its summary, followed by its steps in the order
 * the server gave them. `AsyncScreen` gets the load and calls the function below with the loaded
 * run. Photos of all steps open in one viewer held by this screen.
 */
import { StyleSheet, Text, View } from 'react-native';
import { protocolsAPI } from '@/api/protocols';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { useFileViewer } from '@/kit/files/useFileViewer';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { ErrorState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { SectionHead } from '@/kit/SectionHead';
import { StepReview } from './StepReview';
import { SummaryCard } from './SummaryCard';

/** A run to look back on, step by step. */
export default function ExecutionDetailScreen({ route }: ScreenProps<'ExecutionDetail'>) {
  const { t } = useTranslation('protocols');
  const { executionId } = route.params;
  // An answer without a run becomes null, which counts as loaded and is dealt with below. A
  // request that fails rejects instead and is left to `load`. A different `executionId` loads
  // again.
  const load = useAsyncData(
    async () => (await protocolsAPI.getExecutionById(executionId)).execution ?? null,
    [executionId],
    { fresh: true },
  );
  // `open` is handed down to the steps through `onPhoto`; `viewer` must stay rendered below for a
  // photo to appear.
  const { open, viewer } = useFileViewer();
  return (
    <AsyncScreen load={load} width="form">
      {(execution) => {
        // The request itself succeeded here, so there is no error to pass on, only a title and a
        // way to try again.
        if (!execution) return <ErrorState title={t('executionDetail.loadError')} error={null} onRetry={load.reload} />;
        // A run without steps gets the card that says so, and the list below it stays empty.
        const { executedSteps = [] } = execution;
        return (
          <>
            <SummaryCard execution={execution} />
            <SectionHead title={t('executionDetail.sectionTitle')} />
            {!executedSteps.length && (
              <Card variant="outlined">
                <Text style={styles.none}>{t('executionDetail.noSteps')}</Text>
              </Card>
            )}
            <View style={styles.steps}>
              {executedSteps.map((step, at) => (
                <StepReview
                  key={at}
                  step={step}
                  isLast={at === executedSteps.length - 1}
                  onPhoto={(url, caption) => void open({ url }, { caption, isPicture: true })}
                />
              ))}
            </View>
            {viewer}
          </>
        );
      }}
    </AsyncScreen>
  );
}

const styles = StyleSheet.create({
  none: { ...TEXTS.quiet, textAlign: 'center' },
  steps: { gap: SPACING.md },
});
