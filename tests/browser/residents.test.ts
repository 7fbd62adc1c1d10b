/*
 * Covers who lives in a unit: inviting, correcting and removing people, the administration's own
 * settings, and sharing a registration link. Invitations leave through WhatsApp, so a helper
 * catches that page, takes the link from its message, and a fresh page without a session opens it
 * as the invited person would. One server serves all tests in order and keeps their changes, so a
 * later test meets the people and settings that an earlier one left. Results are checked on the
 * pages and, where a page can't show them, in the store.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { startApp } from './app';
import { answer, field, fill, press } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * Matches the whole name. By default a string would also match as part of a longer label.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Presses a button that opens WhatsApp. Gives the phone it is for, and the path of the link in the message. */
async function whatsApp(page: Page, name: string) {
  // The chat opens in a new page, so the route is set on the context, which covers that page as
  // well, and before the click that opens it. The real service is never reached.
  await page.context().route('https://wa.me/**', (route) => route.fulfill({ body: 'WhatsApp' }));
  // Waiting and clicking begin together; if the click came first, the new page could open before
  // anyone listened for it.
  const [chat] = await Promise.all([
    page.context().waitForEvent('page'),
    page.getByRole('button', { name }).last().click(),
  ]);
  // A new page can still be blank at first, and its address would then hold neither phone nor
  // message.
  await chat.waitForURL(/wa\.me/);
  const { pathname, searchParams } = new URL(chat.url());
  await chat.close();
  // The parameter comes already decoded. The link is the first run of characters from "http" up to
  // the next blank, so text around it doesn't matter.
  const link = /https?:\S+/.exec(searchParams.get('text')!)![0];
  return { phone: pathname.slice(1), path: new URL(link).pathname };
}

test('an owner invites a tenant, corrects them once they are in, and signs their phone out', async () => {
  const owner = await app.open({ as: 'owner', path: '/residentes' });
  await press(owner, 'Agregar residente');
  // The blanks and capitals are deliberate: further down the account is looked up by the address
  // in small letters, and the list shows the full name.
  await fill(owner, { Nombre: ' Eva ', Apellido: 'Him', Teléfono: '6111-1111', Correo: 'Eva@Casa.com' });
  await owner.getByRole('switch', { name: 'Es inquilino' }).click();
  // The response gets lost: the resident is added only once all the same, and gets a link.
  let isLost = false;
  await owner.route('**/api/residents', async (route) => {
    // Requests other than the first POST pass untouched. That first one is carried out by the
    // server and then cut off, so the page believes it failed. The flag is set before waiting, so
    // a second POST arriving meanwhile already goes through.
    if (isLost || route.request().method() !== 'POST') return route.continue();
    isLost = true;
    await route.fetch();
    await route.abort();
  });
  await button(owner, 'Crear residente').dblclick();
  const first = await whatsApp(owner, 'Enviar invitación por WhatsApp');
  // The number was typed as eight digits with a dash; for the link the dash is gone and 507 stands
  // in front.
  assert.equal(first.phone, '50761111111');
  await press(owner, 'Listo');

  const card = owner.getByText('Eva Him');
  await card.waitFor();
  // Counted once the card is visible: the lost response and the double press together must not
  // have made a second resident.
  assert.equal(await card.count(), 1);
  const { store } = app.server;
  const tenant = store.people.find(({ email }) => email === 'eva@casa.com')!;
  assert.ok(store.places.find(({ userId }) => userId === tenant._id)?.isTenant);
  // Asking for another invitation makes a new link and ends the first, which is opened next to
  // prove it.
  const second = await whatsApp(owner, 'Enviar invitación por WhatsApp');
  const late = await app.open({ path: first.path });
  await late.getByText(/El enlace no es válido/).waitFor();

  const eva = await app.open({ path: second.path });
  await fill(eva, { Contraseña: 'secreto', 'Repetir contraseña': 'secreto' });
  await eva.getByRole('checkbox').click();
  await eva.getByTestId('activate-submit').click();
  await eva.getByTestId('login-password').fill('secreto');
  await eva.getByTestId('login-submit').click();
  await eva.getByRole('tab', { name: /Perfil/ }).waitFor();

  // The tenant has activated the account in another browser, so the owner's list is loaded afresh
  // before the corrections.
  await press(owner, 'Recargar');
  await press(owner, 'Editar a Eva Him');
  await field(owner, 'Teléfono').fill('6222-2222');
  await press(owner, 'Guardar cambios');
  await owner.getByText('6222-2222').waitFor();
  await press(owner, 'Desactivar a Eva Him');
  await answer(owner, 'Desactivar');
  await button(owner, 'Reactivar a Eva Him').waitFor();
  // Her next request is refused, which signs her out.
  await eva.getByRole('tab', { name: /Inicio/ }).click();
  await eva.getByRole('tab', { name: /Perfil/ }).click();
  await eva.getByRole('tab', { name: /Inicio/ }).click();
  await eva.getByTestId('login-email').waitFor();
});

