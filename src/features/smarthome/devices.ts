import type { DeviceStatus, SmartDevice } from '@/api/smartHome';

/** The main switch of a device is the first of these data points that it has. */
const SWITCHES = ['switch_1', 'switch', 'switch_led'];

const codeIn = (status: DeviceStatus) => SWITCHES.find((code) => code in status);

/** The data point that switches a device on and off. */
export const getSwitchCode = (status: DeviceStatus = {}) => codeIn(status) ?? SWITCHES[0];

/** Whether a device is on; undefined for one that can't be switched. */
export function getMainSwitch(status: DeviceStatus = {}): boolean | undefined {
  const code = codeIn(status);
  return code === undefined ? undefined : Boolean(status[code]);
}

export const isAcDevice = ({ category, categoryName }: SmartDevice) =>
  category === 'qt' || category === 'infrared_ac' || !!categoryName?.includes('Aire');
