/*
 * Follows links and the signed-out forms from the outside, with the app running against a local
 * test server. The helpers have the server make real links and deliver them as the phone would,
 * through the listeners that the app registered. The tests then check where each kind of link
 * leads, what happens to typed text on the way to the sign-in and back, and how forms behave when
 * the server refuses, is gone or loses an answer.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert, Linking } from 'react-native';
import type { LocalServer } from '../../../server/app';
import { dialogs, openScreen, sayYes, type } from '../../../tests/openScreen';
import { authAPI } from '@/api/auth';
import { residentsAPI } from '@/api/residents';
import { navigationRef } from '@/navigation/ref';

/**
 * A building's link is made by the administration, while the two helpers below act as the owner of
 * a unit.
 */
const registrationLink = async (server: LocalServer): Promise<string> =>
  (await server.as('admin').post(`/properties/${server.building._id}/registration-link`)).url;
/**
 * Belongs to one resident whom the owner has entered, unlike the link below, which names nobody.
 */
const activationLink = async (server: LocalServer): Promise<string> =>
  (await server.as('owner').post('/residents', { firstName: 'Eva', lastName: 'Him', phone: '6' })).inviteLink;
const unitLink = async (server: LocalServer): Promise<string> =>
  (await server.as('owner').post('/residents/invite-link', { maxUses: 1 })).link;

/** As when a link is tapped in another app while this one is open. */
const openLink = (link: string) => {
  // Only the path is kept, behind the app's own scheme. The leading slash is cut off:
  // "/registro/abc" is passed on as "registro/abc".
  const url = `telqahome://${new URL(link).pathname.slice(1)}`;
  // Calls the listeners registered for `url` and skips those for other events. Inside act, so that
  // the navigation they cause is rendered before the test goes on.
  return act(() => listening.mock.calls.forEach(([event, open]) => event === 'url' && open({ url })));
};
const listening = jest.mocked(Linking.addEventListener);
// Forgets the listeners of the previous test; otherwise openLink would also call into an app that
// is no longer on screen.
beforeEach(() => void listening.mockClear());

test.each([
  ['Register', registrationLink, /El enlace de registro no es válido/, 'Registro en PH Vista del Mar'],
  ['Activate', activationLink, /El enlace no es válido/, 'Torre A · Piso 5 · 5B'],
  ['ResidentRegister', unitLink, /El enlace no es válido/, 'Torre A · Piso 5 · 5B'],
] as const)('%s: a good link opens while a bad one is on screen', async (name, makeLink, refusal, welcome) => {
  // The screen is already open with a token that gets refused. The good link changes the token of
  // the same route, so the screen has to look it up again rather than keep the refusal.
  const server = await openScreen(name, { params: { token: 'old' } });
  await screen.findByText(refusal);
  await openLink(await makeLink(server));
  await screen.findByText(welcome);
});

// Somebody with an account needs no registration, so the same link opens the request for further
// units.
test('a building link opened by somebody signed in leads to asking for a unit there', async () => {
  const server = await openScreen('Home', { as: 'twohomes' });
  await openLink(await registrationLink(server));
  await screen.findByText('Busca y elige tus unidades');
  expect(navigationRef.getCurrentRoute()?.name).toBe('JoinUnit');
});

test.each([activationLink, unitLink])(
  'a link for a new account says so to somebody who is signed in',
  async (makeLink) => {
    const alert = sayYes();
    const server = await openScreen('Home', { as: 'twohomes' });
    await openLink(await makeLink(server));
    // Exactly one dialog: a link handled twice would ask twice.
    await waitFor(() => expect(alert).toHaveBeenCalledTimes(1));
    expect(dialogs()).toEqual([['Este enlace es para una cuenta nueva', 'Para usarlo, primero cierra tu sesión.']]);
    // Agreeing to the dialog neither ends the session nor leaves the screen.
    expect(navigationRef.getCurrentRoute()?.name).toBe('Home');
  },
);

test.each([
  ['no record', null, /El enlace no es válido/],
  ['gaps in it', { firstName: null, email: null, emailRequired: true }, 'Te agregaron como residente'],
])('an activation link that brings %s leads on', async (_name, answer, text) => {
  // The cast lets the test return answers that the declared type rules out, such as null or
  // missing names.
  jest.spyOn(residentsAPI, 'getActivation').mockResolvedValue(answer as never);
  await openScreen('Activate', { params: { token: 'any' } });
  await screen.findByText(text);
});

