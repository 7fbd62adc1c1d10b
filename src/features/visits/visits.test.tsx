/*
 * Plays visits and frequent visitors through the app's screens against a local server that the
 * test can reach into. Mostly `before` fills the server, `openScreen` signs somebody in, buttons
 * are pressed by their Spanish texts, and the outcome is read from the screen, the dialogs and the
 * server's tables. Other people act through `server.as`, without touching the open screen.
 * `server.faults` decides what becomes of requests to a path: held back, never arriving, or
 * handled with the answer lost. A fault without `times` is lifted by setting the mode to none.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../server/app';
import { frequentVisitorTable } from '../../../server/domains/frequentVisitors';
import { visitTable } from '../../../server/domains/visits';
import { begin, dialogs, gone, loseAnswer, openScreen, press, sayYes } from '../../../tests/openScreen';
import { frequentVisitorsAPI } from '@/api/frequentVisitors';
import { unitsAPI } from '@/api/units';
import { visitsAPI, type Visit } from '@/api/visits';
import { navigationRef } from '@/navigation/ref';

beforeEach(() => void sayYes());
const people = (...names: string[]) => names.map((name) => ({ name }));

/**
 * Takes the expected day from the server's clock, not from the machine's, so the visit is due on
 * the day the server takes for today.
 */
const announce = async (server: LocalServer, ...names: string[]) =>
  (
    await server.as('resident').post('/visits', {
      visitType: 'VISIT',
      expectedDate: server.clock.iso(),
      visitors: people(...names),
    })
  ).visit;
/**
 * The other way in: the guard enters somebody who came unannounced, and the unit still has to
 * accept them. Returns only the id, which is enough to name the visit in a path.
 */
const atTheDoor = async (server: LocalServer, name: string): Promise<string> => {
  const body = { visitType: 'VISIT', visitors: people(name), unitId: server.units['A-5B']._id };
  return (await server.as('guard').post('/visits/register-visit', body)).visit._id;
};

test('an answer under way keeps its own buttons waiting and nobody else’s', async () => {
  const server = await openScreen('Visits', {
    as: 'resident',
    before: async (server) => {
      // Clears the visits that are there from the start, so the buttons counted below belong to
      // the two visitors added next.
      server.store.table(visitTable).all().forEach(server.store.table(visitTable).remove);
      const first = await atTheDoor(server, 'Ana Ruiz');
      await atTheDoor(server, 'Luis Vega');
      // The path holds the first visit's id, so only its answer is held back; the second visit's
      // comes through.
      server.faults.set({ mode: 'held', path: `/visits/${first}/validate` });
    },
  });
  await screen.findByText('• Luis Vega');
  const buttons = () => screen.getAllByRole('button', { name: /^Aceptar: / });
  void fireEvent.press(buttons()[0]); // awaited, a press ends with its answer
  // The second press has to fall while the first is still waiting; without this wait the two might
  // not overlap.
  await waitFor(() => expect(buttons()[0].props.accessibilityState.busy).toBe(true));
  await fireEvent.press(buttons()[1]);
  // The second visit was accepted and lost its button. The one that remains is the first visit's,
  // and the other answer must not have ended its waiting.
  await waitFor(() => expect(buttons()).toHaveLength(1));
  expect(buttons()[0].props.accessibilityState.busy).toBe(true);

  // Somebody else at the door appears by itself.
  await atTheDoor(server, 'Eva Luna');
  await screen.findByText('• Eva Luna');
});

test('an administrator who owns a unit here still answers for who is at its door', async () => {
  await openScreen('Visits', {
    as: 'admin',
    before: async (server) => {
      const where = { propertyId: server.building._id, unitId: server.units['A-5B']._id };
      // Makes the administrator an approved owner of the very unit the visitor is registered for.
      // The role they sign in with stays the administrator's.
      server.store.places.add({ ...where, userId: server.people.admin._id, role: 'OWNER', status: 'APPROVED' });
      await atTheDoor(server, 'Ana Ruiz');
    },
  });
  await fireEvent.press(await screen.findByRole('button', { name: 'Aceptar: Ana Ruiz' }));
  await screen.findByText('Visita aprobada: seguridad ya puede dejarla pasar');
});

