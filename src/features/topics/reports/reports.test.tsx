/*
 * Drives the report screens in the rendered app against a local server. A test opens a screen as
 * one of the demo people, presses what that person would see, and compares the outcome on the page
 * with the rows in the server's store. Some tests change those rows behind the page's back or set
 * faults, so that answers get lost or requests fail. Order matters in those: a fault has to be set
 * before the press that should meet it, and lifted before the retry.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../../server/app';
import type { DemoPerson } from '../../../../server/demo';
import { reportTable } from '../../../../server/domains/report';
import { topicTable } from '../../../../server/domains/topics';
import { afterDoubleTap, begin, dialogs, gone, openScreen, press, sayYes, type } from '../../../../tests/openScreen';
import { reportAPI } from '@/api/report';
import { navigationRef } from '@/navigation/ref';

// No test answers a dialog itself; the flows below go on past their questions because of this
// call. `void` drops its result, since Jest accepts nothing but undefined or a promise from a
// hook.
beforeEach(() => void sayYes());

/**
 * Filters the table anew at each call, so a test has to call it again after an action to see the
 * new rows.
 */
const reportsOf = ({ store, people }: LocalServer, person: DemoPerson) =>
  store.table(reportTable).where(({ reporterId }) => reporterId === people[person]._id);
/**
 * The pattern is anchored at the start alone, so the field's label may go on after the word.
 */
const describeIt = (text: string) => type(/^Descripción/, text);

