/*
 * Runs the service pages against the test server and checks what a person sees, which addresses
 * are handed to the phone and what is left in the server's table. Each case opens a page under a
 * named account, presses its controls by their Spanish labels and waits for the next text. Faults
 * are set on the server in the midst of a case, so their place among the presses matters.
 */
import { Linking } from 'react-native';
import { fireEvent, screen } from '@testing-library/react-native';
import { serviceTable } from '../../../../server/domains/serviceCatalog';
import { gone, openScreen, press, sayYes } from '../../../../tests/openScreen';

const chooseKind = (name: string) => fireEvent.press(screen.getByRole('tab', { name }));

test("another kind never shows the former one's services, also when it cannot be loaded", async () => {
  const server = await openScreen('ServicesList', { as: 'guard' });
  await screen.findByText('Plomería Vega');
  expect(screen.queryByRole('button', { name: 'Publicar servicio' })).toBeNull(); // a guard posts nothing
  // The chip for suspended services is for managers, and a guard is not one of them.
  expect(screen.queryByRole('tab', { name: 'Suspendidos' })).toBeNull();

  // Set after the first list has arrived, so it strikes the request for the other kind while the
  // former cards could still be on the page.
  server.faults.set({ mode: 'error', path: '/service-catalog' });
  await chooseKind('Niñera');
  await screen.findByRole('button', { name: 'Reintentar' });
  expect(screen.queryByText('Plomería Vega')).toBeNull();
  server.faults.set({ mode: 'none' });
  await press('Reintentar');
  await screen.findByText('Rosario Cedeño');
});

test('each way to reach a service leads there as it was typed', async () => {
  // Stands in for the real call, so nothing is opened and each address is recorded in the order of
  // the presses.
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  await openScreen('ServiceDetail', {
    as: 'guard',
    params: {
      listing: {
        _id: '1',
        name: 'Ana',
        category: 'OTRO',
        phone: '6000-1122',
        email: 'ana@casa.example',
        website: 'HTTP://ana.example',
        address: 'Calle 50, Local 3',
      },
    },
  });
  await press(/^Llamar/);
  await press('WhatsApp');
  for (const link of screen.getAllByRole('link')) await fireEvent.press(link);
  // The two buttons come first, then the links from top to bottom, so the number is dialled twice.
  // It loses its dash, WhatsApp's has 507 in front, the website keeps its capitals, and in the
  // address a space becomes %20 and a comma %2C.
  expect(open.mock.calls.flat()).toEqual([
    'tel:60001122',
    'https://wa.me/50760001122',
    'tel:60001122',
    'mailto:ana@casa.example',
    'HTTP://ana.example',
    'https://www.google.com/maps/search/?api=1&query=Calle%2050%2C%20Local%203',
  ]);
  await screen.findByText('Este servicio ya no está disponible.'); // the server doesn't know this record
});

test('whoever posted a service reactivates it after a report, and deletes it', async () => {
  sayYes();
  const server = await openScreen('ServicesList', { as: 'twohomes' });
  // Looks into the table at each call, so it sees the new status and, after the deletion,
  // undefined.
  const find = () => server.store.table(serviceTable).find(({ name }) => name === 'Don Beto');
  await fireEvent.press(await screen.findByText('Don Beto'));
  await screen.findByText('• El número no existe');
  // Limited to one request for this record's status: the page must still lead back and the table
  // must hold ACTIVE.
  server.faults.set({ mode: 'lost', path: `/service-catalog/${find()?._id}/status`, times: 1 });
  await press('Reactivar');
  await gone(() => screen.queryByText('Eliminar')); // it leads back to the list
  expect(find()?.status).toBe('ACTIVE');
  await fireEvent.press(await screen.findByText('Don Beto'));
  await press('Eliminar');
  await gone(() => screen.queryByText('Don Beto'));
  expect(find()).toBeUndefined();
});

test('a page that is opened without a service says so', async () => {
  await openScreen('ServiceDetail', { as: 'guard' });
  await screen.findByText('Este servicio ya no está disponible.');
});
