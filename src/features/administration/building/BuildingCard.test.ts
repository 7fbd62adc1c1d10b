/*
 * Checks the way from a building's record to the form's values and back to the fields that are
 * sent.
 */
import { buildingFields, buildingFrom } from './BuildingCard';

// In the last row the limit 0 stays 0 instead of turning into null, and the reminders [2, 72] come
// back as [72, 2], because they are sent largest first.
test.each([
  ['nothing was ever set', undefined, '', [24, 2]],
  ['there is no limit and no reminder', { visitTimeLimitHours: null, calendar: { reminderOffsetsHours: [] } }, '', []],
  [
    'the limit is 0, and a reminder none of those offered',
    { visitTimeLimitHours: 0, calendar: { reminderOffsetsHours: [2, 72] } },
    '0',
    [72, 2],
  ],
])('a building is saved as it was where %s', (_, settings, limit, reminders) => {
  const form = buildingFrom({ settings });
  expect(form.visitTimeLimit).toBe(limit);
  expect(buildingFields(form).settings).toEqual({
    visitTimeLimitHours: limit ? Number(limit) : null,
    calendar: { reminderOffsetsHours: reminders },
  });
});

test('a limit is sent as a number, and texts without blanks around them', () => {
  const { name, settings } = buildingFields({ ...buildingFrom(null), name: ' PH Sol ', visitTimeLimit: '007' });
  expect([name, settings?.visitTimeLimitHours]).toEqual(['PH Sol', 7]);
});
