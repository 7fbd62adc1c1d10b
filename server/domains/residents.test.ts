/** @jest-environment node */
import { startServer, type LocalServer } from '../app';
import { createClient } from '../client';

/**
 * Replaced before each test, so the helpers below read it when they are called and must not keep a
 * client from an earlier test.
 */
let server: LocalServer;
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

/**
 * What an owner types about a resident. It has no email, so each test adds the address that its
 * case needs.
 */
const eva = { firstName: 'Eva', lastName: 'Him', phone: '6111-1111', isTenant: true };
/**
 * What the invited person sends to activate. The password is the default of signIn, so an
 * activated account can sign in without naming it.
 */
const account = { firstName: 'Eva', lastName: 'Him', phone: '6111-1111', password: 'secreto', acceptPrivacy: true };
const signIn = (email: string, password = 'secreto') => server.as().post('/auth/login', { email, password });
/**
 * The token is the last segment of the link's path.
 */
const tokenOf = (link: string) => link.split('/').at(-1)!;
const activate = (link: string, email?: string) =>
  server.as().post(`/residents/activation/${tokenOf(link)}`, { ...account, email });
type Listed = { _id: string; firstName: string; email: string };
/**
 * Finds people by the first name that the asking owner sees, so after a rename the new name is
 * needed. Gives undefined if nobody matches.
 */
const listed = async (firstName: string, as: 'owner' | 'neighbor' = 'owner') =>
  (await server.as(as).get('/residents')).residents.find((each: Listed) => each.firstName === firstName);

test('a tenant is invited, gets in, is corrected, switched off with the phone signed out, and let in again', async () => {
  const owner = server.as('owner');
  // The capital letter is deliberate: the list below has the address in lower case.
  const { inviteLink } = await owner.post('/residents', { ...eva, email: 'Eva@casa.com' });
  const { _id, ...invited } = await listed('Eva');
  expect(invited).toMatchObject({ email: 'eva@casa.com', pendingAcceptance: true, isActive: true, isTenant: true });
  // An invitation that is still pending can't be switched off like a resident.
  await expect(owner.delete(`/residents/${_id}`)).rejects.toMatchObject({ status: 409 });

  await activate(inviteLink);
  // The new phone is stored, but the address of an activated account stays as it was, without an
  // error.
  await owner.patch(`/residents/${_id}`, { ...eva, phone: '6222-2222', email: 'otra@casa.com' });
  expect(await listed('Eva')).toMatchObject({ email: 'eva@casa.com', phone: '6222-2222', pendingAcceptance: false });
  await expect(owner.post(`/residents/${_id}/invite`)).rejects.toMatchObject({ status: 409 });

  const { token } = await signIn('eva@casa.com');
  const phone = createClient(`${server.url}/api`, token);
  // Shows that the token works beforehand, so the 401 further down comes from switching Eva off.
  await phone.get('/auth/profile');
  // The second round checks that switching off somebody who is already off succeeds too.
  for (let twice = 0; twice < 2; twice++) await owner.delete(`/residents/${_id}`);
  await expect(phone.get('/auth/profile')).rejects.toMatchObject({ status: 401 });
  // The password is right, so the answer is 403 and not a failed login.
  await expect(signIn('eva@casa.com')).rejects.toMatchObject({ status: 403 });
  expect(await listed('Eva')).toMatchObject({ isActive: false });
  await owner.post(`/residents/${_id}/reactivate`);
  // Needs no expect: a refused login rejects and fails the test. The password from before still
  // works.
  await signIn('eva@casa.com');
});

test('a child without an address lives there at once, and is waited for from the moment one is stored', async () => {
  const owner = server.as('owner');
  await owner.post('/residents', { ...eva, isTenant: false });
  const child = await listed('Eva');
  expect(child).toMatchObject({ email: '', isActive: true, pendingAcceptance: false });

  // The address belongs to another account. The phone is changed in the same request to show that
  // a refusal stores none of it.
  const taken = owner.patch(`/residents/${child._id}`, { ...eva, phone: '1', email: 'neighbor@demo.pa' });
  await expect(taken).rejects.toMatchObject({ status: 409, message: expect.stringContaining('correo') });
  expect(await listed('Eva')).toMatchObject({ phone: eva.phone });

  // Unlike a pending invitation, a resident without an address can be switched off. The address is
  // then added while they are off, and activation makes them active again.
  await owner.delete(`/residents/${child._id}`);
  await owner.patch(`/residents/${child._id}`, { ...eva, email: 'eva@casa.com' });
  const { inviteLink } = await owner.post(`/residents/${child._id}/invite`);
  expect(await listed('Eva')).toMatchObject({ pendingAcceptance: true });
  await activate(inviteLink);
  expect(await listed('Eva')).toMatchObject({ pendingAcceptance: false, isActive: true });
});