describe('the form', () => {
  // Covers an incomplete form: both messages show after one press, each goes by itself, and
  // cancelling stores nothing.
  test('tells all that is missing at once, and asks before it throws a report away', async () => {
    const server = await openScreen('ReportsList', { as: 'resident' });
    await press('Nuevo reporte');
    const before = reportsOf(server, 'resident').length;
    // Three spaces count as no description: the message for it is still expected below.
    await describeIt('   ');
    await press('Enviar reporte');
    await screen.findByText('Elige una categoría');
    screen.getByText('Describe qué pasó');
    await fireEvent.press(
      screen.getByRole('radio', { name: 'Seguridad. Personas sospechosas, puertas abiertas, accesos' }),
    );
    // Choosing a category takes away its own message without another attempt to send, while the
    // one for the blank description stays.
    expect(screen.queryByText('Elige una categoría')).toBeNull();
    screen.getByText('Describe qué pasó');

    await press('Cancelar');
    // The list must hold exactly this one pair of title and message, so the failed attempt to send
    // may not have opened a dialog either.
    await waitFor(() => expect(dialogs()).toEqual([['¿Descartar el reporte?', 'Se perderá lo que escribiste.']]));
    await gone(() => screen.queryByText('Describe qué pasó'));
    // `before` was taken as a number ahead of the attempt, so this catches a report that was
    // stored despite the messages.
    expect(reportsOf(server, 'resident')).toHaveLength(before);
  });

  // The same open form is sent twice, and the first attempt did reach the server. The second has
  // to end in the list with a single report in the store.
  test('sends one report, however often it takes, and comes back to where it shows', async () => {
    const server = await openScreen('ReportsList', { as: 'resident' });
    await press('Nuevo reporte');
    await fireEvent.press(screen.getByRole('radio', { name: /^Mantenimiento/ }));
    // The spaces at both ends are there to be cut off: the store is searched for the bare text
    // below.
    await describeIt(' Gotea el techo ');
    await fireEvent(screen.getByLabelText('Marcar como urgente'), 'valueChange', true);
    screen.getByText('Se notificará a seguridad inmediatamente');
    // The report arrives, but its response gets lost, and so does the list that would show it.
    server.faults.set({ mode: 'lost', path: '/reports' });
    await press('Enviar reporte');
    await screen.findByText('No se pudo enviar el reporte. Intenta de nuevo. Revisa tu conexión.');
    server.faults.set({ mode: 'none' });
    await press('Enviar reporte');
    await screen.findByRole('button', { name: /Gotea el techo/ });
    // Matching against an array also checks its length, so a second copy of the report would fail
    // here.
    expect(reportsOf(server, 'resident').filter(({ description }) => description === 'Gotea el techo')).toMatchObject([
      { category: 'REPORTE_MANTENIMIENTO', isUrgent: true },
    ]);
    // The app recognises its own first attempt without asking. The next test differs: there the
    // form was left in between, and the app does ask.
    expect(dialogs()).toEqual([]);
  });

  // Leaves the form in mid-send, lets the send fail, and expects the typed text to be back at the
  // next opening, but not at the one after a successful send.
  test('comes back once if its page was left while it was being sent, and that failed', async () => {
    const server = await openScreen('ReportsList', { as: 'resident' });
    const open = () => act(() => navigationRef.navigate('CreateReport'));
    const typed = async () => (await screen.findByLabelText(/^Descripción/)).props.value;
    // Taken before the spy replaces it, so that the mock can still store the report for real.
    const { create } = reportAPI;
    // Stays undefined until the mock has stored the report, so waiting for it to be set means
    // waiting for the server to have the report.
    let loseAnswer: (() => void) | undefined;
    // Replaces one call alone; the second press of the button reaches the real `create` again.
    jest.spyOn(reportAPI, 'create').mockImplementationOnce(async (fields) => {
      await create(fields);
      // Holds the answer back until the test calls `loseAnswer`, which leaves time to go back
      // while the send is pending.
      await new Promise<void>((resolve) => (loseAnswer = resolve));
      // The app sees a failure although the report is in the store, just as when a connection
      // drops after the request has arrived.
      throw new Error('Network Error');
    });

    await open();
    await fireEvent.press(screen.getByRole('radio', { name: /^Mantenimiento/ }));
    await describeIt('Gotea el techo');
    await begin('Enviar reporte');
    await act(() => navigationRef.goBack());
    await waitFor(() => expect(loseAnswer).toBeDefined());
    server.faults.set({ mode: 'down', path: '/reports' }); // nor can the app look for it
    // The async `act` lets the rejection and what the app does about it run before the test goes
    // on.
    await act(async () => loseAnswer!());
    // The failure is told even though the form is no longer the open page.
    await screen.findByText(/No se pudo enviar el reporte/);
    server.faults.set({ mode: 'none' });

    await open();
    // The text comes from the failed attempt; nothing has been typed since the form was opened
    // again.
    expect(await typed()).toBe('Gotea el techo');
    await press('Enviar reporte'); // it has arrived: the app asks before it sends this one, too
    await gone(() => screen.queryByLabelText(/^Descripción/));
    const sent = reportsOf(server, 'resident').filter(({ description }) => description === 'Gotea el techo');
    // Two reports are right here: the dialog named the one that had arrived, and the answer was to
    // send this one as well. Comparing both values at once shows them together if the test fails.
    expect([sent.length, dialogs()]).toEqual([
      2,
      [['¿Enviar este también?', 'Tu primer intento sí llegó: Gotea el techo']],
    ]);

    await open();
    // After the successful send the kept text is used up, so the form starts empty.
    expect(await typed()).toBe('');
  });
});

