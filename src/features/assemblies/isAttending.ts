import type { Attendee } from '../../api/assembly';
import { idOf } from '../../api/refs';

/** Whether somebody is at the assembly now. */
export const isAttending = (attendance: readonly Attendee[], userId?: string) =>
  attendance.some((each) => each.isPresent && idOf(each.userId) === userId);
