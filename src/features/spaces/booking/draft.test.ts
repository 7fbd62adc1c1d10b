/*
 * Tests the rules of a draft without a screen: which taps are accepted, what remains chosen when
 * the day changes, how packages set price and length, and what is refused or sent. Days are
 * written as strings of letters, one for each hour, and slots are named by their index. Most tests
 * change a draft, read it again against a day with `readDraft`, and compare only the parts they
 * are about. The later tables carry on from there through `check` and `bookingOf`.
 */
import type { DayAvailability, Slot } from '@/api/reservations';
import type { RentalOption, Space } from '@/api/spaces';
import { bookingOf, check } from './booking';
import { changePeople, changeRental, noChoices, readDraft, tapSlot, toOtherDay, toSpace, type Draft } from './draft';
import { parseCount } from './numbers';
import { priceOf, rentalAmounts } from './rentals';

/**
 * Index 0 is 08:00 UTC, so `hour(3)` is 11:00 and also the end of the slot with index 2.
 */
const hour = (at: number) => `2027-03-01T${String(at + 8).padStart(2, '0')}:00:00.000Z`;
/**
 * The shared slot has 8 - 5 = 3 places left, a number that the refusals at the end count on. `M`
 * and `C` are both the person's own; `myIsEvent` makes the second a class, which opens as an event
 * and not as a booking.
 */
const STATES: Record<string, Partial<Slot>> = {
  F: { state: 'FREE' },
  P: { state: 'PARTIAL', capacity: 8, spotsUsed: 5 },
  X: { state: 'FULL', available: false },
  E: { state: 'EVENT', available: false, eventId: 'class' },
  M: { state: 'FULL', available: false, mine: true, reservationId: 'own' },
  C: { state: 'EVENT', available: false, mine: true, reservationId: 'own class', myIsEvent: true },
};
/** "FFX" is a day of three hours, of which the third is taken. */
const dayOf = (letters: string): DayAvailability => ({
  slots: [...letters].map((letter, at) => ({ startTime: hour(at), endTime: hour(at + 1), ...STATES[letter] })),
  day: { open: hour(0), close: hour(letters.length) },
});

/**
 * With the deposit they come to 50, 40 and 200. The cheapest therefore isn't the smallest, which
 * lets the tests tell a choice by price from one by size.
 */
const PACKAGES: RentalOption[] = [
  {
    _id: 'small',
    name: 'Small',
    maxPeople: 10,
    durationMinutes: 120,
    price: 50,
    extraHoursPrice: 30,
    maxExtraHours: 2,
  },
  { _id: 'cheap', name: 'Cheap', maxPeople: 20, durationMinutes: 180, price: 30, deposit: 10 },
  { _id: 'day', name: 'Day', maxPeople: 90, fullDay: true, price: 200 },
];
const space = (more: Partial<Space> = {}): Space => ({ _id: 'space', name: 'Area', isActive: true, ...more });
/**
 * Up to three slots in a row unless a test replaces the area: `more` is spread last and replaces
 * whole fields.
 */
const draft = (more: Partial<Draft> = {}): Draft => ({
  ...noChoices(false),
  space: space({ allowMultiSlot: true, maxSlotsPerReservation: 3 }),
  date: '2027-03-01',
  ...more,
});

/** Taps one slot after the other. Gives which are then shown as chosen, or why the last tap was refused. */
function tap(start: Draft, letters: string, taps: number[], forEvent = false) {
  const day = dayOf(letters);
  let now = start;
  // Each tap works on the draft that the previous one left. Any result without `changes`, be it a
  // refusal or something to open, ends the run at once; no result at all leaves the draft as it
  // was.
  for (const at of taps) {
    const result = tapSlot(now, day, day.slots![at], forEvent);
    if (result && !('changes' in result)) return result;
    now = { ...now, ...result?.changes };
  }
  // Read again against the day, so the outcome is what would be shown and not merely what was
  // stored.
  const { selection } = readDraft(now, day);
  const from = selection && day.slots!.findIndex(({ startTime }) => startTime === selection.first.startTime);
  const to = selection?.last && day.slots!.findIndex(({ startTime }) => startTime === selection.last!.startTime);
  // A single slot gives the same index twice. `??` matters here, as 0 is a valid index.
  return { chosen: selection ? [from, to ?? from] : null, exclusive: now.exclusive, isOpenEvent: now.isOpenEvent };
}

