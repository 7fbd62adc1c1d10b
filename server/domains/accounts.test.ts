/** @jest-environment node */
import { startServer, type LocalServer } from '../app';
import { DAY, MINUTE } from '../clock';

let server: LocalServer;
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

/**
 * What a sign-up needs except the e-mail, the building and the units, which each test adds.
 */
const account = { firstName: 'Ana', lastName: 'Ríos', phone: '6000-0000', password: 'secreto', acceptPrivacy: true };
const eva = { firstName: 'Eva', lastName: 'Him', phone: '6111-1111' };
/**
 * `as()` without a name is a caller who isn't signed in. The default password is that of
 * `account`; the demo people have another one, which has to be passed.
 */
const signIn = (email: string, password = account.password) => server.as().post('/auth/login', { email, password });
const tokenOf = (link: string) => link.split('/').at(-1)!;
const registrationLink = async (rotate = false) =>
  (await server.as('admin').post(`/properties/${server.building._id}/registration-link`, { rotate })).url as string;

describe('an owner registers', () => {
  test('and gets in once one unit is approved; the role is never theirs to choose', async () => {
    const found = await server.as().get(`/properties/by-registration-token/${tokenOf(await registrationLink())}`);
    expect(found).toMatchObject({ propertyId: server.building._id, name: 'PH Vista del Mar' });
    const unitIds = [server.units['A-1A']._id, server.units['A-1B']._id];
    // The capitals in the e-mail and the ADMIN role are both there to be ignored: the sign-ins
    // below use other spellings, and the profile says OWNER.
    const body = { ...account, email: 'Ana@Casa.com', role: 'ADMIN', propertyId: found.propertyId, unitIds };
    expect(await server.as().post('/auth/register', body)).toEqual({});
    expect(await server.as().post('/auth/register', body)).toEqual({}); // again, since the first answer got lost
    await expect(signIn('ana@casa.com')).rejects.toMatchObject({ status: 403, code: 'ACCOUNT_PENDING' });
    // Signing up again for another unit must not send them to the sign-in, which would refuse them.
    const corrected = { ...body, unitIds: [server.units['A-1C']._id] };
    // An identical body counts as a repeat and got the same empty answer. A different unit
    // doesn't, so this one is told that the account is waiting.
    await expect(server.as().post('/auth/register', corrected)).rejects.toMatchObject({
      code: 'ACCOUNT_PENDING',
      message: expect.stringContaining('ella puede corregirla'),
    });

    const admin = server.as('admin');
    const { memberships } = await admin.get('/auth/pending-memberships');
    const asked = memberships.filter((each: { user: { email: string } }) => each.user.email === 'ana@casa.com');
    // Exactly two, though the sign-up was sent twice: matching an array also checks its length.
    expect(asked).toMatchObject([{ unitLabel: 'Torre A · Piso 1 · 1A' }, { unitLabel: 'Torre A · Piso 1 · 1B' }]);
    await admin.patch(`/auth/memberships/${asked[0]._id}`, { status: 'REJECTED' });
    // One refusal doesn't settle the account while the other unit is undecided.
    await expect(signIn('ana@casa.com')).rejects.toMatchObject({ code: 'ACCOUNT_PENDING' });
    await admin.patch(`/auth/memberships/${asked[1]._id}`, { status: 'APPROVED' });
    const { user } = await signIn('ANA@casa.com');
    expect(user).toMatchObject({ role: 'OWNER', activeRole: 'OWNER', unitId: { number: '1B' }, properties: [{}] });
  });

  // A function, since the table of cases is built before `beforeEach` has set `server`.
  const elsewhere = () => ({ unitIds: [server.store.units.of(server.second._id)[0]._id] });
  test.each([
    ['a unit of another building', elsewhere, 400],
    ['no unit', () => ({ unitIds: [] }), 400],
    ['a building without a link', () => ({ propertyId: server.second._id, ...elsewhere() }), 400],
    ['no consent', () => ({ acceptPrivacy: false }), 400],
    ['a short password', () => ({ password: 'corta' }), 400],
    ['a taken e-mail', () => ({ email: 'OWNER@demo.pa' }), 409],
  ])('%s is refused, and leaves nobody behind', async (_name, wrong, status) => {
    // The building needs a link of its own, or the cases could be refused for the lack of one
    // instead of for what they get wrong.
    await registrationLink();
    const before = server.store.people.all().length;
    const unitIds = [server.units['A-1A']._id];
    // `wrong()` is spread last, so that it replaces what the case is about in a body that is
    // otherwise valid.
    const body = { ...account, email: 'ana@casa.com', propertyId: server.building._id, unitIds, ...wrong() };
    await expect(server.as().post('/auth/register', body)).rejects.toMatchObject({ status });
    // The same count as before shows that a refused sign-up leaves no half-made person in the
    // store.
    expect(server.store.people.all()).toHaveLength(before);
  });

  test('a new link voids the old one; whoever has an account joins with it, once for each unit', async () => {
    const old = tokenOf(await registrationLink());
    // Without `rotate` the existing link is returned, so asking for it again doesn't break the
    // copies already handed out.
    expect(tokenOf(await registrationLink())).toBe(old);
    const token = tokenOf(await registrationLink(true));
    await expect(server.as().get(`/properties/by-registration-token/${old}`)).rejects.toMatchObject({ status: 404 });

    const newcomer = server.as('newcomer');
    const body = { token, unitIds: [server.units['A-1A']._id] };
    const ask = () => newcomer.post('/properties/join-by-token', body);
    expect(await ask()).toEqual({});
    expect(await ask()).toEqual({ message: 'Tu solicitud ya espera a la administración.' });
    // One request for two calls. The rest of the array is checked too, so that a second one can't
    // go unnoticed.
    const [request, ...others] = server.store.places.where((place) => place.userId === server.people.newcomer._id);
    expect(others).toEqual([]);
    // A signed-in person can't approve their own request, even with its id at hand.
    await expect(newcomer.patch(`/auth/memberships/${request._id}`, { status: 'APPROVED' })).rejects.toMatchObject({
      status: 403,
    });
    const decide = (status: string) =>
      server.as('admin').patch(`/auth/approve/${server.people.newcomer._id}`, { status });
    await decide('REJECTED');
    await signIn('newcomer@demo.pa', 'demo1234'); // the account was there before
    // A refusal isn't final: the same call makes a new request, which can be approved. Once the
    // unit is theirs, asking again is a conflict and no longer a harmless repeat.
    await ask();
    await decide('APPROVED');
    await expect(ask()).rejects.toMatchObject({ status: 409 });
    // The open app finds out about their first building from the profile.
    expect((await newcomer.get('/auth/profile')).user).toMatchObject({ activeRole: 'OWNER', unitId: { number: '1A' } });
  });
});

