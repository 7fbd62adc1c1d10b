import type { DaySchedule, Space, SpaceFields, Weekday } from '@/api/spaces';
import { draftsFromOptions, optionsFromDrafts, type RentalDraft } from './rentalOptions';

const WEEKDAYS: readonly Weekday[] = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];

export interface DayRow extends DaySchedule {
  day: Weekday;
}

/** An area as its forms hold it. A number that isn't typed is null. */
export interface SpaceFormValues {
  name: string;
  description: string;
  usageRules: string;
  /** Empty for none. */
  icon: string;
  slotDurationMinutes: number | null;
  capacity: number | null;
  cost: number | null;
  requiresApproval: boolean;
  cancellationCutoffHours: number | null;
  bufferMinutes: number | null;
  maxReservationsPerDay: number | null;
  maxReservationsPerWeek: number | null;
  maxAdvanceDays: number | null;
  windowOpenTime: string;
  schedule: DayRow[];
  securityInstructions: string;
  securityReminderMinutes: number | null;
  allowMultiSlot: boolean;
  maxSlotsPerReservation: number | null;
  allowPartial: boolean;
  allowEvents: boolean;
  rentalOptions: RentalDraft[];
}

const OPEN: DaySchedule = { isOpen: true, openTime: '08:00', closeTime: '22:00' };

/** The values of a stored area, with defaults for what its record lacks; without one, those of a new area. */
export const formFromSpace = (space: Partial<Space> = {}): SpaceFormValues => ({
  name: space.name ?? '',
  description: space.description ?? '',
  usageRules: space.usageRules ?? '',
  icon: space.icon ?? '',
  slotDurationMinutes: space.slotDurationMinutes ?? null,
  capacity: space.capacity || null,
  cost: Number(space.cost) || null,
  requiresApproval: space.requiresApproval === true,
  cancellationCutoffHours: space.cancellationCutoffHours ?? null,
  bufferMinutes: space.bufferMinutes || null,
  maxReservationsPerDay: space.maxReservationsPerDay || null,
  maxReservationsPerWeek: space.maxReservationsPerWeek || null,
  maxAdvanceDays: space.maxAdvanceDays ?? 7,
  windowOpenTime: space.windowOpenTime || '00:00',
  schedule: WEEKDAYS.map((day) => ({ day, ...(space.schedule?.[day] ?? OPEN) })),
  securityInstructions: space.securityInstructions ?? '',
  securityReminderMinutes: space.securityReminderMinutes ?? 45,
  allowMultiSlot: space.allowMultiSlot === true,
  maxSlotsPerReservation: space.maxSlotsPerReservation || null,
  allowPartial: space.allowPartial !== false,
  allowEvents: space.allowEvents !== false,
  rentalOptions: draftsFromOptions(space.rentalOptions),
});

/** What is sent. A limit of 0 is none, as is one that isn't typed. */
export const fieldsOf = (values: SpaceFormValues): SpaceFields => ({
  ...values,
  name: values.name.trim(),
  icon: values.icon || null,
  slotDurationMinutes: values.slotDurationMinutes ?? undefined,
  capacity: values.capacity || null,
  cost: values.cost ?? 0,
  cancellationCutoffHours: values.cancellationCutoffHours ?? 0,
  bufferMinutes: values.bufferMinutes ?? 0,
  maxReservationsPerDay: values.maxReservationsPerDay || null,
  maxReservationsPerWeek: values.maxReservationsPerWeek || null,
  maxAdvanceDays: values.maxAdvanceDays ?? 7,
  windowOpenTime: values.windowOpenTime || '00:00',
  schedule: Object.fromEntries(values.schedule.map(({ day, ...hours }) => [day, hours])),
  securityReminderMinutes: values.securityReminderMinutes ?? 45,
  maxSlotsPerReservation: (values.allowMultiSlot && values.maxSlotsPerReservation) || null,
  rentalOptions: optionsFromDrafts(values.rentalOptions),
});

/** Whether a time is written as the pickers give it, "08:00"; a stored one may not be. */
export const isTime = (time: string) => /^([01]\d|2[0-3]):[0-5]\d$/.test(time);

const minutesOf = (time: string) => {
  const [, hours, minutes] = /^(\d+):(\d+)$/.exec(time) ?? [];
  return Number(hours) * 60 + Number(minutes);
};
/** A closing time that isn't later than the opening time is one on the next day. */
export const closesNextDay = ({ openTime, closeTime }: DaySchedule) => minutesOf(closeTime) <= minutesOf(openTime);
