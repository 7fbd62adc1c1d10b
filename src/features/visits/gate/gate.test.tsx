/*
 * Drives the guard's screens against a local server whose tables, clock and faults the tests can
 * reach. Most tests open the scanner, feed it a code as a camera would, and then look at the
 * route, the texts, the dialogs or the server's tables. The order of the steps matters: a fault is
 * set before the request it is meant for, and a held answer is let go before its outcome is
 * awaited. Replacing Date.now moves the phone's time, while the server's clock is moved through
 * the server.
 */
import { Alert } from 'react-native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../../server/app';
import { frequentVisitorTable } from '../../../../server/domains/frequentVisitors';
import { visitTable } from '../../../../server/domains/visits';
import { begin, dialogs, openScreen, press, sayYes, type } from '../../../../tests/openScreen';
import { frequentVisitorsAPI } from '@/api/frequentVisitors';
import { unitsAPI } from '@/api/units';
import { visitsAPI } from '@/api/visits';
import { feedCode } from '@/kit/codes/CodeCamera';
import { navigationRef } from '@/navigation/ref';

let lookUp: jest.SpiedFunction<typeof visitsAPI.validateQR>;
beforeEach(() => {
  // The spy lets the calls through to the local server; it is there to count them and to await
  // their answers.
  lookUp = jest.spyOn(visitsAPI, 'validateQR');
  sayYes();
});

/**
 * An identity document is fed as pdf417, a pass as qr. The act lets React finish what the code has
 * set off.
 */
const scan = (text: string, type = 'qr') => act(() => feedCode({ type, text }));
const shown = () => navigationRef.getCurrentRoute()?.name;
const isShown = (name: string) => waitFor(() => expect(shown()).toBe(name));

async function openScanner() {
  const server = await openScreen('Scanner', { as: 'guard' });
  // The route alone doesn't tell that the scanner is ready, so its button for manual entry is
  // awaited.
  await screen.findByText('Ingreso manual');
  return server;
}
/**
 * The visit is made directly on the server as a resident, without a screen, and is expected at the
 * server's present time. What comes back is the token that its pass would show.
 */
const announce = async (server: LocalServer, name: string) => {
  const fields = { visitType: 'VISIT', expectedDate: server.clock.iso(), visitors: [{ name }] };
  return (await server.as('resident').post('/visits', fields)).visit.qrToken as string;
};

test('one code at a time, and the same one only once', async () => {
  const server = await openScanner();
  const [first, second] = [await announce(server, 'Ana Ruiz'), await announce(server, 'Luis Vega')];
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now()); // after four seconds it would count again
  // Holding the first look-up lets the second code arrive while the first is still being worked
  // on.
  server.faults.set({ mode: 'held', path: '/visits/validate' });
  await scan(first);
  await scan(second);
  await screen.findByText('Procesando...');
  server.faults.set({ mode: 'none' });
  await isShown('VisitDetail');
  // It is the first visitor who opens: the second code was dropped, not queued.
  expect(screen.getByText('Ana Ruiz')).toBeTruthy();

  await act(() => navigationRef.goBack());
  await screen.findByText('Ingreso manual');
  // The first code is still remembered and opens nothing. The second was dropped before, not
  // remembered, so this time it counts.
  await scan(first);
  await scan(second);
  await isShown('VisitDetail');
  expect(screen.getByText('Luis Vega')).toBeTruthy();
  // Gives back the real clock, or time would stand still for the tests that follow.
  clock.mockRestore();
});

test('the message that a visitor was let in is gone once the next visit opens', async () => {
  const server = await openScanner();
  await scan(await announce(server, 'Ana Ruiz'));
  await isShown('VisitDetail');
  await press('Marcar llegada');
  await screen.findByText('Visita registrada exitosamente');
  await isShown('Scanner');
  await scan(await announce(server, 'Luis Vega'));
  await isShown('VisitDetail');
  // Looked for with queryByText, which gives null for an absent text where getByText would throw.
  expect(screen.queryByText('Visita registrada exitosamente')).toBeNull();
});

