/** @jest-environment node */
import { io } from 'socket.io-client';
import { startServer, type LocalServer } from '../../app';
import { DAY } from '../../clock';
import { proofTable } from '../comprobantes';

/**
 * Replaced before each test, so visits, approvals or clock moves made in one test don't reach the
 * next.
 */
let server: LocalServer;
// The clock starts on Wednesday 11 March 2026 at 15:00 in Panama (20:00 UTC), and the literal
// dates in the tests below depend on that. `void` discards the assigned server, so the hook
// resolves to nothing.
beforeEach(async () => void (server = await startServer({ clock: '2026-03-11T15:00:00-05:00' })));
afterEach(() => server.close());

type Person = Parameters<LocalServer['as']>[0];
/**
 * Turns the list of alerts into an object from type to count. Alerts with a count of 0 must not be
 * sent at all, which is why the tests look for a missing property rather than for a zero. The
 * object keeps the order of the list, and the test on rights relies on that when it reads the
 * first key.
 */
const alerts = async (person: Person) => {
  const all: { type: string; count: number }[] = (await server.as(person).get('/stats/alerts')).alerts;
  expect(all.every(({ count }) => count > 0)).toBe(true);
  return Object.fromEntries(all.map(({ type, count }) => [type, count]));
};

test('figures agree with the lists behind them', async () => {
  const admin = server.as('admin');
  // The account that an owner prepares waits for its resident, not for the administration.
  await server.as('owner').post('/residents', { firstName: 'Ana', lastName: 'Ríos', phone: '6000-0000' });
  // These requests only read, so they can run side by side. The new resident has to be posted and
  // awaited before them, or some answers could include that account and others not.
  const [figures, mine, users, waiting, open, requests, units, bookings] = await Promise.all([
    admin.get('/stats/admin'),
    alerts('admin'),
    admin.get('/users'),
    admin.get('/reservations/all?status=PENDING'),
    admin.get('/reports/all?status=ACTIVE'),
    admin.get('/auth/pending-memberships'),
    admin.get('/units'),
    admin.get(`/reservations/all?status=ACTIVE&startDate=${server.clock.iso()}`),
  ]);
  // Only the listed fields are compared, so other alerts may come and go without breaking this.
  // The pending users must equal the membership requests even though Ana's account was just
  // created.
  expect(mine).toMatchObject({
    pendingReservations: waiting.reservations.length,
    pendingUsers: requests.memberships.length,
  });
  expect(figures).toMatchObject({
    openReports: open.reports.length,
    pendingUsers: requests.memberships.length,
    totalUsers: users.users.length,
    totalUnits: units.units.length,
    activeReservations: bookings.reservations.length,
  });

  // The two people get their unread count from different audiences: the owner's must match the
  // public topics, the director's the board's topics alone.
  for (const [person, audience] of [
    ['owner', 'PUBLIC'],
    ['director', 'BOARD'],
  ] as const) {
    const { topics } = await server.as(person).get(`/topics?audience=${audience}`);
    const unread = topics.reduce((sum: number, each: { unreadCount: number }) => sum + each.unreadCount, 0);
    expect(await server.as(person).get('/topics/unread-count')).toEqual({ count: unread });
    // Without this, a demo in which everything has been read would let the comparison above pass
    // as 0 equal to 0.
    expect(unread).toBeGreaterThan(0);
  }

  const resident = server.as('resident');
  const listed = async (status: string) => (await resident.get(`/visits/my-visits?status=${status}`)).visits;
  // Takes the whole list of pending visits, but only the first of those that await validation,
  // which is the one approved below.
  const [coming, [asked]] = [await listed('PENDING'), await listed('AWAITING_VALIDATION')];
  // One of the bookings is a neighbour's class that they joined.
  const counted = { activeReservations: 3, pendingVisits: coming.length + 1 };
  // The same expectation is checked before and after the approval. A visit that awaits validation
  // already counts as pending, so approving it must leave the total where it was.
  expect(await resident.get('/stats/user')).toMatchObject(counted);
  await resident.patch(`/visits/${asked._id}/validate`, { action: 'approve' });
  expect(await resident.get('/stats/user')).toMatchObject(counted);
});

