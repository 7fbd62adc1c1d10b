/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';
import { HOUR, MINUTE } from '../../clock';
import { visitTable } from '../visits';
import { frequentVisitorTable } from '.';

/**
 * One server serves all the tests, so its clock and records carry over from one to the next. A
 * test that depends on the time sets the clock first, and each registers its own visitor where it
 * needs one.
 */
let server: LocalServer;
let guard: ReturnType<LocalServer['as']>;
let owner: ReturnType<LocalServer['as']>;
beforeAll(async () => {
  server = await startServer({ clock: '2027-03-10T10:00:00-05:00' }); // a Wednesday
  [guard, owner] = [server.as('guard'), server.as('owner')];
});
afterAll(() => server.close());

/**
 * Monday, Thursday and Saturday. The end lies before the start, which means that each slot ends on
 * the next morning.
 */
const nights = [1, 4, 6].map((dayOfWeek) => ({ dayOfWeek, startTime: '22:00', endTime: '06:00' }));
/**
 * A form that is accepted as it stands; tests override single fields to change one thing at a
 * time.
 */
const form = { name: 'Nora Paz', document: '', accessType: 'SCHEDULED', schedule: nights };
/**
 * The pass is read from the store because the response leaves it out and gives only its QR image.
 */
const register = async (fields: object = {}) => {
  const { frequentVisitor, qrCode } = await owner.post('/frequent-visitors', { ...form, ...fields });
  const { pass } = server.store.table(frequentVisitorTable).get(frequentVisitor._id)!;
  return { id: frequentVisitor._id as string, pass, qrCode };
};

test('the pass opens the gate in its hours, by the day and time in Panama', async () => {
  const { pass } = await register();
  expect(pass).toMatch(/^FV-/);
  // March 11 is a Thursday. Friday and Sunday at 23:00 are refused because no slot begins on those
  // days, even though the night before reached into both. Wednesday at 02:00 would need a slot
  // that began on Tuesday.
  const cases: [string, boolean][] = [
    ['2027-03-11T21:59', false],
    ['2027-03-11T22:00', true], // Thursday evening, already Friday in London
    ['2027-03-12T05:59', true],
    ['2027-03-12T06:01', false],
    ['2027-03-12T23:00', false],
    ['2027-03-14T05:00', true], // Sunday, the night from Saturday
    ['2027-03-14T23:00', false],
    ['2027-03-16T02:00', true], // the night from Monday
    ['2027-03-17T02:00', false],
  ];
  for (const [time, allowed] of cases) {
    server.clock.set(`${time}:00-05:00`);
    const { accessCheck } = await guard.get(`/frequent-visitors/validate/${pass}`);
    // The time stands on both sides so that a failure shows which case broke.
    expect([time, accessCheck.allowed]).toEqual([time, allowed]);
    // A reason is given exactly when entry is refused.
    expect(!accessCheck.reason).toBe(allowed);
  }
});

test('the reason for a refusal groups days with the same hours', async () => {
  // Wednesday evening lies outside every schedule below, so each answer carries the hours as its
  // reason.
  server.clock.set('2027-03-10T20:00:00-05:00');
  const slot = (dayOfWeek: number, startTime = '07:00') => ({ dayOfWeek, startTime, endTime: '16:00' });
  const reasonFor = async (schedule: object[]) => {
    const { pass } = await register({ schedule });
    return (await guard.get(`/frequent-visitors/validate/${pass}`)).accessCheck.reason;
  };
  // The days are sent out of order and must still come out as one run.
  expect(await reasonFor([5, 1, 2, 3, 4].map((day) => slot(day)))).toBe('Fuera de su horario: Lun a Vie 07:00 - 16:00');
  // Tuesday can't join Monday because it starts at another hour. Thursday has Tuesday's hours, but
  // Wednesday is missing between them.
  expect(await reasonFor([slot(1), slot(2, '08:00'), slot(4, '08:00')])).toBe(
    'Fuera de su horario: Lun 07:00 - 16:00 · Mar 08:00 - 16:00 · Jue 08:00 - 16:00',
  );
});

