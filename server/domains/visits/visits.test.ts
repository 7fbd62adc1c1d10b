/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';
import { HOUR, MINUTE } from '../../clock';
import { visitTable } from '.';

let server: LocalServer;
let guard: ReturnType<LocalServer['as']>;
let resident: ReturnType<LocalServer['as']>;
// One server serves all tests, so its visits, notifications and clock carry over from one test to
// the next. Tests therefore find their visits by id and set times relative to the current day.
beforeAll(async () => {
  server = await startServer({ clock: '2027-03-10T10:00:00-05:00' });
  [guard, resident] = [server.as('guard'), server.as('resident')];
});
afterAll(() => server.close());

const people = (...names: string[]) => names.map((name) => ({ name, document: '', phone: '', plate: '' }));
/**
 * The default date is read at each call, so it follows the moved clock.
 */
const announce = async (names: string[], expectedDate = server.clock.iso(), more = {}) =>
  (await resident.post('/visits', { visitType: 'VISIT', expectedDate, visitors: people(...names), ...more })).visit;
/**
 * Names no unit by itself: the caller passes `unitId` or `forAdministration`.
 */
const walkIn = async (more: object) =>
  (await guard.post('/visits/register-visit', { visitType: 'VISIT', visitors: people('Eva Luna'), ...more })).visit;
/**
 * Gives undefined if the visit isn't in that person's list.
 */
const inMyList = async (person: Parameters<LocalServer['as']>[0], id: string) =>
  (await server.as(person).get('/visits/my-visits')).visits.find(({ _id }: { _id: string }) => _id === id);

test('a group is checked in bit by bit, each visitor once', async () => {
  const { qrToken, _id } = await announce(['Ana', 'Luis', 'Eva'], server.clock.at(1, '09:00'), {
    note: 'Traen pastel',
  });
  expect(qrToken).not.toMatch(/^FV-/);
  expect((await guard.get(`/visits/validate/${qrToken}`)).visit).toMatchObject({
    _id,
    createdBy: { firstName: 'Camila' },
  });

  // Position 2 is given twice and must count once. The plate for position 0 must be ignored, since
  // that visitor isn't among the chosen.
  const first = { visitorIndexes: [2, 2], visitorPlates: { 2: 'AB1234', 0: 'ZZ1' }, note: 'Con maleta' };
  const { visit } = await guard.post(`/visits/checkin/${qrToken}`, first);
  expect(visit).toMatchObject({
    status: 'PENDING',
    note: 'Traen pastel\nCon maleta',
    checkedInBy: { firstName: 'Efraín' },
  });
  expect(visit.visitors[2]).toMatchObject({ arrived: true, plate: 'AB1234' });
  // `toEqual` skips undefined properties but not extra values, so this shows that neither an
  // arrival nor the plate was stored.
  expect(visit.visitors[0]).toEqual({ name: 'Ana' });

  // With the clock moved, a second registration would show up as a different arrival time in the
  // comparison below.
  server.clock.move(MINUTE);
  const again = await guard.post(`/visits/checkin/${qrToken}`, first); // since the first answer got lost
  // The whole visit is compared, so the note must not have been added twice either.
  expect(again.visit).toEqual(visit);
  // The other guard's page is older: he must not believe that he let her in.
  const second = server.as('guard2').post(`/visits/checkin/${qrToken}`, { visitorIndexes: [2], note: 'En taxi' });
  // The visit itself is still PENDING. The refusal comes from the chosen visitor, whom another
  // guard let in.
  await expect(second).rejects.toMatchObject({ status: 409, data: { message: 'Esta visita ya ingresó.' } });

  // Without positions everybody is meant, but only the two who are missing arrive.
  const last = await guard.post(`/visits/checkin/${qrToken}`, {});
  expect(last.visit.status).toBe('CHECKED_IN');
  expect(last.visit.visitors[2].arrivedAt).toBe(visit.visitors[2].arrivedAt);
  await expect(resident.delete(`/visits/${_id}`)).rejects.toMatchObject({ status: 409 });
  // The message names those who came with the last call, not the one who was in before.
  expect((await resident.get('/notifications')).notifications[0]).toMatchObject({ message: 'Ingresaron: Ana, Luis' });
});

