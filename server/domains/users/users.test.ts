/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';
import { createClient } from '../../client';

let server: LocalServer;
// Each test gets its own server, because tests remove people, switch them off and empty the
// outbox. `void` drops the assigned value, so the hook resolves to nothing.
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

type Name = Parameters<LocalServer['as']>[0];
const idOf = (name: NonNullable<Name>) => server.people[name]._id;
const signIn = (email: string, password = 'demo1234') => server.as().post('/auth/login', { email, password });
/**
 * Reads a person through the administration's route, so status and switches are those that
 * `userOf` derives from the places, not the raw records. It rejects with 404 once the person has
 * no place left in the building.
 */
const seen = async (id: string) => (await server.as('admin').get(`/users/${id}`)).user;
/**
 * Writes an approved place in the second building straight into the store. The first building's
 * routes don't show it, but it decides whether an account survives removal, stays signed in, or
 * may be given a new address.
 */
const joinSecond = (name: NonNullable<Name>) =>
  server.store.places.add({
    userId: idOf(name),
    propertyId: server.second._id,
    unitId: server.store.units.of(server.second._id)[0]._id,
    role: 'OWNER',
    status: 'APPROVED',
  });

/**
 * Has no `email`, so that each call must bring its own. Fields spread after it, such as `role`,
 * override these.
 */
const guard = { firstName: 'Raúl', lastName: 'Mena', phone: '6000-1111', role: 'SECURITY', password: 'Turno2345' };

test("only the administration reaches people, and only its own building's", async () => {
  for (const name of ['owner', 'guard', 'board', 'director'] as const) {
    const other = server.as(name);
    // Six calls for each of four roles, so 24 refusals. They run at the same time, which is fine
    // because none of them may change anything.
    const calls = [
      other.get('/users'),
      other.patch(`/users/${idOf('resident')}`, { firstName: 'X' }),
      other.delete(`/users/${idOf('resident')}`),
      other.post('/auth/create-user', { ...guard, email: 'raul@casa.com' }),
      other.post('/units/bulk', { rules: [] }),
      other.delete(`/units/${server.units['A-1A']._id}`),
    ];
    await Promise.all(calls.map((call) => expect(call).rejects.toMatchObject({ status: 403 })));
  }
  // The newcomer now has an account and a place, but none in the admin's building. `personHere`
  // finds no places and answers 404, not the 403 that a wrong role gets.
  joinSecond('newcomer');
  const patch = server.as('admin').patch(`/users/${idOf('newcomer')}`, { firstName: 'X' });
  await expect(patch).rejects.toMatchObject({ status: 404 });
});

test('whom the administration creates gets in at once; sent again it is the same person; never an operator', async () => {
  const admin = server.as('admin');
  const create = (fields: object) => admin.post('/auth/create-user', { ...guard, email: 'Raul@casa.com', ...fields });
  await expect(create({ role: 'SUPER_ADMIN' })).rejects.toMatchObject({ status: 400 });
  await expect(create({ role: 'OWNER', unitIds: [] })).rejects.toMatchObject({ status: 400 });
  // The `propertyId` in the body must be ignored: the sign-in at the end expects the admin's own
  // building. The next call repeats this one with the same password and must add nothing.
  await create({ propertyId: server.second._id });
  await create({});
  const ofUnit = (name: string) => create({ email: 'eva@casa.com', role: 'OWNER', unitIds: [server.units[name]._id] });
  // The second round finds the unit already held in the same role and returns early. A-1B isn't
  // held by this person, so that call goes on to the address check and ends in 409.
  for (const name of ['A-1A', 'A-1A']) await ofUnit(name);
  await expect(ofUnit('A-1B')).rejects.toMatchObject({ status: 409 });
  // With another password the call no longer counts as a repeat, so the address is simply taken.
  await expect(create({ password: 'Otra12345' })).rejects.toMatchObject({ status: 409, code: 'EMAIL_EXISTS' });
  const { user } = await signIn('raul@casa.com', guard.password);
  // In `toMatchObject`, `[{}]` demands an array of exactly one object, whatever it contains. Here
  // it proves that the repeated call left only one building membership to choose from.
  expect(user).toMatchObject({ activeRole: 'SECURITY', propertyId: { _id: server.building._id }, properties: [{}] });
});

