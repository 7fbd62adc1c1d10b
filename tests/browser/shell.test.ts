/*
 * Drives the shell around the screens in a real browser: signing in and out, addresses and
 * history, the splash, focus, and recovery after failures. One app starts before the tests and
 * closes after them, so its server, its data and the faults set on it are shared, and a test asks
 * app.open() for the page it works with. A fault without `times` has to be ended with mode 'none',
 * or it would reach into the tests that follow. Checks with count() and textContent() do not wait
 * for a result, which is why a waitFor() on something visible comes before them.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { startApp } from './app';
import { answer, signIn } from './page';

/**
 * Assigned in the before hook, so it is undefined while the module loads; read it only inside
 * tests and helpers that they call.
 */
let app: Awaited<ReturnType<typeof startApp>>;
before(async () => (app = await startApp()));
after(() => app.close());

/**
 * The button and the answer to its question carry the same label, so both steps are needed. It
 * returns only when the e-mail field is there, so a caller can sign in as the next person at once.
 */
async function signOut(page: Page) {
  await page.getByRole('button', { name: 'Cerrar sesión' }).click();
  await answer(page, 'Cerrar sesión');
  await page.getByLabel(/^Correo/).waitFor();
}

/** Opens a screen that has no address of its own. */
const openRoute = (page: Page, name: string, params?: object) =>
  page.evaluate(
    ([name, params]) => (globalThis as unknown as { navigateTo: (...to: unknown[]) => void }).navigateTo(name, params),
    [name, params] as const,
  );

// The first attempt must end in an alert and leave the form usable, because the second one is
// typed into the same page without a reload.
test('signs in, survives a reload, and signs out', async () => {
  const page = await app.open();
  await signIn(page, ' Guard@Demo.PA ', 'wrong');
  await page.getByRole('alert').waitFor();
  await signIn(page, 'guard@demo.pa');
  await page.getByRole('tab', { name: /Bitácora/ }).waitFor();

  // goto loads the document anew, so the session has to come from what the browser kept and not
  // from the memory of the page.
  await page.goto(`${app.server.url}/cuenta`);
  await page.getByRole('heading', { name: 'Efraín Batista' }).waitFor();
  await signOut(page);

  await signIn(page, 'admin@demo.pa'); // the next person starts on their own first tab
  await page.getByRole('tab', { name: /Usuarios/ }).waitFor();
  // Signing out happened on /cuenta. The path shows that the administrator was not taken to the
  // address that the guard had left.
  assert.equal(new URL(page.url()).pathname, '/panel');
});

test('the splash stays, without a gap, until the first screen is shown', async () => {
  // An init script takes effect from the next navigation on. The page is therefore opened at
  // another address first, and the goto below loads the app with the observer already in place.
  const page = await app.open({ as: 'resident', path: '/api/dev/outbox' });
  await page.addInitScript(() => {
    // Collects the distinct visibility values of the splash for as long as #root holds no element
    // with a `dir` attribute. A splash hidden too early adds 'hidden', and one that was never
    // there leaves the set empty; either differs from the expected ['visible']. Only added and
    // removed nodes trigger a sample, not a mere change of style.
    const before = new Set<string>();
    new MutationObserver(() => {
      const splash = document.getElementById('splash');
      if (splash && !document.querySelector('#root [dir]')) before.add(getComputedStyle(splash).visibility);
    }).observe(document, { childList: true, subtree: true });
    Object.assign(globalThis, { before });
  });
  await page.goto(app.server.url);
  await page.getByRole('tab', { name: /Perfil/ }).waitFor();
  // The set is spread into an array so that its values can be compared here. The expression is a
  // string because `before` in this module is the hook of node:test, while the page has its own
  // global of that name.
  assert.deepEqual(await page.evaluate('[...before]'), ['visible']);
  await page.context().close();
});

test('people can sign in although their browser forbids storage', async () => {
  const page = await app.open();
  await page.addInitScript(() => {
    // The getter throws as soon as the property is read, so even a test such as `if
    // (window.localStorage)` fails in the page, not just a call to getItem.
    const get = () => {
      throw new DOMException('denied', 'SecurityError');
    };
    for (const name of ['sessionStorage', 'localStorage']) Object.defineProperty(window, name, { get });
  });
  // Without this reload the page would go on with the storage it already had, since the init
  // script runs only when a document loads.
  await page.reload();
  await signIn(page, 'guard@demo.pa');
  await page.getByRole('tab', { name: /Bitácora/ }).waitFor();
});

