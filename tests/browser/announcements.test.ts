/*
 * Follows one announcement through its whole life on two phones that stay open side by side, the
 * administration's and an owner's. The administration writes, sends, reminds and corrects; the
 * owner's phone shows what arrives, and the store confirms who was addressed. Each step builds on
 * the one before, so none can be moved or left out alone.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { picture } from '../../server/demo';
import { broadcastTable } from '../../server/domains/broadcasts';
import { startApp } from './app';
import { button, chooseFiles } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

test('the administration announces a class to the owners, sees who has read it, reminds the others and corrects it', async () => {
  const { server } = app;
  const [admin, owner] = await Promise.all([
    app.open({ as: 'admin', path: '/comunicados/nuevo' }),
    app.open({ as: 'owner' }),
  ]);
  await admin.getByPlaceholder('Título del comunicado').fill('La clase de yoga cambia de sala');
  await admin.getByPlaceholder('Escribe el mensaje...').fill('La sala de siempre está en obras.');
  await button(admin, /^Destinatarios/).click();
  await admin.getByRole('radio', { name: 'Solo propietarios' }).click();
  await admin.getByRole('tab', { name: 'Urgente' }).click();
  const photo = picture(160, 90, (x) => [x * 255, 90, 120]);
  await chooseFiles(button(admin, 'Subir foto'), { name: 'sala.png', mimeType: 'image/png', buffer: photo });
  // The button changes its name once the photo has been taken in; sending before that could leave
  // the photo out.
  await button(admin, 'Mi foto · cambiar').waitFor();
  await admin.getByRole('textbox', { name: 'Dónde' }).fill('Salón de fiestas');
  await admin.getByRole('textbox', { name: 'Contacto' }).fill('Garita 6000-0000');
  await button(admin, /^Enlazar a/).click();
  await admin.getByRole('radio', { name: /^Clase o evento: Yoga para todos/ }).click();
  // Only opens the confirmation, which names the recipients. Two presses must still end in one
  // announcement, as the count below checks.
  await button(admin, 'Enviar comunicado').dblclick();
  await admin.getByText('Se enviará como urgente a: Solo propietarios.').waitFor();
  await button(admin, 'Enviar').last().click();
  await admin.getByText('Comunicado enviado').waitFor();
  const sent = server.store.table(broadcastTable).where(({ title }) => title === 'La clase de yoga cambia de sala');
  assert.equal(sent.length, 1);
  // The recipients are fixed in the announcement itself: an owner is among them, a resident who is
  // no owner isn't.
  const readers = sent[0].recipients.map(({ userId }) => userId);
  assert.ok(readers.includes(server.people.owner._id));
  assert.ok(!readers.includes(server.people.resident._id));

  // The badge of the owner's tab appears without a reload.
  await owner.getByRole('tab', { name: /^Comunicados, 3 / }).click();
  // A locator, not an element: it is looked up anew at each use, so it still works after going
  // back and after the title's card has been drawn again.
  const card = button(owner, /La clase de yoga cambia de sala/);
  await card.getByText('Sin leer').waitFor();
  // Being in the page is enough here; the image needn't be visible.
  await card.locator('img').waitFor({ state: 'attached' });
  await card.click();
  await owner.getByText('Salón de fiestas').waitFor();
  await button(owner, /^Ver la clase o evento/).click();
  await owner.waitForURL(/\/eventos\//);
  await owner.getByRole('heading', { name: 'Yoga para todos' }).waitFor();
  // Once from the event to the announcement, once more to the list, where the card must have lost
  // its mark.
  await owner.goBack();
  await owner.goBack();
  await card.getByText('Sin leer').waitFor({ state: 'detached' });

  await admin.goto(`${server.url}/comunicados/${sent[0]._id}`);
  await button(admin, 'Ver quién leyó el comunicado').click();
  await admin.getByRole('tab', { name: 'Leyeron (1)', exact: true }).click();
  await admin.getByText('Andrés Peñalba').waitFor();
  await button(admin, /^Recordar a quienes no leyeron/).dblclick();
  await button(admin, 'Enviar recordatorio').click();
  // Everybody but the one reader: with 5 recipients it would say 4.
  await admin.getByText(`Recordatorio enviado a ${sent[0].recipients.length - 1} persona(s)`).waitFor();

  await admin.goBack();
  await button(admin, 'Editar comunicado').click();
  await admin.getByRole('textbox', { name: 'Dónde' }).fill('Terraza BBQ');
  await admin.getByRole('textbox', { name: 'Contacto' }).fill('');
  await button(admin, 'Guardar cambios').dblclick();
  await admin.getByText(/^Editado el /).waitFor();
  await admin.getByText('Terraza BBQ').waitFor();
  await card.click();
  await owner.getByText('Terraza BBQ').waitFor();
  // `count()` doesn't wait. It means something only because the new place has already appeared,
  // which shows that the corrected text has arrived.
  assert.equal(await owner.getByText('Garita 6000-0000').count(), 0);

  await button(admin, 'Editar comunicado').click();
  await admin.getByRole('textbox', { name: 'Dónde' }).fill(''); // the last of them
  await button(admin, 'Guardar cambios').click();
  await admin.getByText('Terraza BBQ').waitFor({ state: 'detached' });
  await owner.reload();
  // Waiting for the body first makes sure that the reloaded page is filled before the absence of
  // the place is checked.
  await owner.getByRole('main').getByText('La sala de siempre está en obras.').waitFor();
  assert.equal(await owner.getByText('Terraza BBQ').count(), 0);
  await Promise.all([admin.context().close(), owner.context().close()]);
});
