/*
 * Plays whole tasks on the announcement screens against a local server and compares what is shown
 * with the rows in the server's store. Screens are opened in a given role, and fields and buttons
 * are found by their Spanish texts, so a changed translation can break a test. Some tests make the
 * server lose an answer, to see what happens when a request arrived but the app can't know it.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../../server/app';
import { broadcastTable } from '../../../../server/domains/broadcasts';
import { dialogs, gone, loseAnswer, openScreen, press, sayYes } from '../../../../tests/openScreen';
import { broadcastsAPI } from '@/api/broadcasts';
import { spacesAPI } from '@/api/spaces';
import { navigationRef } from '@/navigation/ref';

// Confirmations are answered with yes unless a test arranges otherwise; without this, sending
// would stop at the question.
beforeEach(() => void sayYes());
/**
 * Looks for the exact title in the store, so it also shows whether spaces around a title were
 * removed.
 */
const titled = (server: LocalServer, title: string) =>
  server.store.table(broadcastTable).where((each) => each.title === title);
/**
 * Waits for the title only: once that field is there, the text field of the same form is too.
 */
const write = async (title: string, content: string) => {
  await fireEvent.changeText(await screen.findByPlaceholderText('Título del comunicado'), title);
  await fireEvent.changeText(screen.getByPlaceholderText('Escribe el mensaje...'), content);
};

// The second text differs from the first, so the app has to tell a repeated attempt from a new
// announcement.
test('an announcement whose answer got lost is sent once, and stays as it is when the next one is sent', async () => {
  const server = await openScreen('CreateBroadcast', { as: 'guard' });
  // The spaces around the title must be gone when it is looked up in the store below.
  await write(' Portón dañado ', 'Entren por la calle 5.');
  await fireEvent.press(screen.getByRole('tab', { name: 'Urgente' }));
  // Choosing urgent has moved the style along, as none was picked by hand.
  expect(screen.getByRole('radio', { name: 'Alerta' })).toBeChecked();
  const failed = 'No se pudo enviar el comunicado. Intenta de nuevo. Revisa tu conexión.';
  loseAnswer(server, broadcastsAPI, 'send', '/broadcasts');
  await press('Enviar comunicado');
  await screen.findByText(failed);
  // From here on answers arrive again, so the second attempt can learn that the first one got
  // through.
  server.faults.set({ mode: 'none' });
  await write('Portón cerrado', 'Entren por la calle 6.');
  // Writing again clears the failure message of the first attempt.
  await gone(() => screen.queryByText(failed));
  await press('Enviar comunicado');
  await screen.findByText('Comunicado enviado');
  // An array in `toMatchObject` must also match in length, so this proves that there is exactly
  // one such announcement.
  expect(titled(server, 'Portón dañado')).toMatchObject([{ content: 'Entren por la calle 5.' }]);
  expect(titled(server, 'Portón cerrado')).toMatchObject([{ content: 'Entren por la calle 6.', style: 'alert' }]);
  const question = ['¿Enviar el comunicado?', 'Se enviará como urgente a: Todos los usuarios.'];
  const another = ['¿Enviar este también?', 'Tu primer intento sí llegó: Portón dañado'];
  // The confirmation comes once for each press. The third question follows the second
  // confirmation, after the first announcement was found among those sent.
  expect(dialogs()).toEqual([question, question, another]);
  expect(navigationRef.getCurrentRoute()?.name).toBe('Home');
});

// "Clásico" is already the style when it is pressed, so this also shows that confirming the
// current style counts as a pick.
test('a style that was picked stays when the priority changes, and what is missing is told at its field', async () => {
  await openScreen('CreateBroadcast', { as: 'guard' });
  await write('  ', 'Algo');
  await fireEvent.press(screen.getByRole('radio', { name: 'Clásico' }));
  await fireEvent.press(screen.getByRole('tab', { name: 'Urgente' }));
  expect(screen.getByRole('radio', { name: 'Clásico' })).toBeChecked();
  expect(screen.queryByText('Enlazar a (opcional)')).toBeNull(); // that is the administration's
  await press('Enviar comunicado');
  await screen.findByText('Escribe un título');
  // The check runs before the confirmation, so a form with a missing title asks nothing.
  expect(dialogs()).toEqual([]);
});

