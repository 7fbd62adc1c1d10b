// How quick the app is, in Chromium slowed 4 times. Machines differ, so all times are compared within one run.
import { execFileSync } from 'node:child_process';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { Page } from 'playwright-core';
import type { DemoPerson } from '../server/demo';
import { broadcastTable } from '../server/domains/broadcasts';
import { entryTable } from '../server/domains/calendar';
import { chatTable } from '../server/domains/intercom';
import { protocolTable } from '../server/domains/protocols/records';
import { topicTable } from '../server/domains/topics';
import { newId } from '../server/store';
import { startApp } from '../tests/browser/app';
import { voteInFullHall } from '../tests/browser/fullHall';
import { expectVisits } from '../tests/browser/manyVisits';

type App = Awaited<ReturnType<typeof startApp>>;

const root = fileURLToPath(new URL('..', import.meta.url));
/**
 * The export further down writes the bare screen into this folder and the first server hands it
 * out from here, so both have to use the same path.
 */
const bareRoot = join(root, 'bench', 'bare', 'dist');
/**
 * An odd number gives the sorted times a true middle: 11 >> 1 is index 5, the sixth of eleven.
 * With ten rounds, index 5 would be the upper of the two middle times.
 */
const ROUNDS = 11;

/** The median of each, measured in turn, so that what else the machine does meanwhile hits all alike. */
async function medians(...measures: (() => Promise<number>)[]): Promise<number[]> {
  const times = measures.map((): number[] => []);
  // Runs twelve times, as round 0 is measured but not kept. Within a round the measures are
  // awaited one after the other, so they don't compete with each other for the processor.
  for (let round = 0; round <= ROUNDS; round++) {
    for (const [at, measure] of measures.entries()) {
      const time = await measure();
      if (round) times[at].push(time); // the first one warms up what all others share
    }
  }
  return times.map((each) => each.sort((a, b) => a - b)[ROUNDS >> 1]);
}

async function slowed(page: Page) {
  // The throttle goes through Chromium's DevTools protocol and holds for this page from here on.
  // Where a caller puts it decides what is slowed: openForm sets it before the app is loaded,
  // openHome and openList only after the network has gone quiet.
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
}

/** From the first byte until something can be typed. */
async function openForm(app: App) {
  // An address under /api comes first, so that there is a page to slow before the app itself is
  // loaded.
  const page = await app.open({ path: '/api/dev/outbox' });
  await slowed(page);
  await page.goto(app.server.url);
  await page.locator('input').first().waitFor();
  // A page's clock starts with its navigation, so this one reading covers loading, compiling and
  // rendering.
  const time = await page.evaluate(() => performance.now());
  await page.context().close();
  return time;
}

/** All that a browser has fetched before the sign-in form is shown. */
async function bytesBeforeForm(app: App) {
  const page = await app.open({ path: '/api/dev/outbox' });
  // Runs in the next document ahead of that document's own scripts, which is why it is added
  // between the two navigations. It looks for an input once a frame and adds up the files a single
  // time, so what is fetched after the form doesn't count.
  await page.addInitScript(() => {
    const count = () => {
      if (!document.querySelector('input')) return void requestAnimationFrame(count);
      const files = performance.getEntries().filter((each) => each instanceof PerformanceResourceTiming);
      Object.assign(globalThis, { fetched: files.reduce((sum, { transferSize }) => sum + transferSize, 0) });
    };
    count();
  });
  await page.goto(app.server.url);
  // Waits as long as the sum is unset. The page's own HTML is part of it, because a navigation
  // entry is a resource entry too, and transferSize counts what came over the network, headers
  // included.
  const fetched = await page.waitForFunction(() => (globalThis as { fetched?: number }).fetched);
  const bytes = await fetched.jsonValue();
  await page.context().close();
  return bytes!;
}

