/** @jest-environment node */
import axios from 'axios';
import { startServer, type LocalServer } from './app';
import { createClient } from './client';
import { DAY } from './clock';
import { devRoutes } from './dev';

/**
 * All tests share this server, its store and its clock, so what one test changes is there for the
 * next, unless it is put back.
 */
let server: LocalServer;
beforeAll(async () => void (server = await startServer()));
afterAll(() => server.close());

/**
 * Plain axios instead of the client, because the tests need the status and the headers of the
 * answer.
 */
const profile = async (token: string) =>
  axios.get(`${server.url}/api/auth/profile`, {
    headers: { authorization: `Bearer ${token}` },
    // Axios would throw on a 401; this way it comes back as an answer to look at.
    validateStatus: () => true,
  });

describe('sign-in and tokens', () => {
  test('an e-mail counts in any case; a wrong password is a 401 like an unknown e-mail', async () => {
    const { user, token } = await server.as().post('/auth/login', { email: 'Owner@Demo.pa', password: 'demo1234' });
    expect(user).toMatchObject({ firstName: 'Andrés', activeRole: 'OWNER', propertyId: { name: 'PH Vista del Mar' } });
    // Looks through keys and values alike, in what a person gets about themselves and in the
    // administrator's list of people.
    expect(JSON.stringify([user, await server.as('admin').get('/users')])).not.toMatch(/password/i);
    expect((await profile(token)).status).toBe(200);

    // The same status in both cases doesn't tell a stranger which e-mails have an account.
    for (const body of [
      { email: 'owner@demo.pa', password: 'x' },
      { email: 'no@demo.pa', password: 'demo1234' },
    ]) {
      await expect(server.as().post('/auth/login', body)).rejects.toMatchObject({ status: 401 });
    }
  });

  test('401 without a sign-in, 403 for the wrong role, 404 for an unknown path whatever the token', async () => {
    await expect(server.as().get('/units')).rejects.toMatchObject({ status: 401 });
    // Each of these is for the staff. An owner has a valid token, so the refusal is about the
    // role: 403, not 401.
    const people = 'users auth/pending-memberships visits/all visits/day-log visits/overtime reservations/all';
    const papers = 'account-statements comprobantes reports/all incident-logs ai/questions stats/admin properties';
    for (const path of `${people} ${papers}`.split(' ')) {
      await expect(server.as('owner').get(`/${path}`)).rejects.toMatchObject({ status: 403 });
    }
    // Even the caller without a sign-in gets 404 here, not 401: whether the path exists is decided
    // first.
    for (const caller of [server.as(), server.as('admin')]) {
      await expect(caller.get('/nowhere')).rejects.toMatchObject({ status: 404, code: 'NO_ROUTE' });
    }
  });

  test('an aged token brings a fresh one, the same for every call, and stays good itself', async () => {
    const token = server.token('resident');
    expect((await profile(token)).headers['x-refreshed-token']).toBeUndefined();

    // Moving the server's clock ages the token without waiting. It stays moved for the tests that
    // follow.
    server.clock.move(2 * DAY);
    const fresh = (await profile(token)).headers['x-refreshed-token'];
    const again = await profile(token);
    expect(again.status).toBe(200);
    // The app may send several calls at once with the old token. Were each answered with a
    // different one, it would depend on their order which one is kept.
    expect(again.headers['x-refreshed-token']).toBe(fresh);
    expect((await profile(fresh)).data.user._id).toBe(server.people.resident._id);
  });

  test('with a token for a lost unit, nothing is added to another unit until the app has learned where it is', async () => {
    const token = server.token('owner');
    // The owner has two homes, and the token was given for the first. Its status is changed right
    // in the store, as if the place had been taken away meanwhile.
    const [lost, other] = server.store.placesOf(server.people.owner._id);
    lost.status = 'INACTIVE';
    const add = (held: string) =>
      createClient(`${server.url}/api`, held).post('/residents', { firstName: 'Eva', lastName: 'Him', phone: '6' });
    // A refusal, though the owner still has another unit: Eva must not land there while the app
    // still shows the lost one.
    await expect(add(token)).rejects.toMatchObject({ status: 403 });
    const { data, headers } = await profile(token);
    expect(data.user.unitId._id).toBe(other.unitId);
    // The old token stays refused even after the server has answered. Only a call with the new
    // token proves that the app got it.
    await expect(add(token)).rejects.toMatchObject({ status: 403 }); // that answer may have got lost
    await add(headers['x-refreshed-token']);
    const eva = server.store.people.find(({ firstName }) => firstName === 'Eva')!;
    // Arrays have to match in length too, so this is also Eva's only place.
    expect(server.store.placesOf(eva._id)).toMatchObject([{ unitId: other.unitId }]);
    // Put back, because later tests sign in as the same owner.
    lost.status = 'APPROVED';
  });

  test('signing out kills every token of that sign-in and no other', async () => {
    // Two sign-ins of the same person, as on two devices. The token for one building, made from
    // the first below, belongs to that sign-in and has to end with it.
    const token = server.token('operator');
    const elsewhere = server.token('operator');
    const headers = { authorization: `Bearer ${token}` };
    const body = { propertyId: server.second._id };
    const moved = (await axios.post(`${server.url}/api/auth/scoped-token`, body, { headers })).data.token;

    server.clock.move(2 * DAY); // it would be renewed now
    const answer = await axios.post(`${server.url}/api/auth/logout`, undefined, { headers });
    // A renewed token in this answer would leave the app with a way in just after signing out.
    expect(answer.headers['x-refreshed-token']).toBeUndefined();
    expect((await profile(token)).status).toBe(401);
    expect((await profile(moved)).status).toBe(401);
    // The other sign-in is two days old as well, and goes on.
    expect((await profile(elsewhere)).status).toBe(200);
  });
});

