/*
 * Runs the areas' screens against a test server and checks both what is on screen and what the
 * server has stored. One test covers the switch on a card, including a failed request; the other
 * covers saving the edit form after the same area has been changed elsewhere.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { spaceTable } from '../../../../server/domains/spaces';
import { dialogs, openScreen, press, sayYes } from '../../../../tests/openScreen';

// Set before each test, so that the questions asked along the way are answered with yes.
beforeEach(() => void sayYes());

test('an area is switched off after a question, and a switch that failed stays as it was', async () => {
  const server = await openScreen('Spaces', { as: 'admin' });
  const space = server.store.table(spaceTable).find(({ name }) => name === 'Terraza BBQ')!;
  // Looks the switch up at each call, so the second flip acts on what is rendered by then.
  const flip = () => fireEvent(screen.getByLabelText('Terraza BBQ: área activa'), 'valueChange', false);
  await screen.findByLabelText('Terraza BBQ: área activa');
  // Only the next request fails, so the first flip meets the error and the second gets through.
  server.faults.set({ mode: 'error', path: '/spaces', times: 1 });
  await flip();
  await screen.findByText('Algo salió mal en el servidor.');
  // Five badges still say active, so the failed flip has changed nothing on screen; after the
  // second flip there are four.
  expect(screen.getAllByText('Activa')).toHaveLength(5);
  await flip();
  await screen.findByText('Área desactivada');
  expect(space.isActive).toBe(false);
  expect(screen.getAllByText('Activa')).toHaveLength(4);
  // The second one switches off again: the first has changed nothing.
  expect(dialogs()).toEqual(Array(2).fill(['Desactivar área', '¿Seguro que quieres desactivar esta área?']));
});

test('what a colleague changes meanwhile on other days and in other rental packages stays', async () => {
  const hall = ({ name }: { name: string }) => name === 'Salón de fiestas';
  const server = await openScreen('Spaces', { as: 'admin' });
  const space = server.store.table(spaceTable).find(hall)!;
  await fireEvent.press(await screen.findByRole('button', { name: 'Editar Salón de fiestas' }));
  const isOpen = await screen.findByLabelText('Lunes abierto');
  const { schedule, rentalOptions = [] } = space;
  // Sent once the form is open, so the form still holds the older Sunday and deposits when it is
  // saved. The first package is left alone here, because the form changes that one.
  await server.as('admin').patch(`/spaces/${space._id}`, {
    schedule: { ...schedule, sunday: { ...schedule!.sunday, isOpen: false } },
    rentalOptions: rentalOptions.map((option, at) => (at ? { ...option, deposit: 333 } : option)),
  });
  await fireEvent(isOpen, 'valueChange', false);
  await fireEvent.changeText(screen.getAllByLabelText('Renta ($)')[0], '75');
  await press('Guardar cambios');
  await screen.findByText('Área actualizada');
  expect(space.schedule).toMatchObject({ monday: { isOpen: false }, sunday: { isOpen: false } });
  // The first package has the new price and its old deposit of 100; the other two keep the
  // colleague's 333.
  expect(space.rentalOptions).toMatchObject([{ price: 75, deposit: 100 }, { deposit: 333 }, { deposit: 333 }]);
});