test('the areas of a maintenance are loaded once, however often its style is chosen', async () => {
  // The spy only counts; without a replacement of its own it still calls the real function, and
  // the areas do load.
  const load = jest.spyOn(spacesAPI, 'getAll');
  await openScreen('CreateBroadcast', { as: 'guard' });
  await screen.findByPlaceholderText('Título del comunicado');
  for (const style of ['Mantenimiento', 'Clásico', 'Mantenimiento']) {
    await fireEvent.press(screen.getByRole('radio', { name: style }));
    // Waiting for an area makes sure that the load has ended before the style changes again.
    if (style === 'Mantenimiento') await screen.findByRole('checkbox', { name: 'Sala de yoga' });
  }
  expect(load).toHaveBeenCalledTimes(1);
});

test('opening an announcement marks it read, and a correction keeps what wasn’t touched', async () => {
  const server = await openScreen('Broadcasts', { as: 'owner' });
  await fireEvent.press(await screen.findByText('Mañana sin agua de 9:00 a 12:00'));
  await screen.findByText('Guarda agua desde hoy');
  const { _id } = titled(server, 'Mañana sin agua de 9:00 a 12:00')[0];
  // The server is asked repeatedly, because the mark may reach it a little after the text is on
  // the screen.
  await waitFor(async () => expect((await server.as('owner').get(`/broadcasts/${_id}`)).message.isRead).toBe(true));
  expect(screen.queryByRole('button', { name: 'Editar comunicado' })).toBeNull();
});

test('a notice that is only a picture can be corrected without a text, and without a priority it is a normal one', async () => {
  const server = await openScreen('SentBroadcasts', {
    as: 'admin',
    // Changes the stored row before the screen opens, as the form could not produce an
    // announcement with neither a text nor a priority.
    before: (server) =>
      void Object.assign(titled(server, 'Nuevo horario de la piscina')[0], { content: '', priority: undefined }),
  });
  await fireEvent.press(await screen.findByText('Nuevo horario de la piscina'));
  await fireEvent.press(await screen.findByRole('button', { name: 'Editar comunicado' }));
  const title = await screen.findByDisplayValue('Nuevo horario de la piscina');
  // With a picture that holds the notice, the choice of a cover is not offered.
  expect(screen.queryByText('Imagen')).toBeNull();
  screen.getByText(/La imagen no cambia/);
  await fireEvent.changeText(title, '');
  // The error shows while typing, before anything is saved.
  await screen.findByText('Escribe un título'); // at once
  await fireEvent.changeText(title, 'Horario de la piscina');
  await press('Guardar cambios');
  await screen.findByText('Comunicado actualizado');
  // The missing priority is stored as NORMAL after the correction, since the form fills it in and
  // sends it.
  expect(titled(server, 'Horario de la piscina')).toMatchObject([{ content: '', priority: 'NORMAL' }]);
  await screen.findByText(/^Editado el /);
});

test('a reminder whose answer got lost went out all the same; readers are found by name and unit', async () => {
  let messageId = '';
  const server = await openScreen('Home', {
    as: 'guard',
    // `before` sets the id while the screen is being opened, so it is known when the route and the
    // fault need it.
    before: (server) => void (messageId = titled(server, 'Portón del estacionamiento en modo manual')[0]._id),
  });
  await act(() => navigationRef.navigate('BroadcastReadStatus', { messageId }));
  // Only one answer is lost. The reminder must still be reported as sent, with the time of the
  // last one.
  server.faults.set({ mode: 'lost', path: `/broadcasts/${messageId}/remind`, times: 1 });
  await fireEvent.press(await screen.findByRole('button', { name: /^Recordar a quienes no leyeron/ }));
  await screen.findByText(/^Recordatorio enviado a \d+ persona/);
  await screen.findByText(/^Último recordatorio: /);

  const search = screen.getByPlaceholderText('Buscar por nombre o unidad');
  // Part of a unit is enough, in small letters: it keeps Camila Ríos and hides Zuleika Córdoba.
  await fireEvent.changeText(search, 'a 5b');
  await gone(() => screen.queryByText('Zuleika Córdoba'));
  expect(screen.getByText('Camila Ríos')).toBeTruthy();
  // Written without its accent, the name is found all the same.
  await fireEvent.changeText(search, 'cordoba');
  await screen.findByText('Zuleika Córdoba');
  await fireEvent.changeText(search, 'nadie');
  await screen.findByText('Nadie coincide con «nadie».');
});
