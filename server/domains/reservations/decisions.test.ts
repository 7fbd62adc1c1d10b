/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';
import type { DemoPerson } from '../../demo';
import { noticeTable } from '../../notices';
import { activityTable } from '../adminActivity/activities';
import { spaceTable } from '../spaces';
import { reservationTable, type StoredReservation } from './records';

let server: LocalServer;
// A fresh server per test keeps altered areas and added bookings from leaking into the next. The
// clock stands at 9:00, five hours behind UTC, hence the 14:00 in toldTo.
beforeEach(async () => void (server = await startServer({ clock: '2027-03-01T09:00:00-05:00' })));
afterEach(() => server.close());

const as = (person: DemoPerson) => server.as(person);
/**
 * Hands out the stored record itself, which is why Object.assign on it changes the area's rules
 * for the running test.
 */
const area = (name: string) => server.store.table(spaceTable).find((space) => space.name === name)!;
/**
 * Writes straight to the table, past the checks of the booking route, so a test can place a
 * reservation in the past or in any status. The extra fields come last and override the defaults,
 * even with undefined.
 */
const book = (person: DemoPerson, unit: string, hoursAhead: number, more: Partial<StoredReservation> = {}) => {
  const { _id, propertyId } = area('Sala de yoga');
  return server.store.table(reservationTable).add({
    spaceId: _id,
    propertyId,
    userId: server.people[person]._id,
    unitId: server.units[unit]._id,
    status: 'ACTIVE',
    startTime: server.clock.iso(hoursAhead * 3_600_000),
    endTime: server.clock.iso((hoursAhead + 1) * 3_600_000),
    ...more,
  });
};
/** The titles of the notices that somebody got during the test. */
const toldTo = (person: DemoPerson) =>
  server.store
    .table(noticeTable)
    .where(({ userId, createdAt }) => userId === server.people[person]._id && createdAt >= '2027-03-01T14:00')
    .map(({ title }) => title);

// The columns are the name, who cancels, the hours until the start, changed fields and the
// outcome. A boolean is the expected lateCancellation, a number the status of the refusal.
test.each<[string, DemoPerson, number, Partial<StoredReservation>, boolean | number]>([
  ['in time', 'resident', 25, {}, false],
  ['after the cut-off', 'resident', 23, {}, true],
  ['while it waits for approval', 'resident', 23, { status: 'PENDING' }, false],
  ['of somebody else in the household', 'owner', 25, {}, false],
  ['once it has begun', 'resident', -0.5, {}, 409],
  ['of a neighbour', 'neighbor', 25, {}, 403],
  ['by the administration, once it has begun', 'admin', -0.5, {}, false],
  ['by the administration, once it has ended', 'admin', -1, {}, 409],
  ['once it was rejected', 'resident', 25, { status: 'REJECTED' }, 409],
])('cancelling %s', async (_, person, hoursAhead, more, result) => {
  // With a cut-off of 24 hours, a start 25 hours ahead is still in time and one 23 hours ahead is
  // late.
  Object.assign(area('Sala de yoga'), { cancellationCutoffHours: 24 });
  const booking = book('resident', 'A-5B', hoursAhead, more);
  const before = booking.status;
  const cancel = () => as(person).patch(`/reservations/${booking._id}/cancel`, { reason: ' Llueve ' });
  // A refusal must also leave the reservation as it was, so the status is compared with the one
  // from before.
  if (typeof result === 'number') {
    await expect(cancel()).rejects.toMatchObject({ status: result });
    return expect(booking.status).toBe(before);
  }
  // The second call comes from a phone that never got the first answer.
  expect([await cancel(), await cancel()]).toEqual([{ lateCancellation: result }, { lateCancellation: result }]);
  // Reads the object returned when the booking was added, so this relies on changes being made in
  // place. The reason arrives without its outer spaces.
  expect(booking).toMatchObject({
    status: 'CANCELLED',
    cancelledBy: server.people[person]._id,
    cancellationReason: 'Llueve',
  });
  // One title at most, although the call was made twice: the repetition must not notify again.
  expect(toldTo('admin')).toEqual(result ? ['Cancelación fuera de plazo'] : []);
  // The booker hears of it only when somebody else cancels, here the owner or the administration.
  expect(toldTo('resident')).toEqual(person === 'resident' ? [] : ['Reserva cancelada']);
});

