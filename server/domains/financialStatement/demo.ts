/*
 * Makes up an income statement as spreadsheet rows: a title, the column names, then revenues and
 * expenses, each closed by a total. Amounts vary by a sine of month, line and year instead of by
 * chance, so the same arguments give the same sheet.
 */
import type { Cell } from '../../domain';

const REVENUES: [name: string, amount: number, swing: number][] = [
  ['Cuotas de mantenimiento', 8160, 0.04],
  ['Alquiler de áreas comunes', 420, 0.5],
  ['Recargos por mora', 65, 0.6],
];
const EXPENSES: typeof REVENUES = [
  ['Seguridad', 2850, 0],
  ['Limpieza', 1240, 0],
  ['Electricidad', 980, 0.15],
  ['Administración', 900, 0],
  ['Agua', 410, 0.1],
  ['Ascensores', 365, 0],
  ['Jardinería', 180, 0],
  ['Reparaciones', 620, 0.9],
];

/**
 * A year's income statement as an accountant exports it some days after the closing month (1 to 12): the month after it
 * already has a few bills.
 */
export function demoIncome(year: number, closingMonth: number): Cell[][] {
  const amountsOf = ([, amount, swing]: (typeof REVENUES)[number], at: number) =>
    Array.from({ length: 12 }, (_, month) => {
      // `month` counts from 0 and `closingMonth` from 1, so equality means the month after
      // closing. With 2, January and February are full, March has only each section's first three
      // lines, and April onwards is empty.
      if (month > closingMonth || (month === closingMonth && at > 2)) return null;
      return Math.round(amount * (1 + swing * Math.sin(month * 2 + at + year)));
    });
  const section = (name: string, lines: typeof REVENUES) => {
    const rows = lines.map((line, at) => [line[0], ...amountsOf(line, at)]);
    const total = Array.from({ length: 12 }, (_, month) =>
      rows.reduce((sum, row) => sum + Number(row[month + 1] ?? 0), 0),
    );
    return [[name], ...rows, [`Total ${name}`, ...total]];
  };
  const months = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];
  return [
    [`PH Vista del Mar: Income - 12 Period ${year}`],
    ['Account', ...months],
    ...section('Revenues', REVENUES),
    ...section('Expenses', EXPENSES),
  ];
}