describe('the list', () => {
  // Checks the guard's view: a neighbour's report with name and home, no button for a new report,
  // no digest, and filters that take reports away.
  test('shows the staff everybody’s active ones, which filters narrow', async () => {
    await openScreen('ReportsList', { as: 'guard' });
    await screen.findByRole('button', { name: /filtración.*Zuleika Córdoba · Torre A · Piso 5 · 5A/ });
    // This report is a resolved one, as the next test shows by finding it under that filter.
    expect(screen.queryByText('Bicicletas abandonadas en el depósito.')).toBeNull();
    expect(screen.queryByRole('button', { name: 'Nuevo reporte' })).toBeNull();
    expect(screen.queryByText('Resumen con IA')).toBeNull();
    // The report about the leak isn't urgent, so this filter must remove it.
    await fireEvent.press(screen.getByRole('tab', { name: 'Solo urgentes' }));
    await gone(() => screen.queryByText(/filtración/));
    await fireEvent.press(screen.getByRole('tab', { name: 'Incidente' }));
    await screen.findByText('No hay reportes con estos filtros');
  });

  // The filter can come with the navigation. It has to win at opening and again later, over a
  // choice made by hand in the meantime.
  test('takes the filter that it is opened with, also when it is open already', async () => {
    await openScreen('Reports', { as: 'admin', params: { statusFilter: 'ACTIVE' } });
    await screen.findByText(/filtración/);
    // Looks the tab up at each call, so it tells the state after the latest render.
    const isChosen = (name: string) => screen.getByRole('tab', { name }).props.accessibilityState?.selected;
    await fireEvent.press(screen.getByRole('tab', { name: 'Resuelto' }));
    await screen.findByText('Bicicletas abandonadas en el depósito.');
    expect(isChosen('Activos')).toBe(false);
    // The parameter has the same value as at opening. The screen must act on the navigation
    // itself, as the value alone shows no change.
    await act(() => navigationRef.navigate('Reports', { statusFilter: 'ACTIVE' }));
    await screen.findByText(/filtración/);
    expect(isChosen('Activos')).toBe(true);
  });

  test('offers those who have reported nothing the form', async () => {
    // An object without `reports` stands for an empty answer; `reportsIn` turns that shape into an
    // empty list. The cast gets it past the declared type.
    const getMyReports = jest.spyOn(reportAPI, 'getMyReports').mockResolvedValue({} as never);
    await openScreen('ReportsList', { as: 'owner' });
    await screen.findByText('Cuando reportes un problema, aquí verás su avance.');
    expect(getMyReports).toHaveBeenCalledWith(undefined);
    await press('Reportar un problema');
    await screen.findByLabelText(/^Descripción/);
  });
});

