/** @jest-environment node */
import type { Slot } from '@/api/reservations';
import { startServer, type LocalServer } from '../../app';
import type { DemoPerson } from '../../demo';
import { spaceTable, type StoredSpace } from '../spaces/records';
import { reservationTable } from './records';

let server: LocalServer;
// A Monday.
beforeEach(async () => void (server = await startServer({ clock: '2027-03-01T09:10:00-05:00' })));
afterEach(() => server.close());

/**
 * Adds the area straight to the table, so each test sets just the rules it is about and the others
 * keep their defaults.
 */
const newSpace = (more: Partial<StoredSpace> = {}) =>
  server.store.table(spaceTable).add({ name: 'Taller', propertyId: server.building._id, isActive: true, ...more });
/**
 * Turns a local time at UTC-5 into the UTC form that the answers use: 20:00 on March 2 becomes
 * 01:00 on March 3. The day is the Tuesday after the clock's Monday unless another is given.
 */
const at = (time: string, day = '2027-03-02') => new Date(`${day}T${time}:00-05:00`).toISOString();
const slotsOf = async (person: DemoPerson, { _id }: StoredSpace, date = '2027-03-02') =>
  server.as(person).get(`/reservations/available-slots?spaceId=${_id}&date=${date}`);
/**
 * Books on that Tuesday only; a booking on another date has to be posted directly, as the first
 * test does.
 */
const book = (person: DemoPerson, { _id }: StoredSpace, from: string, to: string, more: object = {}) =>
  server.as(person).post('/reservations', { spaceId: _id, startTime: at(from), endTime: at(to), ...more });
const refusal = (status: number, code: string) => ({ status, data: { code } });
/**
 * Shows a slot in the server's local time, such as '20:00-21:00', which is easier to compare than
 * two dates.
 */
const timeOf = ({ startTime, endTime }: Slot) => [startTime, endTime].map(server.clock.timeOf).join('-');

test('a day is cut into whole slots, also past midnight, without those that have begun', async () => {
  const night = { isOpen: true, openTime: '20:00', closeTime: '01:30' };
  // Tuesday runs past midnight into a Wednesday that is closed, so slots after midnight can only
  // come from Tuesday. Monday is left out on purpose for the check of the default hours.
  const space = newSpace({ schedule: { tuesday: night, wednesday: { ...night, isOpen: false } } });
  const { slots, day } = await slotsOf('resident', space);
  // From 20:00 to 01:30 there are five and a half hours: five whole slots fit, and the last half
  // hour isn't offered.
  expect(slots.map(timeOf)).toEqual(['20:00-21:00', '21:00-22:00', '22:00-23:00', '23:00-00:00', '00:00-01:00']);
  // The day closes where its last slot ends, at 01:00, and not at the 01:30 of the schedule.
  expect([day.open, day.close]).toEqual([at('20:00'), at('01:00', '2027-03-03')]);
  // The hour from 00:00 to 01:00 on Wednesday belongs to Tuesday and isn't listed here.
  expect((await slotsOf('resident', space, '2027-03-03')).slots).toEqual([]);
  // A weekday that is missing: from 08:00, and it is 09:10.
  expect((await slotsOf('resident', space, '2027-03-01')).slots[0].startTime).toBe(at('10:00', '2027-03-01'));
  // After midnight it is still the day that opened, also for its limit.
  server.store.table(spaceTable).change(space, { maxReservationsPerDay: 1 });
  await server.as('resident').post('/reservations', {
    spaceId: space._id,
    startTime: at('00:00', '2027-03-03'),
    endTime: at('01:00', '2027-03-03'),
  });
  // The booking is dated Wednesday, yet it uses up the one reservation allowed for Tuesday.
  expect(await slotsOf('resident', space)).toMatchObject({ maxReached: true });
});

