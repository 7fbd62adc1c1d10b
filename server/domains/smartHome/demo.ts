/*
 * Supplies the devices that the demo building starts with: lights, plugs, sensors, a lock and
 * three air conditioners. An air conditioner names its room's sensor in `sensorId`, and the
 * simulation in `air.ts` changes that sensor's temperature as time passes. Two devices are
 * offline, so that failing orders can be seen as well.
 */
import type { Demo } from '../../demo';
import type { New } from '../../domain';
import type { StoredDevice } from './devices';

const LIGHT = { category: 'dj', categoryName: 'Luz' };
const SWITCH = { category: 'kg', categoryName: 'Interruptor' };
const PLUG = { category: 'cz', categoryName: 'Enchufe' };
const SENSOR = { category: 'wsdcg', categoryName: 'Sensor' };
const AIR = { category: 'infrared_ac', categoryName: 'Aire acondicionado', status: {} };

/** The demo building's devices. The programmes in `programmes.ts` refer to the air conditioners by these ids. */
export function demoDevices({ building }: Demo): New<StoredDevice>[] {
  // Devices are online unless the result is overridden, as `rest` can't contain `online`.
  const device = (_id: string, name: string, rest: Omit<StoredDevice, '_id' | 'name' | 'propertyId' | 'online'>) => ({
    _id,
    name,
    propertyId: building._id,
    online: true,
    ...rest,
  });
  // In `air.ts`, `wind` is an index into the fan speeds, so 0 is automatic.
  const off = { power: 0, mode: 0, temp: 24, wind: 0 };
  // Sensors give temperatures in tenths: 274 is 27.4 °C. The gym's air conditioner has no sensor.
  return [
    device('luz-lobby', 'Luz del lobby', { ...LIGHT, status: { switch_led: true, bright_value_v2: 600 } }),
    device('luz-piscina', 'Luces de la piscina', { ...SWITCH, status: { switch_1: false, countdown_1: 0 } }),
    device('ac-yoga', 'Aire: Sala de yoga', { ...AIR, ac: off, sensorId: 'sensor-yoga' }),
    device('ac-salon', 'Aire: Salón', {
      ...AIR,
      ac: { ...off, power: 1, temp: 22 },
      sensorId: 'sensor-salon',
    }),
    { ...device('ac-gimnasio', 'Aire: Gimnasio', { ...AIR, ac: off }), online: false },
    device('sensor-yoga', 'Sala de yoga', { ...SENSOR, status: { va_temperature: 274, va_humidity: 68 } }),
    device('sensor-salon', 'Salón de fiestas', { ...SENSOR, status: { va_temperature: 235, va_humidity: 57 } }),
    device('bomba-fuente', 'Bomba de la fuente', { ...PLUG, status: { switch_1: true, cur_power: 385 } }),
    device('cerradura', 'Cuarto de máquinas', {
      category: 'ms',
      categoryName: 'Cerradura',
      status: { closed_opened: 'closed', residual_electricity: 82 },
    }),
    { ...device('luz-rampa', 'Luces de la rampa', { ...SWITCH, status: { switch_1: true } }), online: false },
  ];
}
