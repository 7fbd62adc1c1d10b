/*
 * Drives the booking screens against a local server with demo people. A test seeds the reservation
 * table, opens a screen as one person and works it through the texts and roles on show, then
 * checks the screen or the stored rows. `server.faults` makes chosen paths fail or holds back
 * their answers, which is how failed loads and late answers are staged. Bookings are placed in
 * hours from the server's own clock.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../../server/app';
import type { DemoPerson } from '../../../../server/demo';
import { reservationTable, type StoredReservation } from '../../../../server/domains/reservations';
import { spaceTable } from '../../../../server/domains/spaces';
import { begin, dialogs, gone, openScreen, press, sayYes } from '../../../../tests/openScreen';
import { unitsAPI } from '@/api/units';
import { navigationRef } from '@/navigation/ref';

// `void` drops what `sayYes` gives back, as a Jest hook should return nothing or a promise.
beforeEach(() => void sayYes());

const HOUR = 3_600_000;
/**
 * The `!` relies on the demo data having an area of this name. Two tests change its capacity or
 * its deadline through `Object.assign` before the screen opens.
 */
const areaOf = ({ store }: LocalServer) => store.table(spaceTable).find(({ name }) => name === 'Cancha de tenis')!;
const book = (
  server: LocalServer,
  hoursAhead: number,
  more: Partial<StoredReservation> = {},
  person: DemoPerson = 'resident',
) => {
  // Writes straight into the store, past the checks that a request would meet. The booking lasts
  // one hour, and a negative `hoursAhead` puts it in the past: -24 gives yesterday's, over for 23
  // hours. The unit stays A-5B whoever the person is, unless `more` names another.
  const { _id, propertyId } = areaOf(server);
  return server.store.table(reservationTable).add({
    spaceId: _id,
    propertyId,
    userId: server.people[person]._id,
    unitId: server.units['A-5B']._id,
    status: 'ACTIVE',
    exclusive: true,
    startTime: server.clock.iso(hoursAhead * HOUR),
    endTime: server.clock.iso((hoursAhead + 1) * HOUR),
    ...more,
  });
};
/**
 * Leaves only what the test books itself; otherwise exact counts such as "5 de 12" couldn't be
 * expected.
 */
const clear = ({ store }: LocalServer) => {
  const bookings = store.table(reservationTable);
  bookings.all().forEach(bookings.remove);
};
/**
 * The name of a card's button begins with the area and the status, so a pattern can pick a booking
 * by its state.
 */
const openDetail = (name: RegExp) => fireEvent.press(screen.getByRole('button', { name }));

test('finished bookings come five at a time, also when the classes can’t be had', async () => {
  await openScreen('Reservations', {
    as: 'resident',
    before: (server) => {
      clear(server);
      // One finished booking for each of the last 12 days, and below them a single open one for
      // tomorrow.
      for (let at = 1; at <= 12; at++) book(server, -24 * at);
      book(server, 24);
      // Only the request for the classes is meant to fail; the person's own bookings must be
      // listed all the same.
      server.faults.set({ mode: 'error', path: '/events' });
    },
  });
  await screen.findByText('Se muestran las últimas 5 de 12 reservas terminadas.');
  expect(screen.getAllByText('Terminada')).toHaveLength(5);
  await fireEvent.press(screen.getByRole('tab', { name: 'Abiertas' }));
  expect(screen.queryByText(/^Se muestran/)).toBeNull();
  await fireEvent.press(screen.getByRole('tab', { name: 'Terminadas' }));
  // Two presses raise the count from 5 to 10 and then to 15, past the 12 there are, so all of them
  // show and the button goes.
  await press('Ver más');
  await press('Ver más');
  expect(screen.getAllByText('Terminada')).toHaveLength(12);
  expect(screen.queryByText('Ver más')).toBeNull();
});

