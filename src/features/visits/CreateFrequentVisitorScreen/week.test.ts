/*
 * Tests the weekly editor's rows, from stored slots through buildSchedule and changeDay back to
 * slots through slotsOf. The main rule under test is that a day can hold more slots than the
 * editor shows, and they must survive unless its times really change.
 */
import { buildSchedule, changeDay, copyScheduleFrom, dayToCopy, slotsOf } from './week';

/**
 * Monday has two slots and the editor shows the first, 08:00 to 12:00. Thursday's slot ends on the
 * next day.
 */
const stored = [
  { dayOfWeek: 1, startTime: '08:00', endTime: '12:00' },
  { dayOfWeek: 1, startTime: '14:00', endTime: '18:00' },
  { dayOfWeek: 4, startTime: '22:00', endTime: '06:00' },
];
const nanny = { accessType: 'SCHEDULED' as const, schedule: stored };

test('a new visitor comes on working days', () => {
  const slots = slotsOf(buildSchedule());
  expect(slots.map((slot) => slot.dayOfWeek)).toEqual([1, 2, 3, 4, 5]);
  expect(slots[0]).toEqual({ dayOfWeek: 1, startTime: '08:00', endTime: '18:00' });
});

test('a permanent visitor who becomes scheduled starts without days', () => {
  expect(slotsOf(buildSchedule({ accessType: 'PERMANENT', schedule: [] }))).toEqual([]);
});

test.each([
  ['nobody touched it', []],
  ['it was switched off and on', [{ isEnabled: false }, { isEnabled: true }]],
  ['its times were changed and changed back', [{ startTime: '09:00' }, { startTime: '08:00' }]],
  ['the time it had was picked again', [{ endTime: '12:00' }]],
])('a day keeps all its slots when %s', (_, changes) => {
  const rows = buildSchedule(nanny);
  const again = changes.reduce((was, change) => changeDay(was, 1, change), rows);
  expect(again).toEqual(rows); // no unsaved changes
  expect(slotsOf(again)).toEqual(stored);
});

test('a day whose times were changed has these times only', () => {
  // The new start makes Monday differ from its first stored slot, so the 14:00 slot goes too,
  // while Thursday stays as it was.
  const rows = changeDay(buildSchedule(nanny), 1, { startTime: '09:00' });
  expect(slotsOf(rows)).toEqual([{ dayOfWeek: 1, startTime: '09:00', endTime: '12:00' }, stored[2]]);
});

test('the first active day from Monday on gives its times to the other active days', () => {
  const rows = buildSchedule({
    accessType: 'SCHEDULED',
    schedule: [
      { dayOfWeek: 0, startTime: '10:00', endTime: '11:00' },
      { dayOfWeek: 2, startTime: '07:00', endTime: '09:00' },
    ],
  });
  // Sunday is row 0 and is on, yet Tuesday wins because the search starts on Monday.
  expect(dayToCopy(rows)).toBe(2);
  expect(slotsOf(copyScheduleFrom(rows, 2))).toEqual([
    { dayOfWeek: 0, startTime: '07:00', endTime: '09:00' },
    { dayOfWeek: 2, startTime: '07:00', endTime: '09:00' },
  ]);
  // With Sunday off, Tuesday is the one active day and has nobody to copy to.
  expect(dayToCopy(changeDay(rows, 0, { isEnabled: false }))).toBeUndefined();
});
