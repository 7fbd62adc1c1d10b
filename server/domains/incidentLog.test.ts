/** @jest-environment node */
import { startServer, type LocalServer } from '../app';

/**
 * One server for all tests here, so entries written by one stay for the next.
 */
let server: LocalServer;
beforeAll(async () => void (server = await startServer()));
afterAll(() => server.close());

const MINUTE = 60_000;
/**
 * A valid entry by default; `fields` comes last and replaces single values, so each test spells
 * out only what it is about.
 */
const write = (fields: object = {}, by: 'guard' | 'admin' = 'guard') =>
  server.as(by).post('/incident-logs', {
    category: 'INCIDENTE',
    description: 'Portón abierto',
    affectedUnits: [server.units['A-5B']._id],
    occurredAt: server.clock.iso(),
    ...fields,
  });

test('guards write the log; what a phone with a fast clock wrote is found at once', async () => {
  // Four minutes ahead is within the five allowed. The search ends now, yet it must find the
  // entry.
  await write({ occurredAt: server.clock.iso(4 * MINUTE) });
  const query = `startDate=${server.clock.iso(-MINUTE)}&endDate=${server.clock.iso()}`;
  expect((await server.as('board').get(`/incident-logs?${query}`)).incidentLogs).toMatchObject([
    { description: 'Portón abierto', guardId: { firstName: 'Efraín' }, affectedUnits: [{ number: '5B' }] },
  ]);
  expect((await server.as('admin').get(`/incident-logs?${query}&category=SEGURIDAD`)).incidentLogs).toEqual([]);
  await expect(server.as('resident').get('/incident-logs')).rejects.toMatchObject({ status: 403 });
});

// The fields are functions because this table is built before the server has started; they run
// inside each test.
test.each([
  ['a moment to come', () => ({ occurredAt: server.clock.iso(6 * MINUTE) }), 400],
  ['an unknown kind', () => ({ category: 'OTRA' }), 400],
  ['no text', () => ({ description: ' ' }), 400],
  ["another building's unit", () => ({ responsibleUnit: otherUnit() }), 403],
])('%s is refused', async (_, fields, status) => {
  await expect(write(fields())).rejects.toMatchObject({ status });
});
// The entry itself is valid, so only the role can be the reason for the refusal.
test('the administration reads the log only', async () => {
  await expect(write({}, 'admin')).rejects.toMatchObject({ status: 403 });
});

const otherUnit = () => server.store.units.find(({ propertyId }) => propertyId === server.second._id)?._id;