describe('switching somebody off', () => {
  // Sends `isActive` alone, which `editUser` takes for a single switch and not for the whole page.
  // Switching on then covers all of the person's places in the building, not just those in
  // `standing`.
  const switchTo = (name: NonNullable<Name>, isActive: boolean) =>
    server.as('admin').patch(`/users/${idOf(name)}`, { isActive });

  test('signs out whoever has no other place, until they are switched on again', async () => {
    // Belongs to the time before the switch: an existing session must end with 401, while a new
    // login is refused with 403. Both carry the same message.
    const signedIn = server.as('resident');
    await switchTo('resident', false);
    // Told why, at once and when they try again.
    const data = { message: 'Tu cuenta está desactivada. Habla con la administración.' };
    await expect(signedIn.get('/units')).rejects.toMatchObject({ status: 401, data });
    await expect(signIn('resident@demo.pa')).rejects.toMatchObject({ status: 403, data });
    // The place is kept as INACTIVE, which `userOf` shows as APPROVED with `isActive` false. That
    // is why the unit is still listed, and why switching on brings back the same role and unit.
    expect(await seen(idOf('resident'))).toMatchObject({ status: 'APPROVED', isActive: false, unitIds: [{}] });
    await switchTo('resident', true);
    expect((await signIn('resident@demo.pa')).user).toMatchObject({ activeRole: 'RESIDENT', unitId: { number: '5B' } });
  });

  test('holds for this building: in another one they stay, and stay signed in', async () => {
    joinSecond('owner');
    const signedIn = server.as('owner');
    await switchTo('owner', false);
    const { user } = await signedIn.get('/auth/profile');
    expect(user).toMatchObject({ propertyId: { _id: server.second._id }, properties: [{}] });
  });

  test('ends what they hear from this building and whom they let in, though they are still elsewhere', async () => {
    // Without a second building the neighbor would be signed out altogether, and silence
    // afterwards would prove nothing about this building's own messages.
    joinSecond('neighbor');
    const [admin, atGate, neighbor] = [server.as('admin'), server.as('guard'), server.as('neighbor')];
    await neighbor.post('/auth/push-token', { pushToken: 'hers', platform: 'android' });
    const visitors = [{ name: 'Zoe' }];
    const announced = { visitType: 'VISIT', expectedDate: server.clock.iso(), visitors };
    const { visit } = await neighbor.post('/visits', announced);
    const unitId = server.units['A-5A']._id;
    const parcel = { unitId, senderName: 'Tienda', recipientIds: [idOf('neighbor')] };
    const { package: held } = await atGate.post('/packages', parcel);
    const { message } = await admin.post('/broadcasts', {
      title: 'Agua',
      content: 'Hoy no hay',
      targetAudience: 'ALL',
    });
    // Emptied in place, so that the expectation below sees only pushes sent from the switch
    // onwards, not those for the parcel or the broadcast.
    server.outbox.pushes.length = 0;

    await switchTo('neighbor', false);
    await atGate.patch(`/packages/${held._id}/deliver`, { deliveredToName: 'Otra persona' });
    server.notify({ user: idOf('neighbor'), property: server.building._id }, { type: 'TEST', title: '', message: '' });
    // Exactly one push: the notice that the membership ended. Neither the delivery of the parcel
    // nor the direct `notify` for this building may add a second.
    expect(server.outbox.pushes).toMatchObject([{ type: 'MEMBERSHIP_ENDED' }]);
    await expect(atGate.post(`/visits/checkin/${visit.qrToken}`)).rejects.toMatchObject({ code: 'HOST_LEFT' });
    const { recipients } = await admin.get(`/broadcasts/${message._id}/recipients`);
    const reader = recipients.find(({ _id }: { _id: string }) => _id === idOf('neighbor'));
    // The broadcast went out while she was a member, so her name stays in its list of recipients,
    // but her address is no longer given out.
    expect(reader).toMatchObject({ firstName: 'Zuleika' });
    expect(reader).not.toHaveProperty('email');
  });

  test('no owner undoes it, and it ends as it was before', async () => {
    const owner = server.as('owner');
    const { resident } = server.people;
    // Builds three different places for one person: 5B, ended by its owner; 1A, approved; and an
    // open invitation from the neighbor. The administration's switch must then hold against both
    // the owner and the invitation.
    await owner.delete(`/residents/${resident._id}`);
    const place = { userId: resident._id, propertyId: server.building._id, role: 'RESIDENT' } as const;
    server.store.places.add({ ...place, unitId: server.units['A-1A']._id, status: 'APPROVED' });
    await server.as('neighbor').post('/residents', { ...guard, email: resident.email });
    await switchTo('resident', false);

    await expect(owner.post(`/residents/${resident._id}/reactivate`)).rejects.toMatchObject({ status: 403 });
    // The login itself succeeds and the invitation is still listed. What the switch forbids is
    // accepting it, which would be a way back in.
    const invited = createClient(`${server.url}/api`, (await signIn(resident.email)).token);
    const [{ membershipId }] = (await invited.get('/auth/invitations')).invitations;
    await expect(invited.post(`/auth/invitations/${membershipId}/accept`)).rejects.toMatchObject({ status: 403 });

    const { unitIds } = await seen(resident._id);
    const ids = unitIds.map(({ _id }: { _id: string }) => _id);
    // `unitIds` marks this as the person's page, so `switchOn` gets only the places in `standing`.
    // The place in 5B stays ended, and one unit, 1A, comes back.
    await server.as('admin').patch(`/users/${resident._id}`, { isActive: true, unitIds: ids });
    expect(await seen(resident._id)).toMatchObject({ isActive: true, unitIds: [{ number: '1A' }] });
  });

  test('neither locks out nor removes the operator, who has no need of a place', async () => {
    const { operator } = server.people;
    const place = { userId: operator._id, propertyId: server.building._id, unitId: server.units['A-1A']._id } as const;
    server.store.places.add({ ...place, role: 'RESIDENT', status: 'APPROVED' });
    await switchTo('operator', false);
    // The login is the assertion: a refusal would reject and fail the test. It is made after
    // switching off and again after removal, since either could have closed the account.
    await signIn(operator.email);
    await server.as('admin').delete(`/users/${operator._id}`);
    await signIn(operator.email);
  });

  test('is refused for oneself, and for whoever never came in', async () => {
    await expect(switchTo('admin', false)).rejects.toMatchObject({ status: 403 });
    await expect(server.as('admin').delete(`/users/${idOf('admin')}`)).rejects.toMatchObject({ status: 403 });
    // This person has only an open invitation. It shows as active, so `isActive: false` counts as
    // a change, and without a place that `isHeld` accepts `editUser` answers 409.
    const waiting = server.store.people.find(({ email }) => email === 'mateo@demo.pa')!;
    const patch = server.as('admin').patch(`/users/${waiting._id}`, { isActive: false });
    await expect(patch).rejects.toMatchObject({ status: 409 });
  });
});

