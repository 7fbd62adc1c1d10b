/*
 * Checks the building screens from the operator's side, against a test server whose records can be
 * read and changed directly. The pure helpers for columns, aliases and coordinates are tested with
 * tables of values; the rest opens a screen, types and presses as a user would, and then compares
 * both the screen and the server's records. Faults are set just before the step that should meet
 * them: 'error' leaves the record as it was, while 'lost' lets the change happen and loses the
 * answer. Texts are matched in Spanish, so a changed translation can fail a test.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { dialogs, gone, openScreen, press, sayYes, type } from '../../../../tests/openScreen';
import { propertiesAPI } from '@/api/properties';
import { getPropertyColumns } from './columns';
import { locationOf, validateCoords } from './EditPropertyScreen/coordinates';
import { cleanEmailAlias, suggestEmailAlias } from './EditPropertyScreen/emailAlias';

/**
 * The order of the keys matters: the test that opens a building pairs these values with the field
 * labels by position.
 */
const BAHIA = { name: 'PH Bahía', address: 'Calle 50', city: 'Panamá', country: 'Panamá' };

// The widths sit on the edges: 899 is the last with one column, 900 the first with two and 1400
// the first with three. Android keeps one column even at 1400.
test.each([
  [899, 'web', 1],
  [900, 'web', 2],
  [1400, 'web', 3],
  [1400, 'android', 1],
])('a window of %i on %s shows %i columns', (width, platform, columns) => {
  expect(getPropertyColumns(width, platform)).toBe(columns);
});

test("an address before the @ is cleaned as it is typed, and suggested from the building's name", () => {
  // Typing drops the accented letter (Bahía becomes baha), whereas the suggestion below keeps its
  // base letter (Peñón becomes penon). What follows the @ is cut off.
  expect(cleanEmailAlias('PH.Bahía-2@telqa.example')).toBe('ph.baha-2');
  // 45 letters go in and 40 stay, the longest alias that can be typed.
  expect(cleanEmailAlias('x'.repeat(45))).toHaveLength(40);
  // A name without a usable letter or digit suggests '' and not some made-up alias.
  expect([suggestEmailAlias('PH Peñón 2'), suggestEmailAlias('·¡!·')]).toEqual(['phpenon2', '']);
});

const PAIR = 'Completa latitud y longitud, o deja las dos vacías';
const RANGE = 'La latitud va de -90 a 90';
// Each row has the two inputs, the expected errors and the place to store. Null means that both
// fields are blank, undefined that the input is wrong. `Number` would accept '8.', '+8' and '1e1',
// so these rows hold the stricter rule for how a number is written. For '95' with no longitude,
// the range error comes alone, without the one about the pair.
test.each([
  ['8,98', '-79.52', {}, { latitude: 8.98, longitude: -79.52 }],
  ['', ' ', {}, null],
  ['8.98', '', { longitude: PAIR }, undefined],
  ['95', '', { latitude: RANGE }, undefined],
  ['8.', '-79', { latitude: RANGE }, undefined],
  ['+8', '-79', { latitude: RANGE }, undefined],
  ['1e1', '-79', { latitude: RANGE }, undefined],
])('the coordinates "%s" and "%s"', async (latitude, longitude, wrong, stored) => {
  const es: Record<string, string> = { 'propertyForm.errors.lat': RANGE, 'propertyForm.errors.latLngPair': PAIR };
  expect(validateCoords({ latitude, longitude }, ((key: string) => es[key]) as never)).toEqual(wrong);
  // `toEqual` tells null from undefined here, and callers depend on the difference: null clears a
  // stored pin.
  expect(locationOf({ latitude, longitude })).toEqual(stored);
});

test('buildings are switched and deleted one by one, and stay as they were when the server refuses', async () => {
  const server = await openScreen('Properties', { as: 'operator' });
  sayYes();
  const almendros = await screen.findByLabelText('Edificio activo: Edificio Los Almendros');
  // `times: 1` lets just one request fail, so that the same switch can be tried again below.
  server.faults.set({ mode: 'error', path: '/properties', times: 1 });
  await fireEvent(almendros, 'valueChange', false);
  await waitFor(() =>
    expect(dialogs()).toContainEqual(['No se pudo cambiar el estado del edificio', expect.any(String)]),
  );
  // The record is compared, too, because the dialog alone wouldn't show that the server kept the
  // old state.
  expect(server.second.isActive).toBe(true);

  // Now the server does switch the building off but its answer is lost; the screen must still
  // report success.
  server.faults.set({ mode: 'lost', path: '/properties', times: 1 });
  await fireEvent(almendros, 'valueChange', false);
  await screen.findByText('Edificio desactivado');
  expect(server.second.isActive).toBe(false);
  expect(screen.getByLabelText('Edificio activo: PH Vista del Mar')).toHaveProp('on', true);

  // No fault is set for this one: the server itself refuses to delete this building, and accepts
  // the next.
  await press('Eliminar el edificio PH Vista del Mar');
  await waitFor(() => expect(dialogs()).toContainEqual(['No se pudo eliminar el edificio', expect.any(String)]));
  await press('Eliminar el edificio PH Costa Serena');
  await gone(() => screen.queryByText('PH Costa Serena'));
});

