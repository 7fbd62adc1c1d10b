/*
 * Plays actions through real screens against a local server that loses or holds back one answer.
 * The table test opens a screen as a given person, presses a button whose answer gets lost, and
 * expects the same success message as on a good connection. The order matters there: the fault is
 * set after the button has been found, so that the requests needed to show the screen don't use it
 * up. The second test holds the first of two equal incidents, enters it again, and checks that the
 * person is asked and that one record is made.
 */
import { Alert } from 'react-native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../server/app';
import type { DemoPerson } from '../../server/demo';
import { chatTable } from '../../server/domains/intercom';
import { frequentVisitorTable } from '../../server/domains/frequentVisitors';
import { incidentTable } from '../../server/domains/incidentLog';
import { protocolTable } from '../../server/domains/protocols/records';
import { providerTable } from '../../server/domains/providers';
import { begin, openScreen, sayYes, type } from '../../tests/openScreen';
import { authAPI } from '@/api/auth';
import type { Routes } from '@/kit/routing/screens';
import { navigationRef } from '@/navigation/ref';

/**
 * One row of the table test. Only `params` and `first` run code of their own: `params` once the
 * server's data can be read, `first` when the screen is open.
 */
interface Case {
  screen: keyof Routes;
  as: DemoPerson;
  params?: (server: LocalServer) => object;
  /** What is done before the press whose answer gets lost. */
  first?: () => Promise<unknown>;
  press: string | RegExp;
  /** Where the lost answer would have come from, after so many others. */
  path: string;
  /**
   * How many matching requests pass before the fault strikes. Rows without it leave it undefined.
   */
  after?: number;
  said: string;
}

/**
 * Waits for an enabled button and takes the first match, since a pattern such as /^Eliminar/ can
 * fit a button in several rows of a list. It rejects if none turns up, so a button that stays
 * disabled fails the test here and not at the press.
 */
const button = async (name: string | RegExp) => (await screen.findAllByRole('button', { name, disabled: false }))[0];

test.each<Case>([
  { screen: 'Visits', as: 'owner', press: /^Eliminar/, path: '/visits/', said: 'Visita eliminada' },
  {
    screen: 'ProviderEdit',
    as: 'admin',
    params: ({ store }) => ({ provider: store.table(providerTable).all()[0] }),
    press: 'Eliminar proveedor',
    path: '/providers/',
    said: 'Proveedor eliminado',
  },
  {
    screen: 'FrequentVisitorDetail',
    as: 'neighbor',
    params: ({ store }) => {
      // The test depends on this name in the demo data: without that visitor the `!` lets
      // undefined through and reading `_id` throws.
      const visitor = store.table(frequentVisitorTable).find(({ name }) => name === 'Nereida Ibarra');
      return { visitorId: visitor!._id };
    },
    press: 'Desactivar',
    path: '/frequent-visitors/',
    said: 'Visitante desactivado',
  },
  {
    screen: 'ProtocolDetail',
    as: 'admin',
    // Has to be an active protocol, as the press is on "Desactivar".
    params: ({ store }) => ({ protocolId: store.table(protocolTable).find(({ isActive }) => isActive)!._id }),
    press: 'Desactivar',
    path: '/protocols/',
    said: 'Protocolo desactivado', // by the second request: it must not switch the protocol back on
  },
  {
    screen: 'Chat',
    as: 'neighbor',
    params: ({ store, people: { owner, neighbor } }) => {
      // True if both people take part, in whichever order the chat lists them.
      const areIn = (ids: readonly string[]) => [owner, neighbor].every(({ _id }) => ids.includes(_id));
      return { chatId: store.table(chatTable).find(({ participants }) => areIn(participants))!._id };
    },
    // The button that closes the conversation is looked for only after this menu has been pressed.
    first: async () => fireEvent.press(await button('Más opciones')),
    press: 'Cerrar conversación',
    path: '/intercom/chats/',
    said: 'Conversación cerrada',
  },
  {
    screen: 'EditUser',
    as: 'admin',
    params: ({ people }) => ({ userId: people.owner._id }),
    first: () => type(/^Teléfono/, '6123-4567'),
    press: 'Guardar cambios',
    path: '/users/',
    after: 1, // the person is read first
    said: 'Usuario actualizado',
  },
  {
    screen: 'MaintenanceFees',
    as: 'admin',
    // Changes a single fee, which is why the button says "1 cambio" and the message "1 unidad".
    first: () => type('Cuota en dólares de A 1-1A', '99'),
    press: 'Guardar 1 cambio',
    path: '/units/',
    said: 'Se guardó 1 unidad',
  },
  {
    screen: 'ServerHealth',
    as: 'operator',
    press: 'Guardar temporada',
    path: '/app-version',
    said: 'Temporada guardada',
  },
])('$press on $screen: a lost answer is no failure', async (each) => {
  sayYes();
  // Handed to `openScreen` while still empty and filled in place by `before`, because the ids are
  // known only once the server has its data. A new object in `before` would never reach the
  // screen. For rows without `params`, `Object.assign` gets undefined and changes nothing.
  const params = {};
  const before = (server: LocalServer) => Object.assign(params, each.params?.(server));
  const server = await openScreen(each.screen, { as: each.as, params: params as never, before });
  await each.first?.();
  const pressed = await button(each.press);
  // `times: 1` limits the fault to one request, so a repeat of it can be answered.
  server.faults.set({ mode: 'lost', path: each.path, after: each.after, times: 1 });
  await fireEvent.press(pressed);
  await screen.findByText(each.said);
});

test('the same incident entered again a minute later, while the first is on its way, is asked about', async () => {
  const server = await openScreen('CreateIncidentLog', { as: 'guard' });
  const enter = async () => {
    await fireEvent.press(await screen.findByRole('radio', { name: 'Equipo' }));
    await type(/^Descripción/, 'Música alta en el 5B');
  };
  // Answers an alert by pressing its first button at once, and keeps the calls so that the titles
  // can be compared below.
  const asked = jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => buttons?.[0].onPress?.());
  await enter();
  server.faults.set({ mode: 'held', path: '/incident-logs', times: 1 });
  await begin('Registrar');
  await act(() => navigationRef.goBack());
  // 60,000 ms, the minute between the two entries.
  server.clock.move(60_000);
  await authAPI.getProfile(); // any answer tells the time that the form fills in
  await act(() => navigationRef.navigate('CreateIncidentLog'));
  await enter();
  await begin('Registrar');
  // Lifted only after the second press, so that the first entry is still without an answer when
  // the second is made.
  server.faults.set({ mode: 'none' });
  // The whole list is compared: a second question, or another one, would fail too.
  await waitFor(() => expect(asked.mock.calls.map(([title]) => title)).toEqual(['¿Enviar este también?']));
  const made = server.store.table(incidentTable).where(({ description }) => description === 'Música alta en el 5B');
  // Two entries and one record: the held one and the repeat must not both be stored.
  expect(made).toHaveLength(1);
});
