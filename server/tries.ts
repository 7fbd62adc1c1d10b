import { MINUTE, type Clock } from './clock';
import { fail } from './input';

const MOST = 10;
const WAIT = 15 * MINUTE;

/** What is told while an address has to wait, around for how long. */
const WORDS = {
  password: ['Demasiadas contraseñas incorrectas.', ', o crea una nueva con «¿Olvidaste tu contraseña?».'],
  code: ['Demasiados códigos incorrectos.', ' y pide un código nuevo.'],
};
type Secret = keyof typeof WORDS;

/**
 * Keeps passwords and codes from being guessed: after ten wrong ones, an e-mail address has to wait. So has one without
 * an account, or the wait would tell who lives here. The two are counted apart: whoever guesses one of them doesn't lock
 * the person out of the other.
 */
export function createTries(clock: Clock) {
  const wrong = new Map<string, { count: number; until: number }>();
  const keyOf = (secret: Secret, email: string) => `${secret} ${email.trim().toLowerCase()}`;
  // Made-up addresses would fill the memory.
  clock.eachMinute(() => wrong.forEach(({ until }, key) => until <= clock.now() && wrong.delete(key)));

  const tries = {
    /** 429 while the address has to wait, whatever is sent. */
    need(secret: Secret, email: string) {
      const { count = 0, until = 0 } = wrong.get(keyOf(secret, email)) ?? {};
      const minutes = Math.ceil((until - clock.now()) / MINUTE);
      if (count < MOST || minutes <= 0) return;
      const [why, whatElse] = WORDS[secret];
      const wait = `Espera ${minutes} ${minutes === 1 ? 'minuto' : 'minutos'}`;
      fail(429, `${why} ${wait}${whatElse}`, 'TOO_MANY_TRIES');
    },
    /** Whether a secret is right, unless the address has to wait. */
    isRight(secret: Secret, email: string, check: () => boolean): boolean {
      tries.need(secret, email);
      const key = keyOf(secret, email);
      const isRight = check();
      if (isRight) wrong.delete(key);
      else wrong.set(key, { count: (wrong.get(key)?.count ?? 0) + 1, until: clock.now() + WAIT });
      return isRight;
    },
    /** A new password ends the wait. */
    forget: (email: string) => void wrong.delete(keyOf('password', email)),
  };
  return tries;
}

export type Tries = ReturnType<typeof createTries>;
