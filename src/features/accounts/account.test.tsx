/*
 * Exercises the screens of somebody's own account against a local test server. openScreen starts a
 * screen as a given person, `before` prepares the records first, and the returned server lets a
 * test read what was really stored. Many tests set a fault on one path, such as an error, a held
 * request or a lost answer, and then compare what the screen says with what the server has. A lost
 * answer is the delicate case: the change was made, but the app can't know that from the request
 * itself.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import type { Place } from '../../../server/store';
import { openScreen, press, sayYes } from '../../../tests/openScreen';
import { authAPI } from '@/api/auth';
import { navigationRef } from '@/navigation/ref';

// Jest moves this call above the imports, so the factory can't use a variable declared in the
// file. The picker's mock is therefore created inside it and fetched again below.
jest.mock('expo-image-picker', () => ({
  launchImageLibraryAsync: jest.fn(),
  requestMediaLibraryPermissionsAsync: async () => ({ granted: true }),
}));
/**
 * Gives the same mock function that the app calls, so that a test can choose the picture which the
 * gallery returns.
 */
const gallery: jest.Mock = jest.requireMock('expo-image-picker').launchImageLibraryAsync;

// With the country deleted, the city has to stand alone. Joining both without a check would put
// the word "undefined" on the screen.
test('the profile leaves out what the records lack', async () => {
  await openScreen('MyProfile', {
    as: 'owner',
    before: ({ building }) => void delete building.country,
  });
  await screen.findAllByText('Ciudad de Panamá');
  expect(screen.queryByText(/undefined/)).toBeNull();
  expect(screen.queryByText('Perfil y datos del edificio')).toBeNull();
});

// Covers a switch that moves at once and has to return when saving fails, without undoing a change
// that was saved before it.
test('a preference that could not be saved goes back, and the others stay', async () => {
  const server = await openScreen('NotificationPreferences', {
    as: 'owner',
    // Only `ai` is stored. The first expectation shows that a missing category counts as on:
    // visits is true although the record doesn't name it.
    before: ({ people }) => void (people.owner.notificationPreferences = { ai: false }),
  });
  const isOn = (category: string) => screen.getByTestId(`pref-switch-${category}`).props.on;
  await screen.findByTestId('pref-switch-ai');
  expect([isOn('visits'), isOn('ai')]).toEqual([true, false]);

  await fireEvent(screen.getByTestId('pref-switch-packages'), 'valueChange', false);
  // The server has to hold this change before the fault is set; otherwise the fault could hit the
  // packages request instead of the one for visits.
  await waitFor(() => expect(server.people.owner.notificationPreferences).toEqual({ ai: false, packages: false }));
  server.faults.set({ mode: 'error', path: '/auth/notification-preferences' });
  await fireEvent(screen.getByTestId('pref-switch-visits'), 'valueChange', false);
  // The switch already shows the new value before the failure is reported.
  expect(isOn('visits')).toBe(false);
  await screen.findByText('No se pudo guardar la preferencia');
  // Only visits returns to true. Packages keeps the false that was saved a moment ago, and ai the
  // false it started with.
  expect([isOn('visits'), isOn('packages'), isOn('ai')]).toEqual([true, false, false]);
});

test('a switch shows what the server has, however fast it is pressed and whichever answer gets lost', async () => {
  const server = await openScreen('NotificationPreferences', { as: 'owner' });
  const path = '/auth/notification-preferences';
  const flip = (category: string, on: boolean) =>
    fireEvent(screen.getByTestId(`pref-switch-${category}`), 'valueChange', on);
  // Asks the server itself, not the screen, for what it has stored.
  const stored = async () => (await server.as('owner').get('/auth/profile')).user.notificationPreferences;
  await screen.findByTestId('pref-switch-visits');
  // The first request is held while two more presses follow. If the held one were applied last,
  // visits would end as false, although the last press said true.
  server.faults.set({ mode: 'held', path, times: 1 });
  await flip('visits', false);
  await flip('visits', true);
  await flip('packages', false);
  server.faults.set({ mode: 'none' });
  // Packages was pressed last, so its arrival is the sign to look at the whole record.
  await waitFor(() => expect(server.people.owner.notificationPreferences?.packages).toBe(false));
  expect(await stored()).toEqual({ visits: true, packages: false });

  // Now the server stores visits as false but the app gets no answer. The next change must neither
  // undo that nor make the switch jump back.
  server.faults.set({ mode: 'lost', path, times: 1 });
  await flip('visits', false);
  await flip('packages', true);
  await waitFor(async () => expect(await stored()).toEqual({ visits: false, packages: true }));
  expect(screen.getByTestId('pref-switch-visits').props.on).toBe(false);
  // The value was stored, so a message about a failed save would be untrue.
  expect(screen.queryByText('No se pudo guardar la preferencia')).toBeNull();
});

