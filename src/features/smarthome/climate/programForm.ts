import type { ClimateConfig } from '@/api/smartHome';
import { isInRange, readTemp, showTemp } from './temperature';

/** A programme as it is edited: its numbers are texts. */
export interface ProgramValues {
  /** The areas it cools, in the order in which they were linked. */
  spaceIds: string[];
  enabled: boolean;
  preMinutes: string;
  targetTemp: string;
  postMinutes: string;
  scheduleEnabled: boolean;
  schedules: SlotValues[];
  hourlyOff: boolean;
  freeRun: boolean;
}

export interface SlotValues {
  /** From 0, Sunday. */
  days: number[];
  start: string;
  end: string;
  targetTemp: string;
}

export const MOST_SLOTS = 10;
export const newSlot = (): SlotValues => ({ days: [1, 2, 3, 4, 5], start: '08:00', end: '18:00', targetTemp: '24' });

export const valuesOf = ({
  spaceIds = [],
  schedules = [],
  freeRun = false,
  ...config
}: ClimateConfig): ProgramValues => ({
  spaceIds,
  enabled: config.enabled,
  preMinutes: String(config.preMinutes),
  targetTemp: showTemp(config.targetTemp),
  postMinutes: String(config.postMinutes),
  scheduleEnabled: config.scheduleEnabled,
  schedules: schedules.map((slot) => ({ ...slot, targetTemp: showTemp(slot.targetTemp) })),
  hourlyOff: config.hourlyOff,
  freeRun,
});

export const areMinutes = (text: string) => !!text && Number(text) <= 180;
export const isTemp = (text: string) => isInRange(readTemp(text));
const isTime = (text: string) => /^([01]\d|2[0-3]):[0-5]\d$/.test(text);
export const isSlot = ({ days, start, end, targetTemp }: SlotValues) =>
  days.length > 0 && isTime(start) && isTime(end) && start !== end && isTemp(targetTemp);

export type Rule = 'minutes' | 'temp' | 'noBlocks' | 'block';

/** The first rule that a programme breaks. Its slots must be valid even while the schedule is switched off. */
export function brokenRule(values: ProgramValues): Rule | undefined {
  const { enabled, preMinutes, postMinutes, targetTemp, scheduleEnabled, schedules } = values;
  if (enabled && !(areMinutes(preMinutes) && areMinutes(postMinutes))) return 'minutes';
  if (enabled && !isTemp(targetTemp)) return 'temp';
  if (scheduleEnabled && !schedules.length) return 'noBlocks';
  return schedules.every(isSlot) ? undefined : 'block';
}

/** What is sent. While the air doesn't follow bookings, fields for that may be half typed: the stored values stay. */
export function configOf(values: ProgramValues, former: ClimateConfig): ClimateConfig {
  const { preMinutes, postMinutes, targetTemp } = values;
  return {
    ...values,
    enabled: values.enabled && values.spaceIds.length > 0,
    preMinutes: areMinutes(preMinutes) ? Number(preMinutes) : former.preMinutes,
    targetTemp: isTemp(targetTemp) ? readTemp(targetTemp) : former.targetTemp,
    postMinutes: areMinutes(postMinutes) ? Number(postMinutes) : former.postMinutes,
    schedules: values.schedules.map((slot) => ({ ...slot, targetTemp: readTemp(slot.targetTemp) })),
  };
}
