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
  expect(screen.getByLabelText('Terraza BBQ: área activa')).toBeChecked();
  await flip();
  await screen.findByText('Área desactivada');
  expect(space.isActive).toBe(false);
  expect(dialogs().at(-1)).toEqual(['Desactivar área', '¿Seguro que quieres desactivar esta área?']);
});
