import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

// Cheap on purpose: tests sign in all the time, and nothing here outlives the process.
const hash = (password: string, salt: string) => scryptSync(password.normalize(), salt, 32, { N: 1024 });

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
