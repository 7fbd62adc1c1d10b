import type { FilePart } from '@/api/multipart';
import type { Unit } from '@/api/records';
import type { CostType, DayAvailability, Slot } from '@/api/reservations';
import type { Space } from '@/api/spaces';
import type { UnitMember } from '@/api/units';
import { DEFAULT_CLIMATE } from '../climate';
import type { EventCoverChoice } from '../events/EventPresentationFields';
import type { EventStyle } from '../events/styles';
import { parseCount } from './numbers';
import { activeOptions, cheapestFor, optionFits, rentalAmounts, rentalSlots } from './rentals';
import { chosenSlots, extend, fullDayRun, runFrom, stateOf, stillThere, usableSlots, type Selection } from './slots';

/** A class or event as its organiser types it. */
interface EventDraft {
  description: string;
  instructor: string;
  costType: CostType;
  cost: number | null;
  maxCapacity: string;
  minCapacity: string;
  registrationCutoffHours: string;
  ownUnitParticipants: string;
  registrantsPublic: boolean;
  cover: EventCoverChoice;
  style: EventStyle;
  scriptTitle: string;
  notes: string;
}

/** Everything that is set in the booking form once it is clear where and when. */
export interface Choices extends EventDraft {
  forAdministration: boolean;
  unit: Unit | null;
  assignee: UnitMember | null;
  people: string;
  rentalOption: string | null;
  extraHours: number;
  selection: Selection | null;
  /** Null until it is chosen: then it is what the person had last time. */
  climate: string | null;
  exclusive: boolean;
  spots: string;
  isOpenEvent: boolean;
  proof: FilePart[];
}

export interface Draft extends Choices {
  space: Space | null;
  date: string;
}

export const noChoices = (forEvent: boolean): Choices => ({
  ...{ forAdministration: false, unit: null, assignee: null },
  ...{ people: '', rentalOption: null, extraHours: 0, selection: null, climate: null },
  ...{ exclusive: !forEvent, spots: '1', isOpenEvent: forEvent, proof: [] },
  ...{ description: '', instructor: '', costType: 'NONE', cost: null, maxCapacity: '', minCapacity: '' },
  ...{ registrationCutoffHours: '', ownUnitParticipants: '1', registrantsPublic: false },
  ...{ cover: { kind: 'area' }, style: 'classic', scriptTitle: '', notes: '' },
});

/** What a draft comes to on a day as it is now: what is drawn is what is sent. */
export function readDraft(draft: Draft, day?: DayAvailability) {
  const { space, forAdministration, extraHours } = draft;
  const options = forAdministration ? [] : activeOptions(space);
  const isRental = options.length > 0;
  const option = options.find(({ _id }) => _id === draft.rentalOption);
  const slotMinutes = space?.slotDurationMinutes || 60;
  const run = option ? rentalSlots(option, extraHours, slotMinutes) : 0;
  const amounts = option && rentalAmounts(option, extraHours);
  const baseCost = Number(space?.cost) || 0;
  // The administration blocks an area for as long as it has to, whatever holds for the neighbours.
  const takesSeveral = !isRental && (forAdministration || !!space?.allowMultiSlot);
  const mostSlots = (!forAdministration && space?.maxSlotsPerReservation) || undefined;

  const all = Array.isArray(day?.slots) ? day.slots : [];
  const slots = usableSlots(day);
  const chosen = (): Selection | null => {
    if (option?.fullDay) return fullDayRun(slots, day?.day);
    const standing = draft.selection && stillThere(draft.selection, all, slots);
    if (!standing || (isRental && !option)) return null;
    if (option) return runFrom(standing.first, slots, run);
    const isTooLong = !!mostSlots && chosenSlots(standing, slots).length > mostSlots;
    return takesSeveral && !isTooLong ? standing : { first: standing.first };
  };
  const selection = space && chosen();
  const isPartial = stateOf(selection?.first) === 'PARTIAL';
  const isOpenEvent = draft.isOpenEvent && !isPartial;
  // Where an area can't be shared there is no switch to say so.
  const isExclusive = !isOpenEvent && !isPartial && (isRental || draft.exclusive || space?.allowPartial === false);
  const capacity = isPartial ? selection?.first.capacity : space?.capacity;
  // A run may pass over a slot that others share.
  const taken = chosenSlots(selection, slots).map((slot) => (stateOf(slot) === 'PARTIAL' && slot.spotsUsed) || 0);

  return {
    ...{ options, isRental, option, slotMinutes, run, amounts, baseCost, slots, selection },
    ...{ isPartial, isOpenEvent, isExclusive, takesSeveral, mostSlots },
    /** How many people a class may have. */
    places: option?.maxPeople || space?.capacity || undefined,
    cost: isRental ? (amounts?.total ?? 0) : baseCost,
    needsApproval: space?.requiresApproval === true,
    asksSpots: !!selection && !isExclusive && !isOpenEvent,
    spotsMax: capacity ? Math.max(0, capacity - Math.max(0, ...taken)) : undefined,
    /** On a shared slot the air is for whoever opened it. */
    climate:
      selection && day?.climate && !isPartial
        ? (draft.climate ?? (day.climate.lastChoice || DEFAULT_CLIMATE))
        : undefined,
  };
}
export type Reading = ReturnType<typeof readDraft>;