test('two months later, what is still to be done is counted as its lists show it', async () => {
  // 61 days after 11 March is 11 May, so the proofs below are asked for from the first of May up
  // to that day.
  server.clock.move(61 * DAY);
  const admin = server.as('admin');
  const [mine, { proofs }, { certifications }] = await Promise.all([
    alerts('admin'),
    admin.get(`/comprobantes?from=${server.clock.month()}-01&to=${server.clock.day()}`), // as its list opens
    admin.get('/certifications'),
  ]);
  // Counts the records whose status is any of the wanted ones, so that certifications that have
  // expired and those about to expire add up to one figure.
  const having = (all: { status: string }[], ...wanted: string[]) =>
    all.filter(({ status }) => wanted.includes(status)).length;
  expect(mine).toMatchObject({
    pendingProofs: having(proofs, 'ENVIADO'),
    certsToRenew: having(certifications, 'VENCIDO', 'POR_VENCER'),
  });
  expect(mine).not.toHaveProperty('pendingVisits'); // who stood at the gate back then has gone
});

test('rights follow the role held here and the seat on the board, not the role of the account', async () => {
  // `toMatchObject` looks at the status of the rejection alone, so the wording of the message can
  // change freely.
  await expect(server.as('owner').get('/stats/board')).rejects.toMatchObject({ status: 403 });
  await expect(server.as('guard').get('/admin-activity/journal')).rejects.toMatchObject({ status: 403 });
  for (const person of ['board', 'treasurer', 'director'] as const) {
    // All three people must see the same figure, whichever way they come by their right to the
    // board's page.
    expect(await server.as(person).get('/stats/board')).toMatchObject({ morosidad: { unitsWithDebt: 4 } });
    const mine = await alerts(person);
    expect(mine).toMatchObject({ expedienteVotos: 2 });
    expect(Object.keys(mine)[0]).toBe('activeAssemblies'); // dashboards show only the first alerts
    // These alerts must be absent altogether for the board, not merely zero.
    for (const type of ['pendingUsers', 'openReports', 'uploadStatement']) expect(mine).not.toHaveProperty(type);
  }
});

test('the board follows how reports are handled, and reads none but its own', async () => {
  // The administration's own figures serve as the reference, so the test needs no fixed numbers.
  const ofAdmin = (await server.as('admin').get('/stats/board')).reportes;
  for (const person of ['board', 'director'] as const) {
    const of = server.as(person);
    expect((await of.get('/stats/board')).reportes).toEqual(ofAdmin);
    const journal = await of.get('/admin-activity/journal?period=week');
    expect(journal.reports.received).toBeGreaterThan(0);
    // Searching the whole journal as text finds the phrase at any depth and in any field, also in
    // one that is added later.
    expect(JSON.stringify(journal)).not.toContain('ascensor de la torre A');
    // It doesn't see either who asked the administration or the assistant for help, nor what for.
    const help = journal.timeline.filter(({ type }: { type: string }) => /^(MESSAGE|AI_QUERY)_/.test(type));
    // Four different types must turn up, which also keeps the loop below from passing on an empty
    // list.
    expect(new Set(help.map(({ type }: { type: string }) => type)).size).toBe(4);
    // Compares the complete set of keys, so any extra field, such as a name or a text, fails the
    // test.
    for (const item of help) expect(Object.keys(item).sort()).toEqual(['createdAt', 'id', 'type']);
  }
});