test('slots are shown as each person can book them, and the time around a reservation is kept free', async () => {
  // With 15 minutes kept free on each side, a reservation also takes the hourly slots right before
  // and after it.
  const space = newSpace({ capacity: 4, bufferMinutes: 15, requiresApproval: true });
  await book('neighbor', space, '08:00', '09:00');
  // Takes 3 of the 4 spots, so one is left for somebody else to share the hour.
  await book('neighbor', space, '11:00', '12:00', { exclusive: false, spots: 3 });
  await book('neighbor', space, '14:00', '15:00', { isOpenEvent: true, event: { description: 'Taller de pan' } });
  // Covers the eight slots from 08:00 to 16:00. `myIsEvent` is looked at first, so that a class of
  // one's own is told apart from an ordinary booking.
  const seenBy = async (person: DemoPerson) =>
    (await slotsOf(person, space)).slots
      .slice(0, 8)
      .map((slot: Slot) => (slot.myIsEvent ? 'my class' : slot.mine ? 'mine' : slot.state));
  // The class still waits for its approval: others only see that the time is taken.
  expect(await seenBy('resident')).toEqual(['FULL', 'FULL', 'FULL', 'PARTIAL', 'FULL', 'FULL', 'FULL', 'FULL']);
  // Those who manage the building see at 14:00 that it is a class, even before its approval.
  for (const manager of ['admin', 'board'] as const) {
    expect(await seenBy(manager)).toEqual(['FULL', 'FULL', 'FULL', 'PARTIAL', 'FULL', 'FULL', 'EVENT', 'FULL']);
  }
  // The owner of the bookings sees them as theirs, but the slots around them are as taken as for
  // anybody else.
  expect(await seenBy('neighbor')).toEqual(['mine', 'FULL', 'FULL', 'mine', 'FULL', 'FULL', 'my class', 'FULL']);

  // 3 spots are taken and 2 more would make 5, over the capacity of 4.
  await expect(book('resident', space, '11:00', '12:00', { exclusive: false, spots: 2 })).rejects.toMatchObject(
    refusal(409, 'TAKEN'),
  );
  // Without `exclusive: false` the booking asks for the whole area, which can't be had once others
  // share it.
  await expect(book('resident', space, '11:00', '12:00')).rejects.toMatchObject(refusal(409, 'SHARED'));
  await book('resident', space, '11:00', '12:00', { exclusive: false, spots: 1 });
  // Index 3 is the slot at 11:00. With 3 and 1 spots taken it is full, also for somebody who has
  // booked nothing.
  expect((await slotsOf('director', space)).slots[3]).toMatchObject({ state: 'FULL', available: false });
});

test('who has reached the limit is not offered to join others either', async () => {
  const space = newSpace({ maxReservationsPerDay: 1 });
  await book('neighbor', space, '11:00', '12:00', { exclusive: false });
  await book('resident', space, '08:00', '09:00');
  // The director has no booking that day, so for them the shared hour at 11:00 is open to join.
  expect((await slotsOf('director', space)).slots[3].state).toBe('PARTIAL');
  const { maxReached, slots } = await slotsOf('resident', space);
  // The same slot isn't PARTIAL for the resident, whose booking at 08:00 has reached the limit.
  // `maxReached` is what tells that no more can be booked.
  expect([maxReached, slots[3].state]).toEqual([true, 'FREE']);
  await expect(book('resident', space, '11:00', '12:00', { exclusive: false })).rejects.toMatchObject(
    refusal(409, 'LIMIT'),
  );
});

test('what a flat’s former owner has booked doesn’t count towards the limit of the next', async () => {
  const space = newSpace({ maxReservationsPerDay: 1 });
  await book('neighbor', space, '08:00', '09:00');
  // The booking from 08:00 to 09:00 is under way when its owner is removed: it has begun and
  // hasn't ended.
  server.clock.set(at('08:30'));
  await server.as('admin').delete(`/users/${server.people.neighbor._id}`);
  // Gives the flat A-5A to the newcomer, so that a limit counted by flat alone would find the
  // neighbor's booking.
  server.store.places.add({
    userId: server.people.newcomer._id,
    propertyId: server.building._id,
    unitId: server.units['A-5A']._id,
    role: 'OWNER',
    status: 'APPROVED',
  });
  expect(await slotsOf('newcomer', space)).toMatchObject({ maxReached: false });
  await book('newcomer', space, '10:00', '11:00');
  // The newcomer's own booking at 10:00 does count, so the limit still works for the flat.
  await expect(book('newcomer', space, '12:00', '13:00')).rejects.toMatchObject(refusal(409, 'LIMIT'));
});

