/*
 * Runs the certification screens against a test server and checks both what is shown and what the
 * server's table holds afterwards. The first tests go through creating, where the basics are saved
 * before the details; the next covers a reader without the right to change. The last two check the
 * date helpers without a screen.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { certificationTable } from '../../../../server/domains/certifications';
import { gone, openScreen, press, type } from '../../../../tests/openScreen';
import { certificationsAPI } from '@/api/certifications';
import { toDateKey } from '@/kit/values/dateKey';
import { formatDueDate, nextDueAfter } from './certification';

test('a new certification whose details fail is made once, and stays open for its paper', async () => {
  const server = await openScreen('CertificationEdit', { as: 'admin', params: { isNew: true } });
  screen.getByText('Guarda primero la certificación para adjuntar el certificado.');
  await press('Crear certificación');
  await screen.findByText('Escribe el nombre de la certificación.');
  await type(/^Nombre/, '  Calderas ');
  await type(/^Periodicidad/, '6 meses');
  await fireEvent(screen.getByLabelText('Cargar fecha de última certificación'), 'valueChange', true);

  // The fault strikes once: the certification is created, the change with its details fails, and
  // the next press on "Guardar" gets through.
  server.faults.set({ mode: 'error', path: '/certifications/', times: 1 });
  await press('Crear certificación');
  await screen.findByText('Algo salió mal en el servidor.');
  await press('Guardar');
  await gone(() => screen.queryByRole('button', { name: 'Guardar' }));
  const made = server.store.table(certificationTable).where(({ name }) => name === 'Calderas');
  // Matching against an array also checks its length, so a second "Calderas" would fail here. The
  // 2 is the form's default lead, and the day is today because the switch was turned on without
  // choosing another.
  expect(made).toMatchObject([{ periodicityMonths: 6, leadMonths: 2, lastCertifiedAt: toDateKey() }]);
});

test('a new certification stays as it was typed, though the server says no more than that it is saved', async () => {
  await openScreen('CertificationEdit', { as: 'admin', params: { isNew: true } });
  // The answer carries no record, so the form has nothing in it from which to refill its fields.
  jest.spyOn(certificationsAPI, 'update').mockResolvedValueOnce('OK' as never);
  await type(/^Nombre/, 'Calderas');
  await type('Nota (opcional)', 'Número 77');
  await press('Crear certificación');
  await screen.findByRole('button', { name: 'Guardar' });
  await waitFor(() => expect(screen.getByLabelText('Nota (opcional)').props.editable).toBe(true));
  expect(screen.getByLabelText('Nota (opcional)').props.value).toBe('Número 77');
});

test('who may not change a certification reads it', async () => {
  const server = await openScreen('Certifications', { as: 'director' });
  await screen.findByText('Pararrayos');
  expect(screen.queryByRole('button', { name: 'Agregar certificación' })).toBeNull();
  // The row is found by its whole spoken label, so a change to its parts or their order breaks
  // this press.
  await press('Pararrayos, Sin fecha, Vence: —');
  await screen.findByText(/^Solo lectura/);
  screen.getByText('Todavía no hay un certificado adjunto.');
  expect(screen.getByLabelText('Nombre').props.editable).toBe(false);
  for (const name of ['Guardar', 'Imagen', 'Eliminar (no aplica a este edificio)']) {
    expect(screen.queryByRole('button', { name })).toBeNull();
  }
  expect(screen.queryByLabelText('Nota (opcional)')).toBeNull();
  expect(server.store.table(certificationTable).all()).toHaveLength(6);
});

test('a due date that comes with a time is still that day', () => {
  expect(formatDueDate('2027-03-03T00:00:00.000Z')).toBe(formatDueDate('2027-03-03'));
  // The word boundary keeps 30 and 31 from passing as 3.
  expect(formatDueDate('2027-03-03')).toMatch(/^3\b/);
});

test('the next due date runs on into the next month where its own is too short', () => {
  // 31 January plus one month asks for 31 February: 28 days make that 3 March, and the 29 of 2028
  // make it 2 March. Fourteen months from November 2025 pass two year ends and reach January 2027.
  expect([nextDueAfter('2026-01-31', 1), nextDueAfter('2028-01-31', 1), nextDueAfter('2025-11-30', 14)]).toEqual([
    '2026-03-03',
    '2028-03-02',
    '2027-01-30',
  ]);
});
