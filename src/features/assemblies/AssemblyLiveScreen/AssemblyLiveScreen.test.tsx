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
  expect(screen.queryByRole('button', { name: 'Salir de la asamblea' })).toBeNull();
});

test('a crowd that joins costs one request, and an older answer hides nothing that was told meanwhile', async () => {
  const { server, assembly, room } = await openLive('director');
  const asked = jest.spyOn(assemblyAPI, 'getAttendance');
  for (let at = 0; at < 5; at++) server.emit(room, 'assembly:attendeeJoined', {});
  await waitFor(() => expect(asked).toHaveBeenCalled());
  expect(asked).toHaveBeenCalledTimes(1);

  // Each time it is asked for, the assembly moves on before the answer is there, which doesn't know of it.
  const former = await assemblyAPI.getById(assembly._id);
  let standing = '';
  jest.spyOn(assemblyAPI, 'getById').mockImplementation(async () => {
    const hasEnded = standing !== 'Finalizada';
    standing = hasEnded ? 'Finalizada' : 'Suspendida';
    server.emit(room, 'assembly:statusChanged', { status: hasEnded ? 'COMPLETED' : 'SUSPENDED' });
    await screen.findByText(standing);
    return { assembly: { ...former.assembly, title: 'Bomba nueva' } };
  });
  await act(() => navigationRef.navigate('AssemblyProxy', { assemblyId: assembly._id }));
  await act(() => navigationRef.goBack());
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