// The columns are the name, the day, the indexes tapped, and the part of the outcome that counts.
// Tapping 0 and 3 would take four slots where three are allowed. Tapping 0 and 2 across a taken
// slot can't make a run, so the choice starts anew at 2.
test.each<[string, string, number[], object | null]>([
  ['one slot', 'FFFF', [1], { chosen: [1, 1] }],
  ['up to a later one', 'FFFF', [0, 2], { chosen: [0, 2] }],
  ['more than are allowed', 'FFFF', [0, 3], { refused: 'tooMany' }],
  ['the first one again', 'FFFF', [0, 2, 0], { chosen: null }],
  ['an earlier one', 'FFFF', [2, 1], { chosen: [1, 1] }],
  ['across a taken one', 'FXFF', [0, 2], { chosen: [2, 2] }],
  ['a taken one', 'FX', [0, 1], { chosen: [0, 0] }],
  ['a shared one', 'FPF', [0, 1], { chosen: [1, 1], exclusive: false }],
  ['a free one after a shared one', 'PFF', [0, 1], { chosen: [1, 1], exclusive: true }],
  ['somebody’s class', 'FE', [1], { eventId: 'class' }],
  ['the own class', 'FC', [1], { eventId: 'own class' }],
  ['the own booking', 'FM', [1], { mine: { reservationId: 'own' } }],
])('tapping %s', (_, letters, taps, result) => {
  expect(tap(draft(), letters, taps)).toMatchObject(result!);
});

test('joining a shared slot turns off the class that was begun, until another slot, day or area is chosen', () => {
  const forClass = draft({ ...noChoices(true), space: space() });
  // The area is free of packages and limits, so only the shared slot can have turned the class
  // off.
  expect(tap(forClass, 'PF', [0], true)).toMatchObject({ isOpenEvent: false, exclusive: false });
  // The second tap lands on a free slot, and the class that was begun is back.
  expect(tap(forClass, 'PF', [0, 1], true)).toMatchObject({ isOpenEvent: true, exclusive: false });

  // Put together by hand as the state after joining. The last argument below says that the person
  // came to hold a class, which the draft itself no longer shows.
  const joined = { ...forClass, isOpenEvent: false, selection: { first: dayOf('P').slots![0] } };
  expect(toOtherDay(joined, true)).toMatchObject({ isOpenEvent: true, exclusive: false, selection: null });
  // The new area allows no classes, so the intention yields and the booking is exclusive again.
  expect(toSpace(joined, space({ allowEvents: false }), true)).toMatchObject({ isOpenEvent: false, exclusive: true });
});

test('what somebody else was quicker to take is no longer chosen', () => {
  const chosen = draft({ selection: { first: dayOf('FF').slots![0], last: dayOf('FF').slots![1] } });
  // The day is unchanged here, which shows that the selection below goes because of the other
  // slots and not by being read again.
  expect(readDraft(chosen, dayOf('FF')).selection).toMatchObject({ last: { startTime: hour(1) } });
  expect(readDraft(chosen, dayOf('FX')).selection).toBeNull();
  // A first slot that has become shared ends the run as well, although it could still be joined on
  // its own.
  expect(readDraft(chosen, dayOf('PF')).selection).toBeNull();
  // Both ends stay free and only the middle is taken: the whole run has to be looked at, not just
  // its first and last slot.
  const three = draft({ selection: { first: dayOf('FFF').slots![0], last: dayOf('FFF').slots![2] } });
  expect(readDraft(three, dayOf('FXF')).selection).toBeNull();
  // The switches that joining a shared slot had changed are put back, though that slot is gone.
  const joined = draft({ selection: { first: dayOf('P').slots![0] }, exclusive: false });
  // The first slot is now taken by others. Tapping the free one next to it must still set
  // `exclusive` back to true.
  expect(tap(joined, 'XF', [1])).toMatchObject({ chosen: [1, 1], exclusive: true });
});

