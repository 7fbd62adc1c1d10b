/*
 * Opens whole screens against a test server and reads the counts from the accessible names of the
 * tabs. The usual course is to wait for the starting badge, let a live event or another person's
 * request change something, and expect the new number. Those numbers rest on the server's starting
 * data, so a change there shifts them.
 */
import { AppState } from 'react-native';
import { act, screen, waitFor } from '@testing-library/react-native';
import { openScreen } from '../../tests/openScreen';
import { authAPI } from '@/api/auth';
import { notificationsAPI } from '@/api/notifications';

test('live notices raise the badges of this building, and are told of wherever they come from', async () => {
  const server = await openScreen('Home', { as: 'resident' });
  const user = server.people.resident._id;
  // Without a third argument the notice belongs to the building that is open; passing another one
  // makes it come from elsewhere.
  const tell = (type: string, title: string, { _id: propertyId, name: propertyName } = server.building) =>
    server.emit({ user }, 'notification', { type, title, message: '', propertyId, propertyName });
  const tab = (name: string) => screen.getByRole('tab', { name });

  await screen.findByRole('tab', { name: 'Avisos, 4 pendientes' });
  // Repeated, as the app may still be connecting: no event reaches it before.
  await waitFor(() => {
    // May be sent several times without harm: messages don't raise "Avisos", which goes from 4 to
    // just 5 with the package below.
    server.emit({ user }, 'newMessage', { chatId: '' });
    screen.getByText('Tienes un mensaje nuevo');
  });

  tell('PACKAGE_ARRIVED', 'Llegó un paquete');
  await screen.findByText('Llegó un paquete');
  tab('Avisos, 5 pendientes');
  tell('visit_pending', 'Llegó tu visita');
  await screen.findByText('Llegó tu visita');
  tab('Avisos, 7 pendientes'); // one more notice, and one more visit that waits
  // The same notice from the other building is shown with that building's name, but the badge
  // stays at 7.
  tell('visit_pending', 'Llegó tu visita', server.second);
  await screen.findByText(`${server.second.name} · Llegó tu visita`);
  tab('Avisos, 7 pendientes');
});

test('a visit at the gate counts at once, and no longer once somebody else of the unit has answered', async () => {
  const server = await openScreen('Home', { as: 'resident' });
  await screen.findByRole('tab', { name: 'Avisos, 4 pendientes' });
  const { visit } = await server.as('guard').post('/visits/register-visit', {
    visitType: 'DELIVERY',
    visitors: [{ name: 'Omar Pizza' }],
    unitId: server.units['A-5B']._id,
  });
  await screen.findByRole('tab', { name: 'Avisos, 6 pendientes' }); // a visit that waits, and the notice of it
  // The visit no longer waits, but its notice is still unread: 4 + 2 - 1 = 5.
  await server.as('owner').patch(`/visits/${visit._id}/validate`, { action: 'approve' });
  await screen.findByRole('tab', { name: 'Avisos, 5 pendientes' });
});

// The last column is how many already wait there. With none, the tab's name has no number, and the
// first one to come reads "pendiente" in the singular.
test.each([
  ['admin', 'building', 2],
  ['twohomes', 'second', 0], // an owner by their account, the administration there
] as const)('the badges of %s follow what their alerts follow', async (person, place, waiting) => {
  const server = await openScreen('Dashboard', {
    as: person,
    // Set before the screen opens, as the building decides which tabs and counts the person gets.
    before: (started) => void (started.people[person].lastProperty = started[place]._id),
  });
  await screen.findByRole('tab', { name: waiting ? `Usuarios, ${waiting} pendientes` : 'Usuarios' });
  const [unit] = server.store.units.of(server[place]._id);
  const { url } = await server.as('operator').post(`/properties/${server[place]._id}/registration-link`);
  // The token is the last segment of the link's path.
  const body = { token: url.split('/').at(-1), unitIds: [unit._id] };
  await server.as('newcomer').post('/properties/join-by-token', body);
  await screen.findByRole('tab', { name: `Usuarios, ${waiting + 1} ${waiting ? 'pendientes' : 'pendiente'}` });
});

test('a profile that could not be read at the start is read together with the counts', async () => {
  // The spy still calls the real function, and is in place before the screen opens so that the
  // read at the start is counted too.
  const ask = jest.spyOn(authAPI, 'getProfile');
  await openScreen('Home', {
    as: 'resident',
    before: ({ faults }) => faults.set({ mode: 'error', path: '/auth/profile', after: 1, times: 1 }),
  });
  await screen.findByRole('tab', { name: 'Avisos, 4 pendientes' });
  expect(ask).toHaveBeenCalledTimes(2);
});

test('a report counts once, however much is written in it', async () => {
  const server = await openScreen('Dashboard', { as: 'admin' });
  await screen.findByRole('tab', { name: 'Reportes, 1 pendiente' });
  const neighbor = server.as('neighbor');
  const [{ _id }] = (await neighbor.get('/reports/my-reports')).reports;
  for (const content of ['Ya gotea en dos sitios.', 'Puse un balde.']) {
    await neighbor.post(`/reports/${_id}/messages`, { content });
    // Waits until the message is on the page. The badge is not meant to change, so checking it
    // sooner would pass before the event had any effect.
    await screen.findByText(content);
    await screen.findByRole('tab', { name: 'Reportes, 1 pendiente' });
  }
});

test('in the background the app loads no counts, and catches up when it is back', async () => {
  const asked = jest.spyOn(notificationsAPI, 'getUnreadCount');
  const state = AppState.currentState;
  // Jest adds later calls to this same array, so it will also hold the listeners that the screen
  // registers once it opens.
  const listening = jest.mocked(AppState.addEventListener).mock.calls;
  const server = await openScreen('Home', { as: 'resident' });
  const user = server.people.resident._id;
  await screen.findByRole('tab', { name: 'Avisos, 4 pendientes' });
  await waitFor(() => {
    server.emit({ user }, 'newMessage', { chatId: '' });
    screen.getByText('Tienes un mensaje nuevo');
  });

  try {
    // No listener is told of this: the app has to look at the state itself when an event comes in.
    AppState.currentState = 'background';
    const before = asked.mock.calls.length;
    server.emit({ user }, 'visit:new', {});
    server.emit({ user }, 'globalMessage', {});
    await screen.findByRole('tab', { name: /Comunicados, \d/ }); // both events have arrived
    expect(asked).toHaveBeenCalledTimes(before);

    AppState.currentState = 'active';
    // Calls the "change" listeners by hand, as the system would on return; `act` lets the updates
    // that follow settle.
    await act(() => listening.forEach(([event, hear]) => event === 'change' && hear('active')));
    // Two events were missed, yet one request makes up for both.
    expect(asked).toHaveBeenCalledTimes(before + 1);
  } finally {
    // `AppState` is shared by the tests here, so it is put back even when an expectation fails.
    AppState.currentState = state;
  }
});
