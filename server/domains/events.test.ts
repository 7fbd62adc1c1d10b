/** @jest-environment node */
import type { CalendarItem } from '@/api/calendar';
import { startServer, type LocalServer } from '../app';
import type { DemoPerson } from '../demo';
import { noticeTable } from '../notices';
import { reservationTable, type StoredReservation } from './reservations';
import type { StoredEvent } from './reservations/records';
import { spaceTable } from './spaces';

let server: LocalServer;
// Before each test a server starts with its clock at 09:00 in UTC−5, which is 14:00 UTC, the bound
// that toldTo compares with. Tests move this clock and change stored records directly, so they
// need a server of their own.
beforeEach(async () => void (server = await startServer({ clock: '2027-03-01T09:00:00-05:00' })));
afterEach(() => server.close());

const as = (person: DemoPerson) => server.as(person);

/** The director's yoga, a day ahead, for ten people: two of her own come. */
function hold(event: Partial<StoredEvent> = {}, booking: Partial<StoredReservation> = {}) {
  // The area is looked up by its name in the demo data, so renaming it there makes every test that
  // calls hold fail at this line.
  const { _id, propertyId } = server.store.table(spaceTable).find(({ name }) => name === 'Sala de yoga')!;
  return server.store.table(reservationTable).add({
    spaceId: _id,
    propertyId,
    status: 'ACTIVE',
    isOpenEvent: true,
    exclusive: false,
    userId: server.people.director._id,
    unitId: server.units['A-3A']._id,
    startTime: server.clock.iso(24 * 3_600_000),
    endTime: server.clock.iso(25 * 3_600_000),
    event: {
      description: 'Yoga al amanecer',
      maxCapacity: 10,
      ownUnitParticipants: 2,
      registrants: [],
      shareCode: 'YOGA',
      ...event,
    },
    ...booking,
  });
}
/** The status with which a call is answered. */
const statusOf = (call: Promise<unknown>) =>
  call.then(
    () => 200,
    ({ status }: { status: number }) => status,
  );
/**
 * Leaves out notices dated before the test's clock began, such as any in the demo data. ISO times
 * in UTC sort as text, and a longer string that starts with the bound sorts after it, so a notice
 * from the very first moment still counts.
 */
const toldTo = (person: DemoPerson) =>
  server.store
    .table(noticeTable)
    .where(({ userId, createdAt }) => userId === server.people[person]._id && createdAt >= '2027-03-01T14:00')
    .map(({ type }) => type);

test('a household registers once, changes its number, and leaves', async () => {
  const { _id } = hold();
  const register = (person: DemoPerson, peopleCount: unknown) =>
    as(person).post(`/events/${_id}/register`, { peopleCount });

  // The director's own two count as well: 2 + 3 = 5 registered, which leaves 5 of 10.
  const first = await register('owner', 3);
  expect(first.event).toMatchObject({ isRegistered: true, myPeopleCount: 3, registeredPeople: 5, spotsLeft: 5 });
  await register('owner', 3); // its answer had got lost
  // Sending the same number again finds the registration and sets it once more. The notice goes
  // out only when a registration is created, hence one and not two.
  expect(toldTo('director')).toEqual(['EVENT_REGISTERED']);
  // The resident lives in the owner's unit, so this raises the household's 3 to 8 instead of
  // adding 8. It needs 5 more places, exactly what is left: 2 + 8 = 10.
  expect((await register('resident', 8)).event).toMatchObject({ myPeopleCount: 8, spotsLeft: 0 });

  await expect(register('neighbor', 1)).rejects.toMatchObject({ data: { message: 'El evento está completo.' } });
  // With the event full, growing from 8 to 9 is refused for room. Zero fails the check of the
  // number itself, and the director can't register for her own event.
  expect(await statusOf(register('owner', 9))).toBe(409);
  expect(await statusOf(register('owner', 0))).toBe(400);
  expect(await statusOf(register('director', 1))).toBe(409);
  expect(await statusOf(register('guard', 1))).toBe(403);

  const left = await as('owner').patch(`/events/${_id}/unregister`);
  expect(left.event).toMatchObject({ isRegistered: false, registeredPeople: 2 });
  // Leaving twice is no error: without a registration the handler skips the cut-off and removes
  // nothing.
  expect(await statusOf(as('owner').patch(`/events/${_id}/unregister`))).toBe(200);
});

test('an owner who lets another unit registers beside its tenant', async () => {
  // The tenant's registration belongs to a unit other than the one the owner is using, so it must
  // not be taken for the owner's. The total at the end is 2 + 2 + 1 = 5.
  const tenant = { userId: server.people.board._id, unitId: server.units['B-2C']._id, peopleCount: 2, since: '2027' };
  const { _id } = hold({ registrants: [tenant] });
  expect((await as('owner').get(`/events/${_id}`)).event).toMatchObject({ isRegistered: false });
  const { event } = await as('owner').post(`/events/${_id}/register`, { peopleCount: 1 });
  expect(event).toMatchObject({ myPeopleCount: 1, registeredPeople: 5 });
});

