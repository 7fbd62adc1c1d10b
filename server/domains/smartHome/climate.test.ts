/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';
import { reservationTable } from '../reservations/records';
import { spaceTable } from '../spaces/records';

// A Monday at ten in the evening: no demo booking is under way.
let server: LocalServer;
// Each test starts a server at 22:00 and counts its minutes from there, so clock moves, bookings
// and runs of one test don't reach the next.
beforeEach(async () => void (server = await startServer({ clock: '2027-03-08T22:00:00-05:00' })));
afterEach(() => server.close());

/**
 * Two ways to the same air conditioner, each with its own checks: `YOGA` is for staff, `FREE` for
 * residents.
 */
const YOGA = '/smart-home/climate/ac-yoga';
const FREE = '/smart-home/free-run/ac-yoga';
const minutes = (count: number) => count * 60_000;
const yogaRoom = () => server.store.table(spaceTable).find(({ name }) => name === 'Sala de yoga')!;

/** Somebody's hour in the yoga room. */
const book = (start: number, climate?: string) =>
  server.store.table(reservationTable).add({
    spaceId: yogaRoom()._id,
    propertyId: yogaRoom().propertyId,
    userId: server.people.neighbor._id,
    unitId: server.units['A-5A']._id,
    startTime: server.clock.iso(minutes(start)),
    endTime: server.clock.iso(minutes(start + 60)),
    status: 'ACTIVE',
    climate,
  });
const device = async () => (await server.as('admin').get('/smart-home/ac/ac-yoga/status')).status;

test('an air conditioner is on during a reservation, as cold as was chosen, and off afterwards', async () => {
  const admin = server.as('admin');
  const booking = book(30, 'VERY_COLD');
  // The booking begins at 22:30. At 22:14 the device must still be off, and at 22:15 it comes on,
  // a quarter of an hour ahead.
  server.clock.move(minutes(14));
  expect(await device()).toMatchObject({ power: 0 });
  server.clock.move(minutes(1));
  expect(await device()).toMatchObject({ power: 1, temp: 21 });
  // The simulated room has warmed from 27.4 to 28 °C by now. That is more than 1.5 °C above the 21
  // °C wanted, so the fan goes to fast.
  expect((await admin.get(YOGA)).ac).toMatchObject({
    state: { on: true, kind: 'reservation', windowEnd: booking.endTime },
    live: { on: true, setpoint: 21, fan: 'alto', thermostat: { accelerating: true } },
  });

  // The clock stands still for both changes, so the new orders have to come from the
  // `afterChanges` hook and not from the next minute.
  await server.as('neighbor').patch(`/reservations/${booking._id}/climate`, { climate: 'OFF' });
  expect(await device()).toMatchObject({ power: 0 });
  await server.as('neighbor').patch(`/reservations/${booking._id}/climate`, { climate: 'COLD' });
  expect(await device()).toMatchObject({ power: 1, temp: 23 });
  // From 22:15 this leads to 23:30, the very end of the booking.
  server.clock.move(minutes(75));
  expect(await device()).toMatchObject({ power: 0 });
  const { ac } = await admin.get(YOGA);
  expect(ac.state.on).toBe(false);
  expect(ac.state.lastActions[0]).toMatchObject({ ok: true, detail: 'apagar' });
  // At 0.2 °C per minute the way from 28 to 23 °C takes 25 minutes, well within the 75 that have
  // passed.
  expect(ac.live.roomTemp).toBeLessThan(25);
});

test('a resident can start and change a run, but not change somebody else’s', async () => {
  const resident = server.as('resident');
  const run = { minutes: 30, targetTemp: 22.5 };
  const { ac } = await resident.post(FREE, run);
  const until = server.clock.iso(minutes(30));
  expect(ac).toMatchObject({ area: 'Sala de yoga', manual: { targetTemp: 22.5, mine: true } });
  // The end is reckoned during the request and `until` after it, so the two needn't be equal to
  // the millisecond.
  expect(Math.abs(Date.parse(ac.manual.until) - Date.parse(until))).toBeLessThan(minutes(1));
  // The device gets whole degrees, so 22.5 becomes 23, while the run keeps the exact target.
  expect(await device()).toMatchObject({ power: 1, temp: 23 });

  server.clock.move(minutes(5));
  // Were the repeated call taken as a new run, the end would move from 22:30 to 22:35.
  expect((await resident.post(FREE, run)).ac.manual.until).toBe(ac.manual.until); // its answer got lost

  const neighbor = server.as('neighbor');
  expect((await neighbor.get('/smart-home/free-run')).acs[0]).toMatchObject({ manual: { mine: false } });
  // Starting is refused with 409 because a run is under way; changing and stopping give 403
  // because it belongs to somebody else.
  await expect(neighbor.post(FREE, run)).rejects.toMatchObject({ status: 409 });
  await expect(neighbor.patch(FREE, { targetTemp: 18 })).rejects.toMatchObject({ status: 403 });
  await expect(neighbor.delete(FREE)).rejects.toMatchObject({ status: 403 });

  expect((await resident.patch(FREE, { targetTemp: 20 })).ac.manual).toMatchObject({ targetTemp: 20 });
  // Staff may stop a run whoever started it.
  await server.as('guard').delete(`${YOGA}/run`);
  expect(await device()).toMatchObject({ power: 0 });
  // Stopping what has already stopped succeeds, so a repeated call does no harm. Changing it is a
  // conflict, as there is no run left to change.
  expect((await resident.delete(FREE)).ac.manual).toBeNull();
  await expect(resident.patch(FREE, { targetTemp: 21 })).rejects.toMatchObject({ status: 409 });

  await resident.post(FREE, run);
  server.clock.move(minutes(30));
  expect(await device()).toMatchObject({ power: 0 });
});

