import type { Property } from '@/api/records';

/** Hours before an entry of the building's calendar, as they are offered. */
export const REMINDERS = [48, 24, 2, 1, 0];
/** In a building that chose nothing. */
export const USUAL_REMINDERS = [24, 2];

export function remindersOf({ settings }: Partial<Property>): number[] {
  const hours = settings?.calendar?.reminderOffsetsHours;
  return Array.isArray(hours) ? hours.map(Number) : USUAL_REMINDERS;
}
