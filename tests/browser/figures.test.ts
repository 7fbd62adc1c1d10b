/*
 * Compares the figures on the home screen with the lists behind them, person by person and again
 * after a change. `FIGURES` says where a figure stands, what counts in its list and what changes
 * it; a loop makes one test per person, which walks through the rows in order on one page.
 * `amountIn` adds up matches in the page, and `settled` repeats such a reading until it is as
 * expected. All tests share one server, so a change made for one row remains for the next ones,
 * and the midnight test at the end leaves the clock in the next day.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Locator, Page } from 'playwright-core';
import type { DemoPerson } from '../../server/demo';
import { startApp } from './app';
import { button, shown } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

interface Row {
  /** The figure on the home screen, with its number as a group. */
  figure: RegExp;
  /** What marks an entry that counts in the list behind the figure; an entry with a number counts so often. */
  each: RegExp;
  /** Changes the figure while the list is open. */
  change: (page: Page) => Promise<unknown>;
}
const tab = (name: string) => new RegExp(`^${name}, (\\d+) pendientes?$`);
const tile = (name: string) => new RegExp(`^${name}: (\\d+) pendientes$`);

const as = (person: DemoPerson) => app.server.as(person);
/** The id of the first record in a list with these fields. */
const one = async (person: DemoPerson, path: string, fields: object = {}) => {
  // The lists come under different names, so the first value in the answer is taken whatever its
  // key.
  const [records] = Object.values<Record<string, unknown>[]>(await as(person).get(path));
  const found = records.find((each) => Object.entries(fields).every(([name, value]) => each[name] === value));
  return found?._id as string;
};
/**
 * Gives a function, so that the recipient is looked up only when the change is due and not while
 * the table is being built.
 */
const write = (from: DemoPerson, contact: object) => async () =>
  as(from).post('/intercom/chats', {
    recipientId: await one(from, '/intercom/contacts', contact),
    initialMessage: 'Buenos días',
  });
/**
 * Serves two rows: the visit has to show up in the resident's figure and in the administration's
 * log alike.
 */
const askAtGate = () =>
  as('guard').post('/visits/register-visit', {
    visitType: 'DELIVERY',
    visitors: [{ name: 'Omar Pizza' }],
    unitId: app.server.units['A-5B']._id,
  });

/**
 * Built when the module loads, while `app` has no value yet; whatever needs the server must stay
 * inside a `change` function.
 */
const FIGURES: Partial<Record<DemoPerson, Row[]>> = {
  resident: [
    {
      figure: /^(\d+) reservas? activas?$/,
      each: /^(?:Activa|En curso)$/,
      change: async () =>
        as('resident').post(`/events/${await one('resident', '/events', { isRegistered: false })}/register`, {
          peopleCount: 1,
        }),
    },
    { figure: /^(\d+) visitas? pendientes?$/, each: /^(?:Por validar|Aprobada)$/, change: askAtGate },
    {
      figure: /^Temas del edificio, .*, (\d+) pendientes?$/,
      each: /^(\d+) nuevos?$/,
      change: async () =>
        as('admin').post(`/topics/${await one('admin', '/topics?audience=PUBLIC')}/messages`, { content: 'Hay otra.' }),
    },
    { figure: tab('Mensajes'), each: /, (\d+) sin leer$/, change: write('admin', { firstName: 'Camila' }) },
    {
      figure: tab('Comunicados'),
      each: /^Sin leer$/,
      // Reading is what changes this figure, so it happens in the page itself; going back returns
      // to the list, from which the loop then leaves.
      change: async (page) => {
        await shown(page, 'Mañana sin agua de 9:00 a 12:00').click();
        await shown(page, 'Guarda agua desde hoy').waitFor();
        await page.goBack();
      },
    },
    // Leaving the inbox marks all notices as read, which changes the figure, but answers no visit.
    { figure: tab('Avisos'), each: /^(?:Nuevo\.|Aprobar:) /, change: async () => undefined },
  ],
  guard: [
    {
      figure: /^Mensajes sin leer: (\d+)$/,
      each: /, (\d+) sin leer$/,
      change: write('neighbor', { role: 'SECURITY' }),
    },
    { figure: tab('Más'), each: /, (\d+) pendientes?$/, change: write('neighbor', { role: 'SECURITY' }) },
    {
      figure: /^Comunicados sin leer: (\d+)$/,
      each: /^Sin leer$/,
      change: () => as('admin').post('/broadcasts', { title: 'Simulacro', content: 'Hoy', targetAudience: 'ALL' }),
    },
  ],
  admin: [
    {
      figure: tile('Reservas por aprobar'),
      each: /^Rechazar$/,
      change: async () =>
        as('admin').patch(`/reservations/${await one('admin', '/reservations/all?status=PENDING')}/approve`),
    },
    {
      figure: tile('Pagos recibidos'),
      each: /^Enviado$/,
      change: async () =>
        as('admin').patch(`/comprobantes/${await one('admin', '/comprobantes', { status: 'ENVIADO' })}/status`, {
          status: 'REFLEJADO',
        }),
    },
    {
      figure: tile('Consultas al asistente'),
      each: /^Torre .\s· /,
      change: async () =>
        as('admin').post(`/ai/questions/${await one('admin', '/ai/questions?status=PENDING')}/answer`, {
          answer: 'Sí.',
        }),
    },
    {
      figure: tile('Asambleas'),
      each: /^En curso$/,
      change: async () =>
        as('admin').post(`/assemblies/${await one('admin', '/assemblies', { status: 'IN_PROGRESS' })}/end`),
    },
    { figure: tile('Bitácora de visitas'), each: /^Por validar$/, change: askAtGate },
    {
      figure: tab('Usuarios'),
      each: /^Aprobar la solicitud/,
      change: async () =>
        as('admin').patch(`/auth/memberships/${await one('admin', '/auth/pending-memberships')}`, {
          status: 'APPROVED',
        }),
    },
  ],
  board: [
    {
      figure: /^Expedientes, (\d+),/,
      each: /^En votación$/,
      change: async () =>
        as('admin').patch(`/expediente/${await one('board', '/expediente', { status: 'EN_VOTACION' })}/resolve`, {
          resolution: 'ACCEPTED',
        }),
    },
    {
      figure: /^Certificaciones, (\d+),/,
      each: /^(?:Vencido|Por vencer)$/,
      change: async () =>
        as('admin').patch(`/certifications/${await one('board', '/certifications', { status: 'VENCIDO' })}`, {
          lastCertifiedAt: app.server.clock.day(),
        }),
    },
  ],
};

