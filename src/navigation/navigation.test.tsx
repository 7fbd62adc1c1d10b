/*
 * These tests sign demo people in, navigate, tap links and notifications, and then check which
 * route is on top. Many mount the app with `openScreen` and steer it through `navigationRef`, the
 * form on screen or the functions that receive a tap; the tests of addresses and of the bar's
 * height call plain functions and render nothing. The app and the tests share `navigationRef`, so
 * a step that moves the navigator is wrapped in `act` before the route is read. What the mocks of
 * `Linking` answer stands for the system, and tests about a starting link set it before they open
 * a screen.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { Alert, Linking } from 'react-native';
import { openScreen } from '../../tests/openScreen';
import type { DemoPerson } from '../../server/demo';
import { chatTable } from '../../server/domains/intercom';
import { authAPI } from '@/api/auth';
import type { UserRole } from '@/api/enums';
import type { Package } from '@/api/packages';
import { smartLink } from '@/kit/values/share';
import { linkingFor, parseIrUrl, routeToTarget } from './links';
import { navigationRef } from './ref';
import { notifications } from '@/platform/notifications';
import { storage } from '@/platform/storage';
import { appScreens } from './routes';
import { screensFor } from './SignedIn';
import { getTabBarLayout } from './tabBar';
import { tabsFor, type HasRole } from './tabs';
import { handleNotificationData, handleNotificationResponse, handleStartingTap } from './taps';

/**
 * Gives the innermost focused route: with a tab showing, its own name such as "Home", not the
 * `MainTabs` around it.
 */
const current = () => navigationRef.getCurrentRoute();
/**
 * The pattern takes only text without digits, so a badge such as "3" or "9+" inside a tab is
 * passed over and the label is left.
 */
const tabNames = () =>
  screen.getAllByRole('tab').map((tab) => within(tab).getByText(/^[^\d]+$/).props.children as string);

// Each test begins as if no link had started the app. A test that needs one replaces the answer,
// and this puts null back before the next.
beforeEach(() => {
  jest.mocked(Linking.getInitialURL).mockResolvedValue(null);
  jest.spyOn(console, 'warn').mockImplementation(() => undefined);
  jest.spyOn(console, 'log').mockImplementation(() => undefined);
});

// Labels are compared as ordered lists, so a tab that is missing, added or moved fails the case.
// The second column is both the screen that is asked for and the one that has to be on top in the
// end.
test.each([
  ['owner', 'Home', ['Inicio', 'Avisos', 'Mensajes', 'Comunicados', 'Perfil']],
  ['guard', 'Home', ['Inicio', 'Bitácora', 'Paquetes', 'Más']],
  ['admin', 'Dashboard', ['Inicio', 'Mensajes', 'Reportes', 'Usuarios', 'Perfil']],
  ['treasurer', 'Dashboard', ['Inicio', 'Mensajes', 'Reportes', 'Comunicados', 'Perfil']], // an owner by his base role
  ['operator', 'Properties', ['Edificios', 'IA', 'Servicios', 'Servidor', 'Perfil']],
] as const)('%s starts on %s', async (person, first, tabs) => {
  await openScreen(first, { as: person });
  // Retries until the list matches, so tabs that arrive a render later than the screen don't fail
  // the case.
  await waitFor(() => expect(tabNames()).toEqual(tabs));
  expect(current()?.name).toBe(first);
});

// The role that counts is the one in the building that is open, not the one of the account. Each
// text belongs to the administrator's form of a screen that an owner may know in another form.
test.each([
  ['AccountStatements', 'Sube el Excel del período para ver la deuda de cada unidad.'],
  ['CreateReservation', 'Reserva para un residente'],
  ['SmartHome', 'Configurar'],
] as const)('who administers a building, and is an owner by their account, works in %s', async (name, tool) => {
  await openScreen(name, {
    as: 'twohomes',
    // Makes the second building the one this person used last, before the app asks for it. `void`
    // drops the value of the assignment, so that the callback returns nothing.
    before: ({ people, second }) => void (people.twohomes.lastProperty = second._id),
  });
  // Rejects when the text never appears, so it is the assertion of this test.
  await screen.findByText(tool);
});

