import type { AcStatus, ClimateReadings } from '@/api/smartHome';
import { Failure, MINUTE, type Tools } from '../../domain';
import { reservationTable } from '../reservations/records';
import { spaceTable } from '../spaces/records';
import { deviceCloud, deviceTable, type StoredDevice } from './devices';
import { NO_PROGRAMME, programmeTable, type StoredProgramme } from './programmes';
import { bookedNow, windowAt, type Window } from './windows';

const FANS = ['auto', 'bajo', 'medio', 'alto'];
const FAST = FANS.indexOf('alto');
const WHY: Record<Window['kind'], string> = {
  reservation: 'por una reserva',
  schedule: 'por el horario',
  manual: 'por un rato',
};
/** How many orders and adjustments are listed. */
const KEPT = 20;

/** In °C: how far a room may be from its target, and how far above it the fan switches to fast. */
const BAND = 0.5;
const TOO_WARM = 1.5;
/** For simulated rooms: the temperature without air conditioning in °C, and its change in tenths of °C per minute. */
const WARM = 28;
const COOLING = 2;
const WARMING = 1;

const inWords = (temp: number) => `${String(temp).replace('.', ',')} °C`;

/** Makes the air conditioners do what their programmes and people's runs ask for. */
export function airConditioning(tools: Tools) {
  const { store, clock } = tools;
  const devices = store.table(deviceTable);
  const programmes = store.table(programmeTable);
  const spaces = store.table(spaceTable);
  const reservations = store.table(reservationTable);
  const cloud = deviceCloud(tools);

  const programmeOf = ({ _id, propertyId }: StoredDevice) =>
    programmes.get(_id) ?? programmes.add({ _id, propertyId, config: NO_PROGRAMME, orders: [], adjustments: [] });
  /** The areas that an air conditioner serves, without deleted ones. */
  const areasOf = ({ config }: StoredProgramme) => config.spaceIds.flatMap((id) => spaces.get(id) ?? []);
  const bookingsOf = (programme: StoredProgramme) => {
    const ids = areasOf(programme).map(({ _id }) => _id);
    return ids.length ? reservations.where((each) => each.status === 'ACTIVE' && ids.includes(each.spaceId)) : [];
  };
  const windowOf = (programme: StoredProgramme) =>
    windowAt({ ...programme, now: clock.iso(), today: clock.day(), bookings: bookingsOf(programme) });

  /** Sends an order to a device and logs it. One that fails again every minute is logged once. */
  function give(programme: StoredProgramme, detail: string, settings: Partial<AcStatus>) {
    const tell = (ok: boolean) => {
      const [last] = programme.orders;
      if (!ok && last && !last.ok && last.detail === detail) return;
      programme.orders = [{ at: clock.iso(), ok, detail }, ...programme.orders].slice(0, KEPT);
    };
    try {
      cloud.switchAc(programme._id, settings);
    } catch (failure) {
      tell(false);
      throw failure;
    }
    tell(true);
  }

  /** Switches the fan to fast until the room has its target temperature. */
  function keepCool(device: StoredDevice, programme: StoredProgramme, targetTemp: number) {
    const { temp } = cloud.roomOf(device);
    if (temp === null || !device.ac?.power) return;
    const isFast = temp > targetTemp + (programme.isFast ? BAND : TOO_WARM);
    if (isFast === !!programme.isFast) return;
    cloud.switchAc(device._id, { wind: isFast ? FAST : 0 });
    programme.isFast = isFast;
    const detail = isFast ? 'ventilador alto' : 'ventilador automático';
    const adjustment = { at: clock.now(), detail, reason: `el área está a ${inWords(temp)}` };
    programme.adjustments = [adjustment, ...programme.adjustments].slice(0, KEPT);
  }

  /**
   * Switches a device as its programme now requires; fails when it can't be reached. Orders are only sent when
   * something changes, so that settings made by hand in between stay.
   */
  function follow(device: StoredDevice) {
    const programme = programmeOf(device);
    const window = windowOf(programme);
    // The run is over, or a reservation has begun and replaces it.
    if (window?.kind !== 'manual') programme.run = undefined;

    const hour = clock.iso().slice(0, 13);
    const isNewHour = !!programme.hour && programme.hour !== hour;
    programme.hour = hour;

    const { kind, targetTemp = null, until } = window ?? {};
    const wanted = kind && [kind, until, targetTemp].join(' ');
    if (wanted !== programme.followed) {
      if (kind && targetTemp !== null) {
        const settings = { power: 1, mode: 0, temp: Math.round(targetTemp), wind: 0 };
        give(programme, `encender a ${inWords(targetTemp)} ${WHY[kind]}`, settings);
      } else if (device.ac?.power) {
        give(programme, 'apagar', { power: 0 });
      }
      programme.followed = wanted;
      programme.isFast = false;
    } else if (!window && isNewHour && programme.config.hourlyOff && device.ac?.power) {
      give(programme, 'apagar, como cada hora', { power: 0 });
    }
    if (targetTemp !== null) keepCool(device, programme, targetTemp);
  }

  function followAll() {
    for (const device of devices.where(({ _id }) => cloud.findAc(_id))) {
      try {
        follow(device);
      } catch (failure) {
        if (!(failure instanceof Failure)) throw failure; // logged already by `give`
      }
    }
  }

  let seen = clock.now();
  /** Simulates how rooms get cooler and warmer since the last time. */
  function passTime() {
    const minutes = Math.max(0, Math.floor((clock.now() - seen) / MINUTE));
    seen = Math.min(clock.now(), seen + minutes * MINUTE);
    for (const { ac, sensorId } of devices.where((device) => device.ac)) {
      const status = devices.get(sensorId)?.status;
      const now = status?.va_temperature;
      if (!ac || typeof now !== 'number') continue;
      const goal = (ac.power ? ac.temp : WARM) * 10;
      status!.va_temperature =
        now > goal ? Math.max(goal, now - minutes * COOLING) : Math.min(goal, now + minutes * WARMING);
    }
  }

  clock.eachMinute(() => {
    passTime();
    followAll();
  });
  // Reservations or the temperature chosen for them may have changed.
  tools.afterChanges(followAll);

  return {
    programmeOf,
    areasOf,
    windowOf,
    follow,
    followAll,
    bookedNow: (programme: StoredProgramme) => bookedNow(clock.iso(), bookingsOf(programme)),

    readingsOf(device: StoredDevice): ClimateReadings {
      const programme = programmeOf(device);
      const { config, isFast, adjustments } = programme;
      const { power, temp: setpoint, wind } = device.ac!;
      const accelerating = !!isFast && power === 1;
      const { temp: roomTemp } = cloud.roomOf(device);
      const target = windowOf(programme)?.targetTemp ?? config.targetTemp;
      const max = target + BAND;
      const minutesLeft = ((roomTemp ?? max) - max) * (10 / COOLING);
      return {
        on: power === 1,
        setpoint,
        fan: FANS[wind],
        roomTemp,
        thermostat:
          roomTemp === null
            ? undefined
            : {
                min: target - BAND,
                max,
                accelerating,
                ready: accelerating ? Math.round(clock.now() + minutesLeft * MINUTE) : undefined,
                reason: accelerating
                  ? `el área está a ${inWords(roomTemp)} y debe llegar a ${inWords(target)}`
                  : undefined,
                adjustments,
              },
      };
    },
  };
}