// After the lost answer the app has to find out that the photo is there. A second upload would
// show in the call count, which must stay at 1.
test('a new photo whose answer got lost is in the profile, and isn’t sent again', async () => {
  const server = await openScreen('EditProfile', { as: 'owner' });
  gallery.mockResolvedValue({ assets: [{ uri: 'GIF89a photo', fileName: 'yo.gif', mimeType: 'image/gif' }] });
  server.faults.set({ mode: 'lost', path: '/auth/profile/avatar', times: 1 });
  const upload = jest.spyOn(authAPI, 'uploadAvatar');
  await press('Cambiar foto');
  await screen.findByText('Foto actualizada');
  expect(upload).toHaveBeenCalledTimes(1);
  expect(server.people.owner.profileImage).toBeTruthy();
  await screen.findByText('Quitar foto');
});

test('an invitation stays when it could not be accepted, and brings its unit when it was', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  const server = await openScreen('Invitations', {
    as: 'newcomer',
    // The owner adds a resident with the newcomer's own e-mail address, which is what makes an
    // invitation wait for that account.
    before: (started) =>
      started.as('owner').post('/residents', {
        firstName: 'Iván',
        lastName: 'Sánchez',
        phone: '6111-1111',
        email: 'newcomer@demo.pa',
        isTenant: true,
      }),
  });
  await screen.findByText('Como inquilino · de Andrés Peñalba');
  server.faults.set({ mode: 'error', path: '/auth/invitations', times: 1 });
  await fireEvent.press(screen.getByText('Aceptar'));
  await waitFor(() => expect(alert).toHaveBeenCalled());
  expect(alert.mock.lastCall?.slice(0, 2)).toEqual(['No se pudo completar', 'Algo salió mal en el servidor.']);
  // Presses the first button of the last dialog: the third argument of Alert.alert is the list of
  // buttons.
  await act(() => alert.mock.lastCall?.[2]?.[0].onPress?.());

  server.faults.set({ mode: 'lost', path: '/auth/invitations/', times: 1 }); // it arrives, but its answer doesn't
  await fireEvent.press(await screen.findByText('Aceptar'));
  await screen.findByText('No tienes invitaciones pendientes');
  // The place must belong to the newcomer, be approved, and still carry the tenancy that the owner
  // entered.
  const [place] = server.store.places.where((each) => each.userId === server.people.newcomer._id);
  expect(place).toMatchObject({ status: 'APPROVED', isTenant: true });
});

// Goes through the ways to fail before the request is sent: a refused link, no connection, and no
// unit chosen. None of them may block the next try.
test('further units are asked for with a pasted link, and only once some are chosen', async () => {
  const server = await openScreen('JoinUnit', { as: 'twohomes', params: { token: 'https://x.example/registro/nope' } });
  await screen.findByText(/El enlace no es válido o venció/);
  const { url } = await server.as('admin').post(`/properties/${server.building._id}/registration-link`);
  // The link is pasted in the middle of a message, so the screen has to pick it out of the
  // surrounding words.
  await fireEvent.changeText(screen.getByTestId('join-unit-token'), `Regístrate: ${url} ¡Gracias!`);
  // One request fails for lack of a connection. The same button is then pressed again without
  // pasting the link anew.
  server.faults.set({ mode: 'down', path: '/properties', times: 1 });
  await fireEvent.press(screen.getByText('Buscar edificio'));
  await screen.findByText(/No pudimos conectarnos/);
  await fireEvent.press(screen.getByText('Buscar edificio'));

  await fireEvent.press(await screen.findByTestId('join-unit-submit'));
  await screen.findByText('Selecciona al menos una unidad.');
  await fireEvent.press(screen.getByText('Busca y elige tus unidades'));
  await fireEvent.press(await screen.findByText('Torre A · Piso 1 · 1A'));
  await fireEvent.press(screen.getByText(/^Listo/));
  await fireEvent.press(screen.getByTestId('join-unit-submit'));
  await screen.findByText('Tu solicitud fue enviada. La administración la validará.');
  // The request has to wait as PENDING; approval is left to the administration.
  const asked = server.store.places.where((place) => place.status === 'PENDING' && place.role === 'OWNER');
  expect(asked).toContainEqual(expect.objectContaining({ userId: server.people.twohomes._id }));
});