test('a decision sent again is no failure and tells nobody twice; the opposite one is refused', async () => {
  const admin = server.as('admin');
  const [{ _id, user }] = (await admin.get('/auth/pending-memberships')).memberships;
  // The same request can be decided by its own id or through the person who made it, and a repeat
  // has to be accepted on both paths.
  const paths = [`/auth/memberships/${_id}`, `/auth/approve/${user._id}`];
  await admin.patch(paths[0], { status: 'APPROVED' });
  for (const path of paths) await admin.patch(path, { status: 'APPROVED' });
  expect(server.outbox.mails.filter(({ to }) => to === user.email)).toHaveLength(1);
  await expect(admin.patch(paths[0], { status: 'REJECTED' })).rejects.toMatchObject({ status: 409 });
  // The two paths refuse differently: a conflict for the membership, but 404 for the person, so a
  // client has to expect either.
  await expect(admin.patch(paths[1], { status: 'REJECTED' })).rejects.toMatchObject({ status: 404 });
});

test.each(['accept', 'reject'])('an invitation can be sent the same answer twice: %s', async (answer) => {
  await server.as('owner').post('/residents', { ...eva, email: 'newcomer@demo.pa' });
  const newcomer = server.as('newcomer');
  // The id is read before the first answer, since an accepted invitation is no longer listed.
  const [{ membershipId }] = (await newcomer.get('/auth/invitations')).invitations;
  await newcomer.post(`/auth/invitations/${membershipId}/${answer}`);
  await newcomer.post(`/auth/invitations/${membershipId}/${answer}`);
  // Accepting twice must not add a second place. A rejected invitation leaves none behind, and
  // rejecting it once more still has to succeed.
  expect(server.store.placesOf(server.people.newcomer._id)).toHaveLength(answer === 'accept' ? 1 : 0);
});