test('of two people who want the last slot one gets it, and whoever sends twice has one booking', async () => {
  const space = newSpace();
  // Both requests are sent without waiting for the first answer. `allSettled` keeps both outcomes,
  // where `all` would fail with the refusal.
  const tries = await Promise.allSettled([
    book('resident', space, '10:00', '11:00'),
    book('neighbor', space, '10:00', '11:00'),
  ]);
  // Sorted because either of the two may win.
  expect(tries.map(({ status }) => status).sort()).toEqual(['fulfilled', 'rejected']);
  // Sent one after the other with the same person, area and hours: the second gets the first
  // reservation back and isn't refused as TAKEN.
  const [first, again] = [
    await book('director', space, '12:00', '13:00'),
    await book('director', space, '12:00', '13:00'),
  ];
  expect(again.reservation._id).toBe(first.reservation._id);
  // One from the two who competed and one from the director.
  expect(server.store.table(reservationTable).where(({ spaceId }) => spaceId === space._id)).toHaveLength(2);
});

test('the server works out price, duration and status, whatever the client sends', async () => {
  const option = { _id: 'party', name: 'Fiesta', maxPeople: 20, durationMinutes: 180, price: 90, deposit: 50 };
  const space = newSpace({
    requiresApproval: true,
    capacity: 80,
    rentalOptions: [{ ...option, extraHoursPrice: 20, maxExtraHours: 1 }],
  });
  // `cost`, `status` and `endTime` are sent with values that the answer must not show. `more`
  // comes last and can replace any field.
  const ask = (person: DemoPerson, more: object, proof = true) => {
    const fields = {
      spaceId: space._id,
      startTime: at('10:00'),
      endTime: at('11:00'),
      cost: 1,
      status: 'ACTIVE',
      ...more,
    };
    // The proof is a file, so the fields go as a form. They all become text there, which is why
    // the event is turned into JSON before it is passed in.
    const form = new FormData();
    for (const [name, value] of Object.entries(fields)) form.append(name, String(value));
    if (proof) form.append('file', new Blob(['%PDF-1.4']), 'comprobante.pdf');
    return server.as(person).post('/reservations', form);
  };
  const chosen = { rentalOptionId: 'party', people: 12, extraHours: 1 };
  // This area has rental options, so a booking has to choose one.
  await expect(ask('resident', { people: 12 })).rejects.toMatchObject(refusal(400, 'NO_OPTION'));
  // The option allows 20 people, although the area holds 80.
  await expect(ask('resident', { ...chosen, people: 21 })).rejects.toMatchObject({ status: 400 });
  await expect(ask('resident', chosen, false)).rejects.toMatchObject(refusal(400, 'NO_PROOF'));
  // The option lasts 180 minutes and one extra hour is added, so 10:00 ends at 14:00 and not at
  // the 11:00 that was sent. The cost is 90 + 20 = 110, and with the deposit of 50 the total is
  // 160. It waits as PENDING because the area requires approval.
  expect((await ask('resident', chosen)).reservation).toMatchObject({
    status: 'PENDING',
    endTime: at('14:00'),
    exclusive: true,
    paymentProofType: 'pdf',
    cost: 110,
    extraHoursAmount: 20,
    deposit: 50,
    totalAmount: 160,
  });

  // A class may have as many people as its package, not as the area.
  const hold = (event: object) =>
    ask('resident', {
      ...chosen,
      startTime: at('16:00'),
      isOpenEvent: true,
      event: JSON.stringify({ description: 'Baile', ...event }),
    });
  await expect(hold({ maxCapacity: 21 })).rejects.toMatchObject(refusal(400, 'CAPACITY'));
  // The refused try has left 16:00 free, so the same hours can be booked now. Without a capacity
  // of its own the class gets the 20 of its package.
  const { _id, event } = (await hold({})).reservation;
  expect(event.maxCapacity).toBe(20);
  // The limit also holds when the class is changed later, not just when it is booked.
  await expect(server.as('resident').patch(`/events/${_id}`, { maxCapacity: 21 })).rejects.toMatchObject(
    refusal(400, 'CAPACITY'),
  );
});

