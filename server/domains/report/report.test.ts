/** @jest-environment node */
import type { Report } from '@/api/report';
import { listen } from '../../../tests/listen';
import { startServer, type LocalServer } from '../../app';
import type { DemoPerson } from '../../demo';
import { noticeTable } from '../../notices';
import { topicTable } from '../topics/records';

let server: LocalServer;
// Each test gets a server of its own, so it can change tables and delete accounts without touching
// the next one. `void` drops the value of the assignment.
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

/**
 * Without a code only the status is compared.
 */
const refused = (status: number, code?: string) => ({ status, ...(code && { code }) });
/**
 * Makes an ordinary report that isn't urgent; `more` overrides or adds fields.
 */
const make = async (by: DemoPerson, more = {}): Promise<Report> =>
  (await server.as(by).post('/reports', { category: 'INCIDENTE', description: 'Se cayó una lámpara', ...more })).report;
/**
 * Reading isn't neutral: it also marks the report as seen by this person.
 */
const see = async (person: DemoPerson, { _id }: Report): Promise<Report> =>
  (await server.as(person).get(`/reports/${_id}`)).report;
const move = (person: DemoPerson, { _id }: Report, status: string) =>
  server.as(person).patch(`/reports/${_id}/status`, { status });
const write = (person: DemoPerson, { _id }: Report, content: string) =>
  server.as(person).post(`/reports/${_id}/messages`, { content });
/** Read from the table, since `GET /notifications` leaves out notices about reports that somebody can't read. */
const noticesOf = (person: DemoPerson, { _id }: Report) =>
  server.store
    .table(noticeTable)
    .where(({ userId, data }) => userId === server.people[person]._id && data?.reportId === _id);

test('a report is for who made it, the administration and the guards', async () => {
  const others = ['owner', 'neighbor', 'board', 'director'] as const;
  // Everybody listens before the report is made, so that both its creation and the guard's message
  // can be heard, also by those who shouldn't.
  const connection = await listen(server, 'report', 'resident', 'admin', 'guard', ...others);
  // It has to be urgent, or the guard would get no notice of it and the check for REPORT_URGENT
  // below would fail.
  const report = await make('resident', { isUrgent: 'true' });
  await write('guard', report, 'Voy para allá');
  await connection.settle();
  // Sets compare who heard something, whatever the order and however often.
  expect(new Set(connection.heard.map(([person]) => person))).toEqual(new Set(['resident', 'admin', 'guard']));
  connection.close();

  expect(noticesOf('guard', report)[0]).toMatchObject({ type: 'REPORT_URGENT' });
  for (const person of others) {
    await expect(see(person, report)).rejects.toMatchObject(refused(403));
    await expect(server.as(person).get(`/reports/${report._id}/messages`)).rejects.toMatchObject(refused(403));
    await expect(write(person, report, 'Hola')).rejects.toMatchObject(refused(403));
    await expect(server.as(person).get('/reports/all')).rejects.toMatchObject(refused(403));
    // This list is open to everybody, so it isn't refused: the report just may not appear in it.
    // Searching the whole answer for the id finds it in any field.
    expect(JSON.stringify(await server.as(person).get('/reports/my-reports'))).not.toContain(report._id);
    expect(noticesOf(person, report)).toEqual([]);
  }
  // Guards handle reports, but theirs isn't one of the roles that can make them.
  await expect(make('guard')).rejects.toMatchObject(refused(403));
});

test('a thread outlives the account of who wrote in it, without a name', async () => {
  const report = await make('neighbor');
  await write('neighbor', report, 'Sigue goteando');
  await server.as('neighbor').delete('/auth/me');
  // The report itself stays too, with null in place of its reporter.
  expect(await see('admin', report)).toMatchObject({ reporterId: null, messages: [{ senderId: null }] });
});

test('a report goes from one status to the next, and each change is added to its thread and notified to its author', async () => {
  const report = await make('owner');
  await expect(move('owner', report, 'EN_PROCESO')).rejects.toMatchObject(refused(403));
  // Skips a step: from ABIERTO only EN_PROCESO can follow.
  await expect(move('guard', report, 'RESUELTO')).rejects.toMatchObject(refused(409));
  await move('guard', report, 'EN_PROCESO');
  // The same guard asks twice and gets an answer both times, but the thread below has a single
  // message about it.
  await move('guard', report, 'EN_PROCESO'); // its answer may have got lost
  await expect(move('admin', report, 'EN_PROCESO')).rejects.toMatchObject(refused(409, 'TAKEN'));
  await move('admin', report, 'RESUELTO');
  // The guard is still the one who took the case, so this isn't refused as TAKEN but because a
  // report can't go back by hand.
  await expect(move('guard', report, 'EN_PROCESO')).rejects.toMatchObject(refused(409));
  // Works because the report is solved but not yet closed.
  await write('owner', report, 'Gracias');
  await move('admin', report, 'CERRADO');
  await expect(write('owner', report, 'Otra cosa')).rejects.toMatchObject(refused(409, 'CLOSED'));

  const { messages = [], status } = await see('owner', report);
  expect(status).toBe('CERRADO');
  // Written messages have no `kind`. The first line shows the guard's name, which is added on
  // reading.
  expect(messages.map(({ kind, content }) => [kind, content])).toEqual([
    ['SYSTEM', 'Efraín Batista tomó el caso.'],
    ['SYSTEM', 'El reporte quedó resuelto.'],
    [undefined, 'Gracias'],
    ['SYSTEM', 'El reporte se cerró.'],
  ]);
  // One for each change of status. The owner's own message, the fourth in the thread, notifies
  // staff instead.
  expect(noticesOf('owner', report)).toHaveLength(3);
});

