import { fireEvent, screen } from '@testing-library/react-native';
import { spaceTable } from '../../../../server/domains/spaces';
import { dialogs, openScreen, sayYes } from '../../../../tests/openScreen';

beforeEach(() => void sayYes());

test('an area is switched off after a question, and a switch that failed stays as it was', async () => {
  const server = await openScreen('Spaces', { as: 'admin' });
  const space = server.store.table(spaceTable).find(({ name }) => name === 'Terraza BBQ')!;
  const flip = async () => fireEvent(await screen.findByLabelText('Terraza BBQ: área activa'), 'valueChange', false);
  server.faults.set({ mode: 'error', path: '/spaces', times: 1 });
  await flip();
  await screen.findByText('Algo salió mal en el servidor.');
  expect(screen.getAllByText('Activa')).toHaveLength(5);
  await flip();
  await screen.findByText('Área desactivada');
  expect(space.isActive).toBe(false);
  expect(screen.getAllByText('Activa')).toHaveLength(4);
  // The second one switches off again: the first has changed nothing.
  expect(dialogs()).toEqual(Array(2).fill(['Desactivar área', '¿Seguro que quieres desactivar esta área?']));
});