/** Signs in, and gives the screen that opens. */
async function signIn(person: DemoPerson) {
  // Only the first field is waited for, as the sign-in screen may still be on its way. The other
  // two are on the same screen and can be read at once.
  await fireEvent.changeText(await screen.findByTestId('login-email'), `${person}@demo.pa`);
  await fireEvent.changeText(screen.getByTestId('login-password'), 'demo1234');
  await fireEvent.press(screen.getByTestId('login-submit'));
  // The sign-in screens are a navigator as well, so a ready navigator proves nothing: the root has
  // to begin with the tabs.
  await waitFor(() => expect(navigationRef.getRootState()?.routes[0].name).toBe('MainTabs'));
  // `pollNavReady` looks every 150 ms, so 300 ms leave room for its first look and for the screen
  // that it opens. Without the pause, `current()` could still give the first tab.
  await act(() => new Promise((resolve) => setTimeout(resolve, 300))); // links wait until the navigator is ready
  return current();
}

/**
 * Builds just the part of a notification response that these tests need. The identifier tells one
 * tap from another: the same one twice is the same tap reported again.
 */
const tap = (identifier: string, data: object) => ({
  notification: { request: { identifier, content: { data: data as Record<string, unknown> } } },
});

// The order of the steps matters: each check relies on the screen that the step before left on
// top.
test('a tap on a notification opens what it is about, once', async () => {
  await openScreen('Home', { as: 'owner' });
  // The data names a chat and a report, and the report is what opens.
  await act(() => handleNotificationResponse(tap('one', { chatId: 7, reportId: 'r1' })));
  expect(current()).toMatchObject({ name: 'ReportDetail', params: { reportId: 'r1' } });

  // The same screen about another record is another screen: what was typed in the first one stays there.
  await act(() => handleNotificationData({ reportId: 'r2' }));
  // One step back shows r1 again, which proves that r2 was put above it and did not replace its
  // parameters.
  await act(() => navigationRef.goBack());
  expect(current()).toMatchObject({ params: { reportId: 'r1' } });

  // With both a code and an id, the event is opened by its code.
  await act(() => handleNotificationData({ eventCode: 'YOGA', eventId: 'e1' }));
  expect(current()).toMatchObject({ name: 'EventDetail', params: { code: 'YOGA' } });
  // The identifier "one" was handled above, so the event stays on top, as the next check of a
  // starting tap also requires.
  await act(() => handleNotificationResponse(tap('one', { chatId: 7, reportId: 'r1' })));
  // The system goes on reporting the tap that once started the app.
  await storage.set('@handled_notif_response_id', 'at the last start');
  // The stored identifier equals that of this tap, so nothing opens. The one below, "now", differs
  // from it and opens the report.
  await act(() => handleStartingTap(tap('at the last start', { reportId: 'r1' })));
  expect(current()?.name).toBe('EventDetail');
  await act(() => handleStartingTap(tap('now', { reportId: 'r1' })));
  expect(current()?.name).toBe('ReportDetail');
});

// Both people take part in the same chat, so the second can open the very `chatId` in which the
// first left a draft. With a chat of only one of them, the test could not tell a cleared draft
// from a different conversation.
test('who signs in next on a shared phone finds nothing that the former person was writing', async () => {
  let chatId = '';
  const server = await openScreen('ChatsList', {
    as: 'owner',
    before: ({ store, people }) => {
      const both = [people.owner._id, people.neighbor._id];
      const chat = store.table(chatTable).find(({ participants }) => both.every((id) => participants.includes(id)));
      chatId = chat!._id;
    },
  });
  // Used before and after the change of person: it opens the same chat each time and gives its
  // input field.
  const composer = async () => {
    await act(() => navigationRef.navigate('Chat', { chatId }));
    return screen.findByLabelText('Escribe un mensaje...');
  };
  await fireEvent.changeText(await composer(), 'Solo para ti');
  // The session ends on the server only. The app learns of it from the next request that is
  // refused, which is why the profile is asked for and its failure ignored.
  server.sessions.endAll(server.people.owner._id);
  await act(() => authAPI.getProfile().catch(() => undefined));
  await signIn('neighbor');
  expect((await composer()).props.value).toBe('');
});

