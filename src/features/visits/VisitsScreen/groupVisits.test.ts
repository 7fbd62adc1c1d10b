/*
 * Runs groupVisits over one list with a fixed clock and compares the ids in each section, so the
 * order within a section counts too. The order of the sections is not compared, because toEqual
 * ignores the order of an object's keys.
 */
import type { Visit } from '@/api/visits';
import { groupVisits, type VisitsView } from './groupVisits';

const now = new Date('2027-03-10T10:00:00-05:00'); // a Wednesday
/**
 * Without a date, expectedDate stays undefined. Otherwise the offset of Panama is appended:
 * '2027-03-10T23:30' becomes 04:30 UTC on the 11th, which still has to count as the 10th.
 */
const visit = (_id: string, expectedDate?: string, status = 'PENDING') =>
  ({ _id, status, expectedDate: expectedDate && `${expectedDate}:00-05:00` }) as Visit;

const visits = [
  visit('tonight', '2027-03-10T23:30', 'CHECKED_IN'), // already tomorrow in London
  visit('this morning', '2027-03-10T09:00'),
  visit('sunday noon', '2027-03-07T12:00'), // 70 hours ago
  visit('yesterday', '2027-03-09T08:00', 'EXPIRED'),
  visit('sunday morning', '2027-03-07T09:00'), // 73 hours ago
  visit('last month', '2027-02-10T09:00'),
  visit('tomorrow', '2027-03-11T00:10'),
  visit('no date'),
  visit('asked last week', '2027-03-03T09:00', 'AWAITING_VALIDATION'),
];
const shown = (view: VisitsView) =>
  Object.fromEntries(groupVisits(visits, view, now).map(({ key, data }) => [key, data.map((each) => each._id)]));

test('what comes next, by the day in Panama', () => {
  expect(shown('upcoming')).toEqual({
    awaiting: ['asked last week'],
    today: ['this morning', 'tonight'],
    upcoming: ['no date', 'tomorrow'],
    recent: ['yesterday', 'sunday noon'],
  });
});

test('the history begins 72 hours back, the latest first; nothing has no title', () => {
  expect(shown('history')).toEqual({ history: ['sunday morning', 'last month'] });
  expect(groupVisits([], 'upcoming', now)).toEqual([]);
});