test('without a unit here, the board is led to the building’s visits', async () => {
  await openScreen('Visits', {
    as: 'board',
    // Takes the unit from the board member's place before the screen opens, so the place still
    // ties them to the building but to no unit.
    before: ({ store, people }) => void delete store.placesOf(people.board._id)[0].unitId,
  });
  await screen.findByText(/^Visitas de los últimos 60 días/);
});

test('the guard lets a group in bit by bit; a lost connection loses nothing and counts nobody twice', async () => {
  // Filled by `before` while openScreen runs; the empty object only satisfies the type until then.
  // The whole visit is needed, since the page gets it as a route parameter.
  let visit = {} as Awaited<ReturnType<typeof announce>>;
  const server = await openScreen('Home', {
    as: 'guard',
    before: async (server) => void (visit = await announce(server, 'Ana', 'Luis', 'Eva', 'Paz')),
  });
  await act(() => navigationRef.navigate('VisitDetail', { visit }));
  const tick = (name: string) => fireEvent.press(screen.getByRole('checkbox', { name: `Marcar llegada de ${name}` }));
  await screen.findByText('Selecciona quién llegó');
  // The order of ticking matters: the message further down names the arrivals in this order, not
  // in the order of the visit's list.
  await tick('Eva');
  await tick('Paz');
  await tick('Ana');
  // Nobody has arrived yet, so there is a plate field for each of the four, in the list's order:
  // index 2 is the third visitor.
  await fireEvent.changeText(screen.getAllByPlaceholderText('Ej: AB1234')[2], 'ab12');

  // Index 3 is the fourth visitor, who is ticked on this page too. The page has not heard of this
  // arrival yet, so its button still counts three.
  await server.as('guard2').post(`/visits/checkin/${visit.qrToken}`, { visitorIndexes: [3] });
  // Fails one request only, so the second press of the button gets through.
  server.faults.set({ mode: 'down', path: '/visits/checkin', times: 1 });
  await press('Registrar arribo (3)');
  await waitFor(() =>
    expect(dialogs()).toEqual([['No se pudo registrar el ingreso', 'Error al registrar. Revisa tu conexión.']]),
  );
  // The first three are still bare names, without arrival or plate, so the failed request stored
  // nothing. The fourth is cut off because the other guard's entry did count.
  expect(server.store.table(visitTable).get(visit._id)!.visitors.slice(0, 3)).toEqual(people('Ana', 'Luis', 'Eva'));

  await screen.findByText('Registrar arribo (2)'); // the other guard's is no longer among them
  await press('Registrar arribo (2)');
  await screen.findByText(/^Registraste el arribo de: Eva, Ana\. Arribo registrado/);
  // Three of four are in, so one box is left to tick.
  expect(screen.getAllByRole('checkbox')).toHaveLength(1);
  // Typed as "ab12" before the connection failed: the plate outlived the failure and is shown in
  // capitals.
  expect(screen.getByText('Placa: AB12')).toBeTruthy();

  await tick('Luis');
  await press('Registrar arribo (1)');
  await screen.findByText('✓ Visita registrada — todos ingresaron');
  expect(screen.queryByText('Selecciona quién llegó')).toBeNull();
});

// Each row gives the case, the visitors, the button to press and the message expected. A single
// visitor has no box to tick, hence another button and another message.
test.each([
  ['one visitor', ['Ana'], 'Marcar llegada', /^Visita registrada exitosamente/],
  ['a group', ['Ana', 'Luis'], 'Registrar arribo (1)', /^Registraste el arribo de: Ana\./],
])('an entry whose answer got lost is no failure: %s', async (_, names, button, told) => {
  let visit = {} as Awaited<ReturnType<typeof announce>>;
  const server = await openScreen('Home', {
    as: 'guard',
    before: async (server) => void (visit = await announce(server, ...names)),
  });
  await act(() => navigationRef.navigate('VisitDetail', { visit }));
  await fireEvent.changeText((await screen.findAllByPlaceholderText('Ej: AB1234'))[0], 'AB12');
  if (names.length > 1) {
    // The second visitor gets a plate but no tick. Recording the first one's arrival must not wipe
    // what was typed here.
    await fireEvent.changeText(screen.getAllByPlaceholderText('Ej: AB1234')[1], 'EF99');
    await fireEvent.press(screen.getByRole('checkbox', { name: 'Marcar llegada de Ana' }));
  }
  // The server records the entry and only its answer goes missing, so the page has to find out
  // that the entry counted rather than report an error.
  server.faults.set({ mode: 'lost', path: '/visits/checkin', times: 1 });
  await press(button);
  await screen.findByText(told);
  expect(dialogs()).toEqual([]);
  if (names.length > 1) expect(screen.getByDisplayValue('EF99')).toBeTruthy(); // Luis is still to come
});