test('a resident who becomes the owner of their unit holds it once', async () => {
  const body = { token: tokenOf(await registrationLink()), unitIds: [server.units['A-5B']._id] };
  await server.as('resident').post('/properties/join-by-token', body);
  await server.as('admin').patch(`/auth/approve/${server.people.resident._id}`, { status: 'APPROVED' });
  const { user } = await server.as('resident').get('/auth/profile');
  // One entry, so the approved ownership took the place of the residency instead of standing
  // beside it.
  expect(user.properties).toMatchObject([{ role: 'OWNER', unit: { number: '5B' } }]);
});

describe('an owner brings people in', () => {
  test('a prepared account is completed once, with an e-mail of its own when it has none', async () => {
    const fields = { firstName: 'Eva', lastName: 'Him', phone: '6111-1111', isTenant: true };
    const { inviteLink } = await server.as('owner').post('/residents', fields);
    const path = `/residents/activation/${tokenOf(inviteLink)}`;
    expect(await server.as().get(path)).toMatchObject({
      ...fields,
      emailRequired: true,
      unitLabel: 'Torre A · Piso 5 · 5B',
      propertyName: 'PH Vista del Mar',
    });

    // The refusal doesn't use up the link: the next call activates the account through the same
    // path.
    await expect(server.as().post(path, { ...account, email: 'owner@demo.pa' })).rejects.toMatchObject({
      code: 'EMAIL_EXISTS',
      message: expect.stringContaining('Pide al propietario que te agregue'),
    });
    expect(await server.as().post(path, { ...account, email: 'Eva@casa.com' })).toEqual({ email: 'eva@casa.com' });
    // `isTenant` was set by the owner and isn't in the activation's body, so it has to come from
    // the prepared account.
    expect((await signIn('eva@casa.com')).user).toMatchObject({ activeRole: 'RESIDENT', isTenant: true });
    await expect(server.as().post(path, { ...account, email: 'Eva@casa.com' })).rejects.toMatchObject({
      status: 404,
      message: expect.stringContaining('Si ya activaste tu cuenta, inicia sesión'),
    });
    await expect(server.as('resident').post('/residents', fields)).rejects.toMatchObject({ status: 403 });
  });

  test('an account that waits for its activation has no password that works, nor can one be set by e-mail', async () => {
    const fields = { firstName: 'Eva', lastName: 'Him', phone: '6', email: 'eva@casa.com' };
    const { inviteLink } = await server.as('owner').post('/residents', fields);
    expect(server.outbox.mails).toMatchObject([{ to: 'eva@casa.com', link: inviteLink }]);
    await expect(signIn('eva@casa.com', '')).rejects.toMatchObject({ status: 401 });
    await server.as().post('/auth/forgot-password', { email: 'eva@casa.com' });
    // Still just the invitation: the request for a code succeeds but sends nothing, so it doesn't
    // show that the account is waiting.
    expect(server.outbox.mails).toHaveLength(1);
  });

  test('links are good for a month; one that is sent again voids the last, and none opens an account in use', async () => {
    const owner = server.as('owner');
    const { link } = await owner.post('/residents/invite-link', { maxUses: 1 });
    const fields = { firstName: 'Eva', lastName: 'Him', phone: '6', email: 'eva@casa.com' };
    const { inviteLink } = await owner.post('/residents', fields);
    const eva = server.store.people.find(({ email }) => email === fields.email)!;
    const sendAgain = async () => (await owner.post(`/residents/${eva._id}/invite`)).inviteLink as string;
    const activation = (sent: string) => `/residents/activation/${tokenOf(sent)}`;
    // Looks with a GET, which doesn't use a link up, so the same link can be tried at several
    // times.
    const isDead = (path: string) => expect(server.as().get(path)).rejects.toMatchObject({ status: 404 });

    const second = await sendAgain();
    await isDead(activation(inviteLink));
    server.clock.move(29 * DAY);
    await server.as().get(activation(second));
    // 29 + 2 = 31 days since the second link was made. The unit's link from the start of the test
    // is as old, so it has to be dead too.
    server.clock.move(2 * DAY);
    await isDead(activation(second));
    await isDead(`/residents/invite-link/${tokenOf(link)}`);

    // `account` has no e-mail, so the one that the owner gave is kept and used for the sign-in.
    await server.as().post(activation(await sendAgain()), account);
    await signIn('eva@casa.com');
    await expect(sendAgain()).rejects.toMatchObject({ status: 409 });
  });

  test("a unit's link lets in as many people as it was made for", async () => {
    const { link } = await server.as('owner').post('/residents/invite-link', { maxUses: 1, isTenant: false });
    const path = `/residents/invite-link/${tokenOf(link)}`;
    expect(await server.as().get(path)).toMatchObject({ isTenant: false, propertyName: 'PH Vista del Mar' });
    const register = (email: string) => server.as().post(`${path}/register`, { ...account, email });
    // A failed sign-up must not count as a use, or the single place would be gone before the next
    // call.
    await expect(register('owner@demo.pa')).rejects.toMatchObject({ code: 'EMAIL_EXISTS' });
    await register('ana@casa.com');
    expect(await register('ana@casa.com')).toEqual({ email: 'ana@casa.com' }); // again, since the first answer got lost
    expect((await signIn('ana@casa.com')).user).toMatchObject({ activeRole: 'RESIDENT', unitId: { number: '5B' } });
    // The one use is spent, so a new person gets 410, unlike the 404 of an expired link.
    await expect(register('eva@casa.com')).rejects.toMatchObject({ status: 410 });
  });

  test('what an owner handed out ends with their place in the unit', async () => {
    const owner = server.as('owner');
    const { link } = await owner.post('/residents/invite-link', { maxUses: 5 });
    const { inviteLink } = await owner.post('/residents', { firstName: 'Eva', lastName: 'Him', phone: '6' });
    await owner.post('/residents', { ...eva, email: 'newcomer@demo.pa' });
    // The place is edited right in the store, so no call gets the chance to revoke what was handed
    // out. The link, the activation and the invitation all have to turn out invalid when they are
    // used.
    server.store.placesOf(server.people.owner._id)[0].unitId = server.units['A-1A']._id; // moved within the building
    await expect(server.as().get(`/residents/invite-link/${tokenOf(link)}`)).rejects.toMatchObject({ status: 404 });
    await expect(server.as().get(`/residents/activation/${tokenOf(inviteLink)}`)).rejects.toMatchObject({
      status: 404,
    });
    expect((await server.as('newcomer').get('/auth/invitations')).invitations).toEqual([]);
  });

  test('whoever registered as an owner by mistake can be taken in as a resident, before or after a refusal', async () => {
    await registrationLink();
    const unitIds = [server.units['A-1A']._id];
    const takeIn = (email: string) => server.as('owner').post('/residents', { ...eva, email });
    const refuse = (email: string) => {
      const { _id } = server.store.people.find((each) => each.email === email)!;
      return server.as('admin').patch(`/auth/approve/${_id}`, { status: 'REJECTED' });
    };
    // The same events in two orders: the first person is refused and then taken in, the second is
    // taken in while the request is still open and refused afterwards. Both must be able to sign
    // in at the end.
    for (const email of ['ana@casa.com', 'eva@casa.com']) {
      await server.as().post('/auth/register', { ...account, email, propertyId: server.building._id, unitIds });
    }
    await refuse('ana@casa.com');
    await expect(signIn('ana@casa.com')).rejects.toMatchObject({ code: 'ACCOUNT_REJECTED' });
    await takeIn('ana@casa.com');
    // No properties yet, as the owner's invitation hasn't been accepted, but the sign-in needed
    // for accepting it works.
    expect((await signIn('ana@casa.com')).user).toMatchObject({ properties: [] });

    await takeIn('eva@casa.com');
    await refuse('eva@casa.com');
    expect((await signIn('eva@casa.com')).user).toMatchObject({ properties: [] });
  });

  test('somebody who has an account is invited, and nobody else can answer for them', async () => {
    const invite = () => server.as('owner').post('/residents', { ...eva, email: 'newcomer@demo.pa' });
    await invite();
    await expect(invite()).rejects.toMatchObject({ status: 409 });
    const newcomer = server.as('newcomer');
    const [{ membershipId, invitedBy }] = (await newcomer.get('/auth/invitations')).invitations;
    expect(invitedBy).toBe('Andrés Peñalba');
    const accept = `/auth/invitations/${membershipId}/accept`;
    // 404 and not 403, so the answer doesn't tell another person that the invitation exists.
    await expect(server.as('resident').post(accept)).rejects.toMatchObject({ status: 404 });
    // It waits for the person, not for the administration.
    const decide = server.as('admin').patch(`/auth/memberships/${membershipId}`, { status: 'APPROVED' });
    await expect(decide).rejects.toMatchObject({ status: 403 });

    await newcomer.post(accept);
    expect((await newcomer.get('/auth/profile')).user).toMatchObject({ activeRole: 'RESIDENT' });
    expect((await newcomer.get('/auth/invitations')).invitations).toEqual([]);
  });
});

