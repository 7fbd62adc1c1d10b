/*
 * Runs the resident screens as an owner and checks what happens when answers are incomplete, lost
 * or changed between reloads. The tests act through the visible Spanish texts and roles. Some
 * replace single API methods, while others let the test server lose an answer. Recorded dialogs
 * show whether a failure was reported.
 */
import { Linking } from 'react-native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { residentsAPI, type UnitResident } from '@/api/residents';
import { reloadInSight } from '@/kit/loading/useAsyncData';
import { navigationRef } from '@/navigation/ref';
import { dialogs, openScreen, press, sayYes, type } from '../../../../tests/openScreen';

// Sets up the answer to confirmation questions anew before each test.
beforeEach(() => void sayYes());

test('an answer without a link is told as a failure, and opens no WhatsApp', async () => {
  // Stands in for opening a link, so that the test can prove at the end that neither failure got
  // that far.
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  await openScreen('ManageResidents', { as: 'owner' });
  await screen.findByText('Mateo Arjona');
  jest.spyOn(console, 'error').mockImplementation(() => undefined); // an answer without its link is logged
  // Replaces one call only. The empty object has no inviteLink, which makes needLink throw.
  jest.spyOn(residentsAPI, 'sendInvite').mockResolvedValueOnce({} as never);
  await press('Enviar invitación por WhatsApp');
  await waitFor(() => expect(dialogs()).toEqual([['No se pudo generar la invitación.', undefined]]));

  await press('Compartir enlace de registro de residentes');
  jest.spyOn(residentsAPI, 'createInviteLink').mockResolvedValueOnce({} as never);
  await press('Generar enlace');
  // The list of dialogs grows during the test: one entry from the failed invitation plus one from
  // the failed registration link.
  await waitFor(() => expect(dialogs()).toHaveLength(2));
  expect(open).not.toHaveBeenCalled();

  // The one-time empty answer is used up by now, so this second attempt gets a link. It shows that
  // the dialog is still usable after a failure.
  await fireEvent.press(screen.getByRole('radio', { name: '2 personas' }));
  await press('Generar enlace');
  await screen.findByText('Enlace listo. Pueden registrarse hasta 2 personas.');
});

test('a filter that nobody is left in shows everybody, and is back with the next one', async () => {
  const resident = { _id: 'eva', firstName: 'Eva', lastName: 'Him', role: 'RESIDENT', isActive: true } as UnitResident;
  // Keeps isActive true from the copied record, so the test also relies on pending winning over
  // active.
  const pending = { ...resident, _id: 'leo', firstName: 'Leo', pendingAcceptance: true };
  const list = jest.spyOn(residentsAPI, 'getMyResidents');
  // Replaces the answer for later loads as well, until the next call of this helper. Each reload
  // below therefore sees the list set just before it.
  const answer = (residents: UnitResident[]) => list.mockResolvedValue({ residents, owners: [] });
  answer([resident, pending]);
  await openScreen('ManageResidents', { as: 'owner' });
  await fireEvent.press(await screen.findByRole('tab', { name: 'Pendientes (1)' }));
  // Proves that the filter is in effect before the list changes; otherwise seeing Eva later would
  // prove nothing.
  expect(screen.queryByText('Eva Him')).toBeNull();
  answer([resident]);
  await act(reloadInSight);
  await screen.findByText('Eva Him');
  expect(screen.queryByRole('tab', { name: /Pendientes/ })).toBeNull();
  answer([resident, pending]);
  await act(reloadInSight);
  await screen.findByText('Leo Him');
  // Nobody pressed the chip again, so Eva's absence shows that the earlier choice was kept and
  // took effect by itself.
  expect(screen.queryByText('Eva Him')).toBeNull();
});

test('somebody whose account was made, though its answer got lost, is not added again from a reopened form', async () => {
  const server = await openScreen('ManageResidents', { as: 'owner' });
  await screen.findByText('Mateo Arjona');
  const create = async () => {
    await act(() => navigationRef.navigate('CreateResident'));
    await type(/^Nombre/, 'Ana');
    await type(/^Apellido/, 'Him');
    await type(/^Teléfono/, '6111-2222');
    await type(/^Correo/, 'ana@casa.com');
    await press('Crear residente');
  };
  server.faults.set({ mode: 'lost', path: '/residents', after: 1 });
  await create();
  await screen.findByText(/^No pudimos crear al residente/);
  server.faults.set({ mode: 'none' });
  await act(() => navigationRef.goBack());
  // The first attempt may have left dialogs behind, so the second is measured against this number
  // and must add none.
  const before = dialogs().length;
  await create();
  // The activation link on screen shows that the second attempt ended like a normal creation, with
  // an invitation to share.
  await screen.findByText(/\/activar\//);
  expect(dialogs()).toHaveLength(before);
});

test('an added e-mail is saved though the answer gets lost, and the invitation follows', async () => {
  let child: UnitResident;
  const { faults } = await openScreen('ManageResidents', {
    as: 'owner',
    before: async ({ as }) => {
      await as('owner').post('/residents', { firstName: 'Leo', lastName: 'Him', phone: '6111-1111' });
      // Takes the last of the list as the resident just added. The id is needed below to lose the
      // answer for this one record.
      child = (await as('owner').get('/residents')).residents.at(-1);
    },
  });
  await screen.findByText('Leo Him');
  await press('Editar a Leo Him');
  // Typed with spaces and capitals on purpose: the message expected at the end holds the address
  // trimmed and in lower case.
  await type(/^Agregar correo/, ' Leo@Casa.com ');
  faults.set({ mode: 'lost', path: `/residents/${child!._id}`, times: 1 });
  await press('Guardar cambios');
  await screen.findByText(/Le enviamos un correo a leo@casa.com/);
});
