/*
 * Follows money matters and papers between the administration and the residents, with two roles
 * signed in side by side in their own browser contexts. What one page saves is looked for on the
 * other, and the store is read directly where the screen cannot prove that something was saved
 * once or left out. The tests share one app and its data, and the contexts they open are closed at
 * their end. The first test depends most on order: fee, unit area, payment proof and decision
 * build on one another.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { document, picture } from '../../server/demo';
import { certificationTable } from '../../server/domains/certifications';
import { proofTable } from '../../server/domains/comprobantes';
import { startApp } from './app';
import { button, chooseFiles } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

test('the administration sets what is paid and where; an owner pays, sends proofs once, and sees what became of them', async () => {
  const { server } = app;
  const proofs = server.store.table(proofTable);
  // Empties the table of the proofs that the demo data may bring, so that the counts and positions
  // below speak only of what this test sends.
  proofs.all().forEach(proofs.remove);
  const owner = await app.open({ as: 'owner', path: '/pagos', permissions: ['clipboard-read', 'clipboard-write'] });
  const admin = await app.open({ as: 'admin', path: '/cuotas/configuracion' });

  await admin.getByRole('radio', { name: /^Por m²/ }).click();
  await admin.getByLabel(/^Precio por m²/).fill('2,5');
  // A day outside 1 to 31 must be refused with a message. The other fields are left as typed, so
  // correcting the day to 20 is enough for the second save to go through.
  await admin.getByLabel('Día de vencimiento').fill('45');
  await admin.getByLabel('Número de cuenta').fill('03-77-1200');
  await admin.getByRole('checkbox', { name: 'Día 15' }).click();
  await button(admin, 'Guardar').click();
  await admin.getByText('El día debe estar entre 1 y 31.').waitFor();
  await admin.getByLabel('Día de vencimiento').fill('20');
  await button(admin, 'Guardar').click();
  await admin.getByText('Configuración de cobro guardada').waitFor();
  // The checkbox for day 15 was pressed once above, and that press switched it off: the saved
  // reminder days hold 1 and no longer 15.
  assert.deepEqual(server.building.accountStatement, { reminderDays: [1] });
  await button(admin, 'Cargar los m² de cada unidad').click();
  await admin.getByRole('searchbox', { name: 'Buscar unidad' }).fill('a5b');
  // Decimal commas are accepted in both places: 2,5 per m² times 100,4 m² makes the 251.00 that
  // the owner sees after reloading.
  await admin.getByLabel('Área en m² de A 5-5B').fill('100,4');
  await button(admin, 'Guardar 1 cambio').click();
  await admin.getByText('Se guardó 1 unidad').waitFor();

  await owner.reload();
  await owner.getByText(/251\.00/).waitFor();
  await owner.getByText(/^Vence el 20 de /).waitFor();
  await button(owner, 'Copiar cuenta').click();
  await owner.getByText('Copiado: Cuenta').click(); // closes the toast, which lies over the buttons
  // Reading the clipboard back works because the owner's page was opened with both clipboard
  // permissions. The number is the one the administration typed above.
  assert.equal(await owner.evaluate(() => navigator.clipboard.readText()), '03-77-1200');

  const photo = picture(40, 30, () => [180, 140, 90]);
  await chooseFiles(button(owner, 'Imagen'), { name: 'pago.png', mimeType: 'image/png', buffer: photo });
  await owner.getByLabel('Vista previa del comprobante').waitFor();
  // The server has saved it, but the response gets lost, as does that of the check whether it arrived.
  server.faults.set({ mode: 'lost', path: '/comprobantes' });
  // Pressed twice while responses get lost, then once more after the fault is lifted. The single
  // row counted below shows that sending the same photo again does not store a second proof.
  await button(owner, 'Enviar').dblclick();
  await button(owner, 'Entendido').click();
  server.faults.set({ mode: 'none' });
  await button(owner, 'Enviar').click();
  await owner.getByText('Comprobante enviado. La administración lo revisará.').waitFor();
  assert.equal(proofs.all().length, 1);
  await chooseFiles(button(owner, 'PDF'), { name: 'ACH.pdf', mimeType: 'application/pdf', buffer: document('ACH') });
  await owner.getByText('ACH.pdf').waitFor();
  await button(owner, 'Enviar').click();
  // The second delete button, at index 1, appears once the PDF has joined the photo in the list,
  // and it shows that both proofs can still be withdrawn at this stage.
  await owner
    .getByRole('button', { name: /^Eliminar el comprobante de/ })
    .nth(1)
    .waitFor();

  await admin.goto(`${server.url}/pagos-recibidos`);
  // A locator searches anew at each use. It matches by the status in the label, so a proof that
  // has been dealt with drops out of it.
  const received = button(admin, /^Comprobante de Andrés Peñalba, A 5-5B, Enviado/);
  await received.first().click();
  await button(admin, 'Abrir PDF').waitFor(); // the latest comes first
  await button(admin, 'Marcar para revisar').click();
  await admin.getByText('Marcado para revisar · A 5-5B').waitFor();
  // No `first()` is needed now: the PDF was marked for review, which leaves the photo as the
  // single proof still labelled as sent. Two matches would make this click fail.
  await received.click();
  await button(admin, 'Confirmar pago').click();
  await admin.getByText('Pago confirmado · A 5-5B').waitFor();

  await owner.getByText(/^Confirmado el /).waitFor(); // without a reload
  await owner.getByText('En revisión', { exact: true }).waitFor();
  // With one proof confirmed and the other under review, neither may be deleted by the owner any
  // more. The two waits above come first, as counting does not wait for the page to catch up.
  assert.equal(await owner.getByRole('button', { name: /^Eliminar el comprobante de/ }).count(), 0);
  await Promise.all([owner.context().close(), admin.context().close()]);
});

test('a period can be moved on whichever of its two days is typed first', async () => {
  const admin = await app.open({ as: 'admin', path: '/pagos-recibidos' });
  // Focuses the field and types through the keyboard, digit by digit, as month, day and year:
  // 02102027 is 10 February 2027. Enter then hands the date over.
  const type = async (label: RegExp, day: string) => {
    await admin.getByLabel(label).focus();
    await admin.keyboard.type(day);
    await admin.keyboard.press('Enter');
  };
  // This start lies beyond the current end, 13 January, so it is turned down at first. Once the
  // end moves to 28 February, the start typed before must take effect without being typed again.
  await type(/^Desde/, '02102027');
  await admin.getByText('Elige una fecha hasta el 13 ene 2027').waitFor();
  await type(/^Hasta/, '02282027');
  await admin.getByLabel('Desde: mié 10 feb').waitFor();
  await admin.context().close();
});

test('a certification is renewed with its paper, which an owner can read', async () => {
  const { server } = app;
  const admin = await app.open({ as: 'admin', path: '/certificaciones' });
  await button(admin, /^Sistema contra incendios, Vencido/).click();
  // Either text may come, depending on whether a paper is already attached. Waiting for one of
  // them makes sure that the page knows the state before a file is chosen.
  await admin
    .getByText('Ver archivo adjunto')
    .or(admin.getByText(/^Todavía no hay un certificado/))
    .waitFor();
  await chooseFiles(button(admin, 'PDF'), {
    name: 'bomberos.pdf',
    mimeType: 'application/pdf',
    buffer: document('Conforme'),
  });
  await admin.getByText('Certificado adjuntado').waitFor();
  // Switches the date off before saving. The label must then say that there is no date and no
  // expiry while the paper is still attached, and the store must hold `null` instead of the old
  // date.
  await admin.getByRole('switch', { name: 'Cargar fecha de última certificación' }).click();
  await button(admin, 'Guardar').click();
  await button(admin, /^Sistema contra incendios, Sin fecha, Vence: —, tiene certificado adjunto/).waitFor();
  const record = server.store.table(certificationTable).find(({ name }) => name === 'Sistema contra incendios');
  assert.equal(record?.lastCertifiedAt, null);

  const director = await app.open({ as: 'director', path: '/certificaciones' });
  await button(director, /^Sistema contra incendios/).click();
  // Listens before the press so that the new window is not missed. Its arrival is the proof that a
  // director, too, can open the paper.
  const opened = director.waitForEvent('popup');
  await button(director, 'Ver archivo adjunto').click();
  await (await opened).close();
  await Promise.all([admin.context().close(), director.context().close()]);
});