describe('a forgotten password', () => {
  // Reads the code from the last mail in the outbox. For an address that gets no mail, that is an
  // earlier mail's code or an empty text, so the result is of use only for known addresses.
  const forgot = async (email = 'Owner@demo.pa') => {
    await server.as().post('/auth/forgot-password', { email });
    return /\d{6}/.exec(server.outbox.mails.at(-1)?.text ?? '')?.[0] ?? '';
  };
  const reset = (code: string, email = 'owner@demo.pa', newPassword = 'renovada') =>
    server.as().post('/auth/reset-password', { email, code, newPassword });
  // Gives a six-digit code that is sure to differ from the real one, even if that happens to be
  // 000000.
  const wrong = (code: string) => (code === '000000' ? '000001' : '000000');
  const refused = { status: 400, code: 'WRONG_CODE' };

  test('is replaced with a code, which works once and signs everybody out', async () => {
    // Signed in before the reset, so that there is a session and a device for it to end.
    const signedIn = server.as('owner');
    await signedIn.post('/auth/push-token', { pushToken: 'lost phone', platform: 'android' });
    const code = await forgot();
    expect(await forgot()).toBe(code); // asked for by anybody, it leaves the first mail's code good
    await reset(code);
    await signIn('owner@demo.pa', 'renovada');
    await reset(code); // sent again, since the first answer got lost
    // `undefined` picks the default address. A used code is accepted only with the password that
    // it has already set; with another it is refused, and the next sign-in shows that nothing
    // changed.
    await expect(reset(code, undefined, 'otra-clave')).rejects.toMatchObject(refused);
    await signIn('owner@demo.pa', 'renovada');
    await expect(signedIn.get('/units')).rejects.toMatchObject({ status: 401 });
    server.notify({ user: server.people.owner._id }, { type: 'TEST', title: '', message: '' });
    // The reset has dropped the push token as well, so the lost phone gets nothing more.
    expect(server.outbox.pushes).toEqual([]);
  });

  test('keeps its code for a while and a few tries; an unknown e-mail gets the same answers', async () => {
    const late = await forgot();
    server.clock.move(16 * MINUTE);
    await expect(reset(late)).rejects.toMatchObject(refused);

    const code = await forgot();
    for (let tries = 0; tries < 5; tries += 1) await expect(reset(wrong(code))).rejects.toMatchObject(refused);
    // Five wrong tries end the code, so the sixth is refused even though it is right.
    await expect(reset(code)).rejects.toMatchObject(refused);

    const mails = server.outbox.mails.length;
    await forgot('nobody@casa.com');
    expect(server.outbox.mails).toHaveLength(mails);
    // The same status and code as for a known address; the outbox alone shows the difference.
    await expect(reset('123456', 'nobody@casa.com')).rejects.toMatchObject(refused);
  });
});

