/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';
import type { DemoPerson } from '../../demo';
import { DAY } from '../../domain';
import { noticeTable } from '../../notices';

/**
 * Each test gets its own server, so posted services, a switched building or a moved clock don't
 * reach the next one.
 */
let server: LocalServer;
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

/**
 * The smallest valid form plus an e-mail address. Tests spread it again when they patch, because
 * name, category and phone are required there too.
 */
const PLUMBER = { name: 'Plomería Ríos', category: 'PLOMERIA', phone: '6000-1122', email: 'rios@correo.example' };
const post = async (by: DemoPerson, fields: object = {}) =>
  (await server.as(by).post('/service-catalog', { ...PLUMBER, ...fields })).listing;
/** The service as this person's directory shows it; undefined if it doesn't. */
const seenBy = async (person: DemoPerson, { _id }: { _id: string }, query = '') =>
  (await server.as(person).get(`/service-catalog${query}`)).listings.find((each: { _id: string }) => each._id === _id);

test('a reported service is for its poster and the managers only, until one of them puts it right', async () => {
  const service = await post('resident');
  const at = `/service-catalog/${service._id}`;
  await expect(server.as('resident').post(`${at}/report`)).rejects.toMatchObject({ status: 403 }); // one's own
  await server.as('neighbor').post(`${at}/report`, { reason: 'El número no existe' });
  // Ignored, because this neighbor already has an unanswered report. Without that rule there would
  // be three reports and three notices below.
  await server.as('neighbor').post(`${at}/report`, { reason: 'El número no existe' }); // its answer had got lost
  // The service is already suspended and hidden from the owner's directory, yet a report still
  // finds it, because that route looks it up with `isThere`. No reason is sent, so an empty one is
  // stored.
  await server.as('owner').post(`${at}/report`); // who still had it open

  expect(await seenBy('neighbor', service)).toBeUndefined();
  await expect(server.as('neighbor').get(at)).rejects.toMatchObject({ status: 404 });
  // The poster and those who can manage the service see both reasons. `toMatchObject` also
  // compares the length of arrays, so a third report would fail here.
  for (const person of ['resident', 'admin', 'board', 'operator'] as const) {
    const { listing } = await server.as(person).get(at);
    expect(listing).toMatchObject({
      status: 'SUSPENDED',
      reports: [{ reason: 'El número no existe' }, { reason: '' }],
    });
  }
  expect(await seenBy('admin', service, '?status=SUSPENDED')).toBeDefined();
  // Only the first line of each message is compared; the second is a fixed hint. An empty reason
  // is filtered out before joining, so the owner's report leaves the name without a colon.
  const told = server.store
    .table(noticeTable)
    .where(({ type }) => type === 'SERVICE_REPORTED')
    .map(({ userId, message }) => [userId, message.split('\n')[0]]);
  expect(told).toEqual([
    [server.people.admin._id, 'Plomería Ríos: El número no existe'],
    [server.people.admin._id, 'Plomería Ríos'],
  ]);

  // 404 and not 403: the owner can't see the suspended service, so the lookup fails before the
  // permission is checked.
  await expect(server.as('owner').patch(`${at}/status`, { status: 'ACTIVE' })).rejects.toMatchObject({ status: 404 });
  await server.as('admin').patch(`${at}/status`, { status: 'ACTIVE' });
  expect(await seenBy('neighbor', service)).toMatchObject({ status: 'ACTIVE' });
  // The admin isn't the poster, so making it active clears the reports instead of marking them as
  // answered.
  expect((await server.as('admin').get(at)).listing.reports).toEqual([]);
});

test('a service that its own poster puts back keeps its reports, and the same neighbour may report it again', async () => {
  const service = await post('resident');
  const at = `/service-catalog/${service._id}`;
  const report = (reason: string) => server.as('neighbor').post(`${at}/report`, { reason });
  const reasons = async () =>
    (await server.as('admin').get(at)).listing.reports.map(({ reason }: { reason: string }) => reason);

  await report('No existe');
  // Marks the first report as answered and keeps it. That is what allows the same neighbor to
  // report again.
  await server.as('resident').patch(`${at}/status`, { status: 'ACTIVE' });
  await report('Sigue sin existir');
  // The second report is still unanswered, so this repeat is dropped and two reasons remain, not
  // three.
  await report('Sigue sin existir'); // its answer had got lost
  expect(await seenBy('owner', service)).toBeUndefined();
  expect(await reasons()).toEqual(['No existe', 'Sigue sin existir']);

  // Clears both reports, so the next one stands alone.
  await server.as('admin').patch(`${at}/status`, { status: 'ACTIVE' });
  await report('Otra vez');
  expect(await reasons()).toEqual(['Otra vez']);
});

