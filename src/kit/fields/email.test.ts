import { isEmailServerError, looksLikeEmail } from './email';

test('an e-mail is told from a slip, and so is a refusal that is about one', () => {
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
