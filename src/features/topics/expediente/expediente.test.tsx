/*
 * Tests measures from the countdown's arithmetic up to whole screens that run against a local
 * server with demo data. Screen tests open the app as one of the demo people, press and type as
 * that person would, and then check both the visible texts and the server's own rows. Several
 * change those rows directly, to play a colleague who acts at the same time, or set a fault on the
 * server to make a request fail. Confirmation dialogs are answered with yes throughout, and
 * `dialogs()` tells which ones were shown.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../../server/app';
import type { DemoPerson } from '../../../../server/demo';
import { expedienteTable } from '../../../../server/domains/expediente';
import { dialogs, gone, openScreen, press, sayYes, type } from '../../../../tests/openScreen';
import { textsOf } from '../../../../tests/texts';
import { COLORS } from '@/config/theme';
import { reloadInSight } from '@/kit/loading/useAsyncData';
import { navigationRef } from '@/navigation/ref';
import { emptyMeasure, fieldsOf, issueQuestion } from './ExpedienteEditScreen/measure';
import { countdownColor, daysLeft, daysToRespond, expedienteStatusBadge } from './labels';

// `void` keeps the hook from returning a value, which Jest would object to if it isn't a promise.
beforeEach(() => void sayYes());
// Done here and not at the end of the test, so that the clock is given back even if an expectation
// fails.
afterEach(() => void jest.useRealTimers());

const HOUR = 3_600_000;

// The expected numbers are the hours divided by 24 and rounded up: 49 hours are 2.04 days and
// count as 3, while exactly 48 count as 2. After the deadline, -23.9 hours still round up to 0,
// and -24 is the first to give -1.
test('begun days count, the last one is 0, and what is over is less', () => {
  // The clock has to stand still, because the case of a single millisecond (`1 / HOUR`) would
  // already be over by the time it is measured.
  jest.useFakeTimers({ now: Date.parse('2026-03-10T15:00:00Z') });
  const at = (hours: number) => new Date(Date.now() + hours * HOUR).toISOString();
  const seen = [49, 48, 30, 24, 1 / HOUR, 0, -10, -23.9, -24, -49].map((hours) => daysLeft(at(hours)));
  expect(seen).toEqual([3, 2, 2, 1, 1, 0, 0, 0, -1, -2]);
  // Rounding -1/24 up gives -0 in JavaScript. `===` wouldn't tell it from 0, but `Object.is` does.
  expect(Object.is(daysLeft(at(-1)), 0)).toBe(true);
  // No deadline is null and not 0, since 0 stands for the last day.
  expect([daysLeft(undefined), daysLeft('')]).toEqual([null, null]);
  // The deadline is still 30 hours away, so it is the status that ends the countdown.
  expect(daysToRespond({ status: 'DESCARGO', descargoDeadline: at(30) })).toBeNull();
  // Three days are still calm, two and the last day are a warning, and danger begins once the
  // deadline is over.
  expect([3, 2, 0, -1].map(countdownColor)).toEqual([
    COLORS.textSecondary,
    COLORS.warning,
    COLORS.warning,
    COLORS.danger,
  ]);
});

describe('with texts', () => {
  const t = textsOf('expediente');

  test('a status that we don’t know shows as its code', () => {
    expect(expedienteStatusBadge('CERRADO', t)).toEqual({ text: 'Cerrado', variant: 'neutral' });
    // `as never` gets a status past the compiler that its type doesn't have, as a newer server
    // might send.
    expect(expedienteStatusBadge('APELADO' as never, t)).toEqual({ text: 'APELADO', variant: 'neutral' });
  });

  test('what is about to happen is told as far as it is known', () => {
    const [ana, luis, eva] = ['Ana', 'Luis', 'Eva'].map((name) => ({ _id: name, name }));
    // Ids equal names here, so `residents` picks Eva. Luis lives in the unit too but isn't chosen,
    // and the question must not name him.
    const fine = { ...emptyMeasure(), type: 'MULTA' as const, amount: 12.5, residents: ['Eva'] };
    const people = { owners: [ana], residents: [luis, eva] };
    // No unit is passed, so the title falls back to the general word. The pattern fixes the order
    // of the paragraphs and the singular for one day.
    expect(issueQuestion(t, fine, { people, days: 1 })).toEqual({
      title: '¿Emitir una multa a Unidad?',
      message: expect.stringMatching(
        /^Monto: .*12.50\n\nSe notificará a: Ana \(propietario\), Eva \(residente\)\.\n\nTendrá 1 día para/,
      ),
      confirmText: 'Emitir medida',
    });
    // Keeps the fine's amount of 12.5, so that the checks below show it being ignored for a
    // warning.
    const warning = { ...fine, type: 'LLAMADO' as const };
    // People are known here but nobody gets the measure: there is no owner, and Luis isn't chosen.
    // That earns a sentence of its own, whereas unknown people in the next check add nothing at
    // all.
    expect(issueQuestion(t, warning, { people: { owners: [], residents: [luis] } }).message).toMatch(/^La unidad no/);
    expect(issueQuestion(t, warning, {}).message).toBe('');
    expect(fieldsOf(warning).amount).toBe(0); // typed for a fine
  });
});

/**
 * Gives the server's own row and not a copy, so tests can alter it to change what the app loads
 * next, and can read from it what a request has done.
 */