test('people are told when their alerts change, whatever changed them', async () => {
  const sockets = (['admin', 'board'] as const).map((person) =>
    io(server.url, { auth: { token: server.token(person) }, transports: ['websocket'] }),
  );
  try {
    // Waits until the server has acknowledged both joins. A change made earlier could be announced
    // before a socket is in the building's room, and the test would then wait for an event that
    // has passed.
    await Promise.all(sockets.map((socket) => socket.emitWithAck('joinProperty', server.building._id)));
    // Yields one function per socket. The listener is registered when the function is called, not
    // here, so it has to be called before the action that should trigger the event and awaited
    // after it.
    const [administration, board] = sockets.map(
      (socket) => () => new Promise<void>((resolve) => socket.once('alerts:changed', resolve)),
    );

    const walkIn = { visitType: 'VISIT', visitors: [{ name: 'Rosa Arias' }], unitId: server.units['A-5A']._id };
    // The count before the walk-in, so that the check below doesn't depend on how many visits the
    // demo has.
    const { pendingVisits } = await alerts('admin');
    const first = administration();
    await server.as('guard').post('/visits/register-visit', walkIn);
    await first;
    expect(await alerts('admin')).toMatchObject({ pendingVisits: pendingVisits + 1 });

    // Whoever opens a conversation has read it.
    const admin = server.as('admin');
    const { chats } = await admin.get('/intercom/chats');
    const unread = chats.find((chat: { unreadCount: number }) => chat.unreadCount)._id;
    const { alerts: all } = await admin.get('/stats/alerts');
    const latest = (wanted: string) => all.find(({ type }: { type: string }) => type === wanted).latestId;
    const [report, topic] = [latest('openReports'), latest('topicMessages')];
    // Merely opening each of these pages must announce a change. The loop waits for one event
    // before the next request, so an event can't be credited to the wrong page.
    for (const path of [`/intercom/chats/${unread}?markAsRead=true`, `/reports/${report}`, `/topics/${topic}`]) {
      const read = administration();
      await admin.get(path);
      await read;
    }

    // What changes no count stands on the administration's pages all the same.
    const proof = server.store.table(proofTable).find(({ status }) => status === 'REVISAR')!;
    const confirmed = administration();
    await admin.patch(`/comprobantes/${proof._id}/status`, { status: 'REFLEJADO' });
    await confirmed;
    const { url } = await admin.post(`/properties/${server.building._id}/registration-link`, {});
    // The same newcomer asks for two homes one after the other, and the second request must be
    // announced as well as the first.
    for (const unit of ['A-1A', 'A-1B']) {
      const asked = administration();
      // The token is the last segment of the registration link.
      const body = { token: url.split('/').at(-1), unitIds: [server.units[unit]._id] };
      await server.as('newcomer').post('/properties/join-by-token', body);
      await asked;
    }

    // Time alone changes counts as well.
    const both = Promise.all([administration(), board()]);
    server.clock.move(3 * DAY);
    await both;
    expect(await alerts('admin')).not.toHaveProperty('newIncidents');
  } finally {
    // Runs also when an expectation fails, so no connection is left open when the server is closed
    // after the test.
    sockets.forEach((socket) => socket.close());
  }
});

test('space usage adds up, month by month', async () => {
  // The current month counts as one of the three, so in March the range starts in January.
  const usage = await server.as('board').get('/stats/board/space-usage?months=3');
  expect(usage.months).toEqual(['2026-01', '2026-02', '2026-03']);
  const sum = (numbers: number[]) => numbers.reduce((total, each) => total + each, 0);
  // The same grand total has to come out by area and, in the next check, by month.
  expect(sum(usage.areas.map((area: { total: number }) => area.total))).toBe(usage.grandTotal);
  expect(sum(Object.values(usage.totals))).toBe(usage.grandTotal);
  const { reservas } = await server.as('board').get('/stats/board');
  expect(usage.totals['2026-03']).toBe(reservas.thisMonth);
  await expect(server.as('board').get('/stats/board/space-usage?months=99')).rejects.toMatchObject({ status: 400 });
});

