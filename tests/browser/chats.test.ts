/*
 * Tests the messages between residents, guards and the administration, with one server and store
 * for all tests. Some open two pages and let each react to the other; others send as the guard
 * directly through the server, or only emit an event so that a page loads its thread again. Lost,
 * held and late answers are produced by the server's faults or by routes in the browser. Results
 * are checked on the page, by where things are drawn and what the field holds, and in the store,
 * by how often a text was written.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { document as pdf, picture } from '../../server/demo';
import { chatTable } from '../../server/domains/intercom';
import { startApp } from './app';
import { button, chooseFiles, say, scrolledBy, shown } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

const field = (page: Page) => page.getByRole('textbox', { name: 'Escribe un mensaje...' });
/**
 * Relies on the demo data having a chat with at least 200 messages; several tests open this same
 * one.
 */
const longThread = () => app.server.store.table(chatTable).find(({ messages }) => messages.length >= 200)!;
/**
 * Counts exact matches across all chats, so each test needs texts that no other one writes: 'Uno'
 * and 'Uno true' don't count for each other.
 */
const timesWritten = (text: string) =>
  app.server.store
    .table(chatTable)
    .all()
    .flatMap(({ messages }) => messages)
    .filter(({ content }) => content === text).length;

test('a resident writes to the administration with a picture and a PDF, and is answered', async () => {
  // An init script works from the next navigation on. So the page first opens at an address
  // outside the chats, gets the script, and only then goes to the messages.
  const admin = await app.open({ as: 'admin', path: '/api/dev/outbox' });
  await admin.addInitScript('setInterval = () => 0'); // without polling: only live events bring news
  await admin.goto(`${app.server.url}/mensajes`);
  await button(admin, /^Andrés Peñalba/).waitFor();
  const resident = await app.open({ as: 'resident', path: '/mensajes' });
  await button(resident, 'Administración, Escribir a la administración').click();
  await resident.getByRole('textbox', { name: /^Mensaje/ }).fill('El portón no cierra');
  // Pressed twice; the count at the end of the live exchange proves that one message was written.
  await button(resident, 'Enviar mensaje').dblclick();
  await field(resident).waitFor();

  await chooseFiles(
    button(resident, 'Adjuntar archivo'),
    { name: 'portón.png', mimeType: 'image/png', buffer: picture(40, 30, () => [90, 120, 160]) },
    { name: 'presupuesto.pdf', mimeType: 'application/pdf', buffer: pdf('Presupuesto') },
  );
  await button(resident, 'Quitar presupuesto.pdf').waitFor();
  await say(resident, 'Aquí se ve');
  // Two unread: the opening message, and one message that carries the text together with both
  // files.
  const row = button(admin, /^Camila Ríos, Residente, Torre A · Piso 5 · 5B, Aquí se ve, .*, 2 sin leer$/);
  await row.click();
  await admin.getByText('Residente · Torre A · Piso 5 · 5B').waitFor();
  await button(admin, 'Ver imagen portón.png').click();
  // Either name will do for the button that closes the picture; `first` is needed because both
  // patterns can match.
  await button(admin, 'Cerrar imagen')
    .or(button(admin, /^Cerrar/))
    .first()
    .click();
  await admin.getByRole('link', { name: 'Abrir presupuesto.pdf' }).waitFor();
  await say(admin, 'Ya va alguien');

  await shown(resident, 'Ya va alguien').waitFor();
  // Counted from 0, so this waits for a second message with both ticks.
  await shown(resident, /✓✓$/).nth(1).waitFor(); // both of hers were read
  assert.equal(await resident.getByText('Nuevo mensaje', { exact: true }).count(), 0); // it is open: no banner
  await say(resident, 'Gracias'); // brings the administrator's thread up to date
  await shown(admin, 'Gracias').waitFor();
  await shown(admin, /✓✓$/).waitFor();
  assert.equal(timesWritten('El portón no cierra'), 1);

  // The badge follows what was read.
  await resident.goBack();
  await resident.getByRole('tab', { name: 'Mensajes, 1 pendiente' }).waitFor();
  // This thread holds the one message still pending. Opening it is enough to take the number off
  // the tab.
  await button(resident, /^Efraín Batista/).click();
  await field(resident).waitFor();
  await resident.goBack();
  await resident.getByRole('tab', { name: 'Mensajes', exact: true }).waitFor();
  await Promise.all([admin.context().close(), resident.context().close()]);
});

