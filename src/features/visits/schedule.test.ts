/*
 * Checks how a week's slots are put in order and summed up, with runs of days, gaps, and days that
 * have more than one slot.
 */
import { compactSchedule, mondayFirst } from './schedule';

/**
 * Indexed by dayOfWeek, so Sunday has to come first: 0 gives "Dom" and 6 gives "Sáb".
 */
const DAYS = ['Dom', 'Lun', 'Mar', 'Mié', 'Jue', 'Vie', 'Sáb'];
const slot = (dayOfWeek: number, times: string) => {
  const [startTime, endTime] = times.split('-');
  return { dayOfWeek, startTime, endTime };
};

test.each([
  ['a run of days', [1, 2, 3, 4, 5].map((day) => slot(day, '08:00-18:00')), ['Lun a Vie 08:00 - 18:00']],
  ['a gap', [1, 2, 4].map((day) => slot(day, '08:00-12:00')), ['Lun a Mar 08:00 - 12:00', 'Jue 08:00 - 12:00']],
  [
    'the weekend does not wrap',
    [6, 0].map((day) => slot(day, '09:00-13:00')),
    ['Dom 09:00 - 13:00', 'Sáb 09:00 - 13:00'],
  ],
  [
    'a second slot breaks the run',
    [slot(1, '08:00-12:00'), slot(1, '14:00-18:00'), slot(2, '08:00-12:00')],
    ['Lun 08:00 - 12:00', 'Lun 14:00 - 18:00', 'Mar 08:00 - 12:00'],
  ],
  ['no slots', undefined, []],
])('sums up a week: %s', (_, slots, texts) => {
  expect(compactSchedule(slots, (day) => DAYS[day])).toEqual(texts);
});

test('a week is listed from Monday', () => {
  // Monday's two slots are out of order by time on purpose: sorting looks at the day alone and is
  // stable, so 14:00 stays before 08:00.
  const slots = [slot(0, '09:00-10:00'), slot(1, '14:00-18:00'), slot(1, '08:00-12:00')];
  expect(mondayFirst(slots)).toEqual([slots[1], slots[2], slots[0]]);
});