test('the journal covers a day or the week around it, and its counters count its lines', async () => {
  const admin = server.as('admin');
  // 15 March 2026 is a Sunday, the last day of a week that starts on Monday the 9th. A week that
  // started on Sunday would give other limits.
  const week = await admin.get('/admin-activity/journal?period=week&date=2026-03-15');
  expect(week).toMatchObject({ fromKey: '2026-03-09', toKey: '2026-03-15', total: week.timeline.length });
  const types = week.timeline.map((item: { type: string }) => item.type);
  expect(week.reports.received).toBe(types.filter((type: string) => type === 'REPORT_RECEIVED').length);
  expect(week.reports.received).toBeGreaterThan(0);
  // Without parameters the journal covers today. This answer is also the baseline for the approval
  // below, so it must be read before it.
  const day = await admin.get('/admin-activity/journal');
  expect(day).toMatchObject({ period: 'day', fromKey: '2026-03-11', toKey: '2026-03-11' });
  expect(day.total).toBeLessThan(week.total);

  const [request] = (await admin.get('/auth/pending-memberships')).memberships;
  await admin.patch(`/auth/approve/${request.user._id}`, { status: 'APPROVED' });
  const { singles } = await admin.get('/admin-activity/journal');
  expect(singles.userApprovals).toBe(day.singles.userApprovals + 1);
});

// Noon in Panama, five hours behind UTC, is 17:00 UTC. `slice(10)` cuts off the date and leaves
// that time.
test('calendar dates are noon in Panama, and neighbors see which areas are taken, not by whom', async () => {
  const today = '?from=2026-03-11&to=2026-03-11';
  const { items } = await server.as('resident').get(`/calendar${today}`);
  // One of them began yesterday and lasts.
  expect(items.map((item: { date: string }) => item.date.slice(10))).toEqual(items.map(() => 'T17:00:00.000Z'));
  // Reduces each booking to whether it has a description. Comparing with an array of six checks
  // the number of bookings too.
  const bookers = (all: { kind: string; description?: string }[]) =>
    all.filter(({ kind }) => kind === 'RESERVA').map(({ description }) => !!description);
  expect(bookers(items)).toEqual(Array(6).fill(false));
  expect(bookers((await server.as('guard').get(`/calendar${today}`)).items)).toEqual(Array(6).fill(true));
  expect(items).toContainEqual(expect.objectContaining({ title: 'Pintura de la torre B' }));
});

test("the operator's figures are those of the running server", async () => {
  const operator = server.as('operator');
  // Reads the totals of the whole server and the entry of this building together, so that both can
  // be compared before and after a request.
  const usage = async () => {
    const { totals, buildings } = await operator.get('/stats/ai-usage?days=7');
    const own = buildings.find((each: { propertyId: string }) => each.propertyId === server.building._id);
    return { totals, own };
  };
  const before = await usage();
  const word = () => server.as('admin').post('/comunicados/generate', { rawText: 'Mañana no habrá agua de 9 a 12' });
  await word();
  const after = await usage();
  // Compares with the earlier figure instead of a fixed one, because the server may start with
  // usage of its own.
  expect(after.totals.comunicado).toBe(before.totals.comunicado + 1);
  expect(after.own.interactions).toBe(before.own.interactions + 1);
  expect(after.own.inputTokens).toBeGreaterThan(before.own.inputTokens);

  // Nobody uses an assistant that is switched off.
  await operator.put('/ai-config', { propertyId: server.building._id, provider: 'off' });
  await expect(word()).rejects.toMatchObject({ status: 503, data: { aiDisabled: true } });
  // The refused request must leave no trace: apart from the provider, every figure equals the one
  // from before.
  expect(await usage()).toEqual({ ...after, own: { ...after.own, provider: 'off' } });

  const health = await operator.get('/stats/server-health');
  // The server runs inside the test's own process, so its process id and Node version must be the
  // ones seen here.
  expect(health).toMatchObject({ process: { pid: process.pid }, node: process.version });
  expect(health.memory.available).toBeLessThan(health.memory.total);
  for (const path of ['/stats/ai-usage', '/stats/server-health']) {
    await expect(server.as('admin').get(path)).rejects.toMatchObject({ status: 403 });
  }
});
