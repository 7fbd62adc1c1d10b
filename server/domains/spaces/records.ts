import type { Space, Suspension } from '@/api/spaces';
import { isManager, table, type Me, type Stored } from '../../domain';
import { demoSpaces } from './demo';

export type StoredSpace = Omit<Stored<Space>, 'suspension'> & {
  propertyId: string;
  /** All suspensions of the area. Its record, as the app gets it, has room for one. */
  closings?: readonly Suspension[];
};

export const spaceTable = table<StoredSpace>(demoSpaces);

export const covers = ({ startDate, endDate }: Suspension, day: string) => startDate <= day && day <= endDate;

/** The suspension that closes an area on a day; of several, the one that ends last, then the one that begins last. */
export const closingOn = ({ closings = [] }: Pick<StoredSpace, 'closings'>, day: string) =>
  closings
    .filter((each) => covers(each, day))
    .sort((one, other) => (one.endDate + one.startDate).localeCompare(other.endDate + other.startDate))
    .at(-1);

/** The suspension that an area's record shows: the current one, else the next. */
export function shownClosing(space: StoredSpace, today: string): Suspension | undefined {
  const starts = (space.closings ?? []).map(({ startDate }) => startDate).filter((day) => day > today);
  return [today, ...starts.sort()].map((day) => closingOn(space, day)).find(Boolean);
}

/** An area as somebody may see it: only guards and managers see the instructions for guards. */
export function spaceFor(user: Pick<Me, 'role'>, space: StoredSpace, today: string): Stored<Space> {
  const { closings, securityInstructions, ...shown } = space;
  const isTold = user.role === 'SECURITY' || isManager(user);
  return { ...shown, ...(isTold && { securityInstructions }), suspension: shownClosing(space, today) };
}