// Each row has one source and null for the other, so what opens can only come from the source
// under test.
test.each([
  ['notification', null, tap('starting', { reportId: 'r1' })],
  ['link', 'telqahome://reportes/r1', null],
])('the %s that started the app is opened once, also when a sign-in comes first', async (_, url, starting) => {
  jest.mocked(Linking.getInitialURL).mockResolvedValue(url);
  jest.spyOn(notifications, 'getStartingTap').mockResolvedValue(starting);
  const server = await openScreen('Login');
  // The mocks go on giving the same link or tap after this. The second sign-in must still end on
  // Home, so the app itself has to remember that it was opened.
  expect(await signIn('owner')).toMatchObject({ name: 'ReportDetail', params: { reportId: 'r1' } });
  server.sessions.endAll(server.people.owner._id);
  await act(() => authAPI.getProfile().catch(() => undefined));
  expect(await signIn('owner')).toMatchObject({ name: 'Home' });
});

// Both cases start with the owner signed in: the first ends with the owner's own sign-in, which
// the second call relies on when it ends the owner's sessions again.
test('a tap waits for the sign-in, but only for that of whoever was signed in before', async () => {
  const server = await openScreen('Home', { as: 'owner' });
  const tapSignedOut = async (reportId: string, next: DemoPerson) => {
    server.sessions.endAll(server.people.owner._id);
    await act(() => authAPI.getProfile().catch(() => undefined));
    // Makes sure that the app has really left the signed-in screens before the tap arrives.
    // Otherwise it would be opened at once, and no waiting would be tested.
    await screen.findByTestId('login-email');
    await act(() => handleNotificationResponse(tap(reportId, { reportId })));
    return signIn(next);
  };
  expect(await tapSignedOut('r1', 'owner')).toMatchObject({ name: 'ReportDetail', params: { reportId: 'r1' } });
  expect(await tapSignedOut('r2', 'neighbor')).toMatchObject({ name: 'Home' });
});

// The sheet has to be out of sight while the report is on top, yet keep its state, since it is
// expected again after the step back.
test('what a tap opens is not covered by a sheet that was open; the way back leads to it', async () => {
  await openScreen('Home', { as: 'twohomes' });
  await fireEvent.press(await screen.findByLabelText(/^Cambiar de edificio/));
  expect(screen.getByText('Seleccionar edificio')).toBeTruthy();
  await act(() => handleNotificationData({ reportId: 'r1' }));
  expect(screen.queryByText('Seleccionar edificio')).toBeNull();
  await act(() => navigationRef.goBack());
  expect(screen.getByText('Seleccionar edificio')).toBeTruthy();
});

test('a second record opens a screen of its own; the same one again does not', async () => {
  await openScreen('Home', { as: 'guard' });
  // The cast allows a package that has nothing but its id, which is what tells one record from
  // another here.
  const open = (id: string) =>
    act(() => navigationRef.navigate('PackageDetail', { package: { _id: id } as Package, fromScan: true }));
  // p1, p2 and p2 again leave two screens above Home, not three: a single step back shows p1.
  await open('p1');
  await open('p2');
  await open('p2');
  expect(current()?.params).toMatchObject({ package: { _id: 'p2' } });
  await act(() => navigationRef.goBack());
  expect(current()?.params).toMatchObject({ package: { _id: 'p1' } });
  // The same record, now named by `packageId` instead of a whole package, still counts as the
  // screen that is open. One step back therefore reaches Home.
  await act(() => navigationRef.navigate('PackageDetail', { packageId: 'p1' }));
  await act(() => navigationRef.goBack());
  expect(current()?.name).toBe('Home');
});

// Each row names a form, somebody who may open it and the beginning of the label of a field to
// type in.
test.each([
  ['CreateVisit', 'resident', /^Nombre completo/],
  ['CreateFrequentVisitor', 'owner', /^Nombre completo/],
  ['RegisterVisit', 'guard', /^Nombre completo/],
  ['EditProfile', 'owner', /^Nombre/],
  ['ChangePassword', 'owner', /^Contraseña actual/],
] as const)('%s is not left with something typed in it before the person says so', async (form, person, label) => {
  // No dialog is shown: the mock only records the buttons, which the test presses itself further
  // down.
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => undefined);
  await openScreen(form, { as: person });
  await fireEvent.changeText(await screen.findByLabelText(label), 'Ana');
  await act(() => navigationRef.goBack());
  expect(current()?.name).toBe(form);
  // The third argument of `Alert.alert` is the list of buttons, and its last one has to be the one
  // that leaves. If no alert came up, nothing is pressed and the wait below fails.
  await act(() => alert.mock.lastCall?.[2]?.at(-1)?.onPress?.());
  await waitFor(() => expect(current()?.name).not.toBe(form));
});

