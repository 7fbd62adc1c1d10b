import { randomInt } from 'node:crypto';
import { domain, email, fail, MINUTE, open, table, type Person } from '../domain';
import { isPassword } from '../passwords';
import { findByEmail, newPassword } from './auth';

const GOOD_FOR = 15 * MINUTE;
const TRIES = 5;

interface Code {
  _id: string;
  userId: string;
  /** The address that it was sent to. The code is void once the account has another one. */
  email: string;
  code: string;
  until: number;
  triesLeft: number;
  isUsed?: boolean;
}
const codeTable = table<Code>();

/** Both routes answer the same whether or not an account has the address, so that nobody learns who has one. */
export const passwordReset = domain(({ store, clock, sessions, tries, mail }) => {
  const codes = store.table(codeTable);
  const codeOf = (person?: Person) =>
    person && codes.find((each) => each.userId === person._id && each.email === person.email);
  const isGood = ({ until, triesLeft }: Code) => until > clock.now() && triesLeft > 0;

  return {
    'POST /auth/forgot-password': open(({ body }) => {
      const address = email(body.email);
      tries.need('code', address);
      const person = findByEmail(store, address);
      if (!person?.passwordHash) return;
      const held = codeOf(person);
      // Sends the same code while it is valid. Otherwise anybody could void it by asking again before its owner types
      // it.
      const { code, triesLeft } =
        held && isGood(held) && !held.isUsed
          ? held
          : { code: String(randomInt(1_000_000)).padStart(6, '0'), triesLeft: TRIES };
      codes.where((each) => each.userId === person._id).forEach(codes.remove);
      codes.add({ userId: person._id, email: person.email, code, until: clock.now() + GOOD_FOR, triesLeft });
      mail(person.email, 'Tu código para crear una contraseña nueva', `Código: ${code}. Vale por 15 minutos.`);
    }),
    'POST /auth/reset-password': open(({ body }) => {
      const address = email(body.email);
      const person = findByEmail(store, address);
      const passwordHash = newPassword(body.newPassword);
      const held = codeOf(person);
      const isRight = () => !!held && isGood(held) && held.code === body.code;
      const code = tries.isRight('code', address, isRight) ? held : undefined;
      if (held) held.triesLeft -= 1;
      // The same call again: its response got lost, and the new password is already in place.
      if (code?.isUsed && isPassword(String(body.newPassword), person!.passwordHash)) return;
      if (!person || !code || code.isUsed)
        fail(400, 'El código no es correcto o venció. Pide uno nuevo.', 'WRONG_CODE');
      code.isUsed = true;
      person.passwordHash = passwordHash;
      sessions.endAll(person._id);
    }),
  };
});
