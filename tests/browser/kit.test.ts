/*
 * Tries the controls on the '/kit' screen, and the fit of text on a number of ordinary screens, in
 * one app that the tests share. `openKit` gives a test a fresh page on one part of the kit, and
 * `focused` waits until the focus has reached a labelled element, which lets keyboard tests take
 * turns between a key and its effect. Layout is measured by functions that run inside the page;
 * the long check of many screens brings back the offending texts themselves, so that a failure
 * names them. Tests of the back button rely on the order in which their screens and layers were
 * opened.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import type { DemoPerson } from '../../server/demo';
import { DOUBLE_TAP } from '@/kit/useDoubleTapGuard';
import { startApp } from './app';
import { chooseFiles } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * The clipboard permissions are given for each part, though just the test of sharing reads the
 * clipboard.
 */
const openKit = async (part: string) => {
  const page = await app.open({ as: 'resident', path: '/kit', permissions: ['clipboard-read', 'clipboard-write'] });
  await page.getByRole('tab', { name: part, exact: true }).click();
  return page;
};
/**
 * The pattern travels as its source and is built again in the page, so flags would be lost. It
 * looks at `aria-label` alone: for an element that has just its text, the tests compare
 * `textContent` instead.
 */
const focused = (page: Page, name: RegExp) =>
  page.waitForFunction((name) => new RegExp(name).test(document.activeElement?.ariaLabel ?? ''), name.source);

test('the keyboard alone picks a unit in a sheet above a sheet, and comes back to where it was', async () => {
  const page = await openKit('Layers');
  await page.getByRole('button', { name: 'Abrir' }).focus();
  await page.keyboard.press('Enter');
  await focused(page, /^Cerrar/);
  await page.getByRole('button', { name: /^Unidad/ }).focus();
  await page.keyboard.press('Enter');
  await focused(page, /^Buscar unidad/);
  await page.getByRole('searchbox').click({ trial: true }); // open: the sheet beneath must not take the focus back
  await page.keyboard.type('torre b');
  // Two Tabs lead from the search to a result and Space picks it. The new label, with 'Torre B ·
  // 12' in it, shows both that the choice arrived and that the focus is back on the field.
  for (const key of ['Tab', 'Tab', 'Space']) await page.keyboard.press(key);
  await focused(page, /^Unidad, Torre B · 12/);
  // The upper sheet must be gone before Escape is pressed, or the key could be meant for that one
  // instead of the sheet beneath.
  await page.getByRole('searchbox').waitFor({ state: 'detached' });
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  assert.equal(await page.evaluate(() => document.activeElement?.textContent), 'Abrir');
});

test('a switch with its text beside it is one stop for the keyboard', async () => {
  const page = await openKit('Controls');
  // The stop just before the switch, so a single Tab has to land on the switch itself.
  await page.getByRole('tab', { name: 'Mes' }).focus();
  await page.keyboard.press('Tab');
  await focused(page, /^Avisos$/);
});

test('a group of radios is one stop for the keyboard, also while none is chosen', async () => {
  const page = await openKit('Forms');
  const pets = page.getByRole('radiogroup', { name: 'Mascotas' });
  // Elements with `tabindex` 0 are those Tab stops at. There must be exactly one: the first radio
  // while none is chosen, then the chosen one.
  const stops = () => pets.locator('[tabindex="0"]').allTextContents();
  // `allTextContents` doesn't wait and would give an empty list before the group is rendered.
  await pets.waitFor();
  assert.deepEqual(await stops(), ['Sí']);
  await pets.getByRole('radio', { name: 'No' }).click();
  assert.deepEqual(await stops(), ['No']);
});

test('letters typed into the middle of a text that is cleaned stay there', async () => {
  const page = await openKit('Forms');
  const plate = page.getByLabel('Placa');
  await plate.fill('ab1234');
  // Puts the caret after 'AB'. The field rewrites its text at each key, and a caret that jumped to
  // the end after the first letter would give 'ABX1234YZ' instead of 'ABXYZ1234'.
  await plate.evaluate((field: HTMLInputElement) => field.setSelectionRange(2, 2));
  await page.keyboard.type('xyz');
  assert.equal(await plate.inputValue(), 'ABXYZ1234');

  const rent = page.getByLabel(/^Precio de alquiler/);
  await rent.fill('1,50');
  // The caret stands between '1' and the comma. Dropping the 'x' must not move it, so that the '2'
  // still follows the '1' and makes '12,50'.
  await rent.evaluate((field: HTMLInputElement) => field.setSelectionRange(1, 1));
  await page.keyboard.type('x2'); // the letter is dropped
  assert.equal(await rent.inputValue(), '12,50');
  await rent.fill('B/. 1,250.00'); // too long for the field until it is cleaned
  assert.equal(await rent.inputValue(), '1,250.00');
});