test('a request is decided once, by the administration, and its booker is told', async () => {
  // Ten hours lie between these one-hour requests, so they never overlap and each can be decided
  // by itself.
  const [first, second, third] = [30, 40, 50].map((hours) => book('resident', 'A-5B', hours, { status: 'PENDING' }));
  const approve = (person: DemoPerson, { _id }: StoredReservation) => as(person).patch(`/reservations/${_id}/approve`);
  const reject = ({ _id }: StoredReservation, reason?: string) =>
    as('admin').patch(`/reservations/${_id}/reject`, { reason });

  // The refusal has to leave the request pending, or the approval that follows would prove
  // nothing.
  await expect(approve('resident', first)).rejects.toMatchObject({ status: 403 });
  await approve('admin', first);
  // Approving again succeeds silently; the list at the end of the test shows that it sent no
  // second notice.
  await approve('admin', first);
  await expect(reject(first)).rejects.toThrow('Esta reserva ya fue aprobada.');
  expect(server.store.table(activityTable).all().at(-1)).toMatchObject({
    type: 'RESERVATION_APPROVED',
    meta: { space: 'Sala de yoga', unit: 'Torre A · Piso 5 · 5B' },
  });

  // The reason is read back through the booker's own view, which shows that it is stored and
  // visible to them.
  await reject(second, 'Falta el depósito');
  await expect(approve('admin', second)).rejects.toMatchObject({ status: 409 });
  const { reservation } = await as('resident').get(`/reservations/${second._id}`);
  expect(reservation).toMatchObject({ status: 'REJECTED', rejectionReason: 'Falta el depósito' });

  await as('resident').patch(`/reservations/${third._id}/cancel`, {});
  await expect(approve('admin', third)).rejects.toThrow('Quien reservó ya retiró esta solicitud.');
  // Just two titles: the third request was withdrawn by the booker, who gets no notice of their
  // own act.
  expect(toldTo('resident')).toEqual(['Reserva aprobada', 'Reserva rechazada']);
});

test('the administration hands its booking to a member of a unit, and to nobody else', async () => {
  const booking = book('admin', 'A-5B', 30, { unitId: undefined, forAdministration: true });
  const assign = (person: DemoPerson, unit?: string) =>
    as('admin').patch(`/reservations/${booking._id}/assign`, {
      assignToUserId: server.people[person]._id,
      targetUnitId: unit && server.units[unit]._id,
    });
  // Fails on membership, before anything is written, so the booking is still free for the next
  // call.
  await expect(assign('neighbor', 'A-5B')).rejects.toMatchObject({ status: 400 });
  await assign('resident', 'A-5B');
  // The same person again is accepted without a second notice, which the next expectation counts.
  await assign('resident', 'A-5B');
  expect(toldTo('resident')).toEqual(['Tienes una reserva nueva']);
  expect((await as('resident').get('/reservations/my-reservations')).reservations).toContainEqual(
    expect.objectContaining({ _id: booking._id, forAdministration: false }),
  );
  // The booking has its person by now, so the attempt ends in a 409 before membership is looked
  // at.
  await expect(assign('neighbor', 'A-5A')).rejects.toMatchObject({ status: 409 });
});

test('a shared slot holds no more people than fit, and whoever opened it chooses the air', async () => {
  Object.assign(area('Sala de yoga'), { capacity: 8 });
  // The early createdAt makes this the first booking of the slot, and with it the one that chooses
  // the air.
  const opener = book('neighbor', 'A-5A', 30, { exclusive: false, spots: 5, climate: 'OFF', createdAt: '2027-02-01' });
  const joiner = book('resident', 'A-5B', 30, { exclusive: false, spots: 1 });
  // Its 8 spots would fill the area alone, so the numbers below hold only if cancelled bookings
  // are left out.
  book('director', 'A-3A', 30, { exclusive: false, spots: 8, status: 'CANCELLED' });
  const path = `/reservations/${joiner._id}`;

  // The opener's 5 of 8 leave 3, and the joiner's present spot does not count against the new
  // number. So 4 is refused, while 3 fills the slot exactly.
  await expect(as('resident').patch(`${path}/participants`, { spots: 4 })).rejects.toMatchObject({ status: 409 });
  await as('resident').patch(`${path}/participants`, { spots: 3 });
  const seen = await as('resident').get(path);
  expect(seen).toMatchObject({ slotSpotsUsed: 8, slotCapacity: 8, climateLocked: true, climateChoice: 'OFF' });
  // Someone who merely joined sees the totals, but not who else is there.
  expect(seen).not.toHaveProperty('coParticipants');
  expect(await as('neighbor').get(`/reservations/${opener._id}`)).toMatchObject({
    climateLocked: false,
    coParticipants: [{ unit: 'Torre A · Piso 5 · 5B', spots: 3 }],
  });

  await expect(as('resident').patch(`${path}/climate`, { climate: 'COLD' })).rejects.toMatchObject({ status: 409 });
  // The opener's change shows up in the joiner's view, although nothing is written to the joiner's
  // booking.
  await as('neighbor').patch(`/reservations/${opener._id}/climate`, { climate: 'VERY_COLD' });
  expect(await as('resident').get(path)).toMatchObject({ climateChoice: 'VERY_COLD' });

  // Whoever gives up the slot leaves it to the next.
  await as('neighbor').patch(`/reservations/${opener._id}/cancel`);
  expect(await as('neighbor').get(`/reservations/${opener._id}`)).not.toHaveProperty('coParticipants');
  // The opener's 5 spots are gone, leaving 3. The joiner now comes first, so the air unlocks and
  // the list of others appears, empty.
  expect(await as('resident').get(path)).toMatchObject({ slotSpotsUsed: 3, climateLocked: false, coParticipants: [] });
});