describe('ten wrong tries', () => {
  const refused = { status: 429, data: { message: expect.stringContaining('Espera 15 minutos') } };
  const reset = (email: string, code: string) =>
    server.as().post('/auth/reset-password', { email, code, newPassword: 'renovada' });
  // Each attempt has to fail, but not yet because of the limit, so a limit that set in too early
  // would be noticed.
  const tenTimes = async (attempt: () => Promise<unknown>) => {
    for (let tries = 0; tries < 10; tries += 1) await expect(attempt()).rejects.not.toMatchObject({ status: 429 });
  };

  test.each(['owner@demo.pa', 'nobody@casa.com'])(
    'of a password or a code make %s wait, each for itself',
    async (email) => {
      await tenTimes(() => signIn(email, 'falsa'));
      // The capitals show that tries are counted per address, however it is spelled.
      await expect(signIn(email.toUpperCase())).rejects.toMatchObject(refused);
      // The password tries are used up by now, so ten code tries that still get through show that
      // the two are counted apart.
      await tenTimes(async () => {
        await server.as().post('/auth/forgot-password', { email }); // each code is good for five tries
        await reset(email, 'wrong');
      });
      await expect(reset(email, 'wrong')).rejects.toMatchObject(refused);
      await signIn('resident@demo.pa', 'demo1234');
    },
  );

  test('let in whoever waits, or makes a new password', async () => {
    await tenTimes(() => signIn('owner@demo.pa', 'falsa'));
    // Signing up again would also tell whether a password is right.
    const again = { ...account, email: 'owner@demo.pa', password: 'demo1234', propertyId: server.building._id };
    await registrationLink();
    const unitIds = [server.units['A-5B']._id];
    await expect(server.as().post('/auth/register', { ...again, unitIds })).rejects.toMatchObject(refused);
    // The move leaves 50 ms of the wait, and the real pause of 60 ms covers them.
    server.clock.move(15 * MINUTE - 50);
    await new Promise((resolve) => setTimeout(resolve, 60));
    // A wrong password gets 401 again instead of 429: the wait has ended by itself, and one new
    // mistake doesn't restart it.
    await expect(signIn('owner@demo.pa', 'falsa')).rejects.toMatchObject({ status: 401 });
    await signIn('owner@demo.pa', 'demo1234');

    // With the mistake above still counted, the tenth try here would already get 429, so the
    // successful sign-in has to clear the count.
    await tenTimes(() => signIn('owner@demo.pa', 'falsa'));
    await server.as().post('/auth/forgot-password', { email: 'owner@demo.pa' });
    await reset('owner@demo.pa', /\d{6}/.exec(server.outbox.mails.at(-1)!.text)![0]);
    await signIn('owner@demo.pa', 'renovada');

    await tenTimes(() => signIn('ana@casa.com', 'falsa'));
    await server.as().post('/auth/register', { ...again, email: 'ana@casa.com', unitIds });
    // ACCOUNT_PENDING and not 429: ten failures on an address that nobody had yet don't hold up
    // the person who registers with it.
    await expect(signIn('ana@casa.com', 'demo1234')).rejects.toMatchObject({ code: 'ACCOUNT_PENDING' });
  });
});