test('people book for themselves, the administration for anybody', async () => {
  const space = newSpace({ maxReservationsPerDay: 1 });
  const unit = (name: string) => server.units[name]._id;
  const id = (person: DemoPerson) => server.people[person]._id;
  // Three ways to book in another's name: for the administration, and for a flat that isn't the
  // resident's under either field.
  for (const more of [{ forAdministration: true }, { targetUnitId: unit('A-5A') }, { unitId: unit('A-5A') }]) {
    await expect(book('resident', space, '10:00', '11:00', more)).rejects.toMatchObject({ status: 403 });
  }
  // Who administers another building sends the own unit like this.
  const own = await book('twohomes', space, '10:00', '11:00', { targetUnitId: unit('A-2D') });
  // Naming a flat isn't refused in itself: this one is the person's own, and the booking is in
  // their name.
  expect(own.reservation.userId._id).toBe(id('twohomes'));

  const forUnit = { targetUnitId: unit('A-5B') };
  // The neighbor doesn't belong to A-5B, so the booking can't be assigned to them there.
  await expect(
    book('admin', space, '12:00', '13:00', { ...forUnit, assignToUserId: id('neighbor') }),
  ).rejects.toMatchObject(refusal(400, 'NOT_A_MEMBER'));
  const { reservation } = await book('admin', space, '12:00', '13:00', forUnit);
  // With a flat but no person the booking belongs to the flat and is marked as unassigned.
  expect(reservation).toMatchObject({ unassigned: true, unitId: { _id: unit('A-5B') } });
  // The limit of one a day holds for the flat even when the administration does the booking.
  await expect(book('admin', space, '14:00', '15:00', forUnit)).rejects.toMatchObject(refusal(409, 'LIMIT'));
  // The same hours are accepted without a flat, since there is no flat whose limit could be
  // reached.
  expect(
    (await book('admin', space, '14:00', '15:00', { forAdministration: true })).reservation.unitId,
  ).toBeUndefined();
});

test('the administration blocks an area for a whole evening, and the cleaning after it keeps others away', async () => {
  const space = newSpace({ bufferMinutes: 60, maxSlotsPerReservation: 2 });
  // Tried while the area is still empty, so the refusal has nothing to do with another booking.
  await expect(book('resident', space, '16:00', '18:00')).rejects.toMatchObject(refusal(409, 'NO_SLOT'));
  // Five hours in one booking, although the area allows two slots per reservation.
  const { reservation } = await book('admin', space, '16:00', '21:00', { forAdministration: true });
  expect(reservation).toMatchObject({ startTime: at('16:00'), endTime: at('21:00') });
  // One ends just as the block begins and the other begins just as it ends. Neither overlaps it,
  // but both fall within the 60 minutes kept free on each side.
  for (const [from, to] of [
    ['15:00', '16:00'],
    ['21:00', '22:00'],
  ]) {
    await expect(book('resident', space, from, to)).rejects.toMatchObject(refusal(409, 'TAKEN'));
  }
});

// Each row has its name, the settings of the area, what the list of slots answers and the code
// that refuses a booking. In the second, bookings open one day ahead at noon: Tuesday opens on
// Monday at 12:00, and the clock says 09:10.
test.each<[string, Partial<StoredSpace>, object, string]>([
  [
    'a suspended day',
    { closings: [{ startDate: '2027-03-02', endDate: '2027-03-02' }] },
    { suspended: true },
    'SUSPENDED',
  ],
  [
    'a day that opens at noon',
    { maxAdvanceDays: 1, windowOpenTime: '12:00' },
    { outsideWindow: true, maxDate: at('12:00', '2027-03-01') },
    'TOO_EARLY',
  ],
])('nothing is offered on %s', async (_, more, answer, code) => {
  const space = newSpace(more);
  // The list and the booking are both checked: an empty list alone wouldn't stop a client that
  // posts the hours directly.
  expect(await slotsOf('resident', space)).toMatchObject({ slots: [], ...answer });
  await expect(book('resident', space, '10:00', '11:00')).rejects.toMatchObject(refusal(409, code));
});

test('who may not book is told so', async () => {
  const space = newSpace();
  // Changes the place in the store directly, so the permission is gone without any request.
  server.store.placesOf(server.people.resident._id)[0].canMakeReservations = false;
  // The slots can still be asked for, and the answer uses the same field as for a limit that is
  // reached, although this area sets none. Only the booking gives the real reason, with its own
  // code.
  expect(await slotsOf('resident', space)).toMatchObject({ maxReached: true });
  await expect(book('resident', space, '10:00', '11:00')).rejects.toMatchObject(refusal(403, 'MAY_NOT_BOOK'));
});