test('a child lives there without an e-mail, and gets one later', async () => {
  const owner = await app.open({ as: 'owner', path: '/residentes' });
  await press(owner, 'Agregar residente');
  await fill(owner, { Nombre: 'Leo', Apellido: 'Him', Teléfono: '6111-1111' });
  await press(owner, 'Crear residente');
  // Leaving out the e-mail raises a question. This first answer goes back to the form, and the
  // next line checks that the cursor is already in the e-mail field; the second time round, the
  // resident is created without one.
  await answer(owner, 'Agregar correo');
  await owner.locator('input[type=email]:focus, input[inputmode=email]:focus').waitFor();
  await press(owner, 'Crear residente');
  await answer(owner, 'Crear de todas formas');
  await press(owner, 'Listo');

  await press(owner, 'Editar a Leo Him');
  // This address belongs to another account, so saving is refused. The form must stay open, since
  // the next line corrects the same field.
  await field(owner, 'Agregar correo').fill('neighbor@demo.pa');
  await press(owner, 'Guardar cambios');
  await owner.getByText('Ya existe una cuenta con ese correo.').waitFor();
  await field(owner, 'Agregar correo').fill('leo@casa.com');
  await press(owner, 'Guardar cambios');
  await owner.getByText(/Le enviamos un correo a leo@casa.com/).waitFor();
  const { path } = await whatsApp(owner, 'Enviar invitación por WhatsApp');
  await press(owner, 'Listo');
  await owner.getByText('leo@casa.com').waitFor();

  // Opened without signing in: the link alone has to show which unit the invitation is for.
  const leo = await app.open({ path });
  await leo.getByText('Torre A · Piso 5 · 5B').waitFor();
});

test("the administration's two cards are saved apart, and each keeps the other's changes", async () => {
  const page = await app.open({ as: 'admin', path: '/edificio' });
  const own = field(page, 'Teléfono').first();
  await own.fill('6333-3333');
  // Already used by someone else, but that matters only when the personal card is saved. The
  // building's card must be saved regardless.
  await field(page, 'Correo').first().fill('owner@demo.pa');
  // Letters and surplus zeros have to fall away and leave 0, which must be stored as a real value
  // and not be taken for an empty field.
  await field(page, 'Tiempo límite de visitas en el estacionamiento (horas)').fill('00x');
  await page.getByRole('checkbox', { name: '48 h antes' }).click();
  await press(page, 'Guardar edificio');
  await page.getByText('Los datos del edificio se guardaron correctamente.').waitFor();
  const { settings } = app.server.building;
  assert.equal(settings?.visitTimeLimitHours, 0);
  // The test ticked only 48; 24 and 2 were chosen before and have to survive, as does the booking
  // limit of 30 days, which nobody touched.
  assert.deepEqual(settings?.calendar, { reminderOffsetsHours: [48, 24, 2] });
  assert.equal(settings?.maxAdvanceReservationDays, 30);
  // Saving the building must not reset the phone number still unsaved in the other card.
  assert.equal(await own.inputValue(), '6333-3333');

  await press(page, 'Guardar mis datos');
  await page.getByText(/Ese correo ya está registrado/).waitFor();
  // The refused card still holds changes, so leaving raises a question. Staying keeps the new
  // phone number, which is saved once the e-mail has been put right.
  await press(page, 'Volver');
  await answer(page, 'Seguir editando');
  await field(page, 'Correo').first().fill('admin@demo.pa');
  await press(page, 'Guardar mis datos');
  await page.getByText('Tus datos se guardaron correctamente.').waitFor();
  assert.equal(app.server.people.admin.phone, '6333-3333');
  assert.ok(await button(page, 'Guardar mis datos').isDisabled());
});

