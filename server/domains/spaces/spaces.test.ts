/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';
import { HOUR } from '../../clock';
import { noticeTable } from '../../notices';
import { activityTable } from '../adminActivity/activities';
import { reservationTable } from '../reservations/records';
import { spaceTable } from './records';

let server: LocalServer;
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

const spaceNamed = (name: string) => server.store.table(spaceTable).find((space) => space.name === name)!;
const as = (person: Parameters<LocalServer['as']>[0]) => server.as(person);

test('an area is set up by the administration alone, and its guards’ instructions stay with them', async () => {
  const fields = { name: 'Gimnasio', securityInstructions: 'Cierra con llave', slotDurationMinutes: 45 };
  await expect(as('resident').post('/spaces', fields)).rejects.toMatchObject({ status: 403 });
  const { space } = await as('admin').post('/spaces', fields);
  const seen = async (person: 'guard' | 'resident') => (await as(person).get(`/spaces/${space._id}`)).space;
  expect(await seen('guard')).toMatchObject(fields);
  expect(await seen('resident')).not.toHaveProperty('securityInstructions');
  expect((await as('resident').get('/spaces')).spaces.at(-1)).toMatchObject({ name: 'Gimnasio', isActive: true });

  const oneHour = { name: 'Una hora', maxPeople: 5, price: 10, durationMinutes: 60 };
  for (const wrong of [
    { name: ' ' },
    { rentalOptions: [oneHour] },
    { suspension: { startDate: '2030-02-02', endDate: '2030-02-01' } },
    { schedule: { monday: { isOpen: true, openTime: '8:00', closeTime: '22:00' } } },
  ]) {
    await expect(as('admin').patch(`/spaces/${space._id}`, wrong)).rejects.toMatchObject({ status: 400 });
  }
  await as('admin').patch(`/spaces/${space._id}`, { description: '', capacity: null });
  expect(await seen('guard')).toMatchObject({ ...fields, description: '', capacity: null });
});

test('a suspension cancels what its days still hold and tells each unit once, also when it is saved again', async () => {
  const { clock, store } = server;
  const bookings = store.table(reservationTable);
  bookings.all().forEach(bookings.remove);
  const space = spaceNamed('Cancha de tenis');
  const unitId = store.units.find(({ number }) => number === '5B')!._id;
  const book = (day: number, from: string) =>
    bookings.add({
      spaceId: space._id,
      propertyId: space.propertyId,
      unitId,
      status: 'ACTIVE',
      startTime: clock.at(day, from),
      endTime: clock.at(day, '23:00'),
    });
  const [past, first, last, after] = [book(-1, '10:00'), book(1, '00:00'), book(2, '22:00'), book(3, '00:00')];
  const running = bookings.change(book(0, '12:00'), { startTime: clock.iso(-HOUR), endTime: clock.iso(HOUR) });

  const suspension = { startDate: clock.day(-1), endDate: clock.day(2), reason: 'Pintura' };
  const save = () => as('admin').patch(`/spaces/${space._id}`, { suspension });
  expect(await save()).toMatchObject({ cancelledReservations: 3 });
  expect([past, running, first, last, after].map(({ status }) => status)).toEqual([
    'ACTIVE',
    'CANCELLED',
    'CANCELLED',
    'CANCELLED',
    'ACTIVE',
  ]);
  expect(first).toMatchObject({ cancellationReason: 'Pintura', cancelledBy: expect.any(String) });

  const told = () => store.table(noticeTable).where(({ message }) => message.includes('Cancha de tenis')).length;
  const before = told();
  expect(before).toBeGreaterThan(0);
  book(2, '18:00');
  expect(await save()).toMatchObject({ cancelledReservations: 1 });
  expect(told()).toBe((before / 3) * 4);
  const journal = store.table(activityTable).where(({ createdAt }) => createdAt! >= clock.day());
  expect(journal.filter(({ type }) => type === 'SPACE_SUSPENDED')).toMatchObject([{ meta: { space: space.name } }]);

  // One day for all areas doesn't end what goes on longer in one of them.
  const all = { startDate: clock.day(1), endDate: clock.day(1), reason: 'Fumigación' };
  const { updated } = await as('admin').post('/spaces/suspend-all', all);
  expect(space.suspension).toEqual(suspension);
  expect(spaceNamed('Terraza BBQ').suspension).toEqual(all);
  expect(await as('admin').post('/spaces/suspend-all', { clear: true })).toEqual({ updated });
  expect(space.suspension).toBeNull();

  // After midnight it is still the day that opened, whatever else is saved along.
  const late = { isOpen: true, openTime: '20:00', closeTime: '02:00' };
  const night = [book(4, '01:00'), book(5, '01:00')];
  await as('admin').patch(`/spaces/${space._id}`, {
    slotDurationMinutes: 45,
    schedule: Object.fromEntries(Object.keys(space.schedule!).map((day) => [day, late])),
    suspension: { startDate: clock.day(4), endDate: clock.day(4) },
  });
  expect(night.map(({ status }) => status)).toEqual(['ACTIVE', 'CANCELLED']);
});
