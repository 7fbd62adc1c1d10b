import type { DeviceStatus } from '@/api/smartHome';

/** A device is on when the first of these that it has is. */
const SWITCHES = ['switch_1', 'switch', 'switch_led'];

const codeIn = (status: DeviceStatus) => SWITCHES.find((code) => code in status);

/** What is sent to switch a device. */
export const getSwitchCode = (status: DeviceStatus = {}) => codeIn(status) ?? SWITCHES[0];

/** Whether a device is on; nothing for one that can't be switched. */
export function getMainSwitch(status: DeviceStatus = {}): boolean | undefined {
  const code = codeIn(status);
  return code === undefined ? undefined : Boolean(status[code]);
}
