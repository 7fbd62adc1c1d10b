/*
 * Checks which runs of digits in a message count as phone numbers.
 */
import { copyableNumbers } from './copyableNumbers';

// 123456 is one digit short of seven. In the last row the brackets cut (6123) 4567 into two runs
// of four.
test.each([
  ['Trae toalla y agua. Código 123456.', []],
  ['Yappy 6123-4567.', ['6123-4567']],
  ['Casa: 223-4567, celular +507 6123 4567', ['223-4567', '+507 6123 4567']],
  ['6123-4567 o 6123-4567 o 6123 4567', ['6123-4567', '6123 4567']],
  ['6123-4567\n6987-6543', ['6123-4567\n6987-6543']],
  ['6123-4567/6987-6543', ['6123-4567', '6987-6543']],
  ['(507) 223-4567 y (6123) 4567', ['223-4567']],
])('in "%s"', (text, numbers) => expect(copyableNumbers(text)).toEqual(numbers));