/** Adds up what matches in a part of the page, in its texts and labels; the names of filters don't count. */
const amountIn = async (part: Locator, pattern: RegExp) => {
  // Runs in the browser and brings back plain strings. Texts are kept with the element around them
  // only so that tabs within the main part can be left out; those of the app's own navigation,
  // outside it, still count.
  const said = await part.evaluate((root) => {
    const texts = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
    const found: [Element | null, string | null][] = [];
    while (texts.nextNode()) found.push([texts.currentNode.parentElement, texts.currentNode.nodeValue]);
    root.querySelectorAll('[aria-label]').forEach((each) => found.push([each, each.getAttribute('aria-label')]));
    return found.filter(([element]) => !element?.closest('[role=main] [role=tablist]')).map(([, text]) => text ?? '');
  });
  return said.reduce((sum, text) => {
    const match = pattern.exec(text);
    // `, 3 sin leer` adds 3, while `Activa` has no group and adds 1. An entry must not match in
    // both its text and its label, or it counts twice.
    return match ? sum + Number(match[1] ?? 1) : sum;
  }, 0);
};

/** Reads a number until it is as expected, for half a minute at most, and gives the last one. */
async function settled(read: () => Promise<number>, isExpected: (amount: number) => boolean) {
  const end = Date.now() + 30_000;
  let amount = await read();
  while (!isExpected(amount) && Date.now() < end) {
    await new Promise((resolve) => setTimeout(resolve, 50));
    amount = await read();
  }
  // Returned even if time ran out, so that the caller's assertion can name the number that was
  // wrong.
  return amount;
}

for (const [person, rows] of Object.entries(FIGURES) as [DemoPerson, Row[]][]) {
  test(`what the home screen tells ${person} is what the lists behind it hold, also after a change`, async () => {
    const page = await app.open({ as: person, viewport: { width: 390, height: 3000 } });
    for (const { figure, each, change } of rows) {
      const read = () => amountIn(page.locator('body'), figure);
      const inList = () => amountIn(page.getByRole('main').last(), each);
      // While the page loads, the figure isn't there and adds up to 0, so a row needs data that
      // gives at least 1.
      const before = await settled(read, (amount) => amount > 0);
      // `count` doesn't wait, so it comes after the figure has appeared. A tab is left through the
      // home tab, other lists by going back.
      const isTab = (await page.getByRole('tab', { name: figure }).count()) > 0;
      const open = () => (isTab ? page.getByRole('tab', { name: figure }) : button(page, figure)).click();
      const leave = () => (isTab ? page.getByRole('tab', { name: /^Inicio/ }).click() : page.goBack());

      await open();
      assert.equal(await settled(inList, (amount) => amount === before), before, `${figure}`);
      await change(page);
      await leave();
      const now = await settled(read, (amount) => amount !== before);
      assert.notEqual(now, before, `${figure} stays`);
      // With 0 left there may be no matching figure to press, and the page is already back on the
      // home screen.
      if (!now) continue;
      await open();
      assert.equal(await settled(inList, (amount) => amount === now), now, `${figure} after the change`);
      await leave();
    }
    await page.context().close();
  });
}

test('whoever has the app open at midnight sees the figures of the new day', async () => {
  const { clock } = app.server;
  clock.set(`${clock.day()}T23:59:30-05:00`);
  const page = await app.open({ as: 'admin' });
  // The page gets the server's time, and the reload makes the app start its timers on the
  // installed clock.
  await page.clock.install({ time: clock.now() });
  await page.reload();
  const visitsToday = () => amountIn(page.locator('body'), /^Visitas hoy: (\d+)$/);
  const before = await settled(visitsToday, (amount) => amount > 0);
  // Goes from 23:59:30 to 00:00:01. The server moves first, so a request that the page sends at
  // its own midnight already meets the new day.
  clock.move(31_000);
  await page.clock.fastForward(31_000); // any longer, and the connection would count as lost
  assert.notEqual(await settled(visitsToday, (amount) => amount !== before), before);
});
