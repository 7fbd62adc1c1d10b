// Starts the local server: `npm start`, or `npx node --import tsx server/index.ts` without building the web app.
// PORT (3000) and HOST (this machine only) may be set; with HOST=0.0.0.0 phones on the same network reach it.
import path from 'node:path';
import { startServer, type LocalServer } from './app';
import { addMonths } from './clock';
import { DEMO_PASSWORD, DEMO_PEOPLE } from './demo';
import { spreadsheet } from './demo/spreadsheet';
import { demoReceivables } from './domains/accountStatement/demo';
import { demoIncome } from './domains/financialStatement/demo';
import type { Cell } from './sheets';

const port = Number(process.env.PORT ?? 3000);

/** One link of each kind that brings people in, and an invitation that waits for the newcomer. */
async function demoLinks({ as, building }: LocalServer) {
  const owner = as('owner');
  const { url } = await as('admin').post(`/properties/${building._id}/registration-link`);
  const { inviteLink } = await owner.post('/residents', { firstName: 'Eva', lastName: 'Him', phone: '+507 6111-2233' });
  const { link } = await owner.post('/residents/invite-link', { maxUses: 5, isTenant: true });
  const newcomer = { firstName: 'Iván', lastName: 'Sánchez', phone: '+507 6333-4455', email: 'newcomer@demo.pa' };
  await owner.post('/residents', newcomer);
  return [
    [url, 'an owner registers'],
    [inviteLink, 'a resident completes the account prepared for her'],
    [link, 'up to 5 tenants register'],
  ];
}

/** What an administration uploads: last month's receivables, and the year's income statement up to then. */
function demoSheets({ uploads, clock, url }: LocalServer) {
  const [year, month] = addMonths(clock.day(), -1).split('-');
  const sheets: [name: string, rows: Cell[][]][] = [
    [`Cuentas por cobrar ${year}-${month}.xlsx`, demoReceivables(clock, 1)],
    [`Estado de resultados ${year}.xlsx`, demoIncome(Number(year), Number(month))],
  ];
  return sheets.map(([name, rows]) => `  ${name}:\n  ${url}${uploads.keep(spreadsheet(rows), name).url}`);
}

startServer({ port, host: process.env.HOST, webRoot: path.join(__dirname, '../dist') }).then(
  async (server) => {
    const { url, close } = server;
    const rows = Object.entries(DEMO_PEOPLE).map(([name, { about }]) => `  ${`${name}@demo.pa`.padEnd(20)}  ${about}`);
    const links = (await demoLinks(server)).map(([link, about]) => `  ${about}:\n  ${link}`);
    console.log(`\nTelqa Home: ${url}\n\n${rows.join('\n')}\n\n  Password for all of them: ${DEMO_PASSWORD}`);
    console.log('  Each browser tab can be another of them.\n');
    console.log(`${links.join('\n')}\n\n  To upload as the administration:\n${demoSheets(server).join('\n')}\n`);
    console.log(`  Mails the server would send: ${url}/api/dev/outbox\n`);
    for (const signal of ['SIGINT', 'SIGTERM'] as const)
      process.once(signal, () => close().then(() => process.exit(0)));
  },
  (error: NodeJS.ErrnoException) => {
    const busy = error.code === 'EADDRINUSE';
    console.error(busy ? `Port ${port} is taken. Choose another: PORT=${port + 1} npm start` : error.message);
    process.exit(1);
  },
);
