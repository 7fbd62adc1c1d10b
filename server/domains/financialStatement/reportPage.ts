/*
 * Builds a complete web page in Spanish that reports a building's income and expenses from January
 * to a closing month. `reportPage` adds up the headline figures, then hands the same report to the
 * chart, two tables and two optional sections, and joins their markup between one style block and
 * one script. The script relies on what the chart writes: the month buttons, their titles, the
 * `data-closing` mark and the `#month` paragraph. `closingMonth` counts from 1 while the arrays of
 * months start at 0, so the code subtracts 1 to read the closing month.
 */
import type { AccountStatement, AgingBreakdown } from '@/api/accountStatement';
import type { FinancialStatement } from '@/api/financialStatement';
import { capital, html, money, MONTHS, Raw, sum } from '../../domain';
import { sumOf, type Income, type Line } from './income';

/**
 * `closingMonth` must be at least 1, since the tables read index `closingMonth - 1` of both
 * `MONTHS` and each line's months.
 */
interface Report extends Pick<FinancialStatement, 'year' | 'closingMonth' | 'adminNotes' | 'summary'> {
  building: string;
  income: Income;
  /** What owners owed at that time. Only totals, since every owner reads this. */
  arrears?: Pick<AccountStatement, 'periodLabel' | 'grandTotal' | 'totalUnitsWithDebt'> & { aging: AgingBreakdown };
}

/**
 * The bars get their colours by position: the first `i` in `.bars` is green for income and the `i`
 * after it amber for expenses. The chart must write them in that order to agree with its legend,
 * which uses `.in` and `.out`.
 */
const STYLE = html`<style>
  :root {
    color-scheme: dark;
  }
  * {
    box-sizing: border-box;
  }
  body {
    margin: 0 auto;
    max-width: 46rem;
    padding: 1rem;
    background: #0b0f1a;
    color: #f1f3f8;
    font:
      1rem/1.5 system-ui,
      sans-serif;
  }
  h1 {
    margin: 0;
    font-size: 1.5rem;
  }
  h2 {
    margin: 2rem 0 0.75rem;
    font-size: 1.15rem;
  }
  p {
    margin: 0.25rem 0;
  }
  .soft {
    color: #9aa3b5;
  }
  .figures {
    display: flex;
    flex-wrap: wrap;
    gap: 0.75rem;
    margin-top: 1.25rem;
  }
  .figures div,
  .chart,
  .notes {
    padding: 0.9rem;
    border: 1px solid #ffffff1a;
    border-radius: 0.75rem;
    background: #1a2035;
  }
  .figures div {
    flex: 1 0 9.5rem;
  }
  .figures b {
    display: block;
    font-size: 1.2rem;
  }
  .in {
    color: #34d399;
  }
  .out {
    color: #fbbf24;
  }
  .minus {
    color: #f87171;
  }
  .months {
    display: flex;
    gap: 2px;
    height: 11rem;
  }
  .months button {
    flex: 1;
    display: flex;
    flex-direction: column;
    min-width: 0;
    padding: 0.35rem 0 0;
    border: 0;
    border-radius: 0.5rem;
    background: none;
    color: inherit;
    font: inherit;
    font-size: 0.75rem;
    cursor: pointer;
  }
  .months button[aria-pressed='true'] {
    background: #ffffff1a;
  }
  .bars {
    flex: 1;
    display: flex;
    align-items: flex-end;
    justify-content: center;
    gap: 1px;
  }
  .bars i {
    width: 38%;
    border-radius: 2px 2px 0 0;
    background: #34d399;
  }
  .bars i + i {
    background: #fbbf24;
  }
  .later .bars {
    opacity: 0.4;
  }
  table {
    width: 100%;
    border-collapse: collapse;
    font-size: 0.925rem;
  }
  th,
  td {
    padding: 0.5rem 0 0.5rem 0.5rem;
    border-bottom: 1px solid #ffffff1a;
    text-align: right;
    vertical-align: top;
    font-variant-numeric: tabular-nums;
  }
  th:first-child,
  td:first-child {
    padding-left: 0;
    text-align: left;
    overflow-wrap: anywhere;
  }
  th {
    color: #9aa3b5;
    font-weight: 500;
  }
  tfoot td {
    border: 0;
    font-weight: 600;
  }
  .notes {
    overflow-wrap: anywhere;
  }
</style>`;