test("the browser's buttons bring back nothing of the person before", async () => {
  const page = await app.open({ as: 'owner' });
  await page.getByRole('tab').first().waitFor();
  // This visit is made up here and handed over only as a parameter of the route. If its visitor's
  // name shows up after the change of person, it can only come from what the page or its history
  // has kept.
  const visit = { _id: 'x', visitType: 'VISIT', status: 'PENDING', visitors: [{ name: 'Visitante Ajeno' }] };
  await openRoute(page, 'VisitDetail', { visit });
  await page.getByText('Visitante Ajeno').first().waitFor();
  await openRoute(page, 'MyProfile');
  await signOut(page);
  await signIn(page, 'resident@demo.pa');
  await page.getByRole('tab').first().waitFor();
  // Both directions are tried, as leftovers could lie on either side of the current entry. The
  // resident's own name is awaited first: a count of 0 on a page that is still empty would prove
  // nothing.
  for (const go of ['goForward', 'goBack'] as const) {
    await page[go]();
    await page.getByText('Camila Ríos').waitFor();
    assert.equal(await page.getByText('Visitante Ajeno').count(), 0);
  }
});

test('two tabs hold two sessions, and one signs out alone', async () => {
  const page = await app.open();
  await signIn(page, 'resident@demo.pa');
  // A new page in the same context shares cookies and localStorage with the first one, but has a
  // sessionStorage of its own. A session kept in the shared places would turn both tabs into the
  // same person.
  const other = await page.context().newPage();
  await other.goto(`${app.server.url}/cuenta`);
  await signIn(other, 'guard@demo.pa');
  await signOut(other);
  // The reload makes the first tab find its session again. Without it, a screen drawn before the
  // other tab signed out would be enough to pass.
  await page.reload();
  await page.getByText('Camila Ríos').waitFor();
});

test('an address opens its screen, with the tabs to go back to and nothing secret in it', async () => {
  // The page starts directly on an inner screen, so no earlier screen was visited that Volver
  // could return to. The tabs must be there all the same, and the query must be gone from the
  // address afterwards.
  const page = await app.open({ as: 'owner', path: '/visitas?visit=x#y' });
  await page.getByRole('button', { name: 'Volver' }).click();
  await page.getByRole('tab', { name: /Avisos/ }).waitFor();
  assert.equal(new URL(page.url()).pathname, '/inicio');
  assert.equal(new URL(page.url()).search, '');
});

test('the browser’s back button leads back from a tab that a screen above the tabs has opened', async () => {
  const page = await app.open({ as: 'admin' });
  // Compares the path alone, so a query or a hash makes no difference, and waits until the address
  // matches.
  const isAt = (path: string) => page.waitForURL((url) => url.pathname === path);
  await page.getByText('Ver todo', { exact: true }).first().click();
  await isAt('/atencion');
  await page
    .getByText(/usuarios por aprobar/)
    .filter({ visible: true })
    .click();
  await isAt('/usuarios');
  // The way was /panel, /atencion, /usuarios. One step back has to end on /panel, the tab before,
  // and not on the screen that lay above the tabs.
  await page.goBack();
  await isAt('/panel');
});

test('by keyboard, the space bar opens a tab, and nothing of the one that was left can be reached', async () => {
  const page = await app.open({ as: 'guard' });
  // A locator searches anew at each use, so this one serves both to see the shortcut on the first
  // tab and to see it gone later. The state 'hidden' is met by an element that is invisible as
  // well as by one that was removed.
  const shortcut = page.getByLabel('Escanear QR');
  await shortcut.waitFor();
  await page.getByRole('tab', { name: 'Paquetes' }).press('Space');
  await page.waitForURL('**/paquetes');
  await shortcut.waitFor({ state: 'hidden' });
});

test('screen readers find one main part on each page, and nothing but tabs among the tabs; they name each page', async () => {
  const page = await app.open({ as: 'guard' });
  const scan = page.getByRole('button', { name: 'Escanear código QR' });
  await scan.waitFor();
  assert.equal(await page.getByRole('tablist').getByRole('button').count(), 0);
  assert.equal(await page.getByRole('main').count(), 1);
  // $ returns a handle to this one node and not a locator. The second reading below therefore
  // proves that the text changed inside the same live region; a region replaced by a new one would
  // leave the old text here. If nothing matches, the handle is null and the comparison fails.
  const spoken = await page.$('[aria-live=polite]:text(" · Telqa Home")'); // only what changes in it is spoken
  assert.equal(await spoken?.textContent(), 'Inicio · Telqa Home');
  await scan.click();
  await page.getByText('Este dispositivo no tiene cámara.').waitFor();
  assert.equal(await page.getByRole('main').count(), 1);
  assert.equal(await spoken?.textContent(), 'Escanear QR · Telqa Home');
});

