/** @jest-environment node */
import { startServer, type LocalServer } from '../app';
import type { DemoPerson } from '../demo';
import { packageTable } from './packages';

let server: LocalServer;
// One server serves all tests, so parcels and notices add up. Each test registers its own parcel
// or compares with what was there before.
beforeAll(async () => void (server = await startServer()));
afterAll(() => server.close());

/**
 * `fields` come last and can replace the defaults. The sender is padded with blanks on purpose:
 * the answer must show `Correos` without them.
 */
const register = async (fields: object = {}) => {
  const body = { unitId: server.units['A-5B']._id, senderName: ' Correos ', ...fields };
  return (await server.as('guard').post('/packages', body)).package;
};
/**
 * The list is sorted newest first, so the first entry is the latest. Undefined if there is none.
 */
const lastNotice = async (person: DemoPerson) =>
  (await server.as(person).get('/notifications')).notifications[0]?.message as string;

test('a pickup code tells the guard its parcel, and nobody else; a parcel is shown to its own unit', async () => {
  // The first parcel of the demo data, read from the store because the guard's answers leave out
  // its code.
  const [parcel] = server.store.table(packageTable).all();
  const found = { package: { _id: parcel._id, senderName: 'Librería Central', unitId: { number: '5B' } } };
  const scanned = await server.as('guard').get(`/packages/validate/${parcel.qrToken}`);
  expect(scanned).toMatchObject(found);
  const shown = await server.as('resident').get(`/packages/${parcel._id}`);
  expect(shown).toMatchObject(found);
  // Whoever shows the code gets the parcel.
  expect([scanned.package.qrToken, shown.package.qrToken]).toEqual([undefined, parcel.qrToken]);

  // An unknown code is 404 for the guard, while the residents below get 403 even with a valid one:
  // the role is refused, not the code.
  await expect(server.as('guard').get('/packages/validate/PKG-nobody')).rejects.toMatchObject({ status: 404 });
  for (const [person, path] of [
    ['resident', `validate/${parcel.qrToken}`],
    ['resident', 'all'],
    ['neighbor', parcel._id],
    ['twohomes', parcel._id],
  ] as const) {
    await expect(server.as(person).get(`/packages/${path}`)).rejects.toMatchObject({ status: 403 });
  }
});

test('those who were chosen are told of a parcel; one alone is its addressee', async () => {
  const { resident, owner, neighbor } = server.people;
  const told = 'De Correos. Te espera en recepción.';
  // Kept to prove that the owner, who lives in the same unit, hears nothing of a parcel meant for
  // the resident alone.
  const before = await lastNotice('owner');

  expect(await register({ recipientIds: [resident._id] })).toMatchObject({
    status: 'NOTIFIED',
    senderName: 'Correos',
    recipientId: { _id: resident._id, phone: resident.phone },
  });
  expect([await lastNotice('resident'), await lastNotice('owner')]).toEqual([told, before]);

  // With two people chosen nobody is the single addressee, so the field is missing, yet both are
  // notified.
  expect((await register({ recipientIds: [resident._id, owner._id] })).recipientId).toBeUndefined();
  expect(await lastNotice('owner')).toBe(told);
  // The neighbour doesn't belong to unit 5B and can't be chosen for its parcels.
  await expect(register({ recipientIds: [neighbor._id] })).rejects.toMatchObject({ status: 400 });
  await expect(server.as('resident').post('/packages', {})).rejects.toMatchObject({ status: 403 });
});

test('a parcel is handed over once, to somebody of its unit or to another person by name', async () => {
  const { resident, neighbor } = server.people;
  const { _id } = await register({ notes: 'Caja grande' });
  const deliver = (body: object, by: DemoPerson = 'guard') => server.as(by).patch(`/packages/${_id}/deliver`, body);

  // These three attempts must leave the parcel undelivered, or the handover below would fail. They
  // cover a person of another unit, a name made of blanks only, and a caller who isn't the guard.
  await expect(deliver({ deliveredToId: neighbor._id })).rejects.toMatchObject({ status: 400 });
  await expect(deliver({ deliveredToName: ' ' })).rejects.toMatchObject({ status: 400 });
  await expect(deliver({ deliveredToId: resident._id }, 'resident')).rejects.toMatchObject({ status: 403 });

  // The notes of the handover are added on a new line below those of the registration and don't
  // replace them.
  const handOver = { deliveredToId: resident._id, notes: 'Llegó mojada' };
  const delivered = await deliver(handOver);
  expect(delivered.package).toMatchObject({
    status: 'DELIVERED',
    deliveredTo: { _id: resident._id },
    notes: 'Caja grande\nLlegó mojada',
  });
  // A minute passes so that a second delivery would show a later time. Equal answers prove that
  // repeating the request returns the first handover unchanged.
  server.clock.move(60_000);
  expect(await deliver(handOver)).toEqual(delivered); // the first answer got lost
  // A different receiver isn't a repetition, so the parcel that was already handed over is refused
  // with 409.
  await expect(deliver({ deliveredToName: 'Delia Ortega' })).rejects.toMatchObject({ status: 409 });
});

test('whoever of the unit no longer uses the app can still pick up its parcels', async () => {
  const { owner } = server.people;
  const { _id } = await register();
  // Deactivated after the parcel was registered. The guard must still find the owner among the
  // unit's members, marked as inactive, and be able to hand the parcel over to them.
  await server.as('admin').patch(`/users/${owner._id}`, { isActive: false });
  const { members } = await server.as('guard').get(`/units/${server.units['A-5B']._id}/members`);
  expect(members).toContainEqual(expect.objectContaining({ _id: owner._id, isActive: false }));
  const { package: parcel } = await server.as('guard').patch(`/packages/${_id}/deliver`, { deliveredToId: owner._id });
  expect(parcel.deliveredTo._id).toBe(owner._id);
});
