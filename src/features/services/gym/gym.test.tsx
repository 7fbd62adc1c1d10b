/*
 * Drives the gym's screens, for the admin and for residents, against a local server whose tables
 * and faults the tests can reach. Most tests open a screen, act on it through its Spanish labels,
 * and then compare what is shown with what the server has stored. Server faults hold an answer
 * back or lose it, to prove that nothing is stored twice or dropped. The last few tests need no
 * server: they check plain functions and the spoken countdown directly.
 */
import { AccessibilityInfo, PixelRatio } from 'react-native';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../../server/app';
import { machineTable, routineTable } from '../../../../server/domains/gym';
import { gone, openScreen, press, sayYes, type } from '../../../../tests/openScreen';
import { gymAPI } from '@/api/gym';
import { initI18n } from '@/i18n/i18n';
import { navigationRef } from '@/navigation/ref';
import { columnsIn } from './GymAdminScreen/Machines';
import { countFreshRoutines } from './GymAdminScreen/useGeneration';
import { Countdown } from './GymFollowScreen/Countdown';

// Jest lifts this call above the imports, so the screens already get the fake picker when they
// load. Permission is granted each time; the chosen pictures are set by addPhotos.
jest.mock('expo-image-picker', () => ({
  requestMediaLibraryPermissionsAsync: async () => ({ granted: true }),
  launchImageLibraryAsync: jest.fn(),
}));
/**
 * The same jest.fn that the factory above made. It is fetched through requireMock because the
 * hoisted factory can't share a variable that is declared down here.
 */
const gallery: jest.Mock = jest.requireMock('expo-image-picker').launchImageLibraryAsync;

/** The server recognises a picture by the first letters of its content, which is the address here. */
const photo = (name: string) => ({ uri: `GIF89a ${name}`, fileName: `${name}.gif`, mimeType: 'image/gif' });
/**
 * Picks one picture per name and returns once a name field has appeared for each, so a test can
 * index nameFields() straight afterwards.
 */
async function addPhotos(...names: string[]) {
  // The query form is needed here: before the first photo there are no fields, and getAll would
  // throw instead of counting 0.
  const before = screen.queryAllByLabelText(/^Nombre de la máquina/).length;
  gallery.mockResolvedValueOnce({ assets: names.map(photo) });
  await press('Agregar fotos');
  await waitFor(() => expect(nameFields().length).toBe(before + names.length));
}
const nameFields = () => screen.getAllByLabelText(/^Nombre de la máquina/);
const names = () => nameFields().map(({ props }) => props.value as string);

test('a recognised name stays with its photo, and photos added during a save stay', async () => {
  const server = await openScreen('GymAdmin', { as: 'admin' });
  await screen.findByText('Caminadora');
  await addPhotos('uno', 'dos', 'tres');
  // Holds the resolver of the pending detection, so that the test decides when the answer comes. A
  // promise runs its executor at once, so tell is already the real resolver when the mock is set
  // up.
  let tell = (_name: string) => {};
  jest.spyOn(gymAPI, 'detectEquipment').mockReturnValueOnce(new Promise((resolve) => (tell = resolve)));
  // Detection is asked for "dos", the second photo, and "uno" is removed before the answer
  // arrives. An answer matched by position would now land on "tres"; the expected names show it on
  // "dos", which has moved up to first place.
  await fireEvent.press(screen.getAllByText('Detectar con IA')[1]);
  await fireEvent.press(screen.getAllByRole('button', { name: 'Quitar foto' })[0]);
  await act(() => tell('Remo'));
  await waitFor(() => expect(names()).toEqual(['Remo', '']));

  await press('Guardar equipos');
  await screen.findByText('Falta el nombre de 1 foto.');
  await screen.findByText('Ponle un nombre');
  await fireEvent.changeText(nameFields()[1], ' Pesa rusa ');
  expect(screen.queryByText('Ponle un nombre')).toBeNull();

  // The save stays without an answer while "cuatro" is added. Once the fault is lifted, the two
  // saved photos leave the form and the new one remains with its empty name.
  server.faults.set({ mode: 'held', path: '/gym/equipment' });
  await press('Guardar equipos');
  await addPhotos('cuatro');
  server.faults.set({ mode: 'none' });
  await waitFor(() => expect(names()).toEqual(['']));
  // New rows come last in the table, so the last two are those just saved. The spaces typed around
  // "Pesa rusa" must be gone.
  const stored = server.store.table(machineTable).all().slice(-2);
  expect(stored.map(({ name }) => name)).toEqual(['Remo', 'Pesa rusa']);
  await screen.findByText('Pesa rusa');
});

test('without a connection, nothing else is blamed for a machine that isn’t recognised', async () => {
  await openScreen('GymAdmin', { as: 'admin' });
  await screen.findByText('Caminadora');
  await addPhotos('uno');
  // The rejection stands for a lost connection, and the message on screen must speak of the
  // connection rather than of the picture.
  jest.spyOn(gymAPI, 'detectEquipment').mockRejectedValueOnce(new Error('Network Error'));
  await press('Detectar con IA');
  await screen.findByText('Revisa tu conexión e inténtalo de nuevo.');
});

