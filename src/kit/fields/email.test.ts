/*
 * Checks which typed addresses pass the stricter test and which server refusals count as being
 * about the e-mail, with the expected results in the order of the cases.
 */
import { isEmailServerError, looksLikeEmail } from './email';

test('typing errors in an e-mail are found, and so are refusals that are about the e-mail', () => {
  const typed = [' ana@correo.pa ', 'ana@correo.p', 'an a@correo.pa', 'ana@@correo.pa', 'ana'];
  expect(typed.map(looksLikeEmail)).toEqual([true, false, false, false, false]);
  const bodies = [
    undefined,
    { message: 'Ese CORREO ya existe' },
    { message: 'no', suggestion: 'x' },
    { message: 'no' },
  ];
  expect(bodies.map(isEmailServerError)).toEqual([false, true, true, false]);
});