describe('packages', () => {
  const hall = draft({ space: space({ rentalOptions: PACKAGES }) });
  // Applies changes the way a screen would, on top of the draft and without altering it.
  const after = (from: Draft, changes: object): Draft => ({ ...from, ...changes });

  test('cost their rent, one charge for any extra hours, and the deposit', () => {
    const option = { name: '', price: 100, deposit: 50, extraHoursPrice: 30 };
    // Rent and deposit make 150. One extra hour adds 30, and a second adds nothing more, as the
    // charge is made once.
    expect([0, 1, 2].map((hours) => rentalAmounts(option, hours).total)).toEqual([150, 180, 180]);
    // The lowest of the totals 50, 40 and 200, with the deposit included: 30 + 10.
    expect(priceOf(hall.space!)).toEqual({ amount: 40, isFrom: true });
  });

  test('the cheapest with room for everybody is chosen, and stays while it has', () => {
    const choose = (from: Draft, people: string) => after(from, changePeople(from, dayOf('FFFFF'), people));
    const three = choose(hall, '3');
    // Both `small` and `cheap` have room for three; 40 is less than 50.
    expect(three.rentalOption).toBe('cheap');
    // Nine still fit into `small`, so it stays although `cheap` would cost less. At 21 the limit
    // of 20 is passed and only `day` is left, and 91 is more than any of them holds.
    expect(choose(after(three, { rentalOption: 'small' }), '9').rentalOption).toBe('small');
    expect(choose(three, '21').rentalOption).toBe('day');
    expect(choose(three, '91').rentalOption).toBeNull();
  });

  test('take as many free slots in a row as they last, or the whole day', () => {
    const small = after(hall, { people: '5', rentalOption: 'small' });
    // Neither people nor a package have been chosen yet, so the tap has no length to go by.
    expect(tap(hall, 'FFFF', [0])).toEqual({ refused: 'noOption' });
    // 120 minutes are two slots of an hour, so one tap on 1 takes 1 and 2.
    expect(tap(small, 'FFFF', [1])).toMatchObject({ chosen: [1, 2] });
    // Two hours and one extra make three, but the third slot from the start is taken. The refusal
    // carries the hours needed.
    expect(tap(after(small, { extraHours: 1 }), 'FFXF', [0])).toEqual({ refused: 'notFits', hours: 3 });

    const day = dayOf('FFFF');
    // Only the first slot is stored; the last follows from the package each time the draft is
    // read.
    const two = after(small, { selection: { first: day.slots![2] } });
    expect(readDraft(two, day).selection).toMatchObject({ last: { startTime: hour(3) } });
    // Three hours from index 2 would need a slot with index 4, which a day of four hours doesn't
    // have.
    expect(changeRental(two, day, { extraHours: 1 }).selection).toBeNull();
    // Changing to the whole day moves the start from index 2 to 0 without another tap.
    const wholeDay = after(two, changeRental(two, day, { rentalOption: 'day' }));
    expect(readDraft(wholeDay, day).selection).toMatchObject({ first: day.slots![0], last: day.slots![3] });
    expect(readDraft(wholeDay, dayOf('FFXF')).selection).toBeNull();
    // The first slot is missing while the day still opens at `hour(0)`. What remains is free
    // throughout, but it isn't the whole day.
    expect(readDraft(wholeDay, { ...day, slots: day.slots!.slice(1) }).selection).toBeNull();
  });

  test('the administration books for itself without one, and as many hours as it needs', () => {
    const day = dayOf('FFFFF');
    // A package is still set in the draft, and it would last three hours. The booking for the
    // administration has to ignore it and reach all five.
    const forItself = after(hall, { people: '5', rentalOption: 'cheap', forAdministration: true });
    expect(tap(forItself, 'FFFFF', [0, 4])).toMatchObject({ chosen: [0, 4] });
    const evening = after(forItself, { selection: { first: day.slots![0], last: day.slots![4] } });
    const reading = readDraft(evening, day);
    expect(reading).toMatchObject({ isRental: false, cost: 0 });
    // Without a user this works because a booking for the administration doesn't look at one.
    const booking = bookingOf(evening, reading, { isAdmin: true, user: null });
    expect(booking).toMatchObject({ forAdministration: true, endTime: hour(5) });
    expect(booking.rentalOptionId).toBeUndefined();

    // In a booking for a unit, the area's limit of slots holds.
    const forUnit = draft({ selection: evening.selection });
    // Five slots where three are allowed: the run is dropped and only its first slot remains.
    expect(readDraft(forUnit, day).selection).toEqual({ first: day.slots![0] });
  });
});

