import type { AcStatus, CloudAccount, DeviceStatus, SmartDevice } from '@/api/smartHome';
import {
  ADMINISTRATION,
  changes,
  fail,
  list,
  need,
  number,
  oneOf,
  only,
  record,
  STAFF,
  table,
  text,
  whole,
  type Me,
  type Routes,
  type Tools,
} from '../../domain';
import { demoDevices } from './demo';

/** A smart device. Its `_id` is the one of the manufacturer's cloud. */
export interface StoredDevice extends Omit<SmartDevice, 'id'> {
  _id: string;
  propertyId: string;
  status: DeviceStatus;
  /** The settings of an air conditioner; missing for other devices. */
  ac?: AcStatus;
  /** The sensor in an air conditioner's room. */
  sensorId?: string;
}

export const deviceTable = table<StoredDevice>(demoDevices);

/** A building's account with the cloud. The cloud is simulated, so its secret isn't needed nor stored. */
type Project = Pick<CloudAccount, 'clientId' | 'region'> & { _id: string; propertyId: string };
const projectTable = table<Project>(({ building }) => [
  { propertyId: building._id, clientId: 'vistadelmar', region: 'us' },
]);

const MODES = 5;
const FAN_SPEEDS = 4;
const AC_SETTINGS = {
  power: (value: unknown) => whole(value, 'encendido', { min: 0, max: 1 }),
  mode: (value: unknown) => whole(value, 'modo', { min: 0, max: MODES - 1 }),
  temp: (value: unknown) => whole(value, 'temperatura', { min: 16, max: 30 }),
  wind: (value: unknown) => whole(value, 'ventilador', { min: 0, max: FAN_SPEEDS - 1 }),
};

/**
 * The simulated cloud of the devices' manufacturer. Routes and programmes both switch air conditioners with `switchAc`,
 * so that each has a single state.
 */
export function deviceCloud({ store }: Pick<Tools, 'store'>) {
  const devices = store.table(deviceTable);
  const projects = store.table(projectTable);
  const isLinked = (propertyId: string) => projects.of(propertyId).length > 0;

  /** The device; 404 also when its building is no longer connected to the cloud. */
  const needDevice = (id: string, user: Me) => {
    const device = devices.need(id, user);
    return isLinked(device.propertyId) ? device : notLinked();
  };
  const needOnline = (device: StoredDevice) => {
    if (!device.online) fail(409, 'El dispositivo está sin conexión.', 'DEVICE_OFFLINE');
  };
  return {
    isLinked,
    needDevice,
    needOnline,
    /** Undefined if there is no such air conditioner, or its building isn't connected to the cloud. */
    findAc: (id: string) => devices.find(({ _id, ac, propertyId }) => _id === id && ac && isLinked(propertyId)),
    /** Changes the given settings. 404 or 409 when the device can't be reached. */
    switchAc(id: string, settings: Partial<AcStatus>): AcStatus {
      const device = devices.get(id);
      if (!device?.ac || !isLinked(device.propertyId)) return notLinked();
      needOnline(device);
      device.ac = { ...device.ac, ...settings };
      return device.ac;
    },
    /** Temperature in °C and humidity in % from the room's sensor; null if it has none or the sensor is offline. */
    roomOf({ sensorId }: StoredDevice): { temp: number | null; hum: number | null } {
      const sensor = devices.get(sensorId);
      const { va_temperature: tenths, va_humidity: hum } = (sensor?.online && sensor.status) || {};
      return { temp: typeof tenths === 'number' ? tenths / 10 : null, hum: typeof hum === 'number' ? hum : null };
    },
  };
}

const notLinked = () => fail(404, 'El edificio no tiene conectado este dispositivo.', 'NOT_LINKED');

/** The values that can be set. All others are only measured, such as whether a lock is open. */
const SETTABLE = /^(switch|bright_value|countdown)/;

/** Checks a command: the device must have the value and be able to set it. */
function commandTo({ status }: StoredDevice, sent: unknown): [string, unknown] {
  const { code: name, value } = record(sent, 'orden');
  const code = text(name, 'orden');
  if (!SETTABLE.test(code) || !Object.hasOwn(status, code) || typeof value !== typeof status[code]) {
    fail(400, 'El dispositivo no entiende esta orden.', 'INVALID');
  }
  return [code, code.startsWith('bright_value') ? number(value, 'brillo', { min: 10, max: 1000 }) : value];
}

export function devices(tools: Tools): Routes {
  const { store } = tools;
  const devices = store.table(deviceTable);
  const projects = store.table(projectTable);
  const cloud = deviceCloud(tools);

  const show = ({ _id, name, category, categoryName, online, status }: StoredDevice): SmartDevice => ({
    id: _id,
    name,
    category,
    categoryName,
    online,
    status,
  });
  const needAc = (id: string, user: Me) => cloud.needDevice(id, user).ac ?? notLinked();

  return {
    'GET /smart-home/devices': only(STAFF, ({ user }) => {
      // The operator of the service may be in no building.
      need(user.propertyId, 'Primero elige un edificio.');
      if (!cloud.isLinked(user.propertyId)) {
        fail(404, 'El edificio no tiene una cuenta de hogar inteligente.', 'NOT_LINKED');
      }
      return { devices: devices.of(user.propertyId).map(show) };
    }),
    'GET /smart-home/devices/:id': only(STAFF, ({ user, params }) => show(cloud.needDevice(params.id, user))),
    'POST /smart-home/devices/:id/command': only(STAFF, ({ user, params, body }) => {
      const device = cloud.needDevice(params.id, user);
      const status = Object.fromEntries(list(body.commands, (each) => commandTo(device, each), 'órdenes'));
      cloud.needOnline(device);
      devices.change(device, { status: { ...device.status, ...status } });
      return { status };
    }),

    'GET /smart-home/ac/:id/status': only(STAFF, ({ user, params }) => ({ status: needAc(params.id, user) })),
    'POST /smart-home/ac/:id/command': only(STAFF, ({ user, params, body }) => {
      needAc(params.id, user);
      return { status: cloud.switchAc(params.id, changes(body, AC_SETTINGS)) };
    }),

    /** Connects the building to the cloud, or replaces its former account. */
    'POST /smart-home/connect': only(ADMINISTRATION, ({ user, body }) => {
      const clientId = text(body.clientId, 'Client ID', 100);
      const region = oneOf(body.region, ['us', 'eu', 'cn', 'in'] as const, 'región');
      // The cloud's ids and secrets are letters and digits: an e-mail address or a password is a mix-up.
      if (![clientId, text(body.clientSecret, 'Client Secret', 100)].every((each) => /^[a-z\d]{6,}$/i.test(each))) {
        fail(400, 'Tuya no reconoce estas credenciales. Cópialas de nuevo de tu proyecto.', 'BAD_CREDENTIALS');
      }
      const [project] = projects.of(user.propertyId);
      if (project) projects.change(project, { clientId, region });
      else projects.add({ propertyId: user.propertyId, clientId, region });
      return { devicesFound: devices.of(user.propertyId).length };
    }),
    'DELETE /smart-home/disconnect': only(
      ADMINISTRATION,
      ({ user }) => void projects.of(user.propertyId).forEach(projects.remove),
    ),
  };
}
