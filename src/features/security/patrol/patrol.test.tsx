/*
 * Drives the patrol screens as a guard would, against a local server whose stored tables the tests
 * read directly. `walk` starts a round and opens it, `scan` and `scanAndPhotograph` bring a point
 * up to the photo or past it, and `server.faults` loses, holds or garbles answers on a chosen
 * path. So a test can compare what the guard is told with what the server kept. The last group
 * opens no screen and checks the helpers for durations, stops and days.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../../server/app';
import { roundTable } from '../../../../server/domains/patrol';
import { pointTable } from '../../../../server/domains/patrol/points';
import { afterDoubleTap, begin, dialogs, gone, openScreen, press, sayYes, type } from '../../../../tests/openScreen';
import { patrolAPI, type PatrolRound } from '@/api/patrol';
import { feedCode } from '@/kit/codes/CodeCamera';
import { navigationRef } from '@/navigation/ref';
import { record } from '@/platform/sound';
import { initI18n } from '@/i18n/i18n';
import { PENDING_SCANS_KEY } from './pendingScans';
import { byDay } from './RoundHistoryScreen/days';
import { durationOf, stopsOf } from './round';

// Jest's Babel plugin lifts this above the imports, so `record` is already a mock when it is
// imported.
jest.mock('@/platform/sound');

beforeEach(() => void sayYes());

/**
 * A name the server doesn't know throws right here, since `find` then gives undefined.
 */
const codeOf = (server: LocalServer, name: string) =>
  server.store.table(pointTable).find((point) => point.name === name)!.qrCode!;
const walk = async (before?: (server: LocalServer, round: PatrolRound) => unknown) => {
  const server = await openScreen('ActiveRound', {
    as: 'guard',
    before: async (server) => {
      // The round must exist before the screen opens, and the caller's `before` comes after it
      // because it may need the round's id, for instance to store a kept scan.
      const { round } = await server.as('guard').post('/patrol/rounds', {});
      await before?.(server, round);
    },
  });
  await screen.findByText('Progreso de la ronda');
  // This has to be the store's own record, not a copy: the tests look at it again after later
  // requests and expect the new scans and incidents in it.
  return { server, round: server.store.table(roundTable).all().at(-1)! };
};
const scan = async (server: LocalServer, name: string) => {
  await press('Escanear punto');
  await screen.findByText('Escanea el código QR del punto de control');
  await act(() => feedCode({ type: 'qr', text: codeOf(server, name) }));
  await screen.findByRole('button', { name: 'Tomar foto', disabled: false });
};
const scanAndPhotograph = async (server: LocalServer, name: string) => {
  await scan(server, name);
  await press('Tomar foto');
};

test('a scan whose answers got lost is sent again only with the finding that the guard has added', async () => {
  const { server, round } = await walk();
  await scanAndPhotograph(server, 'Piscina');
  await screen.findByText(/^Reja con llave/);
  // The server stores the scan, but its answer gets lost, and the round can't be read either.
  server.faults.set({ mode: 'lost', path: '/patrol/rounds' });
  await press('Todo en orden');
  await screen.findByText('No se pudo enviar. Revisa tu conexión y vuelve a intentarlo.');
  expect(round.scannedPoints).toMatchObject([{ status: 'OK' }]);

  server.faults.set({ mode: 'none' });
  await press('Reportar novedad');
  // Too early on purpose: there is neither text nor voice note yet, so `IssueStep` doesn't call
  // `onSend`.
  await press('Enviar reporte');
  await fireEvent.changeText(screen.getByPlaceholderText('Describe la novedad...'), 'Reja abierta');
  server.faults.set({ mode: 'lost', path: '/patrol/rounds' });
  const send = jest.spyOn(patrolAPI, 'scanPoint');
  await press('Enviar reporte');
  await waitFor(() => expect(screen.getByRole('button', { name: 'Enviar reporte' })).toBeEnabled());
  server.faults.set({ mode: 'none' });
  await press('Enviar reporte');
  await screen.findByText('Piscina quedó registrado');
  // Two presses since the spy was set, but a single request: the finding is new and must be sent,
  // yet not a second time.
  expect(send).toHaveBeenCalledTimes(1);
  // `toMatchObject` also compares the array's length, so the finding has taken the place of the
  // first scan and does not stand beside it.
  expect(round.scannedPoints).toMatchObject([{ status: 'NOVEDAD', notes: 'Reja abierta', severity: 'MEDIUM' }]);
  expect(round.scannedPoints[0].photoUrl).toBeTruthy();
  await screen.findByLabelText(/^Piscina, escaneado a las/);
});