test('a typed day counts once it is whole, and stays with an error while it can’t be one', async () => {
  const page = await openKit('Forms');
  const day = page.getByLabel(/^Disponible desde/);
  await day.focus();
  await page.keyboard.type('02102027'); // passes through 1 February
  // Even the complete day isn't taken over yet: the label goes on asking for a date until Enter
  // confirms it.
  assert.match((await day.getAttribute('aria-label'))!, /Elegir fecha$/);
  await page.keyboard.press('Enter');
  await page.getByLabel(/^Disponible desde.*mié 10 feb/).waitFor();

  await page.getByLabel('Placa').focus();
  await day.focus(); // on its first part, the month
  // Month 03, day 15 and then just two digits, so the browser takes 25 as the whole year. The
  // field keeps '0025-03-15' for the person to correct, while its label still tells the last valid
  // day, 10 February.
  await page.keyboard.type('031525');
  await page.getByRole('button', { name: 'Guardar', exact: true }).click();
  await page.getByRole('alert').getByText('Escribe el año con 4 cifras').waitFor();
  await focused(page, /^Disponible desde.*mié 10 feb/);
  assert.equal(await day.inputValue(), '0025-03-15');
});

test('a form leads to its topmost wrong field, and the keys through it', async () => {
  const page = await openKit('Forms');
  const save = () => page.getByRole('button', { name: 'Guardar', exact: true }).click();
  // With the form still empty, the topmost wrong field is the name. The focus must really be in
  // it, as 'Ana' is then typed without a click.
  await save();
  await focused(page, /^Nombre/);
  await page.keyboard.type('Ana');
  // Adds a stop with an obligatory place of its own, which is the last of that label and is filled
  // in below; left empty it would be one more wrong field.
  await page.getByRole('button', { name: 'Agregar parada' }).click();
  await page.getByLabel(/^Disponible desde/).fill('2027-05-03');
  await page.getByLabel(/^Precio de alquiler/).fill('1,250');
  await page.getByLabel('Lugar, obligatorio').last().fill('Piscina');
  await save();
  await page.waitForFunction(() => document.activeElement?.textContent === 'Piscina'); // the first amenity
  await page.keyboard.press('Space');
  await page.getByRole('checkbox', { name: 'Piscina', checked: true }).waitFor();

  await page.getByRole('radio', { name: 'Sí' }).focus();
  // The arrow only moves the focus to 'No'; Space is what chooses it.
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('Space');
  await page.getByRole('radio', { name: 'No', checked: true }).waitFor();
  // Enter moves the focus on: from the first place to its minutes, and from the plate to the first
  // amenity.
  await page.getByLabel('Lugar, obligatorio').first().press('Enter');
  await focused(page, /^Minutos/);
  await page.getByLabel('Placa').press('Enter');
  await page.waitForFunction(() => document.activeElement?.textContent === 'Piscina');
});

test('a sheet closes by a touch beside it until something is typed into it, and never by Enter on nothing', async () => {
  const page = await openKit('Layers');
  const sheet = page.getByRole('dialog', { name: 'Rechazar visita' });
  const reason = sheet.getByRole('textbox', { name: 'Motivo' });
  const open = async () => {
    await page.getByRole('button', { name: 'Abrir' }).click();
    await sheet.waitFor();
    await page.waitForTimeout(DOUBLE_TAP); // sooner, a touch counts as the second of the one that opened it
    await sheet.getByRole('button', { name: 'Cerrar' }).click({ trial: true }); // once it has slid in
  };
  await open();
  // A point near the upper edge of the screen, above the sheet. It closes the sheet here, and the
  // same touch must do nothing once a reason has been typed.
  await page.touchscreen.tap(195, 40);
  await sheet.waitFor({ state: 'detached' });

  await open();
  await reason.fill('Nadie avisó');
  await page.touchscreen.tap(195, 40);
  // After each of twelve Tabs the focus must be inside the sheet, never on the page beneath it.
  for (let stops = 0; stops < 12; stops++) {
    await page.keyboard.press('Tab');
    assert.ok(await sheet.evaluate((panel) => panel.contains(document.activeElement)));
  }
  assert.equal(await reason.inputValue(), 'Nadie avisó');
  // Typed text holds off just the touch beside the sheet; its own button still closes it.
  await sheet.getByRole('button', { name: 'Cerrar' }).click();
  await sheet.waitFor({ state: 'detached' });
});

