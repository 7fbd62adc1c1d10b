/*
 * Plays the guard's work with visitors in a real browser: scanning codes, registering walk-ins,
 * reading the logs and finding a frequent visitor. The tests share one app, started before them
 * and closed after them, and some read its store for a code to scan or write a visit into it, so
 * what one test leaves there is still there for the next. The night shift and the 2,000 visits
 * need another clock or another amount of data, so they start an app of their own and close it
 * themselves. Waiting for a text is the usual check and fails by timeout, whereas `count` and
 * `inputValue` compared in an assert are read just once.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { frequentVisitorTable } from '../../server/domains/frequentVisitors';
import { packageTable } from '../../server/domains/packages';
import { visitTable } from '../../server/domains/visits';
import { startApp } from './app';
import { button } from './page';
import { scan } from './camera';
import { expectVisits } from './manyVisits';

/**
 * Set in `before`, so it can be used inside tests and hooks, but not while the module is being
 * loaded.
 */
let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * `query` is what is typed and `unit` the whole label of the row, and the two need not look alike:
 * 'a5b' has to find 'Torre A · Piso 5 · 5B'.
 */
const chooseUnit = async (page: Page, query: string, unit: string) => {
  await button(page, /^Unidad de destino/).click();
  await page.getByRole('searchbox', { name: 'Buscar unidad' }).fill(query);
  await page.getByRole('radio', { name: unit }).click();
};

test('the scanner takes each code to where it belongs', async () => {
  const { server } = app;
  const page = await app.open({ as: 'guard', path: '/escanear' });
  // Looks for the message inside the dialog of that title, then closes the dialog, so that the
  // scanner is free for the next code.
  const isRefused = async (title: string, message: string) => {
    const dialog = page.getByRole('alertdialog', { name: title });
    await dialog.getByText(message).waitFor();
    await button(page, 'Entendido').click();
  };
  const visits = server.store.table(visitTable);
  // It has to be pending still, because the scan is expected to lead to the button that marks its
  // arrival.
  const [visit] = visits.where(({ status, visitors }) => status === 'PENDING' && visitors.length === 1);

  await scan(page, visit.qrToken!);
  await button(page, 'Marcar llegada').waitFor();
  // An address stays in the browser's history, so the token of a pass must not become part of it.
  assert.ok(!page.url().includes(visit.qrToken!), page.url());
  await page.goBack();

  await scan(page, server.store.table(frequentVisitorTable).where(({ name }) => name === 'Marcos Ríos')[0].pass);
  await page.getByRole('heading', { name: 'ACCESO PERMITIDO' }).waitFor();
  await button(page, 'Escanear otro').click();

  await scan(page, server.store.table(packageTable).all()[0].qrToken!);
  await page.getByRole('heading', { name: 'Detalle del paquete' }).waitFor();
  await page.goBack();

  // The escapes are the UTF-8 bytes of Ú and Ñ, each byte read as a character of its own. The name
  // has to be put together again and its capitals lowered: 'ANA' and the garbled surname become
  // 'Ana Núñez'.
  await scan(page, '8-734-1190|ANA|N\u00c3\u009a\u00c3\u0091EZ|', 'pdf417');
  assert.equal(await page.getByLabel(/^Nombre del visitante/).inputValue(), 'Ana Núñez');
  await button(page, 'Cancelar').click();

  // Three letters at the start of each line tell what follows, so 'DAQX1234567' must give the
  // document 'X1234567', without its prefix.
  await scan(page, 'DAQX1234567\nDCSNORTE\nDACESTE', 'pdf417');
  assert.equal(await page.getByLabel(/^Documento/).inputValue(), 'X1234567');
  await button(page, 'Cancelar').click();

  await scan(page, '7451112223334', 'code39'); // the label of some product
  await button(page, 'Ingreso manual').waitFor();

  // Copied from the visit that was accepted above, with a token of its own and the other building,
  // so the building is what the refusal hangs on.
  const elsewhere = visits.add({ ...visit, qrToken: 'from-another-building', propertyId: server.second._id });
  await scan(page, elsewhere.qrToken!);
  await page.getByRole('alertdialog', { name: 'QR inválido' }).waitFor();
  await button(page, 'Entendido').click();

  await scan(page, 'https://example.com/menu');
  await isRefused('QR inválido', 'No se encontró una visita válida con este código QR');
  // Comes last because the page stays offline from here on. The message must then blame the
  // connection and not call the code invalid.
  await page.context().setOffline(true);
  await scan(page, 'FV-whoever');
  await isRefused('Sin conexión', 'No se pudo validar el código. Revisa tu conexión y vuelve a escanear.');
  await page.context().close();
});

