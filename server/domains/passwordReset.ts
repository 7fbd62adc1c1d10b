import { randomInt } from 'node:crypto';
import { domain, email, fail, MINUTE, open, table, type Person } from '../domain';
import { isPassword } from '../passwords';
import { findByEmail, newPassword } from './auth';

const GOOD_FOR = 15 * MINUTE;
const TRIES = 5;

interface Code {
  _id: string;
  userId: string;
  /** Where it was sent. Whoever reads an address that is no longer theirs gets in with it no more. */
  email: string;
  code: string;
  until: number;
  triesLeft: number;
  isUsed?: boolean;
}
const codeTable = table<Code>();

/** Both answers are the same whether or not an account has the address: nobody learns who lives here. */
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
      // The same once more, or whoever asks all the time would make each code worthless before its owner has typed it.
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
      // The same again, since the first answer got lost: that password holds.
      if (code?.isUsed && isPassword(String(body.newPassword), person!.passwordHash)) return;
      if (!person || !code || code.isUsed)
        fail(400, 'El código no es correcto o venció. Pide uno nuevo.', 'WRONG_CODE');
      code.isUsed = true;
      person.passwordHash = passwordHash;
      sessions.endAll(person._id);
    }),
  };
});