/**
 * The default address has a capital letter on purpose, so that a test can see it arrive in lower
 * case.
 */
async function fillOwnerForm(email = 'Ana@casa.com') {
  const fields = { Nombre: 'Ana', Apellido: 'Ríos', Correo: email, Teléfono: '6000-0000' };
  const secret = { Contraseña: 'secreto', 'Repetir contraseña': 'secreto' };
  // The form appears only after the building has been looked up, so nothing can be typed before
  // this.
  await screen.findByTestId('register-submit');
  for (const [label, value] of Object.entries({ ...fields, ...secret })) {
    // Required fields carry ", obligatorio" in their accessible label, and they are found by that
    // full label.
    await type(`${label}, obligatorio`, value);
  }
  await fireEvent.press(screen.getByText('Busca y elige tus unidades'));
  await fireEvent.press(await screen.findByText('Torre A · Piso 1 · 1A'));
  await fireEvent.press(screen.getByText(/^Listo/));
  await fireEvent.press(screen.getByRole('checkbox', { name: /Política/ }));
}

// When the answer to a registration brings a token and a user, the person is signed in straight
// away and must not be sent to the sign-in or shown a dialog.
test('an owner whom the server signs in at once finds the app open, and nothing to wait for', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  const server = await openScreen('Login');
  await openLink(await registrationLink(server));
  const { user } = await server.as('owner').get('/auth/profile');
  // The server's answer is replaced by the owner's real token and profile, so the requests that
  // follow still work against the test server.
  const register = jest.spyOn(authAPI, 'register').mockResolvedValue({ token: server.token('owner'), user });

  await fillOwnerForm();
  await fireEvent.press(screen.getByTestId('register-submit'));
  await screen.findByText('Andrés Peñalba');
  expect(alert).not.toHaveBeenCalled();
  // The first route is the app itself, so going back can't lead to the registration form.
  expect(navigationRef.getRootState()?.routes[0].name).toBe('MainTabs');
  expect(register).toHaveBeenCalledWith(expect.objectContaining({ email: 'ana@casa.com', role: 'OWNER' }));
});

// The address belongs to an existing account, so the registration turns into a sign-in. The units
// chosen in the form must survive that change of screen and be asked for afterwards.
test('whoever has an account finds their e-mail at the sign-in, and joins there with the units they chose', async () => {
  const alert = sayYes();
  const server = await openScreen('Login');
  await openLink(await registrationLink(server));
  await fillOwnerForm('Newcomer@demo.pa');
  await fireEvent.press(screen.getByTestId('register-submit'));
  // The address was typed with a capital N; the sign-in receives it in lower case.
  await waitFor(() => expect(screen.getByTestId('login-email').props.value).toBe('newcomer@demo.pa'));
  expect(alert).toHaveBeenCalledWith('¿Ya tienes cuenta?', expect.anything(), expect.anything(), expect.anything());

  await fireEvent.changeText(screen.getByTestId('login-password'), 'demo1234');
  await fireEvent.press(screen.getByTestId('login-submit'));
  await screen.findByText('Solicitud enviada');
  // Exactly one place: the refused registration left none behind, and the request after the
  // sign-in was made once.
  expect(server.store.places.where((place) => place.userId === server.people.newcomer._id)).toHaveLength(1);
});