// The event begins 24 hours after the start and its cut-off is 3 hours, so one can leave until
// hour 21. Hour 22 fails on the cut-off and hour 24 on the event having begun; both answer 409.
test.each([
  ['before the cut-off', 20, 200],
  ['after it', 22, 409],
  ['once it has begun', 24, 409],
])('dropping out %s', async (_, hoursLater, status) => {
  const { _id } = hold({ registrationCutoffHours: 3 });
  // Registering has to come before the clock moves, since an event that has begun takes no
  // registrations.
  await as('owner').post(`/events/${_id}/register`, { peopleCount: 1 });
  server.clock.move(hoursLater * 3_600_000);
  expect(await statusOf(as('owner').patch(`/events/${_id}/unregister`))).toBe(status);
});

test('who comes is told to the organiser and the administration, and to all if the list is public', async () => {
  const { _id, event } = hold();
  await as('owner').post(`/events/${_id}/register`, { peopleCount: 2 });
  const roster = async (person: DemoPerson) => (await as(person).get(`/events/${_id}`)).event.registrants;
  // The organiser's own two form the first entry, though they are not among the stored
  // registrants.
  expect(await roster('director')).toMatchObject([{ isOrganizer: true, peopleCount: 2 }, { peopleCount: 2 }]);
  expect(await roster('admin')).toHaveLength(2);
  expect(await roster('owner')).toBeUndefined();
  // Changes the stored event itself, which the server reads on the next request.
  event!.registrantsPublic = true;
  expect(await roster('neighbor')).toHaveLength(2);
});

test('what is over stays in the list of who had joined it', async () => {
  const { _id } = hold();
  await as('owner').post(`/events/${_id}/register`, { peopleCount: 1 });
  // The event ends at hour 25. From then on it is listed only for those with a registration.
  server.clock.move(26 * 3_600_000);
  const isListedFor = async (person: DemoPerson) =>
    (await as(person).get('/events')).events.some((each: { _id: string }) => each._id === _id);
  expect(await Promise.all([isListedFor('owner'), isListedFor('neighbor')])).toEqual([true, false]);
});

test('until it is approved, only its organiser and the administration see it, and nobody can share it', async () => {
  const booking = hold({}, { status: 'PENDING' });
  const see = (person: DemoPerson) => as(person).get(`/events/${booking._id}`);
  const idsFor = async (person: DemoPerson) =>
    (await as(person).get('/events')).events.map((each: { _id: string }) => each._id);

  expect((await see('director')).event).toMatchObject({ canManage: true });
  expect((await see('director')).event.shareCode).toBeUndefined();
  // A hidden event answers 404, like one that doesn't exist. The board's role doesn't count as the
  // administration here.
  expect(await statusOf(see('neighbor'))).toBe(404);
  expect(await statusOf(see('board'))).toBe(404);
  expect(await statusOf(as('neighbor').get('/events/code/YOGA'))).toBe(404);
  expect(await idsFor('admin')).toContain(booking._id);
  expect(await idsFor('neighbor')).not.toContain(booking._id);
  const isPlanned = async () =>
    (await as('director').get('/calendar')).items.some(({ eventId }: CalendarItem) => eventId === booking._id);
  expect(await isPlanned()).toBe(false);

  // Sets the status directly, without the route that approves a booking, to show that visibility,
  // calendar and share code all follow from the status alone.
  booking.status = 'ACTIVE';
  expect(await isPlanned()).toBe(true);
  expect((await as('neighbor').get('/events/code/YOGA')).event).toMatchObject({ _id: booking._id });
});

test('cancelling its booking takes it away, and tells those who had registered', async () => {
  const { _id } = hold();
  await as('owner').post(`/events/${_id}/register`, { peopleCount: 2 });
  expect(await statusOf(as('neighbor').patch(`/reservations/${_id}/cancel`, {}))).toBe(403);
  expect(await statusOf(as('director').patch(`/reservations/${_id}/cancel`, {}))).toBe(200);
  expect(toldTo('owner')).toEqual(['EVENT_CANCELLED']);
  // A cancelled booking is in none of the statuses that can be seen, so even a person who had
  // registered gets 404.
  expect(await statusOf(as('owner').get(`/events/${_id}`))).toBe(404);
});

test('it is changed by its organiser and the administration, within what is registered and the area holds', async () => {
  Object.assign(
    server.store.table(spaceTable).find(({ name }) => name === 'Sala de yoga')!,
    { capacity: 12 },
  );
  const { _id, event } = hold();
  // With the organiser's two this makes 6 people, which is why a maximum of 5 is refused below.
  await as('owner').post(`/events/${_id}/register`, { peopleCount: 4 });
  const change = (person: DemoPerson, fields: object) => statusOf(as(person).patch(`/events/${_id}`, fields));

  expect(await change('neighbor', { description: 'Otra cosa' })).toBe(403);
  expect(await change('director', { description: 'Yoga suave', notes: '', minCapacity: 2 })).toBe(200);
  expect(await change('director', { maxCapacity: 5 })).toBe(409);
  // The area holds 12, so the director can't raise the limit to 20, but the administration can.
  // Once it is 20, the director may send 20 again with other changes, since that no longer raises
  // it.
  expect(await change('director', { maxCapacity: 20 })).toBe(400);
  expect(await change('admin', { maxCapacity: 20 })).toBe(200);
  expect(await change('director', { description: 'Yoga para muchos', maxCapacity: 20 })).toBe(200);
  expect(event).toMatchObject({ description: 'Yoga para muchos', maxCapacity: 20, ownUnitParticipants: 2 });
  // Not even a registered neighbor may set the organiser's own number.
  expect(await statusOf(as('owner').patch(`/events/${_id}/own-participants`, { ownUnitParticipants: 1 }))).toBe(403);
});
