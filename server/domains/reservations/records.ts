import type { EventFields, Reservation } from '@/api/reservations';
import { sum, table, type Me, type Stored, type Tools } from '../../domain';
import { spaceTable } from '../spaces/records';
import { demoReservations } from './demo';

/** What only classes and events have. */
export interface StoredEvent extends EventFields {
  /** Whoever has it may see the event and register. */
  shareCode: string;
  coverUrl?: string;
  registrants: { userId: string; unitId?: string; peopleCount: number }[];
}

/** A class or event is a booking that others may join. */
export type StoredReservation = Omit<Stored<Reservation>, 'event' | 'slotSpotsUsed'> & {
  propertyId: string;
  event?: StoredEvent;
};

export const reservationTable = table<StoredReservation>(demoReservations);

/** Nobody else gets this time: also while the administration has yet to answer. */
export const isHeld = ({ status }: StoredReservation) => status === 'ACTIVE' || status === 'PENDING';
export const isShared = ({ exclusive, isOpenEvent }: StoredReservation) => exclusive === false && !isOpenEvent;
export const overlaps = (a: Span, b: Span) => a.startTime < b.endTime && b.startTime < a.endTime;
export type Span = { startTime: string; endTime: string };

/** What the routes share. */
export const reservationBook = ({ store }: Tools) => ({
  reservations: store.table(reservationTable),
  spaces: store.table(spaceTable),
});

/** The most people that bookings have in at the same time; with a span, at a moment of it. */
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

/** Why somebody can't book at all, in words. */
export const mayNotBook = (store: Tools['store'], { _id, propertyId }: Me) =>
  store.placesOf(_id).some((place) => place.propertyId === propertyId && place.canMakeReservations === false)
    ? 'La administración desactivó las reservas en tu cuenta.'
    : undefined;
