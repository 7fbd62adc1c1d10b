/*
 * Runs the administration's and the owner's payment screens against a local server. One test
 * delays an answer until another proof is open and then loses a second answer; the other checks
 * what screen readers are told.
 */
import { screen } from '@testing-library/react-native';
import { proofTable } from '../../../../server/domains/comprobantes';
import { openScreen, press } from '../../../../tests/openScreen';
import { toDateKey } from '@/kit/values/dateKey';

test('an answer that comes late leaves alone the proof that was opened meanwhile', async () => {
  const server = await openScreen('PaymentsReceived', {
    as: 'admin',
    before: ({ store }) => {
      const proofs = store.table(proofTable);
      const submittedAt = `${toDateKey()}T12:00:00-05:00`; // all are of this month
      for (const each of proofs.all()) proofs.change(each, { submittedAt });
    },
  });
  await screen.findByRole('tab', { name: 'Confirmados · 4' });
  // Answers on this path are held until the fault is lifted, by which time the second sheet is
  // open.
  server.faults.set({ mode: 'held', path: '/comprobantes/' });
  await press('Comprobante de Andrés Peñalba, A 5-5B, Enviado');
  await press('Confirmar pago');
  await press('Cerrar');
  await press(/^Comprobante de Yadira Núñez, A 3-3A, Enviado/);
  server.faults.set({ mode: 'none' });
  await screen.findByText('Pago confirmado · A 5-5B');
  // The second sheet is still open and can still confirm, while the count behind it has gone from
  // 4 to 5.
  screen.getByText('Torre A · Piso 3 · 3A');
  screen.getByRole('button', { name: 'Confirmar pago' });
  screen.getByRole('tab', { name: 'Confirmados · 5' });

  // The toast has to come even so, by way of the lookup in setStatus.
  server.faults.set({ mode: 'lost', path: '/comprobantes/', times: 1 });
  await press('Marcar para revisar');
  await screen.findByText('Marcado para revisar · A 3-3A');
});

test('screen readers hear what became of an own proof, and why it was sent back', async () => {
  await openScreen('PaymentNotices', { as: 'twohomes' });
  const proof = await screen.findByRole('button', { name: /^Ver el comprobante/ });
  expect(proof.props.accessibilityHint).toMatch(/^En revisión\. Nota de la administración: El monto/);
});
