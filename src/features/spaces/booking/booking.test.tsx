/*
 * Runs the booking screen against a local server and checks what a person would see. A test opens
 * the screen, acts through roles, labels and Spanish texts, and often reaches into the server's
 * tables to change something behind the screen's back. Both sides share one clock, set to five in
 * the morning of the current day, so slots from noon on are still ahead whenever the tests run.
 * Most steps wait with `findBy…`, as the screen loads its data asynchronously.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../../server/app';
import { reservationTable, type StoredReservation } from '../../../../server/domains/reservations';
import { spaceTable } from '../../../../server/domains/spaces';
import { dialogs, openScreen, press, sayYes, type } from '../../../../tests/openScreen';
import { toDateKey } from '@/kit/values/dateKey';

// Early in the morning, here and on the server: all of today can still be booked.
const clock = `${toDateKey()}T05:00:00-05:00`;
// Moves the clock instead of freezing it: time goes on from five o'clock, so whatever waits for
// time to pass still works.
beforeEach(() => {
  // Taken before the spy is in place. Calling `Date.now` from within the mock would call the mock
  // again without end.
  const now = Date.now.bind(Date);
  // The distance from the real time to five o'clock, negative later in the day: at 14:00 in that
  // time zone it is minus nine hours.
  const ahead = Date.parse(clock) - now();
  jest.spyOn(Date, 'now').mockImplementation(() => now() + ahead);
});

/**
 * Gives the stored record, not a copy for reading: tests below change its fields to change what
 * the server answers.
 */
const spaceOf = ({ store }: LocalServer, name: string) => store.table(spaceTable).find((each) => each.name === name)!;
/** Books the yoga room from noon on. */
const book = (server: LocalServer, until: string, more: Partial<StoredReservation> = {}) => {
  // The booking belongs to the resident and starts at 12:00 today; `until` is its end as a time of
  // the same day. `more` is spread last, so it can replace any of these, the start and the holder
  // included. The returned record is the one that tests later change or inspect.
  const { _id: spaceId, propertyId } = spaceOf(server, 'Sala de yoga');
  return server.store.table(reservationTable).add({
    spaceId,
    propertyId,
    userId: server.people.resident._id,
    unitId: server.units['A-5B']._id,
    status: 'ACTIVE',
    startTime: server.clock.at(0, '12:00'),
    endTime: server.clock.at(0, until),
    ...more,
  });
};
/**
 * Areas are radio buttons and slots are plain buttons, hence the two roles. Both helpers wait for
 * the element to appear.
 */
const chooseArea = async (name: RegExp) => fireEvent.press(await screen.findByRole('radio', { name }));
const chooseSlot = async (name: RegExp) => fireEvent.press(await screen.findByRole('button', { name }));

test('the own booking among the slots is changed, though the answer got lost', async () => {
  const server = await openScreen('CreateReservation', { as: 'resident', clock });
  const booking = book(server, '13:00', { exclusive: false, spots: 2 });
  await chooseArea(/^Sala de yoga/);
  await chooseSlot(/Tu reserva/);
  await fireEvent.changeText(await screen.findByDisplayValue('2'), '4');
  // Only one request is affected, the one that changes this booking's participants. The screen
  // must still arrive at its message of success.
  server.faults.set({ mode: 'lost', path: `/reservations/${booking._id}/participants`, times: 1 });
  await press('Guardar participantes');
  await screen.findByText('Participantes actualizados');
  // Read from the server's table: the change did take place there, though its answer didn't
  // arrive.
  expect(booking.spots).toBe(4);
});

// Both cases run at 05:00, one hour past the limit for a booking that starts at 12:00. Only the
// active one gets the late title; a pending one is asked about in the ordinary way.
test.each([
  ['ACTIVE', 'Cancelación fuera de plazo'],
  ['PENDING', 'Cancelar reserva'],
] as const)('each hour of an own booking shows all of it, and it is late by its start: %s', async (status, asked) => {
  sayYes();
  await openScreen('CreateReservation', {
    as: 'resident',
    clock,
    // The cutoff and the booking are set up through `before`, as the screen should find them when
    // it first loads.
    before: (server) => {
      Object.assign(spaceOf(server, 'Sala de yoga'), { cancellationCutoffHours: 8 }); // until four in the morning
      book(server, '17:00', { status });
    },
  });
  await chooseArea(/^Sala de yoga/);
  // The last hour of the booking is pressed on purpose. Counted from 16:00, eight hours earlier
  // would be 08:00 and cancelling would still be in time; counted from the true start at 12:00, it
  // is 04:00 and too late.
  await chooseSlot(/^04:00 p.*Tu reserva/);
  // The details show the whole booking, from 12:00 to 17:00, and not just the hour that was
  // pressed.
  await screen.findByText(/12:00 p.\sm. - 05:00 p.\sm/);
  await press('Cancelar reserva');
  // Compares the whole list of dialogs, so a second question would fail the test too.
  await waitFor(() => expect(dialogs()).toEqual([[asked, expect.any(String)]]));
});

