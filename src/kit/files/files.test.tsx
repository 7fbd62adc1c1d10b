/*
 * Checks how files are picked, stored, recognised and opened, with the device's pickers, dialogs,
 * toasts and browser replaced by mocks. Most tests set what a mocked picker or the server answers,
 * run the real code, and then compare the files it returns, the messages collected in `told`, or
 * the addresses handed to the system. The mocks are shared by the tests: before each one their
 * recorded calls are cleared, but an answer set without `Once` stays until another replaces it.
 */
import { useState } from 'react';
import { Alert, Linking } from 'react-native';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { WEB_ORIGIN } from '@/config';
import { initI18n } from '@/i18n/i18n';
import { toast } from '../feedback';
import { openAddress } from '../routing/openAddress';
import { Attachments } from './Attachments';
import { formatOf, isImageMedia, isOfKind, toFilePart } from './file';
import { FilesField } from './FilesField';
import { pickFiles, type FileSource } from './pickFiles';
import { openFile } from './useFileViewer';

const granted = { granted: true, canAskAgain: true };
jest.mock('expo-image-picker', () => ({
  requestCameraPermissionsAsync: jest.fn(),
  // A plain function, as no test here refuses access to the gallery; the `jest.fn()` entries get
  // their answers from the tests.
  requestMediaLibraryPermissionsAsync: async () => ({ granted: true }),
  launchCameraAsync: jest.fn(),
  launchImageLibraryAsync: jest.fn(),
}));
jest.mock('expo-document-picker', () => ({ getDocumentAsync: jest.fn() }));
jest.mock('expo-web-browser', () => ({ openBrowserAsync: jest.fn() }));
/**
 * Holds the same mock functions that the app's code calls, so an answer set here by name reaches
 * the picker.
 */
const device: Record<string, jest.Mock> = {
  ...jest.requireMock('expo-image-picker'),
  ...jest.requireMock('expo-document-picker'),
};

let alert: jest.SpiedFunction<typeof Alert.alert>;
let open: jest.SpiedFunction<typeof Linking.openURL>;
/**
 * Gets errors and infos alike, so a test that compares all its calls also notices a message of the
 * other sort.
 */
const told = jest.fn();

// The expected messages below are the Spanish ones.
beforeAll(() => void initI18n('es'));
beforeEach(() => {
  jest.clearAllMocks();
  alert = jest.spyOn(Alert, 'alert').mockImplementation(() => undefined);
  open = jest.spyOn(Linking, 'openURL');
  jest.spyOn(toast, 'error').mockImplementation(told);
  jest.spyOn(toast, 'info').mockImplementation(told);
  jest.spyOn(console, 'warn').mockImplementation(() => undefined);
  // Clearing keeps a mock's answers, so this puts back the usual one; a test overrides it for a
  // single call with `mockResolvedValueOnce`.
  device.requestCameraPermissionsAsync.mockResolvedValue(granted);
});

test('a refusal is shown; once it is final, the phone’s settings are one press away', async () => {
  const openSettings = jest.spyOn(Linking, 'openSettings').mockResolvedValue();
  const way = { from: 'camera', refused: 'Permite la cámara.' } as const;
  device.requestCameraPermissionsAsync.mockResolvedValueOnce({ granted: false, canAskAgain: true });
  expect(await pickFiles(way)).toEqual([]);
  expect(told).toHaveBeenCalledWith('Permite la cámara.');

  device.requestCameraPermissionsAsync.mockResolvedValueOnce({ granted: false, canAskAgain: false });
  expect(await pickFiles(way)).toEqual([]);
  // `pickFiles` doesn't wait for the dialog about the settings: it has already returned its empty
  // list while the question is still open, so the button can be pressed here.
  const [, message, buttons] = alert.mock.lastCall!;
  expect(message).toBe('Permite la cámara.');
  await act(async () => buttons!.find(({ text }) => text === 'Abrir Ajustes')!.onPress!());
  expect(openSettings).toHaveBeenCalled();
  expect(device.launchCameraAsync).not.toHaveBeenCalled();
});

const acta = { uri: 'file:///1', name: 'Acta.pdf', mimeType: 'application/pdf', size: 900 };
// Each row has exactly one file that must be left out. «a.exe» has no type, and its extension
// gives none, so it counts as `application/octet-stream`. The large file exceeds 1 MB by a single
// byte. The video's 90,000 ms are 90 seconds, where 30 are allowed, with one more as tolerance.
test.each<[string, FileSource, object[], string]>([
  [
    'of another kind',
    { from: 'documents', kinds: ['pdf'] },
    [{ ...acta, name: 'a.exe', mimeType: '' }, acta],
    '«a.exe»',
  ],
  ['too large', { from: 'documents', megabytes: 1 }, [acta, { ...acta, size: 1024 * 1024 + 1 }], 'más de 1 MB'],
  ['too long', { from: 'gallery', kinds: ['video'] }, [{ uri: 'file:///a.mp4', duration: 90_000 }], '30 segundos'],
])('a file that is %s is reported, the others are accepted', async (_, way, assets, reason) => {
  device.getDocumentAsync.mockResolvedValue({ assets });
  device.launchImageLibraryAsync.mockResolvedValue({ assets });
  const files = await pickFiles(way, { most: 5 });
  expect(files).toHaveLength(assets.length - 1);
  // Comparing the whole list of calls also proves that there is one message only.
  expect(told.mock.calls).toEqual([[expect.stringContaining(reason)]]);
});