test('a building is opened once, also when the answer gets lost, and leads on to its first administrator', async () => {
  const { create } = propertiesAPI;
  // The real `create` runs before the error is thrown, so the building already exists when the
  // screen sees a failure. A plain second attempt would leave two.
  jest.spyOn(propertiesAPI, 'create').mockImplementationOnce(async (fields) => {
    await create(fields);
    throw new Error('Network Error');
  });
  const server = await openScreen('CreateProperty', { as: 'operator' });
  await screen.findByText('Información básica');
  // The first press comes with an empty form, to see that the missing city is reported.
  await press('Crear edificio');
  await screen.findByText('Ingresa la ciudad');
  for (const [at, text] of Object.values(BAHIA).entries()) {
    await type(['Nombre del edificio', 'Dirección', 'Ciudad', 'País'].map((each) => new RegExp(`^${each}`))[at], text);
  }
  await press('Crear edificio');
  await screen.findByText('No hay administradores asignados a este edificio');
  const made = server.store.properties.where(({ name }) => name === BAHIA.name);
  // `toMatchObject` also compares the length of an array, so a duplicate building fails here.
  expect(made).toMatchObject([{ ...BAHIA, settings: { maxAdvanceReservationDays: 30, allowBrokerListings: true } }]);
  // A phone left blank is not sent for a new building. When an existing one is edited, '' is
  // stored instead, as the next test shows.
  expect(made[0]).not.toHaveProperty('phone');
});

describe('the settings of a building', () => {
  const open = async () => {
    const server = await openScreen('Properties', {
      as: 'operator',
      // The pin is put in before the screen opens, so that the form starts with a place to change,
      // hide or empty.
      before: ({ second }) => Object.assign(second.settings!, { brokerLocation: { latitude: 8.9, longitude: -79.5 } }),
    });
    await screen.findByText('Edificio Los Almendros');
    await press('Editar Edificio Los Almendros');
    await screen.findByText('Asistente IA');
    return server;
  };
  const isSaved = () => screen.findByText('Edificio actualizado');

  test('what is emptied is stored as empty; a wrong place that is hidden is left as it was', async () => {
    const server = await open();
    await type('Teléfono', '');
    await type('Latitud', '95');
    await press('Guardar');
    await screen.findByText(RANGE);
    // With listings switched off, the coordinates are hidden and no longer hold up saving. The 95
    // typed above must not be stored: the latitude stays 8.9.
    await fireEvent(screen.getByLabelText('Permitir rentar o vender'), 'valueChange', false);
    await press('Guardar');
    await isSaved();
    const settings = { allowBrokerListings: false, brokerLocation: { latitude: 8.9 }, maxAdvanceReservationDays: 30 };
    expect(server.second).toMatchObject({ phone: '', settings });
  });

  test('an address doesn’t begin or end with a point, or have two in a row', async () => {
    const server = await open();
    for (const wrong of ['.ventas', 'ventas.', 'los..almendros']) {
      await type('Dirección de envío', wrong);
      await press('Guardar');
      await screen.findByText(/^La dirección no empieza ni termina con punto/);
    }
    await type('Dirección de envío', 'los.almendros');
    // The message goes as soon as the alias is right, before anything is saved.
    expect(screen.queryByText(/^La dirección no empieza/)).toBeNull();
    await press('Guardar');
    await isSaved();
    expect(server.second.emailAlias).toBe('los.almendros');
  });

  test('an emptied pin is gone', async () => {
    const server = await open();
    await type('Latitud', '');
    await type('Longitud', '');
    await press('Guardar');
    await isSaved();
    // Null, not a missing key: two blank fields are a wish to remove the pin.
    expect(server.second.settings?.brokerLocation).toBeNull();
  });

  test('another provider asks for its own key and model; what was saved of the building is not sent again', async () => {
    const server = await open();
    sayYes();
    await screen.findByPlaceholderText(/configurada/);
    // This key is typed for the provider that is about to be left. After the change to Claude,
    // saving must ask for a key again and not pass this one on.
    await type(/^Clave de API/, 'de gemini');
    await fireEvent.press(screen.getByRole('radio', { name: 'Claude' }));
    await type(/^Nombre del edificio/, 'Los Almendros');
    await press('Guardar');
    await screen.findByText('Ingresa la clave de API del proveedor elegido');
    await type(/^Clave de API/, 'de claude');

    server.faults.set({ mode: 'error', path: '/ai-config', after: 1, times: 1 }); // its settings are read first
    await press('Guardar');
    // The first part of the save went through and the second failed, so the dialog has to say that
    // something was saved.
    await waitFor(() => expect(dialogs()).toContainEqual(['Error', expect.stringContaining('se guardaron')]));
    expect(server.second.name).toBe('Los Almendros');
    // A change from elsewhere makes a repeated request visible: if the second save sent the
    // building again, this name would be overwritten.
    server.second.name = 'Changed by somebody else';
    await press('Guardar');
    await isSaved();
    expect(server.second.name).toBe('Changed by somebody else');
    const config = await server.as('operator').get(`/ai-config?propertyId=${server.second._id}`);
    // `toEqual` allows no further fields, so the answer tells that there is a key without
    // containing it.
    expect(config).toEqual({ provider: 'claude', model: '', hasKey: true });
  });
});

