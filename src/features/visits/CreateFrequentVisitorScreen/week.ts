import type { FrequentVisitor, ScheduleSlot } from '../../../api/frequentVisitors';
import { WEEK } from '../schedule';

/** A day in the weekly editor. It edits one slot; `further` are the day's other stored slots, which last until the
 * day's times are changed. */
export interface DayRow extends ScheduleSlot {
  isEnabled: boolean;
  further: ScheduleSlot[];
}

/** A new visitor starts with the working days on; one who is being edited, with the days they have. */
export function buildSchedule(visitor?: Pick<FrequentVisitor, 'accessType' | 'schedule'>): DayRow[] {
  return [0, 1, 2, 3, 4, 5, 6].map((dayOfWeek) => {
    const stored = visitor?.accessType === 'SCHEDULED' ? visitor.schedule : [];
    const [slot, ...further] = stored.filter((each) => each.dayOfWeek === dayOfWeek);
    const { startTime, endTime } = slot ?? { startTime: '08:00', endTime: '18:00' };
    const isEnabled = visitor ? !!slot : dayOfWeek >= 1 && dayOfWeek <= 5;
    return { dayOfWeek, startTime, endTime, isEnabled, further };
  });
}

type Change = Partial<Pick<DayRow, 'startTime' | 'endTime' | 'isEnabled'>>;

export const changeDay = (rows: DayRow[], day: number, change: Change): DayRow[] =>
  rows.map((row) => {
    if (row.dayOfWeek !== day) return row;
    const further = change.startTime || change.endTime ? [] : row.further;
    return { ...row, ...change, further };
  });

/** The one day that offers its times to the others: the first that is on, if there are others. */
export function dayToCopy(rows: DayRow[]): number | undefined {
  const active = WEEK.filter((day) => rows[day].isEnabled);
  return active.length > 1 ? active[0] : undefined;
}

/** Gives one day's times to every other day that is on. */
export function copyScheduleFrom(rows: DayRow[], day: number): DayRow[] {
  const { startTime, endTime } = rows[day];
  return rows.map((row) =>
    row.isEnabled && row.dayOfWeek !== day ? { ...row, startTime, endTime, further: [] } : row,
  );
}

export const slotsOf = (rows: DayRow[]): ScheduleSlot[] =>
  rows
    .filter((row) => row.isEnabled)
    .flatMap(({ dayOfWeek, startTime, endTime, further }) => [{ dayOfWeek, startTime, endTime }, ...further]);