/** Joining a shared slot turned two switches: with it goes what it did to them. */
function withoutShared({ selection }: Draft, space: Space | null, forEvent: boolean): Partial<Choices> {
  if (stateOf(selection?.first) !== 'PARTIAL') return {};
  const isOpenEvent = forEvent && space?.allowEvents !== false;
  return { isOpenEvent, exclusive: !isOpenEvent };
}

/** What goes with the former area and its day. */
export function toSpace(draft: Draft, space: Space, forEvent: boolean): Partial<Choices> {
  const switches = withoutShared(draft, space, forEvent);
  const isOpenEvent = switches.isOpenEvent ?? draft.isOpenEvent;
  return {
    ...switches,
    ...(isOpenEvent && space.allowEvents === false && { isOpenEvent: false, exclusive: true }),
    ...{ selection: null, climate: null, proof: [], people: '', rentalOption: null, extraHours: 0 },
  };
}

export const toOtherDay = (draft: Draft, forEvent: boolean): Partial<Choices> => ({
  ...withoutShared(draft, draft.space, forEvent),
  ...{ selection: null, climate: null },
});

/** A change of the package: the slots that it takes follow, or none if they are not all free. */
export function changeRental(
  draft: Draft,
  day: DayAvailability | undefined,
  changes: Partial<Choices>,
): Partial<Choices> {
  return { ...changes, selection: readDraft({ ...draft, ...changes }, day).selection };
}

/** So many people: unless the package chosen has room for them, the cheapest that has. */
export function changePeople(draft: Draft, day: DayAvailability | undefined, people: string): Partial<Choices> {
  const { options, option } = readDraft(draft, day);
  const count = parseCount(people);
  if (!count || (option && optionFits(option, count))) return { people };
  const rentalOption = cheapestFor(options, count)?._id ?? null;
  return changeRental(draft, day, { people, rentalOption, extraHours: 0 });
}

/** What a tap on a slot does: changes the draft, opens something, or says why it can't be. */
type Tap =
  | { changes: Partial<Choices> }
  | { eventId: string }
  | { mine: Slot }
  | { refused: 'noOption' | 'tooMany' }
  | { refused: 'notFits'; hours: number };

export function tapSlot(draft: Draft, day: DayAvailability | undefined, slot: Slot, forEvent: boolean): Tap | null {
  const { isRental, option, run, slotMinutes, slots, selection, takesSeveral, mostSlots } = readDraft(draft, day);
  const { space } = draft;
  const state = stateOf(slot);
  if (slot.mine) return slot.myIsEvent && slot.reservationId ? { eventId: slot.reservationId } : { mine: slot };
  if (state === 'FULL') return null;
  if (state === 'EVENT') return slot.eventId ? { eventId: slot.eventId } : null;
  if (isRental) {
    if (!option) return { refused: 'noOption' };
    if (option.fullDay || state === 'PARTIAL') return null;
    const found = runFrom(slot, slots, run);
    return found ? { changes: { selection: found } } : { refused: 'notFits', hours: (run * slotMinutes) / 60 };
  }
  if (state === 'PARTIAL') return { changes: { selection: { first: slot }, exclusive: false, isOpenEvent: false } };

  const isFresh = !takesSeveral || stateOf(selection?.first) === 'PARTIAL';
  const next = isFresh ? { first: slot } : extend(selection, slot, slots, mostSlots);
  if (next === 'tooMany') return { refused: 'tooMany' };
  return { changes: { ...withoutShared(draft, space, forEvent), selection: next } };
}
