import { fullName, plain, type Me, type Tools } from '../../domain';
import { namedIn, namesIn } from './understand';

/** The message is about the person's own things, whoever else it names: "mi paquete de Zuleika". */
const MINE =
  /\b(?:tengo|tenemos|me lleg\w+|(?:do|did) (?:i|we)|(?:i|we) have)\b|\b(?:para mi|for me)\b(?! [a-z])|\b(?:mis?|my|our) (?:visit|paquete|encomienda|reserva|package|parcel|reservation|booking)/;
/** The person who has something. A name without an account is recognised by its capital letter: "¿Tiene Pedro…?" */
const HOLDER = /\b(?:tienen?|recibe|espera|does(?=.* have\b)) (?:(?:la|el|don|doña|señora?) )*(\p{Lu}\p{L}+)/u;

/**
 * The other people whose packages, reservations or visits a message asks for by name, with their units. Nobody if the
 * name could also be the asker's, or one of their `own` things': a visitor's, an area's or a sender's.
 */
export function othersIn({ store }: Tools, user: Me, said: string, own: readonly { name: string }[]) {
  if (MINE.test(plain(said))) return [];
  const people = store.places.of(user.propertyId).flatMap(({ userId, unitId }) => {
    const person = store.people.get(userId);
    return person ? [{ name: fullName(person), unitId, isOther: userId !== user._id }] : [];
  });
  const holder = HOLDER.exec(said)?.[1];
  const besides = holder
    ? [{ name: holder, unitId: undefined, isOther: true }]
    : own.map(({ name }) => ({ name, unitId: undefined, isOther: false }));
  const named = namedIn(namesIn(said).join(' '), [...people, ...besides]);
  return named.every(({ isOther }) => isOther) ? named : [];
}
