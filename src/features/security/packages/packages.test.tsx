/*
 * Tests the parcel screens through the rendered app, with a test server whose tables and faults
 * can be reached directly. Most cases concern the hand-over when answers are late, lost or
 * refused; the rest cover registering, searching and a failed list. Spies on `packagesAPI` hold
 * back or fail single calls, and later calls reach the server again. The order of spying, opening
 * and pressing therefore decides which request is hit.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { packageTable } from '../../../../server/domains/packages';
import { dialogs, gone, openScreen, press, sayYes, type } from '../../../../tests/openScreen';
import { packagesAPI } from '@/api/packages';
import { navigationRef } from '@/navigation/ref';

// Has the confirmation accepted in each test, so that pressing the hand-over button goes on to the
// request. `void` drops the return value, as Jest expects a hook to return nothing or a promise.
beforeEach(() => void sayYes());

/** Opens a parcel of A-5B that waits to be picked up, as the list does. */
async function openParcel() {
  const server = await openScreen('Home', { as: 'guard' });
  const [{ _id }] = server.store.table(packageTable).all();
  // Fetched before any test spies on `getById` or delivers the parcel. It keeps the undelivered
  // state, which the tests for late answers send again as outdated data.
  const answer = await packagesAPI.getById(_id);
  return {
    server,
    _id,
    answer,
    // Waits until the expected person is preselected, so that a test can press the hand-over
    // button right after it.
    show: async (first = 'Camila Ríos') => {
      await act(() => navigationRef.navigate('PackageDetail', { package: answer.package }));
      await screen.findByRole('radio', { name: first, checked: true });
    },
  };
}

test('a parcel for a unit without users is not said to be announced', async () => {
  await openScreen('RegisterPackage', { as: 'guard' });
  await fireEvent.press(await screen.findByRole('button', { name: /^Unidad de destino, .*Seleccionar/ }));
  await fireEvent.press(await screen.findByRole('radio', { name: 'Torre A · Piso 1 · 1B' }));
  // Wait for this before submitting: the success text depends on what the recipient selector has
  // reported by then.
  await screen.findByText('Sin usuarios en la unidad');
  await type(/^Remitente/, 'Amazon');
  await press('Registrar paquete');
  await screen.findByText('Paquete registrado. No hay usuarios registrados, no se avisó a nadie.');
});

test('a delivered parcel stays delivered when an earlier load answers late', async () => {
  const { server, _id, answer, show } = await openParcel();
  // The promise's executor runs at once and replaces this empty function, so `arrive` can later
  // release the old, undelivered answer at a chosen moment.
  let arrive = () => {};
  const late = new Promise<typeof answer>((resolve) => (arrive = () => resolve(answer)));
  // Has to come before `show`, because the held-back answer is meant for the first load of the
  // detail screen.
  jest.spyOn(packagesAPI, 'getById').mockReturnValueOnce(late);
  await show();
  await press('Entregar paquete');
  await screen.findByText('Recibido por');
  await waitFor(() => expect(screen.getAllByText('Paquete entregado').length).toBeGreaterThan(0));
  // The outdated answer lands after the delivery. If it replaced the parcel, the hand-over button
  // would come back.
  await act(arrive);
  expect(screen.queryByRole('button', { name: 'Entregar paquete' })).toBeNull();
  expect(server.store.table(packageTable).get(_id)).toMatchObject({ deliveredTo: server.people.resident._id });
});

test('a delivered parcel stays delivered when the check after a failed first try answers late', async () => {
  const { answer, show } = await openParcel();
  await show();
  let arrive = () => {};
  const late = new Promise<typeof answer>((resolve) => (arrive = () => resolve(answer)));
  // Set up after `show`, unlike in the test before, so that the held-back answer goes to the
  // reread that `deliver` starts when its request fails.
  jest.spyOn(packagesAPI, 'getById').mockReturnValueOnce(late);
  // An error without a response stands for a lost connection. It hits the first press alone; the
  // second one reaches the server.
  jest.spyOn(packagesAPI, 'markAsDelivered').mockRejectedValueOnce(new Error('Network Error'));
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate'] });
  await press('Entregar paquete');
  // The reread is still unanswered here, so the failure can be reported only once waiting for it
  // is given up. The fake clock lets that time pass at once.
  await act(() => jest.advanceTimersByTimeAsync(5000));
  jest.useRealTimers();
  await waitFor(() =>
    expect(dialogs()).toContainEqual(['No se pudo registrar la entrega', 'Revisa tu conexión e inténtalo de nuevo.']),
  );
  await press('Entregar paquete');
  await screen.findByText('Entregado a');
  // The first try's reread now delivers its undelivered parcel to `update`, which must keep the
  // delivered one.
  await act(arrive);
  expect(screen.getByText('Entregado a')).toBeTruthy();
});

