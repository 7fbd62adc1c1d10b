import type { Ref, Unit, User } from './records';

type Reference<T> = Ref<T> | null | undefined;

/** The id behind a reference, whichever way the server sent it; the empty text when there is none. */
export const idOf = (ref: Reference<{ _id: string }>): string => (typeof ref === 'string' ? ref : ref?._id) ?? '';

/** The record itself, where the server embedded it: an id alone has nothing to show. */
export const recordOf = <T extends object>(ref: Reference<T>): T | undefined =>
  typeof ref === 'object' && ref ? ref : undefined;

/** "Ana Ruiz"; the empty text when all we have is an id. */
export function fullNameOf(ref: Reference<{ firstName?: string; lastName?: string }>): string {
  const person = recordOf(ref);
  return `${person?.firstName ?? ''} ${person?.lastName ?? ''}`.trim();
}

/** The role that somebody holds in their current building. */
export const roleOf = (user: Pick<User, 'activeRole' | 'role'> | null | undefined) => user?.activeRole || user?.role;

/** Whether a unit is one of somebody's own in their current building. */
export function hasUnit(user: Pick<User, 'unitId' | 'unitIds'> | null | undefined, unit: Reference<Unit>): boolean {
  const id = idOf(unit);
  return !!id && [user?.unitId, ...(user?.unitIds ?? [])].some((each) => idOf(each) === id);
}

/** Whether somebody has a unit of their own in their current building: those who run it may have none. */
export const hasHome = (user: Pick<User, 'unitId' | 'unitIds'> | null | undefined): boolean =>
  !!user?.unitId || !!user?.unitIds?.length;
