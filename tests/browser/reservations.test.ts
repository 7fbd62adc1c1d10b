/*
 * Takes reservations through approval, rejection and late cancellation, with the administration
 * and the neighbours on pages of their own. The records are fetched from the server's store and
 * held while the pages act, so the tests compare what people see with what was saved. Both tests
 * share one server, and a setting changed on a space stays changed for the rest of the run.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { reservationTable } from '../../server/domains/reservations';
import { spaceTable } from '../../server/domains/spaces';
import { startApp } from './app';
import { button } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * Gives the store's own record, not a row of the page. It has to be asked for while the status
 * still applies: once a request has been approved, looking for it as pending finds nothing.
 */
const ofUnit = (unit: string, status: string) => {
  const { store, units } = app.server;
  return store.table(reservationTable).find((each) => each.unitId === units[unit]._id && each.status === status)!;
};

test('the administration looks at a payment, approves one request and rejects another; both neighbours are told', async () => {
  const admin = await app.open({ as: 'admin', path: '/reservas/por-aprobar' });
  const neighbor = await app.open({ as: 'neighbor', path: '/reservas' });
  await button(neighbor, /^Salón de fiestas, Por aprobar/).waitFor();
  // Both are taken before anything is decided and kept, so their later status and reason can be
  // read from the same objects.
  const [wanted, unwanted] = [ofUnit('A-5B', 'PENDING'), ofUnit('A-5A', 'PENDING')];

  await admin.getByText('1 hora adicional').waitFor();
  await button(admin, 'Ver comprobante de pago').first().click();
  await admin.getByText('Andrés Peñalba · Torre A · Piso 5 · 5B').waitFor();
  await admin.goBack(); // closes the picture alone
  // Two requests are waiting for the same room, so the label must name who asked. The double press
  // must do no harm either.
  await button(admin, /^Aprobar: Salón de fiestas, Andrés Peñalba/).dblclick();
  await admin.getByText('Reserva aprobada').waitFor();
  assert.equal(wanted.status, 'ACTIVE');

  const owner = await app.open({ as: 'owner', path: '/alertas' });
  await owner.getByText('Reserva aprobada').click();
  await button(owner, /^Salón de fiestas, Activa/).waitFor();

  await button(admin, /^Rechazar: Salón de fiestas, Zuleika Córdoba/).click();
  await admin.getByLabel(/^Motivo del rechazo/).fill('El monto no coincide');
  // The buttons of the list begin with the same word, so the last match is taken, the one that
  // confirms the reason just entered.
  await button(admin, 'Rechazar').last().dblclick();
  // The list is empty only when both requests have been dealt with, the approved one included.
  await admin.getByText('No hay reservas por aprobar.').waitFor();
  assert.equal(unwanted.rejectionReason, 'El monto no coincide');

  // The neighbour's open list is up to date without a reload.
  await button(neighbor, /^Salón de fiestas, Rechazada/).click();
  await neighbor.getByText('El monto no coincide', { exact: true }).waitFor();
  await Promise.all([admin, owner, neighbor].map((page) => page.context().close()));
});

test('who cancels too late says why, and the administration reads it', async () => {
  const { store, people, units, clock } = app.server;
  const area = store.table(spaceTable).find(({ name }) => name === 'Sala de cine')!;
  // With a limit of 24 hours, the booking below, which starts in 2, is already too late to cancel
  // without giving a reason.
  Object.assign(area, { cancellationCutoffHours: 24 });
  const HOUR = 3_600_000;
  // Added straight to the store, as the interface has no part in what is checked here. The times
  // count from the server's clock: 2 × 3,600,000 ms ahead for the start and one hour more for the
  // end.
  const booking = store.table(reservationTable).add({
    spaceId: area._id,
    propertyId: area.propertyId,
    userId: people.resident._id,
    unitId: units['A-5B']._id,
    status: 'ACTIVE',
    startTime: clock.iso(2 * HOUR),
    endTime: clock.iso(3 * HOUR),
  });

  const resident = await app.open({ as: 'resident', path: '/reservas' });
  await button(resident, /^Cancelar: Sala de cine/).click();
  await resident.getByLabel('Motivo').fill('Se fue la luz');
  // The response gets lost after the server has done it.
  app.server.faults.set({ mode: 'lost', path: `/reservations/${booking._id}/cancel`, times: 1 });
  // Only one response is lost. The cancellation has then been done already, so trying again must
  // end in the usual success message and not in an error.
  await button(resident, 'Cancelar igual').dblclick();
  await resident.getByText('Reserva cancelada. Avisamos a la administración.').waitFor();
  await button(resident, /^Sala de cine, Cancelada/).waitFor();

  const admin = await app.open({ as: 'admin', path: '/reservas/calendario' });
  await admin.getByRole('tab', { name: 'Canceladas' }).click();
  await admin.getByRole('tab', { name: 'Lista' }).click();
  await admin.getByText('Se fue la luz').waitFor();
  await admin
    .getByText(/^Canceló: Camila Ríos \(quien reservó\)/)
    .last()
    .waitFor();
  await Promise.all([resident, admin].map((page) => page.context().close()));
});
