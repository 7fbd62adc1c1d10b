/*
 * Runs the notice screen through the app's navigation with a test server behind it. One test
 * covers how edited highlights flow into the key facts, the other how a kept letterhead reacts to
 * a renamed building.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { openScreen, press, type } from '../../../../tests/openScreen';
import { navigationRef } from '@/navigation/ref';
import { letterheads } from './records';

test('the key facts follow the highlights, but for those written by hand', async () => {
  await openScreen('ComunicadoGenerator', { as: 'admin' });
  await type('Escribe el comunicado', 'El viernes 29 de enero no habrá agua en la torre A.');
  await press('Generar con IA');
  // Written by hand before the highlights change, so "Torre B" below must not replace it, while
  // the untouched "Cuándo" takes over the new date.
  await type('Dónde', 'Toda la torre A');
  await type('Valor del dato 1', 'Sábado 30 de enero');
  await type('Valor del dato 2', 'Torre B');
  expect(screen.getByLabelText('Cuándo')).toHaveDisplayValue('Sábado 30 de enero');
  expect(screen.getByLabelText('Dónde')).toHaveDisplayValue('Toda la torre A');
  // Emptying a field counts as writing it by hand: it must stay empty and not fill up again from
  // the highlight.
  await type('Cuándo', '');
  expect(screen.getByLabelText('Cuándo')).toHaveDisplayValue('');
});

test.each([
  ['the name on record changes with it', 'PH Vista del Mar', false, 'PH Ensenada'],
  ['one that somebody gave it stays', 'Torres del Mar', true, 'Torres del Mar'],
])('on a letterhead that was kept before the building got another name, %s', async (_, kept, hasOwnName, shown) => {
  const server = await openScreen('Home', { as: 'admin' });
  const { _id } = server.building;
  // Written before the screen is opened, so that the screen finds this record. `hasOwnName` is
  // what sets the two cases apart.
  await letterheads.write(_id, {
    building: kept,
    hasOwnName,
    company: 'Admin SA',
    place: '',
    buildingLogo: null,
    companyLogo: null,
  });
  const openSettings = async () => {
    await act(() => navigationRef.navigate('ComunicadoGenerator'));
    await screen.findByText('Escribe el comunicado');
    await press('Configuración del edificio y logos');
  };
  await openSettings();
  // Proves that the kept name is shown as long as the building hasn't been renamed.
  await waitFor(() => expect(screen.getByLabelText('Nombre del edificio')).toHaveDisplayValue(kept));
  await act(() => navigationRef.goBack());

  await act(() => navigationRef.navigate('EditBuildingProfile'));
  await type(/^Nombre del edificio/, 'PH Bahía');
  await press('Guardar edificio');
  await screen.findByText('Los datos del edificio se guardaron correctamente.');
  await act(() => navigationRef.goBack());
  await screen.findByText('PH Bahía');
  // A second new name, set past the app's own form. The first case must therefore end with "PH
  // Ensenada", not with the "PH Bahía" saved on this device.
  await server.as('admin').patch(`/properties/${_id}`, { name: 'PH Ensenada' }); // on another device
  await openSettings();
  await waitFor(() => expect(screen.getByLabelText('Nombre del edificio')).toHaveDisplayValue(shown));
  // The rest of the letterhead must survive the change of name.
  expect(screen.getByLabelText('Administradora')).toHaveDisplayValue('Admin SA');
});