test('a photo that comes after "Cancelar" is dropped, and a point without a name is no point', async () => {
  const { server } = await walk();
  let take = () => {};
  // A promise runs its function at once, so `take` is already the real one when it is called
  // below. The photo stays pending until then.
  const photo = new Promise((resolve) => (take = () => resolve({ uri: 'GIF89a photo' })));
  jest.requireMock<Record<string, jest.Mock>>('expo-camera').takePictureAsync.mockReturnValueOnce(photo);
  await scan(server, 'Piscina');
  await begin('Tomar foto');
  await press('Cancelar');
  await act(async () => take());
  await screen.findByText('Escanea el código QR del punto de control');
  expect(screen.queryByText('Todo en orden')).toBeNull();

  server.faults.set({ mode: 'nonsense', path: '/patrol/control-points' });
  // A text other than the code read just before, which would be ignored for 4000 ms.
  await act(() => feedCode({ type: 'qr', text: 'CP-whatever' }));
  await screen.findByText('No se pudo leer el punto. Revisa tu conexión y vuelve a escanear.');
  // The prefix test minds case: `cp-1` doesn't start with `CP-`, so it is refused without asking
  // the server.
  await act(() => feedCode({ type: 'qr', text: 'cp-1' }));
  await screen.findByText('Este no es un código QR de punto de control válido');
});

test('a photo that another screen breaks off is taken again, and the point need not be scanned again', async () => {
  const { server } = await walk();
  let breakOff = () => {};
  const photo = new Promise((_, reject) => (breakOff = () => reject(new Error('Camera is closed'))));
  jest.requireMock<Record<string, jest.Mock>>('expo-camera').takePictureAsync.mockReturnValueOnce(photo);
  await scan(server, 'Piscina');
  await begin('Tomar foto');
  // The other screen goes on top while the photo is still pending, so the camera's error arrives
  // out of the guard's sight.
  await act(() => navigationRef.navigate('MyProfile'));
  await act(async () => breakOff());
  await act(() => navigationRef.goBack());
  // Pressed without a new `scan`: the found point has to survive the detour.
  await press('Tomar foto');
  await screen.findByText(/^Reja con llave/);
});

test('there is one recording at a time, it ends with the screen, and sending takes it along', async () => {
  const { server, round } = await walk();
  await scanAndPhotograph(server, 'Piscina');
  await fireEvent.press(await screen.findByRole('button', { name: 'Reportar novedad' }));
  const sound = { uri: 'ID3 sound', name: 'audio.m4a', type: 'audio/m4a' };
  const stop = jest.fn(async () => sound);
  let allow = () => {};
  // Starting stays pending, so the second press comes before any recording exists and must not ask
  // for another.
  jest.mocked(record).mockReturnValueOnce(new Promise((resolve) => (allow = () => resolve({ stop }))));
  await press('Grabar audio');
  await press('Grabar audio');
  expect(record).toHaveBeenCalledTimes(1);
  await afterDoubleTap();
  await fireEvent.press(screen.getByText('Volver')); // the header's has no text
  // The recording starts only after its step has been left. It must then be stopped, or it would
  // go on with no button to end it.
  await act(async () => allow());
  await waitFor(() => expect(stop).toHaveBeenCalledTimes(1));

  await afterDoubleTap();
  let write = () => {};
  // This time stopping is what hangs, so the report is sent while the note doesn't exist yet.
  stop.mockReturnValueOnce(new Promise((resolve) => (write = () => resolve(sound))));
  jest.mocked(record).mockResolvedValueOnce({ stop });
  await press('Reportar novedad');
  await press('Grabar audio');
  await screen.findByText('Grabando... 0:00');
  await afterDoubleTap();
  await press('Detener grabación');
  await begin('Enviar reporte'); // while the phone still writes the file
  await act(async () => write());
  await screen.findByText('Piscina quedó registrado');
  // Once for the abandoned recording and once for this one: sending waits for the stop under way
  // and doesn't order another.
  expect(stop).toHaveBeenCalledTimes(2);
  expect(round.scannedPoints).toMatchObject([{ status: 'NOVEDAD', notes: '', audioUrl: expect.any(String) }]);
});

