/*
 * Drives registration, sign-in, password recovery and the profile through a browser against one
 * server that the tests share. Each test opens phones of its own and acts through the pages;
 * several then compare the screen with what the server's store holds. Since the store is shared,
 * what one test leaves behind is there for the next: the newcomer asks for unit 1C in one test and
 * for 1B in a later one. The order of the tests therefore matters where a person appears twice.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { startApp } from './app';
import { answer, chooseFiles, field, fill, press } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

const pathOf = (link: string) => new URL(link).pathname;
/**
 * Asks the server as the administration on each call and keeps only the path, since `app.open`
 * puts the server's address in front again. A query or hash in the link would be dropped.
 */
const registrationPath = async () =>
  pathOf((await app.server.as('admin').post(`/properties/${app.server.building._id}/registration-link`)).url);
/**
 * Reads the store directly instead of asking the API. Called without an id, it finds the places
 * that have no `userId`.
 */
const requestsFor = (userId?: string) => app.server.store.places.where((place) => place.userId === userId);

/**
 * Works in both languages, as the button starts with "Listo" or "Done" and may go on with a count,
 * such as "Listo (1)". `first()` decides when the pattern fits several units.
 */
async function chooseUnit(page: Page, name: RegExp) {
  await page.getByTestId('register-units').click();
  await page.getByRole('checkbox', { name }).first().click();
  await page.getByRole('button', { name: /^(Listo|Done)/ }).click();
}
/**
 * Leaves the e-mail alone: the form must already have it filled in, as it does after a
 * registration or a password reset.
 */
async function signIn(page: Page, password: string) {
  await page.getByTestId('login-password').fill(password);
  await page.getByTestId('login-submit').click();
}

test('an owner registers by the link of the building, waits, and gets in once a unit is approved', async () => {
  const page = await app.open({ path: await registrationPath() });
  const person = { Nombre: 'Ana', Apellido: 'Ríos', Correo: 'ANA@casa.com', Teléfono: '6000-0000' };
  await fill(page, { ...person, Contraseña: 'secreto', 'Repetir contraseña': 'secreto' });
  await chooseUnit(page, /1A/);
  await page.getByRole('checkbox', { name: /Política/ }).click();
  // The second press must not register twice: `more` has to be empty further down.
  await page.getByTestId('register-submit').dblclick();

  await page.getByText('Registro enviado').waitFor();
  await press(page, 'Entendido');
  assert.equal(await page.getByTestId('login-email').inputValue(), 'ana@casa.com');
  await signIn(page, 'secreto');
  await page.getByText(/aún no aprueba tu cuenta/).waitFor();

  const ana = app.server.store.people.find((each) => each.email === 'ana@casa.com')!;
  const [request, ...more] = requestsFor(ana._id);
  assert.equal(more.length, 0);
  await app.server.as('admin').patch(`/auth/memberships/${request._id}`, { status: 'APPROVED' });
  // The form still holds address and password from the refused attempt, so one more press is
  // enough after the approval.
  await page.getByTestId('login-submit').click();
  await page.getByRole('tab', { name: /Perfil/ }).waitFor();
});

test('whoever comes without a link reads where to get one, also after a reload, and returns to the sign-in', async () => {
  const page = await app.open({ path: '/ingresar' });
  await page.getByTestId('login-email').fill('ana@casa.com');
  await press(page, 'Cómo crear mi cuenta');
  await page.getByText(/necesitas el enlace de registro/).waitFor();
  await press(page, 'Iniciar sesión');
  // What was typed before the detour has to survive it.
  assert.equal(await page.getByTestId('login-email').inputValue(), 'ana@casa.com');
  await press(page, 'Cómo crear mi cuenta');
  await page.getByText(/necesitas el enlace de registro/).waitFor();
  await page.reload();
  await page.getByText(/necesitas el enlace de registro/).waitFor();
});