test('an entry that is registered only once the next visit is open says whose it is', async () => {
  const server = await openScanner();
  await scan(await announce(server, 'Ana Ruiz'));
  await isShown('VisitDetail');
  // Held, so that the entry is still unfinished when the guard goes back and scans the next pass.
  server.faults.set({ mode: 'held', path: '/visits/checkin' });
  await begin('Marcar llegada');
  await act(() => navigationRef.goBack());
  await screen.findByText('Ingreso manual');
  await scan(await announce(server, 'Luis Vega'));
  await isShown('VisitDetail');
  server.faults.set({ mode: 'none' });
  await screen.findByText('Ana Ruiz: Visita registrada exitosamente');
  // The late success must not take the guard away from the visit that is open by now.
  expect(shown()).toBe('VisitDetail');
});

test('a pass still held up after an entry opens nothing, until it was out of sight for four seconds', async () => {
  const server = await openScanner();
  let now = Date.now();
  // Reads the variable at each call, so adding to it moves the clock.
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => now);
  const pass = await announce(server, 'Ana Ruiz');
  await scan(pass);
  await isShown('VisitDetail');
  // The minute on the visit's page doesn't count as being out of sight: the scan one second after
  // the return still has to open nothing.
  now += 60_000;
  await act(() => navigationRef.goBack());
  await screen.findByText('Ingreso manual');
  // Forgets the look-up that opened the visit, so that the check below counts from zero.
  lookUp.mockClear();
  // Together these pauses make 7.9 seconds, but none of them reaches four. Each sighting therefore
  // has to start the wait anew; measured from the first one, the third scan would open the visit
  // again.
  for (const pause of [1000, 3000, 3900]) {
    now += pause;
    await scan(pass);
  }
  expect(lookUp).not.toHaveBeenCalled();
  // Exactly four seconds since the last sighting are enough.
  now += 4000;
  await scan(pass);
  await isShown('VisitDetail');
  clock.mockRestore();
});

test('a look-up that ends after the guard went elsewhere opens nothing', async () => {
  const server = await openScanner();
  server.faults.set({ mode: 'held', path: '/visits/validate' });
  await scan(await announce(server, 'Ana Ruiz'));
  await act(() => navigationRef.navigate('VisitLog'));
  server.faults.set({ mode: 'none' });
  // Waits until the held answer has come in. Without this, the route would be right simply because
  // nothing had arrived yet.
  await act(() => lookUp.mock.results[0].value);
  expect(shown()).toBe('VisitLog');

  await act(() => navigationRef.goBack());
  // The dropped answer must leave the scanner ready for the next pass.
  await screen.findByText('Ingreso manual');
  await scan(await announce(server, 'Luis Vega'));
  await isShown('VisitDetail');
});

test('an answer without a visit is an invalid code', async () => {
  await openScanner();
  // Replaces one answer; later look-ups go to the server again.
  lookUp.mockResolvedValueOnce({} as never);
  await scan('whatever');
  await waitFor(() => expect(dialogs()).toEqual([['QR inválido', expect.stringContaining('visita válida')]]));
  await screen.findByText('Ingreso manual');
});

test('without a verdict of the server nobody enters', async () => {
  await openScanner();
  // It has no accessCheck. With a scanned pass, admissionOf then takes the visitor as refused,
  // whereas one picked from the list without a pass would count as allowed.
  const frequentVisitor = { _id: 'v1', name: 'Marcos Ríos' };
  jest.spyOn(frequentVisitorsAPI, 'validateQR').mockResolvedValueOnce({ frequentVisitor } as never);
  await scan('FV-whoever');
  await screen.findByText('ACCESO DENEGADO');
  expect(screen.queryByRole('button', { name: 'Registrar ingreso' })).toBeNull();
});

