/*
 * Checks the size texts, and the documents screen against a test server whose stored rows and
 * faults each case sets up. The phone's file picker is replaced, so that a test decides which size
 * was chosen. Screen texts are looked up in Spanish, and a change to those translations has to be
 * followed here.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { documentTable } from '../../../../server/domains/aiDocuments/records';
import { dialogs, openScreen, press, sayYes } from '../../../../tests/openScreen';
import { aiDocumentsAPI } from '@/api/aiDocuments';
import * as picker from '@/platform/picker';
import { formatFileSize } from './AIDocumentsScreen/fileSize';

const MB = 1024 * 1024;
const pick = (size: number) =>
  jest
    .spyOn(picker, 'openPicker')
    .mockResolvedValue([{ uri: 'file:///nada.txt', name: 'nada.txt', type: 'text/plain', size }] as never);

// The values sit on the borders between units: 1536 bytes are 1.5 KB and round up, and a megabyte
// less one byte still counts in KB.
test.each([
  [undefined, '—'],
  [512, '512 B'],
  [1536, '2 KB'],
  [MB - 1, '1024 KB'],
  [MB, '1.0 MB'],
])('%p bytes: %s', (bytes, shown) => expect(formatFileSize(bytes)).toBe(shown));

test('tells how far the assistant is, and follows by itself until all are read', async () => {
  // Kept from before the spy is set: the replacement calls it, and would otherwise call itself
  // without end. Intervals other than the 10 seconds of this screen keep their time.
  const { setInterval } = globalThis;
  jest
    .spyOn(globalThis, 'setInterval')
    .mockImplementation((run, every) => setInterval(run, every === 10_000 ? 50 : every)); // polls sooner than after 10 s
  const server = await openScreen('AIDocuments', { as: 'admin' });
  await screen.findByText('Leyendo documento…');
  screen.getByText(/No encontramos texto/);
  // Marks all rows as read on the server only. Nothing is pressed afterwards, so the text can
  // disappear only if the screen asks again by itself.
  server.store
    .table(documentTable)
    .all()
    .forEach((each) => (each.readAt = server.clock.iso(-1)));
  await waitFor(() => expect(screen.queryByText('Leyendo documento…')).toBeNull());
  screen.getByText('Manual de los ascensores.pdf');
});

test('a file that is too large isn’t sent; a deletion that fails says so and keeps the document', async () => {
  sayYes();
  const server = await openScreen('AIDocuments', { as: 'admin' });
  await screen.findByText('Basura y reciclaje');
  // One byte over the limit that the screen sets.
  pick(10 * MB + 1);
  await press('Subir documento');
  await waitFor(() => expect(dialogs()).toEqual([['Archivo muy grande', expect.stringContaining('10 MB')]]));

  // Set only once the list is on screen, so that the failure meets the deletion and not the
  // opening of the screen.
  server.faults.set({ mode: 'error', path: '/ai/documents/' });
  await press('Eliminar el documento Basura y reciclaje');
  await screen.findByText('No se pudo eliminar el documento.');
  screen.getByText('Basura y reciclaje');
});

test('while a file is on its way, no other can be chosen only to be dropped', async () => {
  // A promise that never settles keeps the upload busy until the test ends.
  jest.spyOn(aiDocumentsAPI, 'uploadFile').mockReturnValue(new Promise(() => {}));
  await openScreen('AIDocuments', {
    as: 'admin',
    // `slice` copies the rows first, so removing them can't disturb the walk through them.
    before: ({ store }) => store.table(documentTable).all().slice().forEach(store.table(documentTable).remove),
  });
  await screen.findByText('Aún no hay documentos');
  pick(10);
  // An empty list has two buttons of this name, one in the header and one in the empty state. The
  // second is pressed here.
  await fireEvent.press(screen.getAllByRole('button', { name: 'Subir documento' })[1]);
  await screen.findByRole('button', { name: 'Subiendo…', busy: true });
  // Neither is left under that name: the header's is now called "Subiendo…", and the empty state
  // has lost its action.
  expect(screen.queryByRole('button', { name: 'Subir documento' })).toBeNull();
});
