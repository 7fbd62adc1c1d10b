/** @jest-environment node */
import type { AiSummaryResponse } from '@/api/topics';
import { startServer, type LocalServer } from '../app';
import { isOpen, reportTable } from './report';
import { topicTable } from './topics';

let server: LocalServer;
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

type Person = Parameters<LocalServer['as']>[0];
/**
 * Without `refresh` this only fetches the last digest; with it, a new one is made.
 */
const digest = (kind: 'topics' | 'reports', person: Person, refresh = false): Promise<AiSummaryResponse> =>
  server.as(person).get(`/${kind}/ai-summary${refresh ? '?refresh=1' : ''}`);

test('a digest names open matters of its own kind, the most urgent first, and counts them all', async () => {
  // Read straight from the store, so the digest is checked against the records and not against
  // itself.
  const open = {
    topics: server.store.table(topicTable).where(({ status }) => status !== 'CERRADO'),
    reports: server.store.table(reportTable).where(isOpen),
  };
  for (const kind of ['topics', 'reports'] as const) {
    const { summary } = await digest(kind, 'admin', true);
    const { prioridad, sinMovimiento, counts } = summary!;
    // A digest of topics has `temas` and one of reports has `reportes`, hence the empty defaults.
    const named = prioridad.flatMap(({ id, temas = [], reportes = [] }) => [
      id,
      ...[...temas, ...reportes].map((each) => each.id),
    ]);
    const known = open[kind].map(({ _id }) => _id);
    // The open records may outnumber the named ones, since a digest names five categories at most.
    // The total below still has to count them all.
    expect(known).toEqual(expect.arrayContaining([...named, ...sinMovimiento.map(({ id }) => id)]));
    expect(counts.total).toBe(known.length);
    expect(prioridad[0].urgencia).toBe('alta');
  }
});

test('a summary is made on request, and is stale once its reports have changed', async () => {
  // The demo building starts without a digest of its reports, and asking for it doesn't make one.
  expect((await digest('reports', 'admin')).summary).toBeNull();
  await digest('reports', 'admin', true);
  expect(await digest('reports', 'admin')).toMatchObject({ stale: false, summary: { counts: { urgentes: 1 } } });
  const urgent = server.store.table(reportTable).find(({ isUrgent }) => isUrgent)!;
  // The status is among the records saved with the digest, so changing it is enough to make the
  // digest stale.
  await server.as('guard').patch(`/reports/${urgent._id}/status`, { status: 'EN_PROCESO' });
  expect((await digest('reports', 'admin')).stale).toBe(true);
  // The rows are closed directly in the store. The digest made above still exists, but must no
  // longer be shown once nothing is open.
  server.store
    .table(reportTable)
    .all()
    .forEach((report) => (report.status = 'CERRADO'));
  expect(await digest('reports', 'admin')).toEqual({ empty: true });
});

test('the board has its topics summed up, and only the administration the reports', async () => {
  // This works without a refresh because the demo comes with a digest of topics.
  expect((await digest('topics', 'director')).summary).toBeTruthy();
  for (const [kind, person] of [
    ['topics', 'owner'],
    ['topics', 'guard'],
    ['reports', 'board'],
    ['reports', 'guard'],
  ] as const) {
    await expect(digest(kind, person)).rejects.toMatchObject({ status: 403 });
  }
});
