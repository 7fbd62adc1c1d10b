/*
 * Tests both sides of the five minutes allowed for the future, besides days and times that don't
 * exist.
 */
import { buildOccurredAt, validateOccurredAt } from './occurredAt';

/**
 * Months count from 0, so 2 is March.
 */
const now = new Date(2027, 2, 10, 12, 0);

test.each([
  ['2027-03-10', '12:05', null],
  ['2027-03-10', '12:06', 'future'],
  ['2020-01-01', '7:05', null],
  ['2027-02-30', '10:00', 'invalid'],
  ['2027-03-10', '24:00', 'invalid'],
  ['', '10:00', 'invalid'],
])('%s at %s', (day, time, result) => {
  expect(validateOccurredAt(day, time, now.getTime())).toBe(result);
});

test("a day and a time are read by the device's clock", () => {
  expect(buildOccurredAt('2027-03-10', '12:00')).toEqual(now);
});
