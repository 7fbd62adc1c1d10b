import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

/** Nobody types more, and the rest doesn't count: `normalize` needs 20 s to put 200,000 accents in order. */
const LONGEST = 1000;

// Cheap on purpose: tests sign in all the time, and nothing here outlives the process.
const hash = (password: string, salt: string) =>
  scryptSync(password.slice(0, LONGEST).normalize(), salt, 32, { N: 1024 });

export function hashPassword(password: string): string {
  const salt = randomBytes(12).toString('hex');
  return `${salt}:${hash(password, salt).toString('hex')}`;
}

const NOBODYS = hashPassword(randomBytes(12).toString('hex'));

/** Takes as long where no password is stored: the time would tell who has an account. */
export function isPassword(password: string, stored?: string): boolean {
  const [salt, wanted] = (stored || NOBODYS).split(':');
  return timingSafeEqual(hash(password, salt), Buffer.from(wanted, 'hex')) && !!stored;
}