/** From what is done in the page until it shows the text. */
const timeUntil = (page: Page, begin: string, text: RegExp) =>
  page.evaluate<number>(`new Promise((resolve, reject) => {
    const start = performance.now();
    ${begin};
    const look = () => {
      if (${text}.test(document.body.innerText)) resolve(performance.now() - start);
      else if (performance.now() - start > 20_000) reject(new Error('The page never shows ${text}'));
      else requestAnimationFrame(look);
    };
    look();
  })`);

/** From the press on "sign in" until the home screen shows its latest announcement. */
async function openHome(app: App) {
  const page = await app.open();
  await page.getByTestId('login-email').fill('owner@demo.pa');
  await page.getByTestId('login-password').fill('demo1234');
  // Whatever the page still fetches behind the form has to be done first, or it would be charged
  // to the sign-in.
  await page.waitForLoadState('networkidle');
  await slowed(page);
  // The title of the first stored announcement is the sign that the home screen is there. If it
  // never appears, timeUntil rejects after 20 seconds and the run stops.
  const [{ title }] = app.server.store.table(broadcastTable).all();
  // Clicked by script, in the same evaluation that starts the clock, so no round trip between this
  // process and the browser is timed.
  const signIn = `document.querySelector('[data-testid=login-submit]').click()`;
  const time = await timeUntil(page, signIn, new RegExp(title));
  await page.context().close();
  return time;
}

/** From opening a list until its first rows are shown. */
async function openList(app: App, route: string, row: RegExp, as: DemoPerson = 'admin', params = {}) {
  const page = await app.open({ as });
  // A tab tells that the signed-in part of the app is up. Only then can navigateTo lead to a
  // screen.
  await page.getByRole('tab').first().waitFor();
  await page.waitForLoadState('networkidle');
  await slowed(page);
  // The parameters are written into the page's script as JSON. The row's text must not be on the
  // page beforehand, since the first look comes right after navigating and would end the time at
  // once.
  const time = await timeUntil(page, `navigateTo('${route}', ${JSON.stringify(params)})`, row);
  await page.context().close();
  return time;
}

const openVisits = (app: App) => openList(app, 'AdminVisitsLog', /Paquetería|Esperada|Ingresó/);
const openCalendar = (app: App) => openList(app, 'Calendar', /Jornada \d/);

/**
 * Needs a chat of at least 200 messages in the server's starting data, for the short server too:
 * the chats are cut to their lengths further down.
 */
const longThread = ({ store }: App['server']) => store.table(chatTable).find(({ messages }) => messages.length >= 200)!;
/**
 * The text is written into the newest message before the chats are measured, so the time ends when
 * the latest end of the thread is shown.
 */
const openThread = (app: App, chatId: string) => openList(app, 'Chat', /El más nuevo/, 'resident', { chatId });

/**
 * Waits for the oldest message, the only one to which fillTopic gives this text.
 */
const openTopic = (app: App, topicId: string) => openList(app, 'TopicDetail', /El primero/, 'resident', { topicId });

/** Fills a topic with so many messages, read by everybody. */
function fillTopic({ store, people, clock }: App['server'], count: number) {
  const topic = store.table(topicTable).find(({ audience }) => audience === 'PUBLIC')!;
  // One list serves as the readers of each message and, cut short, as those who react to it.
  const everybody = Object.values(people).map(({ _id: userId }) => ({ userId, at: clock.iso() }));
  // The five first people take turns as senders, and the messages get 0, 1, 2 or 3 reactions in
  // turn. They lie a minute apart: of 20, the first is set 20 minutes back and the last one minute
  // back.
  topic.messages = Array.from({ length: count }, (_, at) => ({
    _id: newId(),
    senderId: everybody[at % 5].userId,
    content: at ? 'Yo prefiero la segunda propuesta: incluye la garantía.' : 'El primero',
    media: [],
    sentAt: clock.iso((at - count) * 60_000),
    reactions: everybody.slice(0, at % 4).map((reader) => ({ ...reader, value: 'UP' })),
    readBy: everybody,
  }));
  return topic._id;
}