test('the browser’s back button closes what stands over a tab, also on the very first page, and nothing else', async () => {
  const page = await app.open({ as: 'resident', path: '/perfil' });
  const question = page.getByRole('alertdialog');
  // `null` stands for the browser's back button. It is tried twice because each opening of the
  // question has to be closable that way, not just the first.
  for (const name of [null, null, 'Cancelar']) {
    await page.getByRole('button', { name: 'Cerrar sesión' }).click();
    if (name) await question.getByRole('button', { name }).click();
    else await page.goBack();
    await question.waitFor({ state: 'detached' });
    assert.equal(new URL(page.url()).pathname, '/perfil');
  }
  // The profile was the first page, so one step back must leave the app. An entry that one of the
  // three questions had left in the history would keep the browser on '/perfil'.
  await page.goBack();
  await page.waitForURL('about:blank');
});

test('the browser’s back button closes what stands over a screen, one after the other, and only then the screen', async () => {
  const page = await app.open({ as: 'resident' });
  await page.getByRole('tab', { name: 'Perfil' }).click();
  // Passed as a string because `navigateTo` is a global of the page that TypeScript doesn't know
  // here.
  await page.evaluate("navigateTo('Kit')");
  await page.getByRole('tab', { name: 'Layers' }).click();
  await page.getByRole('button', { name: 'Abrir' }).click();
  await page.getByText('Una tarjeta encima').click();
  const goesOnce = () => page.goBack();
  const goesTwice = () => page.evaluate('history.back(); history.back()'); // pressed again while the phone was busy
  // From the top layer down. For the last one back is pressed twice in a row, and the second press
  // must not leave the kit as well, which the address checks after each round.
  for (const [layer, go] of [
    ['Encima de la hoja', goesOnce],
    ['Rechazar visita', goesTwice],
  ] as const) {
    await page.getByRole('dialog', { name: layer }).waitFor();
    await go();
    await page.getByRole('dialog', { name: layer }).waitFor({ state: 'detached' });
    await page.waitForURL('**/kit');
  }
  // With no layer left, back belongs to the screen again and leads to the profile, from where the
  // kit was opened.
  await page.goBack();
  await page.waitForURL((url) => url.pathname === '/perfil');
});

test('the browser’s back button leaves a form only after a yes, also once the page was reloaded', async () => {
  const page = await app.open({ as: 'resident' });
  await page.getByRole('tab', { name: 'Inicio' }).waitFor();
  await page.evaluate("navigateTo('Kit')");
  await page.waitForURL('**/kit');
  // A reload wipes what the app held in memory, while the browser keeps its history. Going back
  // must still ask, and still lead to the home.
  await page.reload();
  await page.getByRole('tab', { name: 'Forms' }).click();
  await page
    .getByRole('textbox', { name: /^Nombre/ })
    .first()
    .fill('Ana');
  // Staying must not use up the question: the next press of back has to ask again, and only then
  // is the form left.
  for (const answer of ['Seguir editando', 'Salir']) {
    await page.goBack();
    await page.getByRole('button', { name: answer }).click();
    if (answer !== 'Salir') await page.waitForURL('**/kit');
  }
  await page.waitForURL('**/inicio');
  await page.getByRole('tab', { name: 'Inicio' }).waitFor();
});

test('a page with something typed in it is not reloaded before the person says so', async () => {
  const page = await openKit('Forms');
  const name = page.getByRole('textbox', { name: /^Nombre/ }).first();
  await name.fill('Ana');
  // Listens before the reload is started, so that the question can't be missed. It isn't awaited
  // yet, because nothing has caused it so far.
  const asked = page.waitForEvent('dialog');
  // By the page itself: the browser, which closes tabs, hears a moment later that there is something to ask.
  await page.evaluate('void setTimeout(() => location.reload())');
  // Dismissing means staying on the page, so the typed name must still be there.
  await (await asked).dismiss();
  assert.equal(await name.inputValue(), 'Ana');
});

