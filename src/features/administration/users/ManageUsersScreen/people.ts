import { useMemo } from 'react';
import type { Unit, User } from '@/api/records';
import { fullNameOf, recordOf } from '@/api/refs';
import { useSearch } from '@/kit/lists/search';
import { formatUnit, unitSearch } from '@/kit/values/units';

export type StatusFilter = 'BOUNCED' | 'ALL' | 'PENDING' | 'APPROVED' | 'REJECTED';
type Group = 'OWNER' | 'RESIDENT' | 'STAFF';
type ResidentKind = 'ALL' | 'RESIDENT' | 'TENANT';

export interface Filters {
  status: StatusFilter;
  group: Group;
  kind: ResidentKind;
  search: string;
}

/** The status that the server filters by. People whose e-mail bounced may have any. */
export const askedStatus = (status: StatusFilter) => (status === 'ALL' || status === 'BOUNCED' ? undefined : status);

function groupOf({ role }: User): Group {
  if (role === 'OWNER' || role === 'BOARD') return 'OWNER';
  return role === 'RESIDENT' ? 'RESIDENT' : 'STAFF';
}

const unitsOf = ({ unitId, unitIds = [] }: User): Unit[] =>
  [unitId, ...unitIds].flatMap((unit) => recordOf(unit) ?? []);

/** "A 5-5B", and how many more: "A 5-5B  +2". */
export function unitLineOf(user: User): string {
  const [first, ...others] = unitsOf(user);
  return [formatUnit(first, 'short'), others.length && `+${others.length}`].filter(Boolean).join('  ');
}

/** Whether a sign-up waits for the administration, and not for the person themselves. */
export const isApplicant = ({ status, needsAcceptance }: User) => status === 'PENDING' && !needsAcceptance;
const hasBounced = ({ emailStatus }: User) => emailStatus === 'BOUNCED';

/** `found` are the results of a search: the groups count only those. */
export function countPeople(users: readonly User[], found = users) {
  const of = (group: Group) => found.filter((user) => groupOf(user) === group);
  const [owners, residents] = [of('OWNER'), of('RESIDENT')];
  const tenants = residents.filter(({ isTenant }) => isTenant).length;
  return {
    OWNER: owners.length,
    RESIDENT: residents.length,
    STAFF: found.length - owners.length - residents.length,
    ownedUnits: new Set(owners.flatMap(unitsOf).map(({ _id }) => _id)).size,
    kinds: { ALL: residents.length, RESIDENT: residents.length - tenants, TENANT: tenants },
    bounced: users.filter(hasBounced).length,
    applicants: users.filter(isApplicant).length,
  };
}

/** The people whom a search finds by name, e-mail or unit, in their order. */
export function useFoundPeople(users: readonly User[], search: string): readonly User[] {
  const named = useSearch(users, (user) => [fullNameOf(user), user.email], search);
  return useMemo(() => {
    if (!search.trim()) return users;
    const found = new Set(named);
    const isInUnit = unitSearch(search);
    return users.filter((user) => found.has(user) || unitsOf(user).some(isInUnit));
  }, [users, named, search]);
}

export const visiblePeople = (users: readonly User[], { status, group, kind }: Omit<Filters, 'search'>): User[] =>
  users.filter((user) => {
    if (status === 'BOUNCED') return hasBounced(user);
    // Until the answer for a new status arrives, the list still holds the people of the last one.
    if (status !== 'ALL' && user.status !== status) return false;
    if (status === 'PENDING') return true;
    const fitsKind = group !== 'RESIDENT' || kind === 'ALL' || !!user.isTenant === (kind === 'TENANT');
    return groupOf(user) === group && fitsKind;
  });
