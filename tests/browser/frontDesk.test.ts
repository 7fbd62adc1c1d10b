/*
 * Follows a parcel and an incident through the front desk: a guard enters something in one browser
 * context, and a resident or the administration sees it in another. Answers are lost on purpose
 * where the pages write to the server, and the store is then read to show that just one record
 * came of it. In the first test the order matters, since the parcel's code and id, taken from the
 * store once it is registered, lead to the scan and the handover.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { picture } from '../../server/demo';
import { MINUTE } from '../../server/clock';
import { incidentTable } from '../../server/domains/incidentLog';
import { packageTable } from '../../server/domains/packages';
import { startApp } from './app';
import { button, chooseFiles } from './page';
import { scan } from './camera';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * Gives all parcels from this sender, so that a duplicate shows; the name must match exactly,
 * without the spaces typed around it in the form.
 */
const parcelsOf = (senderName: string) =>
  app.server.store.table(packageTable).where((each) => each.senderName === senderName);

test('a parcel comes in, its addressee is told and shows the code, and the guard hands it over', async () => {
  const { server } = app;
  const resident = await app.open({ as: 'resident', path: '/mis-paquetes' });
  await resident.getByText('Librería Central').waitFor();
  const guard = await app.open({ as: 'guard', path: '/paquetes' });

  await button(guard, 'Registrar paquete').click();
  await button(guard, /^Unidad de destino/).click();
  // Letters and digits run together are enough: `a5b` has to find 5B on floor 5 of tower A.
  await guard.getByRole('searchbox', { name: 'Buscar unidad' }).fill('a5b');
  await guard.getByRole('radio', { name: 'Torre A · Piso 5 · 5B' }).click();
  await guard.getByRole('checkbox', { name: /Camila Ríos/ }).click();
  await guard.getByLabel(/^Remitente/).fill('  Zapatería Colón ');
  const photo = picture(40, 30, () => [180, 140, 90]);
  await chooseFiles(button(guard, 'Tomar foto'), { name: 'caja.png', mimeType: 'image/png', buffer: photo });
  await button(guard, 'Quitar foto').waitFor();
  await guard.getByLabel(/^Descripción/).press('Enter'); // past the photo
  // Goes to whichever field has the focus now; the tracking number checked below shows that it was
  // the right one.
  await guard.keyboard.type('1Z 999');
  // The server has it, but its answer never arrives; the guard presses twice as well.
  server.faults.set({ mode: 'lost', path: '/packages', times: 1 });
  await button(guard, 'Registrar paquete').dblclick();
  await guard.getByText('Paquete registrado. Avisamos a la unidad.').waitFor();
  await guard.getByRole('heading', { name: 'Zapatería Colón' }).waitFor();
  await button(guard, 'Ampliar la foto del paquete').waitFor();
  assert.equal(await guard.getByLabel('Código QR del paquete').count(), 0); // who shows it gets the parcel
  const [parcel, ...more] = parcelsOf('Zapatería Colón');
  // A second parcel would end up in `more` and make this list longer than one.
  assert.deepEqual([parcel.trackingNumber, ...more], ['1Z 999']);

  await button(resident, /^Zapatería Colón/).click(); // came by itself
  await resident.getByLabel('Código QR del paquete').last().waitFor();

  await guard.goto(`${server.url}/escanear`);
  // The code is read from the store, as the guard's own page doesn't show it.
  await scan(guard, parcel.qrToken);
  await guard.getByRole('radio', { name: 'Camila Ríos. Destinatario', checked: true }).waitFor();
  await guard.getByRole('radio', { name: 'Otra persona' }).click();
  // The first press has no name to go with and must stop at the field; nothing is handed over yet.
  await button(guard, 'Entregar paquete').click();
  await guard.getByText('Escribe el nombre de quien retira').waitFor();
  await guard.getByLabel(/^Nombre de quien retira/).fill('Delia Ortega');
  server.faults.set({ mode: 'lost', path: `/packages/${parcel._id}/deliver`, times: 1 });
  await button(guard, 'Entregar paquete').click();
  const question = guard.getByRole('alertdialog', { name: '¿Entregar el paquete?' });
  await question.getByText('Quedará registrado que lo retiró Delia Ortega.').waitFor();
  await question.getByText('Entregar', { exact: true }).click();
  await guard.getByText('Delia Ortega (otra persona)').waitFor();

  await resident.getByText('Delia Ortega (otra persona)').waitFor(); // and her code is gone
  assert.equal(await resident.getByLabel('Código QR del paquete').count(), 0);
  const { notifications } = await server.as('resident').get('/notifications');
  // Newest first, with one notice per step although the answers to both were lost.
  assert.deepEqual(
    notifications.slice(0, 2).map(({ message }: { message: string }) => message),
    ['Lo retiró Delia Ortega en recepción.', 'De Zapatería Colón. Te espera en recepción.'],
  );
  await Promise.all([resident.context().close(), guard.context().close()]);
});

test('an incident is written at the gate once, whatever becomes of the answer, and the administration finds it', async () => {
  const { server } = app;
  const guard = await app.open({ as: 'guard', path: '/bitacora' });
  // A phone whose clock is fast must not fill in a time in the future.
  await guard.clock.setSystemTime(server.clock.now() + 10 * MINUTE);
  await button(guard, 'Registrar incidente').click();
  await button(guard, 'Registrar').click();
  await guard.getByText('Selecciona una categoría').waitFor();
  await guard.getByRole('radio', { name: 'Equipo' }).click();
  await guard.getByLabel(/^Descripción/).fill('La cámara del portón no da imagen.');
  await button(guard, /^Unidades afectadas/).click();
  await guard.getByRole('searchbox', { name: 'Buscar unidad' }).fill('b1a');
  await guard.getByRole('checkbox', { name: 'Torre B · Piso 1 · 1A' }).click();
  await button(guard, /^Listo/).click();

  const isOurs = ({ description }: { description: string }) => description.startsWith('La cámara del portón');
  // Without `times` it goes on for repeated requests as well, until it is set to `none`.
  server.faults.set({ mode: 'lost', path: '/incident-logs' }); // the check afterwards is lost, too
  await button(guard, 'Registrar').click();
  await button(guard, 'Entendido').click();
  server.faults.set({ mode: 'none' });
  // The form is still filled in, so the same incident is sent again, though the server has it
  // already; the count below must stay at 1.
  await button(guard, 'Registrar').click();
  await guard.getByText('Incidente registrado').waitFor();
  await guard.getByText('La cámara del portón no da imagen.').waitFor();
  assert.equal(server.store.table(incidentTable).where(isOurs).length, 1);

  const admin = await app.open({ as: 'admin', path: '/incidentes' });
  await admin.getByRole('tab', { name: 'Equipo' }).click();
  await button(admin, /^Equipo, .*La cámara del portón/).click();
  await admin.getByText(/Unidades afectadas: B\s1-.?1A/).waitFor(); // `.?`: a word joiner
  await admin.getByText('Registró: Efraín Batista').waitFor();
  // `count` doesn't wait, so this comes after texts that prove the page has loaded.
  assert.equal(await button(admin, 'Registrar incidente').count(), 0);
  await Promise.all([guard.context().close(), admin.context().close()]);
});
