import type { EventFields, Reservation } from '@/api/reservations';
import { sum, table, type Me, type Stored, type Tools } from '../../domain';
import { spaceTable } from '../spaces/records';
import { demoReservations } from './demo';

interface Registrant {
  userId: string;
  unitId?: string;
  peopleCount: number;
  /** Since when it has been this unit's: only those who had it by then share it. */
  since: string;
}

/** The part of a reservation that only classes and events have. */
export interface StoredEvent extends EventFields {
  /** Part of the link that is shared to invite neighbors. */
  shareCode: string;
  coverUrl?: string;
  registrants: Registrant[];
}

/** A reservation; with `event`, it is a class or event that neighbors can register for. */
export type StoredReservation = Omit<Stored<Reservation>, 'event' | 'slotSpotsUsed'> & {
  propertyId: string;
  event?: StoredEvent;
  /** Who made it, once they have left the unit and it has passed to those who stayed. */
  bookedBy?: string;
  /** When it came to its person or unit, if it was made before that. */
  since?: string;
};

export const reservationTable = table<StoredReservation>(demoReservations);

/** Whether a reservation takes up its time, which it also does while it waits for approval. */
export const isHeld = ({ status }: StoredReservation) => status === 'ACTIVE' || status === 'PENDING';
/** When a reservation is over: at its end, or earlier if it was cancelled or rejected. */
const overAt = ({ status, endTime, cancelledAt, createdAt = '' }: StoredReservation) =>
  cancelledAt ?? (status === 'REJECTED' ? createdAt : endTime);

/**
 * The moment that decides whose a reservation is, besides whoever made it: all who had its unit by then. Nobody who came
 * later has a part in it, a flat's next owner, say. What the administration booked for a unit without naming anybody
 * stays the unit's, whoever lives there.
 */
export const sharedSince = (booking: StoredReservation) =>
  booking.userId || booking.bookedBy ? (booking.since ?? booking.createdAt ?? '') : overAt(booking);

export const isShared = ({ exclusive, isOpenEvent }: StoredReservation) => exclusive === false && !isOpenEvent;
export const overlaps = (a: Span, b: Span) => a.startTime < b.endTime && b.startTime < a.endTime;
export type Span = { startTime: string; endTime: string };

/** The two tables that all routes of reservations need. */
export const reservationBook = ({ store }: Tools) => ({
  reservations: store.table(reservationTable),
  spaces: store.table(spaceTable),
});

/** The highest number of people that reservations bring at the same time, within `span` if it is given. */
export const peopleIn = (bookings: StoredReservation[], span: Span = { startTime: '', endTime: '9999' }) =>
  Math.max(
    0,
    ...[span, ...bookings].map(({ startTime: moment }) =>
      sum(
        moment < span.startTime || moment >= span.endTime
          ? []
          : bookings.filter((each) => each.startTime <= moment && moment < each.endTime),
        ({ spots }) => spots || 1,
      ),
    ),
  );

/** Why somebody isn't allowed to book anything, or undefined if they are. */
export const mayNotBook = (store: Tools['store'], { _id, propertyId }: Me) =>
  store.placesOf(_id).some((place) => place.propertyId === propertyId && place.canMakeReservations === false)
    ? 'La administración desactivó las reservas en tu cuenta.'
    : undefined;