test('who has yet to accept the privacy policy sees nothing else until then', async () => {
  const page = await app.open({ as: 'privacy', language: 'en' });
  const accept = page.getByRole('button', { name: 'I accept and continue' });
  // Fails the first acceptance only. The second click goes through without the fault being reset,
  // and shows that the button still works after the error was dismissed.
  app.server.faults.set({ mode: 'error', path: '/auth/accept-privacy', times: 1 });
  await accept.click();
  await page.getByRole('button', { name: 'Got it' }).click();
  await accept.click();
  await accept.waitFor({ state: 'detached' });
  // Shows that the acceptance was kept beyond the page: if only the screen had been taken away, it
  // would be back after the reload.
  await page.reload();
  await page.getByRole('tab', { name: /Home/ }).waitFor();
  assert.equal(await accept.count(), 0);
});

test('a list that could not be loaded comes by itself once the server is back', async () => {
  const page = await app.open({ as: 'owner' });
  await page.getByRole('tab', { name: /Avisos/ }).waitFor();
  // Lets the requests of the first screen finish, so that the failure strikes the list opened next
  // and not the tabs around it.
  await page.waitForLoadState('networkidle');
  app.server.faults.set({ mode: 'down' });
  await page.getByText('Mis visitas').click();
  const retry = page.getByRole('button', { name: 'Reintentar' }).filter({ visible: true }).first();
  // Marks the button that is about to be pressed. The one drawn after the second failure lacks the
  // id, which is how the wait below tells the two apart.
  await retry.evaluate((button) => (button.id = 'first'));
  await retry.press('Enter');
  // It has failed again: the new button has the focus.
  await page.waitForFunction(() => document.activeElement!.matches('[aria-label=Reintentar]:not(#first)'));
  // Nothing is pressed after this line, so the list can only appear through a retry of the page
  // itself.
  app.server.faults.set({ mode: 'none' });
  await page.getByText('Jonathan Sucre').waitFor();
});

test('live notices show at once, and again after the connection was lost', async () => {
  const page = await app.open({ as: 'resident' });
  /** Repeats the notice: while the page is still connecting, none reaches it. */
  const isTold = async (title: string) => {
    const banner = page.getByText(title).first();
    for (let tries = 0; tries < 200 && !(await banner.isVisible()); tries++) {
      const { _id } = app.server.people.resident;
      app.server.notify({ user: _id }, { type: 'PACKAGE', title, message: 'En la garita' });
      await banner.waitFor({ timeout: 500 }).catch(() => undefined);
    }
    await banner.waitFor();
  };
  await isTold('Llegó un paquete');
  // Nothing is awaited between going down and coming back, so the page may still be without a
  // connection when the next notice is sent. The repeats in isTold cover that.
  app.server.faults.set({ mode: 'down' });
  app.server.faults.set({ mode: 'none' });
  await isTold('Llegó otro paquete');
  // How many notices were stored depends on how many tries were needed, so the label is checked
  // for a number and not for a certain one.
  assert.equal(await page.getByRole('tab', { name: /^Avisos, \d+ pendientes$/ }).count(), 1);
});

test('check boxes and links in a text work by mouse and by keyboard, on a page that says its language', async () => {
  const { inviteLink } = await app.server
    .as('owner')
    .post('/residents', { firstName: 'Eva', lastName: 'Him', phone: '6000-0000' });
  // Only the path of the invitation is used, since the app under test runs at an address of its
  // own.
  const page = await app.open({ path: new URL(inviteLink).pathname });
  // Answers the policy page with an empty body. The route is set on the context because the link
  // opens a new page, which a route on `page` would not cover.
  await page.context().route(/privacidad/, (route) => route.fulfill({ body: '' }));
  const consent = page.getByRole('checkbox');
  // Two presses take the box from unchecked to checked and back. If the second were dropped as an
  // accidental double click, it would read 'true' here.
  await consent.dblclick(); // each press counts
  assert.equal(await consent.getAttribute('aria-checked'), 'false');
  await consent.press(' ');
  assert.equal(await consent.getAttribute('aria-checked'), 'true');

  // The wait begins before the key is pressed, or the new page could open unnoticed. The link lies
  // in the text of the check box, so the box is read again afterwards: following the link must not
  // toggle it.
  const policy = page.context().waitForEvent('page');
  await page.getByRole('link', { name: 'Política de Privacidad' }).press('Enter');
  await policy;
  assert.equal(await consent.getAttribute('aria-checked'), 'true');
  assert.equal(await page.locator('html').getAttribute('lang'), 'es');
});
