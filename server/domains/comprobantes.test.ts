/** @jest-environment node */
import { startServer, type LocalServer } from '../app';
import { document, picture, type DemoPerson } from '../demo';
import { proofTable } from './comprobantes';

let server: LocalServer;
// A new server for each test, because they change fees, proofs and the clock. The day matters as
// well: it makes the current period 2026-02, a month with 28 days.
beforeEach(async () => void (server = await startServer({ clock: '2026-02-11T15:00:00-05:00' })));
afterEach(() => server.close());

const invoiceOf = (person: DemoPerson) => server.as(person).get('/comprobantes/current-invoice');
const send = (person: DemoPerson, file = picture(4, 4, () => [0, 0, 0])) => {
  const form = new FormData();
  // The name says PNG even when a PDF is sent, so a `fileType` of pdf in the answer can only come
  // from the content.
  form.append('file', new Blob([new Uint8Array(file)]), 'comprobante.png');
  return server.as(person).post('/comprobantes', form);
};

test('an owner’s invoice follows the building’s kind of fee, and nobody else gets one', async () => {
  const { building, units } = server;
  const change = (maintenance: object) => server.as('admin').patch(`/properties/${building._id}`, { maintenance });
  // The numbers force rounding: 118.5 m² at 0.75 is 88.875, which becomes 88.88. In the same
  // scheme the due day 31 has to shrink to the 28th.
  await server.as('admin').patch(`/units/${units['A-5B']._id}`, { area: 118.5, maintenanceFee: 1250 });
  for (const [scheme, invoice] of [
    [
      { mode: 'PER_UNIT', dueDay: 10, note: '' },
      { amount: 1250, note: 'Vence el 10 de febrero.' },
    ],
    [
      { mode: 'PER_M2', pricePerM2: 0.75, dueDay: 31, note: 'Sin recargo.' },
      { amount: 88.88, note: 'Vence el 28 de febrero.\nSin recargo.' },
    ],
    [
      { mode: 'NONE', note: '' },
      { amount: null, note: '' },
    ],
  ] as const) {
    await change(scheme);
    expect(await invoiceOf('owner')).toMatchObject({ ...invoice, period: '2026-02', currency: 'USD' });
  }
  // A resident lives in the unit but doesn't owe the fee, so there is no invoice for them either.
  for (const person of ['resident', 'guard', 'admin'] as const) expect(await invoiceOf(person)).toBeNull();

  // A fee that nobody has entered yet isn't a fee of nothing.
  await change({ mode: 'PER_UNIT' });
  // With a fee of 0 the amount must be null, or the app would show an invoice over nothing.
  await server.as('admin').patch(`/units/${units['A-5B']._id}`, { maintenanceFee: 0 });
  expect((await invoiceOf('owner')).amount).toBeNull();
  await expect(server.as('owner').patch(`/units/${units['A-5B']._id}`, { maintenanceFee: 1 })).rejects.toMatchObject({
    status: 403,
  });
});

test('a proof is for the unit and month of the invoice, and its owner takes it back until it was looked at', async () => {
  const { proof } = await send('owner', document('Transferencia'));
  expect(proof).toMatchObject({
    unitId: server.units['A-5B']._id,
    period: '2026-02',
    fileType: 'pdf',
    status: 'ENVIADO',
  });
  const mine = async () => (await server.as('owner').get('/comprobantes/mine')).proofs.map(({ _id }: any) => _id);
  // The newest comes first, ahead of the sample proofs of the same unit.
  expect((await mine())[0]).toBe(proof._id);

  // Refused for want of an invoice, although the file itself would be fine.
  await expect(send('resident')).rejects.toMatchObject({ status: 403 });
  // Plain text is neither a picture nor a PDF, whatever its name says.
  await expect(send('owner', Buffer.from('hola'))).rejects.toMatchObject({ status: 400 });
  await expect(server.as('neighbor').delete(`/comprobantes/${proof._id}`)).rejects.toMatchObject({ status: 403 });
  await server.as('admin').patch(`/comprobantes/${proof._id}/status`, { status: 'REVISAR' });
  await expect(server.as('owner').delete(`/comprobantes/${proof._id}`)).rejects.toMatchObject({ status: 409 });
  // Back to pending, the proof can be withdrawn again: the present status counts, not whether it
  // was ever reviewed.
  await server.as('admin').patch(`/comprobantes/${proof._id}/status`, { status: 'ENVIADO' });
  await server.as('owner').delete(`/comprobantes/${proof._id}`);
  expect(await mine()).not.toContain(proof._id);
});