test('a changed password keeps the session that changed it, and no other', async () => {
  // Two sessions of the same person, to tell the one that makes the change from the rest.
  const [here, elsewhere] = [server.as('owner'), server.as('owner')];
  const change = (currentPassword: string) =>
    here.post('/auth/change-password', { currentPassword, newPassword: 'renovada' });
  await expect(change('falsa')).rejects.toMatchObject({ status: 400, code: 'WRONG_CURRENT_PASSWORD' });
  await change('demo1234');
  await here.get('/units');
  await expect(elsewhere.get('/units')).rejects.toMatchObject({ status: 401 });

  // Somebody who finds the phone unlocked can't guess the password either.
  for (let tries = 0; tries < 10; tries += 1) await expect(change('falsa')).rejects.toMatchObject({ status: 400 });
  // The right password this time, yet refused, so the count is looked at before the password. The
  // sign-in after it works, so that has a count of its own.
  await expect(change('renovada')).rejects.toMatchObject({ status: 429 });
  await signIn('owner@demo.pa', 'renovada');
});

test("another person's e-mail can't be taken over", async () => {
  // The address differs from the stored one by a capital letter, and still counts as taken.
  const taken = server.as('owner').patch('/auth/profile', { email: 'Resident@demo.pa' });
  await expect(taken).rejects.toMatchObject({ status: 409 });
});

