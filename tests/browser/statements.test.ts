/*
 * Uploads spreadsheets as an administrator and follows the figures to the people who may see them.
 * The tests share one app and its tables, so they note how many records exist at the start and
 * check the growth, not a total. Much of the flow runs under the fault 'lost', where the server
 * does the work but its response does not arrive; a page that simply sent again would then store a
 * statement or mail a debtor twice. The browser contexts are closed at the end of each test.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { spreadsheet } from '../../server/demo/spreadsheet';
import { statementTable } from '../../server/domains/accountStatement';
import { demoReceivables } from '../../server/domains/accountStatement/demo';
import { incomeStatementTable } from '../../server/domains/financialStatement';
import { demoIncome } from '../../server/domains/financialStatement/demo';
import { startApp } from './app';
import { answer, button, chooseFiles } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

const XLSX = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';
/**
 * Hands over a file that exists only in memory. Its type is always declared as a spreadsheet,
 * whatever the bytes are, so a wrong file can be recognised only by its content.
 */
const choose = (page: Page, way: string, name: string, buffer: Buffer) =>
  chooseFiles(button(page, way), { name, mimeType: XLSX, buffer });

test('a month’s receivables go up once, and the same debt stands wherever it shows', async () => {
  const { server } = app;
  const statements = server.store.table(statementTable);
  const former = statements.all().length;
  const admin = await app.open({ as: 'admin', path: '/estados-de-cuenta' });
  await button(admin, 'Subir estado de cuenta').click();

  const sheet = 'Seleccionar archivo Excel';
  // The signature of a PNG image under the name of a spreadsheet. 'latin1' keeps \x89 as a single
  // byte; as UTF-8 it would become two.
  await choose(admin, sheet, 'saldos.xlsx', Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'));
  await admin.getByText('«saldos.xlsx» no es un archivo de Excel (.xlsx), o tiene contraseña.').waitFor();
  await answer(admin, 'Entendido');

  // The upload is carried out but its response is lost once. The page must still come to the
  // summary, and the table may grow by one statement only.
  server.faults.set({ mode: 'lost', path: '/account-statements/upload', times: 1 });
  await choose(admin, sheet, 'saldos.xlsx', spreadsheet(demoReceivables(server.clock, 1)));
  // [^]* also runs across line breaks, which the dot does not, so one pattern covers the number of
  // units in debt and the accounts left without a unit further down.
  await admin
    .getByText(/• Unidades con deuda: 5[^]*2 cuenta\(s\) sin asociar a una unidad:\s+LOCAL-1, B-12F/)
    .waitFor();
  await answer(admin, 'Entendido');
  assert.equal(statements.all().length, former + 1);
  // The newest statement is the last in the table. Its figures are taken from the store and then
  // looked for on the pages of three people.
  const { periodLabel, grandTotal, accounts } = statements.all().at(-1)!;

  // The same loss for the call that notifies the debtors. Exactly one mail to the neighbour shows
  // that it was not sent again. The outbox is read only after the page says that they were told,
  // as reading it does not wait.
  server.faults.set({ mode: 'lost', path: `/account-statements/${statements.all().at(-1)!._id}`, times: 1 });
  await admin.getByRole('main').getByText(periodLabel, { exact: true }).waitFor();
  await button(admin, 'Avisar a deudores').first().click();
  await answer(admin, 'Enviar');
  await admin
    .getByText(/^Avisado a deudores el/)
    .first()
    .waitFor();
  const mails = server.outbox.mails.filter(({ to }) => to === 'neighbor@demo.pa');
  assert.equal(mails.length, 1);

  // The same debt: the neighbour's own, opened from the notice, and in the lists of board and administration.
  const { totalDue } = accounts.find(({ unitId }) => unitId === server.units['A-5A']._id)!;
  // Builds the text of an amount: 1234.5 becomes "USD 1,234.50", with or without "Deudor · " in
  // front. \s also matches a no-break space. The anchors keep an amount from matching as a part of
  // a longer text.
  const money = (amount: number) =>
    new RegExp(`^(Deudor\\s· )?USD\\s${amount.toLocaleString('en-US', { minimumFractionDigits: 2 })}$`);
  const neighbor = await app.open({ as: 'neighbor', path: '/alertas' });
  await neighbor.getByText(`Estado de cuenta de ${periodLabel}`).click();
  await neighbor.getByText(`Período: ${periodLabel}`).waitFor();
  await neighbor.getByText(money(totalDue)).first().waitFor();
  const board = await app.open({ as: 'board', path: '/' });
  await board.getByText(money(grandTotal)).waitFor();
  const units = await app.open({ as: 'admin', path: '/configuracion' });
  await button(units, /^Propietarios y residentes/).click();
  await units.getByText(money(totalDue)).first().waitFor();
  await Promise.all([admin, neighbor, board, units].map((page) => page.context().close()));
});

test('a list whose upload got no response is sent a second time only if the administration wants it', async () => {
  const { server } = app;
  const statements = server.store.table(statementTable);
  const former = statements.all().length;
  // A real file is needed here because the same path is chosen again after its content has
  // changed, as happens when somebody saves a corrected list under the same name.
  const folder = mkdtempSync(path.join(tmpdir(), 'saldos-'));
  const file = path.join(folder, 'saldos.xlsx');
  const save = (monthsAgo: number) => writeFileSync(file, spreadsheet(demoReceivables(server.clock, monthsAgo)));
  const admin = await app.open({ as: 'admin', path: '/estados-de-cuenta' });
  const send = () => chooseFiles(button(admin, 'Seleccionar archivo Excel'), file);
  save(1);
  await button(admin, 'Subir estado de cuenta').click();
  // Without `times` the fault lasts until it is ended below, so the page cannot find out by itself
  // what became of the upload and has to say that it failed.
  server.faults.set({ mode: 'lost', path: '/account-statements' });
  await send();
  await admin.getByText('No pudimos procesar el archivo').waitFor();
  await answer(admin, 'Entendido');
  server.faults.set({ mode: 'none' });

  // The first attempt did reach the server, and now that it answers again the page can say so
  // before it sends anything. Declining leaves the count at one more than before.
  await send();
  await admin.getByText(/^Tu primer intento sí llegó: saldos.xlsx/).waitFor();
  await answer(admin, 'No enviar');
  assert.equal(statements.all().length, former + 1);
  // Now the file holds the list of another month. The administration is asked again, and this time
  // agrees, which adds the second statement.
  save(2);
  await send();
  await answer(admin, 'Enviar también');
  await admin.getByRole('alertdialog').getByText('Listo', { exact: true }).waitFor();
  await answer(admin, 'Entendido');
  assert.equal(statements.all().length, former + 2);
  rmSync(folder, { recursive: true });
  await admin.context().close();
});

test('a year’s report is reviewed and published once, and owners read it with its charts', async () => {
  const { server } = app;
  const statements = server.store.table(incomeStatementTable);
  const former = statements.all().length;
  const admin = await app.open({ as: 'admin', path: '/estados-financieros' });
  // The sheet covers January to June 2020 while its name says 2019. The year typed in the form
  // wins over the name, and the page has to point out the difference.
  await choose(admin, 'Subir estado de resultados', 'Resultados 2019.xlsx', spreadsheet(demoIncome(2020, 6)));
  await admin.getByLabel(/^Año del informe/).fill('2020');
  await admin.getByText('Escribiste 2020, pero el nombre del archivo dice 2019. Se usará 2020.').waitFor();
  server.faults.set({ mode: 'lost', path: '/financial-statements/upload', times: 1 });
  await button(admin, 'Procesar informe 2020').click();
  await admin.getByText('Mes de cierre detectado: junio').waitFor();
  assert.equal(statements.all().length, former + 1);

  const report = admin.frameLocator('iframe');
  await report.getByText(/enero a junio/).waitFor();
  // The closing month found in the file is June. Choosing May must redraw the report in the frame,
  // and May is also the month that gets published.
  await admin.getByRole('radio', { name: 'mayo' }).click();
  await report.getByText(/enero a mayo/).waitFor();
  // Markup typed into the notes has to reach the owner as plain characters, so the tags are
  // expected literally in the published report.
  await admin.getByLabel('Notas de la administración').fill('Gracias <b>a todos</b>');
  await button(admin, 'Publicar informe').dblclick();
  await answer(admin, 'Publicar informe');
  await admin.getByText('Informe de Mayo 2020 publicado').waitFor();
  await button(admin, /^Mayo 2020, Publicado/).waitFor();

  const owner = await app.open({ as: 'owner', path: '/alertas' });
  await owner.getByText(/hasta mayo 2020/).click();
  await owner.getByRole('tab', { name: 'May 2020', selected: true }).waitFor();
  const page = owner.frameLocator('iframe');
  await page.getByText('Gracias <b>a todos</b>').waitFor();
  await page.getByRole('button', { name: /^Marzo:/ }).click();
  await page
    .locator('#month')
    .getByText(/^Marzo: ingresos/)
    .waitFor(); // its script runs
  // The frame attached last is the one with the report. From inside it, reading the sessionStorage
  // of the page around it must throw. In the main frame window.parent is the page itself, so the
  // same call would succeed there.
  const frame = owner.frames().at(-1)!;
  await assert.rejects(frame.evaluate(() => window.parent.sessionStorage.length)); // and reaches nothing of ours

  // Holds back the next report so that the moment of loading can be observed: the old frame has to
  // go at once and not stay under the newly selected tab. Once the fault ends, the other report
  // appears, without the notes of the first.
  server.faults.set({ mode: 'held', path: '/financial-statements' });
  await owner.getByRole('tab').first().click();
  await owner.locator('iframe').waitFor({ state: 'detached' });
  server.faults.set({ mode: 'none' });
  await page.getByText(/montos en USD/).waitFor();
  assert.equal(await page.getByText('Gracias').count(), 0);
  await Promise.all([admin, owner].map((each) => each.context().close()));
});
