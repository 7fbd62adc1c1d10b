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

/** Everything that is set in the booking form besides the area and the day. */
export interface Choices extends EventDraft {
  forAdministration: boolean;
  unit: Unit | null;
  assignee: UnitMember | null;
  people: string;
  rentalOption: string | null;
  extraHours: number;
  selection: Selection | null;
  /** Null until the person chooses: until then their last booking's choice counts. */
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
  forAdministration: false,
  unit: null,
  assignee: null,
  people: '',
  rentalOption: null,
  extraHours: 0,
  selection: null,
  climate: null,
  exclusive: !forEvent,
  spots: '1',
  isOpenEvent: forEvent,
  proof: [],
  description: '',
  instructor: '',
  costType: 'NONE',
  cost: null,
  maxCapacity: '',
  minCapacity: '',
  registrationCutoffHours: '',
  ownUnitParticipants: '1',
  registrantsPublic: false,
  cover: { kind: 'area' },
  style: 'classic',
  scriptTitle: '',
  notes: '',
});

/** What a draft amounts to with the day's slots as they are now. The page shows it and `bookingOf` sends it. */
export function readDraft(draft: Draft, day?: DayAvailability) {
  const { space, forAdministration, extraHours } = draft;
  const options = forAdministration ? [] : activeOptions(space);
  const isRental = options.length > 0;
  const option = options.find(({ _id }) => _id === draft.rentalOption);
  const slotMinutes = space?.slotDurationMinutes || 60;
  const run = option ? rentalSlots(option, extraHours, slotMinutes) : 0;
  const amounts = option && rentalAmounts(option, extraHours);
  const baseCost = Number(space?.cost) || 0;
  // The administration's own bookings aren't bound by the area's limit of slots.
  const takesSeveral = !isRental && (forAdministration || !!space?.allowMultiSlot);
  const mostSlots = (!forAdministration && space?.maxSlotsPerReservation) || undefined;

  const all = Array.isArray(day?.slots) ? day.slots : [];
  const slots = usableSlots(day);
  const chosen = (): Selection | null => {
    if (option?.fullDay) return fullDayRun(slots, day?.day);
    const current = draft.selection && stillThere(draft.selection, all, slots);
    if (!current || (isRental && !option)) return null;
    if (option) return runFrom(current.first, slots, run);
    const isTooLong = !!mostSlots && chosenSlots(current, slots).length > mostSlots;
    return takesSeveral && !isTooLong ? current : { first: current.first };
  };
  const selection = space && chosen();
  const isPartial = stateOf(selection?.first) === 'PARTIAL';
  const isOpenEvent = draft.isOpenEvent && !isPartial;
  // Where an area can't be shared, the form has no switch for it, and `draft.exclusive` may be off from before.
  const isExclusive = !isOpenEvent && !isPartial && (isRental || draft.exclusive || space?.allowPartial === false);
  const capacity = isPartial ? selection?.first.capacity : space?.capacity;
  // Among several slots there may be one that others share.
  const taken = chosenSlots(selection, slots).map((slot) => (stateOf(slot) === 'PARTIAL' && slot.spotsUsed) || 0);

  return {
    options,
    isRental,
    option,
    slotMinutes,
    run,
    amounts,
    baseCost,
    slots,
    selection,
    isPartial,
    isOpenEvent,
    isExclusive,
    takesSeveral,
    mostSlots,
    /** How many people a class may have. */
    places: option?.maxPeople || space?.capacity || undefined,
    cost: isRental ? (amounts?.total ?? 0) : baseCost,
    needsApproval: space?.requiresApproval === true,
    asksSpots: !!selection && !isExclusive && !isOpenEvent,
    spotsMax: capacity ? Math.max(0, capacity - Math.max(0, ...taken)) : undefined,
    /** On a shared slot, whoever booked it first chooses the air conditioning. */
    climate:
      selection && day?.climate && !isPartial
        ? (draft.climate ?? (day.climate.lastChoice || DEFAULT_CLIMATE))
        : undefined,
  };
}
export type Reading = ReturnType<typeof readDraft>;

/** Joining a shared slot changed two switches of the form: leaving it puts them back. */
function withoutShared({ selection }: Draft, space: Space | null, forEvent: boolean): Partial<Choices> {
  if (stateOf(selection?.first) !== 'PARTIAL') return {};
  const isOpenEvent = forEvent && space?.allowEvents !== false;
  return { isOpenEvent, exclusive: !isOpenEvent };
}

/** The changes that come with another area: what was chosen for the former one is reset. */
export function toSpace(draft: Draft, space: Space, forEvent: boolean): Partial<Choices> {
  const { isOpenEvent, exclusive } = { ...draft, ...withoutShared(draft, space, forEvent) };
  const isRefused = isOpenEvent && space.allowEvents === false;
  return {
    isOpenEvent: isOpenEvent && !isRefused,
    exclusive: exclusive || isRefused,
    selection: null,
    climate: null,
    proof: [],
    people: '',
    rentalOption: null,
    extraHours: 0,
  };
}

export const toOtherDay = (draft: Draft, forEvent: boolean): Partial<Choices> => ({
  ...withoutShared(draft, draft.space, forEvent),
  selection: null,
  climate: null,
});

/** Changes the package or its hours, and with them the slots that it takes: none where they aren't all free. */
export function changeRental(
  draft: Draft,
  day: DayAvailability | undefined,
  changes: Partial<Choices>,
): Partial<Choices> {
  return { ...changes, selection: readDraft({ ...draft, ...changes }, day).selection };
}

/** Changes how many people come. If the chosen package is too small for them, the cheapest that isn't replaces it. */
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