/** Replaces the calendar's entries by so many, spread over the coming year. */
function fillCalendar({ store, building, clock }: App['server'], count: number) {
  const entries = store.table(entryTable);
  // The demo entries go first, so that the count is exact and the titles openCalendar waits for
  // are all from here.
  entries.all().forEach(entries.remove);
  // The days follow from the count: 20 entries lie about 18 days apart, up to day 346, while 2,000
  // put five or six on a day, up to day 364.
  for (let at = 0; at < count; at++) {
    entries.add({
      propertyId: building._id,
      type: at % 2 ? 'EVENTO' : 'MANTENIMIENTO',
      title: `Jornada ${at}`,
      date: clock.day(Math.floor((at * 365) / count)),
      time: '00:00',
    });
  }
}

/** What stays in memory each time a heavy screen is opened and closed: bytes, elements and listeners. */
async function heldByOpening(app: App, screens: [route: string, row: RegExp, params?: object][]) {
  const page = await app.open({ as: 'resident' });
  await page.getByRole('tab').first().waitFor();
  await page.waitForLoadState('networkidle');
  const session = await page.context().newCDPSession(page);
  // Goes through all screens so many times, each time back to the home screen, and returns the
  // three figures in the order that the result keeps. timeUntil only serves to wait here; its
  // times are dropped.
  const openAndLeave = async (times: number) => {
    for (let time = 0; time < times; time++) {
      for (const [route, row, params = {}] of screens) {
        await timeUntil(page, `navigateTo('${route}', ${JSON.stringify(params)})`, row);
        await timeUntil(page, 'history.back()', /ACCESO RÁPIDO/);
      }
    }
    // Gives late timers and closing animations a second to end. The garbage is then collected
    // before counting, so that the figures hold what is still referenced and not what merely
    // awaits collection.
    await page.waitForTimeout(1000);
    await session.send('HeapProfiler.collectGarbage');
    const { usedSize } = await session.send('Runtime.getHeapUsage');
    const { nodes, jsEventListeners } = await session.send('Memory.getDOMCounters');
    return [usedSize, nodes, jsEventListeners];
  };
  // These openings only set the base. Without them, compiled code and caches filled once would
  // look like memory that grows with each opening.
  const before = await openAndLeave(20); // the browser compiles what is often used
  const after = await openAndLeave(40);
  await page.context().close();
  // Per single opening: with two screens, 40 rounds are 80 openings, so 2,400,000 bytes more come
  // to 30,000 each. The figure can be negative if less is held than before.
  return after.map((held, at) => (held - before[at]) / 40 / screens.length);
}

/** From a key typed into the unit picker's search until the list has changed, in a building of so many units. */
async function searchUnits(app: App, count: number) {
  const { store, building } = app.server;
  // Starts at the number of units already there, so the repeated rounds find the building full and
  // add nothing.
  for (let at = store.units.of(building._id).length; at < count; at++) {
    store.units.add({
      propertyId: building._id,
      tower: `${at % 7}`,
      floor: `${at % 40}`,
      number: `${at % 40}${at % 9}`,
    });
  }
  const page = await app.open({ as: 'guard', path: '/visitas/manual' });
  await page.getByRole('button', { name: /^Unidad/ }).click();
  const search = page.getByPlaceholder(/torre, piso/);
  await search.waitFor();
  await slowed(page);
  const times: number[] = [];
  // The search reads 1, 12, 120, 12, 125, 12, 1 and 13 in turn, so the list both narrows and
  // widens again.
  for (const key of ['1', '2', '0', 'Backspace', '5', 'Backspace', 'Backspace', '3']) {
    // Not awaited yet: the listener and the observer must be in the page before the key is
    // pressed. The capturing listener on the document starts the clock ahead of the field's own
    // handlers, and changes seen before the input are ignored.
    const time = page.evaluate(
      () =>
        new Promise<number>((resolve) => {
          let start = 0;
          document.addEventListener('input', () => (start = performance.now()), { once: true, capture: true });
          const observer = new MutationObserver(() => {
            if (!start) return;
            observer.disconnect();
            resolve(performance.now() - start);
          });
          observer.observe(document.body, { childList: true, subtree: true, characterData: true });
        }),
    );
    await search.press(key);
    times.push(await time);
  }
  await page.context().close();
  // The slowest key stands for the round, so medians returns the median of the worst cases and one
  // slow key isn't averaged away.
  return Math.max(...times);
}