test('an account that is switched off gets in neither by its password nor by a token it holds', async () => {
  const token = server.token('board');
  // Set right in the store and not put back: no later test can sign in as this person.
  server.people.board.isActive = false;
  // The token is refused as unknown, with 401. The right password gets a 403 instead, which tells
  // the person that the account is the matter.
  expect((await profile(token)).status).toBe(401);
  const login = server.as().post('/auth/login', { email: 'board@demo.pa', password: 'demo1234' });
  await expect(login).rejects.toMatchObject({ status: 403 });
});

test('a switch brings the role held in the other building; the former token keeps the former one', async () => {
  const caller = server.as('twohomes');
  // Who has no role in the other building can't switch to it.
  await expect(
    server.as('owner').post('/auth/switch-property', { propertyId: server.second._id }),
  ).rejects.toMatchObject({ status: 403 });
  const { token } = await caller.post('/auth/switch-property', { propertyId: server.second._id });

  // `role` stays what it was; `activeRole` is the one held in the building that the token is for.
  expect((await profile(token)).data.user).toMatchObject({ role: 'OWNER', activeRole: 'ADMIN' });
  // This caller still holds the token from before the switch, so nothing changes for it, and the
  // list of people stays closed.
  expect((await caller.get('/auth/profile')).user).toMatchObject({ activeRole: 'OWNER' });
  await expect(caller.get('/users')).rejects.toMatchObject({ status: 403 });
  // The same call passes with a new sign-in, since it opens in the second building, where this
  // person is an administrator.
  await server.as('twohomes').get('/users'); // the next sign-in opens where they were last
});

test("the operator's token for one building opens that building and no other", async () => {
  const { token } = await server.as('operator').post('/auth/scoped-token', { propertyId: server.second._id });
  expect((await profile(token)).data.user.propertyId.name).toBe(server.second.name);
  const scoped = createClient(`${server.url}/api`, token);
  expect((await scoped.get(`/properties/${server.second._id}`)).property.name).toBe(server.second.name);
  // Closed to this token are the list of all buildings, another building, and a unit in it, though
  // the operator's usual role would not be the reason.
  for (const path of ['/properties', `/properties/${server.building._id}`, `/units/${server.units['A-5B']._id}`]) {
    await expect(scoped.get(path)).rejects.toMatchObject({ status: 403 });
  }
  // Such a token is for the operator: an administrator can't get into another building by asking
  // for one.
  await expect(server.as('admin').post('/auth/scoped-token', { propertyId: server.second._id })).rejects.toMatchObject({
    status: 403,
  });
});

test("a building's form changes only the keys that it sends, and another building can't be changed", async () => {
  const admin = server.as('admin');
  const path = `/properties/${server.building._id}`;
  // `isActive` is sent along but isn't the administrator's to change: below, it is still true.
  await admin.patch(path, { settings: { descargoDays: 7 }, bankAccount: { notes: 'Cuenta nueva' }, isActive: false });
  // One wrong value, and nothing is taken over.
  const wrong = { phone: '6', settings: { descargoDays: 91 } };
  // The phone alone would do, but 91 days are refused, and the old phone number is still there
  // below.
  await expect(admin.patch(path, wrong)).rejects.toMatchObject({ status: 400 });
  const { property } = await admin.get('/properties/my-property');
  // `visitTimeLimitHours` wasn't sent and keeps its 4: nested settings are merged key by key, not
  // replaced as a whole.
  expect(property).toMatchObject({
    isActive: true,
    phone: '+507 269-4410',
    settings: { descargoDays: 7, visitTimeLimitHours: 4 },
    bankAccount: { notes: 'Cuenta nueva' },
  });
  await expect(admin.patch(`/properties/${server.second._id}`, { name: 'x' })).rejects.toMatchObject({ status: 403 });
});