test('an open sheet survives a look elsewhere, and no code is taken behind it', async () => {
  const server = await openScanner();
  // The parts are the document, the first name and the last name; the sheet shows the name in
  // ordinary case.
  await scan('8-734-1190|ANA|RUIZ', 'pdf417');
  await screen.findByDisplayValue('Ana Ruiz');
  await act(() => navigationRef.navigate('VisitLog'));
  await act(() => navigationRef.goBack());
  // A valid pass, which would be looked up if the scanner were listening behind the sheet.
  await scan(await announce(server, 'Luis Vega'));
  expect(lookUp).not.toHaveBeenCalled();
  expect(screen.getByDisplayValue('8-734-1190')).toBeTruthy();
});

test('the filters of a day’s visits wait for their numbers, which would push them aside', async () => {
  // Handed to openScreen to be run before the screen asks for anything, so that its very first
  // request is held.
  const before = (server: LocalServer) => server.faults.set({ mode: 'held', path: '/visits/day-log' });
  const server = await openScreen('VisitLog', { as: 'guard', before });
  await screen.findByPlaceholderText('Buscar por nombre, documento, unidad o placa');
  expect(screen.queryByText(/^Todas/)).toBeNull();
  server.faults.set({ mode: 'none' });
  // The number has to begin with 1 to 9: a zero would mean that the chips came before the visits.
  await screen.findByText(/^Todas \([1-9]\d*\)$/);
});

test('a day’s log says of another day’s time which day that is', async () => {
  const before = ({ store, clock }: LocalServer) => {
    const [late] = store.table(visitTable).all();
    // The first visitor arrived today, so that line shows a time without a day and can't be what
    // the pattern below finds.
    const visitors = [{ name: 'Ana', arrived: true, arrivedAt: clock.iso() }, { name: 'Luis' }];
    // While the visit is PENDING, the card shows the expected time, not an entry. It is 23:30 on
    // the day before, which reads as yesterday at 11:30 in the twelve-hour form.
    store.table(visitTable).change(late, { visitors, status: 'PENDING', expectedDate: clock.at(-1, '23:30') });
  };
  await openScreen('VisitLog', { as: 'guard', before });
  await screen.findByText(/^Ayer, .* · 11:30/);
});

test('the list of all visits says that a search finds nothing', async () => {
  await openScreen('AdminVisitsLog', { as: 'admin' });
  await fireEvent.press(await screen.findByRole('tab', { name: 'Lista' }));
  await type('Buscar por visitante, placa o unidad', 'nadie');
  await screen.findByText('Ninguna visita coincide con la búsqueda');
});

test('the units are asked for once, however many visitors are registered', async () => {
  await openScanner();
  // Set up once the scanner is open, so the one call that is expected at the end comes from the
  // first sheet.
  const load = jest.spyOn(unitsAPI, 'getAll');
  for (const name of ['Ana', 'Luis']) {
    await scan(`8-734-1190|${name}|RUIZ`, 'pdf417');
    await screen.findByText('Registrar visitante');
    // The second round awaits the first call's answer again, since there should be no second call
    // to wait for.
    await act(() => load.mock.results[0].value);
    await press('Cancelar');
    await screen.findByText('Ingreso manual');
  }
  expect(load).toHaveBeenCalledTimes(1);
});

