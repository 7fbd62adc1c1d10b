/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';
import { MINUTE } from '../../clock';
import { pointTable, routeTable } from './points';
import { roundTable } from '.';

let server: LocalServer;
let guard: ReturnType<LocalServer['as']>;
beforeEach(async () => {
  // A fresh server for each test, with a set time that the tests move by hand. That makes lateness
  // and finishing times predictable, and no round is left over from another test.
  server = await startServer({ clock: '2027-03-10T22:00:00-05:00' });
  guard = server.as('guard');
});
afterEach(() => server.close());

/**
 * Codes are generated when the server starts, so they have to be read from the store.
 */
const codeOf = (name: string) => server.store.table(pointTable).find((point) => point.name === name)!.qrCode!;
/**
 * Without a name `routeId` is undefined and the server chooses the route.
 */
const start = async (route?: string) => {
  const routeId = route && server.store.table(routeTable).find(({ name }) => name === route)!._id;
  return (await guard.post('/patrol/rounds', { routeId })).round;
};
/**
 * `more` comes last so that a test can replace the time of the scan or its status.
 */
const scan = (roundId: string, name: string, more: object = {}) =>
  guard.post(`/patrol/rounds/${roundId}/scan`, {
    qrCode: codeOf(name),
    status: 'OK',
    clientTimestamp: server.clock.iso(),
    ...more,
  });
const current = async () => (await guard.get('/patrol/rounds/active')).round;

test('each point of a round is scanned once, and the round ends as complete or incomplete', async () => {
  const { _id, expectedPoints } = await start('Apertura');
  expect(await start('Apertura')).toMatchObject({ _id }); // pressed again, since no answer came
  await expect(start('Ronda nocturna')).rejects.toMatchObject({ status: 409 });
  // The text to check at a stop is the point's description, carried over by `asExpected`.
  expect(expectedPoints[1]).toMatchObject({ name: 'Piscina', verificationDescription: expect.stringMatching(/^Reja/) });

  const look = (name: string) => guard.get(`/patrol/control-points/qr/${codeOf(name)}`);
  expect((await look('Piscina')).controlPoint._id).toBe(expectedPoints[1]._id);
  await expect(look('Sala de bombas')).rejects.toMatchObject({ code: 'OTHER_POINT' });
  await expect(scan(_id, 'Sala de bombas')).rejects.toMatchObject({ status: 409 });

  // Held in a variable because the same time, sent again, is what marks a scan as a repetition and
  // not a second visit.
  const clientTimestamp = server.clock.iso();
  await scan(_id, 'Piscina', { clientTimestamp });
  // Sent again with what the guard found after all: one scan, and it says so.
  await scan(_id, 'Piscina', { clientTimestamp, status: 'NOVEDAD', notes: 'Reja abierta', severity: 'HIGH' });
  // One of three stops is 33 percent, and the repeated scan replaced the content of the first
  // instead of adding another.
  expect(await current()).toMatchObject({
    completionPercentage: 33,
    scannedPoints: [{ pointId: expectedPoints[1]._id, status: 'NOVEDAD', notes: 'Reja abierta', syncedLate: false }],
  });
  await expect(look('Piscina')).rejects.toMatchObject({ status: 409 });
  server.clock.move(20 * MINUTE);
  // Uses the moved clock's time, so it counts as a new scan of a point that already has one.
  await expect(scan(_id, 'Piscina')).rejects.toMatchObject({ status: 409 });
  // Made 20 minutes before it arrives, so it is stored under the phone's time and marked as late.
  await scan(_id, 'Portón principal', { clientTimestamp }); // kept on the phone until now

  const finish = async () => (await guard.patch(`/patrol/rounds/${_id}/complete`, {})).round;
  const finished = await finish();
  // Two of three stops give 67 percent; the exit to the street was never scanned.
  expect(finished).toMatchObject({ status: 'INCOMPLETE', completionPercentage: 67 });
  expect(finished.scannedPoints[1]).toMatchObject({ scannedAt: clientTimestamp, syncedLate: true });
  // Point codes begin with this prefix, so its absence shows that a finished round doesn't give
  // them away.
  expect(JSON.stringify(finished)).not.toContain('CP-');
  // Moves on so that a second completion would show a different time if it overwrote the first.
  server.clock.move(MINUTE);
  expect((await finish()).completedAt).toBe(finished.completedAt);
  // A repetition of a stored scan is still accepted after the end, while the next line shows that
  // a new one is not.
  await scan(_id, 'Portón principal', { clientTimestamp });
  await expect(scan(_id, 'Salida a la calle 48')).rejects.toMatchObject({ status: 409 });
  expect(await current()).toBeNull();
});