test('the administration finds a unit that may owe, corrects who lives there and takes them out', async () => {
  const page = await app.open({ as: 'admin', path: '/configuracion' });
  await page.getByRole('button', { name: /^Propietarios y residentes/ }).click();
  await page.getByRole('tab', { name: 'Solo posibles deudores (4)' }).click();
  // Tower and unit are typed together in small letters, and the search has to match both parts.
  await page.getByRole('searchbox').fill('torre a 2d');
  await page.getByRole('button', { name: /2D/ }).click();
  await page.getByText('Deuda estimada: USD 476.00').waitFor();
  await press(page, 'Editar a Lourdes Ábrego');
  await field(page, 'Nombre').fill('Lurdes');
  await press(page, 'Guardar cambios');
  // The button carries the corrected name, so it can be found only once the list shows the saved
  // change.
  await press(page, 'Quitar a Lurdes Ábrego de esta unidad');
  await page.getByText(/Es su única unidad en el edificio: perderá el acceso/).waitFor();
  await answer(page, 'Quitar de la unidad');
  await page.getByText('Esta unidad no tiene ocupantes').waitFor();
  // She still runs the other building.
  const { twohomes } = app.server.people;
  assert.deepEqual(
    app.server.store.placesOf(twohomes._id).map(({ role }) => role),
    ['ADMIN'],
  );
});

test('whoever loses the unit that a form is open for finds themselves in their other one, and adds nobody there', async () => {
  const { server } = app;
  const owner = await app.open({ as: 'owner', path: '/residentes' });
  await press(owner, 'Agregar residente');
  await fill(owner, { Nombre: 'Pía', Apellido: 'Him', Teléfono: '6111-1111' });
  // Takes the first of the owner's places, the unit for which the form is open. The administration
  // then ends that membership with a request of its own, while the form stays filled in.
  const [{ _id, userId }] = server.store.placesOf(server.people.owner._id);
  await server.as('admin').delete(`/users/${userId}?membershipId=${_id}`);
  await owner.getByText('Tu acceso terminó').waitFor();
  await owner.getByRole('tab', { name: /Inicio/ }).waitFor();
  // Loads the list for the unit that is left. Its being empty shows that the person typed into the
  // form didn't end up there.
  await owner.goto(`${server.url}/residentes`);
  await owner.getByText('Sin residentes').waitFor();
});

test('a browser that refuses its clipboard still copies the link in the dialog', async () => {
  // Permission to read is needed by the test itself, which looks at the clipboard at the end.
  const owner = await app.open({ as: 'owner', path: '/residentes', permissions: ['clipboard-read'] });
  // Replaced in the page that is already open. A reload would bring the real function back, so the
  // steps that follow stay on this page.
  await owner.evaluate(() => (navigator.clipboard.writeText = () => Promise.reject(new Error('Refused'))));
  await button(owner, 'Compartir enlace de registro de residentes').click();
  await button(owner, 'Generar enlace').click();
  await button(owner, 'Copiar enlace').click();
  await button(owner, '¡Enlace copiado!').waitFor();
  const link = await owner.getByRole('dialog').getByText(/^http/).innerText();
  // Compares the clipboard with the link on screen: the message of success alone wouldn't prove
  // that anything was copied.
  assert.equal(await owner.evaluate(() => navigator.clipboard.readText()), link);
});
