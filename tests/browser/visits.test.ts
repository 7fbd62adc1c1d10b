/*
 * Drives the visitor screens in a browser against a server whose store and clock the tests can
 * reach directly. One app is started for the whole file, and the tests run one after another on
 * its data. In the two long flows a resident or an owner fills in a form, the pass is read from
 * the store, and a guard's page scans it. The last test moves the server's clock, so a test added
 * below it would start at that date.
 */
import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import test, { after, before } from 'node:test';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import { frequentVisitorTable } from '../../server/domains/frequentVisitors';
import { visitTable } from '../../server/domains/visits';
import { startApp } from './app';
import { button } from './page';
import { scan } from './camera';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/** The codes in a picture, read by the decoder that the web app ships. */
const codesIn = async (picture: Buffer) => {
  // Resolved from the installed package and handed over as bytes, so the decoder has nothing to
  // download while the tests run.
  const decoder = createRequire(import.meta.url).resolve('zxing-wasm/reader/zxing_reader.wasm');
  prepareZXingModule({ overrides: { wasmBinary: readFileSync(decoder).buffer } });
  return (await readBarcodes(new Blob([new Uint8Array(picture)]))).map(({ text }) => text);
};

// The name and the description are joined, because two buttons may share a label as long as their
// descriptions tell them apart.
test('with a screen reader, each button in a list says whom it is for', async () => {
  const page = await app.open({ as: 'resident' });
  for (const [path, visitor] of [
    ['/visitas', 'Gabriela Montenegro'],
    ['/visitas-frecuentes', 'Rosa Caballero'],
  ]) {
    await page.goto(app.server.url + path);
    await page.getByText(visitor).first().waitFor();
    const spoken = await page
      .getByRole('button')
      .evaluateAll((buttons) => buttons.map((each) => `${each.ariaLabel ?? each.textContent} ${each.ariaDescription}`));
    // Keeps the second and later occurrences of a name, so the list is empty when no two buttons
    // sound alike. A button without a description ends in "null", which doesn't make it any more
    // distinct.
    assert.deepEqual(
      spoken.filter((name, at) => spoken.indexOf(name) !== at),
      [],
    );
    // Without this, a list whose buttons don't mention the visitor at all could still pass the
    // check above.
    assert.ok(spoken.filter((name) => name.includes(visitor)).length > 1);
  }
  await page.context().close();
});

test('a resident announces three people and shares their pass; the guard lets them in bit by bit', async () => {
  const { server } = app;
  // The fake share functions set below live in this document only, so the flow must reach the
  // share button by clicks, without loading a page anew.
  const resident = await app.open({ as: 'resident', path: '/visitas' });
  // A phone's share sheet, which this browser lacks.
  await resident.evaluate(`
    globalThis.shared = [];
    navigator.canShare = () => true;
    navigator.share = async ({ files, text }) =>
      void shared.push([text, [...new Uint8Array(await files[0].arrayBuffer())]]);
  `);
  await button(resident, 'Nueva visita').click();
  await button(resident, 'Agregar visitante').click();
  await button(resident, 'Agregar visitante').click();
  const names = resident.getByPlaceholder('Ej: Juan Pérez');
  // The form starts with one visitor and two were added, so the positions 0, 1 and 2 exist.
  for (const [at, name] of ['Ana Ruiz', 'Luis Vega', 'Eva Luna'].entries()) await names.nth(at).fill(name);
  await resident.getByLabel(/^Fecha esperada/).fill(server.clock.day(1));
  // The double click stands for an impatient tap; the count of one stored visit further down shows
  // that it announced nothing twice.
  await button(resident, 'Generar QR y registrar').dblclick();

  // The button to share is visible without scrolling.
  await resident.waitForFunction(() => {
    const share = document.querySelector('[aria-label="Compartir código QR"]');
    return share && share.getBoundingClientRect().bottom <= innerHeight;
  });
  await button(resident, 'Compartir código QR').click();
  // The entry is undefined until the app has shared something, so the wait ends with the first
  // share. The bytes were turned into a plain array because the result leaves the browser as JSON.
  const [text, bytes] = (await resident
    .waitForFunction(() => (globalThis as unknown as { shared: unknown[] }).shared[0])
    .then((shared) => shared.jsonValue())) as [string, number[]];
  // "[^]*" also runs over line breaks, so the three parts may stand on different lines but must
  // keep this order.
  assert.match(text, /Visita para 3 personas[^]*PH Vista del Mar[^]*waze/);

  const sent = server.store.table(visitTable).where(({ visitors }) => visitors[0].name === 'Ana Ruiz');
  assert.equal(sent.length, 1);
  const pass = sent[0].qrToken!;
  const picture = Buffer.from(bytes);
  assert.deepEqual(await codesIn(picture), [pass]);
  // The picture is as high as the card on the screen: with another typeface, its texts would overlap.
  const card = await resident.getByText('Muestra este código al guardia al llegar').locator('..').boundingBox();
  // In a PNG, the height is the big-endian number at byte 20: after 8 bytes of signature, 8 of
  // chunk header and 4 of width. The picture has two pixels for each CSS pixel, so a card 300 high
  // gives 600.
  assert.equal(picture.readUInt32BE(20), Math.round(card!.height * 2));
  // The pass lets people in, so it must not end up in the address or the browser's history.
  assert.ok(!resident.url().includes(pass) && !resident.url().includes('?'), resident.url());
  await resident.goBack();
  await resident.getByText('+1 más').waitFor();

  const guard = await app.open({ as: 'guard', path: '/escanear' });
  await scan(guard, pass);
  await guard.getByRole('checkbox', { name: 'Marcar llegada de Luis Vega' }).click();
  // The plate field at position 1 belongs to Luis, the second visitor. It is typed in lower case
  // and expected in capitals below.
  await guard.getByPlaceholder('Ej: AB1234').nth(1).fill('ab1234');
  // The number in the label counts the ticked people. After this double click the other two must
  // still be open, or the "(2)" below would not appear.
  await button(guard, 'Registrar arribo (1)').dblclick();
  await guard.getByText(/Registraste el arribo de: Luis Vega/).waitFor();
  await guard.getByText('Placa: AB1234').waitFor();

  for (const name of ['Ana Ruiz', 'Eva Luna']) {
    await guard.getByRole('checkbox', { name: `Marcar llegada de ${name}` }).click();
  }
  await button(guard, 'Registrar arribo (2)').click();
  await guard.getByText('✓ Visita registrada — todos ingresaron').waitFor();
  // The resident's open list is up to date without a reload.
  await resident.getByText(/^Llegó: Hoy/).waitFor();
  await Promise.all([resident.context().close(), guard.context().close()]);
});