test('a new password whose answer got lost is said to hold perhaps, also when the old one is refused', async () => {
  // A spy may still hold calls from an earlier test. Clearing them makes the wait further down
  // depend on a dialog of this test.
  const alert = jest.spyOn(Alert, 'alert').mockClear();
  const server = await openScreen('ChangePassword', { as: 'owner' });
  const fill = async (fields: Record<string, string>) => {
    for (const [name, text] of Object.entries(fields)) {
      await fireEvent.changeText(await screen.findByTestId(`change-password-${name}`), text);
    }
  };
  const save = () => fireEvent.press(screen.getByTestId('change-password-save'));
  // Here the refusal is certain: nothing was changed before, so the message only says that the
  // current password is wrong.
  await fill({ current: 'nope', new: 'nueva123', confirm: 'nueva123' });
  await save();
  await screen.findByText('La contraseña actual no es correcta.');

  // Only the current password is replaced; the new one and its repetition are still in the form.
  await fill({ current: 'demo1234' });
  server.faults.set({ mode: 'lost', path: '/auth/change-password', times: 1 });
  await save();
  await waitFor(() => expect(alert).toHaveBeenCalled());
  expect(alert.mock.lastCall?.slice(0, 2)).toEqual([
    'No sabemos si se cambió',
    expect.stringContaining('Puede que la contraseña nueva ya esté activa.'),
  ]);
  // The lost request did change the password, so the old one is refused now. The message has to
  // mention that possibility instead of just calling it wrong.
  await save();
  await screen.findByText('No es correcta. Puede que la contraseña nueva ya esté activa: prueba con ella.');
});

test.each([
  ['at once', true],
  ['at the second press, after a time without a connection', false],
])('an account whose deletion got no answer is reported as deleted %s', async (_, atOnce) => {
  const alert = sayYes();
  const server = await openScreen('MyProfile', { as: 'twohomes' });
  const button = await screen.findByTestId('profile-delete-account');
  // The home beneath has its answers: one that comes after the deletion would end the session first.
  await screen.findByText('Vender o alquilar', { includeHiddenElements: true });
  server.faults.set({ mode: 'lost', path: '/auth/me', times: 1 });
  // In the second case the first profile request after the deletion fails as well, so the app
  // can't tell yet whether the account is gone. Only one call is rejected; later ones reach the
  // server.
  if (!atOnce) jest.spyOn(authAPI, 'getProfile').mockRejectedValueOnce(new Error('Network Error'));
  await fireEvent.press(button);
  if (!atOnce) {
    // Without certainty the app reports a failure first. The second press then finds the account
    // gone and has to report that as success.
    await waitFor(() => expect(alert.mock.lastCall?.[0]).toBe('No se pudo eliminar la cuenta'));
    await fireEvent.press(button);
  }
  await screen.findByText('Tu cuenta ha sido eliminada permanentemente.');
  await screen.findByTestId('login-email');
  expect(screen.queryByTestId('login-ended')).toBeNull(); // they know why
});

test('somebody whose account was deactivated reads that on the sign-in', async () => {
  const server = await openScreen('MyProfile', { as: 'guard' });
  // The app isn't involved in this change. It learns of it with its next request, made below.
  await server.as('admin').patch(`/users/${server.people.guard._id}`, { isActive: false });
  await act(() => authAPI.getProfile().catch(() => undefined)); // any call will do
  await screen.findByText('Tu cuenta está desactivada. Habla con la administración.');
});

// The app starts in a building to which the person then loses their place on the server. Opening a
// page that reloads the profile must move the home to the other building, not just refresh that
// page.
test('a page that reloads the profile takes the whole app to the building that the person is in by now', async () => {
  const { building, people, store } = await openScreen('Home', {
    as: 'twohomes',
    // Fixes the building that the home starts with, since this person has two.
    before: ({ people, building }) => void (people.twohomes.lastProperty = building._id),
  });
  await screen.findByText('PH Vista del Mar');
  const isLost = (place: Place) => place.userId === people.twohomes._id && place.propertyId === building._id;
  store.places.where(isLost).forEach(store.places.remove);
  await act(() => navigationRef.navigate('NotificationPreferences'));
  await screen.findByText('Edificio Los Almendros');
});