test('a form shows what is wrong under its fields, sends nothing, and keeps what was typed when the server is gone', async () => {
  const server = await openScreen('ForgotPassword');
  await fireEvent.press(await screen.findByTestId('forgot-submit'));
  await screen.findByText('Ingresa tu correo.');
  await fireEvent.changeText(screen.getByTestId('forgot-email'), 'Owner@demo.pa');
  // Typing in a field removes its error at once, without another press of the button.
  expect(screen.queryByText('Ingresa tu correo.')).toBeNull();

  server.faults.set({ mode: 'down' });
  await fireEvent.press(screen.getByTestId('forgot-submit'));
  await screen.findByText(/No pudimos conectarnos/);
  expect(screen.getByTestId('forgot-email').props.value).toBe('Owner@demo.pa');
  // Neither the empty form nor the try without a connection may have caused a mail.
  expect(server.outbox.mails).toEqual([]);

  server.faults.set({ mode: 'none' });
  await fireEvent.press(screen.getByTestId('forgot-submit'));
  // Two quick presses in a row must count as one: a single mail is expected below.
  await fireEvent.press(screen.getByTestId('forgot-submit'));
  await screen.findByTestId('forgot-code');
  await waitFor(() => expect(server.outbox.mails).toHaveLength(1));

  // The button now belongs to the second step, so pressing it without a code shows that step's own
  // error.
  await fireEvent.press(screen.getByTestId('forgot-submit'));
  await screen.findByText('Ingresa el código de 6 dígitos');
  server.faults.set({ mode: 'held', path: '/auth/forgot-password' });
  void fireEvent.press(screen.getByText('Reenviar código'));
  // While a new code is on its way the field is locked, so nobody types the old code in the
  // meantime.
  await waitFor(() => expect(screen.getByTestId('forgot-code').props.editable).toBe(false));
  server.faults.set({ mode: 'none' });
  await waitFor(() => expect(server.outbox.mails).toHaveLength(2));
  // The complaint about the missing code has to go once a new mail was sent.
  expect(screen.queryByText('Ingresa el código de 6 dígitos')).toBeNull();
});

// Goes to the password reset twice: first back without a reset, then through to a new password.
// The typed password and its error may be dropped only in the second case.
test('the sign-in holds what was typed there until there is a new password, and then no longer says that it is wrong', async () => {
  const server = await openScreen('Login');
  const write = (field: string, text: string) => fireEvent.changeText(screen.getByTestId(field), text);
  await write('login-email', 'owner@demo.pa');
  await write('login-password', 'equivocada');
  await fireEvent.press(screen.getByTestId('login-submit'));
  await screen.findByText('Correo o contraseña incorrectos.');
  await fireEvent.press(screen.getByText('¿Olvidaste tu contraseña?'));
  await screen.findByTestId('forgot-email');
  await write('forgot-email', 'owner2@demo.pa');
  await fireEvent.press(screen.getByText('Volver a iniciar sesión'));
  await waitFor(() => expect(screen.getByTestId('login-email').props.value).toBe('owner2@demo.pa'));
  expect(screen.getByTestId('login-password').props.value).toBe('equivocada'); // a mistyped e-mail needs no new one

  await fireEvent.press(screen.getByText('¿Olvidaste tu contraseña?'));
  await screen.findByTestId('forgot-email');
  await write('forgot-email', 'owner@demo.pa');
  await fireEvent.press(screen.getByTestId('forgot-submit'));
  await screen.findByTestId('forgot-code');
  // Reads the six digits from the mail in the server's outbox, as the person would.
  await write('forgot-code', /\d{6}/.exec(server.outbox.mails[0].text)![0]);
  await write('forgot-new', 'renovada');
  await write('forgot-confirm', 'renovada');
  await fireEvent.press(screen.getByTestId('forgot-submit'));
  await screen.findByText(/^Tu contraseña se restableció/);
  expect(screen.queryByText('Correo o contraseña incorrectos.')).toBeNull();
  // The old password no longer holds, so the field is emptied along with the message about it.
  expect(screen.getByTestId('login-password').props.value).toBe('');
});

// The first request activates the account although its answer gets lost. The link is used up by
// then, so the second try is refused, and that refusal must not be taken for a bad link.
test('an activation whose answer got lost leads to the sign-in, not to a new link', async () => {
  const alert = sayYes();
  const server = await openScreen('Login');
  await openLink(await activationLink(server));
  await fireEvent.changeText(await screen.findByLabelText(/^Correo/), 'eva@casa.com');
  for (const label of [/^Contraseña/, /^Repetir contraseña/]) {
    await type(label, 'secreto');
  }
  await fireEvent.press(screen.getByRole('checkbox', { name: /Política/ }));
  // Only one answer is lost; the second press gets a real one.
  server.faults.set({ mode: 'lost', path: '/residents/activation', times: 1 });
  await fireEvent.press(screen.getByTestId('activate-submit'));
  await waitFor(() => expect(alert.mock.lastCall?.[0]).toBe('No pudimos activar tu cuenta'));

  await fireEvent.press(screen.getByTestId('activate-submit'));
  // Agreeing to the dialog leads to the sign-in, with the address from the form already filled in.
  await waitFor(() => expect(screen.getByTestId('login-email').props.value).toBe('eva@casa.com'));
  expect(alert.mock.lastCall?.[0]).toBe('Puede que tu cuenta ya esté lista');
});
