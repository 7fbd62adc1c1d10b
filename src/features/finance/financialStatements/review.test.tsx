/*
 * Takes one draft statement through notes, a change of month and publication on the admin's
 * screen, while the local server is told to fail at set points. The notes typed at the start are
 * never typed again, so their presence in the field and in the published record shows that they
 * survived each step.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { incomeStatementTable } from '../../../../server/domains/financialStatement';
import type { LocalServer } from '../../../../server/app';
import { dialogs, openScreen, press, sayYes } from '../../../../tests/openScreen';

test('notes outlive a failed save and a change of month, and go out with the report', async () => {
  sayYes();
  // Filled in by the before callback, which gets the server; the fault paths below are built from
  // it.
  let statementId = '';
  const draftOf = ({ store }: LocalServer) =>
    store.table(incomeStatementTable).find(({ status }) => status === 'DRAFT')!;
  const server = await openScreen('FinancialStatements', {
    as: 'admin',
    clock: '2026-08-11T15:00:00-05:00',
    before: (started) => void (statementId = draftOf(started)._id),
  });
  await screen.findByText('Junio 2026');
  await press('Junio 2026, Borrador');
  // A function, so that each call finds the field as it is rendered at that moment.
  const notes = () => screen.getByLabelText('Notas de la administración');
  await screen.findByText('Mes de cierre detectado: junio');
  expect(screen.getByRole('radio', { name: 'julio, datos parciales' })).toBeTruthy();

  await fireEvent.changeText(notes(), 'Suben las cuotas');
  server.faults.set({ mode: 'error', path: `/financial-statements/${statementId}`, times: 1 });
  await press('Guardar notas');
  await screen.findByText('Algo salió mal en el servidor.');
  // The server changes the month and publishes the report, but its responses get lost.
  server.faults.set({ mode: 'lost', path: `/financial-statements/${statementId}`, times: 1 });
  await fireEvent.press(screen.getByRole('radio', { name: 'abril' }));
  await screen.findByText('Abril 2026');
  expect(notes().props.value).toBe('Suben las cuotas');
  server.faults.set({ mode: 'lost', path: `/financial-statements/${statementId}/publish`, times: 1 });
  await press('Publicar informe');
  await screen.findByText('Informe de Abril 2026 publicado');
  // Read from the server's store, since the screen alone cannot show that the notes were saved.
  expect(server.store.table(incomeStatementTable).get(statementId)).toMatchObject({
    status: 'PUBLISHED',
    closingMonth: 4,
    adminNotes: 'Suben las cuotas',
  });
  await waitFor(() => expect(screen.getByRole('button', { name: 'Abril 2026, Publicado' })).toBeTruthy());
  expect(dialogs()).toHaveLength(1); // nobody was asked about unsaved notes
});
