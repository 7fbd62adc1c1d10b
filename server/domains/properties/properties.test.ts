/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';
import { createClient } from '../../client';

/**
 * Each test gets a server of its own, so a building that one switches off or an account that it
 * removes can't reach the next test.
 */
let server: LocalServer;
let operator: ReturnType<LocalServer['as']>;
beforeEach(async () => {
  server = await startServer();
  operator = server.as('operator');
});
afterEach(() => server.close());

const NEW = { name: 'PH Bahía Norte', address: 'Calle 50', city: 'Ciudad de Panamá', country: 'Panamá' };
const RITA = { firstName: 'Rita', lastName: 'Sáenz', phone: '6000-1234', email: 'Rita@casa.com', password: 'Clave1' };

/**
 * Goes through a client that is nobody yet. The default password is the one that the demo people
 * have; people added with RITA need hers.
 */
const signIn = (email: string, password = 'demo1234') => server.as().post('/auth/login', { email, password });
const open = async () => (await operator.post('/properties', NEW)).property._id as string;
/**
 * Asks as the operator, because this list with role=ADMIN is refused to everybody else, as the
 * first test shows.
 */
const adminsOf = async (id: string) => (await operator.get(`/users/property/${id}?role=ADMIN`)).users;

test('only the operator opens buildings, deletes them and says who runs them', async () => {
  const { _id } = server.building;
  const admin = server.people.admin._id;
  for (const name of ['admin', 'board', 'owner'] as const) {
    const other = server.as(name);
    // The calls are already under way when they enter the list. Their expectations are attached
    // right after, before any answer can arrive, so no refusal goes unhandled.
    const calls = [
      other.get('/properties'),
      other.post('/properties', NEW),
      other.delete(`/properties/${_id}`),
      other.get(`/users/property/${_id}?role=ADMIN`),
      other.post(`/auth/property/${_id}/admin`, RITA),
      other.patch(`/users/property/${_id}/user/${admin}/supervisor`, { isSupervisor: true }),
      other.delete(`/users/property/${_id}/user/${admin}`),
      other.get(`/ai-config?propertyId=${_id}`),
      other.put('/ai-config', { propertyId: _id, provider: 'off' }),
    ];
    await Promise.all(calls.map((call) => expect(call).rejects.toMatchObject({ status: 403 })));
  }
  // Unlike the calls above, this one isn't refused as a whole. Of the three values the
  // administrator may change only descargoDays, which becomes 9; the other two stay true without
  // an error.
  const mixed = { settings: { allowBrokerListings: false, descargoDays: 9 }, isActive: false };
  const { property } = await server.as('admin').patch(`/properties/${_id}`, mixed);
  expect(property).toMatchObject({ settings: { allowBrokerListings: true, descargoDays: 9 }, isActive: true });
});

test('a new building is run by its first administrator, who finds it empty and can begin', async () => {
  const id = await open();
  await operator.post(`/auth/property/${id}/admin`, RITA);
  // The account exists by now, but only because of the first call. The repeated one has to answer
  // false as well, or the operator would be told that the password they typed doesn't count.
  const again = await operator.post(`/auth/property/${id}/admin`, RITA); // the first answer got lost
  expect(again).toEqual({ hadAccount: false });
  // An array in toMatchObject must have the same length, so this also fails if the repeated call
  // added a second administrator.
  expect(await adminsOf(id)).toMatchObject([{ firstName: 'Rita', status: 'APPROVED', isSupervisor: false }]);

  const { user, token } = await signIn('rita@casa.com', RITA.password);
  expect(user).toMatchObject({ activeRole: 'ADMIN', propertyId: { _id: id, name: NEW.name } });
  // Rita is made within the test, so her client is built from the token that signing in gave her.
  const rita = createClient(`${server.url}/api`, token);
  expect((await rita.get('/units')).units).toEqual([]);
  expect((await rita.get('/stats/alerts')).alerts).toEqual([]); // nothing is overdue yet
  // Two floors, one tower and one model make 2 × 1 × 1 = 2 units, which is the length expected
  // below.
  await rita.post('/units/bulk', { rules: [{ floorFrom: 1, floorTo: 2, towers: ['A'], models: ['A'] }] });
  expect((await rita.get('/units')).units).toHaveLength(2);
});