test('a check-in sent again adds the plate forgotten before, and is no second arrival', async () => {
  const { qrToken } = await announce(['Ana']);
  // Counts the resident's notifications, to compare the number before and after the repeated call.
  const arrivals = async () => (await resident.get('/notifications?limit=100')).notifications.length;
  const checkIn = (person: 'guard' | 'guard2', body: object) =>
    server.as(person).post(`/visits/checkin/${qrToken}`, body);
  const { visit } = await checkIn('guard', { note: 'Trae maleta' });
  const before = await arrivals();
  const again = await checkIn('guard', { note: 'Trae maleta', plate: 'AB1234' });
  // A plate at the top of the body belongs to the visit, so the visitor's own fields stay the
  // same.
  expect(again.visit).toEqual({ ...visit, plate: 'AB1234' });
  expect(await arrivals()).toBe(before);
  // All are in and none of them was let in by this guard, so he is refused where the first guard
  // was answered.
  await expect(checkIn('guard2', {})).rejects.toMatchObject({ status: 409 });
});

// With three visitors, 3 is the first position out of range. A null list is not a missing one,
// which would mean everybody, and the note is one character over the limit of 500.
test.each([
  { visitorIndexes: [] },
  { visitorIndexes: null },
  { visitorIndexes: [3] },
  { visitorIndexes: ['x'] },
  { note: 'x'.repeat(501) },
])('a check-in with %j changes nothing', async (body) => {
  const { qrToken } = await announce(['Ana', 'Luis', 'Eva']);
  await expect(guard.post(`/visits/checkin/${qrToken}`, body)).rejects.toMatchObject({ status: 400 });
  // Visitors are changed in place during a check-in, so an error found too late would leave
  // `arrived` or a time here.
  expect((await guard.get(`/visits/validate/${qrToken}`)).visit.visitors).toEqual([
    { name: 'Ana' },
    { name: 'Luis' },
    { name: 'Eva' },
  ]);
});

test.each(['nothing', 'a/b?c=1&d', '00|8-100-200|X|RUIZ|ANA', 'ÑANDÚ %', '../all', 'x'.repeat(3000)])(
  'a code that is no pass answers 404: %s',
  async (code) => {
    // The encoding keeps a code with slashes or a question mark in one path segment. Otherwise it
    // would be cut into a path and a query and reach another route.
    await expect(guard.get(`/visits/validate/${encodeURIComponent(code)}`)).rejects.toMatchObject({ status: 404 });
  },
);

test('a visit may be announced for earlier today, and expires when its day ends in Panama', async () => {
  // The minute before midnight is on the previous day and more than six hours ago, so both
  // conditions for being over hold.
  await expect(announce(['Ana'], server.clock.at(-1, '23:59'))).rejects.toMatchObject({ status: 400 });
  // This is also more than six hours ago, but on the current day, and so still accepted.
  const { qrToken } = await announce(['Ana'], server.clock.at(0, '00:01'));
  const asked = await walkIn({ unitId: server.units['A-5B']._id });

  // Almost 24 hours after its time the visit is still valid, because its day hasn't ended.
  server.clock.set(server.clock.at(0, '23:59'));
  expect((await guard.get(`/visits/validate/${qrToken}`)).visit.status).toBe('PENDING');
  // It is now 00:01 of the next day, and both the day and the six hours have passed.
  server.clock.move(2 * MINUTE);
  expect((await guard.get(`/visits/validate/${qrToken}`)).visit.status).toBe('EXPIRED');
  await expect(guard.post(`/visits/checkin/${qrToken}`, {})).rejects.toMatchObject({ status: 409 });

  // Whoever is still waiting for an answer can come in once there is one.
  await resident.patch(`/visits/${asked._id}/validate`, { action: 'approve' });
  // The approval moved the expected time to the new day. With the old one, the visit would expire
  // at this check-in, since it was registered the morning before.
  server.clock.move(MINUTE);
  expect((await guard.post(`/visits/checkin/${asked.qrToken}`, {})).visit.status).toBe('CHECKED_IN');
  // The visitors are in by now, which still counts as approved, so the same answer isn't refused.
  await resident.patch(`/visits/${asked._id}/validate`, { action: 'approve' }); // again: the first answer got lost
});

