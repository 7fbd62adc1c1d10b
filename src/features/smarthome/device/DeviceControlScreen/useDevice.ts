import { useState } from 'react';
import { smartHomeAPI, type AcStatus, type DeviceStatus, type SmartDevice } from '@/api/smartHome';
import { fallBackTo } from '@/config/log';
import { useTranslation } from '@/i18n/text';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { isRefusal } from '@/kit/loading/asyncDataError';
import { reloadInSight, useAsyncData } from '@/kit/loading/useAsyncData';
import { isAcDevice } from '../../devices';
import { AC_STATUS_FALLBACK } from './readings';

export type Control = 'power' | 'temp' | 'mode' | 'wind' | 'brightness';

interface Loaded {
  device: SmartDevice;
  /** The settings of an air conditioner; undefined for any other device. */
  ac?: AcStatus;
}

interface Order {
  control: Control;
  /** Sends the command, and gives the change that it makes to the loaded data. */
  send: () => Promise<(was: Loaded) => Loaded>;
  /** Whether a failure shows the server's own message. */
  showsReason?: boolean;
}

async function read(deviceId: string): Promise<Loaded> {
  const device = await smartHomeAPI.getDeviceStatus(deviceId);
  if (!isAcDevice(device)) return { device };
  const answer = await smartHomeAPI.getAcStatus(deviceId).catch(fallBackTo(null));
  return { device, ac: answer?.status ?? { ...AC_STATUS_FALLBACK } };
}

/** Loads a device and sends it one command at a time. Controls show a new value once the server has confirmed it. */
export function useDevice(deviceId: string) {
  const { t } = useTranslation('smarthome');
  const load = useAsyncData(() => read(deviceId), [deviceId], { reloadOnFocus: false });
  const [latest, setLatest] = useState<Control>();
  const [refusals, setRefusals] = useState(0);

  const order = useAction(
    async ({ control, send }: Order) => {
      setLatest(control);
      const apply = await send();
      load.setData((was) => was && apply(was));
    },
    {
      about: () => load.data?.device.name,
      failure: (problem, { showsReason }) => {
        setRefusals((was) => was + 1);
        if (isRefusal(problem)) void load.reloadQuietly(); // it may have gone offline meanwhile
        return (showsReason && problem.said?.trim() && problem.said) || t('control.commandFailed');
      },
    },
  );

  const sendCommand = (control: Control, code: string, value: unknown) =>
    order.run({
      control,
      send: async () => {
        const look = async (): Promise<{ status?: DeviceStatus } | false> => {
          const { status } = await smartHomeAPI.getDeviceStatus(deviceId);
          return status?.[code] === value && { status };
        };
        const { status } = await smartHomeAPI.sendCommand(deviceId, [{ code, value }]).catch(afterLostAnswer(look));
        return ({ device, ...rest }) => ({ ...rest, device: { ...device, status: { ...device.status, ...status } } });
      },
    });

  const sendAcCommand = (control: Exclude<Control, 'brightness'>, value: number) =>
    order.run({
      control,
      showsReason: true,
      send: async () => {
        const look = async () => (await smartHomeAPI.getAcStatus(deviceId)).status[control] === value;
        await smartHomeAPI.sendAcCommand(deviceId, { [control]: value }).catch(afterLostAnswer(look));
        reloadInSight(); // the programme's card shows the settings too
        return (was) => ({ ...was, ac: { ...AC_STATUS_FALLBACK, ...was.ac, [control]: value } });
      },
    });

  return {
    load,
    sendCommand,
    sendAcCommand,
    busy: order.busy,
    /** The control whose command is being sent. */
    sending: order.busy ? latest : undefined,
    /** Counts failed commands: as a `key`, it puts a slider back to the value that still holds. */
    refusals,
  };
}