test('links into the app open their screens, nonsense opens none', async () => {
  await openScreen('Home', { as: 'owner' });
  // Takes the same two steps as `useIrLinks`, without the polling between them. For nonsense the
  // link is null, so the target is undefined and the route stays as it was.
  const open = async (url: string) => {
    const link = parseIrUrl(url);
    await act(() => routeToTarget(link?.target, link?.id, link ?? {}));
    return current();
  };
  expect(await open('telqahome://ir/tema/t1?vote=v1')).toMatchObject({
    name: 'TopicDetail',
    params: { topicId: 't1', focusVoteId: 'v1' },
  });
  // The host plays no part, only the path and the query do: here the id comes from `?id=`.
  expect(await open('https://anywhere.pa/ir/expedientes?id=x1')).toMatchObject({ params: { expedienteId: 'x1' } });
  // The scheme may be in capitals, unlike the "ir" of the path.
  expect(await open('TELQAHOME://ir/expedientes')).toMatchObject({ name: 'ExpedienteList' });
  // "IR" is not "ir"; a bare "ir" has no target; the broken escape makes `decodeURIComponent`
  // throw; and "toString" is inherited by every plain object, but is no own key of `LINKS`.
  for (const nonsense of ['telqahome://IR/pagos', 'telqahome://ir', 'telqahome://ir/%E0%A4%A', 'ir/toString', '']) {
    expect(await open(nonsense)).toMatchObject({ name: 'ExpedienteList' });
  }
  // Shared, and opened by the app itself.
  expect(await open(smartLink('ir/tema?id=t2&vote=v2'))).toMatchObject({
    params: { topicId: 't2', focusVoteId: 'v2' },
  });
  expect(await open('telqahome://ir/comunicados')).toMatchObject({ name: 'Broadcasts' });

  // As when it is tapped in another app while this one is open.
  const listening = jest.mocked(Linking.addEventListener).mock.calls;
  // Calls the URL listeners that the mock has recorded. The route changes only at the first look
  // of `pollNavReady`, hence the wait.
  listening.forEach(([event, hear]) => event === 'url' && hear({ url: 'telqahome://ir/expedientes' }));
  await waitFor(() => expect(current()?.name).toBe('ExpedienteList'));
});

test('each tap on a link opens it once: after the sign-in if need be, not at the next one, and again when tapped again', async () => {
  // Unlike the recorded calls of the mock, this set forgets a listener once it is removed, so
  // screens that are gone after a sign-out no longer hear a tap.
  const listeners = new Set<(event: { url: string }) => void>();
  jest.mocked(Linking.addEventListener).mockImplementation((_, hear) => {
    listeners.add(hear);
    return { remove: () => listeners.delete(hear) } as never;
  });
  // Every later start of the screens is given this link again, so a link that was already opened
  // has to be recognised.
  let last: string | null = null; // Android keeps it as what started the app
  jest.mocked(Linking.getInitialURL).mockImplementation(async () => last);
  const tap = (url: string) =>
    act(() => {
      last = url;
      listeners.forEach((hear) => hear({ url }));
    });
  // Reads `server`, which is declared further down, so it can be called only after the app has
  // been opened.
  const signOut = async () => {
    server.sessions.endAll(server.people.owner._id);
    await act(() => authAPI.getProfile().catch(() => undefined));
  };

  const server = await openScreen('Login');
  await tap('telqahome://reportes/r1');
  expect(await signIn('owner')).toMatchObject({ name: 'ReportDetail' });
  await signOut();
  expect(await signIn('owner')).toMatchObject({ name: 'Home' });

  // The two links take different ways: `useIrLinks` opens the first, the link table the second.
  // Going back to Home in between shows that each opened something new, although the report was
  // opened before.
  for (const url of ['telqahome://ir/expedientes', 'telqahome://reportes/r1']) {
    await tap(url);
    await waitFor(() => expect(current()?.name).not.toBe('Home'));
    await act(() => navigationRef.goBack());
  }
  await signOut();
  expect(await signIn('owner')).toMatchObject({ name: 'Home' });
  await signOut();
  // The same address as in the loop, but a new tap while signed out: it has to open after the
  // sign-in.
  await tap('telqahome://ir/expedientes');
  expect(await signIn('owner')).toMatchObject({ name: 'ExpedienteList' });
});

