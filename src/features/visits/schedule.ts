import type { ScheduleSlot } from '@/api/frequentVisitors';

type Times = Pick<ScheduleSlot, 'startTime' | 'endTime'>;

/** An end before the start means the next morning. Times are zero-padded, so they compare as texts. */
export function slotStatus({ startTime, endTime }: Times): 'ok' | 'overnight' | 'same' {
  if (startTime === endTime) return 'same';
  return endTime < startTime ? 'overnight' : 'ok';
}

/** People read a week from Monday; the days are numbered from Sunday. */
export const WEEK = [1, 2, 3, 4, 5, 6, 0];
export const mondayFirst = (slots: ScheduleSlot[] = []) =>
  [...slots].sort((a, b) => WEEK.indexOf(a.dayOfWeek) - WEEK.indexOf(b.dayOfWeek));

/** A week in few words, one text for each run of days with the same times: "Lun a Vie 08:00 - 18:00". */
export function compactSchedule(schedule: ScheduleSlot[] | undefined, dayLabel: (day: number) => string): string[] {
  const slots = [...(schedule ?? [])].sort((a, b) => a.dayOfWeek - b.dayOfWeek);
  const texts: string[] = [];
  for (let first = 0, last = 0; first < slots.length; first = last = last + 1) {
    const { dayOfWeek, startTime, endTime } = slots[first];
    const continues = (next: ScheduleSlot | undefined) =>
      next?.dayOfWeek === slots[last].dayOfWeek + 1 && next.startTime === startTime && next.endTime === endTime;
    while (continues(slots[last + 1])) last += 1;

    const days = last > first ? `${dayLabel(dayOfWeek)} a ${dayLabel(slots[last].dayOfWeek)}` : dayLabel(dayOfWeek);
    texts.push(`${days} ${startTime} - ${endTime}`);
  }
  return texts;
}