describe('a report', () => {
  // Opens the detail page on top of the list for the first report whose description matches. The
  // returned `report` is the store's own row: tests read later changes from it and write to it to
  // play another person.
  const open = async (as: DemoPerson, find: RegExp) => {
    let reportId = '';
    const server = await openScreen('ReportsList', {
      as,
      // The id has to be looked up in the store, as the tests know reports by their text. If
      // nothing matches, reading `_id` throws and the test stops here.
      before: ({ store }) =>
        void (reportId = store.table(reportTable).find(({ description }) => find.test(description))!._id),
    });
    await act(() => navigationRef.navigate('ReportDetail', { reportId }));
    await screen.findByText('Conversación');
    return { server, report: server.store.table(reportTable).get(reportId)! };
  };

  // Takes a report through its steps, from taken to resolved to closed, with one lost answer and
  // one stray touch on the way.
  test('leads the guard from step to step, and asks before the last', async () => {
    const { server, report } = await open('guard', /filtración/);
    expect(screen.queryByText('Crear tema de administración')).toBeNull();
    // The change is stored but its answer is lost, once. Success must still be shown, which the
    // page can tell by reading the report again.
    server.faults.set({ mode: 'lost', path: `/reports/${report._id}/status`, times: 1 });
    // With time standing still, the press on the next button falls in the same instant as the one
    // before.
    const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now()); // however long all this takes
    await press('Tomar caso');
    await screen.findByText('Tomaste el caso');
    await screen.findByText('Efraín Batista tomó el caso.');
    await press('Marcar como resuelto'); // the second touch of a double tap
    // Time has to run again before the wait, or the next real press would still count as part of
    // the double tap.
    clock.mockRestore();
    await afterDoubleTap();
    // The stray touch has changed nothing: the report is taken, not yet resolved.
    expect(report.status).toBe('EN_PROCESO');
    await press('Marcar como resuelto');
    await screen.findByText('Reporte marcado como resuelto');
    expect(dialogs()).toEqual([]);
    await afterDoubleTap();
    await press('Cerrar reporte');
    await screen.findByText('Este reporte está cerrado');
    // Closing alone asks, because the neighbour can't write afterwards; resolving left the dialogs
    // empty above.
    expect(dialogs()).toEqual([['¿Cerrar el reporte?', 'El vecino ya no podrá escribir en él.']]);
    expect(report.status).toBe('CERRADO');
    expect(screen.queryByPlaceholderText('Escribe un mensaje...')).toBeNull();
    expect(screen.queryByRole('button', { name: 'Cerrar reporte' })).toBeNull();
  });

  test('says who was quicker, and shows what has become of it', async () => {
    const { server, report } = await open('guard', /filtración/);
    // A second guard takes the case directly in the store, while the open page still offers to
    // take it.
    Object.assign(report, { status: 'EN_PROCESO', takenBy: server.people.guard2._id });
    await press('Tomar caso');
    await screen.findByText('Osvaldo Pérez ya tomó este caso.');
    await screen.findByRole('button', { name: 'Marcar como resuelto' });
  });

  // Nothing is typed into the topic's form, yet the topic is found by the report's description:
  // the form was filled from the report.
  test('becomes a topic that only the board reads', async () => {
    const { server, report } = await open('admin', /filtración/);
    await press('Crear tema de administración');
    await press('Crear tema');
    await screen.findByText('Tema creado');
    const [topic] = server.store.table(topicTable).where(({ description }) => description === report.description);
    expect(topic).toMatchObject({ audience: 'BOARD' });
    // The link is kept on the report as well, and it must point to the new topic.
    expect(report.linkedTopicId).toBe(topic._id);
  });

  test('keeps the topic that a colleague has chosen since the page was loaded', async () => {
    const { server, report } = await open('admin', /filtración/);
    const other = server.store.table(topicTable).find(({ title }) => title === 'Seguro del edificio')!;
    await press('Vincular a tema existente');
    const chosen = await screen.findByText('Reglamento de mascotas');
    // Has to happen after the list of topics is open and before one is pressed; only then does the
    // choice rest on outdated data.
    report.linkedTopicId = other._id;
    await fireEvent.press(chosen);
    await screen.findByText('No se pudo actualizar el tema del reporte');
    await screen.findByText(/^Tema: Seguro del edificio/);
    // The refused choice may not overwrite the colleague's, neither on the page nor in the store.
    expect(report.linkedTopicId).toBe(other._id);
  });

  // While linked, the report follows the topic's status and offers no step by hand; after
  // unlinking, the button for its kept status returns.
  test('goes over to a topic and back into the administration’s hands', async () => {
    const { report } = await open('admin', /filtración/);
    await press('Vincular a tema existente');
    await fireEvent.press(await screen.findByText('Reglamento de mascotas'));
    await screen.findByText('Reporte vinculado al tema');
    screen.getByText('Tema: Reglamento de mascotas · En proceso');
    expect(report.status).toBe('EN_PROCESO');
    expect(screen.queryByRole('button', { name: 'Marcar como resuelto' })).toBeNull();
    await press('Desvincular');
    await screen.findByRole('button', { name: 'Marcar como resuelto' });
    // Takes the message of each dialog, in the order they came: first linking, then unlinking.
    expect(dialogs().map(([, message]) => message)).toEqual([
      'El reporte quedará vinculado al tema «Reglamento de mascotas» y pasará al estado En proceso. Desde ahora su estado sigue al del tema.',
      'El reporte dejará de seguir al tema «Reglamento de mascotas». Conserva su estado actual y vuelve a manejarse a mano.',
    ]);
  });

  // The guard acts through requests of their own, so the neighbour's open page must pick up the
  // status and the message by itself.
  test('shows its reporter what others write and do, without a press', async () => {
    const { server, report } = await open('neighbor', /filtración/);
    expect(screen.queryByRole('button', { name: 'Tomar caso' })).toBeNull();
    await server.as('guard').patch(`/reports/${report._id}/status`, { status: 'EN_PROCESO' });
    await screen.findByText('En proceso');
    await server.as('guard').post(`/reports/${report._id}/messages`, { content: 'Ya lo vi' });
    await screen.findByText('Ya lo vi');
    screen.getByText(/\(Seguridad\)$/);
  });

  test('that is gone says so', async () => {
    // No report has this id, so the page has to show its notice instead of waiting or failing.
    await openScreen('ReportDetail', { as: 'resident', params: { reportId: 'nothing' } });
    await screen.findByText('Este reporte ya no está disponible.');
  });
});
