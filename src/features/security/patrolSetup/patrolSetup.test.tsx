/*
 * Drives the patrol setup screen against a test server and checks both what it shows and what the
 * server's tables hold. Each test opens the screen as an administrator, then types and presses by
 * the Spanish labels that a user meets. The cases are the awkward ones: answers that come late or
 * get lost, a point deleted while a route is being put together, and records that change on the
 * server while their form is open.
 */
import { Alert } from 'react-native';
import { act, fireEvent, screen } from '@testing-library/react-native';
import { pointTable, routeTable } from '../../../../server/domains/patrol/points';
import { begin, gone, loseAnswer, openScreen, press, sayYes, type } from '../../../../tests/openScreen';
import { patrolAPI } from '@/api/patrol';

beforeEach(() => void sayYes());

const open = async () => {
  const server = await openScreen('ManagePatrol', { as: 'admin' });
  // Waits for the form's heading, so that no test acts before the screen has its content.
  await screen.findByText('Nuevo punto de control');
  return server;
};
const fill = (label: RegExp, text: string) => type(label, text);

test('a save that ends late leaves alone what was opened meanwhile', async () => {
  const server = await open();
  const points = server.store.table(pointTable);
  await fill(/^Nombre/, 'Cuarto de basura');
  // Holds the request back, which keeps the save running while the test opens another point.
  // Setting the mode to none below lets it finish.
  server.faults.set({ mode: 'held', path: '/patrol/control-points' });
  await begin('Crear punto');
  await press('Ver el código QR de Piscina');
  await press('Editar');
  server.faults.set({ mode: 'none' });
  await screen.findByText('Punto creado');
  await screen.findByText('Cuarto de basura');
  // The save has ended and its point is listed, yet the form still holds the point opened in the
  // meantime.
  expect(screen.getByDisplayValue('Piscina')).toBeTruthy();
  expect(points.where(({ name }) => name === 'Cuarto de basura')).toHaveLength(1);
});

test('a point whose answer got lost is created once', async () => {
  const server = await open();
  const create = patrolAPI.createControlPoint;
  // The real call runs first and the error follows, so the server has the point while the screen
  // sees a network failure. Only the first call is replaced; a repeat would reach the server and
  // show up as a second row.
  jest.spyOn(patrolAPI, 'createControlPoint').mockImplementationOnce(async (...fields) => {
    await create(...fields);
    throw Object.assign(new Error('Network Error'), { code: 'ERR_NETWORK' });
  });
  await fill(/^Nombre/, 'Cuarto de basura');
  await press('Crear punto');
  await screen.findByText('Punto creado');
  expect(server.store.table(pointTable).where(({ name }) => name === 'Cuarto de basura')).toHaveLength(1);
});

test('a point that nobody heard of is listed when the next one is asked about, and both stand', async () => {
  const server = await open();
  await fill(/^Nombre/, 'Cuarto de basura');
  loseAnswer(server, patrolAPI, 'createControlPoint', '/patrol/control-points');
  await press('Crear punto');
  await screen.findByText(/^No se pudo crear el punto/);
  server.faults.set({ mode: 'none' });
  const asked = jest.spyOn(Alert, 'alert').mockImplementation(() => undefined);
  await fill(/^Nombre/, 'Azotea');
  await begin('Crear punto');
  await screen.findByText('Cuarto de basura');
  const [title, message, buttons] = asked.mock.lastCall!;
  expect([title, message]).toEqual(['¿Enviar este también?', 'Tu primer intento sí llegó: Cuarto de basura']);
  // The last button is the one that agrees to send the second point as well.
  await act(async () => buttons?.at(-1)?.onPress?.());
  await screen.findByText('Azotea');
  const names = server.store
    .table(pointTable)
    .all()
    .map(({ name }) => name);
  // The table holds other points already; the two new ones come last, in the order of their
  // creation.
  expect(names.slice(-2)).toEqual(['Cuarto de basura', 'Azotea']);
});

test('stops stand in the order in which they were pressed; a deleted point leaves the form', async () => {
  const server = await open();
  await fireEvent.press(screen.getByRole('tab', { name: /^Rutas/ }));
  // Sent while still empty, to see that the name and the stops are both asked for.
  await press('Crear ruta');
  await screen.findByText('La ruta necesita un nombre.');
  screen.getByText('Elige al menos un punto (en el orden del recorrido).');

  const chip = (name: string | RegExp) => fireEvent.press(screen.getByRole('checkbox', { name }));
  await fill(/^Nombre/, 'Ronda corta');
  for (const name of ['Piscina', 'Portón principal', 'Estacionamientos']) await chip(name);
  // Three presses made Piscina stop 1, Portón principal 2 and Estacionamientos 3. This one takes
  // Piscina out, and the others move up to 1 and 2.
  await chip('Piscina, parada 1');
  // Its label is the bare name again, now that it is no stop. Pressed once more, it joins at the
  // end as stop 3.
  await chip('Piscina');
  screen.getByRole('checkbox', { name: 'Piscina, parada 3' });

  await fireEvent.press(screen.getByRole('tab', { name: /^Puntos/ }));
  await press('Eliminar Portón principal');
  await gone(() => screen.queryByRole('button', { name: 'Eliminar Portón principal' }));
  await fireEvent.press(screen.getByRole('tab', { name: /^Rutas/ }));
  await fireEvent.press(screen.getByRole('tab', { name: 'Ambos' }));
  await press('Crear ruta');
  await screen.findByText('Ruta creada');
  const route = server.store.table(routeTable).find(({ name }) => name === 'Ronda corta')!;
  const names = route.controlPoints.map((id) => server.store.table(pointTable).get(id)?.name);
  expect([names, route.assignedRoles]).toEqual([
    ['Estacionamientos', 'Piscina'],
    ['ADMIN', 'SECURITY'],
  ]);
});

test('what a colleague changes in a point or route while its form is open stays, also a stop that is new', async () => {
  const server = await open();
  const pool = server.store.table(pointTable).find(({ name }) => name === 'Piscina')!;
  await press('Ver el código QR de Piscina');
  await press('Editar');
  // Written straight into the server's row, so the open form still has the old location. The test
  // passes only if saving the description does not send that old value back over the new one.
  Object.assign(pool, { location: 'Azotea' });
  await fill(/^Descripción/, 'La reja');
  await press('Guardar cambios');
  await screen.findByText('Punto actualizado');
  expect(pool).toMatchObject({ location: 'Azotea', description: 'La reja' });

  await fireEvent.press(screen.getByRole('tab', { name: /^Rutas/ }));
  await press('Editar la ruta Apertura');
  const route = server.store.table(routeTable).find(({ name }) => name === 'Apertura')!;
  // This point is made past the screen, whose list does not know it. Renaming the route must still
  // keep it as a stop.
  const { controlPoint } = await server.as('admin').post('/patrol/control-points', { name: 'Gimnasio', location: '' });
  Object.assign(route, { controlPoints: [controlPoint._id] });
  await fill(/^Nombre/, 'Apertura corta');
  await press('Guardar cambios');
  await screen.findByText('Ruta actualizada');
  expect(route).toMatchObject({ name: 'Apertura corta', controlPoints: [controlPoint._id] });
});