const measureOf = ({ store }: LocalServer, title: RegExp) =>
  store.table(expedienteTable).find((each) => title.test(each.title))!;
/**
 * Goes through the list first, so that a test can go back from the measure's page and open it
 * again.
 */
const open = async (as: DemoPerson, title: RegExp) => {
  const server = await openScreen('ExpedienteList', { as });
  const measure = measureOf(server, title);
  await act(() => navigationRef.navigate('ExpedienteDetail', { expedienteId: measure._id }));
  await screen.findByText('Descargo');
  return { server, measure };
};

describe('the list', () => {
  test('searches once the typing rests, and filters what is there', async () => {
    await openScreen('ExpedienteList', { as: 'admin' });
    await screen.findByText('Mudanza sin aviso');
    screen.getByText('Unidad: Torre A · Piso 2 · 2D');
    // This filter works on loaded rows, so the next line can look for its result without waiting.
    await fireEvent.press(screen.getByRole('tab', { name: 'Con descargo' }));
    screen.getByText('No hay medidas con este filtro.');
    // The one in the header. A list emptied by a filter doesn't offer a second button, as there
    // may well be measures.
    expect(screen.getAllByRole('button', { name: 'Nueva medida' })).toHaveLength(1);
    // The status filter stays in force during a search, so it has to be undone first.
    await fireEvent.press(screen.getByRole('tab', { name: 'Todas' }));
    await type('Buscar por título, texto o unidad', ' 5a ');
    await gone(() => screen.queryByText('Mudanza sin aviso'));
    screen.getByText('Daño en la pared del ascensor');
  });

  test('shows owners their own, and those on the board the others’ as well', async () => {
    await openScreen('ExpedienteList', { as: 'director' });
    await screen.findByText('Auto en un puesto ajeno');
    expect(screen.queryByText('Mudanza sin aviso')).toBeNull();
    // The search belongs to those who see other people's measures.
    expect(screen.queryByLabelText('Buscar por título, texto o unidad')).toBeNull();
    // Changes the parameter of the open screen, which has to load the other scope without being
    // opened anew.
    await act(() => navigationRef.setParams({ junta: true }));
    await screen.findByText('Mudanza sin aviso');
    expect(screen.queryByText('Auto en un puesto ajeno')).toBeNull();
    screen.getByText(/^No se muestran los expedientes de tu propia unidad/);
    expect(screen.queryByRole('button', { name: 'Nueva medida' })).toBeNull();
  });

  test('the board sets how long owners have', async () => {
    const server = await openScreen('ExpedienteList', { as: 'board' });
    await press('Plazo de descargo');
    const field = await screen.findByLabelText('Días para el descargo');
    // The field can't be edited until the building's deadline has loaded. Text typed earlier would
    // be replaced by it.
    await waitFor(() => expect(field.props.editable).toBe(true));
    expect(field.props.value).toBe('5');
    // Nothing at all, and the nearest numbers outside the range on either side.
    for (const wrong of ['', '0', '91']) {
      await fireEvent.changeText(field, wrong);
      await press('Guardar');
      await screen.findByText('Escribe un número de días entre 1 y 90');
    }
    // Only digits are kept, which leaves `010` and so 10. Taken as it stands, `Number` would read
    // it as hexadecimal 416 and the form would refuse it.
    await fireEvent.changeText(field, '0x1a0');
    await press('Guardar');
    await screen.findByText('Plazo actualizado: 10 días');
    expect(server.building.settings?.descargoDays).toBe(10);
  });
});

