/** @jest-environment node */
import { startServer, type LocalServer } from '../../app';
import { document } from '../../demo';
import { DAY, HOUR } from '../../domain';
import { noticeTable } from '../../notices';
import { assemblyTable, proxyTable } from '.';

let server: LocalServer;
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

const rules = {
  quorumType: 'ALIQUOT',
  quorumFirstCall: 50,
  quorumSecondCall: 20,
  quorumWaitMinutes: 60,
  onlyUpToDateCanVote: true,
  onlyUpToDateCountForQuorum: true,
  allowProxies: true,
  allowExternalProxies: true,
  maxProxiesPerPerson: 1,
};
const fields = (changed = {}) => ({
  title: 'Techo nuevo',
  type: 'EXTRAORDINARY',
  scheduledDate: server.clock.iso(6 * DAY),
  agenda: [{ order: 1, title: 'Oferta' }],
  rules,
  ...changed,
});
const create = async (changed = {}): Promise<string> =>
  (await server.as('board').post('/assemblies', fields(changed))).assembly._id;
const form = (values: Record<string, string>, part: string, name = 'carta.pdf') => {
  const body = new FormData();
  Object.entries(values).forEach(([key, value]) => body.append(key, value));
  body.append(part, new Blob([new Uint8Array(document('Poder'))], { type: 'application/pdf' }), name);
  return body;
};
const unit = (name: string) => server.units[name]._id;
const idOf = (name: 'owner' | 'neighbor' | 'twohomes' | 'board') => server.people[name]._id;

test('an assembly goes from draft to end step by step, each told once, and only managers take them', async () => {
  const id = await create();
  const admin = server.as('admin');
  const stand = async () => (await server.as('owner').get(`/assemblies/${id}`)).assembly.status;
  const notices = () => server.store.table(noticeTable).where(({ title }) => title === 'Convocatoria a asamblea');

  // A seat on the board alone is no role.
  await expect(server.as('director').post(`/assemblies/${id}/convene`)).rejects.toMatchObject({ status: 403 });
  await expect(admin.post(`/assemblies/${id}/start`)).rejects.toMatchObject({ status: 409 });
  for (let twice = 0; twice < 2; twice++) await admin.post(`/assemblies/${id}/convene`);
  expect(notices().filter(({ userId }) => userId === idOf('owner'))).toHaveLength(1);
  const { items } = await server.as('owner').get('/calendar');
  expect(items.some((each: { assemblyId?: string }) => each.assemblyId === id)).toBe(true);
  for (const [step, status] of [
    ['start', 'IN_PROGRESS'],
    ['end', 'COMPLETED'],
  ]) {
    for (let twice = 0; twice < 2; twice++) await admin.post(`/assemblies/${id}/${step}`);
    expect(await stand()).toBe(status);
  }
  await expect(admin.post(`/assemblies/${id}/start`)).rejects.toMatchObject({ status: 409 });
});