/** The slowest letter typed into a notice of so many sentences, whose sheet is rendered along: from the key to the next frame. */
async function typeNotice(app: App, sentences: number) {
  const page = await app.open({ as: 'admin', path: '/comunicados/generador' });
  const notes = 'El lunes no habrá agua de 8:00 a. m. a 2:00 p. m. porque arreglan la bomba. ';
  await page.getByLabel('Escribe el comunicado').fill(notes.repeat(sentences));
  // The main text can be edited only once the notice is generated, so the click below waits for
  // its field. None of this is slowed: slowestPress sets the throttle afterwards.
  await page.getByRole('button', { name: 'Generar con IA' }).click();
  const field = page.getByLabel('Texto principal');
  await field.click();
  const time = await slowestPress(page, () => type(page, 'Junten agua hoy. Gracias'));
  await page.context().close();
  return time;
}

/** As people do, with a pause after each word, in which the page catches up. */
async function type(page: Page, text: string) {
  for (const key of text) {
    await page.keyboard.press(key === ' ' ? 'Space' : key);
    await page.waitForTimeout(key === ' ' ? 400 : 90);
  }
}

/** The slowest press or letter of some work, from the key until the changed page is painted. */
async function slowestPress(page: Page, work: () => Promise<void>) {
  await slowed(page);
  // Must be in place before the work starts. The times are kept in the page's own global scope, so
  // the work may change screens but must not load another document. The starting 16 also gives
  // Math.max a value if nothing slower is seen.
  await page.evaluate(() => {
    const times = [16]; // nothing quicker is reported
    Object.assign(globalThis, { times });
    new PerformanceObserver((seen) => {
      for (const { name, duration } of seen.getEntries()) if (/^(input|click)$/.test(name)) times.push(duration);
    }).observe({ type: 'event', durationThreshold: 16 } as PerformanceObserverInit);
  });
  await work();
  return page.evaluate(() => Math.max(...(globalThis as unknown as { times: number[] }).times));
}

/** A protocol of so many steps, each tenth of them a decision. */
function writeProtocol({ store }: App['server'], count: number) {
  // The demo data must hold a protocol with at least one step: that step is the pattern from which
  // all new ones take the fields not set here.
  const [protocol] = store.table(protocolTable).all();
  const [step] = protocol.steps;
  // Past the end there is no next step: of 8 steps, the last is step-7 and its transition leads to
  // null.
  const idAt = (at: number) => (at < count ? `step-${at}` : null);
  // Steps 0, 10, 20 and so on are decisions with two ways on, to the next step and the one after
  // it; the others lead to the next only.
  protocol.steps = Array.from({ length: count }, (_, at) => ({
    ...step,
    stepId: idAt(at)!,
    title: `Revisa el piso ${at}`,
    type: at % 10 ? 'INSTRUCTION' : 'DECISION',
    transitions: (at % 10 ? [1] : [1, 2]).map((by) => ({ label: `Sigue ${by}`, nextStepId: idAt(at + by) })),
  }));
  // The old start belonged to a step that has just been replaced, so it has to name the first new
  // one.
  protocol.startStepId = 'step-0';
  return protocol._id;
}

const openProtocol = (app: App, protocolId: string) =>
  openList(app, 'EditProtocol', /Pasos del protocolo/, 'admin', { protocolId });