test('the camera reads a pass, with the decoder that the app brings along', async () => {
  const { server } = app;
  const [visit] = server.store.table(visitTable).where(({ status }) => status === 'PENDING');
  const page = await app.open({ as: 'guard', sees: visit.qrToken, permissions: ['camera'] });
  const elsewhere: string[] = [];
  // Listens before the scanner is opened, so that its first requests are seen too. `data:` and
  // `blob:` addresses have no host and would count as foreign without the test for http and ws.
  page.on('request', (request) => {
    const url = request.url();
    if (/^(http|ws)/.test(url) && new URL(url).host !== new URL(server.url).host) elsewhere.push(url);
  });
  // The decoder can't be loaded at first. Once the block is lifted nothing is pressed, so the app
  // has to try again by itself before the visitor's name can appear.
  await page.route(/\.wasm$/, (route) => route.abort());
  await page.goto(`${server.url}/escanear`);
  await page.getByText('Revisa tu conexión e inténtalo de nuevo.').waitFor();
  await page.unroute(/\.wasm$/);
  await page.getByText(visit.visitors[0].name).first().waitFor();
  // Compared at the end, when the decoder has been loaded and has read the code, so that its
  // requests are covered as well.
  assert.deepEqual(elsewhere, []);
});

test('a browser that refuses the camera says where to allow it, and visitors are registered without one', async () => {
  const page = await app.open({ as: 'guard' });
  // An init script takes effect from the next navigation on, hence the `goto` after it. A camera
  // is listed, so that the refusal isn't mistaken for a device without one.
  await page.addInitScript(() => {
    navigator.mediaDevices.enumerateDevices = async () => [{ kind: 'videoinput' } as MediaDeviceInfo];
    navigator.mediaDevices.getUserMedia = () =>
      Promise.reject(new DOMException('Permission denied', 'NotAllowedError'));
  });
  await page.goto(`${app.server.url}/escanear`);
  await button(page, 'Permitir cámara').click();
  await page.getByText(/^El navegador no da acceso a la cámara/).waitFor();
  await button(page, 'Ingreso manual').click();
  await page.getByLabel(/^Nombre del visitante/).waitFor();
  await page.context().close();
});

test('a walk-in comes in once the unit, or a call to it, says so', async () => {
  // This page stays open on the visits throughout and is never reloaded, so each new walk-in has
  // to reach it live.
  const resident = await app.open({ as: 'resident', path: '/visitas' });
  const guard = await app.open({ as: 'guard', path: '/visitas/manual' });
  const register = async (name: string) => {
    await guard.goto(`${app.server.url}/visitas/manual`);
    await chooseUnit(guard, 'a5b', 'Torre A · Piso 5 · 5B');
    await guard.getByLabel(/^Nombre completo/).fill(name);
    // Pressed twice on purpose, for one visit: `waitFor` throws when its text matches two
    // elements, as a second row of the same name would.
    await button(guard, 'Registrar y notificar').dblclick();
    await guard.getByText(/^Visita registrada\. Se envió notificación/).waitFor();
    await resident.getByText(`• ${name}`).waitFor(); // the resident is asked at once
  };
  // Finds the visit by its name, which is why each walk-in here has a different one.
  const open = async (name: string) => {
    await guard.goto(`${app.server.url}/bitacora-visitas`);
    await guard.getByRole('searchbox').fill(name);
    await button(guard, `Ver detalle de la visita de ${name}`).click();
  };
  // Climbs from the name to the nearest element that also holds the text 'Rechazar', the card of
  // that visit, and presses the reply inside it. Another visit waiting on the same page is left
  // alone.
  const answer = (name: string, reply: 'Aceptar' | 'Rechazar') =>
    resident.getByText(`• ${name}`).locator('xpath=ancestor::*[.//*[text()="Rechazar"]][1]').getByText(reply).click();

  await register('Ana Aprobada');
  await answer('Ana Aprobada', 'Aceptar');
  await resident.getByText('Visita aprobada: seguridad ya puede dejarla pasar').waitFor();
  await open('Ana Aprobada');
  await button(guard, 'Marcar llegada').dblclick();
  await guard.getByText('Visita registrada exitosamente').waitFor();
  await guard.getByText(/^Ingreso \d/).waitFor(); // back in the log, which is up to date

  await register('Rita Rechazada');
  await answer('Rita Rechazada', 'Rechazar');
  await resident.getByRole('alertdialog').getByText('Rechazar', { exact: true }).click();
  await resident.getByText('Visita rechazada').waitFor();
  await open('Rita Rechazada');
  // `count` doesn't wait, so the details must be there first; on a page still loading, zero
  // buttons would prove nothing.
  await guard.getByText('Información general').waitFor();
  assert.equal(await button(guard, /Marcar llegada|Validar/).count(), 0);

  await register('Luis Llamado');
  await open('Luis Llamado');
  await button(guard, 'Validar por otra vía').click();
  // The question repeats the words of the button that opened it, and the last match inside the
  // dialog is the one to press.
  await guard.getByRole('alertdialog').getByText('Validar por otra vía', { exact: true }).last().click();
  await button(guard, 'Marcar llegada').waitFor();
  await Promise.all([resident.context().close(), guard.context().close()]);
});

