import { recordOf } from '@/api/refs';
import type { Reservation } from '@/api/reservations';
import type { Space } from '@/api/spaces';

/** What "Mis reservas" lists: a booking, or a neighbour's class that the person has signed up for. */
export interface ReservationEntry extends Reservation {
  __enrolledClass?: true;
  eventTitle?: string;
}

type Phase = 'upcoming' | 'inProgress' | 'finished';
type Timed = Pick<ReservationEntry, 'status'> & Partial<Pick<ReservationEntry, 'startTime' | 'endTime'>>;
type Changeable = Timed & Pick<ReservationEntry, '__enrolledClass' | 'exclusive' | 'isOpenEvent'>;

/** The booked area; undefined where the server sent only its id. */
export const spaceOf = ({ spaceId }: Pick<Reservation, 'spaceId'>): Partial<Space> | undefined => recordOf(spaceId);

/** Undefined for a time that is missing or can't be read. */
const instantOf = (time: string | undefined) => Date.parse(time ?? '') || undefined;

/** When a booking starts, to sort by; one without a start comes first. */
export const startMs = ({ startTime }: Pick<Timed, 'startTime'>) => instantOf(startTime) ?? 0;

export function getPhase({ status, startTime, endTime }: Timed, now = Date.now()): Phase {
  if (status === 'CANCELLED' || status === 'COMPLETED' || status === 'REJECTED') return 'finished';
  const start = instantOf(startTime);
  const end = instantOf(endTime) ?? start;
  if (end !== undefined && end <= now) return 'finished';
  return start === undefined || start > now ? 'upcoming' : 'inProgress';
}

/** Bookings stay "ACTIVE" when their time comes and goes: what is shown follows the clock. */
export function getDisplayStatus(entry: Timed & Pick<Changeable, '__enrolledClass'>, now = Date.now()): string {
  const phase = entry.__enrolledClass || entry.status === 'ACTIVE' ? getPhase(entry, now) : 'upcoming';
  if (phase === 'upcoming') return entry.status ?? '';
  return phase === 'inProgress' ? 'IN_PROGRESS' : 'FINISHED';
}

/** Whether a booking can be cancelled, or withdrawn while it still waits for approval. */
export const canCancel = (entry: Omit<Changeable, 'exclusive' | 'isOpenEvent'>, now = Date.now()) =>
  !entry.__enrolledClass &&
  (entry.status === 'ACTIVE' || entry.status === 'PENDING') &&
  getPhase(entry, now) === 'upcoming';

/** Whether others may take the places that are left in the slot. */
export const isShared = ({ exclusive, isOpenEvent }: Pick<Changeable, 'exclusive' | 'isOpenEvent'>) =>
  exclusive === false && !isOpenEvent;

export const canEditParticipants = (entry: Changeable, now = Date.now()) =>
  !entry.__enrolledClass && entry.status === 'ACTIVE' && isShared(entry) && getPhase(entry, now) === 'upcoming';

const HOUR = 3_600_000;

/** Whether the area's deadline for cancelling has passed, so that a reason is required. */
export function isLateCancel(entry: Timed & Pick<ReservationEntry, 'spaceId'>, now = Date.now()): boolean {
  const start = instantOf(entry.startTime);
  if (entry.status !== 'ACTIVE' || start === undefined) return false;
  return now > start - (spaceOf(entry)?.cancellationCutoffHours ?? 0) * HOUR;
}

type SpotsError = 'list.editParticipants.invalidNumber' | 'list.editParticipants.overCapacity';

/** Reads a typed number of people for a shared slot: gives it, or the key of the text that says what is wrong. */
export function validateSpots(
  typed: string,
  max?: number | null,
): { value?: number; errorKey?: SpotsError; max?: number } {
  const text = typed.trim();
  const value = /^\d+$/.test(text) ? parseInt(text, 10) : 0;
  if (value < 1) return { errorKey: 'list.editParticipants.invalidNumber' };
  return max && value > max ? { errorKey: 'list.editParticipants.overCapacity', max } : { value };
}