test('the guard’s page follows what the unit answers, and offers no entry once the visit is deleted', async () => {
  const server = await openScreen('Home', { as: 'guard' });
  const id = await atTheDoor(server, 'Ana Ruiz');
  // The page is opened with the visit as the guard's own day log gives it, looked up by the id
  // from the registration.
  const { visits } = await server.as('guard').get('/visits/day-log');
  await act(() => navigationRef.navigate('VisitDetail', { visit: visits.find((each: Visit) => each._id === id) }));
  await screen.findByText('Por validar');
  // The approval goes straight to the server. Nothing is pressed on the page, so the button that
  // appears shows that the page follows by itself.
  await server.as('resident').patch(`/visits/${id}/validate`, { action: 'approve' });
  await screen.findByRole('button', { name: 'Marcar llegada' });

  const book = server.store.table(visitTable);
  // Removed from the table directly, so the page still offers the entry and learns of the deletion
  // only from the answer to its check-in.
  book.remove(book.get(id)!);
  await press('Marcar llegada');
  await screen.findByText('Cancelada');
  expect(dialogs()).toEqual([['No se pudo registrar el ingreso', 'No se encontró una visita con este código.']]);
  expect(screen.queryByRole('button', { name: 'Marcar llegada' })).toBeNull();
});

test('a guard who would settle what the unit has just refused is shown the refusal', async () => {
  let visit = {} as Awaited<ReturnType<typeof announce>>;
  const server = await openScreen('Home', {
    as: 'guard',
    before: async (server) => {
      const id = await atTheDoor(server, 'Ana Ruiz');
      // The visit is read while it still waits for the unit, so the page opens in that state.
      visit = (await server.as('resident').get('/visits/my-visits')).visits.find((each: Visit) => each._id === id);
    },
  });
  await act(() => navigationRef.navigate('VisitDetail', { visit }));
  await screen.findByText('Esperando la validación del propietario');
  // Refused behind the page's back, after it has shown that it is waiting. The guard's button is
  // still there and the press below comes too late.
  await server.as('resident').patch(`/visits/${visit._id}/validate`, { action: 'reject' });
  await press('Validar por otra vía');
  await screen.findByText('Cancelada');
  expect(screen.queryByRole('button', { name: 'Validar por otra vía' })).toBeNull();
});

test('a visit that is deleted already goes, and its page closes', async () => {
  let visit = {} as Awaited<ReturnType<typeof announce>>;
  const server = await openScreen('Visits', {
    as: 'resident',
    before: async (server) => void (visit = await announce(server, 'Ana Ruiz')),
  });
  await screen.findByText('• Ana Ruiz');
  await act(() => navigationRef.navigate('VisitDetail', { visit }));
  // The deletion reaches the server but its answer does not come back, so the first press ends in
  // an error dialog. The second press then meets a visit that is already gone, and that has to
  // count as deleted.
  server.faults.set({ mode: 'lost', path: `/visits/${visit._id}`, times: 2 });
  await fireEvent.press(await screen.findByRole('button', { name: 'Eliminar visita' }));
  await waitFor(() => expect(dialogs().at(-1)?.[0]).toBe('Error al eliminar la visita'));
  await press('Eliminar visita');
  await screen.findByText('Visita eliminada');
  expect(navigationRef.getCurrentRoute()?.name).toBe('Visits');
  await gone(() => screen.queryByText('• Ana Ruiz'));
});

