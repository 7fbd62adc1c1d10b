/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';

let server: LocalServer;
// One server serves all tests here, so points and routes added by one test are still there in the
// next.
beforeAll(async () => void (server = await startServer()));
afterAll(() => server.close());

const patrol = (by: 'admin' | 'guard' = 'admin') => {
  const call = server.as(by);
  return {
    points: async () => (await call.get('/patrol/control-points')).controlPoints,
    routes: async () => (await call.get('/patrol/routes')).routes,
    addPoint: async (name: string) => (await call.post('/patrol/control-points', { name, location: '' })).controlPoint,
    addRoute: (fields: object) =>
      call.post('/patrol/routes', { name: 'Ronda corta', description: '', assignedRoles: ['SECURITY'], ...fields }),
  };
};

test('a point gets a code of its own and keeps it; deleted, it leaves its routes', async () => {
  const { points, routes, addPoint, addRoute } = patrol();
  const [gate, roof] = [await addPoint('Portón'), await addPoint('Azotea')];
  expect(gate.qrCode).toMatch(/^CP-.{20,}/);
  expect(roof.qrCode).not.toBe(gate.qrCode);
  const admin = server.as('admin');
  // A code is sent along on purpose: the handler reads just the name, location and description, so
  // the code printed at the gate keeps working.
  const { controlPoint } = await admin.patch(`/patrol/control-points/${gate._id}`, {
    name: 'Portón 2',
    qrCode: 'CP-1',
  });
  expect(controlPoint).toMatchObject({ name: 'Portón 2', qrCode: gate.qrCode });

  const { route } = await addRoute({ controlPoints: [roof._id, gate._id] });
  await admin.delete(`/patrol/control-points/${roof._id}`);
  await admin.delete(`/patrol/control-points/${roof._id}`); // the first answer got lost
  expect((await points()).map(({ _id }: { _id: string }) => _id)).not.toContain(roof._id);
  // Deleting the roof took its id out of the stored route, and the remaining stop kept its place.
  expect((await routes()).find(({ _id }: { _id: string }) => _id === route._id).controlPoints).toEqual([gate._id]);
  // A deleted point is a conflict with the current state, hence 409, whereas a list without stops
  // is a malformed request and gets 400.
  await expect(addRoute({ controlPoints: [roof._id] })).rejects.toMatchObject({ status: 409 });
  await expect(addRoute({ controlPoints: [] })).rejects.toMatchObject({ status: 400 });
});

test('a new route stands in the journal; guards set up nothing', async () => {
  const { points, addRoute } = patrol();
  await addRoute({ name: 'Ronda del domingo', controlPoints: [(await points())[0]._id] });
  const { timeline } = await server.as('board').get('/admin-activity/journal');
  // The first entry is expected to be the route just created, so nothing else may be logged
  // between the two calls.
  expect(timeline[0]).toMatchObject({ type: 'PATROL_ROUTE_CREATED', meta: { name: 'Ronda del domingo' } });
  // The guard is refused both reading and adding, as each of these routes is limited to ADMIN.
  await expect(patrol('guard').points()).rejects.toMatchObject({ status: 403 });
  await expect(patrol('guard').addPoint('Portón')).rejects.toMatchObject({ status: 403 });
});