test('whoever has an account keeps it and its password, and gets the building added', async () => {
  const id = await open();
  const { owner } = server.people;
  // Only the address is the owner's. The name, phone and password are Rita's, so the checks below
  // can tell whether any of them replaced what the account had.
  const answer = await operator.post(`/auth/property/${id}/admin`, { ...RITA, email: owner.email });
  expect(answer).toEqual({ hadAccount: true }); // the operator learns that the password they typed is nobody's
  const { user } = await signIn(owner.email);
  // The building is added with the role ADMIN, yet signing in still leads to the place as OWNER
  // that the person had before.
  expect(user).toMatchObject({ firstName: owner.firstName, activeRole: 'OWNER' });
  const roles = user.properties.map(({ property, role }: any) => [property.name, role]);
  expect(roles).toContainEqual([NEW.name, 'ADMIN']);
  await expect(signIn(owner.email, RITA.password)).rejects.toMatchObject({ status: 401 });
});

test('whoever was only invited gets a password, and still answers the invitation alone', async () => {
  const id = await open();
  await operator.post(`/auth/property/${id}/admin`, { ...RITA, email: 'mateo@demo.pa' });
  const { user, token } = await signIn('mateo@demo.pa', RITA.password);
  // The empty object matches anything, but the list must have exactly one entry: the building that
  // he now runs. The one that invited him isn't among his places until he accepts.
  expect(user).toMatchObject({ activeRole: 'ADMIN', properties: [{}] });
  const { invitations } = await createClient(`${server.url}/api`, token).get('/auth/invitations');
  expect(invitations).toHaveLength(1);
});

describe('who no longer runs a building', () => {
  const remove = (id: string, userId: string) => operator.delete(`/users/property/${id}/user/${userId}`);

  test('loses the account with the last place it had, and is gone also when asked again', async () => {
    const id = await open();
    await operator.post(`/auth/property/${id}/admin`, RITA);
    const [{ _id }] = await adminsOf(id);
    expect(await remove(id, _id)).toEqual({ accountDeleted: true });
    // The account is gone since the call before, so the route can't depend on finding it. It has
    // to give the same answer to a client that never got the first one.
    expect(await remove(id, _id)).toEqual({ accountDeleted: true });
    await expect(signIn('rita@casa.com', RITA.password)).rejects.toMatchObject({ status: 401 });
  });

  test('keeps the account, and a unit in the same building', async () => {
    const { building, people } = server;
    // Two people with something left once they stop being administrators: the owner has a unit in
    // this very building, and the operator has the role that runs all of them. Neither account may
    // be deleted.
    for (const { email, _id } of [people.owner, people.operator]) {
      await operator.post(`/auth/property/${building._id}/admin`, { ...RITA, email });
      expect(await remove(building._id, _id)).toEqual({ accountDeleted: false });
    }
    expect((await signIn(people.owner.email)).user).toMatchObject({ activeRole: 'OWNER', unitId: { number: '5B' } });
    // No expectation is needed: the call is refused to anybody but the operator, so it throws if
    // the removal cost them that role.
    await server.as('operator').get('/properties');
  });
});

test('supervising is a matter of one building', async () => {
  const { building, second, people } = server;
  // Puts the same person in charge of two buildings, so that a flag kept on the account instead of
  // the place would show up in both.
  await operator.post(`/auth/property/${second._id}/admin`, { ...RITA, email: people.admin.email });
  const url = `/users/property/${building._id}/user`;
  await operator.patch(`${url}/${people.admin._id}/supervisor`, { isSupervisor: true });
  // Reads the flag from the list of the given building, since each list shows the person as they
  // are there.
  const flagIn = async (id: string) =>
    (await adminsOf(id)).find((one: any) => one._id === people.admin._id).isSupervisor;
  expect([await flagIn(building._id), await flagIn(second._id)]).toEqual([true, false]);
  // The owner belongs to the building but doesn't run it, so there is no administrator to mark and
  // the answer is 404, not 403.
  const ofOwner = operator.patch(`${url}/${people.owner._id}/supervisor`, { isSupervisor: true });
  await expect(ofOwner).rejects.toMatchObject({ status: 404 });
});

test('a building is deleted only without users, and all that was its own goes with it', async () => {
  await expect(operator.delete(`/properties/${server.building._id}`)).rejects.toMatchObject({ code: 'HAS_USERS' });
  const id = await open();
  // Added straight to the store, so that the building has something of its own but no users, who
  // would block the deletion with HAS_USERS.
  server.store.units.add({ propertyId: id, number: '1A' });
  await operator.delete(`/properties/${id}`);
  await operator.delete(`/properties/${id}`); // the first answer got lost
  expect(server.store.units.of(id)).toEqual([]);
  expect((await operator.get('/properties')).properties).not.toContainEqual(expect.objectContaining({ _id: id }));
});