/** Chooses the unit A-5B and returns the chip of its resident. */
async function chooseUnit() {
  // The button for the unit may still be disabled just after opening, and a press would then do
  // nothing.
  const isReady = () => !screen.getByRole('button', { name: /^Unidad/ }).props.accessibilityState?.disabled;
  await waitFor(() => expect(isReady()).toBe(true));
  await press(/^Unidad/);
  await fireEvent.changeText(await screen.findByLabelText('Buscar unidad'), 'A5B');
  await fireEvent.press(await screen.findByText('Torre A · Piso 5 · 5B'));
  return screen.findByRole('checkbox', { name: 'Camila Ríos' });
}

test('a fine is drafted from the facts, and issued once though the answer got lost', async () => {
  const server = await openScreen('ExpedienteEdit', { as: 'admin' });
  await fireEvent.press(await screen.findByRole('tab', { name: 'Multa' }));
  // With nothing filled in, both missing facts must be named at once.
  await press('Redactar con IA');
  screen.getByText('Elige la unidad destinataria');
  screen.getByText('Describe la conducta para que la IA redacte la medida');

  await fireEvent.press(await chooseUnit());
  await type(/^Descripción de la conducta/, 'Lavó el auto en el estacionamiento');
  await press('Redactar con IA');
  await waitFor(() =>
    expect(screen.getByLabelText(/^Título/).props.value).toBe('Multa: Lavó el auto en el estacionamiento'),
  );
  // The title and body are drafted but the amount is missing. The form has to say so before it
  // asks for confirmation, hence no dialogs yet.
  await press('Emitir medida');
  await screen.findByText('Indica el monto de la multa (mayor que $0)');
  expect(dialogs()).toEqual([]);

  await type(/^Monto de la multa/, '1,500');
  const table = server.store.table(expedienteTable);
  // Demo rows come first in the table. Cutting it at this length leaves just what the test has
  // added.
  const before = table.all().length;
  // The server stores the measure but its answer doesn't arrive, so to the app it looks like a
  // failure.
  server.faults.set({ mode: 'lost', path: '/expediente' });
  await press('Emitir medida');
  await screen.findByText('No se pudo emitir la medida. Intenta de nuevo. Revisa tu conexión.');
  server.faults.set({ mode: 'none' });
  await press('Emitir medida');
  await screen.findByRole('button', { name: 'Enviar descargo' });
  // Matching against an array also compares its length, so a second fine would fail here. The
  // amount shows that `1,500` was read as 1500.
  expect(table.all().slice(before)).toMatchObject([
    { type: 'MULTA', amount: 1500, recipientResidentIds: [server.people.resident._id] },
  ]);
  expect(dialogs()[0][1]).toMatch(/Andrés Peñalba \(propietario\), Camila Ríos \(residente\)/);
});

test('a colleague’s measure for the same unit isn’t taken for the one that never arrived', async () => {
  const server = await openScreen('ExpedienteEdit', { as: 'admin' });
  await chooseUnit();
  await type(/^Título/, 'Ruido');
  await type(/^Texto/, 'Música alta.');
  // Here the request never takes effect, unlike a lost answer, and only the first one fails.
  server.faults.set({ mode: 'down', path: '/expediente', times: 1 });
  await press('Emitir medida');
  await screen.findByText('No se pudo emitir la medida. Intenta de nuevo. Revisa tu conexión.');
  // Same unit and type as the measure that failed, but with another title and another issuer.
  const others = { unitId: server.units['A-5B']._id, type: 'LLAMADO', title: 'Basura', body: 'En el pasillo.' };
  await server.as('board').post('/expediente', others);
  await press('Emitir medida');
  await screen.findByRole('button', { name: 'Enviar descargo' });
  // The second press had to send the measure after all. Had the colleague's been taken for it, no
  // row with this title would exist.
  expect(measureOf(server, /^Ruido$/)).toMatchObject({ issuedBy: server.people.admin._id });
});

