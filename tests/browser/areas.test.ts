/*
 * Plays through the shared areas of a building: setting one up, suspending one or all, and the
 * calendar that shows their bookings. The tests share one server, so the area made in the first is
 * still there when the second suspends and reopens all. Actions go through the page, apart from
 * one booking that is sent straight to the API, and the results are read from the store or from
 * the phones of the others concerned. Each test closes its own phones at the end.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { reservationTable } from '../../server/domains/reservations';
import { spaceTable } from '../../server/domains/spaces';
import { startApp } from './app';
import { answer, button, chooseFiles } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * Serves both as the photo of the area and as the proof of payment.
 */
const PNG = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

test('the administration sets up an area, equips it and suspends it, and whoever had booked is told', async () => {
  const { server } = app;
  const { clock } = server;
  const admin = await app.open({ as: 'admin', path: '/areas' });
  await button(admin, 'Agregar área').click();
  await admin.getByLabel(/^Nombre del área/).fill('Azotea norte');
  // Closes Mondays, which the choice of a day for the booking has to respect further down.
  await admin.getByRole('switch', { name: 'Lunes abierto' }).click();
  await button(admin, 'Agregar opción de renta').click();
  await admin.getByLabel('Nombre', { exact: true }).fill('Medio día');
  await admin.getByLabel('Personas máx.').fill('20');
  // 1.5 hours are 90 minutes, no multiple of the 60-minute turn, so the area is refused. The 4
  // hours entered next are 240 minutes, or four turns, and are stored as `durationMinutes: 240`.
  await admin.getByLabel('Horas', { exact: true }).fill('1.5');
  await admin.getByLabel('Renta ($)').fill('80');
  await admin.getByLabel('Depósito ($)').fill('50');
  await admin.getByLabel('Horas adicionales ($)').fill('15');
  await button(admin, 'Crear área').click();
  await admin
    .getByRole('alert')
    .getByText(/las horas tienen que ser un múltiplo del turno del área \(60 min\)/)
    .waitFor();
  await admin.getByLabel('Horas', { exact: true }).fill('4');
  await button(admin, 'Crear área').dblclick();
  await admin.getByText('Área creada').waitFor();

  const made = server.store.table(spaceTable).where(({ name }) => name === 'Azotea norte');
  assert.equal(made.length, 1);
  const [space] = made;
  assert.equal(space.schedule?.monday?.isOpen, false);
  // The id is made by the server and can't be compared, but the booking below needs it.
  // Description, `fullDay`, `maxExtraHours` and `isActive` were never entered in the form: the
  // comparison pins down their defaults.
  const { _id, ...rental } = space.rentalOptions![0];
  assert.deepEqual(rental, {
    name: 'Medio día',
    description: '',
    maxPeople: 20,
    fullDay: false,
    durationMinutes: 240,
    price: 80,
    deposit: 50,
    extraHoursPrice: 15,
    maxExtraHours: 2,
    isActive: true,
  });

  // Photo and manual are stored at once; leaving without other changes asks nothing.
  await button(admin, 'Editar Azotea norte').click();
  await button(admin, /^Foto y reglas de uso/).click();
  await chooseFiles(button(admin, 'Agregar foto'), { name: 'azotea.png', mimeType: 'image/png', buffer: PNG });
  await admin.getByText('Foto actualizada').waitFor();
  const manual = { name: 'Parrilla.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };
  await chooseFiles(button(admin, 'Subir archivo'), manual);
  await button(admin, 'Eliminar «Parrilla.pdf»').waitFor();
  await button(admin, 'Cancelar').click();
  await button(admin, 'Editar Azotea norte').waitFor();
  // `space` was taken from the store before the uploads. The check relies on the store changing
  // that same object, so that "Cancelar" can be seen to have kept both files.
  assert.ok(space.imageUrl && space.manuals?.length === 1);

  // Picks tomorrow, or the day after if tomorrow is a Monday (`getUTCDay()` is 1). Two days in a
  // row can't both be Mondays, so one is always found. From the Wednesday on which the clock
  // starts, `day` is 1, a Thursday. Noon in UTC keeps the weekday of the date as written.
  const day = [1, 2].find((ahead) => new Date(`${clock.day(ahead)}T12:00:00Z`).getUTCDay() !== 1)!;
  const proof = new FormData();
  // Twelve people stay within the 20 that the rental option allows.
  const booking = { spaceId: space._id, startTime: clock.at(day, '10:00'), rentalOptionId: _id!, people: '12' };
  Object.entries(booking).forEach(([name, value]) => proof.append(name, value));
  proof.append('file', new Blob([PNG], { type: 'image/png' }), 'pago.png');
  const { reservation } = await server.as('resident').post('/reservations', proof);

  await button(admin, 'Editar Azotea norte').click();
  await admin.getByLabel('Descripción', { exact: true }).first().fill('Con vista al mar');
  await button(admin, /^Suspensión temporal/).click();
  await admin.getByRole('switch', { name: 'Suspender reservas en un período' }).click();
  // Refused, as the period has no dates yet.
  await button(admin, 'Guardar cambios').click();
  await admin.getByText('Indica inicio y fin; el fin no puede ser anterior al inicio.').waitFor();
  // From tomorrow until today: the end lies before the start.
  await admin.getByLabel(/^Desde,/).fill(clock.day(1));
  await admin.getByLabel(/^Hasta,/).fill(clock.day());
  await button(admin, /^Suspensión temporal/).click(); // can't be collapsed while a date in it is wrong
  // Gives a wrong collapse the time to happen; the next line would then no longer find the field.
  await admin.waitForTimeout(300);
  // The period now runs over both days from which `day` was chosen, so the booking falls into it
  // either way.
  await admin.getByLabel(/^Hasta,/).fill(clock.day(2));
  await admin.getByLabel(/^Motivo/).fill('Pintura');
  await button(admin, 'Guardar cambios').click();
  // The one reservation is the resident's from above, the only one made for this new area.
  await admin.getByText('Se cancelaron 1 reservas del período y se avisó a sus dueños.').waitFor();
  await button(admin, /^(OK|Aceptar|Entendido)$/).click();
  await admin.getByText(/^Suspendida hasta/).waitFor();
  assert.equal(server.store.table(reservationTable).get(reservation._id)?.status, 'CANCELLED');

  const resident = await app.open({ as: 'resident', path: '/alertas' });
  await resident.getByText(/Azotea norte.*Pintura/).waitFor();
  await Promise.all([admin.context().close(), resident.context().close()]);
});

test('all active areas are suspended at once, and open again', async () => {
  const { clock, store, building } = app.server;
  const page = await app.open({ as: 'admin', path: '/areas' });
  await button(page, 'Suspender todas las áreas').click();
  // Looked up anew at each use, so it also serves when the dialog is opened a second time.
  const dialog = page.getByRole('dialog', { name: 'Suspender reservas de todas las áreas' });
  await dialog.getByRole('button', { name: 'Suspender' }).click();
  await dialog.getByText('Elige la fecha de fin.').waitFor();
  await dialog.getByLabel(/^Hasta,/).fill(clock.day(3));
  await dialog.getByRole('button', { name: 'Suspender' }).click();
  await answer(page, 'Suspender');
  // At least one reservation has to be cancelled, so the demo building must have some within these
  // days.
  await page.getByText(/^Suspensión aplicada a \d+ áreas. Reservas canceladas: [1-9]/).waitFor();
  const spaces = store.table(spaceTable).of(building._id);
  for (const { isActive, closings } of spaces) {
    // The newest closing ends on the chosen day. For an inactive area the expected value is
    // `undefined`: it must have no closing at all.
    assert.equal(closings?.at(-1)?.endDate, isActive ? clock.day(3) : undefined);
  }

  await button(page, 'Levantar suspensión de todas').click();
  await answer(page, 'Levantar suspensión');
  await page.getByText(/^Suspensión levantada en/).waitFor();
  // `spaces` was read before the suspension was lifted and is checked again here and below, so it
  // has to hold the store's own objects. Closings set for a single area are gone as well.
  assert.ok(spaces.every(({ closings }) => !closings?.length));

  // The answer gets lost: the second one can't tell how many reservations were cancelled.
  app.server.faults.set({ mode: 'lost', path: '/spaces/suspend-all', times: 1 });
  await button(page, 'Suspender todas las áreas').click();
  // No end is entered this time: the dialog still has the one from before.
  await dialog.getByRole('button', { name: 'Suspender' }).click();
  await answer(page, 'Suspender');
  // The general message takes the place of the one with the numbers, which the repeated request
  // can no longer give.
  await page.getByText('Área actualizada').waitFor();
  assert.ok(spaces.every(({ isActive, closings }) => !isActive || closings?.length));
  await page.context().close();
});

test('one calendar for all: the administration writes it, a guard sees who has booked, a resident only what is taken', async () => {
  const admin = await app.open({ as: 'admin', path: '/calendario' });
  await button(admin, 'Agregar entrada al calendario').click();
  await button(admin, 'Agregar al calendario').click();
  await admin.getByText('Escribe un título.').waitFor();
  // The slip in the title is intended and gets corrected below.
  await admin.getByLabel(/^Título/).fill('Corte de aguaa');
  await admin.getByRole('tab', { name: 'Mantenimiento' }).click();
  await admin.getByRole('switch', { name: /^Usar los recordatorios/ }).click();
  await admin.getByRole('checkbox', { name: '48h antes' }).click();
  await button(admin, 'Agregar al calendario').dblclick();
  // Without an end to the pattern it fits "Corte de aguaa" as well as "Corte de agua", so the same
  // locator finds the entry before and after the correction.
  const entry = button(admin, /^Mantenimiento, Corte de agua/);
  await entry.click();
  await button(admin, 'Editar').click();
  await admin.getByLabel(/^Título/).fill('Corte de agua');
  await button(admin, 'Guardar cambios').click();
  await admin.getByText('Cambios guardados').waitFor();
  // Neither the double press nor the correction may leave a second entry.
  assert.equal(await entry.count(), 1);

  const resident = await app.open({ as: 'resident', path: '/calendario' });
  const guard = await app.open({ as: 'guard', path: '/calendario' });
  for (const page of [resident, guard]) {
    await button(page, 'Mantenimiento, Corte de agua').click();
    const dialog = page.getByRole('dialog', { name: 'Mantenimiento' });
    await dialog.getByText(/^Hoy/).waitFor(); // a corrected title left the day alone
    // The open dialog has been waited for, so a missing button means that it isn't offered and not
    // that it is yet to come.
    assert.equal(await button(page, 'Editar').count(), 0);
    await dialog.getByRole('button', { name: 'Cerrar' }).click();
    assert.equal(await button(page, 'Agregar entrada al calendario').count(), 0);
  }
  const taken = 'Reserva, Sala de yoga, 07:00';
  await button(guard, taken)
    .getByText(/Yadira Núñez/)
    .waitFor();
  // The booking must be on the resident's screen before the name is counted; on an empty calendar
  // the count would be 0 in any case.
  await button(resident, taken).waitFor();
  assert.equal(await resident.getByText(/Yadira Núñez/).count(), 0);

  await entry.click();
  await button(admin, 'Editar').click();
  await button(admin, 'Eliminar').click();
  await answer(admin, 'Eliminar');
  await admin.getByText('Entrada eliminada').waitFor();
  await entry.waitFor({ state: 'detached' });
  await Promise.all([admin, guard, resident].map((page) => page.context().close()));
});