// The faults differ in what the server keeps: after down and error no visit is registered, after
// lost it is registered and just the answer is missing. The tests therefore count the visits in
// the server's table besides reading the screen.
describe('a walk-in whose answer got lost', () => {
  const registered = (server: LocalServer) =>
    server.store.table(visitTable).where(({ visitors }) => visitors[0].name === 'Ana Ruiz');
  const visitor = { name: 'Ana Ruiz', document: '8-734-1190' };
  const body = { visitType: 'VISIT', visitors: [visitor], forAdministration: true };
  // The visit goes to the administration so that no unit has to be chosen before it can be sent.
  const register = async (card: string) => {
    await scan(card, 'pdf417');
    await screen.findByDisplayValue('Ana Ruiz');
    await fireEvent.press(screen.getByText('Visita para la administración'));
    await press('Registrar');
  };

  test.each([
    ['cut off', 'down'],
    ['told of a fault', 'error'],
  ] as const)('is told to whoever was %s and starts anew, before another one is registered', async (_, mode) => {
    const server = await openScanner();
    // Limited to one request, so that the attempts after it get through.
    server.faults.set({ mode, path: '/visits/register-visit', times: 1 });
    await register('8-734-1190|ANA|RUIZ');
    await waitFor(() => expect(dialogs()).toEqual([['No se pudo registrar la visita', expect.anything()]]));

    await server.as('guard').post('/visits/register-visit', body); // it had arrived after all
    await press('Cancelar');
    await screen.findByText('Ingreso manual');
    // Answers the next dialog with its first button, which here means not sending. The dialogs
    // after it are answered as sayYes has set up.
    jest.mocked(Alert.alert).mockImplementationOnce((_title, _message, buttons) => buttons?.[0].onPress?.());
    // The separator at the end makes this another code with the same contents. The same text
    // scanned again so soon could be ignored as still held up.
    await register('8-734-1190|ANA|RUIZ|');
    const question = ['¿Enviar este también?', 'Tu primer intento sí llegó: Ana Ruiz'];
    await waitFor(() => expect(dialogs().at(-1)).toEqual(question));
    expect(registered(server)).toHaveLength(1);

    await press('Registrar');
    await screen.findByText('Visita registrada para la administración.');
    // The failure, the question that was turned down, and the same question once more, this time
    // agreed to.
    expect(dialogs()).toHaveLength(3);
    expect(registered(server)).toHaveLength(2);
  });

  test.each([
    ['', false],
    [', also when midnight has just passed', true],
  ])('stands there at once, and nobody hears of a failure%s', async (_, atMidnight) => {
    const server = await openScanner();
    const midnight = Date.parse(server.clock.at(1, '00:00'));
    const clock = jest.spyOn(Date, 'now');
    // Puts the phone at twenty seconds past the next midnight, so that the day has just changed
    // when the visit is sent and looked for.
    if (atMidnight) clock.mockReturnValue(midnight + 20_000);
    server.faults.set({ mode: 'lost', path: '/visits/register-visit', times: 1 });
    await register('8-734-1190|ANA|RUIZ');
    await screen.findByText('Visita registrada para la administración.');
    expect(registered(server)).toHaveLength(1);
    // The visit was found on the server, so the lost answer is no matter for the guard.
    expect(dialogs()).toEqual([]);
    clock.mockRestore();
  });

  test('is found on the server at once, also from a phone whose clock is fast', async () => {
    const server = await openScanner();
    // Moving the server back by five minutes makes the phone five minutes fast in comparison.
    server.clock.move(-5 * 60_000);
    // This request lets the app learn the difference before the registration depends on it.
    await unitsAPI.getAll(); // every answer tells the server's time
    server.faults.set({ mode: 'lost', path: '/visits/register-visit', times: 1 });
    await register('8-734-1190|ANA|RUIZ');
    await screen.findByText('Visita registrada para la administración.');
    expect(registered(server)).toHaveLength(1);
  });

  test('is not taken for the courier of a minute ago, nor for the one that was corrected since', async () => {
    const server = await openScanner();
    // These visits share the name and have no document, so the plate is what tells them apart.
    const courier = async (plate: string) => {
      await press('Ingreso manual');
      await type('Nombre del visitante', 'Mensajero');
      await press('Continuar');
      await fireEvent.press(await screen.findByText('Visita para la administración'));
      await fireEvent.changeText(screen.getByPlaceholderText('Ej: AB1234'), plate);
      await press('Registrar');
    };
    const isRegistered = async () => {
      await screen.findByText('Visita registrada para la administración.');
      await screen.findByText('Ingreso manual');
    };
    const plates = () => {
      const couriers = server.store.table(visitTable).where(({ visitors }) => visitors[0].name === 'Mensajero');
      return couriers.map(({ plate }) => plate);
    };
    await courier('AA1');
    await isRegistered();
    // This attempt never reaches the server. The visit with plate AA1 from just before must not
    // pass for it, or BB2 would be missing from the plates below.
    server.faults.set({ mode: 'down', path: '/visits/register-visit', times: 1 });
    await courier('BB2');
    await waitFor(() => expect(dialogs()).toEqual([['No se pudo registrar la visita', expect.anything()]]));
    await press('Registrar');
    await isRegistered();
    expect(plates()).toEqual(['AA1', 'BB2']);

    // Not limited to one request: CC3 is registered, but neither its own answer nor the log can
    // say so, and the guard is told of a failure.
    server.faults.set({ mode: 'lost', path: '/visits' }); // the log can't be read either
    await courier('CC3');
    await waitFor(() => expect(dialogs()).toHaveLength(2));
    server.faults.set({ mode: 'none' });
    // With another plate it is no longer the same visit. The guard is told that the first attempt
    // arrived and agrees to send this one too, so both plates end up on the server.
    await fireEvent.changeText(screen.getByPlaceholderText('Ej: AB1234'), 'CC4');
    await press('Registrar');
    await isRegistered();
    expect(dialogs().at(-1)?.[1]).toBe('Tu primer intento sí llegó: Mensajero');
    expect(plates()).toEqual(['AA1', 'BB2', 'CC3', 'CC4']);
  });

  test('names the visitor to a guard who is elsewhere by then', async () => {
    await openScanner();
    // Takes over the promise's reject function below, so that the test decides when the connection
    // breaks. Until then it does nothing.
    let cutOff = (_: Error) => {};
    jest.spyOn(visitsAPI, 'registerBySecurity').mockReturnValueOnce(new Promise((_, reject) => (cutOff = reject)));
    await scan('8-734-1190|ANA|RUIZ', 'pdf417');
    await screen.findByDisplayValue('Ana Ruiz');
    await fireEvent.press(screen.getByText('Visita para la administración'));
    await press('Registrar');
    // The guard leaves while the answer is still open; the name in the dialog's title is what
    // tells them later whom it is about.
    await act(() => navigationRef.navigate('VisitLog'));
    await act(() => cutOff(new Error('Network Error')));
    await waitFor(() => expect(dialogs()[0]?.[0]).toBe('Ana Ruiz: No se pudo registrar la visita'));
  });

  test('leaves the guard free for the next visitor, and then says whose visit it was', async () => {
    const server = await openScanner();
    server.faults.set({ mode: 'held', path: '/visits/register-visit' });
    await scan('8-734-1190|ANA|RUIZ', 'pdf417');
    await screen.findByDisplayValue('Ana Ruiz');
    await fireEvent.press(screen.getByText('Visita para la administración'));
    await begin('Registrar');
    // Cancelling is locked while the visit is being sent, as it could no longer be called back.
    // Closing the sheet remains possible and lets the sending go on.
    expect(screen.getByRole('button', { name: 'Cancelar' })).toBeDisabled();
    await press('Cerrar');
    await scan('8-100-200|LUIS|VEGA', 'pdf417');
    await screen.findByDisplayValue('Luis Vega');
    server.faults.set({ mode: 'none' });
    await screen.findByText('Ana Ruiz: Visita registrada para la administración.');
    // The first visitor's success must not close or empty the sheet of the second.
    expect(screen.getByDisplayValue('Luis Vega')).toBeTruthy();
  });

  test('is not asked about over the next visitor’s sheet: whoever was to follow isn’t registered, and that is told', async () => {
    const server = await openScanner();
    // The first visit is registered, but with the log unreadable as well, the app can't find out
    // and has to keep the question open.
    server.faults.set({ mode: 'lost', path: '/visits' });
    await register('8-734-1190|ANA|RUIZ');
    await waitFor(() => expect(dialogs()).toHaveLength(1));
    await press('Cancelar');
    await screen.findByText('Ingreso manual');
    server.faults.set({ mode: 'held', path: '/visits' });
    await scan('8-100-200|LUIS|VEGA', 'pdf417');
    await screen.findByDisplayValue('Luis Vega');
    await fireEvent.press(screen.getByText('Visita para la administración'));
    await begin('Registrar');
    // Closed while the answers are held, so the sheet to which the question about the first
    // visitor would belong is gone when they come.
    await press('Cerrar');
    server.faults.set({ mode: 'none' });
    // Without that question, the second visitor isn't sent, and the failure is told under their
    // name.
    await waitFor(() => expect(dialogs()[1]?.[0]).toBe('Luis Vega: No se pudo registrar la visita'));
  });

  test.each([
    ['what the same person did this morning', 3, visitor.document],
    ['a namesake who has just come', 0, '4-100-200'],
  ])('is not taken for %s', async (_, hoursAgo, document) => {
    const server = await openScanner();
    await server.as('guard').post('/visits/register-visit', { ...body, visitors: [{ ...visitor, document }] });
    // Moves the earlier visit back in time: 3 hours take off 10,800,000 milliseconds, 0 leaves it
    // as just registered. The first case thus differs in age alone and the second in the document
    // alone.
    registered(server)[0].createdAt = new Date(Date.now() - hoursAgo * 3_600_000).toISOString();
    server.faults.set({ mode: 'down', path: '/visits/register-visit', times: 1 });
    await register('8-734-1190|ANA|RUIZ');
    await waitFor(() => expect(dialogs()).toHaveLength(1));
    await press('Registrar');
    await screen.findByText('Visita registrada para la administración.');
    // The earlier visit and the one from the second attempt. Had the earlier one been taken for
    // the first attempt, the guard would have been told of success with just one there.
    expect(registered(server)).toHaveLength(2);
  });
});