// One hour ahead is well within the area's 24 hours, so what differs is who cancels. The booking
// carries the resident's `userId` in every row; in the last one it counts as the board member's
// own through the unit alone.
test.each([
  ['resident', 'A-5B', /^Estás cancelando fuera del plazo/],
  ['admin', 'A-5B', 'Reserva cancelada'],
  ['board', 'A-5B', 'Reserva cancelada'],
  ['board', 'B-5A', /^Estás cancelando fuera del plazo/], // of the own household
] as const)('shortly before it begins, %s cancels a booking of %s', async (as, unit, text) => {
  const server = await openScreen('Calendar', {
    as,
    before: (started) => {
      clear(started);
      Object.assign(areaOf(started), { cancellationCutoffHours: 24 });
    },
  });
  const { _id: reservationId } = book(server, 1, { unitId: server.units[unit]._id });
  // The page gets the id alone here, whereas the list hands over the whole entry.
  await act(() => navigationRef.navigate('ReservationDetail', { reservationId }));
  await fireEvent.press(await screen.findByRole('button', { name: 'Cancelar reserva' }));
  await screen.findByText(text);
});

test('the own class stands there once, and opens its booking once it was called off', async () => {
  const event = { description: 'Clínica', shareCode: 'x', registrants: [] };
  await openScreen('Reservations', {
    as: 'resident',
    before: (server) => {
      clear(server);
      // Both classes are the resident's own, so they must appear as bookings and not a second time
      // as classes joined, which would read "Clase inscrita".
      book(server, 24, { isOpenEvent: true, exclusive: false, event });
      book(server, 48, { isOpenEvent: true, exclusive: false, event, status: 'REJECTED', rejectionReason: 'Ruido' });
    },
  });
  expect(await screen.findAllByText('Clase o evento: Clínica')).toHaveLength(2);
  expect(screen.queryByText(/^Clase inscrita/)).toBeNull();
  // A rejected class has to lead to the booking's page, where the reason for the rejection can be
  // read.
  await openDetail(/^Cancha de tenis, Rechazada/);
  await screen.findByText('Ruido');
});

test('a booking that a browser’s “forward” brings back is shown only as it is by then', async () => {
  const server = await openScreen('Reservations', {
    as: 'resident',
    before: (server) => {
      clear(server);
      book(server, 24);
    },
  });
  await screen.findByText('Activa');
  await openDetail(/^Cancha de tenis, Activa/);
  await screen.findByRole('button', { name: 'Cancelar reserva' });
  // Taken while the detail page is open, so this state still carries the booking that the list
  // handed over. Putting it back stands for the browser's "forward"; as the fresh read fails, the
  // page must show the error and not the old copy with its cancel button.
  const before = navigationRef.getRootState();
  await act(() => navigationRef.goBack());
  server.faults.set({ mode: 'error', path: '/reservations/' }); // it may have been cancelled
  await act(() => navigationRef.resetRoot(before));
  await screen.findByText('No pudimos cargar la información');
  expect(screen.queryByRole('button', { name: 'Cancelar reserva' })).toBeNull();
});

test('what the server refuses is told where it was typed, and nothing typed is lost', async () => {
  const server = await openScreen('Reservations', {
    as: 'resident',
    before: (server) => {
      clear(server);
      // Of 8 places the neighbour holds 5 and the resident 2, which makes 7. The resident can
      // therefore have 8 - 5 = 3 at most: 4 is refused, and 3 fills the slot to 8.
      Object.assign(areaOf(server), { capacity: 8, cancellationCutoffHours: 24 });
      // Sharing one object gives both bookings the very same start and end, which makes them one
      // slot.
      const slot = { exclusive: false, startTime: server.clock.iso(2 * HOUR), endTime: server.clock.iso(3 * HOUR) };
      book(server, 2, { ...slot, spots: 2 });
      book(server, 2, { ...slot, spots: 5, unitId: server.units['A-5A']._id }, 'neighbor');
    },
  });
  await screen.findByText('Participantes: 7 · cupo del área 8');
  await press(/^Participantes: /);
  // The full stop doesn't stay in the field, which is why it is found by "4" below.
  await fireEvent.changeText(screen.getByDisplayValue('2'), '4.');
  await press('Guardar');
  await screen.findByText('En ese turno quedan 3 lugares para tu reserva.');
  await fireEvent.changeText(screen.getByDisplayValue('4'), '3');
  await press('Guardar');
  await screen.findByText('Participantes: 8 · cupo del área 8');

  // The slot begins in 2 hours and the deadline is 24 hours ahead of it, so this opens the dialog
  // that asks for a reason.
  await press(/^Cancelar: /);
  await fireEvent.changeText(screen.getByPlaceholderText('Motivo de la cancelación (descargo)'), 'Llueve');
  // Both faults are spent on the first attempt, so the second press gets through. In between, the
  // typed reason must still be in its field.
  server.faults.set({ mode: 'error', path: '/reservations', times: 2 });
  await press('Cancelar igual');
  await waitFor(() => expect(dialogs()).toEqual([['No se pudo cancelar', 'Algo salió mal en el servidor.']]));
  expect(screen.getByDisplayValue('Llueve')).toBeTruthy();
  await press('Cancelar igual');
  await screen.findByText('Cancelada');
});

