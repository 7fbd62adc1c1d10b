/*
 * Checks the home, the inbox and the change of building as different people see them, in one app
 * that the tests share. A test opens a page as one of the demo people, and some change what the
 * server will answer, through its store, its API or an intercepted request, and expect the page to
 * follow. That something is absent is checked by counting, which doesn't wait, so a text that must
 * be there is awaited first. Changes to the store outlast the test that made them.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { broadcastTable } from '../../server/domains/broadcasts';
import type { DemoPerson } from '../../server/demo';
import { startApp } from './app';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

test('everybody lands on a home of their own', async () => {
  // What one person must not see is partly what another must: 'Junta Directiva' is absent for the
  // resident and shown to the director.
  const blocks: [DemoPerson, shown: string[], absent: string[]][] = [
    [
      'resident',
      ['Asistente IA', 'Comunicados', 'Temas del edificio'],
      ['Escanear QR', 'Junta Directiva', 'Residentes'],
    ],
    ['director', ['Asistente IA', 'Junta Directiva', 'Residentes'], ['Escanear QR']],
    ['guard', ['Escanear QR', 'Requiere tu atención', 'Reservas de hoy'], ['Asistente IA', 'Más gestiones']],
  ];
  for (const [person, shown, absent] of blocks) {
    const page = await app.open({ as: person });
    // These come first because they wait for the home to be rendered. The counts after them are
    // taken at once and would be zero on an empty page, too.
    for (const text of shown) await page.getByText(text, { exact: true }).first().waitFor();
    for (const text of absent)
      assert.equal(await page.getByText(text, { exact: true }).count(), 0, `${person}: ${text}`);
    await page.context().close();
  }
});

test('lists that the server leaves empty, as null, break nothing', async () => {
  const page = await app.open({ as: 'guard', path: '/mas' });
  // Both answers are replaced while the guard is still on another tab, so that the home gets the
  // null when it is opened.
  await page.route('**/api/stats/alerts', (call) => call.fulfill({ json: { alerts: null } }));
  await page.route('**/api/visits/overtime', (call) => call.fulfill({ json: { visits: null } }));
  await page.getByRole('tab', { name: 'Inicio' }).click();
  await page.getByText('Todo en orden por ahora').waitFor();
  await page.context().close();
});

test('with a mouse, the home is refreshed from its upper margin', async () => {
  const page = await app.open({ as: 'neighbor' });
  await page.getByText('Portón del estacionamiento en modo manual').waitFor();
  // This has to be the stored object itself and not a copy, since setting its title is what
  // changes the server's next answer.
  const broadcast = app.server.store
    .table(broadcastTable)
    .find(({ title }) => title === 'Portón del estacionamiento en modo manual')!;
  broadcast.title = 'El portón ya abre solo';
  const refresh = page.getByRole('button', { name: 'Recargar' });
  await refresh.click();
  await page.getByText('El portón ya abre solo').waitFor();
  const [button, building] = await Promise.all([
    refresh.boundingBox(),
    page.getByText('PH Vista del Mar').boundingBox(),
  ]);
  // The button must be at least 24 pixels high and end where the building's name begins, or above
  // it: from y 8 with a height of 32 it ends at 40, so the name may start at 40 or lower.
  assert.ok(button!.height >= 24 && button!.y + button!.height <= building!.y);
  await page.context().close();
});

test('a walk-in that the guard registers is answered from the inbox, in the app’s other language too', async () => {
  const { server } = app;
  const register = (name: string) =>
    server.as('guard').post('/visits/register-visit', {
      visitType: 'DELIVERY',
      visitors: [{ name }],
      unitId: server.units['A-5A']._id,
    });
  const { visit: pizza } = await register('Omar Pizza');
  const { visit: stranger } = await register('Un Extraño');
  // Opened after both visits were registered, so that the inbox has the two of them from the
  // start.
  const page = await app.open({ as: 'neighbor', path: '/alertas', language: 'en' });

  // The second click must not answer anything else: 'Un Extraño' still has to be there for the
  // next step. Approving happens at once, while rejecting asks first.
  await page.getByRole('button', { name: 'Approve: Omar Pizza' }).dblclick();
  await page.getByText('Visit approved: the guard desk can now let Omar Pizza in').waitFor();
  await page.getByRole('button', { name: 'Reject: Un Extraño' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Reject' }).click();
  await page.getByText('Visit rejected').waitFor();

  const { visits } = await server.as('admin').get('/visits/all');
  const statusOf = (id: string) => visits.find((each: { _id: string }) => each._id === id).status;
  // The approved visit reads PENDING, because the person has yet to arrive; approval isn't a
  // status of its own here.
  assert.deepEqual([statusOf(pizza._id), statusOf(stranger._id)], ['PENDING', 'CANCELLED']);
  await page.context().close();
});

test('the inbox goes on by pages, after a failed one too, and a notice opens its screen', async () => {
  const page = await app.open({ as: 'owner', path: '/inicio' });
  // `before=` marks a request for older notices. One is aborted, so the first attempt to go on
  // fails and the retry gets through.
  await page.route(/notifications\?.*before=/, (call) => call.abort(), { times: 1 });
  await page.getByRole('tab', { name: /Avisos/ }).click();
  await page.getByText('Historial').waitFor();
  /** Rows are rendered as they come near, so scrolling once doesn't reach the end. */
  const scrollTo = async (text: string) => {
    // `isVisible` answers at once, so each push of the wheel is followed by up to 100 ms for new
    // rows. That timeout is swallowed, as a missing row is normal on the way; after 500 pushes the
    // last `waitFor` fails in earnest. The mouse is moved first because the wheel acts on what
    // lies under it.
    const row = page.getByText(text).first();
    await page.mouse.move(195, 500);
    for (let pushes = 0; pushes < 500 && !(await row.isVisible()); pushes++) {
      await page.mouse.wheel(0, 3000);
      await row.waitFor({ timeout: 100 }).catch(() => undefined);
    }
    await row.waitFor();
  };
  await scrollTo('No pudimos cargar más avisos.');
  await page.getByRole('button', { name: 'Reintentar' }).click();
  await page.getByText('No pudimos cargar más avisos.').waitFor({ state: 'hidden' });
  await scrollTo('hace 1 mes');
  const notices = page.getByRole('button', { name: /Llegó tu visita|Paquete entregado/ });
  // The exact number shows that no page was skipped or added twice, the one that failed first
  // included.
  assert.equal(await notices.count(), 36);

  await notices.last().click();
  await page.waitForURL('**/visitas');
  await page.goBack();
  await page.getByText('Historial').waitFor();
  await page.context().close();
});

test('a change of building brings its own tabs, leaves nothing of the former one, and leads back', async () => {
  const page = await app.open({ as: 'twohomes' });
  await page.getByText('PH Vista del Mar', { exact: true }).first().waitFor();
  await page.getByRole('button', { name: /^Cambiar de edificio/ }).click();
  await page.getByRole('button', { name: /^Edificio Los Almendros/ }).click();
  await page.getByText('Ahora estás en Edificio Los Almendros').waitFor();
  await page.getByRole('tab', { name: /Usuarios/ }).waitFor();
  // Counted after a tab of the new building has appeared, so that remains of the former one can't
  // be excused by a change still under way.
  assert.equal(await page.getByText('Vista del Mar').count(), 0);
  await page.getByRole('button', { name: /^Cambiar de edificio/ }).click();
  // The label has to name the role as well, since the same person can hold a different one in each
  // building.
  await page.getByRole('button', { name: /^PH Vista del Mar.*Propietario/ }).click();
  await page.getByText('Acceso rápido').waitFor();
});