// The columns are the name, the area, the day, further choices, and what must be sent. In the
// class within a package, the 10 places come from the package and not from the area's 80. The
// package with an extra hour ends at `hour(3)`: two hours and one more.
test.each<[string, Partial<Space>, string, Partial<Draft>, Record<string, unknown>]>([
  ['free slot', { capacity: 8 }, 'F', {}, { exclusive: true }],
  ['free slot, to be shared', { capacity: 8 }, 'F', { exclusive: false, spots: '2' }, { exclusive: false, spots: 2 }],
  ['shared slot', { capacity: 8 }, 'P', { exclusive: false, spots: '3' }, { exclusive: false, spots: 3 }],
  ['class', {}, 'F', { isOpenEvent: true, exclusive: false }, { exclusive: false, isOpenEvent: true }],
  [
    'class in a package, with its places',
    { capacity: 80, rentalOptions: PACKAGES },
    'FF',
    { isOpenEvent: true, people: '5', rentalOption: 'small', proof: [{ uri: 'a.pdf', name: 'a.pdf', type: '' }] },
    { event: { maxCapacity: 10 } },
  ],
  [
    'package with an hour more than it lasts',
    { capacity: 80, rentalOptions: PACKAGES },
    'FFF',
    { people: '5', rentalOption: 'small', extraHours: 1, proof: [{ uri: 'a.pdf', name: 'a.pdf', type: '' }] },
    { rentalOptionId: 'small', extraHours: 1, endTime: hour(3) },
  ],
  [
    'area that nobody shares, after a class was given up',
    { allowPartial: false },
    'F',
    { exclusive: false },
    { exclusive: true },
  ],
])('sends a %s', (_, area, letters, choices, sent) => {
  const day = dayOf(letters);
  // Only the first slot is given, so a package has to find its end by itself. The description is
  // there for the classes, which `check` refuses without one.
  const one = draft({ space: space(area), selection: { first: day.slots![0] }, description: 'Yoga', ...choices });
  const reading = readDraft(one, day);
  const booker = { isAdmin: false, user: null };
  // The translator returns its key, so any error would show up by name in the list.
  expect(Object.values(check(one, reading, booker, (key) => key)).filter(Boolean)).toEqual([]);
  const booking = bookingOf(one, reading, booker);
  expect(booking).toMatchObject(sent);
  // `toMatchObject` passes over fields that the expectation doesn't name. This catches a number of
  // spots that is sent although it wasn't asked for.
  expect(booking.spots).toBe(sent.spots);
});

// In a run, the slot with the least room decides: free, shared, free leaves 3 places, so four
// people are too many. The package for 10 people refuses a class of 11, though the area holds 80.
test.each<[string, Partial<Draft>, string, object]>([
  ['9 people where 8 fit', { exclusive: false, spots: '9' }, 'F', { spots: 'spotsMax 8' }],
  ['4 people where 3 places are left', { exclusive: false, spots: '4' }, 'P', { spots: 'spotsMax 3' }],
  [
    'the same within a run',
    {
      space: space({ capacity: 8, allowMultiSlot: true }),
      exclusive: false,
      spots: '4',
      selection: { first: dayOf('FPF').slots![0], last: dayOf('FPF').slots![2] },
    },
    'FPF',
    { spots: 'spotsMax 3' },
  ],
  ['a class without a name', { isOpenEvent: true }, 'F', { description: 'descRequired' }],
  ['a fee of nothing', { isOpenEvent: true, costType: 'GLOBAL', cost: 0 }, 'F', { cost: 'costRequired' }],
  ['a class larger than its area', { isOpenEvent: true, maxCapacity: '9' }, 'F', { maxCapacity: 'spotsMax 8' }],
  [
    'a class larger than its package',
    {
      space: space({ capacity: 80, rentalOptions: PACKAGES }),
      people: '5',
      rentalOption: 'small',
      isOpenEvent: true,
      maxCapacity: '11',
    },
    'FF',
    { maxCapacity: 'spotsMax 10' },
  ],
  ['more people needed than fit', { isOpenEvent: true, minCapacity: '30' }, 'F', { minCapacity: 'minOverMax' }],
  [
    'nothing said of the own unit',
    { isOpenEvent: true, ownUnitParticipants: '' },
    'F',
    { ownUnitParticipants: 'numberInvalid' },
  ],
])('refuses %s', (_, choices, letters, errors) => {
  const day = dayOf(letters);
  // The choices come last, so a case can bring its own area and selection in place of these.
  const one = draft({ space: space({ capacity: 8 }), selection: { first: day.slots![0] }, ...choices });
  // Shortens a message to the last part of its key and its number: `create.validation.spotsMax`
  // with 8 becomes "spotsMax 8". Without a number, the trim removes the space left at the end.
  const say = (key: string, { n = '' }: { n?: unknown } = {}) => `${key.split('.').at(-1)} ${n}`.trim();
  expect(check(one, readDraft(one, day), { isAdmin: false, user: null }, say)).toMatchObject(errors);
});

test('typed counts', () => {
  // Null and NaN have to stay apart: an empty field may mean that nothing was said, while 1.5 or a
  // letter is a mistake to report.
  expect(['', ' 12 ', '1.5', 'x'].map(parseCount)).toEqual([null, 12, NaN, NaN]);
});