test('on a small phone, a refused form shows what is wrong, wherever that stands', async () => {
  const page = await app.open({ path: await registrationPath(), viewport: { width: 320, height: 568 } });
  /** Waits until the text is visible and nothing covers it: the form scrolls there. */
  const shows = async (text: string) =>
    page.waitForFunction(
      (element) => {
        // Both calls measure from the corner of the viewport, so the point lies 2 px inside the
        // element's top left corner. With the element at y = -40 the point is at -38,
        // `elementFromPoint` gives null, and the wait goes on until the form has scrolled or the
        // time is up.
        const { x, y } = element!.getBoundingClientRect();
        return document.elementFromPoint(x + 2, y + 2) === element;
      },
      await page.getByText(text).elementHandle(),
    );
  const person = { Nombre: 'Ana', Apellido: 'Ríos', Correo: 'ana@casa.com', Teléfono: '6000-0000' };
  await fill(page, { ...person, Contraseña: 'corta', 'Repetir contraseña': 'corta' });
  // The focus starts in a field that has no fault, so that the message comes into view because of
  // the refused press and not because typing ended next to it.
  await field(page, 'Nombre').focus();
  await page.getByTestId('register-submit').click();
  await shows('Debe tener al menos 6 caracteres');

  // With 7 letters instead of 5 the password passes, and the missing unit is the next fault. The
  // policy box is still unticked too, but the message awaited is the one about the unit.
  await fill(page, { Contraseña: 'secreto', 'Repetir contraseña': 'secreto' });
  await field(page, 'Nombre').focus();
  await page.getByTestId('register-submit').click();
  await shows('Elige al menos una unidad');

  await page.setViewportSize({ width: 320, height: 360 }); // the keyboard takes the rest
  await page.goto(`${app.server.url}/ingresar`);
  await page.getByTestId('login-email').fill('owner@demo.pa');
  await page.getByTestId('login-password').fill('equivocada');
  await page.keyboard.press('Enter');
  await shows('Correo o contraseña incorrectos');

  await page.goto(`${app.server.url}/recuperar-contrasena`);
  await page.getByTestId('forgot-email').fill('owner@demo.pa');
  // The same button serves both steps: this press asks for the code, the later one sends code and
  // new password. Filling in the code waits until its field is there.
  await page.getByTestId('forgot-submit').click();
  await page.getByTestId('forgot-code').fill('000000');
  await page.getByTestId('forgot-new').fill('renovada');
  await page.getByTestId('forgot-confirm').fill('renovada');
  await page.getByTestId('forgot-submit').click();
  await shows('El código no es correcto o venció. Pide uno nuevo.');
});

test('an owner who has an account joins by signing in, whatever else they look at before', async () => {
  const page = await app.open({ path: await registrationPath(), language: 'en' });
  await chooseUnit(page, /1C/);
  await press(page, 'I already have an account — sign in to add my unit');
  await press(page, 'How to create my account');
  await press(page, 'Sign in');
  await press(page, 'Forgot your password?');
  // The chosen unit has to be remembered somewhere other than in the query of the address.
  assert.equal(new URL(page.url()).search, '');

  // From here with the keyboard alone, which is always where something is to be typed.
  const type = async (text: string) => {
    // Types into whatever has the focus, without naming a field. If a screen failed to focus its
    // next field, the text would go astray and a later wait would time out.
    await page.keyboard.type(text);
    await page.keyboard.press('Enter');
  };
  await page.getByTestId('forgot-email').waitFor();
  await type('Newcomer@demo');
  await page.getByText(/^Enter a valid email/).waitFor();
  await type('.pa');
  await page.getByTestId('forgot-code').waitFor();
  const code = /\d{6}/.exec(app.server.outbox.mails.at(-1)!.text)![0];
  // Enter after the code and after the first password has to move on to the next field; after the
  // repeated password it sends the form.
  for (const text of [code, 'renovada', 'renovada']) await type(text);

  await page.getByText('Your password was reset. You can now sign in.').waitFor();
  assert.equal(await page.getByTestId('login-email').inputValue(), 'newcomer@demo.pa');
  assert.equal(new URL(page.url()).search, '');
  await signIn(page, 'renovada');
  await page.getByText('Request sent').waitFor();
  // Takes the newcomer's first request, so no earlier test may have made one. The unit was chosen
  // before the password reset and isn't chosen again.
  const [request] = requestsFor(app.server.people.newcomer._id);
  assert.equal(app.server.store.units.get(request.unitId)?.number, '1C');
});

