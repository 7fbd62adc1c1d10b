import { get, patch, path, post } from './client';
import type { ReservationStatus } from './enums';
import { Multipart, proofPart, type ProofFile } from './multipart';
import type { Ref, Unit, UserRef } from './records';
import type { Space, Suspension } from './spaces';

/** A booking of a common space; a class or event is one too. */
export interface Reservation {
  _id: string;
  spaceId: Ref<Space>;
  startTime: string;
  endTime: string;
  status: ReservationStatus;
  unitId?: Ref<Unit> | null;
  userId?: Ref<UserRef>;
  forAdministration?: boolean;
  /** Booked for a unit, but not yet for one of its people. */
  unassigned?: boolean;
  cancelledBy?: Ref<UserRef>;
  cancelledAt?: string;
  cancellationReason?: string;
  /** The booking was cancelled later than the space allows. */
  lateCancellation?: boolean;
  rejectionReason?: string;
  /** False for a shared slot; `spots` are this booking's people. */
  exclusive?: boolean;
  spots?: number;
  slotSpotsUsed?: number;
  isOpenEvent?: boolean;
  event?: Partial<EventFields>;
  /** The rental package, as it was when it was booked. */
  rentalOption?: { _id?: string; name?: string };
  people?: number;
  extraHours?: number;
  extraHoursAmount?: number;
  /** Of a rental: with the extra hours, without the deposit. */
  cost?: number;
  deposit?: number;
  totalAmount?: number;
  climate?: string;
  paymentProofUrl?: string;
  /** "pdf", or a picture. */
  paymentProofType?: string;
  createdAt?: string;
}

export type CostType = 'NONE' | 'PER_PERSON' | 'GLOBAL';

/** A class or event that a booking opens to the neighbours. */
export interface EventFields {
  description: string;
  instructor?: string;
  costType?: CostType;
  cost?: number;
  maxCapacity?: number;
  minCapacity?: number;
  registrationCutoffHours?: number;
  ownUnitParticipants?: number;
  registrantsPublic?: boolean;
  notes?: string;
  style?: string;
  scriptTitle?: string;
}

export interface Booking {
  spaceId: string;
  startTime: string;
  endTime: string;
  exclusive?: boolean;
  spots?: number;
  climate?: string;
  /** The user's own unit; a manager books for the administration or for any unit instead. */
  unitId?: string;
  forAdministration?: true;
  targetUnitId?: string;
  assignToUserId?: string;
  rentalOptionId?: string;
  people?: number;
  extraHours?: number;
  isOpenEvent?: true;
  event?: EventFields;
  proof?: ProofFile;
}

export interface Slot {
  startTime: string;
  endTime: string;
  /** "FREE" when absent. */
  state?: 'FREE' | 'PARTIAL' | 'FULL' | 'EVENT';
  available?: boolean;
  capacity?: number;
  spotsUsed?: number;
  eventId?: string;
  eventTitle?: string;
  /** The slot holds a booking of the user's own. */
  mine?: boolean;
  reservationId?: string;
  myIsEvent?: boolean;
}

/** What can be booked on a day. A reached limit comes as `maxReached` or `limitReached`, its text as either message. */
export interface DayAvailability {
  slots?: Slot[];
  climate?: { lastChoice?: string };
  day?: { open: string; close: string };
  suspended?: boolean;
  suspension?: Suspension;
  outsideWindow?: boolean;
  maxDate?: string;
  space?: { maxAdvanceDays?: number };
  maxReached?: boolean;
  limitReached?: boolean;
  maxReachedMessage?: string;
  message?: string;
}

export interface ReservationDetail {
  reservation: Reservation;
  /** The others in a shared slot; absent when the user may not see them. */
  coParticipants?: { name: string; unit?: string; spots?: number }[];
  slotSpotsUsed?: number;
  slotCapacity?: number;
  climateAvailable?: boolean;
  climateLocked?: boolean;
  climateChoice?: string;
}

interface Query {
  startDate?: string;
  endDate?: string;
  /** One status, or several joined by commas. */
  status?: string;
  spaceId?: string;
  unitId?: string;
}

/** With a proof, the booking is sent as a form, and records in it as JSON texts. */
function bookingForm({ proof, ...booking }: Booking & { proof: ProofFile }) {
  const form = new Multipart();
  for (const [name, value] of Object.entries(booking)) {
    if (value !== undefined) form.append(name, typeof value === 'string' ? value : JSON.stringify(value));
  }
  return form.append('file', proofPart(proof, 'comprobante'));
}

export const reservationsAPI = {
  /** The new booking's `_id` is the event's too. */
  create: ({ proof, ...booking }: Booking) =>
    post<{ reservation: Reservation }>('/reservations', proof ? bookingForm({ ...booking, proof }) : booking),
  getMyReservations: async (status?: ReservationStatus): Promise<Reservation[]> => {
    type Answer = Reservation[] | { reservations?: Reservation[] };
    const answer = await get<Answer>('/reservations/my-reservations', { status });
    return Array.isArray(answer) ? answer : (answer.reservations ?? []);
  },
  getAll: (query?: Query) => get<{ reservations?: Reservation[] }>('/reservations/all', query),
  getById: (id: string) => get<ReservationDetail>(path`/reservations/${id}`),
  getAvailableSlots: (spaceId: string, date: string) =>
    get<DayAvailability>('/reservations/available-slots', { spaceId, date }),
  approve: (id: string) => patch(path`/reservations/${id}/approve`),
  reject: (id: string, reason?: string) => patch(path`/reservations/${id}/reject`, { reason }),
  /** With the unit only if the booking was made for the administration. */
  assign: (id: string, assignToUserId: string, targetUnitId?: string) =>
    patch(path`/reservations/${id}/assign`, { assignToUserId, targetUnitId }),
  cancel: (id: string, reason?: string) =>
    patch<{ lateCancellation?: boolean }>(path`/reservations/${id}/cancel`, reason ? { reason } : {}),
  updateClimate: (id: string, climate: string) => patch(path`/reservations/${id}/climate`, { climate }),
  updateParticipants: (id: string, spots: number) => patch(path`/reservations/${id}/participants`, { spots }),
};