test('who was not quick enough sees to whom another guard has given it', async () => {
  const { server, _id, show } = await openParcel();
  await show();
  // Done on the server by another guard while this screen still offers the button, so the press
  // below is refused.
  await server.as('guard2').patch(`/packages/${_id}/deliver`, { deliveredToName: 'Delia Ortega' });
  await press('Entregar paquete');
  const reason = 'Este paquete ya fue entregado a Delia Ortega.';
  await waitFor(() => expect(dialogs()).toContainEqual(['No se pudo registrar la entrega', reason]));
  // The refusal makes `deliver` read the parcel again, which brings this name onto the page. It
  // went to a typed name and not to the chosen member, so `isWith` is false and the error is still
  // shown.
  await screen.findByText('Delia Ortega (otra persona)');
});

test('a second try that is refused for what the first one did counts as done', async () => {
  const { server, _id, show } = await openParcel();
  await show();
  // Plays the first try: the same guard and the same taker, already stored on the server.
  await server.as('guard').patch(`/packages/${_id}/deliver`, { deliveredToId: server.people.resident._id });
  // The refusal leads to a reread that finds the parcel delivered to the very person chosen, so
  // `isWith` holds and `deliver` returns it as a success. A failure would add a second dialog.
  jest.spyOn(packagesAPI, 'markAsDelivered').mockRejectedValueOnce({ response: { status: 409 } });
  await press('Entregar paquete');
  await screen.findByText('Entregado a');
  expect(dialogs()).toHaveLength(1); // the question
});

test('without its people, a parcel can still be handed over by name', async () => {
  const server = await openScreen('Home', { as: 'guard' });
  const [{ _id }] = server.store.table(packageTable).all();
  // Makes loading the unit's members fail while the parcel itself can still be loaded.
  server.faults.set({ mode: 'error', path: '/units' });
  await act(() => navigationRef.navigate('PackageDetail', { packageId: _id }));
  await screen.findByText(/^No pudimos cargar las personas/);
  await press('Entregar paquete');
  // Without members nobody is preselected, so the choice is empty and `check` asks for a name. The
  // press stops there, before the confirmation.
  expect(dialogs()).toEqual([]);
  await fireEvent.press(screen.getByRole('radio', { name: 'Otra persona' }));
  // The spaces around the name are deliberate: they must be gone from the name that the page
  // shows.
  await type(/^Nombre de quien retira/, ' Delia Ortega ');
  await press('Entregar paquete');
  await screen.findByText('Delia Ortega (otra persona)');
});

test('whoever no longer uses the app can still be named as who took it, after those who do', async () => {
  const { server, _id, show } = await openParcel();
  // Must happen before `show`, so that the members are loaded with this person already inactive.
  // They stay selectable, but somebody active is preselected.
  await server.as('admin').patch(`/users/${server.people.resident._id}`, { isActive: false });
  await show('Andrés Peñalba');
  await fireEvent.press(screen.getByRole('radio', { name: 'Camila Ríos' }));
  await press('Entregar paquete');
  await screen.findByText('Entregado a');
  expect(server.store.table(packageTable).get(_id)).toMatchObject({ deliveredTo: server.people.resident._id });
});

test('the list asks for what the chip says, and finds by unit, sender and addressee', async () => {
  // Spied on before the screen opens, to record the first load as well. The real function still
  // runs.
  const load = jest.spyOn(packagesAPI, 'getAll');
  await openScreen('Packages', { as: 'guard' });
  await screen.findByText('Librería Central');
  const search = screen.getByLabelText(/^Buscar paquetes/);
  // One query each for the unit, the addressee and the sender. They also vary the spelling: a unit
  // without separators, part of a name in lower case, and capitals with an accent.
  for (const [query, found] of [
    ['a5a', 'Farmacia del Parque'],
    ['zuleika córd', 'Farmacia del Parque'],
    ['ÓPTICA', 'Óptica Bella Vista'],
  ]) {
    await fireEvent.changeText(search, query);
    expect(screen.getByText(found)).toBeTruthy();
    expect(screen.queryByText('Librería Central')).toBeNull();
  }
  await fireEvent.changeText(search, ' nadie ');
  screen.getByText('No hay paquetes que coincidan con «nadie».');
  await fireEvent.press(screen.getByText('Borrar búsqueda'));
  await fireEvent.press(screen.getByRole('tab', { name: 'Pendientes' }));
  await gone(() => screen.queryByText('Óptica Bella Vista')); // registered, but nobody was told yet
  // Exactly two calls: one for opening the list and one for the chip. The four searches and
  // clearing them asked the server for nothing.
  expect(load.mock.calls).toEqual([[undefined], [{ status: 'NOTIFIED' }]]);
});

test('a list that could not be loaded is not called empty because the one before it was', async () => {
  const server = await openScreen('MyPackages', { as: 'neighbor' });
  await screen.findByText('Farmacia del Parque');
  await fireEvent.press(screen.getByRole('tab', { name: 'Entregados' }));
  await screen.findByText('No hay paquetes');
  // Set after the empty list has arrived, so that the load for the next chip is the one that
  // fails.
  server.faults.set({ mode: 'error', path: '/packages' });
  await fireEvent.press(screen.getByRole('tab', { name: 'Todos' }));
  // Checked twice, here right after the switch and again once the failure is shown, because the
  // earlier empty result could show through at either moment.
  expect(screen.queryByText('No hay paquetes')).toBeNull();
  await screen.findByText('No pudimos actualizar');
  expect(screen.queryByText('No hay paquetes')).toBeNull();
});