test('an older answer that comes late doesn’t take back what was sent', async () => {
  const { server } = app;
  const chatId = longThread()._id;
  const page = await app.open({ as: 'resident', path: `/mensajes/${chatId}` });
  await field(page).waitFor();
  const thread = `**/intercom/chats/${chatId}?*`;
  // Lets the test decide when one answer arrives: `late` resolves, once the server has answered,
  // to a function that delivers this answer to the page.
  let hold: ((arrive: () => Promise<void>) => void) | undefined;
  const late = new Promise<() => Promise<void>>((resolve) => (hold = resolve));
  await page.route(thread, async (route) => {
    // Taken and cleared before anything is awaited, so that exactly one request is held and those
    // after it pass.
    const holdThis = hold;
    hold = undefined;
    if (!holdThis) return route.continue();
    // The answer is fetched now, before the new message exists, and so is out of date when it is
    // delivered.
    const response = await route.fetch();
    holdThis(() => route.fulfill({ response }));
  });
  // Writes no message: the event only makes the page load the thread again.
  const lookAgain = () => server.emit({ user: server.people.resident._id }, 'newMessage', { chatId });
  lookAgain();
  const arrive = await late;
  await say(page, 'Ya lo recibí');
  await shown(page, 'Ya lo recibí').waitFor();
  // Watches each change of the page, since a message that vanished for a moment and came back
  // would escape a look at the end.
  await page.evaluate(() => {
    const look = () => {
      if (!document.body.textContent.includes('Ya lo recibí')) Object.assign(globalThis, { wasGone: true });
    };
    new MutationObserver(look).observe(document.body, { childList: true, characterData: true, subtree: true });
  });
  await arrive();
  // By the time of the next response, the page has rendered this one.
  const next = page.waitForResponse(thread);
  // The wait for the response was set up first; started after the event, it could miss a quick
  // one.
  lookAgain();
  await (await next).finished();
  assert.equal(await page.evaluate('globalThis.wasGone'), undefined);
  await page.context().close();
});

/** Whether the thread is scrolled to its end. */
const isAtEnd = () => {
  // Finds the thread by its shape, not by a name: taller than 300 pixels, with content more than
  // twice as high. Of several matches, the last in the document counts.
  const isThread = ({ scrollHeight, clientHeight }: Element) => clientHeight > 300 && scrollHeight > 2 * clientHeight;
  const { scrollHeight, scrollTop, clientHeight } = [...document.querySelectorAll('*')].filter(isThread).at(-1)!;
  // Scroll positions can be fractions of a pixel, so less than one counts as the end.
  return scrollHeight - scrollTop - clientHeight < 1;
};
/** Whether the page has the messages in the order in which they are seen: so they are read aloud. */
const areInOrder = (page: Page) =>
  shown(page, /^\d+:\d+\s/).evaluateAll((times) => {
    // The times come in document order, so each must lie lower than the one before. Asking for
    // more than five keeps an almost empty list from passing.
    const tops = times.map((time) => time.getBoundingClientRect().top);
    return tops.length > 5 && tops.every((top, at) => !at || top > tops[at - 1]);
  });
const placeOf = async (page: Page, text: string) => (await page.getByText(text).last().boundingBox())!.y;