test('the day log of the night shift goes on to the new day', async () => {
  // Ten minutes before midnight. `after` closes just the shared app, so this one is closed in
  // `finally`, also when a check fails.
  const night = await startApp({ clock: '2027-03-10T23:50:00-05:00' });
  try {
    const guard = await night.open({ as: 'guard', path: '/bitacora-visitas' });
    assert.equal(await guard.getByLabel(/^Día/).inputValue(), '2027-03-10');

    // Twenty minutes later it is the next day. The guard's page isn't touched from here on: the
    // new visit must appear in it and the day must move from the 10th to the 11th.
    await night.itIs('2027-03-11T00:10:00-05:00');
    const [visitors, unitId] = [[{ name: 'Eva Luna' }], night.server.units['A-5B']._id];
    const { visit } = await night.server
      .as('guard')
      .post('/visits/register-visit', { visitType: 'VISIT', visitors, unitId });
    await night.server.as('resident').patch(`/visits/${visit._id}/validate`, { action: 'approve' });
    await guard.getByText('Eva Luna', { exact: true }).waitFor();
    assert.equal(await guard.getByLabel(/^Día/).inputValue(), '2027-03-11');
  } finally {
    await night.close();
  }
});

test('both logs find one of 2,000 visits', async () => {
  const busy = await startApp();
  expectVisits(busy.server, 2000);
  try {
    const guard = await busy.open({ as: 'guard', path: '/bitacora-visitas' });
    // Capitals and a misplaced accent must not matter: this has to find 'Visitante 1987', and the
    // numbers on the tabs must follow the search, 1 in all and 0 that came in.
    await guard.getByRole('searchbox').fill('VISITÁNTE 1987');
    await button(guard, /^Ver detalle/).waitFor();
    await guard.getByRole('tab', { name: 'Todas (1)' }).waitFor();
    await guard.getByRole('tab', { name: 'Ingresaron (0)' }).click();
    await guard.getByText('Ninguna visita coincide con la búsqueda').waitFor();
    // The search is still filled in, yet a day without visits has to say so, rather than that
    // nothing matches.
    await guard.getByLabel(/^Día/).fill(busy.server.clock.day(-40));
    await guard.getByText('No hay visitas registradas ese día').waitFor();

    const admin = await busy.open({ as: 'admin', path: '/visitas/bitacora' });
    await admin.getByRole('searchbox').fill('visitante 1987');
    await admin.getByText('Visitante 1987').waitFor();
    await admin.getByRole('tab', { name: 'Vencidas' }).click();
    await admin.getByText('Ninguna visita coincide con la búsqueda').waitFor();
    await admin.getByRole('searchbox').fill('');
    await admin.getByRole('tab', { name: 'Lista' }).click();
    await admin.getByText('Plomería Rápida').waitFor();
  } finally {
    await busy.close();
  }
});

test('who comes without a pass is found by the unit, also where that stands far down the list', async () => {
  const guard = await app.open({ as: 'guard', path: '/garita/visitas-frecuentes' });
  await button(guard, /^1\. Unidad/).click();
  // Nothing is searched for here, so the row must be in the page although it stands far down:
  // Playwright can scroll to an element only once it exists.
  await guard.getByRole('radio', { name: 'Torre A · Piso 5 · 5B' }).click();
  await guard.getByText('Rosa Caballero').waitFor();
  await guard.context().close();
});