test('an account goes with its last building only, and what is gone can be removed again', async () => {
  joinSecond('owner');
  const admin = server.as('admin');
  // The neighbor comes twice on purpose: the second removal finds no places and must still
  // succeed. The route doesn't read `scope`; without `membershipId` or `unitId` it removes all
  // places in the building.
  for (const name of ['owner', 'neighbor', 'neighbor'] as const) {
    await admin.delete(`/users/${idOf(name)}?scope=property`);
    await expect(seen(idOf(name))).rejects.toMatchObject({ status: 404 });
  }
  expect((await signIn('owner@demo.pa')).user).toMatchObject({ propertyId: { _id: server.second._id } });
  // 401 and not 403: the account itself is gone, whereas somebody who is only switched off gets
  // 403. The owner's account lives on because of the second building.
  await expect(signIn('neighbor@demo.pa')).rejects.toMatchObject({ status: 401 });

  // Whoever was only invited keeps the account that was there before.
  await server.as('director').post('/residents', { ...guard, email: 'newcomer@demo.pa' });
  await admin.delete(`/users/${idOf('newcomer')}`);
  await signIn('newcomer@demo.pa');
});

test('saving a phone number approves no request and switches nobody on', async () => {
  const { store, units } = server;
  const admin = server.as('admin');
  // Sends back what was read, as the page does, with only the phone changed. In such a body a
  // switch counts only if it differs from what `userOf` showed, and `unitIds` adds or ends a place
  // only where it differs from `standing`.
  const save = async (id: string) => {
    const { unitIds, isActive, canMakeReservations, firstName, lastName } = await seen(id);
    const ids = unitIds.map((unit: { _id: string }) => unit._id);
    const fields = { firstName, lastName, isActive, canMakeReservations, unitIds: ids };
    await admin.patch(`/users/${id}`, { ...fields, phone: '6999-0000' });
  };
  // Taken as text because the store hands out live records: a list kept from before the call would
  // change along with them, and the comparison would pass whatever happened.
  const placesOf = (id: string) => JSON.stringify(store.places.where(({ userId }) => userId === id));

  // Next to the neighbor's approved place, neither of these is in `standing`. The page therefore
  // doesn't show them, and its `isActive: true` must not approve the one or revive the other.
  const asked = { userId: idOf('neighbor'), propertyId: server.building._id, role: 'OWNER' as const };
  store.places.add({ ...asked, unitId: units['A-1A']._id, status: 'PENDING' });
  store.places.add({ ...asked, unitId: units['A-1B']._id, status: 'INACTIVE' });
  // He lived at an owner's, who ended that.
  const ended = { userId: idOf('guard'), propertyId: server.building._id, unitId: units['A-1C']._id } as const;
  store.places.add({ ...ended, role: 'RESIDENT', status: 'INACTIVE' });
  const waiting = store.people.find(({ email }) => email === 'mateo@demo.pa')!;
  for (const id of [idOf('neighbor'), idOf('guard'), waiting._id]) {
    const before = placesOf(id);
    await save(id);
    expect(placesOf(id)).toBe(before);
    expect(store.people.get(id)).toMatchObject({ phone: '6999-0000' });
  }
});

