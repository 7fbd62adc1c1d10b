import { randomBytes } from '@/platform/randomBytes';

/** Without characters that people confuse when they copy them, like 0 and O. */
const SIGNS = 'ABCDEFGHJKMNPQRSTUVWXYZabcdefghjkmnpqrstuvwxyz23456789';
/** Bytes from here on are left out: they would make the first characters more likely than the others. */
const USABLE = 256 - (256 % SIGNS.length);

export function generatePassword(length = 10): string {
  let password = '';
  while (password.length < length) {
    for (const byte of randomBytes()) if (byte < USABLE) password += SIGNS[byte % SIGNS.length];
  }
  return password.slice(0, length);
}