test('a round is its starter’s; the others of the house see only their own, and the board all of them', async () => {
  const { _id } = await start();
  const other = server.as('guard2');
  const report = { description: 'Fuga', severity: 'HIGH' };
  await expect(other.post(`/patrol/rounds/${_id}/incident`, report)).rejects.toMatchObject({ status: 403 });
  await expect(other.get(`/patrol/rounds/${_id}`)).rejects.toMatchObject({ status: 403 });
  await expect(server.as('resident').get('/patrol/rounds')).rejects.toMatchObject({ status: 403 });
  // Being an administrator isn't enough: a round is completed by whoever started it.
  await expect(server.as('admin').patch(`/patrol/rounds/${_id}/complete`, {})).rejects.toMatchObject({ status: 403 });
  await guard.post(`/patrol/rounds/${_id}/incident`, report);
  const seen = (await server.as('director').get(`/patrol/rounds/${_id}`)).round;
  // The array must match in length too, so the report refused to the other guard left nothing
  // behind.
  expect(seen.incidents).toMatchObject([report]);
  expect(JSON.stringify(seen)).not.toContain('CP-');

  const listed = async (person: 'guard' | 'board') => {
    // The limit is high enough to get all rounds on one page; otherwise the total would exceed the
    // rows and the comparison below would fail.
    const { rounds, pagination } = await server.as(person).get('/patrol/rounds?limit=100');
    expect(pagination.total).toBe(rounds.length);
    return new Set(rounds.map(({ guardId }: { guardId: { _id: string } }) => guardId._id));
  };
  expect(await listed('guard')).toEqual(new Set([server.people.guard._id]));
  // Both guards appear because the demo has rounds by each of them.
  expect(await listed('board')).toEqual(new Set([server.people.guard._id, server.people.guard2._id]));
});

test('a point deleted during a round can still be scanned; the next round goes without it', async () => {
  const { _id, expectedPoints } = await start();
  const pool = expectedPoints.find(({ name }: { name: string }) => name === 'Piscina');
  await server.as('admin').delete(`/patrol/control-points/${pool._id}`);
  // Works because the round carries its own copy of the points it began with.
  await scan(_id, 'Piscina');
  expect((await current()).scannedPoints).toHaveLength(1);
  await guard.patch(`/patrol/rounds/${_id}/complete`, {});
  expect((await start()).expectedPoints).toHaveLength(expectedPoints.length - 1);

  const table = server.store.table(pointTable);
  // Changes the rows directly instead of calling the delete route, so the routes still list these
  // ids. Starting a round must therefore skip inactive points by itself.
  table.all().forEach((point) => table.change(point, { isActive: false }));
  // The open round has to end first, since starting the same route again would return it.
  await guard.patch(`/patrol/rounds/${(await current())._id}/complete`, {});
  // With no stops the percentage must be 0, not the result of dividing zero by zero.
  expect(await start()).toMatchObject({ expectedPoints: [], completionPercentage: 0 });
  // Older rounds outlive the deletion of their points; the demo alone supplies up to 36 of them,
  // five for each of seven nights and one under way.
  expect(server.store.table(roundTable).all().length).toBeGreaterThan(20);
});
