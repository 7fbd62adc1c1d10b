/*
 * Checks the home screen as different people see it, with a server whose faults the tests switch
 * on and off. Except for the first test, which compares plain data, each one opens a screen and
 * waits for its texts. Several change data straight on the server, to see that the screen follows
 * without a press.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { gone, openScreen, sayYes } from '../../../../tests/openScreen';
import type { UserRole } from '@/api/enums';
import type { User } from '@/api/records';
import { appScreens } from '@/navigation/routes';
import { viewerOf } from '../viewer';
import { cardsOf } from './featureCards';

test.each<[UserRole, boolean]>([
  ['SECURITY', false],
  ['RESIDENT', false],
  ['RESIDENT', true],
  ['OWNER', false],
  ['OWNER', true],
])('no shortcut of the role %s (on the board: %s) leads to a screen that it lacks', (role, isBoardMember) => {
  // The cast lets a user with just these two fields through. What follows the spread overrides
  // what `viewerOf` gives.
  const person = { ...viewerOf({ role, isBoardMember } as User), freeRuns: 1, listings: true };
  const blocks = ['quickAccess', 'smartHome', 'board', 'topics', 'services'] as const;
  for (const { key, route } of blocks.flatMap((block) => cardsOf(block, person))) {
    // A screen without `only` is open to everybody; the default then holds the tested role, so the
    // check passes.
    const { only = [role] } = appScreens[route];
    // The key stands on both sides only so that a failure names the shortcut.
    expect([key, only]).toEqual([key, expect.arrayContaining([role])]);
  }
});

test('a load that fails says so in its own widget and recovers there; the others are shown', async () => {
  const server = await openScreen('Home', {
    as: 'resident',
    // Set in `before`, so that the very first load already meets the fault.
    before: ({ faults }) => faults.set({ mode: 'error', path: '/calendar' }),
  });
  await screen.findByText('No pudimos cargar el calendario. Revisa tu conexión.');
  // This text belongs to another widget and shows that the failure stayed in its own.
  await screen.findByText('Mañana sin agua de 9:00 a 12:00');

  // Must come before the press, or the retry would fail as well.
  server.faults.set({ mode: 'none' });
  await fireEvent.press(screen.getByText('Reintentar'));
  await screen.findByText('Pintura de la torre B');
});

test('shortcuts wait for an answer that would push them down, but not for ever', async () => {
  // They wait a second: here it ends when the test says so, as a busy machine needs longer to show anything.
  const waiting: (() => void)[] = [];
  const { setTimeout } = globalThis;
  const timers = jest.spyOn(globalThis, 'setTimeout') as jest.SpyInstance<unknown, Parameters<typeof setTimeout>>;
  // Catches only waits of exactly 1000 ms and keeps their callbacks for the test to run. A wait of
  // 50 ms, for instance, runs as usual.
  timers.mockImplementation((run, ms, ...more) =>
    ms === 1000 ? void waiting.push(run) : setTimeout(run, ms, ...more),
  );
  Object.assign(timers, { _isMockFunction: false }); // else `findBy…` takes the clock for a fake one, and doesn’t wait
  const server = await openScreen('Home', {
    as: 'resident',
    before: ({ faults }) => faults.set({ mode: 'held', path: '/stats/user' }),
  });
  await screen.findByText('Camila Ríos');
  // The name is already on the screen, so the missing shortcut means that it waits, not that
  // nothing has been drawn yet.
  expect(screen.queryByText('Nueva reserva')).toBeNull();

  // Ends the wait by hand, inside `act` so that the updates it causes are applied before the next
  // check.
  await act(async () => waiting.forEach((end) => end()));
  await screen.findByText('Nueva reserva');
  server.faults.set({ mode: 'none' });
  await screen.findByText('3 visitas pendientes');
  // One query for both texts returns them in screen order, which shows that the late chip came in
  // below the shortcut.
  const texts = screen.getAllByText(/^(Nueva reserva|3 visitas pendientes)$/).map(({ props }) => props.children);
  expect(texts).toEqual(['Nueva reserva', '3 visitas pendientes']);
});

test.each([
  ['guard', 'Home', 'Acceso rápido'],
  ['admin', 'Dashboard', 'Operación'],
] as const)('what waits for the %s stays above the tools, however long it takes', async (as, name, tools) => {
  // The hold is not lifted in this test, so the order must be right without the answer.
  await openScreen(name, { as, before: ({ faults }) => faults.set({ mode: 'held', path: '/stats' }) });
  await screen.findByText(tools);
  const [first] = screen.getAllByText(new RegExp(`^(Requiere tu atención|${tools})$`));
  expect(first).toHaveTextContent('Requiere tu atención');
});

test('somebody without a unit is led to one', async () => {
  await openScreen('Home', { as: 'newcomer' });
  await screen.findByText('Todavía no tienes una unidad');
  await fireEvent.press(screen.getByText('Sumar unidad'));
  await screen.findByText('Buscar edificio');
});

test('a car marked as departed leaves the list once the server has it, and stays while there is no connection', async () => {
  const server = await openScreen('Home', { as: 'guard' });
  await screen.findByText('Marcar salida');
  sayYes();

  // Takes down the mark and the check after it alike, so nothing can show that the car left.
  server.faults.set({ mode: 'down', path: '/visits' });
  await fireEvent.press(screen.getByText('Marcar salida'));
  await screen.findByText('No se pudo registrar la salida. Inténtalo de nuevo. Revisa tu conexión.');
  await screen.findByText('No pudimos actualizar');
  server.faults.set({ mode: 'none' });

  // Asks the server itself, not the screen. It goes through '/visits' too, so the fault has to be
  // cleared before it is called.
  const overtime = async () => (await server.as('guard').get('/visits/overtime')).visits;
  // The path names this one visit, so the answer to the mark is lost while the overtime check
  // still gets through.
  server.faults.set({ mode: 'lost', path: `/visits/${(await overtime())[0]._id}`, times: 1 });
  await fireEvent.press(await screen.findByText('Marcar salida'));
  await screen.findByText('Salida del auto CM4821 registrada'); // it arrived, though no answer came back
  await gone(() => screen.queryByText('Marcar salida'));
  expect(await overtime()).toEqual([]);
});

test('a guard sees new matters without a reload', async () => {
  const server = await openScreen('Home', { as: 'guard' });
  await screen.findByLabelText('Comunicados sin leer: 1');
  const { messages } = await server.as('guard').get('/broadcasts/inbox');
  // Read on the server, with no press on the screen: the row has to go by itself when its count
  // drops to 0.
  await server.as('guard').patch(`/broadcasts/${messages[0]._id}/read`);
  await gone(() => screen.queryByLabelText('Comunicados sin leer: 1'));
});

test('a visitor at the gate is counted on the screen as soon as on its tab', async () => {
  const server = await openScreen('Home', { as: 'resident' });
  await screen.findByText('3 visitas pendientes');
  // Posted by the guard while the resident's screen is open, which must go from 3 to 4.
  await server.as('guard').post('/visits/register-visit', {
    visitType: 'DELIVERY',
    visitors: [{ name: 'Omar Pizza' }],
    unitId: server.units['A-5B']._id,
  });
  await screen.findByText('4 visitas pendientes');
});

test('after a switch nothing of the former place is left, not even when the new one does not load', async () => {
  const server = await openScreen('Home', { as: 'owner' });
  await screen.findByText('Pintura de la torre B');
  await screen.findByText('3 reservas activas');

  await fireEvent.press(screen.getByLabelText(/^Cambiar de edificio/));
  // Set after the first calendar has loaded and before the switch, so only the new place's
  // calendar fails. The old entries must not stay on in its stead.
  server.faults.set({ mode: 'error', path: '/calendar' });
  await fireEvent.press(await screen.findByLabelText(/Torre B/));
  await screen.findByText('Ahora estás en PH Vista del Mar');
  await screen.findByText('Torre B · Piso 2 · 2C');
  await screen.findByText('No pudimos cargar el calendario. Revisa tu conexión.');
  expect(screen.queryByText('Pintura de la torre B')).toBeNull();
});

test('a unit approved while the app is open can be reached at once', async () => {
  const server = await openScreen('Home', { as: 'neighbor' });
  const admin = server.as('admin');
  const { url } = await admin.post(`/properties/${server.building._id}/registration-link`);
  // The token is the last segment of the link.
  const body = { token: url.split('/').at(-1), unitIds: [server.units['A-1A']._id] };
  await server.as('neighbor').post('/properties/join-by-token', body);
  await screen.findByText('Torre A · Piso 5 · 5A');
  // The unit asked for is still unapproved here and must not bring up the selector; the approval
  // below does.
  expect(screen.queryByLabelText(/^Cambiar de edificio/)).toBeNull();

  await admin.patch(`/auth/approve/${server.people.neighbor._id}`, { status: 'APPROVED' });
  await fireEvent.press(await screen.findByLabelText(/^Cambiar de edificio/));
  await fireEvent.press(await screen.findByLabelText(/Piso 1 · 1A/));
  await screen.findByText('Torre A · Piso 1 · 1A');
});
