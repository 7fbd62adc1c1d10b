/*
 * Holds what the account forms share: the empty values, the shape that is sent, the validation and
 * the wording of failures. Validation collects errors by field, and an empty object means that the
 * form may be sent. When sending fails, getSubmitErrorMessage turns the error into one text.
 */
import { isCutOff } from '@/config/failures';
import type { Translate } from '@/i18n/text';
import { isValidEmail } from '@/kit/fields/email';
import { trimmed, type FormErrors } from '@/kit/forms/useForm';

export const MIN_PASSWORD_LENGTH = 6;

/**
 * `units` needs the cast, as a bare empty array would not give AccountValues an element type of
 * string.
 */
export const emptyAccount = {
  firstName: '',
  lastName: '',
  email: '',
  phone: '',
  password: '',
  confirm: '',
  units: [] as string[],
  privacy: false,
};
export type AccountValues = typeof emptyAccount;

/** What every sign-up sends. */
export const accountOf = ({ firstName, lastName, phone, password }: AccountValues) => ({
  ...trimmed({ firstName, lastName, phone }),
  password,
  acceptPrivacy: true as const,
});

export const emailOf = ({ email }: Pick<AccountValues, 'email'>) => email.trim().toLowerCase();

type RequiredField = 'firstName' | 'lastName' | 'email' | 'phone';

/**
 * The last two rules apply only when given. An undefined `unitCount` or `acceptPrivacy` means that
 * the form doesn't ask for it, whereas 0 or false is an error.
 */
interface Rules {
  required: RequiredField[];
  unitCount?: number;
  acceptPrivacy?: boolean;
}

export function validateAccount(values: Omit<AccountValues, 'units' | 'privacy'>, rules: Rules, t: Translate<'auth'>) {
  const errors: FormErrors<AccountValues> = {};
  for (const field of rules.required) {
    if (!values[field].trim()) errors[field] = t(`fieldErrors.${field}`);
  }
  // An optional e-mail is checked, too, if there is one.
  if (values.email.trim() && !isValidEmail(values.email)) errors.email = t('fieldErrors.emailInvalid');

  // validatePassword sets a key only for an error, so merging leaves the errors found above as
  // they are.
  Object.assign(errors, validatePassword(values.password, values.confirm, t));
  if (rules.unitCount !== undefined && rules.unitCount < 1) errors.units = t('fieldErrors.units');
  if (rules.acceptPrivacy === false) errors.privacy = t('privacy.required');
  return errors;
}

/** The rules of a new password and its repetition. Blanks count. */
export function validatePassword(password: string, confirm: string, t: Translate<'auth'>) {
  const errors: { password?: string; confirm?: string } = {};
  if (!password) errors.password = t('fieldErrors.password');
  else if (password.length < MIN_PASSWORD_LENGTH) errors.password = t('fieldErrors.passwordShort');

  // A mismatch is reported only if there is a password to compare with. With an empty password and
  // a filled repetition, only the missing password is named.
  if (!confirm) errors.confirm = t('fieldErrors.confirm');
  else if (password && confirm !== password) errors.confirm = t('fieldErrors.mismatch');
  return errors;
}

/** What the person reads when the server refused a form or couldn't be reached. */
export function getSubmitErrorMessage(error: unknown, t: Translate<'auth'>, fallback: string): string {
  // Anything can be thrown, and taking fields from null or undefined would itself throw, hence the
  // empty object.
  const { response, code, message } = (error ?? {}) as {
    response?: { status?: number; data?: { message?: unknown } };
    code?: string;
    message?: string;
  };
  // The session's own errors already carry the translated network text.
  if (code === 'NETWORK' && message) return message;
  // This must come before the check for a response: a time-out has none either and would end as
  // the general fallback.
  if (isCutOff(error)) return t('networkError');
  if (!response) return fallback;
  if (typeof response.status === 'number' && response.status >= 500) return t('serverError');
  // The body may be an empty string or hold something other than text, so only a non-empty string
  // is shown. A 404 with an empty body gives the fallback.
  const said = response.data?.message;
  return typeof said === 'string' && said ? said : fallback;
}
