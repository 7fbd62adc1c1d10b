/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';
import { HOUR } from '../../clock';
import { noticeTable } from '../../notices';
import { activityTable } from '../adminActivity/activities';
import { reservationTable } from '../reservations/records';
import { spaceTable } from './records';

let server: LocalServer;
// Each test starts its own server, so bookings, suspensions and a clock set in one test don't
// reach the next.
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

  // This package lasts 60 minutes, while the area was created with slots of 45. The request below
  // doesn't repeat the 45, so the check has to take it from the stored area.
  const oneHour = { name: 'Una hora', maxPeople: 5, price: 10, durationMinutes: 60 };
  for (const wrong of [
    { name: ' ' },
    { rentalOptions: [oneHour] },
    { suspension: { startDate: '2030-02-02', endDate: '2030-02-01' } },
    { schedule: { monday: { isOpen: true, openTime: '8:00', closeTime: '22:00' } } },
  ]) {
    await expect(as('admin').patch(`/spaces/${space._id}`, wrong)).rejects.toMatchObject({ status: 400 });
  }
  // An empty text and null are values to store, not fields left out. The name, instructions and
  // slots that this request doesn't mention must survive it.
  await as('admin').patch(`/spaces/${space._id}`, { description: '', capacity: null });
  expect(await seen('guard')).toMatchObject({ ...fields, description: '', capacity: null });
});

test('a suspension cancels what its days still hold and tells each unit once, also when it is saved again', async () => {
  const { clock, store } = server;
  const bookings = store.table(reservationTable);
  // The demo bookings go first, so that the numbers of cancellations below come from this test's
  // bookings alone.
  bookings.all().forEach(bookings.remove);
  const space = spaceNamed('Cancha de tenis');
  const unitId = store.units.find(({ number }) => number === '5B')!._id;
  // Adds the row straight to the table, past the rules of the reservation requests, so that a
  // booking can also lie in the past. It lasts until 23:00 of its day.
  const book = (day: number, from: string) =>
    bookings.add({
      spaceId: space._id,
      propertyId: space.propertyId,
      unitId,
      status: 'ACTIVE',
      startTime: clock.at(day, from),
      endTime: clock.at(day, '23:00'),
    });
  // These sit at the edges of the suspension, which runs from yesterday to the day after tomorrow:
  // one within its days but already over, one at the first minute of tomorrow, one late on the
  // last day, and one at the first minute after it.
  const [past, first, last, after] = [book(-1, '10:00'), book(1, '00:00'), book(2, '22:00'), book(3, '00:00')];
  // It began an hour ago and ends in an hour. As it isn't over yet, it must be cancelled too,
  // which makes three with `first` and `last`.
  const running = bookings.change(book(0, '12:00'), { startTime: clock.iso(-HOUR), endTime: clock.iso(HOUR) });

  const suspension = { startDate: clock.day(-1), endDate: clock.day(2), reason: 'Pintura' };
  const save = () => as('admin').patch(`/spaces/${space._id}`, { suspension });
  expect(await save()).toMatchObject({ cancelledReservations: 3 });
  // The table changes its rows in place, so the objects held since they were added show the new
  // status.
  expect([past, running, first, last, after].map(({ status }) => status)).toEqual([
    'ACTIVE',
    'CANCELLED',
    'CANCELLED',
    'CANCELLED',
    'ACTIVE',
  ]);
  expect(first).toMatchObject({ cancellationReason: 'Pintura', cancelledBy: expect.any(String) });

  // Finds the notices by the area's name in their message, so it counts those to all recipients
  // together.
  const told = () => store.table(noticeTable).where(({ message }) => message.includes('Cancha de tenis')).length;
  const before = told();
  expect(before).toBeGreaterThan(0);
  book(2, '18:00');
  expect(await save()).toMatchObject({ cancelledReservations: 1 });
  // Three cancellations led to `before` notices, so one more adds a third of that: 6 would become
  // 8. Any more would mean that the bookings cancelled earlier were announced again.
  expect(told()).toBe((before / 3) * 4);
  const journal = store.table(activityTable).where(({ createdAt }) => createdAt! >= clock.day());
  // The list must match in length, too: two savings of the same suspension leave a single entry in
  // the journal.
  expect(journal.filter(({ type }) => type === 'SPACE_SUSPENDED')).toMatchObject([{ meta: { space: space.name } }]);

  // After midnight it is still the day that opened, whatever else is saved along.
  const late = { isOpen: true, openTime: '20:00', closeTime: '02:00' };
  // Only day 4 is suspended. With opening hours from 20:00 to 02:00, 01:00 on day 4 still belongs
  // to the evening of day 3 and stays, while 01:00 on day 5 belongs to day 4 and is cancelled. The
  // hours arrive in the same request as the suspension, so they must already apply when the
  // bookings are looked for.
  const night = [book(4, '01:00'), book(5, '01:00')];
  await as('admin').patch(`/spaces/${space._id}`, {
    slotDurationMinutes: 45,
    schedule: Object.fromEntries(Object.keys(space.schedule!).map((day) => [day, late])),
    suspension: { startDate: clock.day(4), endDate: clock.day(4) },
  });
  expect(night.map(({ status }) => status)).toEqual(['ACTIVE', 'CANCELLED']);
});

