/** @jest-environment node */
import { startServer, type LocalServer } from '../app';
import { packageTable } from './packages';

let server: LocalServer;
beforeAll(async () => void (server = await startServer()));
afterAll(() => server.close());

test('a pickup code tells the guard its parcel, and nobody else; a parcel is shown to its own unit', async () => {
  const [parcel] = server.store.table(packageTable).all();
  const found = { package: { _id: parcel._id, senderName: 'Librería Central', unitId: { number: '5B' } } };
  expect(await server.as('guard').get(`/packages/validate/${parcel.qrToken}`)).toMatchObject(found);
  expect(await server.as('resident').get(`/packages/${parcel._id}`)).toMatchObject(found);

  await expect(server.as('guard').get('/packages/validate/PKG-nobody')).rejects.toMatchObject({ status: 404 });
  for (const [person, path] of [
    ['resident', `validate/${parcel.qrToken}`],
    ['neighbor', parcel._id],
    ['twohomes', parcel._id],
  ] as const) {
    await expect(server.as(person).get(`/packages/${path}`)).rejects.toMatchObject({ status: 403 });
  }
});
