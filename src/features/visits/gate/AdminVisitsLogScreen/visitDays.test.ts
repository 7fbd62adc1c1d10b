/*
 * Checks the order of the days, the order within a day, and that visitsOf picks a single day. The
 * visit at exactly midnight on the 2nd must not slip into the 1st, and the evening is listed
 * before the morning to prove the sorting.
 */
import type { Visit } from '@/api/visits';
import { groupByDay, visitsOf } from './visitDays';

const visit = (_id: string, expectedDate?: string) => ({ _id, expectedDate }) as Visit;
const visits = [
  visit('evening', '2027-03-01T18:00:00'),
  visit('undated'),
  visit('next', '2027-03-02T00:00:00'),
  visit('morning', '2027-03-01T08:00:00'),
];

test('the latest day comes first, its earliest visit first, and before all what has no date', () => {
  const days = groupByDay(visits).map(({ key, data }) => [key, ...data.map(({ _id }) => _id)]);
  expect(days).toEqual([
    ['—', 'undated'],
    ['2027-03-02', 'next'],
    ['2027-03-01', 'morning', 'evening'],
  ]);
  expect(visitsOf(visits, '2027-03-01').map(({ _id }) => _id)).toEqual(['morning', 'evening']);
});
