/*
 * Shows the building's devices as cards, with counts in the header and a settings menu for those
 * who may set up the hub. One of three views is returned, tested in this order: the connect form,
 * the not-configured state, the list. useDevices owns the device list and the switching, while the
 * notes on air conditioners come from a second load and are matched to the cards by device id. The
 * callback given to useConnectForm closes the form and reloads both.
 */
import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { ADMINISTRATION } from '@/api/enums';
import { smartHomeAPI } from '@/api/smartHome';
import { COLORS, FONTS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { choose } from '@/kit/feedback';
import { Icon } from '@/kit/Icon';
import { IconButton } from '@/kit/IconButton';
import { useIsTight } from '@/kit/layout/useIsTight';
import { AsyncList } from '@/kit/lists/AsyncList';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { EmptyState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { acNote } from './acNote';
import { getDeviceColumns } from './columns';
import { ConnectForm, useConnectForm } from './ConnectForm';
import DeviceCard from './DeviceCard';
import { useDevices } from './useDevices';

/** The building's lights, plugs, sensors and air conditioners, to see how they are and to switch them. */
export default function SmartHomeScreen({ navigation }: ScreenProps<'SmartHome'>) {
  const { t } = useTranslation('smarthome');
  const { hasRole } = useAuth();
  const { width } = useWindowDimensions();
  // Takes precedence over the width: a tight layout gets one column, whatever getDeviceColumns
  // would give.
  const isTight = useIsTight();
  // Guards the connect form, the set-up button and the settings menu alike, so other users see the
  // devices but get no way to link or unlink the building.
  const canSetUp = hasRole(ADMINISTRATION);

  const { load, devices, linked, toggle, disconnect } = useDevices();
  // Kept apart from the device load so that the cards don't wait for it: acNote works with
  // whatever climates.data holds at the time, at first the empty list.
  const climates = useAsyncData(async () => (await smartHomeAPI.getClimates()).acs, [], {
    initial: [],
    enabled: hasRole(['ADMIN', 'SECURITY']),
  });

  const [isConnecting, setConnecting] = useState(false);
  // The hook is called here and not inside ConnectForm, so what was typed outlives the form's
  // view. That is why close has to clear it before hiding the form.
  const form = useConnectForm(() => {
    setConnecting(false);
    void load.reload();
    void climates.reloadQuietly();
  });

  // Any answer other than the two values does nothing. Disconnecting needs no question here,
  // because the disconnect action in useDevices asks for confirmation itself.
  const openSettings = async () => {
    const chosen = await choose({
      title: t('settings.menuTitle'),
      message: t('settings.menuMessage'),
      options: [
        { text: t('settings.reconfigure'), value: 'connect' },
        { text: t('settings.disconnect'), value: 'disconnect', style: 'destructive' },
      ],
    });
    if (chosen === 'connect') setConnecting(true);
    if (chosen === 'disconnect') void disconnect.run();
  };

  // Comes before the test for linked, so the form can open from the not-configured state and also
  // over a linked building, from the settings menu.
  if (isConnecting && canSetUp) {
    const close = () => {
      form.clear();
      setConnecting(false);
    };
    return <ConnectForm form={form} onCancel={close} />;
  }
  // An unlinked building isn't a failure: useDevices turns a 404 into linked: false with no
  // devices. A linked building that has no devices goes on to the list and its own empty text.
  if (load.loaded && !linked) {
    // Replaces the load's own refresh so that the climates are read again too. The void drops the
    // array that Promise.all gives.
    const refresh = async () => void (await Promise.all([load.refresh(), climates.reloadQuietly()]));
    return (
      <AsyncScreen load={{ ...load, refresh }} width="form">
        {() => (
          <EmptyState
            icon="wifi-off"
            title={t('notConfigured.title')}
            message={t(canSetUp ? 'notConfigured.adminSubtitle' : 'notConfigured.nonAdminSubtitle')}
            actionLabel={canSetUp ? t('notConfigured.setupButton') : undefined}
            onAction={() => setConnecting(true)}
          />
        )}
      </AsyncScreen>
    );
  }
  // The items are the devices from useDevices, not load.data.devices: they carry the pending
  // switch states, so a card and its busy mark change as soon as a toggle starts. Busy is asked
  // per device id, which leaves the other cards usable meanwhile.
  return (
    <AsyncList
      load={load}
      items={devices}
      keyOf={({ id }) => id}
      columns={isTight ? 1 : getDeviceColumns(width)}
      skeleton="cards"
      header={
        load.loaded && (
          <View style={styles.stats}>
            <Stat value={devices.length} label={t('stats.devices')} />
            <Icon name="wifi" color={COLORS.success} />
            <Stat value={devices.filter(({ online }) => online).length} label={t('stats.online')} />
            {canSetUp && (
              <IconButton
                icon="settings"
                accessibilityLabel={t('settings.a11y')}
                disabled={disconnect.busy}
                onPress={openSettings}
                style={styles.settings}
              />
            )}
          </View>
        )
      }
      empty={{ icon: 'cpu', title: t('empty.title'), message: t('empty.subtitle') }}
      renderItem={(device) => (
        <DeviceCard
          device={device}
          busy={toggle.isBusy(device.id)}
          note={acNote(device.id, climates.data, t)}
          onToggle={(_id, on) => void toggle.run(device, on)}
          onPress={() => navigation.navigate('DeviceControl', { deviceId: device.id, deviceName: device.name })}
        />
      )}
    />
  );
}

/**
 * The number is nested in the label's Text so that both flow as one run; it inherits the label's
 * style and overrides font, size and colour.
 */
const Stat = ({ value, label }: { value: number; label: string }) => (
  <Text style={styles.label}>
    <Text style={styles.value}>{value}</Text> {label}
  </Text>
);

/**
 * The automatic left margin pushes the settings button to the far end of the row, and minHeight
 * keeps the row at least 44 high when that button isn't there.
 */
const styles = StyleSheet.create({
  stats: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    gap: SPACING.sm,
    minHeight: 44,
  },
  value: { fontFamily: FONTS.bold, fontSize: 18, color: COLORS.text },
  label: { ...TEXTS.small, marginRight: SPACING.sm },
  settings: { marginLeft: 'auto' },
});