test('a tenant of one unit who lives in another and owns a third is marked as told, never in their own', async () => {
  const { store, units, building } = server;
  // 1A is rented as a tenant, 1B lived in without being one, 1C owned. The returned records are
  // the store's own, so `marks` can read the result of each call directly from them.
  const places = ['A-1A', 'A-1B', 'A-1C'].map((name, at) =>
    store.places.add({
      userId: idOf('newcomer'),
      propertyId: building._id,
      unitId: units[name]._id,
      status: 'APPROVED',
      role: at === 2 ? 'OWNER' : 'RESIDENT',
      isTenant: at === 0,
    }),
  );
  const save = (fields: object) => server.as('admin').patch(`/users/${idOf('newcomer')}`, fields);
  const marks = () => places.map(({ isTenant }) => isTenant);
  // The page shows `isTenant` as true because one place has it, so sending true is no change and
  // 1B stays false.
  await save({ isTenant: true, unitIds: places.map(({ unitId }) => unitId) }); // as the person's page shows it
  expect(marks()).toEqual([true, false, false]);
  // Sent alone, the switch is applied even though the person already shows as a tenant. It goes to
  // the rented places, 1A and 1B, and leaves out the owned 1C.
  await save({ isTenant: true }); // turned on in the second unit
  expect(marks()).toEqual([true, true, false]);
});

test('somebody moves to the units that are chosen, as what they were', async () => {
  const save = (...names: string[]) =>
    server.as('admin').patch(`/users/${idOf('resident')}`, { unitIds: names.map((name) => server.units[name]._id) });
  // 1A is added as a copy of the place in 5B, with its role and switches. The next call drops 5B,
  // so RESIDENT and `isTenant` can only have survived through that copy.
  await save('A-5B', 'A-1A');
  await save('A-1A');
  expect(await seen(idOf('resident'))).toMatchObject({ role: 'RESIDENT', isTenant: true, unitIds: [{ number: '1A' }] });
  // Choosing no unit at all is refused and not taken as a removal, which has its own route.
  await expect(save()).rejects.toMatchObject({ status: 400 });
  const elsewhere = { unitIds: [server.store.units.of(server.second._id)[0]._id] };
  await expect(server.as('admin').patch(`/users/${idOf('resident')}`, elsewhere)).rejects.toMatchObject({
    status: 400,
  });
});

test('somebody who was turned down by mistake shows as switched off, and is let in by the switch', async () => {
  const { store, units } = server;
  const admin = server.as('admin');
  // PENDING covers both requests and invitations. `needsAcceptance` marks those that wait for the
  // person's own answer, so the filter leaves the requests, on which the administration decides.
  const waiting = (await admin.get('/users?status=PENDING')).users.filter(
    ({ needsAcceptance }: { needsAcceptance: boolean }) => !needsAcceptance,
  );
  for (const { _id, email } of waiting) {
    await admin.patch(`/auth/approve/${_id}`, { status: 'REJECTED' });
    expect(await seen(_id)).toMatchObject({ status: 'REJECTED', isActive: false });
    // A rejected person already shows `isActive` false, so sending false again is no change. The
    // phone is saved, nobody is let in, and the login still reports the rejection.
    await admin.patch(`/users/${_id}`, { phone: '6999-0000', isActive: false });
    await expect(signIn(email)).rejects.toMatchObject({ code: 'ACCOUNT_REJECTED' });
  }
  // One gets the unit that they asked for, the other the one that they had meant.
  const [asked, corrected] = waiting;
  await admin.patch(`/users/${asked._id}`, { isActive: true, unitIds: asked.unitIds.map(({ _id }: any) => _id) });
  // 1C is added as a copy of the rejected place and approved, while the place first asked for is
  // left out of the approval and taken away. Hence one building, unit 1C, and no REJECTED place at
  // the end.
  await admin.patch(`/users/${corrected._id}`, { isActive: true, unitIds: [units['A-1C']._id] });
  expect((await signIn(asked.email)).user.unitId).toEqual(asked.unitIds[0]);
  expect((await signIn(corrected.email)).user).toMatchObject({ unitId: { number: '1C' }, properties: [{}] });
  expect(server.outbox.mails.at(-1)).toMatchObject({ to: corrected.email, subject: 'Tu unidad fue aprobada' });
  expect(store.places.where(({ status }) => status === 'REJECTED')).toEqual([]);
});