describe('an area stays closed', () => {
  // A step is a function, as the table of cases is built before any server runs; calling `as` at
  // that point would fail.
  type Step = () => Promise<unknown>;
  // The days need two digits: dates are compared as text, where `2027-01-9` would come after
  // `2027-01-17`.
  const days = (from: number, to: number, reason: string) => ({
    startDate: `2027-01-${from}`,
    endDate: `2027-01-${to}`,
    reason,
  });
  const all = (from: number, to: number, reason: string) => () =>
    as('admin').post('/spaces/suspend-all', days(from, to, reason));
  /** Saves the area's form, which sends the suspension that it shows, or what `edit` makes of it. */
  const save =
    (edit = (shown: unknown) => shown) =>
    async () => {
      const path = `/spaces/${spaceNamed('Cancha de tenis')._id}`;
      const { space } = await as('admin').get(path);
      // Null asks to lift the suspension. Undefined would drop out of the JSON, and the request
      // would then leave the suspensions alone.
      await as('admin').patch(path, { suspension: edit(space.suspension) ?? null });
    };
  const own = (from: number, to: number, reason: string) => save(() => days(from, to, reason));
  const lift = save(() => null);
  const liftAll = () => as('admin').post('/spaces/suspend-all', { clear: true });
  const openList = () => as('admin').get('/spaces');
  const twice = [all(18, 19, 'Agua'), all(23, 24, 'Gas')];

  // Each case gives its steps, one letter for each day from 17 to 25, and the reason on the area's
  // record on the 17th. For `OOAAAA---`, Obras covers 17 to 20 and Agua 19 to 22: on the two
  // shared days Agua wins because it ends later, yet the record shows Obras, which is current on
  // the 17th.
  test.each<[string, Step[], string, string | undefined]>([
    ['for a second period', twice, '-AA---GG-', 'Agua'],
    ['for its own works when all are closed for less', [own(17, 25, 'Obras'), twice[0]], 'OOOOOOOOO', 'Obras'],
    ['for all of two periods that overlap', [own(17, 20, 'Obras'), all(19, 22, 'Agua')], 'OOAAAA---', 'Obras'],
    ['when its form is saved without a change there', [...twice, save()], '-AA---GG-', 'Agua'],
    [
      'for the next period when its form moves the one it shows',
      [...twice, own(20, 21, 'Obras')],
      '---OO-GG-',
      'Obras',
    ],
    [
      'for one period when its form moves the first to the days of the second',
      [all(18, 19, 'Agua'), all(23, 24, 'Agua'), own(23, 24, 'Agua')],
      '------AA-',
      'Agua',
    ],
    ['when its form lifts the one it shows, also if the answer got lost', [...twice, lift, lift], '------GG-', 'Gas'],
    ['until its form has lifted the next one, too', [...twice, lift, openList, lift], '---------', undefined],
    ['until all suspensions are lifted', [...twice, liftAll], '---------', undefined],
  ])('%s', async (_, steps, reasons, shown) => {
    server.clock.set('2027-01-17T09:00:00-05:00');
    // One after the other, since saving the form first reads what the earlier steps left.
    for (const step of steps) await step();
    const { _id } = spaceNamed('Cancha de tenis');
    const reasonOn = async (day: number) => {
      const answer = await as('resident').get(`/reservations/available-slots?spaceId=${_id}&date=2027-01-${day}`);
      return answer.suspension?.reason[0] ?? '-';
    };
    // `Promise.all` keeps the order of the days whichever answer comes first, so the letters line
    // up with the expected text.
    const found = await Promise.all([17, 18, 19, 20, 21, 22, 23, 24, 25].map(reasonOn));
    expect(found.join('')).toBe(reasons);
    expect((await as('resident').get(`/spaces/${_id}`)).space.suspension?.reason).toBe(shown);
  });
});