test('requests are listed for those who decide on them, and guards see what is due', async () => {
  // Turns a refusal into its status code, so that lists and refusals can stand side by side in one
  // row.
  const ask = (person: DemoPerson, status: string) =>
    as(person)
      .get(`/reservations/all?status=${status}`)
      .then(
        ({ reservations }) => reservations.length > 0,
        ({ status }) => status,
      );
  // The values follow the order of the queries below. The guard's 403 in the middle shows that one
  // forbidden status refuses the whole list, even beside an allowed one.
  for (const [person, ...found] of [
    ['admin', true, true, true],
    ['board', true, true, 403],
    ['guard', true, 403, 403],
    ['resident', 403, 403, 403],
  ] as const) {
    const answers = ['ACTIVE', 'ACTIVE,CANCELLED', 'PENDING'].map((status) => ask(person, status));
    expect([person, ...(await Promise.all(answers))]).toEqual([person, ...found]);
  }
  // Without a status in the query, the guard gets a shorter list instead of a refusal.
  const { reservations } = await as('guard').get('/reservations/all');
  expect(new Set(reservations.map(({ status }: StoredReservation) => status))).toEqual(new Set(['ACTIVE']));
});

test('a reservation without a person belongs to everybody of its unit', async () => {
  const { _id } = book('admin', 'A-5B', 30, { userId: undefined, unassigned: true });
  const isListed = async (person: DemoPerson) =>
    (await as(person).get('/reservations/my-reservations')).reservations.some(
      (each: StoredReservation) => each._id === _id,
    );
  const listed = () => Promise.all((['resident', 'owner', 'neighbor', 'admin'] as const).map(isListed));
  // In the order resident, owner, neighbor, admin: the two of the household see it, and having the
  // role of administrator does not put it among one's own.
  expect(await listed()).toEqual([true, true, false, false]);
  await as('admin').patch(`/reservations/${_id}/assign`, { assignToUserId: server.people.owner._id });
  // Once a person is chosen, the rest of the household loses it from their own list.
  expect(await listed()).toEqual([false, true, false, false]);
});

test('amounts and proofs are for the household and the administration, the guards’ instructions for the guards', async () => {
  Object.assign(area('Sala de yoga'), { securityInstructions: 'Cierra con llave' });
  const { _id } = book('resident', 'A-5B', 30, { cost: 40, totalAmount: 60, paymentProofUrl: '/uploads/a.png' });
  // Picks the four values whose visibility differs, in a fixed order, so one comparison covers
  // them all.
  const seenBy = async (person: DemoPerson) => {
    const { reservations } = await as(person).get('/reservations/all');
    const { spaceId, ...rest } = reservations.find((each: StoredReservation) => each._id === _id);
    return [spaceId.securityInstructions, rest.cost, rest.totalAmount, rest.paymentProofUrl];
  };
  expect(await seenBy('guard')).toEqual(['Cierra con llave', undefined, undefined, undefined]);
  expect(await seenBy('admin')).toEqual(['Cierra con llave', 40, 60, '/uploads/a.png']);
  const { reservation } = await as('owner').get(`/reservations/${_id}`);
  // The household is the reverse of the guard: it sees the proof, but not the instructions.
  expect([reservation.spaceId.securityInstructions, reservation.paymentProofUrl]).toEqual([
    undefined,
    '/uploads/a.png',
  ]);
  await expect(as('neighbor').get(`/reservations/${_id}`)).rejects.toMatchObject({ status: 403 });
});