test('a guest announced for late in the evening may come after midnight, and stands in both days’ logs until then', async () => {
  server.clock.set(server.clock.at(0, '12:00'));
  const late = server.clock.at(0, '23:30');
  const [ana, eva] = [await announce(['Ana'], late), await announce(['Eva'], late)];
  const early = await walkIn({ unitId: server.units['A-5B']._id });
  // Days are counted from the current one: once the clock has passed midnight, -1 is the day on
  // which the visits were announced.
  const loggedOn = async (day: number, { _id }: { _id: string }) =>
    (await guard.get(`/visits/day-log?date=${server.clock.day(day)}`)).visits.some(
      (visit: { _id: string }) => visit._id === _id,
    );
  expect(await loggedOn(0, ana)).toBe(true);

  server.clock.set(server.clock.at(1, '00:10'));
  await guard.post(`/visits/checkin/${ana.qrToken}`, {});
  // Once everybody is in, only the day of arrival counts, not the day for which the visit was
  // announced.
  expect([await loggedOn(-1, ana), await loggedOn(0, ana)]).toEqual([false, true]);
  // She is 40 minutes late and still awaited, so she is in the log of her day and in today's, but
  // not in tomorrow's.
  expect([await loggedOn(-1, eva), await loggedOn(0, eva), await loggedOn(1, eva)]).toEqual([true, true, false]);
  // Still waiting for an answer, but registered at noon: more than six hours ago and on the day
  // before, so today's log no longer has it.
  expect(await loggedOn(0, early)).toBe(false);

  // Six hours after 23:30 is 05:30, so this is the first full minute past the limit.
  server.clock.set(server.clock.at(0, '05:31'));
  expect([await loggedOn(-1, eva), await loggedOn(0, eva)]).toEqual([true, false]);
  await expect(guard.post(`/visits/checkin/${eva.qrToken}`, {})).rejects.toMatchObject({
    data: { message: 'Esta visita venció.' },
  });
});

test('a walk-in asks the unit, and one answer counts', async () => {
  const visit = await walkIn({ unitId: server.units['A-5B']._id, recipientIds: [server.people.owner._id] });
  expect(visit).toMatchObject({ status: 'AWAITING_VALIDATION', unitId: { number: '5B' } });
  await expect(guard.post(`/visits/checkin/${visit.qrToken}`, {})).rejects.toMatchObject({ status: 409 });
  const newest = async (person: 'owner' | 'resident') =>
    (await server.as(person).get('/notifications')).notifications[0].data?.visitId;
  // Only the chosen recipient is notified, although the other resident of the unit may answer as
  // well, as the next request shows.
  expect([await newest('owner'), await newest('resident')]).toEqual([visit._id, expect.not.stringMatching(visit._id)]);

  const { visits } = await resident.get('/visits/pending-validation');
  // This route doesn't sort, so the visit added last comes last.
  expect(visits.at(-1)._id).toBe(visit._id);
  expect(visits.at(-1)).not.toHaveProperty('qrToken');
  const neighbor = server.as('neighbor');
  const asked = (await neighbor.get('/visits/pending-validation')).visits.map(({ _id }: { _id: string }) => _id);
  expect(asked).not.toContain(visit._id);
  const answer = neighbor.patch(`/visits/${visit._id}/validate`, { action: 'approve' });
  await expect(answer).rejects.toMatchObject({ status: 403 });
  const reject = (rejectedReason?: string, by = resident) =>
    by.patch(`/visits/${visit._id}/validate`, { action: 'reject', rejectedReason });
  // The reason is read before the visit changes. A refused one leaves it waiting, which is why the
  // next rejection still works.
  await expect(reject('x'.repeat(501))).rejects.toMatchObject({ status: 400 });
  await reject('No lo espero');
  // The same answer from another person succeeds but changes nothing: the first reason is still
  // there further down.
  await reject(undefined, server.as('owner')); // says the same
  await expect(server.as('owner').patch(`/visits/${visit._id}/validate`, { action: 'approve' })).rejects.toMatchObject({
    status: 409,
  });
  // The guard can't overrule the unit once it has refused.
  const otherwise = guard.patch(`/visits/${visit._id}/validate-alternate`, {});
  await expect(otherwise).rejects.toMatchObject({ status: 409 });
  expect(await inMyList('owner', visit._id)).toMatchObject({ status: 'CANCELLED', rejectedReason: 'No lo espero' });
  const told = (await guard.get('/notifications')).notifications.map(({ type }: { type: string }) => type);
  // The repeated rejection must not notify the guard again. The count covers all his
  // notifications, so an earlier rejected walk-in of his would break it.
  expect(told.filter((type: string) => type === 'VISIT_REJECTED')).toHaveLength(1);
});

