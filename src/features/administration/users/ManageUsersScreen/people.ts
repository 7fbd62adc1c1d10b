import type { Unit, User } from '@/api/records';
import { fullNameOf, recordOf } from '@/api/refs';
import { formatUnit, unitSearch } from '@/kit/values/units';

export type StatusFilter = 'BOUNCED' | 'ALL' | 'PENDING' | 'APPROVED' | 'REJECTED';
export type Group = 'OWNER' | 'RESIDENT' | 'STAFF';
type ResidentKind = 'ALL' | 'RESIDENT' | 'TENANT';

export interface Filters {
  status: StatusFilter;
  group: Group;
  kind: ResidentKind;
  search: string;
}

/** The status that the server is asked for: those whose mail came back have any. */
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

/** Waits for the administration, not for the person. */
export const isApplicant = ({ status, needsAcceptance }: User) => status === 'PENDING' && !needsAcceptance;
const hasBounced = ({ emailStatus }: User) => emailStatus === 'BOUNCED';

/** `found` are those whom a search has found: each group tells how many of them it has. */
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

/** By name and address as they are written, accents included, or by a unit in any of its usual forms. */
export function findPeople(users: readonly User[], search: string): readonly User[] {
  const query = search.trim().toLowerCase();
  if (!query) return users;
  const isInUnit = unitSearch(query);
  return users.filter(
    (user) =>
      [fullNameOf(user), user.email ?? ''].some((text) => text.toLowerCase().includes(query)) ||
      unitsOf(user).some(isInUnit),
  );
}

export const visiblePeople = (users: readonly User[], { status, group, kind }: Omit<Filters, 'search'>): User[] =>
  users.filter((user) => {
    if (status === 'BOUNCED') return hasBounced(user);
    // Right after a change of the filter, the people of the last one are still there.
    if (status !== 'ALL' && user.status !== status) return false;
    if (status === 'PENDING') return true;
    const fitsKind = group !== 'RESIDENT' || kind === 'ALL' || !!user.isTenant === (kind === 'TENANT');
    return groupOf(user) === group && fitsKind;
  });
