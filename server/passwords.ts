import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

/** Letters beyond this are ignored: `normalize` would need 20 s for 200,000 accents. */
const LONGEST = 1000;

// Cheap on purpose: tests sign in all the time, and nothing here outlives the process.
const hash = (password: string, salt: string) =>
  scryptSync(password.slice(0, LONGEST).normalize(), salt, 32, { N: 1024 });

export function hashPassword(password: string): string {
  const salt = randomBytes(12).toString('hex');
  return `${salt}:${hash(password, salt).toString('hex')}`;
}

const NOBODYS = hashPassword(randomBytes(12).toString('hex'));

/** Takes the same time when no password is stored: otherwise the time would tell who has an account. */
export function isPassword(password: string, stored?: string): boolean {
  const [salt, wanted] = (stored || NOBODYS).split(':');
  return timingSafeEqual(hash(password, salt), Buffer.from(wanted, 'hex')) && !!stored;
}