test('a frequent visitor for the nights of Monday and Thursday is let in until six', async () => {
  const { server } = app;
  const owner = await app.open({ as: 'owner', path: '/visitas-frecuentes' });
  await button(owner, 'Agregar visitante').click();
  const expires = owner.getByRole('switch', { name: 'Fecha de expiración' });
  // Turns the expiry on and leaves its date empty, which causes the second error below. A second
  // click turns it off again before the form is sent for good.
  await expires.click();
  await owner.getByRole('radio', { name: /^Acceso programado/ }).click();
  for (const day of ['Martes', 'Miércoles', 'Viernes']) {
    await owner.getByRole('switch', { name: `Acceso el ${day}` }).click();
  }
  // Only the first active day, Monday, gets its hours typed in; the copy button below passes them
  // on to Thursday.
  await owner
    .getByLabel(/^Desde/)
    .first()
    .fill('22:00');
  await owner
    .getByLabel(/^Hasta/)
    .first()
    .fill('06:00');
  // 06:00 is earlier than 22:00, so the form has to read the end as the next morning.
  await owner.getByText('Termina al día siguiente').waitFor();
  await button(owner, 'Copiar este horario a los días activos').click();
  // Submits the form and waits until the error lies between the top of the window and the button.
  // With the button's top at 700, an error from 650 to 670 passes, while one from 690 to 710 is
  // still covered.
  const bringsIntoSight = async (error: string) => {
    await button(owner, 'Crear visitante').click();
    const shown = await owner.getByText(error).elementHandle();
    const bar = await button(owner, 'Crear visitante').elementHandle();
    await owner.waitForFunction(
      ([text, bar]) => {
        const { top, bottom } = text!.getBoundingClientRect();
        return top > 0 && bottom < bar!.getBoundingClientRect().top;
      },
      [shown, bar],
    );
  };
  await bringsIntoSight('El nombre es obligatorio');
  await owner.getByLabel(/^Nombre completo/).fill('Nora Paz');
  await bringsIntoSight('Elige hasta qué día vale el acceso'); // the week above it has moved it down
  await expires.click();
  await button(owner, 'Crear visitante').dblclick();
  await owner.getByText('Lun 22:00 - 06:00').waitFor();
  await owner.goBack();
  await button(owner, 'Ver QR').waitFor(); // a single visitor, and "back" skips the form

  const [visitor] = server.store.table(frequentVisitorTable).where(({ name }) => name === 'Nora Paz');
  const guard = await app.open({ as: 'guard', path: '/escanear' });
  const verdict = async (time: string) => {
    // The clock is set before the scan, because the verdict depends on the time at which the
    // server sees the pass.
    server.clock.set(`${time}:00-05:00`);
    await scan(guard, visitor.pass);
    await guard.getByText('Nora Paz').first().waitFor();
    return guard.getByRole('heading', { name: /^ACCESO/ }).innerText();
  };
  // Friday isn't an active day: this is the end of the night that began on Thursday at 22:00.
  assert.equal(await verdict('2027-03-12T05:59'), 'ACCESO PERMITIDO'); // a Friday
  await button(guard, 'Registrar ingreso').dblclick();
  await guard.getByText('Ingreso registrado', { exact: true }).waitFor();
  // The record was fetched before the entry, so this relies on the store changing it in place. One
  // entry is counted despite the double click.
  assert.equal(visitor.accessCount, 1);
  await guard.goto(`${server.url}/escanear`); // a scanner that is open ignores the code it has just read
  assert.equal(await verdict('2027-03-12T06:01'), 'ACCESO DENEGADO');
  assert.equal(await button(guard, 'Registrar ingreso').count(), 0);
  await Promise.all([owner.context().close(), guard.context().close()]);
});
