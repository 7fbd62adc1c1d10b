/*
 * Tests the questions screen with two pending questions on a local server. Holding requests back
 * shows two answers on their way at once, and changing the server's table behind the screen's back
 * plays somebody who answers first.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { questionTable } from '../../../../server/domains/aiQuestions';
import { gone, openScreen, press } from '../../../../tests/openScreen';

/**
 * Both helpers go by the order of the pending cards, so `fields()[1]` and `send(1)` belong to the
 * same question.
 */
const fields = () => screen.getAllByLabelText(/^Respuesta: \S/);
const send = (at: number) => fireEvent.press(screen.getAllByRole('button', { name: 'Enviar respuesta' })[at]);

test('each answer is on its way by itself, and what is written to others stays', async () => {
  const server = await openScreen('AIQuestions', { as: 'admin' });
  await screen.findByText('Pendientes (2)');
  await fireEvent.changeText(fields()[0], 'En marzo.');
  await fireEvent.changeText(fields()[1], 'Sí.');
  // Held requests stay open until the fault is lifted, so the presses below overlap. The first
  // question is pressed twice, yet only two buttons are busy.
  server.faults.set({ mode: 'held', path: '/ai/questions/' });
  await send(0);
  await send(0);
  await send(1);
  const busy = () => screen.getAllByRole('button', { name: 'Enviar respuesta', busy: true });
  await waitFor(() => expect(busy()).toHaveLength(2));
  server.faults.set({ mode: 'none' });
  await screen.findByText('No hay consultas pendientes.');
  // The two answered just now and the two that were answered before.
  await press('Ver respondidas (4)');
  screen.getByText('En marzo.');
  screen.getByText('Sí.');
  screen.getByRole('link', { name: 'Abrir Permiso de remodelación.pdf' });
});

test('an empty answer is refused at its question; one that came too late says who was faster', async () => {
  const server = await openScreen('AIQuestions', { as: 'admin' });
  await screen.findByText('Pendientes (2)');
  await send(1);
  screen.getByText('Escribe una respuesta o adjunta un archivo.');
  await fireEvent.changeText(fields()[1], 'Sí.');
  expect(screen.queryByText('Escribe una respuesta o adjunta un archivo.')).toBeNull();

  // Only the table changes, so the screen still shows the question as pending and lets the late
  // answer be sent.
  const question = server.store.table(questionTable).find(({ question }) => /toldo/.test(question))!;
  Object.assign(question, { status: 'ANSWERED', answer: 'No.', answeredBy: server.people.operator._id });
  await send(1);
  await screen.findByText('Inés Domínguez ya respondió esta consulta.');
  await screen.findByText('Pendientes (1)');
  // What was written stays until its author discards it.
  screen.getByText('Alguien más ya respondió esta consulta.');
  screen.getByText('Sí.');
  await press('Descartar');
  // Without its draft the question moves to the answered ones, which are folded, so its text
  // leaves the screen.
  await gone(() => screen.queryByText(/toldo/));
});
