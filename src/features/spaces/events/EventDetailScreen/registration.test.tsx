/*
 * Checks what happens when an event changes on the server between opening its page and pressing
 * the button. Each test opens the page as a neighbour, changes the server's data behind it and
 * then presses. Both then look at the page and at the stored registrants, since a right message
 * alone wouldn't prove that nothing was written.
 */
import { screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../../../server/app';
import { reservationTable } from '../../../../../server/domains/reservations';
import { dialogs, openScreen, press, sayYes } from '../../../../../tests/openScreen';

const yogaOf = ({ store }: LocalServer) =>
  store.table(reservationTable).find(({ event }) => event?.description === 'Yoga para todos')!;

/** Opens the event for somebody whose unit isn't registered. */
async function open() {
  let id = '';
  const server = await openScreen('EventsList', {
    as: 'neighbor',
    // Empties the list before the screen opens, so that the page offers to register, which the
    // last step of `open` waits for.
    before: (server) => {
      const yoga = yogaOf(server);
      id = yoga._id;
      yoga.event!.registrants = [];
    },
  });
  await press(/^Yoga para todos/);
  await screen.findByRole('button', { name: 'Inscribirme' });
  // Gives the stored event itself: the tests change it or read it directly, without the page
  // noticing.
  return { server, id, event: yogaOf(server).event! };
}

// The page still holds the old price when the record changes. The first press fetches the event
// anew, finds another cost, says so and registers nobody. It also puts the new price on the page,
// so the second press goes through.
test('nobody registers at a price that they haven’t seen', async () => {
  sayYes();
  const { event } = await open();
  Object.assign(event, { costType: 'PER_PERSON', cost: 12 });
  await press('Inscribirme');
  const said = /^El costo de «Yoga para todos» cambió: .*12\.00 por persona\.$/;
  await waitFor(() => expect(dialogs()).toEqual([['No se pudo inscribir', expect.stringMatching(said)]]));
  expect(event.registrants).toEqual([]);
  await screen.findAllByText(/^\D*12\.00 por persona$/);
  await press('Inscribirme');
  await screen.findByText('Listo, quedaste inscrito.');
  expect(event.registrants).toHaveLength(1);
});

test('if somebody else of the unit has registered it, that is shown, and their number stays', async () => {
  const { server, id, event } = await open();
  // Registers 3 people past the page, whose field still says 1. The press must find that
  // registration and show it, not overwrite the 3 with 1.
  await server.as('neighbor').post(`/events/${id}/register`, { peopleCount: 3 });
  await press('Inscribirme');
  await screen.findAllByText('Estás inscrito con 3 personas.');
  expect(event.registrants).toMatchObject([{ peopleCount: 3 }]);
});
