/*
 * Plays an owner through two broker screens and checks the server's records as well as the words
 * on the screen. Both tests change something behind the app's back, a lost response in one and an
 * edited record in the other, so the order of steps matters: the change has to come before the
 * press that runs into it.
 */
import { Alert, AppState, Linking } from 'react-native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { listingTable } from '../../../../server/domains/broker/records';
import { dialogs, gone, openScreen, press, sayYes, type } from '../../../../tests/openScreen';

test('an owner always gets at the address that activates the account, until it is active', async () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  const server = await openScreen('BrokerMyListings', { as: 'owner' });
  await screen.findByText('Activa');
  await press(/^Torre A/);
  await screen.findByText('Generar un enlace nuevo');

  // The former address is dead, though the app never hears of the new one.
  server.faults.set({ mode: 'lost', path: '/broker', times: 1 });
  await press('Generar un enlace nuevo');
  await screen.findByText('Generamos un enlace nuevo.');
  await press('Activar mi cuenta');
  // The address opened last has to be the live one: posting to it activates the account, which the
  // former address could no longer do.
  const page = open.mock.lastCall![0];
  expect(await server.as().post(page)).toContain('Tu cuenta está activa');

  const listening = jest.mocked(AppState.addEventListener).mock.calls;
  // Plays the app's return to the front by calling the registered `change` listeners. The
  // invitation to activate must then disappear without a press.
  await act(() => listening.forEach(([event, tell]) => event === 'change' && tell('active')));
  await gone(() => screen.queryByText('Activa tu cuenta en Telqa Broker'));
});

test('a corrected title and fee leave the new price alone, and a flat that was withdrawn meanwhile is offered only after a yes', async () => {
  const params = { unitId: '' };
  const server = await openScreen('BrokerListingForm', {
    as: 'owner',
    params,
    // Fills the object that was already handed over as `params`, because the unit's id is known
    // only once the server has its units.
    before: ({ units }) => void (params.unitId = units['A-5B']._id),
  });
  const listing = server.store.table(listingTable).find(({ unitId }) => unitId === params.unitId)!;
  await type(/^Título/, 'Con vista al parque');
  await type(/^Cuota de mant/, '199');
  await fireEvent(screen.getByLabelText(/^Autorizo/), 'valueChange', true);
  // Changed after the form was filled in, so the form knows neither the new price nor the
  // withdrawal.
  listing.fields.pricing.salePrice = 444_000;
  listing.status = 'withdrawn';

  // Answers the question with its first button, after which the listing must still be withdrawn.
  const ask = jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => buttons?.[0].onPress?.());
  await press('Publicar en Telqa Broker');
  await waitFor(() => expect(ask).toHaveBeenCalled());
  expect(listing.status).toBe('withdrawn');
  sayYes();
  await press('Publicar en Telqa Broker');
  await screen.findByText('Tu unidad se publicó en Telqa Broker.');
  expect(dialogs()).toEqual([['¿Volver a publicar?', expect.stringMatching(/^La publicación se retiró/)]]);
  expect(listing).toMatchObject({
    status: 'active',
    fields: { content: { title: 'Con vista al parque' }, pricing: { salePrice: 444_000, maintenanceFee: 199 } },
  });
});