test('only the operator promotes: every building sees it until its end, and an edit that says nothing ends it', async () => {
  const promoted = { isPromotional: 'true', expiresAt: server.clock.iso(DAY) };
  // For anybody but the operator the promotion fields are left out without an error, and a plain
  // service is stored.
  expect(await post('resident', promoted)).not.toHaveProperty('isPromotional');
  await expect(post('operator')).rejects.toMatchObject({ status: 403 }); // a plain one needs a building
  const promotion = await post('operator', promoted);
  const at = `/service-catalog/${promotion._id}`;

  // From here on this person belongs to the second building, where the promotion must show but a
  // service of the first must not.
  await server.as('twohomes').post('/auth/switch-property', { propertyId: server.second._id });
  expect(await seenBy('twohomes', promotion)).toBeDefined();
  expect(await seenBy('twohomes', await post('resident'))).toBeUndefined(); // another building's
  expect(await seenBy('guard', promotion, '?promotional=true&category=PLOMERIA')).toMatchObject({
    isPromotional: true,
  });
  // The admin can see the promotion, so the lookup succeeds and the missing permission gives 403.
  // Managers can manage the neighbors' services, not promotions.
  await expect(server.as('admin').delete(at)).rejects.toMatchObject({ status: 403 });
  await expect(server.as('neighbor').post(`${at}/report`)).rejects.toMatchObject({ status: 403 });

  // The promotion ends after one day, so two days put it past its end for everybody but the
  // operator.
  server.clock.move(2 * DAY);
  expect(await seenBy('resident', promotion)).toBeUndefined();
  expect(await seenBy('operator', promotion)).toBeDefined();
  // An empty `expiresAt` becomes `null`, which means no end, so the promotion is shown again.
  // Leaving the field out, as in the next patch, keeps the stored value.
  await server.as('operator').patch(at, { ...PLUMBER, isPromotional: 'true', expiresAt: '' });
  expect(await seenBy('resident', promotion)).toMatchObject({ expiresAt: null });
  await server.as('operator').patch(at, { ...PLUMBER, isPromotional: 'true' }); // its end stays
  expect(await seenBy('resident', promotion)).toMatchObject({ expiresAt: null });
  // Without `isPromotional` it becomes a plain service that has no building, and those are shown
  // only to their poster.
  await server.as('operator').patch(at, PLUMBER);
  expect(await seenBy('resident', promotion)).toBeUndefined();
});

test('only its poster can change a service, and can empty its optional fields', async () => {
  const service = await post('owner', { category: 'OTRO', categoryOther: 'Sastre', website: 'sastre.example' });
  const at = `/service-catalog/${service._id}`;
  // All three can open the service, so each gets 403 rather than 404. Even the operator may only
  // change promotions.
  for (const person of ['admin', 'neighbor', 'operator'] as const) {
    await expect(server.as(person).patch(at, PLUMBER)).rejects.toMatchObject({ status: 403 });
  }
  // `website` isn't sent and stays, while `categoryOther` isn't sent either but is emptied,
  // because the form reads it every time. `email` is emptied by sending it blank.
  const { listing } = await server.as('owner').patch(at, { ...PLUMBER, category: 'OTRO', email: '' });
  expect(listing).toMatchObject({ name: PLUMBER.name, categoryOther: '', email: '', website: 'sastre.example' });
  await expect(post('guard')).rejects.toMatchObject({ status: 403 });
  await expect(post('owner', { category: 'MAGIA' })).rejects.toMatchObject({ status: 400 });
  await expect(post('owner', { phone: ' ' })).rejects.toMatchObject({ status: 400 });
});

test('the operator reads what neighbours of all buildings publish', async () => {
  const { listings } = await server.as('operator').get(`/service-catalog/all?propertyId=${server.second._id}`);
  // The second building has a single service in the demo data, and the array must match in length.
  // `propertyId` comes back as the embedded building, not as an id.
  expect(listings).toMatchObject([{ name: 'Plomería El Cangrejo', propertyId: { name: 'Edificio Los Almendros' } }]);
  await expect(server.as('admin').get('/service-catalog/all')).rejects.toMatchObject({ status: 403 });
  const all = await server.as('operator').get('/service-catalog/all');
  // The demo data includes a suspended service, so this would fail if the list let it through.
  expect(new Set(all.listings.map(({ status }: { status: string }) => status))).toEqual(new Set(['ACTIVE']));
});