test('what is wrong with an announcement stands under its field, and a refusal keeps what was typed', async () => {
  const server = await openScreen('CreateVisit', { as: 'resident' });
  await screen.findByText('Visitante 1');
  await press('Agregar visitante');
  // A plate alone is enough for the second visitor not to count as blank, so they get an error of
  // their own. The first is left untouched and falls under the general one.
  await fireEvent.changeText(screen.getAllByPlaceholderText('Ej: AB1234')[1], 'ef9');
  await press('Generar QR y registrar');
  await screen.findByText('Escribe el nombre de al menos un visitante.');
  expect(screen.getByText('Escribe el nombre de este visitante o quítalo.')).toBeTruthy();
  await press('Quitar al visitante 2');
  expect(screen.queryByText('Escribe el nombre de este visitante o quítalo.')).toBeNull();
  // Removing a visitor takes back that visitor's error only; the form still has nobody with a
  // name.
  expect(screen.getByText('Escribe el nombre de al menos un visitante.')).toBeTruthy();

  await fireEvent.changeText(screen.getByPlaceholderText('Ej: Juan Pérez'), 'Ana Ruiz');
  // No `times` here: answers stay lost until the mode is set back, so the app cannot learn in
  // between that the visit was stored.
  server.faults.set({ mode: 'lost', path: '/visits' });
  await press('Generar QR y registrar');
  await waitFor(() =>
    expect(dialogs()).toEqual([['No se pudo registrar la visita', 'Revisa tu conexión e inténtalo de nuevo.']]),
  );
  server.faults.set({ mode: 'none' });
  await press('Generar QR y registrar');
  await screen.findByText('Compartir código QR');
  const passes = server.store.table(visitTable).where(({ visitors }) => visitors[0].name === 'Ana Ruiz');
  // Both attempts reached the server, yet there must be one pass: the second attempt may not
  // register the visitor again.
  expect(passes).toHaveLength(1);
  expect(screen.queryByText('Marcar llegada')).toBeNull(); // that is the guard's
  // The form is no longer beneath the new pass, so going back leads to the tabs and not to a form
  // that was already sent.
  expect(navigationRef.getRootState()?.routes.map(({ name }) => name)).toEqual(['MainTabs', 'VisitDetail']);
});

test('changing a phone number and lifting the end date leave a day’s second slot alone', async () => {
  // Two slots on the same weekday: a form that kept one slot per day would drop the afternoon when
  // saving.
  const schedule = [
    { dayOfWeek: 1, startTime: '08:00', endTime: '12:00' },
    { dayOfWeek: 1, startTime: '14:00', endTime: '18:00' },
  ];
  const fields = { name: 'Nora Paz', accessType: 'SCHEDULED', schedule, validUntil: '2099-12-31' };
  const server = await openScreen('FrequentVisitors', {
    as: 'owner',
    before: (server) => server.as('owner').post('/frequent-visitors', fields),
  });
  await screen.findByText('Lun 08:00 - 12:00 · Lun 14:00 - 18:00');
  await press(/^Ver QR/);
  await fireEvent.press(await screen.findByRole('button', { name: 'Editar' }));
  await fireEvent.changeText(await screen.findByPlaceholderText('Ej: 6123-4567'), '6000-1111');
  // Switches the end date off, which has to clear the stored date and not merely hide it.
  await fireEvent(screen.getByLabelText('Fecha de expiración'), 'valueChange', false);
  await press('Guardar cambios');
  await screen.findByText('Cambios guardados. El QR sigue siendo el mismo.');
  const [saved] = server.store.table(frequentVisitorTable).where(({ name }) => name === 'Nora Paz');
  // `toMatchObject` compares arrays in full length, so a lost or an added slot fails here.
  expect(saved).toMatchObject({ phone: '6000-1111', schedule });
  expect(saved.validUntil).toBeFalsy();
});

