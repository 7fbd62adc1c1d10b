import type { DayAvailability, Slot } from '@/api/reservations';

/** One slot, or all from the first to the last. */
export interface Selection {
  first: Slot;
  last?: Slot;
}

export const stateOf = (slot?: Slot) => slot && (slot.state ?? 'FREE');
const isSameTime = (one?: string, other?: string) => !!one && !!other && Date.parse(one) === Date.parse(other);
const placeOf = (slot: Slot | undefined, slots: Slot[]) =>
  slots.findIndex(({ startTime }) => isSameTime(startTime, slot?.startTime));

/** Those that runs and ranges are made of, in the order of their times. */
export const usableSlots = (day?: DayAvailability): Slot[] =>
  Array.isArray(day?.slots) ? day.slots.filter(({ available }) => available !== false) : [];

const isJoined = (slots: Slot[], from: number, to: number) =>
  from >= 0 &&
  from <= to &&
  slots.slice(from, to).every(({ endTime }, at) => isSameTime(endTime, slots[from + at + 1].startTime));

/** So many free slots in a row, from the given one on. */
export function freeRun(slots: Slot[], from: number, count: number): Selection | null {
  const to = from + count - 1;
  if (from < 0 || count < 1 || to >= slots.length) return null;
  const isFree = slots.slice(from, to + 1).every((slot) => !slot.mine && stateOf(slot) === 'FREE');
  return isFree && isJoined(slots, from, to) ? { first: slots[from], last: slots[to] } : null;
}

/** All of the day, where nobody has any of it. */
export function fullDayRun(slots: Slot[], day?: DayAvailability['day']): Selection | null {
  if (!isSameTime(slots[0]?.startTime, day?.open)) return null;
  const run = freeRun(slots, 0, slots.length);
  return isSameTime(run?.last?.endTime, day?.close) ? run : null;
}

/** What is chosen, in the slots as they are now: nothing, once somebody else was quicker. */
export function stillThere({ first, last }: Selection, all: Slot[], usable: Slot[]): Selection | null {
  const now = (slot: Slot) => {
    const found = all[placeOf(slot, all)];
    return found && !found.mine && stateOf(found) === stateOf(slot) ? found : undefined;
  };
  const [start, end] = [now(first), last && now(last)];
  if (!start || !last) return start ? { first: start } : null;
  return end && isJoined(usable, placeOf(start, usable), placeOf(end, usable)) ? { first: start, last: end } : null;
}

/** All that is chosen, also what lies between the first and the last. */
export function chosenSlots(selection: Selection | null, slots: Slot[]): Slot[] {
  if (!selection) return [];
  const { first, last } = selection;
  const from = placeOf(first, slots);
  return last && from >= 0 ? slots.slice(from, placeOf(last, slots) + 1) : [first];
}

/** A tap on a free slot where several may be taken: 'tooMany' leaves what was chosen. */
export function extend(
  selection: Selection | null,
  slot: Slot,
  slots: Slot[],
  most?: number,
): Selection | null | 'tooMany' {
  if (!selection) return { first: slot };
  const [from, to] = [placeOf(selection.first, slots), placeOf(slot, slots)];
  if (isSameTime(selection.first.startTime, slot.startTime)) return null;
  if (!isJoined(slots, from, to)) return { first: slot };
  if (most && to - from + 1 > most) return 'tooMany';
  return { first: selection.first, last: slot };
}

export const runFrom = (slot: Slot, slots: Slot[], count: number) => freeRun(slots, placeOf(slot, slots), count);