/** The slowest press of some work in a long protocol. */
async function editProtocol(app: App, protocolId: string, work: (page: Page) => Promise<void>) {
  const page = await app.open({ as: 'admin' });
  await page.getByRole('tab').first().waitFor();
  await page.evaluate(`navigateTo('EditProtocol', { protocolId: '${protocolId}' })`);
  // Filling also leaves the focus in this field, the third one labelled so, and typeStep relies on
  // that: its letters go wherever the focus is. It is done before the observer starts, so it isn't
  // measured.
  await page.getByLabel('Título').nth(2).fill('Revisa el ');
  await page.waitForLoadState('networkidle');
  const time = await slowestPress(page, () => work(page));
  await page.context().close();
  return time;
}

async function moveSteps(page: Page) {
  // The falling numbers follow one step on its way up, from the fifth place to the second.
  for (const number of [5, 4, 3]) {
    // The button gets the focus by script, so that Enter alone makes the press. It reaches
    // slowestPress as a click, one of the two events recorded there.
    await page.evaluate(`document.querySelector('[aria-label="Subir paso ${number}"]').focus()`);
    await page.waitForTimeout(600);
    await page.keyboard.press('Enter', { delay: 80 }); // as long as a finger stays
    await page.waitForTimeout(600);
  }
}

