import type { Property } from '@/api/records';

/** The reminders that a building can choose: how many hours before an entry of its calendar. */
export const REMINDERS = [48, 24, 2, 1, 0];
/** Those of a building that has chosen none. */
export const USUAL_REMINDERS = [24, 2];

export function remindersOf({ settings }: Partial<Property>): number[] {
  const hours = settings?.calendar?.reminderOffsetsHours;
  return Array.isArray(hours) ? hours.map(Number) : USUAL_REMINDERS;
}