test('an answer leaves alone what is being decided about another request', async () => {
  const server = await openScreen('PendingReservations', {
    as: 'admin',
    before: (server) => {
      clear(server);
      const first = book(server, 24, { status: 'PENDING' });
      book(server, 48, { status: 'PENDING' }, 'owner');
      // The approval of Camila's request stays unanswered while the rejection of Andrés's is being
      // written. Its late answer must neither close that dialog nor empty the field.
      server.faults.set({ mode: 'held', path: `/reservations/${first._id}/approve` });
    },
  });
  await screen.findAllByText('Aprobar');
  await begin(/^Aprobar: .*Camila/);
  await press(/^Rechazar: .*Andrés/);
  screen.getByText(/^Cancha de tenis, Andrés Peñalba, .*\d:\d\d/);
  await fireEvent.changeText(screen.getByPlaceholderText(/^Ej\.: el comprobante/), 'x'.repeat(400));
  // Lets the held approval go through; Camila's request then leaves the list while the other
  // dialog is still open.
  server.faults.set({ mode: 'none' });
  await gone(() => screen.queryByText('Camila Ríos'));
  await press('Rechazar');
  await screen.findByText('No hay reservas por aprobar.');
  // Relies on the rows coming in the order in which they were added. Of the 400 characters typed
  // as a reason, 300 are stored.
  const [approved, rejected] = server.store.table(reservationTable).all();
  expect([approved.status, rejected.status, rejected.rejectionReason?.length]).toEqual(['ACTIVE', 'REJECTED', 300]);
});

test('the members of a unit that was left again come too late to be chosen', async () => {
  // The spy still makes the real call and keeps the promise it returned. `mockClear` forgets the
  // calls of earlier tests, so that `results[0]` below is the request for 5A.
  const look = jest.spyOn(unitsAPI, 'getMembers').mockClear();
  const server = await openScreen('CalendarReservations', {
    as: 'admin',
    before: (server) => {
      clear(server);
      // A booking of the administration without a unit, which is what the screen offers to
      // reassign to an owner.
      book(server, 0, { unitId: undefined, forAdministration: true }, 'admin');
      server.faults.set({ mode: 'held', path: `/units/${server.units['A-5A']._id}/members` });
    },
  });
  const choose = async (unit: string) => {
    const field = { name: /^Elige la unidad del propietario:/, disabled: false }; // once the units are there
    await fireEvent.press(await screen.findByRole('button', field));
    await fireEvent.changeText(await screen.findByPlaceholderText(/^Busca por torre/), unit);
    await fireEvent.press(await screen.findByText(`Torre A · Piso 5 · ${unit}`));
  };
  await fireEvent.press(await screen.findByText('Reasignar a un propietario'));
  await choose('5A');
  await press('Cambiar unidad');
  await choose('5B');
  await screen.findByText('Camila Ríos');
  server.faults.set({ mode: 'none' });
  // Waits for the held answer of 5A itself. Without this, the check that its member is absent
  // would pass before the answer had a chance to do harm.
  await act(() => look.mock.results[0].value);
  expect(screen.queryByText('Zuleika Córdoba')).toBeNull();
  await fireEvent.press(screen.getByRole('radio', { name: /^Camila Ríos/ }));
  await press('Asignar a Camila Ríos');
  await screen.findByText('Reserva asignada');
  expect(server.store.table(reservationTable).all()[0]).toMatchObject({
    userId: server.people.resident._id,
    unitId: server.units['A-5B']._id,
  });
});