// Each row gives an address, a role, the route at the top of the root stack and its parameters.
// For an administrator "/reportes" is a tab, so the top route is `MainTabs` itself; for a guard it
// is a screen above the tabs.
test.each([
  ['/comunicados/nuevo', 'OWNER', 'CreateBroadcast', undefined],
  ['/comunicados/b1', 'OWNER', 'BroadcastDetail', { messageId: 'b1' }],
  ['/informe-financiero', 'OWNER', 'FinancialReport', {}],
  ['/reportes', 'ADMIN', 'MainTabs', undefined],
  ['/reportes', 'SECURITY', 'Reports', undefined],
  ['/temas/t1?focusVoteId=x', 'OWNER', 'TopicDetail', { topicId: 't1' }],
  ['/eventos/YOGA', 'OWNER', 'EventDetail', { code: 'YOGA' }],
  ['/abrir.html?to=eventos/YOGA', 'OWNER', 'EventDetail', { code: 'YOGA' }],
  ['/eventos/id/e1', 'OWNER', 'EventDetail', { eventId: 'e1' }],
])('%s opened by %s leads to %s, with the tabs beneath it', (path, role, name, params) => {
  const hasRole: HasRole = (roles) => roles.includes(role as UserRole);
  const linking = linkingFor(screensFor(hasRole), tabsFor(hasRole));
  const state = linking.getStateFromPath(path);
  const route = state?.routes.at(-1);
  expect([state?.routes[0].name, route?.name, route?.params]).toEqual(['MainTabs', name, params]);
  // The way back from state to address must give the path without its query and without the
  // sharing page: "/abrir.html?to=eventos/YOGA" becomes "/eventos/YOGA". An event opened by its id
  // gets the alias, as it has no code.
  expect(linking.getPathFromState(state as never)).toBe(path.replace('abrir.html?to=', '').split('?')[0]);
});

test('the address of a screen that somebody lacks opens none, neither is it taken for a record', () => {
  const hasRole: HasRole = (roles) => roles.includes('ADMIN');
  const linking = linkingFor(screensFor(hasRole), tabsFor(hasRole), appScreens);
  // Without the third argument, "nuevo" would be read as the id of a report, just as "r1" is
  // below.
  for (const path of ['/reportes/nuevo', '/residentes', '/bitacora-visitas']) {
    expect(linking.getStateFromPath(path)).toBeUndefined();
  }
  // The guards' screen has this path too, but so does the administrator's tab, so it counts as the
  // person's own and is not blocked.
  expect(linking.getStateFromPath('/reportes')?.routes).toMatchObject([{ name: 'MainTabs' }]);
  expect(linking.getStateFromPath('/reportes/r1')?.routes.at(-1)).toMatchObject({ name: 'ReportDetail' });
});

test("the guard's raised button opens the scanner over the tab that was showing", async () => {
  await openScreen('Home', { as: 'guard' });
  await fireEvent.press(await screen.findByLabelText('Escanear código QR'));
  await waitFor(() => expect(current()?.name).toBe('Scanner'));
  await act(() => navigationRef.goBack());
  expect(current()?.name).toBe('Home');

  // Guards have no such tab: the name leads on to the list with its filter, and one step back
  // reaches Home, so the redirect leaves no empty screen behind.
  await act(() => navigationRef.navigate('Reports', { statusFilter: 'ACTIVE' }));
  await waitFor(() => expect(current()).toMatchObject({ name: 'ReportsList', params: { statusFilter: 'ACTIVE' } }));
  await act(() => navigationRef.goBack());
  expect(current()?.name).toBe('Home');

  // Two notifications about different visits open one log, not two: a single step back is enough.
  for (const visitId of ['v1', 'v2']) {
    await act(() => handleNotificationData({ visitId })); // "Visita aprobada"
    await waitFor(() => expect(current()?.name).toBe('VisitLog'));
  }
  await act(() => navigationRef.goBack());
  expect(current()?.name).toBe('Home');
});

// The three insets cover the smallest padding, the rounding and an inset that is used as it is.
test.each([
  [0, 8, 64],
  [20.4, 20, 76],
  [34, 34, 90],
])('above a system bar of %d, the tabs keep %d free and are %d high', (inset, paddingBottom, height) => {
  expect(getTabBarLayout(inset)).toEqual({ paddingTop: 6, paddingBottom, height });
});