test('of somebody with an account, an owner sees only what they typed, and gets no activation link', async () => {
  const owner = server.as('owner');
  await owner.post('/residents', { ...eva, email: 'newcomer@demo.pa' });
  const { _id, ...invited } = await listed('Eva');
  // The account is in the name of Iván Sánchez, but until he accepts, the owner reads back their
  // own entry.
  expect(invited).toMatchObject({ ...eva, pendingAcceptance: true });
  await owner.patch(`/residents/${_id}`, { ...eva, firstName: 'Evita' });
  const { inviteLink, ...whom } = await owner.post(`/residents/${_id}/invite`);
  // toEqual allows no further fields, so anything else about the account in the answer would fail
  // here. The name follows the correction to Evita.
  expect(whom).toEqual({ residentName: 'Evita Him', residentPhone: eva.phone });
  // The link leads to the page of invitations and carries no activation token.
  expect(new URL(inviteLink).pathname).toBe('/cuenta/invitaciones');

  const newcomer = server.as('newcomer');
  const [{ membershipId }] = (await newcomer.get('/auth/invitations')).invitations;
  await newcomer.post(`/auth/invitations/${membershipId}/accept`);
  // Accepting swaps the typed name for the account's own, while the id stays the same.
  expect(await listed('Iván')).toMatchObject({ _id, lastName: 'Sánchez', pendingAcceptance: false });
});

test('somebody whom two units have invited gets the activation link alone, by mail', async () => {
  const first = (await server.as('owner').post('/residents', { ...eva, email: 'eva@casa.com' })).inviteLink;
  // The exact match proves that the second owner is given no link in the answer.
  expect(await server.as('neighbor').post('/residents', { ...eva, email: 'eva@casa.com' })).toEqual({ invited: true });
  // The second invitation has made the link that the first owner holds useless.
  await expect(activate(first)).rejects.toMatchObject({ status: 404 });
  const { _id } = await listed('Eva', 'neighbor');
  const { inviteLink } = await server.as('neighbor').post(`/residents/${_id}/invite`);
  expect(new URL(inviteLink).pathname).toBe('/cuenta/invitaciones');

  // The last mail is the one from the neighbor's repeated invitation, and its link does activate
  // the account.
  const { to, link } = server.outbox.mails.at(-1)!;
  expect(to).toBe('eva@casa.com');
  await activate(link!);
  const { user } = await signIn('eva@casa.com');
  // toMatchObject also compares the length of arrays, so Eva belongs to the neighbor's unit alone
  // and not to the first owner's.
  expect(user.properties).toMatchObject([{ unit: { number: '5A' } }]);
});

test('whoever was invited twice and answered once is still unknown to the other owner', async () => {
  await server.as('owner').post('/residents', { ...eva, email: 'eva@casa.com' });
  await server.as('neighbor').post('/residents', { ...eva, email: 'eva@casa.com' });
  const { link } = server.outbox.mails.at(-1)!;
  // Posts directly instead of using activate, because name and phone must differ from what the
  // owners typed to tell the two views apart.
  await server.as().post(`/residents/activation/${tokenOf(link!)}`, { ...account, firstName: 'Evelia', phone: '6999' });
  expect(await listed('Evelia', 'neighbor')).toMatchObject({ phone: '6999', pendingAcceptance: false });
  // The first owner's invitation is unanswered, so they still see the typed name and phone.
  expect(await listed('Eva')).toMatchObject({ phone: eva.phone, pendingAcceptance: true });
});

