import { useState } from 'react';
import { smartHomeAPI, type SmartDevice } from '@/api/smartHome';
import { useTranslation } from '@/i18n/text';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { toAsyncDataError } from '@/kit/loading/asyncDataError';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { getMainSwitch, getSwitchCode } from '../../devices';

interface Hub {
  devices: SmartDevice[];
  /** Whether the building is linked to the device cloud. */
  linked: boolean;
}

const NOT_LINKED: Hub = { devices: [], linked: false };

async function readHub(): Promise<Hub> {
  try {
    return { devices: (await smartHomeAPI.getDevices()).devices ?? [], linked: true };
  } catch (failure) {
    if (toAsyncDataError(failure).status === 404) return NOT_LINKED;
    throw failure;
  }
}

const switched = (device: SmartDevice, on: boolean): SmartDevice => ({
  ...device,
  status: { ...device.status, [getSwitchCode(device.status)]: on },
});

/** The building's devices, how they are switched, and how the building is disconnected from the device cloud. */
export function useDevices() {
  const { t } = useTranslation('smarthome');
  const load = useAsyncData(readHub, [], { initial: { devices: [], linked: true } });
  /**
   * The states that devices are being switched to, by device id. They override the loaded list: one that arrives
   * meanwhile may still have the former state, and after a failure the last known state shows again.
   */
  const [pending, setPending] = useState<Record<string, boolean | undefined>>({});

  const toggle = useAction(
    async (device: SmartDevice, on: boolean) => {
      const { id } = device;
      const code = getSwitchCode(device.status);
      setPending((was) => ({ ...was, [id]: on }));
      try {
        const isDone = async () => getMainSwitch((await smartHomeAPI.getDeviceStatus(id)).status) === on;
        await smartHomeAPI.sendCommand(id, [{ code, value: on }]).catch(afterLostAnswer(isDone));
        load.setData((hub) => ({
          ...hub,
          devices: hub.devices.map((each) => (each.id === id ? switched(each, on) : each)),
        }));
      } finally {
        setPending((was) => ({ ...was, [id]: undefined }));
      }
    },
    { busyKey: ({ id }) => id, about: ({ name }) => name, failure: () => t('alerts.toggleFailed') },
  );

  const disconnect = useAction(() => smartHomeAPI.disconnect(), {
    ask: () => ({
      title: t('settings.disconnectTitle'),
      message: t('settings.disconnectMessage'),
      confirmText: t('settings.disconnect'),
      cancelText: t('settings.cancel'),
      destructive: true,
    }),
    repeatable: true,
    done: () => load.setData(NOT_LINKED),
    success: t('settings.disconnected'),
    failure: () => t('alerts.disconnectFailed'),
  });

  const devices = load.data.devices.map((device) => {
    const on = pending[device.id];
    return on === undefined ? device : switched(device, on);
  });
  return { load, devices, linked: load.data.linked, toggle, disconnect };
}
