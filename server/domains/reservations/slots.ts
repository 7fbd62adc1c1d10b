import type { DayAvailability, Slot } from '@/api/reservations';
import type { Weekday } from '@/api/spaces';
import {
  addDays,
  dayKey,
  instantAt,
  isAdministration,
  isManager,
  later,
  MINUTE,
  newest,
  unitLabel,
  weekdayOf,
  type Me,
  type Routes,
  type Tools,
} from '../../domain';
import { hasAir } from '../smartHome';
import { closingOn, type StoredSpace } from '../spaces/records';
import { householdOf } from './ending';
import {
  isHeld,
  isShared,
  mayNotBook,
  overlaps,
  peopleIn,
  type reservationBook,
  type Span,
  type StoredReservation,
} from './records';

const WEEKDAYS: Weekday[] = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'];
const USUAL = { isOpen: true, openTime: '08:00', closeTime: '22:00' };

/** A day's slots. Time that is left after the last whole slot can't be booked. */
export function slotsOf(space: StoredSpace, day: string): Span[] {
  const { isOpen, openTime, closeTime } = space.schedule?.[WEEKDAYS[weekdayOf(day)]] ?? USUAL;
  if (!isOpen) return [];
  const open = instantAt(day, openTime);
  const sameDay = instantAt(day, closeTime);
  const close = sameDay > open ? sameDay : instantAt(addDays(day, 1), closeTime);
  const minutes = space.slotDurationMinutes || 60;
  const count = Math.floor((Date.parse(close) - Date.parse(open)) / MINUTE / minutes);
  return Array.from({ length: count }, (_, at) => ({
    startTime: later(open, at * minutes),
    endTime: later(open, (at + 1) * minutes),
  }));
}

const allowed = (count: number) =>
  count === 1 ? 'la reserva que se permite' : `las ${count} reservas que se permiten`;