test('by keyboard, a month is one stop, whose days and weeks the arrow keys go through', async () => {
  const page = await openKit('Pickers');
  const month = page.getByRole('radiogroup', { name: 'enero de 2027' });
  await month.getByRole('radio', { checked: true }).focus();
  await focused(page, /13 de enero/);
  // Down is a week on, from the 13th to the 20th, and left is a day back, to the 19th. Moving
  // chooses nothing until Space is pressed.
  await page.keyboard.press('ArrowDown');
  await focused(page, /20 de enero/);
  await page.keyboard.press('ArrowLeft');
  await page.keyboard.press('Space');
  await month.getByRole('radio', { name: /19 de enero/, checked: true }).waitFor();
  // If the other days were stops too, Tab would go to one of them and the focus would still be
  // within the month.
  await page.keyboard.press('Tab');
  assert.equal(await month.locator(':focus').count(), 0);
});

test('without a share sheet the picture is saved, and its text copied', async () => {
  const page = await openKit('Pictures');
  // The wait for the download starts together with the click, since a download that began sooner
  // would go unnoticed.
  const [file] = await Promise.all([
    page.waitForEvent('download'),
    page.getByRole('button', { name: 'Compartir' }).click(),
  ]);
  assert.equal(file.suggestedFilename(), 'telqa-qr.png');
  await page.getByText('Copiado: Tu pase').waitFor();
  // The clipboard holds the title and the text on two lines, although the message on the screen
  // quotes just the first.
  assert.equal(await page.evaluate(() => navigator.clipboard.readText()), 'Tu pase\nMuéstralo en la garita');
});

