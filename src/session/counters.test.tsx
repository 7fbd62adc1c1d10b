import { screen, waitFor } from '@testing-library/react-native';
import { openScreen } from '../../tests/openScreen';

test('live notices raise the badges of this building, and are told of wherever they come from', async () => {
  const server = await openScreen('Home', { as: 'resident' });
  const user = server.people.resident._id;
  const tell = (type: string, title: string, { _id: propertyId, name: propertyName } = server.building) =>
    server.emit({ user }, 'notification', { type, title, propertyId, propertyName });
  const tab = (name: string) => screen.getByRole('tab', { name });

  await screen.findByRole('tab', { name: 'Avisos, 4 pendientes' });
  // The line may still be opening: what is said before reaches nobody.
  await waitFor(() => {
    server.emit({ user }, 'newMessage');
    screen.getByText('Tienes un mensaje nuevo');
  });

  tell('REPORT_MESSAGE', 'Respondieron tu reporte');
  await screen.findByText('Respondieron tu reporte');
  tab('Avisos, 5 pendientes');
  tell('visit_pending', 'Llegó tu visita');
  await screen.findByText('Llegó tu visita');
  tab('Avisos, 7 pendientes'); // one more notice, and one more visit that waits
  tell('visit_pending', 'Llegó tu visita', server.second);
  await screen.findByText(`${server.second.name} · Llegó tu visita`);
  tab('Avisos, 7 pendientes');
});