describe('a measure', () => {
  test('is answered by the unit’s owner, though the board’s role is theirs', async () => {
    const { measure } = await open('treasurer', /piscina/);
    // Takes the demo defence back so that there is something to answer. Leaving the page and
    // opening it again makes it load the altered row.
    Object.assign(measure, { status: 'EMITIDO', descargo: undefined });
    await act(() => navigationRef.goBack());
    await act(() => navigationRef.navigate('ExpedienteDetail', { expedienteId: measure._id }));
    await fireEvent.press(await screen.findByRole('button', { name: 'Enviar descargo' }));
    await screen.findByText('Escribe tu descargo antes de enviarlo');
    // An empty defence is refused before any question is asked.
    expect(dialogs()).toEqual([]);
    await type('Descargo', 'Eran mis sobrinos.');
    expect(screen.queryByText('Escribe tu descargo antes de enviarlo')).toBeNull();
    await press('Enviar descargo');
    await screen.findByText('Descargo enviado. Quedó registrado como fuera de plazo.');
    screen.getByText('Presentado fuera de plazo');
    screen.getByText('Eres parte de esta unidad, así que no puedes votar sobre este expediente.');
    // Sending moves the measure on to the vote, and a late defence is accepted but marked as such.
    expect(measure).toMatchObject({ status: 'EN_VOTACION', descargo: { text: 'Eran mis sobrinos.', late: true } });
  });

  test('of a neighbour is for the board to vote on, not to answer', async () => {
    const { server, measure } = await open('director', /Mudanza/);
    screen.getByText('Todavía no se presentó un descargo.');
    expect(screen.queryByRole('button', { name: 'Enviar descargo' })).toBeNull();
    expect(screen.queryByText('Compartir con residentes')).toBeNull();

    const damage = measureOf(server, /ascensor/);
    // Swaps the measure on the page that is already open, so whatever follows must act on the new
    // one.
    await act(() => navigationRef.setParams({ expedienteId: damage._id }));
    await fireEvent.press(await screen.findByRole('radio', { name: 'Rechazar' }));
    await screen.findAllByText('Tu voto: rechazar el descargo');
    screen.getByText('1 a favor · 1 en contra');
    await fireEvent.press(screen.getAllByRole('button', { name: 'Ver adjunto' }).at(-1)!); // the defence's photo
    await screen.findAllByLabelText('Imagen');
    expect(screen.queryByText('Resolución (administración)')).toBeNull();
    // `measure` is the one the page was opened with. A vote that went to its id by mistake would
    // show up here.
    expect(measure.ballots).toEqual([]);
  });

  test('is resolved by the administration, with its grounds', async () => {
    const { server, measure } = await open('admin', /ascensor/);
    // The decision is stored but its answer gets lost. The page must still show the outcome after
    // a single press, and with a single dialog.
    server.faults.set({ mode: 'lost', path: `/expediente/${measure._id}/resolve`, times: 1 });
    await type('Fundamento de la resolución (opcional)…', ' La raya es de antes. ');
    await press('Aceptamos el descargo');
    await screen.findByText('Se aceptó el descargo: la medida quedó sin efecto.');
    screen.getByText('La raya es de antes.');
    expect(dialogs()).toEqual([
      ['Aceptamos el descargo', 'La medida quedará SIN EFECTO y se avisará a todos los involucrados. ¿Confirmas?'],
    ]);
    expect(measure).toMatchObject({ status: 'RESUELTO', resolution: 'ACCEPTED' });
  });

  // Makes what is on screen load again, so that the page meets a changed row while text is still
  // in its fields.
  const reread = () => act(() => reloadInSight());

  test('keeps the defence that somebody was still writing when another one arrived, unless it is the same', async () => {
    const { measure } = await open('treasurer', /piscina/);
    // Held on to because `answerWith` clears it from the row, and later builds the other person's
    // defence from it.
    const defence = measure.descargo!;
    // Plays one round: the measure is open again, somebody types without sending, and then a
    // defence with the given text arrives from elsewhere.
    const answerWith = async (text: string) => {
      Object.assign(measure, { status: 'EMITIDO', descargo: undefined });
      await reread();
      await type('Descargo', 'Eran mis sobrinos. ');
      Object.assign(measure, { status: 'EN_VOTACION', descargo: { ...defence, text } });
      await reread();
      await screen.findByText(text);
    };
    // Differs from the typed text just by the space at its end, which counts as the same, so
    // nothing is reported as unsent.
    await answerWith('Eran mis sobrinos.');
    expect(screen.queryByText('Lo que escribiste no se envió')).toBeNull();
    await answerWith('No fuimos nosotros.');
    await screen.findByText('Lo que escribiste no se envió');
    screen.getByText('Eran mis sobrinos. ');
    await press('Descartar');
    await gone(() => screen.queryByText('Lo que escribiste no se envió'));
  });

  test('keeps the grounds that somebody was still writing when a colleague decided', async () => {
    const { measure } = await open('admin', /piscina/);
    await type('Fundamento de la resolución (opcional)…', 'Hubo testigos.');
    // A colleague's decision takes the form away, yet the unsent grounds have to stay readable.
    Object.assign(measure, { status: 'RESUELTO', resolution: 'REJECTED' });
    await reread();
    await screen.findByText('Se rechazó el descargo: la medida quedó firme.');
    screen.getByText('Lo que escribiste no se envió');
    screen.getByText('Hubo testigos.');
  });

  test('is shared with residents by the owner', async () => {
    const { server, measure } = await open('owner', /Bicicleta/);
    const camila = await screen.findByRole('checkbox', { name: 'Camila Ríos' });
    expect(camila.props.accessibilityState?.checked).toBe(true);
    expect(screen.queryByText('Detalle de votos')).toBeNull();
    // The resident has access at first, so this press takes it away.
    await fireEvent.press(camila);
    await press('Guardar');
    await screen.findByText('Se actualizaron los residentes con acceso a esta medida.');
    expect(measure.recipientResidentIds).toEqual([]);
    // Asks the server as that resident, since a cleared checkbox alone wouldn't prove that access
    // has ended.
    await expect(server.as('resident').get(`/expediente/${measure._id}`)).rejects.toMatchObject({ status: 403 });
  });

  test('is shared as the owner wants, also if somebody has shared it with another resident meanwhile', async () => {
    const { server, measure } = await open('admin', /Bicicleta/);
    const { building, people, store, units } = server;
    await screen.findByRole('checkbox', { name: 'Camila Ríos' });
    const where = { propertyId: building._id, unitId: units['A-5B']._id };
    // Adds a second resident to the unit, so that there is another checkbox to press once the page
    // is opened again.
    store.places.add({ ...where, userId: people.newcomer._id, role: 'RESIDENT', status: 'APPROVED' });
    await act(() => navigationRef.goBack());
    await act(() => navigationRef.navigate('ExpedienteDetail', { expedienteId: measure._id }));
    const other = await screen.findByRole('checkbox', { name: /^Iván/ });
    // The page still shows the first resident as checked and isn't told of this change.
    measure.recipientResidentIds = []; // the owner takes Camila's access away
    await fireEvent.press(other);
    await press('Guardar');
    await screen.findByText('Se actualizaron los residentes con acceso a esta medida.');
    // Only the change made on this page may be applied. Saving every box as shown would store both
    // residents and undo what the owner did meanwhile.
    expect(measure.recipientResidentIds).toEqual([people.newcomer._id]);
    expect(screen.getByRole('checkbox', { name: 'Camila Ríos' }).props.accessibilityState?.checked).toBe(false);
  });
});