test("an owner can't change the data of residents who also belong elsewhere", async () => {
  await server.as('owner').post('/residents', { ...eva, email: 'neighbor@demo.pa' });
  const neighbor = server.as('neighbor');
  const [{ membershipId, property }] = (await neighbor.get('/auth/invitations')).invitations;
  // Before accepting, the invited person reads just these four fields of the building. The
  // comparison covers their order too.
  expect(Object.keys(property)).toEqual(['_id', 'name', 'address', 'city']);
  await neighbor.post(`/auth/invitations/${membershipId}/accept`);
  const { _id, firstName, lastName, phone } = server.people.neighbor;
  const correct = (fields: object) => server.as('owner').patch(`/residents/${_id}`, fields);
  await correct({ firstName, lastName, phone }); // saved as it was
  await expect(correct({ firstName, lastName, phone: '6999' })).rejects.toMatchObject({ status: 403 });
  await server.as('owner').delete(`/residents/${_id}`);
  // Removal from the owner's unit leaves the neighbor's access to their own residents intact.
  await neighbor.get('/residents');
});

test('who sold the unit and stayed as its resident lets nobody in any more', async () => {
  const owner = server.as('owner');
  const { inviteLink } = await owner.post('/residents', { ...eva, email: 'eva@casa.com' });
  const { link } = await owner.post('/residents/invite-link', { maxUses: 5 });
  // Changes the role in the stored places after both links were made, so the links themselves are
  // unaltered and only the inviter's standing differs.
  for (const place of server.store.placesOf(server.people.owner._id)) place.role = 'RESIDENT';
  await expect(activate(inviteLink)).rejects.toMatchObject({ status: 404 });
  // This link has room for five uses, so the refusal isn't for lack of them.
  const register = server
    .as()
    .post(`/residents/invite-link/${tokenOf(link)}/register`, { ...account, email: 'a@b.pa' });
  await expect(register).rejects.toMatchObject({ status: 404 });
});

test('only the owner of a unit manages its residents', async () => {
  const [mine] = (await server.as('owner').get('/residents')).residents as Listed[];
  const path = `/residents/${mine._id}`;
  const refusals = async (as: 'resident' | 'neighbor' | 'admin') => {
    const client = server.as(as);
    const tries = [
      client.patch(path, eva),
      client.delete(path),
      client.post(`${path}/reactivate`),
      client.post(`${path}/invite`),
    ];
    // A call that succeeds gives false instead of a status, so it would show up in the comparison.
    return (await Promise.allSettled(tries)).map((each) => each.status === 'rejected' && each.reason.status);
  };
  // The owner of another unit is told that the resident doesn't exist; people who own no unit are
  // refused with 403.
  expect(await refusals('neighbor')).toEqual(Array(4).fill(404));
  expect(await refusals('resident')).toEqual(Array(4).fill(403));
  expect(await refusals('admin')).toEqual(Array(4).fill(403));
  await expect(server.as('resident').get('/residents')).rejects.toMatchObject({ status: 403 });

  // A seat on the board, held with another unit, makes no owner of a tenant.
  const { resident } = server.people;
  const { propertyId } = server.store.placesOf(resident._id)[0];
  const seat = { propertyId, unitId: server.units['A-1A']._id, role: 'OWNER', isBoardMember: true } as const;
  // Stored directly as approved, so the resident now has an OWNER place in A-1A beside their own,
  // and is still refused.
  server.store.places.add({ ...seat, userId: resident._id, status: 'APPROVED' });
  await expect(server.as('resident').get('/residents')).rejects.toMatchObject({ status: 403 });
});

test('whom the administration switched off, it finds in their unit and no owner lets in again', async () => {
  const { resident } = server.people;
  const place = server.store.placesOf(resident._id)[0];
  // `isBlocked` sets this apart from an owner's switching off, which the owner can undo in the
  // first test.
  Object.assign(place, { status: 'INACTIVE', isBlocked: true });
  // Filters instead of finding, so that absence shows as an empty list.
  const members = async (as: 'admin' | 'owner') =>
    (await server.as(as).get(`/units/${place.unitId}/members`)).members.filter(
      (each: Listed) => each._id === resident._id,
    );
  expect(await members('admin')).toMatchObject([{ isActive: false, otherUnitsCount: 0 }]);
  expect(await members('owner')).toEqual([]);
  // The two ways back in: reactivation by their own owner, and a new invitation to their address
  // from another unit.
  const lettingIn = [
    server.as('owner').post(`/residents/${resident._id}/reactivate`),
    server.as('neighbor').post('/residents', { ...eva, email: resident.email }),
  ];
  await Promise.all(lettingIn.map((call) => expect(call).rejects.toMatchObject({ status: 403 })));
});