test('a guard can settle it by other means, and the administration needs no answer', async () => {
  // Searches for a unit without members, so the test needs the data to contain at least one.
  const empty = server.store.units.find(({ _id }) => !server.store.membersOf(_id).length)!;
  const visit = await walkIn({ unitId: empty._id });
  expect(visit).toMatchObject({ status: 'AWAITING_VALIDATION', noResidents: true });
  const settle = () => guard.patch(`/visits/${visit._id}/validate-alternate`, {});
  expect((await settle()).visit.status).toBe('PENDING');
  expect((await settle()).visit.status).toBe('PENDING'); // sent again, since the first answer got lost
  await server.as('guard2').post(`/visits/checkin/${visit.qrToken}`, {});
  // Repeating the approval after the arrival must not set the visit back to PENDING.
  expect((await settle()).visit.status).toBe('CHECKED_IN');
  expect(await walkIn({ forAdministration: true })).toMatchObject({ status: 'PENDING', forAdministration: true });
  await expect(walkIn({ unitId: 'nowhere' })).rejects.toMatchObject({ status: 404 });
});

test('the people of a unit that was not asked through the app hear of the arrival', async () => {
  // The guard approves this one, so it has no host and the arrival goes to everybody of the unit.
  const visit = await walkIn({ unitId: server.units['A-5B']._id });
  await guard.patch(`/visits/${visit._id}/validate-alternate`, {});
  await guard.post(`/visits/checkin/${visit.qrToken}`, {});
  for (const person of ['owner', 'resident'] as const) {
    expect((await server.as(person).get('/notifications')).notifications[0]).toMatchObject({
      type: 'VISIT_CHECKED_IN',
      data: { visitId: visit._id },
    });
  }
});

test('everybody may do only what is theirs', async () => {
  const { _id, qrToken } = await announce(['Ana']);
  const denied = { status: 403 };
  expect(await inMyList('owner', _id)).toBeUndefined(); // of the same unit, but not theirs
  await expect(server.as('owner').delete(`/visits/${_id}`)).rejects.toMatchObject(denied);
  await expect(resident.post(`/visits/checkin/${qrToken}`, {})).rejects.toMatchObject(denied);
  await expect(resident.get('/visits/day-log')).rejects.toMatchObject(denied);
  await expect(guard.get('/visits/all')).rejects.toMatchObject(denied);
  // The unit is checked before the body is read, so the empty body gives 403 and not 400.
  await expect(guard.post('/visits', {})).rejects.toMatchObject(denied);
  const log = (await server.as('admin').get('/visits/all?status=PENDING')).visits;
  // `toHaveProperty` throws on undefined, so the line also fails if the manager's list lacks the
  // visit.
  expect(log.find((each: { _id: string }) => each._id === _id)).not.toHaveProperty('qrToken');

  // A pass of another building is a refusal, not an unknown code.
  const [place] = server.store.placesOf(server.people.guard2._id);
  // Moves the guard to the other building in the store itself. It has to be set back below,
  // because later tests use the same server.
  place.propertyId = server.second._id;
  await expect(server.as('guard2').get(`/visits/validate/${qrToken}`)).rejects.toMatchObject(denied);
  place.propertyId = server.building._id;

  await resident.delete(`/visits/${_id}`);
  // Deleting the visit makes its pass unknown, hence 404 and no longer a refusal.
  await expect(guard.get(`/visits/validate/${qrToken}`)).rejects.toMatchObject({ status: 404 });
});

test('a car is overdue once the building’s time is over, until it leaves', async () => {
  const { qrToken, _id } = await announce(['Ana'], server.clock.at(0, '23:00'));
  // It is expected late in the evening but is in today's log from the start.
  expect((await guard.get('/visits/day-log')).visits).toContainEqual(expect.objectContaining({ _id }));
  await guard.post(`/visits/checkin/${qrToken}`, { plate: 'AB1234' });
  const overdue = async () =>
    (await guard.get('/visits/overtime')).visits.find((each: { _id: string }) => each._id === _id);
  server.clock.move(3.9 * HOUR);
  expect(await overdue()).toBeUndefined();
  // The stay is now 5.4 hours. With a limit of four, the car is 1.4 hours over, which is rounded
  // up to the 2 expected below; `hoursElapsed` counts the excess, not the stay.
  server.clock.move(1.5 * HOUR);
  expect(await overdue()).toMatchObject({ plate: 'AB1234', unit: 'Torre A · Piso 5 · 5B', hoursElapsed: 2 });
  await guard.patch(`/visits/${_id}/depart`);
  expect(await overdue()).toBeUndefined();
  // Reads the stored record directly, as the route for departures returns nothing.
  const left = () => server.store.table(visitTable).get(_id)!.departedAt;
  const at = left();
  server.clock.move(MINUTE);
  await guard.patch(`/visits/${_id}/depart`);
  // The repeated call a minute later must keep the first departure time.
  expect(left()).toBe(at);
});