test('what an earlier version kept is sent on opening; a finish whose answer got lost is no failure', async () => {
  const { server, round } = await walk((server, { _id }) => {
    const kept = { roundId: _id, qrCode: codeOf(server, 'Piscina'), status: 'OK', clientTimestamp: server.clock.iso() };
    return AsyncStorage.setItem(PENDING_SCANS_KEY, JSON.stringify([kept]));
  });
  await screen.findByText('Se envió 1 punto pendiente');
  await screen.findByLabelText(/^Piscina, escaneado/);
  expect(round.scannedPoints).toHaveLength(1);

  server.faults.set({ mode: 'lost', path: `/patrol/rounds/${round._id}/complete`, times: 1 });
  await press('Finalizar ronda');
  await screen.findByText('Ronda finalizada');
  // Only the question before finishing was asked, and no error was shown. Seven are missing
  // because the kept scan already counts.
  expect(dialogs()).toEqual([['Finalizar ronda', expect.stringMatching(/^Faltan 7 puntos por escanear/)]]);
  await waitFor(() => expect(navigationRef.getCurrentRoute()?.name).toBe('PatrolHome'));
  await screen.findByText('Iniciar ronda');
});

test('the same at another place is another incident: it is reported while the first is still on its way', async () => {
  const { server, round } = await walk();
  const report = async (location: string) => {
    await press('Reportar incidente');
    await press('Agregar «Luz fundida» a la descripción');
    await type('Ubicación (opcional)', location);
  };
  await report('Sótano 1');
  server.faults.set({ mode: 'held', path: `/patrol/rounds/${round._id}/incident`, times: 1 });
  await begin('Enviar reporte');
  await act(() => navigationRef.goBack());
  await screen.findByText('Progreso de la ronda');
  await report('Sótano 2');
  await press('Enviar reporte');
  await screen.findByText('El incidente quedó registrado');
  // The held request hasn't reached the store, so only the second incident is there.
  expect(round.incidents).toMatchObject([{ location: 'Sótano 2' }]);
});

test('an incident whose answer got lost is reported once', async () => {
  const { server, round } = await walk();
  await press('Reportar incidente');
  await press('Enviar reporte');
  await screen.findByText('Describe el incidente');
  await press('Agregar «Luz fundida» a la descripción');
  await press('Agregar «Fuga de agua» a la descripción');
  server.faults.set({ mode: 'lost', path: `/patrol/rounds/${round._id}/incident`, times: 1 });
  await press('Enviar reporte');
  await screen.findByText('El incidente quedó registrado');
  expect(round.incidents).toMatchObject([{ description: 'Luz fundida\nFuga de agua', severity: 'MEDIUM' }]);
  await gone(() => screen.queryByText('Plantillas rápidas'));
});

describe('a round in words', () => {
  beforeAll(() => void initI18n('es'));
  const start = '2027-03-10T22:00:00.000Z';
  const round = (minutes: number) =>
    ({ startedAt: start, completedAt: new Date(Date.parse(start) + minutes * 60_000).toISOString() }) as PatrolRound;

  // Part minutes are dropped, not rounded: 59.9 stays under the hour. 135 is 2 × 60 + 15, and an
  // end before the start counts as 0.
  test.each([
    [-1, '0 min'],
    [59.9, '59 min'],
    [60, '1h 0m'],
    [135, '2h 15m'],
  ])('%d minutes', (minutes, told) => expect(durationOf(round(minutes))).toBe(told));

  test('points known by their id alone are called by their place, and keep their first scan', () => {
    // Both scans belong to `b`, once by bare id and once with a name. The first one wins, so the
    // later name `B` isn't used and the stop is called after its second place in the round.
    const scans = [
      { pointId: 'b', status: 'OK' as const, notes: 'first' },
      { pointId: { _id: 'b', name: 'B' }, status: 'OK' as const },
    ];
    const stops = stopsOf({ ...round(1), expectedPoints: ['a', 'b'], scannedPoints: scans });
    expect(stops.map(({ name, scan }) => [name, scan?.notes])).toEqual([
      ['Punto 1', undefined],
      ['Punto 2', 'first'],
    ]);
  });

  test('days follow Panama’s midnight and the server’s order', () => {
    const on = (startedAt: string) => ({ ...round(1), _id: startedAt, startedAt });
    // Panama is five hours behind UTC: 04:59Z is 23:59 on the 10th, 12:00Z is 07:00 on the 10th,
    // and 05:00Z is midnight, the start of the 11th. The second round began before the first, so
    // the input isn't sorted by time.
    const rounds = [on('2027-03-11T04:59:00Z'), on('2027-03-10T12:00:00Z'), on('2027-03-11T05:00:00Z')];
    expect(byDay(rounds).map(({ title, data }) => [title, data.length])).toEqual([
      ['Mié, 10\u00a0mar\u00a02027', 2],
      ['Jue, 11\u00a0mar\u00a02027', 1],
    ]);
  });
});