test('a linked report follows the status of its topic, and names the topic only to those who can read it', async () => {
  const topics = server.store.table(topicTable);
  // Relies on the demo data having a topic of each kind; this one is closed to owners and guards.
  const ofBoard = topics.find((each) => each.audience === 'BOARD' && each.status === 'EN_PROCESO')!;
  const open = topics.find((each) => each.audience === 'PUBLIC' && each.status === 'ABIERTO')!;
  const report = await make('owner');
  const link = (person: DemoPerson, topicId: string | null) =>
    server.as(person).patch(`/reports/${report._id}/topic`, { topicId });
  await expect(link('guard', ofBoard._id)).rejects.toMatchObject(refused(403));
  // Linking moves the report from ABIERTO to EN_PROCESO at once, and the administration sees the
  // topic's title.
  expect((await link('admin', ofBoard._id)).report).toMatchObject({
    status: 'EN_PROCESO',
    linkedTopicId: { title: ofBoard.title },
  });
  for (const person of ['owner', 'guard'] as const) {
    // They get the id alone, without title or status.
    expect((await see(person, report)).linkedTopicId).toBe(ofBoard._id);
  }
  await expect(move('guard', report, 'RESUELTO')).rejects.toMatchObject(refused(409, 'LINKED'));

  await link('admin', open._id);
  // Following a topic may take a report back, from EN_PROCESO to ABIERTO, which nobody can do by
  // hand.
  expect(await see('owner', report)).toMatchObject({ status: 'ABIERTO', linkedTopicId: { title: open.title } });
  // Nothing is sent to the report here: its status changes because that of its topic does,
  // straight from ABIERTO to CERRADO.
  await server.as('admin').patch(`/topics/${open._id}/status`, { status: 'CERRADO' });
  expect((await see('owner', report)).status).toBe('CERRADO');
  await link('admin', ofBoard._id);
  await link('admin', ofBoard._id); // its answer may have got lost
  // Four changes of status and four messages: the repeated link has added none, and none of them
  // names the admin who made the change.
  expect((await see('owner', report)).messages?.map(({ content }) => content)).toEqual([
    'La administración tomó el caso.',
    'El reporte está abierto.',
    'El reporte se cerró.',
    'La administración tomó el caso.',
  ]);
  // Without a topic the report keeps the status it had last.
  expect((await link('admin', null)).report).toMatchObject({ status: 'EN_PROCESO', linkedTopicId: null });
});

test('what a topic has opened again is free for anybody to take', async () => {
  const topics = server.store.table(topicTable);
  const [open, inProcess] = ['ABIERTO', 'EN_PROCESO'].map((status) => topics.find((each) => each.status === status)!);
  const report = await make('owner');
  const link = (topicId: string | null) => server.as('admin').patch(`/reports/${report._id}/topic`, { topicId });
  await move('guard', report, 'EN_PROCESO');
  // Brings the report back to ABIERTO, which also forgets that the guard had taken it.
  await link(open._id);
  await link(null);
  // Now the report is EN_PROCESO through its topic, with nobody as its taker.
  await link(inProcess._id);
  // The guard still looks at the open report.
  await expect(move('guard', report, 'EN_PROCESO')).rejects.toMatchObject(refused(409, 'LINKED'));
  await link(open._id);
  await link(null);
  // Had the guard's first take been remembered, the admin couldn't take the case here.
  await move('admin', report, 'EN_PROCESO');
  await expect(move('guard', report, 'EN_PROCESO')).rejects.toMatchObject(refused(409, 'TAKEN'));
});

test('what somebody has seen of a report counts as unread again once more is written', async () => {
  const report = await make('resident');
  const unread = async (person: DemoPerson) => (await server.as(person).get('/reports/unread-count')).count;
  // The demo data may have unread reports of its own, so the test compares with this count, which
  // already includes the new report.
  const before = await unread('admin');
  // Asking for the messages alone counts as seeing the report.
  await server.as('admin').get(`/reports/${report._id}/messages`);
  expect(await unread('admin')).toBe(before - 1);
  await write('resident', report, '¿Alguna novedad?');
  // The resident's message leaves only the resident in `seenBy`, so the report is news to the
  // admin again.
  expect(await unread('admin')).toBe(before);
});
