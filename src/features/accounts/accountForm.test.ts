/*
 * Checks the rules of the account form and the choice of its error messages without a screen or
 * server. The validation cases start from one valid person and change a single thing, so an
 * expected error can be traced to that change.
 */
import type { Translate } from '@/i18n/text';
import { isValidEmail } from '@/kit/fields/email';
import { getSubmitErrorMessage, validateAccount } from './accountForm';

/**
 * Returns the key as the text, so that expectations name keys and don't depend on the wording in
 * any language.
 */
const t: Translate<'auth'> = (key) => key;

test.each([
  [' ana@casa.com ', true],
  ['a@b.c.', true],
  ['ana@casa', false],
  ['ana@.com', false],
  ['ana@casa.', false],
  ['ana maria@casa.com', false],
  ['ana@casa@casa.com', false],
  ['', false],
])('the e-mail "%s": %s', (email, valid) => {
  expect(isValidEmail(email)).toBe(valid);
});

/**
 * Six blanks are a valid password here: they reach the minimum length of 6 and aren't trimmed. A
 * name of blanks, in contrast, counts as missing.
 */
const person = {
  firstName: 'Ana',
  lastName: 'Ríos',
  email: 'ana@casa.com',
  phone: '6000',
  password: '      ',
  confirm: '      ',
};
const required = ['firstName', 'lastName', 'email', 'phone'] as const;

test.each<[string, Partial<typeof person>, Partial<Parameters<typeof validateAccount>[1]>, object]>([
  ['all in order', {}, { unitCount: 1, acceptPrivacy: true }, {}],
  ['only blanks', { firstName: '  ' }, {}, { firstName: 'fieldErrors.firstName' }],
  ['a wrong e-mail', { email: 'ana' }, {}, { email: 'fieldErrors.emailInvalid' }],
  ['a wrong e-mail nobody asked for', { email: 'ana' }, { required: [] }, { email: 'fieldErrors.emailInvalid' }],
  ['no e-mail, nobody asked for it', { email: '' }, { required: [] }, {}],
  ['a short password', { password: '12345', confirm: '12345' }, {}, { password: 'fieldErrors.passwordShort' }],
  [
    'no passwords',
    { password: '', confirm: '' },
    {},
    { password: 'fieldErrors.password', confirm: 'fieldErrors.confirm' },
  ],
  ['one more blank', { confirm: '       ' }, {}, { confirm: 'fieldErrors.mismatch' }],
  ['no unit', {}, { unitCount: 0 }, { units: 'fieldErrors.units' }],
  ['no consent', {}, { acceptPrivacy: false }, { privacy: 'privacy.required' }],
])('%s', (_name, values, rules, errors) => {
  // The whole result is compared, so an extra error fails the case too. Rules given in a case
  // replace the defaults: `required: []` asks for no field at all.
  expect(validateAccount({ ...person, ...values }, { required: [...required], ...rules }, t)).toEqual(errors);
});

// The order of the checks matters here: a 500 hides its "boom", while a 409 may show its own
// reason.
test.each<[string, unknown, string]>([
  ['the session says why', { code: 'NETWORK', message: 'Sin conexión' }, 'Sin conexión'],
  ['a time-out', { code: 'ECONNABORTED', message: 'timeout' }, 'networkError'],
  ['a server fault, whatever it says', { response: { status: 500, data: { message: 'boom' } } }, 'serverError'],
  ['a refusal with its reason', { response: { status: 409, data: { message: 'Ya existe' } } }, 'Ya existe'],
  ['a refusal without a word', { response: { status: 404, data: '' } }, 'fallback'],
])('%s', (_name, error, message) => {
  expect(getSubmitErrorMessage(error, t, 'fallback')).toBe(message);
});