test('a resident completes the account that an owner prepared, and another comes by the link of the unit', async () => {
  const owner = app.server.as('owner');
  const { inviteLink } = await owner.post('/residents', { firstName: 'Eva', lastName: 'Him', phone: '6111-1111' });
  // Good for a single registration, which the second resident below uses up. The prepared account
  // has a link of its own.
  const { link } = await owner.post('/residents/invite-link', { maxUses: 1 });
  const secret = { Contraseña: 'secreto', 'Repetir contraseña': 'secreto' };

  const eva = await app.open({ path: pathOf(inviteLink) });
  await fill(eva, { Correo: 'eva@casa.com', ...secret });
  await eva.getByRole('checkbox').click();
  await eva.getByTestId('activate-submit').dblclick();
  await signIn(eva, 'secreto');
  await eva.getByRole('tab', { name: /Perfil/ }).waitFor();

  const leo = await app.open({ path: pathOf(link) });
  await fill(leo, { Nombre: 'Leo', Apellido: 'Him', Teléfono: '6222-2222', Correo: 'Leo@casa.com', ...secret });
  await leo.getByRole('checkbox').click();
  // With only one use allowed, a second registration from the double press would meet a link that
  // is already spent.
  await leo.getByTestId('resident-register-submit').dblclick();
  await leo.getByTestId('login-email').waitFor();
  assert.equal(await leo.getByTestId('login-email').inputValue(), 'leo@casa.com');

  const late = await app.open({ path: pathOf(link) });
  await late.getByText('Este enlace ya alcanzó el máximo de registros.').waitFor();
});

test('a building link asks whoever is signed in for their unit, which "Recargar" brings when its notice got lost', async () => {
  const { server } = app;
  const path = await registrationPath();
  const page = await app.open({ as: 'newcomer', path });
  await page.getByText('Busca y elige tus unidades').waitFor();
  // The invitation to choose a unit has to outlast a reload, since the picker is used right after
  // it.
  await page.reload();
  await page.getByTestId('join-unit-picker').click();
  await page.getByRole('checkbox', { name: /1B/ }).first().click();
  await press(page, 'Listo (1)');
  await page.getByTestId('join-unit-submit').click();
  await page.getByText(/Tu solicitud fue enviada/).waitFor();

  // Changes the store itself instead of sending the PATCH of the first test, so the page learns of
  // it by "Recargar". `at(-1)` takes the request just made, as the one for 1C from the earlier
  // test is still there.
  requestsFor(server.people.newcomer._id).at(-1)!.status = 'APPROVED';
  await press(page, 'Recargar');
  await page.getByText('Torre A · Piso 1 · 1B').waitFor();
  await page.context().close();
});

test('a person minds their own account: photo, names, password, language, and its end', async () => {
  const page = await app.open({ as: 'neighbor', path: '/perfil' });
  await press(page, 'Editar perfil');
  const dot = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
  const photo = { name: 'yo.png', mimeType: 'image/png', buffer: Buffer.from(dot, 'base64') };
  await chooseFiles(page.getByRole('button', { name: 'Cambiar foto', exact: true }), photo);
  await press(page, 'Quitar foto');
  // The edit form must still be open after this, because the next step fills in its name.
  await page.getByRole('button', { name: 'Cancelar' }).click();
  await field(page, 'Nombre').fill('  Zulma ');
  await page.getByTestId('edit-profile-save').dblclick();
  await page.getByText('Zulma Córdoba').waitFor();

  await press(page, 'Cambiar contraseña');
  await page.getByTestId('change-password-current').fill('falsa');
  await page.getByTestId('change-password-new').fill('renovada');
  await page.getByTestId('change-password-confirm').fill('renovada');
  await page.getByTestId('change-password-save').click();
  await page.getByText('La contraseña actual no es correcta.').waitFor();
  // Matches only while the field has the focus, so this also waits for the form to lead back to
  // the password that was wrong.
  await page.locator('[data-testid="change-password-current"]:focus').fill('demo1234');
  await page.getByTestId('change-password-save').click();
  await page.getByText('Tu contraseña se actualizó.').waitFor();

  await press(page, 'Idioma, Español');
  // From here on the page speaks English, and so do the names by which the test finds things.
  await page.getByRole('radio', { name: 'English' }).click();
  await page.getByText('Account information').waitFor();

  await page.getByTestId('profile-delete-account').click();
  await answer(page, 'Delete account');
  await page.getByTestId('login-email').waitFor();
  // The person is gone from the shared store, so a test added after this one can't sign in as the
  // neighbour.
  assert.equal(app.server.store.people.get(app.server.people.neighbor._id), undefined);
});
