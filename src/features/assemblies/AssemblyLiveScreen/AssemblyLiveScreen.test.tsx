/*
 * Drives the live screen from outside: the app opens as a demo person, events are emitted from the
 * server's side, and the Spanish texts on the screen are checked. openLive starts at the list,
 * moves to the assembly in progress through the navigation ref, and hands back the server, the
 * assembly and its room, so that a test can play the part of everybody else. The cases cover a
 * manager's view, bundled attendance requests, events that overtake a response, leaving twice, and
 * one live screen stacked over another.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { assemblyTable, roomOf } from '../../../../server/domains/assembly';
import type { DemoPerson } from '../../../../server/demo';
import { gone, openScreen, press, sayYes } from '../../../../tests/openScreen';
import { assemblyAPI } from '@/api/assembly';
import { navigationRef } from '@/navigation/ref';

beforeEach(() => void sayYes());

/** Opens the assembly in progress, live. */
async function openLive(as: DemoPerson) {
  const server = await openScreen('AssembliesList', { as });
  const assembly = server.store.table(assemblyTable).find(({ status }) => status === 'IN_PROGRESS')!;
  await act(() => navigationRef.navigate('AssemblyLive', { assemblyId: assembly._id }));
  await screen.findByText('En vivo');
  return { server, assembly, room: roomOf(assembly) };
}

test('managers see what a vote is worth and who owes something, others only who is there', async () => {
  await openLive('admin');
  expect(screen.getByText('5 presentes de 6 registrados')).toBeTruthy();
  expect(screen.getAllByText('Moroso').length).toBeGreaterThan(0);
  expect(screen.getAllByText('Puede votar').length).toBeGreaterThan(0);
  // The admin does not attend, and useLeave puts the button in the header just for those who do.
  expect(screen.queryByRole('button', { name: 'Salir de la asamblea' })).toBeNull();
});

test('a crowd that joins costs one request, and an older answer hides nothing that was told meanwhile', async () => {
  const { server, assembly, room } = await openLive('director');
  // Spied on after the first load has sent its own request, so the single call counted below stems
  // from the five events, which keep restarting one timer.
  const asked = jest.spyOn(assemblyAPI, 'getAttendance');
  for (let at = 0; at < 5; at++) server.emit(room, 'assembly:attendeeJoined', {});
  await waitFor(() => expect(asked).toHaveBeenCalled());
  expect(asked).toHaveBeenCalledTimes(1);

  // Each time the assembly is requested, its status changes before the response arrives, which has the former one.
  const former = await assemblyAPI.getById(assembly._id);
  let standing = '';
  jest.spyOn(assemblyAPI, 'getById').mockImplementation(async () => {
    // The status alternates: '' leads to 'Finalizada', and a further request to 'Suspendida'. So
    // findByText waits for a text that the previous request did not leave behind.
    const hasEnded = standing !== 'Finalizada';
    standing = hasEnded ? 'Finalizada' : 'Suspendida';
    server.emit(room, 'assembly:statusChanged', { status: hasEnded ? 'COMPLETED' : 'SUSPENDED' });
    await screen.findByText(standing);
    return { assembly: { ...former.assembly, title: 'Bomba nueva' } };
  });
  await act(() => navigationRef.navigate('AssemblyProxy', { assemblyId: assembly._id }));
  await act(() => navigationRef.goBack());
  // This title comes with the mocked response alone. Once it shows, the response has been applied,
  // and the status told by the event must have outlived it.
  await screen.findByText('Bomba nueva');
  expect(screen.getByText(standing)).toBeTruthy();
});

test('whoever has left already is taken back all the same', async () => {
  const { server, assembly } = await openLive('owner');
  await act(() => server.as('owner').post(`/assemblies/${assembly._id}/join`));
  await screen.findByRole('button', { name: 'Salir de la asamblea' });
  await server.as('owner').post(`/assemblies/${assembly._id}/leave`); // on another phone
  await press('Salir de la asamblea');
  await gone(() => screen.queryByText('En vivo'));
});

test('what happens at a first call is told there, and not in the second one that is open over it', async () => {
  const { server, room } = await openLive('director');
  const second = server.store.table(assemblyTable).find(({ status }) => status === 'CONVENED')!;
  for (const page of ['AssemblyDetail', 'AssemblyLive'] as const) {
    await act(() => navigationRef.navigate(page, { assemblyId: second._id }));
  }
  await screen.findByText('Convocada');
  const end = () => server.emit(room, 'assembly:statusChanged', { status: 'COMPLETED' });
  end();
  const asked = jest.spyOn(assemblyAPI, 'getAttendance');
  // Serves as a marker: it is sent after the status event, so once it has caused a request for the
  // second assembly, an unchanged 'Convocada' means that the earlier event was not applied there.
  server.emit({ user: server.people.director._id }, 'assembly:attendeeJoined', {});
  await waitFor(() => expect(asked).toHaveBeenCalledWith(second._id));
  expect(screen.getByText('Convocada')).toBeTruthy();

  for (let back = 0; back < 2; back++) await act(() => navigationRef.goBack());
  await screen.findByText('En vivo');
  await waitFor(() => {
    end(); // until the phone has entered the room again
    // Throwing makes waitFor run the whole block again, and with it end().
    if (!screen.queryByText('Finalizada')) throw new Error('Not told yet');
  });
});