test('a phone without a camera says so, and a press that slips opens one picker', async () => {
  device.launchCameraAsync.mockRejectedValue(new Error('no activity'));
  // The first call notes the time before it waits for anything, so the second, within 500 ms,
  // returns an empty list without a picker or a message. When the first ends it resets that time,
  // so the next test isn't held up.
  expect(await Promise.all([pickFiles({ from: 'camera' }), pickFiles({ from: 'camera' })])).toEqual([[], []]);
  expect(told.mock.calls).toEqual([['No se pudo abrir la cámara']]);
});

test('a photo goes as what the phone made of it, whatever it was', async () => {
  const assets = [
    { uri: 'file:///1.jpeg', fileName: 'IMG_1.HEIC', mimeType: 'image/heic' },
    { uri: 'file:///2.png', fileName: 'Plano.png', mimeType: 'image/png' },
    { uri: 'file:///3.PNG' }, // some phones tell no more
    { uri: 'file:///4' },
  ];
  device.launchImageLibraryAsync.mockResolvedValue({ assets });
  // `toEqual` ignores keys that are undefined, such as the `lastModified` that `toFilePart` passes
  // on.
  expect(await pickFiles({ from: 'gallery' }, { most: 4 })).toEqual([
    { uri: 'file:///1.jpeg', name: 'IMG_1.jpg', type: 'image/jpeg' },
    { uri: 'file:///2.png', name: 'Plano.png', type: 'image/png' },
    { uri: 'file:///3.PNG', name: '3.PNG', type: 'image/png' },
    { uri: 'file:///4', name: '4', type: 'image/jpeg' },
  ]);
  // The four assets are still the mock's answer, and `most` is 1 unless set, so just the first
  // comes back. At full quality it keeps its HEIC name and type.
  const [raw] = await pickFiles({ from: 'gallery', quality: 1 });
  expect(raw).toMatchObject({ name: 'IMG_1.HEIC', type: 'image/heic' });
});

test('photos that are stored side by side all arrive, and one that fails leaves the rest', async () => {
  // Keeps each upload's promise open under its file's address, so that the test decides when, and
  // in which order, they end.
  const answers: Record<string, { ok: (stored: { url: string }[]) => void; fail: (why: Error) => void }> = {};
  function Photos() {
    const [photos, setPhotos] = useState<{ url: string }[]>([{ url: '/0.jpg' }]);
    return (
      <FilesField
        max={4}
        ways={[{ from: 'gallery' }]}
        value={photos}
        onChange={setPhotos}
        upload={([{ uri }]) => new Promise((ok, fail) => (answers[uri] = { ok, fail }))}
        uploadFailed="No subió"
        removeLabel={(_, number) => `Quitar foto ${number}`}
      />
    );
  }
  await render(<Photos />);
  for (const uri of ['a', 'b', 'c']) {
    device.launchImageLibraryAsync.mockResolvedValueOnce({ assets: [{ uri, mimeType: 'image/jpeg' }] });
    await fireEvent.press(screen.getByText('Galería'));
    // An entry appears once the file was picked and its upload began; pressing earlier could meet
    // a picker that is still open.
    await waitFor(() => expect(answers[uri]).toBeDefined());
  }
  // One stored photo and three on their way make the four that `max` allows: uploads count before
  // they end.
  expect(screen.getByRole('button', { name: 'Galería' })).toBeDisabled();

  await act(async () => {
    // The later photo is stored first. If each upload added its result to the list it saw when it
    // began, one of the two would be lost.
    answers.b.ok([{ url: '/b.jpg' }]);
    answers.a.ok([{ url: '/a.jpg' }]);
    answers.c.fail(new Error('Network Error'));
  });
  expect(told).toHaveBeenCalledWith('No subió. Revisa tu conexión.');
  // The first photo, `a` and `b`; the failed `c` no longer takes a place.
  expect(screen.getAllByLabelText(/^Quitar foto/)).toHaveLength(3);
  await fireEvent.press(screen.getByLabelText('Quitar foto 2'));
  expect(screen.getAllByLabelText(/^Quitar foto/)).toHaveLength(2);
  expect(screen.getByRole('button', { name: 'Galería' })).toBeEnabled();
});