describe('a corrected address', () => {
  const correct = (id: string, email: string) => server.as('admin').patch(`/users/${id}`, { email });

  test('is sent what the old one missed, and the alert ends once it was seen', async () => {
    const admin = server.as('admin');
    const alert = async () =>
      (await admin.get('/stats/alerts')).alerts.find(({ type }: { type: string }) => type === 'bouncedEmails');
    expect(await alert()).toMatchObject({ count: 1 });
    // Only stores the time of looking. The person keeps the status BOUNCED, which is why the
    // search below still finds them and why the corrected address gets a welcome.
    await admin.post('/users/bounced/ack');
    expect(await alert()).toBeUndefined();

    const bounced = server.store.people.find(({ emailStatus }) => emailStatus === 'BOUNCED')!;
    // `editUser` notes the bounce before it stores the new address, which clears the status. Read
    // afterwards, it would be gone and nothing would be sent again.
    expect(await correct(bounced._id, 'Dalys@casa.com')).toEqual({ resent: 'welcome' });
    expect(await seen(bounced._id)).toMatchObject({ email: 'dalys@casa.com' });
    expect((await seen(bounced._id)).emailStatus).toBeUndefined();

    const waiting = server.store.people.find(({ email }) => email === 'mateo@demo.pa')!;
    // Somebody invited who has no password yet gets a new activation whether or not the old
    // address bounced. Opening the link from the mail shows that it leads to the corrected
    // account.
    expect(await correct(waiting._id, 'mateo@casa.com')).toEqual({ resent: 'activation' });
    const { to, link } = server.outbox.mails.at(-1)!;
    expect(to).toBe('mateo@casa.com');
    const path = `/residents/activation/${link!.split('/').at(-1)}`;
    expect(await server.as().get(path)).toMatchObject({ firstName: 'Mateo', email: 'mateo@casa.com' });
    // This address had not bounced and no invitation is open, so `resent` is undefined and JSON
    // drops the key.
    expect(await correct(idOf('resident'), 'camila@casa.com')).toEqual({});
  });

  test("hands over nobody's account: refused for who belongs elsewhere too, or was only invited", async () => {
    // The owner has a second building, and the newcomer has an account but only an invitation
    // here. In both cases a new address chosen by this building would redirect an account that
    // reaches beyond it.
    joinSecond('owner');
    await server.as('director').post('/residents', { ...guard, email: 'newcomer@demo.pa' });
    for (const name of ['owner', 'newcomer'] as const) {
      await expect(correct(idOf(name), 'mine@casa.com')).rejects.toMatchObject({ status: 403 });
    }
    await expect(correct(idOf('resident'), 'guard@demo.pa')).rejects.toMatchObject({ status: 409 });
    const { owner } = server.people;
    // Set directly on the record to imitate a bounce. Once the owner has corrected the address
    // himself, the administration is refused again. Only a new bounce lets it choose one, although
    // he still belongs to the second building.
    owner.emailStatus = 'BOUNCED';
    await server.as('owner').patch('/auth/profile', { email: 'nuevo@casa.com' }); // whoever corrects it keeps it
    await expect(correct(owner._id, 'mine@casa.com')).rejects.toMatchObject({ status: 403 });
    owner.emailStatus = 'BOUNCED';
    await correct(owner._id, 'andres@casa.com');
  });

  test('is the only one that leads to the account: codes and links sent to the old one are void', async () => {
    const { resident } = server.people;
    await server.as().post('/auth/forgot-password', { email: resident.email });
    // The code is taken from the mail before the address changes. It is then tried with the new
    // address, so the 400 comes from the code being void and not from an unknown address.
    const [code] = /\d{6}/.exec(server.outbox.mails.at(-1)!.text)!;
    await correct(resident._id, 'camila@casa.com');
    const reset = { email: 'camila@casa.com', code, newPassword: 'mine1234' };
    await expect(server.as().post('/auth/reset-password', reset)).rejects.toMatchObject({ status: 400 });

    // The link is the one returned before the correction. Changing the address sends a new
    // invitation, and the old link must then lead nowhere.
    const { inviteLink } = await server.as('owner').post('/residents', { ...guard, email: 'wrong@casa.com' });
    const raul = server.store.people.find(({ email }) => email === 'wrong@casa.com')!;
    await correct(raul._id, 'raul@casa.com');
    const activation = `/residents/activation/${inviteLink.split('/').at(-1)}`;
    await expect(server.as().get(activation)).rejects.toMatchObject({ status: 404 });
  });

  test('is not for the building to choose where somebody with an account only asks for a unit', async () => {
    // The pending request makes the newcomer visible to this administration, so the refusal is a
    // 403 and not the 404 for somebody without any place here.
    const asked = { userId: idOf('newcomer'), propertyId: server.building._id, unitId: server.units['A-1A']._id };
    server.store.places.add({ ...asked, role: 'OWNER', status: 'PENDING' });
    await expect(correct(idOf('newcomer'), 'mine@casa.com')).rejects.toMatchObject({ status: 403 });
  });
});

