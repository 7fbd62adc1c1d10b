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

/** The slots that a booking can be made of, as the server lists them: by time. */
export const usableSlots = (day?: DayAvailability): Slot[] =>
  Array.isArray(day?.slots) ? day.slots.filter(({ available }) => available !== false) : [];

const isJoined = (slots: Slot[], from: number, to: number) =>
  from >= 0 &&
  from <= to &&
  slots.slice(from, to).every(({ endTime }, at) => isSameTime(endTime, slots[from + at + 1].startTime));

/** `count` free slots in a row from index `from` on; null where they aren't all free. */
function freeRun(slots: Slot[], from: number, count: number): Selection | null {
  const to = from + count - 1;
  if (from < 0 || count < 1 || to >= slots.length) return null;
  const isFree = slots.slice(from, to + 1).every((slot) => !slot.mine && stateOf(slot) === 'FREE');
  return isFree && isJoined(slots, from, to) ? { first: slots[from], last: slots[to] } : null;
}

/** All slots of the day; null once somebody has booked any. */
export function fullDayRun(slots: Slot[], day?: DayAvailability['day']): Selection | null {
  if (!isSameTime(slots[0]?.startTime, day?.open)) return null;
  const run = freeRun(slots, 0, slots.length);
  return isSameTime(run?.last?.endTime, day?.close) ? run : null;
}

/** The selection in the slots as they are now; null once somebody else has booked what was chosen. */
export function stillThere({ first, last }: Selection, all: Slot[], usable: Slot[]): Selection | null {
  const now = (slot: Slot) => {
    const found = all[placeOf(slot, all)];
    return found && !found.mine && stateOf(found) === stateOf(slot) ? found : undefined;
  };
  const [start, end] = [now(first), last && now(last)];
  if (!start || !last) return start ? { first: start } : null;
  return end && isJoined(usable, placeOf(start, usable), placeOf(end, usable)) ? { first: start, last: end } : null;
}

/** All chosen slots, with those between the first and the last. */
export function chosenSlots(selection: Selection | null, slots: Slot[]): Slot[] {
  if (!selection) return [];
  const { first, last } = selection;
  const from = placeOf(first, slots);
  return last && from >= 0 ? slots.slice(from, placeOf(last, slots) + 1) : [first];
}

/** The selection after a tap on a free slot, where several may be taken; with 'tooMany' it stays as it was. */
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