test('the hour of a booking that somebody else in the household cancelled is free again', async () => {
  const server = await openScreen('CreateReservation', { as: 'resident', clock });
  const booking = book(server, '13:00');
  await chooseArea(/^Sala de yoga/);
  await screen.findByRole('button', { name: /Tu reserva/ });
  // Changed only in the server's table. The screen still shows the slot as the person's own, which
  // is why the next step can press it.
  booking.status = 'CANCELLED';
  await chooseSlot(/Tu reserva/);
  await screen.findByText(/Cancelada/);
  // More than one close button can be on screen; the last one is taken.
  await fireEvent.press(screen.getAllByRole('button', { name: 'Cerrar' }).at(-1)!);
  // Closing the details has to bring the slots up to date without any further step.
  await screen.findByRole('button', { name: /^12:00 p.*Libre/ });
});

test('nobody books at a price that they haven’t seen', async () => {
  sayYes();
  const server = await openScreen('CreateReservation', { as: 'resident', clock });
  await chooseArea(/^Sala de yoga/);
  await chooseSlot(/^04:00 p.*Libre/);
  const space = spaceOf(server, 'Sala de yoga');
  // Raised after the slot was chosen, so the screen still goes by the old price when the booking
  // is confirmed.
  space.cost = 30;
  await press('Confirmar reserva');
  await waitFor(() =>
    expect(dialogs()).toEqual([[expect.any(String), expect.stringMatching(/^Cambiaron los precios/)]]),
  );
  await screen.findByText('Costo de la reserva');
  // The first press led only to the dialog and the new price. The second gets as far as asking for
  // the proof of payment, which a cost of 30 requires.
  await press('Confirmar reserva');
  await screen.findByText('Adjunta el comprobante de pago');
});

test('whoever turns out to share a slot isn’t told that their air conditioning holds', async () => {
  const server = await openScreen('CreateReservation', { as: 'resident', clock });
  await chooseArea(/^Sala de yoga/);
  await chooseSlot(/^04:00 p.*Libre/);
  await screen.findByText('Aire acondicionado');
  // Gives up the exclusive use, without which the slot couldn't be shared with the neighbour's
  // booking that follows.
  await fireEvent(screen.getByLabelText(/^Reserva exclusiva/), 'valueChange', false);
  const shared = { exclusive: false, spots: 2, climate: 'OFF', userId: server.people.neighbor._id } as const;
  // Added after the screen has read the day, from 16:00 to 17:00 in place of the default noon. The
  // person therefore learns only from the answer that the slot is shared.
  book(server, '17:00', { ...shared, unitId: server.units['A-5A']._id, startTime: server.clock.at(0, '16:00') });
  await press('Confirmar reserva');
  await screen.findByText('Ver mis reservas');
  // `queryByText` gives null for a missing text, where `getByText` would throw.
  expect(screen.queryByText(/^Frío/)).toBeNull();
});

test('pressing the chosen area again keeps what was filled in for it', async () => {
  await openScreen('CreateReservation', { as: 'resident', clock });
  await chooseArea(/^Salón de fiestas/);
  await type(/^¿Cuántas personas van/, '15');
  // The same area once more: its choices must survive. Going to another area and back, as below,
  // does clear them.
  await chooseArea(/^Salón de fiestas/);
  await screen.findByDisplayValue('15');
  await chooseArea(/^Sala de yoga/);
  await chooseArea(/^Salón de fiestas/);
  expect(screen.queryByDisplayValue('15')).toBeNull();
});

// Whether the area requires approval decides both the label of the button and the page that opens
// afterwards.
test.each([
  [false, 'Confirmar reserva', 'Calendario de reservas'],
  [true, 'Enviar solicitud', 'Reservas por aprobar'],
] as const)(
  '“Ver mis reservas” leads the administration to what it booked for a unit: %s',
  async (requiresApproval, send, title) => {
    await openScreen('CalendarReservations', {
      as: 'admin',
      clock,
      before: (server) => void Object.assign(spaceOf(server, 'Sala de yoga'), { requiresApproval }),
    });
    await fireEvent.press(await screen.findByRole('tab', { name: 'Canceladas' })); // it would hide the new booking
    await press('Nueva reserva');
    // Waits until the button can be pressed; a press on a disabled one would do nothing.
    await fireEvent.press(await screen.findByRole('button', { name: /^Unidad/, disabled: false }));
    await type('Buscar unidad', '5A');
    await fireEvent.press(await screen.findByText('Torre A · Piso 5 · 5A'));
    await chooseArea(/^Sala de yoga/);
    await chooseSlot(/^04:00 p.*Libre/);
    await press(send);
    await fireEvent.press(await screen.findByText('Ver mis reservas'));
    await screen.findByText(title);
    await screen.findByText(/04:00 p/);
  },
);