test('while a building is off, its people can only sign out; who belongs to another one is there', async () => {
  const { building, second, people } = server;
  // Both clients are made while the building is still on. The point is what happens to people who
  // are already signed in.
  const signedIn = server.as('resident');
  const there = server.as('twohomes');
  await operator.patch(`/properties/${building._id}`, { isActive: false });
  // Switching off a building that is off already must change nothing. The list below has to hold
  // one notification, so a second one from this call would fail the test.
  await operator.patch(`/properties/${building._id}`, { isActive: false });
  // Told once, their open app asks where they are now.
  const { notifications } = await there.get('/notifications');
  const told = notifications.filter(({ type }: any) => type === 'MEMBERSHIP_ENDED');
  expect(told).toMatchObject([
    { title: 'Tu edificio está desactivado', message: expect.stringMatching(building.name) },
  ]);
  // The same client, without signing in again, is now in the second building, because that one is
  // still on.
  expect((await there.get('/auth/profile')).user.propertyId.name).toBe(second.name);
  const isOff = { status: 403, code: 'PROPERTY_INACTIVE' };
  await expect(signedIn.get('/units')).rejects.toMatchObject(isOff);
  await expect(signedIn.get('/auth/profile')).rejects.toMatchObject(isOff);
  // Signing out has to work although the guard's building is off; a refusal would throw here.
  await server.as('guard').post('/auth/logout');
  await expect(signIn(people.resident.email)).rejects.toMatchObject(isOff);
  expect((await signIn(people.twohomes.email)).user).toMatchObject({ propertyId: { _id: second._id } });
  await operator.patch(`/properties/${building._id}`, { isActive: true });
  // The client from before the switch works again, so turning the building off only blocked the
  // session and didn't end it.
  expect((await signedIn.get('/auth/profile')).user).toMatchObject({ unitId: { number: '5B' } });
  expect((await signIn(people.resident.email)).user).toMatchObject({ unitId: { number: '5B' } });
});

test('whoever only waits for a building that is off still gets in, to ask for another one', async () => {
  const { building, store, people } = server;
  const { _id: userId } = people.resident;
  // Leaves the resident with a single place that is still PENDING. With an approved one, the calls
  // below would be refused with PROPERTY_INACTIVE, as in the test above.
  store.places.where((place) => place.userId === userId).forEach(store.places.remove);
  store.places.add({ userId, propertyId: building._id, role: 'RESIDENT', status: 'PENDING' });
  const signedIn = server.as('resident');
  await operator.patch(`/properties/${building._id}`, { isActive: false });
  await signedIn.get('/auth/profile');
  // The list is empty because a place that waits for approval isn't counted as one of the person's
  // buildings.
  expect((await signIn(people.resident.email)).user.properties).toEqual([]);
});

test('two buildings never send from the same address', async () => {
  const change = (emailAlias: string) => operator.patch(`/properties/${server.second._id}`, { emailAlias });
  await expect(change('vistadelmar')).rejects.toMatchObject({ code: 'ALIAS_TAKEN' });
  // One case for each rule: a space and an @ sign, a dot at the end, a dot at the start, and two
  // dots in a row.
  for (const wrong of ['los almendros@x', 'ventas.', '.ventas', 'los..almendros']) {
    await expect(change(wrong)).rejects.toMatchObject({ status: 400 });
  }
  await change('almendros');
  // An empty alias isn't a wrong one. It takes the alias away again.
  expect((await change('')).property.emailAlias).toBe('');
});

test('each provider of the assistant has its own key, which no answer holds', async () => {
  const propertyId = server.building._id;
  const read = () => operator.get(`/ai-config?propertyId=${propertyId}`);
  const choose = (provider: string, more = {}) => operator.put('/ai-config', { propertyId, provider, ...more });
  // toEqual allows no further fields, so an answer that also held the key would fail here and
  // after the key is set.
  expect(await read()).toEqual({ provider: 'oauth', model: '', hasKey: false });
  await expect(choose('claude')).rejects.toMatchObject({ code: 'KEY_MISSING' });
  expect(await choose('claude', { apiKey: 'secreta', model: 'm1' })).toEqual({
    provider: 'claude',
    model: 'm1',
    hasKey: true,
  });
  // The key saved for claude a moment ago doesn't count for gemini. Each provider needs one of its
  // own before it can be chosen.
  await expect(choose('gemini')).rejects.toMatchObject({ code: 'KEY_MISSING' });
  await choose('off');
  expect(await server.as('board').get('/topics/ai-summary')).toMatchObject({ aiDisabled: true });
  // The plain request answers with aiDisabled, so the screen can still be drawn. Asking for a new
  // summary can't be met at all and fails with 503, with the same flag in its data.
  const anew = server.as('board').get('/topics/ai-summary?refresh=1');
  await expect(anew).rejects.toMatchObject({ status: 503, data: { aiDisabled: true } });
  // No key is sent this time. It was kept while the assistant was off, so the operator needn't
  // type it again.
  expect(await choose('claude')).toMatchObject({ hasKey: true });
});
