/*
 * Checks both tabs against one mixed list, given out of order so that neither result can come from
 * the input's order.
 */
import type { Assembly } from '@/api/assembly';
import { sortAssemblies } from './sortAssemblies';

test('what is held now comes first, then the next one; of the past, the latest', () => {
  const assembly = (status: string, day?: number) =>
    ({ _id: `${status} ${day}`, status, scheduledDate: day && `2027-03-0${day}T12:00:00Z` }) as Assembly;
  const all = [
    assembly('COMPLETED', 1),
    assembly('CONVENED', 4),
    assembly('IN_PROGRESS', 3),
    assembly('SUSPENDED', 2),
    assembly('CANCELLED', 2),
    assembly('IN_PROGRESS', 2),
    assembly('DRAFT'),
  ];
  const shown = (tab: 'upcoming' | 'past') => sortAssemblies(all, tab).map(({ _id }) => _id);
  // Both live ones lead by date, although day 3 is later than the suspended one's day 2. The draft
  // has no date, counts as time 0 and so precedes the dated ones.
  expect(shown('upcoming')).toEqual(['IN_PROGRESS 2', 'IN_PROGRESS 3', 'DRAFT undefined', 'SUSPENDED 2', 'CONVENED 4']);
  expect(shown('past')).toEqual(['CANCELLED 2', 'COMPLETED 1']);
});