/** The rules for what can be booked. The list of free slots and the booking itself both use them. */
export function slotBook(tools: Tools, { reservations }: ReturnType<typeof reservationBook>) {
  const { store, clock } = tools;
  const heldIn = (space: StoredSpace) => reservations.where((each) => each.spaceId === space._id && isHeld(each));

  /** The day to which a slot belongs: after midnight it is still the day on which the space opened. */
  const dayOf = (space: StoredSpace, startTime: string) => {
    const day = clock.dayOf(startTime);
    const before = addDays(day, -1);
    const isIn = (slot: Span) => slot.startTime <= startTime && startTime < slot.endTime;
    return slotsOf(space, before).some(isIn) ? before : day;
  };

  const lastDay = (space: StoredSpace) => {
    const isNewestOpen = clock.timeOf(clock.iso()) >= (space.windowOpenTime || '00:00').padStart(5, '0');
    return clock.day(daysAhead(space) - (isNewestOpen ? 0 : 1));
  };
  const daysAhead = ({ maxAdvanceDays, propertyId }: StoredSpace) =>
    maxAdvanceDays ?? store.properties.get(propertyId)?.settings?.maxAdvanceReservationDays ?? 7;

  /** Why a unit can't book again on this day because of the space's limits, or undefined if it can. */
  const limitOf = (space: StoredSpace, day: string, unitId: string | undefined) => {
    if (!unitId) return undefined;
    // What the unit's former people have booked doesn't count.
    const days = heldIn(space)
      .filter((each) => each.unitId === unitId && householdOf(store, each).length > 0)
      .map((each) => dayOf(space, each.startTime));
    const monday = addDays(day, -((weekdayOf(day) + 6) % 7));
    const { maxReservationsPerDay: perDay, maxReservationsPerWeek: perWeek } = space;
    const unit = unitLabel(store.units.get(unitId));
    if (perDay && days.filter((each) => each === day).length >= perDay) {
      return `${unit} ya tiene ${allowed(perDay)} por día.`;
    }
    if (perWeek && days.filter((each) => each >= monday && each < addDays(monday, 7)).length >= perWeek) {
      return `${unit} ya tiene ${allowed(perWeek)} por semana.`;
    }
    return undefined;
  };

  /** A slot's state for `user`. Without a user, it doesn't tell whose it is, as the booking itself needs it. */
  const look = (space: StoredSpace, held: StoredReservation[], slot: Span, user?: Me): Slot => {
    const here = held.filter((each) => overlaps(each, slot));
    const mine = user && here.find((each) => each.userId === user._id);
    const event = here.find((each) => each.isOpenEvent);
    const capacity = space.capacity || undefined;
    const spotsUsed = peopleIn(here);
    const sharedSlot = here.length > 0 && here.every(isShared);
    const partial = sharedSlot && (!capacity || spotsUsed < capacity);
    const spots = sharedSlot && { capacity, spotsUsed };
    if (mine) {
      return {
        ...slot,
        ...spots,
        state: event ? 'EVENT' : partial ? 'PARTIAL' : 'FULL',
        available: false,
        mine: true,
        reservationId: mine._id,
        myIsEvent: !!mine.isOpenEvent,
      };
    }
    // Only managers see events that still wait for approval.
    if (event && user && (event.status === 'ACTIVE' || isManager(user))) {
      return { ...slot, state: 'EVENT', available: false, eventId: event._id, eventTitle: event.event?.description };
    }
    if (partial) return { ...slot, ...spots, state: 'PARTIAL' };
    const buffer = space.bufferMinutes ?? 0;
    const withRest = { startTime: later(slot.startTime, -buffer), endTime: later(slot.endTime, buffer) };
    if (held.some((each) => overlaps(each, withRest))) return { ...slot, ...spots, state: 'FULL', available: false };
    return { ...slot, state: 'FREE' };
  };

  /** What this person last chose for the air conditioning; undefined if the space's doesn't follow reservations. */
  const climateOf = (space: StoredSpace, userId: string) => {
    const chosen = reservations.where((each) => each.userId === userId && each.climate);
    return hasAir(tools, space._id) ? { lastChoice: newest(chosen, 'createdAt')[0]?.climate } : undefined;
  };

  return { heldIn, dayOf, lastDay, daysAhead, limitOf, look, climateOf };
}

export type SlotBook = ReturnType<typeof slotBook>;

export function freeSlots(
  { store, clock }: Tools,
  { spaces }: ReturnType<typeof reservationBook>,
  book: SlotBook,
): Routes {
  return {
    'GET /reservations/available-slots': ({ user, query }): DayAvailability => {
      const space = spaces.need(query.spaceId, user);
      const day = dayKey(query.date);
      const slots = space.isActive === false ? [] : slotsOf(space, day);
      const answer: DayAvailability = {
        slots: [],
        space: { maxAdvanceDays: book.daysAhead(space) },
        climate: book.climateOf(space, user._id),
        day: slots.length ? { open: slots[0].startTime, close: slots[slots.length - 1].endTime } : undefined,
      };
      const suspension = closingOn(space, day);
      if (suspension) return { ...answer, suspended: true, suspension };
      const lastDay = book.lastDay(space);
      if (!isAdministration(user) && day > lastDay) {
        return { ...answer, outsideWindow: true, maxDate: instantAt(lastDay, '12:00') };
      }

      const held = book.heldIn(space);
      const limit = isAdministration(user)
        ? undefined
        : mayNotBook(store, user) || book.limitOf(space, day, user.unitId);
      return {
        ...answer,
        maxReached: !!limit,
        maxReachedMessage: limit,
        slots: slots
          .filter(({ startTime }) => startTime > clock.iso())
          .map((slot) => book.look(space, held, slot, user))
          // Somebody who has reached a limit can't join shared slots either: they are shown like the free ones.
          .map((slot) =>
            limit && slot.state === 'PARTIAL' && !slot.mine
              ? { startTime: slot.startTime, endTime: slot.endTime, state: 'FREE' }
              : slot,
          ),
      };
    },
  };
}
