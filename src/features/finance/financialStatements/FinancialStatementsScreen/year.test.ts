/*
 * Checks that the first year from 2000 to 2099 in a name wins, else null.
 */
import { yearFromFileName } from './year';

test.each([
  ['ESTADO DE RESULTADO 2026', 2026],
  ['de 2019 a 2026.xlsx', 2019],
  ['INFORME2026FINAL.xls', 2026],
  ['A20-2026', 2026],
  ['saldos.xlsx', null],
  [undefined, null],
])('the year in "%s"', (name, year) => {
  expect(yearFromFileName(name)).toBe(year);
});