describe('units by rules', () => {
  // `a` and `A` count as one model, so this names the same units as `once` below: 2 floors × 2
  // towers × 2 models = 8.
  const rules = [{ floorFrom: 5, floorTo: 6, towers: ['A', 'C'], models: ['A', 'B', 'a'] }];
  const generate = (body: object) => server.as('admin').post('/units/bulk', body);

  test('only what is missing is made, and all or nothing', async () => {
    const once = { floorFrom: 5, floorTo: 6, towers: ['A', 'C', 'C'], models: ['A', 'B'] };
    // The doubled tower and the doubled rule add nothing: the total stays 8. Two of these, A-5A
    // and A-5B, exist from the start, so 6 are created; the next call finds all 8.
    expect(await generate({ rules: [once, once] })).toEqual({ created: 6, skipped: 2, total: 8 });
    expect(await generate({ rules })).toEqual({ created: 0, skipped: 8, total: 8 });
    const before = server.store.units.all().length;
    // 100 floors × 21 models in one tower make 2100 units, more than one call may create. The
    // other wrong rules have a range that runs backwards, no tower, and an enormous top floor.
    const many = { floorFrom: 1, floorTo: 100, towers: ['X'], models: Array.from({ length: 21 }, (_, at) => `M${at}`) };
    for (const wrong of [many, { ...once, floorFrom: 9 }, { ...once, towers: [] }, { ...once, floorTo: 1e9 }]) {
      // A valid rule for tower D comes first each time. If units were stored rule by rule, its 4
      // would remain after the refusal, and the count at the end would show it.
      await expect(generate({ rules: [{ ...once, towers: ['D'] }, wrong] })).rejects.toMatchObject({ status: 400 });
    }
    expect(server.store.units.all()).toHaveLength(before);
  });

  test('a unit that somebody holds, asked for or is invited to stays; people are told to the administration only', async () => {
    const admin = server.as('admin');
    const unitOf = async (id: string) =>
      (await admin.get('/units')).units.find((unit: { _id: string }) => unit._id === id);
    const [free, held] = [server.units['A-1B'], server.units['A-5B']];
    expect(await unitOf(held._id)).toMatchObject({ owners: [{}], residents: [{}], memberCount: 2 });
    const [unit] = (await server.as('guard').get('/units')).units;
    expect(unit).not.toHaveProperty('owners');

    const remove = (id: string) => admin.delete(`/units/${id}`);
    await expect(remove(held._id)).rejects.toMatchObject({ status: 409 });
    const asked = { userId: idOf('owner'), propertyId: server.building._id, unitId: free._id, role: 'OWNER' as const };
    // The record is kept so that it can be taken out again: the same unit is refused while the
    // request is open and can be deleted once it is gone. The second deletion must succeed as
    // well.
    const request = server.store.places.add({ ...asked, status: 'PENDING' });
    await expect(remove(free._id)).rejects.toMatchObject({ status: 409 });
    server.store.places.remove(request);
    await remove(free._id);
    await remove(free._id);
    expect(await unitOf(free._id)).toBeUndefined();
  });
});