test('the last day counts whole, and a verdict is made again at check-in', async () => {
  server.clock.set('2027-03-20T12:00:00-05:00');
  const { id, pass } = await register({ accessType: 'PERMANENT', schedule: [], validUntil: '2027-03-20' });
  server.clock.set('2027-03-20T23:59:00-05:00');
  expect((await guard.get(`/frequent-visitors/validate/${pass}`)).accessCheck.allowed).toBe(true);
  // One minute takes the clock from 23:59 to midnight, the start of the first day after the valid
  // one.
  server.clock.move(MINUTE);
  // The guard's earlier check said yes, but it doesn't carry over to the check-in.
  await expect(guard.post(`/frequent-visitors/checkin/${pass}`, {})).rejects.toMatchObject({
    status: 403,
    data: { message: 'Este acceso venció.' },
  });
  // A null date removes the limit, and the same pass works again. The night schedule in `form` has
  // no effect on a permanent access.
  await owner.patch(`/frequent-visitors/${id}`, { ...form, accessType: 'PERMANENT', validUntil: null });
  await guard.post(`/frequent-visitors/checkin/${pass}`, {});
});

test('the night of the last valid day ends in the morning, not at midnight', async () => {
  server.clock.set('2027-03-11T12:00:00-05:00');
  // March 11 is a Thursday, so its night runs until Friday at 06:00, when the date is already past
  // the last valid day. By Monday the expiry is the reason given, ahead of the hours.
  const { pass } = await register({ validUntil: '2027-03-11' });
  const verdictAt = async (time: string) => {
    server.clock.set(`${time}:00-05:00`);
    return (await guard.get(`/frequent-visitors/validate/${pass}`)).accessCheck;
  };
  expect(await verdictAt('2027-03-12T05:59')).toEqual({ allowed: true, reason: '' });
  expect(await verdictAt('2027-03-15T12:00')).toEqual({ allowed: false, reason: 'Este acceso venció.' });
});

test('an access that has expired is inactive for its owner, until its date is changed', async () => {
  server.clock.set('2027-03-11T12:00:00-05:00');
  const fields = { ...form, accessType: 'PERMANENT', schedule: [] };
  const { id } = await register({ ...fields, validUntil: '2027-03-11' });
  // The answer is worked out at each request: the stored flag stays true while the owner sees
  // false.
  const isActive = async () => (await owner.get(`/frequent-visitors/my/${id}`)).frequentVisitor.isActive;
  expect(await isActive()).toBe(true);
  server.clock.set('2027-03-12T12:00:00-05:00');
  expect(await isActive()).toBe(false);
  const { frequentVisitors } = await owner.get('/frequent-visitors/my?activeOnly=true');
  expect(frequentVisitors.some(({ _id }: { _id: string }) => _id === id)).toBe(false);
  await expect(owner.patch(`/frequent-visitors/${id}`, { isActive: true })).rejects.toMatchObject({
    status: 409,
    data: { message: 'Este acceso venció. Cambia su fecha en “Editar”.' },
  });
  // The form is sent without `isActive`. A later date is enough, since the access was never
  // switched off in the store.
  await owner.patch(`/frequent-visitors/${id}`, { ...fields, validUntil: '2027-03-20' });
  expect(await isActive()).toBe(true);
});

test('an entry counts once however often it is sent, and stands in the log', async () => {
  const { id, pass } = await register({ accessType: 'PERMANENT' });
  // Three check-ins at the same moment, by two guards and through both routes, by pass and by id.
  // Only the second has a plate, and the third must not wipe it.
  await guard.post(`/frequent-visitors/checkin/${pass}`, {});
  await server.as('guard2').post(`/frequent-visitors/checkin/${pass}`, { plate: 'AB1234' });
  await guard.post(`/frequent-visitors/${id}/checkin`, {});
  const { frequentVisitor } = await owner.get(`/frequent-visitors/my/${id}`);
  expect(frequentVisitor).toMatchObject({ accessCount: 1, lastAccessPlate: 'AB1234' });
  expect(frequentVisitor).not.toHaveProperty('pass');
  const entries = server.store.table(visitTable).where((visit) => visit.frequentVisitorId === id);
  expect(entries).toMatchObject([
    { status: 'CHECKED_IN', plate: 'AB1234', visitors: [{ name: 'Nora Paz', arrived: true }] },
  ]);

  // An hour is well past the two minutes in which a check-in counts as a repeat, so this one is a
  // new entry.
  server.clock.move(HOUR);
  await guard.post(`/frequent-visitors/${id}/checkin`, {});
  expect((await owner.get(`/frequent-visitors/my/${id}`)).frequentVisitor.accessCount).toBe(2);
});