console.log('Building the bare screen …');
// Runs inside bench/bare, hence the path two folders up to the command. The call blocks until the
// export is done and throws if it fails, so old files are never measured in its place.
execFileSync(
  process.execPath,
  ['../../node_modules/expo/bin/cli', 'export', '--platform', 'web', '--output-dir', bareRoot],
  {
    cwd: join(root, 'bench', 'bare'),
    env: { ...process.env, CI: '1', EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1' },
    stdio: 'ignore',
  },
);

/**
 * Each server has its own data: the short and the long one differ in amounts only, and the one
 * called app keeps its demo data until the search fills its building.
 */
const bare = await startApp({ webRoot: bareRoot });
const app = await startApp({});
const short = await startApp({});
expectVisits(short.server, 20);
fillCalendar(short.server, 20);
const long = await startApp({});
expectVisits(long.server, 2000);
fillCalendar(long.server, 2000);

const [bareTime, formTime, homeTime] = await medians(
  () => openForm(bare),
  () => openForm(app),
  () => openHome(app),
);
/**
 * Both chats are marked first and then cut from the front, so the marked newest message stays: 200
 * messages are left in one and 10 in the other.
 */
const [longChat, shortChat] = [longThread(long.server), longThread(short.server)];
for (const { messages } of [longChat, shortChat]) messages.at(-1)!.content = 'El más nuevo';
longChat.messages.splice(0, longChat.messages.length - 200);
shortChat.messages.splice(0, shortChat.messages.length - 10);

const [shortTime, longTime] = await medians(
  () => openVisits(short),
  () => openVisits(long),
);
const [shortCalendar, longCalendar] = await medians(
  () => openCalendar(short),
  () => openCalendar(long),
);
const [shortThreadTime, longThreadTime] = await medians(
  () => openThread(short, shortChat._id),
  () => openThread(long, longChat._id),
);
const [shortTopic, longTopic] = [fillTopic(short.server, 20), fillTopic(long.server, 500)];
const [shortTopicTime, longTopicTime] = await medians(
  () => openTopic(short, shortTopic),
  () => openTopic(long, longTopic),
);
/**
 * Measured once, as it already averages over 80 openings. It needs the long topic and the full
 * calendar made above.
 */
const [heldBytes, heldNodes, heldListeners] = await heldByOpening(long, [
  ['TopicDetail', /El primero/, { topicId: longTopic }],
  ['Calendar', /Jornada \d/],
]);
const bytes = await bytesBeforeForm(app);
/**
 * From here on the app's building has 2,000 units. The sign-in and home times above were taken
 * before that, and moving them below would change what they measure.
 */
const [shortKeyTime, keyTime] = await medians(
  () => searchUnits(short, 40),
  () => searchUnits(app, 2000),
);
const [shortLetterTime, letterTime] = await medians(
  () => typeNotice(short, 1),
  () => typeNotice(app, 12),
);
const [shortProtocol, protocolId] = [writeProtocol(short.server, 8), writeProtocol(app.server, 200)];
const typeStep = (page: Page) => type(page, 'piso cien y baja');
const [shortStepLetterTime, stepLetterTime] = await medians(
  () => editProtocol(short, shortProtocol, typeStep),
  () => editProtocol(app, protocolId, typeStep),
);
const [shortMoveTime, moveTime] = await medians(
  () => editProtocol(short, shortProtocol, moveSteps),
  () => editProtocol(app, protocolId, moveSteps),
);
const [shortProtocolTime, longProtocolTime] = await medians(
  () => openProtocol(short, shortProtocol),
  () => openProtocol(app, protocolId),
);
const hall = await voteInFullHall(app, slowed);
// The servers are closed only now, after the last measure that uses them.
await Promise.all([bare, app, short, long].map((each) => each.close()));

const ms = (time: number) => `${Math.round(time)} ms`;
/**
 * A missed aim is only printed: it neither stops the script nor changes its exit code.
 */
const row = (what: string, figure: string, aim: string, met: boolean) =>
  console.log(`${met ? 'met   ' : 'MISSED'}  ${what}: ${figure} (aim: ${aim})`);
/**
 * Judged by the exact times, not by the rounded figure shown: 702 ms against 500 ms prints as 1.40
 * ×, yet misses an aim of 1.4 ×, which ends at 700 ms.
 */
const ratio = (what: string, time: number, base: number, most: number) =>
  row(what, `${(time / base).toFixed(2)} × (${ms(time)}, ${ms(base)})`, `${most} ×`, time <= most * base);
console.log();
row(
  'loaded before the sign-in form',
  `${Math.round(bytes / 1000)} kB`,
  '350 kB, however many screens',
  bytes <= 350_000,
);
ratio('sign-in form, against a bare screen', formTime, bareTime, 1.4);
ratio('home after signing in, against a bare screen', homeTime, bareTime, 1.2);
ratio('2,000 visits, against 20', longTime, shortTime, 1.5);
ratio('a calendar of 2,000 entries, against 20', longCalendar, shortCalendar, 1.5);
ratio('a thread of 200 messages, against 10', longThreadTime, shortThreadTime, 2);
ratio('a topic of 500 messages, against 20', longTopicTime, shortTopicTime, 2);
// The limits are averages over 80 openings, so they leave room for a few stray ones: up to 39
// listeners more in all still pass, 40 don't.
row(
  'held of each opened screen once it is closed',
  `${Math.round(heldBytes / 1000)} kB, ${heldNodes.toFixed(1)} elements, ${heldListeners.toFixed(1)} listeners`,
  'under 30 kB, no elements or listeners',
  heldBytes < 30_000 && heldNodes < 1 && heldListeners < 0.5,
);
ratio('a keystroke in the search over 2,000 units, against 40', keyTime, shortKeyTime, 2);
ratio('a letter typed into a notice of 12 sentences, its sheet drawn along, against 1', letterTime, shortLetterTime, 2);
ratio('a protocol of 200 steps to edit, against 8', longProtocolTime, shortProtocolTime, 1.5);
ratio('a letter typed into a protocol of 200 steps, against 8', stepLetterTime, shortStepLetterTime, 2);
ratio('one of its steps moved, against 8', moveTime, shortMoveTime, 2);
ratio('a press while ten votes a second arrive, against a quiet hall', hall.busy, hall.quiet, 1.5);
row('results asked for meanwhile', `${hall.asked} times a second`, 'once', hall.asked <= 1);
row('older counts in place of newer ones', `${hall.fellBack}`, 'none', !hall.fellBack);
