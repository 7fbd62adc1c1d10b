/*
 * Drives the provider screens through `openScreen` and checks the result both on the screen and in
 * the server's table. Faults set on the server stand for a bad connection.
 */
import { Linking } from 'react-native';
import { fireEvent, screen } from '@testing-library/react-native';
import { providerTable } from '../../../../server/domains/providers';
import { openScreen, press, sayYes } from '../../../../tests/openScreen';

test('a provider is found by a contact, called, and added once though the answer got lost', async () => {
  // Replaces the opening of links, so that the test can read the number without a call being made.
  const call = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  const server = await openScreen('Providers', { as: 'board' });
  const search = await screen.findByLabelText('Buscar por nombre, servicio o contacto');
  // Differs from 'Abdiel Rodríguez' in case and accent, and must still match.
  await fireEvent.changeText(search, 'ABDIEL rodriguez');
  await press('Llamar a Abdiel Rodríguez'); // the first contact has no phone
  expect(call).toHaveBeenCalledWith('tel:65408815');
  // The spaces around the query must not show up in the message, which quotes «6540».
  await fireEvent.changeText(search, ' 6540 ');
  await screen.findByText('Ningún proveedor coincide con «6540»');

  await press('Agregar proveedor');
  const fields = async (label: RegExp | string) => screen.findAllByLabelText(label);
  await fireEvent.changeText((await fields(/^Nombre, /))[0], 'Vidrios Canal');
  await press('Agregar contacto');
  // Index 1 is the contact that was just added; index 0 is the empty one that the form began with.
  await fireEvent.changeText((await fields('Correo'))[1], 'ana@vidrios.p');
  await press('Guardar');
  await screen.findByText('Revisa el correo: no parece válido.');
  await fireEvent.changeText((await fields('Correo'))[1], 'ana@vidrios.pa');
  server.faults.set({ mode: 'lost', path: '/providers', after: 1, times: 1 });
  await press('Guardar');
  await screen.findByText('Proveedor guardado');
  const made = server.store.table(providerTable).where(({ name }) => name === 'Vidrios Canal');
  // Comparing with an array checks its length too, so a second row of that name would fail here.
  // The contact left blank is not in the stored row.
  expect(made).toMatchObject([{ hasContract: false, contacts: [{ name: '', phone: '', email: 'ana@vidrios.pa' }] }]);
});

test('a provider is deleted after a question that names it', async () => {
  const asked = sayYes();
  const server = await openScreen('Providers', { as: 'admin' });
  await screen.findByText('Aseo Total');
  await press('Abrir Aseo Total');
  // This name is typed but not saved, so the question must still say 'Aseo Total'.
  await fireEvent.changeText(await screen.findByLabelText(/^Nombre, /), 'Otro nombre');
  await press('Eliminar proveedor');
  await screen.findByText('Proveedor eliminado');
  expect(asked.mock.calls[0][1]).toBe('Se eliminará Aseo Total con sus contactos. No se puede deshacer.');
  expect(server.store.table(providerTable).all()).toHaveLength(5);
});
