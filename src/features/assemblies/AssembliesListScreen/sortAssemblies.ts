/*
 * Splits the assemblies by status, not by date, and orders each side by its scheduled time.
 */
import type { Assembly } from '@/api/assembly';

export type AssembliesTab = 'upcoming' | 'past';

/**
 * A status missing from this list counts as past, so a new one must be added here to show as
 * upcoming.
 */
const UPCOMING: readonly string[] = ['DRAFT', 'CONVENED', 'IN_PROGRESS', 'SUSPENDED'];

/**
 * A missing or unreadable date parses to NaN, which would upset the sort; it becomes 0, first
 * among the upcoming that aren't live and last among the past.
 */
const timeOf = ({ scheduledDate }: Assembly) => Date.parse(scheduledDate ?? '') || 0;
const isLive = ({ status }: Assembly) => status === 'IN_PROGRESS';

/** Upcoming: those in progress first, then the next one. Past: the latest first. */
export function sortAssemblies(assemblies: readonly Assembly[], tab: AssembliesTab): Assembly[] {
  const isUpcoming = tab === 'upcoming';
  // `filter` makes a new array, so the sort in place leaves the caller's list alone.
  return assemblies
    .filter(({ status }) => UPCOMING.includes(status) === isUpcoming)
    .sort((one, other) =>
      isUpcoming
        ? Number(isLive(other)) - Number(isLive(one)) || timeOf(one) - timeOf(other)
        : timeOf(other) - timeOf(one),
    );
}
