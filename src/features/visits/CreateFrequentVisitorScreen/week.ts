import type { FrequentVisitor, ScheduleSlot } from '@/api/frequentVisitors';
import { WEEK } from '../schedule';

/** A day in the weekly editor, which edits one slot. */
export interface DayRow extends ScheduleSlot {
  isEnabled: boolean;
  /** What the visitor had on this day when the editor opened. */
  stored: ScheduleSlot[];
}

/** A new visitor starts with the working days on; one who is being edited, with the days they have. */
export function buildSchedule(visitor?: Pick<FrequentVisitor, 'accessType' | 'schedule'>): DayRow[] {
  const schedule = (visitor?.accessType === 'SCHEDULED' && visitor.schedule) || [];
  return [0, 1, 2, 3, 4, 5, 6].map((dayOfWeek) => {
    const stored = schedule.filter((slot) => slot.dayOfWeek === dayOfWeek);
    const { startTime, endTime } = stored[0] ?? { startTime: '08:00', endTime: '18:00' };
    const isEnabled = visitor ? stored.length > 0 : dayOfWeek >= 1 && dayOfWeek <= 5;
    return { dayOfWeek, startTime, endTime, isEnabled, stored };
  });
}

type Change = Partial<Pick<DayRow, 'startTime' | 'endTime' | 'isEnabled'>>;

export const changeDay = (rows: DayRow[], day: number, change: Change): DayRow[] =>
  rows.map((row) => (row.dayOfWeek === day ? { ...row, ...change } : row));

/** The day whose times can be copied to the others: the first that is on, if more than one is. */
export function dayToCopy(rows: DayRow[]): number | undefined {
  const active = WEEK.filter((day) => rows[day].isEnabled);
  return active.length > 1 ? active[0] : undefined;
}

/** Gives one day's times to every other day that is on. */
export function copyScheduleFrom(rows: DayRow[], day: number): DayRow[] {
  const { startTime, endTime } = rows[day];
  return rows.map((row) => (row.isEnabled ? { ...row, startTime, endTime } : row));
}

/** A day whose times are as they were keeps all its slots; with other times it has these alone. */
export function slotsOfDay({ dayOfWeek, startTime, endTime, stored }: DayRow): ScheduleSlot[] {
  const [first] = stored;
  const isAsStored = first?.startTime === startTime && first.endTime === endTime;
  return isAsStored ? stored : [{ dayOfWeek, startTime, endTime }];
}

export const slotsOf = (rows: DayRow[]): ScheduleSlot[] =>
  rows
    .filter((row) => row.isEnabled)
    .flatMap(slotsOfDay)
    .map(({ dayOfWeek, startTime, endTime }) => ({ dayOfWeek, startTime, endTime }));
