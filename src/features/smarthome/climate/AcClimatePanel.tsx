import { StyleSheet, Text } from 'react-native';
import { smartHomeAPI, type ClimateAc } from '@/api/smartHome';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Divider } from '@/kit/Divider';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { usePolling } from '@/kit/loading/usePolling';
import { programSummary } from '@/kit/values/programSummary';
import { AcRunCard } from './AcRunCard';
import { ClimateStatus } from './ClimateStatus';
import { runCalls } from './runCalls';
import { areaOf } from './status';

interface Props {
  deviceId: string;
  /** False leaves only the card for a timed run. */
  showProgram?: boolean;
  /** Opens the programme's editor. */
  onConfigure?: () => void;
  /** A timed run was started, changed or stopped: the air conditioner's settings are no longer the same. */
  onRun?: () => void;
}

/** An air conditioner's programme, and the card that switches it on for a while. Empty until both are loaded. */
export function AcClimatePanel({ deviceId, showProgram = true, onConfigure, onRun }: Props) {
  const { t } = useTranslation('smarthome');
  const load = useAsyncData(async () => (await smartHomeAPI.getClimate(deviceId)).ac, [deviceId], { fresh: true });
  const { data: ac, setData, follow } = load;
  usePolling(follow, 60_000);
  if (!ac) return null;

  const calls = runCalls<ClimateAc>({
    read: async () => (await smartHomeAPI.getClimate(deviceId)).ac,
    start: (run) => smartHomeAPI.runClimate(deviceId, run),
    change: (change) => smartHomeAPI.updateClimateRun(deviceId, change),
    stop: () => smartHomeAPI.stopClimate(deviceId),
    show: (changed) => {
      setData(changed);
      onRun?.();
    },
  });
  return (
    <>
      {showProgram && (
        <Card title={t('climate.title')}>
          <Text style={styles.summary}>{programSummary(ac, t)}</Text>
          <Divider />
          <ClimateStatus ac={ac} />
          {onConfigure && (
            <Button
              title={t('climate.configure')}
              variant="outline"
              size="small"
              icon="calendar-clock"
              onPress={onConfigure}
              style={styles.button}
            />
          )}
        </Card>
      )}
      <AcRunCard area={areaOf(ac)} manual={ac.manual} defaultTemp={ac.config.targetTemp} canControl {...calls} />
    </>
  );
}

const styles = StyleSheet.create({
  summary: TEXTS.plain,
  button: { alignSelf: 'flex-start', marginTop: SPACING.xs },
});