test('only the administration sees the proofs of others, by days of Panama, and its answer is told once', async () => {
  server.clock.set('2026-02-12T23:30:00-05:00'); // the next day in London
  const { proof } = await send('owner');
  // Asks for a single day and picks out this one proof, since the sample data holds others.
  const received = async (person: DemoPerson, day: string) => {
    const { proofs } = await server.as(person).get(`/comprobantes?from=${day}&to=${day}`);
    return proofs.filter(({ _id }: { _id: string }) => _id === proof._id);
  };
  // `ownerId` comes back as the person, not as a bare id.
  expect(await received('admin', '2026-02-12')).toMatchObject([{ ownerId: { lastName: 'Peñalba' } }]);
  expect(await received('admin', '2026-02-11')).toEqual([]);
  expect(await received('admin', '2026-02-13')).toHaveLength(1); // it still waits

  const decide = (person: DemoPerson, decision: object) =>
    server.as(person).patch(`/comprobantes/${proof._id}/status`, decision);
  const confirm = (person: DemoPerson) => decide(person, { status: 'REFLEJADO' });
  // Even the board and the treasurer are refused, although they manage other parts of the
  // building. None of these attempts may change the proof, which must still be pending for the
  // next step.
  for (const person of ['owner', 'director', 'treasurer', 'board', 'guard'] as const) {
    await expect(received(person, '2026-02-12')).rejects.toMatchObject({ status: 403 });
    await expect(confirm(person)).rejects.toMatchObject({ status: 403 });
  }

  // The note is for the proof itself; the message to the owner doesn't quote it.
  await decide('admin', { status: 'REVISAR', adminNote: 'El monto no coincide.' });
  const latest = async () => (await server.as('owner').get('/notifications')).notifications[0];
  expect((await latest()).message).toBe(
    'La administración aún no ha confirmado tu pago de Torre A · Piso 5 · 5B. Si el monto o el archivo no son correctos, envía otro comprobante.',
  );
  // Confirmed without a note, the proof must lose the one from the review, which no longer
  // applies.
  const { adminNote, reviewedAt } = (await confirm('admin')).proof;
  expect(adminNote).toBe('');
  // Once answered, it shows only under the day on which it was sent.
  expect(await received('admin', '2026-02-13')).toEqual([]);
  // With a minute in between, a review time written a second time would differ from the first, and
  // the last check would notice.
  server.clock.move(60_000);
  await confirm('admin'); // the first answer got lost
  const { notifications } = await server.as('owner').get('/notifications');
  // Looks at all notices and not just the latest, so a second confirmation couldn't hide.
  const told = notifications.filter(({ title }: { title: string }) => title === 'Pago confirmado');
  expect(told).toMatchObject([{ message: 'La administración confirmó tu pago de Torre A · Piso 5 · 5B.' }]);
  expect(server.store.table(proofTable).get(proof._id)?.reviewedAt).toBe(reviewedAt);

  // Puts the next notice at a later moment than the confirmation, so that it is clearly the
  // latest.
  server.clock.move(60_000);
  await decide('admin', { status: 'ENVIADO' });
  expect((await latest()).title).toBe('Tu pago ya no está confirmado');
});

test('what a unit pays, and into which account, is for its own people and the administration', async () => {
  const feeTold = async (person: DemoPerson) => {
    const { unit } = await server.as(person).get(`/units/${server.units['A-5A']._id}`);
    return unit.maintenanceFee;
  };
  // All four ask for the same unit, A-5A. Its neighbor lives there; the owner belongs to 5B and
  // must not find the field at all.
  const told = await Promise.all((['admin', 'neighbor', 'owner', 'guard'] as const).map(feeTold));
  expect(told).toEqual([236, 236, undefined, undefined]);
  // Searches the whole answer as text, so the fee is found at any depth. In this list not even the
  // owner's own fee may appear.
  expect(JSON.stringify(await server.as('owner').get('/units'))).not.toContain('maintenanceFee');

  // The same building can be read by two routes, and both have to hide the account.
  const accountTold = async (person: DemoPerson) => {
    const client = server.as(person);
    const answers = await Promise.all([
      client.get('/properties/my-property'),
      client.get(`/properties/${server.building._id}`),
    ]);
    return answers.map(({ property }) => property.bankAccount?.idNumber);
  };
  expect(await accountTold('admin')).toEqual(['RUC 155620', 'RUC 155620']);
  for (const person of ['guard', 'resident', 'board'] as const) {
    expect(await accountTold(person)).toEqual([undefined, undefined]);
    // The profile is checked too, in case it carries the building along with the user.
    expect(JSON.stringify(await server.as(person).get('/auth/profile'))).not.toContain('RUC 155620');
  }
});
