/*
 * Runs the poll screen against a test server through two failures in one go: the answer to the
 * creation gets lost, and then the document can't be stored. The poll must exist once, and the
 * person must learn that its document is missing.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { getDocumentAsync } from 'expo-document-picker';
import { assemblyTable, pollTable } from '../../../../server/domains/assembly';
import { dialogs, openScreen, press, sayYes } from '../../../../tests/openScreen';

jest.mock('expo-document-picker', () => ({ getDocumentAsync: jest.fn() }));

test('a poll whose answer gets lost is made once, and stands though its paper fails', async () => {
  sayYes();
  // Filled in by `before`, as the id is known only once the store exists. It must stay the same
  // object, since `openScreen` already holds it.
  const params = { assemblyId: '', agenda: [] };
  const server = await openScreen('CreatePoll', {
    as: 'admin',
    params,
    before: ({ store }) => {
      params.assemblyId = store.table(assemblyTable).find(({ status }) => status === 'IN_PROGRESS')!._id;
    },
  });
  jest.mocked(getDocumentAsync).mockResolvedValue({
    canceled: false,
    assets: [{ uri: 'file:///oferta.pdf', name: 'oferta.pdf', mimeType: 'application/pdf', lastModified: 0 }],
  });
  await fireEvent.changeText(await screen.findByPlaceholderText(/^Ej: Aprobación/), 'Seguro nuevo');
  await press('Adjuntar documento');
  await screen.findByText('oferta.pdf');
  await press(/^Regla de mayoría/);
  await fireEvent.press(await screen.findByRole('radio', { name: /^Mayoría simple/ }));

  const at = `/assemblies/${params.assemblyId}`;
  server.faults.set({ mode: 'lost', path: `${at}/polls`, after: 1, times: 1 });
  await press('Crear votación');
  server.uploads.keep = () => {
    throw new Error('The disk is full');
  };
  await screen.findByText('Votación creada');
  // The screen doesn't wait for this dialog, so it may come after the success message.
  await waitFor(() =>
    expect(dialogs()).toEqual([['Falta el documento', expect.stringContaining('La votación se creó')]]),
  );
  // Counted in the store, because a second poll would not show on the screen.
  expect(server.store.table(pollTable).where(({ title }) => title === 'Seguro nuevo')).toHaveLength(1);
});