test('machines whose saving got no answer are not stored twice', async () => {
  const server = await openScreen('GymAdmin', { as: 'admin' });
  // Counted before anything is saved, so that the slice at the end holds exactly the rows this
  // test has added.
  const former = server.store.table(machineTable).all().length;
  await screen.findByText('Caminadora');
  await addPhotos('uno');
  await fireEvent.changeText(nameFields()[0], 'Remo');
  // Two responses get lost: that of the save, and that of the request that looks whether it was done.
  server.faults.set({ mode: 'lost', path: '/gym/equipment', after: 1, times: 2 });
  await press('Guardar equipos');
  await screen.findByText(/^No pudimos completar la acción/);
  await addPhotos('dos');
  // The table already has a "Caminadora", so a check for duplicates by name alone would wrongly
  // drop this one. The second save must add it, yet not store "Remo" again.
  await fireEvent.changeText(nameFields()[1], 'Caminadora'); // a second one of these
  await press('Guardar equipos');
  await gone(() => screen.queryByLabelText(/^Nombre de la máquina/));
  const stored = server.store.table(machineTable).all().slice(former);
  expect(stored.map(({ name }) => name)).toEqual(['Remo', 'Caminadora']);
});

test('a routine whose making got no answer is made once', async () => {
  const server = await openScreen('GymAdmin', { as: 'admin' });
  await fireEvent.press(await screen.findByRole('tab', { name: 'Rutinas' }));
  await type(/^Generar rutina nueva/, ' Espalda, 20 min ');
  // The server does its work but its one answer is lost. The success message must still appear,
  // and a blind second attempt would leave two rows with this title.
  server.faults.set({ mode: 'lost', path: '/gym/routines/generate-custom', times: 1 });
  await press('Generar con IA');
  await screen.findByText(/^Rutina generada/);
  expect(server.store.table(routineTable).where(({ title }) => title === 'Espalda')).toHaveLength(1);
});

test('the disclaimer is accepted once on a device', async () => {
  const asked = sayYes();
  await openScreen('GymRoutines', { as: 'resident' });
  await fireEvent.press(await screen.findByRole('button', { name: /^Primeros pasos/ }));
  // Both rounds expect a total of 1: the first start asks, and the second finds the stored mark
  // and goes straight to the exercise. Going back at the end of a round returns to the screen with
  // the start button.
  for (const times of [1, 1]) {
    await fireEvent.press(await screen.findByRole('button', { name: 'Empezar' }));
    await screen.findByText('Ejercicio 1 de 5');
    expect(asked).toHaveBeenCalledTimes(times);
    await act(() => navigationRef.goBack());
    await gone(() => screen.queryByText('Ejercicio 1 de 5'));
  }
});

test('a routine without exercises can’t be followed', async () => {
  let id = '';
  const before = ({ store }: LocalServer) => {
    const [routine] = store.table(routineTable).where(({ status }) => status === 'PUBLISHED');
    // Object.assign alters the row it is given and returns that same row, so the steps are emptied
    // and the id read in one go.
    id = Object.assign(routine, { steps: [] })._id;
  };
  await openScreen('GymRoutines', { as: 'resident', before });
  // Goes to the workout directly, past the detail screen, whose start button is disabled for such
  // a routine.
  await act(() => navigationRef.navigate('GymFollow', { id }));
  await screen.findByText('No encontramos esta rutina');
});

test('fresh routines are those that are new or changed', () => {
  const routines = [
    { _id: 'old', updatedAt: '1' },
    { _id: 'changed', updatedAt: '2' },
    { _id: 'undated' },
    { _id: 'new' },
  ];
  // "changed" differs in its date and "new" is absent here, which makes 2. "undated" counts as
  // unchanged because a missing date equals the empty one, and "deleted" is ignored as it is no
  // longer among the routines.
  const baseline = new Map(Object.entries({ old: '1', changed: '1', undated: '', deleted: '1' }));
  expect(countFreshRoutines(routines, baseline)).toBe(2);
});

// At normal letter size a narrow grid still gets three columns, even at width 0, and the step from
// four to five lies between 700 and 720. Larger letters may bring the number down to two.
test.each([
  [0, 1, 3],
  [479, 1, 3],
  [700, 1, 4],
  [720, 1, 5],
  [358, 1.6, 2],
])('in a grid %d wide, with letters %d times as large, %d machines stand side by side', (grid, letters, columns) => {
  jest.spyOn(PixelRatio, 'getFontScale').mockReturnValue(letters);
  expect(columnsIn(grid)).toBe(columns);
});

test('a phone speaks the seconds left only every ten seconds', async () => {
  await initI18n('es');
  const speak = jest.spyOn(AccessibilityInfo, 'announceForAccessibility').mockClear();
  await render(<Countdown seconds={31} />);
  // The repeated 30 must not be spoken again, 29 and 21 are not multiples of ten, and 0 is a
  // multiple but stays silent. Hence two announcements from six updates.
  for (const seconds of [30, 30, 29, 21, 20, 0]) await screen.rerender(<Countdown seconds={seconds} />);
  expect(speak.mock.calls).toEqual([['Quedan 30 segundos'], ['Quedan 20 segundos']]);
});
