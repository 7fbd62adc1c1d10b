/** @jest-environment node */
import { startServer, type LocalServer } from '../app';
import type { DemoPerson } from '../demo';

let server: LocalServer;
// One server serves both tests, so certifications created in the first are still there in the
// second. The expected statuses hold only for this day, 11 March 2026.
beforeAll(async () => void (server = await startServer({ clock: '2026-03-11T15:00:00-05:00' })));
afterAll(() => server.close());

const create = (person: DemoPerson, fields: object = {}) =>
  server.as(person).post('/certifications', { name: 'Calderas', periodicityMonths: 12, leadMonths: 2, ...fields });

test('a certification is due as long after the last one as it says, and warns ahead of it', async () => {
  // The rows sit on the edges. Two months before 11 May is today, so the warning has begun; for 12
  // May it begins tomorrow. A month after 31 January would be 31 February, which runs over to 3
  // March.
  for (const [lastCertifiedAt, periodicityMonths, leadMonths, nextDueAt, status] of [
    ['2025-03-10', 12, 2, '2026-03-10', 'VENCIDO'],
    ['2025-05-11', 12, 2, '2026-05-11', 'POR_VENCER'],
    ['2025-05-12', 12, 2, '2026-05-12', 'VIGENTE'],
    ['2026-01-31', 1, 0, '2026-03-03', 'VENCIDO'],
    ['2025-03-12', 12, 0, '2026-03-12', 'VIGENTE'],
    [null, 12, 2, undefined, 'SIN_DATOS'],
  ] as const) {
    const { certification } = await create('admin', { periodicityMonths, leadMonths, lastCertifiedAt });
    expect(certification).toMatchObject({ status });
    expect(certification.nextDueAt).toBe(nextDueAt);
  }
});

test('who runs the building changes certifications and providers; an owner with a seat on the board reads', async () => {
  // A contact with nothing filled in is expected to be dropped, not stored.
  const provider = { name: 'Aguas', contacts: [{ name: '', phone: '', email: '' }] };
  for (const person of ['admin', 'board', 'treasurer'] as const) {
    const { certification } = await create(person);
    await server.as(person).delete(`/certifications/${certification._id}`);
    expect((await server.as(person).post('/providers', provider)).provider.contacts).toEqual([]);
  }
  for (const person of ['director', 'owner', 'resident', 'guard'] as const) {
    const { certifications } = await server.as(person).get('/certifications');
    // Uses a certification that exists, so the refusal below is about the role and not about an
    // unknown id.
    const [{ _id }] = certifications;
    await expect(create(person)).rejects.toMatchObject({ status: 403 });
    await expect(server.as(person).patch(`/certifications/${_id}`, { note: 'x' })).rejects.toMatchObject({
      status: 403,
    });
    await expect(server.as(person).get('/providers')).rejects.toMatchObject({ status: 403 });
  }
});
