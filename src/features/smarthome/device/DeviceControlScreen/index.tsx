/*
 * Shows one device and lets the user control it, with the parts chosen by kind of device and by
 * role. `useDevice` loads the data and sends the commands; `readings` turns the raw status into
 * figures, brightness and rows. A press goes to the hook, which changes the loaded data after the
 * server's answer, and the cards are then drawn from that data. An air conditioner gets its own
 * cards instead of the plain power card, and brightness appears while the main switch is on.
 */
import { Platform, StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Slider } from '@/kit/fields/Slider';
import { FigureTile } from '@/kit/FigureTile';
import { IconButton } from '@/kit/IconButton';
import { lineLimit } from '@/kit/layout/letters';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { AcClimatePanel } from '../../climate/AcClimatePanel';
import { getMainSwitch, getSwitchCode } from '../../devices';
import { AcCards } from './AcCards';
import { ControlCard } from './ControlCard';
import { PowerCard } from './PowerCard';
import { brightnessOf, sensorReadings, technicalRows } from './readings';
import { TechnicalDetails } from './TechnicalDetails';
import { useDevice } from './useDevice';

/** One device: its connection, its readings and its controls. */
export default function DeviceControlScreen({ navigation, route }: ScreenProps<'DeviceControl'>) {
  const { t } = useTranslation('smarthome');
  const { hasRole } = useAuth();
  const { deviceId } = route.params;
  // `busy` and `sending` differ in reach: the first locks the controls together, the second marks
  // the one card whose command is under way. `refusals` serves as the slider's key, so a failure
  // mounts it anew with the value from the loaded data, not where the finger left it.
  const { load, busy, sending, refusals, sendCommand, sendAcCommand } = useDevice(deviceId);
  const isAdmin = hasRole(['ADMIN']);
  // For an air conditioner, a guard gets the climate panel without the programme and none of the
  // setting cards. An administrator gets both, and the way to edit the programme.
  const isGuard = hasRole(['SECURITY']);

  return (
    <AsyncScreen
      load={load}
      width="form"
      errorTitle={t('control.loadStatusFailed')}
      refreshable={Platform.OS !== 'web'} // there it would be a second refresh button
    >
      {({ device, ac }) => {
        // A device may come without a status. The empty object keeps the lookups with `in` below
        // from throwing, and leads to no readings, no power card and no brightness.
        const { name, categoryName, online, status = {} } = device;
        // Undefined means that the device has no main switch, which hides the power card; false
        // means that it is off. The press sends `!on` to the code from `getSwitchCode`, which
        // picks by the same order: with `switch_led: true` and `switch_1: false`, `on` is false
        // and `switch_1` is sent true.
        const on = getMainSwitch(status);
        const sensors = sensorReadings(status, t);
        // The raw scale runs to 1000, so the card divides by ten: 10 reads as 1%, 255 as 26%, 1000
        // as 100%. The slider works on the raw numbers, and sends back to the code that was read.
        const brightness = brightnessOf(status);
        // Refresh doesn't depend on this: it must stay usable while the device is offline, as it
        // is how the user finds out that the connection is back.
        const disabled = !online || busy;
        return (
          <>
            <View style={styles.head}>
              <View style={[styles.dot, !online && styles.offline]} />
              <Text style={styles.state}>{t(online ? 'state.online' : 'state.offline')}</Text>
              <Text numberOfLines={lineLimit(1)} style={styles.category}>
                {categoryName}
              </Text>
              <IconButton
                icon="refresh-cw"
                variant="ghost"
                accessibilityLabel={t('control.refresh')}
                disabled={load.loading}
                onPress={load.reload}
              />
            </View>
            <Notice tone="warning" icon="wifi-off" text={!online && t('control.offlineHint')} alert />
            {sensors.length > 0 && (
              <Card style={styles.sensors}>
                {sensors.map((sensor) => (
                  <FigureTile key={sensor.label} {...sensor} style={styles.sensor} />
                ))}
              </Card>
            )}
            {ac && !isGuard && <AcCards status={ac} disabled={disabled} sending={sending} send={sendAcCommand} />}
            {ac && (isAdmin || isGuard) && (
              <AcClimatePanel
                deviceId={deviceId}
                showProgram={!isGuard}
                onRun={load.reloadQuietly}
                onConfigure={
                  isAdmin ? () => navigation.navigate('AcProgram', { deviceId, deviceName: name }) : undefined
                }
              />
            )}
            {!ac && on !== undefined && (
              <PowerCard
                title={t('control.power.title')}
                on={on}
                sending={sending === 'power'}
                disabled={disabled}
                onPress={() => sendCommand('power', getSwitchCode(status), !on)}
              />
            )}
            {brightness && on && (
              <ControlCard
                title={t('control.brightness')}
                icon="lightbulb"
                value={`${Math.round(brightness.value / 10)}%`}
                sending={sending === 'brightness'}
              >
                <Slider
                  key={refusals}
                  label={t('control.brightness')}
                  value={brightness.value}
                  min={10}
                  max={1000}
                  step={10}
                  disabled={disabled}
                  onRelease={(value) => sendCommand('brightness', brightness.code, Math.round(value))}
                />
              </ControlCard>
            )}
            {hasRole(['SUPER_ADMIN']) && <TechnicalDetails rows={technicalRows(status, ac, t)} />}
          </>
        );
      }}
    </AsyncScreen>
  );
}

/**
 * The dot is green by default and `offline` overrides its colour, so it has to come later in the
 * style array.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: COLORS.success },
  offline: { backgroundColor: COLORS.danger },
  state: TEXTS.plain,
  category: { ...TEXTS.small, flex: 1, textAlign: 'right' },
  sensors: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.md, padding: SPACING.md },
  sensor: { flexGrow: 1 },
});
