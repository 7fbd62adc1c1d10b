import type { ClimateConfig } from '@/api/smartHome';
import { table, type Tools } from '../../domain';
import { spaceTable } from '../spaces/records';
import { deviceCloud } from './devices';

/** What an air conditioner does automatically. Has the `_id` of its device. */
export interface StoredProgramme {
  _id: string;
  propertyId: string;
  config: ClimateConfig & { spaceIds: string[] };
  /** Set while somebody has switched it on for a limited time. */
  run?: { targetTemp: number; minutes: number; until: string; userId: string };
  /** The latest orders sent to it, the newest first. */
  orders: { at: string; ok: boolean; detail: string }[];
  /** The latest changes of its fan to keep the temperature, the newest first. */
  adjustments: { at: number; detail: string; reason: string }[];
  /** Identifies what the last order was for, so that it isn't sent again every minute. */
  followed?: string;
  /** The fan was switched to fast because the room is too warm. */
  isFast?: boolean;
  /** The hour in which the programme last ran, for orders that are repeated every hour. */
  hour?: string;
}

/** The settings of an air conditioner that is only switched by hand. */
export const NO_PROGRAMME: StoredProgramme['config'] = {
  spaceIds: [],
  enabled: false,
  preMinutes: 15,
  postMinutes: 0,
  targetTemp: 24,
  scheduleEnabled: false,
  schedules: [],
  hourlyOff: false,
  freeRun: false,
};

export const programmeTable = table<StoredProgramme>(({ building, store, clock }) => {
  const idOf = (name: string) => store.table(spaceTable).find((each) => each.name === name)!._id;
  const programme = (
    _id: string,
    config: Partial<StoredProgramme['config']>,
    orders: StoredProgramme['orders'] = [],
  ) => ({
    _id,
    propertyId: building._id,
    config: { ...NO_PROGRAMME, ...config },
    orders,
    adjustments: [],
  });
  return [
    programme('ac-yoga', { spaceIds: [idOf('Sala de yoga')], enabled: true, targetTemp: 23, freeRun: true }, [
      { at: clock.at(-1, '19:00'), ok: true, detail: 'apagar' },
      { at: clock.at(-1, '17:45'), ok: true, detail: 'encender a 23 °C por una reserva' },
    ]),
    programme('ac-salon', { spaceIds: [idOf('Salón de fiestas')], enabled: true, preMinutes: 45, targetTemp: 22 }),
    programme('ac-gimnasio', {
      scheduleEnabled: true,
      schedules: [
        { days: [1, 2, 3, 4, 5], start: '05:00', end: '22:00', targetTemp: 23 },
        { days: [6, 0], start: '07:00', end: '20:00', targetTemp: 24 },
      ],
      hourlyOff: true,
      freeRun: true,
    }),
  ];
});

/** Whether an area's air conditioner follows reservations: then people choose its temperature when they book. */
export const hasAir = ({ store }: Pick<Tools, 'store'>, spaceId: string) =>
  !!store
    .table(programmeTable)
    .find(
      ({ _id, config }) => config.enabled && config.spaceIds.includes(spaceId) && deviceCloud({ store }).findAc(_id),
    );