test('a picture opens over the screen, the rest by the system, and nothing that could run', async () => {
  const files = [
    { url: 'https://a.pa/1', mimetype: 'image/png', originalName: 'Garita' },
    { url: 'https://a.pa/2.pdf?v=1', originalName: 'Acta' },
    { url: 'https://a.pa/3', originalName: 'Cuotas.xlsx' },
    { url: 'https://a.pa/4', mimetype: 'audio/x-m4a', originalName: 'Nota' },
    { url: 'https://a.pa/5', mimetype: 'application/octet-stream', originalName: 'Nota.m4a' },
    { url: 'https://a.pa/6', mimetype: 'audio/amr', originalName: 'Nota.amr' }, // no browser plays it
    { url: 'javascript:alert(1)', originalName: 'Trampa.pdf' },
  ];
  // Before an address is opened, a HEAD request asks whether the file still exists; 200 says that
  // it does.
  const ask = jest.spyOn(globalThis, 'fetch').mockResolvedValue({ status: 200 } as Response);
  await render(<Attachments files={files} />);
  // The `$` matters: without it "Nota" would also match "Nota.m4a" and "Nota.amr", and
  // `getByLabelText` throws if it finds several.
  for (const { originalName } of files) await fireEvent.press(screen.getByLabelText(new RegExp(`${originalName}$`)));
  screen.getByText('Descargar');
  // The picture is missing since it opened within the app, and the last file since only http and
  // https addresses are let out. The PDF and the playable sounds keep their address, even the one
  // whose type is known by its extension alone; the others get the download parameters.
  expect(open.mock.calls.flat()).toEqual([
    'https://a.pa/2.pdf?v=1',
    'https://a.pa/3?download=1&name=Cuotas.xlsx',
    'https://a.pa/4',
    'https://a.pa/5',
    'https://a.pa/6?download=1&name=Nota.amr',
  ]);

  open.mockRejectedValueOnce(new Error('no app'));
  await fireEvent.press(screen.getByLabelText('Abrir Acta'));
  expect(told).toHaveBeenCalledWith('No se pudo abrir el archivo');

  // One that the server has deleted since leads to a message, not to an empty page.
  open.mockClear();
  // The same message was recorded a moment ago, so without this the check below would pass by
  // itself.
  told.mockClear();
  ask.mockResolvedValueOnce({ status: 404 } as Response);
  await fireEvent.press(screen.getByLabelText('Abrir Acta'));
  expect(told).toHaveBeenCalledWith('No se pudo abrir el archivo');
  expect(open).not.toHaveBeenCalled();
});

test('a file beside the web app is opened by a browser: Android would give it to this app', async () => {
  jest.spyOn(globalThis, 'fetch').mockResolvedValue({ status: 200 } as Response);
  open.mockResolvedValue(undefined);
  await openFile({ url: '/uploads/acta.pdf' });
  // `openAddress` isn't awaited, unlike `openFile`, which first asks the server: the checks below
  // need it to pass the address on at once.
  openAddress(`${WEB_ORIGIN}/manual`);
  openAddress('mailto:ana@torres.pa');
  const inBrowser = jest.requireMock<{ openBrowserAsync: jest.Mock }>('expo-web-browser').openBrowserAsync;
  expect(inBrowser.mock.calls).toEqual([[`${WEB_ORIGIN}/uploads/acta.pdf`], [`${WEB_ORIGIN}/manual`]]);
  expect(open.mock.calls).toEqual([['mailto:ana@torres.pa']]);
});

test('a file’s type is recognised by its MIME type, else by its extension', () => {
  const pictures = [
    '/a.PNG?w=1',
    { url: '/a', mimetype: 'IMAGE/png' },
    { url: '/a.heic', mimetype: 'application/octet-stream' },
  ];
  expect(pictures.map(isImageMedia)).toEqual([true, true, true]);
  // "/png" has no dot, so it has no extension. In the last one the address is looked at, not the
  // name, and it tells nothing.
  expect(['/a.pdf', '/png', { url: '/a', originalName: 'a.png.pdf' }].map(isImageMedia)).toEqual([false, false, false]);
  expect(['/a.PDF?1', { url: '/a', mimetype: 'application/pdf' }, '/a'].map(formatOf)).toEqual(['PDF', 'PDF', '']);
  expect(toFilePart({ uri: 'file:///cache/Foto.HEIC', type: null })).toMatchObject({
    name: 'Foto.HEIC',
    type: 'image/heic',
  });
  // As the server will call it: downloads are often named as they stood in an address.
  const names = ['Recibo%20de%20agua.pdf', 'A%2FB%2523.pdf', '50% más.pdf'];
  // The second name is decoded twice: "A%2FB%2523.pdf" becomes "A/B%23.pdf", then "A/B#.pdf", and
  // the slash turns into "_". In the third, "% m" is no valid code, so decoding throws and the
  // name stays as it is.
  expect(names.map((name) => toFilePart({ uri: 'blob:1', name }).name)).toEqual([
    'Recibo de agua.pdf',
    'A_B#.pdf',
    '50% más.pdf',
  ]);
  // No types are given, so they come from the extensions, whatever their case; `isOfKind` then
  // only compares the start, "video/".
  const videos = ['Fuga.mp4', 'Fuga.3gp', 'Fuga.avi', 'Fuga.MKV'].map((name) => toFilePart({ uri: 'blob:1', name }));
  expect(videos.map((video) => isOfKind(video, ['video']))).toEqual([true, true, true, true]);
});
