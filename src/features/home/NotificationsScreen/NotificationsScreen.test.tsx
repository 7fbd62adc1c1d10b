/*
 * Runs the inbox inside the whole app against a test server, and checks both what the screen shows
 * and what the server has stored. Most cases turn on leaving the screen, done by navigating to
 * Home, because that is when notices are marked as read. The resident starts with three unread
 * notices and one visit waiting at the gate, which is where the expected counts come from. Faults
 * set on the server stand for failed or lost replies.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { gone, openScreen } from '../../../../tests/openScreen';
import { notificationsAPI } from '@/api/notifications';
import type { Visit } from '@/api/visits';
import { navigationRef } from '@/navigation/ref';

/**
 * Asks the server itself, so a count that changed only on the screen can't satisfy a test.
 */
const unreadOf = async (server: Awaited<ReturnType<typeof openScreen>>) =>
  (await server.as('resident').get('/notifications/unread-count')).count;

test('a failed reload keeps the card of whoever waits at the gate; approving lets them in', async () => {
  const server = await openScreen('Notifications', { as: 'resident' });
  await screen.findByText('Ricardo Tejada');

  // Only the visits fail; the notices still load, so the reload as a whole succeeds and has to
  // keep the old card.
  server.faults.set({ mode: 'error', path: '/visits/pending-validation' });
  await act(() => navigationRef.navigate('Home'));
  // Leaving has marked the three notices as read, so the disappearance of '3 nuevas' further down
  // can only come from fresh data.
  await waitFor(async () => expect(await unreadOf(server)).toBe(0));
  await act(() => navigationRef.navigate('Notifications'));
  await gone(() => screen.queryByText('3 nuevas')); // the reload has arrived
  server.faults.set({ mode: 'none' });

  // getBy and not findBy: the card must already be there, without waiting for another reload.
  const approve = screen.getByLabelText('Aprobar: Ricardo Tejada');
  await fireEvent.press(approve);
  // A second press straight after the first must not spoil the outcome: the visit is still
  // approved and its card goes.
  await fireEvent.press(approve);
  await screen.findByText('Visita aprobada: garita ya puede dejar pasar a Ricardo Tejada');
  await gone(() => screen.queryByText('Ricardo Tejada'));
  expect((await server.as('resident').get('/visits/pending-validation')).visits).toEqual([]);
});

test('an answer to the gate that arrived is no failure, though nothing came back', async () => {
  const server = await openScreen('Notifications', { as: 'resident' });
  const approve = await screen.findByLabelText('Aprobar: Ricardo Tejada');
  const [{ _id }] = (await server.as('resident').get('/visits/pending-validation')).visits;
  // The answer reaches the server but its reply is lost, once. The person must see success, since
  // the visit was in fact approved.
  server.faults.set({ mode: 'lost', path: `/visits/${_id}`, times: 1 });
  await fireEvent.press(approve);
  await screen.findByText(/^Visita aprobada/);
  expect(screen.queryByText(/No pudimos procesar/)).toBeNull();
});

test('a visitor who comes to the gate while the inbox is open is listed at once, and answered for alone', async () => {
  const server = await openScreen('Notifications', { as: 'resident' });
  await screen.findByText('Ricardo Tejada');
  const visit = { visitType: 'VISIT', visitors: [{ name: 'Eva Luna' }], unitId: server.units['A-5B']._id };
  await server.as('guard').post('/visits/register-visit', visit);
  const names = async (): Promise<string[]> =>
    (await server.as('resident').get('/visits/pending-validation')).visits.map((each: Visit) => each.visitors[0].name);
  // The order is taken from the server instead of being assumed. Approving the second visit then
  // shows that the answer goes to the card that was pressed, not to the first in the list.
  const [first, second] = await names();
  await fireEvent.press(await screen.findByLabelText(`Aprobar: ${second}`));
  await screen.findByText(`Visita aprobada: garita ya puede dejar pasar a ${second}`);
  expect(await names()).toEqual([first]);
});

test('everything counts as read once the person leaves, not while they read', async () => {
  const server = await openScreen('Notifications', {
    as: 'resident',
    // Adds a fourth unread notice, of a type that has no target, so pressing it marks it as read
    // without leaving the screen.
    before: ({ notify, people, building }) =>
      notify(
        { user: people.resident._id, property: building._id },
        { type: 'VISIT_VALIDATION', title: 'Solo informa', message: '' },
      ),
  });
  await screen.findByText('4 nuevas');
  await screen.findAllByText('5'); // on the tab: the notices and a visit
  await fireEvent.press(screen.getByText('Solo informa')); // leads nowhere, so the person is still here
  await screen.findByText('3 nuevas');
  await screen.findAllByText('4'); // the counters were reloaded
  // Only the pressed notice was marked; the other three wait until the person leaves.
  expect(await unreadOf(server)).toBe(3);

  await act(() => navigationRef.navigate('Home'));
  await waitFor(async () => expect(await unreadOf(server)).toBe(0));
});

test('notices that were not loaded yet count as read, too', async () => {
  const server = await openScreen('Notifications', {
    as: 'resident',
    before: ({ notify, people }) => {
      // 31 notices and the 3 existing ones make 34 unread, more than the 30 of a first page. The
      // title counts the 30 loaded, the tab all 34 plus the visit: 35.
      for (let at = 0; at < 31; at++) {
        notify({ user: people.resident._id }, { type: 'TEST', title: `Aviso ${at}`, message: '' });
      }
    },
  });
  await screen.findByText('30 nuevas');
  await screen.findByRole('tab', { name: 'Avisos, 35 pendientes' }); // with a visit
  await act(() => navigationRef.navigate('Home'));
  await waitFor(async () => expect(await unreadOf(server)).toBe(0));
});

test('what has arrived since the list was loaded stays unread', async () => {
  const server = await openScreen('Notifications', { as: 'resident' });
  await screen.findByText('3 nuevas');
  const { people, building, notify } = server;
  // Sent after the list was loaded, so the person leaves without having seen it.
  notify({ user: people.resident._id, property: building._id }, { type: 'TEST', title: 'Nadie lo vio', message: '' });
  await act(() => navigationRef.navigate('Home'));
  await waitFor(async () => expect(await unreadOf(server)).toBe(1));
  await act(() => navigationRef.navigate('Notifications'));
  await screen.findByLabelText(/^Nuevo. Nadie lo vio/);
  await act(() => navigationRef.navigate('Home'));
  await waitFor(async () => expect(await unreadOf(server)).toBe(0));
});

test('an inbox that could not be shown leaves its notices unread', async () => {
  const markAll = jest.spyOn(notificationsAPI, 'markAllAsRead');
  const server = await openScreen('Home', { as: 'resident' });
  // Waits for the counters, so that there is an unread count which leaving could wrongly act upon.
  await screen.findAllByText('4'); // on the tab: three notices and a visit
  server.faults.set({ mode: 'error', path: '/notifications' });
  await act(() => navigationRef.navigate('Notifications'));
  await screen.findByText('No pudimos cargar la información');
  await act(() => navigationRef.navigate('Home'));
  expect(markAll).not.toHaveBeenCalled();
});