test('an entry of a frequent visitor whose answer got lost counts once', async () => {
  const server = await openScanner();
  const visitors = server.store.table(frequentVisitorTable);
  const marcos = visitors.where(({ name }) => name === 'Marcos Ríos')[0];
  // The entries so far are read first, as the check at the end is about the difference.
  const before = marcos.accessCount ?? 0;
  await scan(marcos.pass);
  await screen.findByText('ACCESO PERMITIDO');

  server.faults.set({ mode: 'down', path: '/frequent-visitors/checkin', times: 1 });
  await press('Registrar ingreso');
  await waitFor(() => expect(dialogs()).toHaveLength(1));
  expect(screen.queryByText('Ingreso registrado')).toBeNull();

  // Registers the entry directly, as if the attempt that was cut off had arrived after all.
  await server.as('guard').post(`/frequent-visitors/checkin/${marcos.pass}`, {});
  // The second attempt comes five minutes later by the server's clock and still has to count as
  // the same entry.
  server.clock.move(5 * 60_000);
  await press('Registrar ingreso');
  await screen.findByText('Ingreso registrado');
  expect(visitors.get(marcos._id)?.accessCount).toBe(before + 1);
});

// Two ways to lose access: the plain path leaves the visitor there but deactivated, the one with
// /permanent removes them, as the two reasons show.
test.each([
  ['', 'Este acceso está desactivado.'],
  ['/permanent', 'No se encontró un visitante frecuente con este código.'],
])('whoever is refused at the last moment no longer stands as allowed %s', async (forGood, reason) => {
  const server = await openScanner();
  const marcos = server.store.table(frequentVisitorTable).where(({ name }) => name === 'Marcos Ríos')[0];
  await scan(marcos.pass);
  await screen.findByText('ACCESO PERMITIDO');
  // Withdrawn after the page has shown the permission, so it is the press that brings out the
  // refusal.
  await server.as('resident').delete(`/frequent-visitors/${marcos._id}${forGood}`);
  await press('Registrar ingreso');
  await screen.findByText('ACCESO DENEGADO');
  expect(dialogs()).toEqual([['No se pudo registrar el acceso', reason]]);
  // The button has to go along with the verdict, or the guard could go on trying on the strength
  // of the old one.
  expect(screen.queryByRole('button', { name: 'Registrar ingreso' })).toBeNull();
});
