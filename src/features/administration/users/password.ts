import { randomBytes } from '@/platform/randomBytes';

/** Without those that people mistake for each other when they copy them. */
const SIGNS = 'ABCDEFGHJKMNPQRSTUVWXYZabcdefghjkmnpqrstuvwxyz23456789';
/** Bytes from here on would make the first signs likelier than the others. */
const USABLE = 256 - (256 % SIGNS.length);

export function generatePassword(length = 10): string {
  let password = '';
  while (password.length < length) {
    for (const byte of randomBytes()) if (byte < USABLE) password += SIGNS[byte % SIGNS.length];
  }
  return password.slice(0, length);
}
