/*
 * Tests the digest card with a mocked fetch, and once the whole AiSummary screen against the test
 * server. For the card, `show` renders it and waits for the first load; the tests then find texts
 * and press buttons by their Spanish names. The refresh flag chooses the answer: false gives the
 * first, true the second.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { openScreen } from '../../../../tests/openScreen';
import { reportTable } from '../../../../server/domains/report';
import type { AiSummaryDigest, AiSummaryResponse } from '@/api/topics';
import { initI18n } from '@/i18n/i18n';
import { AiSummaryCard } from './AiSummaryCard';

// The names and texts asserted below are the Spanish ones, so the language is set before the tests
// run.
beforeAll(() => void initI18n('es'));

const summary: AiSummaryDigest = { estadoGeneral: 'Todo en orden.', counts: {}, prioridad: [], sinMovimiento: [] };
const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();

/**
 * Both answers may also be failures: an Error, or an object with a `response` as a failed request
 * carries, is thrown instead of returned.
 */
async function show(first: AiSummaryResponse | Error, second?: AiSummaryResponse | object) {
  const fetch = jest.fn(async (refresh: boolean) => {
    const answer = refresh ? second : first;
    if (answer instanceof Error || (answer && 'response' in answer)) throw answer;
    return answer as AiSummaryResponse;
  });
  await render(<AiSummaryCard fetch={fetch} onPressItem={jest.fn()} />);
  // Waits until the card has asked for the last digest, without generating one.
  await waitFor(() => expect(fetch).toHaveBeenCalledWith(false));
}
const button = (name: string) => screen.findByRole('button', { name });

// The last row sets both flags: the text for `empty` wins, while `aiDisabled` still disables the
// button.
test.each<[string, AiSummaryResponse, string, canGenerate: boolean]>([
  ['nothing was made yet', {}, 'La IA lee lo que hay', true],
  ['nothing is open', { empty: true }, 'No hay nada abierto para resumir.', true],
  ['there is no assistant', { aiDisabled: true }, 'El asistente de IA no está activado', false],
  ['neither', { empty: true, aiDisabled: true }, 'No hay nada abierto para resumir.', false],
])('%s', async (_, answer, told, canGenerate) => {
  await show(answer);
  await screen.findByText(new RegExp(`^${told}`));
  if (canGenerate) expect(await button('Generar')).toBeEnabled();
  else expect(await button('Generar')).toBeDisabled();
});

test('a digest of another day is closed until it is opened or made anew', async () => {
  // 30 hours is past the 24-hour limit of `useSummary`, so the digest starts closed.
  await show({ summary, generatedAt: hoursAgo(30), stale: true }, { summary, generatedAt: hoursAgo(0) });
  await screen.findByText('Hay cambios');
  expect(screen.queryByText('Todo en orden.')).toBeNull();
  await fireEvent.press(await button('Ver resumen'));
  screen.getByText('Todo en orden.');
  await fireEvent.press(await button('Ocultar'));
  // The digest was hidden just before, so this runs a generation from the closed state.
  await fireEvent.press(await button('Actualizar'));
  await screen.findByText('Generado hace un momento');
  expect(screen.queryByText('Hay cambios')).toBeNull();
});

test('a failure leaves the last digest, and says what the server said', async () => {
  // Two hours old, so the digest is open from the start. The failed refresh doesn't replace it, as
  // `useSummary` sets new data only on success.
  await show({ summary, generatedAt: hoursAgo(2) }, { response: { status: 503, data: { aiDisabled: true } } });
  await fireEvent.press(await button('Actualizar'));
  await screen.findByText('El asistente de IA no está activado para este edificio.');
  screen.getByText('Todo en orden.');
});

test('each report that the digest names opens', async () => {
  const server = await openScreen('AiSummary', { as: 'admin', params: { kind: 'reports' } });
  await screen.findByText(/^La IA lee lo que hay/);
  await fireEvent.press(await button('Generar'));
  const { description } = server.store.table(reportTable).find(({ isUrgent }) => isUrgent)!;
  await screen.findByText('Es urgente y nadie lo ha tomado.');
  // The name is matched from start to end; if several buttons carry it, the first is pressed.
  await fireEvent.press(screen.getAllByRole('button', { name: /^Torre A · Piso 5 · 5B abierto$/ })[0]);
  await screen.findByText('Conversación');
  screen.getByText(description);
});