test('one press opens one chooser, also after a question and after one that was closed without a word', async () => {
  const page = await openKit('Files');
  // Counts the choosers the browser really opens. Two are expected by the end of the photo's part:
  // one for the double click on 'Cámara', one for 'Galería'.
  let opened = 0;
  page.on('filechooser', () => opened++);
  const photo = page.getByRole('group', { name: 'Foto', exact: true });
  await photo.getByRole('button', { name: 'Cámara' }).dblclick();
  // The pause also gives a second chooser the time to open and be counted. The first is never
  // answered, and 'Galería' must work all the same.
  await page.waitForTimeout(600); // a slip of the finger is no second press
  // With 'latin1' each character becomes one byte; as UTF-8 these two would become four.
  const box = { name: 'caja.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('\xff\xd8', 'latin1') };
  await chooseFiles(photo.getByRole('button', { name: 'Galería' }), box);
  await photo.getByRole('button', { name: 'Quitar caja.jpg' }).click();
  await photo.getByRole('button', { name: 'Galería' }).waitFor();
  assert.equal(opened, 2);

  await page.getByRole('button', { name: 'Adjuntar', exact: true }).dblclick(); // the second click doesn't close it
  const program = { name: 'acta.exe', mimeType: 'application/x-msdownload', buffer: Buffer.from('MZ') };
  // Looked for inside the question, which therefore has to be open still after the double click.
  await chooseFiles(page.getByRole('alertdialog').getByRole('button', { name: 'Galería' }), program);
  await page.getByText('«acta.exe» no se puede usar aquí. Formatos: JPG, PNG.').waitFor();
});

test('with much larger letters on a small phone, no text is cut, no word broken in two, and nothing sticks out', async () => {
  const screens: [DemoPerson, string][] = [
    ['resident', '/inicio'],
    ['director', '/cuenta'],
    ['guard', '/visitas/manual'],
    ['guard', '/mas'],
    ['board', '/panel'],
    ['admin', '/reservas/calendario'],
    ['admin', '/atencion'],
    ['admin', '/patrullaje/historial'],
    ['admin', '/proveedores'],
    ['owner', '/reportes/nuevo'],
    ['resident', '/servicios'],
  ];
  for (const [as, path] of screens) {
    const page = await app.open({ as, path, letters: 1.6, viewport: { width: 320, height: 640 } });
    await page.getByRole('main').first().waitFor();
    // What arrives late has to be measured, too, and `evaluateAll` takes the elements as they are
    // without waiting.
    await page.waitForLoadState('networkidle');
    // Gives the texts that are wider than their box, whose box is wider than its parent, or that
    // are limited to a number of lines. Three pixels are let pass: in a box of 100, a content of
    // 103 is fine and 104 is reported. Tab bars made of links are left out.
    const wrong = await page.locator('div[dir], h1, h2, [role=tab]:not(a), [role=button]').evaluateAll((elements) =>
      elements
        .filter((each) => each.textContent && each.checkVisibility() && !each.closest('[role=tablist]:has(a)'))
        .filter(
          (each) =>
            each.scrollWidth > each.clientWidth + 3 ||
            each.clientWidth > each.parentElement!.clientWidth + 3 ||
            getComputedStyle(each).webkitLineClamp !== 'none',
        )
        .map((each) => each.textContent),
    );
    assert.deepEqual(wrong, [], path);
    // Takes elements that begin with a text of their own and splits it at spaces, slashes and
    // hyphens, where a line may end without breaking a word.
    const broken = await page.locator('div[dir]').evaluateAll((elements) =>
      elements
        .filter(({ firstChild }) => firstChild?.nodeType === Node.TEXT_NODE)
        .flatMap(({ firstChild: text }) =>
          [...text!.textContent!.matchAll(/[^\s/-]+/g)].filter(({ 0: word, index }) => {
            // A range has at least one rectangle for each line it touches, so two different tops
            // mean that the word goes on in the next line.
            const range = document.createRange();
            range.setStart(text!, index);
            range.setEnd(text!, index + word.length);
            return new Set([...range.getClientRects()].map(({ top }) => top)).size > 1;
          }),
        )
        .map(([word]) => word),
    );
    assert.deepEqual(broken, [], path);
    await page.context().close();
  }
});

test('on a small phone, no word on a button is broken in two or sticks out', async () => {
  const viewport = { width: 360, height: 640 };
  const page = await app.open({ as: 'owner', path: '/pagos', viewport });
  // 'PDF' is short enough for one line, so a longer label of the same height hasn't been wrapped.
  const heightOf = async (name: string) => (await page.getByText(name, { exact: true }).boundingBox())?.height;
  const [camera, picture, short] = await Promise.all(['Cámara', 'Imagen', 'PDF'].map(heightOf));
  assert.deepEqual([camera, picture], [short, short]);
  await page.context().close();

  const admin = await app.open({ as: 'admin', path: '/patrullaje/configuracion', viewport });
  await admin.getByRole('tab', { name: /^Rutas/ }).click();
  const segment = admin.getByRole('tab', { name: 'Administración' });
  // `scrollWidth` exceeds `clientWidth` as soon as the text sticks out of the segment.
  assert.ok(await segment.evaluate(({ scrollWidth, clientWidth }) => scrollWidth <= clientWidth));
  await admin.context().close();
});

test('no line begins with the dot between two facts', async () => {
  const page = await openKit('Information');
  const lines = await page
    .getByText('Torre A · Piso 12 · 12B')
    .first()
    .evaluate((element) => {
      // Without any width the text breaks wherever it may, while `overflowWrap` keeps whole words
      // together. The height divided by that of a line then gives the number of lines: a dot free
      // to stand alone would make 7 of them instead of 5.
      Object.assign(element.style, { width: 0, overflowWrap: 'normal' });
      return Math.round(element.clientHeight / parseFloat(getComputedStyle(element).lineHeight));
    });
  assert.equal(lines, 5); // Torre / A · / Piso / 12 · / 12B
  await page.context().close();
});

test('what is wrong with a choice that is taller than the screen comes into sight', async () => {
  const page = await app.open({ as: 'owner', path: '/reportes/nuevo', letters: 1.6 });
  await page.getByRole('button', { name: 'Enviar reporte' }).click();
  const wrong = await page.getByText('Elige una categoría').elementHandle();
  // `elementFromPoint` gives null outside the window and otherwise the topmost element, so being
  // equal means that the message is both in sight and uncovered. Two pixels inwards keep the point
  // off its edge.
  await page.waitForFunction((element) => {
    const { x, y } = element!.getBoundingClientRect();
    return document.elementFromPoint(x + 2, y + 2) === element;
  }, wrong);
  await page.context().close();
});