test('administrators are named, made supervisors and removed', async () => {
  const server = await openScreen('Properties', { as: 'operator' });
  sayYes();
  await screen.findByText('PH Vista del Mar');
  await press('Administradores de PH Vista del Mar');
  const supervisor = await screen.findByLabelText('Supervisor: Marisol Quintero');

  // After a refusal the switch must be off again; after a lost answer, further down, it must end
  // up on.
  server.faults.set({ mode: 'error', path: '/users', times: 1 });
  await fireEvent(supervisor, 'valueChange', true);
  await screen.findByText('Algo salió mal en el servidor.');
  expect(screen.getByLabelText('Supervisor: Marisol Quintero')).toHaveProp('on', false);
  server.faults.set({ mode: 'lost', path: '/users', times: 1 });
  await fireEvent(supervisor, 'valueChange', true);
  await screen.findByText('Supervisor activado');

  await press('Crear administrador');
  await screen.findByText('Información del administrador');
  // The spaces around the email are deliberate: the login below uses the address without them.
  const typed = { Nombre: 'Rita', Apellido: 'Sáenz', 'Correo electrónico': ' rita@casa.com ', Teléfono: '6000-1234' };
  for (const [label, text] of Object.entries(typed)) await type(new RegExp(`^${label}`), text);
  await type(/^Contraseña/, '12345');
  await press('Crear administrador');
  await screen.findByText('La contraseña debe tener al menos 6 caracteres');
  // Six spaces meet the minimum of 6 where '12345' does not. A password is taken as typed, never
  // trimmed.
  await type(/^Contraseña/, '      ');
  await press('Crear administrador');
  await screen.findByLabelText('Supervisor: Rita Sáenz');
  // Logging in proves what was stored: a rejected request would fail the test here.
  await server.as().post('/auth/login', { email: 'rita@casa.com', password: '      ' });

  await press('Crear administrador');
  await screen.findByText('Información del administrador');
  for (const [label, text] of Object.entries(typed)) await type(new RegExp(`^${label}`), text);
  // This address already has an account, so the name typed above is ignored: the list shows the
  // owner's own name, and the dialog says that the old password still counts.
  await type(/^Correo/, server.people.owner.email);
  await type(/^Contraseña/, 'una nueva');
  await press('Crear administrador');
  await screen.findByLabelText(`Supervisor: ${server.people.owner.firstName} ${server.people.owner.lastName}`);
  expect(dialogs()).toContainEqual([
    `${server.people.owner.email} ya tenía una cuenta`,
    expect.stringContaining('su contraseña de siempre'),
  ]);

  await press('Quitar a Rita Sáenz de PH Vista del Mar');
  // This wording belongs to the case in which the server deleted the account along with the role.
  await screen.findByText('Se eliminó la cuenta de Rita Sáenz');
  expect(screen.queryByLabelText('Supervisor: Rita Sáenz')).toBeNull();
});