/** Shows a month's figures below the chart when its bars are pressed. */
const SCRIPT = html`<script>
  const months = [...document.querySelectorAll('.months button')];
  const show = (month) => {
    months.forEach((each) => each.setAttribute('aria-pressed', each === month));
    document.getElementById('month').textContent = month.title;
  };
  months.forEach((month) => month.addEventListener('click', () => show(month)));
  show(months.find((month) => month.dataset.closing));
</script>`;

/**
 * Takes the month first and the line later, so that the result can be handed to `sum` as the
 * amount of a line. The end of `slice` is exclusive: a closing month of 3 adds indexes 0, 1 and 2,
 * January to March.
 */
const upToOf = (closingMonth: number) => (line: Line) => sum(line.months.slice(0, closingMonth), (amount) => amount);
/**
 * Drops the currency but keeps a minus before it: "-USD 5.00" becomes "-5.00". The `\s` also
 * matches a no-break space. Text that starts otherwise stays as it is.
 */
const plain = (amount: number) => money(amount).replace(/^(-?)USD\s/, '$1');

/**
 * Words for a month after the closing one, by its status in the summary. A new status needs an
 * entry here, because the chart falls back to `open` only when the status is missing.
 */
const LATER: Record<string, string> = { partial: 'parcial', open: 'sin cierre', complete: 'posterior al cierre' };

/**
 * Draws the whole year, with the months after the closing one dimmed. For a closing month of 3,
 * April has index 3 and counts as later, while March (2 + 1) carries the mark that makes the
 * script show it first. The script copies a button's title below the chart, so the title has to
 * read as a full sentence.
 */
function chart({ income, closingMonth, summary }: Report) {
  const months = MONTHS.map((name, month) => {
    const [revenues, expenses] = [sumOf(income.revenues, month), sumOf(income.expenses, month)];
    return { name, month, revenues, expenses };
  });
  // The 1 keeps the division below from dividing by zero when no month has an amount.
  const highest = Math.max(1, ...months.flatMap(({ revenues, expenses }) => [revenues, expenses]));
  // Heights are relative to the highest amount of either kind, so income and expenses share one
  // scale: with a highest of 400, an amount of 100 gets 25%. A negative amount gets 0%, as a
  // height can't be negative; the title still tells the real figure.
  const bar = (amount: number) => html`<i style="height: ${Math.max(0, Math.round((amount / highest) * 100))}%"></i>`;
  return html`<div class="chart">
    <div class="months">
      ${months.map(({ name, month, revenues, expenses }) => {
        const isLater = month >= closingMonth;
        const state = isLater ? ` (${LATER[summary?.monthStatus?.[month] ?? 'open']})` : '';
        const told = `${capital(name)}${state}: ingresos ${money(revenues)}, gastos ${money(expenses)}`;
        return html`<button
          title="${told}"
          aria-label="${told}"
          class="${isLater ? 'later' : ''}"
          data-closing="${month + 1 === closingMonth ? 'yes' : ''}"
        >
          <span class="bars">${bar(revenues)}${bar(expenses)}</span>${capital(name.slice(0, 1))}
        </button>`;
      })}
    </div>
    <p><span class="in">■</span> Ingresos <span class="out">■</span> Gastos</p>
    <p id="month" class="soft" aria-live="polite"></p>
  </div>`;
}

/**
 * Each line shows its closing month beside its total since January. The footer adds up the amounts
 * themselves, not the formatted text of the rows.
 */