test('a long thread opens at the newest and stays there; who reads further up isn’t disturbed', async () => {
  const { _id, messages } = longThread();
  const path = `/intercom/chats/${_id}/messages`;
  const page = await app.open({ as: 'resident' });
  // Holds back all pictures until `showPictures` is called. The page opens elsewhere first, so
  // that the route is in place before the thread loads.
  let showPictures = () => {};
  const arePicturesShown = new Promise<void>((resolve) => (showPictures = resolve));
  await page.route('**/api/uploads/**', (route) => arePicturesShown.then(() => route.continue()));
  await page.goto(`${app.server.url}/mensajes/${_id}`);
  await page.getByText(messages.at(-1)!.content).last().waitFor();
  assert.ok(await page.evaluate(isAtEnd));
  assert.ok(await areInOrder(page));
  showPictures();
  // At least one picture has really loaded, so the thread had the chance to grow; it must still be
  // at its end.
  await page.waitForFunction(() => [...document.images].some(({ complete, naturalWidth }) => complete && naturalWidth));
  assert.ok(await page.evaluate(isAtEnd));

  // More messages arrive while the list is still scrolling to the first.
  for (const text of ['Espere. ', 'Ya está subiendo. ', 'Lleva una gorra azul. ', 'Trae dos bolsas. ']) {
    // Twelve repetitions make each message tall, and the short pause lets the next one arrive
    // during the scrolling.
    await app.server.as('guard').post(path, { content: text.repeat(12) });
    await page.waitForTimeout(80);
  }
  await page.getByText(/^Trae dos bolsas/).waitFor();
  await page.waitForFunction(isAtEnd);
  assert.equal(await button(page, 'Ir a los mensajes nuevos').count(), 0);

  await page.mouse.move(200, 400);
  await scrolledBy(page, () => page.mouse.wheel(0, -900));
  // Selected, then scrolled further: if the list replaced this element while it moves, the
  // selection would be lost.
  await page.getByText('Nosotros ponemos las mantas.').last().selectText();
  await scrolledBy(page, () => page.mouse.wheel(0, -300));
  assert.ok(await areInOrder(page));
  assert.equal(await page.evaluate('getSelection().toString()'), 'Nosotros ponemos las mantas.');
  const before = await placeOf(page, 'Nosotros ponemos las mantas.');
  await app.server.as('guard').post(path, { content: '¿Lo recibió?' });
  await button(page, 'Ir a los mensajes nuevos').waitFor();
  // Exactly the same height as before: the new message is announced by the button and moves
  // nothing.
  assert.equal(await placeOf(page, 'Nosotros ponemos las mantas.'), before);

  // Reads the text at three heights of the screen, to compare what is in sight before leaving the
  // thread and after coming back.
  const inSight = () => page.evaluate('[200, 400, 600].map((y) => document.elementFromPoint(195, y).textContent)');
  const read = await inSight();
  await page.evaluate("navigateTo('CreateVisit')");
  await page.getByText('Visitantes').first().waitFor();
  await page.goBack();
  await field(page).waitFor();
  assert.deepEqual(await inSight(), read);
  await button(page, 'Ir a los mensajes nuevos').click();
  await page.waitForFunction(isAtEnd);
  assert.equal(await button(page, 'Ir a los mensajes nuevos').count(), 0);
  await page.context().close();
});

