import { cellText, fail, money, MONTHS, rowsUnder, sum, type Cell } from '../../domain';

/** An account with its amounts from January to December. */
export interface Line {
  name: string;
  months: number[];
}
export interface Income {
  revenues: Line[];
  expenses: Line[];
}
/** Whether a month has (nearly) all regular expenses, only some of them, or none. */
type MonthStatus = 'complete' | 'partial' | 'open';

const HEADINGS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'] as const;
const SECTIONS: readonly (keyof Income)[] = ['revenues', 'expenses'];
const NAMES: Record<keyof Income, string> = { revenues: 'ingresos', expenses: 'gastos' };

export const sumOf = (lines: readonly Line[], month: number) => sum(lines, ({ months }) => months[month]);

/** The first month in which a total of the file differs from the sum of its accounts; -1 if there is none. */
const differingMonth = (told: readonly number[], added: (month: number) => number) =>
  told.findIndex((amount, month) => Math.abs(amount - added(month)) >= 0.01);

/** The share of the regular expenses that makes a month complete. */
const ENOUGH = 0.75;

function statusOf(expenses: readonly Line[]): { monthStatus: MonthStatus[]; missing: string[][] } {
  const isBooked = (line: Line, month: number) => line.months[month] !== 0;
  const months = MONTHS.map((_, month) => month);
  const begun = months.filter((month) => expenses.some((line) => isBooked(line, month)));
  // Expenses are regular if they appear in most months. The last one may have only a few bills yet and isn't counted,
  // unless it is the only one.
  const telling = begun.length > 1 ? begun.slice(0, -1) : begun;
  const regular = expenses.filter(
    (line) => telling.filter((month) => isBooked(line, month)).length > telling.length / 2,
  );
  const missing = months.map((month) => regular.filter((line) => !isBooked(line, month)).map(({ name }) => name));
  const monthStatus = months.map((month): MonthStatus => {
    if (!begun.includes(month)) return 'open';
    return missing[month].length <= regular.length * (1 - ENOUGH) ? 'complete' : 'partial';
  });
  return { monthStatus, missing };
}

/** Reads a year's income statement, with warnings for the administration to check before it is published. */
export function readIncome(rows: readonly Cell[][]) {
  const income: Income = { revenues: [], expenses: [] };
  const added: Record<keyof Income, number[]> = { revenues: Array(12).fill(0), expenses: Array(12).fill(0) };
  const warnings: string[] = [];
  let section: keyof Income | undefined;
  let netIncome: number[] = [];
  /** Headings that are neither revenues nor expenses: groups within a section, or unknown sections. */
  const otherHeadings = new Set<string>();
  for (const { row, cells } of rowsUnder(rows, ['Account', ...HEADINGS])) {
    const name = cellText(cells.Account);
    const amounts = HEADINGS.map((month) => cells[month]);
    const wrong = amounts.find((amount) => typeof amount !== 'number' && cellText(amount));
    if (wrong !== undefined) {
      return fail(400, `Revisa la fila ${row} del archivo: «${cellText(wrong)}» no es un monto.`, 'INVALID');
    }
    const months = amounts.map((amount) => Number(amount ?? 0));
    const isEmpty = amounts.every((amount) => !cellText(amount));
    if (isEmpty) {
      const heading = SECTIONS.find((each) => each === name.toLowerCase());
      section = heading ?? section;
      if (!heading && name) otherHeadings.add(name);
    } else if (/^(net|gross profit)\b/i.test(name)) {
      section = undefined;
      if (/^net income\b/i.test(name)) netIncome = months;
    } else if (!section) fail(400, `La fila ${row} no está bajo «Revenues» ni «Expenses».`, 'FOREIGN_SHEET');
    else if (!/^total\b/i.test(name)) {
      income[section].push({ name, months });
      added[section] = added[section].map((amount, month) => amount + months[month]);
    } else if (!otherHeadings.has(name.replace(/^total\s+/i, ''))) {
      const sums = added[section];
      const differing = differingMonth(months, (month) => sums[month]);
      if (differing >= 0) {
        const [told, sum] = [months[differing], sums[differing]].map((amount) => money(amount));
        warnings.push(`Los ${NAMES[section]} de ${MONTHS[differing]} suman ${sum}, y el archivo dice ${told}.`);
      }
    }
  }
  const lacking = Object.keys(income).find((each) => !income[each as keyof Income].length) as keyof Income | undefined;
  if (lacking) fail(400, `El archivo no tiene ${NAMES[lacking]}.`, 'EMPTY_SHEET');
  const resultOf = (month: number) => sumOf(income.revenues, month) - sumOf(income.expenses, month);
  const wrongMonth = differingMonth(netIncome, resultOf);
  if (wrongMonth >= 0) {
    const [told, added] = [netIncome[wrongMonth], resultOf(wrongMonth)].map((amount) => money(amount));
    const headings = [...otherHeadings].map((heading) => `«${heading}»`).join(', ');
    const cause = headings && ` Revisa lo que está bajo ${headings}: no es «Revenues» ni «Expenses».`;
    fail(
      400,
      `En ${MONTHS[wrongMonth]}, ingresos menos gastos da ${added}, y el «Net Income» del archivo es ${told}.${cause}`,
      'INVALID',
    );
  }

  const { monthStatus, missing } = statusOf(income.expenses);
  monthStatus.forEach((status, month) => {
    if (status === 'partial') warnings.push(`En ${MONTHS[month]} faltan gastos: ${missing[month].join(', ')}.`);
  });
  const begun = monthStatus.findLastIndex((status) => status !== 'open') + 1;
  if (!begun) fail(400, 'El archivo no tiene gastos en ningún mes.', 'EMPTY_SHEET');
  const autoDetectedMonth = monthStatus.lastIndexOf('complete') + 1;
  if (!autoDetectedMonth) warnings.push('Ningún mes tiene los gastos completos: revisa el mes de cierre.');
  return { income, warnings, summary: { monthStatus }, autoDetectedMonth, closingMonth: autoDetectedMonth || begun };
}