function table(title: string, lines: readonly Line[], { closingMonth }: Report) {
  const upTo = upToOf(closingMonth);
  return html`<h2>${title}</h2>
    <table>
      <thead>
        <tr>
          <th>Cuenta</th>
          <th>${capital(MONTHS[closingMonth - 1])}</th>
          <th>Acumulado</th>
        </tr>
      </thead>
      <tbody>
        ${lines.map(
          (line) =>
            html`<tr>
              <td>${line.name}</td>
              <td>${plain(line.months[closingMonth - 1])}</td>
              <td>${plain(upTo(line))}</td>
            </tr>`,
        )}
      </tbody>
      <tfoot>
        <tr>
          <td>Total</td>
          <td>${plain(sumOf(lines, closingMonth - 1))}</td>
          <td>${plain(sum(lines, upTo))}</td>
        </tr>
      </tfoot>
    </table>`;
}

/**
 * Without arrears it returns null, so there is no heading over an empty section.
 */
function arrearsOf({ arrears }: Report) {
  if (!arrears) return null;
  const { periodLabel, grandTotal, totalUnitsWithDebt, aging } = arrears;
  // The order is that of the rows, from the newest debt to the oldest. An age without an amount
  // still gets its row, with 0.
  const ages: [string, number?][] = [
    ['0-30 días', aging.current],
    ['31-60 días', aging.days31to60],
    ['61-90 días', aging.days61to90],
    ['+90 días', aging.over90],
  ];
  return html`<h2>Morosidad</h2>
    <p>${periodLabel}: ${money(grandTotal)} por cobrar. Unidades con saldo: ${totalUnitsWithDebt}.</p>
    <table>
      <tbody>
        ${ages.map(
          ([age, amount]) =>
            html`<tr>
              <td>${age}</td>
              <td>${plain(amount ?? 0)}</td>
            </tr>`,
        )}
      </tbody>
    </table>`;
}

/**
 * Trimming comes first, so notes of nothing but spaces give no section. HTML would fold typed line
 * breaks into spaces, hence a `<br />` after each line.
 */
function notesOf({ adminNotes }: Report) {
  const notes = adminNotes?.trim();
  if (!notes) return null;
  return html`<h2>Notas de la administración</h2>
    <div class="notes">${notes.split('\n').map((line) => html`${line}<br />`)}</div>`;
}

/** The report that owners read: a complete web page, with its styles and script, that the app shows. */
export function reportPage(report: Report): Raw {
  const { building, income, closingMonth, year } = report;
  const upTo = upToOf(closingMonth);
  // These use the same `upTo` as the tables, so the headline figures cover the same months as the
  // totals in the table footers.
  const [revenues, expenses] = [sum(income.revenues, upTo), sum(income.expenses, upTo)];
  // Expenses enter with a minus: 1000 in and 1200 out give -200, shown in the `minus` colour. A
  // result of exactly 0 keeps the colour of income.
  const result = sum([revenues, -expenses], (amount) => amount);
  const title = `Informe financiero ${year}`;
  // A report that closes in January names that month alone instead of "enero a enero".
  const months = closingMonth > 1 ? `enero a ${MONTHS[closingMonth - 1]}` : 'enero';
  // The script stands last in the body because it looks for the buttons as soon as it runs; placed
  // above the chart it would find none.
  return new Raw(
    'text/html',
    html`<!doctype html>
      <html lang="es">
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${title}</title>
        ${STYLE}
        <body>
          <h1>${title}</h1>
          <p class="soft">${building} · ${months} · montos en USD</p>
          <div class="figures">
            <div><span class="soft">Ingresos</span><b class="in">${plain(revenues)}</b></div>
            <div><span class="soft">Gastos</span><b class="out">${plain(expenses)}</b></div>
            <div><span class="soft">Resultado</span><b class="${result < 0 ? 'minus' : 'in'}">${plain(result)}</b></div>
          </div>
          <h2>Mes a mes</h2>
          ${chart(report)} ${table('Ingresos', income.revenues, report)} ${table('Gastos', income.expenses, report)}
          ${arrearsOf(report)} ${notesOf(report)} ${SCRIPT}
        </body>
      </html>`.text,
  );
}