test('a booking that begins takes over from a run, and nobody starts one meanwhile', async () => {
  const resident = server.as('resident');
  const run = { minutes: 60, targetTemp: 20 };
  await resident.post(FREE, run);
  book(20);
  server.clock.move(minutes(21));
  expect((await resident.get('/smart-home/free-run')).acs[0]).toMatchObject({ reserved: true, manual: null });
  // 23 °C instead of the run's 20 shows that the reservation now sets the temperature.
  expect(await device()).toMatchObject({ power: 1, temp: 23 });
  await expect(resident.post(FREE, run)).rejects.toMatchObject({ status: 409 });
  await expect(server.as('guard').post(`${YOGA}/run`, run)).rejects.toMatchObject({ status: 409 });
});

test('a run that a booking has just ended can’t be changed any more', async () => {
  const resident = server.as('resident');
  await resident.post(FREE, { minutes: 60, targetTemp: 20 });
  book(0);
  // No time passes after the booking is added, so the refusal has to come from the current window,
  // not from the run stored in the programme.
  await expect(resident.patch(FREE, { targetTemp: 18 })).rejects.toMatchObject({ status: 409 });
});

test('whoever has started a run can stop it, even after the administration has closed the air conditioner', async () => {
  const resident = server.as('resident');
  await resident.post(FREE, { minutes: 120, targetTemp: 18 });
  const { config } = (await server.as('admin').get(YOGA)).ac;
  await server.as('admin').put(YOGA, { ...config, freeRun: false });
  expect((await resident.get('/smart-home/free-run')).acs[0]).toMatchObject({ id: 'ac-yoga', manual: { mine: true } });
  await resident.delete(FREE);
  expect(await device()).toMatchObject({ power: 0 });
  // With the run gone, nothing exempts the resident any longer from the closed `freeRun`.
  await expect(resident.post(FREE, { minutes: 30, targetTemp: 18 })).rejects.toMatchObject({ status: 403 });
});

test('only people who may book can start runs, and only where the administration allows it', async () => {
  const run = { minutes: 60, targetTemp: 20 };
  const { _id } = server.people.resident;
  server.store.places.where(({ userId }) => userId === _id).forEach((place) => (place.canMakeReservations = false));
  expect(await server.as('resident').get('/smart-home/free-run?summary=1')).toEqual({ count: 0 });
  await expect(server.as('resident').post(FREE, run)).rejects.toMatchObject({ status: 403 });
  const hall = '/smart-home/free-run/ac-salon';
  // The neighbor may book, as the last check below shows, so here it is the hall's own programme
  // that keeps them out.
  await expect(server.as('neighbor').post(hall, run)).rejects.toMatchObject({ status: 403 });
  await expect(server.as('neighbor').get(YOGA)).rejects.toMatchObject({ status: 403 });
  // This gets past the checks of person and device, and fails only because 600 minutes is no
  // length on offer.
  await expect(server.as('neighbor').post(FREE, { ...run, minutes: 600 })).rejects.toMatchObject({ status: 400 });
});

test('the administration sets the programme; an area that is gone is no longer in it', async () => {
  const admin = server.as('admin');
  const { config } = (await admin.get(YOGA)).ac;
  // The slot runs past midnight from Monday, day 1, so it is under way at 22:00.
  const slot = { days: [1], start: '21:00', end: '02:00', targetTemp: 25.5 };
  const programme = { ...config, scheduleEnabled: true, schedules: [slot] };
  expect((await admin.put(YOGA, programme)).ac).toMatchObject({
    config: programme,
    state: { on: true, kind: 'schedule' },
  });
  expect(await device()).toMatchObject({ power: 1, temp: 26 });

  // Each case breaks one rule of an otherwise valid programme, some by just one step: 181 minutes
  // where 180 are allowed, 11 slots where 10 are.
  for (const wrong of [
    { targetTemp: 0 },
    { preMinutes: 181 },
    { schedules: [] },
    { schedules: [{ ...slot, days: [] }] },
    { schedules: [{ ...slot, end: slot.start }] },
    { schedules: Array(11).fill(slot) },
  ]) {
    await expect(admin.put(YOGA, { ...programme, ...wrong })).rejects.toMatchObject({ status: 400 });
  }
  await expect(server.as('guard').put(YOGA, programme)).rejects.toMatchObject({ status: 403 });

  // The room goes straight from the store and the programme isn't touched, so its id has to be
  // left out when the programme is shown.
  server.store.table(spaceTable).remove(yogaRoom());
  expect((await admin.get(YOGA)).ac).toMatchObject({ spaces: [], config: { spaceIds: [] } });
});

test('a device that can’t be reached says so, and its run doesn’t count as started', async () => {
  const admin = server.as('admin');
  const gym = '/smart-home/climate/ac-gimnasio';
  await expect(admin.post(`${gym}/run`, { minutes: 60, targetTemp: 20 })).rejects.toMatchObject({ status: 409 });
  server.clock.set('2027-03-09T06:00:00-05:00');
  server.clock.move(minutes(1));
  // The newest order comes first: the schedule's attempt, then the run that failed before. The
  // list must have exactly these two, so a failure that repeats every minute may not add more.
  expect((await admin.get(gym)).ac).toMatchObject({
    manual: null,
    state: { lastActions: [{ ok: false, detail: 'encender a 23 °C por el horario' }, { ok: false }] },
  });
});