test('preferences are kept one by one, and keep the phone silent', async () => {
  const owner = server.as('owner');
  await owner.patch('/auth/notification-preferences', { ai: false });
  await owner.patch('/auth/notification-preferences', { visits: false, role: true });
  // The second call leaves `ai` alone, and `role: true` doesn't show up: what is switched on is
  // the default and isn't kept.
  expect((await owner.get('/auth/profile')).user.notificationPreferences).toEqual({ ai: false, visits: false });

  await owner.post('/auth/push-token', { pushToken: 'device', platform: 'android' });
  for (const preference of ['visits', 'packages'] as const) {
    server.notify({ user: server.people.owner._id }, { type: 'TEST', title: preference, message: '', preference });
  }
  expect(server.outbox.pushes).toMatchObject([{ title: 'packages' }]);
});

test('a deleted account is gone with its tokens, places and devices', async () => {
  const owner = server.as('owner');
  await owner.post('/auth/push-token', { pushToken: 'device', platform: 'android' });
  await owner.delete('/auth/me');
  await expect(owner.get('/auth/profile')).rejects.toMatchObject({ status: 401 });
  await expect(signIn('owner@demo.pa', 'demo1234')).rejects.toMatchObject({ status: 401 });
  const { members } = await server.as('admin').get(`/units/${server.units['A-5B']._id}/members`);
  // A match with one element also rules out the owner, whose place has gone with the account.
  expect(members).toMatchObject([{ firstName: 'Camila' }]);
  server.notify({ unit: server.units['A-5B']._id }, { type: 'TEST', title: '', message: '' });
  expect(server.outbox.pushes).toEqual([]);
});

test('the members of a unit are known to its people and the staff, with the other units they hold here', async () => {
  const { store, people, units, second } = server;
  const [elsewhere] = store.units.of(second._id);
  const owner = { userId: people.owner._id, role: 'OWNER' as const };
  // An approved unit in another building and a pending one in this building: neither may be
  // counted. The 1 expected for the owner is the other unit that the demo data gives them here.
  store.places.add({ ...owner, propertyId: second._id, unitId: elsewhere._id, status: 'APPROVED' });
  store.places.add({ ...owner, propertyId: server.building._id, unitId: units['A-1A']._id, status: 'PENDING' });
  const { members } = await server.as('admin').get(`/units/${units['A-5B']._id}/members`);
  expect(members).toMatchObject([
    { firstName: 'Camila', otherUnitsCount: 0 },
    { firstName: 'Andrés', otherUnitsCount: 1 },
  ]);
  // Guards and the board only choose one of them, so they see no contact data.
  const seen = (await server.as('guard').get(`/units/${units['A-5B']._id}/members`)).members[0];
  // The whole list of keys is compared, so an added field with contact data would fail this test.
  expect(Object.keys(seen).sort()).toEqual(['_id', 'firstName', 'isActive', 'isTenant', 'lastName', 'role']);
  const byNeighbor = server.as('neighbor').get(`/units/${units['A-5B']._id}/members`);
  await expect(byNeighbor).rejects.toMatchObject({ status: 403 });
});
