/*
 * Drives whole dashboard screens through `openScreen`, with a test server behind them. A `before`
 * hook prepares faults, places or visits, because the first load starts as the screen opens; the
 * test then waits for visible text, acts, and waits again. Recovery tests lift the fault before
 * they press the retry button. Checks that something is absent come after an awaited text, so that
 * they don't pass merely because nothing has loaded yet.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { openScreen } from '../../../../tests/openScreen';
import { statsAPI, type AttentionAlert } from '@/api/stats';
import { panamaDateKey } from '@/i18n/format';

// Suppose the first load was request 1 and the events caused 2 and 3. `useDashboard` stores the
// answer to 3, and when 2 arrives later, 2 > 3 is false and its alerts are dropped.
test('of two quick changes whose answers arrive in reverse, the newer one stays', async () => {
  const server = await openScreen('Dashboard', { as: 'admin' });
  await screen.findByText('2 usuarios por aprobar');

  // Holds one resolver per request, in the order of asking, so the test decides when and in which
  // order the answers arrive.
  const answers: ((count: number) => void)[] = [];
  // Installed only after the first load has been shown; earlier, that load would hang on a promise
  // that nobody has resolved.
  jest
    .spyOn(statsAPI, 'getAlerts')
    .mockImplementation(
      () =>
        new Promise((resolve) =>
          answers.push((count) => resolve({ alerts: [{ type: 'pendingUsers', count } satisfies AttentionAlert] })),
        ),
    );
  // The connection may still be opening: events sent before reach nobody.
  await waitFor(() => {
    // Sits inside `waitFor` so that the event is sent again on each attempt until it has caused
    // requests.
    server.emit({ user: server.people.admin._id }, 'alerts:changed', {});
    // Two pending requests are the minimum for answering them in reverse.
    expect(answers.length).toBeGreaterThan(1);
  });
  // The newest request is answered first, with 8; the oldest follows with 7 and must change
  // nothing.
  await act(async () => answers.at(-1)!(8));
  await screen.findByText('8 usuarios por aprobar');
  await act(async () => answers[0](7));
  screen.getByText('8 usuarios por aprobar');
  screen.getByLabelText(/^Unidades: \d+$/); // the figures stay meanwhile
});

test('a failed first load leaves the tools usable and recovers where it failed', async () => {
  const server = await openScreen('Dashboard', {
    as: 'admin',
    // Only the figures' path fails, though figures and alerts are awaited together, so one
    // rejection fails the load as a whole.
    before: ({ faults }) => faults.set({ mode: 'error', path: '/stats/admin' }),
  });
  await screen.findByText('No pudimos cargar tus pendientes');
  expect(screen.queryByText('Estadísticas')).toBeNull();
  // A string has to match the whole label, so this also proves that no count is appended while the
  // figures are missing. After the retry the label ends in `: 2 pendientes`.
  screen.getByLabelText('Reservas por aprobar');

  server.faults.set({ mode: 'none' });
  await fireEvent.press(screen.getByText('Reintentar'));
  await screen.findByText('2 usuarios por aprobar');
  screen.getByLabelText('Reservas por aprobar: 2 pendientes');
});

test('the attention list shows what came beside what did not', async () => {
  const server = await openScreen('Attention', {
    as: 'admin',
    clock: `${panamaDateKey()}T12:00:00-05:00`,
    // Only the calendar fails, so the other sections have to render from their own answers.
    before: ({ faults }) => faults.set({ mode: 'error', path: '/calendar' }),
  });
  await screen.findByText('No pudimos cargar el calendario de hoy.');
  screen.getByText('2 usuarios por aprobar');
  screen.getByText('El ascensor de la torre A se detiene entre el piso 3 y el 4.');

  server.faults.set({ mode: 'none' });
  // The calendar's entry can appear only through this new request, since the first one brought
  // none.
  await fireEvent.press(screen.getByText('Reintentar'));
  await screen.findByText('Revisión de ascensores');
});

test.each(['director', 'treasurer'] as const)(
  '%s, on the board by a seat or a role, sees no block of reports that it can’t read',
  async (as) => {
    await openScreen('Attention', { as });
    // Awaited first: the absence below means something only once the list has loaded.
    await screen.findByText('2 expedientes con votos para resolver');
    expect(screen.queryByText('Reportes abiertos / en proceso')).toBeNull();
  },
);

test('the board sees its figures when only the alerts fail, and no reports anywhere', async () => {
  await openScreen('Dashboard', {
    as: 'board',
    // The alerts' request fails while the figures arrive, the case that `showsWithoutAlerts` in
    // `useDashboard` exists for: the load succeeds with an empty list and `alertsFailed` set.
    before: ({ faults }) => faults.set({ mode: 'error', path: '/stats/alerts' }),
  });
  await screen.findByText('No pudimos cargar los avisos pendientes. Revisa tu conexión.');
  await screen.findByText('Cifras del mes');
  await fireEvent.press(screen.getByLabelText(/^Uso de áreas/));
  await screen.findByText('Reservas confirmadas por área y por mes');
});

test.each([
  ['BoardPanel', 'getBoardSummary', {}, 'Sin comunicados enviados'],
  ['BoardSpaceUsage', 'getSpaceUsage', [], 'Este edificio no tiene áreas cargadas'],
] as const)('%s takes an answer without anything for an empty one', async (name, call, answer, text) => {
  // The rows' answers, `{}` and `[]`, have different types, and `as never` lets one call take
  // either. An object without its fields must lead to the empty text rather than to a crash.
  jest.spyOn(statsAPI, call).mockResolvedValue(answer as never);
  await openScreen(name, { as: 'board' });
  await screen.findByText(text);
});

// The `role` of an account may be the one that the person has in another building.
test.each([
  ['the board here, an owner elsewhere', 'treasurer', 'BOARD', 'Dashboard', 13],
  ['an owner on the board here, the board elsewhere', 'board', 'OWNER', 'BoardPanel', 8],
] as const)('the panel is for the role held here: %s', async (_, as, role, name, tiles) => {
  await openScreen(name, {
    as,
    // Changes the person's first place in the store and leaves the account itself alone, so role
    // and account can disagree. It has to happen before the screen opens and reads the session.
    before: ({ store, people }) => {
      const [place] = store.placesOf(people[as]._id);
      Object.assign(place, { role, isBoardMember: true });
    },
  });
  await screen.findByText('Bitácora de actividad');
  expect(screen.getAllByTestId(/^access-/)).toHaveLength(tiles);
  // `queryAllByText` returns an empty array where `getAllByText` would throw, so the same line can
  // also expect 0.
  expect(screen.queryAllByText('Hogar inteligente')).toHaveLength(role === 'BOARD' ? 1 : 0);
  expect(screen.getAllByText('Panel de la Junta')).toHaveLength(1);
});

test.each([
  ['treasurer', 'B-4D', 'Dashboard'],
  ['treasurer', 'B-4D', 'Attention'],
  ['director', 'A-3A', 'BoardPanel'],
] as const)('%s, who lives in %s and sits on the board, lets a visitor in from %s', async (as, unit, name) => {
  const atTheDoor = { visitType: 'VISIT', visitors: [{ name: 'Rosa Arias' }] };
  await openScreen(name, {
    as,
    // Registered by the guard before the screen opens, for the very unit in which the person
    // lives; that is what makes it theirs to accept.
    before: (server) =>
      server.as('guard').post('/visits/register-visit', { ...atTheDoor, unitId: server.units[unit]._id }),
  });
  await fireEvent.press(await screen.findByText('1 visita por validar'));
  await fireEvent.press(await screen.findByRole('button', { name: 'Aceptar: Rosa Arias' }));
  await screen.findByText('Visita aprobada: seguridad ya puede dejarla pasar');
});

test.each([
  ['treasurer', 'B-4D'],
  ['admin', 'A-4C'],
] as const)('%s, who lives in %s, announces a visit while nobody waits', async (as, unit) => {
  await openScreen('Dashboard', {
    as,
    // `void` drops what `Object.assign` returns, so the hook returns undefined instead of the
    // changed place. No visit is registered here, unlike in the test above.
    before: ({ store, people, units }) =>
      void Object.assign(store.placesOf(people[as]._id)[0], { unitId: units[unit]._id }),
  });
  await fireEvent.press(await screen.findByText('Mis visitas'));
  // The text may occur more than once, and `findByText` would reject several matches.
  await fireEvent.press((await screen.findAllByText('Nueva visita'))[0]);
  await screen.findByText('Generar QR y registrar');
});