test('what was written stays until it was sent, and arrives once', async () => {
  const { server } = app;
  const page = await app.open({ as: 'resident', path: '/mensajes' });
  await button(page, /^Efraín Batista/).click();
  await field(page).waitFor();

  // Offline, the message can't leave the browser: the page must say so and keep the text, and the
  // second press sends it once.
  await page.context().setOffline(true);
  await say(page, 'Sin línea');
  const failure = page.getByText('No se pudo enviar el mensaje. Intenta de nuevo.');
  await failure.waitFor();
  assert.equal(await field(page).inputValue(), 'Sin línea');
  await page.context().setOffline(false);
  await button(page, 'Enviar mensaje').click();
  await shown(page, 'Sin línea').last().waitFor();
  await page.waitForFunction(() => !document.querySelector('textarea')!.value);
  assert.equal(timesWritten('Sin línea'), 1);
  await failure.waitFor({ state: 'hidden' });

  // The response gets lost, and so does that of the check whether the message arrived.
  server.faults.set({ mode: 'lost', path: '/intercom' });
  await say(page, 'Respuesta perdida');
  await failure.waitFor();
  server.faults.set({ mode: 'none' });
  // Here the first attempt did reach the store. Sending the unchanged text again must recognise
  // it, so the count stays at one.
  await button(page, 'Enviar mensaje').click();
  await page.waitForFunction(() => !document.querySelector('textarea')!.value);
  assert.equal(timesWritten('Respuesta perdida'), 1);

  // Typed anew, the same words are another message.
  server.faults.set({ mode: 'lost', path: '/intercom' });
  await say(page, 'Vale');
  await failure.waitFor();
  server.faults.set({ mode: 'none' });
  // Emptying the field ends the earlier attempt. The same word then counts as new: one from the
  // attempt whose answer was lost and one from now make two.
  await field(page).fill('');
  await say(page, 'Vale');
  await page.waitForFunction(() => !document.querySelector('textarea')!.value);
  assert.equal(timesWritten('Vale'), 2);

  // While one is on its way, the next is begun; whoever leaves finds it again.
  server.faults.set({ mode: 'held', path: '/intercom/chats' });
  await say(page, 'Uno');
  // Typed while 'Uno' is still held. Once that is sent, the field keeps 'y dos', without the sent
  // word and the space after it.
  await field(page).pressSequentially(' y dos');
  server.faults.set({ mode: 'none' });
  await button(page, 'Enviar mensaje').waitFor();
  assert.equal(await field(page).inputValue(), 'y dos');
  await page.goBack();
  // Going back puts the focus on the row of the chat that was open.
  await page.waitForFunction(() => document.activeElement!.ariaLabel?.startsWith('Efraín Batista'));
  assert.equal(await page.locator(':focus-visible').count(), 0); // only the keyboard's focus has a frame
  await button(page, /^Efraín Batista/).click();
  await page.waitForFunction(() => document.querySelector('textarea')?.value === 'y dos');
  assert.equal(timesWritten('Uno'), 1);
  await page.context().close();
});

test('whoever writes goes on writing: the field keeps the focus and grows with its text, and on computers Enter sends', async () => {
  const path = `/mensajes/${longThread()._id}`;
  // One round with touch and one without. The flag becomes part of the text, so that each round
  // counts its own message.
  for (const hasTouch of [true, false]) {
    const page = await app.open({ as: 'resident', path, hasTouch });
    const height = async () => (await field(page).boundingBox())!.height;
    await field(page).click();
    // The height of the empty field: it must grow with the second line and return to exactly this
    // after sending.
    const low = await height();
    await page.keyboard.type(`Uno ${hasTouch}`);
    // Starts a new line on both kinds of device, also where Enter alone would send.
    await page.keyboard.press('Shift+Enter');
    await page.keyboard.type('dos');
    assert.ok((await height()) > low);
    await page.waitForFunction(isAtEnd);
    if (hasTouch) await button(page, 'Enviar mensaje').click();
    else await page.keyboard.press('Enter');
    await page.waitForFunction(() => !document.querySelector('textarea')!.value);
    assert.equal(await height(), low);
    assert.equal(timesWritten(`Uno ${hasTouch}\ndos`), 1);

    // Typed without clicking the field again, so it arrives only if sending left the focus there.
    await page.keyboard.type('Tres');
    if (hasTouch) await page.keyboard.press('Enter'); // phones have a button for it
    assert.equal(await field(page).inputValue(), hasTouch ? 'Tres\n' : 'Tres');
    await field(page).fill('');
    await page.context().close();
  }
});
