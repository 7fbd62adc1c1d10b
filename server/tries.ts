import { MINUTE, type Clock } from './clock';
import { fail } from './input';
import { isPassword } from './passwords';

const MOST = 10;
const WAIT = 15 * MINUTE;

/** The message while an address has to wait: what stands before and after the waiting time. */
const WORDS = {
  password: ['Demasiadas contraseñas incorrectas.', ', o crea una nueva con «¿Olvidaste tu contraseña?».'],
  code: ['Demasiados códigos incorrectos.', ' y pide un código nuevo.'],
};
type Secret = keyof typeof WORDS;

/**
 * Keeps passwords and codes from being guessed: after ten wrong ones, an e-mail address has to wait, also one without
 * an account, or the wait would tell who has one. Passwords and codes are counted apart, so that guessing one of them
 * doesn't lock the person out of the other.
 */
export function createTries(clock: Clock) {
  const wrong = new Map<string, { count: number; until: number }>();
  const keyOf = (secret: Secret, whose: string) => `${secret} ${whose.trim().toLowerCase()}`;
  const triesOf = (key: string) => {
    const tries = wrong.get(key);
    return tries && tries.until > clock.now() ? tries : { count: 0, until: 0 };
  };
  // Without this, tries with made-up addresses would fill the memory.
  clock.eachMinute(() => wrong.forEach(({ until }, key) => until <= clock.now() && wrong.delete(key)));

  const tries = {
    /** 429 while the address has to wait, whatever is sent. */
    need(secret: Secret, whose: string) {
      const { count, until } = triesOf(keyOf(secret, whose));
      if (count < MOST) return;
      const minutes = Math.ceil((until - clock.now()) / MINUTE);
      const [why, whatElse] = WORDS[secret];
      const wait = `Espera ${minutes} ${minutes === 1 ? 'minuto' : 'minutos'}`;
      fail(429, `${why} ${wait}${whatElse}`, 'TOO_MANY_TRIES');
    },
    /** Whether a secret is right, unless the address has to wait. */
    isRight(secret: Secret, whose: string, check: () => boolean): boolean {
      tries.need(secret, whose);
      const key = keyOf(secret, whose);
      const isRight = check();
      if (isRight) wrong.delete(key);
      else wrong.set(key, { count: triesOf(key).count + 1, until: clock.now() + WAIT });
      return isRight;
    },
    /** Wrong tries count against the stored password, so that any change of the password ends the wait. */
    isPassword: (whose: string, sent: unknown, stored = ''): boolean =>
      tries.isRight('password', `${whose.trim()} ${stored}`, () => isPassword(String(sent), stored)),
  };
  return tries;
}

export type Tries = ReturnType<typeof createTries>;
