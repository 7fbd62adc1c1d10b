/*
 * Gives a resident a booking, lets them raise its number of people from the slot list while one
 * answer is lost, and expects both the success message and the stored number.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { reservationTable } from '../../../../server/domains/reservations';
import { spaceTable } from '../../../../server/domains/spaces';
import { openScreen, press } from '../../../../tests/openScreen';
import { toDateKey } from '@/kit/values/dateKey';

test('the own booking among the slots is changed, though the answer got lost', async () => {
  const { store, faults } = await openScreen('CreateReservation', {
    as: 'resident',
    clock: `${toDateKey()}T05:00:00-05:00`,
    before: ({ store, people, units, clock }) => {
      const { _id: spaceId, propertyId } = store.table(spaceTable).find(({ name }) => name === 'Sala de yoga')!;
      // `exclusive: false` with 2 spots makes this a shared booking, and that 2 is the value by
      // which the field is found below.
      store.table(reservationTable).add({
        ...{ spaceId, propertyId, userId: people.resident._id, unitId: units['A-5B']._id },
        ...{ status: 'ACTIVE', exclusive: false, spots: 2 },
        ...{ startTime: clock.at(0, '12:00'), endTime: clock.at(0, '13:00') },
      });
    },
  });
  await fireEvent.press(await screen.findByRole('radio', { name: /^Sala de yoga/ }));
  await fireEvent.press(await screen.findByRole('button', { name: /Tu reserva/ }));
  await fireEvent.changeText(screen.getByDisplayValue('2'), '4');
  // The record is fetched before the change and checked after it, so the last expectation needs
  // the store to change this very object.
  const booking = store.table(reservationTable).all().at(-1)!;
  faults.set({ mode: 'lost', path: `/reservations/${booking._id}/participants`, times: 1 });
  await press('Guardar participantes');
  await screen.findByText('Participantes actualizados');
  expect(booking.spots).toBe(4);
});