test('a frequent visitor whose answer got lost stays when the next one is entered, and the app asks about that', async () => {
  // Somebody of the same name is there beforehand, but with a phone number. The app must not take
  // this one for the attempt whose answer got lost.
  const form = { name: 'Nora', accessType: 'PERMANENT', phone: '6000-1111' };
  const server = await openScreen('CreateFrequentVisitor', {
    as: 'owner',
    before: (server) => server.as('owner').post('/frequent-visitors', form), // another one of that name
  });
  const type = async (label: RegExp, text: string) => fireEvent.changeText(await screen.findByLabelText(label), text);
  await type(/^Nombre completo/, 'Nora');
  loseAnswer(server, frequentVisitorsAPI, 'create', '/frequent-visitors');
  await press('Crear visitante');
  await screen.findByText('No pudimos registrar al visitante. Revisa tu conexión.');
  server.faults.set({ mode: 'none' });

  // The form now holds somebody else, so this press is a new entry and not a repetition of the
  // first.
  await type(/^Nombre completo/, 'Eleonora Paz');
  await press('Crear visitante');
  await screen.findByText('Código QR de acceso');
  const visitors = server.store
    .table(frequentVisitorTable)
    .where(({ createdBy }) => createdBy === server.people.owner._id);
  // Exactly three rows in this order: the namesake, the attempt whose answer was lost, and the new
  // visitor.
  expect(visitors).toMatchObject([form, { name: 'Nora', phone: '' }, { name: 'Eleonora Paz', phone: '' }]);
  expect(dialogs()).toEqual([['¿Enviar este también?', 'Tu primer intento sí llegó: Nora']]);
});

test.each<[string, (server: LocalServer) => Promise<unknown>]>([
  ['signs out', () => press('Cerrar sesión')],
  [
    'is signed out',
    (server) => {
      // Ending the sessions on the server tells the app nothing; the request after it makes the
      // app notice. Its own refusal is swallowed, as it is expected.
      server.sessions.endAll(server.people.resident._id);
      return act(() => unitsAPI.getAll().catch(() => undefined));
    },
  ],
])('the device keeps nothing about a visitor if the resident %s while they are sent again', async (_, leave) => {
  const server = await openScreen('CreateVisit', { as: 'resident' });
  // Joins all that is stored into one string, so the name is found under whatever key it lies.
  const stored = async () => JSON.stringify(await AsyncStorage.multiGet(await AsyncStorage.getAllKeys()));
  await fireEvent.changeText(await screen.findByPlaceholderText('Ej: Juan Pérez'), 'Ana Ruiz');
  server.faults.set({ mode: 'down', path: '/visits' });
  await press('Generar QR y registrar');
  await waitFor(() => expect(dialogs()).toHaveLength(1));
  // Shows that a failed attempt does leave the visitor on the device; without this the last check
  // could pass for want of anything to remove.
  expect(await stored()).toContain('Ana Ruiz');

  server.faults.set({ mode: 'none' });
  const { create: send } = visitsAPI;
  const create = jest.spyOn(visitsAPI, 'create').mockImplementationOnce((fields) => {
    // Holding starts only once `create` is called, so earlier requests to the same path are still
    // answered.
    server.faults.set({ mode: 'held', path: '/visits' });
    return send(fields);
  });
  // The answer is held back, so the test only starts the press here and does not wait for its end.
  await begin('Generar QR y registrar');
  await waitFor(() => expect(create).toHaveBeenCalled());
  await act(() => navigationRef.navigate('Profile'));
  await leave(server);
  await screen.findByText('Iniciar sesión');
  // Lets the held request go on after the sign-out: its late end must not put the visitor back
  // into storage.
  server.faults.set({ mode: 'none' });
  const refused = ['Ana Ruiz: No se pudo registrar la visita', 'Tu sesión terminó. Inicia sesión de nuevo.'];
  // The earlier connection failure is among the dialogs too, so this one is looked for and not
  // compared with the whole list.
  await waitFor(() => expect(dialogs()).toContainEqual(refused));
  expect(await stored()).not.toContain('Ana Ruiz');
});

test('a frequent visitor who was deactivated is still there; deleting leads back to the list that is open', async () => {
  const server = await openScreen('FrequentVisitors', { as: 'neighbor' });
  // Reads the table anew at each call, so it shows the state after the last action.
  const pass = () => server.store.table(frequentVisitorTable).find(({ name }) => name === 'Nereida Ibarra');
  await screen.findByText('Nereida Ibarra');
  await press(/^Ver QR/);
  await fireEvent.press(await screen.findByRole('button', { name: 'Desactivar' }));
  await screen.findByText('Visitante desactivado');
  expect(pass()).toMatchObject({ isActive: false });
  await fireEvent.press(await screen.findByRole('button', { name: 'Eliminar' }));
  await screen.findByText('Sin visitas frecuentes');
  // The list stands there once: deleting went back to it instead of opening a second one on top.
  expect(navigationRef.getRootState()?.routes.map(({ name }) => name)).toEqual(['MainTabs', 'FrequentVisitors']);
});
