/*
 * Turns the assembly's status into the buttons that managers need at that moment. Convening,
 * starting and ending go through `useSteps`, which asks first and then reloads by `onChanged`; the
 * live screen and the second call are left to the caller's callbacks. The next button appears once
 * the reloaded assembly comes in with its new status.
 */
import { StyleSheet, View } from 'react-native';
import type { Assembly } from '@/api/assembly';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Divider } from '@/kit/Divider';
import { useSteps } from './useSteps';

interface Props {
  assembly: Assembly;
  onChanged: () => unknown;
  onManage: () => void;
  onSecondCall: () => void;
}

/** For managers: convene, start or end an assembly, whichever comes next. */
export function ManagerActions({ assembly, onChanged, onManage, onSecondCall }: Props) {
  const { t } = useTranslation('assemblies');
  const steps = useSteps(assembly, onChanged);
  const { status, convocation, secondCallAssemblyId } = assembly;
  if (status === 'DRAFT' || status === 'CONVENED') {
    // This one word picks the button's text, the busy key and the request: a DRAFT gives
    // `convene`, so the title is `detail.convene` and `steps.run('convene')` is called.
    const step = status === 'DRAFT' ? 'convene' : 'start';
    return (
      <Button
        title={t(`detail.${step}`)}
        icon={status === 'DRAFT' ? 'send' : 'play'}
        size="large"
        fullWidth
        loading={steps.isBusy(step)}
        onPress={() => steps.run(step)}
      />
    );
  }
  // A completed or cancelled assembly has no next step.
  if (status !== 'IN_PROGRESS') return null;
  // A second call is offered for a first convocation that has none yet, so it can't be created
  // twice from here.
  return (
    <View style={styles.actions}>
      <Button title={t('detail.manageLive')} icon="play" size="large" fullWidth onPress={onManage} />
      {convocation === 'FIRST' && !secondCallAssemblyId && (
        <Button title={t('detail.createSecondCall')} variant="outline" fullWidth onPress={onSecondCall} />
      )}
      <Divider />
      <Button
        title={t('detail.end')}
        icon="circle-x"
        variant="danger"
        fullWidth
        loading={steps.isBusy('end')}
        onPress={() => steps.run('end')}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  actions: { gap: SPACING.md },
});