test('the version policy can be read without a sign-in, and a platform’s own values replace the common ones', async () => {
  const policy = { minVersion: '1.2.0', latestVersion: '1.4.0', platforms: { huawei: { latestVersion: '1.3.0' } } };
  await server.as('operator').patch('/app-version', policy);
  // A second change with one key leaves the versions from the first as they were.
  await server.as('operator').patch('/app-version', { season: 'navidad' });

  // A token that is no good must not stand in the way: an app whose sign-in has ended still has to
  // learn that it is too old.
  const headers = { authorization: 'Bearer dead' };
  const { data } = await axios.get(`${server.url}/api/app-version?platform=huawei`, { headers });
  // For this platform 1.3.0 replaces the common 1.4.0; it has no `minVersion` of its own, so the
  // common 1.2.0 holds. The other platforms' values are not sent.
  expect(data).toEqual({ minVersion: '1.2.0', latestVersion: '1.3.0', message: '', season: 'navidad' });
  await expect(server.as('admin').patch('/app-version', { season: 'off' })).rejects.toMatchObject({ status: 403 });
});

test('a device belongs to whoever registered it last', async () => {
  const device = { pushToken: 'device-1', platform: 'android' };
  await server.as('owner').post('/auth/push-token', device);
  await server.as('resident').post('/auth/push-token', device);
  // The call succeeds but removes nothing, as the device is now registered to the resident.
  await server.as('owner').delete('/auth/push-token', device); // no longer theirs

  // The owner has no device left, so this gives no push: the outbox below holds a single one.
  server.notify({ user: server.people.owner._id }, { type: 'TEST', title: 'Para Andrés', message: '' });
  const data = { topicId: 't1', focusVoteId: 'v1' };
  server.notify({ user: server.people.resident._id }, { type: 'TEST', title: 'Para Camila', message: '', data });
  // What the notice calls `focusVoteId` reaches the phone as `voteId`; `topicId` keeps its name.
  const tapped = { topicId: 't1', voteId: 'v1' };
  expect(server.outbox.pushes).toMatchObject([{ pushToken: 'device-1', title: 'Para Camila', data: tapped }]);
});

test('only this machine can read the outbox, and only its pages can call the API from another origin', async () => {
  // Calls the routes directly, because a real request from this machine can't come from another
  // address. `resolve` stands both for the answer and for `next`, so the promise gives either the
  // outbox or the error.
  const readFrom = (remoteAddress: string) => {
    const call = { method: 'GET', url: '/outbox', socket: { remoteAddress } };
    const routes = devRoutes(server.clock, server.faults as never, server.outbox);
    return new Promise((resolve) => routes(call as never, { json: resolve } as never, resolve));
  };
  expect(await readFrom('127.0.0.1')).toBe(server.outbox);
  expect(await readFrom('192.168.1.7')).toMatchObject({ status: 403 });

  // The second origin merely begins like the first: the whole host name has to match, not its
  // start.
  for (const [origin, allowed] of [
    ['http://localhost:8081', 'http://localhost:8081'],
    ['http://localhost.example', undefined],
  ]) {
    const { headers } = await axios.get(`${server.url}/api/dev/outbox`, { headers: { origin } });
    expect(headers['access-control-allow-origin']).toBe(allowed);
  }
});

test('faults for tests end after the given number of calls', async () => {
  // One call fails and the count is used up, so the next is answered as usual.
  server.faults.set({ mode: 'error', path: '/units', times: 1 });
  await expect(server.as('owner').get('/units')).rejects.toMatchObject({ status: 500 });
  expect((await server.as('owner').get('/units')).units).toHaveLength(40);

  // With `lost` the server does its work but the answer doesn't arrive: the caller sees an error,
  // and yet the visit is saved.
  server.faults.set({ mode: 'lost', path: '/visits', times: 1 });
  const visit = { visitType: 'VISIT', expectedDate: server.clock.iso(), visitors: [{ name: 'Ana Lost' }] };
  await expect(server.as('owner').post('/visits', visit)).rejects.toThrow();
  expect(JSON.stringify(await server.as('owner').get('/visits/my-visits'))).toContain('Ana Lost');

  // Without `times` this lasts until it is ended. The path that sets the faults still answers
  // meanwhile, or the last call couldn't end it.
  await server.as().post('/dev/faults', { mode: 'down' });
  // The connection breaks without any answer, so there is a network error to match and no status.
  await expect(server.as('owner').get('/units')).rejects.toThrow(/socket hang up|ECONNRESET/);
  await server.as().post('/dev/faults', { mode: 'none' });
});
