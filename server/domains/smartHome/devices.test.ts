/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';

let server: LocalServer;
// In the evening, when no programme switches anything.
beforeEach(async () => void (server = await startServer({ clock: '2027-03-08T22:00:00-05:00' })));
afterEach(() => server.close());

/**
 * Passes the checks of the connect route: both credentials are at least six letters or digits, and
 * the region is one of the four that it accepts.
 */
const LINK = { clientId: 'abc123def456', clientSecret: 'x9y8z7secret', region: 'eu' };

test('a device keeps the values that are set, and refuses those that it doesn’t have', async () => {
  const guard = server.as('guard');
  const tell = (id: string, code: string, value: unknown) =>
    guard.post(`/smart-home/devices/${id}/command`, { commands: [{ code, value }] });
  // The answer repeats only what was sent, while the device merges it into its status, so
  // `switch_led` is still there in the next request.
  expect(await tell('luz-lobby', 'bright_value_v2', 300)).toEqual({ status: { bright_value_v2: 300 } });
  expect(await guard.get('/smart-home/devices/luz-lobby')).toMatchObject({
    id: 'luz-lobby',
    status: { switch_led: true, bright_value_v2: 300 },
  });
  // 5000 is above the limit of 1000, 'yes' isn't a boolean like the stored value, and the last two
  // names don't begin with a prefix that can be set.
  for (const [code, value] of [
    ['bright_value_v2', 5000],
    ['switch_led', 'yes'],
    ['__proto__', {}],
    ['unlock', true],
  ] as const) {
    await expect(tell('luz-lobby', code, value)).rejects.toMatchObject({ status: 400 });
  }
  await expect(tell('cerradura', 'closed_opened', 'open')).rejects.toMatchObject({ status: 400 }); // it only reports that
  // Commands are checked before the connection, so a 409 instead of a 400 also shows that the
  // device has a boolean `switch_1`.
  await expect(tell('luz-rampa', 'switch_1', false)).rejects.toMatchObject({ status: 409, code: 'DEVICE_OFFLINE' });
});

test('an air conditioner keeps its settings, within what it can do', async () => {
  const admin = server.as('admin');
  await admin.post('/smart-home/ac/ac-yoga/command', { power: 1 });
  // Sends `temp` alone: `power` has to survive from the command before, because `switchAc` spreads
  // new settings over the former ones.
  await admin.post('/smart-home/ac/ac-yoga/command', { temp: 19 });
  expect(await admin.get('/smart-home/ac/ac-yoga/status')).toEqual({
    status: { power: 1, mode: 0, temp: 19, wind: 0 },
  });
  await expect(admin.post('/smart-home/ac/ac-yoga/command', { temp: 31 })).rejects.toMatchObject({ status: 400 });
  // This device exists, but without `ac` settings it gets the same 404 as a device of an unlinked
  // building.
  await expect(admin.get('/smart-home/ac/luz-lobby/status')).rejects.toMatchObject({ status: 404 });
  await expect(admin.post('/smart-home/ac/ac-gimnasio/command', { power: 1 })).rejects.toMatchObject({ status: 409 });
});

test('only staff reach the devices, only of their building, and guards link no cloud', async () => {
  for (const person of ['resident', 'owner', 'director', 'board'] as const) {
    const neighbor = server.as(person);
    await expect(neighbor.get('/smart-home/devices')).rejects.toMatchObject({ status: 403 });
    await expect(neighbor.get('/smart-home/devices/cerradura')).rejects.toMatchObject({ status: 403 });
    await expect(neighbor.get('/smart-home/ac/ac-yoga/status')).rejects.toMatchObject({ status: 403 });
  }
  // Guards are among the staff who use the devices, but linking and unlinking need ADMINISTRATION.
  await expect(server.as('guard').post('/smart-home/connect', LINK)).rejects.toMatchObject({ status: 403 });
  await expect(server.as('guard').delete('/smart-home/disconnect')).rejects.toMatchObject({ status: 403 });
});

test('without its cloud project a building has no devices; linked again, they are as they were', async () => {
  const admin = server.as('admin');
  await admin.delete('/smart-home/disconnect');
  await admin.delete('/smart-home/disconnect'); // the first answer got lost
  // Unlinking removes only the project and keeps the device rows. The list looks for the project
  // itself, the command does so through `needDevice`.
  await expect(admin.get('/smart-home/devices')).rejects.toMatchObject({ status: 404 });
  await expect(admin.post('/smart-home/ac/ac-yoga/command', { power: 1 })).rejects.toMatchObject({ status: 404 });
  // The space in 'mi clave' fails the pattern before any project is stored.
  await expect(admin.post('/smart-home/connect', { ...LINK, clientSecret: 'mi clave' })).rejects.toMatchObject({
    status: 400,
  });
  const answer = await admin.post('/smart-home/connect', LINK);
  const { devices } = await admin.get('/smart-home/devices');
  expect(answer).toEqual({ devicesFound: devices.length });
  expect(JSON.stringify([answer, devices])).not.toContain(LINK.clientSecret);
});