test('the pass stays the same for life; switched off it opens nothing, deleted it is unknown', async () => {
  const { id, pass, qrCode } = await register({ accessType: 'PERMANENT' });
  expect(qrCode).toMatch(/^data:image\/png;base64,/);
  // Editing the form must not renew the pass, or a QR code already handed out would stop working.
  // The equal image shows that it stayed.
  await owner.patch(`/frequent-visitors/${id}`, { ...form, accessType: 'PERMANENT', phone: '6000-0000' });
  expect((await owner.get(`/frequent-visitors/my/${id}/qr`)).qrCode).toBe(qrCode);

  // This only switches the access off. The record stays, which is why its unit can still be read
  // from the store below.
  await owner.delete(`/frequent-visitors/${id}`);
  expect((await guard.get(`/frequent-visitors/validate/${pass}`)).accessCheck.allowed).toBe(false);
  const ofUnit = `/frequent-visitors/all?unitId=${server.store.table(frequentVisitorTable).get(id)!.unitId}&activeOnly=true`;
  const listed = async () =>
    (await guard.get(ofUnit)).frequentVisitors.find((each: { _id: string }) => each._id === id);
  expect(await listed()).toBeUndefined();
  // Sending `isActive` alone brings the access back with its other fields intact, such as the
  // phone number from the edit.
  await owner.patch(`/frequent-visitors/${id}`, { isActive: true });
  expect(await listed()).toMatchObject({ phone: '6000-0000', accessCheck: { allowed: true } });

  await expect(server.as('resident').delete(`/frequent-visitors/${id}/permanent`)).rejects.toMatchObject({
    status: 403,
  });
  // Now the record itself goes, so the pass is answered with 404 instead of a refusal.
  await owner.delete(`/frequent-visitors/${id}/permanent`);
  await expect(guard.get(`/frequent-visitors/validate/${pass}`)).rejects.toMatchObject({ status: 404 });
});

test('nobody gets in on the word of somebody who has left the unit', async () => {
  const { pass } = await register({ accessType: 'PERMANENT' });
  const [place] = server.store.placesOf(server.people.owner._id);
  // Changes the stored record directly, without a request. It has to be put back below because
  // later tests use the same owner; the last check-in also shows that the pass recovers without
  // being edited.
  place.status = 'INACTIVE';
  expect((await guard.get(`/frequent-visitors/validate/${pass}`)).accessCheck.allowed).toBe(false);
  const entry = guard.post(`/frequent-visitors/checkin/${pass}`, {});
  await expect(entry).rejects.toMatchObject({ data: { message: 'Quien dio este acceso ya no está en la unidad.' } });
  place.status = 'APPROVED';
  await guard.post(`/frequent-visitors/checkin/${pass}`, {});
});

// Each case spoils one field of a good form: no slots, a slot of no length, a weekday beyond 6, a
// blank name and a date that doesn't exist.
test.each([
  { schedule: [] },
  { schedule: [{ dayOfWeek: 1, startTime: '09:00', endTime: '09:00' }] },
  { schedule: [{ dayOfWeek: 7, startTime: '09:00', endTime: '10:00' }] },
  { name: ' ' },
  { validUntil: '2027-02-30' },
])('refuses %j', async (fields) => {
  await expect(owner.post('/frequent-visitors', { ...form, ...fields })).rejects.toMatchObject({ status: 400 });
});

// The form is a good one, so the refusal comes from the guard having no unit.
test('nobody gives out a pass without a unit to visit', () =>
  expect(guard.post('/frequent-visitors', form)).rejects.toMatchObject({ status: 403 }));
