/*
 * Runs whole screens of the operator's console against a test server, from what is pressed and
 * typed to what is stored. Besides the plain paths, the tests make requests fail and let a second
 * operator save in between, to see that nothing is lost or overwritten unnoticed. Most steps
 * depend on the ones before, as a test keeps one screen and one server throughout. Faults stay set
 * until they are replaced, so a test turns them off before it goes on to a step that must succeed.
 */
import { Linking } from 'react-native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { openBrowserAsync } from 'expo-web-browser';
import { propertiesAPI } from '@/api/properties';
import { reloadInSight } from '@/kit/loading/useAsyncData';
import { serviceTable } from '../../../../server/domains/serviceCatalog';
import type { StoredService } from '../../../../server/domains/serviceCatalog/records';
import { dialogs, gone, openScreen, press, sayYes, type } from '../../../../tests/openScreen';

// No real browser is opened, and the call can be checked afterwards.
jest.mock('expo-web-browser', () => ({ openBrowserAsync: jest.fn(async () => ({ type: 'opened' })) }));

test('versions that could not be read are never saved as empty ones; one store goes ahead', async () => {
  sayYes();
  // The empty minimum matters below: the global one must be served in its place.
  const huawei = { minVersion: '', latestVersion: '1.1.0', message: 'Pronto en AppGallery' };
  const server = await openScreen('ServerHealth', {
    as: 'operator',
    // The policy is stored before the fault is set, so there is something that a save from an
    // empty form could wipe.
    before: async (started) => {
      await started.as('operator').patch('/app-version', { latestVersion: '1.2.0', platforms: { huawei } });
      started.faults.set({ mode: 'error', path: '/app-version/admin' });
    },
  });
  await screen.findByText('Versión de la app');
  await screen.findByText('No pudimos cargar la información');
  // The season card's button has another name, so this looks for the version card's alone.
  expect(screen.queryByRole('button', { name: 'Guardar' })).toBeNull();
  server.faults.set({ mode: 'none' });
  // The season card reads the same address and fails along with the version card, so there can be
  // several buttons to press.
  for (const retry of screen.getAllByRole('button', { name: 'Reintentar' })) await fireEvent.press(retry);

  // Huawei's stored version shows that the form now holds the real policy; typing has to wait for
  // that.
  await screen.findByDisplayValue('1.1.0');
  // Android has no latest version of its own yet, so its minimum is compared with the global 1.2.0
  // and refused.
  await type('Android (Google Play): Versión mínima', '1.3.0');
  await press('Guardar');
  expect(dialogs()).toEqual([
    ['Error', 'En Android (Google Play) la versión mínima no puede ser mayor que la última versión'],
  ]);
  // The blanks must be gone from what is served, as the fields are trimmed for checking and
  // sending.
  await type('Android (Google Play): Última versión', ' 1.3.0 ');
  await press('Guardar');
  await screen.findByText('Configuración de versión guardada');
  // Asks for the policy as it holds in one store, with the global values filled in.
  const served = (store: string) => server.as('operator').get(`/app-version?platform=${store}`);
  expect(await served('android')).toMatchObject({ minVersion: '1.3.0', latestVersion: '1.3.0' });
  expect(await served('huawei')).toMatchObject({
    minVersion: '1.0.0',
    latestVersion: '1.1.0',
    message: huawei.message,
  });
  // The server refuses it as well: the newest version in Huawei's store, 1.1.0, would be blocked.
  const raised = server.as('operator').patch('/app-version', { minVersion: '1.1.1' });
  await expect(raised).rejects.toMatchObject({ status: 400 });
});

test('two operators keep each other’s versions, and hear when theirs no longer fit together', async () => {
  sayYes();
  const server = await openScreen('ServerHealth', { as: 'operator' });
  const colleague = server.as('operator');
  const policy = () => colleague.get('/app-version/admin');
  // The form must be filled before the colleague saves, or it would start from the new versions
  // and there would be nothing to merge.
  await screen.findAllByDisplayValue('1.0.0');
  await colleague.patch('/app-version', { minVersion: '1.2.0', latestVersion: '1.4.0' });
  // Only the message is changed here, so both versions have to come from the colleague's save.
  await type('Mensaje (opcional)', 'Corrige el ingreso de visitas.');
  await press('Guardar');
  await screen.findByText('Configuración de versión guardada');
  expect(await policy()).toMatchObject({
    minVersion: '1.2.0',
    latestVersion: '1.4.0',
    message: expect.stringMatching(/^Corrige/),
  });
  // The form itself has taken over the colleague's version; getBy throws if it hasn't.
  screen.getByDisplayValue('1.2.0');

  await colleague.patch('/app-version', { minVersion: '1.4.0' });
  // As typed this is sound, since the form still has 1.2.0 as the minimum. It fails only after
  // merging with the 1.4.0 just stored.
  await type('Huawei (AppGallery): Última versión', '1.3.0');
  await press('Guardar');
  await waitFor(() =>
    expect(dialogs()).toEqual([
      ['Error', 'En Huawei (AppGallery) la versión mínima no puede ser mayor que la última versión'],
    ]),
  );
  // The refusal comes before the update is sent, so nothing of it was stored.
  expect((await policy()).platforms.huawei.latestVersion).toBe('');
});

test('a building has a season of its own until it follows all others again', async () => {
  // The season of the automatic mode depends on the date, so the clock is set.
  const server = await openScreen('ServerHealth', { as: 'operator', clock: '2026-03-11T15:00:00-05:00' });
  const choose = async (name: string) => fireEvent.press(await screen.findByRole('radio', { name }));
  const save = async () => {
    await press('Guardar temporada');
    await screen.findByText('Temporada guardada');
  };
  const settings = () => server.store.properties.get(server.building._id)?.settings;
  await choose('Apagada');
  await save();
  await choose('PH Vista del Mar');
  // The building has no season of its own yet and follows the global one, which was just turned
  // off.
  expect(screen.getByText('Ahora se vería sin disfraz')).toBeTruthy();
  await choose('Fiestas patrias');
  await save();
  await screen.findByRole('radio', { name: 'PH Vista del Mar · Fiestas patrias' });
  // The time limit shows that saving a season leaves the building's other settings alone.
  expect(settings()).toMatchObject({ season: 'patrias', visitTimeLimitHours: 4 });

  await choose('Halloween');
  await choose('Toda Telqa'); // what wasn't saved is dropped
  expect(screen.getByText('Ahora se vería sin disfraz')).toBeTruthy();
  await choose('PH Vista del Mar · Fiestas patrias');
  server.faults.set({ mode: 'error', path: '/properties' });
  sayYes();
  await choose('Como toda Telqa');
  // The save fails, and the pick stays in the card for the next try.
  await press('Guardar temporada');
  await waitFor(() => expect(dialogs()).toEqual([['Error', 'Algo salió mal en el servidor.']]));
  // The connection is back, but the buildings fail to load: the pick must still count for the building alone.
  const read = jest.spyOn(propertiesAPI, 'getAll');
  await act(async () => reloadInSight());
  // Waits for the reload's request to end, whether it fails or not; the fault may only be lifted
  // after that.
  await act(async () => void (await Promise.allSettled([read.mock.results[0].value])));
  server.faults.set({ mode: 'none' });
  // Nothing is picked again: the building was kept in the list although it couldn't be read, so
  // the pick still belongs to it.
  await press('Guardar temporada');
  await screen.findByRole('radio', { name: 'PH Vista del Mar' });
  expect(settings()?.season).toBe('inherit');

  // After saving, the card follows what somebody else changes.
  await server.as('operator').patch(`/properties/${server.building._id}`, { settings: { season: 'navidad' } });
  // Leaving the tab and coming back makes the card load again.
  await fireEvent.press(screen.getByRole('tab', { name: 'Perfil' }));
  await fireEvent.press(await screen.findByRole('tab', { name: 'Servidor' }));
  await screen.findByRole('radio', { name: 'PH Vista del Mar · Navidad' });
  expect(screen.getByText('Ahora se vería: Navidad')).toBeTruthy();
});

test("the assistants' figures follow the range, and stay when another cannot be had", async () => {
  const server = await openScreen('AiUsageStats', { as: 'operator' });
  const choose = (name: string) => fireEvent.press(screen.getByRole('tab', { name }));
  const used = async (days: number) => {
    const { totals, buildings } = await server.as('operator').get(`/stats/ai-usage?days=${days}`);
    expect(buildings.map((each: { name: string }) => each.name)).toContain('Edificio Los Almendros');
    return `Interacciones: ${totals.interactions}`;
  };
  const [month, quarter] = [await used(30), await used(90)];
  // If both ranges had the same figures, the steps below couldn't tell whether the screen had
  // changed.
  expect(month).not.toBe(quarter);
  await screen.findByLabelText(month);
  await choose('Últimos 90 días');
  await screen.findByLabelText(quarter);
  server.faults.set({ mode: 'error', path: '/stats/ai-usage' });
  await choose('Últimos 7 días');
  await screen.findByText('No pudimos actualizar');
  // The figures of the last range that could be loaded stay beside the error.
  expect(screen.getByLabelText(quarter)).toBeTruthy();
});

test('services of all buildings are narrowed down, and reached as in their own directory', async () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  const server = await openScreen('NeighborServices', { as: 'operator' });
  // Counts straight from the stored records, so the number on the screen is compared with one
  // worked out apart from it.
  const isPublished = ({ isPromotional, status }: StoredService) => !isPromotional && status === 'ACTIVE';
  const count = server.store.table(serviceTable).where(isPublished).length;
  await screen.findByText(`${count} servicios publicados por vecinos`);
  const choose = async (field: RegExp, option: string) => {
    await press(field);
    await fireEvent.press(await screen.findByRole('radio', { name: option }));
  };
  // The field's name goes on after the colon, so only its beginning is matched.
  await choose(/^Edificio: /, 'Edificio Los Almendros');
  await screen.findByText('1 servicio publicado por vecinos');
  expect(screen.getByText(/^Edificio Los Almendros · Lourdes Ábrego$/)).toBeTruthy();
  await fireEvent.press(screen.getByRole('link', { name: 'Escribir por WhatsApp a Plomería El Cangrejo' }));
  expect(open).toHaveBeenLastCalledWith('https://wa.me/50761558021');
  await choose(/^Categoría: /, 'Niñera');
  await screen.findByText('No hay servicios de vecinos con estos filtros.');
  await gone(() => screen.queryByText('Plomería El Cangrejo'));
});

test('whoever follows the link to the supervisors’ panel is sent to the web, or signs out', async () => {
  await openScreen('Supervisor', { as: 'resident' });
  await screen.findByText('Panel solo web');
  await press('Abrir en el navegador');
  // Only the path is checked, as the host depends on the configured API address.
  expect(openBrowserAsync).toHaveBeenCalledWith(expect.stringMatching(/\/supervisor$/));
  await press('Cerrar sesión');
  await screen.findByText('Iniciar sesión');
});
